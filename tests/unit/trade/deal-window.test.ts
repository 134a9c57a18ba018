import { expect, test } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import { clock } from '../../../src/engine/time/clock';
import { Node } from '../../../src/engine/tree/node';
import { CommonClickItem } from '../../../src/items/cells/common-click-item';
import { DragItem } from '../../../src/items/cells/drag-item';
import { packet } from '../../../src/net/message';
import { createItem, deliver, recordEvents, sentRequests } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { stage } from '../stage';
import { enterText, findWindow, pressButton, readText, useTradeWindows } from './trade-stage';

useTradeWindows();

function startDeal() {
  const { world, exchange, faults, cut } = enterWorld('deal window', 1);
  const partner = new Owner(world, { name: '买家', level: 1 });
  world.carryOutOrders({ place: { account: 'test', map: 'town', x: 50, y: 40, dir: 0 } });
  world.carryOutOrders({ place: { account: '买家', map: 'town', x: 50, y: 39, dir: 4 } });
  world.carryOutOrders({ give: { gold: 1000 } });
  partner.ask(CM.DEALTRY);
  exchange();
  const click = (button: string) => {
    pressButton('MakeDeal', button);
    exchange();
  };
  const partnerOffers = (gold: number) => {
    partner.ask(CM.DEALCHGGOLD, { record: gold });
    exchange();
  };
  const mayOffer = () => findWindow('MakeDeal')?.descendant('Edit_Me_Gold')?.ensureComponent(EditBox).interactable;
  return { world, partner, exchange, faults, cut, click, partnerOffers, mayOffer };
}

test('a player can offer gold in a deal until his confirmation counts', () => {
  const { world, click, partnerOffers, mayOffer } = startDeal();
  partnerOffers(10);
  click('Btn_Ok');
  expect(mayOffer()).toBe(true);
  world.advanceClock(1000);
  click('Btn_Ok');
  expect(mayOffer()).toBe(false);
  // The partner changes his offer, so the player's confirmation no longer counts.
  partnerOffers(5);
  expect(mayOffer()).toBe(true);
  enterText('MakeDeal', 'Edit_Me_Gold', '300');
  click('Btn_QueR');
  expect([mayOffer(), Config.g_MyJiaoYiSum]).toEqual([false, 300]);
  partnerOffers(6);
  click('Btn_Ok');
  expect(mayOffer()).toBe(false);
});

test('a new deal shows nothing of the one before, even if that was never ended', () => {
  const { partner, click, partnerOffers, mayOffer } = startDeal();
  partner.ask(CM.DEALADDITEM, { record: partner.addItem('小红药', 7).MakeIndex });
  partnerOffers(500);
  expect(readText('MakeDeal', 'lab_Hum_Gold')).toBe('500');
  enterText('MakeDeal', 'Edit_Me_Gold', '300');
  click('Btn_QueR');
  deliver(packet(SM.DEALMENU, { text: '旅人' }));
  const partnerCells = findWindow('MakeDeal')?.descendant('lay_HumList')?.findComponents(CommonClickItem);
  expect(partnerCells?.map(({ itemNum }) => itemNum.text).join('')).toBe('');
  const texts = ['lab_HumName', 'lab_Hum_Gold', 'Edit_Me_Gold/text'].map((label) => readText('MakeDeal', label));
  expect([...texts, mayOffer()]).toEqual(['旅人', '0', '0', true]);
});

test.each<[string, (now: ReturnType<typeof startDeal>) => void]>([
  ['the partner cancels', ({ partner }) => partner.ask(CM.DEALCANCEL)],
  ['the connection is lost', ({ cut }) => cut()],
])('the deal window stays open when the bag closes, and closes when %s', (_case, endDeal) => {
  const deal = startDeal();
  Config.MainScene?.closeWindow('BagWin');
  expect([sentRequests, findWindow('MakeDeal') !== undefined]).toEqual([[], true]);
  endDeal(deal);
  deal.exchange();
  expect(findWindow('MakeDeal')).toBeUndefined();
});

test('a double click that was to offer an item does not use it when the deal has just been cancelled', () => {
  Config.g_isOnWindows = true;
  const heard = recordEvents('ITEM_DOUBLE_CLICKED');
  const { partner, exchange } = startDeal();
  stage.run(2);
  partner.ask(CM.DEALCANCEL);
  exchange();
  const cell = findWindow('BagWin')?.findComponents(DragItem)[0]?.node;
  for (const _click of [1, 2]) cell?.emit('touch-end', { time: clock.monotonic() } as never);
  expect(heard).toEqual([]);
});

test('the deal window shows only the items that the partner still offers', () => {
  const { partner, exchange } = startDeal();
  const [potion, sinews] = [partner.addItem('小红药', 7), partner.addItem('兽筋', 4)];
  const steps = [
    [CM.DEALADDITEM, potion],
    [CM.DEALADDITEM, sinews],
    [CM.DEALDELITEM, sinews],
    [CM.DEALDELITEM, potion],
  ] as const;
  const shownCounts = steps.map(([ident, { MakeIndex, s }]) => {
    partner.ask(ident, { record: MakeIndex, text: s.Name });
    exchange();
    const cells = findWindow('MakeDeal')?.descendant('lay_HumList')?.findComponents(CommonClickItem);
    return cells?.map(({ itemNum }) => itemNum.text).join('');
  });
  expect(shownCounts).toEqual(['x7', 'x7x4', 'x7', '']);
});

