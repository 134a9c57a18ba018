import type { WebSocket } from 'ws';
import type { Message } from '../../src/net/message';
import type { Account } from '../accounts';
import { Answers, type Table } from '../answers';
import type { Sandbox } from '../sandbox';
import { Connection } from './connection';

/** Few requests per second, because checking a password takes a while. */
const PACE = { atOnce: 20, aSecond: 2 };

/** A client that is connected to the login or the role gate. */
interface Visit {
  sandbox: Sandbox;
  client: Connection;
  /** The client's account, once it has logged in. */
  account?: Account;
  /** The login code that the client has sent to the role gate. */
  code: string;
}

export interface Ask {
  visit: Visit;
  message: Message;
}

/**
 * Serves a client that has connected to the login or the role gate. `table` has the answers of that gate. An error in a
 * request ends the connection.
 */
export function accountGate(table: Table<Ask>, sandbox: Sandbox, socket: WebSocket): Connection {
  const client = new Connection(socket, sandbox.faults, (text) => `#${text}!`, PACE);
  const visit: Visit = { sandbox, client, code: '' };
  const answers = new Answers(
    [table],
    sandbox.faults,
    (_ask, news) => client.send(news),
    () => client.cut(),
  );
  client.onMessage((message) => answers.answer({ visit, message }));
  return client;
}
