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
import { confirm, panel, text, textButton, titleStyle } from '../../ui/kit/index';
import { LEADER_RANK } from '../members';
import { toggleDialog } from '../parts';
import { type ItemPages, itemPagesPrefab } from './item-pages';

/** Slots on a page of the warehouse's own grid. */
const GRID_PAGE_SLOTS = 72;
/** Items per page when the pages of a side panel are counted. A page really has fewer slots. */
const SIDE_PAGE_SLOTS = 42;
const MIN_PAGE_COUNT = 3;
const SORT_COOLDOWN_SECONDS = 5;

const pageCountFor = (itemCount: number, slotsPerPage: number) =>
  Math.max(MIN_PAGE_COUNT, Math.ceil(itemCount / slotsPerPage));
const bagItems = () => Config.g_BagItemsList.filter((item) => item !== null);
/** Sorts items by what they require, then by how much of it, then by their kind. */
const sortItems = (items: readonly TClientItem[]) =>
  items.toSorted(({ s: a }, { s: b }) => b.Need - a.Need || b.NeedLevel - a.NeedLevel || a.StdMode - b.StdMode);

const sidePagesPrefab = itemPagesPrefab(6, 6);

const warehouseLayout = layout({
  name: 'wardhouseView',
  size: [820, 440],
  children: [
    { name: 'grid', at: [-192, 26], prefab: itemPagesPrefab(9, 8), bind: 'grid' },
    textButton('sortBtn', '整理', [90, 190], 'onClickSortEquip'),
    textButton('saveBtn', '存入', [210, 190], 'onClickSaveEquip'),
    textButton('cleanBtn', '回收站', [330, 190], 'onClickRecovery', 110, { bind: 'cleanBtn' }),
    panel(
      'saveNode',
      [210, -24],
      [320, 376],
      [
        text('title', 0, 164, { ...titleStyle, text: '存入' }),
        { name: 'save', at: [0, 8], prefab: sidePagesPrefab, bind: 'save' },
      ],
      { hidden: true, bind: 'saveNode' },
    ),
    panel(
      'recoveryNode',
      [210, -24],
      [320, 376],
      [
        text('title', -90, 164, { ...titleStyle, text: '清理仓库' }),
        textButton('cleanUpBtn', '清理', [104, 164], 'onClickClean', 90),
        { name: 'recovery', at: [0, 2], prefab: sidePagesPrefab, bind: 'recovery' },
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
  /** Seconds until the items can be sorted again. */
  private cd_time = 0;
  private isSaveFilled = false;

  /**
   * Fills the warehouse with a copy of the bag, because no server has a guild warehouse yet. A tap on an item opens its
   * card or, while the recycle bin is open, moves it into the bin and back.
   */
  protected override onLoad() {
    const items = bagItems();
    this.grid.fill(sortItems(items), pageCountFor(items.length, GRID_PAGE_SLOTS));
    this.recovery.fill([], pageCountFor(Config.g_BagItemsList.length, SIDE_PAGE_SLOTS));
    this.cleanBtn.interactable = Config.G_Guald_Admin === LEADER_RANK;
    this.grid.onTapItem = (item) => {
      if (this.recoveryNode.active) this.moveToBin(item);
      else this.showCard(item, NEW_INFO_TYPE.EXCHANGE);
    };
    this.save.onTapItem = (item) => this.showCard(item, NEW_INFO_TYPE.SAVE);
    this.recovery.onTapItem = (item) => this.restoreFromBin(item);
    this.listen('SAVE_ITEM_TO_GUILDWAREHOUSE', (item) => {
      this.save.removeItem(item);
      this.grid.pageList.skipPage(this.grid.addItem(item));
    });
    this.listen('EXCHANGE_ITEM_OUT_GUILDWAREHOUSE', (item) => this.grid.removeItem(item));
  }

  protected override onDisable() {
    this.togglePanel(null);
  }

  /** Shows the card of an item. Its only button puts the item into the warehouse, or takes it out. */
  private showCard(item: TClientItem, action: NEW_INFO_TYPE) {
    chooseItem(item);
    tapItem(item, { guildAction: action });
  }

  // ---- panels at the side

  /** Opens one of the side panels, or closes it. A closed recycle bin gives its items back. */
  private togglePanel(panel: Node | null) {
    toggleDialog([this.saveNode, this.recoveryNode], panel);
    if (!this.recoveryNode.active) for (const item of this.binnedItems) this.restoreFromBin(item);
  }

  /**
   * Opens or closes the panel with the items of the bag that can be put into the warehouse. It is filled only once: stored
   * items don't really leave the bag, and would appear again.
   */
  onClickSaveEquip() {
    this.togglePanel(this.saveNode);
    if (this.isSaveFilled) return;
    this.isSaveFilled = true;
    const items = bagItems();
    this.save.fill(sortItems(items), pageCountFor(items.length, SIDE_PAGE_SLOTS));
  }

  onClickRecovery() {
    this.togglePanel(this.recoveryNode);
  }

  // ---- recycle bin

  private get binnedItems() {
    return this.recovery.items.filter((item) => item !== null);
  }

  /** Moves an item of the guild's warehouse into the recycle bin, where the leader can delete it. */
  private moveToBin(item: TClientItem) {
    this.grid.removeItem(item);
    this.recovery.addItem(item);
  }

  /** Moves an item from the recycle bin back into the guild's warehouse. */
  private restoreFromBin(item: TClientItem) {
    this.recovery.removeItem(item);
    this.grid.addItem(item);
  }

  /** Deletes the items in the recycle bin if the player confirms it. In this preview, they only disappear from view. */
  onClickClean() {
    if (!this.binnedItems.length) return;
    const question = '确认清理的装备将永久从行会仓库移除，且无法找回，同时获得999行会经验，是否确认清理？';
    confirm(question, () => {
      for (const item of this.binnedItems) this.recovery.removeItem(item);
    });
  }

  // ---- order

  /** Sorts the items in the guild's warehouse, while its recycle bin is empty and not too often. */
  onClickSortEquip() {
    if (this.binnedItems.length) return onShowTip('请关闭回收站或者清空回收站内的物品后再点击整理！');
    if (this.cd_time > 0) return logFailure(`不能重复整理，请${this.cd_time}秒后再试！`);
    this.cd_time = SORT_COOLDOWN_SECONDS;
    this.schedule(() => this.cd_time--, 1, SORT_COOLDOWN_SECONDS - 1);
    this.grid.items = sortItems(this.grid.items.filter((item) => item !== null));
    this.grid.redraw();
  }
}

export const guildWarehouseView = prefab('prefab/GuildWin/wardhouseView', warehouseLayout, GuildWarehouseView);
