import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { Button } from '../../../src/engine/controls/button';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { findImg, loadImgEx } from '../../../src/npc/dialog-pictures';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { loadImg, loadImgData } from '../../../src/res/animation/pack-pictures';
import { start } from '../../../src/res/index';
import { loadPicture, loadResLocal, loadResLocalButton } from '../../../src/res/loading/pictures';
import { clearResByUrl } from '../../../src/res/loading/release';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import { addLabel } from '../../../src/ui/add-label';
import { publicLayoutNode } from '../../../src/ui/window-row';
import { stage, useStage } from '../stage';
import { createSheetText, files, useFakeFiles } from './fake-files';

useStage();
useFakeFiles();

const SHEET = 'data/items/000300.plist';
beforeEach(() => {
  start();
  setSaveData('g_atlasRule', JSON.stringify({ data: { items: { '0-9999': 100 }, stateitem: { '0-99': 100 } } }));
  clearImageSetCache(true);
  files.contents.set(SHEET, createSheetText({ '000345': '{3,5}' }));
  files.contents.set('data/items/000300.png', 'picture');
  for (const name of ['a', 'b']) files.contents.set(`resources/${name}.png`, 'picture');
});
const addSprite = () => stage.canvas.addChild(new Node()).addComponent(Sprite);

describe('pictures of the interface', () => {
  test('of two quick changes of a picture, only the later one is shown and reported', () => {
    files.delays.set('resources/a.png', 50);
    const sprite = addSprite();
    const [first, second] = [vi.fn(), vi.fn()];
    loadResLocal('a.png', sprite, first);
    loadResLocal('b.png', sprite, second);
    stage.clock.advance(100);
    expect(sprite.frame).toBe(resourcesMgr.getRes('b.png'));
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);
  });

  test('sprites with the same picture load it only once', () => {
    const done = vi.fn();
    const sprites = [addSprite(), addSprite(), addSprite()];
    for (const sprite of sprites) loadResLocal('a.png', sprite, done);
    sprites[0]?.node.destroy();
    stage.clock.advance(100);
    expect(files.requestedPaths).toEqual(['resources/a.png']);
    expect(done).toHaveBeenCalledTimes(2);
  });

  test('an error in one callback does not keep other sprites from getting the same picture', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const second = addSprite();
    loadPicture('a.png', () => {
      throw new Error('first');
    });
    loadResLocal('a.png', second);
    stage.clock.advance(100);
    expect(second.frame).not.toBeNull();
    error.mockRestore();
  });

  test('the picture for the pressed state of a button is loaded in advance', () => {
    const button = stage.canvas.addChild(new Node()).addComponent(Button);
    loadResLocalButton('a.png', 'b.png', button);
    stage.clock.advance(100);
    expect(button.node.getComponent(Sprite)?.frame).toBe(resourcesMgr.getRes('a.png'));
    expect(resourcesMgr.getRes('b.png')).toBeTruthy();
  });
});

describe('numbered packs', () => {
  test.each([
    [9999, 'data/items/009900.plist', '009999'],
    [10000, '', '000000'],
  ])('picture number %i gives the sheet "%s" and the name "%s"', (id, plist, img) => {
    expect(loadImgData(id, 'items')).toEqual({ plist, img });
  });

  test('a picture of a pack is loaded with its sheet, and an unknown pack is reported as a failure', () => {
    const [loaded, failed] = [vi.fn(), vi.fn()];
    loadImg(345, 'items', loaded, failed, true);
    stage.clock.advance(100);
    expect(loaded).toHaveBeenCalledWith(
      expect.objectContaining({ nOffset: { atlas: SHEET, img: '000345' }, path: 'data/items/000300.png' }),
    );
    expect(Config.npcDiyRes).toContain(SHEET);
    loadImg(1, 'unknown', loaded);
    expect(loaded).toHaveBeenCalledTimes(1);
    loadImg(1, 'unknown', loaded, failed);
    expect(failed).toHaveBeenCalledWith('图集路径不匹配');
    expect(loaded).toHaveBeenLastCalledWith();
  });

  test.each([
    ['shown even if some of its pictures are missing', [345, 745], 1],
    ['not shown if all of its pictures are missing', [745], 0],
  ])('a dialog is %s', (_case, frames, times) => {
    const done = vi.fn();
    vi.spyOn(console, 'log').mockImplementation(() => {});
    loadImgEx(
      frames.map((frame) => ({ pack: 'items', frame })),
      done,
    );
    stage.clock.advance(100);
    expect(done).toHaveBeenCalledTimes(times);
    expect(findImg({ pack: 'items', frame: 345 })?.offsetX).toBe(times ? 3 : undefined);
  });

  test('releasing the path of a frame releases its sheet', () => {
    resourcesMgr.handleLoad(SHEET, () => {});
    stage.clock.advance(100);
    clearResByUrl('data/items/000345');
    expect(resourcesMgr.getRes(SHEET)).toBe(false);
  });
});

test.each([
  [249, '#ff0000'],
  ['249', '#ff0000'],
  [7, '#c0c0c0'],
  ['#00ff12', '#00ff12'],
])('a label with the colour %s is drawn in %s', (color, expected) => {
  expect(addLabel({ text: '字', color }).getComponent(Label)?.color).toBe(expected);
});

test('windows that are shown side by side lie directly above the bag window', () => {
  const box = stage.canvas.addChild(new Node('UIBox'));
  const shared = publicLayoutNode();
  for (const name of ['BagWin', 'Other']) box.addChild(new Node(name));
  expect(publicLayoutNode()).toBe(shared);
  expect(box.children.map((node) => node.name)).toEqual(['BagWin', 'publicLayoutNode', 'Other']);
});
