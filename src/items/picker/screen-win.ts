import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, SHOW_SCREEN_TYPE as PickerMode } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import type { CommonClickItem } from '../cells/common-click-item';
import { type CardContext, chooseItem, showItemCard, tapItem } from '../item-card';
import { NO_DRUG_SLOT, putOnDrugBar } from '../lists/drug-bar';
import { indexOfItem, putInFirstEmpty } from '../lists/item-list';
import { requestPrice } from '../lists/price-requests';
import { sendQueryPrice, sendQueryRepairCost, sendTranslateChoose } from '../net/requests';
import { ANY_JEWELLERY_POSITION, GOD_BLESS_SLOTS, JEWELLERY_SLOTS, mainPairSlot } from '../rules/slots';
import { findFittingItems, type PickerOptions } from './fitting-items';
import { screenLayout } from './screen-win.layout';

const MIN_CELL_COUNT = 25;
const SCROLL_SECONDS = 1;
/** The cells open no cards by themselves: this window does. */
const NO_CARD = null;
/** Time that a person needs to see that something else lies under his mouse. */
const REACTION_TIME_MS = 300;
/** Longer than any tap takes, with the time to react before it. */
const MAX_VIEW_AGE_MS = 2000;

/** Source of the card, by mode. For a mode without a row, the opener of the picker has set it. */
const cardSources: { readonly [mode in PickerMode]?: CardSource } = {
  [PickerMode.HUM]: CardSource.SCREENWIN,
  [PickerMode.SHENS]: CardSource.SCREENWIN,
  [PickerMode.JEWELRY]: CardSource.SCREENWIN,
  [PickerMode.DRUG]: CardSource.DRUGSET,
  [PickerMode.NPC_DILOG]: CardSource.NPCBOXITEM,
  [PickerMode.REPAIR]: CardSource.REPAIRITEM,
  [PickerMode.SALE]: CardSource.SOLE,
  [PickerMode.NPC_SUBMIT]: CardSource.SUBMITITEM,
  [PickerMode.HERO]: CardSource.HERO,
  [PickerMode.NPC_RESOLVE]: CardSource.OPENBOXITEM,
  [PickerMode.AUCTION]: CardSource.AUCTIONSALE,
};

/** What the player is to choose. */
const purposes: { readonly [mode in PickerMode]?: string } = {
  [PickerMode.HUM]: '请选择要穿戴的装备',
  [PickerMode.DRUG]: '请选择要布置的药品',
  [PickerMode.NPC_DILOG]: '请选择要放入的道具',
  [PickerMode.REPAIR]: '请选择要修理的装备',
  [PickerMode.SALE]: '请选择要出售的道具',
  [PickerMode.NPC_SUBMIT]: '请选择要上交的道具',
  [PickerMode.HERO]: '请选择英雄要穿戴的装备',
  [PickerMode.NPC_RESOLVE]: '请选择要熔炼的装备',
  [PickerMode.SHENS]: '请选择要放入神佑袋的道具',
  [PickerMode.JEWELRY]: '请选择要放入首饰盒的首饰',
  [PickerMode.AUCTION]: '请选择要拍卖的道具',
};

/** Slots among which the picker finds the one for an item. In all other modes its opener names the slot. */
const boxSlots: { readonly [mode in PickerMode]?: readonly number[] } = {
  [PickerMode.SHENS]: GOD_BLESS_SLOTS,
  [PickerMode.JEWELRY]: JEWELLERY_SLOTS,
};

/** Modes in which the picker closes when the player leaves the NPC. */
const NPC_MODES: readonly PickerMode[] = [PickerMode.NPC_DILOG, PickerMode.REPAIR, PickerMode.SALE];

