import type { ProgressBar } from '../engine/controls/progress-bar';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { prefab } from '../engine/tree/prefab';
import { loginSceneProgressBarLayout } from './login-scene-progress-bar.layout';

/** Tells how far a stage of the start-up has come. */
export class LoginSceneProgressBar extends Component {
  declare readonly progressNode: ProgressBar;
  declare readonly infoLabel: Label;

  /** Shows a stage of the start-up, and how much of it is done, from 0 to 1. */
  handleProgress(stage: string, ratio: number) {
    // 0.285 × 100 gives slightly less than 28.5 and would be rounded down.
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
