import { Config } from '../../defs/config';
import type { Button } from '../../engine/button';
import { Component } from '../../engine/component';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import { releaseTarget } from '../../play/fight/target-lock';
import { quickButtonsLayout } from './quick-buttons.layout';

export class QuickButtons extends Component {
  declare readonly full: Node;
  declare readonly auto_pick: Button;
  /** Shown while a target is locked. */
  declare readonly btn_lock: Button;

  protected override onLoad() {
    this.auto_pick.node.active = Config.g_autopick;
    this.listen('SHOW_BAG_HINT', () => this.updateBagHint());
    this.updateBagHint();
  }

  onBtnLock() {
    releaseTarget();
  }

  private updateBagHint() {
    const bag = Config.g_BagItemsList;
    this.full.active = bag.length > 0 && !bag.includes(null);
  }
}

export const quickButtons = prefab('prefab/hud/QuickButtons', quickButtonsLayout, QuickButtons);
