import { GOLD_TYPE } from '../../src/defs/enums';
import { formatServerDate, msToServerDate } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { balanceOf, earnMoney, spendMoney } from '../items/purse';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import { findOnlineCharacter, onlineCharacters } from '../world/online-characters';
import type { Realm } from '../world/realm';
import type { WorldHandlers } from '../world/request';
import { SimulatedPlayer } from '../world/simulated-players';
import { systemMessage } from './chat-messages';
import { friendRecord, guildmateNames } from './people';
import type { RedPacket } from './red-packet';
import { teammates } from './team';

/** Currencies of red packets, in the order of their numbers there, with the smallest and the largest amount. */
const CURRENCIES = [
  { type: GOLD_TYPE.g_GameGoldNum, minAmount: 1, maxAmount: 10_000 },
  { type: GOLD_TYPE.g_GameCionNum, minAmount: 100, maxAmount: 1_000_000 },
] as const;
const [ingots, gold] = CURRENCIES;
/** Bits of the currencies that the client offers: gold, then ingots. */
const OFFERED_CURRENCIES = 0b11;
/** The limits of red packets, for the client. */
export const redPacketLimits = {
  nRedPackGoldMin: gold.minAmount,
  nRedPackGoldMax: gold.maxAmount,
  btRedPackGameUsesOptions: OFFERED_CURRENCIES,
  nRedPackGameGoldMin: ingots.minAmount,
  nRedPackGameGoldMax: ingots.maxAmount,
};
const MAX_SHARES = 50;
const LIFETIME_MS = 24 * 3_600_000;
/** Extra milliseconds, because the world's clock may differ a little from the real time. */
const CLOCK_TOLERANCE_MS = 1000;
const AUDIENCE = { guild: 0, team: 1, nation: 2, server: 3, friends: 4 } as const;
const MAX_NOTE_LENGTH = 15;
/** Milliseconds until the first simulated player takes a share. */
const GRAB_DELAY_MS = 40_000;

const remainingAmount = ({ shares }: RedPacket) => shares.reduce((sum, share) => sum + share, 0);
const currencyTypeOf = ({ currency }: Pick<RedPacket, 'currency'>) => CURRENCIES[currency]?.type ?? refuse();

const dateText = (at: number) => formatServerDate(msToServerDate(at));

/** Splits an amount into random shares, none of them empty. */
function splitAmount(realm: Realm, amount: number, shareCount: number): number[] {
  const shares: number[] = [];
  let remaining = amount;
  for (let otherShares = shareCount - 1; otherShares > 0; otherShares--) {
    const twiceTheMean = Math.floor((2 * remaining) / (otherShares + 1));
    const randomShare = 1 + realm.randomInt(Math.max(1, twiceTheMean - 1));
    // Something must be left for each of the others.
    const share = Math.min(randomShare, remaining - otherShares);
    shares.push(share);
    remaining -= share;
  }
  return [...shares, remaining];
}

/** Names of those who may take a share of a red packet; undefined for everyone. */
function receiverNames(realm: Realm, character: Character, audience: number, friends: readonly string[]) {
  if (audience === AUDIENCE.team) return teammates(character).map(({ name }) => name);
  if (audience === AUDIENCE.guild) return guildmateNames(realm, character.name);
  return audience === AUDIENCE.friends ? [character.name, ...friends] : undefined;
}

const isReceiver = ({ names }: RedPacket, name: string) => !names || names.includes(name);

