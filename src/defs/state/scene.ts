import type { MainSceneSlot, SceneSlot } from './slots';

/** Where the main objects find each other. They outlive a login: whoever fills a slot also empties it. */
export const sceneLasting = () => ({
  CurScene: null as SceneSlot | null,
  MainScene: null as MainSceneSlot | null,
  /** Object id of the own character, 0 out of the world. */
  playerID: 0,
});
