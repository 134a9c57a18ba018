import { beforeAll, expect, test } from 'vitest';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
import * as character from '../../../src/character/index';
import * as companions from '../../../src/companions/index';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import type { WindowName } from '../../../src/defs/windows';
import { Button } from '../../../src/engine/controls/button';
import * as guild from '../../../src/guild/index';
import { installFeatures } from '../../../src/install';
import { sendQFCMD } from '../../../src/net/requests';
import { send } from '../../../src/net/send';
import * as npc from '../../../src/npc/index';
import { SendNpcCMD } from '../../../src/npc/net/requests';
import { talkTo } from '../../../src/play/talking';
import { sendQueryState } from '../../../src/scene/net/requests';
import * as trade from '../../../src/trade/index';
import { distance } from '../../../src/world/map/directions';
import { object_list } from '../../../src/world/registry/object-list';
import { enter, own, pass, server, useJourney } from '../play/travel';

useJourney();
beforeAll(() => installFeatures([character, companions, guild, npc, trade]));

const isShown = (name: WindowName) => Config.MainScene?.instanceOfMem(name)?.active ?? false;
const close = (name: WindowName) => {
  const buttons = Config.MainScene?.instanceOfMem(name)?.all(Button) ?? [];
  buttons.find(({ node }) => /^(btn|but)_close$/i.test(node.name))?.clicked?.();
};

const toggle = (name: WindowName) => () => Config.MainScene?.toggle(name);
const command = (text: string) => () => send(sendQFCMD(text));
function talk() {
  const far = ({ grid }: { grid: { x: number; y: number } }) => distance(grid, own().grid);
  const [nearest] = object_list.filter(({ type }) => type === OBJECT_Type.NPC).sort((a, b) => far(a) - far(b));
  if (nearest) talkTo(nearest);
}

test.each<[WindowName, () => unknown]>([
  ['HeroTreasureWin', toggle('HeroTreasureWin')],
  ['NewHero', toggle('NewHero')],
  ['MyShop', toggle('MyShop')],
  ['NewNpcWin', talk],
  ['LookHum', () => send(sendQueryState(own().id, own().grid))],
  ['warehouseBg', command('@远程仓库')],
  ['ShopWin', command('@商城')],
  ['RechargeWin', command('充值')],
])('on a slow line %s stays closed when a late answer comes, and opens whenever it is asked for', (name, ask) => {
  enter(`late ${name}`);
  server.delay = 3000;
  ask();
  pass(1);
  ask();
  pass(2.2);
  expect(isShown(name)).toBe(true);
  close(name);
  pass(3);
  expect(isShown(name)).toBe(false);
  ask();
  pass(3.2);
  expect(isShown(name)).toBe(true);
  // Whatever is still open when the line is back asks anew.
  server.cut();
  pass(7);
  if (isShown(name)) close(name);
  pass(4);
  expect(isShown(name)).toBe(false);
});

test('the dead choose how to rise, whatever talk they have closed', () => {
  enter('late death');
  server.delay = 3000;
  talk();
  pass(3.2);
  // Nobody knows whose page would answer it.
  command('@下马')();
  close('NewNpcWin');
  server.order({ hurt: { power: 1e9 } });
  pass(4);
  expect(isShown('NewNpcWin')).toBe(true);
});

test('who is carried to another map leaves the merchant and his list behind', () => {
  enter('carried off');
  const { x, y } = townspeople.find(({ kind }) => kind === 'apothecary') ?? own().grid;
  server.order({ place: { map: 'town', x, y: y + 2 } });
  pass(1);
  talk();
  pass(1);
  send(SendNpcCMD('@sell'));
  pass(1);
  expect(isShown('ScreenWin')).toBe(true);
  server.order({ place: { map: 'cave' } });
  pass(1);
  expect(isShown('ScreenWin')).toBe(false);
});
