import type { LabelSpec } from '../../engine/text/label';
import type { NodeSpec } from '../../engine/tree/layout';
import { colours, fontSizes, textOutline } from './theme';

/**
 * Shorthands for the most common nodes of a layout. `x`, `y` is the node's middle. The type parameters keep the names of
 * nodes and methods as literal types, so that TypeScript can compare them with the component.
 */

/** Any other properties of a node. As the last argument they are added to the node, and replace those it has. */
export type NodeProps = Partial<NodeSpec>;
/** The type of `props` when a caller leaves it out. */
export type NoProps = Record<never, never>;

/** A node that shows the picture at the path `image`, which is given without ".png". */
export const picture = <const Name extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  image: string,
  x = 0,
  y = 0,
  props?: Props,
) => ({ name, image: `${image}.png`, at: [x, y] as const, ...(props as NoInfer<Props>) });

/** A picture that can be pressed. */
export const imageButton = <const Name extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  image: string,
  x = 0,
  y = 0,
  props?: Props,
) => ({ ...picture(name, image, x, y), button: {}, ...(props as NoInfer<Props>) });

/** A node that shows a text. */
export const text = <const Name extends string, const Props extends NodeProps = NoProps>(
  name: Name,
  x: number,
  y: number,
  label: LabelSpec,
  props?: Props,
) => ({
  name,
  at: [x, y] as const,
  label: { size: fontSizes.small, color: colours.text, outline: textOutline, ...label },
  ...(props as NoInfer<Props>),
});

/** A node that only holds other nodes, such as all that are hidden together. */
export const group = <
  const Name extends string,
  const Children extends readonly NodeSpec[],
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  children: Children,
  props?: Props,
) => ({ name, children, ...(props as NoInfer<Props>) });
