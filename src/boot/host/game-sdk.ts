import { isFromParent, postToParent } from './parent-page';
import { hostGender } from './reports';

type Answer = (value: string) => void;

/** Global variables that hosts define on the page. */
interface HostPage {
  /** Android: an object whose methods take one value. */
  $App?: Record<string, ((value?: string | number) => unknown) | undefined>;
  /** iOS: one handler for each call. */
  webkit?: { messageHandlers?: Record<string, { postMessage(value: string | number): void } | undefined> };
  game_view_pause?: boolean;
}
const page = globalThis as HostPage;

const asText = (value: unknown) => (typeof value === 'string' ? value : (JSON.stringify(value) ?? ''));

/** Speaks with the application or page that shows the game's own page. Without one every call goes nowhere. */
class HostSdk {
  game_SDK_android = false;
  game_sdk_ios = false;
  /** The game runs in a parent page. */
  game_SDK_H5 = false;
  /** Callbacks that wait for the host, by the name of the function that it calls. A new one replaces the old one. */
  private readonly waiting = new Map<string, Answer>();

  /** True when there is a host. */
  init() {
    this.game_SDK_android = Boolean(page.$App);
    this.game_sdk_ios = !this.game_SDK_android && Boolean(page.webkit?.messageHandlers?.['appLogin']);
    return this.isThere;
  }

  get isThere() {
    return this.game_SDK_android || this.game_sdk_ios || this.game_SDK_H5;
  }

  // These two are called on every host that has them, whatever `init` has found.
  sendVersion(text: string) {
    this.callHost('sendVersion', text);
  }
  intoLoginScene() {
    this.callHost('intoLoginScene', '');
  }

  login(done: Answer) {
    this.waiting.set('receiveUserInfo', done);
    this.call('appLogin', '', { operation: 'login' });
  }
  loginBtnShow(done: () => void) {
    this.waiting.set('receiveLoginBtnShow', done);
  }
  isSimulator(done: Answer) {
    this.waiting.set('receiveIsSimulator', done);
    this.call('isSimulator', '', { operation: 'isSimulator' });
  }
  openPay(order: string) {
    this.call('openPay', order, { operation: 'openPay', orderInfo: order });
  }
  uploadRoleInfo(report: string) {
    const news = JSON.parse(report);
    const text = JSON.stringify({ ...news, sex: hostGender(news.sex) });
    this.call('uploadRoleInfo', text, { operation: 'uploadRoleInfo', roleParam: text });
  }
  loadingComplete() {
    this.call('loadingComplete', '');
  }
  /** 1 when the wallet's information opens, 0 when it closes. */
  openDeal(kind: number) {
    this.call('openDeal', kind);
  }
  onResume(run: () => void) {
    this.waiting.set('receiveOnResume', run);
  }
  onPause(run: () => void) {
    this.waiting.set('receiveOnPause', run);
  }
  getPlatformType(done: Answer) {
    this.waiting.set('receivePlatform', done);
    this.call('getPlatformType', '');
  }
  realName(done: Answer) {
    this.waiting.set('receiveRealName', done);
    this.call('realName', '');
  }
  bindPhone(done: Answer) {
    this.waiting.set('receivePhoneInfo', done);
    this.call('bindPhone', '');
  }
  exit() {
    this.call('exit');
  }
  exitLogin() {
    this.call('exitLogin');
  }
  onUserInfoError() {
    this.call('onUserInfoError', '');
  }

  /** Defines the functions that a host calls on the page. `announced` receives the kind of host and its channel. */
  install(announced: { setgametype(type: unknown): void; setChannel(channel: string): void }) {
    const passTo = (name: string) => (value?: unknown) => this.waiting.get(name)?.(asText(value ?? ''));
    const functions = {
      receiveUserInfo: passTo('receiveUserInfo'),
      receiveLoginBtnShow: passTo('receiveLoginBtnShow'),
      receiveIsSimulator: passTo('receiveIsSimulator'),
      receivePlatform: passTo('receivePlatform'),
      receiveRealName: passTo('receiveRealName'),
      receivePhoneInfo: passTo('receivePhoneInfo'),
      receiveOnPause: () => {
        if (page.game_view_pause) return;
        page.game_view_pause = true;
        this.waiting.get('receiveOnPause')?.('');
      },
      receiveOnResume: () => {
        if (!page.game_view_pause) return;
        page.game_view_pause = false;
        this.waiting.get('receiveOnResume')?.('');
      },
      receiveGameSdkType: (type: unknown) => announced.setgametype(type),
      receiveGameChannel: (channel: unknown) => announced.setChannel(asText(channel ?? '')),
    };
    Object.assign(globalThis, functions, { GameSdk: this, game_view_pause: false });
    globalThis.addEventListener?.('message', (event) => this.onGameSDKMessage(event));
  }

  onGameSDKMessage(event: Pick<MessageEvent, 'source' | 'origin' | 'data'>) {
    const { data: message } = event;
    if (!isFromParent(event) || typeof message !== 'object' || message === null) return;
    const { operation, data } = message;
    if (operation !== 'receiveGameSdkType' && operation !== 'receiveUserInfo') return;
    const run: unknown = Reflect.get(globalThis, operation);
    if (typeof run === 'function') run(data);
  }

  /** Calls only the kind of host that was found. */
  private call(method: string, value?: string | number, toParent?: { operation: string; [member: string]: string }) {
    if (this.game_SDK_android || this.game_sdk_ios) this.callHost(method, value);
    else if (this.game_SDK_H5 && toParent) postToParent(toParent);
  }

  private callHost(method: string, value?: string | number) {
    const { $App, webkit } = page;
    if ($App?.[method]) {
      if (value === undefined) $App[method]?.();
      else $App[method]?.(value);
    } else webkit?.messageHandlers?.[method]?.postMessage(value ?? '');
  }
}

export const GameSdk = new HostSdk();
