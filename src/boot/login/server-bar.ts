import { Config } from '../../defs/config';
import type { ServerEntry } from '../../defs/state/server-config.types';
import { isRecord } from '../../engine/json';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { netHost, showRestartNotice } from '../../net/host';
import { onShowTip } from '../../ui/alert';
import { sendHttp } from '../server-data';
import {
  addGameListParam,
  compareServerToLast,
  groupServerListWEB,
  readPanelChoice,
  readRememberedServer,
  rememberedServerName,
  serverListError,
} from '../server-list';
import { LoginServer, loginServer } from './login-server';
import { serverBarLayout } from './server-bar.layout';

interface ServerListResponse {
  returnCode?: number;
  errorMessage?: string;
  data?: ServerEntry[];
}

/** Shows the chosen server and the start button. */
export class ServerBar extends Component {
  declare readonly img_select: Node;
  declare readonly last_name: Label;
  declare readonly pref_login_server: Node;
  /** Called when the start button is pressed, with the address of the server's configuration unless it is loaded. */
  onStartPressed: (url: string | undefined) => void = () => {};
  /** Whether the configuration of the remembered server has yet to be fetched. */
  private serverInfoExsit = false;
  private serverPanel: LoginServer | null = null;
  /** How often the web service was asked for the servers. */
  private requestCount = 0;

  protected override onLoad() {
    this.listen('SHOW_CHANGE_SERVER_BAR', () => this.evtMgrShowChangeServerBarHandle());
  }

  /**
   * Loads the list of servers from the web service. Only the answer to the latest request counts. A failure is shown
   * only while there is no list at all: with an older list the player may be logging in already.
   */
  async initConfig() {
    this.requestCount += 1;
    const requestNumber = this.requestCount;
    const listUrl = Config.g_serverconfigtxt[Config.g_isStandbyUrl ? 'gamelist1' : 'gamelist'] ?? '';
    const url = addGameListParam(listUrl, globalThis.location?.search ?? '');
    const response = await sendHttp<ServerListResponse>(url).catch(() => null);
    if (!this.isValid || requestNumber !== this.requestCount) return;
    const errorText = response && serverListError(response);
    const servers = !errorText && Array.isArray(response?.data) ? response.data.filter(isRecord) : [];
    if (servers.length > 0) Config.g_ServerList = servers;
    else if (Config.g_ServerList.length === 0) {
      if (response) onShowTip(errorText ?? '未获取到服务器信息，请检查网络');
      else showRestartNotice('获取服务器失败，请重试');
      return;
    }
    // The first press of the start button then fetches the configuration of the remembered server.
    this.serverInfoExsit = compareServerToLast(Config.g_ServerList);
    this.last_name.text = rememberedServerName() ?? '点击选择区服';
  }

  /** Requests the list once more if it was empty or refused, and goes on when there are servers. */
  private async retryServerList(onLoaded: () => void) {
    netHost.showBusyIndicator();
    await this.initConfig();
    if (!this.isValid) return;
    netHost.hideBusyIndicator();
    if (Config.g_ServerList.length > 0) onLoaded();
  }

  /**
   * Called when the start button is pressed. If the player keeps the server of his last visit, the first press also
   * fetches its configuration.
   */
  onStartSelect() {
    if (Config.g_ServerList.length === 0) {
      this.retryServerList(() => this.onStartSelect());
      return;
    }
    const mustFetchConfiguration = this.serverInfoExsit;
    const url = mustFetchConfiguration ? readRememberedServer()?.url : undefined;
    this.serverInfoExsit = false;
    this.onStartPressed(url);
  }

  /** Opens the panel for choosing a server. */
  clickChangeServer() {
    if (Config.g_ServerList.length === 0) {
      this.retryServerList(() => this.clickChangeServer());
      return;
    }
    this.img_select.active = false;
    // If a server was chosen before, its name stays visible behind the panel.
    if (readPanelChoice()) this.evtMgrShowChangeServerBarHandle();
    this.serverPanel ??= this.pref_login_server.addChild(loginServer.instantiate()).getComponent(LoginServer);
    this.pref_login_server.active = true;
    this.serverPanel?.updateView(groupServerListWEB(Config.g_ServerList));
  }

  /** Closes the panel, and shows the chosen server again. */
  private evtMgrShowChangeServerBarHandle() {
    this.pref_login_server.active = false;
    this.img_select.active = true;
    this.last_name.text = readPanelChoice()?.lastserver_name ?? this.last_name.text;
  }
}

export const serverBar = prefab('prefab/loginScene/ServerBar', serverBarLayout, ServerBar);
