import { describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { THealthDesc } from '../../../src/defs/provisional/bodies';
import { packet } from '../../../src/net/message';
import { frameWaits } from '../../../src/world/actors/frame-waits';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { updateObjectHp } from '../../../src/world/registry/actor-updates';
import { findobject, object_list } from '../../../src/world/registry/object-list';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { findlateobject1 } from '../../../src/world/registry/targets';
import { stage } from '../stage';
import { actorMessage, createOwnActor, deliver, OWN_ID, requireActor, runFrames, showActor, useWorld } from './living';

useWorld();

const actorIds = () => object_list.map(({ id }) => id);

describe('actors that appear', () => {
  test('ten actors that are announced at once are created one per frame, in their order', () => {
    createOwnActor();
    const newcomers = Array.from({ length: 10 }, (_none, i) => 100 + i);
    deliver(...newcomers.map((id) => actorMessage(SM.TURN, { id })));
    const seen = newcomers.map(() => {
      runFrames();
      return actorIds().length - 1;
    });
    expect(seen).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);
    expect(actorIds().slice(1)).toEqual(newcomers);
  });

  test('an actor that is reported dead before it is created is dead as soon as it appears', () => {
    createOwnActor();
    deliver(actorMessage(SM.TURN, { id: 8 }), actorMessage(SM.TURN, { dir: 2 }), actorMessage(SM.DEATH, { dir: 6 }));
    runFrames(2);
    expect(requireActor()).toMatchObject({ is_die: true, cur_state: 6, cur_dir: 6 });
  });

  test.each([
    ['is teleported', [actorMessage(SM.SPACEMOVE_SHOW, { x: 30 })], 30, false],
    [
      'dies',
      [actorMessage(SM.DEATH, { x: 11 }), actorMessage(SM.WALK, { x: 12 }), actorMessage(SM.WALK, { x: 13 })],
      11,
      true,
    ],
  ])('an actor who %s before he is created appears in that place and state', (_case, news, x, is_die) => {
    createOwnActor();
    deliver(actorMessage(SM.TURN), ...news);
    runFrames(60);
    expect(requireActor()).toMatchObject({ grid: { x }, is_die });
  });

  test.each([
    ['leaves', packet(SM.DISAPPEAR, { record: 7 })],
    ['is teleported away', packet(SM.SPACEMOVE_HIDE, { record: 7, tag: 10, series: 10 })],
  ])('an actor who %s before he is created never appears, unless the server announces him again', (_case, farewell) => {
    createOwnActor();
    deliver(actorMessage(SM.TURN), farewell);
    runFrames(3);
    expect(actorIds()).toEqual([OWN_ID]);
    deliver(actorMessage(SM.TURN));
    runFrames();
    expect(actorIds()).toEqual([OWN_ID, 7]);
  });

  test('a message about a blow does not create an unknown actor, because it contains no look', () => {
    createOwnActor();
    deliver(packet(SM.HIT, { record: 7, text: '0' }));
    runFrames();
    expect(actorIds()).toEqual([OWN_ID]);
  });

  test('a corpse that comes into view is dead and cannot become a target', () => {
    createOwnActor();
    const body = showActor({}, SM.SKELETON);
    expect(body.is_die).toBe(true);
    expect(findlateobject1({ x: 10, y: 10 }, 9)).toBeNull();
  });

  test('messages for a missing actor wait until it appears, but no longer than ten seconds', () => {
    const heard: number[] = [];
    const hear = ({ id }: ObjectRole) => heard.push(id);
    createOwnActor();
    ObjectManage.putTask(7, hear);
    ObjectManage.putTask(99, hear);
    deliver(actorMessage(SM.TURN));
    runFrames(4);
    expect(heard).toEqual([7]);
    stage.run(11);
    runFrames(4);
    deliver(actorMessage(SM.TURN, { id: 99 }));
    runFrames(4);
    expect(heard).toEqual([7]);
  });

  test('waiting messages for an actor are handled in their order, and are dropped when it leaves', () => {
    const heard: number[] = [];
    const hear = (one: number) => ObjectManage.putTask(7, () => heard.push(one));
    createOwnActor();
    hear(0);
    deliver(actorMessage(SM.TURN), packet(SM.DISAPPEAR, { record: 7 }));
    hear(1);
    deliver(actorMessage(SM.TURN), actorMessage(SM.TURN, { id: 8 }));
    hear(2);
    runFrames();
    hear(3);
    runFrames(6);
    expect(heard).toEqual([1, 2, 3]);
  });

  test('messages for missing actors do not delay the creation of another actor', () => {
    createOwnActor();
    for (let id = 50; id < 80; id++) ObjectManage.putTask(id, () => {});
    deliver(actorMessage(SM.TURN));
    runFrames();
    expect(actorIds()).toEqual([OWN_ID, 7]);
  });

  test('an actor that cannot be created does not stop the others', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    createOwnActor();
    deliver(actorMessage(SM.TURN, { id: 8 }), actorMessage(SM.TURN, { id: 9 }));
    vi.spyOn(ObjectRole.prototype, 'initdata').mockImplementationOnce(() => {
      throw new Error('damaged');
    });
    runFrames(2);
    expect(error).toHaveBeenCalledOnce();
    vi.restoreAllMocks();
    expect(actorIds()).toEqual([OWN_ID, 9]);
  });
});

