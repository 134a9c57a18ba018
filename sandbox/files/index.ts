import type { Ports } from '../sandbox';
import { jsonFiles } from './json';
import { ownMonsterFile } from './own-monsters';
import { ownSkillFile } from './own-skills';
import { textFiles } from './texts';

/** Files that the client reads at its start, apart from the artwork: path to content. */
export const configurationFiles = (ports: Ports): ReadonlyMap<string, string | Uint8Array> =>
  new Map<string, string | Uint8Array>([
    ...textFiles(ports),
    ...jsonFiles.map(([path, value]) => [path, JSON.stringify(value)] as const),
    ['json/Monster.dat', ownMonsterFile],
    ['json/DiySkill.tdm', ownSkillFile],
  ]);
