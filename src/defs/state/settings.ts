import type { GlobalCfglist } from './assistant-settings';

/** One record for the whole run: a character without stored settings begins with those of the last one. */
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
  G_SHOW_NAME: true,
  G_SHOW_TITLE: true,
});
