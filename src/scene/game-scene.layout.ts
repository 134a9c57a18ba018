import { DESIGN_WIDTH } from '../engine/device/screen';
import { layout } from '../engine/tree/layout';
import { gameLog } from './hud/game-log';
import { hud } from './hud/hud';

const fullScreen = { left: 0, right: 0, top: 0, bottom: 0 };
/** Panels and windows find their places on a screen as wide as the design; on a narrower one they are drawn smaller. */
const scaledFullScreen = { ...fullScreen, minParentWidth: DESIGN_WIDTH };

/** The screen of the world: the map below, the player's panels over it, the windows over them. */
export const gameSceneLayout = layout({
  name: 'Canvas',
  size: [1136, 600],
  children: [
    // A small map leaves the edges of the screen empty. Taps there count all the same.
    { name: 'beyondMap', edge: fullScreen, bind: 'beyondMap' },
    { name: 'MapLayer', bind: 'maplayer' },
    // Two places that follow the own actor, in pixels of the map on screen.
    { name: 'Camera_Map', bind: 'mapCamera' },
    { name: 'Camera_MiniMap', bind: 'miniMapCamera' },
    {
      name: 'dangerMask',
      edge: fullScreen,
      image: { image: 'public/img_mask.png', fixedSize: true, tint: 0xff2010 },
      hidden: true,
    },
    { name: 'UIMain', prefab: hud, edge: scaledFullScreen, bind: 'hud' },
    {
      name: 'UIBox',
      edge: scaledFullScreen,
      bind: 'UIBox',
      children: [{ name: 'dragLayer', edge: fullScreen, passThrough: true, bind: 'dragLayer' }],
    },
    {
      name: 'disconnection',
      edge: fullScreen,
      image: { image: 'public/img_mask.png', fixedSize: true },
      blocks: true,
      hidden: true,
      bind: 'disconnection',
    },
    // Above the player's name and health.
    { name: 'lay_GameLog', prefab: gameLog, at: [0, 100] },
    {
      name: 'profession',
      edge: fullScreen,
      blocks: true,
      hidden: true,
      bind: 'profession',
      children: [{ name: 'Sprite', image: { image: '' } }],
    },
    {
      name: 'mask',
      edge: fullScreen,
      blocks: true,
      bind: 'mask',
      children: [{ name: 'Sprite', image: { image: '' } }],
    },
  ],
});
