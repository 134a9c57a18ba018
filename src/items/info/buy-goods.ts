import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { Label } from '../../engine/text/label';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, GameWindow, text, textButton, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { KEEP_CARD_OPEN, NO_SLOT } from './actions/item-action';
import { tradeActions } from './actions/trade-actions';
import { type Purchase, purchase } from './purchase';

const buyLayout = windowFrame('BuyGoods', { title: '购买', size: [320, 236] }, [
  text('goodName', 0, 48, { size: fontSizes.large, color: colours.highlight }, { bind: 'goodName' }),
  { name: 'purchase', prefab: purchase, at: [0, -10], bind: 'purchase' },
  textButton('btn_ok', '购买', [0, -82], 'onSure'),
]);

/** Asks how many pieces to buy in the shop. Only for the desktop, where cards have no input field. */
class BuyGoods extends GameWindow {
  declare readonly goodName: Label;
  declare readonly purchase: Purchase;
  private item: TClientItem | null = null;

  protected override onLoad() {
    this.purchase.ShopNum.onEnter = () => this.onSure();
  }

  /** Shows the item that is to be bought. */
  showItem(item: TClientItem) {
    this.item = item;
    this.goodName.text = item.s.Name;
    this.purchase.showItem(item);
    this.purchase.ShopNum.focus();
    this.purchase.ShopNum.select();
  }

  /** Buys the goods. When that isn't possible now, the window stays open for another try. */
  onSure() {
    const { item, purchase } = this;
    if (!item) return;
    const result = tradeActions.购买({ item, slot: NO_SLOT, count: purchase.shopnum });
    if (result !== KEEP_CARD_OPEN) this.close();
  }
}

export const buyGoods: WindowDefinition = { prefab: prefab('prefab/newItemInfo/BuyGoods', buyLayout, BuyGoods) };

/** Opens the window for an item of the shop. */
export const openBuyGoods = (item: TClientItem) =>
  Config.MainScene?.open('BuyGoods')?.getComponent(BuyGoods)?.showItem(item);
