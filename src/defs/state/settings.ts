import type { GlobalCfglist } from './assistant-settings';

/** Kept when the same character logs in again. Another character starts with an empty `GlobalCfglist`. */
export const lastingSettingsState = () => ({
  /** The player's settings in the assistant window. */
  GlobalCfglist: {} as GlobalCfglist,
  /** The server's defaults for `GlobalCfglist`. */
  g_GameConfig: null as Record<string, unknown> | null,
  /** How many cells the bag window has, from the web service. */
  maxPackSizeBackup: undefined as number | undefined,
});

/** Copies of the display settings. */
export const settingsStatePerLogin = () => ({
  /** Health bars are shown. */
  G_SHOW_ROLE_HP: true,
  /** Gains of experience are shown. */
  G_SHOW_EXP: true,
  G_SHOW_NAME: true, // never read
  G_SHOW_TITLE: true, // never read
});
