import type { Packet } from '../../src/net/message';
import { refuse, silence } from '../answers';
import { bonusNews, fashionNews, traitNews } from '../character/growth-news';
import { returnWithHero } from '../companions/coming';
import { heroBag } from '../companions/hero';
import { canStand } from '../data/maps';
import { packs } from '../data/packs';
import { ownGuild, showGuild } from '../guild/membership';
import { returned } from '../items/handing';
import { itemRecord, kindOf, wornRecords } from '../items/item';
import { VETERAN_LEVEL } from '../items/kits.data';
import { itemKnowledge } from '../items/knowledge';
import { mineralsOf } from '../items/purse';
import { storyNews } from '../npc/story';
import { ability } from '../play/ability';
import { skillRecord } from '../play/skills';
import { buffs } from '../scene/buffs';
import { arrive } from '../social/arriving';
import { offeredCommands } from '../social/offered';
import { tell } from '../tell';
import { collectParcels } from '../trade/auction';
import type { Requests } from './ask';
import type { Character } from './character';
import { showFirstMap } from './places';
import type { Realm } from './realm';
import { serverConfig } from './server-config';

const WHITE = 255;
const HEROS_BAG = 1;

function logon({ id, x, y, dir, look, parts }: Character) {
  const lTag1 = Number(parts.social.takesInvitations);
  return tell('LOGON', { record: id, param: x, tag: y, series: dir, body: { lTag1, look } });
}

export const bagItems = ({ items: { bag } }: Character): Packet => tell('BAGITEMS', { body: bag.map(itemRecord) });

/** `StdMode` of the last kind of drug. */
const DRUGS = 3;

/** Only items that are added to the bag reach the client's drug bar. So a new character's drugs are sent once more. */
function firstDrugs({ items: { bag }, parts: { social }, level }: Character): Packet[] {
  const isNewcomer = !social.isGreeted && level < VETERAN_LEVEL;
  if (!isNewcomer) return [];
  return bag.filter((item) => kindOf(item).StdMode <= DRUGS).map((item) => returned(item));
}

const THRUST = 12;
const SWEEP = 25;

/** Replies for skills whose switch differs from what the client assumes at first. */
const switched = ({ armed }: Character) => [
  ...(armed.has(THRUST) ? [] : ['+ULNG!']),
  ...(armed.has(SWEEP) ? ['+WID!'] : []),
];

/** All that a client must know before its player can act. */
export function enterWorld(realm: Realm, character: Character) {
  const { id, name, parts, items, map } = character;
  if (!canStand(map, character.x, character.y)) Object.assign(character, realm.freeNear(map, character, 1));
  character.send(
    serverConfig(character),
    tell('EFFECTIMAGELIST', { body: packs.map((pack) => `${pack}.pak`).join('\r\n') }),
    logon(character),
  );
  realm.watchers.add(character);
  realm.actors.set(id, character);
  showFirstMap(realm, character);
  character.send(
    tell('USERNAME', { record: id, param: WHITE, body: name }),
    // Must come before `ability`: on that the client reports the level to its host at once, with this id.
    tell('ROLEID', { body: name }),
    ability(character),
    traitNews(character),
    mineralsOf(character),
    character.health(),
    tell('SENDMYMAGIC', { body: parts.play.skills.map(skillRecord) }),
    ...itemKnowledge,
    offeredCommands,
    tell('EXTENDBAGSLOT', { record: items.extraBag }),
    bagItems(character),
    ...firstDrugs(character),
    tell('SENDUSEITEMS', { body: wornRecords(items.worn) }),
    tell('USERICONLIST', { body: items.titles.map(itemRecord) }),
    character.condition(),
    buffs(id),
    bonusNews(character),
    fashionNews(character),
    tell('ATTATCKMODE', { record: parts.scene.attackMode }),
  );
  if (ownGuild(realm, character)) showGuild(realm, character);
  character.boxes.clear();
  character.send(...switched(character), ...storyNews(character));
  collectParcels(realm, character);
  character.toldPower = 0;
  character.shiningButtons.clear();
  if (character.dead) {
    character.send(character.currentAppearance());
    character.askToRise();
  }
  arrive(realm, character);
  returnWithHero(realm, character);
}

export const entryAnswers: Requests = {
  /** Refused when the character is in the world already. */
  NOTICE_REPLY: {
    grant: ({ realm, character }) => {
      if (realm.watchers.has(character)) refuse();
      enterWorld(realm, character);
    },
    refusal: silence,
  },
  /** The player's own bag, or that of his hero. */
  QUERYBAGITEMS: {
    grant: ({ character, message: { record } }) =>
      character.send(record === HEROS_BAG ? heroBag(character.parts.companions) : bagItems(character)),
    refusal: silence,
  },
  SERVERUNIXTIME: {
    grant: ({ realm, character }) => character.send(tell('SERVERUNIXTIME', { body: String(realm.date) })),
    refusal: silence,
  },
  GETSTATUSCHANGED: {
    grant: ({ realm, character, message: { record } }) => {
      const other = realm.actors.get(record);
      if (other) character.send(other.condition());
    },
    refusal: silence,
  },
};
