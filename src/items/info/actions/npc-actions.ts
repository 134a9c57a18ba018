import { Config } from '../../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../../defs/enums';
import type { TClientItem } from '../../../defs/records/item';
import { EventMgr } from '../../../engine/event-bus';
import { send } from '../../../net/send';
import { onShowTip } from '../../../ui/alert';
import { confirm } from '../../../ui/kit/index';
import { askForCount } from '../../ask-for-count';
import { repairItem } from '../../item-moves';
import { giveFromBag, isInBag, sendAndTakeFromBag } from '../../lists/bag';
import { putInNpcBox } from '../../lists/npc-boxes';
import * as requests from '../../net/requests';
import { closePicker } from './bag-actions';
import { type ActionTable, type ItemAction, KEEP_CARD_OPEN } from './item-action';

declare module '../../../engine/event-bus' {
  interface GameEvents {
    /** An NPC has named his price. */
    ITEM_PRICED: undefined;
  }
}

/** Runs an action as soon as the price of the item is known, if the player hasn't chosen another item by then. */
const whenPriced =
  (action: (item: TClientItem) => void): ItemAction =>
  ({ item }) => {
    if (Config.G_Show_Item_Price !== '') return action(item);
    const onPriced = () => {
      EventMgr.removeEventListener('ITEM_PRICED', onPriced);
      if (Config.g_MoveItems.Items === item) action(item);
    };
    EventMgr.addEventListener('ITEM_PRICED', onPriced);
  };

const removeFromPicker = ({ MakeIndex }: TClientItem) => EventMgr.raiseEvent('Screen_Del_Items', MakeIndex);
/** Price that means that the NPC doesn't take the item. */
const REFUSED_PRICE = -1;
const isRefusedByNpc = () => Number(Config.G_Show_Item_Price) === REFUSED_PRICE;
const priceQuestion = (question: string, { s }: TClientItem, priceLabel: string) =>
  `${question}\n 物品: 【 ${s.Name} 】\n${priceLabel}：${Config.G_Show_Item_Price} 金币。`;

function repairForPrice(item: TClientItem) {
  if (isRefusedByNpc()) return onShowTip('当前物品无法修理！！！');
  confirm(priceQuestion('你是否确定维修？', item, '修理价格'), () => repairItem(item));
}

function sellItem(item: TClientItem) {
  if (isRefusedByNpc()) return onShowTip('当前物品无法出售！！！');
  confirm(priceQuestion('你是否确定出售？', item, '出售价格'), () => {
    if (sendAndTakeFromBag(item, requests.sendSellItem(item))) removeFromPicker(item);
  });
}

/** Gives an NPC the item that he has asked for. */
function handIn(item: TClientItem) {
  closePicker();
  confirm(`你是否确定上交物品: 【 ${item.s.Name} 】？`, () => {
    if (giveFromBag(item, requests.sendGiveItem(item))) removeFromPicker(item);
  });
}

const sendToAuction: ItemAction = ({ item }) => {
  askForCount('输入上架拍卖的价格！', (price) => {
    if (!giveFromBag(item, requests.sendTranslateItem(item, price))) return;
    EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');
    removeFromPicker(item);
  });
  return KEEP_CARD_OPEN;
};

/** Gives an item to an NPC: into a box of his dialog, or to be melted down. */
const giveToNpc: ItemAction = ({ item }) => {
  const isForMelting = Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.OPENBOXITEM;
  if (isForMelting) {
    if (isInBag(item)) send(requests.SendCMOpenBox(item));
    return;
  }
  closePicker();
  if (isInBag(item)) putInNpcBox(item, Config.g_npc_opt_boxid);
};

/** What the buttons for giving an item of the bag to an NPC do, by their captions. */
export const npcActions = {
  修理: whenPriced(repairForPrice),
  出售: whenPriced(sellItem),
  确定: giveToNpc,
  上交: ({ item }) => handIn(item),
  上架拍卖: sendToAuction,
} satisfies ActionTable;
