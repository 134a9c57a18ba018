import { expect, test, vi } from 'vitest';
import { seeded } from '../../../sandbox/data/random';
import { ArmyNews } from '../../../src/companions/generals/army-news';
import { parts } from '../../../src/companions/generals/parts';
import { Config } from '../../../src/defs/config';
import { DIR_Type, HEROSUMMON_Type, U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { input } from '../../../src/engine/controls/input';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { EventMgr, type GameEvents } from '../../../src/engine/event-bus';
import { equipmentItems } from '../../../src/items/item-moves';
import { sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { sendDropItem } from '../../../src/items/net/requests';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import type { LoadedImage } from '../../../src/res/animation/pack-pictures';
import { companionOrders } from '../../../src/scene/hud/companion-orders';
import { sendHeroList, sendSay } from '../../../src/scene/net/requests';
import { asked, deliver, listenTo } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Visitor } from '../sandbox/visitor';
import { stage } from '../stage';
import { readNotice, useWindows, viewOf } from './windows';

// Icons load at once.
vi.mock('../../../src/res/animation/pack-pictures', () => ({
  loadImg: (_id: number, _kind: string, loaded: (image: LoadedImage) => void) =>
    loaded({ imgUrl: { width: 50, height: 50 } } as LoadedImage),
}));

useWindows();

const window = viewOf('NewHero');
const EVERYTHING = 4;
const stageCount = () => window.texts('onStageNum')[0];

/** Enters as a player of level 40, who has twelve generals, and opens their window. */
function army(seed: string, items: Readonly<Record<string, number>> = {}) {
  const world = enterWorld(seed, 40);
  const exchange = () => {
    for (let i = 0; i < EVERYTHING; i++) world.exchange();
  };
  stage.canvas.add(ArmyNews);
  send(sendHeroList());
  exchange();
  world.world.order({ give: { items } });
  send(sendHeroList());
  exchange();
  const generals = () => world.role.parts?.army ?? [];
  return {
    ...world,
    exchange,
    exchangeSome: world.exchange,
    generals,
    /** Chooses a general by his place in the list. Returns his name. */
    choose(index: number) {
      window.find('heroList').get(VirtualList)?.selected?.({ node: stage.canvas }, index);
      exchange();
      return window.texts('heroTitle')[0]?.split(' ')[1];
    },
    worn: (name: string | undefined) =>
      Object.values(generals().find((one) => one.name === name)?.worn ?? {}).map((item) => item.name),
  };
}

/** Names of the items that the chosen general wears, as the window shows them. */
function shownWorn() {
  window.press('sp_mask');
  return parts.flatMap(({ cell }) => {
    window.press(`figure/equipment/${cell}`);
    const isWorn = window.isShown('equipDetails');
    const name = isWorn ? window.texts('equipDetails/lab_name') : [];
    window.press('sp_mask');
    return name;
  });
}

/** Taps an item in the list of its slot. Returns the word on the button for it. */
function tap(part: (typeof parts)[number]['cell'], index: number) {
  window.press(`figure/equipment/${part}`);
  if (window.isShown('equipDetails')) window.press('sp_mask');
  window.find('details/equipmentView/candidates').get(VirtualList)?.selected?.({ node: stage.canvas }, index);
  return window.texts('equipDetails').at(-1);
}
const act = () => window.press('equipDetails/btn_equipReplace');

const REPLACE = 'replace/popup/replaceList/content/replace/btn_replace';

test('at most ten generals are on stage, and an eleventh replaces one of them', () => {
  const { choose, exchange, faults, generals } = army('stage');
  const onStage = () => generals().filter((one) => one.isOnStage);
  for (let i = 0; i < 10; i++) {
    choose(i);
    window.press('btn_onStage');
    exchange();
  }
  expect([stageCount(), Config.isSummon]).toEqual(['10/10', HEROSUMMON_Type.NOSTAGE]);
  const name = choose(10);
  window.press('btn_onStage');
  expect(window.texts('replace/popup/replaceList').filter((text) => text === '替换')).toHaveLength(10);

  // The former general leaves the stage, but the server refuses the new one. The player closes the list.
  faults.refuse([CM.HERO_BATTLE_ONOFF], { every: 2 });
  window.press(REPLACE);
  exchange();
  expect([readNotice(), stageCount()]).toEqual([['上阵失败, 请重试!'], '9/10']);
  window.press('replace/popup/btn_closeReplace');
  faults.refuse([CM.HERO_BATTLE_ONOFF], { times: 0 });
  choose(11);
  window.press('btn_onStage');
  exchange();
  expect([stageCount(), window.texts('btn_onStage')]).toEqual(['10/10', ['下阵']]);

  choose(10);
  window.press('btn_onStage');
  window.press(REPLACE);
  exchange();
  expect([stageCount(), window.isShown('replace'), onStage().some((one) => one.name === name)]).toEqual([
    '10/10',
    false,
    true,
  ]);

  // This time the former general may not leave. When he does later, nobody takes his place.
  choose(0);
  window.press('btn_onStage');
  faults.refuse([CM.HERO_BATTLE_ONOFF]);
  window.press(REPLACE);
  exchange();
  expect([readNotice(), stageCount()]).toEqual([['上阵失败, 请重试!'], '10/10']);
  window.press('replace/popup/btn_closeReplace');
  for (const index of Array.from({ length: 12 }, (_, i) => i)) {
    choose(index);
    if (window.texts('btn_onStage')[0] === '下阵') window.press('btn_onStage');
    exchange();
  }
  expect([stageCount(), Config.isSummon]).toEqual(['0/10', HEROSUMMON_Type.NOHERO]);
});

test('generals put on items from the bag, replace them, and swap them with each other', () => {
  const { belongings, choose, exchange, worn } = army('dress', { 木剑: 1, 战斧: 1, 皮靴: 1 });
  const [first, second] = [choose(1), choose(2)];
  expect([tap('btn_weapon', 0), shownWorn()]).toEqual(['穿戴', []]);
  tap('btn_weapon', 0);
  for (let taps = 0; taps < 2; taps++) act();
  expect(asked.map(({ ident }) => ident)).toEqual([CM.ARMY_TAKEONOFF_ITEM]);
  exchange();
  const [weapon] = shownWorn();
  expect([weapon, worn(second)]).toEqual([expect.any(String), [weapon]]);

  // Another weapon in its place.
  expect(tap('btn_weapon', 1)).toBe('更换');
  act();
  exchange();
  const [better = ''] = shownWorn();
  // The former one can be put on again.
  expect(tap('btn_weapon', 0)).toBe('更换');
  window.press('sp_mask');
  expect([better === weapon, worn(second)]).toEqual([false, [better]]);

  // The first general takes this weapon. He has nothing to give for it.
  choose(1);
  expect(tap('btn_weapon', 1)).toBe('互换');
  act();
  exchange();
  expect([shownWorn(), worn(first), worn(second)]).toEqual([[better], [better], []]);

  // Now both have a weapon.
  choose(2);
  tap('btn_weapon', 0);
  act();
  exchange();
  const before = [worn(first), worn(second)];
  expect(tap('btn_weapon', 1)).toBe('互换');
  act();
  exchange();
  expect([worn(second), worn(first)]).toEqual(before);
  expect(shownWorn()).toEqual(worn(second));

  window.press('figure/equipment/btn_weapon');
  window.press('equipDetails/btn_equip_take_off');
  exchange();
  expect([shownWorn(), worn(second)]).toEqual([[], []]);
  expect(belongings().client).toEqual(belongings().server);
});

test.each([
  ['the first take-off', 1, ['卸下失败']],
  ['the second take-off', 2, ['卸下失败']],
  ['the first take-on', 3, ['穿戴失败']],
  ['the second take-on', 4, ['穿戴失败']],
])('if %s of a swap is refused, the window shows what each general really wears', (_step, step, told) => {
  const { belongings, choose, exchange, faults, worn } = army('refused');
  const names = [choose(1), choose(2)];
  tap('btn_weapon', 0);
  act();
  exchange();
  choose(1);
  tap('btn_weapon', 1);
  act();
  exchange();
  faults.refuse([CM.ARMY_TAKEONOFF_ITEM], { every: step });
  tap('btn_weapon', 0);
  act();
  exchange();
  faults.refuse([CM.ARMY_TAKEONOFF_ITEM], { times: 0 });
  expect([readNotice(), shownWorn()]).toEqual([told, worn(names[0])]);
  choose(2);
  expect(shownWorn()).toEqual(worn(names[1]));
  expect(belongings().client).toEqual(belongings().server);
});

test('a general cannot replace an item without two free places in the bag', () => {
  const { choose, exchange, world, worn } = army('full', { 木剑: 1, 战斧: 1 });
  const name = choose(1);
  tap('btn_weapon', 0);
  act();
  exchange();
  const before = worn(name);
  const free = Config.g_BagItemsList.filter((place) => !place).length;
  for (let item = 1; item < free; item++) world.order({ give: { items: { 皮靴: 1 } } });
  exchange();
  expect(tap('btn_weapon', 1)).toBe('更换');
  act();
  exchange();
  expect([readNotice(), worn(name)]).toEqual([['背包已满, 无法替换'], before]);
});

test('a late answer about equipment does not change the general that is shown now', () => {
  const { choose, exchange, worn } = army('late');
  const first = choose(1);
  tap('btn_weapon', 0);
  act();
  choose(2);
  expect([shownWorn(), worn(first).length]).toEqual([[], 1]);
  exchange();
  choose(1);
  expect(shownWorn()).toEqual(worn(first));
});

test('unanswered and refused requests do not block the items and panels of generals', () => {
  const { choose, exchange, exchangeSome, generals, worn } = army('silence');
  const shownName = () => window.texts('details/abilities/attributes/lab_name')[0]?.split(' ').at(-1);
  // The client asks for the second and the third general, but only the third request is answered.
  const select = (index: number) => window.find('heroList').get(VirtualList)?.selected?.({ node: stage.canvas }, index);
  select(1);
  asked.length = 0;
  select(2);
  exchange();
  expect(shownName()).toBe(generals().find(({ name }) => name === window.texts('heroTitle')[0]?.split(' ')[1])?.name);

  const name = choose(1);
  tap('btn_weapon', 0);
  act();
  asked.length = 0;
  deliver(packet(SM.ARMY_TAKEONOFF_ITEM));
  expect(readNotice()).toEqual(['穿戴失败']);
  tap('btn_weapon', 0);
  act();
  asked.length = 0;
  stage.run(8.1);
  tap('btn_weapon', 0);
  act();
  exchangeSome();
  expect([worn(name).length, shownWorn()]).toEqual([1, worn(name)]);
});

test('the abilities of a general appear, even if they arrive while the replacement list is open', () => {
  const { choose, exchange } = army('popup');
  for (let i = 0; i < 10; i++) {
    choose(i);
    window.press('btn_onStage');
    exchange();
  }
  window.find('heroList').get(VirtualList)?.selected?.({ node: stage.canvas }, 10);
  window.press('btn_onStage');
  exchange();
  window.press('replace/popup/btn_closeReplace');
  const title = window.texts('heroTitle')[0]?.split(' ')[1] ?? '-';
  expect(window.texts('details/abilities/attributes')[0]).toContain(title);
});

test('after a connection is lost during a change of equipment, the window matches the server', () => {
  const { belongings, choose, cut, exchange, exchangeSome, worn } = army('cut');
  const name = choose(1);
  tap('btn_weapon', 0);
  act();
  exchange();
  tap('btn_weapon', 1);
  act();
  // The server has taken the old weapon off, but the answer is lost.
  exchangeSome(1, 0);
  cut();
  EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
  exchange();
  send(sendHeroList());
  exchange();
  choose(1);
  expect([worn(name), shownWorn()]).toEqual([[], []]);
  expect(tap('btn_weapon', 0)).toBe('穿戴');
  act();
  exchange();
  expect([worn(name).length, shownWorn()]).toEqual([1, worn(name)]);
  expect(belongings().client).toEqual(belongings().server);
});

test('generals on stage appear when called, and disappear when called back or taken off the stage', () => {
  const { choose, exchange, world } = army('call');
  const watcher = new Visitor(world, { name: '过客' });
  const near = () => {
    const gone = new Set(watcher.all(SM.DISAPPEAR).map(({ record }) => record));
    const come = watcher.all(SM.TURN).filter(({ body, record }) => body.name.includes('的武将') && !gone.has(record));
    return new Set(come.map(({ record }) => record)).size;
  };
  for (const index of [0, 1, 2]) {
    choose(index);
    window.press('btn_onStage');
    exchange();
  }
  const call = () => {
    companionOrders.call();
    exchange();
    world.pass(200);
  };
  call();
  expect([near(), Config.isSummon]).toEqual([3, HEROSUMMON_Type.ONSTAGE]);
  call();
  expect(near()).toBe(0);
  call();
  window.press('btn_onStage');
  exchange();
  expect(near()).toBe(2);
});

test('called generals show new equipment and fight attackers, except in a safe place', () => {
  const { ask, choose, exchange, world } = army('guard');
  choose(0);
  window.press('btn_onStage');
  exchange();
  const robber = new Visitor(world, { name: '劫匪', level: 60 });
  robber.ask(CM.H5ATTACKMODE, { record: 0 });
  ask(CM.H5ATTACKMODE, { record: 0 });
  world.order({ place: { account: 'test', x: 60, y: 60 } });
  world.order({ place: { account: '劫匪', x: 60, y: 61 } });
  companionOrders.call();
  exchange();
  world.pass(3000);
  const { id } = robber.findActor('的武将');
  window.press('btn_auto_wear');
  exchange();
  const looks = robber.all(SM.FEATURECHANGED).filter(({ record }) => record === id);
  expect(looks.length).toBeGreaterThan(0);

  const blows = () => robber.all(SM.HIT).filter(({ record }) => record === id).length;
  expect(blows()).toBe(0);
  robber.ask(CM.HIT, { tag: DIR_Type.UP });
  world.pass(5000);
  expect(blows()).toBeGreaterThan(0);
  world.order({ place: { x: 50, y: 44 } });
  const before = blows();
  world.pass(5000);
  expect(blows()).toBe(before);
});

test('after the last general has fallen, the button calls the generals again', () => {
  const { choose, exchange, world } = army('fall');
  for (const index of [0, 1]) {
    choose(index);
    window.press('btn_onStage');
    exchange();
  }
  const watcher = new Visitor(world, { name: '过客' });
  const generals = () =>
    new Set(watcher.all(SM.TURN).flatMap(({ body, record }) => (body.name.includes('的武将') ? record : [])));
  const fallen = () => watcher.all(SM.DEATH).filter(({ record }) => generals().has(record)).length;
  world.order({ peace: false, place: { x: 60, y: 60 } });
  companionOrders.call();
  exchange();
  world.order({ hunt: { kind: 'chief', count: 8 } });
  for (let i = 0; i < 2000 && fallen() < 2; i++) {
    expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
    world.order({ hurt: { power: -10_000 } });
    world.pass(100);
    exchange();
  }
  expect([fallen(), Config.isSummon]).toEqual([2, HEROSUMMON_Type.NOSTAGE]);
  companionOrders.call();
  exchange();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
});

test.each<[string, (out: ReturnType<typeof army>) => void]>([
  [
    'the last general has fallen meanwhile',
    ({ world }) => {
      const watcher = new Visitor(world, { name: '过客' });
      world.order({ place: { x: 60, y: 60 }, hunt: { kind: 'chief', count: 8 } });
      const { id } = watcher.findActor('的武将');
      const hasFallen = () => watcher.all(SM.DEATH).some(({ record }) => record === id);
      for (let i = 0; i < 2000 && !hasFallen(); i++) {
        world.order({ hurt: { power: -10_000 } });
        world.pass(100);
      }
      expect(hasFallen()).toBe(true);
    },
  ],
  [
    'the player has fallen meanwhile',
    ({ world }) => {
      world.order({ hurt: { power: 1e9 } });
      EventMgr.raiseEvent('ROLE_DIE');
    },
  ],
  [
    'the formation has changed meanwhile',
    ({ choose }) => {
      const recalled = asked.splice(0);
      choose(1);
      window.press('btn_onStage');
      asked.push(...recalled);
    },
  ],
  ['nothing else has happened', () => {}],
])('after a recall, the button calls the generals again: %s', (_case, happens) => {
  const out = army('crossing');
  out.choose(0);
  window.press('btn_onStage');
  out.exchange();
  out.world.order({ peace: false, place: { x: 60, y: 60 } });
  companionOrders.call();
  out.exchange();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
  companionOrders.call();
  happens(out);
  out.exchange();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
});

test('generals disappear when the player loses the connection, even for a moment', () => {
  const { choose, cut, exchange, world } = army('line');
  choose(0);
  window.press('btn_onStage');
  exchange();
  companionOrders.call();
  exchange();
  const watcher = new Visitor(world, { name: '过客' });
  const { id } = watcher.findActor('的武将');
  cut();
  EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
  exchange();
  expect(watcher.all(SM.DISAPPEAR).some(({ record }) => record === id)).toBe(true);
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
});

test('generals disappear when the player switches the call button to the hero', () => {
  const { choose, exchange, world } = army('horn');
  choose(0);
  window.press('btn_onStage');
  const ask = (who: string) => send(sendSay(`@horn ${who}`));
  ask('武将');
  exchange();
  companionOrders.call();
  exchange();
  const watcher = new Visitor(world, { name: '过客' });
  const { id } = watcher.findActor('的武将');
  ask('英雄');
  exchange();
  expect(watcher.all(SM.DISAPPEAR).some(({ record }) => record === id)).toBe(true);
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
});

test('automatic equipment suits the level of the general', () => {
  const { choose, exchange, worn } = army('best');
  const name = choose(0);
  window.press('btn_auto_wear');
  exchange();
  const weapon = worn(name).find((item) => ['木剑', '铁剑', '战斧', '赤炎刀'].includes(item));
  expect([weapon, shownWorn().length]).toEqual(['木剑', worn(name).length]);
  // The next one gets what is left, and nothing that the first one wears.
  const next = choose(1);
  window.press('btn_auto_wear');
  exchange();
  expect(worn(next)).toEqual(['轻皮甲', '龙纹手镯']);
});

test('automatic equipment suits the level that a general has gained since he went on stage', () => {
  const { choose, exchange, worn } = army('risen', { 将魂石: 20 });
  const name = choose(0);
  const panel = 'pref_upgrade/upgrade/cont_level';
  for (const button of ['btn_onStage', 'btn_upgrade', `${panel}/btn_upgrade_ten`, 'btn_auto_wear']) {
    window.press(button);
    exchange();
  }
  expect(worn(name)).toContain('龙纹手镯');
});

test('a general gets the weapon that the player has taken off, not the one now worn', () => {
  const { choose, exchange, generals, worn } = army('own', { 铁剑: 1 });
  const name = choose(0);
  const former = Config.g_UserItemList[U_Type.WEAPON];
  const sword = itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === '铁剑');
  if (sword) equipmentItems(sword, U_Type.WEAPON);
  exchange();
  window.press('btn_auto_wear');
  exchange();
  const general = generals().find((one) => one.name === name);
  expect([Config.g_UserItemList[U_Type.WEAPON], general?.worn[U_Type.WEAPON]?.id]).toEqual([sword, former?.MakeIndex]);
  expect(worn(name)).toHaveLength(shownWorn().length);
});

