import { SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import type { Cell, GameMap } from '../data/maps';
import { GroundItem } from './ground-item';
import type { Item } from './items';
import type { Realm } from './realm';

const LIES_FOR = 60_000;

/** Lays an item down near a cell; it vanishes when nobody takes it. */
export function drop(realm: Realm, map: GameMap, near: Cell, item: Item, gold = 0) {
  const lies = [...realm.items.values()];
  const cell = realm.freeNear(map, near, 1, ({ x, y }) =>
    lies.every((other) => other.map !== map || other.x !== x || other.y !== y),
  );
  const dropped = new GroundItem(map, cell, item, gold);
  realm.items.set(dropped.id, dropped);
  for (const watcher of realm.characters) realm.lookAt(watcher, dropped);
  realm.after(LIES_FOR, () => takeAway(realm, dropped));
}

/** Takes an item from the ground and tells who picked it up. */
export function takeAway(realm: Realm, item: GroundItem, picker = 0) {
  if (!realm.items.delete(item.id)) return;
  for (const watcher of realm.characters) {
    if (watcher.seen.delete(item.id)) watcher.send(packet(SM.ITEMHIDE, { record: item.id, text: String(picker) }));
  }
}
