import type { WebSocket } from 'ws';
import { CM, SM } from '../../src/defs/ids';
import { TDeleteHumanInfo } from '../../src/defs/records/account';
import { type Message, packet } from '../../src/net/message';
import { encode6Bit } from '../../src/net/sixbit';
import { type Account, rolesOf } from '../accounts';
import type { Sandbox } from '../sandbox';
import { Connection } from './connection';

const DELETE_FAIL = -1;
const DELETES_A_DAY = 3;
const CREATE_ERROR = 4;

/** Five fields for each role; the one played last begins with "*". */
const roleList = (account: Account) =>
  rolesOf(account)
    .map(({ name, job, level, sex }) => [name === account.lastPlayed ? `*${name}` : name, job, 1, level, sex].join('/'))
    .join('/');

const deletedList = (account: Account) =>
  rolesOf(account, true)
    .map(({ name, level, job, sex }) => {
      const record = TDeleteHumanInfo.write({ sChrName: name, nLevel: level, btJob: job, btSex: sex });
      return `${encode6Bit(record)}/`;
    })
    .join('');

/** Answers the role gate: which role enters the world. */
export function roleGate(sandbox: Sandbox, socket: WebSocket): Connection {
  const { accounts, faults } = sandbox;
  const client = new Connection(socket, faults, (text) => `#${text}!`);
  let account: Account | undefined;

  const answer = (owner: Account, message: Message, refused: boolean) => {
    const fields = message.text().split('/');
    switch (message.ident) {
      case CM.NEWCHR: {
        const [, name = '', , job, sex] = fields;
        const made = refused
          ? faults.reasonFor(CM.NEWCHR, CREATE_ERROR)
          : accounts.createRole(owner, { name, job: Number(job), sex: Number(sex) });
        if (typeof made === 'number') client.send(packet(SM.NEWCHR_FAIL, { record: made }));
        else client.send(packet(SM.NEWCHR_SUCCESS));
        break;
      }
      case CM.DELCHR: {
        const role = refused ? undefined : rolesOf(owner).find(({ name }) => name === fields[0]);
        if (role) role.deleted = true;
        const record = faults.reasonFor(CM.DELCHR, DELETE_FAIL);
        client.send(role ? packet(SM.DELCHR_SUCCESS) : packet(SM.DELCHR_FAIL, { record, param: DELETES_A_DAY }));
        break;
      }
      case CM.SELCHR: {
        const role = refused ? undefined : rolesOf(owner).find(({ name }) => name === fields[1]);
        if (role) owner.lastPlayed = role.name;
        client.send(role ? packet(SM.STARTPLAY, { text: `127.0.0.1/${sandbox.ports.game}` }) : packet(SM.STARTFAIL));
        break;
      }
      case CM.QUERYDELCHR:
        client.send(packet(SM.QUERYDELCHR, { raw: deletedList(owner) }));
        break;
      case CM.GETBACKDELCHR:
        client.send(
          packet(!refused && accounts.restoreRole(owner, fields[1] ?? '') ? SM.GETBAKCHAR_SUCCESS : SM.GETBAKCHAR_FAIL),
        );
        break;
    }
  };

  client.onMessage((message) => {
    const refused = faults.refuses(message.ident);
    if (message.ident === CM.QUERYCHR) {
      const [uid = '', code = ''] = message.text().split('/');
      account = refused ? undefined : accounts.certified(uid, code);
      client.send(account ? packet(SM.QUERYCHR, { text: roleList(account) }) : packet(SM.QUERYCHR_FAIL));
    } else if (account) {
      answer(account, message, refused);
    } else {
      client.cut();
    }
  });
  return client;
}
