import { Signals } from '../signals';
import { clock } from '../time/clock';
import { director } from '../tree/director';
import { Node, type Point } from '../tree/node';
import { distanceMoved, dragThreshold } from './drag-threshold';
import type { MouseEvent, PointerEvents, PointerKind, Touch } from './pointer-event';

interface Hit {
  readonly target: Node;
  /** The target and its ancestors when the touch began. They receive its end even if the target has been removed. */
  readonly path: readonly Node[];
  readonly isStray: boolean;
}

interface Running {
  readonly touch: Touch;
  hits: Hit[];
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

/** The largest distance between the two taps of a double tap, in milliseconds and in design units. */
const DOUBLE_TAP = { ms: 400, units: 30 };
/**
 * Milliseconds. After a stray tap, others can be stray until this long after the first tap: the player hasn't read yet
 * what that one opened.
 */
const UNREAD = 600;

/** Milliseconds for which a player who keeps tapping at one place may still mean what he pressed there first. */
const TAPS_ON = 2500;

interface Press extends Point {
  readonly time: number;
  readonly sign: string;
}

const TOUCHES: PointerKind[] = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'];
const HOVERS: PointerKind[] = ['mouse-enter', 'mouse-leave', 'mouse-move'];

/** The node and its ancestors. */
function pathOf(target: Node) {
  const path: Node[] = [];
  for (let node: Node | null = target; node; node = node.parent) path.push(node);
  return path;
}

/**
 * Identifies a node by the names from it up to the root, so that a node which is built anew in the same place counts as
 * the same. Where two nodes would have the same names, the mark `about` distinguishes them.
 */
const signOf = (path: readonly Node[]) => path.map(({ marks, name }) => marks.get('about') ?? name).join('/');

const isNear = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y) < DOUBLE_TAP.units;

/** Fingers touch, and so does the left button of the mouse. */
const isTouch = (button: number | undefined) => button === undefined || button === 0;

/** Whether a touch ends on a node. A tap that slips off the node counts too. */
const endsOn = (target: Node, touch: Touch) =>
  target.contains(touch) ||
  (distanceMoved(touch) <= dragThreshold(touch) && target.contains({ x: touch.startX, y: touch.startY }));

