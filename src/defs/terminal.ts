/** Values of `Config.g_Termial`, which says what the game runs in. A box page has "box=true" in its address. */
export const TERMINAL = { browser: 1, nativeShell: 3, boxPage: 4 } as const;
