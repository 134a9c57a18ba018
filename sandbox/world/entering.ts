import { deflateSync } from 'node:zlib';
import { CM, SM } from '../../src/defs/ids';
import { TLogonDesc } from '../../src/defs/provisional/bodies';
import { TAbility } from '../../src/defs/records/ability';
import { TClientConfig } from '../../src/defs/records/client-config';
import { TClientItem } from '../../src/defs/records/item';
import { TClientMagic } from '../../src/defs/records/magic';
import { encryStringK } from '../../src/net/cipher';
import { type Packet, packet } from '../../src/net/message';
import { encode6Bit } from '../../src/net/sixbit';
import { packs } from '../data/packs';
import type { Character } from './character';
import { itemRecord } from './items';
import { packed } from './packed';
import { showFirstMap } from './places';
import type { Realm } from './realm';
import { skills } from './skills.data';
import type { WorldAnswers } from './world-answers';

/** Where titles come from. */
const TITLES = packs.indexOf('items');
const TAKES_INVITATIONS = 1;
const FIRST_PAD_KEY = 49;
const PAD_KEYS = 8;
const WHITE = 255;

const clientConfig = TClientConfig.write({
  ...{ boParalyCanRun: 0, boParalyCanWalk: 0, boParalyCanHit: 0, boParalyCanSpell: 0 },
  ...{ nMoveSpeed: 0, AttackIntervalTime: 900, SpellIntervalTime: 800, Params: [] },
  ...{ nShowUserIcon: TITLES, nMyShopType: 1 },
});
const settings = {
  DiyCurrencyName: ['金币', '绑定金币', '元宝', '绑定元宝', '游戏点', '金刚石', '灵符', '荣誉', '声望'],
};

/** Client settings, enciphered, and after them the server's own settings as JSON. */
function serverConfig(macKey: string) {
  const record = encryStringK(deflateSync(clientConfig), macKey);
  const json = packed(JSON.stringify(settings));
  return packet(SM.SERVERCONFIG, { param: record.length, record: json.length, raw: record + json });
}

/** Many records in one message: the header tells their number and the length of the body. */
function bulk(ident: number, series: number, bytes: Uint8Array): Packet {
  const raw = packed(bytes);
  return packet(ident, { param: raw.length, series, raw });
}

const effectPacks = () => {
  const raw = packed(packs.map((pack) => `${pack}.wzl`).join('\r\n'));
  return packet(SM.EFFECTIMAGELIST, { param: raw.length, raw });
};

function logon({ id, x, y, dir, look }: Character) {
  const raw = encode6Bit(TLogonDesc.write({ lTag1: TAKES_INVITATIONS })) + encode6Bit(look);
  return packet(SM.LOGON, { record: id, param: x, tag: y, series: dir, raw });
}

export const expFor = (level: number) => 100 * level * level;

export function ability(character: Character): Packet {
  const { role, level, hp, maxHp, mp, maxMp, exp, worn, bag } = character;
  const sum = (field: 'AC' | 'MaxAC' | 'MAC' | 'MaxMAC' | 'DC' | 'MaxDC') =>
    [...worn.values()].reduce((total, { kind }) => total + (kind[field] ?? 0), 0);
  const strength = 1 + Math.floor(level / 5);
  const weight = (items: Iterable<{ kind: { weight?: number } }>) =>
    [...items].reduce((total, { kind }) => total + (kind.weight ?? 1), 0);
  const record = TAbility.write({
    ...{ Level: level, HP: hp, MaxHP: maxHp, MP: mp, MaxMP: maxMp, Exp: exp, MaxExp: expFor(level) },
    ...{ AC: sum('AC'), MaxAC: sum('MaxAC'), MAC: sum('MAC'), MaxMAC: sum('MaxMAC') },
    ...{ DC: strength + sum('DC'), MaxDC: 2 * strength + sum('MaxDC') },
    ...{ MC: strength, MaxMC: 2 * strength, SC: strength, MaxSC: 2 * strength },
    ...{ Weight: weight(bag), MaxWeight: 100 + 5 * level, WearWeight: weight(worn.values()) },
    ...{ MaxWearWeight: 30 + 2 * level, MaxHandWeight: 20 + 2 * level },
  });
  return packet(SM.ABILITY, { record: character.gold, param: role.job, bytes: deflateSync(record) });
}

export const bagItems = ({ bag }: Character) =>
  bulk(SM.BAGITEMS, bag.length, TClientItem.writeMany(bag.map(itemRecord)));

/** Each worn item follows a byte with its slot. */
function wornItems({ worn }: Character) {
  const parts = [...worn].flatMap(([slot, item]) => [Uint8Array.of(slot), TClientItem.write(itemRecord(item))]);
  return bulk(SM.SENDUSEITEMS, worn.size, Buffer.concat(parts));
}

function learnedSkills({ role }: Character) {
  const own = skills.filter(({ job }) => job === role.job);
  const records = own.map(({ id, effect, name, job, cost }, i) => ({
    Def: { wMagicId: id, sMagicName: name, btEffect: effect, btJob: job, wSpell: cost, btTrainLv: 3 },
    Key: i < PAD_KEYS ? FIRST_PAD_KEY + i : 0,
    Level: 3,
  }));
  return bulk(SM.SENDMYMAGIC, own.length, TClientMagic.writeMany(records));
}

/** All that a client must know before its player can act. */
export function enterWorld(realm: Realm, character: Character) {
  const { player, id, name } = character;
  if (!player) return;
  character.send(serverConfig(player.macKey), effectPacks(), logon(character));
  realm.characters.add(character);
  realm.actors.set(id, character);
  showFirstMap(realm, character);
  character.send(
    packet(SM.USERNAME, { record: id, param: WHITE, text: name }),
    ability(character),
    character.health(),
    learnedSkills(character),
    bagItems(character),
    wornItems(character),
    packet(SM.CHARSTATUSCHANGED, { record: id }),
  );
}

export const entryAnswers: WorldAnswers = {
  [CM.NOTICE_REPLY]: enterWorld,
  [CM.QUERYBAGITEMS]: (_realm, character) => character.send(bagItems(character)),
  [CM.SERVERUNIXTIME]: (_realm, character) => character.send(packet(SM.SERVERUNIXTIME, { text: String(Date.now()) })),
  [CM.GETSTATUSCHANGED]: (_realm, character, { record }) => character.send(packet(SM.CHARSTATUSCHANGED, { record })),
};
