import { Texture, TextureSource } from 'pixi.js';
import { expect, test } from 'vitest';
import { bind } from '../../../src/engine/bind';
import { input } from '../../../src/engine/controls/input';
import { type EventName, EventMgr as events } from '../../../src/engine/event-bus';
import { Picture } from '../../../src/engine/pictures/frame';
import { images } from '../../../src/engine/pictures/images';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { tween } from '../../../src/engine/time/tween';
import { Component } from '../../../src/engine/tree/component';
import { director } from '../../../src/engine/tree/director';
import { buildLayout } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { stage, useStage } from '../stage';

useStage();

const PING = 'ping' as EventName;

/** Logs the steps of its own life. `react` can name an action for each step. */
class LifecycleLogger extends Component {
  readonly log: string[] = [];
  reactions: Record<string, () => void> = {};
  protected override onLoad() {
    this.logStep('load');
  }
  protected override onEnable() {
    this.logStep('enable');
  }
  protected override start() {
    this.logStep('start');
  }
  protected override update() {
    this.logStep('update');
  }
  protected override onDisable() {
    this.logStep('disable');
  }
  protected override onDestroy() {
    this.logStep('destroy');
  }
  private logStep(step: string) {
    this.log.push(step);
    this.reactions[step]?.();
  }
  /** Starts a listener, timers and a tween, as a late answer from the server may do. */
  startTasks() {
    this.listen(PING, () => this.log.push('ping'));
    this.schedule(() => this.log.push('timer'), 0.1);
    this.after(100, () => this.log.push('after'));
    this.tween(this.node).to(1, { x: 9 }).start();
  }
}

const addBox = (parent: Node, size = 100, name = 'box') => {
  const node = new Node(name);
  node.setSize(size, size);
  return parent.addChild(node);
};

test.each([
  ['load', ['load', 'destroy'], []],
  ['enable', ['load', 'enable', 'disable', 'destroy'], ['load', 'destroy']],
  ['start', ['load', 'enable', 'start', 'disable', 'destroy'], ['load', 'enable', 'disable', 'destroy']],
  ['update', ['load', 'enable', 'start', 'update', 'disable', 'destroy'], 'as the first but for its update'],
])('a node that destroys itself in "%s" runs only its clean-up afterwards', (when, first, second) => {
  const node = new Node();
  const logger = node.addComponent(LifecycleLogger);
  const otherLogger = node.addComponent(LifecycleLogger);
  logger.reactions[when] = () => node.destroy();
  stage.canvas.addChild(node);
  stage.run(0.1);
  expect(logger.log).toEqual(first);
  expect(otherLogger.log).toEqual(typeof second === 'string' ? first.filter((what) => what !== 'update') : second);
});

test('a listener, timer or tween that a destroyed component starts never runs', () => {
  const initialCounts = { ...stage.count(), pending: stage.clock.pendingCount };
  const logger = addBox(stage.canvas).addComponent(LifecycleLogger);
  logger.node.destroy();
  director.tick();
  logger.log.length = 0;
  logger.startTasks();
  events.raiseEvent(PING);
  stage.run(0.5);
  expect([logger.log, { ...stage.count(), pending: stage.clock.pendingCount }]).toEqual([[], initialCounts]);
});

test('a listener that is destroyed during an event does not receive that event', () => {
  const [first, second] = [
    addBox(stage.canvas).addComponent(LifecycleLogger),
    addBox(stage.canvas).addComponent(LifecycleLogger),
  ];
  events.addEventListener(PING, () => second.node.destroy(), first);
  second.startTasks();
  events.raiseEvent(PING);
  expect(second.log).toEqual(['load', 'enable', 'disable']);
});

test('a node that changes its parent during an update is neither stopped nor started again', () => {
  const logger = addBox(addBox(stage.canvas)).addComponent(LifecycleLogger);
  const target = addBox(stage.canvas);
  logger.reactions['update'] = () => target.addChild(logger.node);
  director.tick();
  director.tick();
  expect([logger.log, logger.node.parent]).toEqual([['load', 'enable', 'start', 'update', 'update'], target]);
  // The node's parent is hidden, then the node moves out of it.
  target.active = false;
  stage.canvas.addChild(logger.node);
  expect(logger.log.slice(5)).toEqual(['disable', 'enable']);
});

test('a node that is added to a destroyed node is destroyed with it', () => {
  const parent = addBox(stage.canvas);
  parent.destroy();
  const child = addBox(parent);
  director.tick();
  expect([child.isValid, parent.isValid]).toEqual([false, false]);
});

test('if the touched node is destroyed, its parents still receive the rest of the touch', () => {
  const receivedEvents: string[] = [];
  const list = addBox(stage.canvas, 200, 'list');
  const row = addBox(list, 100, 'row');
  for (const node of [list, row])
    for (const type of ['touch-move', 'touch-end', 'touch-cancel'] as const)
      node.on(type, () => receivedEvents.push(`${node.name} ${type}`));
  input.down(1, 568, 300);
  row.destroy();
  input.move(1, 570, 300);
  input.up(1, 570, 300);
  expect(receivedEvents.splice(0)).toEqual(['list touch-move', 'list touch-cancel']);
  // The end of a touch can be lost, when the page hangs or shows a dialog.
  input.down(1, 568, 300);
  input.down(1, 568, 300);
  expect(receivedEvents).toEqual(['list touch-cancel']);
  input.cancel(1);
});

test('a node gets "mouse-leave" when it is hidden or the mouse leaves the page', () => {
  const receivedEvents: string[] = [];
  const node = addBox(stage.canvas);
  node.on('mouse-enter', () => receivedEvents.push('enter'));
  node.on('mouse-leave', () => receivedEvents.push('leave'));
  input.move(1, 568, 300, true);
  input.move(1, 570, 300, true);
  input.leave();
  input.move(1, 568, 300, true);
  node.active = false;
  input.move(1, 568, 300, true);
  expect(receivedEvents).toEqual(['enter', 'leave', 'enter', 'leave']);
});

