import { layout } from '../../engine/tree/layout';
import { backdrop, colours, textOutline } from '../../ui/kit/index';
import { skinPath } from '../skin-pictures';

const serverBar = {
  name: 'img_select',
  at: [0, -146],
  bind: 'img_select',
  children: [
    {
      name: 'change_select',
      size: [380, 54],
      image: skinPath('public_band'),
      onClick: 'clickChangeServer',
      children: [
        { name: 'chosen_server_hint', at: [-162, 0], size: [20, 20], image: skinPath('green') },
        {
          name: 'last_name',
          at: [-44, 0],
          size: [190, 28],
          label: { text: '点击选择区服', size: 19, color: colours.text, outline: textOutline, overflow: 'shrink' },
          bind: 'last_name',
        },
      ],
    },
    {
      name: 'start_select',
      at: [0, -68],
      size: [230, 66],
      image: skinPath('strat_last'),
      onClick: 'onStartSelect',
    },
  ],
} as const;

export const serverBarLayout = layout({
  name: 'server_bar',
  children: [serverBar, { name: 'pref_login_server', hidden: true, bind: 'pref_login_server', children: [backdrop] }],
});
