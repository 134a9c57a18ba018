/** A load request that waits for its turn. `cb` receives `false` when the load fails. */
export interface LoadTask {
  /** The path or paths as the caller gave them. */
  p: string | string[];
  cb: (result: never) => void;
}

/** Loaded resources, and those that may be released. They can be released after the login that loaded them. */
export const lastingResourcesState = () => ({
  /** Load requests that wait for their turn. */
  resLoadList: [] as LoadTask[],
  /** Groups of sprite sheets that are released when the map changes. */
  g_ani_clearlist: [] as string[][],
  /** Sheets that are kept when the map changes. */
  g_ani_keeplist: new Set<string>(),
  /** Sheets of items on the ground. */
  g_item_clearlist: new Set<string>(),
  /** Pictures that NPC dialogs have loaded. They are released when the dialog closes. */
  npcDiyRes: [] as string[],
  itemShowPlist: [] as string[], // never read
  /** Sheets whose effects are placed by the slot of the worn item. */
  g_cutoffset: [] as string[],
  /** File name to the sound found in the local bundle. */
  SOUND_PLAY: new Map<string, string>(), // never read
  /** Sounds that were found before: their number, and as `type` the name of the file. */
  soundReUse: [] as { id: string | number; type: string | number }[],
  /** Item name to its description. */
  g_setingItemDesc: new Map<string, string>(),
  /** Players whose clothes are still loading are drawn with pictures from `defaultResPath`. */
  openDefaultRes: false,
  /** `IsBlendFileName` decides which frames are drawn with additive blending. */
  g_sprite_force_blend: true,
  /** The material that brightens effects. */
  customMaterial: null as unknown, // never read
});
