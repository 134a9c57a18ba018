import { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { onShowTip } from '../../ui/alert';
import { setWord } from '../../ui/kit/index';
import { accountLayout } from './account.layout';
import { type Outcome, sendHttp, textIn } from './service';
import { walletSettings } from './settings';

const PHONE = 11;
/** Seconds until another code can be asked for. */
const PAUSE = 60;
const SIGN_IN_OR_UP = 'AppSignInSignUp';
/** Requests with an `action` have no path of their own. */
const NO_PATH = '';
const NO_PHONE = '手机号码不能为空！';
const NO_CODE = '验证码不能为空！';
const NO_PASSWORD = '密码不能为空！';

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

  private show(form: Node | null) {
    this.node.toFront();
    for (const one of [this.bg_bind, this.bg_login, this.bg_cell, this.bg_register]) one.active = one === form;
  }
  askToLogin() {
    this.show(this.bg_bind);
  }
  bindAccount() {
    this.show(this.bg_cell);
  }
  usePassword() {
    this.show(this.bg_login);
  }
  openRegister() {
    this.show(this.bg_register);
  }
  closePopup() {
    this.show(null);
  }

  reLogin() {
    this.isLogin = false;
    this.token = '';
    this.phone = 0;
    this.show(this.bg_cell);
    this.onLoginChange();
  }

  /** Shows why the service refuses a request. If the login has expired, the player must log in again. */
  tellRefusal(text: string) {
    onShowTip(text, 1, () => text.includes('登录失败') && this.reLogin());
  }

  /** Sends a request to the wallet service. The callbacks run only if the window still exists. */
  ask(path: string, body: Parameters<typeof sendHttp>[1], outcome: Outcome, token = '') {
    const outcomeHere: Outcome = {
      done: (reply) => {
        if (this.node.isValid) outcome.done?.(reply);
      },
      refused: (reply) => {
        if (this.node.isValid) outcome.refused?.(reply);
      },
      lost: () => {
        if (this.node.isValid) outcome.lost?.();
      },
    };
    sendHttp(path, body, outcomeHere, token);
  }

  // ---- codes

  codeToLogin(button: Node) {
    this.getCheckCode(button, this.cellPhone.text);
  }
  codeToRegister(button: Node) {
    this.getCheckCode(button, this.registerPhone.text);
  }

  private getCheckCode(button: Node, phone: string) {
    if (!phone) return onShowTip(NO_PHONE);
    if (phone.length !== PHONE) return onShowTip('手机号码格式错误！');
    this.ask(
      '/api/user/v1.0/smsCode',
      { sign: walletSettings.sign, phone },
      {
        done: () => onShowTip('验证码发送成功！'),
        refused: (reply) => onShowTip(textIn(reply, 'message')),
        lost: () => onShowTip('验证码发送失败！'),
      },
    );
    this.countDown(button);
  }

  private countDown(node: Node) {
    const button = node.need(Button);
    button.interactable = false;
    let secondsLeft = PAUSE;
    const tick = () => {
      secondsLeft--;
      setWord(node, secondsLeft > 0 ? `重新获取(${secondsLeft})` : '获取验证码');
      if (secondsLeft === 0) button.interactable = true;
    };
    this.schedule(tick, 1, PAUSE - 1);
  }

  // ---- registration and login

  sendRegister() {
    const mobile = this.registerPhone.text;
    const msgcode = this.registerCode.text;
    const passWord = this.registerPassword.text;
    if (!mobile) return onShowTip(NO_PHONE);
    if (!msgcode) return onShowTip(NO_CODE);
    if (!passWord) return onShowTip(NO_PASSWORD);
    const inviterNum = this.registerInviter.text;
    this.ask(
      NO_PATH,
      { action: SIGN_IN_OR_UP, object: { ...walletSettings.place, mobile, inviterNum, passWord, msgcode } },
      {
        done: (reply) => {
          this.token = textIn(reply, 'result', 'token');
          onShowTip('注册成功！');
        },
        refused: (reply) => this.tellRefusal(textIn(reply, 'msg')),
        lost: () => onShowTip('注册失败！'),
      },
    );
  }

  sendCellLogin() {
    const phone = this.cellPhone.text;
    const code = this.cellCode.text;
    if (!phone) return onShowTip(NO_PHONE);
    if (!code) return onShowTip(NO_CODE);
    this.ask(
      '/api/user/v1.0/newLogin',
      { phone, code },
      {
        done: (reply) => this.loggedIn(phone, textIn(reply, 'data', 'token')),
        refused: () => onShowTip('登录失败！'),
        lost: () => onShowTip('连接失败！'),
      },
    );
  }

  sendLogin() {
    const mobile = this.loginName.text;
    const passWord = this.loginPassword.text;
    if (!mobile) return onShowTip(NO_PHONE);
    if (!passWord) return onShowTip(NO_PASSWORD);
    this.ask(
      NO_PATH,
      { action: SIGN_IN_OR_UP, object: { mobile, passWord } },
      {
        done: (reply) => this.loggedIn(mobile, textIn(reply, 'result', 'token')),
        refused: (reply) => this.tellRefusal(textIn(reply, 'msg')),
        lost: () => onShowTip('连接失败！'),
      },
    );
  }

  private loggedIn(phone: string, token: string) {
    this.isLogin = true;
    this.token = token;
    this.phone = Number.parseInt(phone, 10) || 0;
    onShowTip('登录成功！');
    this.show(null);
    this.onLoginChange();
  }
}

export const walletAccount = prefab('prefab/crystal/WalletAccount', accountLayout, WalletAccount);
