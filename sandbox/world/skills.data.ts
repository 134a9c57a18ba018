/** What each job can do when it enters the world; numbers and effects are those of "json/skill.json". */
export interface Skill {
  id: number;
  effect: number;
  name: string;
  job: number;
  /** Magic points that it costs. */
  cost: number;
  /** Harm to the target; below 0 it heals. */
  power?: number;
  /** It flies to its target. */
  flies?: boolean;
  /** Cells around the target that are hit too. */
  around?: number;
}

export const skills: readonly Skill[] = [
  { id: 7, effect: 5, name: '攻杀剑术', job: 0, cost: 0 },
  { id: 12, effect: 13, name: '穿云剑术', job: 0, cost: 0 },
  { id: 25, effect: 23, name: '弧光剑术', job: 0, cost: 3 },
  { id: 26, effect: 24, name: '烈火剑法', job: 0, cost: 7 },
  { id: 27, effect: 25, name: '猛力冲撞', job: 0, cost: 10 },
  { id: 43, effect: 38, name: '龙影剑法', job: 0, cost: 12 },
  { id: 76, effect: 53, name: '逐日剑法', job: 0, cost: 15 },
  { id: 1, effect: 1, name: '火球术', job: 1, cost: 4, power: 14, flies: true },
  { id: 8, effect: 6, name: '推山火环', job: 1, cost: 8 },
  { id: 11, effect: 9, name: '雷电术', job: 1, cost: 10, power: 26 },
  { id: 21, effect: 19, name: '瞬移术', job: 1, cost: 10 },
  { id: 22, effect: 20, name: '火墙', job: 1, cost: 20, power: 16, around: 1 },
  { id: 23, effect: 21, name: '爆裂火焰', job: 1, cost: 18, power: 20, around: 1 },
  { id: 31, effect: 29, name: '魔法盾', job: 1, cost: 25 },
  { id: 33, effect: 31, name: '冰咆哮', job: 1, cost: 28, power: 28, around: 1 },
  { id: 2, effect: 2, name: '治愈术', job: 2, cost: 5, power: -25 },
  { id: 29, effect: 27, name: '群体治疗术', job: 2, cost: 12, power: -25, around: 1 },
  { id: 6, effect: 4, name: '施毒术', job: 2, cost: 6, power: 8 },
  { id: 13, effect: 10, name: '灵魂火符', job: 2, cost: 8, power: 20, flies: true },
  { id: 18, effect: 16, name: '隐身术', job: 2, cost: 10 },
];
