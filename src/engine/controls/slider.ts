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
  changed: ((progress: number) => void) | null = null;
  private names = { handle: 'Handle', bar: 'Bar', value: 'Value' };
  private value = 0;

  setup({ progress = this.value, ...names }: SliderSpec) {
    this.names = { ...this.names, ...names };
    // The handle is larger than the bar. With a listener of its own, the part outside of the bar can be grabbed too.
    const handle = this.node.child(this.names.handle);
    if (handle) this.onPointer(handle, 'touch-start', () => {});
    this.progress = progress;
  }

  get progress() {
    return this.value;
  }
  set progress(progress: number) {
    this.value = Math.max(0, Math.min(1, progress || 0));
    this.place();
  }

  override attach(node: Component['node']) {
    super.attach(node);
    this.onPointer(node, 'touch-start', (event) => {
      event.capture(node);
      this.follow(event);
    });
    this.onPointer(node, 'touch-move', (event) => this.follow(event));
  }

  protected override onResized() {
    this.place();
  }

  private follow(place: { x: number; y: number }) {
    const { node } = this;
    if (!node.width) return;
    const before = this.value;
    this.progress = (node.toLocal(place).x - node.left) / node.width;
    if (this.value !== before) this.changed?.(this.value);
  }

  private place() {
    const { node, names, value } = this;
    const handle = node.child(names.handle);
    if (handle) handle.x = node.left + node.width * value;
    const bar = node.child(names.bar)?.get(Sprite);
    if (bar) bar.fillRange = value;
    const text = node.child(names.value)?.get(Label);
    if (text) text.text = `${Math.round(100 * value)}%`;
  }
}
