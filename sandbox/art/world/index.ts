import type { ImageSet } from '../kit/image-set';
import { type ArtJob, file } from '../kit/job';
import { dropSet } from './drops';
import { frameTable } from './frame-table';
import { mapJobs, minimapSet } from './land/map-pictures';
import { blendTable, effectSets, skillTable } from './magic/effects';
import { signJobs } from './magic/signs';
import { monsterSets } from './monsters';
import { mountSets } from './mounts';
import { yardJobs } from './old-map';
import { npcSets, playerSets } from './people';
import { fireJob } from './skeleton/fire';
import { roleJobs } from './skeleton/roles';
import { soundFile, sounds, soundTable } from './sound/effects';
import { music } from './sound/music';

export const jobs: readonly ArtJob[] = [
  file('json/objectconfig.json', () => JSON.stringify(frameTable())),
  file('json/skill.json', () => JSON.stringify(skillTable())),
  file('json/blendmode.txt', blendTable),
  file('json/sound.json', () => JSON.stringify(soundTable())),
  ...mapJobs,
  ...yardJobs,
  ...signJobs,
  ...roleJobs,
  fireJob,
  ...Object.keys(sounds).map((name) => file(`wav/${name}.wav`, () => soundFile(name))),
  ...Object.entries(music).map(([name, make]) => file(`wav/${name}.wav`, make, 250)),
];

export const imageSets: readonly ImageSet[] = [
  ...playerSets,
  ...mountSets,
  ...npcSets,
  ...monsterSets,
  ...effectSets,
  dropSet,
  minimapSet,
];
