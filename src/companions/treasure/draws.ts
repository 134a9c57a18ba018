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

/** Requests the player's diamonds, tickets and score, and the logs, without a draw. */
export const refreshPurse = () => draw(0);

/** To be called once for each answer: tells how many draws it is about. */
export function takeAnsweredDraws(): number {
  const count = draws.takeAnswered() ?? Config.hero_treasure_buy_num;
  Config.hero_treasure_buy_num = 0;
  return count;
}
