import { layout } from '../engine/layout';
import { button, group } from '../ui/kit/nodes';
import { desktopHud } from './hud/desktop.layout';
import { attackModePanel, hints, miniMap, nearbyPanel, notices, panelNode, ping, roleHead } from './hud/shared.layout';
import { touchHud } from './hud/touch.layout';

const whole = { left: 0, right: 0, top: 0, bottom: 0 };

/** The screen of the world: the map below, the player's panels over it, the windows over them. */
export const gameSceneLayout = layout({
  name: 'Canvas',
  size: [1136, 600],
  children: [
    // A small map leaves the screen's rim empty; the player steers there all the same.
    { name: 'beyondMap', edge: whole, bind: 'beyondMap' },
    { name: 'MapLayer', bind: 'maplayer' },
    // Two places that follow the own actor, in pixels of the map on screen.
    { name: 'Camera_Map', bind: 'mapCamera' },
    { name: 'Camera_MiniMap', bind: 'miniMapCamera' },
    {
      name: 'dangerMask',
      edge: whole,
      image: { image: 'public/img_mask.png', fixed: true, tint: 0xff2010 },
      hidden: true,
    },
    {
      name: 'UIMain',
      edge: whole,
      bind: 'UIMain',
      children: [
        touchHud,
        desktopHud,
        panelNode,
        miniMap,
        roleHead,
        group('MainHeroItem', [], { anchor: [0, 1], edge: { left: 310, top: 4 } }),
        nearbyPanel,
        attackModePanel,
        notices,
        ...hints,
        ping,
        button('cleanUIBtn', 'GameScene/head_hide', 0, 0, { size: [32, 32], edge: { left: 240, top: 66 } }),
      ],
    },
    {
      name: 'lay_GameLog',
      at: [0, 60],
      size: [400, 0],
      arrange: { type: 'vertical', gap: 2, resize: true },
    },
    {
      name: 'UIBox',
      edge: whole,
      bind: 'UIBox',
      children: [{ name: 'dragLayer', edge: whole, passThrough: true, bind: 'dragLayer' }],
    },
    {
      name: 'disconnection',
      edge: whole,
      image: { image: 'public/img_mask.png', fixed: true },
      blocks: true,
      hidden: true,
      bind: 'disconnection',
    },
    {
      name: 'profession',
      edge: whole,
      blocks: true,
      hidden: true,
      bind: 'profession',
      children: [{ name: 'Sprite', image: { image: '' } }],
    },
    { name: 'mask', edge: whole, blocks: true, bind: 'mask', children: [{ name: 'Sprite', image: { image: '' } }] },
  ],
});
