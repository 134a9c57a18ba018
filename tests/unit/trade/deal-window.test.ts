import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import { Node } from '../../../src/engine/tree/node';
import { CommonClickItem } from '../../../src/items/cells/common-click-item';
import { packet } from '../../../src/net/message';
import { asked, deliver, item } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { stage } from '../stage';
import { press, read, useTrade, window, write } from './trade-stage';

useTrade();

function deal() {
  const { world, exchange, faults, cut } = enterWorld('deal window', 1);
  const partner = new Owner(world, { name: '买家', level: 1 });
  world.order({ place: { account: 'test', map: 'town', x: 50, y: 40, dir: 0 } });
  world.order({ place: { account: '买家', map: 'town', x: 50, y: 39, dir: 4 } });
  world.order({ give: { gold: 1000 } });
  partner.ask(CM.DEALTRY);
  exchange();
  const click = (button: string) => {
    press('MakeDeal', button);
    exchange();
  };
  const partnerOffers = (gold: number) => {
    partner.ask(CM.DEALCHGGOLD, { record: gold });
    exchange();
  };
  const mayOffer = () => window('MakeDeal')?.descendant('Edit_Me_Gold')?.need(EditBox).interactable;
  return { world, partner, exchange, faults, cut, click, partnerOffers, mayOffer };
}

test('a player can offer gold in a deal until his confirmation counts', () => {
  const { world, click, partnerOffers, mayOffer } = deal();
  partnerOffers(10);
  click('Btn_Ok');
  expect(mayOffer()).toBe(true);
  world.pass(1000);
  click('Btn_Ok');
  expect(mayOffer()).toBe(false);
  // The partner changes his offer, so the player's confirmation no longer counts.
  partnerOffers(5);
  expect(mayOffer()).toBe(true);
  write('MakeDeal', 'Edit_Me_Gold', '300');
  click('Btn_QueR');
  expect([mayOffer(), Config.g_MyJiaoYiSum]).toEqual([false, 300]);
  partnerOffers(6);
  click('Btn_Ok');
  expect(mayOffer()).toBe(false);
});

test('a new deal shows nothing of the one before, even if that was never ended', () => {
  const { partner, click, partnerOffers, mayOffer } = deal();
  partner.ask(CM.DEALADDITEM, { record: partner.addItem('小红药', 7).MakeIndex });
  partnerOffers(500);
  expect(read('MakeDeal', 'lab_Hum_Gold')).toBe('500');
  write('MakeDeal', 'Edit_Me_Gold', '300');
  click('Btn_QueR');
  deliver(packet(SM.DEALMENU, { text: '旅人' }));
  const offered = window('MakeDeal')?.descendant('lay_HumList')?.all(CommonClickItem);
  expect(offered?.map(({ itemNum }) => itemNum.text).join('')).toBe('');
  const texts = ['lab_HumName', 'lab_Hum_Gold', 'Edit_Me_Gold/text'].map((label) => read('MakeDeal', label));
  expect([...texts, mayOffer()]).toEqual(['旅人', '0', '0', true]);
});

test.each<[string, (now: ReturnType<typeof deal>) => void]>([
  ['the partner cancels', ({ partner }) => partner.ask(CM.DEALCANCEL)],
  ['the connection is lost', ({ cut }) => cut()],
])('the deal window stays open when the bag closes, and closes when %s', (_case, end) => {
  const now = deal();
  Config.MainScene?.closeWindow('BagWin');
  expect([asked, window('MakeDeal') !== undefined]).toEqual([[], true]);
  end(now);
  now.exchange();
  expect(window('MakeDeal')).toBeUndefined();
});

test('the deal window shows only the items that the partner still offers', () => {
  const { partner, exchange } = deal();
  const [potion, sinews] = [partner.addItem('小红药', 7), partner.addItem('兽筋', 4)];
  const steps = [
    [CM.DEALADDITEM, potion],
    [CM.DEALADDITEM, sinews],
    [CM.DEALDELITEM, sinews],
    [CM.DEALDELITEM, potion],
  ] as const;
  const shown = steps.map(([ident, { MakeIndex, s }]) => {
    partner.ask(ident, { record: MakeIndex, text: s.Name });
    exchange();
    const cells = window('MakeDeal')?.descendant('lay_HumList')?.all(CommonClickItem);
    return cells?.map(({ itemNum }) => itemNum.text).join('');
  });
  expect(shown).toEqual(['x7', 'x7x4', 'x7', '']);
});

