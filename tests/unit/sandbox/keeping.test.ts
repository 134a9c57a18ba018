import fs, { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { noReply, RequestDispatcher, refuse } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { requestTables } from '../../../sandbox/requests';
import { Sandbox } from '../../../sandbox/sandbox';
import { CM, SM } from '../../../src/defs/ids';
import { Message, type Packet, packet } from '../../../src/net/message';
import { Owner } from './owner';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kept-'));
});
afterEach(() => {
  rmSync(folder, { recursive: true });
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const ports = { http: 0, login: 0, role: 0, game: 0 };
const open = () => new Sandbox(ports, { resources: '', file: join(folder, 'all.json'), seed: 'kept' });

test('accounts, characters and their items are kept after a restart of the sandbox', () => {
  const first = open();
  first.accounts.register('Neu', 'geheim1');
  const account = first.accounts.find('neu');
  if (!account) throw new Error('not registered');
  first.accounts.createRole(account, { name: '新人', job: 1, sex: 1 });
  const [role] = account.roles;
  const owner = new Owner(first.world, role);
  const kept = owner.addItem('赤炎刀').MakeIndex;
  owner.world.carryOutOrders({ place: { map: 'cave', x: 26, y: 22 } });
  owner.world.carryOutOrders({ give: { gold: 20_000, items: { 聚义旗: 1 } } });
  owner.ask(CM.GUILNEWCREATE, { param: 40, text: '青云阁\u0001公告' });
  first.save();
  const file = readFileSync(join(folder, 'all.json'), 'utf8');
  expect(file).not.toMatch(/geheim1|123456/);

  // An older sandbox saved the leader's title like this.
  writeFileSync(join(folder, 'all.json'), file.replace('掌门人', '会长'));
  const second = open();
  const found = second.accounts.find('neu');
  expect(found && second.accounts.isPasswordCorrect(found, 'geheim1')).toBe(true);
  expect(found && second.accounts.isPasswordCorrect(found, 'geheim2')).toBe(false);
  const back = new Owner(second.world, found?.roles[0]);
  expect(back.last(SM.NEWMAP)).toMatchObject({ param: 26, tag: 22 });
  expect(back.requestBag()).toEqual(owner.requestBag());
  expect(back.last(SM.CHANGEGUILDNAME).body).toBe('青云阁/掌门人');
  // A new item doesn't get the id of an old one.
  expect(back.addItem('铁剑').MakeIndex).toBeGreaterThan(kept);
});

test('after a restart, a new red packet does not get the id of a saved one', () => {
  const giveRedPacket = (sandbox: Sandbox) => {
    const giver = new Owner(sandbox.world, sandbox.accounts.find('test')?.roles[0]);
    giver.ask(CM.SENDREDPACKED, { record: 100, param: 1, tag: 1, series: 3, text: '恭喜' });
    return giver.last(SM.REDPACK).record;
  };
  const first = open();
  const savedId = giveRedPacket(first);
  first.save();
  expect(giveRedPacket(open())).toBeGreaterThan(savedId);
});

test('saved items of a kind that no longer exists are removed at the next start of the sandbox', () => {
  const first = open();
  const role = first.accounts.find('test')?.roles[0];
  const owner = new Owner(first.world, role);
  owner.ask(CM.HEROLOGON);
  for (const name of ['铁剑', '战斧']) owner.ask(CM.MASTERBAGTOHEROBAG, { record: owner.addItem(name).MakeIndex });
  const { items, companions } = role?.parts ?? {};
  const things = [items?.bag[0], items?.worn[0], companions?.bag[0], companions?.worn[0]];
  for (const item of things) Object.assign(item ?? {}, { name: '旧物' });
  first.save();
  const second = open();
  const back = new Owner(second.world, second.accounts.find('test')?.roles[0]);
  expect(back.last(SM.HEROBAGITEMS).body.map(({ s }) => s.Name)).toEqual(['战斧']);
  expect(JSON.stringify(back.player.role.parts)).not.toContain('旧物');
  back.world.advanceClock(1000);
});

test('a damaged save file is renamed and does not stop the sandbox from starting', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const path = join(folder, 'all.json');
  writeFileSync(path, '[{"name":"te');
  const sandbox = open();
  expect(sandbox.accounts.find('test')).toBeDefined();
  sandbox.save();
  expect(readFileSync(`${path}.broken`, 'utf8')).toContain('te');
  expect([existsSync(path), existsSync(`${path}.new`)]).toEqual([true, false]);
});

test('if saving fails repeatedly, the error is reported only once, and a later attempt can succeed', () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const path = join(folder, 'all.json');
  const sandbox = open();
  // A folder of this name keeps the sandbox from writing its file.
  mkdirSync(`${path}.new`);
  sandbox.save();
  sandbox.save();
  expect([told.mock.calls.length, existsSync(path)]).toEqual([1, false]);
  rmSync(`${path}.new`, { recursive: true });
  sandbox.save();
  expect(existsSync(path)).toBe(true);
});

