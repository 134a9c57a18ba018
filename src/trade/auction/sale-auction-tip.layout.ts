import { commonClickItem } from '../../items/cells/common-click-item';
import {
  backdrop,
  caption,
  dropDown,
  fontSizes,
  group,
  text,
  textButton,
  textField,
  windowFrame,
} from '../../ui/kit/index';
import { priceWithIcon } from './order-row.layout';

const VALUE_X = -92;
/** A text field for a price, with its name and the icon of the currency on the left. */
const priceField = <const I extends string, const B extends string>(name: string, icon: I, box: B, y: number) =>
  [
    caption(name, -140, y),
    { name: icon, at: [VALUE_X + 10, y], size: [20, 20], image: { image: '', fixedSize: true }, bind: icon },
    textField(box, [42, y], 196, '', { text: '1', digits: true, maxLength: 12 }, { onEnd: 'priceLimit' }),
  ] as const;

export const saleLayout = group('SaleAuctionTip', [
  backdrop,
  windowFrame('frame', { title: '上架道具', size: [420, 400] }, [
    { name: 'propNode', prefab: commonClickItem, at: [-150, 112], bind: 'propNode' },
    {
      name: 'propName_lab',
      at: [-106, 112],
      anchor: [0, 0.5],
      size: [270, 26],
      label: { size: fontSizes.large, align: 'left', overflow: 'shrink' },
      bind: 'propName_lab',
    },
    group(
      'SaleNode',
      [
        caption('上架数量', -140, 58),
        textButton('cutBtn', '-', [VALUE_X + 19, 58], 'onCut', 38),
        textField(
          'shelvesNum_input',
          [-8, 58],
          84,
          '',
          { text: '1', digits: true, maxLength: 6, align: 'center' },
          { onChange: 'onInputTextChanged', onEnd: 'onInputEnded' },
        ),
        textButton('addBtn', '+', [57, 58], 'onAdd', 38),
        caption('出售货币', -140, 14),
        dropDown('CurrencyBtn', '', [24, 14], 232, 'onClickComboHandler'),
        ...priceField('竞拍价', 'bidIcon_spr', 'bidPrice_input', -30),
        ...priceField('一口价', 'oncePriceIcon_spr', 'onceProce_input', -74),
        textButton('wordShelvesBtn', '上架', [-70, -146], 'onWordShelves'),
        textButton('cancelShelvesBtn', '取消', [70, -146], 'close'),
      ],
      { bind: 'SaleNode' },
    ),
    group(
      'CancelSaleNode',
      [
        caption('竞拍中：', -140, 54),
        text('lastTime_lab', VALUE_X, 54, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'lastTime_lab' }),
        caption('上架数量：', -148, 14),
        text(
          'showShelvesNum_lab',
          VALUE_X,
          14,
          { size: fontSizes.normal },
          { anchor: [0, 0.5], bind: 'showShelvesNum_lab' },
        ),
        caption('竞拍价：', -140, -26),
        ...priceWithIcon('icon_spr', 'bid_input', VALUE_X + 10, -26),
        caption('一口价：', -140, -66),
        ...priceWithIcon('icon1_spr', 'once_input', VALUE_X + 10, -66),
        textButton('noShelvesBtn', '下架', [-70, -146], 'onNoShelves'),
        textButton('cancelBtn', '取消', [70, -146], 'close'),
      ],
      { hidden: true, bind: 'CancelSaleNode' },
    ),
  ]),
]);
