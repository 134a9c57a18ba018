import { packs } from './packs';

/** Frames of the pack "itemglow": a gleam around an icon, and the light of a staff in its bearer's hand. */
export const itemGlows = { icon: { first: 0, count: 8 }, staff: { first: 10, count: 8 } } as const;

const PACK = packs.indexOf('itemglow');
const TIME = 90;

const { icon, staff } = itemGlows;
const onIcon = {
  EffectFileIndex: PACK,
  EffectStartOffSet: icon.first,
  EffectImageCount: icon.count,
  EffectFrameTime: TIME,
};
const onBody = (frames: { first: number; count: number }) => ({
  BodyEffectFileIndex: PACK,
  BodyEffectStartOffSet: frames.first,
  BodyEffectImageCount: frames.count,
  BodyEffectFrameTime: TIME,
});

/** Fields of items that gleam. */
export const gleaming = { jewel: { ...onIcon, ...onBody(icon) }, staff: { ...onIcon, ...onBody(staff) } };
