import type { ImageSet } from '../kit/image-set';
import type { ArtJob } from '../kit/job';

export const jobs: readonly ArtJob[] = [];
export const imageSets: readonly ImageSet[] = [];
