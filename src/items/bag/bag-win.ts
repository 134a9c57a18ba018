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
import { buildLayout } from '../../engine/tree/layout';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';
import { currencyByName } from '../../res/rules/currencies';
import { ALERT_TYPE, onShowTip } from '../../ui/alert';
import { GameWindow, textButton } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { arrangeBagWindows } from '../arrange-windows';
import { parseCount } from '../ask-for-count';
import { DragItem } from '../cells/drag-item';
import { bagActions } from '../info/actions/bag-actions';
import { NO_SLOT } from '../info/actions/item-action';
import { handleDoubleClick, hideItemCard, showOnHover } from '../item-card';
import { PairSlotChooser, storeItemToWareHouse } from '../item-moves';
import { limitMaxBagItems, maxBagItems } from '../lists/bag';
import { NO_DRUG_SLOT } from '../lists/drug-bar';
import { findItem, indexOfItem, NO_ITEM } from '../lists/item-list';
import { requestBagList } from '../lists/requests-in-flight';
import { sendDropGold, sendLockedBagSlot } from '../net/requests';
import { ownAbility } from '../rules/player';
import { checkItemCanBreakUp } from '../rules/stacks';
import { bagCardContext, showBagItemCard } from './bag-info';
import { bagLayout, goldLayout } from './bag-win.layout';
import { useBagItem } from './double-tap';

const CELLS_PER_PAGE = 50;
const DEFAULT_CELL_COUNT = 48;
/** Longest time between the two taps of a double tap. */
const DOUBLE_TAP_MS = 400;
/** A card opens only after this time, in which a second tap may follow. */
const SINGLE_TAP_DELAY_MS = 200;
/** How long double taps are ignored after the server has opened or moved the bag. */
const IGNORE_DOUBLE_TAPS_MS = 1000;
/** Longest time for which items can't be used after the bag was requested again. */
const MAX_REFRESH_MS = 500;

/** The player's bag in pages, with the weight that he carries and his currencies. */
export class BagWin extends GameWindow {
  declare readonly itemsLayout: Node;
  declare readonly tabBarBtns: ToggleGroup;
  declare readonly loadBearingCounts: Label;
  declare readonly customGolds: LayoutGroup;
  declare readonly customBtns: Node;
  private cells: DragItem[] = [];
  private readonly currencyLabels: { readonly label: Label | null; readonly currency: { value: number } }[] = [];
  private readonly pairSlotChooser = new PairSlotChooser();
  private pageIndex = 0;
  private clickTime = -Infinity;
  /** The cell of the last tap, and the `MakeIndex` of the item that lay there or had just left it. */
  private lastTapped: { readonly index: number; readonly makeIndex?: number } = { index: -1 };
  private ignoresDoubleTapsUntil = -Infinity;
  private cancelSingleTap = () => {};

  /** Number of cells to show: as many as the server wants, but never fewer than the player has. */
  private get shownCellCount() {
    return Math.max(Config.maxPackSizeBackup || DEFAULT_CELL_COUNT, maxBagItems());
  }

  protected override onLoad() {
    this.listen('SHOW_BAG_ITEM_ICO', () => this.updateBagData());
    this.listen('UPDATE_BAG', () => {
      this.updateGoldCounts();
      // The player may have reached the level that an item requires.
      this.updateArrows();
    });
    this.listen('updateItemByIndex', (index) => this.updateItemByIndex(index));
    this.listen('SHOW_ITEM_ICO', () => this.updateArrows());
    this.cells = this.itemsLayout.findComponents(DragItem);
    for (const [cellIndex, { node }] of this.cells.entries()) {
      // Neighbouring cells can lie within the reach of `isStrayTap`: a tap on one must not block the next.
      node.userData.set('about', 'cell');
      let pressedItem = NO_ITEM;
      this.onPointer(node, 'touch-start', () => {
        pressedItem = Config.g_BagItemsList[this.itemIndex(cellIndex)]?.MakeIndex ?? NO_ITEM;
      });
      this.onPointer(node, 'touch-end', ({ time }) => this.onTap(cellIndex, time, pressedItem));
      showOnHover(node, () => showBagItemCard(this.itemIndex(cellIndex)));
    }
    for (const gold of Config.g_gameGold) this.addCurrency(gold);
    for (const button of Config.g_customBtn) if (button.boOpen) this.addCustomButton(button);
    this.updateGoldCounts();
    this.showItemHandlerByPage();
    arrangeBagWindows();
  }

