import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { LOGIN_TYPE, RELEASE_CHANNEL } from '../../defs/login-type';
import type { GameConfigWeb } from '../../defs/state/server-config.types';
import type { EditBox } from '../../engine/controls/edit-box';
import { pageStorage, storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { socketUrl } from '../../net/gate';
import { netHost, showRestartNotice } from '../../net/host';
import { STILL_LOGGED_IN, saveLoginAnswer } from '../../net/login-answer';
import { loginSocket } from '../../net/login-gate';
import type { Message } from '../../net/message';
import { sendLogin, sendLoginToken, sendreqserver, sendSelectServer } from '../../net/requests';
import { send } from '../../net/send';
import { GATE_NOTICE } from '../../net/text-gate';
import { loadPicture } from '../../res/loading/pictures';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { audioManager } from '../../res/sound/audio-manager';
import { ALERT_TYPE, deleteAlertWin, onShowTip } from '../../ui/alert';
import { GateScreen } from '../gate-screen';
import { external } from '../host/external';
import { GameSdk } from '../host/game-sdk';
import { requestHostLogin, usesHostAccount } from '../host/host-login';
import { Notice } from '../notice/notice';
import { noticeLayout } from '../notice/notice.layout';
import { altPreLoad } from '../preload/preload-pictures';
import { requestGameConfigWEB } from '../server-data';
import { useAlternateSet } from '../server-kind';
import { whiteListCheck } from '../server-list';
import { collectLaunchPictures } from '../skin-pictures';
import { AreaList, areaList } from './area-list';
import { type ChannelArea, readAreas } from './channel-areas';
import { playDoorAnimation } from './door';
import { loginLayout } from './login.layout';
import { loginServerLayout } from './login-server.layout';
import { passwordErrorText, registerErrorText } from './refusals';
import { clearUnfinishedRegistration, RegisterForm, registerForm } from './register-form';
import { registerFormLayout } from './register-form.layout';
import { createQuickAccount, createRegisterRequest, type NewAccount } from './registration';
import { ServerBar, serverBar } from './server-bar';
import { serverBarLayout } from './server-bar.layout';

/** Login types for which a single area is entered without asking the player. */
const DIRECT_LOGIN_TYPES = new Set([1, 2, 3, 4, 7]);

/** With this tag, a single area is entered only for the login types above. */
const RESTRICTED_TAG = 1;

/** Stands before a login token, which is the last part of the page's address. */
const TOKEN_PREFIX = 'token=';

const HOST_LOGIN_DELAY_MS = 500;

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
  /** The checkbox for the agreement. */
  declare readonly agreed: Node;
  /** Holds the agreement. */
  declare readonly papers: Node;
  declare readonly agreement_bg: Node;
  declare readonly agreement_content: Label;
  declare readonly notice: Node;
  declare readonly openDoor: Node;

  noticeListData: unknown;
  /** Whether the login gate has yet to be asked for its servers. */
  private reqservering = true;
  /** The server configuration that was applied last. */
  private currAreaCell: GameConfigWeb | null = null;
  private readonly registerForm = registerForm.instantiate().ensureComponent(RegisterForm);
  /** New accounts that the login gate has yet to answer for, in their order. */
  private readonly pendingAccounts: NewAccount[] = [];
  private readonly areaListNode = areaList.instantiate();
  private serverBar: ServerBar | null = null;
  private isNoticeLoading = false;

  /** Adds the bar with the chosen server, the registration form and the list of areas to the login view. */
  protected override onLoad() {
    Config.isClickStart = false;
    this.serverBar = this.servers.addChild(serverBar.instantiate()).getComponent(ServerBar);
    if (this.serverBar) this.serverBar.onStartPressed = (url) => this.onStartSelect(url);
    this.registerForm.onSubmit = (account) => this.requestAccount(account);
    // The agreement can cover these two views.
    this.node.addChild(this.registerForm.node, this.papers.siblingIndex);
    this.node.addChild(this.areaListNode, this.papers.siblingIndex);
    const areaListView = this.areaListNode.getComponent(AreaList);
    if (areaListView) areaListView.onSelect = (area) => this.logInToArea(area, { isChosen: true });
    this.listen('ENTER_GAME_FUNCTION', (configuration) => this.evtMgrEnterGameHandle(configuration));
    if (Config.quorlAPP) GameSdk.intoLoginScene();
  }

  protected override update() {
    resourcesMgr.update();
  }

  /** The launch scene ends: releases the pictures of the login, and the music of role select. */
  protected override onDestroy() {
    const pictures = [loginLayout, serverBarLayout, registerFormLayout, loginServerLayout].flatMap(
      collectLaunchPictures,
    );
    resourcesMgr.resClean([
      ...pictures,
      'public/area_red.png',
      'public/area_blue.png',
      audioManager.fullPath(Config.S_SELECTROLE),
    ]);
  }

  /** Called when the server configuration is in place. Loads the list of servers. */
  initConfig() {
    return this.serverBar?.initConfig();
  }

  // ---- the way to the login gate

  /** Called when the start button is pressed. `url` leads to a server configuration that has yet to be fetched. */
  private onStartSelect(url: string | undefined) {
    netHost.showBusyIndicator();
    Config.isClickStart = true;
    if (url) requestGameConfigWEB(url);
    else this.createLoginSocket();
  }

  /** Called when the configuration of the chosen server was applied. */
  evtMgrEnterGameHandle(configuration: GameConfigWeb) {
    this.currAreaCell = configuration;
    this.showServerBar(true);
    this.createLoginSocket();
  }

  /** Connects to the chosen server. Before the start button was pressed, the choice is only remembered. */
  createLoginSocket() {
    if (!Config.isClickStart) return;
    const { GAME_IP, GAME_PORT } = Config;
    if (!socketUrl(GAME_IP, GAME_PORT)) {
      netHost.hideBusyIndicator();
      if (GAME_IP) showRestartNotice(GATE_NOTICE.failed);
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

  /** The connection to the login gate is open: the login form can be used. */
  onSvrConnect() {
    const isFirstConnection = this.reqservering;
    if (isFirstConnection) send(sendreqserver());
    this.reqservering = false;
    Config.isSocketConnected = true;
    this.showServerBar(false);
    this.txt_tip.node.active = false;
    // Hides the checkbox for the agreement.
    this.agreed.active = false;
    netHost.hideBusyIndicator();
    // The page's address may end with a login token.
    const address = globalThis.location?.href ?? '';
    const tokenAt = address.indexOf(TOKEN_PREFIX);
    if (tokenAt >= 0) {
      Config.releaseChannel = RELEASE_CHANNEL.pageToken;
      send(sendLoginToken(address.slice(tokenAt + TOKEN_PREFIX.length)));
    } else this.tex_name.text = pageStorage.get('username') ?? this.tex_name.text;
  }

  private showServerBar(isVisible: boolean) {
    if (this.isValid && this.serverBar) this.serverBar.img_select.active = isVisible;
  }

  // ---- messages of the login gate

  /** Handles the answers to logins and registrations. The gate's first message tells the kind of server. */
  onMsgFromSvr(message: Message) {
    const { record: errorCode } = message;
    switch (message.ident) {
      // Only older servers answer with this message. They need other windows and pictures.
      case SM.SERVER_VERSION:
        useAlternateSet(true);
        altPreLoad();
        return this.showLoginPanel();
      case SM.WEBH5VERSION:
        useAlternateSet(false);
        netHost.hideBusyIndicator();
        // The numbers of the header are the server's version.
        storage.set('cl_version', [message.record, message.param, message.tag].join('.'));
        if (Config.cur_game_type === LOGIN_TYPE.account) return this.showLoginPanel();
        return requestHostLogin({
          runLater: (run) => this.after(HOST_LOGIN_DELAY_MS, run),
          showServers: () => this.showServerBar(true),
        });
      case SM.PASSWD_FAIL:
        return this.onPasswordErrorResult(errorCode);
      case SM.PASSOK_SELECTSERVER:
        // Closed servers let only certain accounts in.
        if (this.whiteListHander()) this.onGetServerListResult(message.decodeText());
        return;
      case SM.SELECTSERVER_OK:
        return this.onSelectSvrResult(message.decodeText());
      case SM.NEWID_SUCCESS:
        return this.onRegSuccess();
      case SM.NEWID_FAIL:
        this.pendingAccounts.shift();
        netHost.hideBusyIndicator();
        return onShowTip(registerErrorText(errorCode));
      // The answer to the login of a host's user.
      case SM.WECHATANDQQ:
        return this.areaServerListHandlerInDRH(message.tag, message.decodeText());
      case SM.RANDOMCODE:
        netHost.hideBusyIndicator();
        return onShowTip('服务器开启了验证，无法登陆。');
    }
  }

  private showLoginPanel() {
    this.imageLogin.active = !usesHostAccount();
  }

  // ---- account login

  /** Called when the player has typed his account and pressed Enter. */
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

  /**
   * Logs in with the account of an area. If the page's address holds a token, reports to the host name the area only if
   * the player has chosen it himself.
   */
  private logInToArea(
    { arer: areaName, punching: account, password }: ChannelArea,
    { isChosen }: { isChosen: boolean },
  ) {
    if (isChosen || Config.releaseChannel !== RELEASE_CHANNEL.pageToken) {
      Config.g_Server_Name = areaName;
      Config.g_RoleAccountId = account;
    }
    this.tex_name.text = account;
    this.tex_psw.text = password;
    this.logIn(account, password);
  }

  /** Sends account and password to the login gate, and keeps them for the login after a lost connection. */
  private logIn(account: string, password: string) {
    netHost.showBusyIndicator();
    // The login with a new account may fail too. The player then needs the login panel to try again.
    if (this.img_register.active) this.showLoginPanel();
    this.img_register.active = false;
    if (!Config.isSocketConnected) {
      netHost.hideBusyIndicator();
      showRestartNotice(GATE_NOTICE.closed);
      return;
    }
    Config.g_relogname = account;
    Config.g_relogpsw = password;
    send(sendLogin(account.toLowerCase(), password));
    // Some hosts want to know of each login.
    external.LoginFunction(account, password);
  }

  /** Called when the login was refused. */
  private onPasswordErrorResult(code: number) {
    netHost.hideBusyIndicator();
    // The door to role select is open, so an earlier login of the host's user has succeeded. This was a second one.
    if (this.openDoor.active) return;
    if (code !== STILL_LOGGED_IN || !usesHostAccount()) return onShowTip(passwordErrorText(code));
    // The user of a host has no login panel to try again, so the notice does it.
    onShowTip('此帐号已经登录或被异常锁定，请稍候再登录，点击【确定】重试', ALERT_TYPE.NOTICE, () =>
      send(sendLogin(Config.g_relogname.toLowerCase(), Config.g_relogpsw)),
    );
  }

  /** Returns whether the server is open to the account. If not, the player is told and goes back to the start. */
  private whiteListHander() {
    // Sets `g_canLogin`.
    whiteListCheck(Config.g_relogname, this.currAreaCell?.serverName ?? Config.g_ServerName);
    if (Config.g_canLogin) return true;
    netHost.hideBusyIndicator();
    onShowTip('当前服务器维护中', ALERT_TYPE.NOTICE, () => this.onClickBtnLoginCloseHandle());
    return false;
  }

  /** The password was right. The login gate names its servers, and the first one is chosen. */
  private onGetServerListResult(servers: string) {
    if (Config.g_relogname) pageStorage.set('username', Config.g_relogname);
    send(sendSelectServer(servers.split('/')[0] ?? ''));
  }

  /** The login is complete: its answer tells where the role gate is. */
  private onSelectSvrResult(loginAnswer: string) {
    saveLoginAnswer(loginAnswer);
    // A second login of the host's user must not open the door to role select again.
    if (!this.openDoor.active) this.changeToRoleScene();
  }

  /** Opens the door from the login to role select. */
  private changeToRoleScene() {
    clearUnfinishedRegistration();
    // The refusal of a second login may have come before the door.
    deleteAlertWin();
    this.openDoor.active = true;
    playDoorAnimation(this.openDoor, {
      onVisible: () => netHost.hideBusyIndicator(),
      onOpened: () => EventMgr.raiseEvent('LOGINVIEW_CHANGETO_ROLEVIEW'),
    });
  }

  /** The player closes the login form: the login screen begins anew. */
  onClickBtnLoginCloseHandle() {
    netHost.showBusyIndicator();
    loginSocket.activeClose(() => netHost.backToLogin());
  }

  // ---- accounts that the host brings

  /**
   * Handles the login gate's answer: the server areas in which the host's user has accounts. A single one is entered at
   * once, of several the player chooses one. With `RESTRICTED_TAG`, this depends on the kind of login.
   */
  private areaServerListHandlerInDRH(tag: number, body: string) {
    // The door to role select is open: the user is logged in already, and this answers a second request.
    if (this.openDoor.active) return;
    if (!body) return onShowTip('登录失败，请重试！', ALERT_TYPE.NOTICE, () => this.showServerBar(true));
    const areas = readAreas(body);
    const [singleArea] = areas;
    const isOlderServer = Config.isAlt;
    if (areas.length === 1 && singleArea) {
      const type = Config.cur_game_type;
      const isRestricted = tag === RESTRICTED_TAG;
      if (isRestricted && !DIRECT_LOGIN_TYPES.has(type)) return;
      // Users of these hosts don't type an account.
      if (!isRestricted && (type === LOGIN_TYPE.oxvend || type === LOGIN_TYPE.host)) this.imageLogin.active = false;
      this.logInToArea(singleArea, { isChosen: false });
    } else if (areas.length > 1 && !isOlderServer)
      this.areaListNode.getComponent(AreaList)?.show(areas.toSorted((a, b) => a.id - b.id));
  }

  // ---- registration

  onShowRegist() {
    this.registerForm.node.active = true;
  }

  /** Registers an account with a random name and password. */
  onQuickRegist() {
    const account = createQuickAccount();
    this.register_name.text = account.username;
    this.register_psw.text = account.password;
    if (this.requestAccount(account)) netHost.showBusyIndicator();
  }

  /** Requests a new account. Returns false if nothing was sent, for example because the same request is under way. */
  private requestAccount(account: NewAccount) {
    const isPending = this.pendingAccounts.some(({ username }) => username === account.username);
    if (isPending || !Config.isSocketConnected) return false;
    const isSent = send(createRegisterRequest(account));
    if (isSent) this.pendingAccounts.push(account);
    return isSent;
  }

  /** The account was created: shows its name and password, with a button to log in. */
  private onRegSuccess() {
    netHost.hideBusyIndicator();
    // The form may have changed since the request was sent, so the account is taken from the request.
    const account = this.pendingAccounts.shift();
    if (account) {
      this.register_name.text = account.username;
      this.register_psw.text = account.password;
      this.registerForm.onAccountCreated(account);
    }
    this.tex_name.text = this.register_name.text;
    this.tex_psw.text = this.register_psw.text;
    this.img_register.active = true;
    this.imageLogin.active = false;
  }

  // ---- notice and agreement

  /** Shows or hides the notice. The first call creates its window. */
  onShowNotice() {
    // The player comes back from the world, and doesn't see the login.
    if (Config.g_backToRole) return;
    this.onCloseAgreement();
    const existingNotice = this.notice.findComponents(Notice)[0];
    if (existingNotice) {
      existingNotice.node.active = !existingNotice.node.active;
      if (existingNotice.node.active) existingNotice.updateView(this.noticeListData);
      return;
    }
    if (this.isNoticeLoading) return;
    this.isNoticeLoading = true;
    resourcesMgr.handleLoad('prefab/loginScene/Notice.prefab', (noticePrefab) => {
      // Without its background, the text of the notice would lie on the picture of the login view.
      loadPicture(noticeLayout.image, () => {
        this.isNoticeLoading = false;
        if (noticePrefab && this.isValid)
          this.notice.addChild(noticePrefab.instantiate()).getComponent(Notice)?.updateView(this.noticeListData);
      });
    });
  }

  /** Called by the button and the links for the agreement: opens or closes it. */
  onShowAgreement() {
    this.agreement_bg.active = !this.agreement_bg.active;
    // There is no text of an agreement, so the window stays empty.
    this.agreement_content.text = '';
    // The notice would cover the agreement.
    if (this.agreement_bg.active) for (const { node } of this.notice.findComponents(Notice)) node.active = false;
  }

  onCloseAgreement() {
    this.agreement_bg.active = false;
  }
}

export const loginScene = prefab('prefab/loginScene/Login', loginLayout, LoginScene);
