import { expect, test, vi } from 'vitest';
import { seededRandom } from '../../../sandbox/data/random';
import { ArmyTracker } from '../../../src/companions/generals/army-tracker';
import { equipParts } from '../../../src/companions/generals/equip-parts';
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
import { ComAnim } from '../../../src/res/animation/com-anim';
import type { LoadedImage } from '../../../src/res/animation/pack-pictures';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { companionOrders } from '../../../src/scene/hud/companion-orders';
import { sendHeroList, sendSay } from '../../../src/scene/net/requests';
import { deliver, recordEvents, sentRequests } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Visitor } from '../sandbox/visitor';
import { stage } from '../stage';
import { readNotice, useCompanionWindows, viewOf } from './windows';

// Icons load at once.
vi.mock('../../../src/res/animation/pack-pictures', () => ({
  loadImg: (_id: number, _kind: string, loaded: (image: LoadedImage) => void) =>
    loaded({ imgUrl: { width: 50, height: 50 } } as LoadedImage),
}));

useCompanionWindows();

const window = viewOf('NewHero');
const EXCHANGE_ROUNDS = 4;
const stageCountText = () => window.texts('onStageNum')[0];

/** Enters as a player of level 40, who has twelve generals, and opens their window. */
function openArmy(seed: string, items: Readonly<Record<string, number>> = {}) {
  const world = enterWorld(seed, 40);
  const exchange = () => {
    for (let i = 0; i < EXCHANGE_ROUNDS; i++) world.exchange();
  };
  stage.canvas.addComponent(ArmyTracker);
  send(sendHeroList());
  exchange();
  world.world.carryOutOrders({ give: { items } });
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
      window.find('heroList').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, index);
      exchange();
      return window.texts('heroTitle')[0]?.split(' ')[1];
    },
    worn: (name: string | undefined) =>
      Object.values(generals().find((one) => one.name === name)?.worn ?? {}).map((item) => item.name),
  };
}

/** Names of the items that the chosen general wears, as the window shows them. */
function readShownEquipment() {
  window.press('sp_mask');
  return equipParts.flatMap(({ cell }) => {
    window.press(`figure/equipment/${cell}`);
    const isWorn = window.isShown('equipDetails');
    const name = isWorn ? window.texts('equipDetails/lab_name') : [];
    window.press('sp_mask');
    return name;
  });
}

/** Taps an item in the list of its slot. Returns the word on the button for it. */
function tapCandidate(part: (typeof equipParts)[number]['cell'], index: number) {
  window.press(`figure/equipment/${part}`);
  if (window.isShown('equipDetails')) window.press('sp_mask');
  window.find('details/equipmentView/candidates').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, index);
  return window.texts('equipDetails').at(-1);
}
const pressEquipButton = () => window.press('equipDetails/btn_equipReplace');

const REPLACE_BUTTON = 'replace/popup/replaceList/content/replace/btn_replace';

test('at most ten generals are on stage, and an eleventh replaces one of them', () => {
  const { choose, exchange, faults, generals } = openArmy('stage');
  const findGeneralsOnStage = () => generals().filter((general) => general.isOnStage);
  for (let i = 0; i < 10; i++) {
    choose(i);
    window.press('btn_onStage');
    exchange();
  }
  expect([stageCountText(), Config.isSummon]).toEqual(['10/10', HEROSUMMON_Type.NOSTAGE]);
  const name = choose(10);
  window.press('btn_onStage');
  expect(window.texts('replace/popup/replaceList').filter((text) => text === '替换')).toHaveLength(10);

  // The former general leaves the stage, but the server refuses the new one. The player closes the list.
  faults.refuseRequests([CM.HERO_BATTLE_ONOFF], { every: 2 });
  window.press(REPLACE_BUTTON);
  exchange();
  expect([readNotice(), stageCountText()]).toEqual([['上阵失败, 请重试!'], '9/10']);
  window.press('replace/popup/btn_closeReplace');
  faults.refuseRequests([CM.HERO_BATTLE_ONOFF], { times: 0 });
  choose(11);
  window.press('btn_onStage');
  exchange();
  expect([stageCountText(), window.texts('btn_onStage')]).toEqual(['10/10', ['下阵']]);

  choose(10);
  window.press('btn_onStage');
  window.press(REPLACE_BUTTON);
  exchange();
  expect([
    stageCountText(),
    window.isShown('replace'),
    findGeneralsOnStage().some((general) => general.name === name),
  ]).toEqual(['10/10', false, true]);

  // This time the former general may not leave. When he does later, nobody takes his place.
  choose(0);
  window.press('btn_onStage');
  faults.refuseRequests([CM.HERO_BATTLE_ONOFF]);
  window.press(REPLACE_BUTTON);
  exchange();
  expect([readNotice(), stageCountText()]).toEqual([['上阵失败, 请重试!'], '10/10']);
  window.press('replace/popup/btn_closeReplace');
  for (const index of Array.from({ length: 12 }, (_, i) => i)) {
    choose(index);
    if (window.texts('btn_onStage')[0] === '下阵') window.press('btn_onStage');
    exchange();
  }
  expect([stageCountText(), Config.isSummon]).toEqual(['0/10', HEROSUMMON_Type.NOHERO]);
});

