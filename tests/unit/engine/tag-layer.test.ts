import { expect, test } from 'vitest';
import type { Glyph } from '../../../src/engine/text/glyph-atlas';
import { type QuadRange, TagLayer } from '../../../src/engine/text/tag-layer';
import { Node } from '../../../src/engine/tree/node';
import { useStage } from '../stage';

useStage();

const glyph = { atlas: { size: 512, index: 0 }, x: 0, y: 0, width: 8, height: 8, advance: 8 } as Glyph;
const makeQuads = (length: number) => Array.from({ length }, (_none, x) => ({ glyph, x, y: 0, width: 8, height: 8 }));

test('two tags never share memory in their layer, even after thousands of random changes', () => {
  const layer = new Node('layer').addComponent(TagLayer<number>);
  const activeTags = new Map<number, { tagIndex: number; range: QuadRange | null }>();
  let seed = 7;
  const random = (below: number) => {
    seed = (seed * 16807) % 2147483647;
    return seed % below;
  };
  for (let step = 0; step < 3000; step++) {
    const tag = random(400);
    const current = activeTags.get(tag);
    if (current && random(3) === 0) {
      layer.writeQuads(current.range, current.tagIndex, [], 0);
      layer.removeTag(tag, current.tagIndex);
      activeTags.delete(tag);
    } else {
      const tagIndex = current?.tagIndex ?? layer.addTag(tag);
      activeTags.set(tag, {
        tagIndex,
        range: layer.writeQuads(current?.range ?? null, tagIndex, makeQuads(random(20)), 0),
      });
    }
  }
  const tagIndices = [...activeTags.values()].map(({ tagIndex }) => tagIndex);
  const quadIndices = [...activeTags.values()].flatMap(({ range }) =>
    range ? Array.from({ length: range.capacity }, (_none, index) => range.start + index) : [],
  );
  expect(activeTags.size).toBeGreaterThan(100);
  expect([new Set(tagIndices).size, new Set(quadIndices).size]).toEqual([tagIndices.length, quadIndices.length]);
  // Room that was given back is used again.
  expect(Math.max(...quadIndices)).toBeLessThan(400 * 20);
});
