import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { input } from '../../../src/engine/controls/input';
import { screen } from '../../../src/engine/device/screen';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { MapTouchBetterController } from '../../../src/ui/map-touch-better-controller';
import { PHONE, stage, useStage } from '../stage';

useStage();

let zoom: MapTouchBetterController;
let map: Node;
let label: Label;
const place = () => [map.x, map.y, map.scale].map((value) => Math.round(value * 1000) / 1000);

/** A frame of 400 × 200 around the middle of the screen, with a picture of the same size. */
beforeEach(() => {
  const frame = stage.canvas.addChild(new Node('frame'));
  frame.setSize(400, 200);
  map = frame.addChild(new Node('map'));
  map.setSize(400, 200);
  label = frame.addChild(new Node('scale')).add(Label);
  zoom = frame.add(MapTouchBetterController);
  Object.assign(zoom, { map, scaleTime: label, defaultScaling: 2 });
  stage.run(0.1);
});

test('starts with its scale, and the label unseen', () => {
  expect(place()).toEqual([0, 0, 2]);
  expect(label.node.opacity).toBe(0);
});

test.each([
  ['rounded', 1.234, 1.23, '123%'],
  ['the integer part in the label', 1.15, 1.15, '114%'],
  ['too large', 3.01, 2, '300%'],
  ['too small', 0.9, 2, '100%'],
])('zoom, %s', (_case, wanted, scale, text) => {
  zoom.smoothOperate(map, { x: 0, y: 0 }, wanted);
  expect([map.scale, label.text, label.node.opacity]).toEqual([scale, text, 255]);
});

test('the label is whole again with each zoom', () => {
  zoom.smoothOperate(map, { x: 0, y: 0 }, 2.5);
  stage.run(1.5);
  zoom.smoothOperate(map, { x: 0, y: 0 }, 2.6);
  stage.run(0.1);
  expect(label.node.opacity).toBeGreaterThan(230);
});

test('what lies under the point of a zoom stays there, unless a gap would open', () => {
  zoom.smoothOperate(map, { x: 100, y: 50 }, 3);
  expect(place()).toEqual([-50, -25, 3]);
  map.setPosition(400, 0);
  zoom.smoothOperate(map, { x: 0, y: 0 }, 1);
  expect(place()).toEqual([0, 0, 1]);
});

test('a short first move does nothing; an axis that would open a gap stays', () => {
  input.down(1, 568, 300);
  input.move(1, 570, 300);
  expect([place(), Config.minimap_moving]).toEqual([[0, 0, 2], false]);
  input.move(1, 870, 290);
  expect([place(), Config.minimap_moving]).toEqual([[0, -10, 2], true]);
  input.move(1, 871, 290);
  expect(place()).toEqual([1, -10, 2]);
  input.cancel(1);
  stage.run(0.2);
  expect([place(), Config.minimap_moving]).toEqual([[1, -10, 2], false]);
});

test('a thumb that slips in a tap does not pan, one that moves slowly does', () => {
  screen.scale = PHONE;
  input.down(1, 568, 300);
  const after = [14, 40].map((way) => {
    for (let x = input.touches[0]?.x ?? 0; x <= 568 + way; x += 1.5) input.move(1, x, 300);
    return [Config.minimap_moving, map.x > 20];
  });
  input.cancel(1);
  expect(after).toEqual([
    [false, false],
    [true, true],
  ]);
});

test('a swipe glides on, slower with each frame; a slow one does not', () => {
  const swipe = (pause: number) => {
    map.setPosition(0, 0);
    input.down(1, 568, 300);
    for (const x of [588, 608]) {
      stage.run(pause);
      input.move(1, x, 300);
    }
    input.up(1, 608, 300);
  };
  swipe(0.5);
  stage.run(0.5);
  expect(map.x).toBe(40);
  swipe(1 / 59);
  stage.run(1 / 59);
  expect(map.x).toBeCloseTo(40 + 17);
  stage.run(1 / 59);
  expect(map.x).toBeCloseTo(40 + 17 + 14.45);
  stage.run(2);
  const end = map.x;
  stage.run(1);
  expect(map.x).toBe(end);
});

test('two fingers that part make the picture larger', () => {
  input.down(1, 518, 300);
  input.down(2, 618, 300);
  input.move(2, 668, 300);
  expect(map.scale).toBeCloseTo((2 * 200) / 150, 1);
});

test('a window that closes in mid-drag does not leave taps dead', () => {
  input.down(1, 568, 300);
  input.move(1, 600, 300);
  zoom.node.destroy();
  stage.run(0.1);
  expect(Config.minimap_moving).toBe(false);
});
