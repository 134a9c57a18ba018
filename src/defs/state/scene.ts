import type { MainSceneSlot, SceneSlot } from './slots';

/** Where the main objects find each other. No login resets these fields: they are emptied when the objects go. */
export const sceneLasting = () => ({
  CurScene: null as SceneSlot | null,
  MainScene: null as MainSceneSlot | null,
  /** Id of the own actor, 0 outside the world. */
  playerID: 0,
});
