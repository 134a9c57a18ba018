import type { MainSceneSlot, SceneSlot } from './slots';

/** Where the main objects find each other. No login resets these fields: they are emptied when the objects go. */
export const sceneLasting = () => ({
  /** The running scene: the login or the game screen. */
  CurScene: null as SceneSlot | null,
  /** The window manager of the game screen. */
  MainScene: null as MainSceneSlot | null,
  /** Id of the own actor, 0 outside the world. */
  playerID: 0,
});
