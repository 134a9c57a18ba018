import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import { prefab } from '../../engine/tree/prefab';
import { FashionView, fashionLayout } from '../../items/doll/fashion-view';

/** The fashion items that the player wears over his equipment. */
export class HumFashionView extends FashionView {
  protected readonly wearer = 1;

  protected get isFashionShown() {
    return Config.g_show_fashion === 1;
  }

  refresh() {
    this.doll.initEquipData(Config.g_UserItemList, OPEN_ITEMINFO_WIN_TYPE.HUMWIN);
  }
}

export const humFashionView = prefab('prefab/HumWin/HumFashionView', fashionLayout, HumFashionView);