test('a general keeps the old weapon if the new one has left the bag', () => {
  const { choose, exchange, worn } = army('thrown', { 铁剑: 1 });
  const name = choose(0);
  window.press('btn_auto_wear');
  exchange();
  stage.run(0.1);
  const before = worn(name);
  const swords = itemsIn(Config.g_BagItemsList).filter(({ s }) => s.StdMode === 5);
  expect(tap('btn_weapon', 0)).toBe('更换');
  for (const sword of swords) sendAndTakeFromBag(sword, sendDropItem(sword, 1));
  exchange();
  stage.run(0.1);
  act();
  exchange();
  expect([readNotice(), worn(name)]).toEqual([['穿戴失败'], before]);
  window.press('sp_mask');
  window.find('details/equipmentView/candidates').get(VirtualList)?.selected?.({ node: stage.canvas }, 1);
  expect(window.isShown('equipDetails')).toBe(false);
});

test('materials raise the level of a general, and a refused material is not used up', () => {
  const { choose, exchange, faults, generals, world } = army('raise', { 兵书残卷: 5, 将魂石: 4 });
  const name = choose(0);
  const level = () => generals().find((one) => one.name === name)?.level ?? 0;
  const start = level();
  const panel = 'pref_upgrade/upgrade/cont_level';
  const counts = () => window.texts(`${panel}/lay_materials`);
  window.press('btn_upgrade');
  exchange();
  expect([counts(), window.isShown(`${panel}/btn_how_get`)]).toEqual([['5', '4'], false]);

  const [scroll, stone] = [1, 2].map((slot) => `${panel}/lay_materials/${slot}`) as [string, string];
  faults.refuse([CM.ARMY_MATERIAL_SPECIAL], { every: 3, reason: -2 });
  for (const slot of [scroll, stone, stone, scroll]) window.press(slot);
  exchange();
  faults.refuse([CM.ARMY_MATERIAL_SPECIAL], { times: 0 });
  expect([counts(), readNotice()]).toEqual([['3', '3'], ['材料使用失败请确认物品数量']]);

  window.press(`${panel}/btn_upgrade_one`);
  exchange();
  expect([level(), window.texts(`${panel}/lab_level`)]).toEqual([start + 1, [`${start + 1}`]]);
  expect(window.texts('heroTitle')).toEqual([`LV.${start + 1} ${name}`]);

  // The remaining materials aren't enough for ten levels. All of them are used.
  window.press(`${panel}/btn_upgrade_ten`);
  exchange();
  stage.run(0.3);
  expect([counts(), window.isShown(`${panel}/btn_how_get`)]).toEqual([[], true]);
  window.press(`${panel}/btn_how_get`);
  expect(window.texts('pref_upgrade/upgrade/cont_get/content')).toEqual(['青溪镇', '枯骨洞', '商城']);
  const content = window.find('pref_upgrade/upgrade/cont_get/content').get(VirtualList);
  const shop = listenTo('ARMY_MATERIAL_OPEN_STORE');
  for (const place of [1, 2]) content?.selected?.({ node: stage.canvas }, place);
  expect([asked.map((one) => one.text()), shop.length]).toEqual([['{"name":"野外","mapId":"cave"}'], 1]);

  // What he finds can be used at once.
  asked.length = 0;
  window.press('pref_upgrade/upgrade/btn_close_view');
  world.order({ give: { items: { 将魂石: 2 } } });
  exchange();
  expect(counts()).toEqual(['2']);
});

