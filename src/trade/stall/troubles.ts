import { handlerAlert } from '../../ui/alert';

export const NO_ITEM = -1;
export const BAD_PRICE = -4;

const TROUBLES = new Map([
  [NO_ITEM, '该物品禁止摆摊或物品不存在'],
  [-2, '上架物品超过上限'],
  [-3, '绑定物品或非出售物品不允许摆摊'],
  [BAD_PRICE, '请输入正确的物品价格'],
  ...[-5, -6, -7, -8, -9, -10, -11].map((code) => [code, '禁止使用该货币摆摊！'] as const),
]);

/** Why an item does not go onto the stall, by the server's code. */
export const whyNotSold = (code: number) => TROUBLES.get(code) ?? '';

export const tellTrouble = (content: string) => handlerAlert({ type: 1, content, color: '#ff0000' });
