import { commonClickItem } from '../../items/cells/common-click-item';
import { itemCells } from '../../items/cells/item-cells';
import {
  caption,
  colours,
  divider,
  fontSizes,
  panel,
  text,
  textButton,
  textField,
  windowFrame,
} from '../../ui/kit/index';

const SIDE_X = 112;
const nameText = { size: fontSizes.normal, color: colours.highlight, align: 'left', overflow: 'shrink' } as const;
const leftAnchor = [0, 0.5] as const;
const nameBox = { anchor: leftAnchor, size: [170, 24] } as const;

/** The other player's offer on the left, the own one on the right. */
export const makeDealLayout = windowFrame('MakeDeal', { title: '交易', size: [480, 392] }, [
  caption('对方', -SIDE_X - 86, 126),
  text('lab_HumName', -SIDE_X - 62, 126, nameText, { ...nameBox, bind: 'lab_HumName' }),
  caption('己方', SIDE_X - 86, 126),
  text('lab_MeName', SIDE_X - 62, 126, nameText, { ...nameBox, bind: 'lab_MeName' }),
  itemCells('lay_HumList', 4, 3, [-SIDE_X, 32], { prefab: commonClickItem }),
  itemCells('lay_MeList', 4, 3, [SIDE_X, 32]),
  caption('金币', -SIDE_X - 86, -74),
  panel(
    'humGold',
    [-SIDE_X + 20, -74],
    [164, 36],
    [
      text(
        'lab_Hum_Gold',
        -70,
        0,
        { size: fontSizes.normal, color: colours.highlight },
        { anchor: leftAnchor, bind: 'lab_Hum_Gold' },
      ),
    ],
  ),
  caption('金币', SIDE_X - 86, -74),
  textField('Edit_Me_Gold', [SIDE_X - 12, -74], 100, '', { text: '0', digits: true, maxLength: 11 }),
  textButton('Btn_QueR', '放入', [SIDE_X + 72, -74], 'onClickBtnQRHandler', 60),
  divider(-104, 436),
  textButton('Btn_Ok', '确认交易', [0, -144], 'onClickOkHandler', 150),
]);
