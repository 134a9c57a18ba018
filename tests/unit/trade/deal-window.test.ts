import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { enterWorld } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { press, useTrade, window, write } from './trade-stage';

useTrade();

function deal() {
  const { world, exchange, faults } = enterWorld('deal window', 1);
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
  return { world, faults, click, partnerOffers, mayOffer };
}

test('who has not confirmed after all may still offer gold', () => {
  const { world, click, partnerOffers, mayOffer } = deal();
  partnerOffers(10);
  click('Btn_Ok');
  expect(mayOffer()).toBe(true);
  world.pass(1000);
  click('Btn_Ok');
  expect(mayOffer()).toBe(false);
  // What he has agreed to is no longer there.
  partnerOffers(5);
  expect(mayOffer()).toBe(true);
  write('MakeDeal', 'Edit_Me_Gold', '300');
  click('Btn_QueR');
  expect([mayOffer(), Config.g_MyJiaoYiSum]).toEqual([false, 300]);
  partnerOffers(6);
  click('Btn_Ok');
  expect(mayOffer()).toBe(false);
});

test('gold is offered as it was meant, however its amount was typed', () => {
  const { click } = deal();
  write('MakeDeal', 'Edit_Me_Gold', '１,000');
  click('Btn_QueR');
  expect(Config.g_MyJiaoYiSum).toBe(1000);
});

test('gold that is refused can be offered anew', () => {
  const { faults, click, mayOffer } = deal();
  faults.refuse([CM.DEALCHGGOLD]);
  for (const isRefused of [true, false]) {
    write('MakeDeal', 'Edit_Me_Gold', '300');
    click('Btn_QueR');
    expect([mayOffer(), Config.g_MyJiaoYiSum]).toEqual([isRefused, isRefused ? 0 : 300]);
  }
});
