import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { holdPlayer, releasePlayer } from '../../../src/defs/may-act';
import { rgbCode } from '../../../src/defs/palette';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { DragItem, dragItem } from '../../../src/items/cells/drag-item';
import { MessageTable } from '../../../src/net/dispatcher';
import { Message, packet } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { findImg } from '../../../src/npc/dialog-pictures';
import { handlers, listen, windows } from '../../../src/npc/index';
import { findNpcWindow } from '../../../src/npc/new-npc-win';
import { talkTo } from '../../../src/play/talking';
import { ComAnim } from '../../../src/res/animation/com-anim';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import { MainScene } from '../../../src/scene/main-scene';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { windowRegistry } from '../../../src/ui/windows';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { createItem } from '../items/belongings';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();
prefabs.add([alertPrefab]);
const table = new MessageTable();
table.add(...handlers);
windowRegistry.add(windows);

beforeEach(() => {
  stage.canvas.addChild(new Node('UIBox'));
  stage.canvas.addComponent(MainScene);
  setSaveData('g_atlasRule', JSON.stringify({ data: { wins: { '0-99': 100 } } }));
  clearImageSetCache(true);
  files.contents.set('data/wins/000000.plist', createSheetText({ '000007': '{0,0}' }));
  files.contents.set('data/wins/000000.png', 'picture');
  files.contents.set('resources/gameres/png/npc_di.png', 'picture');
  Config.g_pak_list = ['other', 'wins'];
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

const receiveText = (ident: number, text: string, record = 0, param = 0, tag = 0, series = 0) =>
  table.onhandlmsg(new Message(ident, record, param, tag, series, packet(ident, { text }).body));
/** Opens a window whose background the server chooses: picture 7 of pack 1. */
const openOwnWindow = (corner: number, x = 0, y = 0, pack = 1) =>
  receiveText(SM.OPENBIGMERCHANTBIGDLG, `0/0/${pack}`, (x & 0xffff) | (y << 16), 7, corner, 0x101);
const pageLabels = () => findNpcWindow()?.node.child('Show_gb')?.findComponents(Label) ?? [];
const pageText = () =>
  pageLabels()
    .map(({ text }) => text)
    .join();

// The picture is 20 wide and 10 high, the screen 1136 × 600.
test.each([
  [0, 0, 0, [-558, 295]],
  [1, -8, 0, [550, 295]],
  [2, 0, -5, [-558, -290]],
  [3, 0, 0, [558, -295]],
  [4, 10, 20, [10, -20]],
  [9, 10, 20, [0, 0]],
])('an NPC window for corner %i with offset %i, %i is placed at %j', (corner, x, y, place) => {
  openOwnWindow(corner, x, y);
  stage.run(0.1);
  const node = findNpcWindow()?.node;
  expect([node?.x, node?.y]).toEqual(place);
});

test('on a narrow screen, a scaled NPC window still reaches its corner', () => {
  const box = stage.canvas.child('UIBox');
  if (box) box.scale = 0.7;
  const reached = [0, 1, 2, 3].map((corner) => {
    openOwnWindow(corner);
    stage.run(0.1);
    const node = findNpcWindow()?.node;
    const [x, y] = [corner % 2 ? node?.right : node?.left, corner < 2 ? node?.top : node?.bottom];
    const place = node?.toWorld({ x: x ?? 0, y: y ?? 0 });
    return [Math.round(place?.x ?? -1), Math.round(place?.y ?? -1)];
  });
  expect(reached).toEqual([
    [0, 600],
    [1136, 600],
    [0, 0],
    [1136, 0],
  ]);
});

test('an NPC page appears only after its background has loaded, and only the latest one', () => {
  openOwnWindow(4);
  receiveText(SM.MERCHANTSAY, 'npc\rfirst\r', 33);
  receiveText(SM.MERCHANTSAY, 'npc\rsecond\u3000page\r', 33);
  expect(pageText()).toBe('');
  stage.run(0.1);
  expect(pageText()).toBe('second  page');
  receiveText(SM.MERCHANTSAY, 'third', 34);
  expect([pageText(), Config.G_NPC_ID]).toEqual(['third', 34]);
  // Answers about missions aren't pages. Until the server has named the NPC for missions, they come with record 0.
  receiveText(SM.MERCHANTSAY, 'about missions', 0);
  receiveText(SM.MISSIONNPC, '', 55);
  receiveText(SM.MERCHANTSAY, 'about missions', 55);
  expect([pageText(), Config.G_NPC_ID]).toEqual(['third', 34]);
});

test('mission requests go to the NPC for missions, even after another NPC has spoken', () => {
  const sent = vi.spyOn(sendmessage, 'sendPacket').mockClear().mockReturnValue(true);
  receiveText(SM.MISSIONNPC, '主线\r\n支线', 55);
  receiveText(SM.MERCHANTSAY, 'page', 33);
  stage.run(0.1);
  receiveText(SM.MISSIONNPC, '', 55, 0, 11);
  const asked = sent.mock.calls.map(([{ ident, record, body }]) => [
    ident,
    record,
    new Message(0, 0, 0, 0, 0, body).decodeText(),
  ]);
  expect(asked).toEqual([
    [CM.GETMISSITEM, 55, '@主线'],
    [CM.GETMISSITEM, 55, '@支线'],
  ]);
});

test.each([
  ['pack', 2, '000007'],
  ['picture', 1, '000008'],
])('a page whose background has an unknown %s appears in the common NPC window', (_case, pack, picture) => {
  files.contents.set('data/wins/000000.plist', createSheetText({ [picture]: '{0,0}' }));
  openOwnWindow(4, 0, 0, pack);
  receiveText(SM.MERCHANTSAY, 'page', 33);
  stage.run(0.1);
  expect([pageText(), findNpcWindow()?.but_Close.active]).toEqual(['page', true]);
});

test('the next page reuses the open NPC window, and a closed window does not come back', () => {
  receiveText(SM.MERCHANTSAY, 'one', 33);
  stage.run(0.1);
  const first = findNpcWindow();
  expect(first?.but_Close.active).toBe(true);
  receiveText(SM.MERCHANTSAY, 'two', 33);
  stage.run(0.1);
  expect([pageText(), findNpcWindow()]).toEqual(['two', first]);
  receiveText(SM.MERCHANTDLGCLOSE, '');
  expect(findNpcWindow()).toBeNull();
  receiveText(SM.MERCHANTSAY, 'three', 33);
  receiveText(SM.MERCHANTDLGCLOSE, '');
  stage.run(0.1);
  expect(findNpcWindow()).toBeNull();
});

test('a tap on an NPC brings the open NPC window before the windows that cover it', () => {
  vi.spyOn(sendmessage, 'sendPacket').mockReturnValue(true);
  receiveText(SM.MERCHANTSAY, 'one', 33);
  stage.run(0.1);
  const layer = stage.canvas.child('UIBox');
  layer?.addChild(new Node('HumWin'));
  talkTo({ id: 34, grid: { x: 5, y: 5 } } as ObjectRole);
  expect(layer?.children.map(({ name }) => name)).toEqual(['HumWin', 'publicLayoutNode']);
});

test('the NPC window can be dragged only if the server allows it', () => {
  receiveText(SM.MERCHANTSAY, 'one', 33);
  stage.run(0.1);
  const node = findNpcWindow()?.node;
  const drag = () => {
    input.down(1, 568, 300);
    input.move(1, 588, 290);
    input.up(1, 588, 290);
    return [node?.x, node?.y];
  };
  Config.g_npcCanMove = false;
  expect(drag()).toEqual([0, 0]);
  Config.g_npcCanMove = true;
  expect(drag()).toEqual([20, -10]);
});

/** Touches a word of the page. */
function tapWord(word: string) {
  const node = pageLabels().find(({ text }) => text === word)?.node;
  const { x, y } = node?.toWorld({ x: 5, y: -5 }) ?? { x: 0, y: 0 };
  input.down(1, x, y);
  input.up(1, x, y);
  stage.run(0.1);
}

function showPage(text: string) {
  receiveText(SM.MERCHANTSAY, text, 33);
  stage.run(0.1);
}

describe('commands to the NPC', () => {
  let told: [text: string, param: number][] = [];
  beforeEach(() => {
    told = [];
    vi.spyOn(sendmessage, 'sendPacket').mockImplementation(({ ident, record, param, body }) => {
      expect([ident, record]).toEqual([CM.MERCHANTDLGSELECT, 33]);
      told.push([new Message(0, 0, 0, 0, 0, body).decodeText(), param]);
      return true;
    });
  });

  test.each([
    ['@sell', [['@sell', 0]], true],
    ['@exitshop', [], false],
    ['@原地复活', [['@原地复活', 0]], false],
    ['@@dealybme', [['@@dealybme', 0]], true],
  ])('a tap on the command %s sends it or closes the window', (command, expected, isOpen) => {
    showPage(`<词/${command}>`);
    tapWord('词');
    expect([told, findNpcWindow() !== null]).toEqual([expected, isOpen]);
  });

  test.each([
    ['the second tap does not press another link in the same place', '@pay', ['@next1']],
    ['the second tap presses the link to the following page', '@next2', ['@next1', '@next2']],
  ])('a double tap on a word: %s', (_case, command, expected) => {
    showPage('<词/@next1>');
    tapWord('词');
    showPage(`<词/${command}>`);
    tapWord('词');
    expect(told.map(([text]) => text)).toEqual(expected);
  });

  test('a player who is still tapping at the moment of death does not choose a place to revive', () => {
    listen();
    holdPlayer('death');
    EventMgr.raiseEvent('ROLE_DIE');
    stage.run(1);
    showPage('<词/@安全复活>');
    tapWord('词');
    // The server sends the same page again. That doesn't prolong the time in which taps are ignored.
    stage.run(0.5);
    showPage('<词/@安全复活>');
    tapWord('词');
    expect(told).toEqual([]);
    stage.run(0.5);
    tapWord('词');
    expect(told).toEqual([['@安全复活', 0]]);
    releasePlayer('death');
  });

  test.each([
    ['@@buildguildnow', '请输入行会名称', 'a\0b', ['@@buildguildnow\rab', 0]],
    ['@@x(叫什么)', '叫什么', 'a'.repeat(70), [`@@x(叫什么)\r${'a'.repeat(60)}`, 0]],
    ['@@InPutInteger()', '输入信息', '５0', ['@@InPutInteger()\r50', 99]],
  ])('the command %s asks the player for a text before it is sent', (command, prompt, typed, expected) => {
    showPage(`<词/${command}>`);
    tapWord('词');
    const alert = stage.canvas.find('UIBox/alert')?.getComponent(AlertCtrl);
    expect([alert?.typeTitle.text, told]).toEqual([prompt, []]);
    if (alert) alert.edittyp.text = typed;
    alert?.btn(alert.surnBtn.node);
    expect(told).toEqual([expected]);
  });

  const hint = () => findNpcWindow()?.node.child('floatInfoNode')?.findComponents(Label) ?? [];

  test('the first tap on a word shows its hint, and only the second sends its command', () => {
    showPage('<词|4#一^二:3/@buy>');
    tapWord('词');
    expect(hint().map(({ text, color }) => [text, color])).toEqual([
      ['一', rgbCode.Get2RGB(4)],
      ['二', '#ffffff'],
    ]);
    expect(told).toEqual([]);
    tapWord('词');
    expect([told, hint().length]).toEqual([[['@buy', 0]], 2]);
    input.down(1, 568, 300);
    expect(hint()).toEqual([]);
  });

  test('a command with a hint can also ask for a text or close the window', () => {
    showPage('<词|一/@@inputstring(几个)>');
    for (let taps = 0; taps < 2; taps++) tapWord('词');
    const alert = stage.canvas.find('UIBox/alert')?.getComponent(AlertCtrl);
    expect([alert?.typeTitle.text, told]).toEqual(['几个', []]);
    if (alert) alert.edittyp.text = '5';
    alert?.btn(alert.surnBtn.node);
    expect(told).toEqual([['@@inputstring(几个)\r5', 99]]);
    showPage('<词|一/@原地复活>');
    for (let taps = 0; taps < 2; taps++) tapWord('词');
    expect([told.at(-1), findNpcWindow()]).toEqual([['@原地复活', 0], null]);
  });

  test.each([
    ['a word without a hint', '<词|一^二/@buy>\\ <下/@next>', []],
    [
      'a word with the same hint',
      '<FONTEX:词|一:16:30:17:0:0:255/@buy><FONTEX:下|一:18:48:17:0:0:255/@next>',
      [['@buy', 0]],
    ],
  ])('a tap on an open hint does not press the word below it: %s', (_case, text, expected) => {
    showPage(text);
    tapWord('词');
    tapWord('下');
    expect([told, hint()]).toEqual([expected, []]);
    tapWord('下');
    expect(told).toEqual([...expected, ['@next', 0]]);
  });

  test('items and animations on a page can send commands, and a tap on the item does not choose it', () => {
    const own = createItem();
    Config.g_BagItemsList = [own];
    Config.g_MoveItems = { Items: null, Index: -1 };
    showPage(`<ITEMSHOW:${own.MakeIndex}:1:0:0:0/@buy><PLAYIMG:1:7:1:100:0:0/@next>`);
    const parts = findNpcWindow()?.node.child('Show_gb')?.children ?? [];
    for (const part of parts) part.emit('touch-start', { stopPropagation() {} } as never);
    expect([told, Config.g_MoveItems.Items]).toEqual([
      [
        ['@BUY', 0],
        ['@next', 0],
      ],
      null,
    ]);
  });

  test('the NPC window can also be dragged by an open hint', () => {
    showPage('<词|一/@buy>');
    tapWord('词');
    const window = findNpcWindow()?.node;
    const { x, y } = hint()[0]?.node.toWorld({ x: 5, y: -5 }) ?? { x: 0, y: 0 };
    Config.g_npcCanMove = true;
    input.down(1, x, y);
    input.move(1, x + 40, y);
    input.up(1, x + 40, y);
    expect([window?.x, hint().length]).toEqual([40, 1]);
  });

  test('an open hint closes when the player drags an item', () => {
    showPage('<词|一/@buy>');
    tapWord('词');
    const cell = dragItem.instantiate().ensureComponent(DragItem);
    stage.canvas.addChild(cell.node).setPosition(400, 0);
    cell.showItemUI({ itemsData: createItem(), itemType: e_DragItem_Type.bagItem }, 0);
    cell.showItemSprite();
    input.down(1, 968, 300);
    expect(hint()).toHaveLength(1);
    input.move(1, 568, 300);
    expect(hint()).toEqual([]);
  });

  test('when the same page comes again, its hint stays open and its word can be tapped', () => {
    const text = '<FONTEX:词|一:16:30:17:0:0:255/@buy>';
    showPage(text);
    tapWord('词');
    showPage(text);
    tapWord('词');
    expect([told.length, hint().length]).toEqual([2, 1]);
    showPage('一');
    expect(hint()).toEqual([]);
  });
});

test('a closed dialog removes only the pictures that nothing else uses', () => {
  const [own, known, shared] = [0, 1, 2].map((sheet) => `data/wins/000${sheet}00.plist` as const);
  for (const [index, sheet] of [own, known, shared].entries()) {
    files.contents.set(`${sheet}`, createSheetText({ [`000${index}07`]: '{0,0}' }));
    files.contents.set(`${sheet}`.replace('plist', 'png'), 'picture');
  }
  setSaveData('g_atlasRule', JSON.stringify({ data: { wins: { '0-299': 100 } } }));
  clearImageSetCache(true);
  resourcesMgr.handleLoad(`${known}`, () => {});
  stage.run(0.1);
  showPage('<IMGEX:1:7:0:7:0:0><IMGEX:1:107:0:107:0:0><IMGEX:1:207:0:207:0:0>');
  stage.canvas.addChild(new Node()).addComponent(Sprite).frame = findImg({ pack: 'wins', frame: 207 });
  findNpcWindow()?.close();
  expect([own, known, shared].map((sheet) => Boolean(resourcesMgr.getRes(`${sheet}`)))).toEqual([false, true, true]);
});

test('an image with a hint and a command shows the hint and sends the command', () => {
  const sent = vi.spyOn(sendmessage, 'sendPacket').mockClear().mockReturnValue(true);
  setSaveData('g_atlasRule', JSON.stringify({ data: { icon: { '0-99': 100 } } }));
  clearImageSetCache(true);
  files.contents.set('data/icon/000000.plist', createSheetText({ '000007': '{0,0}' }));
  files.contents.set('data/icon/000000.png', 'picture');
  showPage('<IMG:7:0:0:0|为何/@buy>');
  const image = findNpcWindow()?.node.descendant('linetext_img');
  const { x, y } = image?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, x, y);
  input.up(1, x, y);
  expect(sent).toHaveBeenCalledTimes(1);
  expect(findNpcWindow()?.node.child('floatInfoNode')?.findComponents(Label)[0]?.text).toBe('为何');
});

test.each([
  ['https://example.org/', true],
  ['javascript:alert(1)', false],
])('a tap on the QR code of %s offers to open the link: %s', (link, mayOpen) => {
  showPage(`<QRCode:0:0:120:0:0|${link}>`);
  findNpcWindow()?.node.descendant('qrnode')?.getComponent(Button)?.onClick?.();
  stage.run(0.1);
  expect(stage.canvas.find('UIBox/alert') !== null).toBe(mayOpen);
});

test('the later of two NPC pages stays, even if the first one loads its pictures last', () => {
  files.contents.set('data/wins/000100.plist', createSheetText({ '000107': '{0,0}' }));
  files.contents.set('data/wins/000100.png', 'picture');
  setSaveData('g_atlasRule', JSON.stringify({ data: { wins: { '0-199': 100 } } }));
  clearImageSetCache(true);
  files.delays.set('data/wins/000000.png', 500);
  showPage('<IMGEX:1:7:0:7:0:0>slow');
  showPage('<IMGEX:1:107:0:107:0:0>fast');
  stage.run(1);
  expect(pageText()).toBe('fast');
});

test('a text that changes its colour shows the first colour twice as long at the beginning', () => {
  showPage('{词/AUTOCOLOR=10,20}');
  const colour = () => [10, 20].find((index) => rgbCode.Get2RGB(index) === pageLabels()[0]?.color);
  const seen = [0, 1, 2, 3, 4].map(() => {
    const now = colour();
    stage.run(0.6);
    return now;
  });
  expect(seen).toEqual([10, 10, 20, 10, 20]);
});

test('an animation on a page runs at its own speed once, and then faster', () => {
  showPage('<PLAYIMG:1:7:1:640:0:0:0:3>');
  const isPlaying = () => (findNpcWindow()?.node.findComponents(ComAnim) ?? []).length > 0;
  // The first run takes 1 second, each of the others 0.16.
  stage.run(1);
  expect(isPlaying()).toBe(true);
  stage.run(0.4);
  expect(isPlaying()).toBe(false);
});
