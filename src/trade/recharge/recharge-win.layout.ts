import {
  button,
  caption,
  colours,
  dialog,
  emptyText,
  field,
  fontSizes,
  golden,
  grid,
  picture,
  text,
  window,
  wordButton,
} from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';
import { PACKAGES } from './products';

const CARD = 138;

const card = (at: readonly [number, number], index: number) => ({
  name: `${index}`,
  at,
  size: [CARD, CARD] as const,
  image: ground.card,
  hidden: true,
  onClick: 'onItemClicked' as const,
  children: [
    picture('icon', `NewShopWin/recharge_icon${index}`, 0, 26, { scale: 0.75 }),
    text('text', 0, -22, { ...golden, size: fontSizes.text, ...(index === PACKAGES && { text: '其他' }) }),
    text('money', 0, -48, { size: fontSizes.text, ...(index === PACKAGES && { text: '其他' }) }),
  ] as const,
});

const value = { size: fontSizes.text, color: colours.bright } as const;
const left = { anchor: [0, 0.5] } as const;

/** The packages that are sold. */
export const packages = [
  { name: 'contentNode', at: [0, -18], bind: 'contentNode', children: grid(4, 2, CARD + 6).map(card) },
  emptyText('empty', '暂无可充值的商品'),
] as const;

/** The dialogs that open before a payment. */
export const payDialogs = [
  dialog('payNode', '确认订单', [420, 286], 'closePayNode', [
    caption('商品名称：', -110, 66),
    text('productNameRight', -62, 66, value, { ...left, bind: 'productNameRight' }),
    caption('数量：', -126, 30),
    text('payNum', -62, 30, value, { ...left, bind: 'payNum' }),
    caption('金额：', -126, -6),
    text('payMoney', -62, -6, value, { ...left, bind: 'payMoney' }),
    button('payWX', 'rechargeWin/pay_wx', -90, -78, { onClick: 'onClickPayWithWX' }),
    button('payZFB', 'rechargeWin/pay_zfb', 90, -78, { onClick: 'onClickPayWithZFB' }),
  ]),
  dialog('customPayNode', '其他金额', [380, 220], 'onClickCustomCancel', [
    caption('金额：', -112, 20),
    field('customEditBox', [30, 20], 210, '', { digits: true, maxLength: 8 }),
    wordButton('custom_ok', '确认', [-70, -56], 'onClickCustomOK'),
    wordButton('custom_cancel', '取消', [70, -56], 'onClickCustomCancel'),
  ]),
] as const;

export const rechargeLayout = window('RechargeWin', { title: '充值', size: [620, 400] }, [...packages, ...payDialogs]);