test('a late answer about the level of one general does not change another one', () => {
  const { choose, exchange, faults, generals } = army('others', { 兵书残卷: 5, 将魂石: 40 });
  const panel = 'pref_upgrade/upgrade/cont_level';
  const open = (index: number) => {
    window.press('sp_mask');
    window.find('heroList').get(VirtualList)?.selected?.({ node: stage.canvas }, index);
    window.press('btn_upgrade');
  };
  const first = choose(0);
  const title = window.texts('heroTitle');
  open(0);
  exchange();
  faults.refuse([CM.ARMY_MATERIAL_LEVEL]);
  window.press(`${panel}/btn_upgrade_one`);
  exchange();
  readNotice();
  open(1);
  exchange();
  window.press(`${panel}/btn_upgrade_one`);
  window.press(`${panel}/lay_materials/2`);
  open(0);
  exchange();
  const levelOf = (name: string | undefined) => generals().find((one) => one.name === name)?.level;
  expect([window.texts('heroTitle'), window.texts(`${panel}/lab_level`)]).toEqual([title, [`${levelOf(first)}`]]);
  const second = choose(1);
  expect(window.texts('heroTitle')).toEqual([`LV.${levelOf(second)} ${second}`]);
});

test('a general of the highest level takes no more materials', () => {
  const { choose, exchange, generals } = army('highest', { 将魂石: 999 });
  const name = choose(0);
  window.press('btn_upgrade');
  exchange();
  const panel = 'pref_upgrade/upgrade/cont_level';
  for (let times = 0; times < 4; times++) {
    window.press(`${panel}/btn_upgrade_ten`);
    exchange();
    stage.run(0.3);
  }
  expect(generals().find((one) => one.name === name)?.level).toBe(60);
  expect(window.texts(`${panel}/lay_materials`)).toHaveLength(1);
  for (const button of ['btn_upgrade_one', 'lay_materials/2']) window.press(`${panel}/${button}`);
  expect([asked, readNotice()]).toEqual([[], ['武将已达到满级']]);
});

