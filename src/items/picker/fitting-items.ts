import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE as For, U_Type } from '../../defs/enums';
import { AMULET, BOOK } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { isDrug } from '../lists/drug-bar';
import { fitsGodBlessBag, fitsJewelleryBox, getItemType, pairOf } from '../rules/slots';

/** What the picker is opened for. */
export interface Wish {
  readonly mode: For;
  /** Depending on the mode: a slot, kinds separated by commas or "*" for all, or the name of an item. */
  readonly idx: number | string;
  /** Kinds that an NPC buys or repairs, as texts; all kinds if missing. */
  readonly sellTypes?: readonly string[] | undefined;
}

/** Highest `OverLap` of items that are not made for the jewellery box or the god-bless bag. */
const LAST_PLAIN = 1;

const isOneOf = ({ s }: TClientItem, kinds: readonly string[]) => kinds.includes(`${s.StdMode}`);
/** Both slots of a pair take the same items. */
const fitsBody = ({ s }: TClientItem, slot: number) =>
  s.OverLap <= LAST_PLAIN && pairOf(getItemType(s)) === pairOf(slot);

type Test = (item: TClientItem, wish: Wish) => boolean;

const tests: { readonly [mode in For]?: Test } = {
  [For.HUM]: (item, { idx }) => {
    const isAmulet = idx === U_Type.ARMRINGL && item.s.StdMode === AMULET && item.s.OverLap <= LAST_PLAIN;
    return isAmulet || fitsBody(item, Number(idx));
  },
  [For.HERO]: (item, { idx }) => fitsBody(item, Number(idx)),
  [For.DRUG]: (item) => isDrug(item) && !Config.g_DrugItemsList.some((one) => one?.s.Name === item.s.Name),
  [For.NPC_DILOG]: (item, { idx }) => idx === '*' || isOneOf(item, `${idx}`.split(',')),
  // All kinds up to the books are used up, so there is nothing to repair.
  [For.REPAIR]: (item, { sellTypes }) => item.s.StdMode > BOOK && (!sellTypes || isOneOf(item, sellTypes)),
  [For.SALE]: (item, { sellTypes }) => !sellTypes || isOneOf(item, sellTypes),
  [For.NPC_SUBMIT]: ({ s }, { idx }) => s.Name === idx,
  [For.NPC_RESOLVE]: ({ s }) => s.MaxDC > 0 || s.MaxAC > 0,
  [For.SHENS]: ({ s }, { idx }) => fitsGodBlessBag(s, Number(idx)),
  [For.JEWELRY]: ({ s }, { idx }) => fitsJewelleryBox(s, Number(idx)),
  [For.AUCTION]: () => true,
};

/** The fitting items, in the order of the bag. */
export function fittingItems(wish: Wish): TClientItem[] {
  const fits = tests[wish.mode];
  const bag = wish.mode === For.HERO ? Config.g_HeroBagItemsList : Config.g_BagItemsList;
  return fits ? bag.filter((item): item is TClientItem => item !== null && fits(item, wish)) : [];
}
