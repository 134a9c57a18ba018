import { Sprite } from '../pictures/sprite';
import { Component } from '../tree/component';
import type { Node } from '../tree/node';

export interface ButtonSpec {
  /** Picture at rest; the sprite's own when left out. */
  readonly normal?: string;
  /** Picture while pressed; without one the button shrinks a little. */
  readonly pressed?: string;
  /** Picture under the mouse; without one the button grows a little. */
  readonly hover?: string;
  readonly disabled?: string;
}

/** Scale of the button in each state that has no picture of its own. */
const SIZES = { normal: 1, disabled: 1, pressed: 0.94, hover: 1.06 };

type Look = 'normal' | 'pressed' | 'hover' | 'disabled';

/** A node that can be clicked. A touch that leaves it and ends elsewhere is no click. */
export class Button extends Component {
  clicked: (() => void) | null = null;
  private pictures: ButtonSpec = {};
  private look: Look = 'normal';
  private hovered = false;
  /** The node's normal scale while the button is shown larger or smaller; `null` at other times. */
  fullScale: { x: number; y: number } | null = null;
  private size = 1;
  private usable = true;

  setup(spec: ButtonSpec) {
    this.setPictures(spec);
  }

  /** Replaces only the pictures that `spec` contains. */
  setPictures(spec: ButtonSpec) {
    this.pictures = { ...this.pictures, ...spec };
    if (spec.normal) this.node.need(Sprite).image = spec.normal;
    this.show(this.look);
  }

  get interactable() {
    return this.usable;
  }
  set interactable(on: boolean) {
    if (on === this.usable) return;
    this.usable = on;
    this.node.grey = !on && !this.pictures.disabled;
    this.show(on ? 'normal' : 'disabled');
  }

  override attach(node: Node) {
    super.attach(node);
    this.onPointer(node, 'touch-start', ({ target, isStray }) => {
      if (this.usable && !isStray && this.isFor(target)) this.setPressed(true);
    });
    this.onPointer(node, 'touch-cancel', () => this.setPressed(false));
    this.onPointer(node, 'mouse-enter', () => this.setHovered(true));
    this.onPointer(node, 'mouse-leave', () => this.setHovered(false));
    this.onPointer(node, 'touch-end', ({ target, isStray }) => {
      if (!this.usable || isStray || !this.isFor(target)) return;
      this.setPressed(false);
      this.click();
    });
  }

  protected override onDisable() {
    this.hovered = false;
    this.setPressed(false);
  }

  protected click() {
    this.clicked?.();
  }

  /** If buttons lie inside each other, only the innermost one is pressed. */
  private isFor(target: Node) {
    let at: Node | null = target;
    while (at && at !== this.node && !at.get(Button)) at = at.parent;
    return at === this.node;
  }

  private setHovered(on: boolean) {
    this.hovered = on;
    if (this.usable && this.look !== 'pressed') this.show(on ? 'hover' : 'normal');
  }

  private setPressed(on: boolean) {
    if (!this.usable) return;
    if (on) this.show('pressed');
    else this.show(this.hovered ? 'hover' : 'normal');
  }

  private resize(size: number) {
    if (size === this.size) return;
    this.size = size;
    const { scale } = this.node.view;
    this.fullScale ??= { x: scale.x, y: scale.y };
    const { x, y } = this.fullScale;
    this.tween(scale)
      .to(0.08, { x: x * size, y: y * size })
      .call(() => {
        if (this.size === 1) this.fullScale = null;
      })
      .start();
  }

  private show(look: Look) {
    this.look = look;
    this.resize(this.pictures[look] ? 1 : SIZES[look]);
    const sprite = this.node.get(Sprite);
    // The normal picture is the sprite's own one.
    if (sprite) sprite.coverImage = look === 'normal' ? '' : (this.pictures[look] ?? '');
  }
}