test('a full disk does not damage the existing save file', () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const path = join(folder, 'all.json');
  const sandbox = open();
  sandbox.save();
  const saved = readFileSync(path, 'utf8');
  sandbox.accounts.register('Neu', 'geheim1');
  // On a full disk, the first write stores only some bytes, without an error. The next one fails.
  const disk = vi.spyOn(fs, 'writeSync').mockReturnValueOnce(9);
  disk.mockImplementation(() => {
    throw new Error('ENOSPC');
  });
  syncBuiltinESMExports();
  sandbox.save();
  disk.mockRestore();
  syncBuiltinESMExports();
  expect([told.mock.calls.length, readFileSync(path, 'utf8')]).toEqual([1, saved]);
  sandbox.save();
  expect(open().accounts.find('neu')).toBeDefined();
});

const ask = (ident: number) => ({ message: new Message(ident, 0, 0, 0, 0) });

test('the sandbox does not start if one request has two answers defined', () => {
  const row = { handle: () => {}, refusal: noReply };
  expect(() => new RequestDispatcher([{ EAT: row }, { EAT: row }], new Faults(), () => {})).toThrow('EAT');
  expect(() => new RequestDispatcher(requestTables, new Faults(), () => {})).not.toThrow();
});

test('the sandbox can be ordered to refuse or delay certain requests', () => {
  vi.useFakeTimers();
  const faults = new Faults();
  const sent: number[] = [];
  const answers = new RequestDispatcher(
    [
      {
        EAT: {
          handle: ({ message }) => void (message.record < 0 ? refuse(9) : sent.push(1)),
          refusal: (_ask, reason = 0) => packet(SM.EAT_FAIL, { record: reason }),
        },
        SAY: { handle: () => void sent.push(2), refusal: noReply },
      },
    ],
    faults,
    (_ask, news) => sent.push(-(news as Packet).record),
  );
  const eat = (times: number) => {
    sent.length = 0;
    for (let i = 0; i < times; i++) answers.dispatch(ask(CM.EAT));
    return sent;
  };
  faults.refuseRequests([CM.EAT], { times: 2, reason: 7 });
  expect(eat(3)).toEqual([-7, -7, 1]);
  faults.refuseRequests([], { every: 2, reason: 5 });
  faults.refuseRequests([CM.EAT], { every: 3, reason: 3 });
  expect(eat(3)).toEqual([1, 1, -3]);
  answers.dispatch(ask(CM.SAY));
  answers.dispatch(ask(CM.SAY));
  expect(sent.slice(3)).toEqual([2]);
  faults.refuseRequests([CM.EAT], { every: 0, times: 0 });
  faults.delayAnswers([CM.EAT], 500);
  expect(eat(1)).toEqual([]);
  vi.advanceTimersByTime(500);
  expect(sent).toEqual([1]);
});
