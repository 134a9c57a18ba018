import type { AnimationName } from './skills';

/** A skill that the server designed itself: the client learns from a file how it looks. */
export interface OwnSkill {
  /** From 1000 to 1500. */
  id: number;
  name: string;
  /** 0 flies to its goal, 1 breaks out on the ground, 2 around the fighter, 3 around the caster. */
  type: 0 | 1 | 2 | 3;
  /** Effect number, which picks the icon. */
  effect: number;
  self: AnimationName;
  fly?: AnimationName;
  hit: AnimationName;
}

export const ownSkills: readonly OwnSkill[] = [
  { id: 1001, name: '回风斩', type: 2, effect: 86, self: 'crescent', hit: 'whirlwind' },
  { id: 1002, name: '影焰弹', type: 0, effect: 87, self: 'castSpirit', fly: 'darkBall', hit: 'darkBurst' },
  { id: 1003, name: '落英阵', type: 1, effect: 88, self: 'castHoly', hit: 'charmStorm' },
  { id: 1004, name: '归元诀', type: 3, effect: 2, self: 'castHoly', hit: 'renewal' },
];
