import { TextureSource } from 'pixi.js';
import { expect, test } from 'vitest';
import { uploads } from '../../../src/engine/pictures/uploads';

test('pictures wait for the graphics card, and no frame takes more than it can bear', async () => {
  await uploads.add(new TextureSource({ width: 10, height: 10 })); // Without a screen nobody waits.

  const sent: number[] = [];
  const usable: number[] = [];
  uploads.bind(({ pixelWidth }) => sent.push(pixelWidth));
  for (const side of [2000, 600, 700, 800, 100])
    uploads.add(new TextureSource({ width: side, height: side })).then(() => usable.push(side));
  const frames = [];
  for (let frame = 0; frame < 4; frame++) {
    uploads.next();
    frames.push(sent.splice(0));
  }
  expect(frames).toEqual([[2000], [600, 700], [800, 100], []]);
  await Promise.resolve();
  expect(usable).toEqual([2000, 600, 700, 800, 100]);
});