describe('actors that leave', () => {
  test('the node of an actor that has left is reused, and destroyed after some minutes without use', () => {
    createOwnActor();
    const [first, second] = [showActor(), showActor({ id: 8 })];
    const { node } = first;
    deliver(packet(SM.DISAPPEAR, { record: 8 }), packet(SM.DISAPPEAR, { record: 7 }));
    expect(node.active).toBe(false);
    expect(showActor()).toBe(first);
    expect(showActor({ id: 9, hum: {} })).toBe(second);
    expect(second).toMatchObject({ is_die: false, type: 3 });
    deliver(packet(SM.DISAPPEAR, { record: 7 }));
    stage.run(181);
    expect(node.isValid).toBe(false);
  });

  test('messages that remove an actor do not remove the own actor', () => {
    const own = createOwnActor();
    for (const ident of [SM.DISAPPEAR, SM.HIDE, SM.SPACEMOVE_HIDE]) deliver(packet(ident, { record: OWN_ID }));
    expect([findobject(OWN_ID), ObjectRole.own]).toEqual([own, own]);
  });

  test('a change of map removes all actors except the own one, and drops their waiting messages', () => {
    const own = createOwnActor();
    showActor();
    deliver(actorMessage(SM.TURN, { id: 8 }));
    const late = vi.fn();
    ObjectManage.putTask(7777, late);
    own.useDefaultRes = false;
    ObjectManage.delobject();
    runFrames(5);
    expect(actorIds()).toEqual([OWN_ID]);
    expect(own.useDefaultRes).toBe(true);
    expect(findobject(7)).toBeNull();
    showActor({ id: 7777 });
    runFrames(5);
    expect(late).not.toHaveBeenCalled();
  });

  test('the removal of the game scene leaves no listeners, timers or tweens behind', () => {
    const before = stage.count();
    createOwnActor();
    for (let id = 10; id < 20; id++) showActor({ id });
    ObjectManage.resetData();
    stage.canvas.removeAllChildren();
    stage.run(1);
    const { listeners, timers, tweens } = stage.count();
    // The four listeners for the end of actions are removed with the registry.
    expect([listeners, timers, tweens]).toEqual([before.listeners - 4, before.timers, before.tweens]);
  });
});

describe('the regular update of all actors', () => {
  test.each([
    ['a step at full speed advances one frame per update', { nMoveSpeed: 1000 }, 6],
    ['a step advances one frame per update if the server sets no speed', { btItemSpeed: 0 }, 6],
    ['a step at the lowest speed advances one frame every six updates', { nMoveSpeed: 0 }, 36],
  ])('%s', (_case, config, beats) => {
    Config.g_ClientConfig = config;
    createOwnActor();
    const walker = showActor();
    runFrames(6);
    ObjectManage.update();
    deliver(actorMessage(SM.WALK, { x: 11, dir: 2 }));
    let count = 0;
    const places: number[] = [];
    while (walker.grid.x === 10 && count < 100) {
      runFrames();
      count += 1;
      places.push(walker.node.x);
    }
    expect(count).toBeGreaterThanOrEqual(beats - 5);
    expect(count).toBeLessThanOrEqual(beats + 6);
    expect(places).toEqual([...places].sort((a, b) => a - b));
    expect(places.at(-1)).toBe(48 * 11);
  });

  test('an actor that is removed during the update does not keep others from being updated', () => {
    createOwnActor();
    const others = [7, 8, 9].map((id) => showActor({ id }));
    const asked: number[] = [];
    for (const one of others) {
      one.play_time = 0;
      frameWaits.checkInNextTick(one);
      vi.spyOn(one, 'updateselfskin').mockImplementation(() => {
        asked.push(one.id);
        if (one.id === 9) ObjectManage.delobject(7);
      });
    }
    runFrames(20);
    expect(asked.slice(0, 2)).toEqual([9, 8]);
    expect(asked).not.toContain(7);
  });
});

test('health that arrives before its actor has been created is kept', () => {
  createOwnActor();
  const bytes = THealthDesc.write({ HP: 20, MaxHP: 30, Level: 4 });
  deliver(actorMessage(SM.TURN), packet(SM.HEALTHSPELLCHANGED, { record: 7, bytes }));
  runFrames(3);
  expect(requireActor().m_Abil).toMatchObject({ HP: 20, MaxHP: 30 });
});

test('a hundred health messages for an actor that is not created yet do not delay the next actor', () => {
  createOwnActor();
  const blows = Array.from({ length: 100 }, (_none, i) => THealthDesc.write({ HP: 100 - i, MaxHP: 100, Level: 4 }));
  deliver(actorMessage(SM.TURN), ...blows.map((bytes) => packet(SM.HEALTHSPELLCHANGED, { record: 7, bytes })));
  deliver(actorMessage(SM.TURN, { id: 8 }));
  runFrames(3);
  expect([actorIds(), requireActor().m_Abil.HP]).toEqual([[OWN_ID, 7, 8], 1]);
});

test('health 0 empties the health bar, but does not replace the stored health', () => {
  createOwnActor();
  const { labels, m_Abil } = showActor();
  updateObjectHp(7, { hp: 30, maxHp: 40 });
  updateObjectHp(7, { hp: 0, maxHp: 40 });
  expect([m_Abil.HP, m_Abil.MaxHP, labels?.curBlood]).toEqual([30, 40, 0]);
});

test('the step of an actor without animation frames still ends', () => {
  createOwnActor();
  Config.obj_config = {};
  const walker = showActor({ id: 7, race: 99, look: 1, x: 5, y: 5 });
  deliver(actorMessage(SM.WALK, { id: 7, race: 99, look: 1, x: 6, y: 5 }));
  runFrames(3);
  expect([walker.obj_frames.length, walker.grid, walker.is_moveing]).toEqual([0, { x: 6, y: 5 }, false]);
});
