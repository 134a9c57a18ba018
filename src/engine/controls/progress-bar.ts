import { Sprite } from '../pictures/sprite';
import { Component } from '../tree/component';

export interface ProgressBarSpec {
  readonly progress?: number;
  /** Name of the child whose picture is filled. If there is no such child, the node's own picture is filled. */
  readonly bar?: string;
}

/**
 * Shows a progress from 0 to 1 as a bar. The direction is that of the sprite's own fill, from the left when it has
 * none.
 */
export class ProgressBar extends Component {
  private barName = 'Bar';
  private _progress = 1;

  setup({ progress = this._progress, bar = this.barName }: ProgressBarSpec) {
    this.barName = bar;
    this.progress = progress;
  }

  get progress() {
    return this._progress;
  }
  set progress(progress: number) {
    this._progress = Math.max(0, Math.min(1, progress || 0));
    (this.node.child(this.barName) ?? this.node).ensureComponent(Sprite).fillRange = this._progress;
  }
}
