import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE as For, OPEN_ITEMINFO_WIN_TYPE as From } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { GameWindow } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import type { CommonClickItem } from '../cells/common-click-item';
import { type CardContext, chooseItem, showItemCard, tapItem } from '../item-card';
import { placeOnBar } from '../lists/drug-bar';
import { placeOf, putInFirstEmpty } from '../lists/item-list';
import { askForPrice } from '../lists/prices-asked';
import { sendQueryPrice, sendQueryRepairCost, sendTranslateChoose } from '../net/requests';
import { GOD_BLESS_SLOTS, JEWELLERY_SLOTS, pairOf } from '../rules/slots';
import { fittingItems, type Wish } from './fitting-items';
import { screenLayout } from './screen-win.layout';

/** The least number of cells. */
const CELLS = 25;
const SCROLL_TIME = 1;
/** The cells open no cards by themselves: this window does. */
const NO_CARD = null;
/** Milliseconds until a person has seen that something else lies under his mouse. */
const UNSEEN = 300;

/** Context of the item window, by mode. For a mode without a row, the opener of the picker has set it. */
const contexts: { readonly [mode in For]?: From } = {
  [For.HUM]: From.SCREENWIN,
  [For.SHENS]: From.SCREENWIN,
  [For.JEWELRY]: From.SCREENWIN,
  [For.DRUG]: From.DRUGSET,
  [For.NPC_DILOG]: From.NPCBOXITEM,
  [For.REPAIR]: From.REPAIRITEM,
  [For.SALE]: From.SOLE,
  [For.NPC_SUBMIT]: From.SUBMITITEM,
  [For.HERO]: From.HERO,
  [For.NPC_RESOLVE]: From.OPENBOXITEM,
  [For.AUCTION]: From.AUCTIONSALE,
};

/** What the player is to choose. */
const purposes: { readonly [mode in For]?: string } = {
  [For.HUM]: '请选择要穿戴的装备',
  [For.DRUG]: '请选择要布置的药品',
  [For.NPC_DILOG]: '请选择要放入的道具',
  [For.REPAIR]: '请选择要修理的装备',
  [For.SALE]: '请选择要出售的道具',
  [For.NPC_SUBMIT]: '请选择要上交的道具',
  [For.HERO]: '请选择英雄要穿戴的装备',
  [For.NPC_RESOLVE]: '请选择要熔炼的装备',
  [For.SHENS]: '请选择要放入神佑袋的道具',
  [For.JEWELRY]: '请选择要放入首饰盒的首饰',
  [For.AUCTION]: '请选择要拍卖的道具',
};

/** Slots among which the picker finds the one for an item. In all other modes its opener names the slot. */
const boxSlots: { readonly [mode in For]?: readonly number[] } = {
  [For.SHENS]: GOD_BLESS_SLOTS,
  [For.JEWELRY]: JEWELLERY_SLOTS,
};

/** Modes in which the picker closes when the player leaves the NPC. */
const NEAR_NPC: readonly For[] = [For.NPC_DILOG, For.REPAIR, For.SALE];

/** Shows the items of the bag that fit a purpose, so that the player can choose one. */
export class ScreenWin extends GameWindow {
  declare readonly grid: VirtualList;
  declare readonly scrollers: Node;
  declare readonly purpose: Label;
  Sech_list: ItemSlot[] = [];
  private wish: Wish = { mode: For.HUM, idx: -1 };
  /** Where a chosen piece of equipment is worn. */
  private slot = -1;
  /** For each cell, the index of its item in `Sech_list`. */
  private cells: number[] = [];
  private ScreenSelectIdx = -1;
  /** When the shown items last gave their places to others. */
  private movedAt = -Infinity;

  protected override onLoad() {
    this.listen('SCREEN_REFRESH_SEARCHITEMS', () => this.search());
    this.listen('SCREEN_REFRESH_ITEMS', () => this.initData());
    this.listen('SCREEN_ADD_ITEMS', (item) => {
      putInFirstEmpty(this.Sech_list, item);
      this.initData();
    });
    this.listen('Screen_Del_Items', (makeIndex) => {
      const place = placeOf(this.Sech_list, makeIndex);
      if (place >= 0) this.Sech_list[place] = null;
      this.initData();
    });
    this.listen('CLOSEWAREHOUSE', () => NEAR_NPC.includes(this.wish.mode) && this.close());
  }

