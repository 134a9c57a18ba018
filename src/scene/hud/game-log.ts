import { Config } from '../../defs/config';
import type { GameEvents } from '../../engine/event-bus';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, outline } from '../../ui/kit/index';

const SHOWN_MS = 1000;
/** The colour of failures. This pure red can't be read on the ground, so `colours.bad` is shown instead. */
const RED = '#ff0000';

/** Short lines over the player's head that say why something did not work. */
class GameLog extends Component {
  private readonly spare: Node[] = [];

  protected override onLoad() {
    this.listen('SHOW_LOG', (lines) => this.showGameLog(lines));
    this.listen('show_log', (lines) => this.showGameLog(lines));
  }

  private showGameLog([{ txt, color = '#00ff00' }]: GameEvents['show_log']) {
    if (!Config.g_GameInitFinish) return;
    const node = this.spare.pop() ?? new Node('Lab');
    node.need(Label).setup({
      text: txt,
      color: color === RED ? colours.bad : color,
      size: fontSizes.word,
      lineHeight: fontSizes.word + 4,
      outline,
    });
    this.node.addChild(node);
    this.after(SHOWN_MS, () => {
      node.removeFromParent();
      this.spare.push(node);
    });
  }

  protected override onDestroy() {
    for (const node of this.spare) node.destroy();
  }
}

export const gameLog = prefab(
  'prefab/hud/GameLog',
  { name: 'lay_GameLog', anchor: [0.5, 0], size: [400, 0], arrange: { type: 'vertical', gap: 2, resize: true } },
  GameLog,
);