test('nodes that move under a resting mouse get "mouse-enter" and "mouse-leave"', () => {
  const receivedEvents: string[] = [];
  const [here, there] = [addBox(stage.canvas, 100, 'here'), addBox(stage.canvas, 100, 'there')];
  there.x += 300;
  for (const node of [here, there])
    for (const type of ['mouse-enter', 'mouse-leave'] as const)
      node.on(type, () => receivedEvents.push(`${node.name} ${type}`));
  input.move(1, 568, 300, true);
  [here.x, there.x] = [there.x, here.x];
  input.refreshHover();
  expect(receivedEvents.splice(0)).toEqual(['here mouse-enter', 'here mouse-leave', 'there mouse-enter']);
  input.leave();
  input.refreshHover();
  expect(receivedEvents).toEqual(['there mouse-leave']);
});

test('a node that a click uncovers gets "mouse-enter" at once', () => {
  const receivedEvents: string[] = [];
  const cell = addBox(stage.canvas, 100);
  cell.on('mouse-enter', () => receivedEvents.push('enter'));
  const shade = addBox(stage.canvas, 200);
  shade.on('touch-end', () => shade.destroy());
  input.move(1, 568, 300, true);
  input.down(1, 568, 300, 0);
  expect(receivedEvents).toEqual([]);
  input.up(1, 568, 300, 0);
  expect(receivedEvents).toEqual(['enter']);
  input.leave();
});

test('a tween that is stopped by one of its own calls does nothing more', () => {
  const target = { x: 0 };
  const calls: string[] = [];
  const stoppedTween = tween(target)
    .call(() => stoppedTween.stop())
    .call(() => calls.push('after the stop'))
    .to(0, { x: 5 })
    .start();
  const node = addBox(stage.canvas);
  tween(node)
    .call(() => node.destroy())
    .call(() => calls.push('after the end of its node'))
    .start();
  stage.run(0.1);
  expect([calls, target.x, stage.count().tweens]).toEqual([[], 0, 0]);
});

test('tween steps without a duration all run in one tick, and a repeated tween runs once per tick', () => {
  const target = { x: 0 };
  let endlessCount = 0;
  tween(target).to(0, { x: 3 }).delay(0).by(0, { x: 2 }).start();
  const endless = tween(target)
    .call(() => endlessCount++)
    .delay(0)
    .repeat()
    .start();
  let thriceCount = 0;
  tween(target)
    .call(() => thriceCount++)
    .repeat(3)
    .start();
  director.tick();
  expect([target.x, endlessCount]).toEqual([5, 1]);
  stage.run(10 / 59);
  expect([endlessCount, thriceCount]).toEqual([11, 3]);
  endless.stop();
});

test('a timer that restarts itself keeps its interval', () => {
  const component = new Component();
  const ticks: number[] = [];
  const startTick = director.tickCount;
  const reschedule = () => {
    ticks.push(director.tickCount - startTick);
    component.scheduleOnce(reschedule, 5 / 59);
  };
  component.scheduleOnce(reschedule, 5 / 59);
  stage.run(16 / 59);
  expect(ticks).toEqual([5, 10, 15]);
  component.destroy();
  expect(stage.count().timers).toBe(0);
});

test('nodes that are added when a window starts are arranged before its next timer runs', () => {
  const row = buildLayout({ name: 'row', size: [200, 10], arrange: { type: 'horizontal' } }, {});
  const logger = row.addComponent(LifecycleLogger);
  let positions: number[] = [];
  logger.reactions['start'] = () => {
    for (const size of [20, 30, 40]) addBox(row, size);
    logger.scheduleOnce(() => {
      positions = row.children.map((child) => child.x);
    }, 0.01);
  };
  stage.canvas.addChild(row);
  stage.run(0.05);
  expect(positions).toEqual([-90, -65, -30]);
});

test('a node keeps its distance from the edges of its parent when either of them changes its size', () => {
  const parent = addBox(stage.canvas, 200);
  parent.addChild(buildLayout({ name: 'sign', edge: { right: 10, bottom: 5 } }, {}));
  const sign = parent.find('sign') ?? parent;
  const corner = () => [sign.x + sign.right, sign.y + sign.bottom];
  expect(corner()).toEqual([90, -95]);
  sign.setSize(40, 20);
  expect([corner(), sign.x]).toEqual([[90, -95], 70]);
  parent.setSize(300, 100);
  expect(corner()).toEqual([140, -45]);
  addBox(stage.canvas, 50).addChild(sign);
  expect(corner()).toEqual([15, -20]);
});

test('a sprite shows nothing if its new picture does not exist, not the old picture', () => {
  const sprite = addBox(stage.canvas).addComponent(Sprite);
  const frame = { width: 4, height: 4 } as Parameters<Parameters<typeof images.load>[1]>[0];
  bind(images, { load: (path, done) => done(path === 'there' ? frame : null) });
  sprite.image = 'there';
  expect(sprite.frame).toBe(frame);
  sprite.image = 'missing';
  expect(sprite.frame).toBeNull();
  bind(images, { load: (_path, done) => done(null) });
});

test('a released picture is no longer drawn, and its frames are freed', () => {
  const picture = new Picture(new TextureSource({ width: 10, height: 10 }));
  const initialListeners = Texture.EMPTY.source.listenerCount('resize');
  const { texture } = picture.createFrame();
  picture.release();
  expect([texture.source, texture.source.listenerCount('resize')]).toEqual([Texture.EMPTY.source, initialListeners]);
});
