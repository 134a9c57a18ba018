import { isFromParent, postToParent } from './parent-page';
import { hostGender } from './reports';

type HostCallback = (value: string) => void;

/** Global variables that hosts define on the page. */
interface HostPage {
  /** Android: an object whose methods take one value. */
  $App?: Record<string, ((value?: string | number) => unknown) | undefined>;
  /** iOS: one handler for each call. */
  webkit?: { messageHandlers?: Record<string, { postMessage(value: string | number): void } | undefined> };
  game_view_pause?: boolean;
}
const hostPage = globalThis as HostPage;

const toText = (value: unknown) => (typeof value === 'string' ? value : (JSON.stringify(value) ?? ''));

/** Speaks with the application or page that shows the game's own page. Without one every call goes nowhere. */
class HostSdk {
  game_SDK_android = false;
  game_sdk_ios = false;
  /** The game runs in a parent page. */
  game_SDK_H5 = false;
  /** Callbacks that wait for the host, by the name of the function that it calls. A new one replaces the old one. */
  private readonly callbacks = new Map<string, HostCallback>();

  /** Finds out what kind of host shows the game. False if there is none. */
  init() {
    this.game_SDK_android = Boolean(hostPage.$App);
    this.game_sdk_ios = !this.game_SDK_android && Boolean(hostPage.webkit?.messageHandlers?.['appLogin']);
    return this.hasHost;
  }

  get hasHost() {
    return this.game_SDK_android || this.game_sdk_ios || this.game_SDK_H5;
  }

  /** Tells the phone app the client's version, even if `init` has found no host. */
  sendVersion(text: string) {
    this.callApp('sendVersion', text);
  }
  /** Tells the phone app that the login screen is shown, even if `init` has found no host. */
  intoLoginScene() {
    this.callApp('intoLoginScene', '');
  }

  /** Asks the host to log its user in. His id or a login token goes to `done`. */
  login(done: HostCallback) {
    this.callbacks.set('receiveUserInfo', done);
    this.callHost('appLogin', '', { operation: 'login' });
  }
  /** `done` is called when the host wants the player to choose a server once more. */
  loginBtnShow(done: () => void) {
    this.callbacks.set('receiveLoginBtnShow', done);
  }
  /** Tells the host that the game has loaded, by asking whether the device is simulated. The answer is only logged. */
  isSimulator(done: HostCallback) {
    this.callbacks.set('receiveIsSimulator', done);
    this.callHost('isSimulator', '', { operation: 'isSimulator' });
  }
  openPay(order: string) {
    this.callHost('openPay', order, { operation: 'openPay', orderInfo: order });
  }
  /** Sends the host a report about a character: an application gets it as a value, an embedding page as `roleParam`. */
  uploadRoleInfo(report: string) {
    const role = JSON.parse(report);
    const text = JSON.stringify({ ...role, sex: hostGender(role.sex) });
    this.callHost('uploadRoleInfo', text, { operation: 'uploadRoleInfo', roleParam: text });
  }
  loadingComplete() {
    this.callHost('loadingComplete', '');
  }
  /** Tells the host that the player's wallet opens (1) or closes (0). */
  openDeal(kind: number) {
    this.callHost('openDeal', kind);
  }
  onResume(run: () => void) {
    this.callbacks.set('receiveOnResume', run);
  }
  onPause(run: () => void) {
    this.callbacks.set('receiveOnPause', run);
  }
  /** Asks the host for its kind of platform. The answer goes to `done`. */
  getPlatformType(done: HostCallback) {
    this.callbacks.set('receivePlatform', done);
    this.callHost('getPlatformType', '');
  }
  /** Asks the host to check the player's real name. The answer goes to `done`. */
  realName(done: HostCallback) {
    this.callbacks.set('receiveRealName', done);
    this.callHost('realName', '');
  }
  /** Asks the host to connect a phone number with the player's account. The answer goes to `done`. */
  bindPhone(done: HostCallback) {
    this.callbacks.set('receivePhoneInfo', done);
    this.callHost('bindPhone', '');
  }
  exit() {
    this.callHost('exit');
  }
  /** Logs the player out at the host. */
  exitLogin() {
    this.callHost('exitLogin');
  }
  /** Tells the host that its user could not be logged in. */
  onUserInfoError() {
    this.callHost('onUserInfoError', '');
  }

  /** Defines the functions that a host calls on the page. `receiver` gets the kind of host and its channel. */
  install(receiver: { setgametype(type: unknown): void; setChannel(channel: string): void }) {
    const forwardTo = (name: string) => (value?: unknown) => this.callbacks.get(name)?.(toText(value ?? ''));
    const hostFunctions = {
      receiveUserInfo: forwardTo('receiveUserInfo'),
      receiveLoginBtnShow: forwardTo('receiveLoginBtnShow'),
      receiveIsSimulator: forwardTo('receiveIsSimulator'),
      receivePlatform: forwardTo('receivePlatform'),
      receiveRealName: forwardTo('receiveRealName'),
      receivePhoneInfo: forwardTo('receivePhoneInfo'),
      receiveOnPause: () => {
        if (hostPage.game_view_pause) return;
        hostPage.game_view_pause = true;
        this.callbacks.get('receiveOnPause')?.('');
      },
      receiveOnResume: () => {
        if (!hostPage.game_view_pause) return;
        hostPage.game_view_pause = false;
        this.callbacks.get('receiveOnResume')?.('');
      },
      receiveGameSdkType: (type: unknown) => receiver.setgametype(type),
      receiveGameChannel: (channel: unknown) => receiver.setChannel(toText(channel ?? '')),
    };
    Object.assign(globalThis, hostFunctions, { GameSdk: this, game_view_pause: false });
    globalThis.addEventListener?.('message', (event) => this.onGameSDKMessage(event));
  }

  /** Handles a message of the page around the game like a call of an application. */
  onGameSDKMessage(event: Pick<MessageEvent, 'source' | 'origin' | 'data'>) {
    const { data: message } = event;
    if (!isFromParent(event) || typeof message !== 'object' || message === null) return;
    const { operation, data } = message;
    if (operation !== 'receiveGameSdkType' && operation !== 'receiveUserInfo') return;
    const hostFunction: unknown = Reflect.get(globalThis, operation);
    if (typeof hostFunction === 'function') hostFunction(data);
  }

  /** Calls the application, or else posts `parentMessage` to the page around the game. Only if there is such a host. */
  private callHost(
    method: string,
    value?: string | number,
    parentMessage?: { operation: string; [member: string]: string },
  ) {
    if (this.game_SDK_android || this.game_sdk_ios) this.callApp(method, value);
    else if (this.game_SDK_H5 && parentMessage) postToParent(parentMessage);
  }

  /** Calls a function of the phone application around the game, on Android or on iOS. */
  private callApp(method: string, value?: string | number) {
    const { $App, webkit } = hostPage;
    if ($App?.[method]) {
      if (value === undefined) $App[method]?.();
      else $App[method]?.(value);
    } else webkit?.messageHandlers?.[method]?.postMessage(value ?? '');
  }
}

export const GameSdk = new HostSdk();
