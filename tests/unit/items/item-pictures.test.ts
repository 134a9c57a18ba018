import { beforeEach, expect, test } from 'vitest';
import { HeroBagItem, heroBagItem } from '../../../src/companions/hero/hero-bag-item';
import { Config } from '../../../src/defs/config';
import { Node } from '../../../src/engine/tree/node';
import { showItemeffect } from '../../../src/items/cells/item-pictures';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { start } from '../../../src/res/index';
import { setSaveData } from '../../../src/res/loading/save-data';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage } from '../stage';
import { createItem, useBelongings } from './belongings';

useBelongings();
useFakeFiles();
beforeEach(() => {
  start();
  const inOneSheet = { '0-99': 100 };
  setSaveData('g_atlasRule', JSON.stringify({ data: { items: inOneSheet, glow: inOneSheet } }));
  clearImageSetCache(true);
  for (const pack of ['items', 'glow']) {
    files.contents.set(`data/${pack}/000000.plist`, createSheetText({ '000007': '{0,0}' }));
    files.contents.set(`data/${pack}/000000.png`, 'picture');
  }
});

test('an item plays its new effect after an upgrade, and an unchanged effect goes on', () => {
  Config.g_pak_list = ['', 'glow'];
  const icon = stage.canvas.addChild(new Node('icon'));
  const effectAfter = (EffectStartOffSet: number) => {
    const effect = { EffectFileIndex: 1, EffectStartOffSet, EffectImageCount: 5 };
    showItemeffect(icon, createItem(effect, { MakeIndex: 77 }));
    return Animationmodule.ani_list;
  };
  const [plain] = effectAfter(0);
  expect(effectAfter(0)).toEqual([plain]);
  expect(effectAfter(20).map(({ clipName }) => clipName)).toEqual(['glow-20-24']);
});

test.each([
  ['material', { StdMode: 17, Reserved: 1, Reserved1: 20 }, 'x5'],
  ['material that the player could not stack', { StdMode: 17, Reserved: 1, Reserved1: 0 }, 'x5'],
  ['material without stacks', { StdMode: 17, Reserved: 0, Reserved1: 20 }, ''],
])('the bag of the hero shows the number of pieces: %s', (_case, kind, number) => {
  const cell = stage.canvas.addChild(heroBagItem.instantiate()).ensureComponent(HeroBagItem);
  cell.show(createItem({ ...kind, Looks: 7 }, { Dura: 4 }), false);
  stage.run(0.3);
  expect(cell.itemNum.text).toBe(number);
});
