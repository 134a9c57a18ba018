import type { TClientItem } from '../defs/records/item';
import type { TClientMagic } from '../defs/records/magic';
import { asks } from '../engine/bind';
import type { Node } from '../engine/tree/node';

/** What items ask of folders that they may not import. */
export const itemHost = asks('itemHost', {
  /** Nothing for a skill that is not known. */
  skillName: (_id: number): string | undefined => undefined,
  /** Pack and number of a skill's icon. */
  skillIcon: (_skill: TClientMagic): { id: number; kind: string } | null => null,
  /** Plays a picture that a description names, in the way of the NPCs' dialogs. */
  playPicture(_element: string, _root: Node) {},
  /** Loads what a description shows, before it is read. */
  loadPictures(_description: string) {},
  /** Offers an item of the bag in the deal that is open; false when it stays. */
  offerInDeal: (_item: TClientItem): boolean => false,
  takeBackFromDeal: (_item: TClientItem): boolean => false,
  /** Asks for the price of an item that goes onto the own stall. */
  askStallPrice(_item: TClientItem) {},
});
