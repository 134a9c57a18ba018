import { altPreloadLists, preloadLists } from '../../../src/boot/preload-list.data';
import { emojiKeys } from '../../../src/defs/emoji.data';
import { itemIcons } from '../../data/item-icons';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, picture } from '../kit/job';
import { sheet } from '../kit/sheet';
import { emoji } from './emoji';
import { itemByLooks, skillIcon } from './icons';
import { animation } from './pictures/animation';
import { character } from './pictures/character';
import { hud } from './pictures/hud';
import { kit } from './pictures/kit';
import { login } from './pictures/login';
import { shared } from './pictures/shared';
import { trade } from './pictures/trade';
import type { Recipe } from './recipes';

const recipes = new Map(Object.entries({ ...shared, ...hud, ...character, ...trade, ...login, ...animation, ...kit }));

/** Second states that windows load when they open; those of the preload lists are named there. */
const laterTwins = [
  'SplitResource/Btns/add (2)',
  'SplitResource/Btns/auxiliary_check (2)',
  'SplitResource/Btns/vscroll$up (2)',
  'SplitResource/Btns/vscroll$down (2)',
  'SplitResource/Btns/chat_guild (2)',
  'SplitResource/Btns/chat_troops (2)',
  'SplitResource/Btns/chat_siliao (2)',
];

/** The recipe of a picture: its own, or that of its first state ("btn_ok (2)" is "btn_ok" pressed). */
const drawing = (stem: string) => {
  const own = recipes.get(stem);
  if (own) return () => own('up');
  const first: Recipe | undefined = recipes.get(stem.replace(/ *\(\d\)$/, '').trimEnd());
  if (first) return () => first(stem.endsWith(')') ? 'down' : 'up');
  const skill = /^SkillIcon\/(\d+)$/.exec(stem)?.[1];
  if (skill) return () => skillIcon(Number(skill), true);
  throw new Error(`Nothing says how to draw ${stem}`);
};

const stems = new Set([
  ...[...Object.values(preloadLists), ...Object.values(altPreloadLists)]
    .flat()
    .filter((path) => path.endsWith('.png') && !path.startsWith('Animation/roleAni/'))
    .map((path) => path.slice(0, -'.png'.length)),
  ...recipes.keys(),
  ...laterTwins,
]);
const screens = /^LoginScene\/(login|bj_)|login_bg|rolescene_bg|Animation\/door/;

export const jobs: readonly ArtJob[] = [
  ...Array.from(stems, (stem) => picture(`resources/${stem}.png`, drawing(stem), screens.test(stem) ? 300 : 3)),
  sheet('resources/ChatWin/emoji', () => emojiKeys.map((name, i) => ({ name, canvas: emoji(i) })), { trim: false }),
  ...emojiKeys.map((key, i) => picture(`resources/ChatWin/chat_face/${key}.png`, () => emoji(i))),
];

export const imageSets: readonly ImageSet[] = [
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
