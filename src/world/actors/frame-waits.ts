/**
 * Remembers until when each actor only waits for its next frame. Most actors do so most of the time, and examining all
 * of them in every tick costs more than drawing those that are due. The times are stored by index in `object_list`, so
 * that no field of an actor is read.
 */
class FrameWaits {
  private readonly actors: object[] = [];
  private readonly waitsUntil: number[] = [];

  isWaiting(index: number, actor: object, now: number) {
    return this.actors[index] === actor && now < (this.waitsUntil[index] ?? 0);
  }

  /** The actor at this index of `object_list` only waits for its next frame: the heartbeat skips it until then. */
  skipUntil(index: number, actor: object, until: number) {
    this.actors[index] = actor;
    this.waitsUntil[index] = until;
  }

  /**
   * Called when something happens to an actor: the heartbeat no longer waits for the end of his frame. He may have
   * several entries, because the list of actors is sorted again and again.
   */
  checkInNextTick(actor: object) {
    for (let index = this.actors.indexOf(actor); index >= 0; index = this.actors.indexOf(actor, index + 1))
      this.waitsUntil[index] = 0;
  }
}

export const frameWaits = new FrameWaits();