test('an amount of gold typed with full-width digits or a comma is understood', () => {
  const { click } = deal();
  // This is all that the player has.
  write('MakeDeal', 'Edit_Me_Gold', '２,000');
  click('Btn_QueR');
  expect(Config.g_MyJiaoYiSum).toBe(2000);
});

test('after a refusal the player can offer gold in the deal again', () => {
  const { world, faults, click, mayOffer } = deal();
  world.order({ give: { gold: 98_000 } });
  faults.refuse([CM.DEALCHGGOLD]);
  for (const isRefused of [true, false]) {
    write('MakeDeal', 'Edit_Me_Gold', '300');
    click('Btn_QueR');
    const [offered, left] = isRefused ? [0, 100_000] : [300, 99_700];
    expect([mayOffer(), Config.g_MyJiaoYiSum, Config.g_GameCionNum.value]).toEqual([isRefused, offered, left]);
  }
});

test.each([
  ['does not use it when a deal has just opened the bag', ['deal', 0.2, 'tap', 0.2, 'tap'], []],
  ['does not use it when a deal opens between the taps', ['bag', 0.2, 'tap', 0.1, 'deal', 0.1, 'tap'], []],
  ['uses it when the deal has been open for a second', ['deal', 1.1, 'tap', 0.2, 'tap'], [CM.EAT]],
] as const)('a double tap on an item of the bag %s', (_case, steps, used) => {
  Config.g_BagItemsList[0] = item({ StdMode: 0 });
  const deeds = {
    bag: () => Config.MainScene?.open('BagWin'),
    deal: () => deliver(packet(SM.DEALMENU, { text: '买家' })),
    tap() {
      const { x, y } = window('BagWin')?.find('itemsLayout/0')?.toWorld() ?? { x: 0, y: 0 };
      input.down(1, x, y);
      input.up(1, x, y);
    },
  };
  for (const step of steps) typeof step === 'number' ? stage.run(step) : deeds[step]();
  expect(asked.map(({ ident }) => ident)).toEqual(used);
});

test.each([
  ['confirm the deal behind it', 'MakeDeal', 'Btn_Ok', CM.DEALEND],
  ['offer gold in the deal behind it', 'MakeDeal', 'Btn_QueR', CM.DEALCHGGOLD],
  ['open the stall behind it', 'MyShop', 'btn_start', CM.STARTBAITAN],
  ['close the stall behind it', 'MyShop', 'btn_stop', CM.STOPBAITAN],
] as const)('quick taps after closing an item card do not %s', (_case, name, button, ident) => {
  Config.MainScene?.open(name);
  Config.g_GameCionNum.value = 300;
  if (name === 'MyShop') write(name, 'shopName', '小店');
  else write(name, 'Edit_Me_Gold', '300');
  const place = window(name)?.descendant(button)?.toWorld() ?? { x: 0, y: 0 };
  const card = stage.canvas.addChild(new Node('card'));
  card.setSize(90, 30);
  card.worldPosition = place;
  card.on('touch-end', () => card.destroy());
  const layer = stage.canvas.addChild(new Node('layer'));
  layer.setSize(1136, 600);
  layer.passThrough = true;
  layer.on('touch-end', () => {});
  const agreed = [0, 0.6, 1, 1.4].map((pause) => {
    stage.run(pause);
    input.down(1, place.x, place.y);
    input.up(1, place.x, place.y);
    return asked.splice(0).map(({ ident }) => ident);
  });
  expect(agreed).toEqual([[], [], [], [ident]]);
});

test('a tap that misses the confirm button of a deal does not block the next tap on it', () => {
  deliver(packet(SM.DEALMENU, { text: '买家' }));
  const { x, y } = window('MakeDeal')?.descendant('Btn_Ok')?.toWorld() ?? { x: 0, y: 0 };
  for (const miss of [23, 0]) {
    stage.run(0.7);
    input.down(1, x, y + miss);
    input.up(1, x, y + miss);
  }
  expect(asked.map(({ ident }) => ident)).toEqual([CM.DEALEND]);
});
