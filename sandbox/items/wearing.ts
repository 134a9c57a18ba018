import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { traitsMessage } from '../character/growth-messages';
import { abilityMessage } from '../play/ability';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import { applyStats } from '../world/equipped-fighter';
import type { Realm } from '../world/realm';
import type { WorldHandlers } from '../world/request';
import { itemReturnedMessage, requireBagSpace, requireItem } from './bag';
import { checkWearable, explainNotWearable } from './fitting';
import { removeById } from './inventory';

/** Shows a new look to everyone, the player included. */
export function broadcastLook(realm: Realm, character: Character) {
  character.updateLook();
  realm.broadcast(character, character.lookChangedMessage());
}

/** Called when a player has put something on or taken it off. */
function refreshEquipment(realm: Realm, character: Character) {
  applyStats(character);
  broadcastLook(realm, character);
  character.send(abilityMessage(character), traitsMessage(character));
  realm.broadcast(character, character.healthMessage());
}

export const wearingAnswers: WorldHandlers = {
  TAKEONITEM: {
    handle: ({ realm, character, message: { record: itemId, param: wantedSlot } }) => {
      const { items } = character;
      // A title comes from a list of its own, and stays in it.
      const title = items.titles.find(({ id }) => id === itemId);
      const item = title ?? requireItem(character, itemId);
      const result = checkWearable(character, item, wantedSlot);
      if ('why' in result) return refuse();
      const { slot } = result;
      const previousItem = title ? undefined : items.worn[slot];
      removeById(items.bag, itemId);
      items.worn[slot] = item;
      if (previousItem) items.bag.push(previousItem);
      character.send(serverPacket('TAKEON_OK', { record: itemId }));
      if (previousItem) character.send(itemReturnedMessage(previousItem));
      refreshEquipment(realm, character);
    },
    refusal: ({ character, message: { record: itemId, param: wantedSlot } }) => {
      const item = character.items.bag.find(({ id }) => id === itemId);
      return [serverPacket('TAKEON_FAIL', { record: itemId }), ...explainNotWearable(character, item, wantedSlot)];
    },
  },

  TAKEOFFITEM: {
    handle: ({ realm, character, message: { record: itemId, param: slot } }) => {
      const { items, dead } = character;
      const item = items.worn[slot];
      if (item?.id !== itemId || dead) refuse();
      const isTitle = slot === U_Type.ICON;
      if (!isTitle) requireBagSpace(character);
      delete items.worn[slot];
      // In this message slots count from 1.
      character.send(serverPacket('TAKEOFF_OK', { record: itemId, param: slot + 1 }));
      if (!isTitle) {
        items.bag.push(item);
        character.send(itemReturnedMessage(item));
      }
      if (slot === U_Type.HORSE) character.isRiding = false;
      refreshEquipment(realm, character);
    },
    refusal: ({ message: { record: itemId } }) => serverPacket('TAKEOFF_FAIL', { record: itemId }),
  },
};
