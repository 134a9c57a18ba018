import type { TClientItem } from '../defs/records/item';
import type { TClientMagic } from '../defs/records/magic';
import { boundLater } from '../engine/bind';
import type { Node } from '../engine/tree/node';

/** Functions that `items` needs from folders that it may not import. */
export const itemHost = boundLater('itemHost', {
  /** Nothing for a skill that is not known. */
  skillName: (_id: number): string | undefined => undefined,
  /** Pack and number of a skill's icon. */
  skillIcon: (_skill: TClientMagic): { id: number; kind: string } | null => null,
  /** Plays an animation of an item's description, as in the dialogs of NPCs. */
  playPicture(_element: string, _root: Node) {},
  /** Loads what a description shows, before it is read. */
  loadPictures(_description: string) {},
  /** Offers an item of the bag in the deal that is open; false when it stays. */
  offerInDeal: (_item: TClientItem): boolean => false,
  takeBackFromDeal: (_item: TClientItem): boolean => false,
  /** Asks the player at which price his stall is to sell an item. */
  askStallPrice(_item: TClientItem) {},
});
