import { beforeEach, expect, test } from 'vitest';
import { Notice, noticeWindow } from '../../../src/boot/notice/notice';
import { Label } from '../../../src/engine/text/label';
import { readLabelMarkup } from '../../../src/ui/label-markup';
import { stage, useStage } from '../stage';

useStage();

let view: Notice;
beforeEach(() => {
  view = stage.canvas.addChild(noticeWindow.make()).need(Notice);
});

const titles = (count: number) => Array.from({ length: count }, (_, i) => ({ titleContent: `T${i}` }));
const rich = {
  titleDirectoryArray: titles(20),
  noticeContentArray: titles(20).map(({ titleContent }) => ({
    title: titleContent,
    content: `<b>${titleContent}</b>!`,
  })),
};
const choose = (index: number) => {
  const node = view.list_notice.rowOf(index);
  if (node) view.list_notice.selected?.({ node }, index);
};
const marked = () =>
  Array.from({ length: 20 }, (_, i) => i).filter((i) => view.list_notice.rowOf(i)?.child('sp_selected')?.active);

test('the announcements always open at the first title, whatever was chosen before', () => {
  view.updateView(rich);
  choose(3);
  expect([marked(), view.lab_title.text, view.richt_content.text]).toEqual([[3], 'T3', 'T3!']);
  view.list_notice.scrollTo(12);
  expect(marked()).toEqual([]);
  view.node.active = false;
  view.node.active = true;
  view.updateView(rich);
  expect([marked(), view.lab_title.text, view.list_notice.offset.y]).toEqual([[0], 'T0', 0]);
});

test('announcement lines can have their own position, colour and font size', () => {
  const line = { positionX: 40, colorValue: 300, content: '开服', fontSize: 12 };
  view.updateView({ titleDirectoryArray: titles(1), noticeContentArray: [[line, { ...line, colorValue: 249 }]] });
  const labels = [0, 1].map((index) => view.list_styled_notice.rowOf(index)?.all(Label)[0]);
  expect(labels.map((label) => label?.color)).toEqual(['#ffffff', '#ff0000']);
  expect([labels[0]?.node.x, labels[0]?.text, labels[0]?.settings.size, labels[0]?.settings.lineHeight]).toEqual([
    40,
    '开服',
    24,
    24,
  ]);
  expect([view.node_styled_notice.active, view.scroll_lab.node.active]).toEqual([true, false]);
});

test.each([undefined, null, {}, { titleDirectoryArray: titles(2) }, 'text'])(
  'an invalid announcement file shows nothing: %j',
  (file) => {
    view.updateView(file);
    expect(view.list_notice.numItems).toBe(0);
  },
);

test('an announcement title without a text can be chosen', () => {
  view.updateView({ titleDirectoryArray: titles(2), noticeContentArray: [] });
  choose(1);
  expect([marked(), view.lab_title.text]).toEqual([[1], '']);
});

test.each([
  ['a<br/>b', [{ text: 'a' }, { text: '\n' }, { text: 'b' }]],
  [
    '<color=#ff0000>红<size=30>大</color>小',
    [
      { text: '红', color: '#ff0000' },
      { text: '大', color: '#ff0000', size: 30 },
      { text: '小', size: 30 },
    ],
  ],
  ['<img src=x onerror=alert(1)>1 < 2</b>', [{ text: '<img src=x onerror=alert(1)>1 < 2' }]],
  [
    '<outline color=#000000 width=2><U>x</u></outline>',
    [{ text: 'x', outline: { color: '#000000', width: 2 }, underline: true }],
  ],
])('markup is split into styled pieces of text: %s', (text, runs) => {
  expect(readLabelMarkup(text)).toEqual(runs);
});
