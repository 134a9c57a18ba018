import { layout } from '../../engine/tree/layout';
import { closeButton, colours, textOutline } from '../../ui/kit/index';
import { skinOptions, skinPath } from '../skin-pictures';

/** Explains one of the icons that stand before the servers' names: new, idle or busy. */
const serverStateLegend = <const N extends string>(name: N, icon: string, text: string, x: number) =>
  ({
    name,
    at: [x, -206],
    size: [20, 20],
    image: skinPath(icon),
    children: [{ name: 'word', at: [32, 0], label: { text, size: 15, color: colours.muted } }],
  }) as const;

export const zoneRow = layout({
  name: 'serverListItem',
  size: [166, 42],
  children: [
    { name: 'sp_bg', size: [166, 42], image: { image: skinPath('na'), mode: 'sliced' } },
    { name: 'sp_selected', size: [166, 42], hidden: true, image: skinPath('btn_serverItem1'), bind: 'sp_selected' },
    {
      name: 'lab_name',
      size: [150, 28],
      label: { size: 18, color: '#8d7661', outline: textOutline, overflow: 'shrink' },
      bind: 'lab_name',
    },
  ],
});

export const serverRow = layout({
  name: 'serverItem',
  size: [246, 46],
  image: { image: skinPath('an1'), mode: 'sliced' },
  children: [
    { name: 'img', at: [-100, 0], size: [20, 20], image: 'public/area_red.png', bind: 'img' },
    {
      name: 'lab_name',
      at: [12, 0],
      size: [190, 28],
      label: { size: 18, color: colours.text, outline: textOutline, overflow: 'shrink' },
      bind: 'lab_name',
    },
  ],
});

export const loginServerLayout = layout({
  name: 'LoginServer',
  size: [760, 480],
  image: skinPath('select_area_2'),
  children: [
    {
      name: 'list_left_server',
      at: [-266, 2],
      size: [172, 350],
      list: { gap: 6 },
      onRender: 'renderListLeftServerItemHandle',
      onSelect: 'onClickListLeftServerItemHandle',
      bind: 'list_left_server',
      children: [zoneRow],
    },
    {
      name: 'list_right_server',
      at: [96, 2],
      size: [508, 350],
      list: { across: 2, gap: 8 },
      onRender: 'renderListRightServerItemHandle',
      onSelect: 'onClickListRightServerItemHandle',
      bind: 'list_right_server',
      children: [serverRow],
    },
    serverStateLegend('sp_icon01', 'area_blue', '新开', -150),
    serverStateLegend('sp_icon02', 'area_green', '流畅', -30),
    serverStateLegend('sp_icon03', 'area_red', '繁忙', 90),
    serverStateLegend('sp_icon04', 'area_gray', '维护', 210),
    closeButton('btn_closeaccount_list', [362, 222], 'onClickBtnCloseViewHandle', skinOptions.close),
  ],
});
