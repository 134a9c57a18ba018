import { Config } from '../../defs/config';
import { LOGIN_TYPE } from '../../defs/login-type';
import { EventMgr } from '../../engine/event-bus';
import { isRecord, parseJson } from '../../engine/json';
import { sendLoginToken, WECHATANDQQ } from '../../net/requests';
import { send, sendmessage } from '../../net/send';
import { setStageVolumeAndHide, setStageVolumeAndShow } from '../../res/sound/sounds';
import { GameSdk } from './game-sdk';
import { createPaymentOrder, createRoleReport, type Purchase, type RoleInfo } from './reports';

/** Stands before and after a login token. */
const TOKEN_MARK = 'QWLN';

/** Reads the user's id, which some hosts wrap in an object. */
function unwrapUserId(text: string) {
  if (!text.includes('unionid')) return text;
  const user = parseJson(text);
  return isRecord(user) && user['unionid'] !== undefined ? `${user['unionid']}` : text;
}

/** The default for every hook that no host has replaced. */
export const notProvided = (..._values: unknown[]): void => {};

/** Functions of certain distribution channels, which the game calls. They do nothing unless a host replaces them. */
const gameHooks = {
  /** Receives account and password of each login. */
  LoginFunction: notProvided,
  /** Asks the host to log its user in. */
  lumagatelogin: notProvided,
  /** Called when the server has sent the id of the character. */
  KVDLogin: notProvided,
  // Each of these receives every new level of a character.
  lumagateuploadrole: notProvided,
  OxvendRoleUpate: notProvided,
  OxvendH5RoleUpate: notProvided,
  // Each of these opens a payment.
  lumagatepay: notProvided,
  OxvendPay: notProvided,
  OxvendH5Pay: notProvided,
  callpayforzz: notProvided,
  // These two ask for the list of what the player can buy.
  callpaylistforzz: notProvided,
  requestpaylist: notProvided,
  /** Kept for its name: nothing calls it. */
  checkNative: notProvided,
  /** Whether each report of a level lowers `Config.g_RoleLevelUp`, the number of level-ups to report. */
  isWebForQZQ: () => false,
  /** Orders for the application around the page. */
  sendtonative: notProvided,
};

/** Functions that some hosts call. They do nothing, but the call must not fail. */
const IGNORED_HOST_CALLS =
  'OtherFunction appcallexitgame callAppGetIMEI getAppIMEI onGeneratePNG onScreenShot lumagateinit oncallLocalPhoto getpaylist callScript changescreen sdkForQZQ getinfoforsdk callversion callactiveforks audioDisconnect OxvendLogin OxvendCheckAge OxvendH5Init register tskRegister tskLogin tskPayData h5PodCheck h5PodRegister sendHttp loginCheckWJP payGameH5WJP userAgentH5 refreshMap scToken scLogin updateToken returnFromBackground';

/** The functions that a host calls or replaces through the page's `external_window`. */
export const external = {
  ...Object.fromEntries(IGNORED_HOST_CALLS.split(' ').map((name) => [name, notProvided])),
  ...gameHooks,
  setgametype: notProvided,

  init() {
    Config.g_external = external;
    Object.assign(globalThis, { external_window: external });
  },

  /** Detects a host, in spite of its name. While that host is in the background, the game is muted and hidden. */
  getisSimulator() {
    if (globalThis.location?.href.includes('GameSdk=1')) GameSdk.game_SDK_H5 = true;
    if (Config.cur_use_app) external.sendtonative('isSimulator', 'mr');
    else if (GameSdk.init()) {
      GameSdk.onResume(setStageVolumeAndShow);
      GameSdk.onPause(setStageVolumeAndHide);
    }
  },

  /** Receives the host's login, in spite of its name. If it comes too late, no other gate may receive the login. */
  showAlert(result: string) {
    if (sendmessage.gateKey !== 'login_gate') return;
    const text = unwrapUserId(result);
    const [, token] = text.split(TOKEN_MARK);
    if (token !== undefined) {
      send(sendLoginToken(token));
      return;
    }
    send(WECHATANDQQ(text));
    Config.g_native_code = text;
  },

  /** Called by the host with its release channel, which is part of orders for crystals. */
  setChannel(channel: string) {
    if (!channel) console.log('setChannel msg is empty');
    Config.g_kxnChannelValue = channel;
  },

  /** Called when the player has entered the voice room that he chose. */
  enterroomsuccess() {
    EventMgr.raiseEvent('VOICE_EVENT', 'onenterroomsuccess');
  },

  /** Receives the address of a photo that the player has chosen for the chat. */
  onGetPhotoURL(address: string) {
    if (address) EventMgr.raiseEvent('onGetPhotoURL', [address]);
  },

  /** Reports the level of a character to the host. */
  upLoadRoleInfoInRumok(role: RoleInfo) {
    GameSdk.uploadRoleInfo(createRoleReport(role));
  },

  /** Opens the payment of the host. */
  openPayInRuMok(purchase: Purchase) {
    if (Config.cur_game_type === LOGIN_TYPE.host) GameSdk.openPay(createPaymentOrder(purchase));
  },
};
