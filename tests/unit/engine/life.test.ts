import { expect, test } from 'vitest';
import { input } from '../../../src/engine/controls/input';
import type { Label } from '../../../src/engine/text/label';
import { tween } from '../../../src/engine/time/tween';
import { Component } from '../../../src/engine/tree/component';
import { director } from '../../../src/engine/tree/director';
import { layout, repeat } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { prefab } from '../../../src/engine/tree/prefab';
import { stage, useStage } from '../stage';

useStage();

const log: string[] = [];
class LifecycleLogger extends Component {
  protected override onLoad() {
    log.push('load');
  }
  protected override start() {
    log.push('start');
  }
  protected override update() {
    log.push('update');
  }
  protected override onEnable() {
    log.push('enable');
  }
  protected override onDisable() {
    log.push('disable');
  }
  protected override onDestroy() {
    log.push('destroy');
  }
}

test('the methods of a component run in their order, from loading to destruction', () => {
  log.length = 0;
  const node = new Node('win');
  node.active = false;
  node.addComponent(LifecycleLogger);
  stage.canvas.addChild(node);
  stage.run(0.1);
  expect(log).toEqual([]);
  node.active = true;
  expect(log).toEqual(['load', 'enable']);
  director.tick();
  director.tick();
  expect(log).toEqual(['load', 'enable', 'start', 'update', 'update']);
  node.destroy();
  expect([node.isValid, director.find('Canvas/win')]).toEqual([false, null]);
  expect(log.slice(5)).toEqual(['disable']);
  director.tick();
  expect(log.slice(5)).toEqual(['disable', 'destroy']);
});

test('a timer pauses while its node is inactive, and ends when the node is destroyed', () => {
  const runs: string[] = [];
  const free = new Component();
  const bound = stage.canvas.addChild(new Node()).addComponent(Component);
  free.schedule(() => runs.push('free'), 0.5, 1);
  bound.schedule(() => runs.push('bound'), 0.5);
  bound.node.active = false;
  stage.run(2);
  expect(runs).toEqual(['free', 'free']);
  bound.node.active = true;
  stage.run(1.02);
  expect(runs).toEqual(['free', 'free', 'bound', 'bound']);
  bound.node.destroy();
  stage.run(1);
  expect(runs).toHaveLength(4);
  expect(stage.count().timers).toBe(0);
});

test('a tween runs its steps in order, but a later tween of the same property replaces its movement', () => {
  const node = stage.canvas.addChild(new Node());
  let doneCount = 0;
  tween(node)
    .to(1, { x: 100 })
    .parallel(tween(node).by(1, { y: 50 }), tween(node).to(0.5, { opacity: 0 }))
    .call(() => doneCount++)
    .start();
  stage.run(1.5);
  expect([node.x, Math.round(node.y), node.opacity]).toEqual([100, 25, 0]);
  tween(node).to(0.1, { y: 0 }).start();
  stage.run(1.1);
  expect([node.y, doneCount]).toEqual([0, 1]);
  expect(stage.count().tweens).toBe(0);
});

test('a touch is reported to the uppermost node, then to its parents, and cancelled if it ends elsewhere', () => {
  const receivedEvents: string[] = [];
  const addNode = (name: string, parent: Node, size: number) => {
    const node = parent.addChild(new Node(name));
    node.setSize(size, size);
    for (const type of ['touch-start', 'touch-end', 'touch-cancel'] as const)
      node.on(type, () => receivedEvents.push(`${name} ${type.slice(6)}`));
    return node;
  };
  addNode('below', stage.canvas, 400);
  const window = addNode('window', stage.canvas, 200);
  const button = addNode('button', window, 50);
  input.down(1, 568, 300);
  input.up(1, 568, 300);
  expect(receivedEvents.splice(0)).toEqual(['button start', 'window start', 'button end', 'window end']);
  input.down(1, 568, 300);
  input.up(1, 568, 390);
  expect(receivedEvents.splice(0).slice(2)).toEqual(['button cancel', 'window cancel']);
  window.passThrough = true;
  const stop = window.on('touch-move', (event) => event.capture(window));
  input.down(1, 568, 380);
  input.move(1, 568, 390);
  stop();
  input.up(1, 568, 390);
  expect(receivedEvents.splice(0)).toEqual(['window start', 'below start', 'below cancel', 'window end']);
  button.destroy();
});

class Win extends Component {
  declare readonly title: Label;
  declare readonly icon: Node;
  chosen = '';
  choose(slot: Node) {
    this.chosen = slot.name;
  }
}
const winLayout = layout({
  name: 'Win',
  size: [300, 200],
  children: [
    { name: 'title', label: { text: '背包' }, bind: 'title' },
    { name: 'icon', bind: 'icon' },
    ...repeat(3, (i) => ({ name: `slot${i}`, at: [-100 + i * 100, 0], size: [50, 50], onClick: 'choose' })),
  ],
});
class EmptyComponent extends Component {}

test('a layout connects its nodes and clicks with the members of its component', () => {
  // @ts-expect-error the class has neither the method nor the properties
  prefab('lame', winLayout, EmptyComponent);
  const node = prefab('win', winLayout, Win).instantiate();
  stage.canvas.addChild(node);
  const win = node.ensureComponent(Win);
  expect([win.title.text, win.icon.name]).toEqual(['背包', 'icon']);
  input.down(1, 668, 300);
  input.up(1, 668, 300);
  expect(win.chosen).toBe('slot2');
});
