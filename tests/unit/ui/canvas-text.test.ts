import { expect, test, vi } from 'vitest';
import { Button } from '../../../src/engine/controls/button';
import { EventMgr } from '../../../src/engine/event-bus';
import { WrittenPage } from '../../../src/engine/text/written-page';
import { Node } from '../../../src/engine/tree/node';
import { chatOnClick } from '../../../src/social/chat/chat-on-click';
import { CanvasText } from '../../../src/ui/canvas-text/canvas-text';
import { type CanvasLook, layPages } from '../../../src/ui/canvas-text/lay-pages';
import { stage, useStage } from '../stage';

useStage();

// Without a canvas a Chinese character is as wide as its size, any other half of that.
const look: CanvasLook = { color: 'own', fontName: '', fontSize: 16, rowDis: 4, strokeWidth: 0, strokeColor: '' };
const room = { width: 100, height: 100 };

/** Words with their colour, place and row, of all pages. */
const read = (text: string) =>
  layPages(text, look, room).pages.map(({ marks }) =>
    marks.map((mark) =>
      'text' in mark ? `${mark.text} ${mark.color} ${mark.x}/${mark.baseline.toFixed(1)}` : `line ${mark.length}`,
    ),
  );

test.each([
  ['a colour and its end', '\\cff0000\\c红\\0白', [['红 #ff0000 0/15.6', '白 own 16/15.6']]],
  ['a colour of three digits', '\\cf00\\c红', [['红 #f00 0/15.6']]],
  ['a colour of four digits is plain text', '\\cff00\\c', [['\\cff00\\c own 0/15.6']]],
  ['unknown codes and a last backslash are plain text', '\\x\\', [['\\x\\ own 0/15.6']]],
  ['a code at the end of the text', '张三\\0', [['张三 own 0/15.6']]],
  ['line breaks', '甲\\n乙\n丙', [['甲 own 0/15.6', '乙 own 0/35.6', '丙 own 0/55.6']]],
  [
    'a row that is too long continues on the next one',
    '一二三四五六七',
    [['一二三四五六 own 0/15.6', '七 own 0/35.6']],
  ],
  ['a tab', '甲\\t乙', [['甲 own 0/15.6', '乙 own 32/15.6']]],
  ['underlined and crossed-out words', '\\u甲\\d乙', [['甲 own 0/15.6', 'line 16', '乙 own 16/15.6', 'line 16']]],
  ['a text of codes alone is empty', '\\0', []],
])('codes in a text: %s', (_case, text, pages) => {
  expect(read(text)).toEqual(pages);
});

test('a text with more rows than a page has continues on the next page', () => {
  const node = stage.canvas.addChild(new Node());
  node.setSize(100, 100);
  const words = node.add(CanvasText);
  words.setup({ ...look, string: '1\n2\n3\n4\n5\n6' });
  const pages = () => node.children.map((page) => [page.name, page.y, page.get(WrittenPage)?.marks.length]);
  expect(pages()).toEqual([
    ['page0', 50, 5],
    ['page1', -50, 1],
  ]);
  node.height = 30;
  expect(pages()).toHaveLength(6);
  words.growsWithText = true;
  words.string = '1\n2';
  expect([pages().length, node.height]).toEqual([1, 40]);
});

test('a long text is cut off after its maximum number of rows, and no page is too tall for a texture', () => {
  const most = (text: string) => layPages(text, look, { ...room, mostRows: 2 });
  for (const text of ['1\n2\n3\n4', '一二三四五六七八九十一二三四五六七八九十']) {
    const { rows, pages } = most(text);
    expect([rows, pages[0]?.marks.length]).toEqual([2, 2]);
  }
  const node = stage.canvas.addChild(new Node());
  node.setSize(100, 20);
  const words = node.add(CanvasText);
  words.growsWithText = true;
  words.setup({ ...look, string: '1\n'.repeat(200) });
  expect([node.height, Math.max(...node.children.map(({ height }) => height))]).toEqual([4020, 1000]);
});

test('a text can contain emojis, and links that react to taps', () => {
  expect(layPages('\\iAtlas/emoji/face_01\\i甲', look, room).pages[0]).toMatchObject({
    inserts: [{ word: 'Atlas/emoji/face_01', x: 0, bottom: 20 }],
    marks: [{ text: '甲', x: 21 }],
  });
  const node = stage.canvas.addChild(new Node());
  node.setSize(300, 20);
  const words = node.add(CanvasText);
  const text = 'Name张三\\px\\p';
  words.setup({ ...look, string: text });
  expect(node.all(Button)).toEqual([]);
  words.onclickPrefab = chatOnClick;
  words.updateContent();
  const tapped = vi.fn();
  EventMgr.addEventListener('GET_CHAT_NAME', tapped, {});
  node.all(Button)[0]?.clicked?.();
  expect(tapped).toHaveBeenCalledWith(expect.stringContaining('张三'), 'GET_CHAT_NAME');
});
