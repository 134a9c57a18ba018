import { Container } from 'pixi.js';
import type { PointerEventMap, PointerEventType } from '../controls/pointer-event';
import { EventEmitter } from '../event-emitter';
import { setGrey } from '../pictures/grey';
import { createMotionState, interpolation } from '../time/interpolation';

/** The methods that a node calls on its components. `Component` implements them for all. */
export interface NodeComponent {
  attach(node: Node): void;
  load(): void;
  enable(): void;
  disable(): void;
  dispose(): void;
  notifyResized(): void;
  notifyParentResized(): void;
}

/** Something that moves with a node, its leader, without being its child. */
export interface Follower {
  placeRelativeTo(leader: Node): void;
}

export type Point = { x: number; y: number };

/**
 * Numbers also come from servers. `NaN` is ignored: it never equals itself, so each setting of it would be a change.
 */
const areFinite = (a: number, b = 0) => Number.isFinite(a) && Number.isFinite(b);

/** Turns a point anticlockwise around the origin. */
function rotate(x: number, y: number, degrees: number): Point {
  const radians = (degrees * Math.PI) / 180;
  if (!radians) return { x, y };
  return { x: x * Math.cos(radians) - y * Math.sin(radians), y: x * Math.sin(radians) + y * Math.cos(radians) };
}

let nextId = 1;
let activationCount = 0;
const destroyedNodes: Node[] = [];

/** Called at the end of each tick: runs `onDestroy` for the nodes that were destroyed during it, and frees them. */
export function disposeDestroyedNodes() {
  while (destroyedNodes.length) destroyedNodes.shift()?.dispose();
}

/**
 * A node in the tree of everything on the screen. Positions are y up from the parent's anchor, angles anticlockwise. In
 * `view`, which belongs to the drawing library, y points down.
 */
export class Node {
  readonly id = nextId++;
  /** Where the node was before it last moved. `interpolation` draws it between the two positions. */
  readonly motionState = createMotionState();
  readonly children: Node[] = [];
  parent: Node | null = null;
  /** False from the moment of `destroy`. */
  isValid = true;
  /** Counts the nodes that have become active in the running scene: the latest one has the highest number. */
  activationOrder = 0;
  /** Effects are marked with a bit of their own here. Drawing ignores it. */
  layer = 1;
  /** Values that other code attaches to a node, such as the index of a list row. */
  readonly userData = new Map<string, unknown>();
  /** A touch on this node also reaches what lies below it. */
  passThrough = false;
  /** Children are neither seen nor touched outside of this node's box. */
  clipsChildren = false;

  private readonly components: NodeComponent[] = [];
  /** `null` until something listens: most nodes are never touched. */
  private emitter: EventEmitter<PointerEventMap<Node>> | null = null;
  private _x = 0;
  private _y = 0;
  private _width = 0;
  private _height = 0;
  private _anchorX = 0.5;
  private _anchorY = 0.5;
  private _active = true;
  private _activeInHierarchy = false;
  private _grey = false;
  private leader: Node | null = null;
  private followers: Set<Follower> | null = null;
  /** Index of the first child's view in `view`. Below it lie the pictures of the node's own components. */
  private firstChildViewIndex = 0;

  constructor(
    public name = 'Node',
    readonly view = new Container(),
  ) {}

  /** Makes a node that is a single picture and shares its `view`, which draws faster. It cannot have children. */
  static createLeaf<C extends NodeComponent & { readonly view: Container }>(
    name: string,
    ComponentClass: new () => C,
  ): C {
    const component = new ComponentClass();
    const node = new Node(name, component.view);
    node.components.push(component);
    component.attach(node);
    return component;
  }

  /** The highest `activationOrder` so far. */
  static get lastActivationOrder() {
    return activationCount;
  }

  // ---- tree

  addChild(child: Node, index = this.children.length) {
    child.detachFromParent();
    const childIndex = Math.max(0, Math.min(index, this.children.length));
    this.children.splice(childIndex, 0, child);
    child.parent = this;
    this.view.addChildAt(child.view, this.firstChildViewIndex + childIndex);
    // It appears at its new place, and isn't seen on the way there.
    interpolation.stopGliding(child);
    child.notifyParentResized();
    child.updateActiveInHierarchy();
    return child;
  }

