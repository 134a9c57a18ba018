import { Container } from 'pixi.js';
import type { PointerEvents, PointerKind } from '../controls/pointer-event';
import { setGrey } from '../pictures/grey';
import { Signals } from '../signals';
import { motion, noWay } from '../time/motion';

/** The methods that a node calls on its components. `Component` implements them for all. */
export interface Attachment {
  attach(node: Node): void;
  load(): void;
  enable(): void;
  disable(): void;
  dispose(): void;
  resized(): void;
  parentResized(): void;
}

/** Something that is always drawn beside a node, its leader, without being its child. */
export interface Follower {
  drawBeside(leader: Node): void;
}

export type Point = { x: number; y: number };

/**
 * Numbers also come from servers. `NaN` is ignored: it never equals itself, so each setting of it would be a change.
 */
const areNumbers = (a: number, b = 0) => Number.isFinite(a) && Number.isFinite(b);

/** Turns a point anticlockwise around the origin. */
function rotate(x: number, y: number, degrees: number): Point {
  const turn = (degrees * Math.PI) / 180;
  if (!turn) return { x, y };
  return { x: x * Math.cos(turn) - y * Math.sin(turn), y: x * Math.sin(turn) + y * Math.cos(turn) };
}

let nextId = 1;
let appearances = 0;
const condemned: Node[] = [];

/** Called at the end of each tick: runs `onDestroy` for the nodes that were destroyed during it, and frees them. */
export function buryDestroyed() {
  while (condemned.length) condemned.shift()?.bury();
}

/**
 * A node in the tree of everything on the screen. Positions are y up from the parent's anchor, angles anticlockwise. In
 * `view`, which belongs to the drawing library, y points down.
 */
export class Node {
  readonly id = nextId++;
  /** For `motion` only. */
  readonly way = noWay();
  readonly children: Node[] = [];
  parent: Node | null = null;
  /** False from the moment of `destroy`. */
  isValid = true;
  /** A number that grows with every node that appears in the running scene: the latest one has the highest. */
  appearance = 0;
  /** Effects are marked with a bit of their own here. Drawing ignores it. */
  layer = 1;
  /** Values that other code attaches to a node, such as the index of a list row. */
  readonly marks = new Map<string, unknown>();
  /** A touch on this node also reaches what lies below it. */
  passThrough = false;
  /** Children are neither seen nor touched outside of this node's box. */
  clips = false;

  private readonly attached: Attachment[] = [];
  /** `null` until something listens: most nodes are never touched. */
  private handlers: Signals<PointerEvents<Node>> | null = null;
  private px = 0;
  private py = 0;
  private w = 0;
  private h = 0;
  private ax = 0.5;
  private ay = 0.5;
  private shown = true;
  private live = false;
  private isGrey = false;
  private leader: Node | null = null;
  private followers: Set<Follower> | null = null;
  /** Number of pictures that belong to the node's own components. They lie below its children. */
  private ownViews = 0;

  constructor(
    public name = 'Node',
    readonly view = new Container(),
  ) {}

  /** Makes a node that is a single picture and shares its `view`, which draws faster. It cannot have children. */
  static leaf<C extends Attachment & { readonly view: Container }>(name: string, Type: new () => C): C {
    const one = new Type();
    const node = new Node(name, one.view);
    node.attached.push(one);
    one.attach(node);
    return one;
  }

  /** The highest `appearance` so far. */
  static get lastAppearance() {
    return appearances;
  }

  // ---- tree

  addChild(child: Node, index = this.children.length) {
    child.leaveParent();
    const at = Math.max(0, Math.min(index, this.children.length));
    this.children.splice(at, 0, child);
    child.parent = this;
    this.view.addChildAt(child.view, this.ownViews + at);
    motion.snap(child);
    child.tellParentResized();
    child.refreshLive();
    return child;
  }

  removeFromParent() {
    if (!this.parent) return;
    this.leaveParent();
    motion.snap(this);
    this.refreshLive();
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
    const from = children.indexOf(this);
    const to = Math.min(index, children.length - 1);
    if (from === to) return;
    children.splice(from, 1);
    children.splice(to, 0, this);
    parent.view.setChildIndex(this.view, parent.ownViews + to);
  }