  SearchItems(idx: Wish['idx'], mode: For, sellTypes?: readonly string[]) {
    this.wish = { idx, mode, sellTypes };
    this.purpose.text = purposes[mode] ?? '';
    // The opener may mean one side of a pair.
    const isSamePair = pairOf(Config.g_SelectIndex) === pairOf(Number(idx));
    this.slot = isSamePair ? Config.g_SelectIndex : Number(idx);
    this.search();
  }

  isFor(mode: For) {
    return this.wish.mode === mode;
  }

  private search() {
    const found = fittingItems(this.wish);
    const hasMoved = found.some((item, place) => {
      const shown = this.Sech_list[place];
      return shown ? shown.MakeIndex !== item.MakeIndex : false;
    });
    if (hasMoved) this.movedAt = clock.monotonic();
    this.Sech_list = found;
    this.ScreenSelectIdx = -1;
    this.initData();
  }

  // ---- cells

  initData() {
    const places = [...this.Sech_list.keys()];
    const isLong = places.length > CELLS;
    const firstPlaces = Array.from({ length: CELLS }, (_none, place) => place);
    this.cells = isLong ? places.filter((place) => this.Sech_list[place]) : firstPlaces;
    this.grid.numItems = this.cells.length;
    this.scrollers.active = this.cells.length > CELLS;
  }

  draw(cell: CommonClickItem, index: number) {
    const place = this.cells[index] ?? -1;
    cell.init(this.Sech_list[place] ?? null, NO_CARD);
    cell.selectBG.active = place === this.ScreenSelectIdx;
  }

  onItemClicked(_cell: unknown, index: number) {
    const place = this.cells[index] ?? -1;
    this.ScreenSelectIdx = place;
    this.grid.updateAll();
    const item = this.Sech_list[place];
    if (item) this.choose(item);
  }

  scrollUp() {
    this.grid.scrollToTop(SCROLL_TIME);
  }
  scrollDown() {
    this.grid.scrollToBottom(SCROLL_TIME);
  }

  // ---- the choice

  private slotFor({ s: { Expand1: place } }: TClientItem): number {
    const { mode } = this.wish;
    const slots = boxSlots[mode] ?? [];
    const fitsAnywhere = place === 0 || (mode === For.JEWELRY && place === 7);
    const slot = fitsAnywhere ? slots.find((one) => !Config.g_UserItemList[one]) : slots[place - 1];
    return slot ?? this.slot;
  }

  private contextOf(item: TClientItem): CardContext {
    const from = contexts[this.wish.mode] ?? Config.g_OpenIdx;
    const isWorn = from === From.SCREENWIN || from === From.HERO;
    return { from, ...(isWorn && { slot: this.slotFor(item), toWear: true }) };
  }

  private choose(item: TClientItem) {
    const { mode } = this.wish;
    const context = this.contextOf(item);
    if (mode === For.DRUG) {
      // Only the context changes. The item that was chosen before stays chosen.
      chooseItem(Config.g_MoveItems.Items, context);
      const pressedSlot = Config.g_setDrugNumber;
      Config.g_setDrugNumber = -1;
      if (pressedSlot !== -1) placeOnBar(item, pressedSlot);
      return;
    }
    // A double click that was meant for the item which lay here before only opens the card of the new one.
    if (input.pressedAt - this.movedAt < UNSEEN) showItemCard(item, context);
    else {
      const isCardOpen = tapItem(item, context);
      if (!isCardOpen) return;
    }
    if (mode === For.SALE) askForPrice(sendQueryPrice(item));
    else if (mode === For.REPAIR) askForPrice(sendQueryRepairCost(item));
    else if (mode === For.AUCTION) send(sendTranslateChoose(item));
  }
}

export const screenWin: WindowRow = { prefab: prefab('prefab/ScreenWin/ScreenWin', screenLayout, ScreenWin) };

/** Opens the picker for a purpose, or has an open one search again. */
export function showScreen(idx: Wish['idx'], mode: For, sellTypes?: readonly string[]) {
  Config.MainScene?.open(screenWin.prefab.name)?.get(ScreenWin)?.SearchItems(idx, mode, sellTypes);
}

/** Closes the picker if it is open for this mode. */
export function closePickerFor(mode: For) {
  const picker = Config.MainScene?.instanceOfMem(screenWin.prefab.name)?.get(ScreenWin);
  if (picker?.isFor(mode)) Config.MainScene?.closeWindow(screenWin.prefab.name);
}
