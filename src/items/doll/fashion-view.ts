import type { Toggle } from '../../engine/controls/toggle';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { send } from '../../net/send';
import { check, colours } from '../../ui/kit/index';
import { showfashion } from '../net/requests';
import type { Doll } from './doll';
import { fashionDoll } from './dolls';

/** A tap that comes so soon was meant for what was here before. */
const SETTLING = 100;

/** What somebody wears over his things for its look, and whether others see it. */
export abstract class FashionView extends Component {
  declare readonly doll: Doll;
  declare readonly fashionToggle: Toggle;
  /** Whose look it is, for the server. */
  protected abstract readonly whose: 1 | 2;
  private isStart = true;

  /** What the server has said last. */
  protected abstract get isShown(): boolean;

  protected override onLoad() {
    this.showChoice();
    this.listen('UPDATE_SELFVASKCASKETSTATE', () => {
      // A refusal sets the tick back.
      if (this.fashionToggle.isChecked === this.isShown) return;
      this.showChoice();
      this.changed();
    });
    this.after(SETTLING, () => {
      this.isStart = false;
    });
  }

  private showChoice() {
    this.fashionToggle.setIsCheckedWithoutNotify(this.isShown);
    this.colour();
  }

  private colour() {
    const color = this.fashionToggle.isChecked ? colours.bright : colours.good;
    this.fashionToggle.node.child('word')?.need(Label).setup({ color });
  }

  onClickWareFashion() {
    if (this.isStart) return;
    this.colour();
    this.changed();
    send(showfashion(this.whose));
  }

  /** It has been switched. */
  protected changed() {}
}

export const fashionLayout = {
  name: 'fashionView',
  children: [
    { name: 'doll', prefab: fashionDoll, at: [0, 18], bind: 'doll' },
    check('fashionToggle', '时装外显', [-50, -200], 'onClickWareFashion'),
  ],
} as const;
