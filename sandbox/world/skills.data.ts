import { skills as shown } from '../data/skills';

interface Power {
  /** As in the table of what skills show, which has their names and effects. */
  id: number;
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

const powers: readonly Power[] = [
  { id: 7, job: 0, cost: 0 },
  { id: 12, job: 0, cost: 0 },
  { id: 25, job: 0, cost: 3 },
  { id: 26, job: 0, cost: 7 },
  { id: 27, job: 0, cost: 10 },
  { id: 43, job: 0, cost: 12 },
  { id: 76, job: 0, cost: 15 },
  { id: 1, job: 1, cost: 4, power: 14, flies: true },
  { id: 8, job: 1, cost: 8 },
  { id: 11, job: 1, cost: 10, power: 26 },
  { id: 21, job: 1, cost: 10 },
  { id: 22, job: 1, cost: 20, power: 16, around: 1 },
  { id: 23, job: 1, cost: 18, power: 20, around: 1 },
  { id: 31, job: 1, cost: 25 },
  { id: 33, job: 1, cost: 28, power: 28, around: 1 },
  { id: 2, job: 2, cost: 5, power: -25 },
  { id: 29, job: 2, cost: 12, power: -25, around: 1 },
  { id: 6, job: 2, cost: 6, power: 8 },
  { id: 13, job: 2, cost: 8, power: 20, flies: true },
  { id: 18, job: 2, cost: 10 },
];

export interface Skill extends Power {
  name: string;
  effect: number;
}

/** What each job can do when it enters the world. */
export const skills: readonly Skill[] = powers.map((power) => {
  const look = shown.find(({ id }) => id === power.id);
  if (!look) throw new Error(`nothing is shown of skill ${power.id}`);
  return { ...power, name: look.name, effect: look.effect };
});
