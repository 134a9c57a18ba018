import type { NodeSpec } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';
import { banner, closeButton, golden, letters, shield } from '../ui/kit/index';
import { ground } from '../ui/kit/pictures';

/** A question over its window, which waits meanwhile. It is hidden at first, and bound to the property of its name. */
export const dialog = <const N extends string, const C extends readonly NodeSpec[], const F extends string>(
  name: N,
  title: string,
  [width, height]: readonly [width: number, height: number],
  onClose: F,
  children: C,
) => ({
  name,
  hidden: true,
  bind: name,
  children: [
    shield,
    {
      name: 'frame',
      size: [width, height] as const,
      image: ground.frame,
      blocks: true,
      children: [
        banner(title, height),
        { name: 'title', at: [0, height / 2 - 22] as const, label: { ...golden, text: title, size: letters.title } },
        ...children,
        closeButton('btn_close', [width / 2 - 26, height / 2 - 26], onClose),
      ] as const,
    },
  ] as const,
});

/** Shows it in front of all else in its window. */
export function showDialog(node: Node) {
  node.siblingIndex = -1;
  node.active = true;
}
