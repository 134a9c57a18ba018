/**
 * Remembers until when each actor only waits for its next frame. Most actors do so most of the time, and examining all
 * of them in every tick costs more than drawing those that are due. The times are stored by index in `object_list`, so
 * that no field of an actor is read.
 */
class FrameRest<Actor> {
  private readonly actors: Actor[] = [];
  private readonly until: number[] = [];

  lasts(index: number, actor: Actor, now: number) {
    return this.actors[index] === actor && now < (this.until[index] ?? 0);
  }

  begin(index: number, actor: Actor, until: number) {
    this.actors[index] = actor;
    this.until[index] = until;
  }

  /** Ends the wait early, since something has happened to the actor. */
  end(actor: Actor) {
    for (let index = this.actors.indexOf(actor); index >= 0; index = this.actors.indexOf(actor, index + 1))
      this.until[index] = 0;
  }
}

export const frameRest = new FrameRest<object>();
