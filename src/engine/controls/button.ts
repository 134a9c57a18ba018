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

const SCALE_ANIMATION_SECONDS = 0.08;
/** Scale of the button in each state that has no picture of its own. */
const STATE_SCALES = { normal: 1, disabled: 1, pressed: 0.94, hover: 1.06 };

type ButtonState = 'normal' | 'pressed' | 'hover' | 'disabled';

/** A node that can be clicked. A touch that leaves it and ends elsewhere is no click. */
export class Button extends Component {
  /** Called when the button is clicked. */
  onClick: (() => void) | null = null;
  /** Paths of the pictures for the states. */
  private images: ButtonSpec = {};
  private state: ButtonState = 'normal';
  private isHovered = false;
  /** The node's normal scale while the button is shown larger or smaller; `null` at other times. */
  normalScale: { x: number; y: number } | null = null;
  private stateScale = 1;
  private _interactable = true;

  setup(spec: ButtonSpec) {
    this.setPictures(spec);
  }

  /** Replaces only the pictures that `spec` contains. */
  setPictures(spec: ButtonSpec) {
    this.images = { ...this.images, ...spec };
    if (spec.normal) this.node.ensureComponent(Sprite).image = spec.normal;
    this.showState(this.state);
  }

  get interactable() {
    return this._interactable;
  }
  set interactable(isInteractable: boolean) {
    if (isInteractable === this._interactable) return;
    this._interactable = isInteractable;
    this.node.grey = !isInteractable && !this.images.disabled;
    this.showState(isInteractable ? 'normal' : 'disabled');
  }

  override attach(node: Node) {
    super.attach(node);
    // A stray tap was meant for what lay here a moment ago.
    this.onPointer(node, 'touch-start', ({ target, isStray }) => {
      if (this._interactable && !isStray && this.isInnermostButton(target)) this.setPressed(true);
    });
    this.onPointer(node, 'touch-cancel', () => this.setPressed(false));
    this.onPointer(node, 'mouse-enter', () => this.setHovered(true));
    this.onPointer(node, 'mouse-leave', () => this.setHovered(false));
    this.onPointer(node, 'touch-end', ({ target, isStray }) => {
      if (!this._interactable || isStray || !this.isInnermostButton(target)) return;
      this.setPressed(false);
      this.click();
    });
  }

  protected override onDisable() {
    this.isHovered = false;
    this.setPressed(false);
  }

  protected click() {
    this.onClick?.();
  }

  /** Whether no other button lies between the touched node and this button. Of nested buttons, only one is pressed. */
  private isInnermostButton(target: Node) {
    let node: Node | null = target;
    while (node && node !== this.node && !node.getComponent(Button)) node = node.parent;
    return node === this.node;
  }

  private setHovered(isHovered: boolean) {
    this.isHovered = isHovered;
    if (this._interactable && this.state !== 'pressed') this.showState(isHovered ? 'hover' : 'normal');
  }

  private setPressed(isPressed: boolean) {
    if (!this._interactable) return;
    if (isPressed) this.showState('pressed');
    else this.showState(this.isHovered ? 'hover' : 'normal');
  }

  /** Shrinks a pressed button, or enlarges one under the mouse. `stateScale` is relative to its normal size. */
  private animateScale(stateScale: number) {
    if (stateScale === this.stateScale) return;
    this.stateScale = stateScale;
    const { scale } = this.node.view;
    this.normalScale ??= { x: scale.x, y: scale.y };
    const { x, y } = this.normalScale;
    this.tween(scale)
      .to(SCALE_ANIMATION_SECONDS, { x: x * stateScale, y: y * stateScale })
      .call(() => {
        // At rest other code may change the scale. The next press measures it anew.
        if (this.stateScale === 1) this.normalScale = null;
      })
      .start();
  }

  /** Shows the state by its picture or, without one, by the button's size. */
  private showState(state: ButtonState) {
    this.state = state;
    this.animateScale(this.images[state] ? 1 : STATE_SCALES[state]);
    const sprite = this.node.getComponent(Sprite);
    // The normal picture is the sprite's own one.
    if (sprite) sprite.coverImage = state === 'normal' ? '' : (this.images[state] ?? '');
  }
}
