import type { ProgressBar } from '../engine/controls/progress-bar';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import { prefab, prefabs } from '../engine/tree/prefab';
import { colours } from './kit/look';
import { text } from './kit/nodes';
import { uiBox } from './ui-box';

const insets = { left: 12, top: 0, right: 12, bottom: 0 };
const TICK = 0.1;

/** Fills over the time that an action takes, then goes. */
export class GameSceneProgressBar extends Component {
  declare readonly pb: ProgressBar;
  declare readonly pLabel: Label;

  handleProgress(caption: string, seconds: number) {
    const ticks = Math.round(seconds / TICK);
    let ticked = 0;
    let progress = 0;
    this.schedule(() => {
      ticked += 1;
      progress += 100 / (1000 * seconds);
      this.pb.progress = progress;
      this.pLabel.text = `${caption}${Math.trunc(100 * progress)}%`;
      if (ticked >= ticks) this.node.destroy();
    }, TICK);
  }
}

export const gameSceneProgressBar = prefab(
  'prefab/GameSceneProgressBar/GameSceneProgressBar',
  layout({
    name: 'GameSceneProgressBar',
    // Between the slots of the drug bar and the toasts.
    at: [0, -122],
    size: [260, 22],
    image: { image: 'GameSceneProgressBar/00950.png', mode: 'sliced', insets },
    progressBar: { progress: 0 },
    bind: 'pb',
    children: [
      {
        name: 'Bar',
        size: [254, 16],
        image: { image: 'GameSceneProgressBar/00950$bar.png', mode: 'sliced', insets },
      },
      text('caption', 0, 0, { color: colours.white }, { bind: 'pLabel' }),
    ],
  }),
  GameSceneProgressBar,
);

/** Starts the timed bar, unless one runs already. */
export function showGameSceneProgress(caption: string, seconds: number) {
  const isOpen = () => uiBox()?.child('GameSceneProgressBar');
  if (seconds <= 0 || isOpen()) return;
  prefabs.load(gameSceneProgressBar.path, (found) => {
    if (!found || isOpen()) return;
    uiBox()?.addChild(found.make()).get(GameSceneProgressBar)?.handleProgress(caption, seconds);
  });
}
