import { layout } from '../../engine/tree/layout';
import { backdrop, closeButton, colours, textButton, textOutline, titleStyle } from '../../ui/kit/index';
import { skinOptions, skinPath } from '../skin-pictures';

/** A basin with a fire in it. */
const fireBasin = <const B extends string, const F extends string>(basinName: B, fireName: F, x: number) =>
  ({
    name: 'basin',
    at: [x, -150],
    children: [
      { name: fireName, at: [0, 10], scale: 0.8, bind: fireName },
      { name: basinName, size: [84, 96], at: [0, -18], image: 'RoleScene/pen.png' },
    ],
  }) as const;

/** As wide as the design, also on narrower screens: there it is drawn smaller. */
const wholeDesign = { size: [1136, 600], edge: { minParentWidth: 1136 } } as const;

export const roleLayout = layout({
  name: 'Role',
  size: [1136, 600],
  edge: { left: 0, right: 0, top: 0, bottom: 0 },
  children: [
    {
      name: 'bg_role',
      size: [1136, 600],
      edge: { maxParentWidth: 1136 },
      image: skinPath('rolescene_bg'),
      blocks: true,
    },
    {
      name: 'title',
      at: [0, 277],
      label: { ...titleStyle, text: '岚石旧录', size: 24 },
    },
    {
      name: 'basins',
      ...wholeDesign,
      children: [fireBasin('pen0', 'fire0', -194), fireBasin('pen1', 'fire1', 194)],
    },
    { name: 'stage', ...wholeDesign, bind: 'stage' },
    {
      name: 'chooseRole',
      ...wholeDesign,
      hidden: true,
      bind: 'chooseRole',
      children: [
        {
          name: 'bg_name',
          at: [0, -236],
          size: [230, 42],
          image: skinPath('bg_kx'),
          children: [
            {
              name: 'chooseRoleName',
              size: [210, 34],
              label: { size: 22, bold: true, color: '#FEFE02', outline: textOutline, overflow: 'shrink' },
              bind: 'chooseRoleName',
            },
          ],
        },
        { name: 'slots', at: [392, 158], bind: 'slots' },
        textButton('btn_dr', '删除角色', [322, -78], 'onDelRole', 130, skinOptions.button),
        textButton('btn_recover', '角色找回', [462, -78], 'onRestoreRole', 130, skinOptions.button),
        {
          name: 'btn_start',
          at: [392, -160],
          size: [200, 60],
          image: skinPath('btn_djks_1'),
          button: { pressed: skinPath('btn_djks_2') },
          onClick: 'onStartGame',
          children: [{ name: 'word', label: { ...titleStyle, text: '开始游戏', size: 24 } }],
        },
        {
          name: 'submit_btn',
          at: [392, -236],
          size: [110, 42],
          image: skinPath('btn_fh_1'),
          button: { pressed: skinPath('btn_fh_2') },
          onClick: 'backToLogin',
        },
      ],
    },
    {
      name: 'img_del',
      hidden: true,
      bind: 'img_del',
      children: [
        backdrop,
        {
          name: 'panel',
          size: [440, 250],
          image: skinPath('ts'),
          blocks: true,
          children: [
            {
              name: 'lb_del',
              at: [0, 34],
              size: [390, 34],
              label: { size: 20, color: colours.text, outline: textOutline, overflow: 'shrink' },
              bind: 'lb_del',
            },
            {
              name: 'hint',
              at: [0, -8],
              label: { text: '角色删除将无法恢复', size: 17, color: '#ff8a5c', outline: textOutline },
            },
            textButton('btn_del_ok', '确定', [0, -72], 'onDelRolOK', 140, skinOptions.button),
            closeButton('btn_del_qx', [202, 107], 'onDelRoleCancel', skinOptions.close),
          ],
        },
      ],
    },
  ],
});
