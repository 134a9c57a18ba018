import { describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { Picture } from '../../../src/engine/pictures/frame';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { stage, useStage } from '../stage';
import { createSheetText, files, useFakeFiles } from './fake-files';

useStage();
useFakeFiles();

const addFiles = (...paths: string[]) => {
  for (const path of paths) files.contents.set(path, 'content');
};
const loadAndWait = (request: string | string[]) => {
  const done = vi.fn();
  resourcesMgr.handleLoad(request, done);
  stage.clock.advance(100);
  return done.mock.calls;
};

describe('addresses of files', () => {
  test.each([
    ['GameScene/head_hide.png', 'resources/GameScene/head_hide.png'],
    ['wav/50.wav', 'wav/50.wav'],
    ['map/3.bin', 'map/3.bin'],
    ['SplitResource/$bar 1#.png', 'resources/SplitResource/$bar%201%23.png'],
  ])('%s is fetched as %s', (path, url) => {
    files.contents.set(url, 'content');
    const [[result] = []] = loadAndWait(path);
    expect(result).toBeTruthy();
    expect(files.requestedPaths).toEqual([url]);
  });

  test.each([
    '',
    'data/../../secret.png',
    'data/x/..\\..\\secret.png',
    'data:image/x.png',
    'a.ttf',
    'a.font',
    'noending',
  ])('the invalid path "%s" is refused without a request', (path) => {
    expect(loadAndWait(path)).toEqual([[false]]);
    expect(files.requestedPaths).toEqual([]);
  });

  test('text files are loaded again each time and never taken from a cache', () => {
    addFiles('data/json/itemdesc.txt');
    expect(loadAndWait('data/json/itemdesc.txt')).toEqual([['content', 'data/json/itemdesc.txt']]);
    loadAndWait('data/json/itemdesc.txt');
    expect(new Set(files.requestedPaths).size).toBe(2);
    expect(resourcesMgr.getRes('data/json/itemdesc.txt')).toBe(false);
    expect(loadAndWait('data/json/missing.txt')).toEqual([[false, 'data/json/missing.txt']]);
    expect(loadAndWait('json/missing.json')).toEqual([[false]]);
  });

  test('an empty JSON file is delivered and then reported as empty', () => {
    files.contents.set('json/empty.json', null);
    const order: unknown[] = [];
    resourcesMgr.onEmptyFile = (path) => order.push(path);
    resourcesMgr.handleLoad('json/empty.json', (value, path) => order.push([value, path]));
    stage.clock.advance(100);
    expect(order).toEqual([[null, 'json/empty.json'], 'json/empty.json']);
  });
});

describe('stored copies', () => {
  test('a picture is fetched once, until it is released', () => {
    addFiles('resources/a.png');
    const [[first] = []] = loadAndWait('a.png');
    expect(loadAndWait('a.png')).toEqual([[first]]);
    expect(resourcesMgr.getRes('resources/a.png')).toBe(first);
    expect(files.requestedPaths).toHaveLength(1);
    resourcesMgr.resClean('a.png');
    expect(resourcesMgr.getRes('a.png')).toBe(false);
    loadAndWait('a.png');
    expect(files.requestedPaths).toHaveLength(2);
  });

  test('a sheet whose picture is missing fails, and is loaded completely the next time', () => {
    files.contents.set('data/items/000000.plist', createSheetText({ '000001': '{0,0}' }));
    expect(loadAndWait('data/items/000000.plist')).toEqual([[false]]);
    addFiles('data/items/000000.png');
    const [[sheet] = []] = loadAndWait('data/items/000000.plist');
    expect(sheet.getSpriteFrame('000001')).toMatchObject({ width: 20, height: 10 });
    expect(files.requestedPaths.filter((path) => path.endsWith('.plist'))).toHaveLength(2);
  });

  test('a list of files is returned in the order of the request, whatever arrives first', () => {
    addFiles('resources/a.png', 'resources/b.png', 'resources/c.png');
    files.delays.set('resources/a.png', 50);
    const [[list] = []] = loadAndWait(['a.png', 'b.png', 'c.png']);
    expect(list).toEqual(['a.png', 'b.png', 'c.png'].map((path) => resourcesMgr.getRes(path)));
  });

  test('loading a list with a missing picture fails, but the other pictures are kept', () => {
    addFiles('resources/a.png', 'resources/c.png');
    const list = ['a.png', 'b.png', 'c.png'];
    expect(loadAndWait(list)).toEqual([[false]]);
    expect(resourcesMgr.getRes(['a.png', 'c.png'])).toHaveLength(2);
    expect(resourcesMgr.getRes(list)).toBe(false);
  });

  test('a list that begins with a text file can be neither loaded nor released', () => {
    addFiles('resources/a.png');
    loadAndWait('a.png');
    expect(loadAndWait(['data/a.txt', 'data/b.txt'])).toEqual([[false]]);
    resourcesMgr.resClean(['data/a.txt', 'a.png']);
    expect(resourcesMgr.getRes('a.png')).toBeTruthy();
  });
});

describe('queued requests', () => {
  /** Runs the queues until they are empty. Returns the files in the order in which they were requested. */
  const serve = () => {
    for (let i = 0; i < 20; i++) {
      resourcesMgr.update();
      stage.clock.advance(20);
    }
    return files.requestedPaths;
  };

  test('equal requests load the file once, and an error in one callback does not stop the others', () => {
    addFiles('data/hum/1.png');
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const done: number[] = [];
    for (const number of [1, 2, 3])
      resourcesMgr.resLoad('data/hum/1.png', () => {
        done.push(number);
        if (number === 1) throw new Error('first');
      });
    expect(serve()).toEqual(['data/hum/1.png']);
    expect(done).toEqual([1, 2, 3]);
    expect(error).toHaveBeenCalledOnce();
    error.mockRestore();
  });

  /** Requests all these files. The returned list fills in the order in which they arrive. */
  const queue = (paths: string[], answered: string[] = []) => {
    for (const path of paths) resourcesMgr.resLoad(path, () => answered.push(path));
    return answered;
  };

  test('files are delivered by priority: map, bodies, hair, NPCs, weapons, monsters, others', () => {
    const late = ['resources/x.png', 'data/mon1/1.png', 'data/weapon/1.png', 'data/npc/1.png', 'data/hair/1.png'];
    const answered = queue([...late, 'data/hum/1.png', 'resources/common.png']);
    resourcesMgr.update();
    queue(['map/1/00001.png'], answered);
    files.delays.set('map/1/00001.png', 50);
    expect(serve()).toHaveLength(8);
    expect(answered).toEqual([
      'data/hum/1.png',
      'map/1/00001.png',
      'data/hair/1.png',
      'data/npc/1.png',
      'data/weapon/1.png',
      'data/mon1/1.png',
      'resources/common.png',
      'resources/x.png',
    ]);
  });

  test('a change of map drops all waiting requests except those for NPCs', () => {
    const paths = ['map/1.png', 'data/npc/1.png', 'data/mon/1.png'];
    addFiles(...paths);
    const release = vi.spyOn(Picture.prototype, 'release');
    const answered = queue(paths);
    resourcesMgr.update();
    resourcesMgr.cleanLoadList();
    expect(Config.resLoadList).toEqual([]);
    serve();
    // The first file was already being loaded.
    expect(answered).toEqual(['map/1.png', 'data/npc/1.png']);
    expect(release).toHaveBeenCalledTimes(2);
    release.mockRestore();
  });

  test('a request that a callback makes after clearing the queues is still answered', () => {
    addFiles('map/1/1.png');
    const waited = vi.fn();
    resourcesMgr.resLoad('map/1/1.png', () => {
      resourcesMgr.cleanLoadList();
      resourcesMgr.resLoad('map/2/1.png', waited);
    });
    resourcesMgr.handleLoad('map/1/1.png', () => {});
    stage.clock.advance(20);
    serve();
    expect(waited).toHaveBeenCalledOnce();
  });
});

test('files are loaded from the copy of the desktop shell, which saves the missing ones', () => {
  addFiles('data/a%20(2).png', 'copy/resources/b.png');
  files.contents.set('data/a%20(2).plist', createSheetText({}));
  const saved: string[] = [];
  resourcesMgr.localCopy = {
    baseUrl: 'http://server/copy/',
    has: (path) => path === 'resources/b.png',
    save: (url) => saved.push(url.replace('http://server/', '')),
  };
  loadAndWait('data/a (2).plist');
  loadAndWait('b.png');
  expect(files.requestedPaths.at(-1)).toBe('copy/resources/b.png');
  resourcesMgr.update();
  expect(saved).toEqual(['data/a (2).plist', 'data/a (2).png']);
  resourcesMgr.update();
  expect(saved).toHaveLength(2);
  resourcesMgr.localCopy = null;
});
