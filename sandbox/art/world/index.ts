import type { ImageSet } from '../kit/image-set';
import { type ArtJob, file } from '../kit/job';
import { frameTable } from './frame-table';
import { gridFile, maps } from './maps';
import { monsterSets } from './monsters';
import { npcSets, playerSets } from './people';

export const jobs: readonly ArtJob[] = [
  file('json/objectconfig.json', () => JSON.stringify(frameTable())),
  ...maps.map((map) => file(`map/${map.file}.bin`, () => gridFile(map))),
];
export const imageSets: readonly ImageSet[] = [...playerSets, ...npcSets, ...monsterSets];
