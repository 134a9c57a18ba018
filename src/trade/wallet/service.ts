import { isRecord, parseJson } from '../../engine/json';
import { walletSettings } from './settings';

const REQUEST_TIMEOUT_MS = 15_000;

type JsonObject = Readonly<Record<string, unknown>>;

/** Callbacks for a request that succeeded, was refused or got no answer. None runs if the answer can't be read. */
export interface ReplyCallbacks {
  onSuccess?(reply: JsonObject): void;
  onRefused?(reply: JsonObject): void;
  onNoAnswer?(): void;
}

/** Sends a request to the wallet service. Requests about the player's own account need the token of his login. */
export async function sendHttp(path: string, body: JsonObject, callbacks: ReplyCallbacks, token = '') {
  const headers = {
    'Content-Type': 'application/json;charset=UTF-8',
    ...(token && { Authorization: `Bearer ${token}` }),
  };
  let answer: Response;
  let reply: unknown;
  try {
    if (!walletSettings.url) throw new Error('no wallet');
    const signal = AbortSignal.timeout(REQUEST_TIMEOUT_MS);
    answer = await fetch(walletSettings.url + path, { method: 'POST', headers, body: JSON.stringify(body), signal });
    reply = parseJson(await answer.text());
  } catch {
    return callbacks.onNoAnswer?.();
  }
  if (!isRecord(reply)) return;
  console.log(`---------------------request ${answer.ok ? 'success' : 'fail'}---------------------`);
  if (answer.ok) callbacks.onSuccess?.(reply);
  else callbacks.onRefused?.(reply);
}

/** Reads a text that is nested in a reply. Empty if it is missing. */
export function readText(reply: JsonObject, ...path: string[]): string {
  let value: unknown = reply;
  for (const key of path) value = isRecord(value) ? value[key] : undefined;
  return typeof value === 'string' || typeof value === 'number' ? `${value}` : '';
}