test('generals put on items from the bag, replace them, and swap them with each other', () => {
  const { belongings, choose, exchange, worn } = openArmy('dress', { 木剑: 1, 战斧: 1, 皮靴: 1 });
  const [firstName, secondName] = [choose(1), choose(2)];
  expect([tapCandidate('btn_weapon', 0), readShownEquipment()]).toEqual(['穿戴', []]);
  tapCandidate('btn_weapon', 0);
  for (let taps = 0; taps < 2; taps++) pressEquipButton();
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.ARMY_TAKEONOFF_ITEM]);
  exchange();
  const [weapon] = readShownEquipment();
  expect([weapon, worn(secondName)]).toEqual([expect.any(String), [weapon]]);

  // Another weapon in its place.
  expect(tapCandidate('btn_weapon', 1)).toBe('更换');
  pressEquipButton();
  exchange();
  const [better = ''] = readShownEquipment();
  // The former one can be put on again.
  expect(tapCandidate('btn_weapon', 0)).toBe('更换');
  window.press('sp_mask');
  expect([better === weapon, worn(secondName)]).toEqual([false, [better]]);

  // The first general takes this weapon. He has nothing to give for it.
  choose(1);
  expect(tapCandidate('btn_weapon', 1)).toBe('互换');
  pressEquipButton();
  exchange();
  expect([readShownEquipment(), worn(firstName), worn(secondName)]).toEqual([[better], [better], []]);

  // Now both have a weapon.
  choose(2);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  exchange();
  const previousItems = [worn(firstName), worn(secondName)];
  expect(tapCandidate('btn_weapon', 1)).toBe('互换');
  pressEquipButton();
  exchange();
  expect([worn(secondName), worn(firstName)]).toEqual(previousItems);
  expect(readShownEquipment()).toEqual(worn(secondName));

  window.press('figure/equipment/btn_weapon');
  window.press('equipDetails/btn_equip_take_off');
  exchange();
  expect([readShownEquipment(), worn(secondName)]).toEqual([[], []]);
  expect(belongings().client).toEqual(belongings().server);
});

test.each([
  ['the first take-off', 1, ['卸下失败']],
  ['the second take-off', 2, ['卸下失败']],
  ['the first take-on', 3, ['穿戴失败']],
  ['the second take-on', 4, ['穿戴失败']],
])('if %s of a swap is refused, the window shows what each general really wears', (_step, step, expectedNotice) => {
  const { belongings, choose, exchange, faults, worn } = openArmy('refused');
  const names = [choose(1), choose(2)];
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  exchange();
  choose(1);
  tapCandidate('btn_weapon', 1);
  pressEquipButton();
  exchange();
  faults.refuseRequests([CM.ARMY_TAKEONOFF_ITEM], { every: step });
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  exchange();
  faults.refuseRequests([CM.ARMY_TAKEONOFF_ITEM], { times: 0 });
  expect([readNotice(), readShownEquipment()]).toEqual([expectedNotice, worn(names[0])]);
  choose(2);
  expect(readShownEquipment()).toEqual(worn(names[1]));
  expect(belongings().client).toEqual(belongings().server);
});

