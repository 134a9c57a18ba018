import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, VASKCASKETSTATE_Type } from '../../defs/enums';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { equipDoll } from '../../items/doll/dolls';
import { equipScore } from '../../items/doll/worn-items';
import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';
import { colours, fontSizes, picture, text } from '../../ui/kit/index';

/** What the player wears. */
export class HumEquipView extends Component {
  declare readonly doll: Doll;
  declare readonly equipScore: Label;
  /** The buttons of the jewellery box and of the god-bless bag. Both are windows with more slots for worn items. */
  declare readonly box1Sprite: Node;
  declare readonly box2Sprite: Node;

  protected override onLoad() {
    // The player has got or lost his jewellery box or his god-bless bag, which both hold further worn items.
    this.listen('UPDATE_SELFVASKCASKETSTATE', () => this.setVaskcasketState());
    this.setVaskcasketState();
  }

  /** Shows what the player wears now. */
  refresh() {
    this.equipScore.text = equipScore(Config.g_UserItemList);
    this.doll.initEquipData(Config.g_UserItemList, OPEN_ITEMINFO_WIN_TYPE.HUMWIN);
  }

  /**
   * Shows the buttons of the two boxes for worn items that the player has. The jewellery box is grey until he has once
   * opened it.
   */
  private setVaskcasketState() {
    const { ACTIVE, SHOW } = VASKCASKETSTATE_Type;
    const { g_btSelfVaskcasketState: jewelleryState, g_btSelfShowGodBless: hasGodBlessBag } = Config;
    this.box1Sprite.active = jewelleryState === ACTIVE || jewelleryState === SHOW;
    this.box1Sprite.grey = jewelleryState === ACTIVE;
    this.box2Sprite.active = Boolean(hasGodBlessBag);
  }

  /** Opens or closes the player's jewellery box. A grey one has never been opened: the server has to do it first. */
  onClickBox1() {
    if (this.box1Sprite.grey) send(sendQFCMD('@openVaskcasket'));
    else Config.MainScene?.toggle('ShouShiWin');
  }

  /** Opens or closes the player's god-bless bag: a window with twelve more slots for worn items. */
  onClickBox2() {
    Config.MainScene?.toggle('ShousWin');
  }
}

export const humEquipView = prefab(
  'prefab/HumWin/HumEquipView',
  {
    name: 'equipView',
    children: [
      { name: 'doll', prefab: equipDoll, at: [0, 18], bind: 'doll' },
      picture('item_box1', 'SplitResource/Btns/item_box1', 102, -178, { bind: 'box1Sprite', onClick: 'onClickBox1' }),
      picture('item_box2', 'SplitResource/Btns/item_box2', 158, -178, { bind: 'box2Sprite', onClick: 'onClickBox2' }),
      text('equipScore', 0, -226, { size: fontSizes.normal, color: colours.highlight }, { bind: 'equipScore' }),
    ],
  },
  HumEquipView,
);
