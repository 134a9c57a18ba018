import { Sprite } from '../pictures/sprite';
import { Label } from '../text/label';
import { Component } from '../tree/component';

export interface SliderSpec {
  readonly progress?: number;
  /** Names of the child that is dragged, and of the one that is filled up to it. */
  readonly handle?: string;
  readonly bar?: string;
  /** Name of the child that tells the percentage. */
  readonly value?: string;
}

/** A value from 0 to 1, chosen along the node's width. */
export class Slider extends Component {
  /** Called when the player moves the slider, not when code sets `progress`. */
  onChange: ((progress: number) => void) | null = null;
  private childNames = { handle: 'Handle', bar: 'Bar', value: 'Value' };
  private _progress = 0;

  setup({ progress = this._progress, ...names }: SliderSpec) {
    this.childNames = { ...this.childNames, ...names };
    // The handle is larger than the bar. With a listener of its own, the part outside of the bar can be grabbed too.
    const handle = this.node.child(this.childNames.handle);
    if (handle) this.onPointer(handle, 'touch-start', () => {});
    this.progress = progress;
  }

  get progress() {
    return this._progress;
  }
  set progress(progress: number) {
    this._progress = Math.max(0, Math.min(1, progress || 0));
    this.updateChildren();
  }

  override attach(node: Component['node']) {
    super.attach(node);
    this.onPointer(node, 'touch-start', (event) => {
      event.capture(node);
      this.setProgressAt(event);
    });
    this.onPointer(node, 'touch-move', (event) => this.setProgressAt(event));
  }

  protected override onResized() {
    this.updateChildren();
  }

  /** Sets the progress to where the finger is along the node's width. */
  private setProgressAt(point: { x: number; y: number }) {
    const { node } = this;
    if (!node.width) return;
    const previousProgress = this._progress;
    this.progress = (node.toLocal(point).x - node.left) / node.width;
    if (this._progress !== previousProgress) this.onChange?.(this._progress);
  }

  /** Shows the progress: moves the handle, fills the bar and writes the percentage. */
  private updateChildren() {
    const { node, childNames, progress } = this;
    const handle = node.child(childNames.handle);
    if (handle) handle.x = node.left + node.width * progress;
    const barSprite = node.child(childNames.bar)?.getComponent(Sprite);
    if (barSprite) barSprite.fillRange = progress;
    const label = node.child(childNames.value)?.getComponent(Label);
    if (label) label.text = `${Math.round(100 * progress)}%`;
  }
}
