import { Button } from '../controls/button';
import { addControl, type ControlSpecs, controlKeys } from '../controls/controls';
import { type Row, VirtualList } from '../controls/virtual-list';
import { Sprite, type SpriteSpec } from '../pictures/sprite';
import type { Component } from './component';
import { Edge, type EdgeSpec } from './edge';
import { Node } from './node';

export type Variant = 'desktop' | 'alternate';

/** Properties of a layout that name a method of its component. */
export type Hook = 'onClick' | 'onChange' | 'onRender' | 'onSelect' | 'onEnd' | 'onEnter';

/** Builds nodes of one kind. */
export interface NodeSource {
  readonly path: string;
  make(): Node;
}

/** A tree of nodes with the component that controls it. It can be built any number of times. */
export interface Prefab<C extends Component = Component, N extends string = string> extends NodeSource {
  /** Name of the root node. */
  readonly name: N;
  readonly Main: new () => C;
}

/** One node of a window or scene, as data. The code finds the node by its name. */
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
  /** The picture behind the node: its path, or its path with further settings. */
  readonly image?: string | SpriteSpec;
  /** Touches stop at this node even if nothing listens for them. */
  readonly blocks?: boolean;
  /** Touches also reach what lies below. */
  readonly passThrough?: boolean;
  /** Method of the window's component that a click calls with this node. */
  readonly onClick?: string;
  /** Method that is called with a control's new value and the node. */
  readonly onChange?: string;
  /**
   * Methods of a list: `onRender` fills a row, `onSelect` is called when a row is tapped. Both receive the row, with
   * the type `RowOf`, and its index.
   */
  readonly onRender?: string;
  readonly onSelect?: string;
  /** Methods of an edit box: `onEnd` is called when typing is over, `onEnter` when Enter is pressed. */
  readonly onEnd?: string;
  readonly onEnter?: string;
  /** Builds the node, and its own component handles its events. The other properties here are applied to it. */
  readonly prefab?: Prefab;
  /** Property of the window's component that receives this node, its control or its prefab's component. */
  readonly bind?: string;
  /** The first child of a list is the template of its rows; what is bound there belongs to the row. */
  readonly children?: readonly NodeSpec[];
  /** What differs on a desktop, or with the alternate set of pictures. */
  readonly desktop?: Partial<NodeSpec>;
  readonly alternate?: Partial<NodeSpec>;
}

/** The variants that apply to everything that is built from now on. */
export const variants = new Set<Variant>();

/** Keeps the exact names in the type, so that a window that lacks one of them does not compile. */
export const layout = <const L extends NodeSpec>(spec: L): L => spec;

/** Describes `count` nodes of a kind. Unlike `map`, it keeps the exact names in the type. */
export const repeat = <const T>(count: number, make: (index: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => make(index));

/** The method that a layout names. Throws if it is misspelt: otherwise a click would silently do nothing. */
function methodOf(target: object, name: string) {
  const method: unknown = Reflect.get(target, name);
  if (typeof method !== 'function') throw new Error(`${target.constructor.name} has no method ${name}`);
  return (...values: unknown[]) => method.apply(target, values);
}

const noTouch = () => {};

/** Properties of a layout that name a method, each with the callback of the control that calls it. */
const callbacks = [
  ['onChange', 'changed'],
  ['onSelect', 'selected'],
  ['onEnd', 'ended'],
  ['onEnter', 'entered'],
] as const;

function withVariants(spec: NodeSpec): NodeSpec {
  let all = spec;
  if (spec.alternate && variants.has('alternate')) all = { ...all, ...spec.alternate };
  if (spec.desktop && variants.has('desktop')) all = { ...all, ...spec.desktop };
  return all;
}

/** Builds a row of a list. `target` handles its clicks, but what is bound in it belongs to the row. */
function buildRow(spec: NodeSpec, target: object): Row {
  const parts: { node?: Node } = {};
  const node = build(spec, target, { parts });
  return spec.prefab ? node.need(spec.prefab.Main) : Object.assign(parts, { node });
}

/** The first child of a list is the template of its rows. */
function setTemplate(list: VirtualList, { children = [], onRender }: NodeSpec, target: object) {
  const [row] = children;
  if (row) list.setTemplateItem(() => buildRow(row, target), onRender ? methodOf(target, onRender) : () => {});
}

/** Lets the callbacks of a control call the methods that the layout names. */
function connect(control: object, node: Node, spec: NodeSpec, target: object) {
  for (const [property, callback] of callbacks) {
    const name = spec[property];
    if (!name || !(callback in control)) continue;
    const method = methodOf(target, name);
    Reflect.set(control, callback, (...values: unknown[]) => method(...values, node));
  }
}

/** Builds the nodes of a layout. `target` handles their clicks and, without `parts`, receives what is bound. */
export function build(
  source: NodeSpec,
  target: object,
  { made, parts = target }: { made?: Node; parts?: object } = {},
): Node {
  const spec = withVariants(source);
  const node = made ?? spec.prefab?.make() ?? new Node(spec.name);
  node.name = spec.name;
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
  if (!spec.list) for (const child of spec.children ?? []) node.addChild(build(child, target, { parts }));

  let firstControl: object | null = null;
  for (const key of controlKeys) {
    const settings = spec[key];
    if (!settings) continue;
    const control = addControl(node, key, settings);
    firstControl ??= control;
    if (control instanceof VirtualList) setTemplate(control, spec, target);
    connect(control, node, spec, target);
  }
  if (spec.onClick) {
    const click = methodOf(target, spec.onClick);
    node.need(Button).clicked = () => click(node);
  }
  if (spec.bind) {
    const component = spec.prefab ? node.get(spec.prefab.Main) : firstControl;
    Reflect.set(parts, spec.bind, component ?? node);
  }
  if (spec.hidden) node.active = false;
  return node;
}
