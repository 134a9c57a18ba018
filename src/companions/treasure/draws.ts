import { Config } from '../../defs/config';
import { Asked } from '../../net/asked';
import { send } from '../../net/send';
import { sendHeroTreasureFindExchange } from './requests';

const draws = new Asked<number>();

export function draw(count: number) {
  if (!send(sendHeroTreasureFindExchange(count))) return;
  Config.hero_treasure_buy_num = count;
  draws.add(count);
}

/** How many draws the answer that has just come is about. */
export function answeredDraws(): number {
  const count = draws.answered() ?? Config.hero_treasure_buy_num;
  Config.hero_treasure_buy_num = 0;
  return count;
}
