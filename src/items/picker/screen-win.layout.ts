import { colours, fontSizes, text, window } from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import { commonClickItem } from '../cells/common-click-item';

const CELL = 60;
const GAP = 4;
const WIDTH = 5 * (CELL + GAP) - GAP;

const scroller = <const N extends string, const F extends string>(name: N, y: number, angle: number, onClick: F) =>
  ({
    name,
    at: [0, y],
    size: [26, 44],
    image: ground.row,
    onClick,
    children: [{ name: 'arrow', size: [20, 20], angle, image: pictures.arrow }],
  }) as const;

export const screenLayout = window(
  'ScreenWin',
  { title: '筛选', size: [400, 452] },
  [
    text('purpose', 0, 164, { size: fontSizes.text }, { bind: 'purpose' }),
    {
      name: 'grid',
      at: [0, -8],
      size: [WIDTH, WIDTH],
      list: { gap: GAP, across: 5 },
      bind: 'grid',
      onRender: 'draw',
      onSelect: 'onItemClicked',
      children: [{ name: 'ScreenWinItem', prefab: commonClickItem, size: [CELL, CELL] }],
    },
    text(
      'hint',
      0,
      -188,
      { text: '双击道具即可选用', color: colours.dim },
      { hidden: true, desktop: { hidden: false } },
    ),
    {
      name: 'scrollers',
      at: [175, -8],
      bind: 'scrollers',
      children: [scroller('scrollUp', 138, 180, 'scrollUp'), scroller('scrollDown', -138, 0, 'scrollDown')],
    },
  ],
  { at: [350, 0] },
);
