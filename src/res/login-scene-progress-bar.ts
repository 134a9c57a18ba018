import { Component } from '../engine/component';
import type { Label } from '../engine/label';
import { layout } from '../engine/layout';
import { prefab } from '../engine/prefab';
import type { ProgressBar } from '../engine/progress-bar';

const insets = { left: 12, top: 0, right: 12, bottom: 0 };

export const loginSceneProgressBarLayout = layout({
  name: 'LoginSceneProgressBar',
  size: [640, 60],
  children: [
    {
      name: 'progress',
      size: [640, 22],
      image: { image: 'LoginScene/main_load_bg.png', mode: 'sliced', insets },
      progressBar: { progress: 0 },
      bind: 'progressNode',
      children: [
        { name: 'Bar', size: [630, 12], image: { image: 'LoginScene/main_load$bar.png', mode: 'sliced', insets } },
      ],
    },
    {
      name: 'info',
      at: [0, 28],
      label: { size: 18, color: '#f2dcae', outline: { color: '#1d0a05', width: 3 } },
      bind: 'infoLabel',
    },
  ],
});

/** Tells how far a stage of the start-up has come. */
export class LoginSceneProgressBar extends Component {
  declare readonly progressNode: ProgressBar;
  declare readonly infoLabel: Label;

  handleProgress(stage: string, ratio: number) {
    // Products such as 0.285 × 100 lie a hair below the half that their digits say.
    const percentage = Math.round(Number((ratio * 100).toPrecision(12)));
    this.infoLabel.text = `${stage}...${percentage}%`;
    this.progressNode.progress = ratio;
  }
}

export const loginSceneProgressBar = prefab(
  'prefab/loading/LoginSceneProgressBar',
  loginSceneProgressBarLayout,
  LoginSceneProgressBar,
);
