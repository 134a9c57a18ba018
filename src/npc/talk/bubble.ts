import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Arrange } from '../../engine/tree/arrange';
import { Node, type Point } from '../../engine/tree/node';
import { saveLoadPath } from '../../res/animation/pack-pictures';
import { npcWindow } from '../../ui/npc-window';
import type { Tap } from '../markup/instructions';

const PICTURE = 'gameres/ui/buffkuang.png';
const BORDER = 4;
const GAP = 3;

export interface BubbleLine {
  readonly text: string;
  readonly color: string;
}

/** The lines of a hint in a small frame that is just large enough for them. Its place is that of its upper left corner. */
export function bubble(name: string, hint: string, lines: readonly BubbleLine[], size: number, padding: number): Node {
  const node = new Node(name);
  node.marks.set('hint', hint);
  node.setAnchor(0, 1);
  const labels = lines.map(({ text, color }) => {
    const line = new Node('onhittext');
    line.setAnchor(0, 1);
    line.add(Label).setup({ text, color, size, lineHeight: size, align: 'left' });
    line.x = padding;
    return node.addChild(line);
  });
  node.width = Math.max(0, ...labels.map(({ width }) => width)) + 2 * padding;
  node.add(Arrange).setup({ type: 'vertical', padding: { top: padding, bottom: padding }, gap: GAP, resize: true });
  saveLoadPath(PICTURE);
  const insets = { left: BORDER, top: BORDER, right: BORDER, bottom: BORDER };
  node.add(Sprite).setup({ image: PICTURE, mode: 'sliced', insets, fixed: true });
  return node;
}

function openBubbles() {
  const window = npcWindow();
  return [window?.child('floatInfoNode'), window?.find('Show_gb/buff_k')].filter((one) => one instanceof Node);
}

/** The next touch anywhere in the window closes what the last one has opened. */
export function closeBubbles() {
  for (const one of openBubbles()) one.destroy();
}

/** Whoever touches an open hint doesn't mean what it hides, but for the word that it is about. */
export const isHidden = (taps: readonly Tap[], touch: Point) =>
  openBubbles().some(
    (one) => one.contains(touch) && !taps.some((tap) => tap.kind !== 'item' && tap.text === one.marks.get('hint')),
  );
