import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/button';
import { input } from '../../../src/engine/input';
import { Node } from '../../../src/engine/node';
import { RichText } from '../../../src/engine/rich-text';
import { MessageTable } from '../../../src/net/dispatcher';
import { Message, packet } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { windows } from '../../../src/npc/index';
import { findNpcWindow } from '../../../src/npc/npc-dialog-window';
import { forgetImageSets } from '../../../src/res/image-sets';
import { setSaveData } from '../../../src/res/save-data';
import { MainScene } from '../../../src/scene/main-scene';
import { windowRows } from '../../../src/ui/windows';
import { files, sheetText, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();
const table = new MessageTable();
table.add(...windows.map(({ handlers = {} }) => handlers));
windowRows.add(windows);

beforeEach(() => {
  stage.canvas.addChild(new Node('UIBox'));
  stage.canvas.add(MainScene);
  setSaveData('g_atlasRule', JSON.stringify({ data: { wins: { '0-99': 100 } } }));
  forgetImageSets(true);
  files.all.set('data/wins/000000.plist', sheetText({ '000007': '{0,0}' }));
  files.all.set('data/wins/000000.png', 'picture');
  files.all.set('resources/gameres/png/npc_di.png', 'picture');
  Config.g_pak_list = ['other', 'wins'];
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

const say = (ident: number, text: string, record = 0, param = 0, tag = 0, series = 0) =>
  table.onhandlmsg(new Message(ident, record, param, tag, series, packet(ident, { text }).body));
/** The server's own window: pack 1, picture 7. */
const openCustom = (corner: number, x = 0, y = 0, pack = 1) =>
  say(SM.OPENBIGMERCHANTBIGDLG, `0/0/${pack}`, (x & 0xffff) | (y << 16), 7, corner, 0x101);
const page = () => findNpcWindow()?.node.child('Show_gb')?.get(RichText)?.text;

// The picture is 20 wide and 10 high, the screen 1136 × 600.
test.each([
  [0, 0, 0, [-558, 295]],
  [1, -8, 0, [550, 295]],
  [2, 0, -5, [-558, -290]],
  [3, 0, 0, [558, -295]],
  [4, 10, 20, [10, -20]],
  [9, 10, 20, [0, 0]],
])('a window of corner %i with offset %i, %i', (corner, x, y, place) => {
  openCustom(corner, x, y);
  stage.run(0.1);
  const node = findNpcWindow()?.node;
  expect([node?.x, node?.y]).toEqual(place);
});

test('only the last page that came before the background is shown, and only after it', () => {
  openCustom(4);
  say(SM.MERCHANTSAY, 'npc\rfirst\r');
  say(SM.MERCHANTSAY, 'npc\rsecond\u3000page\r', 33);
  expect(page()).toBe('');
  stage.run(0.1);
  expect(page()).toBe('second  page');
  say(SM.MERCHANTSAY, 'third');
  expect([page(), Config.G_NPC_ID]).toEqual(['third', 0]);
});

test.each([
  ['pack', 2, '000007'],
  ['picture', 1, '000008'],
])('a window whose background is of no known %s keeps its page back', (_case, pack, picture) => {
  files.all.set('data/wins/000000.plist', sheetText({ [picture]: '{0,0}' }));
  openCustom(4, 0, 0, pack);
  say(SM.MERCHANTSAY, 'page');
  stage.run(0.1);
  expect([page(), findNpcWindow()?.but_Close.active]).toEqual(['', false]);
});

test('the common window is used again, and a closed one is not found', () => {
  say(SM.MERCHANTSAY, 'one');
  stage.run(0.1);
  const first = findNpcWindow();
  expect(first?.but_Close.active).toBe(true);
  say(SM.MERCHANTSAY, 'two');
  stage.run(0.1);
  expect([page(), findNpcWindow()]).toEqual(['two', first]);
  say(SM.MERCHANTDLGCLOSE, '');
  expect(findNpcWindow()).toBeNull();
  say(SM.MERCHANTSAY, 'three');
  say(SM.MERCHANTDLGCLOSE, '');
  stage.run(0.1);
  expect(findNpcWindow()).toBeNull();
});

test('the window is dragged only when the server lets it', () => {
  say(SM.MERCHANTSAY, 'one');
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

test('a tapped link tells its command, a farewell only closes, and a wish to rise does both', () => {
  const request = vi.spyOn(sendmessage, 'sendPacket').mockReturnValue(true);
  const tap = (word: number) => {
    say(SM.MERCHANTSAY, '1 < 2\\<卖/@sell/5,6>\\<走/@exit>\\<起/@原地复活>', 33);
    stage.run(0.1);
    const shown = page();
    findNpcWindow()?.node.child('Show_gb')?.all(Button)[word]?.clicked?.();
    return [shown, findNpcWindow() !== null];
  };
  expect([0, 1, 2].map(tap)).toEqual([true, false, false].map((isOpen) => ['1 < 2\n卖\n走\n起', isOpen]));
  const told = request.mock.calls.map(([{ ident, record, body }]) => [
    ident,
    record,
    new Message(0, 0, 0, 0, 0, body).text(),
  ]);
  expect(told).toEqual(['@sell', '@原地复活'].map((text) => [CM.MERCHANTDLGSELECT, 33, text]));
  expect(Config.SELL_ITEM_TYPE).toEqual(['5', '6']);
});
