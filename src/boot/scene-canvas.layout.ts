import { layout } from '../engine/tree/layout';
import { loadingBar } from '../ui/login-scene-progress-bar.layout';

const wholeScreen = { left: 0, right: 0, top: 0, bottom: 0 } as const;
const background = { size: [1136, 600], edge: { maxParentWidth: 1136 } } as const;

export const sceneCanvasLayout = layout({
  name: 'Canvas',
  size: [1136, 600],
  children: [
    { name: 'pref_login', size: [1136, 600], edge: wholeScreen, bind: 'pref_login' },
    { name: 'pref_role', size: [1136, 600], edge: wholeScreen, bind: 'pref_role' },
    {
      name: 'load_game_bg',
      edge: wholeScreen,
      hidden: true,
      blocks: true,
      bind: 'load_game_bg',
      children: [
        { name: 'picture', ...background, image: 'LoginScene/login2.png' },
        {
          name: 'load_game_bar',
          at: [0, -236],
          ...loadingBar,
          bind: 'load_game_bar',
        },
      ],
    },
    {
      name: 'load_res_bar',
      edge: wholeScreen,
      hidden: true,
      blocks: true,
      bind: 'load_res_bar',
      children: [{ name: 'picture', ...background, image: 'LoginScene/login0.png' }],
    },
    {
      name: 'version',
      edge: { left: 12, bottom: 8 },
      anchor: [0, 0],
      label: { size: 14, color: '#b9a48a' },
      bind: 'version',
    },
    {
      name: 'mask',
      edge: wholeScreen,
      hidden: true,
      blocks: true,
      bind: 'load_mask',
      children: [{ name: 'Sprite', size: [64, 64], edge: wholeScreen, image: 'public/img_mask.png' }],
    },
    { name: 'UIBox', size: [1136, 600], edge: wholeScreen },
  ],
});
