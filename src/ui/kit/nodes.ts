import type { LabelSpec } from '../../engine/text/label';
import type { NodeSpec } from '../../engine/tree/layout';
import { colours, fontSizes, outline } from './look';

/** Shorthands for the most common nodes of a layout. Names keep their literal type. `x`, `y` is the node's middle. */

/** The type of `more` when a caller leaves it out. */
export type Nothing = Record<never, never>;

export const picture = <const N extends string, const M extends Partial<NodeSpec> = Nothing>(
  name: N,
  image: string,
  x = 0,
  y = 0,
  more?: M,
) => ({ name, image: `${image}.png`, at: [x, y] as const, ...(more as NoInfer<M>) });

/** A picture that can be pressed. */
export const button = <const N extends string, const M extends Partial<NodeSpec> = Nothing>(
  name: N,
  image: string,
  x = 0,
  y = 0,
  more?: M,
) => ({ ...picture(name, image, x, y), button: {}, ...(more as NoInfer<M>) });

export const text = <const N extends string, const M extends Partial<NodeSpec> = Nothing>(
  name: N,
  x: number,
  y: number,
  label: LabelSpec,
  more?: M,
) => ({
  name,
  at: [x, y] as const,
  label: { size: fontSizes.small, color: colours.text, outline, ...label },
  ...(more as NoInfer<M>),
});

export const group = <
  const N extends string,
  const C extends readonly NodeSpec[],
  const M extends Partial<NodeSpec> = Nothing,
>(
  name: N,
  children: C,
  more?: M,
) => ({ name, children, ...(more as NoInfer<M>) });
