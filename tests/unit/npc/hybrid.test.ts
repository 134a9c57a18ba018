import { Sprite as Drawn } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { input } from '../../../src/engine/controls/input';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { MessageTable } from '../../../src/net/dispatcher';
import { encodePacket, Message, type Packet, readMessage } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { findImg } from '../../../src/npc/dialog-pictures';
import { handlers, windows } from '../../../src/npc/index';
import { findNpcWindow } from '../../../src/npc/new-npc-win';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { start as startResources } from '../../../src/res/index';
import { setSaveData } from '../../../src/res/loading/save-data';
import { MainScene } from '../../../src/scene/main-scene';
import { windowRegistry } from '../../../src/ui/windows';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();
startResources();
const table = new MessageTable();
table.add(...handlers);
windowRegistry.add(windows);

let sentCommands: string[] = [];
beforeEach(() => {
  stage.canvas.addChild(new Node('UIBox'));
  stage.canvas.addComponent(MainScene);
  vi.spyOn(console, 'log').mockImplementation(() => {});
  setSaveData('g_atlasRule', JSON.stringify({ data: { parts: { '0-99': 100 }, other: { '0-99': 100 } } }));
  clearImageSetCache(true);
  files.contents.set('data/parts/000000.plist', createSheetText({ '000002': '{0,0}', '000003': '{0,0}' }));
  files.contents.set('data/parts/000000.png', 'picture');
  files.contents.set('resources/gameres/png/npc_di.png', 'picture');
  Config.g_pak_list = ['other', 'parts'];
  sentCommands = [];
  vi.spyOn(sendmessage, 'sendPacket').mockImplementation(({ ident, record, param, body }) => {
    expect([ident, record, param]).toEqual([CM.MERCHANTDLGSELECT, 33, 0]);
    sentCommands.push(new Message(0, 0, 0, 0, 0, body).decodeText());
    return true;
  });
});

const receivePacket = (one: Packet) => {
  const message = readMessage(encodePacket(one));
  if (message) table.onhandlmsg(message);
};
const [KIND_BUTTONS, KIND_LIST] = [0, 1];

/** Sends a widget, then the page with which it is drawn. */
function showWidget(kind: number, layout: unknown, x = 0, y = 0) {
  const body = typeof layout === 'string' ? layout : JSON.stringify(layout);
  receivePacket(
    serverPacket('OPENNEWGUI', { record: 300 | (200 << 16), param: x & 0xffff, tag: y & 0xffff, series: kind, body }),
  );
  receivePacket(serverPacket('MERCHANTSAY', { record: 33, body: 'x' }));
  stage.run(0.2);
}
const findWidget = (name: string) => findNpcWindow()?.node.child(name);
const findList = () => findWidget('fleixbleListWin_name');
/** Texts from the upper row to the lowest. */
const visibleTexts = (node: Node | null | undefined) =>
  (node?.findComponents(Label) ?? [])
    .map((label) => ({ text: label.text, y: label.node.toWorld().y }))
    .sort((a, b) => b.y - a.y)
    .map(({ text }) => text);
function tapText(text: string, node = findNpcWindow()?.node) {
  const label = node?.findComponents(Label).find((one) => one.text === text)?.node;
  const { x, y } = label?.toWorld({ x: (label.left + label.right) / 2, y: 0 }) ?? { x: 0, y: 0 };
  input.down(1, x, y);
  input.up(1, x, y);
}

test('list rows are sorted by state, and a tap on a row sends its value', () => {
  const font = (content: string, value?: string) => ({ content, ...(value && { value }) });
  showWidget(
    KIND_LIST,
    {
      items: [
        { state: '2', font: [font('丙')] },
        { state: 0, font: [font('甲', '@领取')] },
        { state: 1, font: [font('乙')], itemShow: [{ x: 80, value: '@放入' }] },
      ],
    },
    -10,
    20,
  );
  expect(visibleTexts(findList())).toEqual(['甲', '乙', '丙']);
  tapText('甲');
  tapText('乙');
  findList()
    ?.descendant('itemShow')
    ?.emit('touch-start', { stopPropagation() {} } as never);
  expect(sentCommands).toEqual(['@领取', '@放入']);
  const first = findList();
  expect([first?.x, first?.y, first?.width, first?.height]).toEqual([-10, 20, 300, 200]);
  showWidget(KIND_LIST, { items: [{ state: 0, font: [font('丁')] }] }, 5, 5);
  expect([findList() === first, first?.x, visibleTexts(findList())]).toEqual([true, 5, ['丁']]);
});

test('the second tap of a double tap does not press a row that has just appeared there', () => {
  for (const value of ['@next', '@pay']) {
    showWidget(KIND_LIST, { items: [{ state: 0, font: [{ content: '甲', value }] }] });
    tapText('甲');
  }
  expect(sentCommands).toEqual(['@next']);
});

