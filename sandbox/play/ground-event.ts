import type { Cell, GameMap } from '../data/maps';
import { serverPacket } from '../server-packet';
import type { Fighter } from '../world/fighter';
import type { GroundObject } from '../world/ground-object';
import type { Realm } from '../world/realm';

/** Numbers by which the client knows the kinds of effects. */
export const GROUND_EVENT = { bonds: 4, fire: 5 } as const;

const DAMAGE_INTERVAL_MS = 2000;

interface GroundEventOptions {
  caster: Fighter;
  kind: number;
  durationMs: number;
  /** Called every `DAMAGE_INTERVAL_MS`. */
  dealDamage?: () => void;
}

/** Something that a spell leaves on a cell for a while. */
class GroundEvent implements GroundObject {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  private endsAt = 0;

  constructor(
    private readonly realm: Realm,
    readonly map: GameMap,
    { x, y }: Cell,
    /** What the effect is, who has cast it, and what it does to somebody on the cell. */
    private options: GroundEventOptions,
  ) {
    this.id = realm.newId();
    this.x = x;
    this.y = y;
    this.prolong(options);
  }

  /** Whether this is the same effect, on the same cell and by the same caster. */
  isSameEffect(map: GameMap, { x, y }: Cell, { caster, kind }: GroundEventOptions) {
    return (
      this.map === map && this.x === x && this.y === y && this.options.caster === caster && this.options.kind === kind
    );
  }

  /** Called when the spell hits the cell once more: the effect lasts longer, with the strength of the new spell. */
  prolong(options: GroundEventOptions) {
    this.options = options;
    this.endsAt = this.realm.now + options.durationMs;
  }

  /** Deals the damage again and again. Also removes the effect when its time is over or its caster has left the world. */
  scheduleDamage() {
    const { realm } = this;
    realm.after(DAMAGE_INTERVAL_MS, () => {
      const { caster, dealDamage } = this.options;
      if (realm.now >= this.endsAt || !realm.actors.has(caster.id)) {
        realm.removeGroundObject(this);
        return;
      }
      dealDamage?.();
      this.scheduleDamage();
    });
  }

  showMessage() {
    return serverPacket('SHOWEVENT', { record: this.id, param: this.x, tag: this.y, series: this.options.kind });
  }

  hideMessage() {
    return serverPacket('HIDEEVENT', { record: this.id, param: this.x, tag: this.y });
  }
}

/** Leaves an effect on a cell until its time is over or its caster leaves the world. A second one only prolongs it. */
export function addGroundEvent(realm: Realm, map: GameMap, cell: Cell, options: GroundEventOptions) {
  const existing = [...realm.groundObjects.values()].find(
    (object): object is GroundEvent => object instanceof GroundEvent && object.isSameEffect(map, cell, options),
  );
  if (existing) return existing.prolong(options);
  const event = new GroundEvent(realm, map, cell, options);
  realm.addGroundObject(event);
  event.scheduleDamage();
}