test('a general cannot replace an item without two free places in the bag', () => {
  const { choose, exchange, world, worn } = openArmy('full', { 木剑: 1, 战斧: 1 });
  const name = choose(1);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  exchange();
  const previousItems = worn(name);
  const freeCellCount = Config.g_BagItemsList.filter((cell) => !cell).length;
  for (let item = 1; item < freeCellCount; item++) world.carryOutOrders({ give: { items: { 皮靴: 1 } } });
  exchange();
  expect(tapCandidate('btn_weapon', 1)).toBe('更换');
  pressEquipButton();
  exchange();
  expect([readNotice(), worn(name)]).toEqual([['背包已满, 无法替换'], previousItems]);
});

test('a late answer about equipment does not change the general that is shown now', () => {
  const { choose, exchange, worn } = openArmy('late');
  const firstName = choose(1);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  choose(2);
  expect([readShownEquipment(), worn(firstName).length]).toEqual([[], 1]);
  exchange();
  choose(1);
  expect(readShownEquipment()).toEqual(worn(firstName));
});

test('unanswered and refused requests do not block the items and panels of generals', () => {
  const { choose, exchange, exchangeSome, generals, worn } = openArmy('silence');
  const shownName = () => window.texts('details/abilities/attributes/lab_name')[0]?.split(' ').at(-1);
  // The client asks for the second and the third general, but only the third request is answered.
  const selectGeneral = (index: number) =>
    window.find('heroList').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, index);
  selectGeneral(1);
  sentRequests.length = 0;
  selectGeneral(2);
  exchange();
  expect(shownName()).toBe(generals().find(({ name }) => name === window.texts('heroTitle')[0]?.split(' ')[1])?.name);

  const name = choose(1);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  sentRequests.length = 0;
  deliver(packet(SM.ARMY_TAKEONOFF_ITEM));
  expect(readNotice()).toEqual(['穿戴失败']);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  sentRequests.length = 0;
  stage.run(8.1);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  exchangeSome();
  expect([worn(name).length, readShownEquipment()]).toEqual([1, worn(name)]);
});

test('the abilities of a general appear, even if they arrive while the replacement list is open', () => {
  const { choose, exchange } = openArmy('popup');
  for (let i = 0; i < 10; i++) {
    choose(i);
    window.press('btn_onStage');
    exchange();
  }
  window.find('heroList').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, 10);
  window.press('btn_onStage');
  exchange();
  window.press('replace/popup/btn_closeReplace');
  const generalName = window.texts('heroTitle')[0]?.split(' ')[1] ?? '-';
  expect(window.texts('details/abilities/attributes')[0]).toContain(generalName);
});

test('after a connection is lost during a change of equipment, the window matches the server', () => {
  const { belongings, choose, cut, exchange, exchangeSome, worn } = openArmy('cut');
  const name = choose(1);
  tapCandidate('btn_weapon', 0);
  pressEquipButton();
  exchange();
  tapCandidate('btn_weapon', 1);
  pressEquipButton();
  // The server has taken the old weapon off, but the answer is lost.
  exchangeSome(1, 0);
  cut();
  EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
  exchange();
  send(sendHeroList());
  exchange();
  choose(1);
  expect([worn(name), readShownEquipment()]).toEqual([[], []]);
  expect(tapCandidate('btn_weapon', 0)).toBe('穿戴');
  pressEquipButton();
  exchange();
  expect([worn(name).length, readShownEquipment()]).toEqual([1, worn(name)]);
  expect(belongings().client).toEqual(belongings().server);
});

test('generals on stage appear when called, and disappear when called back or taken off the stage', () => {
  const { choose, exchange, world } = openArmy('call');
  const bystander = new Visitor(world, { name: '过客' });
  const countVisibleGenerals = () => {
    const disappearedIds = new Set(bystander.all(SM.DISAPPEAR).map(({ record }) => record));
    const appearances = bystander
      .all(SM.TURN)
      .filter(({ body, record }) => body.name.includes('的武将') && !disappearedIds.has(record));
    return new Set(appearances.map(({ record }) => record)).size;
  };
  for (const index of [0, 1, 2]) {
    choose(index);
    window.press('btn_onStage');
    exchange();
  }
  const callGenerals = () => {
    companionOrders.callOrDismiss();
    exchange();
    world.advanceClock(200);
  };
  callGenerals();
  expect([countVisibleGenerals(), Config.isSummon]).toEqual([3, HEROSUMMON_Type.ONSTAGE]);
  callGenerals();
  expect(countVisibleGenerals()).toBe(0);
  callGenerals();
  window.press('btn_onStage');
  exchange();
  expect(countVisibleGenerals()).toBe(2);
});

