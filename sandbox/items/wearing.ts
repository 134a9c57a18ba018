import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { traitNews } from '../character/growth-news';
import { ability } from '../play/ability';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import { measure } from '../world/person';
import type { Realm } from '../world/realm';
import { takeOut } from './belongings';
import { reasonFor, tryOn } from './fitting';
import { needRoom, ownItem, returned } from './handing';

/** Shows a new look to everyone, the player included. */
export function showDress(realm: Realm, character: Character) {
  character.updateLook();
  realm.tellAll(character, character.changedLook());
}

function applyEquipment(realm: Realm, character: Character) {
  measure(character);
  showDress(realm, character);
  character.send(ability(character), traitNews(character));
  realm.tellAll(character, character.health());
}

export const wearingAnswers: Requests = {
  TAKEONITEM: {
    grant: ({ realm, character, message: { record, param: wantedSlot } }) => {
      const { items } = character;
      // A title comes from a list of its own, and stays in it.
      const title = items.titles.find(({ id }) => id === record);
      const item = title ?? ownItem(character, record);
      const fit = tryOn(character, item, wantedSlot);
      if ('why' in fit) return refuse();
      const { slot } = fit;
      const former = title ? undefined : items.worn[slot];
      takeOut(items.bag, record);
      items.worn[slot] = item;
      if (former) items.bag.push(former);
      character.send(tell('TAKEON_OK', { record }));
      if (former) character.send(returned(former));
      applyEquipment(realm, character);
    },
    refusal: ({ character, message: { record, param: wantedSlot } }) => {
      const item = character.items.bag.find(({ id }) => id === record);
      return [tell('TAKEON_FAIL', { record }), ...reasonFor(character, item, wantedSlot)];
    },
  },

  TAKEOFFITEM: {
    grant: ({ realm, character, message: { record, param: slot } }) => {
      const { items, dead } = character;
      const item = items.worn[slot];
      if (item?.id !== record || dead) refuse();
      const isTitle = slot === U_Type.ICON;
      if (!isTitle) needRoom(character);
      delete items.worn[slot];
      // In this message slots count from 1.
      character.send(tell('TAKEOFF_OK', { record, param: slot + 1 }));
      if (!isTitle) {
        items.bag.push(item);
        character.send(returned(item));
      }
      if (slot === U_Type.HORSE) character.riding = false;
      applyEquipment(realm, character);
    },
    refusal: ({ message: { record } }) => tell('TAKEOFF_FAIL', { record }),
  },
};
