import { Config } from '../../defs/config';
import type { RedPackEntry } from '../../defs/records/red-packet';
import { getCurrencyByGoldType, getFinalMoneyType } from '../../res/rules/currencies';
import { colours } from '../../ui/kit/index';

/** The groups of players who may take a packet. The index is the server's number. */
export const AUDIENCES = ['行会', '队伍', '国家', '全服', '好友'] as const;
export const TEAM = 1;
export const EVERYONE = 3;
export const FRIENDS = 4;
const COLOURS: readonly string[] = [colours.bright, colours.white, colours.white, colours.bad, colours.white];

export const getAreaName = (audience: number) => (AUDIENCES[audience] ? `[${AUDIENCES[audience]}]` : '');
export const getAreaColor = (audience: number) => COLOURS[audience] ?? colours.white;

/** The shares that have been taken. */
export const grabsOf = ({ OpenRedPacket }: RedPackEntry) => OpenRedPacket.filter(({ sUserName }) => sUserName !== '');

/** Whether all shares have been taken. */
export const isEmpty = (entry: RedPackEntry) =>
  entry.nRedPacketCount > 0 && grabsOf(entry).length >= entry.nRedPacketCount;

export const currencyOf = (redPacketType: number) => getCurrencyByGoldType(getFinalMoneyType(redPacketType) ?? 0) ?? '';

/** The red packet that the player opened last. */
export const openedEntry = () => Config.g_RedPack_List.find(({ nRedRecog }) => nRedRecog === Config.g_RedPackOpen);
