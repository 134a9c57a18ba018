import { noReply, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { WorldHandlers } from '../world/request';
import { payGold, requireAlive, requireItem, restoreItemMessages } from './bag';
import { bagSize, hasBagSpace, MAX_SLOTS, removeById, warehouseSize } from './inventory';
import { itemRecord } from './item';

/** The only kind of warehouse here, as a bit of the message. */
const WAREHOUSE_KIND = 1 << 30;
const TAKE_OUT_ACTIONS = [1, 2];
const STORE_ACTIONS = [3, 4];
const SLOT_PRICE = 5000;

/** Opens the warehouse. The player may use it until he leaves the world. */
export function openWarehouse(character: Character) {
  const { warehouse } = character.items;
  character.mayUseWarehouse = true;
  const body = { maxSlots: MAX_SLOTS.warehouse, items: warehouse.map(itemRecord) };
  character.send(serverPacket('STORAGEVIEW', { record: WAREHOUSE_KIND, tag: warehouseSize(character.items), body }));
}

export const storingAnswers: WorldHandlers = {
  /** Takes an item out of the warehouse, stores one there, or buys another slot. */
  STORAGEVIEW: {
    handle: ({ character, message: { record: itemId, param: action } }) => {
      const { items, mayUseWarehouse } = character;
      if (!mayUseWarehouse) refuse();
      requireAlive(character);
      if (TAKE_OUT_ACTIONS.includes(action)) {
        if (!hasBagSpace(items)) refuse();
        const item = removeById(items.warehouse, itemId) ?? refuse();
        items.bag.push(item);
        character.send(serverPacket('STORAGEVIEW', { record: itemId }));
      } else if (STORE_ACTIONS.includes(action)) {
        const item = requireItem(character, itemId);
        if (items.warehouse.length >= warehouseSize(items)) refuse();
        removeById(items.bag, itemId);
        items.warehouse.push(item);
      } else {
        if (warehouseSize(items) >= MAX_SLOTS.warehouse) refuse();
        payGold(character, SLOT_PRICE);
        items.extraWarehouse++;
        openWarehouse(character);
      }
    },
    /** The client has moved the item already: what it stored comes back, what it took out stays. */
    refusal: ({ character, message: { record: itemId, param: action } }) => {
      const refusedFields = { tag: 1, series: 1 };
      if (!STORE_ACTIONS.includes(action)) return serverPacket('STORAGEVIEW', refusedFields);
      return [
        serverPacket('STORAGEVIEW', { record: itemId, ...refusedFields }),
        ...restoreItemMessages(character, itemId),
      ];
    },
  },

  EXTENDLOCKEDBAGSLOT: {
    handle: ({ character }) => {
      const { items } = character;
      if (bagSize(items) >= MAX_SLOTS.bag) refuse();
      payGold(character, SLOT_PRICE);
      items.extraBag++;
      character.send(serverPacket('EXTENDBAGSLOT', { record: items.extraBag }));
    },
    refusal: noReply,
    explanation: () => systemMessage('现在不能开启更多的格子。'),
  },
};
