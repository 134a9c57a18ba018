import { Config } from '../../defs/config';
import type { RedPackEntry } from '../../defs/records/red-packet';
import { getCurrencyByGoldType, getFinalMoneyType } from '../../res/rules/currencies';
import { colours } from '../../ui/kit/index';

/** The groups of players who may take a packet. The index is the server's number. */
export const AUDIENCE_NAMES = ['行会', '队伍', '国家', '全服', '好友'] as const;
export const AUDIENCE_TEAM = 1;
export const AUDIENCE_EVERYONE = 3;
export const AUDIENCE_FRIENDS = 4;
const AUDIENCE_COLOURS: readonly string[] = [
  colours.highlight,
  colours.white,
  colours.white,
  colours.bad,
  colours.white,
];

export const getAreaName = (audience: number) => (AUDIENCE_NAMES[audience] ? `[${AUDIENCE_NAMES[audience]}]` : '');
export const getAreaColor = (audience: number) => AUDIENCE_COLOURS[audience] ?? colours.white;

/** The shares that have been taken. */
export const listTakenShares = ({ OpenRedPacket }: RedPackEntry) =>
  OpenRedPacket.filter(({ sUserName }) => sUserName !== '');

/** Whether all shares have been taken. */
export const isFullyTaken = (entry: RedPackEntry) =>
  entry.nRedPacketCount > 0 && listTakenShares(entry).length >= entry.nRedPacketCount;

export const currencyNameOf = (redPacketType: number) =>
  getCurrencyByGoldType(getFinalMoneyType(redPacketType) ?? 0) ?? '';

/** The red packet that the player opened last. */
export const findOpenedPacket = () => Config.g_RedPack_List.find(({ nRedRecog }) => nRedRecog === Config.g_RedPackOpen);
