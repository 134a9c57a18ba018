import type { Cell, GameMap } from '../data/maps';
import type { Realm } from '../world/realm';
import { GroundItem } from './ground-item';
import type { Item } from './item';

const LIES_FOR = 60_000;

/** Lays an item, or gold, down near a cell; it vanishes when nobody takes it. */
export function drop(realm: Realm, map: GameMap, near: Cell, what: Item | number) {
  const lies = [...realm.things.values()];
  const cell = realm.freeNear(map, near, 1, ({ x, y }) =>
    lies.every((other) => other.map !== map || other.x !== x || other.y !== y),
  );
  const dropped = new GroundItem(typeof what === 'number' ? realm.newItemId() : what.id, map, cell, what);
  realm.lay(dropped);
  realm.after(LIES_FOR, () => realm.clear(dropped));
}
