import { Config } from '../../defs/config';
import { NEW_INFO_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { chooseItem, tapItem } from '../../items/item-card';
import { logFailure } from '../../items/messages';
import { onShowTip } from '../../ui/alert';
import { confirm, golden, panel, text, wordButton } from '../../ui/kit/index';
import { toggleDialog } from '../parts';
import { type ItemPages, itemPages } from './item-pages';

const LEADER = 1;
const GRID_SLOTS = 72;
/** Items per page when the pages of a side panel are counted. A page really has fewer slots. */
const SIDE_SLOTS = 42;
const FEWEST_PAGES = 3;
const SORT_PAUSE = 5;

const pagesFor = (items: number, slots: number) => Math.max(FEWEST_PAGES, Math.ceil(items / slots));
const bagItems = () => Config.g_BagItemsList.filter((item) => item !== null);
const inOrder = (items: readonly TClientItem[]) =>
  items.toSorted(({ s: a }, { s: b }) => b.Need - a.Need || b.NeedLevel - a.NeedLevel || a.StdMode - b.StdMode);

const sidePages = itemPages(6, 6);

const warehouseLayout = layout({
  name: 'wardhouseView',
  size: [820, 440],
  children: [
    { name: 'grid', at: [-192, 26], prefab: itemPages(9, 8), bind: 'grid' },
    wordButton('sortBtn', '整理', [90, 190], 'onClickSortEquip'),
    wordButton('saveBtn', '存入', [210, 190], 'onClickSaveEquip'),
    wordButton('cleanBtn', '回收站', [330, 190], 'onClickRecovery', 110, { bind: 'cleanBtn' }),
    panel(
      'saveNode',
      [210, -24],
      [320, 376],
      [
        text('title', 0, 164, { ...golden, text: '存入' }),
        { name: 'save', at: [0, 8], prefab: sidePages, bind: 'save' },
      ],
      { hidden: true, bind: 'saveNode' },
    ),
    panel(
      'recoveryNode',
      [210, -24],
      [320, 376],
      [
        text('title', -90, 164, { ...golden, text: '清理仓库' }),
        wordButton('cleanUpBtn', '清理', [104, 164], 'onClickClean', 90),
        { name: 'recovery', at: [0, 2], prefab: sidePages, bind: 'recovery' },
      ],
      { hidden: true, bind: 'recoveryNode' },
    ),
  ],
});

/** A preview of the guild's warehouse: its stock is a copy of the player's bag, and nothing leaves the client. */
export class GuildWarehouseView extends Component {
  declare readonly grid: ItemPages;
  declare readonly cleanBtn: Button;
  declare readonly saveNode: Node;
  declare readonly save: ItemPages;
  declare readonly recoveryNode: Node;
  declare readonly recovery: ItemPages;
  private cd_time = 0;
  private isSaveFilled = false;

  protected override onLoad() {
    const items = bagItems();
    this.grid.fill(inOrder(items), pagesFor(items.length, GRID_SLOTS));
    this.recovery.fill([], pagesFor(Config.g_BagItemsList.length, SIDE_SLOTS));
    this.cleanBtn.interactable = Config.G_Guald_Admin === LEADER;
    this.grid.onTapItem = (item) => {
      if (this.recoveryNode.active) this.putAway(item);
      else this.showCard(item, NEW_INFO_TYPE.EXCHANGE);
    };
    this.save.onTapItem = (item) => this.showCard(item, NEW_INFO_TYPE.SAVE);
    this.recovery.onTapItem = (item) => this.bringBack(item);
    this.listen('SAVE_ITEM_TO_GUILDWAREHOUSE', (item) => {
      this.save.take(item);
      this.grid.pageList.skipPage(this.grid.put(item));
    });
    this.listen('EXCHANGE_ITEM_OUT_GUILDWAREHOUSE', (item) => this.grid.take(item));
  }

  protected override onDisable() {
    this.toggle(null);
  }

  /** Shows an item with the one action that this warehouse offers for it. */
  private showCard(item: TClientItem, action: NEW_INFO_TYPE) {
    chooseItem(item);
    tapItem(item, { guild: action });
  }

  // ---- panels at the side

  private toggle(panel: Node | null) {
    toggleDialog([this.saveNode, this.recoveryNode], panel);
    if (!this.recoveryNode.active) for (const item of this.binned) this.bringBack(item);
  }

  onClickSaveEquip() {
    this.toggle(this.saveNode);
    if (this.isSaveFilled) return;
    this.isSaveFilled = true;
    const items = bagItems();
    this.save.fill(inOrder(items), pagesFor(items.length, SIDE_SLOTS));
  }

  onClickRecovery() {
    this.toggle(this.recoveryNode);
  }

  // ---- recycle bin

  private get binned() {
    return this.recovery.items.filter((item) => item !== null);
  }

  private putAway(item: TClientItem) {
    this.grid.take(item);
    this.recovery.put(item);
  }

  private bringBack(item: TClientItem) {
    this.recovery.take(item);
    this.grid.put(item);
  }

  onClickClean() {
    if (!this.binned.length) return;
    const question = '确认清理的装备将永久从行会仓库移除，且无法找回，同时获得999行会经验，是否确认清理？';
    confirm(question, () => {
      for (const item of this.binned) this.recovery.take(item);
    });
  }

  // ---- order

  onClickSortEquip() {
    if (this.binned.length) return onShowTip('请关闭回收站或者清空回收站内的物品后再点击整理！');
    if (this.cd_time > 0) return logFailure(`不能重复整理，请${this.cd_time}秒后再试！`);
    this.cd_time = SORT_PAUSE;
    this.schedule(() => this.cd_time--, 1, SORT_PAUSE - 1);
    this.grid.items = inOrder(this.grid.items.filter((item) => item !== null));
    this.grid.show();
  }
}

export const guildWarehouseView = prefab('prefab/GuildWin/wardhouseView', warehouseLayout, GuildWarehouseView);
