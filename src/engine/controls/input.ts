import { EventEmitter } from '../event-emitter';
import { clock } from '../time/clock';
import { director } from '../tree/director';
import { Node, type Point } from '../tree/node';
import { distanceMoved, dragThreshold } from './drag-threshold';
import type { MouseEvent, PointerEventMap, PointerEventType, Touch, WheelEvent } from './pointer-event';

/** A node that a touch began on. */
interface TouchHit {
  readonly target: Node;
  /** The target and its ancestors when the touch began. They receive its end even if the target has been removed. */
  readonly path: readonly Node[];
  /** Where the target was when the touch began. */
  readonly place: Point;
  readonly isStray: boolean;
}

interface ActiveTouch {
  readonly touch: Touch;
  hits: TouchHit[];
  /** All nodes that the touch began on, also after one of them has captured it. */
  readonly pressedNodes: Set<Node>;
  /** One node took the touch for itself alone. */
  isCaptured: boolean;
}

interface InputEvents {
  'key-down': KeyboardEvent;
  'key-up': KeyboardEvent;
  /** The mouse button is up, wherever that happened. */
  'mouse-up': { x: number; y: number; button: number };
  /** The page has lost the keyboard focus. */
  blur: undefined;
  /** The player has pressed or released a finger or mouse button: the browser may allow sound now. */
  gesture: undefined;
}

/** The two taps of a double tap are at most this far apart, in time and in design units. */
export const DOUBLE_TAP_MS = 400;
export const DOUBLE_TAP_DISTANCE = 30;
/**
 * After a stray tap, others can be stray until this long after the first tap: the player hasn't read yet what that one
 * opened.
 */
const STRAY_TAP_MS = 600;

/** For this long, a player who keeps tapping at one place may still mean what he pressed there first. */
const REPEATED_TAPS_MS = 2500;

interface Press extends Point {
  readonly time: number;
  /** Names of the pressed node and its ancestors. */
  readonly namePath: string;
}

const TOUCH_EVENTS: PointerEventType[] = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'];
const HOVER_EVENTS: PointerEventType[] = ['mouse-enter', 'mouse-leave', 'mouse-move'];

/** The node and its ancestors. */
function pathToRoot(target: Node) {
  const path: Node[] = [];
  for (let node: Node | null = target; node; node = node.parent) path.push(node);
  return path;
}

/**
 * Identifies a node by the names from it up to the root. A second tap on the same button then isn't stray, even if the
 * button was built anew in between. Where two nodes would have the same names, `about` in their `userData` distinguishes
 * them.
 */
const namePathOf = (path: readonly Node[]) => path.map((node) => node.userData.get('about') ?? node.name).join('/');

const isNear = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y) < DOUBLE_TAP_DISTANCE;

/** Fingers and the left mouse button begin a touch. Other mouse buttons only send mouse events. */
const isPrimaryButton = (button: number | undefined) => button === undefined || button === 0;

/**
 * Whether a touch ends on the node on which it began. A tap does even if it slips off the node or lies on the edge of a
 * button, which shrinks while it is pressed. But if the node has moved away, it may be a row that shows something else now.
 */
function isReleasedOn({ target, place }: TouchHit, touch: Touch) {
  const { x, y } = target.toWorld();
  const maxDistance = dragThreshold(touch);
  const isTap = distanceMoved(touch) <= maxDistance && Math.hypot(x - place.x, y - place.y) <= maxDistance;
  return isTap || target.contains(touch);
}

/** Turns what the pointer does into events of the nodes under it. Positions are in design units, y up. */
class Input extends EventEmitter<InputEvents> {
  /** If false, only the first of several fingers counts. */
  isMultiTouch = true;
  /** Where a touch last began. */
  lastTouch: Point = { x: 0, y: 0 };
  /** When the last press happened, on `clock`. */
  pressedAt = -Infinity;
  /**
   * Whether something else was pressed at the place of the last press a moment ago: the player may not have seen what
   * is there now. Buttons that cost much ignore such presses.
   */
  isStrayTap = false;
  private recentPresses: Press[] = [];
  /** Where the mouse last was. */
  mousePoint: Point = { x: 0, y: 0 };
  /** Whether the Shift key is held down. */
  isOnShift = false;
  private isMouseInside = false;
  /** The last tap that wasn't stray, and what lay under it. Until `strayPeriodMs` later, further taps may be stray. */
  private lastTap = { x: 0, y: 0, time: -Infinity, strayPeriodMs: 0, activationOrder: 0, namePaths: [] as string[] };
  private readonly activeTouches = new Map<number, ActiveTouch>();
  private hoveredNodes: ReadonlySet<Node> = new Set();

