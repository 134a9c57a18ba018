import type { Node } from '../engine/tree/node';
import { caption, colours } from '../ui/kit/index';

/** Opens one dialog of a view, or closes it. The others give way. */
export function toggleDialog(dialogs: readonly Node[], toggled: Node | null) {
  for (const dialog of dialogs) dialog.active = dialog === toggled && !dialog.active;
}

/** The title of a column; `x` is its left edge. */
export const columnTitle = (words: string, x: number, y: number) =>
  ({ ...caption(words, x, y), anchor: [0, 0.5] as const }) as const;

/** Text colour for players who are online or offline. */
export const statusColour = (isOnline: boolean) => (isOnline ? colours.text : colours.disabled);
