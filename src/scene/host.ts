import { asks } from '../engine/bind';
/** What the screen asks of those around it. The program binds it at start. */
export const sceneHost = asks('sceneHost', {
  /** The game can be shown. */
  loadingComplete() {},
  /** The player's abilities are told. Some hosts count levels. */
  abilityChanged(_level: number, _isNewLevel: boolean) {},
  /** Loads what role select shows, while the world is still covered. `done` follows in any case, and soon. */
  prepareRoles(done: () => void) {
    done();
  },
});