  constructor() {
    super();
    this.on('key-down', ({ key }) => {
      if (key === 'Shift') this.isOnShift = true;
    });
    this.on('key-up', ({ key }) => {
      if (key === 'Shift') this.isOnShift = false;
    });
    this.on('blur', () => {
      this.isOnShift = false;
      // A mouse button released in another tab sends no event here: a drag or walk would go on after the return.
      for (const { id, isMouse } of this.touches) if (isMouse) this.cancel(id);
    });
  }

  get touches(): readonly Touch[] {
    return [...this.activeTouches.values()].map((activeTouch) => activeTouch.touch);
  }

  /**
   * The touches that began on the node or on something in it. A thumb on the joystick is not among them, even if a window
   * now lies over it.
   */
  touchesOn(node: Node): readonly Touch[] {
    const touches = [...this.activeTouches.values()].filter(({ pressedNodes }) => pressedNodes.has(node));
    return touches.map(({ touch }) => touch);
  }

  /**
   * A finger or mouse button was pressed. `button` is the mouse button; a finger has none. `time` is when the press
   * happened, on `clock`: a busy page receives the event later.
   */
  down(id: number, x: number, y: number, button?: number, time = clock.monotonic()) {
    this.emit('gesture');
    this.pressedAt = time;
    if (button !== undefined) this.dispatchMouse('mouse-down', { x, y, button });
    if (!isPrimaryButton(button)) return;
    const hasOtherTouch = [...this.activeTouches.keys()].some((other) => other !== id);
    if (hasOtherTouch && !this.isMultiTouch) return;
    const touch = { id, x, y, prevX: x, prevY: y, startX: x, startY: y, isMouse: button !== undefined, time };
    const activeTouch: ActiveTouch = { touch, hits: [], pressedNodes: new Set(), isCaptured: false };
    // If a touch with this id is still running, its end was lost.
    this.cancel(id);
    this.activeTouches.set(id, activeTouch);
    this.lastTouch = { x, y };
    const { lastTap } = this;
    const isSecondTap = time - lastTap.time < lastTap.strayPeriodMs && isNear({ x, y }, lastTap);
    const activationOrder = Node.lastActivationOrder;
    const namePaths: string[] = [];
    for (const target of this.hitTest(x, y, TOUCH_EVENTS)) {
      if (activeTouch.hits.some(({ path }) => path.includes(target))) continue;
      const path = pathToRoot(target);
      const namePath = namePathOf(path);
      namePaths.push(namePath);
      // The player hasn't seen yet what has appeared since his last tap, so he doesn't mean it.
      const isStray =
        isSecondTap && target.activationOrder > lastTap.activationOrder && !lastTap.namePaths.includes(namePath);
      const hit = { target, path, place: target.toWorld(), isStray };
      activeTouch.hits.push(hit);
      for (const node of path) activeTouch.pressedNodes.add(node);
      const isLetThrough = this.dispatchTouch('touch-start', activeTouch, hit);
      if (!isLetThrough && !target.passThrough) break;
      if (activeTouch.isCaptured) break;
    }
    // For `isStrayTap`. The last node is the one that was meant: those above it have let the touch through.
    this.recordPress({ x, y, time, namePath: `/${namePaths.at(-1) ?? ''}` });
    // A player who taps that fast hasn't read yet what the first tap opened: his next taps may be stray for longer.
    if (activeTouch.hits.some(({ isStray }) => isStray)) lastTap.strayPeriodMs = STRAY_TAP_MS;
    else this.lastTap = { x, y, time, strayPeriodMs: DOUBLE_TAP_MS, activationOrder, namePaths };
  }

