import { expect, test } from 'vitest';
import { parsePlist, parseRect, parseVec2 } from '../../../src/res/animation/sheet';

const rect = { x: 2, y: 4, width: 60, height: 80 };
const offset = { x: 1, y: -3 };

test.each([
  [0, { x: 2, y: 4, width: 60, height: 80, offsetX: 1, offsetY: -3, rotated: true }, false],
  [1, { frame: '{{2,4},{60,80}}', offset: '{1,-3}' }, false],
  [2, { frame: '{{2,4},{60,80}}', offset: '{1,-3}', rotated: true }, true],
  [
    3,
    {
      textureRect: '{{2, 4}, {60, 80}}',
      spriteOffset: '{1,-3}',
      textureRotated: true,
      frame: '{{9,9},{9,9}}',
      offset: '{9,9}',
    },
    true,
  ],
])('the frames of a sheet in format %d are read', (format, entry, rotated) => {
  const frames = parsePlist({ metadata: { format }, frames: { 'a/b.c/000123.png': entry } });
  expect(frames && [...frames]).toEqual([['a/b.c/000123', { name: 'a/b.c/000123.png', rect, offset, rotated }]]);
});

test('of two frames whose names differ only in the extension, the later one is kept', () => {
  const entry = { frame: '{{1,2},{3}}', offset: '{5}' };
  const frames = parsePlist({ metadata: { format: 2 }, frames: { 'a.png': entry, 'a.jpg': entry } });
  expect(frames && [...frames.values()].map(({ name }) => name)).toEqual(['a.jpg']);
  expect([parseRect(entry.frame), parseVec2(entry.offset)]).toEqual([
    { x: 1, y: 2, width: 3, height: 0 },
    { x: 5, y: Number.NaN },
  ]);
});

test.each([undefined, 'text', { frames: {} }, { metadata: { format: 4 }, frames: {} }])(
  '%o is not accepted as a sheet',
  (value) => {
    expect(parsePlist(value)).toBe(false);
  },
);
