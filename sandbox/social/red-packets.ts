import { GOLD_TYPE } from '../../src/defs/enums';
import { msToServerDate, serverDateText } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { amountOf, earn, spend } from '../items/purse';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import { playerNamed, playersIn } from '../world/people';
import type { Realm } from '../world/realm';
import { Stroller } from '../world/travellers';
import { guildmates, profileOf } from './people';
import type { RedPacket } from './red-packet';
import { notice } from './speech';
import { teammates } from './team';

/** Currencies of red packets, in the order of their numbers there, with the least and the most amount. */
const CURRENCIES = [
  { money: GOLD_TYPE.g_GameGoldNum, least: 1, most: 10_000 },
  { money: GOLD_TYPE.g_GameCionNum, least: 100, most: 1_000_000 },
] as const;
const [ingots, gold] = CURRENCIES;
/** Bits of the currencies that the client offers: gold, then ingots. */
const OFFERED = 0b11;
/** The limits of red packets, for the client. */
export const redPacketBounds = {
  nRedPackGoldMin: gold.least,
  nRedPackGoldMax: gold.most,
  btRedPackGameUsesOptions: OFFERED,
  nRedPackGameGoldMin: ingots.least,
  nRedPackGameGoldMax: ingots.most,
};
const PACKETS = 50;
const LASTS = 24 * 3_600_000;
/** Extra milliseconds, because the world's clock may differ a little from the real time. */
const CERTAINTY = 1000;
const AUDIENCE = { guild: 0, team: 1, nation: 2, server: 3, friends: 4 } as const;
const LONGEST_NOTE = 15;
/** Milliseconds until the first simulated player takes a share. */
const PATIENCE = 40_000;

const restOf = ({ shares }: RedPacket) => shares.reduce((sum, share) => sum + share, 0);
const moneyOf = ({ currency }: Pick<RedPacket, 'currency'>) => CURRENCIES[currency]?.money ?? refuse();

const timeOf = (at: number) => serverDateText(msToServerDate(at));

/** Splits an amount into random shares, none of them empty. */
function splitAmount(realm: Realm, amount: number, parts: number): number[] {
  const shares: number[] = [];
  let left = amount;
  for (let others = parts - 1; others > 0; others--) {
    const twiceTheMean = Math.floor((2 * left) / (others + 1));
    const random = 1 + realm.dice(Math.max(1, twiceTheMean - 1));
    // Something must be left for each of the others.
    const share = Math.min(random, left - others);
    shares.push(share);
    left -= share;
  }
  return [...shares, left];
}

/** Names of those who may take a share; undefined for everyone. */
function namesFor(realm: Realm, character: Character, audience: number, friends: readonly string[]) {
  if (audience === AUDIENCE.team) return teammates(character).map(({ name }) => name);
  if (audience === AUDIENCE.guild) return guildmates(realm, character.name);
  return audience === AUDIENCE.friends ? [character.name, ...friends] : undefined;
}

const isFor = ({ names }: RedPacket, name: string) => !names || names.includes(name);

const announcement = (packet: RedPacket): Packet => {
  const time = timeOf(packet.at);
  const { id: record, giver: sender, shares, audience, amount, currency, greeting, job, sex } = packet;
  const body = {
    time,
    shownTime: time,
    audience,
    sender,
    amount,
    currency,
    greeting,
    job,
    sex,
    packets: shares.length,
  };
  return tell('REDPACK', { record, body });
};

const details = (packet: RedPacket, { player }: Character): Packet => {
  const { id: nRedRecog, giver, amount, currency, audience, shares, grabs, at } = packet;
  const info = {
    nRedRecog,
    sUserName: giver,
    nGoldNum: amount,
    nGoldType: currency,
    nType: audience,
    nRedPacketCount: shares.length + grabs.length,
    nRedPacketTime: msToServerDate(at),
    nGoldBalance: restOf(packet),
    OpenRedPacket: grabs.map((grab) => ({
      sUserName: grab.name,
      nGoldValue: grab.amount,
      sTime: timeOf(grab.at),
      sNote: grab.note,
    })),
  };
  return tell('OPENREDPAC', { key: player?.macKey ?? '', body: info });
};

/** Gives somebody the next share, unless he has had one. Returns its amount. */
function grab(packet: RedPacket, name: string): number {
  if (!isFor(packet, name) || packet.grabs.some((one) => one.name === name)) return 0;
  const amount = packet.shares.shift() ?? 0;
  if (amount) packet.grabs.push({ name, amount, at: Date.now(), note: '' });
  return amount;
}

