// Provisional: replace when the real value is known.

/** What a monster casts. Effect and magic id are the same number. */
export interface MonsterCast {
  effect: number;
  /** Milliseconds from the gesture to the strike. */
  pause: number;
  /** The effect of the next spell, after the first one has struck. */
  next?: number;
}

/** Spells by the monster's appearance. The message has the target's cell in `param` and `tag`, and its id as text. */
const LIGHTING = new Map<number, MonsterCast>([
  [23, { effect: 1000, pause: 300 }],
  [26, { effect: 1001, pause: 500, next: 1002 }],
]);
const LIGHTINGEX = new Map<number, MonsterCast>([[26, { effect: 1003, pause: 800 }]]);

export const monsterCast = (look: number, isEx: boolean): MonsterCast =>
  (isEx ? LIGHTINGEX : LIGHTING).get(look) ?? { effect: 999, pause: 300 };

/** Monsters that throw an axe of their own kind: their race image and appearances. */
export const AXE_THROWERS = { race: 45, looks: new Set([40, 41]), cast: { effect: 99, pause: 300 } as MonsterCast };

const MOST_PICTURES = 200;

/** Reads the animation of an event on the ground: index of the pack, first picture, count, time. Null for none. */
export function readEventPictures(text: string) {
  const [pack = -1, start = -1, count = 0, time = 80] = text.split('/').map((field) => Number.parseInt(field, 10));
  const isValid = pack >= 0 && start >= 0 && count > 0 && count <= MOST_PICTURES && time > 0;
  return isValid ? { pack, start, count, time } : null;
}
