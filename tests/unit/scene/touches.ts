import { input } from '../../../src/engine/controls/input';
import type { Node, Point } from '../../../src/engine/tree/node';

const centerOf = (node: Node) => node.toWorld({ x: (node.left + node.right) / 2, y: (node.bottom + node.top) / 2 });

/** Presses a finger at the first place, moves it to the others and lifts it at the last one. */
export function drag(first: Point, ...rest: Point[]) {
  input.down(1, first.x, first.y);
  for (const { x, y } of rest) input.move(1, x, y);
  const { x, y } = rest.at(-1) ?? first;
  input.up(1, x, y);
}

export function tap(node: Node | null | undefined) {
  if (!node?.activeInHierarchy) throw new Error(`${node?.name} cannot be tapped`);
  drag(centerOf(node));
}

/** A point beside the middle of a node. */
export const offsetFromCenter = (node: Node, dx: number, dy: number): Point => {
  const middle = centerOf(node);
  return { x: middle.x + dx, y: middle.y + dy };
};
