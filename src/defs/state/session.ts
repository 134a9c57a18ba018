import type { GameConfigWeb, ServerEntry } from './server-config.types';

/** Host app, gates and account. They are still needed on the way back to role select. */
export const sessionLasting = () => ({
  quorlNative: false,
  quorlAPP: false,
  quorlForeground: true,
  cur_use_app: false,
  g_isOnWindows: false,
  isDesktopShell: false,
  releaseChannel: '',
  /** 0 account login, 3 and 4 kinds of distribution channel, 7 host login, others a channel aggregator. */
  cur_game_type: 0,
  g_Termial: 1,
  g_ChannelId: 0,
  isForeground: true,
  /** The alternate set of pictures and windows is in use. */
  isAlt: false,

  GAME_IP: '',
  GAME_PORT: 0,
  /** Key of the run-login line. */
  port_key: '',
  /** Requests leave only while this is true. */
  verify_through: true,
  g_relogname: '',
  /** The password, kept in memory only. */
  g_relogpsw: '',
  g_isReLog: false,
  g_backToRole: false,
  /** `selfId` of the chosen server in the server list. */
  sectionInfo: 0 as number | string,
  g_canLogin: true,
  g_ServerList: [] as ServerEntry[],
  /** The server that a new login reconnects to. */
  g_server_area: { nListIdx: 2 } as GameConfigWeb,
  g_OxvendH5_userId: 0 as number | string,
  g_RoleAccountId: undefined as string | undefined,
  g_Server_Name: '',
  g_ServerName: '',
  g_selectServerId: undefined as number | string | undefined,
  g_selectProductId: undefined as number | string | null | undefined,
  g_isStandbyUrl: false,

  /** The object whose functions the host app calls. */
  g_external: null as unknown, // unread
  g_native_code: 0 as number | string, // unread
  g_kxnChannelValue: undefined as string | undefined,

  E_NewRoleName: '',
  E_NewRoleTime: 0,
  g_tempName: '',
  g_tempJob: '', // unread
});

export const sessionPerLogin = () => ({
  isSocketConnected: false,
  isClickStart: false,
  /** Answer to the server selection: item 1 the role gate's port, 2 the certify code, 3 the account. */
  MsgFromLogin: [] as string[],
  /** What role select hands over to the game screen. */
  dataFromRoleScene: { ip: '', port: '', code: '', name: '', uid: '' },
  /** The client logs in again when the app is back in the foreground. */
  readyRelogin: false,
  /** The server's time in milliseconds, once it has been received. */
  g_serverRunixTime: undefined as number | undefined,
  /** The client's own time at that moment. */
  serverTimeArrivedAt: undefined as number | undefined,

  g_playerName: '',
  g_RoleName: '',
  g_RoleNameOnly: '',
  E_NewPlayerID: 0 as number | string,
  g_GameInitFinish: false,
});
