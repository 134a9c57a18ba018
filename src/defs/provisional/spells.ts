// Provisional: replace when the real value is known.

/** What a monster casts. Effect and magic id are the same number. */
export interface MonsterCast {
  effect: number;
  /** Milliseconds from the gesture to the strike. */
  strikeDelayMs: number;
  /** The effect of the next spell, after the first one has struck. */
  nextEffect?: number;
}

/** Spells by the monster's appearance. The message has the target's cell in `param` and `tag`, and its id as text. */
const LIGHTING_CASTS = new Map<number, MonsterCast>([
  [23, { effect: 1000, strikeDelayMs: 300 }],
  [26, { effect: 1001, strikeDelayMs: 500, nextEffect: 1002 }],
]);
const LIGHTINGEX_CASTS = new Map<number, MonsterCast>([[26, { effect: 1003, strikeDelayMs: 800 }]]);

/** What monsters cast that are not in the tables. */
const DEFAULT_CAST: MonsterCast = { effect: 999, strikeDelayMs: 300 };

/** What a monster casts. `isEx` says that the message was LIGHTINGEX. */
export const castOfMonster = (appearance: number, isEx: boolean): MonsterCast =>
  (isEx ? LIGHTINGEX_CASTS : LIGHTING_CASTS).get(appearance) ?? DEFAULT_CAST;

/** Monsters that throw an axe of their own kind: their race image and appearances. */
export const AXE_THROWERS = {
  race: 45,
  appearances: new Set([40, 41]),
  cast: { effect: 99, strikeDelayMs: 300 } as MonsterCast,
};

const MAX_FRAMES = 200;

/**
 * Reads the animation of an effect on the ground from "pack/start/count/time". `pack` is the index of a folder of
 * pictures in `g_pak_list`, `time` is that of one picture in 640ths of a second. Null without an animation.
 */
export function parseGroundAnimation(text: string) {
  const [pack = -1, start = -1, count = 0, time = 80] = text.split('/').map((field) => Number.parseInt(field, 10));
  const isValid = pack >= 0 && start >= 0 && count > 0 && count <= MAX_FRAMES && time > 0;
  return isValid ? { pack, start, count, time } : null;
}
