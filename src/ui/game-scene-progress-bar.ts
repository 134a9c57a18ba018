import type { ProgressBar } from '../engine/controls/progress-bar';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import { prefab, prefabs } from '../engine/tree/prefab';
import { text } from './kit/nodes';
import { colours } from './kit/theme';
import { windowLayer } from './window-layer';

const SLICE_INSETS = { left: 12, top: 0, right: 12, bottom: 0 };
const TICK_MS = 100;

/** Fills over the time that an action takes, then goes. */
export class GameSceneProgressBar extends Component {
  declare readonly pb: ProgressBar;
  declare readonly pLabel: Label;

  /** Fills the bar within this number of seconds, then removes it. */
  handleProgress(caption: string, seconds: number) {
    const tickCount = Math.round(seconds / (TICK_MS / 1000));
    let passedTicks = 0;
    let progress = 0;
    this.schedule(() => {
      passedTicks += 1;
      progress += TICK_MS / (1000 * seconds);
      this.pb.progress = progress;
      this.pLabel.text = `${caption}${Math.trunc(100 * progress)}%`;
      if (passedTicks >= tickCount) this.node.destroy();
    }, TICK_MS / 1000);
  }
}

export const gameSceneProgressBar = prefab(
  'prefab/GameSceneProgressBar/GameSceneProgressBar',
  layout({
    name: 'GameSceneProgressBar',
    // Between the slots of the drug bar and the toasts.
    at: [0, -122],
    size: [260, 22],
    image: { image: 'GameSceneProgressBar/00950.png', mode: 'sliced', insets: SLICE_INSETS },
    progressBar: { progress: 0 },
    bind: 'pb',
    children: [
      {
        name: 'Bar',
        size: [254, 16],
        image: { image: 'GameSceneProgressBar/00950$bar.png', mode: 'sliced', insets: SLICE_INSETS },
      },
      text('caption', 0, 0, { color: colours.white }, { bind: 'pLabel' }),
    ],
  }),
  GameSceneProgressBar,
);

/** Called when the server starts an action that takes time: shows a bar that fills meanwhile, but only one at a time. */
export function showGameSceneProgress(caption: string, seconds: number) {
  const findOpenBar = () => windowLayer()?.child('GameSceneProgressBar');
  if (seconds <= 0 || findOpenBar()) return;
  prefabs.load(gameSceneProgressBar.path, (loadedPrefab) => {
    if (!loadedPrefab || findOpenBar()) return;
    windowLayer()
      ?.addChild(loadedPrefab.instantiate())
      .getComponent(GameSceneProgressBar)
      ?.handleProgress(caption, seconds);
  });
}