  /**
   * Sets `isStrayTap`, which buttons that cost much check: whether the player has just pressed another node here, and may
   * not have seen this one yet.
   */
  private recordPress(press: Press) {
    const recentPresses = this.recentPresses.filter(({ time }) => press.time - time < REPEATED_TAPS_MS);
    // A tap that only missed the node has pressed one of its ancestors, whose path is the end of its own.
    this.isStrayTap = recentPresses.some(
      (earlier) => !press.namePath.endsWith(earlier.namePath) && isNear(press, earlier),
    );
    this.recentPresses = [...recentPresses, press];
  }

  /** A finger or the mouse has moved. */
  move(id: number, x: number, y: number, isMouse = false) {
    const activeTouch = this.activeTouches.get(id);
    if (activeTouch) {
      const { touch } = activeTouch;
      touch.prevX = touch.x;
      touch.prevY = touch.y;
      touch.x = x;
      touch.y = y;
      for (const hit of activeTouch.hits) this.dispatchTouch('touch-move', activeTouch, hit);
    }
    if (!isMouse) return;
    this.mousePoint = { x, y };
    this.isMouseInside = true;
    const targets = this.nodesUnderMouse(x, y, HOVER_EVENTS);
    this.setHoveredNodes(x, y, targets);
    this.dispatchMouse('mouse-move', { x, y, button: 0 }, targets);
  }

  /** The mouse has left the page. */
  leave() {
    this.isMouseInside = false;
    this.setHoveredNodes(-1, -1, []);
  }

  /** Called at intervals, because windows open, close and move under a mouse that doesn't move. */
  refreshHover() {
    const { x, y } = this.mousePoint;
    if (this.isMouseInside && this.activeTouches.size === 0)
      this.setHoveredNodes(x, y, this.nodesUnderMouse(x, y, HOVER_EVENTS));
  }

  /** A finger or mouse button was released. */
  up(id: number, x: number, y: number, button?: number, time = clock.monotonic()) {
    // On a phone, browsers allow sound only after the end of a touch.
    this.emit('gesture');
    if (button !== undefined) {
      this.dispatchMouse('mouse-up', { x, y, button });
      this.emit('mouse-up', { x, y, button });
    }
    if (!isPrimaryButton(button)) return;
    // The last movement before the release isn't always reported.
    const touch = this.activeTouches.get(id)?.touch;
    if (touch) {
      if (touch.x !== x || touch.y !== y) this.move(id, x, y);
      touch.time = time;
      this.endTouch(id, (hit) =>
        hit.target.activeInHierarchy && isReleasedOn(hit, touch) ? 'touch-end' : 'touch-cancel',
      );
    }
    // A click may have closed what lay under the mouse, and a drag ends over another node.
    if (button !== undefined) this.setHoveredNodes(x, y, this.nodesUnderMouse(x, y, HOVER_EVENTS));
  }

  /** A touch has ended without a release. */
  cancel(id: number) {
    this.endTouch(id, () => 'touch-cancel');
  }

  /**
   * Sends the wheel to the uppermost node and its ancestors. If none of them listens, it goes on to the nodes
   * underneath, provided that the uppermost one is `passThrough`.
   */
  wheel(x: number, y: number, deltaX: number, deltaY: number) {
    for (const target of this.hitTest(x, y, ['wheel', ...TOUCH_EVENTS])) {
      let isHeard = false;
      let isStopped = false;
      const stopPropagation = () => {
        isStopped = true;
      };
      const event: WheelEvent<Node> = { x, y, button: 0, deltaX, deltaY, target, stopPropagation };
      for (let node: Node | null = target; node && !isStopped; node = node.parent) {
        isHeard ||= node.hasListeners('wheel');
        node.emit('wheel', event);
      }
      if (isHeard || !target.passThrough) return;
    }
  }

  /** Finds the nodes under a point that listen for one of `types`, uppermost first. */
  hitTest(x: number, y: number, types: readonly PointerEventType[]): Node[] {
    const hitNodes: Node[] = [];
    const visit = (node: Node, parentPoint: Point) => {
      if (!node.activeInHierarchy) return;
      const point = node.parentToLocal(parentPoint);
      if (node.clipsChildren && !node.containsLocal(point)) return;
      for (let i = node.children.length - 1; i >= 0; i--) {
        const child = node.children[i];
        if (child) visit(child, point);
      }
      if (types.some((type) => node.hasListeners(type)) && node.containsLocal(point)) hitNodes.push(node);
    };
    visit(director.root, { x, y });
    return hitNodes;
  }

