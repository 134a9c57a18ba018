import type { Cell, GameMap } from '../data/maps';
import type { Realm } from '../world/realm';
import { GroundItem } from './ground-item';
import type { Item } from './item';

const DESPAWN_MS = 60_000;

/** Lays an item, or an amount of gold, on the ground near a cell. It vanishes when nobody takes it. */
export function dropOnGround(realm: Realm, map: GameMap, nearCell: Cell, content: Item | number) {
  const groundThings = [...realm.groundObjects.values()];
  const cell = realm.findFreeCell(map, nearCell, 1, ({ x, y }) =>
    groundThings.every((other) => other.map !== map || other.x !== x || other.y !== y),
  );
  const groundItem = new GroundItem(typeof content === 'number' ? realm.newItemId() : content.id, map, cell, content);
  realm.addGroundObject(groundItem);
  realm.after(DESPAWN_MS, () => realm.removeGroundObject(groundItem));
}
