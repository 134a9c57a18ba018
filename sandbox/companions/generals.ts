import { parseJsonLike } from '../../src/defs/wire/body';
import type { Packet } from '../../src/net/message';
import { noReply, refuse } from '../answers';
import { maps } from '../data/maps';
import { itemRemovedMessage, itemReturnedMessage, requireAlive, requireBagSpace, requireItem } from '../items/bag';
import { countPieces, removePieces } from '../items/bag-stacks';
import { removeById } from '../items/inventory';
import { kindOf } from '../items/item';
import { sampleRecord } from '../items/sample';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import { teleport } from '../world/map-changes';
import type { WorldHandlers, WorldRequest } from '../world/request';
import {
  armyOf,
  attributesOf,
  expToNextLevel,
  findSlotFor,
  generalDetails,
  generalRecord,
  MAX_GENERAL_LEVEL,
} from './army';
import { callGenerals, onFormationChange, recallGenerals, refreshGeneral } from './called-general';
import type { GeneralState } from './general-state';

const MAX_ON_STAGE = 10;
/** Materials that give generals experience, and how much; the cheapest first. */
const expByMaterial = new Map([
  ['经验丹', 20],
  ['兵书残卷', 60],
  ['将魂石', 250],
]);
/** By this id the client opens the shop in place of a map. */
const SHOP_MAP_ID = 'open_store';
/** Where the player gets materials for his generals. He chooses a map to be taken there, or opens the shop. */
const materialSources = [
  { name: '野外', mapInfo: Object.fromEntries(maps.map(({ file, name }) => [file, name])) },
  { name: '商城', mapInfo: { [SHOP_MAP_ID]: '商城' } },
];

const FEED_FAILURE = { useless: -1, tooFew: -2, unknown: -3 } as const;
const LEVEL_UP_FAILURE = { unknown: -1, highest: -2 } as const;

/** The JSON of a request. Refuses when it doesn't look like the sample. */
const parseRequest = <T>({ message }: WorldRequest, sample: T): T =>
  parseJsonLike(message.decodeText(), sample) ?? refuse();

const requireGeneral = (character: Character, id: number, reason?: number): GeneralState =>
  armyOf(character).find((general) => general.id === id) ?? refuse(reason);

/** Sends the answer to a request that has changed a general's equipment or level, and his new attributes. */
function sendGeneralChange({ realm, character }: WorldRequest, general: GeneralState, reply: Packet) {
  refreshGeneral(realm, character, general);
  const attributes = { attri: attributesOf(general), armyID: general.id };
  character.send(reply, serverPacket('ARMY_PROPERTY_CHANGE', { body: attributes }));
}

/** A general's level, and how much experience he has and needs for the next one. */
const levelFields = (general: GeneralState) => ({
  level: general.level,
  curExp: general.exp,
  exp: expToNextLevel(general),
});

/** Uses one piece of material for a general's experience. */
function feedMaterial(character: Character, general: GeneralState, material: string) {
  removePieces(character, material, 1, FEED_FAILURE.tooFew);
  general.exp += expByMaterial.get(material) ?? 0;
  while (general.exp >= expToNextLevel(general) && general.level < MAX_GENERAL_LEVEL) {
    general.exp -= expToNextLevel(general);
    general.level++;
  }
  if (general.level === MAX_GENERAL_LEVEL) general.exp = 0;
}

function equipGeneral(character: Character, general: GeneralState, itemId: number) {
  const item = requireItem(character, itemId);
  const slot = findSlotFor(general, kindOf(item)) ?? refuse();
  if (general.worn[slot]) refuse();
  removeById(character.items.bag, itemId);
  general.worn[slot] = item;
  character.send(itemRemovedMessage(item));
}

function unequipGeneral(character: Character, general: GeneralState, itemId: number) {
  const [slot, item] = Object.entries(general.worn).find(([, worn]) => worn.id === itemId) ?? refuse();
  requireBagSpace(character);
  delete general.worn[Number(slot)];
  character.items.bag.push(item);
  character.send(itemReturnedMessage(item));
}

export const sendArmy = ({ character }: WorldRequest) =>
  character.send(serverPacket('HEROLIST', { body: armyOf(character).map(generalRecord) }));

const equipRequestSample = { armyId: 0, itemId: 0, status: 0 };

