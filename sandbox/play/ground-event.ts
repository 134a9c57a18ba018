import type { Cell, GameMap } from '../data/maps';
import { tell } from '../tell';
import type { Fighter } from '../world/fighter';
import type { Realm } from '../world/realm';
import type { Thing } from '../world/thing';

/** Numbers by which the client knows the kinds of effects. */
export const EVENT = { bonds: 4, fire: 5 } as const;

const PAUSE = 2000;

interface Nature {
  by: Fighter;
  kind: number;
  /** In milliseconds. */
  lasts: number;
  /** Called every `PAUSE` milliseconds. */
  burns?: () => void;
}

/** Something that a spell leaves on a cell for a while. */
class GroundEvent implements Thing {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  private until = 0;

  constructor(
    private readonly realm: Realm,
    readonly map: GameMap,
    { x, y }: Cell,
    private nature: Nature,
  ) {
    this.id = realm.newId();
    this.x = x;
    this.y = y;
    this.renew(nature);
  }

  /** Whether this is the same effect, on the same cell and by the same caster. */
  isLike(map: GameMap, { x, y }: Cell, { by, kind }: Nature) {
    return this.map === map && this.x === x && this.y === y && this.nature.by === by && this.nature.kind === kind;
  }

  renew(nature: Nature) {
    this.nature = nature;
    this.until = this.realm.now + nature.lasts;
  }

  burn() {
    const { realm } = this;
    realm.after(PAUSE, () => {
      const { by, burns } = this.nature;
      if (realm.now >= this.until || !realm.actors.has(by.id)) {
        realm.clear(this);
        return;
      }
      burns?.();
      this.burn();
    });
  }

  shown() {
    return tell('SHOWEVENT', { record: this.id, param: this.x, tag: this.y, series: this.nature.kind });
  }

  hidden() {
    return tell('HIDEEVENT', { record: this.id, param: this.x, tag: this.y });
  }
}

/** Leaves an effect on a cell until its time is over or its caster leaves the world. A second one only prolongs it. */
export function leaveOn(realm: Realm, map: GameMap, cell: Cell, nature: Nature) {
  const former = [...realm.things.values()].find(
    (one): one is GroundEvent => one instanceof GroundEvent && one.isLike(map, cell, nature),
  );
  if (former) return former.renew(nature);
  const event = new GroundEvent(realm, map, cell, nature);
  realm.lay(event);
  event.burn();
}
