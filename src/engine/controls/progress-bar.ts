import { Sprite } from '../pictures/sprite';
import { Component } from '../tree/component';

export interface ProgressBarSpec {
  readonly progress?: number;
  /** Name of the child whose picture is filled. If there is no such child, the node's own picture is filled. */
  readonly bar?: string;
}

/** 0 to 1 as a bar. The direction is that of the sprite's own fill, from the left when it has none. */
export class ProgressBar extends Component {
  private bar = 'Bar';
  private value = 1;

  setup({ progress = this.value, bar = this.bar }: ProgressBarSpec) {
    this.bar = bar;
    this.progress = progress;
  }

  get progress() {
    return this.value;
  }
  set progress(progress: number) {
    this.value = Math.max(0, Math.min(1, progress || 0));
    (this.node.child(this.bar) ?? this.node).need(Sprite).fillRange = this.value;
  }
}
