import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { type Packet, packet } from '../../net/message';
import { serverItemName, toParamAndTag } from '../../net/words';
import { isCustomMagic } from '../../res/rules/custom-skills';

const MAX_UINT16 = 0xffff;
const MAX_INT32 = 0x7fffffff;

/** The slot or number of pieces is capped, as a number beyond 16 bits would arrive as a smaller one. */
const itemPacket = (ident: number, { MakeIndex }: TClientItem, slotOrCount: number, text: string): Packet =>
  packet(ident, { record: MakeIndex, param: Math.min(slotOrCount, MAX_UINT16), text });
/** Most requests name the item twice: by its number and by its name. */
const namedPacket = (ident: number, item: TClientItem, slotOrCount = 0): Packet =>
  itemPacket(ident, item, slotOrCount, item.s.Name);
/** These requests need the name without the mark "(*)" and what stands before it. */
const plainNamePacket = (ident: number, item: TClientItem, slotOrCount = 0): Packet =>
  itemPacket(ident, item, slotOrCount, serverItemName(item.s.Name));
/** For requests that let an NPC do something with an item. */
const npcPacket = (ident: number, { MakeIndex, s }: TClientItem, text = s.Name): Packet =>
  packet(ident, { record: Config.G_NPC_ID, ...toParamAndTag(MakeIndex), text });
/** For requests that merge one stack into another. */
const mergePacket = (ident: number, source: TClientItem, target: TClientItem): Packet =>
  packet(ident, { record: source.MakeIndex, ...toParamAndTag(target.MakeIndex), text: source.s.DBName });

// ---- the bag

export const QueryBagItems = (): Packet => packet(CM.QUERYBAGITEMS);
/** Buys one more cell of the bag. */
export const sendLockedBagSlot = (): Packet => packet(CM.EXTENDLOCKEDBAGSLOT);
/** Uses an item of the bag, or learns a skill from it. */
export const sendEat = (item: TClientItem): Packet => namedPacket(CM.EAT, item);
export const sendDropItem = (item: TClientItem, count: number): Packet => plainNamePacket(CM.DROPITEM, item, count);
/** An amount too large for the field would arrive as another one: 0 is sent instead. */
export const sendDropGold = (amount: number): Packet =>
  packet(CM.DROPGOLD, { record: amount > MAX_INT32 ? 0 : amount });
/** Splits `count` pieces off a stack. */
export const blessbottle = (item: TClientItem, count: number): Packet => namedPacket(CM.PACKAGEITEM, item, count);
/** Merges two stacks of material. */
export const sendStackThing = (source: TClientItem, target: TClientItem): Packet =>
  mergePacket(CM.OVERLAPITEM, source, target);
/** Merges two stacks of potions. */
export const sendStackDrug = (source: TClientItem, target: TClientItem): Packet =>
  mergePacket(CM.OVERLAPDRUG, source, target);

// ---- what is worn

/** Switches whether fashion is seen on the player, 1, or on his hero, 2. */
export const showfashion = (wearer: 1 | 2): Packet => packet(CM.SHOWFASHION, { tag: wearer });

/** Puts on an item. Titles need this request, as it sends the whole name. */
export const sendTakeOnItem = (item: TClientItem, slot: number): Packet => namedPacket(CM.TAKEONITEM, item, slot);
/** Puts on an item other than a title. */
export const TakeOnItem2 = (item: TClientItem, slot: number): Packet => plainNamePacket(CM.TAKEONITEM, item, slot);
export const TakeOffItem = (item: TClientItem, slot: number): Packet => plainNamePacket(CM.TAKEOFFITEM, item, slot);

// ---- the hero

export const QueryHeroBagItems = (): Packet => packet(CM.QUERYBAGITEMS, { record: 1 });
export const heroEat = (item: TClientItem): Packet => namedPacket(CM.HEROEAT, item);
export const heroTakeOn = (item: TClientItem, slot: number): Packet => namedPacket(CM.HEROTAKEONITEM, item, slot);
export const HeroTakeOffItem = (item: TClientItem, slot: number): Packet =>
  plainNamePacket(CM.HEROTAKEOFFITEM, item, slot);
export const HeroDropItems = (item: TClientItem, count: number): Packet =>
  plainNamePacket(CM.HERODROPITEM, item, count);
