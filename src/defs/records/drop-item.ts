/** An item that lies on the map. */
export interface TDropItem {
  id: number;
  x: number;
  y: number;
  Looks: number;
  /** Palette index of the name. */
  Color: number;
  Name: string;
  FlashTime: number;
  show: boolean;
  /** −1 for none. */
  DropEffectFileIndex: number;
  DropEffectStartOffSet: number;
  DropEffectImageCount: number;
  DropEffectOffsetX: number;
  DropEffectOffsetY: number;
  DropEffectFrameTime: number;
  /** False: the effect is drawn with additive blending. */
  DropEffectNormalDraw: boolean;
}

/** An item on the ground. What the server hasn't told about it has these values. */
export const createDropItem = (known: Partial<TDropItem>): TDropItem => ({
  id: 0,
  x: 0,
  y: 0,
  Looks: 0,
  Color: 255,
  Name: '',
  FlashTime: 0,
  show: true,
  DropEffectFileIndex: -1,
  DropEffectStartOffSet: 0,
  DropEffectImageCount: 0,
  DropEffectOffsetX: 0,
  DropEffectOffsetY: 0,
  DropEffectFrameTime: 0,
  DropEffectNormalDraw: true,
  ...known,
});
