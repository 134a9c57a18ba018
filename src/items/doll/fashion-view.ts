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

/** The fashion items of the player or his hero, with the checkbox for showing them to other players. */
export abstract class FashionView extends Component {
  declare readonly doll: Doll;
  declare readonly fashionToggle: Toggle;
  /** 1 for the player, 2 for his hero. */
  protected abstract readonly whose: 1 | 2;
  private isStart = true;

  /** The state that the server sent last. */
  protected abstract get isShown(): boolean;

  protected override onLoad() {
    this.showChoice();
    this.listen('UPDATE_SELFVASKCASKETSTATE', () => {
      // If the server has refused the change, the checkbox shows the old state again.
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

  /** Called after the checkbox has changed. */
  protected changed() {}
}

export const fashionLayout = {
  name: 'fashionView',
  children: [
    { name: 'doll', prefab: fashionDoll, at: [0, 18], bind: 'doll' },
    check('fashionToggle', '时装外显', [-50, -200], 'onClickWareFashion'),
  ],
} as const;