/** Splits `count` pieces off a stack in the hero's bag. */
export const blessbottleH = (item: TClientItem, count: number): Packet => namedPacket(CM.HEROPACKAGEITEM, item, count);
export const sendHeroStackThing = (source: TClientItem, target: TClientItem): Packet =>
  mergePacket(CM.HEROOVERLAPITEM, source, target);
export const masterBagToHeroBag = (item: TClientItem): Packet => namedPacket(CM.MASTERBAGTOHEROBAG, item);
export const heroBagToMasterBag = (item: TClientItem): Packet => namedPacket(CM.HEROBAGTOMASTERBAG, item);

// ---- warehouse and shop

/** Codes for moving an item out of the warehouse or into it, by kind of warehouse. */
const MOVE_CODES = { out: { first: 1, second: 2 }, in: { first: 3, second: 4 } } as const;

/** Moves an item from the bag into the warehouse, or back. The server has two kinds of warehouses. */
export const DepotOrBagItems2 = ({ MakeIndex }: TClientItem, direction: keyof typeof MOVE_CODES): Packet => {
  const warehouseKind = Config.g_StoreType === 1 ? 'first' : 'second';
  return packet(CM.STORAGEVIEW, { record: MakeIndex, param: MOVE_CODES[direction][warehouseKind] });
};
/** Buys one more slot of the warehouse. */
export const openStoreSlot = (): Packet => packet(CM.STORAGEVIEW);

/** Buys goods of the shop. */
export const BuyShopItem = (count: number, name: string): Packet =>
  packet(CM.BUYSHOPITEM, { param: count, text: name });

// ---- NPCs

/** An item goes into a box of the open dialog at once. It leaves it in two steps: first `takeOut`, then `clear`. */
export const BOX_STEP = { putIn: 0, takeOut: 2, clear: 1 } as const;

/** Puts an item into a box of an NPC's dialog, or takes it out, in the steps of `BOX_STEP`. */
export const NpcDlgOptions = ({ MakeIndex }: TClientItem, box: number, step: 0 | 1 | 2): Packet => {
  const ids = [Config.G_NPC_ID, box, MakeIndex].join('/');
  // Only the text of this step has a fourth field.
  const text = step === BOX_STEP.putIn ? `${ids}/0` : ids;
  return packet(CM.BOXITEM, { record: step, text });
};
const EMPTY_ALL_BOXES = 3;
export const emptyNpcBoxes = (): Packet => packet(CM.BOXITEM, { record: EMPTY_ALL_BOXES, text: '0/0' });
export const sendQueryPrice = (item: TClientItem): Packet => npcPacket(CM.MERCHANTQUERYSELLPRICE, item);
export const sendSellItem = (item: TClientItem): Packet => npcPacket(CM.USERSELLITEM, item);
export const sendQueryRepairCost = (item: TClientItem): Packet => npcPacket(CM.MERCHANTQUERYREPAIRCOST, item);
export const sendRepairItem = (item: TClientItem): Packet => npcPacket(CM.USERREPAIRITEM, item);
/** Hands in an item that an NPC has asked for. */
export const sendGiveItem = (item: TClientItem): Packet => npcPacket(CM.UPGRADEDLGITEM, item);
/** Has an NPC melt an item down. */
export const SendCMOpenBox = (item: TClientItem): Packet => npcPacket(CM.OPENITEMBOXEX, item);
/** Offers an item for sale through an NPC. */
export const sendTranslateItem = (item: TClientItem, price: number): Packet =>
  npcPacket(CM.SELLOFFITEM, item, `${item.s.Name}/${price}`);
const CHOOSE_FOR_SALE = 10;
/** Tells the NPC which item the player has chosen to offer. */
export const sendTranslateChoose = ({ MakeIndex }: TClientItem): Packet =>
  packet(CM.BOXITEM, { record: CHOOSE_FOR_SALE, text: `${MakeIndex}` });

// ---- skills

const CUSTOM_SKILL_SERIES = 6;
/** Puts a skill under a hot key, 0 for none. */
export const SendMagicKey = (id: number, key: number): Packet =>
  packet(CM.MAGICKEYCHANGE, { record: id, param: key, series: isCustomMagic(id) ? CUSTOM_SKILL_SERIES : 0 });
