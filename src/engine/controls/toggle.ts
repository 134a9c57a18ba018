import { Component } from '../tree/component';
import type { Node } from '../tree/node';
import { Button, type ButtonSpec } from './button';

export interface ToggleSpec extends ButtonSpec {
  readonly isChecked?: boolean;
  /** Name of the child that is seen while the toggle is on. */
  readonly mark?: string;
}

/** A button that stays on until the next click. */
export class Toggle extends Button {
  /** Called after every change, by the player or by code. */
  onChange: ((isChecked: boolean) => void) | null = null;
  private _isChecked = false;
  private checkmarkName = 'Checkmark';

  override setup({ isChecked = this._isChecked, mark = this.checkmarkName, ...pictures }: ToggleSpec) {
    super.setup(pictures);
    this.checkmarkName = mark;
    this.setIsCheckedWithoutNotify(isChecked);
  }

  get isChecked() {
    return this._isChecked;
  }
  set isChecked(isChecked: boolean) {
    if (isChecked === this._isChecked) return;
    const group = isChecked ? findGroup(this.node) : null;
    this.updateChecked(isChecked);
    for (const other of group?.toggles ?? []) if (other !== this) other.isChecked = false;
    this.onChange?.(isChecked);
    group?.onChange?.(this, group.toggles.indexOf(this));
  }

  /** Also switches off the others of its group, without calling `onChange` for them. */
  setIsCheckedWithoutNotify(isChecked: boolean) {
    this.updateChecked(isChecked);
    if (isChecked)
      for (const other of findGroup(this.node)?.toggles ?? []) if (other !== this) other.updateChecked(false);
  }

  /** Changes only this toggle and its checkmark. */
  private updateChecked(isChecked: boolean) {
    this._isChecked = isChecked;
    const checkmark = this.node.child(this.checkmarkName);
    if (checkmark) checkmark.active = isChecked;
  }

  protected override click() {
    const group = findGroup(this.node);
    const canSwitchOff = !group || group.allowOff;
    if (!this._isChecked || canSwitchOff) this.isChecked = !this._isChecked;
    super.click();
  }
}

export interface ToggleGroupSpec {
  /** A click on the toggle that is on switches it off. */
  readonly allowOff?: boolean;
}

/** Lets only one of the toggles below this node be on at a time. */
export class ToggleGroup extends Component {
  /** Called with the toggle that was switched on, and its index. */
  onChange: ((toggle: Toggle, index: number) => void) | null = null;
  allowOff = false;

  setup({ allowOff = false }: ToggleGroupSpec) {
    this.allowOff = allowOff;
  }

  get toggles() {
    return this.node.findComponents(Toggle);
  }

  /** -1 when none is on. */
  get selectedIndex() {
    return this.toggles.findIndex((toggle) => toggle.isChecked);
  }
  set selectedIndex(index: number) {
    const toggle = this.toggles[index];
    if (toggle) toggle.isChecked = true;
  }
}

/** The group of a toggle, somewhere above it. */
function findGroup(node: Node): ToggleGroup | null {
  for (let ancestor = node.parent; ancestor; ancestor = ancestor.parent) {
    const group = ancestor.getComponent(ToggleGroup);
    if (group) return group;
  }
  return null;
}
