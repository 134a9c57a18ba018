import type { WebSocket } from 'ws';
import type { Message } from '../../src/net/message';
import type { Account } from '../accounts';
import { type HandlerTable, RequestDispatcher } from '../answers';
import type { Sandbox } from '../sandbox';
import { Connection } from './connection';

/** Few requests per second, because checking a password takes a while. */
const REQUEST_LIMIT = { burst: 20, perSecond: 2 };

/** A client that is connected to the login or the role gate. */
interface AccountSession {
  sandbox: Sandbox;
  client: Connection;
  /** The client's account, once it has logged in. */
  account?: Account;
  /** The login code that the client has sent to the role gate. */
  code: string;
}

export interface AccountRequest {
  session: AccountSession;
  message: Message;
}

/**
 * Serves a client that has connected to the login gate or the role gate, the servers for accounts and for characters.
 * `handlers` has the answers of that gate. An error in a request ends the connection.
 */
export function serveAccountGate(
  handlers: HandlerTable<AccountRequest>,
  sandbox: Sandbox,
  socket: WebSocket,
): Connection {
  const client = new Connection(socket, sandbox.faults, (text) => `#${text}!`, REQUEST_LIMIT);
  const session: AccountSession = { sandbox, client, code: '' };
  const dispatcher = new RequestDispatcher(
    [handlers],
    sandbox.faults,
    (_request, message) => client.send(message),
    () => client.disconnect(),
  );
  client.onMessage((message) => dispatcher.dispatch({ session, message }));
  return client;
}
