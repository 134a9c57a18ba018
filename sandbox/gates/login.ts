import type { WebSocket } from 'ws';
import { TUserEntry } from '../../src/defs/records/account';
import { refuse, silence, type Table } from '../answers';
import type { Sandbox } from '../sandbox';
import { tell } from '../tell';
import { type Ask, accountGate } from './account-gate';

const WRONG_PASSWORD = -1;
const NO_ACCOUNT = 0;
const NAME_TAKEN = 0;
const BAD_NAME = 108;
/** Length of the account field in the record that the login view sends. */
const ENTRY_WIDTH = 20;

/** Version of the game pages, as the client stores it. */
const VERSION = { record: 3, param: 1, tag: 20 };

const answers: Table<Ask> = {
  SERVER_VERSION: {
    // SERVER_VERSION stands for the older kind of server: the client then uses its alternate set of windows.
    grant: ({ visit: { client, sandbox } }) =>
      client.send(tell(sandbox.alternate ? 'SERVER_VERSION' : 'WEBH5VERSION', VERSION)),
    refusal: silence,
  },

  IDPASSWORD: {
    grant: ({ visit, message }) => {
      const { accounts, serverName } = visit.sandbox;
      const [name = '', ...password] = message.text().split('/');
      const account = accounts.find(name.replace(/@2$/, ''));
      if (!account) refuse(NO_ACCOUNT);
      if (!accounts.isPassword(account, password.join('/'))) refuse(WRONG_PASSWORD);
      visit.account = account;
      visit.client.send(tell('PASSOK_SELECTSERVER', { body: `${serverName}/0` }));
    },
    refusal: (_ask, reason = WRONG_PASSWORD) => tell('PASSWD_FAIL', { record: reason }),
  },

  SELECTSERVER: {
    grant: ({ visit: { client, account, sandbox } }) => {
      if (!account) return client.cut();
      const code = sandbox.accounts.newLoginCode(account);
      client.send(tell('SELECTSERVER_OK', { body: `127.0.0.1/${sandbox.ports.role}/${code}` }));
    },
    refusal: silence,
  },

  ADDNEWUSER: {
    grant: ({ visit: { client, sandbox }, message }) => {
      const { account = '', password = '' } = TUserEntry.read(message.bytes(), ENTRY_WIDTH);
      if (!/^[\w@.-]+$/.test(account)) refuse(BAD_NAME);
      if (!sandbox.accounts.register(account, password)) refuse(NAME_TAKEN);
      client.send(tell('NEWID_SUCCESS'));
    },
    refusal: (_ask, reason = NAME_TAKEN) => tell('NEWID_FAIL', { record: reason }),
  },

  WECHATANDQQ: {
    grant: ({ visit: { client, sandbox } }) =>
      client.send(tell('WECHATANDQQ', { tag: 1, body: `${sandbox.serverName}/1/test/123456/1` })),
    refusal: () => tell('WECHATANDQQ', { tag: 1, body: '' }),
  },
};

/** Answers the login gate: accounts and the choice of a server. */
export const loginGate = (sandbox: Sandbox, socket: WebSocket) => accountGate(answers, sandbox, socket);