test.each([
  ['a stack of material', { Reserved1: 10 }, 4, 'x5'],
  ['material that the player could not stack', { Reserved1: 0 }, 4, 'x5'],
  ['a single piece of material', { Reserved1: 10 }, 0, ''],
])("a deal and a stall show the number of another player's items: %s", (_case, kind, Dura, expectedCount) => {
  const item = createItem({ StdMode: 18, Reserved: 1, ...kind }, { Dura });
  deliver(packet(SM.DEALMENU, { text: '买家' }), serverPacket('DEALREMOTEADDITEM', { body: item }));
  deliver(serverPacket('VIEWBAITAN', { body: { Item: [item] } }));
  const firstCounts = (['MakeDeal', 'OtherShop'] as const).map(
    (name) => findWindow(name)?.findComponents(CommonClickItem)[0]?.itemNum.text,
  );
  expect(firstCounts).toEqual([expectedCount, expectedCount]);
});

test('an amount of gold typed with full-width digits or a comma is understood', () => {
  const { click } = startDeal();
  // This is all that the player has.
  enterText('MakeDeal', 'Edit_Me_Gold', '２,000');
  click('Btn_QueR');
  expect(Config.g_MyJiaoYiSum).toBe(2000);
});

test('after a refusal the player can offer gold in the deal again', () => {
  const { world, faults, click, mayOffer } = startDeal();
  world.carryOutOrders({ give: { gold: 98_000 } });
  faults.refuseRequests([CM.DEALCHGGOLD]);
  for (const isRefused of [true, false]) {
    enterText('MakeDeal', 'Edit_Me_Gold', '300');
    click('Btn_QueR');
    const [offeredGold, remainingGold] = isRefused ? [0, 100_000] : [300, 99_700];
    expect([mayOffer(), Config.g_MyJiaoYiSum, Config.g_GameCionNum.value]).toEqual([
      isRefused,
      offeredGold,
      remainingGold,
    ]);
  }
});

test.each([
  ['does not use it when a deal has just opened the bag', ['deal', 0.2, 'tap', 0.2, 'tap'], []],
  ['does not use it when a deal opens between the taps', ['bag', 0.2, 'tap', 0.1, 'deal', 0.1, 'tap'], []],
  ['uses it when the deal has been open for a second', ['deal', 1.1, 'tap', 0.2, 'tap'], [CM.EAT]],
] as const)('a double tap on an item of the bag %s', (_case, steps, expectedRequests) => {
  Config.g_BagItemsList[0] = createItem({ StdMode: 0 });
  const actions = {
    bag: () => Config.MainScene?.open('BagWin'),
    deal: () => deliver(packet(SM.DEALMENU, { text: '买家' })),
    tap() {
      const { x, y } = findWindow('BagWin')?.find('itemsLayout/0')?.toWorld() ?? { x: 0, y: 0 };
      input.down(1, x, y);
      input.up(1, x, y);
    },
  };
  for (const step of steps) typeof step === 'number' ? stage.run(step) : actions[step]();
  expect(sentRequests.map(({ ident }) => ident)).toEqual(expectedRequests);
});

test.each([
  ['confirm the deal behind it', 'MakeDeal', 'Btn_Ok', CM.DEALEND],
  ['offer gold in the deal behind it', 'MakeDeal', 'Btn_QueR', CM.DEALCHGGOLD],
  ['open the stall behind it', 'MyShop', 'btn_start', CM.STARTBAITAN],
  ['close the stall behind it', 'MyShop', 'btn_stop', CM.STOPBAITAN],
] as const)('quick taps after closing an item card do not %s', (_case, name, button, ident) => {
  Config.MainScene?.open(name);
  Config.g_GameCionNum.value = 300;
  if (name === 'MyShop') enterText(name, 'shopName', '小店');
  else enterText(name, 'Edit_Me_Gold', '300');
  const buttonPosition = findWindow(name)?.descendant(button)?.toWorld() ?? { x: 0, y: 0 };
  const card = stage.canvas.addChild(new Node('card'));
  card.setSize(90, 30);
  card.worldPosition = buttonPosition;
  card.on('touch-end', () => card.destroy());
  const layer = stage.canvas.addChild(new Node('layer'));
  layer.setSize(1136, 600);
  layer.passThrough = true;
  layer.on('touch-end', () => {});
  const requestsAfterTaps = [0, 0.6, 1, 1.4].map((pause) => {
    stage.run(pause);
    input.down(1, buttonPosition.x, buttonPosition.y);
    input.up(1, buttonPosition.x, buttonPosition.y);
    return sentRequests.splice(0).map(({ ident }) => ident);
  });
  expect(requestsAfterTaps).toEqual([[], [], [], [ident]]);
});

test('a tap that misses the confirm button of a deal does not block the next tap on it', () => {
  deliver(packet(SM.DEALMENU, { text: '买家' }));
  const { x, y } = findWindow('MakeDeal')?.descendant('Btn_Ok')?.toWorld() ?? { x: 0, y: 0 };
  for (const offsetY of [23, 0]) {
    stage.run(0.7);
    input.down(1, x, y + offsetY);
    input.up(1, x, y + offsetY);
  }
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.DEALEND]);
});
