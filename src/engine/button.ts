import { Component } from './component';
import type { SpriteFrame } from './frame';
import { Sprite } from './sprite';

export interface ButtonSpec {
  /** Picture at rest; the sprite's own when left out. */
  readonly normal?: string;
  /** Picture while pressed; without one the button shrinks a little. */
  readonly pressed?: string;
  readonly hover?: string;
  readonly disabled?: string;
}

type Look = 'normal' | 'pressed' | 'hover' | 'disabled';

/** Pressed, released and clicked. A touch that leaves the node and ends elsewhere is no click. */
export class Button extends Component {
  clicked: (() => void) | null = null;
  private pictures: ButtonSpec = {};
  private look: Look = 'normal';
  private hovered = false;
  /** What the sprite showed before this button changed it. */
  private rest: string | SpriteFrame | null = null;
  private put = '';
  private restScale = { x: 1, y: 1 };
  private shrunk = false;
  private usable = true;

  setup(spec: ButtonSpec) {
    this.setPictures(spec);
  }

  /** Changes the pictures that the spec names, at any time. */
  setPictures(spec: ButtonSpec) {
    this.pictures = { ...this.pictures, ...spec };
    const sprite = this.node.get(Sprite);
    if (spec.normal && sprite) {
      this.rest = spec.normal;
      if (this.look === 'normal') sprite.image = spec.normal;
    }
    if (this.look !== 'normal') this.show(this.look);
  }

  get interactable() {
    return this.usable;
  }
  set interactable(on: boolean) {
    if (on === this.usable) return;
    this.usable = on;
    this.shrink(false);
    this.node.grey = !on && !this.pictures.disabled;
    this.show(on ? 'normal' : 'disabled');
  }

  override attach(node: Component['node']) {
    super.attach(node);
    this.hear(node, 'touch-start', () => this.usable && this.press(true));
    this.hear(node, 'touch-cancel', () => this.usable && this.press(false));
    this.hear(node, 'mouse-enter', () => this.hover(true));
    this.hear(node, 'mouse-leave', () => this.hover(false));
    this.hear(node, 'touch-end', () => {
      if (!this.usable) return;
      this.press(false);
      this.click();
    });
  }

  protected override onDisable() {
    this.hovered = false;
    this.press(false);
  }

  protected click() {
    this.clicked?.();
  }

  private hover(on: boolean) {
    this.hovered = on;
    if (this.usable && this.look !== 'pressed') this.show(on ? 'hover' : 'normal');
  }

  private press(down: boolean) {
    if (this.usable) this.show(down ? 'pressed' : this.hovered ? 'hover' : 'normal');
    this.shrink(down && !this.pictures.pressed);
  }

  private shrink(on: boolean) {
    if (on === this.shrunk) return;
    const { scale } = this.node.view;
    if (on) this.restScale = { x: scale.x, y: scale.y };
    this.shrunk = on;
    const { x, y } = this.restScale;
    const k = on ? 0.94 : 1;
    if (this.isRunning)
      this.tween(scale)
        .to(0.08, { x: x * k, y: y * k })
        .start();
    else scale.set(x, y);
  }

  private show(look: Look) {
    const sprite = this.node.get(Sprite);
    const before = this.look;
    this.look = look;
    if (!sprite) return;
    // Whoever gave the sprite another picture meanwhile changed the one at rest.
    if (before === 'normal' || sprite.image !== this.put) this.rest = sprite.image || sprite.frame;
    const path = look === 'normal' ? undefined : this.pictures[look];
    if (path) {
      this.put = path;
      sprite.image = path;
    } else if (typeof this.rest === 'string') {
      this.put = this.rest;
      if (sprite.image !== this.rest) sprite.image = this.rest;
    } else if (before !== 'normal') sprite.frame = this.rest;
  }
}
