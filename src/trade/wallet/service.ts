import { isRecord, parseJson } from '../../engine/json';
import { walletSettings } from './settings';

const LONGEST_WAIT = 15_000;

type Json = Readonly<Record<string, unknown>>;

/** Callbacks for a request that succeeded, was refused or got no answer. None runs if the answer can't be read. */
export interface Outcome {
  done?(reply: Json): void;
  refused?(reply: Json): void;
  lost?(): void;
}

/** Sends a request to the wallet service. Requests about the player's own account need his login token. */
export async function sendHttp(path: string, body: Json, outcome: Outcome, token = '') {
  const headers = {
    'Content-Type': 'application/json;charset=UTF-8',
    ...(token && { Authorization: `Bearer ${token}` }),
  };
  let answer: Response;
  let reply: unknown;
  try {
    if (!walletSettings.url) throw new Error('no wallet');
    const signal = AbortSignal.timeout(LONGEST_WAIT);
    answer = await fetch(walletSettings.url + path, { method: 'POST', headers, body: JSON.stringify(body), signal });
    reply = parseJson(await answer.text());
  } catch {
    return outcome.lost?.();
  }
  if (!isRecord(reply)) return;
  console.log(`---------------------request ${answer.ok ? 'success' : 'fail'}---------------------`);
  if (answer.ok) outcome.done?.(reply);
  else outcome.refused?.(reply);
}

/** Reads a text that is nested in a reply. Empty if it is missing. */
export function textIn(reply: Json, ...path: string[]): string {
  let found: unknown = reply;
  for (const key of path) found = isRecord(found) ? found[key] : undefined;
  return typeof found === 'string' || typeof found === 'number' ? `${found}` : '';
}
