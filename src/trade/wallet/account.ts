import { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { ALERT_TYPE, onShowTip } from '../../ui/alert';
import { setLabelText } from '../../ui/kit/index';
import { accountLayout } from './account.layout';
import { type ReplyCallbacks, readText, sendHttp } from './service';
import { walletSettings } from './settings';

const PHONE_LENGTH = 11;
/** Seconds until another verification code can be requested. */
const CODE_PAUSE_SECONDS = 60;
const SIGN_IN_OR_UP_ACTION = 'AppSignInSignUp';
/** Requests with an `action` have no path of their own. */
const NO_PATH = '';
const PHONE_REQUIRED = '手机号码不能为空！';
const CODE_REQUIRED = '验证码不能为空！';
const PASSWORD_REQUIRED = '密码不能为空！';

/** The player's account at the wallet service, and the forms to register and to log in. */
export class WalletAccount extends Component {
  declare readonly bg_bind: Node;
  declare readonly bg_login: Node;
  declare readonly bg_cell: Node;
  declare readonly bg_register: Node;
  declare readonly loginName: EditBox;
  declare readonly loginPassword: EditBox;
  declare readonly cellPhone: EditBox;
  declare readonly cellCode: EditBox;
  declare readonly registerPhone: EditBox;
  declare readonly registerCode: EditBox;
  declare readonly registerPassword: EditBox;
  declare readonly registerInviter: EditBox;
  isLogin = false;
  token = '';
  phone = 0;
  /** Called when the player has logged in, or must log in again. */
  onLoginChange = () => {};

  // ---- forms

  /** Opens one of the forms to log in or to register at the wallet service, and closes the others. */
  private showForm(form: Node | null) {
    this.node.bringToFront();
    for (const popup of [this.bg_bind, this.bg_login, this.bg_cell, this.bg_register]) popup.active = popup === form;
  }
  /** Tells the player that he must first log in to his wallet. */
  promptLogin() {
    this.showForm(this.bg_bind);
  }
  /** Opens the form to log in to the wallet with a code from a text message. */
  bindAccount() {
    this.showForm(this.bg_cell);
  }
  /** Opens the form to log in to the wallet with a password. */
  usePassword() {
    this.showForm(this.bg_login);
  }
  openRegister() {
    this.showForm(this.bg_register);
  }
  closePopup() {
    this.showForm(null);
  }

  /** Forgets the login to the wallet, and opens the form to log in again. */
  reLogin() {
    this.isLogin = false;
    this.token = '';
    this.phone = 0;
    this.showForm(this.bg_cell);
    this.onLoginChange();
  }

  /** Shows why the wallet service refuses a request. If the login has expired, the player must log in again. */
  showRefusal(reason: string) {
    onShowTip(reason, ALERT_TYPE.NOTICE, () => reason.includes('登录失败') && this.reLogin());
  }

  /** Sends a request to the wallet service. The callbacks run only if the window still exists. */
  sendRequest(path: string, body: Parameters<typeof sendHttp>[1], callbacks: ReplyCallbacks, token = '') {
    const guardedCallbacks: ReplyCallbacks = {
      onSuccess: (reply) => {
        if (this.node.isValid) callbacks.onSuccess?.(reply);
      },
      onRefused: (reply) => {
        if (this.node.isValid) callbacks.onRefused?.(reply);
      },
      onNoAnswer: () => {
        if (this.node.isValid) callbacks.onNoAnswer?.();
      },
    };
    sendHttp(path, body, guardedCallbacks, token);
  }

  // ---- verification codes

  requestLoginCode(button: Node) {
    this.getCheckCode(button, this.cellPhone.text);
  }
  requestRegisterCode(button: Node) {
    this.getCheckCode(button, this.registerPhone.text);
  }

  /** Requests a text message with a verification code, which the wallet service needs for a login or a registration. */
  private getCheckCode(button: Node, phone: string) {
    if (!phone) return onShowTip(PHONE_REQUIRED);
    if (phone.length !== PHONE_LENGTH) return onShowTip('手机号码格式错误！');
    this.sendRequest(
      '/api/user/v1.0/smsCode',
      { sign: walletSettings.sign, phone },
      {
        onSuccess: () => onShowTip('验证码发送成功！'),
        onRefused: (reply) => onShowTip(readText(reply, 'message')),
        onNoAnswer: () => onShowTip('验证码发送失败！'),
      },
    );
    this.countDown(button);
  }

  /** Blocks the button until another code can be requested, and shows the remaining seconds on it. */
  private countDown(node: Node) {
    const button = node.ensureComponent(Button);
    button.interactable = false;
    let remainingSeconds = CODE_PAUSE_SECONDS;
    const tick = () => {
      remainingSeconds--;
      setLabelText(node, remainingSeconds > 0 ? `重新获取(${remainingSeconds})` : '获取验证码');
      if (remainingSeconds === 0) button.interactable = true;
    };
    this.schedule(tick, 1, CODE_PAUSE_SECONDS - 1);
  }

  // ---- registration and login

  /** Registers the player at the wallet service. */
  sendRegister() {
    const mobile = this.registerPhone.text;
    const msgcode = this.registerCode.text;
    const passWord = this.registerPassword.text;
    if (!mobile) return onShowTip(PHONE_REQUIRED);
    if (!msgcode) return onShowTip(CODE_REQUIRED);
    if (!passWord) return onShowTip(PASSWORD_REQUIRED);
    const inviterNum = this.registerInviter.text;
    this.sendRequest(
      NO_PATH,
      { action: SIGN_IN_OR_UP_ACTION, object: { ...walletSettings.place, mobile, inviterNum, passWord, msgcode } },
      {
        onSuccess: (reply) => {
          this.token = readText(reply, 'result', 'token');
          onShowTip('注册成功！');
        },
        onRefused: (reply) => this.showRefusal(readText(reply, 'msg')),
        onNoAnswer: () => onShowTip('注册失败！'),
      },
    );
  }

  /** Logs in to the wallet with a code from a text message. */
  sendCellLogin() {
    const phone = this.cellPhone.text;
    const code = this.cellCode.text;
    if (!phone) return onShowTip(PHONE_REQUIRED);
    if (!code) return onShowTip(CODE_REQUIRED);
    this.sendRequest(
      '/api/user/v1.0/newLogin',
      { phone, code },
      {
        onSuccess: (reply) => this.onLoggedIn(phone, readText(reply, 'data', 'token')),
        onRefused: () => onShowTip('登录失败！'),
        onNoAnswer: () => onShowTip('连接失败！'),
      },
    );
  }

  /** Logs in to the wallet with a password. */
  sendLogin() {
    const mobile = this.loginName.text;
    const passWord = this.loginPassword.text;
    if (!mobile) return onShowTip(PHONE_REQUIRED);
    if (!passWord) return onShowTip(PASSWORD_REQUIRED);
    this.sendRequest(
      NO_PATH,
      { action: SIGN_IN_OR_UP_ACTION, object: { mobile, passWord } },
      {
        onSuccess: (reply) => this.onLoggedIn(mobile, readText(reply, 'result', 'token')),
        onRefused: (reply) => this.showRefusal(readText(reply, 'msg')),
        onNoAnswer: () => onShowTip('连接失败！'),
      },
    );
  }

  private onLoggedIn(phone: string, token: string) {
    this.isLogin = true;
    this.token = token;
    this.phone = Number.parseInt(phone, 10) || 0;
    onShowTip('登录成功！');
    this.showForm(null);
    this.onLoginChange();
  }
}

export const walletAccount = prefab('prefab/crystal/WalletAccount', accountLayout, WalletAccount);