test('called generals show new equipment and fight attackers, except in a safe place', () => {
  const { ask, choose, exchange, world } = openArmy('guard');
  choose(0);
  window.press('btn_onStage');
  exchange();
  const robber = new Visitor(world, { name: '劫匪', level: 60 });
  robber.ask(CM.H5ATTACKMODE, { record: 0 });
  ask(CM.H5ATTACKMODE, { record: 0 });
  world.carryOutOrders({ place: { account: 'test', x: 60, y: 60 } });
  world.carryOutOrders({ place: { account: '劫匪', x: 60, y: 61 } });
  companionOrders.callOrDismiss();
  exchange();
  world.advanceClock(3000);
  const { id } = robber.findActor('的武将');
  window.press('btn_auto_wear');
  exchange();
  const lookChanges = robber.all(SM.FEATURECHANGED).filter(({ record }) => record === id);
  expect(lookChanges.length).toBeGreaterThan(0);

  const countBlows = () => robber.all(SM.HIT).filter(({ record }) => record === id).length;
  expect(countBlows()).toBe(0);
  robber.ask(CM.HIT, { tag: DIR_Type.UP });
  world.advanceClock(5000);
  expect(countBlows()).toBeGreaterThan(0);
  world.carryOutOrders({ place: { x: 50, y: 44 } });
  const previousCount = countBlows();
  world.advanceClock(5000);
  expect(countBlows()).toBe(previousCount);
});

test('after the last general has fallen, the button calls the generals again', () => {
  const { choose, exchange, world } = openArmy('fall');
  for (const index of [0, 1]) {
    choose(index);
    window.press('btn_onStage');
    exchange();
  }
  const bystander = new Visitor(world, { name: '过客' });
  const findGeneralIds = () =>
    new Set(bystander.all(SM.TURN).flatMap(({ body, record }) => (body.name.includes('的武将') ? record : [])));
  const countFallen = () => bystander.all(SM.DEATH).filter(({ record }) => findGeneralIds().has(record)).length;
  world.carryOutOrders({ peace: false, place: { x: 60, y: 60 } });
  companionOrders.callOrDismiss();
  exchange();
  world.carryOutOrders({ hunt: { kind: 'chief', count: 8 } });
  for (let i = 0; i < 2000 && countFallen() < 2; i++) {
    expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
    world.carryOutOrders({ hurt: { power: -10_000 } });
    world.advanceClock(100);
    exchange();
  }
  expect([countFallen(), Config.isSummon]).toEqual([2, HEROSUMMON_Type.NOSTAGE]);
  companionOrders.callOrDismiss();
  exchange();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
});

test.each<[string, (out: ReturnType<typeof openArmy>) => void]>([
  [
    'the last general has fallen meanwhile',
    ({ world }) => {
      const bystander = new Visitor(world, { name: '过客' });
      world.carryOutOrders({ place: { x: 60, y: 60 }, hunt: { kind: 'chief', count: 8 } });
      const { id } = bystander.findActor('的武将');
      const hasFallen = () => bystander.all(SM.DEATH).some(({ record }) => record === id);
      for (let i = 0; i < 2000 && !hasFallen(); i++) {
        world.carryOutOrders({ hurt: { power: -10_000 } });
        world.advanceClock(100);
      }
      expect(hasFallen()).toBe(true);
    },
  ],
  [
    'the player has fallen meanwhile',
    ({ world }) => {
      world.carryOutOrders({ hurt: { power: 1e9 } });
      EventMgr.raiseEvent('ROLE_DIE');
    },
  ],
  [
    'the formation has changed meanwhile',
    ({ choose }) => {
      const recallRequests = sentRequests.splice(0);
      choose(1);
      window.press('btn_onStage');
      sentRequests.push(...recallRequests);
    },
  ],
  ['nothing else has happened', () => {}],
])('after a recall, the button calls the generals again: %s', (_case, happenMeanwhile) => {
  const army = openArmy('crossing');
  army.choose(0);
  window.press('btn_onStage');
  army.exchange();
  army.world.carryOutOrders({ peace: false, place: { x: 60, y: 60 } });
  companionOrders.callOrDismiss();
  army.exchange();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
  companionOrders.callOrDismiss();
  happenMeanwhile(army);
  army.exchange();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
});