test('after a lost connection, the upgrade panel shows the new level of the same general', () => {
  const { choose, cut, exchange, exchangeSome, generals } = army('lost', { 将魂石: 40 });
  const name = choose(2);
  window.press('btn_upgrade');
  exchange();
  const panel = 'pref_upgrade/upgrade/cont_level';
  const [before] = window.texts(`${panel}/lab_level`);
  window.press(`${panel}/btn_upgrade_one`);
  // The general has gained a level on the server, but the answer is lost.
  exchangeSome(1, 0);
  cut();
  // Until the list comes, the window shows the old level: another press must not pay again.
  window.press(`${panel}/btn_upgrade_one`);
  send(sendHeroList());
  exchange();
  const level = generals().find((one) => one.name === name)?.level;
  expect(level).toBe(Number(before) + 1);
  expect([window.texts('heroTitle'), window.texts(`${panel}/lab_level`)]).toEqual([
    [`LV.${level} ${name}`],
    [`${level}`],
  ]);
  window.press(`${panel}/btn_upgrade_one`);
  exchange();
  expect(window.texts(`${panel}/lab_level`)).toEqual([`${Number(before) + 2}`]);
});

test('repeated taps neither use up another material nor take the player to another place', () => {
  const { choose, exchange } = army('haste', { 经验丹: 1, 兵书残卷: 2, 将魂石: 1 });
  choose(0);
  window.press('btn_upgrade');
  exchange();
  const panel = 'pref_upgrade/upgrade/cont_level';
  const tapThrice = (path: string, x: number, y: number, then = () => {}) => {
    const place = window.find(`${panel}/${path}`).toWorld({ x, y });
    for (let i = 0; i < 3; i++) {
      input.down(1, place.x, place.y);
      input.up(1, place.x, place.y);
      then();
      stage.run(0.5);
    }
  };
  tapThrice('lay_materials/1', 10, 0, exchange);
  expect(window.texts(`${panel}/lay_materials`)).toEqual(['1', '1']);

  for (const slot of [0, 2]) window.press(`${panel}/lay_materials/${slot}`);
  exchange();
  const mapInfo = { a: '一', b: '二', c: '三', d: '四', e: '五' };
  EventMgr.raiseEvent('ARMY_MATERIAL_LIST', { items: [], mapList: [{ name: '野外', mapInfo }] });
  stage.run(1);
  tapThrice('btn_how_get', -20, -6);
  expect([window.isShown('pref_upgrade/upgrade/cont_get'), asked]).toEqual([true, []]);
});

