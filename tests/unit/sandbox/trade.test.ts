import { expect, test } from 'vitest';
import { CM, SM } from '../../../src/defs/ids';
import { _MAKELONG, longInParamTag } from '../../../src/net/words';
import { Owner } from './owner';

const [UP, DOWN] = [0, 4];

/** Two players who stand face to face, one with an axe and one with gold on his mind. */
function pair() {
  const seller = new Owner(undefined, { name: '卖家', level: 1 });
  const buyer = new Owner(seller.world, { name: '买家', level: 1 });
  seller.world.order({ place: { account: '卖家', x: 50, y: 40 } });
  seller.world.order({ place: { account: '买家', x: 50, y: 39 } });
  for (const [one, dir] of [[seller, UP] as const, [buyer, DOWN] as const]) {
    one.ask(CM.TURN, { record: _MAKELONG(one.x, one.y), tag: dir });
  }
  return { seller, buyer, axe: seller.given('战斧').MakeIndex };
}

test('a deal changes hands when both agree, and not before', () => {
  const { seller, buyer, axe } = pair();
  seller.ask(CM.DEALTRY);
  expect([seller, buyer].map((one) => one.last(SM.DEALMENU).text())).toEqual(['买家', '卖家']);
  seller.ask(CM.DEALADDITEM, { record: axe });
  buyer.ask(CM.DEALCHGGOLD, { record: 1001 });
  expect(buyer.last(SM.DEALCHGGOLD_FAIL)).toMatchObject({ record: 0, param: 1000 });
  buyer.ask(CM.DEALCHGGOLD, { record: 600 });
  expect(buyer.last(SM.DEALCHGGOLD_OK)).toMatchObject({ record: 600, param: 400 });
  seller.ask(CM.DEALEND);
  expect([seller.has(axe), buyer.has(axe)]).toEqual([true, false]);
  buyer.ask(CM.DEALEND);
  expect([seller.has(axe), buyer.has(axe)]).toEqual([false, true]);
  expect([seller, buyer].map((one) => one.last(SM.GOLDCHANGED).record)).toEqual([1600, 400]);
});

test('a deal that is broken off, or whose goods have gone, leaves everyone what he had', () => {
  const { seller, buyer, axe } = pair();
  seller.ask(CM.DEALTRY);
  seller.ask(CM.DEALADDITEM, { record: axe });
  seller.world.leave(buyer.player);
  expect(seller.all(SM.DEALCANCEL)).toHaveLength(1);
  expect(seller.has(axe)).toBe(true);
  const next = pair();
  next.seller.ask(CM.DEALTRY);
  next.seller.ask(CM.DEALADDITEM, { record: next.axe });
  next.seller.ask(CM.DROPITEM, { record: next.axe, param: 1 });
  for (const one of [next.seller, next.buyer]) one.ask(CM.DEALEND);
  expect(next.buyer.all(SM.DEALCANCEL)).toHaveLength(1);
  expect(next.buyer.has(next.axe)).toBe(false);
  next.seller.ask(CM.TURN, { record: _MAKELONG(next.seller.x, next.seller.y), tag: DOWN });
  next.seller.ask(CM.DEALTRY);
  expect(next.seller.all(SM.DEALTRY_FAIL)).toHaveLength(1);
});

test('a second login of a role ends all that the first one did', () => {
  const { seller, buyer } = pair();
  seller.ask(CM.HEROLOGON);
  seller.ask(CM.DEALTRY);
  const again = new Owner(seller.world, seller.player.role);
  expect(buyer.all(SM.DEALCANCEL)).toHaveLength(1);
  buyer.heard.length = 0;
  buyer.ask(CM.REFRESHVIEWRANGE);
  const near = buyer.all(SM.TURN).filter(({ body }) => body.name.includes('卖家'));
  expect(near.map(({ record }) => record).sort()).toEqual([again.id, again.last(SM.HEROLOGON_OK).record].sort());
  seller.world.leave(seller.player);
  again.ask(CM.OPENMYBAITAN);
  expect(again.all(SM.OPENMYBAITAN)).toHaveLength(1);
});

test('the shop sells by the piece for the money of each good', () => {
  const buyer = new Owner(undefined, { level: 1 });
  buyer.ask(CM.GETSHOPITEMS, { param: 0 });
  const stone = buyer.last(SM.SENGSHOPITEMS).body.find(({ s }) => s.Name === '回城石');
  expect(stone).toMatchObject({ s: { Name: '回城石', Price: 10 }, GameMoney: 0 });
  buyer.ask(CM.BUYSHOPITEM, { param: 1, text: '回城石' });
  buyer.world.order({ give: { gold: 9000 } });
  buyer.ask(CM.BUYSHOPITEM, { param: 99, text: '大红药' });
  expect(buyer.all(SM.BUYSHOPITEM_FAIL).map(({ record }) => record)).toEqual([-2, -3]);
  buyer.ask(CM.BUYSHOPITEM, { param: 25, text: '小红药' });
  expect(buyer.all(SM.ADDITEM)).toHaveLength(1);
  expect(buyer.last(SM.GOLDCHANGED).record).toBe(9500);
});

test('a hero carries things for his player while he is there', () => {
  const owner = new Owner();
  const { MakeIndex: record } = owner.given('铁剑');
  owner.ask(CM.MASTERBAGTOHEROBAG, { record });
  expect(owner.all(SM.MASTERBAGTOHEROBAG_FAIL)).toHaveLength(1);
  owner.ask(CM.HEROLOGON);
  owner.ask(CM.MASTERBAGTOHEROBAG, { record });
  expect(owner.has(record)).toBe(false);
  owner.ask(CM.HEROTAKEONITEM, { record, param: 1 });
  owner.ask(CM.HEROTAKEOFFITEM, { record, param: 1 });
  expect([SM.HEROTAKEON_OK, SM.HEROTAKEOFF_OK].map((ident) => owner.last(ident).record)).toEqual([record, record]);
  owner.ask(CM.HEROBAGTOMASTERBAG, { record });
  expect(owner.has(record)).toBe(true);
});

test.each([
  ['UPGRADEDLGITEM', '镇长', '旧书信', '铁剑', ''],
  ['OPENITEMBOXEX', '铁匠', '铁剑', '旧书信', ''],
  ['SELLOFFITEM', '仓库管理员', '铁剑', '铜牌', '铁剑/900'],
] as const)('%s: %s takes %s and hands back %s', (request, name, taken, refused, text) => {
  const owner = new Owner();
  const npc = owner.visit(name);
  const ids = [taken, refused].map((item) => owner.given(item).MakeIndex);
  for (const id of ids) owner.ask(CM[request], { record: npc, ...longInParamTag(id), text });
  expect(ids.map((id) => owner.has(id))).toEqual([false, true]);
});