  /**
   * Whether something else that listens for touches lies over the middle of a node, or over one of its ends. An edit
   * box then hides its HTML input, which would lie above everything.
   */
  isCovered(node: Node) {
    return [0.1, 0.5, 0.9].some((fraction) => {
      const { x, y } = node.toWorld({ x: node.left + fraction * node.width, y: (node.bottom + node.top) / 2 });
      return this.hitTest(x, y, TOUCH_EVENTS).find((hitNode) => !hitNode.passThrough) !== node;
    });
  }

  /** Sends the last event of a touch to all nodes on which it began. */
  private endTouch(id: number, typeFor: (hit: TouchHit) => 'touch-end' | 'touch-cancel') {
    const activeTouch = this.activeTouches.get(id);
    if (!activeTouch) return;
    this.activeTouches.delete(id);
    for (const hit of activeTouch.hits) this.dispatchTouch(typeFor(hit), activeTouch, hit);
  }

  /**
   * Sends the event to the target and its ancestors, which may stop it, let it through to the nodes underneath or take
   * over the touch. Returns whether it was let through.
   */
  private dispatchTouch(
    type: 'touch-start' | 'touch-move' | 'touch-end' | 'touch-cancel',
    activeTouch: ActiveTouch,
    hit: TouchHit,
  ) {
    const { target, isStray } = hit;
    let isStopped = false;
    let isLetThrough = false;
    const event: PointerEventMap<Node>['touch-start'] = {
      ...activeTouch.touch,
      target,
      isStray,
      touches: this.touches,
      stopPropagation: () => {
        isStopped = true;
      },
      letThrough: () => {
        isLetThrough = true;
      },
      capture: (node) => {
        const others = new Set(activeTouch.hits.flatMap(({ path }) => path));
        others.delete(node);
        activeTouch.hits = [{ target: node, path: [node], place: node.toWorld(), isStray: false }];
        activeTouch.isCaptured = true;
        isStopped = true;
        for (const other of others) other.emit('touch-cancel', event);
      },
    };
    // A removed target has lost its ancestors. Those from the beginning of the touch still receive its events.
    const isRemoved = !target.isChildOf(director.root);
    const path = activeTouch.isCaptured || isRemoved ? hit.path : pathToRoot(target);
    for (const node of path) {
      if (isStopped) break;
      node.emit(type, event);
    }
    return isLetThrough;
  }

  /** Sends the event to the nodes under the mouse and their ancestors, to each of them once. */
  private dispatchMouse(
    type: 'mouse-move' | 'mouse-down' | 'mouse-up',
    pointer: { x: number; y: number; button: number },
    targets = this.nodesUnderMouse(pointer.x, pointer.y, [type]),
  ) {
    const notifiedNodes = new Set<Node>();
    for (const target of targets)
      for (const node of pathToRoot(target)) {
        if (!notifiedNodes.has(node)) node.emit(type, { ...pointer, target });
        notifiedNodes.add(node);
      }
  }

  /** The nodes under the mouse that listen for the pointer, down to the first one that isn't `passThrough`. */
  private nodesUnderMouse(x: number, y: number, types: readonly PointerEventType[]) {
    const nodes = this.hitTest(x, y, [...types, ...TOUCH_EVENTS]);
    const blockingIndex = nodes.findIndex((node) => !node.passThrough);
    return blockingIndex < 0 ? nodes : nodes.slice(0, blockingIndex + 1);
  }

  /** Tells nodes that the mouse has left or entered them. */
  private setHoveredNodes(x: number, y: number, targets: readonly Node[]) {
    const previousNodes = this.hoveredNodes;
    const currentNodes = new Set(targets.flatMap(pathToRoot));
    this.hoveredNodes = currentNodes;
    const eventFor = (node: Node): MouseEvent<Node> => ({ x, y, button: 0, target: node });
    for (const node of previousNodes) if (!currentNodes.has(node)) node.emit('mouse-leave', eventFor(node));
    for (const node of currentNodes) if (!previousNodes.has(node)) node.emit('mouse-enter', eventFor(node));
  }
}

export const input = new Input();