  protected override onDestroy() {
    // The mouse may still lie on an item when a key closes the bag.
    hideItemCard();
  }

  // ---- cells

  /** Index in the bag of the item that a cell of the shown page holds. */
  private itemIndex(cellIndex: number) {
    return this.pageIndex * CELLS_PER_PAGE + cellIndex;
  }

  private drawCell(cellIndex: number) {
    const cell = this.cells[cellIndex];
    if (!cell) return;
    const index = this.itemIndex(cellIndex);
    cell.node.active = index < this.shownCellCount;
    const data = {
      itemsData: Config.g_BagItemsList,
      hasBgFrame: true,
      // Index of the last cell that the player can use. Those after it are locked.
      maxUnlockCount: maxBagItems() - 1,
      itemType: Cell.bagItem,
    };
    cell.showItemUI(data, index);
  }

  private updateArrows() {
    for (const cell of this.cells) cell.updateArrow();
  }

  /** Redraws the tabs and all cells of the shown page. */
  private showItemHandlerByPage() {
    for (const [page, { node }] of this.tabBarBtns.toggles.entries())
      node.active = page * CELLS_PER_PAGE < this.shownCellCount;
    for (const cellIndex of this.cells.keys()) this.drawCell(cellIndex);
  }

  onClickTabBtns(_tab: Toggle, page: number) {
    this.pageIndex = page;
    this.showItemHandlerByPage();
  }

  updateItemByIndex(index: number | undefined) {
    if (index !== undefined) this.drawCell(index - this.pageIndex * CELLS_PER_PAGE);
  }

  /** Redraws the items of the bag, here and in the window for offering them at an auction. */
  updateBagData() {
    this.showItemHandlerByPage();
    EventMgr.raiseEvent('UPDATEBAGLISTONMYSHELVES');
  }

  // ---- taps

  /**
   * A single tap shows the card of an item, a double tap uses the item. `pressedItem` is the `MakeIndex` of the one on
   * which the finger came down: a new list of the bag may have moved it since.
   */
  private onTap(cellIndex: number, time: number, pressedItem = NO_ITEM) {
    const index = this.itemIndex(cellIndex);
    const item = findItem(Config.g_BagItemsList, pressedItem) ?? Config.g_BagItemsList[index];
    const isStoringByTap = Config.g_fastaccess;
    if (isStoringByTap && item) {
      storeItemToWareHouse(item);
      return;
    }
    const isSplitClick = Config.g_isOnWindows && input.isOnShift;
    if (item && isSplitClick && checkItemCanBreakUp(item)) {
      hideItemCard();
      bagActions.拆分({ item, slot: NO_SLOT, count: 1 });
      return;
    }
    const previousMakeIndex = this.lastTapped.index === index ? this.lastTapped.makeIndex : item?.MakeIndex;
    const makeIndex = item?.MakeIndex ?? previousMakeIndex;
    this.lastTapped = { index, makeIndex };
    // Two quick taps make a double tap, also on different cells. They don't if another item has moved into the tapped
    // cell in between. While the cell is empty the first item still counts, as the rest of a stack comes back.
    const isQuick = time - this.clickTime < DOUBLE_TAP_MS && this.clickTime >= this.ignoresDoubleTapsUntil;
    const isDoubleTap = isQuick && makeIndex === previousMakeIndex;
    this.clickTime = time;
    this.cancelSingleTap();
    // The card that lay over the bag may have closed under a finger that keeps tapping.
    const isIntended = time >= this.ignoresDoubleTapsUntil && !input.isStrayTap;
    if (!isDoubleTap) {
      this.cancelSingleTap = this.after(SINGLE_TAP_DELAY_MS, () => {
        // A new list of the bag may have moved the item meanwhile.
        const presentIndex = item ? indexOfItem(Config.g_BagItemsList, item.MakeIndex) : index;
        this.onSingleTap(presentIndex, cellIndex, isIntended);
      });
      return;
    }
    if (!item) return;
    if (Config.g_isOnWindows) {
      handleDoubleClick(item, bagCardContext(item));
      return;
    }
    hideItemCard();
    useBagItem(item, this.pairSlotChooser);
  }

