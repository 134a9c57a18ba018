import type { GameConfigWeb } from '../defs/state/server-config.types';
import { download } from '../engine/device/download';
import { EventMgr } from '../engine/event-bus';
import { isRecord } from '../engine/json';
import { netHost } from '../net/host';
import { confirm } from '../ui/kit/index';
import { applyGameConfig } from './server-config';

/** Members that stay texts even if they look like numbers. Some of them are sent back to the service unchanged. */
const TEXTS = new Set([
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

/** Some web services write numbers as texts. */
const withNumbers = (member: string, value: unknown) =>
  typeof value === 'string' && !TEXTS.has(member) && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value;

/**
 * Sends a request to the web service. The browser's cache is not used, since a server may have moved. Throws unless the
 * answer has a good status and is a JSON object.
 */
export async function sendHttp<T extends object>(url: string, method = 'GET'): Promise<T> {
  const headers = { 'Content-Type': 'application/json;charset=UTF-8' };
  const answer = await download(url, { method, headers, cache: 'no-store' });
  if (!answer.ok) throw new Error(`${answer.status}`);
  const value: unknown = JSON.parse(await answer.text(), withNumbers);
  if (!isRecord(value)) throw new Error('no object');
  return value as T;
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
