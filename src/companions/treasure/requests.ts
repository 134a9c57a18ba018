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

/** Buys so many draws; none only asks what the player owns and who has won what. */
export const sendHeroTreasureFindExchange = (count: number): Packet =>
  packet(CM.HERO_TREASURE_FIND_EXCHANGE, { record: count });