/** Announces a red packet, a gift of money, to somebody who may take a share of it. */
const packetMessage = (packet: RedPacket): Packet => {
  const time = dateText(packet.at);
  const { id: record, giver: sender, shares, audience, amount, currency, greeting, job, sex } = packet;
  const body = {
    // The client stores the time twice.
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
  return serverPacket('REDPACK', { record, body });
};

/** Shows who has taken how much of a red packet. */
const detailsMessage = (packet: RedPacket, { session }: Character): Packet => {
  const { id: nRedRecog, giver, amount, currency, audience, shares, grabs, at } = packet;
  const info = {
    nRedRecog,
    sUserName: giver,
    nGoldNum: amount,
    nGoldType: currency,
    nType: audience,
    nRedPacketCount: shares.length + grabs.length,
    nRedPacketTime: msToServerDate(at),
    nGoldBalance: remainingAmount(packet),
    OpenRedPacket: grabs.map((grab) => ({
      sUserName: grab.name,
      nGoldValue: grab.amount,
      sTime: dateText(grab.at),
      sNote: grab.note,
    })),
  };
  const cipherKey = session?.macKey ?? '';
  return serverPacket('OPENREDPAC', { key: cipherKey, body: info });
};

/** Gives somebody the next share of a red packet, unless he has had one. Returns its amount. */
function takeShare(packet: RedPacket, name: string): number {
  if (!isReceiver(packet, name) || packet.grabs.some((grab) => grab.name === name)) return 0;
  const amount = packet.shares.shift() ?? 0;
  if (amount) packet.grabs.push({ name, amount, at: Date.now(), note: '' });
  return amount;
}

/** Simulated players take shares of red packets that are for everyone, but not at once. */
function scheduleSimulatedGrabs(realm: Realm, packet: RedPacket) {
  if (packet.names) return;
  const simulatedPlayers = [...realm.actors.values()].filter((actor) => actor instanceof SimulatedPlayer);
  for (const { name } of simulatedPlayers)
    realm.after(GRAB_DELAY_MS + realm.randomInt(GRAB_DELAY_MS), () => takeShare(packet, name));
}

const isExpired = ({ at }: RedPacket) => Date.now() >= at + LIFETIME_MS;

/** Sends a player who has come back the red packets from which he can still take a share. */
export function sendOpenPackets({ shared }: Realm, character: Character) {
  const { name } = character;
  const isOpen = (packet: RedPacket) =>
    packet.shares.length > 0 &&
    !isExpired(packet) &&
    isReceiver(packet, name) &&
    !packet.grabs.some((grab) => grab.name === name);
  character.send(...shared.redPackets.filter(isOpen).map(packetMessage));
}

/** Returns the rest of a red packet to its giver when its time is over. If he is away, he gets it when he comes back. */
function scheduleRefund(realm: Realm, { at, giver }: RedPacket) {
  realm.after(Math.max(0, at + LIFETIME_MS - Date.now()) + CLOCK_TOLERANCE_MS, () => {
    const character = findOnlineCharacter(realm, giver);
    if (character) refundExpiredPackets(realm, character);
  });
}

/** Called at the start of the sandbox: red packets from before it end in time too. */
export function scheduleSavedRefunds(realm: Realm) {
  for (const packet of realm.shared.redPackets) scheduleRefund(realm, packet);
}

/** Returns to a player the money that nobody has taken from his red packets in time. */
export function refundExpiredPackets(realm: Realm, character: Character) {
  const { shared } = realm;
  const expiredPackets = shared.redPackets.filter((packet) => packet.giver === character.name && isExpired(packet));
  if (!expiredPackets.length || !character.session) return;
  shared.redPackets = shared.redPackets.filter((packet) => !expiredPackets.includes(packet));
  for (const packet of expiredPackets) earnMoney(character, currencyTypeOf(packet), remainingAmount(packet));
}

/** A red packet that somebody has handed out to this player, among others. Refuses when its time is over. */
const requirePacket = (realm: Realm, character: Character, id: number): RedPacket => {
  const packet = realm.shared.redPackets.find((redPacket) => redPacket.id === id);
  return packet && isReceiver(packet, character.name) && !isExpired(packet) ? packet : refuse();
};

const packetGoneMessage = systemMessage('这个红包已经不在了。');
const REASON_NO_SHARE = 1;

export const redPacketAnswers: WorldHandlers = {
  SENDREDPACKED: {
    handle: ({ realm, character, message }) => {
      const { record: amount, param: currency, tag: count, series: audience } = message;
      const { type: currencyType, minAmount, maxAmount } = CURRENCIES[currency] ?? refuse();
      const [names = '', ...words] = message.decodeText().split('|');
      const isForFriends = audience === AUDIENCE.friends;
      const friends = isForFriends ? names.split('\\').filter((name) => name) : [];
      if (amount < Math.max(minAmount, count) || amount > Math.min(maxAmount, balanceOf(character, currencyType)))
        refuse();
      if (count < 1 || count > MAX_SHARES || audience > AUDIENCE.friends) refuse();
      const receivers = receiverNames(realm, character, audience, friends);
      if (receivers && !receivers.includes(character.name)) refuse();
      spendMoney(character, currencyType, amount);
      const { name: giver, job, sex } = friendRecord(character);
      const packet: RedPacket = {
        id: realm.newItemId(),
        giver,
        job,
        sex,
        currency,
        amount,
        audience,
        at: Date.now(),
        greeting: isForFriends ? words.join('|') : message.decodeText(),
        shares: splitAmount(realm, amount, count),
        grabs: [],
        ...(receivers && { names: receivers }),
      };
      realm.shared.redPackets.push(packet);
      scheduleRefund(realm, packet);
      for (const player of onlineCharacters(realm))
        if (isReceiver(packet, player.name)) player.send(packetMessage(packet));
      scheduleSimulatedGrabs(realm, packet);
    },
    refusal: () => systemMessage('红包没有发出去。'),
  },

  OPENREDPACK: {
    handle: ({ realm, character, message: { record: packetId } }) => {
      const packet = requirePacket(realm, character, packetId);
      const amount = takeShare(packet, character.name);
      if (amount) earnMoney(character, currencyTypeOf(packet), amount);
      character.send(detailsMessage(packet, character));
    },
    refusal: () => packetGoneMessage,
  },

  /** The client puts the player's name before his words. */
  SENDREDPACKEDREPLY: {
    handle: ({ realm, character, message }) => {
      const { record: packetId } = message;
      const packet = requirePacket(realm, character, packetId);
      const share = packet.grabs.find(({ name }) => name === character.name) ?? refuse(REASON_NO_SHARE);
      const text = message.decodeText();
      const start = text.indexOf(`${character.name} `);
      const words = start < 0 ? text : text.slice(start + character.name.length + 1);
      share.note ||= words.slice(0, MAX_NOTE_LENGTH);
      character.send(detailsMessage(packet, character));
    },
    refusal: (_request, reason) =>
      reason === REASON_NO_SHARE ? systemMessage('只有抢到红包的人才能留言。') : packetGoneMessage,
  },
};
