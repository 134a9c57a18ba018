import type { Guild } from './guild/guild';

/** What belongs to no single character. All of it is plain data and lasts over a restart. */
export const freshShared = () => ({ guilds: [] as Guild[] });
export type Shared = ReturnType<typeof freshShared>;
