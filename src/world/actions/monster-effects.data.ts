/** An animation that is played when certain monsters attack or die. */
export interface MonsterEffect {
  race: number;
  /** Appearances; if they are missing, the effect belongs to the whole race. */
  looks?: readonly number[];
  folder: string;
  start: number;
  frames: number;
  /** Milliseconds per frame. */
  time?: number;
}

const death = (race: number, look: number, folder: string, start: number, frames: number, time = 100) => ({
  race,
  looks: [look],
  folder,
  start,
  frames,
  time,
});

export const deathEffects: readonly MonsterEffect[] = [
  death(18, 27, 'mon3', 2860, 10),
  death(15, 21, 'mon3', 340, 20),
  death(40, 205, 'mon5', 341, 8),
  death(109, 325, 'mon33', 2770, 10, 160),
  death(109, 326, 'mon33', 2880, 10, 160),
  death(112, 336, 'mon34', 3300, 6, 200),
  death(112, 337, 'mon34', 3360, 6, 200),
  death(165, 376, 'mon38', 3091, 9, 200),
];

export interface AttackEffect extends MonsterEffect {
  /** The frames are the same in all directions. Otherwise each direction has ten. */
  round?: true;
  /** Milliseconds between the attack and the effect. */
  delay?: number;
  /** Plays one cell ahead. */
  ahead?: true;
}

/** For each monster the first entry that fits is played, together with the effect in its `with`. */
export const attackEffects: readonly (AttackEffect & { with?: AttackEffect })[] = [
  { race: 16, looks: [24], folder: 'mon3', start: 1445, frames: 5 },
  { race: 33, looks: [140], folder: 'mon15', start: 100, frames: 10, round: true },
  { race: 20, looks: [31], folder: 'mon4', start: 1800, frames: 7 },
  { race: 55, folder: 'mon18', start: 820, frames: 5, delay: 300 },
  { race: 21, looks: [34], folder: 'mon4', start: 1900, frames: 6 },
  { race: 49, looks: [63, 140], folder: 'mon7', start: 1680, frames: 8 },
  { race: 71, looks: [206], folder: 'mon21', start: 2783, frames: 3, time: 200 },
  { race: 33, looks: [166], folder: 'mon15', start: 100, frames: 10, round: true },
  { race: 62, looks: [182], folder: 'mon19', start: 860, frames: 6 },
  { race: 78, looks: [221, 443, 449, 524], folder: 'mon22', start: 3442, frames: 4 },
  { race: 101, looks: [320], folder: 'mon33', start: 352, frames: 4 },
  { race: 109, looks: [325], folder: 'mon33', start: 2750, frames: 10, round: true },
  { race: 109, looks: [326], folder: 'mon33', start: 2860, frames: 10, round: true },
  { race: 162, looks: [370], folder: 'mon38', start: 430, frames: 6 },
  { race: 165, looks: [373], folder: 'mon38', start: 1760, frames: 5 },
  { race: 165, looks: [375], folder: 'mon38', start: 2573, frames: 3, delay: 300 },
  { race: 165, looks: [376], folder: 'mon38', start: 3013, frames: 3 },
  { race: 165, looks: [377], folder: 'mon38', start: 3530, frames: 6 },
  {
    race: 165,
    looks: [3710],
    folder: 'mon38',
    start: 5090,
    frames: 10,
    with: { race: 165, folder: 'mon38', start: 5173, frames: 3, delay: 400, ahead: true },
  },
  { race: 165, looks: [3711], folder: 'mon38', start: 5693, frames: 3, delay: 200 },
  { race: 165, looks: [3713], folder: 'mon38', start: 7340, frames: 10 },
  { race: 113, looks: [340], folder: 'mon35', start: 503, frames: 7 },
  { race: 151, looks: [263], folder: 'mon27', start: 1610, frames: 6 },
];
