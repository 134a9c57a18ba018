import { emojiKeys } from '../../../src/defs/emoji.data';
import { type ItemIcon, itemIcons } from '../../data/item-icons';
import { ownSkills } from '../../data/own-skills';
import { skillAnimations } from '../../data/skills';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, picture } from '../kit/job';
import { sheetJob } from '../kit/sheet';
import { dollHair, wornPicture } from './doll';
import { emoji } from './emoji';
import { generalPortraits } from './generals';
import { buffIcon, itemIcon, itemIconByLooks, skillIcon } from './icons';
import { itemGlowPictures } from './item-glows';
import { itemLooks } from './items.data';
import { namedPictures } from './pictures-of';
import { slot } from './recipes';
import { titlePictures } from './titles';

/** Paths of the skill icons that have a file of their own, without their ending. */
const skillIconPaths = new Set([
  ...namedPictures.filter((path) => path.startsWith('SkillIcon/')),
  ...[...skillAnimations, ...ownSkills].map(({ effect }) => `SkillIcon/${String(2 * effect).padStart(5, '0')}`),
]);

/** The town stone and the random stone, by `Looks`, as the map window shows them when the bag has none. */
const travelStones: Readonly<Record<number, ItemIcon>> = {
  1010: '守护石',
  1025: '紫水晶',
};

export const jobs: readonly ArtJob[] = [
  ...generalPortraits,
  ...Array.from(skillIconPaths, (path) => {
    const number = Number(path.split('/')[1]);
    return picture(`resources/${path}.png`, () => skillIcon(number, 'round', 58), 3);
  }),
  sheetJob('resources/ChatWin/emoji', () => emojiKeys.map((name, i) => ({ name, canvas: emoji(i) })), { trim: false }),
  picture('data/buff/000000.png', () => buffIcon('herb', 'life')),
  picture('data/buff/000001.png', () => buffIcon('shield', 'earth')),
  ...emojiKeys.map((key, i) => picture(`resources/ChatWin/chat_face/${key}.png`, () => emoji(i))),
];

export const imageSets: readonly ImageSet[] = [
  ...titlePictures,
  itemGlowPictures,
  {
    folder: 'data/items',
    first: 0,
    last: itemIcons.length - 1,
    framesPerSheet: 100,
    draw: (looks) => {
      const canvas = itemIconByLooks(looks);
      return canvas && { canvas };
    },
    options: { trim: false },
    frameCost: 1,
  },
  {
    folder: 'data/items',
    first: 1000,
    last: 1099,
    framesPerSheet: 100,
    draw: (looks) => {
      const icon = travelStones[looks];
      return icon && { canvas: itemIcon(itemLooks[icon]) };
    },
    options: { trim: false },
    frameCost: 1,
  },
  {
    folder: 'data/stateitem',
    first: 0,
    last: itemIcons.length - 1,
    framesPerSheet: 20,
    draw: wornPicture,
    frameCost: 60,
  },
  // The background of an item in an NPC's window.
  {
    folder: 'data/prguse',
    first: 265,
    last: 265,
    framesPerSheet: 1,
    draw: () => ({ canvas: slot(50)('up') }),
    options: { trim: false },
  },
  {
    folder: 'data/prguse',
    first: 440,
    last: 447,
    framesPerSheet: 8,
    draw: (number) => ({ canvas: dollHair(number) }),
    options: { trim: false },
    frameCost: 60,
  },
  {
    folder: 'data/magicon',
    first: 0,
    last: 299,
    framesPerSheet: 100,
    draw: (number) => ({ canvas: skillIcon(number, 'square', 50) }),
    options: { trim: false },
    frameCost: 1,
  },
];
