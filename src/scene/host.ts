import { boundLater } from '../engine/bind';
/** Functions that the game screen needs from the program around it, which binds them at its start. */
export const sceneHost = boundLater('sceneHost', {
  /** The game can be shown. */
  loadingComplete() {},
  /** Called when the server has sent the player's abilities. Some host applications count levels. */
  abilityChanged(_level: number, _isNewLevel: boolean) {},
  /** Loads what role select shows, while the world is still covered. `done` follows in any case, and soon. */
  prepareRoles(done: () => void) {
    done();
  },
});
