import { layout } from '../../engine/tree/layout';
import { caption, colours, textButton, textOutline } from '../../ui/kit/index';
import { skinOptions, skinPath } from '../skin-pictures';

export const areaRow = layout({
  name: 'serverItem',
  size: [240, 46],
  image: { image: skinPath('an1'), mode: 'sliced' },
  children: [
    {
      name: 'lab_name',
      size: [210, 28],
      label: { size: 18, color: colours.text, outline: textOutline, overflow: 'shrink' },
      bind: 'lab_name',
    },
  ],
});

export const areaListLayout = layout({
  name: 'img_dornhale_list',
  at: [0, -20],
  size: [760, 480],
  edge: { minParentWidth: 760 },
  image: 'LoginScene/2serverView_bg.png',
  hidden: true,
  blocks: true,
  children: [
    caption('最近登录：', -268, 150),
    textButton('dornhale_arer_near1', '', [-266, 100], 'chooseRecent', 160, skinOptions.button),
    textButton('dornhale_arer_near2', '', [-266, 44], 'chooseRecent', 160, skinOptions.button),
    {
      name: 'dornhale_list',
      at: [96, -14],
      size: [508, 380],
      list: { across: 2, gap: 8 },
      onRender: 'dornhaleUpdateItem',
      onSelect: 'onClickDornhaleItem',
      bind: 'dornhale_list',
      children: [areaRow],
    },
  ],
});
