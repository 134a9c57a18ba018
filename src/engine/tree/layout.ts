import { Button } from '../controls/button';
import { addControl, type Control, type ControlSpecs, controlKeys } from '../controls/controls';
import { type Row, VirtualList } from '../controls/virtual-list';
import { Sprite, type SpriteSpec } from '../pictures/sprite';
import type { Component } from './component';
import { EdgeConstraints, type EdgeSpec } from './edge-constraints';
import { Node } from './node';

export type Variant = 'desktop' | 'alternate';

/** Properties of a layout that name a method of its component. */
export type HandlerProperty = 'onClick' | 'onChange' | 'onRender' | 'onSelect' | 'onEnd' | 'onEnter';

/** Builds nodes of one kind. */
export interface NodeFactory {
  readonly path: string;
  instantiate(): Node;
}

/** A tree of nodes with the component that controls it. It can be built any number of times. */
export interface Prefab<C extends Component = Component, N extends string = string> extends NodeFactory {
  /** Name of the root node. */
  readonly name: N;
  readonly ComponentType: new () => C;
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
export const activeVariants = new Set<Variant>();

/** Keeps the exact names in the type, so that a window that lacks one of them does not compile. */
export const layout = <const L extends NodeSpec>(spec: L): L => spec;

/** Describes `count` nodes of a kind. Unlike `map`, it keeps the exact names in the type. */
export const repeat = <const T>(count: number, createItem: (index: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => createItem(index));

/** The method that a layout names. Throws if it is misspelt: otherwise a click would silently do nothing. */
function getMethod(owner: object, name: string) {
  const method: unknown = Reflect.get(owner, name);
  if (typeof method !== 'function') throw new Error(`${owner.constructor.name} has no method ${name}`);
  return (...values: unknown[]) => method.apply(owner, values);
}

const ignoreTouch = () => {};

/** The description as it applies now: `alternate` and `desktop` contain what differs in those versions of the game. */
function applyVariants(spec: NodeSpec): NodeSpec {
  let merged = spec;
  if (spec.alternate && activeVariants.has('alternate')) merged = { ...merged, ...spec.alternate };
  if (spec.desktop && activeVariants.has('desktop')) merged = { ...merged, ...spec.desktop };
  return merged;
}

/** Builds a row of a list. `owner` handles its events, but what is bound in it belongs to the row. */
function buildRow(spec: NodeSpec, owner: object): Row {
  const bindings: { node?: Node } = {};
  const node = buildLayout(spec, owner, { bindings });
  return spec.prefab ? node.ensureComponent(spec.prefab.ComponentType) : Object.assign(bindings, { node });
}

/** The first child of a list is the template of its rows. */
function setRowTemplate(list: VirtualList, { children = [], onRender }: NodeSpec, owner: object) {
  const [rowTemplate] = children;
  if (rowTemplate)
    list.setTemplateItem(() => buildRow(rowTemplate, owner), onRender ? getMethod(owner, onRender) : () => {});
}

/** Makes the callbacks of a control call the owner's methods that the layout names. */
function connectCallbacks(control: Control, node: Node, spec: NodeSpec, owner: object) {
  const callbackTo = (methodName: string) => {
    const method = getMethod(owner, methodName);
    return (...values: unknown[]) => method(...values, node);
  };
  // A control without such a callback ignores the property.
  if (spec.onChange && control.onChange !== undefined) control.onChange = callbackTo(spec.onChange);
  if (spec.onSelect && control.onSelect !== undefined) control.onSelect = callbackTo(spec.onSelect);
  if (spec.onEnd && control.onEnd !== undefined) control.onEnd = callbackTo(spec.onEnd);
  if (spec.onEnter && control.onEnter !== undefined) control.onEnter = callbackTo(spec.onEnter);
}

/**
 * Builds the nodes of a layout. `owner` handles their events. What has a `bind` becomes a property of `bindings`, or of
 * the owner. `root` is an existing node that becomes the uppermost one.
 */
export function buildLayout(
  baseSpec: NodeSpec,
  owner: object,
  { root, bindings = owner }: { root?: Node; bindings?: object } = {},
): Node {
  const spec = applyVariants(baseSpec);
  const node = root ?? spec.prefab?.instantiate() ?? new Node(spec.name);
  node.name = spec.name;
  if (spec.anchor) node.setAnchor(...spec.anchor);
  if (spec.size) node.setSize(...spec.size);
  if (spec.at) node.setPosition(...spec.at);
  if (spec.scale !== undefined) node.scale = spec.scale;
  if (spec.angle !== undefined) node.angle = spec.angle;
  if (spec.opacity !== undefined) node.opacity = spec.opacity;
  if (spec.layer !== undefined) node.layer = spec.layer;
  if (spec.passThrough) node.passThrough = true;
  if (spec.blocks) node.on('touch-start', ignoreTouch);
  if (spec.edge) node.addComponent(EdgeConstraints).setup(spec.edge);
  if (spec.image) node.addComponent(Sprite).setup(typeof spec.image === 'string' ? { image: spec.image } : spec.image);
  if (!spec.list) for (const child of spec.children ?? []) node.addChild(buildLayout(child, owner, { bindings }));

  let firstControl: object | null = null;
  for (const key of controlKeys) {
    const controlSpec = spec[key];
    if (!controlSpec) continue;
    const control = addControl(node, key, controlSpec);
    firstControl ??= control;
    if (control instanceof VirtualList) setRowTemplate(control, spec, owner);
    connectCallbacks(control, node, spec, owner);
  }
  if (spec.onClick) {
    const onClick = getMethod(owner, spec.onClick);
    node.ensureComponent(Button).onClick = () => onClick(node);
  }
  if (spec.bind) {
    const component = spec.prefab ? node.getComponent(spec.prefab.ComponentType) : firstControl;
    Reflect.set(bindings, spec.bind, component ?? node);
  }
  if (spec.hidden) node.active = false;
  return node;
}
