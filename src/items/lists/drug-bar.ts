import { Config } from '../../defs/config';
import { BUNDLE, SCROLL } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import { isRecord, parseJson } from '../../engine/json';
import { getSaveData, setSaveData } from '../../res/loading/save-data';

const KEY = 'druglist';

/** Kinds that the drug bar takes: potions, scrolls and what lies between. */
export const isDrug = ({ s }: TClientItem) => s.StdMode <= SCROLL && s.Name !== '修复神水';

const isOnBar = (name: string) => Config.g_DrugItemsList.some((item) => item?.s.Name === name);

/** The first event redraws the drug bar, the other two the window in which the player fills it. */
function redrawSlot(slot: number) {
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  EventMgr.raiseEvent('Drug_Item_ico');
  EventMgr.raiseEvent('Drug_Set_Items', slot);
}

/** Saves the drug bar for the next login. Not before the saved one is loaded, as that would be overwritten. */
export function recordDrugBarSetting() {
  if (!Config.BagDataIsInit) return;
  const slots = Config.g_DrugItemsList.map((item) => ({ looks: item?.s.Looks ?? null, mode: item?.s.StdMode ?? null }));
  setSaveData(KEY, JSON.stringify(slots));
}

/** Empties the bar, for good. */
export function resetDrugBar() {
  Config.g_DrugItemsList.fill(null);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  storage.remove(KEY);
}

/** The first potion of that look in the bag that is not on the bar yet. */
export const autofillrule = (kind: number, looks: number): TClientItem | undefined =>
  Config.g_BagItemsList.find(
    (item) => item && kind !== BUNDLE && item.s.StdMode === kind && item.s.Looks === looks && !isOnBar(item.s.Name),
  ) ?? undefined;

/** Puts a potion into the slot that is being filled. */
export function autofillitem(item: TClientItem) {
  const slot = Config.g_DrugButNumber;
  if (!(slot in Config.g_DrugItemsList)) return;
  Config.g_DrugItemsList[slot] = item;
  redrawSlot(slot);
  Config.MainScene?.closeWindow('ScreenWin');
}

/** The player puts a potion into a slot; on the bar each kind lies only once. */
export function placeOnBar(item: TClientItem, slot: number) {
  const bar = Config.g_DrugItemsList;
  for (const [place, shown] of bar.entries()) if (shown?.s.Name === item.s.Name) bar[place] = null;
  Config.g_DrugButNumber = slot;
  autofillitem(item);
  recordDrugBarSetting();
}

/** Puts a potion with the same icon into the slot that is being filled, unless the bag still has the one shown. */
export function refillSlot({ s }: TClientItem) {
  const shown = Config.g_DrugItemsList[Config.g_DrugButNumber];
  if (shown && Config.g_BagItemsList.some((item) => item?.s.Name === shown.s.Name)) return;
  const next = autofillrule(s.StdMode, s.Looks);
  if (next) autofillitem(next);
}

/** Fills the bar as the player left it. */
export function initdrugtobag() {
  const stored = parseJson(getSaveData(KEY));
  if (!Array.isArray(stored)) return;
  for (const [slot, kept] of stored.slice(0, Config.g_DrugItemsList.length).entries()) {
    Config.g_DrugButNumber = slot;
    const { mode, looks } = isRecord(kept) ? kept : {};
    if (typeof mode !== 'number' || typeof looks !== 'number') continue;
    const item = autofillrule(mode, looks);
    if (item) autofillitem(item);
  }
  Config.g_DrugButNumber = -1;
}

/** A new kind of potion takes the first free slot. */
export function autoSetDrugItem(item: TClientItem) {
  if (!isDrug(item) || isOnBar(item.s.Name)) return;
  const slot = Config.g_DrugItemsList.indexOf(null);
  if (slot >= 0) {
    Config.g_DrugItemsList[slot] = item;
    redrawSlot(slot);
  }
  recordDrugBarSetting();
}

/** Empties the slot of a potion of which the bag has no more. */
export function drugnullforidx(name: string) {
  if (Config.g_BagItemsList.some((item) => item?.s.Name === name)) return;
  const slot = Config.g_DrugItemsList.findIndex((item) => item?.s.Name === name);
  if (slot < 0) return;
  Config.g_DrugItemsList[slot] = null;
  EventMgr.raiseEvent('Drug_Item_ico');
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  Config.g_DrugButNumber = slot;
}