test('generals disappear when the player loses the connection, even for a moment', () => {
  const { choose, cut, exchange, world } = openArmy('line');
  choose(0);
  window.press('btn_onStage');
  exchange();
  companionOrders.callOrDismiss();
  exchange();
  const bystander = new Visitor(world, { name: '过客' });
  const { id } = bystander.findActor('的武将');
  cut();
  EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
  exchange();
  expect(bystander.all(SM.DISAPPEAR).some(({ record }) => record === id)).toBe(true);
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
});

test('generals disappear when the player switches the call button to the hero', () => {
  const { choose, exchange, world } = openArmy('horn');
  choose(0);
  window.press('btn_onStage');
  const assignHorn = (companion: string) => send(sendSay(`@horn ${companion}`));
  assignHorn('武将');
  exchange();
  companionOrders.callOrDismiss();
  exchange();
  const bystander = new Visitor(world, { name: '过客' });
  const { id } = bystander.findActor('的武将');
  assignHorn('英雄');
  exchange();
  expect(bystander.all(SM.DISAPPEAR).some(({ record }) => record === id)).toBe(true);
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
});

test('automatic equipment suits the level of the general', () => {
  const { choose, exchange, worn } = openArmy('best');
  const name = choose(0);
  window.press('btn_auto_wear');
  exchange();
  const weapon = worn(name).find((item) => ['木剑', '铁剑', '战斧', '赤炎刀'].includes(item));
  expect([weapon, readShownEquipment().length]).toEqual(['木剑', worn(name).length]);
  // The next one gets what is left, and nothing that the first one wears.
  const secondName = choose(1);
  window.press('btn_auto_wear');
  exchange();
  expect(worn(secondName)).toEqual(['轻皮甲', '龙纹手镯']);
});

test('automatic equipment suits the level that a general has gained since he went on stage', () => {
  const { choose, exchange, worn } = openArmy('risen', { 将魂石: 20 });
  const name = choose(0);
  const panel = 'pref_upgrade/upgrade/cont_level';
  for (const button of ['btn_onStage', 'btn_upgrade', `${panel}/btn_upgrade_ten`, 'btn_auto_wear']) {
    window.press(button);
    exchange();
  }
  expect(worn(name)).toContain('龙纹手镯');
});

test('better weapons are marked with an arrow, even if its pictures load only after the first general is shown', () => {
  const pendingLoads: (() => void)[] = [];
  const pictures = [{ offsetX: 0, offsetY: 0 }];
  const resLoad = vi.spyOn(resourcesMgr, 'resLoad');
  resLoad.mockImplementation((_urls, onLoad) => void pendingLoads.push(() => onLoad(pictures as never)));
  const loadPictures = () => {
    for (const load of pendingLoads.splice(0)) load();
  };
  const { choose, exchange } = openArmy('arrows', { 战斧: 1 });
  const readArrows = () =>
    window
      .find('details/equipmentView/candidates')
      .findComponents(ComAnim)
      .filter(({ node }) => node.active)
      .map(({ currentClip }) => currentClip !== null);
  choose(1);
  tapCandidate('btn_weapon', 1);
  pressEquipButton();
  exchange();
  loadPictures();
  expect(readArrows()).toEqual([]);
  choose(2);
  loadPictures();
  expect(readArrows()).toEqual([true, true]);
  resLoad.mockRestore();
});

test('a general gets the weapon that the player has taken off, not the one now worn', () => {
  const { choose, exchange, generals, worn } = openArmy('own', { 铁剑: 1 });
  const name = choose(0);
  const formerWeapon = Config.g_UserItemList[U_Type.WEAPON];
  const sword = itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === '铁剑');
  if (sword) equipmentItems(sword, U_Type.WEAPON);
  exchange();
  window.press('btn_auto_wear');
  exchange();
  const general = generals().find((other) => other.name === name);
  expect([Config.g_UserItemList[U_Type.WEAPON], general?.worn[U_Type.WEAPON]?.id]).toEqual([
    sword,
    formerWeapon?.MakeIndex,
  ]);
  expect(worn(name)).toHaveLength(readShownEquipment().length);
});

