import { BASE_BAG_SLOTS } from '../../../sandbox/items/inventory';
import { CM, SM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { Visitor } from './visitor';

/** A visitor who looks into his bag as the client would. */
export class Owner extends Visitor {
  requestBag(): TClientItem[] {
    this.ask(CM.QUERYBAGITEMS);
    return this.last(SM.BAGITEMS).body;
  }

  /** Puts a new item into the bag and returns it. */
  addItem(name: string, count = 1): TClientItem {
    this.world.carryOutOrders({ give: { account: this.player.account.name, items: { [name]: count } } });
    return this.last(SM.ADDITEM).body;
  }

  /** Empties the player's bag and that of his hero. */
  emptyBags() {
    const { items, companions } = this.player.role.parts ?? {};
    for (const list of [items?.bag, companions?.bag]) list?.splice(0);
  }

  /** Fills every free slot of the bag. */
  fillBag() {
    for (let room = BASE_BAG_SLOTS - this.requestBag().length; room > 0; room--) this.addItem('铁剑');
  }

  hasItem(id: number): boolean {
    return this.requestBag().some(({ MakeIndex }) => MakeIndex === id);
  }

  /** Moves the player beside the NPC of this name. Returns the NPC's id. */
  goToNpc(name: string): number {
    const { id, x, y } = this.findActor(name);
    this.world.carryOutOrders({ place: { map: 'town', x, y: y + 2 } });
    return id;
  }
}
