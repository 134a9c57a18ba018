import { TextureSource } from 'pixi.js';
import { expect, test } from 'vitest';
import { uploadQueue } from '../../../src/engine/pictures/upload-queue';

test('pictures are sent to the graphics card in their order, only a few per tick', async () => {
  await uploadQueue.add(new TextureSource({ width: 10, height: 10 })); // Without a screen, a picture is ready at once.

  const sent: number[] = [];
  const usable: number[] = [];
  uploadQueue.setUploader(({ pixelWidth }) => sent.push(pixelWidth));
  for (const side of [2000, 600, 700, 800, 900, 100])
    uploadQueue.add(new TextureSource({ width: side, height: side })).then(() => usable.push(side));
  const frames = [];
  for (const ticks of [0, 1, 2, 1]) {
    uploadQueue.uploadPending(ticks);
    frames.push(sent.splice(0));
  }
  expect(frames).toEqual([[2000], [600, 700], [800, 900, 100], []]);
  await Promise.resolve();
  expect(usable).toEqual([2000, 600, 700, 800, 900, 100]);
});
