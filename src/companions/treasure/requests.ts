import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { Asked } from '../../net/asked';
import { type Packet, packet } from '../../net/message';
import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';

export const sendHeroTreasureFindList = (): Packet => packet(CM.HERO_TREASURE_FIND_LIST);
export const sendHeroTreasureWarehouseList = (): Packet => packet(CM.HERO_TREASURE_WAREHOUSE_LIST);
export const sendHeroTreasureWarehouseGet = (): Packet => packet(CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET);
export const recycleTreasures = (): Packet => sendQFCMD('@xunbaoRecycle');
export const sendHeroTreasureScoreList = (): Packet => packet(CM.HERO_TREASURE_SOCRE_LIST);
export const sendHeroTreasureScoreExchange = (itemIndex: number): Packet =>
  packet(CM.HERO_TREASURE_SCORE_EXCHANGE, { record: itemIndex });

const draws = new Asked<number>();

/** Buys so many draws; none only asks what the player owns and who has won what. */
export function sendHeroTreasureFindExchange(count: number) {
  if (!send(packet(CM.HERO_TREASURE_FIND_EXCHANGE, { record: count }))) return;
  Config.hero_treasure_buy_num = count;
  draws.add(count);
}

/** How many draws the answer that has just come is about. */
export function answeredDraws(): number {
  const count = draws.answered() ?? Config.hero_treasure_buy_num;
  Config.hero_treasure_buy_num = 0;
  return count;
}
