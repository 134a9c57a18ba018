import { type ImageSet, imageSetJobs, imageSetRule } from './kit/image-set';
import { type ArtJob, file } from './kit/job';
import * as ui from './ui/index';
import * as world from './world/index';

/** Every file of the resource package. Listing them draws nothing. */
export const allJobs = (): ArtJob[] => {
  const imageSets: ImageSet[] = [...ui.imageSets, ...world.imageSets];
  return [
    ...ui.jobs,
    ...world.jobs,
    ...imageSets.flatMap(imageSetJobs),
    file('imageSetRule.json', () => JSON.stringify(imageSetRule(imageSets))),
  ];
};
