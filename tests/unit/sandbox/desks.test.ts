import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Role } from '../../../sandbox/accounts';
import { CM, SM } from '../../../src/defs/ids';
import { Owner } from './owner';

const SECOND = 1000;
const DAY = 86_400 * SECOND;

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 4, 1, 12) }));
afterEach(() => vi.useRealTimers());

class Guest extends Owner {
  /** Chooses something on a page that a button has opened. */
  choose(text: string) {
    this.ask(CM.MERCHANTDLGSELECT, { record: this.id, text });
  }
  /** Number of pieces of an item in the bag. Potions are stacked; of other kinds, each piece is an item of its own. */
  pieces(name: string) {
    const things = this.requestBag().filter(({ s }) => s.Name === name);
    return name === '小红药' ? things.reduce((sum, { Dura }) => sum + Dura, 0) : things.length;
  }
  get ingots() {
    return this.player.role.parts?.items.ingots ?? 0;
  }
}

/** The same character in a new world, read from his saved data. */
const restarted = ({ player }: Guest) => new Guest(undefined, JSON.parse(JSON.stringify(player.role)) as Role);

test('the daily gift is given only once a day, even after a restart of the sandbox', () => {
  const first = new Guest();
  first.ask(CM.GUI, { record: -1, text: '福利大厅' });
  expect(first.last(SM.MERCHANTSAY).body).toContain('@领取 今日份');
  const before = first.pieces('小红药');
  first.choose('@领取 今日份');
  first.choose('@领取 今日份');
  expect(first.pieces('小红药')).toBe(before + 5);
  const second = restarted(first);
  second.choose('@领取 今日份');
  expect(second.pieces('小红药')).toBe(before + 5);
  vi.setSystemTime(Date.now() + DAY);
  const third = restarted(second);
  third.choose('@领取 今日份');
  expect(third.pieces('小红药')).toBe(before + 10);
});

test('a gift that is refused costs the player nothing and can still be taken later', () => {
  const guest = new Guest();
  const { items } = guest.player.role.parts ?? {};
  if (!items) throw new Error('no belongings');
  const refuses = (gift: string) => {
    const before = JSON.stringify(items);
    guest.choose(`@领取 ${gift}`);
    expect(JSON.stringify(items)).toBe(before);
  };
  refuses('今日茶点');
  refuses('待满一刻钟');
  const { ingots } = items;
  items.ingots = 99;
  refuses('贵宾椅');
  items.ingots = ingots + 100;
  const { bag } = items;
  const [thing] = [...bag];
  if (!thing) throw new Error('an empty bag');
  const full = Array.from({ length: 200 }, (_one, index) => ({ ...thing, name: '铁剑', id: index + 1 }));
  items.bag = full;
  refuses('贵宾椅');
  items.bag = bag;
  guest.choose('@领取 贵宾椅');
  expect([guest.ingots, guest.pieces('福字指环')]).toEqual([ingots, 1]);
  guest.world.advanceClock(SECOND);
  Object.assign(guest.player.role.parts?.scene ?? {}, { seconds: 15 * 60 - 1 });
  refuses('待满一刻钟');
  guest.world.advanceClock(SECOND);
  expect(guest.last(SM.SENDH5TOPEFFECT)).toMatchObject({ record: 9, param: 1 });
  const before = guest.pieces('大红药');
  guest.choose('@领取 待满一刻钟');
  expect(guest.pieces('大红药')).toBe(before + 3);
  refuses('待满一刻钟');
});
