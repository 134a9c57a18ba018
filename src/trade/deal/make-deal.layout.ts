import { commonClickItem } from '../../items/cells/common-click-item';
import { itemCells } from '../../items/cells/item-cells';
import { caption, colours, field, fontSizes, line, panel, text, window, wordButton } from '../../ui/kit/index';

const SIDE = 112;
const name = { size: fontSizes.text, color: colours.bright, align: 'left', overflow: 'shrink' } as const;
const left = [0, 0.5] as const;
const named = { anchor: left, size: [170, 24] } as const;

/** The other player's offer on the left, the own one on the right. */
export const makeDealLayout = window('MakeDeal', { title: '交易', size: [480, 392] }, [
  caption('对方', -SIDE - 86, 126),
  text('lab_HumName', -SIDE - 62, 126, name, { ...named, bind: 'lab_HumName' }),
  caption('己方', SIDE - 86, 126),
  text('lab_MeName', SIDE - 62, 126, name, { ...named, bind: 'lab_MeName' }),
  itemCells('lay_HumList', 4, 3, [-SIDE, 32], { prefab: commonClickItem }),
  itemCells('lay_MeList', 4, 3, [SIDE, 32]),
  caption('金币', -SIDE - 86, -74),
  panel(
    'humGold',
    [-SIDE + 20, -74],
    [164, 36],
    [
      text(
        'lab_Hum_Gold',
        -70,
        0,
        { size: fontSizes.text, color: colours.bright },
        { anchor: left, bind: 'lab_Hum_Gold' },
      ),
    ],
  ),
  caption('金币', SIDE - 86, -74),
  field('Edit_Me_Gold', [SIDE - 12, -74], 100, '', { text: '0', digits: true, maxLength: 11 }),
  wordButton('Btn_QueR', '放入', [SIDE + 72, -74], 'onClickBtnQRHandler', 60),
  line(-104, 436),
  wordButton('Btn_Ok', '确认交易', [0, -144], 'onClickOkHandler', 150),
]);