  /** Draws the node on top of its siblings. */
  toFront() {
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

  isChildOf(other: Node) {
    for (let node: Node | null = this; node; node = node.parent) if (node === other) return true;
    return false;
  }

  /** Removes the node from the tree at once. `onDestroy` of its components runs at the end of the tick. */
  destroy() {
    if (!this.isValid) return;
    this.removeFromParent();
    this.invalidate();
    condemned.push(this);
  }

  /** Called by `buryDestroyed` only. */
  bury() {
    this.isValid = false;
    for (const child of [...this.children]) child.bury();
    for (const one of this.attached.splice(0)) one.dispose();
    this.children.length = 0;
    this.follow(null);
    for (const one of this.followers ?? []) if (one instanceof Node) one.follow(null);
    this.handlers = null;
    this.marks.clear();
    this.parent = null;
    motion.snap(this);
    if (!this.view.destroyed) this.view.destroy({ children: true });
  }

  // ---- life

  get active() {
    return this.shown;
  }

  set active(value: boolean) {
    if (value === this.shown) return;
    this.shown = value;
    this.view.visible = value;
    this.refreshLive();
  }

  /** Whether the node is in the running scene, and it and all its ancestors are active. */
  get activeInHierarchy() {
    return this.live;
  }

  /** The root has no parent that could make it live, so this is set directly. */
  set isRoot(value: boolean) {
    this.live = value;
  }

  // ---- components

  add<C extends Attachment>(Type: new () => C): C {
    const one = new Type();
    this.attached.push(one);
    one.attach(this);
    if (this.live) {
      one.load();
      one.enable();
    }
    return one;
  }

  get<C>(Type: abstract new () => C): C | null {
    for (const one of this.attached) if (one instanceof Type) return one;
    return null;
  }

  /** The component of that type, made when there is none. */
  need<C extends Attachment>(Type: new () => C): C {
    return this.get(Type) ?? this.add(Type);
  }

  /** The first node of that name anywhere below. */
  descendant(name: string): Node | null {
    for (const child of this.children) {
      const found = child.name === name ? child : child.descendant(name);
      if (found) return found;
    }
    return null;
  }

  all<C>(Type: abstract new () => C): C[] {
    const found = this.attached.filter((one): one is Attachment & C => one instanceof Type) as C[];
    for (const child of this.children) found.push(...child.all(Type));
    return found;
  }

  remove(one: Attachment) {
    const index = this.attached.indexOf(one);
    if (index < 0) return;
    this.attached.splice(index, 1);
    one.dispose();
  }

  /** Adds a component's own picture, below the node's children and above its earlier pictures. */
  addView(view: Container) {
    if (view !== this.view) this.view.addChildAt(view, this.ownViews++);
  }

  removeView(view: Container) {
    if (view.parent !== this.view) return;
    this.view.removeChild(view);
    this.ownViews -= 1;
  }

  // ---- place

  get x() {
    return this.px;
  }
  set x(value: number) {
    this.setPosition(value, this.py);
  }
  get y() {
    return this.py;
  }
  set y(value: number) {
    this.setPosition(this.px, value);
  }

  setPosition(x: number, y: number) {
    if ((x === this.px && y === this.py) || !areNumbers(x, y)) return;
    // A hidden node needs no smooth movement, and a follower moves with its leader.
    const isDrawnLater = !this.leader && this.live && motion.noteMove(this, this.px, this.py);
    this.px = x;
    this.py = y;
    if (this.leader) this.drawBeside(this.leader);
    else if (!isDrawnLater) this.drawAt(x, y);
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
    this.drawBeside(leader);
  }

  addFollower(one: Follower) {
    this.followers ??= new Set();
    this.followers.add(one);
  }

  removeFollower(one: Follower) {
    this.followers?.delete(one);
  }

  /** For `motion` only: between two ticks a node is drawn on its way. */
  drawAt(x: number, y: number) {
    this.view.position.set(x, -y);
    if (this.followers) for (const one of this.followers) one.drawBeside(this);
  }

  /** For the leader only. */
  drawBeside({ view }: Node) {
    this.view.position.set(view.x + this.px, view.y - this.py);
  }

  get angle() {
    return -this.view.angle;
  }
  set angle(value: number) {
    if (areNumbers(value)) this.view.angle = -value;
  }

  get scaleX() {
    return this.view.scale.x;
  }
  set scaleX(value: number) {
    if (areNumbers(value)) this.view.scale.x = value;
  }
  get scaleY() {
    return this.view.scale.y;
  }
  set scaleY(value: number) {
    if (areNumbers(value)) this.view.scale.y = value;
  }
  get scale() {
    return this.view.scale.x;
  }
  set scale(value: number) {
    if (areNumbers(value)) this.view.scale.set(value);
  }

  /** 0 to 255. */
  get opacity() {
    return this.view.alpha * 255;
  }
  set opacity(value: number) {
    if (areNumbers(value)) this.view.alpha = Math.max(0, Math.min(1, value / 255));
  }

  /** Draws the node and its descendants without colour. */
  get grey() {
    return this.isGrey;
  }
  set grey(on: boolean) {
    if (on === this.isGrey) return;
    this.isGrey = on;
    setGrey(this.view, on);
  }

  /**
   * Gives everything below this node a drawing list of its own. It can then be moved as a whole at no cost, however
   * much it is, and changes in it don't affect the drawing lists of other nodes. This costs some draw calls.
   */
  set drawnApart(on: boolean) {
    this.view.isRenderGroup = on;
  }

  // ---- size

  get width() {
    return this.w;
  }
  set width(value: number) {
    this.setSize(value, this.h);
  }
  get height() {
    return this.h;
  }
  set height(value: number) {
    this.setSize(this.w, value);
  }

  setSize(width: number, height: number) {
    if ((width === this.w && height === this.h) || !areNumbers(width, height)) return;
    this.w = width;
    this.h = height;
    this.tellResized();
  }

  get anchorX() {
    return this.ax;
  }
  get anchorY() {
    return this.ay;
  }
  setAnchor(x: number, y: number) {
    if ((x === this.ax && y === this.ay) || !areNumbers(x, y)) return;
    this.ax = x;
    this.ay = y;
    this.tellResized();
  }

  /** Edges of the node's box, measured from its anchor. */
  get left() {
    return -this.w * this.ax;
  }
  get bottom() {
    return -this.h * this.ay;
  }
  get right() {
    return this.w * (1 - this.ax);
  }
  get top() {
    return this.h * (1 - this.ay);
  }

  // ---- coordinates; the world's origin is the lower left corner of the screen, in design units

  toWorld(point: Point = { x: 0, y: 0 }): Point {
    let { x, y } = point;
    for (let node: Node | null = this; node; node = node.parent) {
      const turned = rotate(x * node.scaleX, y * node.scaleY, node.angle);
      x = node.placeX + turned.x;
      y = node.placeY + turned.y;
    }
    return { x, y };
  }

  /** Position in the parent, also for a node that follows a leader. */
  private get placeX() {
    return this.px + (this.leader?.px ?? 0);
  }
  private get placeY() {
    return this.py + (this.leader?.py ?? 0);
  }

  toLocal(world: Point): Point {
    return this.fromParent(this.parent ? this.parent.toLocal(world) : world);
  }

  /** Converts a point from the parent's coordinates to those of this node. */
  fromParent(outer: Point): Point {
    const { x, y } = rotate(outer.x - this.placeX, outer.y - this.placeY, -this.angle);
    return { x: x / (this.scaleX || 1), y: y / (this.scaleY || 1) };
  }

  get worldPosition() {
    return this.toWorld();
  }
  set worldPosition(world: Point) {
    const local = this.parent ? this.parent.toLocal(world) : world;
    this.setPosition(local.x, local.y);
  }

  /** Whether a world point lies in the node's box. */
  contains(world: Point) {
    return this.containsLocal(this.toLocal(world));
  }

  /** Whether a point in the node's own coordinates lies in its box. */
  containsLocal({ x, y }: Point) {
    return x >= this.left && x < this.right && y >= this.bottom && y < this.top;
  }

  // ---- touch and mouse

  /** Returns a function that removes the handler. When the node is destroyed, its handlers are removed anyway. */
  on<K extends PointerKind>(kind: K, handler: (event: PointerEvents<Node>[K]) => void): () => void {
    this.handlers ??= new Signals();
    return this.handlers.on(kind, handler);
  }

  emit<K extends PointerKind>(kind: K, event: PointerEvents<Node>[K]) {
    if (this.isValid) this.handlers?.emit(kind, event);
  }

  hears(kind: PointerKind) {
    return this.handlers?.hears(kind) ?? false;
  }

  // ---- inner workings

  private leaveParent() {
    const parent = this.parent;
    if (!parent) return;
    parent.children.splice(parent.children.indexOf(this), 1);
    parent.view.removeChild(this.view);
    this.parent = null;
  }

  private invalidate() {
    this.isValid = false;
    for (const child of this.children) child.invalidate();
  }

  private tellResized() {
    for (const one of [...this.attached]) one.resized();
    for (const child of [...this.children]) child.tellParentResized();
  }

  private tellParentResized() {
    for (const one of this.attached) one.parentResized();
  }

  private refreshLive() {
    const now = this.shown && (this.parent?.live ?? false);
    if (now === this.live) return;
    const changed: Attachment[] = [];
    this.spreadLive(now, changed);
    if (now) {
      for (const one of changed) one.load();
      for (const one of changed) one.enable();
    } else for (const one of changed) one.disable();
  }

  private spreadLive(now: boolean, changed: Attachment[]) {
    this.live = now;
    if (now) this.appearance = ++appearances;
    changed.push(...this.attached);
    for (const child of this.children) if (child.shown && child.live !== now) child.spreadLive(now, changed);
  }
}
