import { emojiKeys } from '../../../src/defs/emoji.data';
import { itemIcons } from '../../data/item-icons';
import { ownSkills } from '../../data/own-skills';
import { skills } from '../../data/skills';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, picture } from '../kit/job';
import { sheet } from '../kit/sheet';
import { dollHair, wornPicture } from './doll';
import { emoji } from './emoji';
import { generalPortraits } from './generals';
import { blessing, itemByLooks, itemIcon, skillIcon } from './icons';
import { itemGlowPictures } from './item-glows';
import { itemLooks } from './items.data';
import { namedPictures } from './pictures-of';
import { slot } from './recipes';
import { titlePictures } from './titles';

const skillPictures = new Set([
  ...namedPictures.filter((stem) => stem.startsWith('SkillIcon/')),
  ...[...skills, ...ownSkills].map(({ effect }) => `SkillIcon/${`${2 * effect}`.padStart(5, '0')}`),
]);

export const jobs: readonly ArtJob[] = [
  ...generalPortraits,
  ...Array.from(skillPictures, (stem) =>
    picture(`resources/${stem}.png`, () => skillIcon(Number(stem.split('/')[1]), true), 3),
  ),
  sheet('resources/ChatWin/emoji', () => emojiKeys.map((name, i) => ({ name, canvas: emoji(i) })), { trim: false }),
  picture('data/buff/000000.png', () => blessing('herb', 'life')),
  picture('data/buff/000001.png', () => blessing('shield', 'earth')),
  ...emojiKeys.map((key, i) => picture(`resources/ChatWin/chat_face/${key}.png`, () => emoji(i))),
];

export const imageSets: readonly ImageSet[] = [
  ...titlePictures,
  itemGlowPictures,
  {
    folder: 'data/items',
    first: 0,
    last: itemIcons.length - 1,
    step: 100,
    draw: (looks) => {
      const canvas = itemByLooks(looks);
      return canvas && { canvas };
    },
    options: { trim: false },
    frameCost: 1,
  },
  // The town stone and the random stone, as the map window shows them when the bag has none.
  {
    folder: 'data/items',
    first: 1000,
    last: 1099,
    step: 100,
    draw: (looks) => {
      const icon = looks === 1010 ? '守护石' : looks === 1025 ? '紫水晶' : undefined;
      return icon && { canvas: itemIcon(itemLooks[icon]) };
    },
    options: { trim: false },
    frameCost: 1,
  },
  {
    folder: 'data/stateitem',
    first: 0,
    last: itemIcons.length - 1,
    step: 20,
    draw: wornPicture,
    frameCost: 60,
  },
  // The background of an item in an NPC's window.
  {
    folder: 'data/prguse',
    first: 265,
    last: 265,
    step: 1,
    draw: () => ({ canvas: slot(50)('up') }),
    options: { trim: false },
  },
  {
    folder: 'data/prguse',
    first: 440,
    last: 447,
    step: 8,
    draw: (number) => ({ canvas: dollHair(number) }),
    options: { trim: false },
    frameCost: 60,
  },
  {
    folder: 'data/magicon',
    first: 0,
    last: 299,
    step: 100,
    draw: (number) => ({ canvas: skillIcon(number, false, 50) }),
    options: { trim: false },
    frameCost: 1,
  },
];
