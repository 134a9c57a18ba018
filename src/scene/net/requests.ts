import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD } from '../../net/words';
import type { Cell } from '../../world/map/directions';

/** Confirms the notice after the run-login: the player comes into the world. */
export const answerNotice = (): Packet => packet(CM.NOTICE_REPLY);

export const sendOpenMinimap = (): Packet => packet(CM.WANTMINIMAP);

/** The player leaves the world. */
export const SendExitToLogin = (): Packet => packet(CM.SOFTCLOSE);

/** The hero guards a cell. */
export const heroGuard = ({ x, y }: Cell): Packet => packet(CM.HEROPROTECT, { param: x, tag: y });

export const sendHeroList = (): Packet => packet(CM.HEROLIST);

export const requestRankDataByType = (type: number): Packet => packet(CM.NEWRANKING, { record: type });

/** Goods of the current shop page. */
export const GetShopItems = (tab: number): Packet =>
  packet(CM.GETSHOPITEMS, { param: _MAKEWORD(tab, 999 * Config.G_Cur_Shop_Page), tag: 999 });

export const GetStrangeItems = (): Packet => packet(CM.GETSHOPITEMS, { param: 5 });

export const sendHeroTreasureFindList = (): Packet => packet(CM.HERO_TREASURE_FIND_LIST);
