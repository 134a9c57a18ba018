import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { GameConfigWeb } from '../../defs/state/server-config.types';
import type { EditBox } from '../../engine/controls/edit-box';
import { pageStorage, storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { socketUrl } from '../../net/gate';
import { netHost, tellAndRestart } from '../../net/host';
import { keepLoginAnswer, STILL_LOGGED_IN } from '../../net/login-answer';
import { loginSocket } from '../../net/login-gate';
import type { Message } from '../../net/message';
import { sendLogin, sendLoginToken, sendreqserver, sendSelectServer } from '../../net/requests';
import { send } from '../../net/send';
import { GATE_NOTICE } from '../../net/text-gate';
import { loadPicture } from '../../res/loading/pictures';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { audioManager } from '../../res/sound/audio-manager';
import { onShowTip } from '../../ui/alert';
import { GateScreen } from '../gate-screen';
import { external } from '../host/external';
import { GameSdk } from '../host/game-sdk';
import { hostLogin, isHostLogin } from '../host/host-login';
import { LOGIN_TYPE } from '../host/login-type';
import { Notice } from '../notice/notice';
import { noticeLayout } from '../notice/notice.layout';
import { altPreLoad } from '../preload/preload-pictures';
import { requestGameConfigWEB } from '../server-data';
import { useAlternate } from '../server-kind';
import { whiteListCheck } from '../server-list';
import { skinPictures } from '../skin-pictures';
import { AreaList, areaList } from './area-list';
import { type ChannelArea, readAreas } from './channel-areas';
import { openTheDoor } from './door';
import { loginLayout } from './login.layout';
import { loginServerLayout } from './login-server.layout';
import { passwordNotice, registerNotice } from './refusals';
import { forgetUnfinished, RegisterForm, registerForm } from './register-form';
import { registerFormLayout } from './register-form.layout';
import { type NewAccount, quickAccount, registerRequest } from './registration';
import { ServerBar, serverBar } from './server-bar';
import { serverBarLayout } from './server-bar.layout';

/** Login types for which a single area is entered without asking the player. */
const CHANNEL_TYPES = new Set([1, 2, 3, 4, 7]);

/** Stands before a login token, which is the last part of the page's address. */
const TOKEN = 'token=';

/** The login view: from the choice of a server to the door of role select. */
export class LoginScene extends GateScreen {
  declare readonly servers: Node;
  declare readonly txt_tip: Label;
  declare readonly imageLogin: Node;
  declare readonly tex_name: EditBox;
  declare readonly tex_psw: EditBox;
  declare readonly img_register: Node;
  declare readonly register_name: Label;
  declare readonly register_psw: Label;
  declare readonly agreed: Node;
  declare readonly papers: Node;
  declare readonly agreement_bg: Node;
  declare readonly agreement_content: Label;
  declare readonly notice: Node;
  declare readonly openDoor: Node;

  noticeListData: unknown;
  /** The login gate has not been asked for its servers yet. */
  private reqservering = true;
  /** The server configuration that was applied last. */
  private currAreaCell: GameConfigWeb | null = null;
  private readonly form = registerForm.make().need(RegisterForm);
  /** New accounts that the login gate has yet to answer for, in their order. */
  private readonly requested: NewAccount[] = [];
  private readonly areas = areaList.make();
  private bar: ServerBar | null = null;
  private isNoticeComing = false;

  protected override onLoad() {
    Config.isClickStart = false;
    this.bar = this.servers.addChild(serverBar.make()).get(ServerBar);
    if (this.bar) this.bar.started = (url) => this.onStartSelect(url);
    this.form.submitted = (account) => this.register(account);
    this.node.addChild(this.form.node, this.papers.siblingIndex);
    this.node.addChild(this.areas, this.papers.siblingIndex);
    const list = this.areas.get(AreaList);
    if (list) list.chosen = (area) => this.loginTo(area, { isChosen: true });
    this.listen('ENTER_GAME_FUNCTION', (configuration) => this.evtMgrEnterGameHandle(configuration));
    if (Config.quorlAPP) GameSdk.intoLoginScene();
  }

  protected override update() {
    resourcesMgr.update();
  }

  protected override onDestroy() {
    // Pictures that only the list of areas shows are not released.
    const pictures = [loginLayout, serverBarLayout, registerFormLayout, loginServerLayout].flatMap(skinPictures);
    resourcesMgr.resClean([
      ...pictures,
      'public/area_red.png',
      'public/area_blue.png',
      audioManager.fullPath(Config.S_SELECTROLE),
    ]);
  }

  /** The server configuration is in place. */
  initConfig() {
    return this.bar?.initConfig();
  }

  // ---- the way to the login gate

  /** `url` leads to a server configuration that has yet to be fetched. */
  private onStartSelect(url: string | undefined) {
    netHost.showBusyIndicator();
    Config.isClickStart = true;
    if (url) requestGameConfigWEB(url);
    else this.createLoginSocket();
  }

  evtMgrEnterGameHandle(configuration: GameConfigWeb) {
    this.currAreaCell = configuration;
    this.showServers(true);
    this.createLoginSocket();
  }

  /** Connects to the chosen server. Before the start button was pressed, the choice is only remembered. */
  createLoginSocket() {
    if (!Config.isClickStart) return;
    const { GAME_IP, GAME_PORT } = Config;
    if (!socketUrl(GAME_IP, GAME_PORT)) {
      netHost.hideBusyIndicator();
      if (GAME_IP) tellAndRestart(GATE_NOTICE.failed);
      else onShowTip('请选择区服');
      return;
    }
    // The login gate sends its first message only once, so a connection left over from a failed login is closed.
    loginSocket.activeClose(() => {
      if (!this.isValid) return;
      netHost.showBusyIndicator();
      this.txt_tip.text = '正在连接服务器…';
      loginSocket.createSocket(GAME_IP, GAME_PORT);
    });
  }

  onSvrConnect() {
    if (this.reqservering) send(sendreqserver());
    this.reqservering = false;
    Config.isSocketConnected = true;
    this.showServers(false);
    this.txt_tip.node.active = false;
    this.agreed.active = false;
    netHost.hideBusyIndicator();
    const address = globalThis.location?.href ?? '';
    const tokenAt = address.indexOf(TOKEN);
    if (tokenAt >= 0) {
      Config.releaseChannel = 'pxo';
      send(sendLoginToken(address.slice(tokenAt + TOKEN.length)));
    } else this.tex_name.text = pageStorage.get('username') ?? this.tex_name.text;
  }

  private showServers(on: boolean) {
    if (this.isValid && this.bar) this.bar.img_select.active = on;
  }

  // ---- messages of the login gate

  onMsgFromSvr(message: Message) {
    switch (message.ident) {
      case SM.SERVER_VERSION:
        useAlternate(true);
        altPreLoad();
        return this.showLoginPanel();
      case SM.WEBH5VERSION:
        useAlternate(false);
        netHost.hideBusyIndicator();
        storage.set('cl_version', [message.record, message.param, message.tag].join('.'));
        if (Config.cur_game_type === LOGIN_TYPE.account) return this.showLoginPanel();
        return hostLogin({ later: (run) => this.after(500, run), showSelection: () => this.showServers(true) });
      case SM.PASSWD_FAIL:
        return this.onPasswordErrorResult(message.record);
      case SM.PASSOK_SELECTSERVER:
        if (this.whiteListHander()) this.onGetServerListResult(message.text());
        return;
      case SM.SELECTSERVER_OK:
        return this.onSelectSvrResult(message.text());
      case SM.NEWID_SUCCESS:
        return this.onRegSuccess();
      case SM.NEWID_FAIL:
        this.requested.shift();
        netHost.hideBusyIndicator();
        return onShowTip(registerNotice(message.record));
      case SM.WECHATANDQQ:
        return this.areaServerListHandlerInDRH(message.tag, message.text());
      case SM.RANDOMCODE:
        netHost.hideBusyIndicator();
        return onShowTip('服务器开启了验证，无法登陆。');
    }
  }

  private showLoginPanel() {
    this.imageLogin.active = !isHostLogin();
  }

  // ---- account login

  onNameEntered() {
    this.tex_psw.focus();
  }

  onLoginClick() {
    this.tex_psw.blur();
    const account = this.tex_name.text;
    const password = this.tex_psw.text;
    if (!account) return onShowTip('请输入用户名');
    if (!password) return onShowTip('请输入密码');
    this.logIn(account, password);
  }

  private loginTo({ arer, punching, password }: ChannelArea, { isChosen }: { isChosen: boolean }) {
    if (isChosen || Config.releaseChannel !== 'pxo') {
      Config.g_Server_Name = arer;
      Config.g_RoleAccountId = punching;
    }
    this.tex_name.text = punching;
    this.tex_psw.text = password;
    this.logIn(punching, password);
  }

  private logIn(account: string, password: string) {
    netHost.showBusyIndicator();
    // The login with a new account may fail too. The player then needs the login panel to try again.
    if (this.img_register.active) this.showLoginPanel();
    this.img_register.active = false;
    if (!Config.isSocketConnected) {
      netHost.hideBusyIndicator();
      tellAndRestart(GATE_NOTICE.closed);
      return;
    }
    Config.g_relogname = account;
    Config.g_relogpsw = password;
    send(sendLogin(account.toLowerCase(), password));
    external.LoginFunction(account, password);
  }

  private onPasswordErrorResult(code: number) {
    netHost.hideBusyIndicator();
    if (code !== STILL_LOGGED_IN || !isHostLogin()) return onShowTip(passwordNotice(code));
    onShowTip('此帐号已经登录或被异常锁定，请稍候再登录，点击【确定】重试', 1, () =>
      send(sendLogin(Config.g_relogname.toLowerCase(), Config.g_relogpsw)),
    );
  }

  private whiteListHander() {
    whiteListCheck(Config.g_relogname, this.currAreaCell?.serverName ?? Config.g_ServerName);
    if (Config.g_canLogin) return true;
    netHost.hideBusyIndicator();
    onShowTip('当前服务器维护中', 1, () => this.onClickBtnLoginCloseHandle());
    return false;
  }

  private onGetServerListResult(servers: string) {
    if (Config.g_relogname) pageStorage.set('username', Config.g_relogname);
    send(sendSelectServer(servers.split('/')[0] ?? ''));
  }

  private onSelectSvrResult(answer: string) {
    keepLoginAnswer(answer);
    this.changeToRoleScene();
  }

  private changeToRoleScene() {
    forgetUnfinished();
    this.openDoor.active = true;
    openTheDoor(this.openDoor, {
      seen: () => netHost.hideBusyIndicator(),
      opened: () => EventMgr.raiseEvent('LOGINVIEW_CHANGETO_ROLEVIEW'),
    });
  }

  onClickBtnLoginCloseHandle() {
    netHost.showBusyIndicator();
    loginSocket.activeClose(() => netHost.backToLogin());
  }

  // ---- accounts that the host brings

  /** The areas where the host's user has accounts: a single one is entered at once. */
  private areaServerListHandlerInDRH(tag: number, body: string) {
    if (!body) return onShowTip('登录失败，请重试！', 1, () => this.showServers(true));
    const areas = readAreas(body);
    const [only] = areas;
    if (areas.length === 1 && only) {
      const type = Config.cur_game_type;
      if (tag === 1 && !CHANNEL_TYPES.has(type)) return;
      if (tag !== 1 && (type === LOGIN_TYPE.oxvend || type === LOGIN_TYPE.host)) this.imageLogin.active = false;
      this.loginTo(only, { isChosen: false });
    } else if (areas.length > 1 && !Config.isAlt) this.areas.get(AreaList)?.show(areas.toSorted((a, b) => a.id - b.id));
  }

  // ---- registration

  onShowRegist() {
    this.form.node.active = true;
  }

  onQuickRegist() {
    const account = quickAccount();
    this.register_name.text = account.username;
    this.register_psw.text = account.password;
    if (this.register(account)) netHost.showBusyIndicator();
  }

  /** False if nothing was sent. A second request for the same account would be refused, as its name is taken. */
  private register(account: NewAccount) {
    const isRequested = this.requested.some(({ username }) => username === account.username);
    if (isRequested || !Config.isSocketConnected) return false;
    const isSent = send(registerRequest(account));
    if (isSent) this.requested.push(account);
    return isSent;
  }

  private onRegSuccess() {
    netHost.hideBusyIndicator();
    // The form may have changed since the request was sent, so the account is taken from the request.
    const account = this.requested.shift();
    if (account) {
      this.register_name.text = account.username;
      this.register_psw.text = account.password;
      this.form.accountCreated(account);
    }
    this.tex_name.text = this.register_name.text;
    this.tex_psw.text = this.register_psw.text;
    this.img_register.active = true;
    this.imageLogin.active = false;
  }

  // ---- notice and agreement

  /** The first call makes the window, later ones hide and show it. */
  onShowNotice() {
    if (Config.g_backToRole) return;
    this.onCloseAgreement();
    const shown = this.notice.all(Notice)[0];
    if (shown) {
      shown.node.active = !shown.node.active;
      if (shown.node.active) shown.updateView(this.noticeListData);
      return;
    }
    if (this.isNoticeComing) return;
    this.isNoticeComing = true;
    resourcesMgr.handleLoad('prefab/loginScene/Notice.prefab', (found) => {
      // Without its background, the text of the notice would lie on the picture of the login view.
      loadPicture(noticeLayout.image, () => {
        this.isNoticeComing = false;
        if (found && this.isValid) this.notice.addChild(found.make()).get(Notice)?.updateView(this.noticeListData);
      });
    });
  }

  onShowAgreement() {
    this.agreement_bg.active = !this.agreement_bg.active;
    this.agreement_content.text = '';
    // The notice would cover the agreement.
    if (this.agreement_bg.active) for (const { node } of this.notice.all(Notice)) node.active = false;
  }

  onCloseAgreement() {
    this.agreement_bg.active = false;
  }
}

export const loginScene = prefab('prefab/loginScene/Login', loginLayout, LoginScene);
