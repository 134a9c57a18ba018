import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import type { TClientItem } from '../../../src/defs/records/item';
import { Button } from '../../../src/engine/controls/button';
import { EventMgr } from '../../../src/engine/event-bus';
import { GuildWarehouseView, guildWarehouseView } from '../../../src/guild/warehouse/warehouse-view';
import { CommonClickItem } from '../../../src/items/cells/common-click-item';
import { createItem, recordEvents } from '../items/belongings';
import { stage } from '../stage';
import { findNode, loggedLines, readNotice, useGuild } from './guild-world';

useGuild();

const itemFields = { 斧: { Need: 1, StdMode: 5 }, 药: { StdMode: 0 }, 甲: { Need: 1, NeedLevel: 20, StdMode: 10 } };
let view: GuildWarehouseView;
let axe: TClientItem;

beforeEach(() => {
  Config.G_Guald_Admin = 1;
  const [first, ...others] = Object.entries(itemFields).map(([Name, more]) => createItem({ Name, ...more }));
  if (!first) throw new Error('no goods');
  axe = first;
  Config.g_BagItemsList = [first, null, ...others];
  const window = stage.canvas.child('UIBox')?.addChild(guildWarehouseView.instantiate());
  view = window?.ensureComponent(GuildWarehouseView) as GuildWarehouseView;
});

const itemNames = ({ items }: { items: readonly (TClientItem | null)[] }) => items.map((one) => one?.s.Name ?? '');
const tapItem = (panel: 'grid' | 'save' | 'recovery', index: number) =>
  view[panel].node.findComponents(CommonClickItem)[index]?.node.emit('touch-end', {} as never);

test('the guild warehouse sorts its items and puts a deposited one into the first free place', () => {
  expect([itemNames(view.grid), view.grid.pageNum.text]).toEqual([['甲', '斧', '药'], '1/3']);
  view.onClickSaveEquip();
  expect([view.saveNode.active, itemNames(view.save)]).toEqual([true, ['甲', '斧', '药']]);
  const shown = recordEvents('OPEN_NEW_ITEM_INFO');
  tapItem('save', 1);
  expect(shown.map(([, data]) => data)).toEqual([[axe, undefined, undefined, undefined, 1]]);
  EventMgr.raiseEvent('EXCHANGE_ITEM_OUT_GUILDWAREHOUSE', view.grid.items[0] as TClientItem);
  EventMgr.raiseEvent('SAVE_ITEM_TO_GUILDWAREHOUSE', axe);
  expect([itemNames(view.grid), itemNames(view.save)]).toEqual([
    ['斧', '斧', '药'],
    ['甲', '', '药'],
  ]);
});

test('items in the recycle bin return to the guild warehouse, unless the bin was emptied', () => {
  view.onClickClean();
  expect(readNotice()).toBeUndefined();
  view.onClickRecovery();
  tapItem('grid', 0);
  tapItem('grid', 1);
  expect([itemNames(view.grid), itemNames(view.recovery)]).toEqual([
    ['', '', '药'],
    ['甲', '斧'],
  ]);
  view.onClickSortEquip();
  expect(readNotice()).toBe('请关闭回收站或者清空回收站内的物品后再点击整理！');
  view.onClickSaveEquip();
  expect([itemNames(view.grid), view.recoveryNode.active]).toEqual([['甲', '斧', '药'], false]);

  view.onClickRecovery();
  tapItem('grid', 0);
  view.onClickClean();
  stage.run(0.1);
  findNode('alert/sure').getComponent(Button)?.onClick?.();
  view.onClickRecovery();
  expect(itemNames(view.grid)).toEqual(['', '斧', '药']);
});

test('the guild warehouse can be sorted only every five seconds', () => {
  for (const wait of [0, 2, 3]) {
    stage.run(wait);
    view.onClickSortEquip();
  }
  expect(loggedLines).toEqual(['不能重复整理，请3秒后再试！']);
});
