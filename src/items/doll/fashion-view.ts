import type { Toggle } from '../../engine/controls/toggle';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { send } from '../../net/send';
import { checkbox, colours } from '../../ui/kit/index';
import { showfashion } from '../net/requests';
import type { Doll } from './doll';
import { fashionDoll } from './dolls';

const IGNORE_TAPS_MS = 100;

/** The fashion items of the player or his hero, with the checkbox for showing them to other players. */
export abstract class FashionView extends Component {
  declare readonly doll: Doll;
  declare readonly fashionToggle: Toggle;
  /** 1 for the player, 2 for his hero. */
  protected abstract readonly wearer: 1 | 2;
  /** The view has just opened, and taps are still ignored. */
  private isStart = true;

  /** Whether other players see the fashion, as the server said last. */
  protected abstract get isFashionShown(): boolean;

  protected override onLoad() {
    this.updateToggle();
    this.listen('UPDATE_SELFVASKCASKETSTATE', () => {
      // If the server has refused the change, the checkbox shows the old state again.
      if (this.fashionToggle.isChecked === this.isFashionShown) return;
      this.updateToggle();
      this.onToggled();
    });
    // A tap that comes sooner was meant for what was here before.
    this.after(IGNORE_TAPS_MS, () => {
      this.isStart = false;
    });
  }

  /** Shows in the checkbox whether other players see the fashion clothes. */
  private updateToggle() {
    this.fashionToggle.setIsCheckedWithoutNotify(this.isFashionShown);
    this.updateColour();
  }

  private updateColour() {
    const color = this.fashionToggle.isChecked ? colours.highlight : colours.good;
    this.fashionToggle.node.child('word')?.ensureComponent(Label).setup({ color });
  }

  /** Called by the checkbox. The server then shows hidden fashion clothes to other players, or hides shown ones. */
  onClickWareFashion() {
    // The view has only just opened: the tap was meant for what was here before.
    if (this.isStart) return;
    this.updateColour();
    this.onToggled();
    send(showfashion(this.wearer));
  }

  /** Called after the checkbox has changed. */
  protected onToggled() {}
}

export const fashionLayout = {
  name: 'fashionView',
  children: [
    { name: 'doll', prefab: fashionDoll, at: [0, 18], bind: 'doll' },
    checkbox('fashionToggle', '时装外显', [-50, -200], 'onClickWareFashion'),
  ],
} as const;
