import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { input } from '../../../src/engine/controls/input';
import { screen } from '../../../src/engine/device/screen';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { MapTouchBetterController } from '../../../src/ui/map-touch-better-controller';
import { PHONE_SCALE, stage, useStage } from '../stage';

useStage();

let controller: MapTouchBetterController;
let map: Node;
let scaleLabel: Label;
const positionAndScale = () => [map.x, map.y, map.scale].map((value) => Math.round(value * 1000) / 1000);

/** A frame of 400 × 200 around the middle of the screen, with a picture of the same size. */
beforeEach(() => {
  const frame = stage.canvas.addChild(new Node('frame'));
  frame.setSize(400, 200);
  map = frame.addChild(new Node('map'));
  map.setSize(400, 200);
  scaleLabel = frame.addChild(new Node('scale')).addComponent(Label);
  controller = frame.addComponent(MapTouchBetterController);
  Object.assign(controller, { map, scaleTime: scaleLabel, defaultScaling: 2 });
  stage.run(0.1);
});

test('the map starts with its default scale and a hidden scale label', () => {
  expect(positionAndScale()).toEqual([0, 0, 2]);
  expect(scaleLabel.node.opacity).toBe(0);
});

test.each([
  ['rounds the scale to two decimals', 1.234, 1.23, '123%'],
  ['cuts the decimals off the percentage in the label', 1.15, 1.15, '114%'],
  ['beyond the largest scale leaves the scale unchanged', 3.01, 2, '300%'],
  ['below the smallest scale leaves the scale unchanged', 0.9, 2, '100%'],
])('zooming the map %s', (_case, wanted, scale, text) => {
  controller.smoothOperate(map, { x: 0, y: 0 }, wanted);
  expect([map.scale, scaleLabel.text, scaleLabel.node.opacity]).toEqual([scale, text, 255]);
});

test('the scale label becomes fully visible again with each zoom', () => {
  controller.smoothOperate(map, { x: 0, y: 0 }, 2.5);
  stage.run(1.5);
  controller.smoothOperate(map, { x: 0, y: 0 }, 2.6);
  stage.run(0.1);
  expect(scaleLabel.node.opacity).toBeGreaterThan(230);
});

test('the map zooms around the chosen point, unless a gap would open at its edge', () => {
  controller.smoothOperate(map, { x: 100, y: 50 }, 3);
  expect(positionAndScale()).toEqual([-50, -25, 3]);
  map.setPosition(400, 0);
  controller.smoothOperate(map, { x: 0, y: 0 }, 1);
  expect(positionAndScale()).toEqual([0, 0, 1]);
});

test('a drag does not move the map beyond its edges', () => {
  input.down(1, 568, 300);
  input.move(1, 570, 300);
  expect([positionAndScale(), Config.minimap_moving]).toEqual([[0, 0, 2], false]);
  input.move(1, 870, 290);
  expect([positionAndScale(), Config.minimap_moving]).toEqual([[0, -10, 2], true]);
  input.move(1, 871, 290);
  expect(positionAndScale()).toEqual([1, -10, 2]);
  input.cancel(1);
  stage.run(0.2);
  expect([positionAndScale(), Config.minimap_moving]).toEqual([[1, -10, 2], false]);
});

test('a slight slip during a tap does not move the map, but a slow drag does', () => {
  screen.scale = PHONE_SCALE;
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

test('after a quick swipe the map glides on and slows down', () => {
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

test('spreading two fingers enlarges the map', () => {
  input.down(1, 518, 300);
  input.down(2, 618, 300);
  input.move(2, 668, 300);
  expect(map.scale).toBeCloseTo((2 * 200) / 150, 1);
});

test.each([
  ['beside the map', 100, false],
  ['under a map that has opened over it', 500, true],
])('a thumb %s does not turn a drag into a zoom', (_case, thumbX, opensOverThumb) => {
  const { node } = controller;
  node.active = !opensOverThumb;
  input.down(1, thumbX, 300);
  node.active = true;
  input.down(2, 568, 300);
  input.move(2, 608, 300);
  expect(positionAndScale()).toEqual([40, 0, 2]);
  for (const finger of [1, 2]) input.cancel(finger);
});

test('closing the window of the map during a drag does not block later taps', () => {
  input.down(1, 568, 300);
  input.move(1, 600, 300);
  controller.node.destroy();
  stage.run(0.1);
  expect(Config.minimap_moving).toBe(false);
});
