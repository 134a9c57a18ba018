import { Config } from '../../defs/config';
import { e_DragItem_Type as Cell } from '../../defs/enums';
import { holdPlayer, releasePlayer } from '../../defs/may-act';
import { rgbCode } from '../../defs/palette';
import type { CustomButton, GameGold } from '../../defs/state/server-config.types';
import { input } from '../../engine/controls/input';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import { EventMgr } from '../../engine/event-bus';
import { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import type { Arrange } from '../../engine/tree/arrange';
import { build } from '../../engine/tree/layout';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';
import { currencyByName } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { GameWindow, wordButton } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { typedCount } from '../ask-for-count';
import { DragItem } from '../cells/drag-item';
import { bagDeeds } from '../info/deeds/bag-deeds';
import { NO_SLOT } from '../info/deeds/deed';
import { handleDoubleClick, hideItemCard, showUnderMouse } from '../item-card';
import { PairSide, storeItemToWareHouse } from '../item-moves';
import { limitMaxBagItems, maxBagItems } from '../lists/bag';
import { askForBag } from '../lists/requests-in-flight';
import { sendDropGold, sendLockedBagSlot } from '../net/requests';
import { ownAbility } from '../rules/player';
import { checkItemCanBreakUp } from '../rules/stacks';
import { placeBesideBag } from '../side-by-side';
import { bagContext, showBagItem } from './bag-info';
import { bagLayout, goldLayout } from './bag-win.layout';
import { useBagItem } from './double-tap';

const PAGE_SIZE = 50;
const USUAL_CELLS = 48;
const DOUBLE_TAP = 400;
const SINGLE_TAP = 200;
const SURPRISE = 1000;
const REFRESH_PAUSE = 500;

/** The player's bag in pages, with the weight that he carries and his currencies. */
export class BagWin extends GameWindow {
  declare readonly itemsLayout: Node;
  declare readonly tabBarBtns: ToggleGroup;
  declare readonly loadBearingCounts: Label;
  declare readonly customGolds: Arrange;
  declare readonly customBtns: Node;
  private cells: DragItem[] = [];
  private readonly counts: { readonly label: Label | null; readonly currency: { value: number } }[] = [];
  private readonly side = new PairSide();
  private pageIndex = 0;
  private clickTime = -Infinity;
  /** The place of the last tap, and what lay there or had just left it. */
  private clicked: { readonly index: number; readonly id?: number } = { index: -1 };
  private surprisedUntil = -Infinity;
  private cancelTap = () => {};

  /** Number of cells to show: as many as the server wants, but never fewer than the player has. */
  private get itemTotalCounts() {
    return Math.max(Config.maxPackSizeBackup || USUAL_CELLS, maxBagItems());
  }

  protected override onLoad() {
    this.listen('SHOW_BAG_ITEM_ICO', () => this.updateBagData());
    this.listen('UPDATE_BAG', () => this.updateGoldCounts());
    this.listen('updateItemByIndex', (index) => this.updateItemByIndex(index));
    this.listen('SHOW_ITEM_ICO', () => {
      for (const cell of this.cells) cell.compare();
    });
    this.cells = this.itemsLayout.all(DragItem);
    for (const [place, { node }] of this.cells.entries()) {
      // Neighbouring cells can lie within the reach of `isStrayTap`: a tap on one must not block the next.
      node.marks.set('about', 'cell');
      this.onPointer(node, 'touch-end', ({ time }) => this.onTap(place, time));
      showUnderMouse(node, () => showBagItem(this.indexOf(place)));
    }
    for (const gold of Config.g_gameGold) this.addGold(gold);
    for (const button of Config.g_customBtn) if (button.boOpen) this.addButton(button);
    this.updateGoldCounts();
    this.showItemHandlerByPage();
    placeBesideBag();
  }

  protected override onDestroy() {
    // The mouse may still lie on an item when a key closes the bag.
    hideItemCard();
  }

  // ---- cells

  private indexOf(place: number) {
    return this.pageIndex * PAGE_SIZE + place;
  }

  private draw(place: number) {
    const cell = this.cells[place];
    if (!cell) return;
    const index = this.indexOf(place);
    cell.node.active = index < this.itemTotalCounts;
    const data = {
      itemsData: Config.g_BagItemsList,
      hasBgFrame: true,
      maxUnlockCount: maxBagItems() - 1,
      itemType: Cell.bagItem,
    };
    cell.showItemUI(data, index);
  }

  private showItemHandlerByPage() {
    for (const [page, { node }] of this.tabBarBtns.toggles.entries())
      node.active = page * PAGE_SIZE < this.itemTotalCounts;
    for (const place of this.cells.keys()) this.draw(place);
  }

  onClickTabBtns(_tab: Toggle, page: number) {
    this.pageIndex = page;
    this.showItemHandlerByPage();
  }

  updateItemByIndex(index: number | undefined) {
    if (index !== undefined) this.draw(index - this.pageIndex * PAGE_SIZE);
  }

  updateBagData() {
    this.showItemHandlerByPage();
    EventMgr.raiseEvent('UPDATEBAGLISTONMYSHELVES');
  }

  // ---- taps

  private onTap(place: number, time: number) {
    const index = this.indexOf(place);
    const item = Config.g_BagItemsList[index];
    if (Config.g_fastaccess && item) {
      storeItemToWareHouse(item);
      return;
    }
    if (item && Config.g_isOnWindows && input.isOnShift && checkItemCanBreakUp(item)) {
      hideItemCard();
      bagDeeds.拆分({ item, slot: NO_SLOT, count: 1 });
      return;
    }
    const formerId = this.clicked.index === index ? this.clicked.id : item?.MakeIndex;
    const id = item?.MakeIndex ?? formerId;
    this.clicked = { index, id };
    // Two quick taps make a double tap, also on different cells. They don't if another item has moved into the tapped
    // cell in between. While the cell is empty the first item still counts, as the rest of a stack comes back.
    const isQuick = time - this.clickTime < DOUBLE_TAP && this.clickTime >= this.surprisedUntil;
    const isDoubleTap = isQuick && id === formerId;
    this.clickTime = time;
    this.cancelTap();
    // The card that lay over the bag may have closed under a finger that keeps tapping.
    const isAimed = time >= this.surprisedUntil && !input.isStrayTap;
    if (!isDoubleTap) {
      this.cancelTap = this.after(SINGLE_TAP, () => this.onSingleTap(index, place, isAimed));
      return;
    }
    if (!item) return;
    if (Config.g_isOnWindows) {
      handleDoubleClick(item, bagContext(item));
      return;
    }
    hideItemCard();
    useBagItem(item, this.side);
  }

  /** Not the player but the server has opened or moved the bag: for a moment, taps can't become double taps. */
  ignoreDoubleTaps() {
    this.surprisedUntil = clock.monotonic() + SURPRISE;
  }

  private onSingleTap(index: number, place: number, isAimed: boolean) {
    Config.g_DrugButNumber = -1;
    if (showBagItem(index)) this.awaitSecondTap(place);
    else hideItemCard();
    const canBeBought = Config.g_ClientConfig.boExtendDB && index >= maxBagItems() && index < limitMaxBagItems();
    if (canBeBought && isAimed) send(sendLockedBagSlot());
  }

  /** An opened card may cover the item's cell: an invisible node over the cards catches the second tap. */
  private awaitSecondTap(place: number) {
    const { parent } = this.node;
    const cell = this.cells[place]?.node;
    if (!parent || !cell) return;
    const lid = parent.addChild(new Node('secondTap'));
    lid.setSize(cell.width, cell.height);
    lid.worldPosition = cell.worldPosition;
    lid.on('touch-end', ({ time }) => this.onTap(place, time));
    this.after(DOUBLE_TAP - SINGLE_TAP, () => lid.destroy());
  }

  // ---- the rest

  private addGold({ boOpen, sVarName, sShowUI, sGoldName }: GameGold) {
    const currency = currencyByName(sVarName);
    if (!boOpen || !currency) return;
    const isGold = currency === Config.g_GameCionNum;
    const plainLayout = goldLayout(sGoldName, sShowUI);
    const layout = isGold ? { ...plainLayout, onClick: 'askForGold' as const } : plainLayout;
    const node = this.customGolds.node.addChild(build(layout, this));
    this.counts.push({ label: node.child('goldCount_lab')?.get(Label) ?? null, currency });
  }

  askForGold() {
    onShowTip('请输入金币数量？', 4, (typed) => send(sendDropGold(typedCount(typed))));
  }

  private addButton({ sName, nX, nY, sCmd, nColor, nSize }: CustomButton) {
    const press = () => send(sendQFCMD(sCmd));
    const button = build(wordButton(sName, sName, [nX, nY], 'press', 90), { press });
    this.customBtns.addChild(button);
    button
      .child('word')
      ?.get(Label)
      ?.setup({ color: rgbCode.Get2RGB(nColor), size: nSize });
  }

  updateGoldCounts() {
    for (const { label, currency } of this.counts) if (label) label.text = `${currency.value}`;
    const { Weight = 0, MaxWeight = 0 } = ownAbility() ?? {};
    this.loadBearingCounts.text = `${Weight}/${MaxWeight}`;
  }

  /** Requests the whole bag again. Until the list comes, or for half a second at most, no item can be used. */
  refreshBag() {
    if (!askForBag()) return;
    holdPlayer('item');
    clock.after(REFRESH_PAUSE, () => releasePlayer('item'));
  }
}

export const bagWin: WindowRow = {
  prefab: prefab('prefab/Bag/BagWin', bagLayout, BagWin),
  buttons: ['btn_bag0', 'pc_bag'],
  key: 'KeyB',
};
