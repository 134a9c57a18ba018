import { emojiKeys } from '../../../src/defs/emoji.data';
import { type ItemIcon, itemIcons } from '../../data/item-icons';
import { ownSkills } from '../../data/own-skills';
import { skillAnimations } from '../../data/skills';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, pictureJob } from '../kit/job';
import { sheetJob } from '../kit/sheet';
import { FIRST_HAIR_IMAGE, HAIR_IMAGE_COUNT, renderDollHair, renderWornItem } from './doll';
import { renderEmoji } from './emoji';
import { generalPortraitJobs } from './generals';
import { renderBuffIcon, renderItemIcon, renderItemIconByLooks, renderSkillIcon } from './icons';
import { itemGlowImageSet } from './item-glows';
import { itemIconStyles } from './items.data';
import { clientPicturePaths } from './picture-jobs';
import { itemSlot } from './recipes';
import { titleImageSets } from './titles';

/** Paths of the skill icons that have a file of their own, without their ending. */
const skillIconPaths = new Set([
  ...clientPicturePaths.filter((path) => path.startsWith('SkillIcon/')),
  ...[...skillAnimations, ...ownSkills].map(({ effect }) => `SkillIcon/${String(2 * effect).padStart(5, '0')}`),
]);

/** The town stone and the random stone, by `Looks`, as the map window shows them when the bag has none. */
const travelStones: Readonly<Record<number, ItemIcon>> = {
  1010: '守护石',
  1025: '紫水晶',
};

const SKILL_ICON_COST_MS = 3;

export const jobs: readonly ArtJob[] = [
  ...generalPortraitJobs,
  ...Array.from(skillIconPaths, (path) => {
    const iconNumber = Number(path.split('/')[1]);
    return pictureJob(`resources/${path}.png`, () => renderSkillIcon(iconNumber, 'round', 58), SKILL_ICON_COST_MS);
  }),
  sheetJob('resources/ChatWin/emoji', () => emojiKeys.map((name, i) => ({ name, canvas: renderEmoji(i) })), {
    trim: false,
  }),
  pictureJob('data/buff/000000.png', () => renderBuffIcon('herb', 'life')),
  pictureJob('data/buff/000001.png', () => renderBuffIcon('shield', 'earth')),
  ...emojiKeys.map((key, i) => pictureJob(`resources/ChatWin/chat_face/${key}.png`, () => renderEmoji(i))),
];

export const imageSets: readonly ImageSet[] = [
  ...titleImageSets,
  itemGlowImageSet,
  {
    folder: 'data/items',
    first: 0,
    last: itemIcons.length - 1,
    framesPerSheet: 100,
    draw: (looks) => {
      const canvas = renderItemIconByLooks(looks);
      return canvas && { canvas };
    },
    options: { trim: false },
    frameCostMs: 1,
  },
  {
    folder: 'data/items',
    first: 1000,
    last: 1099,
    framesPerSheet: 100,
    draw: (looks) => {
      const item = travelStones[looks];
      return item && { canvas: renderItemIcon(itemIconStyles[item]) };
    },
    options: { trim: false },
    frameCostMs: 1,
  },
  {
    folder: 'data/stateitem',
    first: 0,
    last: itemIcons.length - 1,
    framesPerSheet: 20,
    draw: renderWornItem,
    frameCostMs: 60,
  },
  // The background of an item in an NPC's window.
  {
    folder: 'data/prguse',
    first: 265,
    last: 265,
    framesPerSheet: 1,
    draw: () => ({ canvas: itemSlot(50)('up') }),
    options: { trim: false },
  },
  {
    folder: 'data/prguse',
    first: FIRST_HAIR_IMAGE,
    last: FIRST_HAIR_IMAGE + HAIR_IMAGE_COUNT - 1,
    framesPerSheet: HAIR_IMAGE_COUNT,
    draw: (imageNumber) => ({ canvas: renderDollHair(imageNumber) }),
    options: { trim: false },
    frameCostMs: 60,
  },
  {
    folder: 'data/magicon',
    first: 0,
    last: 299,
    framesPerSheet: 100,
    draw: (iconNumber) => ({ canvas: renderSkillIcon(iconNumber, 'square', 50) }),
    options: { trim: false },
    frameCostMs: 1,
  },
];
