import { Component } from './component';
import { Sprite } from './sprite';

export interface ButtonSpec {
  /** Picture while pressed; without one the button shrinks a little. */
  readonly pressed?: string;
  readonly hover?: string;
  readonly disabled?: string;
}

/** Pressed, released and clicked. A touch that leaves the node and ends elsewhere is no click. */
export class Button extends Component {
  clicked: (() => void) | null = null;
  private spec: ButtonSpec = {};
  private normal = '';
  private usable = true;

  setup(spec: ButtonSpec) {
    this.spec = spec;
  }

  get interactable() {
    return this.usable;
  }
  set interactable(on: boolean) {
    this.usable = on;
    this.node.grey = !on && !this.spec.disabled;
    this.show(on ? undefined : this.spec.disabled);
  }

  override attach(node: Component['node']) {
    super.attach(node);
    this.hear(node, 'touch-start', () => this.usable && this.press(true));
    this.hear(node, 'touch-cancel', () => this.press(false));
    this.hear(node, 'mouse-enter', () => this.usable && this.spec.hover && this.show(this.spec.hover));
    this.hear(node, 'mouse-leave', () => this.usable && this.spec.hover && this.show());
    this.hear(node, 'touch-end', () => {
      this.press(false);
      if (this.usable) this.clicked?.();
    });
  }

  private press(down: boolean) {
    if (this.spec.pressed) this.show(down ? this.spec.pressed : undefined);
    else
      this.tween(this.node.view.scale)
        .to(0.08, down ? { x: 0.94, y: 0.94 } : { x: 1, y: 1 })
        .start();
  }

  private show(image?: string) {
    const sprite = this.node.get(Sprite);
    if (!sprite) return;
    if (!this.normal) this.normal = sprite.image;
    const path = image ?? this.normal;
    if (path) sprite.image = path;
  }
}
