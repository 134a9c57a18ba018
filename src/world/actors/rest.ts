/**
 * Who has nothing to do until when. Most actors wait for their next frame most of the time; looking at each of them in
 * every tick costs more than drawing those whose time has come. Kept by the place in the list of actors, so that no
 * actor is touched.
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

  /** Something has happened to the actor. */
  end(actor: Actor) {
    for (let place = this.who.indexOf(actor); place >= 0; place = this.who.indexOf(actor, place + 1))
      this.until[place] = 0;
  }
}

export const rest = new Rest<object>();
