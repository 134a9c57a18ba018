import { expect, test } from 'vitest';
import { LookHum, showLookHum } from '../../../src/character/look/look-hum';
import { RankWin } from '../../../src/character/ranks/rank-win';
import { Config } from '../../../src/defs/config';
import { U_Type } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import { TSimpleRankingData, TUserStateInfo } from '../../../src/defs/records/user-state';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { recordEvents, sentRequests } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { stage } from '../stage';
import { openWindow, useCharacter } from './own-character';

useCharacter();

const setOwnName = (text: string) => Object.assign(ObjectRole.own ?? {}, { labels: { text }, grildname: '' });
const createPlayerState = (UserName: string) => TUserStateInfo.read(TUserStateInfo.write({ UserName }));

function openRanking(seed: string) {
  const world = enterWorld(seed, 44);
  setOwnName('青溪勇士\n青云');
  Config.g_serverconfig.nJobmode = 1;
  const window = openWindow('RankWin', RankWin);
  // The first exchange brings the list, the second its first player.
  world.exchange();
  world.exchange();
  stage.run(0.1);
  const names = () => window.list.node.findComponents(Label).filter(({ node }) => node.name === 'rankName');
  return { world, window, names: () => names().map(({ text }) => text) };
}

test("the ranking window shows the best player and the player's own rank", () => {
  const { window, names, world } = openRanking('ranks');
  expect(names().slice(0, 3)).toEqual(['云中鹤', '柳依依', '陆行舟']);
  expect([window.myRank.text, window.myGuild.text]).toEqual(['5', '无']);
  expect(window.equip.node.find('figure/0/clothesSprite')?.activeInHierarchy).toBe(true);

  const [, , wizards] = window.tabBarButton.toggles;
  if (wizards) wizards.isChecked = true;
  expect(sentRequests.map(({ ident, record }) => [ident, record])).toEqual([[CM.NEWRANKING, 2]]);
  world.exchange();
  expect([names()[0], window.myRank.text]).toEqual(['柳依依', '未上榜']);
});

test('repeated taps on a row of the ranking send only one request', () => {
  const { window } = openRanking('rows');
  window.selectRow(null, 0);
  window.selectRow(null, 2);
  window.selectRow(null, 2);
  expect(sentRequests.map((one) => [one.ident, one.decodeText()])).toEqual([[CM.RANKINGUSERSTATE, '陆行舟']]);
});

test.each([
  ['张三', '2'],
  ['张三丰', '1'],
  ['张', '未上榜'],
  ['', '未上榜'],
])('the ranking compares full names: the player %j has rank %s', (name, place) => {
  enterWorld('names').exchange();
  setOwnName(name);
  const window = openWindow('RankWin', RankWin);
  const rows = ['张三丰', '张三'].map((one) => TSimpleRankingData.read(TSimpleRankingData.write({ name: one })));
  EventMgr.raiseEvent('UPDATERANKDATA', [rows, 0]);
  expect(window.myRank.text).toBe(place);
});

test('the ranking window remembers whether it shows equipment or fashion', () => {
  const first = openRanking('fashion').window;
  first.fashionShowCheck.isChecked = true;
  expect([first.equip.node.active, first.fashion.node.active]).toEqual([false, true]);
  expect(sentRequests).toEqual([]);
  Config.MainScene?.closeWindow('RankWin');
  const again = openWindow('RankWin', RankWin);
  expect(again.fashionShowCheck.isChecked).toBe(true);
});

test('the ranking draws a helmet on the figure, even if the server wants helmets in a cell', () => {
  Config.ItemHeard = true;
  const { window } = openRanking('helmet');
  expect(window.equip.figure.child(`${U_Type.HELMET}`)?.active).toBe(true);
  Config.ItemHeard = false;
});

test('the first player of the ranking can be viewed again after another player', () => {
  const { window } = openRanking('looks');
  const who = () => Config.MainScene?.instanceOfMem('LookHum')?.getComponent(LookHum)?.userName.text;
  window.onClickLook();
  expect(who()).toBe('云中鹤');
  const heard = recordEvents('OPEN_LOOK_HUM');
  window.node.bringToFront();
  window.onClickLook();
  expect(heard).toEqual([]);
  // It has come out from behind the ranking.
  expect(window.node.parent?.children.at(-1)?.name).toBe('LookHum');
  showLookHum(createPlayerState('过客'));
  expect(who()).toBe('过客');
  window.onClickLook();
  expect(who()).toBe('云中鹤');
  Config.MainScene?.closeWindow('LookHum');
  stage.run(0.1);
  window.onClickLook();
  expect(who()).toBe('云中鹤');
});

test("the window about another player shows the latest one and does not change the player's items", () => {
  enterWorld('look').exchange();
  const own = [...Config.g_UserItemList];
  Config.lookHumData = createPlayerState('柳依依');
  const window = openWindow('LookHum', LookHum);
  const next = createPlayerState('小药仙');
  const [sword] = own.filter((item) => item?.s.StdMode === 5 || item?.s.StdMode === 6);
  if (sword) next.UseItems[U_Type.WEAPON] = { ...sword };
  EventMgr.raiseEvent('OPEN_LOOK_HUM', [next]);
  expect(window.userName.text).toBe('小药仙');
  const heard = recordEvents('OPEN_NEW_ITEM_INFO');
  window.lookHumEquipView['onClickItems'](U_Type.WEAPON, 0);
  expect(heard.map(([, data]) => (data as unknown[]).slice(0, 2))).toMatchObject([
    [{ MakeIndex: sword?.MakeIndex }, true],
  ]);
  // Nor does a double tap in his jewellery box take anything off.
  if (sword) next.UseItems[U_Type.JEWELRY1] = { ...sword };
  const cell = Config.MainScene?.open('LookShouShi')?.descendant(`${U_Type.JEWELRY1}`);
  EventMgr.raiseEvent('OPEN_LOOK_HUM', [next]);
  for (const time of [0, 100]) cell?.emit('touch-end', { time } as never);
  stage.run(1);
  expect(sentRequests).toEqual([]);
  expect(Config.g_UserItemList).toEqual(own);
});
