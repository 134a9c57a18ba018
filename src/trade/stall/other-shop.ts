import { Config } from '../../defs/config';
import type { Label } from '../../engine/text/label';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { getCurrencyByGoldType } from '../../res/rules/currencies';
import { confirm, textButton, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { BuyBaiTanItem } from './requests';
import { STALL_SIZE, type StallItem, StallWin, stallParts, valueText } from './stall-win';

const otherShopLayout = windowFrame('OtherShop', { title: '摆摊', size: STALL_SIZE }, [
  ...stallParts,
  valueText('shopName', 156),
  textButton('btn_buy', '购买', [0, -202], 'onSure'),
]);

/** Another player's stall. */
class OtherShop extends StallWin {
  declare readonly shopName: Label;

  protected override onLoad() {
    super.onLoad();
    this.listen('Update_Look_S_List', () => this.showShopItem());
    // The stall belongs to the player who was tapped last.
    this.shopName.text = `${Config.g_SelectedName} 的个人商店`;
  }

  /** The item in a slot of the other player's stall, with its price. */
  protected override stallItemAt(slot: number): StallItem | null {
    const item = Config.G_BaiTanData?.Item[slot];
    return item?.MakeIndex ? { item, price: item.s.Price, currency: Config.baitanGoldTypes[slot] ?? 0 } : null;
  }

  /** Called by the button "购买". Asks whether the player wants to buy the chosen item. */
  onSure() {
    const slot = this.selectedSlot;
    const stallItem = this.stallItemAt(slot);
    if (!stallItem) return;
    const { item, price, currency } = stallItem;
    const request = BuyBaiTanItem(item, { slot, price, currency });
    const priceText = `${price}${getCurrencyByGoldType(currency) ?? ''}`;
    confirm(`你是否确定购买该物品？ \r\n 物品: 【 ${item.s.Name} 】\r\n出售价格：${priceText}.`, () => send(request));
  }
}

export const otherShop: WindowDefinition = {
  prefab: prefab('prefab/BaiTan/OtherShop', otherShopLayout, OtherShop),
  placement: 'row',
};
