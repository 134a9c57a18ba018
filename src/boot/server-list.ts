import { Config } from '../defs/config';
import type { ServerEntry } from '../defs/state/server-config.types';
import { pageStorage } from '../engine/device/storage';
import { isRecord, parseJson } from '../engine/json';

/** The server whose configuration was applied last. */
export interface RememberedServer {
  serverName: string;
  serverId: number | string;
  /** Address of its configuration. */
  url: string;
}

/** The last choice in the server panel. */
export interface PanelChoice {
  lastserver_name: string | null;
  /** Row within its zone. */
  lastserver_idx: number | null;
  lastgroup_idx: number | null;
  diff_server_id: number | string | null;
  diff_server_name: string | null;
  selectProductId: number | string | null;
  serverId: number | string | null;
}

export interface ServerZone {
  group_name: string;
  group_list: ServerEntry[];
}

const DEFAULT_ZONE = '默认分区';

/** Storage keys of the choices that each browser tab keeps for itself: server, row in the panel, and account. */
const CHOICE_KEYS = ['loginUrl', 'serverObj', 'username', 'userpsw'];

/** Reads a stored choice. Null if there is none. */
function readStoredRecord<T>(key: string): Partial<T> | null {
  const value = parseJson(pageStorage.get(key));
  return isRecord(value) ? (value as Partial<T>) : null;
}

export const readRememberedServer = () => readStoredRecord<RememberedServer>('loginUrl');
export const rememberServer = (server: RememberedServer) => pageStorage.set('loginUrl', JSON.stringify(server));
export const readPanelChoice = () => readStoredRecord<PanelChoice>('serverObj');

const EMPTY_CHOICE: PanelChoice = {
  lastserver_name: null,
  lastserver_idx: null,
  lastgroup_idx: null,
  diff_server_id: null,
  diff_server_name: null,
  selectProductId: null,
  serverId: null,
};

/** Ids come as numbers or as their text. */
export const isSameId = (a: unknown, b: unknown) => a !== undefined && a !== null && `${a}` === `${b}`;

/** The address of the server list, with the parameters of the page's own address that the configuration names. */
export function addGameListParam(url: string, pageQuery: string) {
  const paramNames = (Config.g_serverconfigtxt['gamelistParam'] ?? '').split(',').filter((name) => name !== '');
  const pageParams = new URLSearchParams(pageQuery);
  const urlParams = new URLSearchParams(url.split('?')[1] ?? '');
  const addedParams = new URLSearchParams();
  for (const name of paramNames) {
    const value = pageParams.get(name);
    if (value !== null && !urlParams.has(name)) addedParams.set(name, value);
  }
  const addedQuery = addedParams.toString();
  if (!addedQuery) return url;
  return `${url}${url.includes('?') ? '&' : '?'}${addedQuery}`;
}

/** The address of one server's configuration. */
export function gameConfigUrl(server: ServerEntry) {
  const [serviceUrl] = (Config.g_serverconfigtxt['gamelist'] ?? '').split('GameList');
  return `${serviceUrl}GameConfig?gameId=${encodeURIComponent(server.id)}`;
}

const SUCCESS_CODE = 200;

/** The message to the player if the server list was refused; undefined if it was not. */
export function serverListError(response: { returnCode?: number; errorMessage?: string }) {
  if (!response.returnCode || response.returnCode === SUCCESS_CODE) return undefined;
  return response.errorMessage || '服务器维护中，请稍后再试';
}

const productIdOf = (server: ServerEntry) => server.currencyInfos?.[0]?.curId || null;
const paymentIdOf = (server: ServerEntry) => server.gameId ?? server.id;

/** From now on, payments buy the currency (the product) of this server. A server without one changes nothing. */
function setPaymentServer(server: ServerEntry) {
  const productId = productIdOf(server);
  if (productId === null) return;
  Config.g_selectProductId = productId;
  Config.g_selectServerId = paymentIdOf(server);
}

/**
 * Keeps the remembered server if the new list still contains it, and updates its address. Otherwise forgets it, with
 * its account, and remembers the first server of the list. False if the list is empty.
 */
