import type { GlobalCfglist } from './assistant-settings';

/** Another character starts with a new record. */
export const settingsLasting = () => ({
  GlobalCfglist: {} as GlobalCfglist,
  /** Source of their defaults. */
  g_GameConfig: null as Record<string, unknown> | null,
  maxPackSizeBackup: undefined as number | undefined,
});

/** Copies of the display settings. */
export const settingsPerLogin = () => ({
  G_SHOW_ROLE_HP: true,
  G_SHOW_EXP: true,
  G_SHOW_NAME: true, // unread
  G_SHOW_TITLE: true, // unread
});
