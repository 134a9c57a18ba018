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
  changed: ((isChecked: boolean) => void) | null = null;
  private isOn = false;
  private markName = 'Checkmark';

  override setup({ isChecked = this.isOn, mark = this.markName, ...pictures }: ToggleSpec) {
    super.setup(pictures);
    this.markName = mark;
    this.setIsCheckedWithoutNotify(isChecked);
  }

  get isChecked() {
    return this.isOn;
  }
  set isChecked(on: boolean) {
    if (on === this.isOn) return;
    const group = on ? groupOf(this.node) : null;
    this.setOn(on);
    for (const other of group?.toggles ?? []) if (other !== this) other.isChecked = false;
    this.changed?.(on);
    group?.changed?.(this, group.toggles.indexOf(this));
  }

  /** Also switches off the others of its group, without calling `changed` for them. */
  setIsCheckedWithoutNotify(on: boolean) {
    this.setOn(on);
    if (on) for (const other of groupOf(this.node)?.toggles ?? []) if (other !== this) other.setOn(false);
  }

  private setOn(on: boolean) {
    this.isOn = on;
    const mark = this.node.child(this.markName);
    if (mark) mark.active = on;
  }

  protected override click() {
    const group = groupOf(this.node);
    const canSwitchOff = !group || group.allowOff;
    if (!this.isOn || canSwitchOff) this.isChecked = !this.isOn;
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
  changed: ((toggle: Toggle, index: number) => void) | null = null;
  allowOff = false;

  setup({ allowOff = false }: ToggleGroupSpec) {
    this.allowOff = allowOff;
  }

  get toggles() {
    return this.node.all(Toggle);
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

function groupOf(node: Node): ToggleGroup | null {
  for (let above = node.parent; above; above = above.parent) {
    const group = above.get(ToggleGroup);
    if (group) return group;
  }
  return null;
}