/** Simulated players take shares of packets that are for everyone, but not at once. */
function letStrollersGrab(realm: Realm, packet: RedPacket) {
  if (packet.names) return;
  const strollers = [...realm.actors.values()].filter((actor) => actor instanceof Stroller);
  for (const { name } of strollers) realm.after(PATIENCE + realm.dice(PATIENCE), () => grab(packet, name));
}

const isOver = ({ at }: RedPacket) => Date.now() >= at + LASTS;

/** Sends a player who has come back the packets from which he can still take a share. */
export function announceOpen({ shared }: Realm, character: Character) {
  const { name } = character;
  const isOpen = (packet: RedPacket) =>
    packet.shares.length > 0 &&
    !isOver(packet) &&
    isFor(packet, name) &&
    !packet.grabs.some((one) => one.name === name);
  character.send(...shared.redPackets.filter(isOpen).map(announcement));
}

/** Returns the rest of a packet to its giver when its time is over. If he is away, he gets it when he comes back. */
function awaitEnd(realm: Realm, { at, giver }: RedPacket) {
  realm.after(Math.max(0, at + LASTS - Date.now()) + CERTAINTY, () => {
    const character = playerNamed(realm, giver);
    if (character) returnRest(realm, character);
  });
}

/** Makes sure that packets from an earlier run end in time too. */
export function keepRedPackets(realm: Realm) {
  for (const packet of realm.shared.redPackets) awaitEnd(realm, packet);
}

/** Returns to a player what nobody has taken from his expired packets. */
export function returnRest(realm: Realm, character: Character) {
  const { shared } = realm;
  const over = shared.redPackets.filter((packet) => packet.giver === character.name && isOver(packet));
  if (!over.length || !character.player) return;
  shared.redPackets = shared.redPackets.filter((packet) => !over.includes(packet));
  for (const packet of over) earn(character, moneyOf(packet), restOf(packet));
}

const packetWithId = (realm: Realm, character: Character, id: number): RedPacket => {
  const packet = realm.shared.redPackets.find((one) => one.id === id);
  return packet && isFor(packet, character.name) ? packet : refuse();
};

const GONE = notice('这个红包已经不在了。');
const NO_SHARE = 1;

export const redPacketAnswers: Requests = {
  SENDREDPACKED: {
    grant: ({ realm, character, message }) => {
      const { record: amount, param: currency, tag: count, series: audience } = message;
      const { money, least, most } = CURRENCIES[currency] ?? refuse();
      const [names = '', ...words] = message.text().split('|');
      const isForFriends = audience === AUDIENCE.friends;
      const friends = isForFriends ? names.split('\\').filter((name) => name) : [];
      if (amount < Math.max(least, count) || amount > Math.min(most, amountOf(character, money))) refuse();
      if (count < 1 || count > PACKETS || audience > AUDIENCE.friends) refuse();
      const receivers = namesFor(realm, character, audience, friends);
      if (receivers && !receivers.includes(character.name)) refuse();
      spend(character, money, amount);
      const { name: giver, job, sex } = profileOf(character);
      const packet: RedPacket = {
        id: realm.newItemId(),
        giver,
        job,
        sex,
        currency,
        amount,
        audience,
        at: Date.now(),
        greeting: isForFriends ? words.join('|') : message.text(),
        shares: splitAmount(realm, amount, count),
        grabs: [],
        ...(receivers && { names: receivers }),
      };
      realm.shared.redPackets.push(packet);
      awaitEnd(realm, packet);
      for (const player of playersIn(realm)) if (isFor(packet, player.name)) player.send(announcement(packet));
      letStrollersGrab(realm, packet);
    },
    refusal: () => notice('红包没有发出去。'),
  },

  OPENREDPACK: {
    grant: ({ realm, character, message: { record } }) => {
      const packet = packetWithId(realm, character, record);
      const amount = grab(packet, character.name);
      if (amount) earn(character, moneyOf(packet), amount);
      character.send(details(packet, character));
    },
    refusal: () => GONE,
  },

  /** The client puts the player's name before his words. */
  SENDREDPACKEDREPLY: {
    grant: ({ realm, character, message }) => {
      const packet = packetWithId(realm, character, message.record);
      const share = packet.grabs.find(({ name }) => name === character.name) ?? refuse(NO_SHARE);
      const text = message.text();
      const start = text.indexOf(`${character.name} `);
      const words = start < 0 ? text : text.slice(start + character.name.length + 1);
      share.note ||= words.slice(0, LONGEST_NOTE);
      character.send(details(packet, character));
    },
    refusal: (_ask, reason) => (reason === NO_SHARE ? notice('只有抢到红包的人才能留言。') : GONE),
  },
};
