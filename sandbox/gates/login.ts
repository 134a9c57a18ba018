import type { WebSocket } from 'ws';
import { TUserEntry } from '../../src/defs/records/account';
import { type HandlerTable, noReply, refuse } from '../answers';
import type { Sandbox } from '../sandbox';
import { serverPacket } from '../server-packet';
import { type AccountRequest, serveAccountGate } from './account-gate';

const WRONG_PASSWORD = -1;
const NO_ACCOUNT = 0;
const NAME_TAKEN = 0;
const BAD_NAME = 108;
/** Length of the account field in the record that the login view sends. */
const ACCOUNT_FIELD_BYTES = 20;

/** Version of the game pages, as the client stores it. */
const PAGE_VERSION = { record: 3, param: 1, tag: 20 };

const loginAnswers: HandlerTable<AccountRequest> = {
  SERVER_VERSION: {
    // SERVER_VERSION stands for the older kind of server: the client then uses its alternate set of windows.
    handle: ({ session: { client, sandbox } }) =>
      client.send(serverPacket(sandbox.alternate ? 'SERVER_VERSION' : 'WEBH5VERSION', PAGE_VERSION)),
    refusal: noReply,
  },

  IDPASSWORD: {
    handle: ({ session, message }) => {
      const { accounts, serverName } = session.sandbox;
      const [name = '', ...password] = message.decodeText().split('/');
      const account = accounts.find(name.replace(/@2$/, ''));
      if (!account) refuse(NO_ACCOUNT);
      if (!accounts.isPasswordCorrect(account, password.join('/'))) refuse(WRONG_PASSWORD);
      session.account = account;
      session.client.send(serverPacket('PASSOK_SELECTSERVER', { body: `${serverName}/0` }));
    },
    refusal: (_request, reason = WRONG_PASSWORD) => serverPacket('PASSWD_FAIL', { record: reason }),
  },

  SELECTSERVER: {
    handle: ({ session: { client, account, sandbox } }) => {
      if (!account) return client.disconnect();
      const loginCode = sandbox.accounts.newLoginCode(account);
      client.send(serverPacket('SELECTSERVER_OK', { body: `127.0.0.1/${sandbox.ports.role}/${loginCode}` }));
    },
    refusal: noReply,
  },

  ADDNEWUSER: {
    handle: ({ session: { client, sandbox }, message }) => {
      const { account = '', password = '' } = TUserEntry.read(message.decode(), ACCOUNT_FIELD_BYTES);
      if (!/^[\w@.-]+$/.test(account)) refuse(BAD_NAME);
      if (!sandbox.accounts.register(account, password)) refuse(NAME_TAKEN);
      client.send(serverPacket('NEWID_SUCCESS'));
    },
    refusal: (_request, reason = NAME_TAKEN) => serverPacket('NEWID_FAIL', { record: reason }),
  },

  WECHATANDQQ: {
    handle: ({ session: { client, sandbox } }) =>
      client.send(serverPacket('WECHATANDQQ', { tag: 1, body: `${sandbox.serverName}/1/test/123456/1` })),
    refusal: () => serverPacket('WECHATANDQQ', { tag: 1, body: '' }),
  },
};

/** Answers the login gate: accounts and the choice of a server. */
export const serveLoginGate = (sandbox: Sandbox, socket: WebSocket) => serveAccountGate(loginAnswers, sandbox, socket);
