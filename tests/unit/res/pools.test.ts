import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ParticleSystem } from '../../../src/engine/pictures/particles';
import { Node } from '../../../src/engine/tree/node';
import { frameMgr } from '../../../src/res/animation/frame-mgr';
import { particleMgr } from '../../../src/res/animation/particle-mgr';
import { nodeMgr } from '../../../src/res/node-mgr';
import { worldView } from '../../../src/res/world-view';
import { stage, useStage } from '../stage';

useStage();

describe('tasks by frame', () => {
  beforeEach(() => frameMgr.clear());
  const run = (frames: number) => {
    for (let i = 0; i < frames; i++) frameMgr.update();
  };

  test('a queue keeps the period of its first task, and one that throws does not stop the rest', () => {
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

  test('a queue that was emptied before its first task runs every frame', () => {
    const task = vi.fn();
    frameMgr.clearTask('trail');
    frameMgr.putTask('trail', task, 10);
    run(1);
    expect(task).toHaveBeenCalledOnce();
  });
});

describe('idle nodes', () => {
  const prefab = { path: 'point', make: () => new Node('point') };
  const get = (condition?: () => boolean) => {
    const node = nodeMgr.getNode(prefab, stage.canvas, 'xunluPoint', condition);
    if (!node) throw new Error('no node');
    return node;
  };

  test('are handed out again unless the condition forbids it', () => {
    const first = get();
    nodeMgr.putNode(first, 'xunluPoint');
    expect(get(() => false)).not.toBe(first);
    expect(get()).toBe(first);
    expect(first.active).toBe(true);
    expect(get()).not.toBe(first);
  });

  test('go after two minutes; starting the sweeps again does not add to them', () => {
    nodeMgr.init();
    const timers = stage.clock.pending;
    nodeMgr.init();
    expect(stage.clock.pending).toBe(timers);
    const [old, young] = [get(), get()];
    stage.clock.advance(119_000);
    nodeMgr.putNode(old, 'xunluPoint');
    stage.clock.advance(2_000);
    nodeMgr.putNode(young, 'xunluPoint');
    stage.clock.advance(119_000);
    expect([old.isValid, young.isValid]).toEqual([false, true]);
  });
});

test('one rain of particles at a time, over the own actor', () => {
  particleMgr.addPartical('snow');
  const actor = stage.canvas.addChild(new Node('ObjectRole'));
  worldView.ownActor = () => actor;
  particleMgr.addPartical('gold');
  particleMgr.addPartical('snow');
  stage.run(1);
  expect(actor.all(ParticleSystem).map((system) => system.count > 10)).toEqual([true]);
  particleMgr.addPartical('unknown');
  expect(actor.children).toEqual([]);
  worldView.ownActor = () => null;
});
