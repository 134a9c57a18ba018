import type { Packet } from '../../src/net/message';
import { silence } from '../answers';
import { bonusNews, fashionNews, traitNews } from '../character/growth-news';
import { heroBag } from '../companions/hero';
import { packs } from '../data/packs';
import { ownGuild, showGuild } from '../guild/membership';
import { BAG, MOST } from '../items/belongings';
import { itemRecord, wornRecords } from '../items/item';
import { customAttributes } from '../items/item-texts.data';
import { itemKnowledge } from '../items/knowledge';
import { mineralsOf } from '../items/purse';
import { storyNews } from '../npc/story';
import { ability } from '../play/ability';
import { skillRecord } from '../play/skills';
import { buffKinds, buffs } from '../scene/buffs';
import { arrive } from '../social/arriving';
import { offered } from '../social/offered';
import { redPacketBounds } from '../social/red-packets';
import { tell } from '../tell';
import { collectParcels } from '../trade/auction';
import { auctionRules } from '../trade/auction-rules';
import type { Requests } from './ask';
import type { Character } from './character';
import { showFirstMap } from './places';
import type { Realm } from './realm';

/** Where titles come from. */
const TITLES = packs.indexOf('title');
const WHITE = 255;
const HEROS_BAG = 1;

const clientConfig = {
  ...{ boParalyCanRun: 0, boParalyCanWalk: 0, boParalyCanHit: 0, boParalyCanSpell: 0 },
  ...{ nMoveSpeed: 0, AttackIntervalTime: 900, SpellIntervalTime: 800, MagicAttackRage: 9 },
  // Powders take turns, and are put on like amulets before the spell that needs them.
  ...{ boAutoCHangePoison: 1, Params: [0, 0, 0, 0, 2] },
  ...{ nShowUserIcon: TITLES, nMyShopType: 1, nMagicItemRate: 100 },
  ...redPacketBounds,
  ...{ boExtendDB: 1, maxExtendItemCount: MOST.bag - BAG },
};
const settings = {
  DiyCurrencyName: ['金币', '绑定金币', '元宝', '绑定元宝', '游戏点', '金刚石', '灵符', '荣誉', '声望'],
  GameBuff: buffKinds,
  CustomItemAttr: customAttributes,
  ...auctionRules,
};

function logon({ id, x, y, dir, look, parts }: Character) {
  const lTag1 = Number(parts.social.takesInvitations);
  return tell('LOGON', { record: id, param: x, tag: y, series: dir, body: { lTag1, look } });
}

export const bagItems = ({ items: { bag } }: Character): Packet => tell('BAGITEMS', { body: bag.map(itemRecord) });

const [THRUST, SWEEP] = [12, 25];

/** Skills that are not switched as a client takes them to be at first. */
const switched = ({ armed }: Character) => [
  ...(armed.has(THRUST) ? [] : ['+ULNG!']),
  ...(armed.has(SWEEP) ? ['+WID!'] : []),
];

/** All that a client must know before its player can act. */
export function enterWorld(realm: Realm, character: Character) {
  const { player, id, name, parts, items } = character;
  if (!player) return;
  character.send(
    tell('SERVERCONFIG', { key: player.macKey, body: { config: clientConfig, own: settings } }),
    tell('EFFECTIMAGELIST', { body: packs.map((pack) => `${pack}.pak`).join('\r\n') }),
    logon(character),
  );
  realm.watchers.add(character);
  realm.actors.set(id, character);
  showFirstMap(realm, character);
  character.send(
    tell('USERNAME', { record: id, param: WHITE, body: name }),
    ability(character),
    traitNews(character),
    mineralsOf(character),
    character.health(),
    tell('SENDMYMAGIC', { body: parts.play.skills.map(skillRecord) }),
    ...itemKnowledge,
    offered,
    tell('EXTENDBAGSLOT', { record: items.extraBag }),
    bagItems(character),
    tell('SENDUSEITEMS', { body: wornRecords(items.worn) }),
    tell('USERICONLIST', { body: items.titles.map(itemRecord) }),
    ...[character.condition(), buffs(id)],
    ...[bonusNews(character), fashionNews(character)],
    tell('ATTATCKMODE', { record: parts.scene.attackMode }),
  );
  if (ownGuild(realm, character)) showGuild(realm, character);
  character.boxes.clear();
  character.send(...switched(character), ...storyNews(character));
  collectParcels(realm, character);
  character.toldPower = 0;
  if (character.dead) character.askToRise();
  arrive(realm, character);
}

export const entryAnswers: Requests = {
  NOTICE_REPLY: { grant: ({ realm, character }) => enterWorld(realm, character), refusal: silence },
  /** The player's own bag, or that of his hero. */
  QUERYBAGITEMS: {
    grant: ({ character, message: { record } }) =>
      character.send(record === HEROS_BAG ? heroBag(character) : bagItems(character)),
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
