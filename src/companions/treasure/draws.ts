import { Config } from '../../defs/config';
import { send } from '../../net/send';
import { UnansweredRequests } from '../../net/unanswered-requests';
import { sendHeroTreasureFindExchange } from './requests';

/** Numbers of draws whose results haven't arrived yet. */
const pendingDraws = new UnansweredRequests<number>();

/** Buys draws of the treasure hunt. The answer doesn't tell how many, so their number is remembered. */
export function buyDraws(count: number) {
  if (!send(sendHeroTreasureFindExchange(count))) return;
  // For an answer so late that `pendingDraws` has forgotten its request.
  Config.hero_treasure_buy_num = count;
  pendingDraws.add(count);
}

/** Requests the player's diamonds, tickets and score, and the logs, without a draw. */
export const refreshBalances = () => buyDraws(0);

/** Must be called once for each answer. Returns how many draws it is about, because the answer doesn't tell. */
export function takeAnsweredDraws(): number {
  // A request that is too old has been forgotten: the answer is then taken to be about the latest one.
  const count = pendingDraws.takeAnswered() ?? Config.hero_treasure_buy_num;
  Config.hero_treasure_buy_num = 0;
  return count;
}
