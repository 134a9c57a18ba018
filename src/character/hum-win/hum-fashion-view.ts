import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { Toggle } from '../../engine/controls/toggle';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { fashionDoll } from '../../items/doll/dolls';
import { showfashion } from '../../items/net/requests';
import { send } from '../../net/send';
import { check, colours } from '../../ui/kit/index';

/** A tap that comes so soon was meant for what was here before. */
const SETTLING = 100;

/** What the player wears over his things for its look. */
export class HumFashionView extends Component {
  declare readonly doll: Doll;
  declare readonly fashionToggle: Toggle;
  private isStart = true;

  protected override onLoad() {
    this.fashionToggle.setIsCheckedWithoutNotify(Config.g_show_fashion === 1);
    this.colour();
    this.after(SETTLING, () => {
      this.isStart = false;
    });
  }

  refresh() {
    this.doll.initEquipData(Config.g_UserItemList, OPEN_ITEMINFO_WIN_TYPE.HUMWIN);
  }

  private colour() {
    const color = this.fashionToggle.isChecked ? colours.bright : colours.good;
    this.fashionToggle.node.child('word')?.need(Label).setup({ color });
  }

  onClickWareFashion() {
    if (this.isStart) return;
    this.colour();
    send(showfashion(1));
  }
}

export const humFashionView = prefab(
  'prefab/HumWin/HumFashionView',
  {
    name: 'fashionView',
    children: [
      { name: 'doll', prefab: fashionDoll, at: [0, 18], bind: 'doll' },
      check('fashionToggle', '时装外显', [-50, -200], 'onClickWareFashion'),
    ],
  },
  HumFashionView,
);