export const generalAnswers: WorldHandlers = {
  HEROLIST: {
    handle: sendArmy,
    refusal: noReply,
  },

  HERO_BATTLE_ONOFF: {
    handle: (request) => {
      const { realm, character } = request;
      const { status, aid } = parseRequest(request, { status: 0, aid: 0 });
      const general = requireGeneral(character, aid);
      const onStage = armyOf(character).filter((other) => other.isOnStage && other !== general);
      if (status && onStage.length >= MAX_ON_STAGE) refuse();
      general.isOnStage = status === 1;
      onFormationChange(realm, character, general);
      character.send(serverPacket('HERO_BATTLE_ONOFF', { body: generalRecord(general) }));
      if (general.isOnStage && character.savedData.companions.isCalled)
        character.send(systemMessage('“召唤”如今唤来的是英雄。想唤武将，去青溪镇找守卫队长。'));
    },
    refusal: () => serverPacket('HERO_BATTLE_ONOFF'),
  },

  ARMY_FIGHT_ONOFF_ALL: {
    handle: (request) => {
      const { realm, character } = request;
      if (parseRequest(request, { status: 0 }).status) callGenerals(realm, character);
      else recallGenerals(realm, character);
    },
    refusal: () => serverPacket('ARMY_FIGHT_ONOFF_ALL'),
  },

  ARMY_ATTR: {
    handle: (request) => {
      const general = requireGeneral(request.character, parseRequest(request, { armyId: 0 }).armyId);
      request.character.send(serverPacket('ARMY_ATTR', { body: generalDetails(general) }));
    },
    refusal: () => serverPacket('ARMY_ATTR'),
  },

  ARMY_TAKEON_ITEM_LIST: {
    handle: ({ character }) =>
      character.send(serverPacket('ARMY_TAKEON_ITEM_LIST', { body: armyOf(character).map(generalDetails) })),
    refusal: noReply,
  },

  ARMY_TAKEONOFF_ITEM: {
    handle: (request) => {
      const { character } = request;
      const { armyId, itemId, status } = parseRequest(request, equipRequestSample);
      const general = requireGeneral(character, armyId);
      if (status) equipGeneral(character, general, itemId);
      else unequipGeneral(character, general, itemId);
      const reply = serverPacket('ARMY_TAKEONOFF_ITEM', { record: itemId, param: status, tag: 1, body: `${armyId}` });
      sendGeneralChange(request, general, reply);
    },
    refusal: (request) => {
      const { armyId, itemId, status } = parseRequest(request, equipRequestSample);
      return serverPacket('ARMY_TAKEONOFF_ITEM', { record: itemId, param: status, body: `${armyId}` });
    },
  },

  // ---- materials

  ARMY_MATERIAL_LIST: {
    handle: ({ character }) => {
      const items = [...expByMaterial.keys()].map((name) => sampleRecord(name));
      character.send(serverPacket('ARMY_MATERIAL_LIST', { body: { items, info: materialSources } }));
    },
    refusal: noReply,
  },

  ARMY_MATERIAL_SPECIAL: {
    handle: (request) => {
      const { character } = request;
      const { aid, itemName } = parseRequest(request, { aid: 0, itemName: '' });
      const general = requireGeneral(character, aid, FEED_FAILURE.unknown);
      if (!expByMaterial.has(itemName) || general.level >= MAX_GENERAL_LEVEL) refuse(FEED_FAILURE.useless);
      feedMaterial(character, general, itemName);
      sendGeneralChange(request, general, serverPacket('ARMY_MATERIAL_SPECIAL', { body: levelFields(general) }));
    },
    refusal: (_request, reason = FEED_FAILURE.unknown) => serverPacket('ARMY_MATERIAL_SPECIAL', { record: reason }),
  },

  /** Raises a general by as many levels as the player wants, or as the materials allow. */
  ARMY_MATERIAL_LEVEL: {
    handle: (request) => {
      const { character } = request;
      const { aid, upLevel } = parseRequest(request, { aid: 0, upLevel: 0 });
      const general = requireGeneral(character, aid, LEVEL_UP_FAILURE.unknown);
      if (general.level >= MAX_GENERAL_LEVEL) refuse(LEVEL_UP_FAILURE.highest);
      const targetLevel = Math.min(MAX_GENERAL_LEVEL, general.level + upLevel);
      const nextMaterial = () => [...expByMaterial.keys()].find((name) => countPieces(character, name) > 0);
      let material = nextMaterial();
      while (material && general.level < targetLevel) {
        feedMaterial(character, general, material);
        material = nextMaterial();
      }
      sendGeneralChange(request, general, serverPacket('ARMY_MATERIAL_LEVEL', { body: levelFields(general) }));
    },
    refusal: (_request, reason = LEVEL_UP_FAILURE.unknown) => serverPacket('ARMY_MATERIAL_LEVEL', { record: reason }),
  },

  ARMY_MATERIAL_MOVE: {
    handle: (request) => {
      const { realm, character } = request;
      const { mapId } = parseRequest(request, { name: '', mapId: '' });
      const map = maps.find(({ file }) => file === mapId);
      if (!map) refuse();
      requireAlive(character);
      teleport(realm, character, map, realm.findFreeCell(map, map.start, 3));
      character.send(serverPacket('ARMY_MATERIAL_MOVE'));
    },
    refusal: (_request, record = -1) => serverPacket('ARMY_MATERIAL_MOVE', { record }),
  },
};
