import { repeat } from '../../engine/tree/layout';
import { commonClickItem } from '../../items/cells/common-click-item';
import {
  caption,
  colours,
  emptyText,
  fontSizes,
  group,
  list,
  listRow,
  panel,
  text,
  titleStyle,
} from '../../ui/kit/index';
import { findViewCostItem } from './find-view-cost-item';

const CELL_SIZE = 56;
const prizeCell = { name: 'prize', prefab: commonClickItem, size: [CELL_SIZE, CELL_SIZE] } as const;
const THREE_COLUMNS = { list: { gap: 4, across: 3 } } as const;
const PRIZES_SIZE = [3 * (CELL_SIZE + 4) - 4, 3 * (CELL_SIZE + 4) - 4] as const;

export const logRow = listRow(
  'entry',
  [322, 32],
  [
    {
      name: 'line',
      at: [-152, 0],
      anchor: [0, 0.5],
      richText: { size: fontSizes.normal, color: colours.text },
      bind: 'line',
    },
  ],
);

/** A tab over the treasure hunt's log, which lists the player's own prizes or those of all players. */
const logTab = <const N extends string>(name: N, label: string, x: number, isChecked: boolean) =>
  ({
    name,
    at: [x, 178],
    size: [158, 34],
    image: { image: 'HeroTreasureWin/find_view_btn_disable.png', fixedSize: true },
    toggle: { isChecked },
    children: [
      { name: 'Checkmark', size: [158, 34], image: 'HeroTreasureWin/find_view_btn_checkmark.png' },
      { name: 'word', label: { ...titleStyle, text: label } },
    ],
  }) as const;

/** The prizes around the big one, what draws cost below them, and beside them who has won what. */
export const findViewLayout = group('findView', [
  panel('prizes', [-176, 105], [548, 190], []),
  list('leftPrizes', [-352, 105], PRIZES_SIZE, prizeCell, 'drawLeft', { ...THREE_COLUMNS, bind: 'leftPrizes' }),
  list('rightPrizes', [0, 105], PRIZES_SIZE, prizeCell, 'drawRight', { ...THREE_COLUMNS, bind: 'rightPrizes' }),
  caption('头奖', -176, 172),
  { name: 'bigPrize', prefab: commonClickItem, at: [-176, 116], size: [76, 76], bind: 'bigPrize' },
  text(
    'tip',
    -176,
    42,
    { size: fontSizes.normal, color: colours.highlight, bold: true },
    { hidden: true, bind: 'tip' },
  ),
  group(
    'costs',
    repeat(3, (index) => ({ name: `${index}`, prefab: findViewCostItem, at: [-187 + 187 * index, 0] }) as const),
    { at: [-176, -60], hidden: true, bind: 'costs' },
  ),
  text('costTip', -176, -136, { color: colours.muted }, { bind: 'costTip' }),
  panel(
    'purse',
    [-176, -176],
    [548, 44],
    [
      { name: 'diamondIcon', at: [-244, 0], size: [30, 30], image: { fixedSize: true }, bind: 'diamondIcon' },
      text(
        'diamonds',
        -222,
        0,
        { size: fontSizes.large, color: colours.highlight },
        { anchor: [0, 0.5], bind: 'diamonds' },
      ),
      caption('积分：', 30, 0),
      text('score', 54, 0, { size: fontSizes.large, color: colours.highlight }, { anchor: [0, 0.5], bind: 'score' }),
    ],
  ),
  panel(
    'logs',
    [272, 0],
    [340, 398],
    [
      group('logTabs', [logTab('my', '我的宝藏', -81, true), logTab('all', '全服宝藏', 81, false)], {
        toggleGroup: {},
        onChange: 'findTabbarButtonClick',
      }),
      emptyText('noLog', '暂无寻宝记录', 0, -20),
      list('log', [0, -20], [322, 346], logRow, 'RenderItemHandler', { onSelect: 'onClickItem' }),
    ],
  ),
]);
