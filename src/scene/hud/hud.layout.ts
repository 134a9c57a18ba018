import { group, imageButton } from '../../ui/kit/index';
import { mainTopMiniMap } from '../maps/main-top-mini-map';
import { nearbyPanel } from '../target-box/nearby-panel';
import { buffPanel } from './buff-panel';
import { desktopBar } from './desktop-bar';
import { drawer } from './drawer';
import { notices } from './notices';
import { ownHead } from './own-head';
import { ping } from './ping';
import { quickButtons } from './quick-buttons';
import { risingHints } from './rising-hints';
import { serverButtons } from './server-buttons';
import { targetHead } from './target-head';
import { touchBar } from './touch-bar';

const fullScreen = { left: 0, right: 0, top: 0, bottom: 0 };

/** All panels of the main screen, for thumbs or for a mouse. */
export const hudLayout = group('UIMain', [
  group(
    'typeH5',
    [
      { name: 'chat_node', prefab: touchBar, edge: { bottom: 300 }, bind: 'touchBar', alternate: { hidden: true } },
      imageButton('RankButton', 'GameScene/main_rank', 0, 0, {
        size: [54, 60],
        edge: { left: 242, top: 8 },
        alternate: { hidden: true },
        bind: 'RankButton',
      }),
      group('mainBottomNode', [], { edge: fullScreen, bind: 'mainBottomNode' }),
      { name: 'funBtn', prefab: quickButtons, edge: { right: 0, top: 0 }, bind: 'quickButtons' },
    ],
    { edge: fullScreen, bind: 'typeH5', desktop: { hidden: true } },
  ),
  group(
    'typePC',
    [
      {
        name: 'pcBottom',
        prefab: desktopBar,
        size: [0, 600],
        edge: { left: 0, right: 0, bottom: 0 },
        bind: 'desktopBar',
      },
    ],
    {
      hidden: true,
      edge: fullScreen,
      desktop: { hidden: false },
    },
  ),
  { name: 'drawer', prefab: drawer, edge: fullScreen },
  { name: 'hints', prefab: risingHints, at: [-265, 0], edge: { bottom: 182 } },
  { name: 'panel_node', prefab: serverButtons, edge: { right: 0, top: 0 }, bind: 'panel_node' },
  { name: 'MainTopMiniMap', prefab: mainTopMiniMap, edge: { right: 92, top: 69 }, bind: 'MainTopMiniMap' },
  group(
    'role_head',
    [
      { name: 'Sprite', prefab: ownHead, at: [119, -40] },
      { name: 'target', prefab: targetHead, at: [446, -36] },
    ],
    { edge: { left: 0, top: 0 }, bind: 'role_head' },
  ),
  { name: 'simpleScreen', prefab: nearbyPanel, edge: { left: 0, top: 266 }, bind: 'SimpleScreen' },
  { name: 'hint_bg', prefab: notices, edge: { left: 8, top: 106 } },
  { name: 'latency', prefab: ping, edge: { left: 152, top: 90 } },
  imageButton('cleanUIBtn', 'GameScene/head_hide', 0, 0, {
    size: [32, 32],
    edge: { left: 302, top: 22 },
    desktop: { edge: { left: 244, top: 22 } },
    onClick: 'onClickCleanUI',
    bind: 'cleanUIBtn',
  }),
  // Drawn above `hint_bg`, which is where this panel opens.
  { name: 'buffs', prefab: buffPanel, edge: { left: 158, top: 212 } },
]);
