import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { Label } from '../../engine/text/label';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, GameWindow, text, window, wordButton } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { NO_SLOT, STAY } from './deeds/deed';
import { tradeDeeds } from './deeds/trade-deeds';
import { type Purchase, purchase } from './purchase';

const buyLayout = window('BuyGoods', { title: '购买', size: [320, 236] }, [
  text('goodName', 0, 48, { size: fontSizes.word, color: colours.bright }, { bind: 'goodName' }),
  { name: 'purchase', prefab: purchase, at: [0, -10], bind: 'purchase' },
  wordButton('btn_ok', '购买', [0, -82], 'onSure'),
]);

/** Asks how many pieces to buy in the shop. Only for the desktop, where cards have no input field. */
class BuyGoods extends GameWindow {
  declare readonly goodName: Label;
  declare readonly purchase: Purchase;
  private item: TClientItem | null = null;

  protected override onLoad() {
    this.purchase.ShopNum.entered = () => this.onSure();
  }

  offer(item: TClientItem) {
    this.item = item;
    this.goodName.text = item.s.Name;
    this.purchase.offer(item);
    this.purchase.ShopNum.focus();
    this.purchase.ShopNum.select();
  }

  onSure() {
    const { item, purchase } = this;
    if (!item) return;
    const result = tradeDeeds.购买({ item, slot: NO_SLOT, count: purchase.shopnum });
    if (result !== STAY) this.close();
  }
}

export const buyGoods: WindowRow = { prefab: prefab('prefab/newItemInfo/BuyGoods', buyLayout, BuyGoods) };

export const showBuyGoods = (item: TClientItem) => Config.MainScene?.open('BuyGoods')?.get(BuyGoods)?.offer(item);
