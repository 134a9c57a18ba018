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
const CHOICES = ['loginUrl', 'serverObj', 'username', 'userpsw'];

function readRecord<T>(key: string): Partial<T> | null {
  const value = parseJson(pageStorage.get(key));
  return isRecord(value) ? (value as Partial<T>) : null;
}

export const readRememberedServer = () => readRecord<RememberedServer>('loginUrl');
export const rememberServer = (server: RememberedServer) => pageStorage.set('loginUrl', JSON.stringify(server));
export const readPanelChoice = () => readRecord<PanelChoice>('serverObj');

const NO_CHOICE: PanelChoice = {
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
  const names = (Config.g_serverconfigtxt['gamelistParam'] ?? '').split(',').filter((name) => name !== '');
  const page = new URLSearchParams(pageQuery);
  const own = new URLSearchParams(url.split('?')[1] ?? '');
  const added = new URLSearchParams();
  for (const name of names) {
    const value = page.get(name);
    if (value !== null && !own.has(name)) added.set(name, value);
  }
  if (added.size === 0) return url;
  return `${url}${url.includes('?') ? '&' : '?'}${added}`;
}

/** The address of one server's configuration. */
export function gameConfigUrl(server: ServerEntry) {
  const [service] = (Config.g_serverconfigtxt['gamelist'] ?? '').split('GameList');
  return `${service}GameConfig?gameId=${encodeURIComponent(server.id)}`;
}

/** The message to the player if the server list was refused; undefined if it was not. */
export function serverListRefusal(answer: { returnCode?: number; errorMessage?: string }) {
  if (!answer.returnCode || answer.returnCode === 200) return undefined;
  return answer.errorMessage || '服务器维护中，请稍后再试';
}

const productOf = (server: ServerEntry) => server.currencyInfos?.[0]?.curId || null;
const payIdOf = (server: ServerEntry) => server.gameId ?? server.id;

/** Payments go to this server from now on. */
function selectForPayment(server: ServerEntry) {
  const product = productOf(server);
  if (product === null) return;
  Config.g_selectProductId = product;
  Config.g_selectServerId = payIdOf(server);
}

/**
 * Keeps the remembered server if the new list still contains it, and updates its address. Otherwise forgets it, with
 * its account, and remembers the first server of the list. False if the list is empty.
 */
export function compareServerToLast(list: readonly ServerEntry[]) {
  pageStorage.hold(CHOICES);
  const last = readRememberedServer();
  const known = list.filter((server) => isSameId(server.id, last?.serverId));
  for (const server of known) selectForPayment(server);
  const [remembered] = known;
  if (remembered) {
    const url = gameConfigUrl(remembered);
    // Stored only if the address has changed: otherwise this would overwrite a later choice of another tab.
    if (last?.url !== url) rememberServer({ serverName: last?.serverName ?? '', serverId: remembered.id, url });
    const choice = readPanelChoice();
    // The choice was made in another tab, or failed: the bar would show a server that is not entered.
    if (choice?.lastserver_name && !isSameId(choice.serverId, remembered.id))
      pageStorage.set('serverObj', JSON.stringify({ ...choice, lastserver_name: null }));
    return true;
  }
  const [first] = list;
  if (!first) return false;
  for (const key of CHOICES) pageStorage.remove(key);
  selectForPayment(first);
  rememberServer({ serverName: first.serverName, serverId: first.id, url: gameConfigUrl(first) });
  return true;
}

/** The remembered server's name, if it is still in the list. */
export function lastServerName() {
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

/** The zone that the panel opens on: the last one, else the default zone, else the first. */
export function firstZone(zones: readonly ServerZone[]) {
  const last = readPanelChoice()?.lastgroup_idx;
  if (typeof last === 'number' && zones[last]) return last;
  return Math.max(
    0,
    zones.findIndex((zone) => zone.group_name === DEFAULT_ZONE || zone.group_name === ''),
  );
}

export const rememberZone = (index: number) =>
  pageStorage.set('serverObj', JSON.stringify({ ...NO_CHOICE, ...readPanelChoice(), lastgroup_idx: index }));

/** Remembers a choice in the panel and gives the address of that server's configuration. */
export function chooseServer(server: ServerEntry, row: number, zone: number) {
  selectForPayment(server);
  Config.g_selectServerId = payIdOf(server);
  const choice: PanelChoice = {
    lastserver_name: server.serverName,
    lastserver_idx: row,
    lastgroup_idx: zone,
    diff_server_id: payIdOf(server),
    diff_server_name: server.serverName,
    selectProductId: productOf(server),
    serverId: server.id,
  };
  pageStorage.set('serverObj', JSON.stringify(choice));
  return gameConfigUrl(server);
}

/** Picture of a server's state: grey if it accepts no players, blue for the first of a zone, red for the others. */
export function serverStateIcon(server: ServerEntry, row: number) {
  if (server.isConnection === 2) return 'public/area_gray.png';
  return row === 0 ? 'public/area_blue.png' : 'public/area_red.png';
}

/** Decides for one login whether the server is open to the account. */
export function whiteListCheck(account: string, serverName: string) {
  const { AllserverStates: states, AccountSettings: accounts } = Config.g_serverconfigtxt;
  const isListed = Boolean(accounts?.split(',').includes(account));
  const isOpen = () => {
    if (!account || !states || states === '1') return true;
    if (states === '0') return isListed;
    return !states.split(',').includes(serverName) || !accounts || isListed;
  };
  Config.g_canLogin = isOpen();
}
