import { Config } from '../../defs/config';
import type { EditBox } from '../../engine/controls/edit-box';
import { input } from '../../engine/controls/input';
import { prefab } from '../../engine/tree/prefab';
import { BAG_CHANGE_EVENTS } from '../../items/lists/bag';
import { send } from '../../net/send';
import { ALERT_TYPE, onShowTip } from '../../ui/alert';
import { textButton, textField, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { currentItem } from './goods';
import { OpenMyBaiTan, StartBaiTan, StopBaiTan } from './requests';
import { STALL_SIZE, type StallItem, StallWin, stallParts, VALUE_X } from './stall-win';

/** Value of `nMyShopType` if the server allows stalls. */
const STALLS_ALLOWED = 1;
const MAX_NAME_LENGTH = 15;
/** These characters would end the request too early. */
const FORBIDDEN_CHARACTERS = /[#!\r\n]/g;

const myShopLayout = windowFrame('MyShop', { title: '摆摊', size: STALL_SIZE }, [
  ...stallParts,
  textField('shopName', [VALUE_X + 116, 156], 232, '', { maxLength: 40 }),
  textButton('btn_start', '摆摊', [-70, -202], 'onSure'),
  textButton('btn_stop', '收摊', [70, -202], 'onCancel'),
]);

/**
 * The player's own stall, while it is set up and while it is open. The card on which the player has just chosen an item
 * may have covered the buttons, so they ignore stray taps.
 */
class MyShop extends StallWin {
  declare readonly shopName: EditBox;

  protected override onLoad() {
    super.onLoad();
    this.listen('UPDATE_SHOP_LIST', () => this.showShopItem());
    for (const change of BAG_CHANGE_EVENTS) this.listen(change, () => this.drawItems());
    this.listen('ONSURECOMFIRMFROMSVR', ({ id, data: stallState }) => {
      // Raised for every new look of an actor, also for other clothes. `player_stalls` is only updated after the event.
      const hasJustOpened = stallState !== 0 && !Config.player_stalls;
      if (id === Config.playerID && hasJustOpened) this.close();
    });
    this.shopName.text = ObjectRole.own?.labels?.lastStallName ?? '';
  }

  /** The item in a slot of the player's own stall, with its price. */
  protected override stallItemAt(slot: number): StallItem | null {
    const stallItem = Config.g_MyShopList[slot];
    return stallItem?.Items
      ? { item: currentItem(stallItem.Items), price: stallItem.nGold, currency: Number(stallItem.nType) }
      : null;
  }

  /** Called by the button "摆摊". Opens the stall for other players. */
  onSure() {
    if (input.isStrayTap) return;
    if (Config.player_stalls) return onShowTip('正在摆摊中', ALERT_TYPE.NOTICE, () => this.close());
    const name = this.shopName.text.replace(FORBIDDEN_CHARACTERS, '');
    if (!name) onShowTip('摆摊名称不可为空！！！');
    else if ([...name].length > MAX_NAME_LENGTH) onShowTip('摆摊名称最多15个字！！');
    else send(StartBaiTan(name));
  }

  /** Called by the button "收摊". Closes the stall. All typed prices are lost then, so a stray tap must not do it. */
  onCancel() {
    if (!input.isStrayTap) send(StopBaiTan());
  }
}

/**
 * The server's permission to set up a stall opens this window. While the stall is open, the window opens without
 * asking.
 */
export const myShop: WindowDefinition = {
  prefab: prefab('prefab/BaiTan/MyShop', myShopLayout, MyShop),
  placement: 'row',
  buttons: ['btn_baitan', 'pc_baitan'],
  key: 'KeyL',
  canOpen: () => Config.g_ClientConfig.nMyShopType === STALLS_ALLOWED,
  ask: () => (Config.player_stalls ? [] : [OpenMyBaiTan()]),
  opensOnAnswer: () => !Config.player_stalls,
};
