import { expect, test } from 'vitest';
import { cave } from '../../../sandbox/data/maps';
import { BASE_BAG_SLOTS } from '../../../sandbox/items/inventory';
import { itemKinds } from '../../../sandbox/items/item-kinds';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
import { createWorld } from '../../../sandbox/world/index';
import type { ReceivedBodies } from '../../../src/defs/bodies';
import { U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { TAbility } from '../../../src/defs/records/ability';
import { THumFeature } from '../../../src/defs/records/actor';
import { TClientItem, TStdItem } from '../../../src/defs/records/item';
import { titleInfos } from '../../../src/items/descriptions/title';
import { getItemType } from '../../../src/items/rules/slots';
import { toParamAndTag } from '../../../src/net/words';
import { Owner } from './owner';

/** Requests about an item: the item to try them on, their fields, and the answers for success and for refusal. */
const moves: [
  request: keyof typeof CM,
  item: string,
  fields: object,
  granted: keyof ReceivedBodies,
  refused: keyof ReceivedBodies,
][] = [
  ['EAT', '大红药', {}, SM.EAT_OK, SM.EAT_FAIL],
  ['DROPITEM', '铁剑', { param: 1 }, SM.DROPITEM_SUCCESS, SM.DROPITEM_FAIL],
  ['TAKEONITEM', '铁剑', { param: 1 }, SM.TAKEON_OK, SM.TAKEON_FAIL],
  ['PACKAGEITEM', '狼牙', { param: 2 }, SM.PACKAGEITEM_OK, SM.PACKAGEITEM_FAIL],
];

test.each(moves)(
  'the request %s for %s changes nothing if it is refused or sent by another player',
  (...[name, item, fields, granted, refused]) => {
    const owner = new Owner();
    const thief = new Owner(owner.world, { name: '过客' });
    const { MakeIndex: record } = owner.addItem(item, 5);
    const before = owner.requestBag();
    owner.ask(CM[name], { record, ...fields }, { refused: true });
    thief.ask(CM[name], { record, ...fields });
    expect([owner, thief].map((one) => [one.all(granted).length, one.last(refused).ident])).toEqual([
      [0, refused],
      [0, refused],
    ]);
    expect(owner.requestBag()).toEqual(before);
    owner.ask(CM[name], { record, ...fields });
    expect(owner.all(granted)).toHaveLength(1);
    expect(owner.requestBag()).not.toEqual(before);
  },
);

test('part of a stack can be used, dropped, split off or merged into another stack', () => {
  const owner = new Owner();
  const stack = owner.addItem('小红药', 9).MakeIndex;
  const dura = (id = stack) => owner.requestBag().find(({ MakeIndex }) => MakeIndex === id)?.Dura;
  owner.ask(CM.EAT, { record: stack });
  // The client has removed the whole stack, so the server must send the rest again.
  expect(TClientItem.read(owner.last(SM.ADDITEM).decode())).toMatchObject({ MakeIndex: stack, Dura: 8 });
  owner.ask(CM.DROPITEM, { record: stack, param: 9 });
  expect(owner.all(SM.DROPITEM_FAIL)).toHaveLength(1);
  owner.ask(CM.DROPITEM, { record: stack, param: 3 });
  owner.ask(CM.PACKAGEITEM, { record: stack, param: 4 });
  const part = TClientItem.read(owner.last(SM.PACKAGEITEM_OK).decode());
  expect([dura(), part.Dura]).toEqual([1, 4]);
  owner.ask(CM.OVERLAPDRUG, { record: part.MakeIndex, ...toParamAndTag(stack) });
  expect([dura(), dura(part.MakeIndex)]).toEqual([5, undefined]);
  const full = owner.addItem('小红药', 18).MakeIndex;
  owner.ask(CM.OVERLAPDRUG, { record: stack, ...toParamAndTag(full) });
  expect([dura(full), dura()]).toEqual([20, 3]);
});

test('the player receives the new weight of the bag when an item is added or dropped', () => {
  const owner = new Owner();
  const weight = () => {
    owner.world.advanceClock(100);
    return TAbility.read(owner.last(SM.ABILITY).decompress()).Weight;
  };
  const before = weight();
  const { MakeIndex: record, s } = owner.addItem('铁剑');
  expect(weight()).toBe(before + s.Weight);
  owner.ask(CM.DROPITEM, { record, param: 1 });
  expect(weight()).toBe(before);
});

test('an item on the ground goes to the first player who picks it up on its cell', () => {
  const owner = new Owner();
  const rival = new Owner(owner.world, { name: '过客' });
  const { MakeIndex: record } = owner.addItem('赤炎刀');
  owner.ask(CM.DROPITEM, { record, param: 1 });
  const { param, tag } = owner.last(SM.ITEMSHOW);
  owner.ask(CM.PICKUP, { param: param + 1, tag });
  expect(owner.hasItem(record)).toBe(false);
  // The rival stands on the same cell of another map.
  owner.world.carryOutOrders({ place: { account: '过客', map: cave.file, x: param, y: tag } });
  rival.ask(CM.PICKUP, { param, tag });
  owner.world.carryOutOrders({ place: { map: 'town', x: param, y: tag } });
  for (const one of [owner, rival]) one.ask(CM.PICKUP, { param, tag });
  expect([owner.hasItem(record), rival.hasItem(record)]).toEqual([true, false]);
  expect(rival.last(SM.ITEMHIDE).decodeText()).toBe(String(owner.id));
});

test('dropped items do not land on a door, where nobody could pick them up', () => {
  const owner = new Owner();
  const [door] = cave.doors;
  owner.world.carryOutOrders({ place: { map: cave.file, x: 26, y: 26 } });
  for (let i = 0; i < 5; i++) owner.ask(CM.DROPITEM, { record: owner.addItem('铁剑').MakeIndex, param: 1 });
  const places = owner.all(SM.ITEMSHOW).map(({ param: x, tag: y }) => ({ x, y }));
  expect(places).toHaveLength(5);
  expect(places).not.toContainEqual({ x: door?.x, y: door?.y });
});

test('an item that is dropped again stays on the ground for the full time', () => {
  const owner = new Owner();
  const { MakeIndex: record } = owner.addItem('赤炎刀');
  const drop = () => owner.ask(CM.DROPITEM, { record, param: 1 });
  const pickUp = () => {
    const { param, tag } = owner.last(SM.ITEMSHOW);
    owner.world.carryOutOrders({ place: { x: param, y: tag } });
    owner.ask(CM.PICKUP, { param, tag });
    return owner.hasItem(record);
  };
  drop();
  owner.world.advanceClock(40_000);
  expect(pickUp()).toBe(true);
  drop();
  owner.world.advanceClock(40_000);
  expect(pickUp()).toBe(true);
  drop();
  owner.world.advanceClock(60_100);
  expect(pickUp()).toBe(false);
});

test('every item that can be worn fits some character, in the slot that the client asks for', () => {
  const world = createWorld({ seed: 'dress' });
  const people = [0, 1, 2].flatMap((job) =>
    [0, 1].map((sex) => new Owner(world, { name: `试衣${job}${sex}`, job, sex, level: 60 })),
  );
  // The bags are large, since items that a player can't wear stay there.
  for (const { player } of people) Object.assign(player.role.parts?.items ?? {}, { extraBag: 200 });
  const worn = [...itemKinds.values()].flatMap(({ Name, icon: _icon, initialFields: _fresh, ...kind }) => {
    const slot = getItemType(TStdItem.read(TStdItem.write(kind)));
    return slot < 0 || Name === '残破斗笠' ? [] : [[Name, slot] as const];
  });
  expect(worn.length).toBeGreaterThan(60);
  const failed = worn.filter(([name, slot]) => {
    const wearers = people.filter((one) => {
      const { MakeIndex: record } = one.addItem(name);
      one.ask(CM.TAKEONITEM, { record, param: slot });
      return one.received.some(({ ident, record: id }) => ident === SM.TAKEON_OK && id === record);
    });
    return wearers.length === 0;
  });
  expect(failed).toEqual([]);
});

test.each([
  ['铁剑', U_Type.WEAPON, '铁剑需要等级10。'],
  ['素布裙', U_Type.DRESS, '素布裙是女装。'],
  ['凝霜杖', U_Type.WEAPON, '凝霜杖是法师用的。'],
  ['赤炎刀', U_Type.WEAPON, '赤炎刀太重了，等级高些才承受得起。'],
])('a beginner reads why he cannot wear %s', (name, param, reason) => {
  const owner = new Owner(undefined, { level: 1 });
  const { MakeIndex: record } = owner.addItem(name);
  owner.ask(CM.TAKEONITEM, { record, param });
  expect([owner.last(SM.TAKEON_FAIL).record, owner.last(SM.SYSMESSAGE).body]).toEqual([record, reason]);
});

test('a worn weapon changes the look of the character', () => {
  const owner = new Owner();
  const { MakeIndex: record } = owner.addItem('赤炎刀');
  owner.ask(CM.TAKEONITEM, { record, param: 1 });
  const look = owner.last(SM.FEATURECHANGED);
  expect(THumFeature.read(look.body.look).wWeapon).toBe(8);
  owner.ask(CM.TAKEOFFITEM, { record, param: 1 });
  expect(owner.last(SM.TAKEOFF_OK).param).toBe(2);
  expect(owner.hasItem(record)).toBe(true);
});

test('a player can store items in the warehouse only after opening it', () => {
  const owner = new Owner(undefined, { level: 1 });
  const { MakeIndex: record } = owner.addItem('铁剑');
  const store = () => owner.ask(CM.STORAGEVIEW, { record, param: 3 });
  store();
  expect(owner.hasItem(record)).toBe(true);
  owner.ask(CM.MERCHANTDLGSELECT, { record: owner.goToNpc('仓库管理员'), text: '@storage' });
  const view = owner.last(SM.STORAGEVIEW);
  expect(view).toMatchObject({ param: view.raw.length, tag: 40, series: 0 });
  // The warehouse stays open while the player walks.
  expect(owner.step(-1, 0)).toBe('+GOOD!');
  store();
  expect(owner.hasItem(record)).toBe(false);
  owner.ask(CM.STORAGEVIEW, { record, param: 1 }, { refused: true });
  expect(owner.last(SM.STORAGEVIEW)).toMatchObject({ record: 0, tag: 1, series: 1 });
  owner.ask(CM.STORAGEVIEW, { record, param: 1 });
  expect(owner.last(SM.STORAGEVIEW)).toMatchObject({ record, param: 0, tag: 0 });
  expect(owner.hasItem(record)).toBe(true);
});

test('a merchant buys and sells only items of its own trade, for gold', () => {
  const owner = new Owner(undefined, { level: 1 });
  const smith = owner.goToNpc('铁匠');
  const gold = () => owner.last(SM.GOLDCHANGED).record;
  const say = (text: string) => owner.ask(CM.MERCHANTDLGSELECT, { record: smith, text });
  say('@buy 木剑');
  expect(gold()).toBe(950);
  say('@buy 战斧');
  expect(owner.all(SM.SYSMESSAGE).map(({ body }) => body)).toContain('你的金币不够。');
  say('@buy 布衣');
  expect(owner.all(SM.GOLDCHANGED)).toHaveLength(1);
  const { MakeIndex } = owner.requestBag().findLast(({ s }) => s.Name === '木剑') ?? { MakeIndex: 0 };
  const item = { record: smith, ...toParamAndTag(MakeIndex) };
  owner.ask(CM.MERCHANTQUERYSELLPRICE, item);
  expect(owner.last(SM.ITEMPRICE).record).toBe(25);
  owner.ask(CM.MERCHANTQUERYSELLPRICE, { ...item, ...toParamAndTag(owner.addItem('小红药').MakeIndex) });
  expect(owner.last(SM.ITEMPRICE).record).toBe(-1);
  owner.ask(CM.USERSELLITEM, item);
  expect([gold(), owner.hasItem(MakeIndex)]).toEqual([975, false]);
  owner.world.carryOutOrders({ place: { map: 'cave' } });
  owner.ask(CM.USERSELLITEM, { ...item, ...toParamAndTag(owner.addItem('铁剑').MakeIndex) });
  expect(owner.all(SM.USERSELLITEM_FAIL)).toHaveLength(1);
});

test('a second tap at the same place in the window of an NPC never buys anything', () => {
  const owner = new Owner(undefined, { level: 60 });
  const choices = () => {
    const links = owner.last(SM.MERCHANTSAY).body.matchAll(/<FONTEX:[^:]*:(\d+:\d+):[^>]*\/(@[^>]*)>/g);
    return new Map([...links].map(([, place, command = '']) => [place, command]));
  };
  const state = () => [owner.player.role.parts?.items.gold, owner.player.role.parts?.companions.isCalled];
  for (const { name } of townspeople) {
    const record = owner.goToNpc(name);
    owner.ask(CM.CLICKNPC, { record });
    for (const [place, command] of choices()) {
      owner.ask(CM.CLICKNPC, { record });
      owner.ask(CM.MERCHANTDLGSELECT, { record, text: command });
      const before = state();
      owner.ask(CM.MERCHANTDLGSELECT, { record, text: choices().get(place) ?? '@exit' });
      expect([name, command, ...state()]).toEqual([name, command, ...before]);
    }
  }
});

test('bought potions are added to a stack, and sorting the bag merges the other stacks', () => {
  const owner = new Owner(undefined, { level: 1 });
  const stacks = () => owner.requestBag().flatMap(({ s, Dura }) => (s.Name === '小红药' ? [Dura] : []));
  expect(stacks()).toEqual([10]);
  const apothecary = owner.goToNpc('药师');
  owner.ask(CM.MERCHANTDLGSELECT, { record: apothecary, text: '@buy 小红药' });
  owner.ask(CM.BUYSHOPITEM, { param: 12, text: '小红药' });
  expect(stacks()).toEqual([20, 3]);
  owner.addItem('小红药', 5);
  owner.ask(CM.SAY, { text: '@整理包裹' });
  expect(stacks()).toEqual([20, 8]);
});

test.each([
  ['行军锦囊', '小红药'],
  ['小蓝药包', '小蓝药'],
])('the contents of the pack %s take its slot in a full bag', (pack, inside) => {
  const owner = new Owner(undefined, { level: 1 });
  const { MakeIndex: record } = owner.addItem(pack);
  for (const { MakeIndex, s } of owner.requestBag())
    if (s.Name === inside) owner.ask(CM.DROPITEM, { record: MakeIndex, param: 10 });
  while (owner.requestBag().length < 46) owner.addItem('铁剑');
  owner.ask(CM.EAT, { record });
  expect(owner.requestBag().filter(({ s }) => s.Name === inside)).toHaveLength(1);
  expect([owner.requestBag().length, owner.hasItem(record)]).toEqual([46, false]);
});

test('charms can be taken out of their box one by one until it is empty', () => {
  const owner = new Owner(undefined, { level: 1 });
  const { MakeIndex: record } = owner.addItem('灵符匣', 2);
  const charms = () => owner.requestBag().filter(({ s }) => s.Name === '护身符').length;
  for (const left of [true, false]) {
    owner.ask(CM.PACKAGEITEM, { record, param: 1 });
    expect(owner.hasItem(record)).toBe(left);
  }
  owner.ask(CM.PACKAGEITEM, { record, param: 1 });
  expect([charms(), owner.all(SM.PACKAGEITEM_FAIL).length]).toEqual([2, 1]);
});

test.each([
  ['开天斩', {}, '学习开天斩需要等级35。'],
  ['天火术', {}, '天火术是法师学的。'],
  ['狼牙', {}, '狼牙不能这样使用。'],
  ['开天斩', { level: 40 }, '开天斩已经学会了。'],
  ['修复神水', {}, '身上的装备都完好，不需要修复。'],
])('a player who cannot use the item %s is told why (character: %o)', (name, role, reason) => {
  const owner = new Owner(undefined, { level: 1, ...role });
  owner.ask(CM.EAT, { record: owner.addItem(name).MakeIndex });
  const { MakeIndex: record } = owner.addItem(name);
  owner.ask(CM.EAT, { record });
  expect([owner.last(SM.EAT_FAIL).record, owner.last(SM.SYSMESSAGE).body]).toEqual([record, reason]);
  expect(owner.hasItem(record)).toBe(true);
});

test('a repair potion repairs what the player wears', () => {
  const owner = new Owner();
  const clothes = owner.player.role.parts?.items.worn[U_Type.DRESS];
  if (clothes) clothes.dura -= 1000;
  owner.ask(CM.EAT, { record: owner.addItem('修复神水').MakeIndex });
  expect(owner.all(SM.EAT_OK)).toHaveLength(1);
  expect(clothes?.dura).toBe(clothes?.duraMax);
});

test('the player is told why the hero cannot learn from a book', () => {
  const owner = new Owner(undefined, { level: 40 });
  owner.ask(CM.HEROLOGON);
  const { MakeIndex: record } = owner.addItem('缚灵阵');
  owner.ask(CM.MASTERBAGTOHEROBAG, { record });
  owner.ask(CM.HEROEAT, { record });
  expect(owner.last(SM.HEROEAT_FAIL).record).toBe(record);
  expect(owner.last(SM.SYSMESSAGE).body).toBe('缚灵阵是道士学的。');
});

test('a full bag accepts no more items until the player buys more slots', () => {
  const owner = new Owner();
  owner.fillBag();
  expect(() => owner.addItem('铁剑')).toThrow('no room');
  const worn = owner.player.role.parts?.items.worn[U_Type.DRESS]?.id ?? 0;
  owner.ask(CM.TAKEOFFITEM, { record: worn, param: U_Type.DRESS });
  expect([owner.last(SM.TAKEOFF_FAIL).record, owner.last(SM.SYSMESSAGE).body]).toEqual([worn, '你的包裹满了。']);
  owner.world.carryOutOrders({ mail: { title: '礼物', items: { 铁剑: 1, 木剑: 1 } } });
  owner.ask(CM.GETALLMAIL);
  expect(owner.all(SM.MAIL_FAIL)).toHaveLength(1);
  expect(owner.requestBag()).toHaveLength(BASE_BAG_SLOTS);
  owner.world.carryOutOrders({ give: { gold: 9000 } });
  owner.ask(CM.EXTENDLOCKEDBAGSLOT);
  expect(() => owner.addItem('铁剑')).not.toThrow();
});

test('a player whose request is refused gets exactly one reason', () => {
  const owner = new Owner(undefined, { level: 40 });
  const noticesOf = (act: () => void) => {
    const before = owner.all(SM.SYSMESSAGE).length;
    act();
    return owner
      .all(SM.SYSMESSAGE)
      .slice(before)
      .map(({ body }) => body);
  };
  const smith = owner.goToNpc('铁匠');
  const buy = () => owner.ask(CM.MERCHANTDLGSELECT, { record: smith, text: '@buy 木剑' });
  const [sword, pills] = [owner.addItem('铁剑'), owner.addItem('小红药')].map(({ MakeIndex }) => MakeIndex);
  owner.ask(CM.HEROLOGON);
  owner.ask(CM.MASTERBAGTOHEROBAG, { record: pills });
  owner.ask(CM.HEROLOGON);
  expect(noticesOf(() => owner.ask(CM.HEROEAT, { record: pills }))).toEqual(['你的英雄不在身边，或是倒下了。']);
  const { items } = owner.player.role.parts ?? {};
  Object.assign(items?.bag.find(({ id }) => id === sword) ?? {}, { dura: 1 });
  Object.assign(items ?? {}, { gold: 0 });
  const mend = () => owner.ask(CM.USERREPAIRITEM, { record: smith, ...toParamAndTag(sword ?? 0) });
  const widen = () => owner.ask(CM.EXTENDLOCKEDBAGSLOT);
  for (const act of [buy, mend, widen]) expect(noticesOf(act)).toEqual(['你的金币不够。']);
  owner.fillBag();
  expect(noticesOf(buy)).toEqual(['你的包裹满了。']);
});

test.each([
  ['青溪勇士', '[永久称号]'],
  ['百毒不侵', '剩余时间: 168 小时 '],
])('the card of the title %s begins with "%s"', (title, line) => {
  expect(titleInfos(new Owner().addItem(title))[0]).toMatchObject({ text: line });
});
