import { expect, test } from 'vitest';
import { input } from '../../../src/engine/controls/input';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { LabelOutLineForWindows } from '../../../src/ui/label-outline-for-windows';
import { NodeScale } from '../../../src/ui/node-scale';
import { stage, useStage } from '../stage';

useStage();

function createOutlinedText(children = 0) {
  const node = stage.canvas.addChild(new Node('name'));
  node.addComponent(Label).setup({ text: '名字', size: 14, color: '#00ff00', outline: { color: '#0000ff', width: 3 } });
  for (let i = 0; i < children; i++) node.addChild(new Node('other'));
  const outline = node.addComponent(LabelOutLineForWindows);
  outline.createOutLine();
  return { node, outline };
}
const describeCopies = (node: Node) =>
  node.children.map((copy) => [copy.x, copy.y, copy.getComponent(Label)?.text, copy.getComponent(Label)?.color]);

test('an outline is made of four shifted copies below the text', () => {
  const { node, outline } = createOutlinedText();
  expect(describeCopies(node)).toEqual([
    [3, 0, '名字', '#0000ff'],
    [-3, 0, '名字', '#0000ff'],
    [0, 3, '名字', '#0000ff'],
    [0, -3, '名字', '#0000ff'],
    [0, 0, '名字', '#00ff00'],
  ]);
  outline.outLineWidth = 1;
  outline.string = '新名';
  outline.color = '#ff0000';
  expect(describeCopies(node)[0]).toEqual([1, 0, '新名', '#0000ff']);
  expect(describeCopies(node)[4]).toEqual([0, 0, '新名', '#ff0000']);
  expect(node.getComponent(Label)?.enabled).toBe(false);
});

test('a text whose node has children gets no outline', () => {
  const { node } = createOutlinedText(1);
  expect([node.children.length, node.getComponent(Label)?.enabled]).toEqual([1, true]);
});

test('a node shrinks under the mouse and regains its size even if the mouse leaves at once', () => {
  const node = stage.canvas.addChild(new Node('pad'));
  node.setSize(80, 80);
  node.addComponent(NodeScale);
  input.move(0, 568, 300, true);
  stage.run(0.2);
  expect(node.scale).toBeCloseTo(0.8);
  input.move(0, 10, 10, true);
  stage.run(0.05);
  input.move(0, 568, 300, true);
  stage.run(0.05);
  input.move(0, 10, 10, true);
  stage.run(0.2);
  expect(node.scale).toBeCloseTo(1);
});
