/** Bits of an actor's status word. The client colours the actor after them. */
export const CONDITION = {
  redPoison: 0x40000000,
  greenPoison: 0x80000000,
  paralysed: 0x4000000,
  invisible: 0x800000,
  shielded: 0x100000,
  /** Blows or magic do less harm; nothing shows it. */
  armoured: 0x1000,
  warded: 0x2000,
  /** Cannot be held: he just was. */
  steady: 0x4000,
} as const;
export type Condition = keyof typeof CONDITION;
