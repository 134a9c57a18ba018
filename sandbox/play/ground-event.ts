import type { Cell, GameMap } from '../data/maps';
import { tell } from '../tell';
import type { Realm } from '../world/realm';
import type { Thing } from '../world/thing';

/** What the client shows for each kind. */
export const EVENT = { bonds: 4, fire: 5 } as const;

/** Something that a spell leaves on a cell for a while. */
class GroundEvent implements Thing {
  readonly x: number;
  readonly y: number;

  constructor(
    readonly id: number,
    readonly map: GameMap,
    { x, y }: Cell,
    private readonly kind: number,
  ) {
    this.x = x;
    this.y = y;
  }

  shown() {
    return tell('SHOWEVENT', { record: this.id, param: this.x, tag: this.y, series: this.kind });
  }

  hidden() {
    return tell('HIDEEVENT', { record: this.id, param: this.x, tag: this.y });
  }
}

const PAUSE = 2000;

/** Lets it stay on a cell; `burns` is called now and then for as long as it does. */
export function leaveOn(
  realm: Realm,
  place: Cell & { map: GameMap },
  { kind, lasts, burns = () => {} }: { kind: number; lasts: number; burns?: () => void },
) {
  const event = new GroundEvent(realm.newId(), place.map, place, kind);
  realm.lay(event);
  for (let at = PAUSE; at < lasts; at += PAUSE) realm.after(at, burns);
  realm.after(lasts, () => realm.clear(event));
}
