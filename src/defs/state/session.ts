import type { GameConfigWeb, ServerEntry } from './server-config.types';

/** Host app, gates and account. They are still needed on the way back to role select. */
export const lastingSessionState = () => ({
  /** Set at every start. Only in a native build it has a meaning: the host logs the user in. */
  quorlNative: false,
  /** The page runs inside the quorl host. */
  quorlAPP: false,
  /** The quorl host is in the foreground. */
  quorlForeground: true,
  /** A native build except on Windows, or a browser on Android, iOS or Linux. */
  cur_use_app: false,
  /** The desktop version runs. */
  g_isOnWindows: false,
  /** The page runs in the desktop application. */
  isDesktopShell: false,
  /** Who provides the account: "quorl" the host, "pxo" a token from the page, "无" nobody. */
  releaseChannel: '',
  /** Kind of login: 0 by account, 3 and 4 by distribution channel, 7 by the host, others by a channel aggregator. */
  cur_game_type: 0,
  /** Kind of device: 1 a web page, 3 a native application, 4 a box page. */
  g_Termial: 1,
  /** Distribution channel; always 0. */
  g_ChannelId: 0,
  /** The page is visible. */
  isForeground: true,
  /** The alternate set of pictures and windows is in use. */
  isAlt: false,

  /** Host of the chosen server's gates. */
  GAME_IP: '',
  /** Port of the login gate. */
  GAME_PORT: 0,
  /** Key of the run-login line. */
  port_key: '',
  /** Requests are sent only while this is true. */
  verify_through: true,
  /** The account. */
  g_relogname: '',
  /** The password, kept in memory only. */
  g_relogpsw: '',
  /** The client is logging in again by itself. */
  g_isReLog: false,
  /** The player is on the way back to the character selection. */
  g_backToRole: false,
  /** `selfId` of the chosen server in the server list. */
  sectionInfo: 0 as number | string,
  /** The chosen server accepts logins. */
  g_canLogin: true,
  /** All servers. */
  g_ServerList: [] as ServerEntry[],
  /** The server that a new login reconnects to. */
  g_server_area: { nListIdx: 2 } as GameConfigWeb,
  /** The user's id at the distribution channel of kind 4. */
  g_OxvendH5_userId: 0 as number | string,
  /** Account that the host has logged in. */
  g_RoleAccountId: undefined as string | undefined,
  /** Area of a login by the host. */
  g_Server_Name: '',
  /** Name of the chosen server. */
  g_ServerName: '',
  /** Id by which payments know the chosen server. */
  g_selectServerId: undefined as number | string | undefined,
  /** Product that payments on the chosen server are for. */
  g_selectProductId: undefined as number | string | null | undefined,
  /** The server list comes from its second address; never set. */
  g_isStandbyUrl: false,

  /** The object whose functions the host app calls. */
  g_external: null as unknown, // never read
  g_native_code: 0 as number | string, // never read
  /** Channel of the wallet, from the host. */
  g_kxnChannelValue: undefined as string | undefined,

  /** Name of a character that was created in this session, until the host knows of it. */
  E_NewRoleName: '',
  /** When that character was created, in seconds since the program's start. */
  E_NewRoleTime: 0,
  /** Name in the last request to create a character. */
  g_tempName: '',
  g_tempJob: '', // never read
});

/** The login and the chosen character. */
export const sessionStatePerLogin = () => ({
  /** The client is connected to the login server. */
  isSocketConnected: false,
  /** The player has pressed the start button of the login screen. */
  isClickStart: false,
  /** Answer to the choice of a server: item 1 the role gate's port, 2 the code for the login there, 3 the account. */
  MsgFromLogin: [] as string[],
  /** What role select hands over to the game screen. */
  dataFromRoleScene: { ip: '', port: '', code: '', name: '', uid: '' },
  /** The client logs in again when the app is back in the foreground. */
  readyRelogin: false,
  /** The server's time in milliseconds, once it has been received. */
  g_serverRunixTime: undefined as number | undefined,
  /** The client's own time at that moment. */
  serverTimeArrivedAt: undefined as number | undefined,

  /** Name of the chosen character. */
  g_playerName: '',
  /** The same name, which the host and the voice chat get. */
  g_RoleName: '',
  /** The same name, by which the player's pets are recognized. */
  g_RoleNameOnly: '',
  /** The id by which the host knows the character. */
  E_NewPlayerID: 0 as number | string,
  /** The player has entered the world: the game log shows new lines. */
  g_GameInitFinish: false,
});
