import type { WebSocket } from 'ws';
import type { Message } from '../../src/net/message';
import type { Account } from '../accounts';
import { Answers, type Table } from '../answers';
import type { Sandbox } from '../sandbox';
import { Connection } from './connection';

/** To look at a password takes a while. */
const PACE = { atOnce: 20, aSecond: 2 };

/** One client on a gate before the world. */
interface Visit {
  sandbox: Sandbox;
  client: Connection;
  /** Whose client it is, once that is known. */
  account?: Account;
  /** What he has proved it with. */
  code: string;
}

export interface Ask {
  visit: Visit;
  message: Message;
}

/** Answers a client by a gate's table. A request that fails ends the connection. */
export function accountGate(answers: Table<Ask>, sandbox: Sandbox, socket: WebSocket): Connection {
  const client = new Connection(socket, sandbox.faults, (text) => `#${text}!`, PACE);
  const visit: Visit = { sandbox, client, code: '' };
  const asked = new Answers(
    [answers],
    sandbox.faults,
    (_ask, news) => client.send(news),
    () => client.cut(),
  );
  client.onMessage((message) => asked.answer({ visit, message }));
  return client;
}
