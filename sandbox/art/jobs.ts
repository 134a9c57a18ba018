import { createImageSetRule, type ImageSet, imageSetJobs } from './kit/image-set';
import { type ArtJob, fileJob } from './kit/job';
import { imageSets as dialogSets } from './ui/dialog';
import { jobs as uiJobs, imageSets as uiSets } from './ui/index';
import { jobs as animationPictures } from './ui/pictures/animation';
import { jobs as characterPictures } from './ui/pictures/character';
import { jobs as chatPictures } from './ui/pictures/chat';
import { jobs as companionsPictures } from './ui/pictures/companions';
import { jobs as guildPictures } from './ui/pictures/guild';
import { jobs as heroPictures } from './ui/pictures/hero';
import { jobs as hudPictures } from './ui/pictures/hud';
import { jobs as kitPictures } from './ui/pictures/kit';
import { jobs as loginPictures } from './ui/pictures/login';
import { jobs as sharedPictures } from './ui/pictures/shared';
import { jobs as socialPictures } from './ui/pictures/social';
import { jobs as tradePictures } from './ui/pictures/trade';
import { imageSets as dropsSets } from './world/drops';
import { jobs as frameTableJobs } from './world/frame-table';
import { jobs as mapsJobs, imageSets as mapsSets } from './world/land/map-pictures';
import { jobs as effectsJobs, imageSets as effectsSets } from './world/magic/effects';
import { jobs as signsJobs } from './world/magic/signs';
import { imageSets as monstersSets } from './world/monsters';
import { imageSets as mountsSets } from './world/mounts';
import { jobs as oldMapJobs, imageSets as oldMapSets } from './world/old-map';
import { imageSets as peopleSets } from './world/people';
import { jobs as fireJobs } from './world/skeleton/fire';
import { jobs as rolesJobs } from './world/skeleton/roles';
import { jobs as soundsJobs } from './world/sound/effects';
import { jobs as musicJobs } from './world/sound/music';

interface Painter {
  jobs?: readonly ArtJob[];
  imageSets?: readonly ImageSet[];
}

/** All files by the module that draws them. They are only redrawn if that module, or one that it imports, changes. */
const painters: Readonly<Record<string, Painter>> = {
  'ui/dialog': { imageSets: dialogSets },
  'ui/index': { jobs: uiJobs, imageSets: uiSets },
  'ui/pictures/animation': { jobs: animationPictures },
  'ui/pictures/character': { jobs: characterPictures },
  'ui/pictures/guild': { jobs: guildPictures },
  'ui/pictures/chat': { jobs: chatPictures },
  'ui/pictures/companions': { jobs: companionsPictures },
  'ui/pictures/hero': { jobs: heroPictures },
  'ui/pictures/hud': { jobs: hudPictures },
  'ui/pictures/kit': { jobs: kitPictures },
  'ui/pictures/login': { jobs: loginPictures },
  'ui/pictures/shared': { jobs: sharedPictures },
  'ui/pictures/social': { jobs: socialPictures },
  'ui/pictures/trade': { jobs: tradePictures },
  'world/drops': { imageSets: dropsSets },
  'world/frame-table': { jobs: frameTableJobs },
  'world/land/map-pictures': { jobs: mapsJobs, imageSets: mapsSets },
  'world/magic/effects': { jobs: effectsJobs, imageSets: effectsSets },
  'world/magic/signs': { jobs: signsJobs },
  'world/monsters': { imageSets: monstersSets },
  'world/mounts': { imageSets: mountsSets },
  'world/old-map': { jobs: oldMapJobs, imageSets: oldMapSets },
  'world/people': { imageSets: peopleSets },
  'world/skeleton/fire': { jobs: fireJobs },
  'world/skeleton/roles': { jobs: rolesJobs },
  'world/sound/effects': { jobs: soundsJobs },
  'world/sound/music': { jobs: musicJobs },
};

export interface PainterJob extends ArtJob {
  /** Path of the module that draws the job's files, without its ending. */
  painter: string;
}

export const imageSets = Object.values(painters).flatMap((painter) => painter.imageSets ?? []);

const listPainterJobs = ({ jobs = [], imageSets: sets = [] }: Painter) => [...jobs, ...sets.flatMap(imageSetJobs)];

/** Every file of the resource package. Listing them draws nothing. */
export const allJobs = (): PainterJob[] => {
  const painterJobs = Object.entries(painters).flatMap(([name, painter]) =>
    listPainterJobs(painter).map((job) => ({ ...job, painter: name })),
  );
  const ruleJob = fileJob('imageSetRule.json', () => JSON.stringify(createImageSetRule(imageSets)));
  return [...painterJobs, { ...ruleJob, painter: 'jobs' }];
};