  removeFromParent() {
    if (!this.parent) return;
    this.detachFromParent();
    interpolation.stopGliding(this);
    this.updateActiveInHierarchy();
  }

  removeAllChildren() {
    for (const child of [...this.children]) child.destroy();
  }

  get siblingIndex() {
    return this.parent?.children.indexOf(this) ?? 0;
  }

  set siblingIndex(index: number) {
    const parent = this.parent;
    if (!parent) return;
    const { children } = parent;
    const oldIndex = children.indexOf(this);
    const newIndex = Math.min(index, children.length - 1);
    if (oldIndex === newIndex) return;
    children.splice(oldIndex, 1);
    children.splice(newIndex, 0, this);
    parent.view.setChildIndex(this.view, parent.firstChildViewIndex + newIndex);
  }

  /** Draws the node on top of its siblings. */
  bringToFront() {
    this.siblingIndex = Infinity;
  }

  /** The first child of that name. */
  child(name: string) {
    return this.children.find((child) => child.name === name) ?? null;
  }

  /** Finds a descendant by its path, such as "UIBox/BagWin". */
  find(path: string): Node | null {
    let node: Node | null = this;
    for (const name of path.split('/')) node = node?.child(name) ?? null;
    return node;
  }

  /** Whether `other` is this node or one of its ancestors. */
  isChildOf(other: Node) {
    for (let node: Node | null = this; node; node = node.parent) if (node === other) return true;
    return false;
  }

  /** Removes the node from the tree at once. `onDestroy` of its components runs at the end of the tick. */
  destroy() {
    if (!this.isValid) return;
    this.removeFromParent();
    this.markDestroyed();
    destroyedNodes.push(this);
  }

  /** Called by `disposeDestroyedNodes` only. */
  dispose() {
    this.isValid = false;
    for (const child of [...this.children]) child.dispose();
    for (const component of this.components.splice(0)) component.dispose();
    this.children.length = 0;
    this.follow(null);
    for (const follower of this.followers ?? []) if (follower instanceof Node) follower.follow(null);
    this.emitter = null;
    this.userData.clear();
    this.parent = null;
    interpolation.stopGliding(this);
    if (!this.view.destroyed) this.view.destroy({ children: true });
  }

  // ---- active state

  get active() {
    return this._active;
  }

  set active(value: boolean) {
    if (value === this._active) return;
    this._active = value;
    this.view.visible = value;
    this.updateActiveInHierarchy();
  }

  /** Whether the node is in the running scene, and it and all its ancestors are active. */
  get activeInHierarchy() {
    return this._activeInHierarchy;
  }

  /** The root has no parent that could make it active, so this is set directly. */
  set isRoot(value: boolean) {
    this._activeInHierarchy = value;
  }

  // ---- components

  addComponent<C extends NodeComponent>(ComponentClass: new () => C): C {
    const component = new ComponentClass();
    this.components.push(component);
    component.attach(this);
    if (this._activeInHierarchy) {
      component.load();
      component.enable();
    }
    return component;
  }

  getComponent<C>(ComponentClass: abstract new () => C): C | null {
    for (const component of this.components) if (component instanceof ComponentClass) return component;
    return null;
  }

  /** The component of that type. Adds one if there is none. */
  ensureComponent<C extends NodeComponent>(ComponentClass: new () => C): C {
    return this.getComponent(ComponentClass) ?? this.addComponent(ComponentClass);
  }

  /** The first node of that name anywhere below. */
  descendant(name: string): Node | null {
    for (const child of this.children) {
      const found = child.name === name ? child : child.descendant(name);
      if (found) return found;
    }
    return null;
  }

  /** All components of that type in this node and its descendants. */
  findComponents<C>(ComponentClass: abstract new () => C): C[] {
    const found: C[] = [];
    for (const component of this.components) if (component instanceof ComponentClass) found.push(component);
    for (const child of this.children) found.push(...child.findComponents(ComponentClass));
    return found;
  }

  removeComponent(component: NodeComponent) {
    const index = this.components.indexOf(component);
    if (index < 0) return;
    this.components.splice(index, 1);
    component.dispose();
  }

