import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { type Packet, packet } from '../../net/message';
import { afterMark, longInParamTag } from '../../net/words';
import { isCustomMagic } from '../../res/rules/custom-skills';

/** `param` is a slot or a number of pieces. It is capped, as a number beyond 16 bits would arrive as a smaller one. */
const about = (ident: number, { MakeIndex }: TClientItem, param: number, text: string): Packet =>
  packet(ident, { record: MakeIndex, param: Math.min(param, 0xffff), text });
/** Most requests name the item twice: by its number and by its name. */
const named = (ident: number, item: TClientItem, param = 0): Packet => about(ident, item, param, item.s.Name);
/** These requests need the name without the mark "(*)" and what stands before it. */
const unmarked = (ident: number, item: TClientItem, param = 0): Packet =>
  about(ident, item, param, afterMark(item.s.Name));
/** An NPC does something with an item. */
const toNpc = (ident: number, { MakeIndex, s }: TClientItem, text = s.Name): Packet =>
  packet(ident, { record: Config.G_NPC_ID, ...longInParamTag(MakeIndex), text });
/** Merges one stack into another. */
const stacked = (ident: number, source: TClientItem, target: TClientItem): Packet =>
  packet(ident, { record: source.MakeIndex, ...longInParamTag(target.MakeIndex), text: source.s.DBName });

// ---- the bag

export const QueryBagItems = (): Packet => packet(CM.QUERYBAGITEMS);
export const sendLockedBagSlot = (): Packet => packet(CM.EXTENDLOCKEDBAGSLOT);
export const sendEat = (item: TClientItem): Packet => named(CM.EAT, item);
export const sendDropItem = (item: TClientItem, count: number): Packet => unmarked(CM.DROPITEM, item, count);
/** An amount too large for the field would arrive as another one: 0 is sent instead. */
export const sendDropGold = (amount: number): Packet =>
  packet(CM.DROPGOLD, { record: amount > 0x7fffffff ? 0 : amount });
/** Splits `count` pieces off a stack. */
export const blessbottle = (item: TClientItem, count: number): Packet => named(CM.PACKAGEITEM, item, count);
export const sendStackThing = (source: TClientItem, target: TClientItem): Packet =>
  stacked(CM.OVERLAPITEM, source, target);
export const sendStackDrug = (source: TClientItem, target: TClientItem): Packet =>
  stacked(CM.OVERLAPDRUG, source, target);

// ---- what is worn

/** Switches whether fashion is seen on the player, 1, or on his hero, 2. */
export const showfashion = (whose: 1 | 2): Packet => packet(CM.SHOWFASHION, { tag: whose });

/** Titles need this one, as it sends the whole name. */
export const sendTakeOnItem = (item: TClientItem, slot: number): Packet => named(CM.TAKEONITEM, item, slot);
export const TakeOnItem2 = (item: TClientItem, slot: number): Packet => unmarked(CM.TAKEONITEM, item, slot);
export const TakeOffItem = (item: TClientItem, slot: number): Packet => unmarked(CM.TAKEOFFITEM, item, slot);

// ---- the hero

export const QueryHeroBagItems = (): Packet => packet(CM.QUERYBAGITEMS, { record: 1 });
export const heroEat = (item: TClientItem): Packet => named(CM.HEROEAT, item);
export const heroTakeOn = (item: TClientItem, slot: number): Packet => named(CM.HEROTAKEONITEM, item, slot);
export const HeroTakeOffItem = (item: TClientItem, slot: number): Packet => unmarked(CM.HEROTAKEOFFITEM, item, slot);
export const HeroDropItems = (item: TClientItem, count: number): Packet => unmarked(CM.HERODROPITEM, item, count);
export const blessbottleH = (item: TClientItem, count: number): Packet => named(CM.HEROPACKAGEITEM, item, count);
export const sendHeroStackThing = (source: TClientItem, target: TClientItem): Packet =>
  stacked(CM.HEROOVERLAPITEM, source, target);
export const masterBagToHeroBag = (item: TClientItem): Packet => named(CM.MASTERBAGTOHEROBAG, item);
export const heroBagToMasterBag = (item: TClientItem): Packet => named(CM.HEROBAGTOMASTERBAG, item);

// ---- warehouse and shop

/** What is asked of the warehouse, by direction and kind of warehouse. */
const STORE = { out: { first: 1, second: 2 }, in: { first: 3, second: 4 } } as const;

/** The server tells two kinds of warehouses apart. */
export const DepotOrBagItems2 = ({ MakeIndex }: TClientItem, way: keyof typeof STORE): Packet => {
  const warehouse = Config.g_StoreType === 1 ? 'first' : 'second';
  return packet(CM.STORAGEVIEW, { record: MakeIndex, param: STORE[way][warehouse] });
};
/** Asks for one more place. */
export const openStoreSlot = (): Packet => packet(CM.STORAGEVIEW);

/** Buys goods of the shop. */
export const BuyShopItem = (count: number, name: string): Packet =>
  packet(CM.BUYSHOPITEM, { param: count, text: name });

// ---- NPCs

/** An item goes into a box of the open dialog at once. It leaves it in two steps: first `takeOut`, then `clear`. */
export const BOX_STEP = { putIn: 0, takeOut: 2, clear: 1 } as const;

export const NpcDlgOptions = ({ MakeIndex }: TClientItem, box: number, step: 0 | 1 | 2): Packet => {
  const ids = [Config.G_NPC_ID, box, MakeIndex].join('/');
  const text = step === BOX_STEP.putIn ? `${ids}/0` : ids;
  return packet(CM.BOXITEM, { record: step, text });
};
/** All boxes are emptied. */
export const emptyNpcBoxes = (): Packet => packet(CM.BOXITEM, { record: 3, text: '0/0' });
export const sendQueryPrice = (item: TClientItem): Packet => toNpc(CM.MERCHANTQUERYSELLPRICE, item);
export const sendSellItem = (item: TClientItem): Packet => toNpc(CM.USERSELLITEM, item);
export const sendQueryRepairCost = (item: TClientItem): Packet => toNpc(CM.MERCHANTQUERYREPAIRCOST, item);
export const sendRepairItem = (item: TClientItem): Packet => toNpc(CM.USERREPAIRITEM, item);
export const sendGiveItem = (item: TClientItem): Packet => toNpc(CM.UPGRADEDLGITEM, item);
/** Has an NPC melt an item down. */
export const SendCMOpenBox = (item: TClientItem): Packet => toNpc(CM.OPENITEMBOXEX, item);
/** Offers an item for sale through an NPC. */
export const sendTranslateItem = (item: TClientItem, price: number): Packet =>
  toNpc(CM.SELLOFFITEM, item, `${item.s.Name}/${price}`);
/** Tells the NPC which item the player has chosen to offer. */
export const sendTranslateChoose = ({ MakeIndex }: TClientItem): Packet =>
  packet(CM.BOXITEM, { record: 10, text: `${MakeIndex}` });

// ---- skills

/** Puts a skill under a hot key, 0 for none. */
export const SendMagicKey = (id: number, key: number): Packet =>
  packet(CM.MAGICKEYCHANGE, { record: id, param: key, series: isCustomMagic(id) ? 6 : 0 });
