import {
  caption,
  colours,
  dialog,
  emptyText,
  fontSizes,
  gridPositions,
  imageButton,
  picture,
  text,
  textButton,
  textField,
  titleStyle,
  windowFrame,
} from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { PACKAGE_COUNT } from './products';

const PACKAGE_SIZE = 138;

/** The button for a package that is sold for real money. On the last one, the player enters an amount himself. */
const packageButton = (at: readonly [number, number], index: number) => ({
  name: `${index}`,
  at,
  size: [PACKAGE_SIZE, PACKAGE_SIZE] as const,
  image: backgrounds.card,
  hidden: true,
  onClick: 'onItemClicked' as const,
  children: [
    picture('icon', `NewShopWin/recharge_icon${index}`, 0, 26, { scale: 0.75 }),
    text('text', 0, -22, { ...titleStyle, size: fontSizes.normal, ...(index === PACKAGE_COUNT && { text: '其他' }) }),
    text('money', 0, -48, { size: fontSizes.normal, ...(index === PACKAGE_COUNT && { text: '其他' }) }),
  ] as const,
});

const valueText = { size: fontSizes.normal, color: colours.highlight } as const;
const leftAligned = { anchor: [0, 0.5] } as const;

/** The packages that are sold. */
export const packages = [
  {
    name: 'contentNode',
    at: [0, -18],
    bind: 'contentNode',
    children: gridPositions(4, 2, PACKAGE_SIZE + 6).map(packageButton),
  },
  emptyText('empty', '暂无可充值的商品'),
] as const;

/** The dialogs that open before a payment. */
export const payDialogs = [
  dialog('payNode', '确认订单', [420, 286], 'closePayNode', [
    caption('商品名称：', -110, 66),
    text('productNameRight', -62, 66, valueText, { ...leftAligned, bind: 'productNameRight' }),
    caption('数量：', -126, 30),
    text('payNum', -62, 30, valueText, { ...leftAligned, bind: 'payNum' }),
    caption('金额：', -126, -6),
    text('payMoney', -62, -6, valueText, { ...leftAligned, bind: 'payMoney' }),
    imageButton('payWX', 'rechargeWin/pay_wx', -90, -78, { onClick: 'onClickPayWithWX' }),
    imageButton('payZFB', 'rechargeWin/pay_zfb', 90, -78, { onClick: 'onClickPayWithZFB' }),
  ]),
  dialog('customPayNode', '其他金额', [380, 220], 'onClickCustomCancel', [
    caption('金额：', -112, 20),
    textField('customEditBox', [30, 20], 210, '', { digits: true, maxLength: 8 }),
    textButton('custom_ok', '确认', [-70, -56], 'onClickCustomOK'),
    textButton('custom_cancel', '取消', [70, -56], 'onClickCustomCancel'),
  ]),
] as const;

export const rechargeLayout = windowFrame('RechargeWin', { title: '充值', size: [620, 400] }, [
  ...packages,
  ...payDialogs,
]);