  /** Adds a component's own picture, below the node's children and above its earlier pictures. */
  addView(view: Container) {
    // A node from `createLeaf` is itself the picture, so there is nothing to add.
    if (view !== this.view) this.view.addChildAt(view, this.firstChildViewIndex++);
  }

  /** Removes a picture that `addView` has added. */
  removeView(view: Container) {
    if (view.parent !== this.view) return;
    this.view.removeChild(view);
    this.firstChildViewIndex -= 1;
  }

  // ---- position

  get x() {
    return this._x;
  }
  set x(value: number) {
    this.setPosition(value, this._y);
  }
  get y() {
    return this._y;
  }
  set y(value: number) {
    this.setPosition(this._x, value);
  }

  setPosition(x: number, y: number) {
    if ((x === this._x && y === this._y) || !areFinite(x, y)) return;
    // A hidden node needs no smooth movement. One with a leader, such as the weapon of an actor, moves with it
    // without being its child.
    const isInterpolated = !this.leader && this._activeInHierarchy && interpolation.recordMove(this, this._x, this._y);
    this._x = x;
    this._y = y;
    if (this.leader) this.placeRelativeTo(this.leader);
    else if (!isInterpolated) this.setViewPosition(x, y);
  }

  /**
   * Moves with `leader` as if it were its child, but keeps its place in the tree and so in the order of drawing. From
   * now on its position is relative to the leader. The parents of both have to lie on the same point.
   */
  follow(leader: Node | null) {
    if (leader === this.leader) return;
    this.leader?.removeFollower(this);
    this.leader = leader;
    if (!leader) return;
    leader.addFollower(this);
    this.placeRelativeTo(leader);
  }

  /** From now on `follower`, such as the name over an actor, moves with this node. */
  addFollower(follower: Follower) {
    this.followers ??= new Set();
    this.followers.add(follower);
  }

  removeFollower(follower: Follower) {
    this.followers?.delete(follower);
  }

  /** Moves only the picture. `interpolation` calls this between two ticks, when the node is drawn on its way. */
  setViewPosition(x: number, y: number) {
    this.view.position.set(x, -y);
    if (this.followers) for (const follower of this.followers) follower.placeRelativeTo(this);
  }

  /** Called when the node that this one follows has moved. */
  placeRelativeTo({ view }: Node) {
    this.view.position.set(view.x + this._x, view.y - this._y);
  }

  get angle() {
    return -this.view.angle;
  }
  set angle(value: number) {
    if (areFinite(value)) this.view.angle = -value;
  }

  get scaleX() {
    return this.view.scale.x;
  }
  set scaleX(value: number) {
    if (areFinite(value)) this.view.scale.x = value;
  }
  get scaleY() {
    return this.view.scale.y;
  }
  set scaleY(value: number) {
    if (areFinite(value)) this.view.scale.y = value;
  }
  get scale() {
    return this.view.scale.x;
  }
  set scale(value: number) {
    if (areFinite(value)) this.view.scale.set(value);
  }

  /** 0 to 255. */
  get opacity() {
    return this.view.alpha * 255;
  }
  set opacity(value: number) {
    if (areFinite(value)) this.view.alpha = Math.max(0, Math.min(1, value / 255));
  }

  /** Draws the node and its descendants without colour. */
  get grey() {
    return this._grey;
  }
  set grey(isGrey: boolean) {
    if (isGrey === this._grey) return;
    this._grey = isGrey;
    setGrey(this.view, isGrey);
  }

  /**
   * Gives everything below this node a drawing list of its own. It can then be moved as a whole at no cost, however
   * much it is, and changes in it don't affect the drawing lists of other nodes. This costs some draw calls.
   */
  set isRenderGroup(on: boolean) {
    this.view.isRenderGroup = on;
  }

  // ---- size

  get width() {
    return this._width;
  }
  set width(value: number) {
    this.setSize(value, this._height);
  }
  get height() {
    return this._height;
  }
  set height(value: number) {
    this.setSize(this._width, value);
  }

  setSize(width: number, height: number) {
    if ((width === this._width && height === this._height) || !areFinite(width, height)) return;
    this._width = width;
    this._height = height;
    this.notifyResized();
  }

  get anchorX() {
    return this._anchorX;
  }
  get anchorY() {
    return this._anchorY;
  }
  setAnchor(x: number, y: number) {
    if ((x === this._anchorX && y === this._anchorY) || !areFinite(x, y)) return;
    this._anchorX = x;
    this._anchorY = y;
    this.notifyResized();
  }

