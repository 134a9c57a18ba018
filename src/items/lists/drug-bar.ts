import { Config } from '../../defs/config';
import { KIND_BUNDLE, KIND_SCROLL } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import { isRecord, parseJson } from '../../engine/json';
import { getSaveData, setSaveData } from '../../res/loading/save-data';

const STORAGE_KEY = 'druglist';

/** Name of the scroll that repairs equipment. It is never on the drug bar. */
export const MENDING_SCROLL = '修复神水';

/** Whether the drug bar takes an item: potions, scrolls and the kinds between them. */
export const isDrug = ({ s }: TClientItem) => s.StdMode <= KIND_SCROLL && s.Name !== MENDING_SCROLL;

const isOnDrugBar = (name: string) => Config.g_DrugItemsList.some((item) => item?.s.Name === name);

/** No slot of the drug bar, in `g_DrugButNumber` and `g_setDrugNumber`. */
export const NO_DRUG_SLOT = -1;

/** Redraws the drug bar with the first event, and the window in which the player fills it with the other two. */
export function redrawDrugBar(slot: number) {
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  EventMgr.raiseEvent('Drug_Item_ico');
  EventMgr.raiseEvent('Drug_Set_Items', slot);
}

/** Saves the drug bar for the next login. Not before the saved one is loaded, as that would be overwritten. */
export function recordDrugBarSetting() {
  if (!Config.BagDataIsInit) return;
  const slots = Config.g_DrugItemsList.map((item) => ({ looks: item?.s.Looks ?? null, mode: item?.s.StdMode ?? null }));
  setSaveData(STORAGE_KEY, JSON.stringify(slots));
}

/** Empties the drug bar, and forgets the saved one. */
export function resetDrugBar() {
  Config.g_DrugItemsList.fill(null);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  storage.remove(STORAGE_KEY);
}

/** Finds a potion to fill a slot of the drug bar: one of this kind and icon in the bag that is not on the bar yet. */
export const autofillrule = (kind: number, looks: number): TClientItem | undefined =>
  Config.g_BagItemsList.find(
    (item) =>
      // Packs of potions don't belong there.
      item && kind !== KIND_BUNDLE && item.s.StdMode === kind && item.s.Looks === looks && !isOnDrugBar(item.s.Name),
  ) ?? undefined;

/** Puts a potion into the slot of the drug bar that is being filled. */
export function autofillitem(item: TClientItem) {
  const slot = Config.g_DrugButNumber;
  if (!(slot in Config.g_DrugItemsList)) return;
  Config.g_DrugItemsList[slot] = item;
  redrawDrugBar(slot);
  // The picker, in which the player may have chosen the potion.
  Config.MainScene?.closeWindow('ScreenWin');
}

/** Puts a potion into a slot of the drug bar for the player. Each potion is on the bar only once. */
export function putOnDrugBar(item: TClientItem, slot: number) {
  const drugBar = Config.g_DrugItemsList;
  for (const [index, potion] of drugBar.entries()) if (potion?.s.Name === item.s.Name) drugBar[index] = null;
  Config.g_DrugButNumber = slot;
  autofillitem(item);
  recordDrugBarSetting();
}

/**
 * Called when a potion was used or dropped: puts another one with the same icon into the slot `g_DrugButNumber` of the
 * drug bar, unless the bag still has the one that is shown there. After a use, it mostly names no slot.
 */
export function refillDrugSlot({ s }: TClientItem) {
  const shownPotion = Config.g_DrugItemsList[Config.g_DrugButNumber];
  if (shownPotion && Config.g_BagItemsList.some((item) => item?.s.Name === shownPotion.s.Name)) return;
  const replacement = autofillrule(s.StdMode, s.Looks);
  if (replacement) autofillitem(replacement);
}

/** Fills the drug bar as the player left it when he last played. */
export function initdrugtobag() {
  const savedSlots = parseJson(getSaveData(STORAGE_KEY));
  if (!Array.isArray(savedSlots)) return;
  for (const [slot, savedSlot] of savedSlots.slice(0, Config.g_DrugItemsList.length).entries()) {
    Config.g_DrugButNumber = slot;
    const { mode, looks } = isRecord(savedSlot) ? savedSlot : {};
    if (typeof mode !== 'number' || typeof looks !== 'number') continue;
    const item = autofillrule(mode, looks);
    if (item) autofillitem(item);
  }
  Config.g_DrugButNumber = NO_DRUG_SLOT;
}

/** Puts a new potion into the first free slot of the drug bar. */
export function autoSetDrugItem(item: TClientItem) {
  if (!isDrug(item) || isOnDrugBar(item.s.Name)) return;
  const slot = Config.g_DrugItemsList.indexOf(null);
  if (slot >= 0) {
    Config.g_DrugItemsList[slot] = item;
    redrawDrugBar(slot);
  }
  recordDrugBarSetting();
}

/** Removes a potion from the drug bar if the bag has no more of it. */
export function drugnullforidx(name: string) {
  if (Config.g_BagItemsList.some((item) => item?.s.Name === name)) return;
  const slot = Config.g_DrugItemsList.findIndex((item) => item?.s.Name === name);
  if (slot < 0) return;
  Config.g_DrugItemsList[slot] = null;
  EventMgr.raiseEvent('Drug_Item_ico');
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  // `refillDrugSlot` puts a similar potion there.
  Config.g_DrugButNumber = slot;
}
