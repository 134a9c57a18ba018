/** Values of `Config.cur_game_type`, which says how the player logs in. Others stand for further channels. */
export const LOGIN_TYPE = { account: 0, oxvend: 3, oxvendH5: 4, host: 7 } as const;

/** Values of `Config.releaseChannel`, which says who provides the player's account. */
export const RELEASE_CHANNEL = { none: '无', host: 'quorl', pageToken: 'pxo' } as const;
