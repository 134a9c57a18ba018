import type { WebSocket } from 'ws';
import { type Account, deletedRolesOf, rolesOf } from '../accounts';
import { type HandlerTable, noReply, refuse } from '../answers';
import type { Sandbox } from '../sandbox';
import { serverPacket } from '../server-packet';
import { type AccountRequest, serveAccountGate } from './account-gate';

const DELETE_FAILED = -1;
const DELETES_PER_DAY = 3;
const CREATE_FAILED = 4;
const JOBS = [0, 1, 2];
const SEXES = [0, 1];

/**
 * The characters among which the player chooses, with five fields for each. The name of the one played last begins with
 * "*", and the client ignores the third field.
 */
const roleListText = (account: Account) =>
  rolesOf(account)
    .map(({ name, job, level, sex }) => [name === account.lastPlayed ? `*${name}` : name, job, 1, level, sex].join('/'))
    .join('/');

/** Deleted characters, which the player can restore. */
const deletedRoleRecords = (account: Account) =>
  deletedRolesOf(account).map(({ name, level, job, sex }) => ({
    sChrName: name,
    nLevel: level,
    btJob: job,
    btSex: sex,
  }));

const requestFields = ({ message }: AccountRequest) => message.decodeText().split('/');
/** The client's account. Refuses the request when the client hasn't logged in yet. */
const requireAccount = ({ session }: AccountRequest): Account => session.account ?? refuse();
const requireRole = (account: Account, name: string | undefined) =>
  rolesOf(account).find((role) => role.name === name) ?? refuse();

const roleAnswers: HandlerTable<AccountRequest> = {
  QUERYCHR: {
    handle: (request) => {
      const [uid = '', code = ''] = requestFields(request);
      const account = request.session.sandbox.accounts.accountWithCode(uid, code) ?? refuse();
      request.session.account = account;
      request.session.code = code;
      request.session.client.send(serverPacket('QUERYCHR', { body: roleListText(account) }));
    },
    refusal: () => serverPacket('QUERYCHR_FAIL'),
  },

  NEWCHR: {
    handle: (request) => {
      // Account, name, hair, job and sex. A name with a "/" is split too. It is joined again here, so that it is
      // refused as a bad name.
      const [, ...nameAndLook] = requestFields(request);
      const [job, sex] = nameAndLook.slice(-2);
      const name = nameAndLook.slice(0, -3).join('/');
      const role = { name, job: Number(job), sex: Number(sex) };
      if (!JOBS.includes(role.job) || !SEXES.includes(role.sex)) refuse();
      const failure = request.session.sandbox.accounts.createRole(requireAccount(request), role);
      if (failure !== undefined) refuse(failure);
      request.session.client.send(serverPacket('NEWCHR_SUCCESS'));
    },
    refusal: (_request, reason = CREATE_FAILED) => serverPacket('NEWCHR_FAIL', { record: reason }),
  },

  DELCHR: {
    handle: (request) => {
      const account = requireAccount(request);
      const [name] = requestFields(request);
      requireRole(account, name).deleted = true;
      request.session.client.send(serverPacket('DELCHR_SUCCESS'));
    },
    refusal: (_request, reason = DELETE_FAILED) =>
      serverPacket('DELCHR_FAIL', { record: reason, param: DELETES_PER_DAY }),
  },

  SELCHR: {
    handle: (request) => {
      const account = requireAccount(request);
      const { client, code, sandbox } = request.session;
      const [, name] = requestFields(request);
      account.lastPlayed = requireRole(account, name).name;
      sandbox.lastChoiceCodes.set(account.name, code);
      client.send(serverPacket('STARTPLAY', { body: `127.0.0.1/${sandbox.ports.game}` }));
    },
    refusal: () => serverPacket('STARTFAIL'),
  },

  QUERYDELCHR: {
    handle: (request) =>
      request.session.client.send(serverPacket('QUERYDELCHR', { body: deletedRoleRecords(requireAccount(request)) })),
    refusal: noReply,
  },

  GETBACKDELCHR: {
    handle: (request) => {
      const account = requireAccount(request);
      const [, name = ''] = requestFields(request);
      const isRestored = request.session.sandbox.accounts.restoreRole(account, name);
      if (!isRestored) refuse();
      request.session.client.send(serverPacket('GETBAKCHAR_SUCCESS'));
    },
    refusal: () => serverPacket('GETBAKCHAR_FAIL'),
  },
};

/** Answers the role gate: the characters of an account, and the choice of one. */
export const serveRoleGate = (sandbox: Sandbox, socket: WebSocket) => serveAccountGate(roleAnswers, sandbox, socket);
