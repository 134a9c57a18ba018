import { Config } from '../../defs/config';
import type { Label } from '../../engine/text/label';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { getCurrencyByGoldType } from '../../res/rules/currencies';
import { confirm, window, wordButton } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { BuyBaiTanItem } from './requests';
import { STALL_SIZE, StallWin, stallParts, valueText } from './stall-win';

const otherShopLayout = window('OtherShop', { title: '摆摊', size: STALL_SIZE }, [
  ...stallParts,
  valueText('shopName', 156),
  wordButton('btn_buy', '购买', [0, -202], 'onSure'),
]);

/** Another player's stall. */
class OtherShop extends StallWin {
  declare readonly shopName: Label;

  protected override onLoad() {
    super.onLoad();
    this.listen('Update_Look_S_List', () => this.showShopItem());
    this.shopName.text = `${Config.g_SelectedName} 的个人商店`;
  }

  protected override goodAt(slot: number) {
    const item = Config.G_BaiTanData?.Item[slot];
    return item?.MakeIndex ? { item, price: item.s.Price, type: Config.baitanGoldTypes[slot] ?? 0 } : null;
  }

  onSure() {
    const slot = this.selected;
    const good = this.goodAt(slot);
    if (!good) return;
    const { item, price, type } = good;
    const request = BuyBaiTanItem(item, { slot, price, type });
    const cost = `${price}${getCurrencyByGoldType(type) ?? ''}`;
    confirm(`你是否确定购买该物品？ \r\n 物品: 【 ${item.s.Name} 】\r\n出售价格：${cost}.`, () => send(request));
  }
}

export const otherShop: WindowRow = {
  prefab: prefab('prefab/BaiTan/OtherShop', otherShopLayout, OtherShop),
  stands: 'row',
};
