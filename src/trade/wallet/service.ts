import { isRecord, parseJson } from '../../engine/json';
import { walletSettings } from './settings';

const LONGEST_WAIT = 15_000;

type Json = Readonly<Record<string, unknown>>;

/** What came of a request: an answer, a refusal, or nobody was there. Nothing follows what cannot be read. */
export interface Outcome {
  done?(reply: Json): void;
  refused?(reply: Json): void;
  lost?(): void;
}

/** Asks the wallet's web service; a token goes with what only its owner may ask. */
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

/** A text deeper inside a reply. */
export function textIn(reply: Json, ...path: string[]): string {
  let found: unknown = reply;
  for (const key of path) found = isRecord(found) ? found[key] : undefined;
  return typeof found === 'string' || typeof found === 'number' ? `${found}` : '';
}
