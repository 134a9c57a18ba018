import type { GameConfigWeb } from '../defs/state/server-config.types';
import { download } from '../engine/device/download';
import { EventMgr } from '../engine/event-bus';
import { isRecord } from '../engine/json';
import { netHost } from '../net/host';
import { confirm } from '../ui/kit/index';
import { applyGameConfig } from './server-config';

/** Fields that stay texts even if they look like numbers. Some of them are sent back to the service unchanged. */
const TEXT_FIELDS = new Set([
  'id',
  'gameId',
  'curId',
  'serverName',
  'groupName',
  'serverAddr',
  'errorMessage',
  'passWord',
  'picUrl',
  'voiceIP',
  'name',
  'cmd',
  'picPath',
  'showUI',
  'varName',
  'goldName',
]);

/** Turns texts back into numbers, because some web services write numbers as texts. */
const parseNumericText = (field: string, value: unknown) =>
  typeof value === 'string' && !TEXT_FIELDS.has(field) && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value;

/**
 * Sends a request to the web service. The browser's cache is not used, since a server may have moved. Throws unless the
 * answer has a good status and is a JSON object.
 */
export async function sendHttp<T extends object>(url: string, method = 'GET'): Promise<T> {
  const headers = { 'Content-Type': 'application/json;charset=UTF-8' };
  const response = await download(url, { method, headers, cache: 'no-store' });
  if (!response.ok) throw new Error(`${response.status}`);
  const body: unknown = JSON.parse(await response.text(), parseNumericText);
  if (!isRecord(body)) throw new Error('no object');
  return body as T;
}

/** Fetches the configuration of a server and makes it the one to log in to. */
export async function requestGameConfigWEB(url: string) {
  netHost.showBusyIndicator();
  let data: GameConfigWeb | null | undefined;
  try {
    ({ data } = await sendHttp<{ data?: GameConfigWeb | null }>(url));
  } catch {
    // The failure is shown below.
  }
  netHost.hideBusyIndicator();
  if (!isRecord(data)) {
    confirm(
      '获取服务器信息失败，请检查网络！点击确定重试或点击取消重启游戏',
      () => requestGameConfigWEB(url),
      () => netHost.backToLogin(),
    );
    return;
  }
  applyGameConfig(data, url);
  EventMgr.raiseEvent('ENTER_GAME_FUNCTION', data);
}
