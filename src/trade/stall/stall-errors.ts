import { ALERT_TYPE, handlerAlert } from '../../ui/alert';

/** Error codes of the server that the client also uses itself. */
export const ITEM_UNAVAILABLE = -1;
export const INVALID_PRICE = -4;

/** Why the server does not put an item on the player's stall, by its error code. */
const STALL_ERRORS = new Map([
  [ITEM_UNAVAILABLE, '该物品禁止摆摊或物品不存在'],
  [-2, '上架物品超过上限'],
  [-3, '绑定物品或非出售物品不允许摆摊'],
  [INVALID_PRICE, '请输入正确的物品价格'],
  ...[-5, -6, -7, -8, -9, -10, -11].map((code) => [code, '禁止使用该货币摆摊！'] as const),
]);

/** Why an item can't be put on the stall, by the server's error code. */
export const stallErrorText = (code: number) => STALL_ERRORS.get(code) ?? '';

export const showStallError = (content: string) => handlerAlert({ type: ALERT_TYPE.NOTICE, content, color: '#ff0000' });
