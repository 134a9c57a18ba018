import type { WebSocket } from 'ws';
import { CM, SM } from '../../src/defs/ids';
import { TUserEntry } from '../../src/defs/records/account';
import { packet } from '../../src/net/message';
import type { Account } from '../accounts';
import type { Sandbox } from '../sandbox';
import { Connection } from './connection';

const WRONG_PASSWORD = -1;
const NO_ACCOUNT = 0;
const NAME_TAKEN = 0;
/** Width of the account field that the login view uses. */
const ENTRY_WIDTH = 20;

/** Version of the game pages, as the client stores it. */
const VERSION = { record: 3, param: 1, tag: 20 };

/** Answers the login gate: who are you, and to which server. */
export function loginGate(sandbox: Sandbox, socket: WebSocket): Connection {
  const { accounts, faults } = sandbox;
  const client = new Connection(socket, faults, (text) => `#${text}!`);
  let account: Account | undefined;

  client.onMessage((message) => {
    const refused = faults.refuses(message.ident);
    switch (message.ident) {
      case CM.SERVER_VERSION:
        // The older kind of server makes the client use its alternate set of windows.
        client.send(packet(sandbox.alternate ? SM.SERVER_VERSION : SM.WEBH5VERSION, VERSION));
        break;
      case CM.IDPASSWORD: {
        const [name = '', password] = message.text().split('/');
        const found = accounts.find(name.replace(/@2$/, ''));
        if (refused || found?.password !== password) {
          const record = refused || found ? WRONG_PASSWORD : NO_ACCOUNT;
          client.send(packet(SM.PASSWD_FAIL, { record }));
          break;
        }
        account = found;
        client.send(packet(SM.PASSOK_SELECTSERVER, { text: `${sandbox.serverName}/0` }));
        break;
      }
      case CM.SELECTSERVER:
        if (!account) return client.cut();
        client.send(
          packet(SM.SELECTSERVER_OK, { text: `127.0.0.1/${sandbox.ports.role}/${accounts.certify(account)}` }),
        );
        break;
      case CM.ADDNEWUSER: {
        const { account: name = '', password = '' } = TUserEntry.read(message.bytes(), ENTRY_WIDTH);
        const made = !refused && accounts.register(name, password);
        client.send(packet(made ? SM.NEWID_SUCCESS : SM.NEWID_FAIL, { record: NAME_TAKEN }));
        break;
      }
      case CM.WECHATANDQQ:
        client.send(packet(SM.WECHATANDQQ, { tag: 1, text: refused ? '' : `${sandbox.serverName}/1/test/123456/1` }));
        break;
    }
  });
  return client;
}
