/** An animation that is played when certain monsters attack or die. */
export interface MonsterEffect {
  race: number;
  /** Appearances; if they are missing, the effect belongs to the whole race. */
  appearances?: readonly number[];
  /** Pack with the pictures. */
  folder: string;
  /** Number of the first picture. */
  start: number;
  frameCount: number;
  /** Milliseconds per frame. */
  frameMs?: number;
}

const deathEffect = (
  race: number,
  appearance: number,
  folder: string,
  start: number,
  frames: number,
  time = 100,
): MonsterEffect => ({
  race,
  appearances: [appearance],
  folder,
  start,
  frameCount: frames,
  frameMs: time,
});

export const deathEffects: readonly MonsterEffect[] = [
  deathEffect(18, 27, 'mon3', 2860, 10),
  deathEffect(15, 21, 'mon3', 340, 20),
  deathEffect(40, 205, 'mon5', 341, 8),
  deathEffect(109, 325, 'mon33', 2770, 10, 160),
  deathEffect(109, 326, 'mon33', 2880, 10, 160),
  deathEffect(112, 336, 'mon34', 3300, 6, 200),
  deathEffect(112, 337, 'mon34', 3360, 6, 200),
  deathEffect(165, 376, 'mon38', 3091, 9, 200),
];

export interface AttackEffect extends MonsterEffect {
  /** The frames are the same in all directions. Otherwise each direction has ten. */
  isSameInAllDirs?: true;
  /** Milliseconds between the attack and the effect. */
  delayMs?: number;
  /** Plays one cell ahead. */
  isOneCellAhead?: true;
}

/** For each monster the first entry that fits is played, together with the effect in its `with`. */
export const attackEffects: readonly (AttackEffect & { with?: AttackEffect })[] = [
  { race: 16, appearances: [24], folder: 'mon3', start: 1445, frameCount: 5 },
  { race: 33, appearances: [140], folder: 'mon15', start: 100, frameCount: 10, isSameInAllDirs: true },
  { race: 20, appearances: [31], folder: 'mon4', start: 1800, frameCount: 7 },
  { race: 55, folder: 'mon18', start: 820, frameCount: 5, delayMs: 300 },
  { race: 21, appearances: [34], folder: 'mon4', start: 1900, frameCount: 6 },
  { race: 49, appearances: [63, 140], folder: 'mon7', start: 1680, frameCount: 8 },
  { race: 71, appearances: [206], folder: 'mon21', start: 2783, frameCount: 3, frameMs: 200 },
  { race: 33, appearances: [166], folder: 'mon15', start: 100, frameCount: 10, isSameInAllDirs: true },
  { race: 62, appearances: [182], folder: 'mon19', start: 860, frameCount: 6 },
  { race: 78, appearances: [221, 443, 449, 524], folder: 'mon22', start: 3442, frameCount: 4 },
  { race: 101, appearances: [320], folder: 'mon33', start: 352, frameCount: 4 },
  { race: 109, appearances: [325], folder: 'mon33', start: 2750, frameCount: 10, isSameInAllDirs: true },
  { race: 109, appearances: [326], folder: 'mon33', start: 2860, frameCount: 10, isSameInAllDirs: true },
  { race: 162, appearances: [370], folder: 'mon38', start: 430, frameCount: 6 },
  { race: 165, appearances: [373], folder: 'mon38', start: 1760, frameCount: 5 },
  { race: 165, appearances: [375], folder: 'mon38', start: 2573, frameCount: 3, delayMs: 300 },
  { race: 165, appearances: [376], folder: 'mon38', start: 3013, frameCount: 3 },
  { race: 165, appearances: [377], folder: 'mon38', start: 3530, frameCount: 6 },
  {
    race: 165,
    appearances: [3710],
    folder: 'mon38',
    start: 5090,
    frameCount: 10,
    with: { race: 165, folder: 'mon38', start: 5173, frameCount: 3, delayMs: 400, isOneCellAhead: true },
  },
  { race: 165, appearances: [3711], folder: 'mon38', start: 5693, frameCount: 3, delayMs: 200 },
  { race: 165, appearances: [3713], folder: 'mon38', start: 7340, frameCount: 10 },
  { race: 113, appearances: [340], folder: 'mon35', start: 503, frameCount: 7 },
  { race: 151, appearances: [263], folder: 'mon27', start: 1610, frameCount: 6 },
];