/** Shows the items of the bag that fit a purpose, so that the player can choose one. */
export class ScreenWin extends GameWindow {
  declare readonly grid: VirtualList;
  declare readonly scrollers: Node;
  declare readonly purpose: Label;
  /** The items that the player can choose from; null for one that has been given away since. */
  Sech_list: ItemSlot[] = [];
  private options: PickerOptions = { mode: PickerMode.HUM, criterion: -1 };
  /** Where a chosen piece of equipment is worn. */
  private slot = -1;
  /** For each cell, the index of its item in `Sech_list`. */
  private itemIndexes: number[] = [];
  /** Index of the chosen item in `Sech_list`. */
  private ScreenSelectIdx = -1;
  /** What each cell shows. */
  private shownItems: ItemSlot[] = [];
  /** What the cells showed before items moved to the cells of others, the oldest first. */
  private earlierViews: { readonly items: readonly ItemSlot[]; readonly until: number }[] = [];

  protected override onLoad() {
    this.listen('SCREEN_REFRESH_SEARCHITEMS', () => this.updateItems());
    this.listen('SCREEN_REFRESH_ITEMS', () => this.initData());
    this.listen('SCREEN_ADD_ITEMS', (item) => {
      putInFirstEmpty(this.Sech_list, item);
      this.initData();
    });
    this.listen('Screen_Del_Items', (makeIndex) => {
      const index = indexOfItem(this.Sech_list, makeIndex);
      if (index >= 0) this.Sech_list[index] = null;
      this.initData();
    });
    // The player has left the NPC who asked for an item.
    this.listen('CLOSEWAREHOUSE', () => NPC_MODES.includes(this.options.mode) && this.close());
  }

  /** Shows the items for a mode. `criterion` is a slot, kinds of items or the name of an item. */
  SearchItems(criterion: PickerOptions['criterion'], mode: PickerMode, sellTypes?: readonly string[]) {
    this.options = { criterion, mode, sellTypes };
    this.purpose.text = purposes[mode] ?? '';
    // For a bracelet or ring, `criterion` is either slot of the pair. `g_SelectIndex` is the one that was tapped.
    const isSamePair = mainPairSlot(Config.g_SelectIndex) === mainPairSlot(Number(criterion));
    this.slot = isSamePair ? Config.g_SelectIndex : Number(criterion);
    this.updateItems();
  }

  isFor(mode: PickerMode) {
    return this.options.mode === mode;
  }

  private updateItems() {
    this.Sech_list = findFittingItems(this.options);
    this.ScreenSelectIdx = -1;
    this.initData();
  }

  // ---- cells

  /** Redraws all cells. Empty ones are left out if the items fill more than the visible part of the grid. */
  initData() {
    const indexes = [...this.Sech_list.keys()];
    const isLong = indexes.length > MIN_CELL_COUNT;
    const firstIndexes = Array.from({ length: MIN_CELL_COUNT }, (_none, index) => index);
    this.itemIndexes = isLong ? indexes.filter((index) => this.Sech_list[index]) : firstIndexes;
    const previousItems = this.shownItems;
    this.shownItems = this.itemIndexes.map((index) => this.Sech_list[index] ?? null);
    const haveMoved = this.shownItems.some((item, cellIndex) => {
      const previousItem = previousItems[cellIndex];
      return item && previousItem && item.MakeIndex !== previousItem.MakeIndex;
    });
    const now = clock.monotonic();
    this.earlierViews = this.earlierViews.filter(({ until }) => now - until < MAX_VIEW_AGE_MS);
    if (haveMoved) this.earlierViews.push({ items: previousItems, until: now });
    this.grid.numItems = this.itemIndexes.length;
    this.scrollers.active = this.itemIndexes.length > MIN_CELL_COUNT;
  }

  /** Called by the grid for each cell in view. */
  draw(cell: CommonClickItem, cellIndex: number) {
    const itemIndex = this.itemIndexes[cellIndex] ?? -1;
    cell.init(this.Sech_list[itemIndex] ?? null, NO_CARD);
    cell.selectBG.active = itemIndex === this.ScreenSelectIdx;
  }

  /** What the cells showed when the player aimed, if items have moved to the cells of others since. */
  private get viewWhenAimed() {
    const aimedAt = input.pressedAt - REACTION_TIME_MS;
    return this.earlierViews.find(({ until }) => until > aimedAt);
  }

