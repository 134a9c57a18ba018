import { parsed } from '../../src/defs/wire/body';
import type { Packet } from '../../src/net/message';
import { refuse, silence } from '../answers';
import { maps } from '../data/maps';
import { takeOut } from '../items/belongings';
import { piecesOf, spendPieces } from '../items/collecting';
import { needLife, needRoom, ownItem, removed, returned } from '../items/handing';
import { kindOf } from '../items/item';
import { sample } from '../items/sample';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { teleport } from '../world/places';
import { armyOf, attributesOf, detailOf, generalRecord, MOST_LEVEL, neededExp, slotFor } from './army';
import { callGenerals, formationChanged, generalChanged, recallGenerals } from './called-general';
import type { GeneralState } from './general-state';

const MOST_ON_STAGE = 10;
/** Materials that give generals experience, and how much; the cheapest first. */
const materials = new Map([
  ['经验丹', 20],
  ['兵书残卷', 60],
  ['将魂石', 250],
]);
/** Where the materials are found: on maps, and in the shop. */
const SHOP = 'open_store';
const sources = [
  { name: '野外', mapInfo: Object.fromEntries(maps.map(({ file, name }) => [file, name])) },
  { name: '商城', mapInfo: { [SHOP]: '商城' } },
];

const NO_FEEDING = { useless: -1, tooFew: -2, unknown: -3 } as const;
const NO_LEVEL = { unknown: -1, highest: -2 } as const;

/** The JSON of a request. Refuses when it doesn't look like the sample. */
const jsonOf = <T>({ message }: Ask, sample: T): T => parsed(message.text(), sample) ?? refuse();

const generalOf = (character: Character, id: number, reason?: number): GeneralState =>
  armyOf(character).find((general) => general.id === id) ?? refuse(reason);

/** Sends the answer to a request that has changed a general's equipment or level, and his new attributes. */
function sendChange({ realm, character }: Ask, general: GeneralState, done: Packet) {
  generalChanged(realm, character, general);
  const attributes = { attri: attributesOf(general), armyID: general.id };
  character.send(done, tell('ARMY_PROPERTY_CHANGE', { body: attributes }));
}

const levelOf = (general: GeneralState) => ({ level: general.level, curExp: general.exp, exp: neededExp(general) });

/** Uses one piece of material for a general's experience. */
function feed(character: Character, general: GeneralState, material: string) {
  spendPieces(character, material, 1, NO_FEEDING.tooFew);
  general.exp += materials.get(material) ?? 0;
  while (general.exp >= neededExp(general) && general.level < MOST_LEVEL) {
    general.exp -= neededExp(general);
    general.level++;
  }
  if (general.level === MOST_LEVEL) general.exp = 0;
}

function takeOn(character: Character, general: GeneralState, id: number) {
  const item = ownItem(character, id);
  const slot = slotFor(general, kindOf(item)) ?? refuse();
  if (general.worn[slot]) refuse();
  takeOut(character.items.bag, id);
  general.worn[slot] = item;
  character.send(removed(item));
}

function takeOff(character: Character, general: GeneralState, id: number) {
  const [slot, item] = Object.entries(general.worn).find(([, worn]) => worn.id === id) ?? refuse();
  needRoom(character);
  delete general.worn[Number(slot)];
  character.items.bag.push(item);
  character.send(returned(item));
}

export const showArmy = ({ character }: Ask) =>
  character.send(tell('HEROLIST', { body: armyOf(character).map(generalRecord) }));

const wearingRequest = { armyId: 0, itemId: 0, status: 0 };

