/** A request that waits for its turn; a failed load gives `false`. */
export interface LoadTask {
  p: string | string[];
  cb: (result: never) => void;
}

/** What is loaded and what may be released; releasing outlives a login. */
export const resourcesLasting = () => ({
  resLoadList: [] as LoadTask[],
  /** Groups of sheets that a change of map releases. */
  g_ani_clearlist: [] as string[][],
  /** Sheets that are never released so. */
  g_ani_keeplist: new Set<string>(),
  /** Sheets of items on the ground. */
  g_item_clearlist: new Set<string>(),
  npcDiyRes: [] as string[],
  itemShowPlist: [] as string[], // unread
  /** Sheets with cut offsets. */
  g_cutoffset: [] as string[],
  /** File name to the sound found in the local bundle. */
  SOUND_PLAY: new Map<string, string>(), // unread
  soundReUse: [] as { id: string | number; type: string | number }[],
  /** Item name to its description. */
  g_setingItemDesc: new Map<string, string>(),
  openDefaultRes: false,
  g_sprite_force_blend: true,
  /** The brightening material of effects; its shape belongs to those who draw. */
  customMaterial: null as unknown, // unread
});
