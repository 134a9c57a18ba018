import { KIND_BUNDLE, KIND_INCENSE, KIND_POTION, KIND_SKILL_BOOK } from '../../src/defs/item-kinds';
import { refuse } from '../answers';
import { itemReturnedMessage, itemUpdatedMessage, makeItem, requireItem } from '../items/bag';
import { countOf, isStack, setCount } from '../items/counts';
import { removeById } from '../items/inventory';
import { type Item, kindOf } from '../items/item';
import { INCENSE_MP, packContents, SCROLL_EXPERIENCE } from '../items/using';
import { learnFromBook, whyCannotLearn } from '../play/learning';
import { skillRecord } from '../play/skills';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { WorldHandlers, WorldRequest } from '../world/request';
import type { Hero } from './hero';
import { heroBagOwner, requireHero } from './hero-holder';

type UseItem = (hero: Hero, item: Item, request: WorldRequest) => void;

const drinkPotion: UseItem = (hero, item) => {
  // A potion keeps what it gives back in the fields for defence.
  const { AC: hp = 0, MAC: mp = 0 } = kindOf(item);
  hero.recover(hp, mp);
};

const readBook: UseItem = ({ state }, { name }, { character }) =>
  character.send(serverPacket('HEROADDMAGIC', { body: skillRecord(learnFromBook(state, name)) }));

/** What heroes can use, by `StdMode`. Scrolls that teleport their reader or mend his equipment are only for players. */
const useByStdMode = new Map<number, UseItem>([
  [KIND_POTION, drinkPotion],
  [KIND_INCENSE, (hero) => hero.recover(0, INCENSE_MP)],
  [KIND_SKILL_BOOK, readBook],
  [
    KIND_BUNDLE,
    (hero, { name }) => {
      // This kind has packs and scrolls of experience. The packs are opened by the handler of `HEROEAT`.
      if (!packContents.has(name)) hero.gainExperience(SCROLL_EXPERIENCE);
    },
  ],
]);

export const heroUsingAnswers: WorldHandlers = {
  /** The hero uses an item of his bag: he eats or drinks it, learns from it or opens it. */
  HEROEAT: {
    handle: (request) => {
      const { realm, character, message } = request;
      const { record: itemId } = message;
      const item = requireItem(character, itemId, heroBagOwner);
      const hero = requireHero(character);
      const { bag } = hero.state;
      const use = useByStdMode.get(kindOf(item).StdMode) ?? refuse();
      use(hero, item, request);
      const eatenMessage = serverPacket('HEROEAT_OK', { record: item.id });
      if (isStack(item) && countOf(item) > 1) {
        setCount(item, countOf(item) - 1);
        // The rest is sent before `eatenMessage`: on that message the client looks whether anything is left.
        return character.send(
          itemReturnedMessage(item, heroBagOwner),
          eatenMessage,
          itemUpdatedMessage(item, heroBagOwner),
        );
      }
      removeById(bag, item.id);
      const content = packContents.get(item.name);
      if (content) {
        const [name, count] = content;
        const unpacked = makeItem(realm, name, count);
        bag.push(unpacked);
        character.send(itemReturnedMessage(unpacked, heroBagOwner));
      }
      character.send(eatenMessage);
    },
    refusal: ({ message: { record: itemId } }) => serverPacket('HEROEAT_FAIL', { record: itemId }),
    explanation: ({ character: { savedData }, message: { record: itemId } }) => {
      const { companions: state } = savedData;
      const item = state.bag.find(({ id }) => id === itemId);
      const reason = item && kindOf(item).StdMode === KIND_SKILL_BOOK && whyCannotLearn(state, item.name);
      return [systemMessage('你的英雄用不了它。'), ...(reason ? [systemMessage(reason)] : [])];
    },
  },
};
