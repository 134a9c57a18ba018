import { beforeEach, expect, test } from 'vitest';
import { Notice, noticeWindow } from '../../../src/boot/notice/notice';
import { Label } from '../../../src/engine/text/label';
import { parseLabelMarkup } from '../../../src/ui/label-markup';
import { stage, useStage } from '../stage';

useStage();

let view: Notice;
beforeEach(() => {
  view = stage.canvas.addChild(noticeWindow.instantiate()).ensureComponent(Notice);
});

const makeTitles = (count: number) => Array.from({ length: count }, (_, i) => ({ titleContent: `T${i}` }));
const richNotices = {
  titleDirectoryArray: makeTitles(20),
  noticeContentArray: makeTitles(20).map(({ titleContent }) => ({
    title: titleContent,
    content: `<b>${titleContent}</b>!`,
  })),
};
const selectTitle = (index: number) => {
  const node = view.list_notice.rowNode(index);
  if (node) view.list_notice.onSelect?.({ node }, index);
};
const markedRows = () =>
  Array.from({ length: 20 }, (_, i) => i).filter((i) => view.list_notice.rowNode(i)?.child('sp_selected')?.active);

test('the announcements always open at the first title, whatever was chosen before', () => {
  view.updateView(richNotices);
  selectTitle(3);
  expect([markedRows(), view.lab_title.text, view.richt_content.text]).toEqual([[3], 'T3', 'T3!']);
  view.list_notice.scrollTo(12);
  expect(markedRows()).toEqual([]);
  view.node.active = false;
  view.node.active = true;
  view.updateView(richNotices);
  expect([markedRows(), view.lab_title.text, view.list_notice.offset.y]).toEqual([[0], 'T0', 0]);
});

test('announcement lines can have their own position, colour and font size', () => {
  const line = { positionX: 40, colorValue: 300, content: '开服', fontSize: 12 };
  const lines = [line, { ...line, colorValue: 249 }, { ...line, colorValue: undefined }];
  view.updateView({ titleDirectoryArray: makeTitles(1), noticeContentArray: [lines] });
  const labels = [0, 1, 2].map((index) => view.list_styled_notice.rowNode(index)?.findComponents(Label)[0]);
  expect(labels.map((label) => label?.color)).toEqual(['#ffffff', '#ff0000', '#ffffff']);
  expect([labels[0]?.node.x, labels[0]?.text, labels[0]?.settings.size, labels[0]?.settings.lineHeight]).toEqual([
    40,
    '开服',
    24,
    24,
  ]);
  expect([view.node_styled_notice.active, view.scroll_lab.node.active]).toEqual([true, false]);
});

test.each([undefined, null, {}, { titleDirectoryArray: makeTitles(2) }, 'text'])(
  'an invalid announcement file shows nothing: %j',
  (file) => {
    view.updateView(file);
    expect(view.list_notice.numItems).toBe(0);
  },
);

test('an announcement title without a text can be chosen', () => {
  view.updateView({ titleDirectoryArray: makeTitles(2), noticeContentArray: [] });
  selectTitle(1);
  expect([markedRows(), view.lab_title.text]).toEqual([[1], '']);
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
  expect(parseLabelMarkup(text)).toEqual(runs);
});
