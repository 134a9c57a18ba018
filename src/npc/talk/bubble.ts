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

/** A small frame that is just large enough for its lines. Its position is that of its upper left corner. */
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

/** Opens the bubble that explains `word`. A press on it also presses this word if it lies below, but nothing else. */
export function openBubble(node: Node, word: Node, parent: Node | null) {
  node.marks.set('says', word.marks.get('says'));
  node.on('touch-start', (touch) => {
    const touched = input.under(touch.x, touch.y, ['touch-start', 'touch-end']);
    const below = touched[touched.indexOf(node) + 1];
    if (below && saysSame(below, node)) touch.letThrough();
  });
  // The bubble closes only when the press ends, because the player can also drag the window by it.
  node.on('touch-end', () => node.destroy());
  parent?.addChild(node);
  // The bubble counts as old as the word, so that the second tap of a double tap, which reaches the word through it,
  // counts as an ordinary tap.
  node.appearance = word.appearance;
}

/** Whether the bubble explains this word. If the page was drawn again, the new node of the same word counts too. */
const saysSame = (word: Node, bubble: Node) => word.marks.get('says') === bubble.marks.get('says');

/** Closes the open hint and tip, for example when the player presses somewhere else on the page. */
export function closeBubbles() {
  const window = npcWindow();
  window?.child('floatInfoNode')?.destroy();
  window?.find('Show_gb/buff_k')?.destroy();
}

/** Called when another page is shown. An open hint stays only if the new page contains its word too. */
export function endOldHint(page: Node) {
  const hint = npcWindow()?.child('floatInfoNode');
  if (hint && !page.children.some((word) => saysSame(word, hint))) hint.destroy();
}
