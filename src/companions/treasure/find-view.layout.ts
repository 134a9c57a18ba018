import { repeat } from '../../engine/tree/layout';
import { commonClickItem } from '../../items/cells/common-click-item';
import { caption, colours, emptyText, fontSizes, golden, group, list, panel, row, text } from '../../ui/kit/index';
import { findViewCostItem } from './find-view-cost-item';

const CELL = 56;
const prize = { name: 'prize', prefab: commonClickItem, size: [CELL, CELL] } as const;
const IN_ROWS = { list: { gap: 4, across: 3 } } as const;
const COLUMN = [3 * (CELL + 4) - 4, 3 * (CELL + 4) - 4] as const;

export const logRow = row(
  'entry',
  [322, 32],
  [
    {
      name: 'line',
      at: [-152, 0],
      anchor: [0, 0.5],
      richText: { size: fontSizes.text, color: colours.text },
      bind: 'line',
    },
  ],
);

const subTab = <const N extends string>(name: N, word: string, x: number, isChecked: boolean) =>
  ({
    name,
    at: [x, 178],
    size: [158, 34],
    image: { image: 'HeroTreasureWin/find_view_btn_disable.png', fixed: true },
    toggle: { isChecked },
    children: [
      { name: 'Checkmark', size: [158, 34], image: 'HeroTreasureWin/find_view_btn_checkmark.png' },
      { name: 'word', label: { ...golden, text: word } },
    ],
  }) as const;

/** The prizes around the big one, what draws cost below them, and beside them who has won what. */
export const findViewLayout = group('findView', [
  panel('prizes', [-176, 105], [548, 190], []),
  list('leftPrizes', [-352, 105], COLUMN, prize, 'drawLeft', { ...IN_ROWS, bind: 'leftPrizes' }),
  list('rightPrizes', [0, 105], COLUMN, prize, 'drawRight', { ...IN_ROWS, bind: 'rightPrizes' }),
  caption('头奖', -176, 172),
  { name: 'bigPrize', prefab: commonClickItem, at: [-176, 116], size: [76, 76], bind: 'bigPrize' },
  text('tip', -176, 42, { size: fontSizes.text, color: colours.bright, bold: true }, { hidden: true, bind: 'tip' }),
  group(
    'costs',
    repeat(3, (index) => ({ name: `${index}`, prefab: findViewCostItem, at: [-187 + 187 * index, 0] }) as const),
    { at: [-176, -60], hidden: true, bind: 'costs' },
  ),
  text('costTip', -176, -136, { color: colours.dim }, { bind: 'costTip' }),
  panel(
    'purse',
    [-176, -176],
    [548, 44],
    [
      { name: 'goldIcon', at: [-244, 0], size: [30, 30], image: { fixed: true }, bind: 'goldIcon' },
      text('gold', -222, 0, { size: fontSizes.word, color: colours.bright }, { anchor: [0, 0.5], bind: 'gold' }),
      caption('积分：', 30, 0),
      text('score', 54, 0, { size: fontSizes.word, color: colours.bright }, { anchor: [0, 0.5], bind: 'score' }),
    ],
  ),
  panel(
    'logs',
    [272, 0],
    [340, 398],
    [
      group('logTabs', [subTab('my', '我的宝藏', -81, true), subTab('all', '全服宝藏', 81, false)], {
        toggleGroup: {},
        onChange: 'findTabbarButtonClick',
      }),
      emptyText('noLog', '暂无寻宝记录', 0, -20),
      list('log', [0, -20], [322, 346], logRow, 'RenderItemHandler', { onSelect: 'onClickItem' }),
    ],
  ),
]);
