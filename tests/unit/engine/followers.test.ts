import { expect, test } from 'vitest';
import { interpolation } from '../../../src/engine/time/interpolation';
import { Node } from '../../../src/engine/tree/node';
import { stage, useStage } from '../stage';

useStage();

test('a node that follows another is drawn at its position, also between two ticks', () => {
  const [figures, names] = [stage.canvas.addChild(new Node('figures')), stage.canvas.addChild(new Node('names'))];
  const figure = figures.addChild(new Node('figure'));
  const name = names.addChild(new Node('name'));
  name.setPosition(0, 50);
  figure.setPosition(10, 0);
  name.follow(figure);
  const drawn = () => [name.view.x, -name.view.y];
  expect([drawn(), name.worldPosition.x - figures.worldPosition.x]).toEqual([[10, 50], 10]);

  interpolation.beginTick();
  figure.setPosition(30, 20);
  interpolation.endTick();
  interpolation.interpolate(0.5);
  expect(drawn()).toEqual([20, 60]);
  expect(name.contains(name.worldPosition)).toBe(false);
  name.setSize(10, 10);
  expect(name.contains(name.worldPosition)).toBe(true);

  figure.destroy();
  stage.run(0.1);
  name.setPosition(5, 5);
  expect(drawn()).toEqual([5, 5]);
});
