import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { sendQFCMD } from '../../net/requests';

export const sendHeroTreasureFindList = (): Packet => packet(CM.HERO_TREASURE_FIND_LIST);
export const sendHeroTreasureWarehouseList = (): Packet => packet(CM.HERO_TREASURE_WAREHOUSE_LIST);
export const sendHeroTreasureWarehouseGet = (): Packet => packet(CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET);
export const recycleTreasures = (): Packet => sendQFCMD('@xunbaoRecycle');
export const sendHeroTreasureScoreList = (): Packet => packet(CM.HERO_TREASURE_SOCRE_LIST);
export const sendHeroTreasureScoreExchange = (itemIndex: number): Packet =>
  packet(CM.HERO_TREASURE_SCORE_EXCHANGE, { record: itemIndex });

/** Buys draws. With 0 it only requests the player's diamonds, tickets and score, and the logs. */
export const sendHeroTreasureFindExchange = (count: number): Packet =>
  packet(CM.HERO_TREASURE_FIND_EXCHANGE, { record: count });