  /** Called when the server has opened or moved the bag: for a moment, taps can't become double taps. */
  ignoreDoubleTaps() {
    this.ignoresDoubleTapsUntil = clock.monotonic() + IGNORE_DOUBLE_TAPS_MS;
  }

  /** Opens the card of an item. A tap on a locked cell that is for sale buys it, if the tap was meant for it. */
  private onSingleTap(index: number, cellIndex: number, isIntended: boolean) {
    // No slot of the drug bar is being filled any more.
    Config.g_DrugButNumber = NO_DRUG_SLOT;
    if (showBagItemCard(index)) this.catchSecondTap(cellIndex);
    else hideItemCard();
    const isCellForSale = Config.g_ClientConfig.boExtendDB && index >= maxBagItems() && index < limitMaxBagItems();
    if (isCellForSale && isIntended) send(sendLockedBagSlot());
  }

  /** An opened card may cover the item's cell: an invisible node over the cards catches the second tap. */
  private catchSecondTap(cellIndex: number) {
    const { parent } = this.node;
    const cell = this.cells[cellIndex]?.node;
    if (!parent || !cell) return;
    const tapCatcher = parent.addChild(new Node('secondTap'));
    tapCatcher.setSize(cell.width, cell.height);
    tapCatcher.worldPosition = cell.worldPosition;
    tapCatcher.on('touch-end', ({ time }) => this.onTap(cellIndex, time));
    const timeLeft = DOUBLE_TAP_MS - SINGLE_TAP_DELAY_MS;
    this.after(timeLeft, () => tapCatcher.destroy());
  }

  // ---- currencies and buttons

  /** Adds the row of a currency, if the server's configuration shows it. */
  private addCurrency({ boOpen, sVarName, sShowUI, sGoldName }: GameGold) {
    const currency = currencyByName(sVarName);
    if (!boOpen || !currency) return;
    const isGold = currency === Config.g_GameCionNum;
    const plainLayout = goldLayout(sGoldName, sShowUI);
    const layout = isGold ? { ...plainLayout, onClick: 'askHowMuchGoldToDrop' as const } : plainLayout;
    const node = this.customGolds.node.addChild(buildLayout(layout, this));
    this.currencyLabels.push({ label: node.child('goldCount_lab')?.getComponent(Label) ?? null, currency });
  }

  askHowMuchGoldToDrop() {
    onShowTip('请输入金币数量？', ALERT_TYPE.TEXT_FORM, (typed) => send(sendDropGold(parseCount(typed))));
  }

  /** Adds a button that the server's configuration defines. A press sends its script command to the server. */
  private addCustomButton({ sName, nX, nY, sCmd, nColor, nSize }: CustomButton) {
    const press = () => send(sendQFCMD(sCmd));
    const button = buildLayout(textButton(sName, sName, [nX, nY], 'press', 90), { press });
    this.customBtns.addChild(button);
    button
      .child('word')
      ?.getComponent(Label)
      ?.setup({ color: rgbCode.Get2RGB(nColor), size: nSize });
  }

  /** Shows the amounts of all currencies, and the weight that the player carries. */
  updateGoldCounts() {
    for (const { label, currency } of this.currencyLabels) if (label) label.text = `${currency.value}`;
    const { Weight = 0, MaxWeight = 0 } = ownAbility() ?? {};
    this.loadBearingCounts.text = `${Weight}/${MaxWeight}`;
  }

  /** Requests the whole bag again. Until the list comes, or for half a second at most, no item can be used. */
  refreshBag() {
    if (!requestBagList()) return;
    holdPlayer('item');
    clock.after(MAX_REFRESH_MS, () => releasePlayer('item'));
  }
}

export const bagWin: WindowDefinition = {
  prefab: prefab('prefab/Bag/BagWin', bagLayout, BagWin),
  buttons: ['btn_bag0', 'pc_bag'],
  key: 'KeyB',
};
