import { Config } from '../../defs/config';
import type { EditBox } from '../../engine/controls/edit-box';
import { input } from '../../engine/controls/input';
import { prefab } from '../../engine/tree/prefab';
import { BAG_CHANGES } from '../../items/lists/bag';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { field, window, wordButton } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { currentItem } from './goods';
import { OpenMyBaiTan, StartBaiTan, StopBaiTan } from './requests';
import { STALL_SIZE, StallWin, stallParts, VALUES } from './stall-win';

const LONGEST_NAME = 15;
/** These characters would end the request too early. */
const MARKS = /[#!\r\n]/g;

const myShopLayout = window('MyShop', { title: '摆摊', size: STALL_SIZE }, [
  ...stallParts,
  field('shopName', [VALUES + 116, 156], 232, '', { maxLength: 40 }),
  wordButton('btn_start', '摆摊', [-70, -202], 'onSure'),
  wordButton('btn_stop', '收摊', [70, -202], 'onCancel'),
]);

/**
 * The player's own stall, while it is set up and while it is open. The card on which the player has just chosen an item
 * may have covered the buttons, so they ignore a tap that goes on at the same place.
 */
class MyShop extends StallWin {
  declare readonly shopName: EditBox;

  protected override onLoad() {
    super.onLoad();
    this.listen('UPDATE_SHOP_LIST', () => this.showShopItem());
    for (const change of BAG_CHANGES) this.listen(change, () => this.drawGoods());
    this.listen('ONSURECOMFIRMFROMSVR', ({ id, data }) => {
      // The event also comes when the player changes his clothes. The window then stays open.
      if (id === Config.playerID && data !== 0 && !Config.player_stalls) this.close();
    });
    this.shopName.text = ObjectRole.own?.labels?.lastStallName ?? '';
  }

  protected override goodAt(slot: number) {
    const good = Config.g_MyShopList[slot];
    return good?.Items ? { item: currentItem(good.Items), price: good.nGold, type: Number(good.nType) } : null;
  }

  onSure() {
    if (input.isStrayTap) return;
    if (Config.player_stalls) return onShowTip('正在摆摊中', 1, () => this.close());
    const name = this.shopName.text.replace(MARKS, '');
    if (!name) onShowTip('摆摊名称不可为空！！！');
    else if ([...name].length > LONGEST_NAME) onShowTip('摆摊名称最多15个字！！');
    else send(StartBaiTan(name));
  }

  /** Ends the stall. All typed prices are lost then, so a stray tap must not do it. */
  onCancel() {
    if (!input.isStrayTap) send(StopBaiTan());
  }
}

export const myShop: WindowRow = {
  prefab: prefab('prefab/BaiTan/MyShop', myShopLayout, MyShop),
  stands: 'row',
  buttons: ['btn_baitan', 'pc_baitan'],
  key: 'KeyL',
  mayOpen: () => Config.g_ClientConfig.nMyShopType === 1,
  ask: () => (Config.player_stalls ? [] : [OpenMyBaiTan()]),
  opensOnAnswer: () => !Config.player_stalls,
};
