import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Node } from '../../../src/engine/tree/node';
import { Animationmodule, type AnimationSpec } from '../../../src/res/animation/animation-module';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import { worldView } from '../../../src/res/world-view';
import { stage, useStage } from '../stage';
import { createSheetText, files, useFakeFiles } from './fake-files';

useStage();
useFakeFiles();

const SHEET = 'data/effect/000000.plist';
const frameNames = Array.from({ length: 10 }, (_, i) => `00000${i}`);

beforeEach(() => {
  setSaveData('g_atlasRule', JSON.stringify({ data: { effect: { '0-19': 10 }, fire: { '0-9': 10 } } }));
  clearImageSetCache(true);
  files.contents.set(SHEET, createSheetText(Object.fromEntries(frameNames.map((name, i) => [name, `{${i},-5}`]))));
  files.contents.set('data/effect/000000.png', 'picture');
  Animationmodule.clearAniCacheAssets(true);
  Config.g_ani_keeplist.clear();
});

const playEffect = (options: Partial<AnimationSpec> = {}) => {
  const ani = Animationmodule.playframe({
    root: stage.canvas,
    path: 'data/effect/',
    start: 0,
    end: 9,
    time: 100,
    loop: false,
    ...options,
  });
  if (!ani) throw new Error('nothing plays');
  return ani;
};
/** Lets the queued sheets arrive. */
const loadQueuedSheets = () => {
  resourcesMgr.update();
  stage.clock.advance(30);
};

describe('playing an animation', () => {
  test('an animation of ten pictures ends after 1.56 seconds, disappears and calls back', () => {
    const target = { ended: vi.fn() };
    const ani = playEffect({ target, callback: target.ended });
    expect(ani.name).toBe('effect-0-9');
    loadQueuedSheets();
    stage.run(1.5);
    expect(ani.isValid).toBe(true);
    stage.run(0.1);
    expect(ani.isValid).toBe(false);
    expect(target.ended).toHaveBeenCalledOnce();
    expect(Animationmodule.ani_list).toEqual([]);
  });

  test('each picture is placed at the offset that its sheet gives', () => {
    const ani = playEffect({ position: { x: 100, y: 50 } });
    loadQueuedSheets();
    expect([ani.node.x, ani.node.y]).toEqual([100 + 0 + 10, 50 - (-5 + 5)]);
    stage.run(0.17);
    expect([ani.node.x, ani.node.y]).toEqual([100 + 1 + 10, 50]);
  });

  test.each(['fetched', 'there already'])(
    'a fixed animation ignores the offsets of its pictures when they are %s',
    (when) => {
      if (when !== 'fetched') {
        playEffect();
        loadQueuedSheets();
      }
      const ani = playEffect({ isFixed: true });
      loadQueuedSheets();
      stage.run(0.17);
      expect([ani.node.x, ani.node.y]).toEqual([0, 0]);
    },
  );

  test('an animation on an actor is placed relative to his feet', () => {
    const actor = stage.canvas.addChild(new Node('ObjectRole'));
    const ani = playEffect({ root: actor });
    loadQueuedSheets();
    expect([ani.node.x, ani.node.y, ani.tag]).toEqual([-25 + 10, 20, '#1']);
  });

  test('an animation played backwards begins with its last picture, and so do later ones that reuse its clip', () => {
    const ani = playEffect({ reverse: true });
    loadQueuedSheets();
    const sheet = resourcesMgr.getRes(SHEET);
    const last = sheet ? sheet.getSpriteFrame('000009') : undefined;
    expect(ani.node.getComponent(Sprite)?.frame).toBe(last);
    const second = playEffect();
    expect(second.node.getComponent(Sprite)?.frame).toBe(last);
  });

  test('a picture that is missing in the sheet is skipped without shortening the animation', () => {
    files.contents.set(SHEET, createSheetText({ '000000': '{0,0}', '000001': '{0,0}' }));
    const ani = playEffect();
    loadQueuedSheets();
    expect([ani.currentClip?.frames.length, ani.currentClip?.duration]).toEqual([2, 1.5625]);
  });

  test('an animation without a sheet loads each picture by its own path', () => {
    for (const number of [1, 2]) files.contents.set(`resources/Animation/door/00000${number}.png`, 'picture');
    const firstPlay = vi.fn();
    playEffect({ path: 'Animation/door/', start: 1, end: 2, firstPlay });
    loadQueuedSheets();
    expect(files.requestedPaths).toEqual([1, 2].map((number) => `resources/Animation/door/00000${number}.png`));
    expect(firstPlay).toHaveBeenCalledOnce();
  });

  test('no animation is created if its sheet or its parent node is missing', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const children = stage.canvas.children.length;
    const nothing = { root: stage.canvas, path: 'data/unknown/', start: 0, end: 3 };
    expect(Animationmodule.playframe(nothing)).toBeNull();
    expect(Animationmodule.playframe({ ...nothing, root: null })).toBeNull();
    expect(stage.canvas.children).toHaveLength(children);
    warn.mockRestore();
  });
});