export function compareServerToLast(list: readonly ServerEntry[]) {
  // From now on, a choice in another tab has no effect on this one.
  pageStorage.pinValues(CHOICE_KEYS);
  const rememberedServer = readRememberedServer();
  const matchingServers = list.filter((server) => isSameId(server.id, rememberedServer?.serverId));
  // The list may contain the server several times. The last entry with a product counts.
  for (const server of matchingServers) setPaymentServer(server);
  const [listedServer] = matchingServers;
  if (listedServer) {
    const url = gameConfigUrl(listedServer);
    // Stored only if the address has changed: otherwise this would overwrite a later choice of another tab.
    if (rememberedServer?.url !== url)
      rememberServer({ serverName: rememberedServer?.serverName ?? '', serverId: listedServer.id, url });
    const choice = readPanelChoice();
    // The choice was made in another tab, or failed: the bar would show a server that is not entered.
    if (choice?.lastserver_name && !isSameId(choice.serverId, listedServer.id))
      pageStorage.set('serverObj', JSON.stringify({ ...choice, lastserver_name: null }));
    return true;
  }
  const [firstServer] = list;
  if (!firstServer) return false;
  for (const key of CHOICE_KEYS) pageStorage.remove(key);
  setPaymentServer(firstServer);
  rememberServer({ serverName: firstServer.serverName, serverId: firstServer.id, url: gameConfigUrl(firstServer) });
  return true;
}

/** The remembered server's name, if it is still in the list. */
export function rememberedServerName() {
  const name = readRememberedServer()?.serverName;
  return name && Config.g_ServerList.some((server) => server.serverName === name) ? name : undefined;
}

/** The zones of a list in the order in which they first appear, those with whole numbers as names first. */
export function groupServerListWEB(list: readonly ServerEntry[]): ServerZone[] {
  // A plain object sorts its members just so; without a prototype no name means anything special.
  const zones: Record<string, ServerZone> = Object.create(null);
  for (const server of list) {
    const key = server.groupName || 'default';
    zones[key] ??= { group_name: server.groupName || DEFAULT_ZONE, group_list: [] };
    zones[key].group_list.push(server);
  }
  return Object.values(zones);
}

/** Index of the zone that the panel opens on: the last one, else the default zone, else the first. */
export function initialZoneIndex(zones: readonly ServerZone[]) {
  const lastIndex = readPanelChoice()?.lastgroup_idx;
  if (typeof lastIndex === 'number' && zones[lastIndex]) return lastIndex;
  return Math.max(
    0,
    zones.findIndex((zone) => zone.group_name === DEFAULT_ZONE || zone.group_name === ''),
  );
}

export const rememberZone = (index: number) =>
  pageStorage.set('serverObj', JSON.stringify({ ...EMPTY_CHOICE, ...readPanelChoice(), lastgroup_idx: index }));

/** Remembers a choice in the panel and gives the address of that server's configuration. */
export function rememberServerChoice(server: ServerEntry, rowIndex: number, zoneIndex: number) {
  const paymentId = paymentIdOf(server);
  setPaymentServer(server);
  // Reports to the host contain this id even if the server has no product.
  Config.g_selectServerId = paymentId;
  const choice: PanelChoice = {
    lastserver_name: server.serverName,
    lastserver_idx: rowIndex,
    lastgroup_idx: zoneIndex,
    diff_server_id: paymentId,
    diff_server_name: server.serverName,
    selectProductId: productIdOf(server),
    serverId: server.id,
  };
  pageStorage.set('serverObj', JSON.stringify(choice));
  return gameConfigUrl(server);
}

/** Value of `isConnection` for a server that accepts no players. */
const CLOSED = 2;

/** Picture of a server's state: grey if it accepts no players, blue for the first of a zone, red for the others. */
export function serverStateIcon(server: ServerEntry, rowIndex: number) {
  if (server.isConnection === CLOSED) return 'public/area_gray.png';
  return rowIndex === 0 ? 'public/area_blue.png' : 'public/area_red.png';
}

/** Values of `AllserverStates`. Any other value lists the servers that are closed. */
const ALL_SERVERS_OPEN = '1';
const ALL_SERVERS_CLOSED = '0';

/**
 * Decides for one login whether the server is open to the account, and stores the answer in `Config.g_canLogin`.
 * Allowed accounts can enter closed servers too. Without a list of them, only all servers together can be closed.
 */
export function whiteListCheck(account: string, serverName: string) {
  const { AllserverStates: serverStates, AccountSettings: allowedAccounts } = Config.g_serverconfigtxt;
  const isAllowedAccount = Boolean(allowedAccounts?.split(',').includes(account));
  const canLogIn = () => {
    if (!account || !serverStates || serverStates === ALL_SERVERS_OPEN) return true;
    if (serverStates === ALL_SERVERS_CLOSED) return isAllowedAccount;
    const closedServers = serverStates.split(',');
    return !closedServers.includes(serverName) || !allowedAccounts || isAllowedAccount;
  };
  Config.g_canLogin = canLogIn();
}
