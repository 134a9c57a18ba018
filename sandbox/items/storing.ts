import { refuse, silence } from '../answers';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import { bagSize, hasRoom, MOST_SLOTS, takeOut, warehouseSize } from './belongings';
import { givenBack, needLife, ownItem, pay } from './handing';
import { itemRecord } from './item';

/** The only kind of warehouse here, as a bit of the message. */
const KIND = 1 << 30;
const OUT = [1, 2];
const IN = [3, 4];
const PLACE_COSTS = 5000;

/** Opens the warehouse. The player may use it until he leaves the world. */
export function openWarehouse(character: Character) {
  const { warehouse } = character.items;
  character.mayUseWarehouse = true;
  const body = { most: MOST_SLOTS.warehouse, items: warehouse.map(itemRecord) };
  character.send(tell('STORAGEVIEW', { record: KIND, tag: warehouseSize(character.items), body }));
}

export const storingAnswers: Requests = {
  STORAGEVIEW: {
    grant: ({ character, message: { record, param: way } }) => {
      const { items, mayUseWarehouse } = character;
      if (!mayUseWarehouse) refuse();
      needLife(character);
      if (OUT.includes(way)) {
        if (!hasRoom(items)) refuse();
        const item = takeOut(items.warehouse, record) ?? refuse();
        items.bag.push(item);
        character.send(tell('STORAGEVIEW', { record }));
      } else if (IN.includes(way)) {
        const item = ownItem(character, record);
        if (items.warehouse.length >= warehouseSize(items)) refuse();
        takeOut(items.bag, record);
        items.warehouse.push(item);
      } else {
        if (warehouseSize(items) >= MOST_SLOTS.warehouse) refuse();
        pay(character, PLACE_COSTS);
        items.extraWarehouse++;
        openWarehouse(character);
      }
    },
    /** The client has moved the item already: what it stored comes back, what it took out stays. */
    refusal: ({ character, message: { record, param: way } }) => {
      const refused = { tag: 1, series: 1 };
      if (!IN.includes(way)) return tell('STORAGEVIEW', refused);
      return [tell('STORAGEVIEW', { record, ...refused }), ...givenBack(character, record)];
    },
  },

  EXTENDLOCKEDBAGSLOT: {
    grant: ({ character }) => {
      const { items } = character;
      if (bagSize(items) >= MOST_SLOTS.bag) refuse();
      pay(character, PLACE_COSTS);
      items.extraBag++;
      character.send(tell('EXTENDBAGSLOT', { record: items.extraBag }));
    },
    refusal: silence,
    excuse: () => notice('现在不能开启更多的格子。'),
  },
};