  /** Index in `Sech_list` of the item that a tap is meant for: it may just have moved away from under the finger. */
  private meantItemIndex(cellIndex: number): number {
    const aimedItem = this.viewWhenAimed?.items[cellIndex];
    const movedIndex = aimedItem ? indexOfItem(this.Sech_list, aimedItem.MakeIndex) : -1;
    return movedIndex >= 0 ? movedIndex : (this.itemIndexes[cellIndex] ?? -1);
  }

  /** Called when the player taps a cell: marks its item, and does with it what the picker was opened for. */
  onItemClicked(_cell: unknown, cellIndex: number) {
    const itemIndex = this.meantItemIndex(cellIndex);
    this.ScreenSelectIdx = itemIndex;
    this.grid.updateAll();
    const item = this.Sech_list[itemIndex];
    if (item) this.onItemChosen(item);
  }

  scrollUp() {
    this.grid.scrollToTop(SCROLL_SECONDS);
  }
  scrollDown() {
    this.grid.scrollToBottom(SCROLL_SECONDS);
  }

  // ---- the choice

  /** The slot in which a chosen item will be worn. */
  private findSlot({ s: { Expand1: position } }: TClientItem): number {
    const { mode } = this.options;
    const slots = boxSlots[mode] ?? [];
    const fitsAnySlot = position === 0 || (mode === PickerMode.JEWELRY && position === ANY_JEWELLERY_POSITION);
    const foundSlot = fitsAnySlot ? slots.find((slot) => !Config.g_UserItemList[slot]) : slots[position - 1];
    return foundSlot ?? this.slot;
  }

  /** What decides which buttons the card of an item has. */
  private cardContext(item: TClientItem): CardContext {
    const cardSource = cardSources[this.options.mode] ?? Config.g_OpenIdx;
    const isForWearing = cardSource === CardSource.SCREENWIN || cardSource === CardSource.HERO;
    return { source: cardSource, ...(isForWearing && { targetSlot: this.findSlot(item), isForSlot: true }) };
  }

  /** Does with a tapped item what the picker was opened for. */
  private onItemChosen(item: TClientItem) {
    const { mode } = this.options;
    const context = this.cardContext(item);
    if (mode === PickerMode.DRUG) {
      // The potion goes onto the bar at once. It has no card, so it doesn't become the chosen item.
      chooseItem(Config.g_MoveItems.Items, context);
      const drugSlot = Config.g_setDrugNumber;
      Config.g_setDrugNumber = NO_DRUG_SLOT;
      if (drugSlot !== NO_DRUG_SLOT) putOnDrugBar(item, drugSlot);
      return;
    }
    // A double click that was meant for the item which lay here before only opens the card of the new one.
    if (this.viewWhenAimed) showItemCard(item, context);
    else {
      const isCardOpen = tapItem(item, context);
      if (!isCardOpen) return;
    }
    if (mode === PickerMode.SALE) requestPrice(sendQueryPrice(item));
    else if (mode === PickerMode.REPAIR) requestPrice(sendQueryRepairCost(item));
    else if (mode === PickerMode.AUCTION) send(sendTranslateChoose(item));
  }
}

export const screenWin: WindowDefinition = { prefab: prefab('prefab/ScreenWin/ScreenWin', screenLayout, ScreenWin) };

/**
 * Opens the window in which the player picks an item of the bag, or changes the mode of an open one. `criterion` is a
 * slot, kinds of items or the name of an item.
 */
export function showScreen(criterion: PickerOptions['criterion'], mode: PickerMode, sellTypes?: readonly string[]) {
  Config.MainScene?.open(screenWin.prefab.name)?.getComponent(ScreenWin)?.SearchItems(criterion, mode, sellTypes);
}

/** Closes the picker if it is open for this mode. */
export function closePickerFor(mode: PickerMode) {
  const picker = Config.MainScene?.instanceOfMem(screenWin.prefab.name)?.getComponent(ScreenWin);
  if (picker?.isFor(mode)) Config.MainScene?.closeWindow(screenWin.prefab.name);
}
