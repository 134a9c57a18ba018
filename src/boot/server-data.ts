import type { GameConfigWeb } from '../defs/state/server-config.types';
import { download } from '../engine/device/download';
import { EventMgr } from '../engine/event-bus';
import { isRecord } from '../engine/json';
import { netHost } from '../net/host';
import { onShowTip } from '../ui/alert';
import { applyGameConfig } from './server-config';

/** Members that are texts, or go back to the service as they came, also where they look like numbers. */
const TEXTS = new Set([
  ...['id', 'gameId', 'curId', 'serverName', 'groupName', 'serverAddr', 'errorMessage', 'passWord'],
  ...['picUrl', 'voiceIP', 'name', 'cmd', 'picPath', 'showUI', 'varName', 'goldName'],
]);

/** Some web services write numbers as texts. */
const withNumbers = (member: string, value: unknown) =>
  typeof value === 'string' && !TEXTS.has(member) && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value;

/**
 * Asks the web service, whatever the browser remembers: a server may have moved since. An answer that is no JSON object
 * with a good status is a failure.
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
  netHost.loadAnimControl(1);
  let data: GameConfigWeb | null | undefined;
  try {
    ({ data } = await sendHttp<{ data?: GameConfigWeb | null }>(url));
  } catch {
    // Told below.
  }
  netHost.loadAnimControl(0);
  if (!isRecord(data)) {
    onShowTip(
      '获取服务器信息失败，请检查网络！点击确定重试或点击取消重启游戏',
      2,
      () => requestGameConfigWEB(url),
      () => netHost.backToLogin(),
    );
    return;
  }
  applyGameConfig(data, url);
  EventMgr.raiseEvent('ENTER_GAME_FUNCTION', data);
}