test('a progress bar is filled to its value, and a picture without a file number is not drawn', () => {
  const bar = { bgFile: 1, bgID: 2, proImageFile: 1, proImageID: 3, rate: 50 };
  showWidget(KIND_LIST, {
    items: [
      {
        state: 0,
        progress: [bar],
        image: [
          { file: 1, imageID: 2 },
          { file: 0, imageID: 2 },
        ],
      },
    ],
  });
  const sprites = (name: string) =>
    (findList()?.descendant(name)?.findComponents(Sprite) ?? []).map(({ frame, fillRange }) => [
      frame !== null,
      fillRange,
    ]);
  expect(sprites('progress_box')).toEqual([
    [true, 1],
    [true, 0.5],
  ]);
  expect(sprites('image_box').map(([isShown]) => isShown)).toEqual([true, false]);
});

test('a picture changes while it is pressed, also to one of another sheet', () => {
  files.contents.set('data/other/000000.plist', createSheetText({ '000005': '{0,0}' }));
  files.contents.set('data/other/000000.png', 'picture');
  Config.g_pak_list = ['', 'parts', 'other'];
  showWidget(KIND_LIST, {
    items: [{ state: 0, image: [{ file: 1, imageID: 2, pressFile: 2, pressImageID: 5, x: 50 }] }],
  });
  const picture = findList()?.descendant('image');
  const { x, y } = picture?.toWorld() ?? { x: 0, y: 0 };
  const shows = (pack: string, frame: number) => {
    const texture = findImg({ pack, frame })?.texture;
    return picture?.view.children.some((part) => part instanceof Drawn && part.texture === texture);
  };
  input.down(1, x, y);
  expect(shows('other', 5)).toBe(true);
  input.up(1, x, y);
  expect(shows('parts', 2)).toBe(true);
});

test('a tapped button stays chosen when the server sends the same buttons again', () => {
  const layout = (content: string) => ({
    LeftItems: {
      bgID: 1,
      bgFile: 2,
      selectID: 1,
      selectFile: 3,
      font: [{ text: '一' }, { text: '二', value: '@two' }],
    },
    leftInfo: { x: 0, y: 0, w: 100, h: 100 },
    bottomInfo: { x: 0, y: -100, w: 200, h: 100 },
    bottomItems: {
      datas: [
        {
          font: [
            { content, visible: 1 },
            { content: '藏', visible: 0 },
          ],
        },
      ],
    },
  });
  showWidget(KIND_BUTTONS, layout('旧'));
  const left = () => findWidget('leaderBossWin_name')?.child('leftList');
  const chosen = () =>
    left()
      ?.findComponents(Label)
      .map(({ node }) => node.parent?.child('select')?.active);
  expect(chosen()).toEqual([true, false]);
  tapText('二');
  showWidget(KIND_BUTTONS, layout('新'));
  expect([sentCommands, chosen()]).toEqual([['@two'], [false, true]]);
  expect(visibleTexts(findWidget('leaderBossWin_name')?.child('bottomList'))).toEqual(['新']);
});

test('a text begins at its position in a list, but has its middle there beside a column of buttons', () => {
  const font = [{ content: '甲乙', x: 50, y: 0, visible: 1 }];
  showWidget(KIND_LIST, { items: [{ state: 0, font }] });
  showWidget(KIND_BUTTONS, { bottomInfo: { x: 0, y: 0, w: 200, h: 100 }, bottomItems: { datas: [{ font }] } });
  const anchors = ['fleixbleListWin_name', 'leaderBossWin_name'].map(
    (name) => findWidget(name)?.descendant('font')?.anchorX,
  );
  expect(anchors).toEqual([0, 0.5]);
});

test('a drag moves the NPC window, unless it begins on one of its two lists', () => {
  const entry = (value: string) => ({ font: [{ content: value, visible: 1, value }] });
  showWidget(KIND_BUTTONS, {
    LeftItems: { bgID: 1, bgFile: 2, font: [{ text: '一' }] },
    leftInfo: { x: -60, y: 0, w: 100, h: 100 },
    bottomInfo: { x: 60, y: 0, w: 100, h: 100 },
    bottomItems: { datas: [entry('@row')] },
  });
  const node = findNpcWindow()?.node;
  node?.setSize(400, 300);
  const drag = (place = { x: 0, y: 0 }) => {
    const from = node?.toWorld(place) ?? place;
    const before = node?.x ?? 0;
    input.down(1, from.x, from.y);
    input.move(1, from.x + 30, from.y);
    input.up(1, from.x + 30, from.y);
    return (node?.x ?? 0) - before;
  };
  const middleOf = (text: string) => {
    const { x = 0, y = 0 } =
      node
        ?.findComponents(Label)
        .find((label) => label.text === text)
        ?.node.toWorld() ?? {};
    return node?.toLocal({ x: x + 1, y });
  };
  const lists = [middleOf('一'), middleOf('@row'), { x: -60, y: -40 }, { x: 60, y: -40 }];
  expect([lists.map(drag), drag({ x: 0, y: 120 })]).toEqual([[0, 0, 0, 0], 30]);
});

test.each(['{"items":', '[]', 'null', '{"items":{"a":1}}'])(
  'the invalid list %s draws nothing and causes no error',
  (text) => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    showWidget(KIND_LIST, text);
    expect([visibleTexts(findList()), error.mock.calls]).toEqual([[], []]);
  },
);