/** Turns what the pointer does into events of the nodes under it. Places are in design units, y up. */
class Input extends Signals<InputEvents> {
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
  mousePoint: Point = { x: 0, y: 0 };
  isOnShift = false;
  private isMouseHere = false;
  /** The last tap that wasn't stray, and what lay under it. For `strayTime` milliseconds, further taps may be stray. */
  private lastTap = { x: 0, y: 0, time: -Infinity, strayTime: 0, appearance: 0, signs: [] as string[] };
  private readonly running = new Map<number, Running>();
  private hovered: ReadonlySet<Node> = new Set();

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
    return [...this.running.values()].map((one) => one.touch);
  }

  /**
   * `button` is the mouse button; a finger has none. `time` is when the press happened, on `clock`: a busy page receives
   * the event later.
   */
  down(id: number, x: number, y: number, button?: number, time = clock.monotonic()) {
    this.emit('gesture');
    this.pressedAt = time;
    if (button !== undefined) this.tellMouse('mouse-down', { x, y, button });
    if (!isTouch(button)) return;
    const hasOtherTouch = [...this.running.keys()].some((other) => other !== id);
    if (hasOtherTouch && !this.isMultiTouch) return;
    const touch = { id, x, y, prevX: x, prevY: y, startX: x, startY: y, isMouse: button !== undefined, time };
    const running: Running = { touch, hits: [], isCaptured: false };
    // If a touch with this id is still running, its end was lost.
    this.cancel(id);
    this.running.set(id, running);
    this.lastTouch = { x, y };
    const { lastTap } = this;
    const isSecond = time - lastTap.time < lastTap.strayTime && isNear({ x, y }, lastTap);
    const { lastAppearance: appearance } = Node;
    const signs: string[] = [];
    for (const target of this.under(x, y, TOUCHES)) {
      if (running.hits.some(({ path }) => path.includes(target))) continue;
      const path = pathOf(target);
      const sign = signOf(path);
      signs.push(sign);
      const isStray = isSecond && target.appearance > lastTap.appearance && !lastTap.signs.includes(sign);
      const hit = { target, path, isStray };
      running.hits.push(hit);
      const isLetThrough = this.tell('touch-start', running, hit);
      if (!isLetThrough && !target.passThrough) break;
      if (running.isCaptured) break;
    }
    // The last node is the one that was meant: those above it have let the touch through.
    this.notePress({ x, y, time, sign: `/${signs.at(-1) ?? ''}` });
    if (running.hits.some(({ isStray }) => isStray)) lastTap.strayTime = UNREAD;
    else this.lastTap = { x, y, time, strayTime: DOUBLE_TAP.ms, appearance, signs };
  }

  private notePress(press: Press) {
    const recent = this.recentPresses.filter(({ time }) => press.time - time < TAPS_ON);
    // A tap that only missed the node has pressed one of its ancestors, whose sign is the end of its own.
    this.isStrayTap = recent.some((earlier) => !press.sign.endsWith(earlier.sign) && isNear(press, earlier));
    this.recentPresses = [...recent, press];
  }

  move(id: number, x: number, y: number, isMouse = false) {
    const running = this.running.get(id);
    if (running) {
      const { touch } = running;
      touch.prevX = touch.x;
      touch.prevY = touch.y;
      touch.x = x;
      touch.y = y;
      for (const hit of running.hits) this.tell('touch-move', running, hit);
    }
    if (!isMouse) return;
    this.mousePoint = { x, y };
    this.isMouseHere = true;
    const targets = this.atMouse(x, y, HOVERS);
    this.hover(x, y, targets);
    this.tellMouse('mouse-move', { x, y, button: 0 }, targets);
  }

  /** The mouse has left the page. */
  leave() {
    this.isMouseHere = false;
    this.hover(-1, -1, []);
  }

  /** Called at intervals, because windows open, close and move under a mouse that doesn't move. */
  hoverAnew() {
    const { x, y } = this.mousePoint;
    if (this.isMouseHere && this.running.size === 0) this.hover(x, y, this.atMouse(x, y, HOVERS));
  }

  up(id: number, x: number, y: number, button?: number, time = clock.monotonic()) {
    // On a phone, browsers allow sound only after the end of a touch.
    this.emit('gesture');
    if (button !== undefined) {
      this.tellMouse('mouse-up', { x, y, button });
      this.emit('mouse-up', { x, y, button });
    }
    if (!isTouch(button)) return;
    // The last movement before the release isn't always reported.
    const touch = this.running.get(id)?.touch;
    if (touch) {
      if (touch.x !== x || touch.y !== y) this.move(id, x, y);
      touch.time = time;
      this.finish(id, (target) => (target.activeInHierarchy && endsOn(target, touch) ? 'touch-end' : 'touch-cancel'));
    }
    // A click may have closed what lay under the mouse, and a drag ends over another node.
    if (button !== undefined) this.hover(x, y, this.atMouse(x, y, HOVERS));
  }

  cancel(id: number) {
    this.finish(id, () => 'touch-cancel');
  }

  /**
   * Sends the wheel to the uppermost node and its ancestors. If none of them listens, it goes on to the nodes
   * underneath, provided that the uppermost one is `passThrough`.
   */
  wheel(x: number, y: number, deltaX: number, deltaY: number) {
    for (const target of this.under(x, y, ['wheel', ...TOUCHES])) {
      let heard = false;
      let stopped = false;
      const stop = () => {
        stopped = true;
      };
      const event = { x, y, button: 0, deltaX, deltaY, target, stop };
      for (let node: Node | null = target; node && !stopped; node = node.parent) {
        heard ||= node.hears('wheel');
        node.emit('wheel', event as never);
      }
      if (heard || !target.passThrough) return;
    }
  }

  /** Nodes under a place that hear one of `kinds`, uppermost first. */
  under(x: number, y: number, kinds: readonly PointerKind[]): Node[] {
    const found: Node[] = [];
    const visit = (node: Node, outer: Point) => {
      if (!node.activeInHierarchy) return;
      const place = node.fromParent(outer);
      if (node.clips && !node.containsLocal(place)) return;
      for (let i = node.children.length - 1; i >= 0; i--) {
        const child = node.children[i];
        if (child) visit(child, place);
      }
      if (kinds.some((kind) => node.hears(kind)) && node.containsLocal(place)) found.push(node);
    };
    visit(director.root, { x, y });
    return found;
  }

  /** Whether something else that hears touches lies over the middle of a node, or over one of its ends. */
  isCovered(node: Node) {
    return [0.1, 0.5, 0.9].some((part) => {
      const { x, y } = node.toWorld({ x: node.left + part * node.width, y: (node.bottom + node.top) / 2 });
      return this.under(x, y, TOUCHES).find((one) => !one.passThrough) !== node;
    });
  }

  private finish(id: number, kindFor: (target: Node) => 'touch-end' | 'touch-cancel') {
    const running = this.running.get(id);
    if (!running) return;
    this.running.delete(id);
    for (const hit of running.hits) this.tell(kindFor(hit.target), running, hit);
  }

  /** Sends the event to the target and its ancestors. Returns whether nodes underneath are touched too. */
  private tell(kind: 'touch-start' | 'touch-move' | 'touch-end' | 'touch-cancel', running: Running, hit: Hit) {
    const { target, isStray } = hit;
    let stopped = false;
    let isLetThrough = false;
    const event: PointerEvents<Node>['touch-start'] = {
      ...running.touch,
      target,
      isStray,
      touches: this.touches,
      stop: () => {
        stopped = true;
      },
      letThrough: () => {
        isLetThrough = true;
      },
      capture: (node) => {
        const others = new Set(running.hits.flatMap(({ path }) => path));
        others.delete(node);
        running.hits = [{ target: node, path: [node], isStray: false }];
        running.isCaptured = true;
        stopped = true;
        for (const other of others) other.emit('touch-cancel', event);
      },
    };
    const isRemoved = !target.isChildOf(director.root);
    const path = running.isCaptured || isRemoved ? hit.path : pathOf(target);
    for (const node of path) {
      if (stopped) break;
      node.emit(kind, event);
    }
    return isLetThrough;
  }

  private tellMouse(
    kind: 'mouse-move' | 'mouse-down' | 'mouse-up',
    place: { x: number; y: number; button: number },
    targets = this.atMouse(place.x, place.y, [kind]),
  ) {
    const told = new Set<Node>();
    for (const target of targets)
      for (const node of pathOf(target)) {
        if (!told.has(node)) node.emit(kind, { ...place, target });
        told.add(node);
      }
  }

  /** The nodes under the mouse that listen for the pointer, down to the first one that isn't `passThrough`. */
  private atMouse(x: number, y: number, kinds: readonly PointerKind[]) {
    const nodes = this.under(x, y, [...kinds, ...TOUCHES]);
    const solid = nodes.findIndex((node) => !node.passThrough);
    return solid < 0 ? nodes : nodes.slice(0, solid + 1);
  }

  private hover(x: number, y: number, targets: readonly Node[]) {
    const before = this.hovered;
    const now = new Set(targets.flatMap(pathOf));
    this.hovered = now;
    const event = (node: Node): MouseEvent<Node> => ({ x, y, button: 0, target: node });
    for (const node of before) if (!now.has(node)) node.emit('mouse-leave', event(node));
    for (const node of now) if (!before.has(node)) node.emit('mouse-enter', event(node));
  }
}

export const input = new Input();
