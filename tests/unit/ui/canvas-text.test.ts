import { expect, test, vi } from 'vitest';
import { Button } from '../../../src/engine/controls/button';
import { EventMgr } from '../../../src/engine/event-bus';
import { TextPage } from '../../../src/engine/text/text-page';
import { Node } from '../../../src/engine/tree/node';
import { chatOnClick } from '../../../src/social/chat/chat-on-click';
import { CanvasText } from '../../../src/ui/canvas-text/canvas-text';
import { type CanvasTextStyle, layOutPages } from '../../../src/ui/canvas-text/lay-pages';
import { stage, useStage } from '../stage';

useStage();

// Without a canvas a Chinese character is as wide as its size, any other half of that.
const style: CanvasTextStyle = { color: 'own', fontName: '', fontSize: 16, rowDis: 4, strokeWidth: 0, strokeColor: '' };
const pageSize = { width: 100, height: 100 };

/** Words with their colour, place and row, of all pages. */
const describePages = (text: string) =>
  layOutPages(text, style, pageSize).pages.map(({ elements }) =>
    elements.map((element) =>
      'text' in element
        ? `${element.text} ${element.color} ${element.x}/${element.baseline.toFixed(1)}`
        : `line ${element.length}`,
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
  expect(describePages(text)).toEqual(pages);
});

test('a text with more rows than a page has continues on the next page', () => {
  const node = stage.canvas.addChild(new Node());
  node.setSize(100, 100);
  const words = node.addComponent(CanvasText);
  words.setup({ ...style, string: '1\n2\n3\n4\n5\n6' });
  const pages = () => node.children.map((page) => [page.name, page.y, page.getComponent(TextPage)?.elements.length]);
  expect(pages()).toEqual([
    ['page0', 50, 5],
    ['page1', -50, 1],
  ]);
  node.height = 30;
  expect(pages()).toHaveLength(6);
  words.autoHeight = true;
  words.string = '1\n2';
  expect([pages().length, node.height]).toEqual([1, 40]);
});

test('a long text is cut off after its maximum number of rows, and no page is too tall for a texture', () => {
  const most = (text: string) => layOutPages(text, style, { ...pageSize, maxRows: 2 });
  for (const text of ['1\n2\n3\n4', '一二三四五六七八九十一二三四五六七八九十']) {
    const { rowCount, pages } = most(text);
    expect([rowCount, pages[0]?.elements.length]).toEqual([2, 2]);
  }
  const node = stage.canvas.addChild(new Node());
  node.setSize(100, 20);
  const words = node.addComponent(CanvasText);
  words.autoHeight = true;
  words.setup({ ...style, string: '1\n'.repeat(200) });
  expect([node.height, Math.max(...node.children.map(({ height }) => height))]).toEqual([4020, 1000]);
});

test('a text can contain emojis, and links that react to taps', () => {
  const [page] = layOutPages('\\iAtlas/emoji/face_01\\i甲', style, pageSize).pages;
  const emojis = page?.inserts.map((insert) => [insert.content, insert.x, insert.bottomY]);
  expect(emojis).toEqual([['Atlas/emoji/face_01', 0, 20]]);
  expect(page?.elements).toMatchObject([{ text: '甲', x: 21 }]);
  const node = stage.canvas.addChild(new Node());
  node.setSize(300, 20);
  const words = node.addComponent(CanvasText);
  const text = 'Name张三\\px\\p';
  words.setup({ ...style, string: text });
  expect(node.findComponents(Button)).toEqual([]);
  words.onclickPrefab = chatOnClick;
  words.updateContent();
  const tapped = vi.fn();
  EventMgr.addEventListener('GET_CHAT_NAME', tapped, {});
  node.findComponents(Button)[0]?.onClick?.();
  expect(tapped).toHaveBeenCalledWith(expect.stringContaining('张三'), 'GET_CHAT_NAME');
});