test('a general keeps the old weapon if the new one has left the bag', () => {
  const { choose, exchange, worn } = openArmy('thrown', { 铁剑: 1 });
  const name = choose(0);
  window.press('btn_auto_wear');
  exchange();
  stage.run(0.1);
  const previousItems = worn(name);
  const swords = itemsIn(Config.g_BagItemsList).filter(({ s }) => s.StdMode === 5);
  expect(tapCandidate('btn_weapon', 0)).toBe('更换');
  for (const sword of swords) sendAndTakeFromBag(sword, sendDropItem(sword, 1));
  exchange();
  stage.run(0.1);
  pressEquipButton();
  exchange();
  expect([readNotice(), worn(name)]).toEqual([['穿戴失败'], previousItems]);
  window.press('sp_mask');
  window.find('details/equipmentView/candidates').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, 1);
  expect(window.isShown('equipDetails')).toBe(false);
});

test('materials raise the level of a general, and a refused material is not used up', () => {
  const { choose, exchange, faults, generals, world } = openArmy('raise', { 兵书残卷: 5, 将魂石: 4 });
  const name = choose(0);
  const serverLevel = () => generals().find((general) => general.name === name)?.level ?? 0;
  const initialLevel = serverLevel();
  const panel = 'pref_upgrade/upgrade/cont_level';
  const shownCounts = () => window.texts(`${panel}/lay_materials`);
  window.press('btn_upgrade');
  exchange();
  expect([shownCounts(), window.isShown(`${panel}/btn_how_get`)]).toEqual([['5', '4'], false]);

  const [scroll, stone] = [1, 2].map((slot) => `${panel}/lay_materials/${slot}`) as [string, string];
  faults.refuseRequests([CM.ARMY_MATERIAL_SPECIAL], { every: 3, reason: -2 });
  for (const slot of [scroll, stone, stone, scroll]) window.press(slot);
  exchange();
  faults.refuseRequests([CM.ARMY_MATERIAL_SPECIAL], { times: 0 });
  expect([shownCounts(), readNotice()]).toEqual([['3', '3'], ['材料使用失败请确认物品数量']]);

  window.press(`${panel}/btn_upgrade_one`);
  exchange();
  expect([serverLevel(), window.texts(`${panel}/lab_level`)]).toEqual([initialLevel + 1, [`${initialLevel + 1}`]]);
  expect(window.texts('heroTitle')).toEqual([`LV.${initialLevel + 1} ${name}`]);

  // The remaining materials aren't enough for ten levels. All of them are used.
  window.press(`${panel}/btn_upgrade_ten`);
  exchange();
  stage.run(0.3);
  expect([shownCounts(), window.isShown(`${panel}/btn_how_get`)]).toEqual([[], true]);
  window.press(`${panel}/btn_how_get`);
  expect(window.texts('pref_upgrade/upgrade/cont_get/content')).toEqual(['青溪镇', '枯骨洞', '商城']);
  const content = window.find('pref_upgrade/upgrade/cont_get/content').getComponent(VirtualList);
  const shop = recordEvents('ARMY_MATERIAL_OPEN_STORE');
  for (const index of [1, 2]) content?.onSelect?.({ node: stage.canvas }, index);
  expect([sentRequests.map((one) => one.decodeText()), shop.length]).toEqual([['{"name":"野外","mapId":"cave"}'], 1]);

  // What he finds can be used at once.
  sentRequests.length = 0;
  window.press('pref_upgrade/upgrade/btn_close_view');
  world.carryOutOrders({ give: { items: { 将魂石: 2 } } });
  exchange();
  expect(shownCounts()).toEqual(['2']);
});

test('a late answer about the level of one general does not change another one', () => {
  const { choose, exchange, faults, generals } = openArmy('others', { 兵书残卷: 5, 将魂石: 40 });
  const panel = 'pref_upgrade/upgrade/cont_level';
  const openUpgrade = (index: number) => {
    window.press('sp_mask');
    window.find('heroList').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, index);
    window.press('btn_upgrade');
  };
  const firstName = choose(0);
  const title = window.texts('heroTitle');
  openUpgrade(0);
  exchange();
  faults.refuseRequests([CM.ARMY_MATERIAL_LEVEL]);
  window.press(`${panel}/btn_upgrade_one`);
  exchange();
  readNotice();
  openUpgrade(1);
  exchange();
  window.press(`${panel}/btn_upgrade_one`);
  window.press(`${panel}/lay_materials/2`);
  openUpgrade(0);
  exchange();
  const levelOf = (name: string | undefined) => generals().find((general) => general.name === name)?.level;
  expect([window.texts('heroTitle'), window.texts(`${panel}/lab_level`)]).toEqual([title, [`${levelOf(firstName)}`]]);
  const secondName = choose(1);
  expect(window.texts('heroTitle')).toEqual([`LV.${levelOf(secondName)} ${secondName}`]);
});

