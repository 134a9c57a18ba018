/** Bits of an actor's status word. The client chooses the actor's colour by them. */
export const CONDITION_BITS = {
  redPoison: 0x40000000,
  greenPoison: 0x80000000,
  paralysed: 0x4000000,
  invisible: 0x800000,
  shielded: 0x100000,
  /** Blows (`armoured`) or magic (`warded`) do less harm. The client shows neither. */
  armoured: 0x1000,
  warded: 0x2000,
  /** He has just been paralysed. */
  immuneToParalysis: 0x4000,
} as const;
export type Condition = keyof typeof CONDITION_BITS;
