import type { RisingLine, RollMsgEntry } from '../records/chat';

/** The place of the mouse, which no login resets. */
export const lastingHudState = () => ({
  /** Where the mouse is, in units of the interface. */
  g_pcMousePoint: { x: 0, y: 0 },
});

/** Messages, maps and buffs on the main screen. */
export const hudStatePerLogin = () => ({
  /** Banner channel to its queue. */
  G_RollMsg: new Map<number, RollMsgEntry[]>(),
  /** The last group of rising lines. */
  g_superMsg: [] as RisingLine[][], // never read
  /** Name of the attack mode. */
  G_att_type: '',
  /** Actor whose buffs are shown, 0 for none. */
  g_buffOnwerId: 0,
  g_buffAniCache: [] as unknown[], // never read

  /** The next answer about the minimap opens the big map. */
  open_minimap: false,
  isBigMapClosed: true,
  /** The player moves or zooms the big map. */
  minimap_moving: false,
  /** A random teleport was used while a goal was marked. */
  g_suijiStone: false,
});