test('a general of the highest level takes no more materials', () => {
  const { choose, exchange, generals } = openArmy('highest', { 将魂石: 999 });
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
  expect([sentRequests, readNotice()]).toEqual([[], ['武将已达到满级']]);
});

test('after a lost connection, the upgrade panel shows the new level of the same general', () => {
  const { choose, cut, exchange, exchangeSome, generals } = openArmy('lost', { 将魂石: 40 });
  const name = choose(2);
  window.press('btn_upgrade');
  exchange();
  const panel = 'pref_upgrade/upgrade/cont_level';
  const [previousLevel] = window.texts(`${panel}/lab_level`);
  window.press(`${panel}/btn_upgrade_one`);
  // The general has gained a level on the server, but the answer is lost.
  exchangeSome(1, 0);
  cut();
  // Until the list comes, the window shows the old level: another press must not pay again.
  window.press(`${panel}/btn_upgrade_one`);
  send(sendHeroList());
  exchange();
  const level = generals().find((one) => one.name === name)?.level;
  expect(level).toBe(Number(previousLevel) + 1);
  expect([window.texts('heroTitle'), window.texts(`${panel}/lab_level`)]).toEqual([
    [`LV.${level} ${name}`],
    [`${level}`],
  ]);
  window.press(`${panel}/btn_upgrade_one`);
  exchange();
  expect(window.texts(`${panel}/lab_level`)).toEqual([`${Number(previousLevel) + 2}`]);
});

test('repeated taps neither use up another material nor take the player to another place', () => {
  const { choose, exchange } = openArmy('haste', { 经验丹: 1, 兵书残卷: 2, 将魂石: 1 });
  choose(0);
  window.press('btn_upgrade');
  exchange();
  const panel = 'pref_upgrade/upgrade/cont_level';
  const tapThrice = (path: string, x: number, y: number, afterTap = () => {}) => {
    const position = window.find(`${panel}/${path}`).toWorld({ x, y });
    for (let i = 0; i < 3; i++) {
      input.down(1, position.x, position.y);
      input.up(1, position.x, position.y);
      afterTap();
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
  expect([window.isShown('pref_upgrade/upgrade/cont_get'), sentRequests]).toEqual([true, []]);
});

test.each(Array.from({ length: 20 }, (_, seed) => `${seed}`))(
  'after random changes on a bad connection, the window shows what generals really wear: seed %s',
  (seed) => {
    const { belongings, choose, cut, exchange, exchangeSome, faults, worn } = openArmy(seed, {
      木剑: 1,
      战斧: 1,
      皮靴: 1,
    });
    const random = seededRandom(seed);
    const randomBelow = (count: number) => Math.floor(random() * count);
    faults.refuseRequests([CM.ARMY_TAKEONOFF_ITEM, CM.TAKEONITEM], { every: 3 });
    const selectGeneral = (index: number) =>
      window.find('heroList').getComponent(VirtualList)?.onSelect?.({ node: stage.canvas }, index);
    for (let round = 0; round < 25; round++) {
      if (randomBelow(3) === 0) selectGeneral(randomBelow(3));
      const buttonText = tapCandidate(randomBelow(3) ? 'btn_weapon' : 'btn_shoes', randomBelow(3));
      if (buttonText && window.isShown('equipDetails')) pressEquipButton();
      exchangeSome(randomBelow(3), randomBelow(4));
      if (randomBelow(20) === 0) stage.run(9);
      if (randomBelow(20) === 0) {
        cut();
        EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
        send(sendHeroList());
      }
    }
    exchange();
    for (const index of [0, 1, 2]) {
      const name = choose(index);
      expect(readShownEquipment().sort()).toEqual(worn(name).sort());
    }
    expect(belongings().client).toEqual(belongings().server);
  },
);