describe('removing or keeping an animation', () => {
  test('an animation that is removed before its pictures arrive does not appear later', () => {
    const ani = playEffect();
    Animationmodule.removeAniname('effect-0-9');
    loadQueuedSheets();
    stage.run(0.1);
    expect(ani.isValid).toBe(false);
  });

  test('each removed animation calls back once, even if a callback throws an error', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const callback = vi.fn(() => {
      Animationmodule.removeAniname('effect-0-9');
      throw new Error('callback');
    });
    const all = [playEffect({ target: {}, callback }), playEffect({ target: {}, callback })];
    Animationmodule.clearAniCacheAssets(true);
    expect(callback).toHaveBeenCalledTimes(2);
    expect([all.map((ani) => ani.isValid), Animationmodule.ani_list]).toEqual([[false, false], []]);
    error.mockRestore();
  });

  test('an animation in a hidden window continues when the window is shown again', () => {
    const win = stage.canvas.addChild(new Node());
    const ani = playEffect({ root: win, loop: true });
    loadQueuedSheets();
    stage.run(0.17);
    win.active = false;
    stage.run(0.5);
    const { x } = ani.node;
    win.active = true;
    stage.run(0.16);
    expect(ani.node.x).toBe(x + 1);
  });

  test('an animation whose node is destroyed is removed from the list', () => {
    playEffect({ loop: true }).node.destroy();
    stage.run(0.05);
    expect(Animationmodule.ani_list).toEqual([]);
  });

  test.each<[string, boolean, string, (ani: ReturnType<typeof playEffect>) => void]>([
    ['an ordinary effect is removed together with its sheet', false, 'MapLayer', () => {}],
    ['the glow of an item in an open window stays', true, 'BagWin', () => {}],
    [
      'an animation with a protected name stays',
      true,
      'MapLayer',
      (ani) => {
        ani.name = 'skilllockani';
      },
    ],
    [
      'an animation on the own actor stays',
      true,
      'ObjectRole',
      (ani) => {
        worldView.ownActor = () => ani.node.parent;
      },
    ],
  ])('when the map changes, %s', (_case, stays, parent, prepare) => {
    const ani = playEffect({ loop: true, root: stage.canvas.addChild(new Node(parent)) });
    prepare(ani);
    loadQueuedSheets();
    Animationmodule.clearAniCacheAssets();
    worldView.ownActor = () => null;
    expect(ani.isValid).toBe(stays);
    expect(resourcesMgr.getRes(SHEET) !== false).toBe(stays);
  });

  test('an animation that survives a change of map still gets its pictures', () => {
    const mark = playEffect({ loop: true });
    mark.name = 'skilllockani';
    resourcesMgr.cleanLoadList();
    Animationmodule.clearAniCacheAssets();
    loadQueuedSheets();
    expect(mark.node.getComponent(Sprite)?.frame).toBeTruthy();
  });

  test('the sheet of an ended effect is kept while another animation uses it', () => {
    const mark = playEffect({ loop: true, start: 0, end: 4 });
    mark.name = 'skilllockani';
    // The mark needs two sheets; only the first one is exempt by name.
    mark._urls = ['data/fire/000000.plist', SHEET];
    playEffect();
    loadQueuedSheets();
    Animationmodule.removeAniname('effect-0-9');
    Animationmodule.clearAniCacheAssets();
    expect(resourcesMgr.getRes(SHEET)).toBeTruthy();
    Animationmodule.clearAniCacheAssets(true);
    expect(resourcesMgr.getRes(SHEET)).toBe(false);
  });
});
