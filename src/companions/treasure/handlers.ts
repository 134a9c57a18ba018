import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { SendGameMainBtnMsg } from '../../scene/net/script-command';
import { onShowTip } from '../../ui/alert';
import { confirm } from '../../ui/kit/index';
import { takeAnsweredDraws } from './draws';

/** Result code of a draw or a purchase that the server has granted. */
const SUCCESS = 0;
/** Result code of a draw. */
const NOT_ENOUGH_DIAMONDS = -1;
/** Result code when the player takes his prizes out of the warehouse. */
const BAG_IS_FULL = -1;
const DRAW_REFUSALS = new Map([
  [-2, '玩家背包空间不足'],
  [-3, '英雄仓库空间不足'],
]);
const EXCHANGE_REFUSALS = new Map([
  [-1, '该物品不在积分可兑换范围内'],
  [-2, '用户积分不足无法兑换'],
  [-3, '当前物品剩余兑换数量为0'],
  [-4, '背包空间不足请清理后重试'],
]);

/**
 * Messages about the treasure hunt, in which the player draws prizes. They lie in a warehouse until he takes them into
 * his bag. Each draw also brings a score, for which he can buy other items.
 */
export const treasureHandlers: Handlers = {
  [SM.HERO_TREASURE_FIND_EXCHANGE]: (message) => {
    const { record: code } = message;
    const draws = takeAnsweredDraws();
    const refusal = DRAW_REFUSALS.get(code);
    if (refusal) onShowTip(refusal);
    if (code === NOT_ENOUGH_DIAMONDS) confirm('金刚石不足，是否前往充值？', () => SendGameMainBtnMsg('充值'));
    if (code === SUCCESS && message.body) EventMgr.raiseEvent('UPDATE_FIND_EXCHANGE_DATA', [message.body, draws]);
  },

  [SM.HERO_TREASURE_WAREHOUSE_LIST]: ({ body: { items } }) =>
    EventMgr.raiseEvent('GET_HERO_TREASURE_WAREHOUSE_LIST', [items]),

  [SM.HERO_TREASURE_WAREHOUSE_ONKEY_GET]: ({ record: code }) => {
    if (code === BAG_IS_FULL) onShowTip('背包已满');
    EventMgr.raiseEvent('GET_HERO_TREASURE_WEAR_HOUSE_GET');
  },

  // A prize has left the warehouse, or only some pieces of it. Empty messages are ignored.
  [SM.DELETE_XUNBAOITEM]: (message) =>
    message.raw && EventMgr.raiseEvent('GET_HERO_TREASURE_WAREHOUSE_RECEIVE', [message.body]),
  [SM.UPDATE_XUNBAOITEM]: (message) =>
    message.raw && EventMgr.raiseEvent('GET_HERO_TREASURE_WAREHOUSE_RECEIVE_UPDATE', [message.body]),

  [SM.HERO_TREASURE_SOCRE_LIST]: ({ body: { items, info } }) =>
    EventMgr.raiseEvent('GET_HERO_TREASURE_SCORE_LIST', [items, info ?? []]),

  [SM.HERO_TREASURE_SCORE_EXCHANGE]: (message) => {
    const { record: code } = message;
    const refusal = EXCHANGE_REFUSALS.get(code);
    if (refusal) onShowTip(refusal);
    if (code === SUCCESS && message.body) EventMgr.raiseEvent('GET_HERO_TREASURE_SCORE_EXCHANGE', [message.body]);
  },
};