test.each(Array.from({ length: 20 }, (_, seed) => `${seed}`))(
  'after random changes on a bad connection, the window shows what generals really wear: seed %s',
  (seed) => {
    const { belongings, choose, cut, exchange, exchangeSome, faults, worn } = army(seed, {
      木剑: 1,
      战斧: 1,
      皮靴: 1,
    });
    const random = seeded(seed);
    const below = (count: number) => Math.floor(random() * count);
    faults.refuse([CM.ARMY_TAKEONOFF_ITEM, CM.TAKEONITEM], { every: 3 });
    const select = (index: number) =>
      window.find('heroList').get(VirtualList)?.selected?.({ node: stage.canvas }, index);
    for (let round = 0; round < 25; round++) {
      if (below(3) === 0) select(below(3));
      const what = tap(below(3) ? 'btn_weapon' : 'btn_shoes', below(3));
      if (what && window.isShown('equipDetails')) act();
      exchangeSome(below(3), below(4));
      if (below(20) === 0) stage.run(9);
      if (below(20) === 0) {
        cut();
        EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
        send(sendHeroList());
      }
    }
    exchange();
    for (const index of [0, 1, 2]) {
      const name = choose(index);
      expect(shownWorn().sort()).toEqual(worn(name).sort());
    }
    expect(belongings().client).toEqual(belongings().server);
  },
);
