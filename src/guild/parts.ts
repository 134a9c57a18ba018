import type { NodeSpec } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';
import { caption, golden, letters } from '../ui/kit/index';
import { closeButton } from '../ui/kit/parts';
import { ground } from '../ui/kit/pictures';

/** A small window within a window, closed at first. It lies over what stands before it in the layout. */
export const dialog = <const N extends string, const F extends string, const C extends readonly NodeSpec[]>(
  name: N,
  title: string,
  [width, height]: readonly [width: number, height: number],
  onClose: F,
  children: C,
) => ({
  name,
  size: [width, height] as const,
  image: ground.frame,
  blocks: true,
  hidden: true,
  bind: name,
  children: [
    { name: 'title', at: [0, height / 2 - 24], label: { ...golden, text: title, size: letters.title } },
    ...children,
    closeButton('close', [width / 2 - 24, height / 2 - 24], onClose),
  ] as const,
});

/** Opens one dialog of a view, or closes it. The others give way. */
export function toggleDialog(dialogs: readonly Node[], wanted: Node | null) {
  for (const one of dialogs) one.active = one === wanted && !one.active;
}

/** The name of a column; `x` is its left edge. */
export const head = (words: string, x: number, y: number) =>
  ({ ...caption(words, x, y), anchor: [0, 0.5] as const }) as const;

/** Colour of those who are there, and of those who are not. */
export const statusColour = (isOnline: boolean) => (isOnline ? '#d8d3cf' : '#776b5d');
