import type { WebSocket } from 'ws';
import { type Account, deletedRolesOf, rolesOf } from '../accounts';
import { refuse, silence, type Table } from '../answers';
import type { Sandbox } from '../sandbox';
import { tell } from '../tell';
import { type Ask, accountGate } from './account-gate';

const DELETE_FAIL = -1;
const DELETES_A_DAY = 3;
const CREATE_ERROR = 4;

/** Five fields for each character; the name of the one played last begins with "*". */
const roleList = (account: Account) =>
  rolesOf(account)
    .map(({ name, job, level, sex }) => [name === account.lastPlayed ? `*${name}` : name, job, 1, level, sex].join('/'))
    .join('/');

const deletedList = (account: Account) =>
  deletedRolesOf(account).map(({ name, level, job, sex }) => ({
    sChrName: name,
    nLevel: level,
    btJob: job,
    btSex: sex,
  }));

const fields = ({ message }: Ask) => message.text().split('/');
/** The client's account. Refuses the request when the client hasn't logged in yet. */
const owner = ({ visit }: Ask): Account => visit.account ?? refuse();
const roleOf = (account: Account, name: string | undefined) =>
  rolesOf(account).find((role) => role.name === name) ?? refuse();

const answers: Table<Ask> = {
  QUERYCHR: {
    grant: (ask) => {
      const [uid = '', code = ''] = fields(ask);
      const account = ask.visit.sandbox.accounts.accountWithCode(uid, code) ?? refuse();
      ask.visit.account = account;
      ask.visit.code = code;
      ask.visit.client.send(tell('QUERYCHR', { body: roleList(account) }));
    },
    refusal: () => tell('QUERYCHR_FAIL'),
  },

  NEWCHR: {
    grant: (ask) => {
      // Account, name, hair, job and sex. A name with a "/" is split too. It is joined again here, so that it is
      // refused as a bad name.
      const [, ...nameAndLook] = fields(ask);
      const [job, sex] = nameAndLook.slice(-2);
      const name = nameAndLook.slice(0, -3).join('/');
      const role = { name, job: Number(job), sex: Number(sex) };
      if (![0, 1, 2].includes(role.job) || ![0, 1].includes(role.sex)) refuse();
      const failure = ask.visit.sandbox.accounts.createRole(owner(ask), role);
      if (failure !== undefined) refuse(failure);
      ask.visit.client.send(tell('NEWCHR_SUCCESS'));
    },
    refusal: (_ask, reason = CREATE_ERROR) => tell('NEWCHR_FAIL', { record: reason }),
  },

  DELCHR: {
    grant: (ask) => {
      const account = owner(ask);
      const [name] = fields(ask);
      roleOf(account, name).deleted = true;
      ask.visit.client.send(tell('DELCHR_SUCCESS'));
    },
    refusal: (_ask, reason = DELETE_FAIL) => tell('DELCHR_FAIL', { record: reason, param: DELETES_A_DAY }),
  },

  SELCHR: {
    grant: (ask) => {
      const account = owner(ask);
      const { client, code, sandbox } = ask.visit;
      const [, name] = fields(ask);
      account.lastPlayed = roleOf(account, name).name;
      sandbox.choices.set(account.name, code);
      client.send(tell('STARTPLAY', { body: `127.0.0.1/${sandbox.ports.game}` }));
    },
    refusal: () => tell('STARTFAIL'),
  },

  QUERYDELCHR: {
    grant: (ask) => ask.visit.client.send(tell('QUERYDELCHR', { body: deletedList(owner(ask)) })),
    refusal: silence,
  },

  GETBACKDELCHR: {
    grant: (ask) => {
      const account = owner(ask);
      const [, name = ''] = fields(ask);
      const isRestored = ask.visit.sandbox.accounts.restoreRole(account, name);
      if (!isRestored) refuse();
      ask.visit.client.send(tell('GETBAKCHAR_SUCCESS'));
    },
    refusal: () => tell('GETBAKCHAR_FAIL'),
  },
};

/** Answers the role gate: the characters of an account, and the choice of one. */
export const roleGate = (sandbox: Sandbox, socket: WebSocket) => accountGate(answers, sandbox, socket);
