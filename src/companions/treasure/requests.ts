import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { sendQFCMD } from '../../net/requests';

/** Requests the prizes and prices of the treasure hunt. */
export const sendHeroTreasureFindList = (): Packet => packet(CM.HERO_TREASURE_FIND_LIST);
/** Requests the prizes that the player hasn't taken yet. */
export const sendHeroTreasureWarehouseList = (): Packet => packet(CM.HERO_TREASURE_WAREHOUSE_LIST);
/** Moves the prizes from their warehouse to the player's bag. */
export const sendHeroTreasureWarehouseGet = (): Packet => packet(CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET);
export const recycleTreasures = (): Packet => sendQFCMD('@xunbaoRecycle');
/** Requests the items that the player can buy for his score. */
export const sendHeroTreasureScoreList = (): Packet => packet(CM.HERO_TREASURE_SOCRE_LIST);
/** Buys an item for the player's score. */
export const sendHeroTreasureScoreExchange = (itemId: number): Packet =>
  packet(CM.HERO_TREASURE_SCORE_EXCHANGE, { record: itemId });

/** Buys draws. With 0 it only requests the player's diamonds, tickets and score, and the logs. */
export const sendHeroTreasureFindExchange = (count: number): Packet =>
  packet(CM.HERO_TREASURE_FIND_EXCHANGE, { record: count });
