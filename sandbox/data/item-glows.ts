import { packs } from './packs';

/** Frames of the pack "itemglow": a gleam around an icon, and the light of a staff in its bearer's hand. */
export const itemGlows = { icon: { first: 0, count: 8 }, staff: { first: 10, count: 8 } } as const;

const GLOW_PACK_INDEX = packs.indexOf('itemglow');
const GLOW_FRAME_MS = 90;

const { icon, staff } = itemGlows;
const iconGlow = {
  EffectFileIndex: GLOW_PACK_INDEX,
  EffectStartOffSet: icon.first,
  EffectImageCount: icon.count,
  EffectFrameTime: GLOW_FRAME_MS,
};
/** Fields of an item that shines on the doll, the figure of its wearer in a window. */
const bodyGlow = (frames: { first: number; count: number }) => ({
  BodyEffectFileIndex: GLOW_PACK_INDEX,
  BodyEffectStartOffSet: frames.first,
  BodyEffectImageCount: frames.count,
  BodyEffectFrameTime: GLOW_FRAME_MS,
});

/** Fields of items that gleam. */
export const glowFields = { jewel: { ...iconGlow, ...bodyGlow(icon) }, staff: { ...iconGlow, ...bodyGlow(staff) } };
