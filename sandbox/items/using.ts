import {
  BOOK,
  BUNDLE,
  CHARGED_SCROLL,
  EXPERIENCE_ORB,
  LASTING,
  POTION,
  PROVISIONS,
  SCROLL,
} from '../../src/defs/item-kinds';
import { refuse } from '../answers';
import { town } from '../data/maps';
import { gainExperience } from '../play/experience';
import { learn, readerOf, whyUnread } from '../play/learning';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { teleport, teleportAnywhere } from '../world/places';
import { takeOut } from './belongings';
import { collect } from './collecting';
import { countOf, isStack, setCount } from './counts';
import { wearsOut } from './fitting';
import { makeItem, ownItem, removed, returned, updated } from './handing';
import { type Item, kindOf } from './item';
import { SCROLLS, STONES } from './kinds/consumed.data';

type Use = (ask: Ask, item: Item) => void;

const drink: Use = ({ character }, item) => {
  const { AC = 0, MAC = 0 } = kindOf(item);
  character.recover(AC, MAC);
};

const readScroll: Use = ({ realm, character }, item) => {
  const { Shape } = kindOf(item);
  if (Shape === SCROLLS.mending) return mendWorn(character);
  const leadsToTown = Shape === SCROLLS.town || Shape === STONES.town;
  if (leadsToTown) teleport(realm, character, town, realm.freeNear(town, town.start, 3));
  else teleportAnywhere(realm, character);
};

/** Makes the clothes, arms and jewels that he wears as good as new. */
function mendWorn(character: Character) {
  for (const [slot, item] of Object.entries(character.items.worn)) {
    if (!wearsOut(item)) continue;
    item.dura = item.duraMax;
    character.send(tell('DURACHANGE', { record: item.dura, param: Number(slot), tag: item.duraMax }));
  }
}

export const EXPERIENCE = 5000;
const nothing: Use = () => {};

/** What comes out of a pack when it is used, and how many. */
export const packContents = new Map<string, readonly [name: string, count: number]>([
  ['小红药包', ['小红药', 6]],
  ['小蓝药包', ['小蓝药', 6]],
  ['行军锦囊', ['小红药', 3]],
]);

const eat: Use = ({ character }, { name }) =>
  name === '经验丹' ? gainExperience(character, EXPERIENCE) : character.recover(20, 0);

/** How items are used, by `StdMode`. Items of other kinds can't be used. */
const uses = new Map<number, Use>([
  [POTION, drink],
  [PROVISIONS, ({ character }) => character.recover(0, 50)],
  [CHARGED_SCROLL, readScroll],
  [SCROLL, readScroll],
  [BOOK, ({ character }, item) => learn(character, item.name)],
  [
    BUNDLE,
    ({ character }, { name }) => {
      // `EAT` unpacks a pack. Only the scrolls of this kind give experience.
      if (!packContents.has(name)) gainExperience(character, EXPERIENCE);
    },
  ],
  // Two kinds of materials.
  [40, eat],
  [41, eat],
  [EXPERIENCE_ORB, ({ character }) => gainExperience(character, 10 * EXPERIENCE)],
  // A pack, which `EAT` unpacks.
  [LASTING, nothing],
]);

/** Durability that one use takes off items with charges, by `StdMode`. */
const CHARGE = new Map<number, number>([[CHARGED_SCROLL, 100]]);

/** Why a player can't use one of his items now; nothing when he can. */
function whyUnusable(character: Character, item: Item): string | undefined {
  const { StdMode } = kindOf(item);
  if (character.stallName) return '摆摊的时候不能使用物品。';
  if (!uses.has(StdMode)) return `${item.name}不能这样使用。`;
  return StdMode === BOOK ? whyUnread(readerOf(character), item.name) : undefined;
}

export const usingAnswers: Requests = {
  EAT: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const item = ownItem(character, message.record);
      const { StdMode } = kindOf(item);
      const use = uses.get(StdMode);
      if (!use || whyUnusable(character, item)) return refuse();
      const charge = CHARGE.get(StdMode) ?? 0;
      use(ask, item);
      const eaten = tell('EAT_OK', { record: item.id });
      const hasMoreCharges = charge > 0 && item.dura > charge;
      const hasMorePieces = isStack(item) && countOf(item) > 1;
      if (hasMoreCharges || hasMorePieces) {
        if (hasMoreCharges) item.dura -= charge;
        else setCount(item, countOf(item) - 1);
        // The client has removed the whole stack, or kept it unchanged. The rest is sent first: without it the client
        // would empty the slot of the drug bar.
        return character.send(returned(item), eaten, updated(item));
      }
      takeOut(character.items.bag, item.id);
      // The contents come before `eaten`: on that message the client looks whether the slot of the drug bar is empty.
      // An item of this kind stays in the client's bag until the server removes it.
      if (StdMode === LASTING) character.send(removed(item));
      const content = packContents.get(item.name);
      if (content) {
        const [name, count] = content;
        collect(character, makeItem(realm, name, count));
      }
      character.send(eaten);
    },
    refusal: ({ character, message: { record } }) => {
      const item = character.disposable.find(({ id }) => id === record);
      const why = item && whyUnusable(character, item);
      return [tell('EAT_FAIL', { record }), ...(why ? [notice(why)] : [])];
    },
  },
};
