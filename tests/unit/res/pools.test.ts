import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ParticleSystem } from '../../../src/engine/pictures/particles';
import { Node } from '../../../src/engine/tree/node';
import { frameMgr } from '../../../src/res/animation/frame-mgr';
import { particleMgr } from '../../../src/res/animation/particle-mgr';
import { nodeMgr } from '../../../src/res/node-mgr';
import { worldView } from '../../../src/res/world-view';
import { stage, useStage } from '../stage';

useStage();

describe('task queues', () => {
  beforeEach(() => frameMgr.clear());
  const run = (frames: number) => {
    for (let i = 0; i < frames; i++) frameMgr.update();
  };

  test('a queue runs its tasks at the interval of its first one, even after an error in a task', () => {
    vi.spyOn(console, 'error').mockImplementationOnce(() => {});
    const done: string[] = [];
    frameMgr.putTask('chat', () => done.push('chat 1'), 10);
    frameMgr.putTask('chat', () => done.push('chat 2'), 1);
    frameMgr.putTask('items', () => {
      throw new Error('broken');
    });
    frameMgr.putTask('items', () => done.push('item'));
    run(9);
    expect(done).toEqual(['item']);
    run(10);
    expect(done).toEqual(['item', 'chat 1']);
    run(1);
    expect(done).toEqual(['item', 'chat 1', 'chat 2']);
  });

  test('a queue that was cleared before its first task runs a task in every frame', () => {
    const task = vi.fn();
    frameMgr.clearTask('trail');
    frameMgr.putTask('trail', task, 10);
    run(1);
    expect(task).toHaveBeenCalledOnce();
  });
});

describe('the pool of idle nodes', () => {
  const prefab = { path: 'point', instantiate: () => new Node('point') };
  const get = (condition?: () => boolean) => {
    const node = nodeMgr.getNode(prefab, stage.canvas, 'xunluPoint', condition);
    if (!node) throw new Error('no node');
    return node;
  };

  test('an idle node is used again unless the condition forbids it', () => {
    const first = get();
    nodeMgr.putNode(first, 'xunluPoint');
    expect(get(() => false)).not.toBe(first);
    expect(get()).toBe(first);
    expect(first.active).toBe(true);
    expect(get()).not.toBe(first);
  });

  test('nodes that have been idle for two minutes are destroyed', () => {
    nodeMgr.init();
    const timers = stage.clock.pendingCount;
    nodeMgr.init();
    expect(stage.clock.pendingCount).toBe(timers);
    const [old, young] = [get(), get()];
    stage.clock.advance(119_000);
    nodeMgr.putNode(old, 'xunluPoint');
    stage.clock.advance(2_000);
    nodeMgr.putNode(young, 'xunluPoint');
    stage.clock.advance(119_000);
    expect([old.isValid, young.isValid]).toEqual([false, true]);
  });
});

test('a new particle effect above the own actor replaces the previous one', () => {
  particleMgr.addPartical('snow');
  const actor = stage.canvas.addChild(new Node('ObjectRole'));
  worldView.ownActor = () => actor;
  particleMgr.addPartical('gold');
  particleMgr.addPartical('snow');
  stage.run(1);
  expect(actor.findComponents(ParticleSystem).map((system) => system.count > 10)).toEqual([true]);
  particleMgr.addPartical('unknown');
  expect(actor.children).toEqual([]);
  worldView.ownActor = () => null;
});