export const generalAnswers: Requests = {
  HEROLIST: {
    grant: showArmy,
    refusal: silence,
  },

  HERO_BATTLE_ONOFF: {
    grant: (ask) => {
      const { realm, character } = ask;
      const { status, aid } = jsonOf(ask, { status: 0, aid: 0 });
      const general = generalOf(character, aid);
      const onStage = armyOf(character).filter((one) => one.isOnStage && one !== general);
      if (status && onStage.length >= MOST_ON_STAGE) refuse();
      general.isOnStage = status === 1;
      formationChanged(realm, character, general);
      character.send(tell('HERO_BATTLE_ONOFF', { body: generalRecord(general) }));
      if (general.isOnStage && character.parts.companions.isCalled)
        character.send(notice('“召唤”如今唤来的是英雄。想唤武将，去青溪镇找守卫队长。'));
    },
    refusal: () => tell('HERO_BATTLE_ONOFF'),
  },

  ARMY_FIGHT_ONOFF_ALL: {
    grant: (ask) => {
      const { realm, character } = ask;
      if (jsonOf(ask, { status: 0 }).status) callGenerals(realm, character);
      else recallGenerals(realm, character);
    },
    refusal: () => tell('ARMY_FIGHT_ONOFF_ALL'),
  },

  ARMY_ATTR: {
    grant: (ask) => {
      const general = generalOf(ask.character, jsonOf(ask, { armyId: 0 }).armyId);
      ask.character.send(tell('ARMY_ATTR', { body: detailOf(general) }));
    },
    refusal: () => tell('ARMY_ATTR'),
  },

  ARMY_TAKEON_ITEM_LIST: {
    grant: ({ character }) => character.send(tell('ARMY_TAKEON_ITEM_LIST', { body: armyOf(character).map(detailOf) })),
    refusal: silence,
  },

  ARMY_TAKEONOFF_ITEM: {
    grant: (ask) => {
      const { character } = ask;
      const { armyId, itemId, status } = jsonOf(ask, wearingRequest);
      const general = generalOf(character, armyId);
      if (status) takeOn(character, general, itemId);
      else takeOff(character, general, itemId);
      const done = tell('ARMY_TAKEONOFF_ITEM', { record: itemId, param: status, tag: 1, body: `${armyId}` });
      sendChange(ask, general, done);
    },
    refusal: (ask) => {
      const { armyId, itemId, status } = jsonOf(ask, wearingRequest);
      return tell('ARMY_TAKEONOFF_ITEM', { record: itemId, param: status, body: `${armyId}` });
    },
  },

  // ---- materials

  ARMY_MATERIAL_LIST: {
    grant: ({ character }) => {
      const items = [...materials.keys()].map((name) => sample(name));
      character.send(tell('ARMY_MATERIAL_LIST', { body: { items, info: sources } }));
    },
    refusal: silence,
  },

  ARMY_MATERIAL_SPECIAL: {
    grant: (ask) => {
      const { character } = ask;
      const { aid, itemName } = jsonOf(ask, { aid: 0, itemName: '' });
      const general = generalOf(character, aid, NO_FEEDING.unknown);
      if (!materials.has(itemName) || general.level >= MOST_LEVEL) refuse(NO_FEEDING.useless);
      feed(character, general, itemName);
      sendChange(ask, general, tell('ARMY_MATERIAL_SPECIAL', { body: levelOf(general) }));
    },
    refusal: (_ask, reason = NO_FEEDING.unknown) => tell('ARMY_MATERIAL_SPECIAL', { record: reason }),
  },

  /** Raises a general by as many levels as the player wants, or as the materials allow. */
  ARMY_MATERIAL_LEVEL: {
    grant: (ask) => {
      const { character } = ask;
      const { aid, upLevel } = jsonOf(ask, { aid: 0, upLevel: 0 });
      const general = generalOf(character, aid, NO_LEVEL.unknown);
      if (general.level >= MOST_LEVEL) refuse(NO_LEVEL.highest);
      const goal = Math.min(MOST_LEVEL, general.level + upLevel);
      const next = () => [...materials.keys()].find((name) => piecesOf(character, name) > 0);
      let material = next();
      while (material && general.level < goal) {
        feed(character, general, material);
        material = next();
      }
      sendChange(ask, general, tell('ARMY_MATERIAL_LEVEL', { body: levelOf(general) }));
    },
    refusal: (_ask, reason = NO_LEVEL.unknown) => tell('ARMY_MATERIAL_LEVEL', { record: reason }),
  },

  ARMY_MATERIAL_MOVE: {
    grant: (ask) => {
      const { realm, character } = ask;
      const { mapId } = jsonOf(ask, { name: '', mapId: '' });
      const map = maps.find(({ file }) => file === mapId);
      if (!map) refuse();
      needLife(character);
      teleport(realm, character, map, realm.freeNear(map, map.start, 3));
      character.send(tell('ARMY_MATERIAL_MOVE'));
    },
    refusal: (_ask, record = -1) => tell('ARMY_MATERIAL_MOVE', { record }),
  },
};
