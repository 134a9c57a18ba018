import { expect, test } from 'vitest';
import type { Glyph } from '../../../src/engine/text/glyph-sheet';
import { type Stretch, TagLayer } from '../../../src/engine/text/tag-layer';
import { Node } from '../../../src/engine/tree/node';
import { useStage } from '../stage';

useStage();

const glyph = { sheet: { side: 512, page: 0 }, x: 0, y: 0, width: 8, height: 8, advance: 8 } as Glyph;
const word = (length: number) => Array.from({ length }, (_none, x) => ({ glyph, x, y: 0, width: 8, height: 8 }));

test('two tags never share memory in their layer, even after thousands of random changes', () => {
  const layer = new Node('layer').add(TagLayer<number>);
  const living = new Map<number, { place: number; stretch: Stretch | null }>();
  let seed = 7;
  const random = (below: number) => {
    seed = (seed * 16807) % 2147483647;
    return seed % below;
  };
  for (let turn = 0; turn < 3000; turn++) {
    const tag = random(400);
    const known = living.get(tag);
    if (known && random(3) === 0) {
      layer.write(known.stretch, known.place, [], 0);
      layer.leave(tag, known.place);
      living.delete(tag);
    } else {
      const place = known?.place ?? layer.enter(tag);
      living.set(tag, { place, stretch: layer.write(known?.stretch ?? null, place, word(random(20)), 0) });
    }
  }
  const places = [...living.values()].map(({ place }) => place);
  const letters = [...living.values()].flatMap(({ stretch }) =>
    stretch ? Array.from({ length: stretch.room }, (_none, index) => stretch.start + index) : [],
  );
  expect(living.size).toBeGreaterThan(100);
  expect([new Set(places).size, new Set(letters).size]).toEqual([places.length, letters.length]);
  // Room that was given back is used again.
  expect(Math.max(...letters)).toBeLessThan(400 * 20);
});
