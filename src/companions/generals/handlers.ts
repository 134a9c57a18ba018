import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { onShowTip } from '../../ui/alert';
import { detailRequests, levelRequests, materialRequests } from './pending-requests';

/** Result code of a granted request about materials. Changes of the equipment have other codes. */
const SUCCESS = 0;

const MATERIAL_REFUSALS = new Map([
  [-1, '该物品不可用于武将升级'],
  [-2, '材料使用失败请确认物品数量'],
  [-3, '武将信息获取失败'],
]);
const LEVEL_REFUSALS = new Map([
  [-1, '武将信息获取失败'],
  [-2, '武将已达到满级'],
]);

/** Tells the player why the server has refused a request. Codes without a text are ignored. */
function showRefusal(reasons: ReadonlyMap<number, string>, code: number) {
  const text = reasons.get(code);
  if (text) onShowTip(text);
}

export const generalHandlers: Handlers = {
  [SM.HEROLIST]: ({ body }) =>
    EventMgr.raiseEvent(
      'GET_HERO_LIST',
      (body ?? []).toSorted((a, b) => a.quality - b.quality),
    ),
  [SM.HERO_CREATE]: () => EventMgr.raiseEvent('HERO_CREATE'),

  [SM.HERO_BATTLE_ONOFF]: ({ body: general }) => {
    if (general) EventMgr.raiseEvent('HERO_BATTLE_ONOFF', general);
    else onShowTip('上阵失败, 请重试!');
  },
  [SM.ARMY_FIGHT_ONOFF_ALL]: ({ raw, body }) => {
    if (raw) EventMgr.raiseEvent('HERO_FIGHT_ONOFF', body);
    else onShowTip('召唤失败, 请重试!');
  },

  [SM.ARMY_ATTR]: (message) => {
    const { body: general } = message;
    const armyID = detailRequests.takeAnswered(({ name }) => name === general?.attri?.name)?.aid;
    if (general) EventMgr.raiseEvent('ARMY_ATTR', { ...general, ...(armyID !== undefined && { armyID }) });
    else onShowTip('获取英雄信息失败, 请重试!');
  },
  [SM.ARMY_PROPERTY_CHANGE]: ({ body: { attri, armyID } }) =>
    attri && EventMgr.raiseEvent('ARMY_PROPERTY_CHANGE', { attri, armyID }),
  [SM.ARMY_TAKEON_ITEM_LIST]: ({ raw, body }) => raw && EventMgr.raiseEvent('ARMY_TAKEON_ITEM_LIST', body),
  /** An empty body means a refusal; the answer then doesn't name the general. */
  [SM.ARMY_TAKEONOFF_ITEM]: ({ raw, record: itemId, param: requestedStatus, tag: result, body }) =>
    EventMgr.raiseEvent('ARMY_TAKEONOFF_ITEM', {
      itemId,
      reqS: requestedStatus,
      respS: raw ? result : 0,
      ...(raw && { armyID: Number(body) }),
    }),

  // ---- materials for higher levels

  [SM.ARMY_MATERIAL_LIST]: ({ body: { items, info } }) =>
    EventMgr.raiseEvent('ARMY_MATERIAL_LIST', { items, mapList: info ?? [] }),
  [SM.ARMY_MATERIAL_SPECIAL]: (message) => {
    const { record: code } = message;
    const request = materialRequests.takeAnswered();
    if (code !== SUCCESS) return showRefusal(MATERIAL_REFUSALS, code);
    if (message.body) EventMgr.raiseEvent('ARMY_MATERIAL_SPECIAL', { ...message.body, ...request });
  },
  [SM.ARMY_MATERIAL_LEVEL]: (message) => {
    const { record: code } = message;
    const aid = levelRequests.takeAnswered();
    if (code !== SUCCESS) return showRefusal(LEVEL_REFUSALS, code);
    if (message.body)
      EventMgr.raiseEvent('ARMY_MATERIAL_LEVEL', { ...message.body, ...(aid !== undefined && { aid }) });
  },
  [SM.ARMY_MATERIAL_MOVE]: ({ record: code }) => {
    if (code === SUCCESS) EventMgr.raiseEvent('ARMY_MATERIAL_MOVE');
    if (code === -1) onShowTip('地图无效传送失败');
  },
};
