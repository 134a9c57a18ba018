import {
  KIND_BUNDLE,
  KIND_CHARGED_SCROLL,
  KIND_EXPERIENCE_ORB,
  KIND_INCENSE,
  KIND_POTION,
  KIND_REUSABLE,
  KIND_SCROLL,
  KIND_SKILL_BOOK,
} from '../../src/defs/item-kinds';
import { refuse } from '../answers';
import { town } from '../data/maps';
import { gainExperience } from '../play/experience';
import { learnSkill, readerOf, whyCannotLearn } from '../play/learning';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import { teleport, teleportToRandomCell } from '../world/map-changes';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { itemRemovedMessage, itemReturnedMessage, itemUpdatedMessage, makeItem, requireItem } from './bag';
import { giveAndStack } from './bag-stacks';
import { countOf, isStack, setCount } from './counts';
import { needsRepair } from './fitting';
import { removeById } from './inventory';
import { type Item, kindOf } from './item';
import { SCROLL_SHAPE, STONE_SHAPE } from './kinds/consumed.data';

type UseEffect = (request: WorldRequest, item: Item) => void;

const drinkPotion: UseEffect = ({ character }, item) => {
  // A potion keeps what it gives back in the fields for defence.
  const { AC: hp = 0, MAC: mp = 0 } = kindOf(item);
  character.recover(hp, mp);
};

const readScroll: UseEffect = ({ realm, character }, item) => {
  const { Shape } = kindOf(item);
  if (Shape === SCROLL_SHAPE.mending) return repairWornItems(character);
  const leadsToTown = Shape === SCROLL_SHAPE.town || Shape === STONE_SHAPE.town;
  if (leadsToTown) teleport(realm, character, town, realm.findFreeCell(town, town.start, 3));
  // All other scrolls and stones lead to any cell of the map.
  else teleportToRandomCell(realm, character);
};

/** Makes the clothes, arms and jewels that he wears as good as new. */
function repairWornItems(character: Character) {
  for (const [slot, item] of Object.entries(character.items.worn)) {
    if (!needsRepair(item)) continue;
    item.dura = item.duraMax;
    character.send(serverPacket('DURACHANGE', { record: item.dura, param: Number(slot), tag: item.duraMax }));
  }
}

export const SCROLL_EXPERIENCE = 5000;
export const INCENSE_MP = 50;
const noEffect: UseEffect = () => {};

/** What comes out of a pack when it is used, and how many. */
export const packContents = new Map<string, readonly [name: string, count: number]>([
  ['小红药包', ['小红药', 6]],
  ['小蓝药包', ['小蓝药', 6]],
  ['行军锦囊', ['小红药', 3]],
]);

const KIND_FOOD = 40;
/** Letters, tickets and the like. */
const KIND_PAPER = 41;
/** One pill gives experience, everything else a little health. */
const useMaterial: UseEffect = ({ character }, { name }) =>
  name === '经验丹' ? gainExperience(character, SCROLL_EXPERIENCE) : character.recover(20, 0);

/** How items are used, by `StdMode`. Items of other kinds can't be used. */
const effectByMode = new Map<number, UseEffect>([
  [KIND_POTION, drinkPotion],
  [KIND_INCENSE, ({ character }) => character.recover(0, INCENSE_MP)],
  [KIND_CHARGED_SCROLL, readScroll],
  [KIND_SCROLL, readScroll],
  [KIND_SKILL_BOOK, ({ character }, item) => learnSkill(character, item.name)],
  [
    KIND_BUNDLE,
    ({ character }, { name }) => {
      // This kind has packs and scrolls of experience. The packs are opened by the handler of `EAT`.
      if (!packContents.has(name)) gainExperience(character, SCROLL_EXPERIENCE);
    },
  ],
  [KIND_FOOD, useMaterial],
  [KIND_PAPER, useMaterial],
  [KIND_EXPERIENCE_ORB, ({ character }) => gainExperience(character, 10 * SCROLL_EXPERIENCE)],
  // Here the only item of this kind is a pack: the handler of `EAT` opens it.
  [KIND_REUSABLE, noEffect],
]);

/** Durability that one use takes off items with charges, by `StdMode`. */
const DURA_PER_USE = new Map<number, number>([[KIND_CHARGED_SCROLL, 100]]);

/** Why a player can't use one of his items now; nothing when he can. */
function whyUnusable(character: Character, item: Item): string | undefined {
  const { StdMode, Shape } = kindOf(item);
  const isMendingScroll = StdMode === KIND_SCROLL && Shape === SCROLL_SHAPE.mending;
  if (character.stallName) return '摆摊的时候不能使用物品。';
  if (!effectByMode.has(StdMode)) return `${item.name}不能这样使用。`;
  if (isMendingScroll && !Object.values(character.items.worn).some(needsRepair))
    return '身上的装备都完好，不需要修复。';
  return StdMode === KIND_SKILL_BOOK ? whyCannotLearn(readerOf(character), item.name) : undefined;
}

export const usingAnswers: WorldHandlers = {
  /** Uses an item of the bag: eats, drinks, reads or opens it. */
  EAT: {
    handle: (request) => {
      const { realm, character, message } = request;
      const { record: itemId } = message;
      const item = requireItem(character, itemId);
      const { StdMode } = kindOf(item);
      const applyEffect = effectByMode.get(StdMode);
      if (!applyEffect || whyUnusable(character, item)) return refuse();
      const duraPerUse = DURA_PER_USE.get(StdMode) ?? 0;
      applyEffect(request, item);
      const successPacket = serverPacket('EAT_OK', { record: item.id });
      const hasMoreCharges = duraPerUse > 0 && item.dura > duraPerUse;
      const hasMorePieces = isStack(item) && countOf(item) > 1;
      if (hasMoreCharges || hasMorePieces) {
        if (hasMoreCharges) item.dura -= duraPerUse;
        else setCount(item, countOf(item) - 1);
        // The client has removed the whole stack, or kept it unchanged. The rest is sent first: without it the client
        // would empty the slot of the drug bar.
        return character.send(itemReturnedMessage(item), successPacket, itemUpdatedMessage(item));
      }
      removeById(character.items.bag, item.id);
      // Items of this kind may have many uses, so the client keeps them until the server removes them.
      if (StdMode === KIND_REUSABLE) character.send(itemRemovedMessage(item));
      // The contents come before `EAT_OK`: on that message the client looks whether the slot of the drug bar is empty.
      const content = packContents.get(item.name);
      if (content) {
        const [name, count] = content;
        giveAndStack(character, makeItem(realm, name, count));
      }
      character.send(successPacket);
    },
    refusal: ({ character, message: { record: itemId } }) => {
      const item = character.availableItems.find(({ id }) => id === itemId);
      const explanation = item && whyUnusable(character, item);
      return [serverPacket('EAT_FAIL', { record: itemId }), ...(explanation ? [systemMessage(explanation)] : [])];
    },
  },
};
