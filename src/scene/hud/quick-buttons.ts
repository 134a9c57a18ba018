import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { releaseTarget } from '../../play/fight/target-lock';
import { ObjectRole } from '../../world/actors/object-role';
import { DISMOUNT_COMMAND, MOUNT_COMMAND, sendSay } from '../net/requests';
import { companionOrders, hasPet } from './companion-orders';
import { quickButtonsLayout } from './quick-buttons.layout';
import { isFunctionOffered } from './server-buttons';

/** Buttons above the skill pad: for pets, picking up items, riding and the locked target. */
export class QuickButtons extends Component {
  declare readonly full: Node;
  declare readonly auto_pick: Button;
  /** Shown while a target is locked. */
  declare readonly btn_lock: Button;

  declare readonly pet_lock: Button;
  declare readonly petState_btn: Button;
  declare readonly btn_get_item: Button;
  readonly petLockCallBack = companionOrders.petLock;
  /** Pets that rest stay behind. Out of their sight, the player must still be able to let them follow again. */
  private mayPetsRest = false;

  /** Shows the buttons for riding, for pets and for picking up items only if they are of use. */
  protected override onLoad() {
    // Despite its name, this is the button for riding.
    this.btn_get_item.node.active = isFunctionOffered('qiMa');
    this.listen('show_petBtn', () => this.showPetButtons(true));
    this.listen('CLOSE_PETBTN', () => this.showPetButtons(false));
    this.schedule(() => {
      if (!this.mayPetsRest && !hasPet()) this.showPetButtons(false);
    }, 1);
    this.auto_pick.node.active = Config.g_autopick;
    for (const event of ['SHOW_BAG_HINT', 'SHOW_BAG_ITEM_ICO', 'updateItemByIndex'] as const)
      this.listen(event, () => this.updateBagHint());
    this.updateBagHint();
  }

  private showPetButtons(areShown: boolean) {
    for (const { node } of [this.pet_lock, this.petState_btn]) node.active = areShown;
  }

  petStateBtnCallBack() {
    this.mayPetsRest = true;
    companionOrders.togglePetRest();
  }

  /** Gets on the horse, or off it. During automatic fighting, the player stays on foot. */
  horseRiding() {
    const { own } = ObjectRole;
    if (own && !Config.autohookstate) send(sendSay(own.rides ? DISMOUNT_COMMAND : MOUNT_COMMAND));
  }

  /** Picks up the items near by until none is left. Automatic hunting does this anyway. */
  onAutoPick() {
    if (Config.autohookstate) return;
    // What the server refused before may be free now.
    Config.g_cannotPick.clear();
    Config.autopickstate = true;
  }

  /** Unlocks the target. */
  onBtnLock() {
    releaseTarget();
  }

  /** Shows on the bag's button whether the bag is full. */
  private updateBagHint() {
    const bag = Config.g_BagItemsList;
    this.full.active = bag.length > 0 && !bag.includes(null);
  }
}

export const quickButtons = prefab('prefab/hud/QuickButtons', quickButtonsLayout, QuickButtons);
