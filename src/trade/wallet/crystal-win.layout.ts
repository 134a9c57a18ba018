import {
  caption,
  colours,
  dialog,
  fontSizes,
  imageButton,
  panel,
  picture,
  text,
  textButton,
  textField,
  windowFrame,
} from '../../ui/kit/index';
import { walletAccount } from './account';

const valueText = { size: fontSizes.large, color: colours.highlight } as const;
const leftAligned = { anchor: [0, 0.5] } as const;

/** A caption and a value, which is bound to the property `name`. */
const labelledValue = <const N extends string>(name: N, label: string, x: number, y: number, initialText = '0') =>
  [
    text('caption', x, y, { text: label, size: fontSizes.normal, color: colours.muted }, leftAligned),
    text(name, x + 164, y, { ...valueText, text: initialText }, { ...leftAligned, bind: name }),
  ] as const;

const oreIcon = (x: number, y: number) => picture('ore', 'crystal/crystal_icon2', x, y);
const tokenIcon = (x: number, y: number) => picture('token', 'crystal/crystal_icon1', x, y);
const exchangeArrow = (y: number) => picture('arrow', 'crystal/crystal_change', 0, y, { scale: 0.7 });

const amountText = { ...valueText, color: colours.white } as const;

export const crystalLayout = windowFrame('CrystalBg', { title: '砂贝兑换', size: [600, 440], onClose: 'closeView' }, [
  ...labelledValue('lab_kxn_all2', '当前服务器砂贝总量', -268, 146),
  ...labelledValue('lab_kxn_all1', '当前未兑换砂贝总量', 16, 146),
  ...labelledValue('lab_owniron', '拥有黑铁矿', -268, 112),
  ...labelledValue('lab_havekxn', '当前砂贝：', 16, 112),
  ...labelledValue('lab_exchange', '黑铁兑换比例：', -268, 78, '1:0'),
  ...labelledValue('text_parameter', '手续费：', 16, 78, '0%'),
  panel(
    'smelt',
    [-142, -24],
    [264, 156],
    [
      oreIcon(-84, 34),
      text('lab_smelt1', -84, 2, { ...amountText, text: '0' }, { bind: 'lab_smelt1' }),
      exchangeArrow(30),
      tokenIcon(84, 34),
      text('one', 84, 2, { ...amountText, text: '1' }),
      textButton('btn_smelt', '冶炼', [0, -48], 'buyKXN', 130),
    ],
  ),
  panel(
    'change',
    [142, -24],
    [264, 156],
    [
      tokenIcon(-84, 34),
      text('one', -84, 2, { ...amountText, text: '1' }),
      exchangeArrow(30),
      picture('diamond', 'crystal/crystal_icon3', 84, 34),
      text('lab_change2', 84, 2, { ...amountText, text: '0' }, { bind: 'lab_change2' }),
      textButton('btn_change', '兑换', [0, -48], 'sellKXN', 130),
    ],
  ),
  ...labelledValue('lab_price', '砂贝价格：', -268, -128),
  ...labelledValue('lab_kxn_state', '砂贝钱包状态：', 16, -128, '未登录'),
  imageButton('tipBtn', 'crystal/crystal_que', -256, -174, { onClick: 'showHelp' }),
  textButton('btn_kxntrade', 'KXN交易', [0, -174], 'kxnTrade', 150),
  dialog('bg_buy', '冶炼砂贝', [420, 300], 'closeBuy', [
    caption('当前拥有', -110, 74),
    text('lab_havesmelt', -50, 74, valueText, { ...leftAligned, bind: 'lab_havesmelt' }),
    caption('购买数量', -110, 26),
    textButton('btn_buykxn_minus', '-', [-34, 26], 'minusKxnNum', 40),
    text('lab_buykxn_num', 26, 26, amountText, { bind: 'lab_buykxn_num' }),
    textButton('btn_buykxn_plus', '+', [86, 26], 'plusKxnNum', 40),
    textButton('btn_buykxn_max', '最大', [150, 26], 'maxKxnNum', 72),
    caption('需要消耗', -110, -22),
    text('lab_costsmelt', -50, -22, valueText, { ...leftAligned, bind: 'lab_costsmelt' }),
    textButton('btn_buykxn_ok', '确定', [-76, -92], 'sendBuyKXN', 130),
    textButton('btn_buykxn_cancel', '取消', [76, -92], 'closeBuy', 130),
  ]),
  dialog('bg_sell', '兑换金刚石', [420, 300], 'closeSell', [
    caption('当前砂贝', -110, 74),
    text('lab_freekxn', -50, 74, valueText, { ...leftAligned, bind: 'lab_freekxn' }),
    caption('兑换数量', -110, 26),
    textButton('btn_sellkxn_minus', '-', [-34, 26], 'minusSellNum', 40),
    text('lab_sellkxn_num', 26, 26, amountText, { bind: 'lab_sellkxn_num' }),
    textButton('btn_sellkxn_plus', '+', [86, 26], 'plusSellNum', 40),
    textButton('btn_sellkxn_max', '最大', [150, 26], 'maxSellNum', 72),
    caption('可兑换', -110, -22),
    text('lab_changecoin', -50, -22, valueText, { ...leftAligned, bind: 'lab_changecoin' }),
    textButton('btn_sellkxn_ok', '确定', [-76, -92], 'sendSellKXN', 130),
    textButton('btn_sellkxn_cancel', '取消', [76, -92], 'closeSell', 130),
  ]),
  dialog('bg_secondPsw', '安全密码', [420, 230], 'closeSpsw', [
    text('hint', 0, 46, { text: '兑换需要验证您的安全码', size: fontSizes.normal }),
    textField('spswBox', [0, 4], 330, '请输入安全码', { password: true, maxLength: 20 }),
    textButton('btn_spsw_ok', '确认兑换', [-76, -58], 'sendExchangeMsg', 130),
    textButton('btn_spsw_cancel', '取消', [76, -58], 'closeSpsw', 130),
  ]),
  { name: 'account', prefab: walletAccount, bind: 'account' },
]);
