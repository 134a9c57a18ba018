import type { Material, SymbolName } from '../kit/symbols.data';

export type Element = 'steel' | 'fire' | 'ice' | 'thunder' | 'life' | 'venom' | 'spirit' | 'earth';

export interface SkillLook {
  symbol: SymbolName;
  element: Element;
  main?: Material;
}

/** Icons of skills by their effect number. */
export const skillLooks: Readonly<Record<number, SkillLook>> = {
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
  26: { symbol: 'eye', element: 'life' },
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
  43: { symbol: 'axe', element: 'thunder' },
  44: { symbol: 'shards', element: 'spirit' },
  46: { symbol: 'soul', element: 'spirit' },
  47: { symbol: 'wind', element: 'ice' },
  48: { symbol: 'talisman', element: 'fire' },
  51: { symbol: 'meteor', element: 'fire' },
  53: { symbol: 'slash', element: 'fire' },
  71: { symbol: 'gem', element: 'spirit' },
  74: { symbol: 'drum', element: 'earth' },
  119: { symbol: 'burst', element: 'thunder' },
  120: { symbol: 'crown', element: 'fire' },
  121: { symbol: 'wind', element: 'thunder' },
};
