import { GOLD_TYPE } from '../../src/defs/enums';
import { refuse } from '../answers';
import type { Belongings } from '../items/belongings';
import { goldChanged } from '../items/handing';
import { tell } from '../tell';
import type { Character } from '../world/character';
import type { Money } from './orders';

/** Where a character has the currencies that players trade in. */
const purses = { [GOLD_TYPE.g_GameCionNum]: 'gold', [GOLD_TYPE.g_GameGoldNum]: 'ingots' } as const satisfies Record<
  Money,
  keyof Belongings
>;

export const isMoney = (type: number): type is Money => type in purses;

const told = (character: Character) =>
  character.send(goldChanged(character), tell('GAMEGOLDNAME', { record: character.items.ingots }));

export function earn(character: Character, money: Money, amount: number) {
  character.items[purses[money]] += amount;
  told(character);
}

/** Takes the price, or refuses. */
export function spend(character: Character, money: Money, amount: number, reason?: number) {
  if (amount > character.items[purses[money]]) refuse(reason);
  earn(character, money, -amount);
}
