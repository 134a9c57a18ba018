import type { MaterialName, SymbolName } from '../kit/symbols.data';

export type SkillElement = 'steel' | 'fire' | 'ice' | 'thunder' | 'life' | 'venom' | 'spirit' | 'earth';

export interface SkillIconStyle {
  symbol: SymbolName;
  element: SkillElement;
  /** Material of the symbol's main part, if not its usual one. */
  main?: MaterialName;
}

/** Icons of skills by their effect number. */
export const skillIconStyles: Readonly<Record<number, SkillIconStyle>> = {
  0: { symbol: 'sword', element: 'steel' },
  1: { symbol: 'fireball', element: 'fire' },
  2: { symbol: 'heal', element: 'life' },
  3: { symbol: 'sword', element: 'earth' },
  4: { symbol: 'poison', element: 'venom' },
  5: { symbol: 'thrust', element: 'fire' },
  6: { symbol: 'burst', element: 'thunder' },
  7: { symbol: 'flames', element: 'fire' },
  8: { symbol: 'bolt', element: 'ice' },
  9: { symbol: 'storm', element: 'thunder' },
  10: { symbol: 'talisman', element: 'spirit' },
  11: { symbol: 'shield', element: 'spirit' },
  12: { symbol: 'armour', element: 'life' },
  13: { symbol: 'thrust', element: 'steel' },
  14: { symbol: 'gate', element: 'spirit' },
  15: { symbol: 'skull', element: 'spirit' },
  16: { symbol: 'eye', element: 'spirit' },
  17: { symbol: 'pair', element: 'spirit' },
  18: { symbol: 'star', element: 'thunder' },
  19: { symbol: 'gate', element: 'ice' },
  20: { symbol: 'flames', element: 'earth' },
  21: { symbol: 'burst', element: 'fire' },
  22: { symbol: 'storm', element: 'ice' },
  23: { symbol: 'crescent', element: 'ice' },
  24: { symbol: 'blade', element: 'fire', main: 'fire' },
  25: { symbol: 'shield', element: 'earth' },
  26: { symbol: 'soul', element: 'ice' },
  27: { symbol: 'heart', element: 'life' },
  28: { symbol: 'beast', element: 'life' },
  29: { symbol: 'ward', element: 'ice' },
  30: { symbol: 'scroll', element: 'thunder' },
  31: { symbol: 'ice', element: 'ice' },
  32: { symbol: 'soul', element: 'venom' },
  33: { symbol: 'shards', element: 'ice' },
  34: { symbol: 'horn', element: 'earth' },
  35: { symbol: 'meteor', element: 'earth' },
  36: { symbol: 'wind', element: 'life' },
  38: { symbol: 'slash', element: 'spirit' },
  40: { symbol: 'flame', element: 'fire' },
  42: { symbol: 'figure', element: 'spirit' },
  43: { symbol: 'crescent', element: 'thunder', main: 'light' },
  44: { symbol: 'shards', element: 'spirit' },
  46: { symbol: 'gourd', element: 'venom' },
  47: { symbol: 'wind', element: 'life' },
  48: { symbol: 'talisman', element: 'fire' },
  51: { symbol: 'meteor', element: 'fire' },
  53: { symbol: 'thrust', element: 'earth', main: 'light' },
  65: { symbol: 'crescent', element: 'steel' },
  66: { symbol: 'anvil', element: 'earth' },
  71: { symbol: 'storm', element: 'thunder', main: 'light' },
  72: { symbol: 'figure', element: 'spirit' },
  74: { symbol: 'drum', element: 'earth' },
  85: { symbol: 'talisman', element: 'earth' },
  86: { symbol: 'wind', element: 'steel' },
  87: { symbol: 'fireball', element: 'spirit' },
  88: { symbol: 'herb', element: 'life' },
  120: { symbol: 'crown', element: 'fire' },
  121: { symbol: 'flames', element: 'thunder' },
};
