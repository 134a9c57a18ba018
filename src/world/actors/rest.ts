/**
 * Remembers until when each actor only waits for its next frame. Most actors do so most of the time, and examining all
 * of them in every tick costs more than drawing those that are due. The times are stored by index in `object_list`, so
 * that no field of an actor is read.
 */
class Rest<Actor> {
  private readonly who: Actor[] = [];
  private readonly until: number[] = [];

  lasts(place: number, actor: Actor, now: number) {
    return this.who[place] === actor && now < (this.until[place] ?? 0);
  }

  begin(place: number, actor: Actor, until: number) {
    this.who[place] = actor;
    this.until[place] = until;
  }

  /** Ends the wait early, since something has happened to the actor. */
  end(actor: Actor) {
    for (let place = this.who.indexOf(actor); place >= 0; place = this.who.indexOf(actor, place + 1))
      this.until[place] = 0;
  }
}

export const rest = new Rest<object>();
