import { GOLD_TYPE } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import { toParamAndTag } from '../../src/net/words';
import { refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';

/** Currencies that exist here; the client knows names for some more. */
const currencyFields = new Map<number, 'gold' | 'ingots' | 'diamonds' | 'ore'>([
  [GOLD_TYPE.g_GameCionNum, 'gold'],
  [GOLD_TYPE.g_GameGoldNum, 'ingots'],
  [GOLD_TYPE.g_nGameDiamond, 'diamonds'],
  [GOLD_TYPE.g_nGameGird, 'ore'],
]);

export const isCurrency = (currency: number) => currencyFields.has(currency);

/** What a player can spend. Gold that he offers in a deal is not among it. */
export function balanceOf({ items, offeredGold }: Character, currency: number): number {
  const field = currencyFields.get(currency);
  return field ? items[field] - (field === 'gold' ? offeredGold : 0) : 0;
}

export function changeBalance({ items }: Character, currency: number, amount: number) {
  const field = currencyFields.get(currency);
  if (field) items[field] += amount;
}

/** Diamonds and ore. The message with his abilities doesn't contain them. */
export const mineralsMessage = ({ items }: Character): Packet =>
  serverPacket('GAMEPOINTNAME', { record: items.diamonds, ...toParamAndTag(items.ore) });

/** The messages with the amounts of all his currencies. */
export const balanceMessages = (character: Character): Packet[] => [
  serverPacket('GOLDCHANGED', { record: balanceOf(character, GOLD_TYPE.g_GameCionNum) }),
  serverPacket('GAMEGOLDNAME', { record: character.items.ingots }),
  mineralsMessage(character),
];

export function earnMoney(character: Character, currency: number, amount: number) {
  changeBalance(character, currency, amount);
  character.send(...balanceMessages(character));
}

/** Takes the price, or refuses. */
export function spendMoney(character: Character, currency: number, amount: number, reason?: number) {
  if (amount > balanceOf(character, currency)) refuse(reason);
  changeBalance(character, currency, -amount);
  character.send(...balanceMessages(character));
}
