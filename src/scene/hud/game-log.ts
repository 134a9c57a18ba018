import { Config } from '../../defs/config';
import type { GameEvents } from '../../engine/event-bus';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, textOutline } from '../../ui/kit/index';

const LINE_DURATION_MS = 1000;
const DEFAULT_COLOUR = '#00ff00';
/** The colour of failures. */
const FAILURE_COLOUR = '#ff0000';

/** Short lines over the player's head that say why something did not work. */
class GameLog extends Component {
  /** Nodes of former lines, to be used again. */
  private readonly unusedNodes: Node[] = [];

  protected override onLoad() {
    // Both events mean the same.
    this.listen('SHOW_LOG', (lines) => this.showGameLog(lines));
    this.listen('show_log', (lines) => this.showGameLog(lines));
  }

  /** Shows a short text over the player's head for a moment, such as the reason why something didn't work. */
  private showGameLog([{ txt, color = DEFAULT_COLOUR }]: GameEvents['show_log']) {
    if (!Config.g_GameInitFinish) return;
    const node = this.unusedNodes.pop() ?? new Node('Lab');
    node.ensureComponent(Label).setup({
      text: txt,
      // The pure red of failures can't be read on the ground.
      color: color === FAILURE_COLOUR ? colours.bad : color,
      size: fontSizes.large,
      lineHeight: fontSizes.large + 4,
      outline: textOutline,
    });
    this.node.addChild(node);
    this.after(LINE_DURATION_MS, () => {
      node.removeFromParent();
      this.unusedNodes.push(node);
    });
  }

  protected override onDestroy() {
    for (const node of this.unusedNodes) node.destroy();
  }
}

export const gameLog = prefab(
  'prefab/hud/GameLog',
  { name: 'lay_GameLog', anchor: [0.5, 0], size: [400, 0], arrange: { type: 'vertical', gap: 2, resize: true } },
  GameLog,
);
