import { caption, colours, divider, fontSizes, panel, tabs, text, textButton, windowFrame } from '../../ui/kit/index';
import { itemCells } from '../cells/item-cells';

const PAGE_NAMES = ['一', '二', '三', '四'];

/** The server's configuration can add buttons; their positions count from the middle of the window. */
export const bagLayout = windowFrame('BagWin', { title: '背包', size: [560, 496] }, [
  itemCells('itemsLayout', 10, 5, [0, 70]),
  tabs('tabBarBtns', PAGE_NAMES, [-234, -84], 'onClickTabBtns', { width: 48 }),
  caption('负重：', 60, -84),
  text('loadBearingCounts', 86, -84, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'loadBearingCounts' }),
  textButton('refreshBtn', '刷新', [220, -84], 'refreshBag', 76),
  divider(-110, 516),
  {
    name: 'customGolds',
    at: [0, -151],
    size: [516, 0],
    arrange: { type: 'grid', gap: 6, resize: true },
    bind: 'customGolds',
  },
  { name: 'customBtns', bind: 'customBtns' },
]);

/** The row of one currency below the bag: its icon, its name, and how much of it the player has. */
export const goldLayout = (name: string, icon: string) =>
  panel(
    'customGold',
    [0, 0],
    [168, 32],
    [
      { name: 'icon_spr', at: [-68, 0], size: [22, 22], image: icon },
      text('goldName_lab', -53, 0, { text: name, color: colours.muted }, { anchor: [0, 0.5] }),
      text('goldCount_lab', 76, 0, { size: fontSizes.normal, color: colours.highlight }, { anchor: [1, 0.5] }),
    ],
  );
