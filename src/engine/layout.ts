import { Button } from './button';
import { addControl, type ControlSpecs, controlKeys } from './controls';
import { Edge, type EdgeSpec } from './edge';
import { Node } from './node';
import { Sprite, type SpriteSpec } from './sprite';

export type Variant = 'desktop' | 'alternate';

/** One node of a window or scene, as data. Names are what the code finds it by. */
export interface NodeSpec extends ControlSpecs {
  readonly name: string;
  /** Place in the parent, from its anchor, y up. */
  readonly at?: readonly [x: number, y: number];
  readonly size?: readonly [width: number, height: number];
  readonly anchor?: readonly [x: number, y: number];
  /** Keeps a distance to edges of the parent, whatever its size. */
  readonly edge?: EdgeSpec;
  readonly scale?: number;
  readonly angle?: number;
  readonly opacity?: number;
  readonly hidden?: boolean;
  readonly layer?: number;
  /** The picture behind the node: a path, or more about it. */
  readonly image?: string | SpriteSpec;
  /** Touches end here even when nothing hears them. */
  readonly blocks?: boolean;
  /** Touches also reach what lies below. */
  readonly passThrough?: boolean;
  /** Method of the window's component that a click calls with this node. */
  readonly onClick?: string;
  /** Method that hears a control's new value, and the node. */
  readonly onChange?: string;
  /** Property of the window's component that receives this node, or its control when it has one. */
  readonly bind?: string;
  readonly children?: readonly NodeSpec[];
  /** What differs on a desktop, or with the alternate set of pictures. */
  readonly desktop?: Partial<NodeSpec>;
  readonly alternate?: Partial<NodeSpec>;
}

/** Which variants hold from now on for everything that is built. */
export const variants = new Set<Variant>();

/** Keeps the exact names in the type, so that a window that lacks one of them does not compile. */
export const layout = <const L extends NodeSpec>(spec: L): L => spec;

/** `count` nodes of a kind. Unlike `map`, it keeps the names exact. */
export const repeat = <const T>(count: number, make: (index: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => make(index));

function call(target: object, method: string | undefined, ...values: unknown[]) {
  const run: unknown = method && Reflect.get(target, method);
  if (typeof run === 'function') run.apply(target, values);
}

const noTouch = () => {};

function resolve(spec: NodeSpec): NodeSpec {
  let all = spec;
  if (spec.alternate && variants.has('alternate')) all = { ...all, ...spec.alternate };
  if (spec.desktop && variants.has('desktop')) all = { ...all, ...spec.desktop };
  return all;
}

/** Builds the nodes of a layout; `owner` receives what is bound and hears the clicks. */
export function build(source: NodeSpec, target: object, node = new Node(source.name)): Node {
  const spec = resolve(source);
  if (spec.anchor) node.setAnchor(...spec.anchor);
  if (spec.size) node.setSize(...spec.size);
  if (spec.at) node.setPosition(...spec.at);
  if (spec.scale !== undefined) node.scale = spec.scale;
  if (spec.angle !== undefined) node.angle = spec.angle;
  if (spec.opacity !== undefined) node.opacity = spec.opacity;
  if (spec.layer !== undefined) node.layer = spec.layer;
  if (spec.passThrough) node.passThrough = true;
  if (spec.blocks) node.on('touch-start', noTouch);
  if (spec.edge) node.add(Edge).setup(spec.edge);
  if (spec.image) node.add(Sprite).setup(typeof spec.image === 'string' ? { image: spec.image } : spec.image);
  for (const child of spec.children ?? []) node.addChild(build(child, target));

  let control: object | null = null;
  for (const key of controlKeys) {
    const wish = spec[key];
    if (!wish) continue;
    const made = addControl(node, key, wish);
    if (key !== 'button') control ??= made;
    if (spec.onChange) made.changed = (value: unknown) => call(target, spec.onChange, value, node);
  }
  if (spec.onClick) node.need(Button).clicked = () => call(target, spec.onClick, node);
  if (spec.bind) Reflect.set(target, spec.bind, control ?? node);
  if (spec.hidden) node.active = false;
  return node;
}
