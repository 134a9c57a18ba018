import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { rgbCode } from '../../../src/defs/palette';
import { input } from '../../../src/engine/controls/input';
import { GlyphText } from '../../../src/engine/text/glyph-text';
import { Node } from '../../../src/engine/tree/node';
import { packet } from '../../../src/net/message';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { setSaveData } from '../../../src/res/loading/save-data';
import { dropItemMgr } from '../../../src/world/ground/drop-item-mgr';
import { setItemlist } from '../../../src/world/ground/item-filter';
import { mapLayer } from '../../../src/world/map/map-layers';
import { parseDropItem } from '../../../src/world/net/item-handlers';
import { createSheetText, files } from '../res/fake-files';
import { stage } from '../stage';
import { deliver, OWN_ID, runFrames, useWorld } from './living';

useWorld();

const SHEET = 'data/dnitems/000000';
const itemMessage = (id: number, name = '铁剑') =>
  packet(SM.ITEMSHOW, { record: id, param: 10, tag: 12, series: 5, text: `255/${name}` });
const hideMessage = (id: number, picker = 0) => packet(SM.ITEMHIDE, { record: id, text: String(picker) });
const visibleNodes = (layer: 'mapItemImgLayer' | 'mapItemLabLayer') =>
  mapLayer(layer)?.children.filter(({ active }) => active) ?? [];
let bag: Node;
const countFlyingIcons = () => bag.parent?.children.filter(({ name }) => name === 'pickedItem').length;

beforeEach(() => {
  setSaveData('g_atlasRule', JSON.stringify({ data: { dnitems: { '0-9999': 1000 } } }));
  clearImageSetCache(true);
  deliver(packet(SM.REFRESHVIEWRANGE));
  const main = stage.canvas.addChild(new Node('UIMain'));
  bag = new Node('btn_bag0');
  main.addChild(new Node('typeH5')).addChild(new Node('funBtn')).addChild(bag).setPosition(100, 50);
  if (Config.CurScene) Config.CurScene.UIMain = main;
  files.contents.set(`${SHEET}.plist`, createSheetText({ '000005': '{0,0}' })).set(`${SHEET}.png`, '');
  const wanted = { 铁剑: { itemname: '铁剑', isshow: true }, 木剑: { itemname: '木剑', special: true } };
  setSaveData('AllItemList', JSON.stringify(wanted));
  setItemlist();
  dropItemMgr.init();
});

/** Runs frames until all requested pictures are drawn. */
const drawPictures = () => runFrames(12);

test('every item on the ground has an icon, but only the items that the player has chosen show a name', () => {
  deliver(itemMessage(30), itemMessage(30, '木剑'), itemMessage(31, '石头'));
  drawPictures();
  expect(visibleNodes('mapItemImgLayer').map(({ name, x, y }) => [name, x, y])).toEqual([
    ['item-img-30', 480, -384],
    ['item-img-31', 480, -384],
  ]);
  expect(visibleNodes('mapItemLabLayer').map((node) => [node.name, node.getComponent(GlyphText)?.text])).toEqual([
    ['item-lab-30', '铁剑'],
  ]);
});

test.each([
  ['the standard colour', false, 8],
  ['its own colour if it is marked as special', true, 249],
])('the name of an item on the ground has %s', (_case, special, index) => {
  setSaveData('AllItemList', JSON.stringify({ 短刀: { itemname: '短刀', isshow: true, special } }));
  setItemlist();
  deliver(packet(SM.ITEMSHOW, { record: 30, param: 10, tag: 12, series: 5, text: '249/短刀' }));
  drawPictures();
  expect(visibleNodes('mapItemLabLayer')[0]?.getComponent(GlyphText)?.color).toBe(rgbCode.Get2RGB(index));
});

test('an item that disappears before its picture has loaded is never drawn', () => {
  deliver(itemMessage(30));
  runFrames();
  deliver(hideMessage(30));
  drawPictures();
  expect(visibleNodes('mapItemImgLayer')).toEqual([]);
});

test('an item that does not exist on the server is removed from the ground', () => {
  deliver(itemMessage(30));
  drawPictures();
  deliver(packet(SM.IS_FALSE_ARTICLE, { record: 30, param: 1 }));
  expect(visibleNodes('mapItemImgLayer')).toHaveLength(1);
  deliver(packet(SM.IS_FALSE_ARTICLE, { record: 30 }));
  expect(visibleNodes('mapItemImgLayer')).toEqual([]);
});

test('an item that the player picks up flies into the bag, but of several at once only the first', () => {
  deliver(itemMessage(1), itemMessage(31), itemMessage(32), itemMessage(33));
  drawPictures();
  deliver(hideMessage(1, 99));
  expect(countFlyingIcons()).toBe(0);
  deliver(hideMessage(31, OWN_ID), hideMessage(32, OWN_ID));
  expect([countFlyingIcons(), visibleNodes('mapItemImgLayer').length]).toEqual([1, 1]);
  deliver(packet(SM.REFRESHVIEWRANGE));
  expect([countFlyingIcons(), visibleNodes('mapItemImgLayer'), visibleNodes('mapItemLabLayer')]).toEqual([1, [], []]);
  stage.run(1);
  expect(bag.parent?.child('pickedItem')?.x).toBeCloseTo(100);
  stage.run(0.6);
  expect(countFlyingIcons()).toBe(0);
});

test('a tap on the icon of an item makes its cell the goal', () => {
  deliver(itemMessage(30));
  drawPictures();
  const [icon] = visibleNodes('mapItemImgLayer');
  if (!icon) throw new Error('no icon');
  const { x, y } = icon.worldPosition;
  input.down(1, x, y);
  input.up(1, x, y);
  expect([dropItemMgr.is_has_item, dropItemMgr.pos]).toEqual([true, { x: 10, y: 12 }]);
});

test('on the desktop, the name of an item on the ground appears a moment later', () => {
  Config.g_isOnWindows = true;
  deliver(itemMessage(30));
  drawPictures();
  const text = visibleNodes('mapItemLabLayer')[0]?.getComponent(GlyphText);
  expect(text?.text).toBe('');
  stage.run(0.3);
  expect(text?.text).toBe('铁剑');
  Config.g_isOnWindows = false;
});

test.each([
  ['249/铁剑', { Color: 249, Name: '铁剑' }],
  ['249/a/b|more', { Color: 249, Name: 'a/b' }],
  ['9/x;2/10/4/-5/6/120/TRUE', { DropEffectFileIndex: 2, DropEffectOffsetX: -5, DropEffectNormalDraw: true }],
  ['9/x;2/10/4/-5/6/120', { Name: 'x' }],
])('an item on the ground is read from the text %s', (text, item) => {
  expect(parseDropItem(text)).toMatchObject(item);
});
