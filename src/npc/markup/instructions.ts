import type { TClientItem } from '../../defs/records/item';

/** A numbered picture of a pack. */
export interface PackPicture {
  readonly pack: string;
  readonly frame: number;
}

/** Shows information about an item. `isDisplayOnly` marks one that the server has sent only to be shown on pages. */
export interface ItemTap {
  readonly kind: 'item';
  readonly item: TClientItem;
  readonly isDisplayOnly: boolean;
}

/** What a touch does. */
export type TapAction = ItemTap | { readonly kind: 'command' | 'hint' | 'tip'; readonly text: string };

interface PlacedElement {
  /** Position on the page, from its upper left corner, y down. */
  readonly x: number;
  readonly y: number;
  /** The position is that of the element's middle, not of its upper left corner. */
  readonly centred?: boolean;
  /** What a touch does, one after another. */
  readonly taps: readonly TapAction[];
}

export interface DrawText extends PlacedElement {
  readonly kind: 'text';
  readonly text: string;
  readonly size: number;
  readonly color: string;
  /** Colours that alternate. */
  readonly colourCycle?: readonly string[];
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
}

export interface DrawPicture extends PlacedElement {
  readonly kind: 'picture';
  readonly picture: PackPicture | null;
  /** Shown while it is pressed. */
  readonly pressed?: PackPicture;
}

export interface PlayAnimation extends PlacedElement {
  readonly kind: 'animation';
  readonly first: PackPicture;
  readonly count: number;
  /** Milliseconds per picture. */
  readonly time: number;
  /** How often the animation runs. 0 means that it never ends. */
  readonly plays: number;
}

export interface DrawItem extends PlacedElement {
  readonly kind: 'item';
  readonly picture: PackPicture;
  readonly count: string;
  /** The item lies on a background picture: in its middle, or at this position on it. */
  readonly ground?: 'middle' | { readonly x: number; readonly y: number };
}

/** A box into which the player puts an item for the NPC. */
export interface DrawBox extends PlacedElement {
  readonly kind: 'box';
  readonly box: number;
  readonly picture: PackPicture | null;
  /** Kinds of items that the box accepts: numbers separated by ",", or "*" for all. */
  readonly accepts: string;
  /** If undefined, a touch of the box does nothing. */
  readonly hint?: string;
}

export interface DrawQRCode extends PlacedElement {
  readonly kind: 'code';
  readonly link: string;
  readonly size: number;
}

/** A single step in drawing a page. */
export type Instruction =
  | (DrawText | DrawPicture | PlayAnimation | DrawItem | DrawBox | DrawQRCode)
  /** The page has boxes for items: a tap on an empty one opens the item picker. */
  | { readonly kind: 'boxes' }
  /** The kinds of items that the player may choose for the NPC afterwards. */
  | { readonly kind: 'offer'; readonly types: readonly string[] };
