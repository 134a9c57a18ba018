import { input } from '../../engine/controls/input';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Arrange } from '../../engine/tree/arrange';
import { Node } from '../../engine/tree/node';
import { saveLoadPath } from '../../res/animation/pack-pictures';
import { npcWindow } from '../../ui/npc-window';

const PICTURE = 'gameres/ui/buffkuang.png';
const BORDER = 4;
const GAP = 3;

export interface BubbleLine {
  readonly text: string;
  readonly color: string;
}

/** Lines in a small frame that is just large enough for them. Its place is that of its upper left corner. */
export function bubble(name: string, lines: readonly BubbleLine[], size: number, padding: number): Node {
  const node = new Node(name);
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

/** Opens what explains `word`. Whoever touches it means that word, or nothing of all that it hides. */
export function openBubble(node: Node, word: Node, parent: Node | null) {
  node.marks.set('says', word.marks.get('says'));
  node.on('touch-start', (touch) => {
    const touched = input.under(touch.x, touch.y, ['touch-start', 'touch-end']);
    const below = touched[touched.indexOf(node) + 1];
    if (below && saysSame(below, node)) touch.letThrough();
  });
  // Not before: the window can be dragged by it too.
  node.on('touch-end', () => node.destroy());
  parent?.addChild(node);
  // The second tap of a double tap reaches the word as if nothing had come over it.
  node.appearance = word.appearance;
}

/** The word that a bubble is about, or what has taken its place on the same page made anew. */
const saysSame = (word: Node, bubble: Node) => word.marks.get('says') === bubble.marks.get('says');

/** The next touch anywhere in the window closes what the last one has opened. */
export function closeBubbles() {
  const window = npcWindow();
  window?.child('floatInfoNode')?.destroy();
  window?.find('Show_gb/buff_k')?.destroy();
}

/** Another page has come: a hint stays open only where that has its word too. */
export function endOldHint(page: Node) {
  const hint = npcWindow()?.child('floatInfoNode');
  if (hint && !page.children.some((word) => saysSame(word, hint))) hint.destroy();
}
