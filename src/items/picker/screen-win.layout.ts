import { colours, fontSizes, text, windowFrame } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { commonClickItem } from '../cells/common-click-item';

const CELL_SIZE = 60;
const CELL_GAP = 4;
const COLUMNS = 5;
const GRID_SIZE = COLUMNS * (CELL_SIZE + CELL_GAP) - CELL_GAP;

const scrollButton = <const N extends string, const F extends string>(name: N, y: number, angle: number, onClick: F) =>
  ({
    name,
    at: [0, y],
    size: [26, 44],
    image: backgrounds.row,
    onClick,
    children: [{ name: 'arrow', size: [20, 20], angle, image: pictures.arrow }],
  }) as const;

export const screenLayout = windowFrame(
  'ScreenWin',
  { title: '筛选', size: [400, 452] },
  [
    text('purpose', 0, 164, { size: fontSizes.normal }, { bind: 'purpose' }),
    {
      name: 'grid',
      at: [0, -8],
      size: [GRID_SIZE, GRID_SIZE],
      list: { gap: CELL_GAP, across: COLUMNS },
      bind: 'grid',
      onRender: 'draw',
      onSelect: 'onItemClicked',
      children: [{ name: 'ScreenWinItem', prefab: commonClickItem, size: [CELL_SIZE, CELL_SIZE] }],
    },
    text(
      'hint',
      0,
      -188,
      { text: '双击道具即可选用', color: colours.muted },
      { hidden: true, desktop: { hidden: false } },
    ),
    {
      name: 'scrollers',
      at: [175, -8],
      bind: 'scrollers',
      children: [scrollButton('scrollUp', 138, 180, 'scrollUp'), scrollButton('scrollDown', -138, 0, 'scrollDown')],
    },
  ],
  { at: [350, 0] },
);
