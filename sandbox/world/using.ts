import { CM, SM } from '../../src/defs/ids';
import { TClientItem } from '../../src/defs/records/item';
import { packet } from '../../src/net/message';
import { town } from '../data/maps';
import type { Character } from './character';
import { drop, takeAway } from './ground';
import type { GroundItem } from './ground-item';
import { type Item, itemRecord, newItem } from './items';
import { POTION, SCROLL, SCROLLS } from './items.data';
import { bring, scatter } from './places';
import type { Realm } from './realm';
import type { WorldAnswers } from './world-answers';

const BAG_SIZE = 46;

export const added = (item: Item) => packet(SM.ADDITEM, { bytes: TClientItem.write(itemRecord(item)) });

const goldChanged = ({ gold }: Character) => packet(SM.GOLDCHANGED, { record: gold });

/** Takes an item out of the bag. */
export function takeOut({ bag }: Character, id: number): Item | undefined {
  const at = bag.findIndex((item) => item.id === id);
  return at < 0 ? undefined : bag.splice(at, 1)[0];
}

function use(realm: Realm, character: Character, { kind }: Item) {
  if (kind.mode === POTION) {
    character.hp = Math.min(character.maxHp, character.hp + (kind.AC ?? 0));
    character.mp = Math.min(character.maxMp, character.mp + (kind.MAC ?? 0));
    realm.tellAll(character, character.health());
  }
  if (kind.mode !== SCROLL) return;
  if (kind.shape === SCROLLS.town) bring(realm, character, town, realm.freeNear(town, town.start, 3));
  else scatter(realm, character);
}

function pickUp(realm: Realm, character: Character, found: GroundItem) {
  if (found.gold) {
    character.gold += found.gold;
    character.send(goldChanged(character));
  } else {
    if (character.bag.length >= BAG_SIZE) return;
    character.bag.push(found.item);
    character.send(added(found.item));
  }
  takeAway(realm, found, character.id);
}

export const usingAnswers: WorldAnswers = {
  [CM.PICKUP]: (realm, character, { param: x, tag: y }, refused) => {
    const found = [...realm.items.values()].find((item) => item.map === character.map && item.x === x && item.y === y);
    const stands = character.x === x && character.y === y;
    if (found && stands && !refused && !character.dead) pickUp(realm, character, found);
  },

  [CM.EAT]: (realm, character, { record }, refused) => {
    const item = refused || character.dead ? undefined : takeOut(character, record);
    character.send(packet(item ? SM.EAT_OK : SM.EAT_FAIL, { record }));
    if (item) use(realm, character, item);
  },

  [CM.DROPITEM]: (realm, character, { record }, refused) => {
    const item = refused ? undefined : takeOut(character, record);
    character.send(packet(item ? SM.DROPITEM_SUCCESS : SM.DROPITEM_FAIL, { record }));
    if (item) drop(realm, character.map, character, item);
  },

  [CM.DROPGOLD]: (realm, character, { record: amount }, refused) => {
    if (refused || amount <= 0 || amount > character.gold) return;
    character.gold -= amount;
    character.send(goldChanged(character));
    drop(realm, character.map, character, newItem(realm.newId(), '金币'), amount);
  },
};
