import { input } from '../../engine/controls/input';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { LayoutGroup } from '../../engine/tree/layout-group';
import { Node } from '../../engine/tree/node';
import { saveLoadPath } from '../../res/animation/pack-pictures';
import { npcWindowNode } from '../../ui/npc-window';

const FRAME_IMAGE = 'gameres/ui/buffkuang.png';
const FRAME_BORDER = 4;
const LINE_GAP = 3;

export interface BubbleLine {
  readonly text: string;
  readonly color: string;
}

/** Makes a small frame that is just large enough for its lines. Its position is that of its upper left corner. */
export function createBubble(name: string, lines: readonly BubbleLine[], size: number, padding: number): Node {
  const node = new Node(name);
  node.setAnchor(0, 1);
  const labels = lines.map(({ text, color }) => {
    const line = new Node('onhittext');
    line.setAnchor(0, 1);
    line.addComponent(Label).setup({ text, color, size, lineHeight: size, align: 'left' });
    line.x = padding;
    return node.addChild(line);
  });
  node.width = Math.max(0, ...labels.map(({ width }) => width)) + 2 * padding;
  node
    .addComponent(LayoutGroup)
    .setup({ type: 'vertical', padding: { top: padding, bottom: padding }, gap: LINE_GAP, resize: true });
  // The picture of the frame is released when the dialog closes.
  saveLoadPath(FRAME_IMAGE);
  const insets = { left: FRAME_BORDER, top: FRAME_BORDER, right: FRAME_BORDER, bottom: FRAME_BORDER };
  node.addComponent(Sprite).setup({ image: FRAME_IMAGE, mode: 'sliced', insets, fixedSize: true });
  return node;
}

/** Opens the bubble that explains `word`. A press on it also presses this word if it lies below, but nothing else. */
export function openBubble(node: Node, word: Node, parent: Node | null) {
  node.userData.set('says', word.userData.get('says'));
  node.on('touch-start', (touch) => {
    const touched = input.hitTest(touch.x, touch.y, ['touch-start', 'touch-end']);
    const below = touched[touched.indexOf(node) + 1];
    if (below && explainsSameWord(below, node)) touch.letThrough();
  });
  // The bubble closes only when the press ends, because the player can also drag the window by it.
  node.on('touch-end', () => node.destroy());
  parent?.addChild(node);
  // A quick second tap on something that has only just appeared is ignored. Through the bubble it must reach the word,
  // so the bubble counts as old as the word.
  node.activationOrder = word.activationOrder;
}

/** Whether the bubble explains this word. If the page was drawn again, the new node of the same word counts too. */
const explainsSameWord = (word: Node, bubble: Node) => word.userData.get('says') === bubble.userData.get('says');

/** Closes the open hint and tip, for example when the player presses somewhere else on the page. */
export function closeBubbles() {
  const window = npcWindowNode();
  window?.child('floatInfoNode')?.destroy();
  window?.find('Show_gb/buff_k')?.destroy();
}

/** Called when another page is shown. An open hint stays only if the new page contains its word too. */
export function closeOutdatedHint(page: Node) {
  const hint = npcWindowNode()?.child('floatInfoNode');
  if (hint && !page.children.some((word) => explainsSameWord(word, hint))) hint.destroy();
}
