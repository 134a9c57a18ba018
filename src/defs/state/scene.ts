import type { MainSceneSlot, SceneSlot } from './slots';

/** The running scene and the own actor. No login resets these fields: they are emptied when the scene or actor goes. */
export const lastingSceneState = () => ({
  /** The running scene: the login or the game screen. */
  CurScene: null as SceneSlot | null,
  /** The window manager of the game screen. */
  MainScene: null as MainSceneSlot | null,
  /** Id of the own actor, 0 outside the world. */
  playerID: 0,
});
