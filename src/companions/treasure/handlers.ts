import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { SendGameMainBtnMsg } from '../../scene/net/script-command';
import { onShowTip } from '../../ui/alert';
import { confirm } from '../../ui/kit/index';
import { takeAnsweredDraws } from './draws';

const NO_DIAMONDS = -1;
const NO_DRAW = new Map([
  [-2, '玩家背包空间不足'],
  [-3, '英雄仓库空间不足'],
]);
const NO_EXCHANGE = new Map([
  [-1, '该物品不在积分可兑换范围内'],
  [-2, '用户积分不足无法兑换'],
  [-3, '当前物品剩余兑换数量为0'],
  [-4, '背包空间不足请清理后重试'],
]);

export const treasureHandlers: Handlers = {
  [SM.HERO_TREASURE_FIND_EXCHANGE]: (message) => {
    const { record } = message;
    const draws = takeAnsweredDraws();
    const refusal = NO_DRAW.get(record);
    if (refusal) onShowTip(refusal);
    if (record === NO_DIAMONDS) confirm('金刚石不足，是否前往充值？', () => SendGameMainBtnMsg('充值'));
    if (record === 0 && message.body) EventMgr.raiseEvent('UPDATE_FIND_EXCHANGE_DATA', [message.body, draws]);
  },

  [SM.HERO_TREASURE_WAREHOUSE_LIST]: ({ body: { items } }) =>
    EventMgr.raiseEvent('GET_HERO_TREASURE_WAREHOUSE_LIST', [items]),

  [SM.HERO_TREASURE_WAREHOUSE_ONKEY_GET]: ({ record }) => {
    if (record === -1) onShowTip('背包已满');
    EventMgr.raiseEvent('GET_HERO_TREASURE_WEAR_HOUSE_GET');
  },

  [SM.DELETE_XUNBAOITEM]: (message) =>
    message.raw && EventMgr.raiseEvent('GET_HERO_TREASURE_WAREHOUSE_RECEIVE', [message.body]),
  [SM.UPDATE_XUNBAOITEM]: (message) =>
    message.raw && EventMgr.raiseEvent('GET_HERO_TREASURE_WAREHOUSE_RECEIVE_UPDATE', [message.body]),

  [SM.HERO_TREASURE_SOCRE_LIST]: ({ body: { items, info } }) =>
    EventMgr.raiseEvent('GET_HERO_TREASURE_SCORE_LIST', [items, info ?? []]),

  [SM.HERO_TREASURE_SCORE_EXCHANGE]: (message) => {
    const refusal = NO_EXCHANGE.get(message.record);
    if (refusal) onShowTip(refusal);
    if (message.record === 0 && message.body) EventMgr.raiseEvent('GET_HERO_TREASURE_SCORE_EXCHANGE', [message.body]);
  },
};
