import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE as PickerMode, U_Type } from '../../defs/enums';
import { KIND_AMULET, KIND_SKILL_BOOK } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { serverItemName } from '../../net/words';
import { isDrug } from '../lists/drug-bar';
import { fitsGodBlessBag, fitsJewelleryBox, getItemType, mainPairSlot } from '../rules/slots';

/** What the picker is opened for. */
export interface PickerOptions {
  readonly mode: PickerMode;
  /** Depending on the mode: a slot, kinds separated by commas or "*" for all, or the name of an item. */
  readonly criterion: number | string;
  /** Kinds that an NPC buys or repairs, as texts; all kinds if missing. */
  readonly sellTypes?: readonly string[] | undefined;
}

/** Highest `OverLap` of items that are not made for the jewellery box or the god-bless bag. */
const MAX_BODY_OVERLAP = 1;

const isOfKind = ({ s }: TClientItem, kinds: readonly string[]) => kinds.includes(`${s.StdMode}`);
/** Whether an item is worn in a slot on the body. Both slots of a pair take the same items. */
const fitsBodySlot = ({ s }: TClientItem, slot: number) =>
  s.OverLap <= MAX_BODY_OVERLAP && mainPairSlot(getItemType(s)) === mainPairSlot(slot);

type ItemFilter = (item: TClientItem, options: PickerOptions) => boolean;

/** Which items of the bag the picker shows, by its mode. */
const filters: { readonly [mode in PickerMode]?: ItemFilter } = {
  [PickerMode.HUM]: (item, { criterion: slot }) => {
    // The slot of the left bracelet is also offered amulets.
    const isAmulet = slot === U_Type.ARMRINGL && item.s.StdMode === KIND_AMULET && item.s.OverLap <= MAX_BODY_OVERLAP;
    return isAmulet || fitsBodySlot(item, Number(slot));
  },
  [PickerMode.HERO]: (item, { criterion: slot }) => fitsBodySlot(item, Number(slot)),
  [PickerMode.DRUG]: (item) => isDrug(item) && !Config.g_DrugItemsList.some((potion) => potion?.s.Name === item.s.Name),
  [PickerMode.NPC_DILOG]: (item, { criterion: kinds }) => kinds === '*' || isOfKind(item, `${kinds}`.split(',')),
  // All kinds up to the books are used up, so there is nothing to repair.
  [PickerMode.REPAIR]: (item, { sellTypes }) =>
    item.s.StdMode > KIND_SKILL_BOOK && (!sellTypes || isOfKind(item, sellTypes)),
  [PickerMode.SALE]: (item, { sellTypes }) => !sellTypes || isOfKind(item, sellTypes),
  [PickerMode.NPC_SUBMIT]: ({ s }, { criterion: name }) => serverItemName(s.Name) === serverItemName(`${name}`),
  // To be melted down: only what adds to attack or defence.
  [PickerMode.NPC_RESOLVE]: ({ s }) => s.MaxDC > 0 || s.MaxAC > 0,
  [PickerMode.SHENS]: ({ s }, { criterion: slot }) => fitsGodBlessBag(s, Number(slot)),
  [PickerMode.JEWELRY]: ({ s }, { criterion: slot }) => fitsJewelleryBox(s, Number(slot)),
  [PickerMode.AUCTION]: () => true,
};

/** The items that the picker shows, in the order of the bag. */
export function findFittingItems(options: PickerOptions): TClientItem[] {
  const filter = filters[options.mode];
  const bag = options.mode === PickerMode.HERO ? Config.g_HeroBagItemsList : Config.g_BagItemsList;
  return filter ? bag.filter((item): item is TClientItem => item !== null && filter(item, options)) : [];
}