  /** Edges of the node's box, measured from its anchor. */
  get left() {
    return -this._width * this._anchorX;
  }
  get bottom() {
    return -this._height * this._anchorY;
  }
  get right() {
    return this._width * (1 - this._anchorX);
  }
  get top() {
    return this._height * (1 - this._anchorY);
  }

  // ---- coordinates; the world's origin is the lower left corner of the screen, in design units

  toWorld(point: Point = { x: 0, y: 0 }): Point {
    let { x, y } = point;
    for (let node: Node | null = this; node; node = node.parent) {
      const rotated = rotate(x * node.scaleX, y * node.scaleY, node.angle);
      x = node.xInParent + rotated.x;
      y = node.yInParent + rotated.y;
    }
    return { x, y };
  }

  /** Position in the parent, also for a node that follows a leader. */
  private get xInParent() {
    return this._x + (this.leader?._x ?? 0);
  }
  private get yInParent() {
    return this._y + (this.leader?._y ?? 0);
  }

  toLocal(world: Point): Point {
    return this.parentToLocal(this.parent ? this.parent.toLocal(world) : world);
  }

  /** Converts a point from the parent's coordinates to those of this node. */
  parentToLocal(point: Point): Point {
    const { x, y } = rotate(point.x - this.xInParent, point.y - this.yInParent, -this.angle);
    return { x: x / (this.scaleX || 1), y: y / (this.scaleY || 1) };
  }

  get worldPosition() {
    return this.toWorld();
  }
  set worldPosition(world: Point) {
    const local = this.parent ? this.parent.toLocal(world) : world;
    this.setPosition(local.x, local.y);
  }

  /** Whether a world point lies in the node's box, or not farther than `margin` outside. */
  contains(world: Point, margin = 0) {
    return this.containsLocal(this.toLocal(world), margin);
  }

  /** The same for a point in the node's own coordinates. */
  containsLocal({ x, y }: Point, margin = 0) {
    return x >= this.left - margin && x < this.right + margin && y >= this.bottom - margin && y < this.top + margin;
  }

  // ---- touch and mouse

  /** Returns a function that removes the handler. When the node is destroyed, its handlers are removed anyway. */
  on<K extends PointerEventType>(type: K, handler: (event: PointerEventMap<Node>[K]) => void): () => void {
    this.emitter ??= new EventEmitter();
    return this.emitter.on(type, handler);
  }

  emit<K extends PointerEventType>(type: K, event: PointerEventMap<Node>[K]) {
    if (this.isValid) this.emitter?.emit(type, event);
  }

  hasListeners(type: PointerEventType) {
    return this.emitter?.hasListeners(type) ?? false;
  }

  // ---- private methods

  private detachFromParent() {
    const parent = this.parent;
    if (!parent) return;
    parent.children.splice(parent.children.indexOf(this), 1);
    parent.view.removeChild(this.view);
    this.parent = null;
  }

  private markDestroyed() {
    this.isValid = false;
    for (const child of this.children) child.markDestroyed();
  }

  private notifyResized() {
    for (const component of [...this.components]) component.notifyResized();
    for (const child of [...this.children]) child.notifyParentResized();
  }

  private notifyParentResized() {
    for (const component of this.components) component.notifyParentResized();
  }

  private updateActiveInHierarchy() {
    const isActive = this._active && (this.parent?._activeInHierarchy ?? false);
    if (isActive === this._activeInHierarchy) return;
    const changedComponents: NodeComponent[] = [];
    this.propagateActive(isActive, changedComponents);
    if (isActive) {
      for (const component of changedComponents) component.load();
      for (const component of changedComponents) component.enable();
    } else for (const component of changedComponents) component.disable();
  }

  /** Sets the state of this node and its active descendants, and collects their components. */
  private propagateActive(isActive: boolean, changedComponents: NodeComponent[]) {
    this._activeInHierarchy = isActive;
    if (isActive) this.activationOrder = ++activationCount;
    changedComponents.push(...this.components);
    for (const child of this.children)
      if (child._active && child._activeInHierarchy !== isActive) child.propagateActive(isActive, changedComponents);
  }
}
