import type { TClientItem } from '../../defs/records/item';

/** A numbered picture of a pack. */
export interface PackPicture {
  readonly pack: string;
  readonly frame: number;
}

/** Tells about an item; `isShown` for one that the server sent for such pages. */
export interface ItemTap {
  readonly kind: 'item';
  readonly item: TClientItem;
  readonly isShown: boolean;
}

/** What a touch does. */
export type Tap = ItemTap | { readonly kind: 'command' | 'hint' | 'tip'; readonly text: string };

interface Placed {
  /** On the page: from its upper left corner, y down. */
  readonly x: number;
  readonly y: number;
  /** What stands there is the middle, not the upper left corner. */
  readonly centred?: boolean;
  /** What a touch does, one after another. */
  readonly taps: readonly Tap[];
}

export interface DrawText extends Placed {
  readonly kind: 'text';
  readonly text: string;
  readonly size: number;
  readonly color: string;
  /** Colours that it takes in turn. */
  readonly cycle?: readonly string[];
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
}

export interface DrawPicture extends Placed {
  readonly kind: 'picture';
  readonly picture: PackPicture | null;
  /** Shown while it is pressed. */
  readonly pressed?: PackPicture;
}

export interface PlayPictures extends Placed {
  readonly kind: 'animation';
  readonly first: PackPicture;
  readonly count: number;
  /** Milliseconds of a picture. */
  readonly time: number;
  /** 0 for ever. */
  readonly plays: number;
}

export interface DrawItem extends Placed {
  readonly kind: 'item';
  readonly picture: PackPicture;
  readonly count: string;
  /** The item lies on a ground of its own: at a place of it, or in its middle. */
  readonly ground?: 'middle' | { readonly x: number; readonly y: number };
}

/** A place into which the player puts something for the NPC. */
export interface DrawBox extends Placed {
  readonly kind: 'box';
  readonly box: number;
  readonly picture: PackPicture | null;
  /** Kinds of items that it takes: numbers with a "," between, or "*". */
  readonly accepts: string;
  /** Without it a touch does nothing. */
  readonly hint?: string;
}

export interface DrawCode extends Placed {
  readonly kind: 'code';
  readonly link: string;
  readonly size: number;
}

/** A page in single steps. */
export type Instruction =
  | (DrawText | DrawPicture | PlayPictures | DrawItem | DrawBox | DrawCode)
  /** The page has boxes for items. */
  | { readonly kind: 'boxes' }
  /** What the player may pick for the NPC afterwards. */
  | { readonly kind: 'offer'; readonly types: readonly string[] };
