import { appEvents } from '../../engine/device/app-events';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { platform } from '../native/platform';
import { external } from './external';
import { createPaymentOrder, createRoleReport, hostGender, type Purchase, type RoleInfo } from './reports';

const NO_DATA_TEXT = '未获取到数据';

/**
 * Calls the application around a native build; in a browser nothing is called. Android finds a method by its name and
 * its signature, such as "()V".
 */
function sendMsgToNative(method: string, text = '') {
  const { native } = platform;
  if (!native || (native.system !== 'ios' && native.system !== 'android')) return undefined;
  const isIos = native.system === 'ios';
  const className = isIos ? 'AppBridge' : 'com/kv/tplay/AppBridge';
  const callMethod = (name: string, signature: string, ...texts: string[]) =>
    native.callHost(className, name, isIos ? '' : signature, ...texts);
  if (method === 'getBattery' || method === 'getSignal')
    return callMethod(method, '()Ljava/lang/String;') || NO_DATA_TEXT;
  if (text) return callMethod(isIos ? `${method}:` : method, '(Ljava/lang/String;)V', text);
  return callMethod(method, '()V');
}

/** Speaks with the application around a native build, in both directions. */
export const NativeMsgHandle = {
  /** Continues the start when the game's address is known. The launch scene sets this function. */
  gameInit: () => {},

  requestUrl: () => void sendMsgToNative('requestUrl'),
  loadingComplete: () => void sendMsgToNative('loadingComplete'),
  appLogin: (text: string) => void sendMsgToNative('appLogin', text),
  uploadRoleInfo: (role: RoleInfo) =>
    void sendMsgToNative('uploadRoleInfo', createRoleReport({ ...role, gender: Number(hostGender(role.gender)) })),
  openPay: (purchase: Purchase) => void sendMsgToNative('openPay', createPaymentOrder(purchase)),
  gotopay: (order: string) => void sendMsgToNative('gotopay', order),
  refreshGame: () => void sendMsgToNative('refreshGame'),
  exitGame: () => void sendMsgToNative('exitGame'),
  getBattery: () => sendMsgToNative('getBattery') ?? '0',
  getSignal: () => sendMsgToNative('getSignal') ?? '0',

  // ---- called by the host

  /** Receives the address of the game's files, and continues the start. */
  gameUrl(address: string) {
    if (!address) return;
    const page = address.includes('index.html') ? 'index.html' : 'indexapp.html';
    resourcesMgr.httpUrl = address.replace(page, '');
    NativeMsgHandle.gameInit();
  },
  callLogin: (text: string) => external.showAlert(text),
  reload() {
    if (!platform.native) return;
    appEvents.emit('restart');
    platform.native.restart();
  },
  exit: () => platform.native?.end(),
  thirdSdkType: (type: string) => console.log('thirdSdkType', type),
};
