import { GOLD_TYPE } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import { longInParamTag } from '../../src/net/words';
import { refuse } from '../answers';
import { tell } from '../tell';
import type { Character } from '../world/character';

/** Currencies that exist here; the client knows names for some more. */
const purses = new Map<number, 'gold' | 'ingots' | 'diamonds' | 'ore'>([
  [GOLD_TYPE.g_GameCionNum, 'gold'],
  [GOLD_TYPE.g_GameGoldNum, 'ingots'],
  [GOLD_TYPE.g_nGameDiamond, 'diamonds'],
  [GOLD_TYPE.g_nGameGird, 'ore'],
]);

export const isCurrency = (type: number) => purses.has(type);

/** What a player can spend. Gold that he offers in a deal is not among it. */
export function amountOf({ items, staked }: Pick<Character, 'items' | 'staked'>, type: number): number {
  const purse = purses.get(type);
  return purse ? items[purse] - (purse === 'gold' ? staked : 0) : 0;
}

export function addTo({ items }: Character, type: number, amount: number) {
  const purse = purses.get(type);
  if (purse) items[purse] += amount;
}

/** Diamonds and ore. The message with his abilities doesn't contain them. */
export const mineralsOf = ({ items }: Character): Packet =>
  tell('GAMEPOINTNAME', { record: items.diamonds, ...longInParamTag(items.ore) });

/** The messages with the amounts of all his currencies. */
export const pursesOf = (character: Character): Packet[] => [
  tell('GOLDCHANGED', { record: amountOf(character, GOLD_TYPE.g_GameCionNum) }),
  tell('GAMEGOLDNAME', { record: character.items.ingots }),
  mineralsOf(character),
];

export function earn(character: Character, type: number, amount: number) {
  addTo(character, type, amount);
  character.send(...pursesOf(character));
}

/** Takes the price, or refuses. */
export function spend(character: Character, type: number, amount: number, reason?: number) {
  if (amount > amountOf(character, type)) refuse(reason);
  addTo(character, type, -amount);
  character.send(...pursesOf(character));
}
