import type { Packet } from '../../src/net/message';
import { noReply, refuse } from '../answers';
import { bonusPointsMessage, fashionAndCasketMessage, traitsMessage } from '../character/growth-messages';
import { restoreCompanions } from '../companions/calling';
import { heroBagMessage } from '../companions/hero';
import { canStand } from '../data/maps';
import { packs } from '../data/packs';
import { broadcastGuild, ownGuild } from '../guild/membership';
import { itemReturnedMessage } from '../items/bag';
import { itemRecord, kindOf, wornRecords } from '../items/item';
import { itemInfoMessages } from '../items/item-info';
import { VETERAN_LEVEL } from '../items/kits.data';
import { mineralsMessage } from '../items/purse';
import { storyMessages } from '../npc/story';
import { abilityMessage } from '../play/ability';
import { restorePets } from '../play/pets';
import { SKILL } from '../play/skill-ids';
import { skillRecord } from '../play/skills';
import { buffsMessage } from '../scene/buffs';
import { serverPacket } from '../server-packet';
import { onEnterWorld } from '../social/arriving';
import { commandListMessage } from '../social/command-list';
import { collectParcels } from '../trade/auction';
import type { Character } from './character';
import { showFirstMap } from './map-changes';
import type { Realm } from './realm';
import type { WorldHandlers } from './request';
import { serverConfigMessage } from './server-config';

/** Palette colour. */
const WHITE_NAME = 255;
/** `record` of a request for the hero's bag. */
const HERO_BAG_REQUEST = 1;

function logonMessage({ id, x, y, dir, look, savedData }: Character) {
  const takesTeamInvitations = Number(savedData.social.takesInvitations);
  const body = { lTag1: takesTeamInvitations, look };
  return serverPacket('LOGON', { record: id, param: x, tag: y, series: dir, body });
}

export const bagMessage = ({ items: { bag } }: Character): Packet =>
  serverPacket('BAGITEMS', { body: bag.map(itemRecord) });

/** `StdMode` of the last kind of drug. */
const MAX_DRUG_MODE = 3;

/** Only items that are added to the bag reach the client's drug bar. So a new character's drugs are sent once more. */
function newcomerDrugMessages({ items: { bag }, savedData: { social }, level }: Character): Packet[] {
  const isNewcomer = !social.isGreeted && level < VETERAN_LEVEL;
  if (!isNewcomer) return [];
  return bag.filter((item) => kindOf(item).StdMode <= MAX_DRUG_MODE).map((item) => itemReturnedMessage(item));
}

/**
 * At first the client takes thrusts as switched on, and sweeps as switched off. These replies correct it: the one
 * switches thrusts off, the other switches sweeps on.
 */
const skillSwitchReplies = ({ armedSkills }: Character) => [
  ...(armedSkills.has(SKILL.thrust) ? [] : ['+ULNG!']),
  ...(armedSkills.has(SKILL.sweep) ? ['+WID!'] : []),
];

/** All that a client must know before its player can act. */
export function enterWorld(realm: Realm, character: Character) {
  const { id, name, savedData, items, map } = character;
  if (!canStand(map, character.x, character.y)) Object.assign(character, realm.findFreeCell(map, character, 1));
  character.send(
    serverConfigMessage(character),
    serverPacket('EFFECTIMAGELIST', { body: packs.map((pack) => `${pack}.pak`).join('\r\n') }),
    logonMessage(character),
  );
  realm.onlinePlayers.add(character);
  realm.actors.set(id, character);
  showFirstMap(realm, character);
  character.send(
    serverPacket('USERNAME', { record: id, param: WHITE_NAME, body: name }),
    // Must come before the abilities: on those the client reports the level to its host at once, with this id.
    serverPacket('ROLEID', { body: name }),
    abilityMessage(character),
    traitsMessage(character),
    mineralsMessage(character),
    character.healthMessage(),
    serverPacket('SENDMYMAGIC', { body: savedData.play.skills.map(skillRecord) }),
    ...itemInfoMessages,
    commandListMessage,
    serverPacket('EXTENDBAGSLOT', { record: items.extraBag }),
    bagMessage(character),
    ...newcomerDrugMessages(character),
    serverPacket('SENDUSEITEMS', { body: wornRecords(items.worn) }),
    serverPacket('USERICONLIST', { body: items.titles.map(itemRecord) }),
    character.conditionsMessage(),
    buffsMessage(id),
    bonusPointsMessage(character),
    fashionAndCasketMessage(character),
    serverPacket('ATTATCKMODE', { record: savedData.scene.attackMode }),
  );
  if (ownGuild(realm, character)) broadcastGuild(realm, character);
  character.dialogBoxes.clear();
  character.send(...skillSwitchReplies(character), ...storyMessages(character));
  collectParcels(realm, character);
  character.lastSentPower = 0;
  character.shiningButtons.clear();
  if (character.dead) {
    character.send(character.spawnMessage());
    character.offerRevival();
  }
  onEnterWorld(realm, character);
  restoreCompanions(realm, character);
  restorePets(realm, character);
}

export const entryAnswers: WorldHandlers = {
  /** The client is ready after a login: its player enters the world. Refused when he is there already. */
  NOTICE_REPLY: {
    handle: ({ realm, character }) => {
      if (realm.onlinePlayers.has(character)) refuse();
      enterWorld(realm, character);
    },
    refusal: noReply,
  },
  /** The player's own bag, or that of his hero. */
  QUERYBAGITEMS: {
    handle: ({ character, message: { record: whose } }) =>
      character.send(
        whose === HERO_BAG_REQUEST ? heroBagMessage(character.savedData.companions) : bagMessage(character),
      ),
    refusal: noReply,
  },
  SERVERUNIXTIME: {
    handle: ({ realm, character }) => character.send(serverPacket('SERVERUNIXTIME', { body: String(realm.date) })),
    refusal: noReply,
  },
  /** The conditions of another actor, such as a poison. */
  GETSTATUSCHANGED: {
    handle: ({ realm, character, message: { record: actorId } }) => {
      const other = realm.actors.get(actorId);
      if (other) character.send(other.conditionsMessage());
    },
    refusal: noReply,
  },
};
