import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { EditBox } from '../../engine/controls/edit-box';
import type { ToggleGroup } from '../../engine/controls/toggle';
import { Label } from '../../engine/text/label';
import { plainDigits } from '../../engine/text/plain-digits';
import { prefab } from '../../engine/tree/prefab';
import { type CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { BAG_CHANGES, getBagIndexItems } from '../../items/lists/bag';
import { placeOf } from '../../items/lists/item-list';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { getCurrencyByGoldType } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { caption, colours, field, fontSizes, GameWindow, outline, text, window, wordButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import type { WindowRow } from '../../ui/windows';
import { AddBaiTanItem } from './requests';
import { BAD_PRICE, NO_ITEM, tellTrouble, whyNotSold } from './troubles';

/** A checkbox for a currency. Only currencies that the server allows for stalls are shown. */
const currency = (type: number) =>
  ({
    name: `gold${type}`,
    size: [126, 32],
    toggle: { isChecked: type === 1 },
    children: [
      { name: 'box', at: [-48, 0], size: [26, 26], image: pictures.checkbox },
      { name: 'Checkmark', at: [-48, 0], size: [26, 26], image: pictures.checkOn },
      {
        name: `goldname${type}`,
        at: [-30, 0],
        anchor: [0, 0.5],
        label: { size: fontSizes.text, color: colours.text, outline },
      },
    ],
  }) as const;

const priceLayout = window('SetShopItemPrice', { title: '物品定价', size: [440, 330] }, [
  { name: 'good', prefab: commonClickItem, at: [-158, 78], bind: 'good' },
  text('goodName', -118, 78, { size: fontSizes.word, color: colours.bright }, { anchor: [0, 0.5], bind: 'goodName' }),
  caption('价格', -168, 22),
  field('numLabel', [20, 22], 320, '', { maxLength: 12 }),
  {
    name: 'currencies',
    at: [0, -52],
    size: [392, 0],
    toggleGroup: {},
    arrange: { type: 'grid', gap: 4, resize: true },
    bind: 'currencies',
    children: [1, 2, 3, 4, 5, 6, 7].map(currency),
  },
  wordButton('btn_ok', '确定', [-70, -124], 'onSure'),
  wordButton('btn_cancel', '取消', [70, -124], 'close'),
]);

const HIGHEST_PRICE = 0x7fffffff;

/** Asks for the price of an item that the player puts on his stall. */
class SetShopItemPrice extends GameWindow {
  declare readonly good: CommonClickItem;
  declare readonly goodName: Label;
  declare readonly numLabel: EditBox;
  declare readonly currencies: ToggleGroup;
  private makeIndex = -1;

  protected override onLoad() {
    this.listen('ADDSHOPITEMCONFIRMFROMSVR', ({ code }) => {
      if (code === 1) this.close();
    });
    for (const change of BAG_CHANGES) this.listen(change, () => this.showGood());
    this.setCurrencyShow();
  }

  offer({ MakeIndex, s }: TClientItem) {
    this.makeIndex = MakeIndex;
    this.showGood();
    this.goodName.text = s.Name;
    this.numLabel.focus();
  }

  /** The current state of the item: its stack may have grown meanwhile. */
  private get item() {
    return getBagIndexItems(this.makeIndex);
  }

  /** An item that is missing from the bag for a moment stays visible. */
  private showGood() {
    if (this.item) this.good.init(this.item, null);
  }

  /** The server's list has a "1" for each currency that may be chosen. */
  private setCurrencyShow() {
    const list = Config.g_serverconfigtxt.currencyShowList;
    const shown = list ? list.split(',') : null;
    for (const [index, toggle] of this.currencies.node.children.entries()) {
      const name = toggle.child(`goldname${index + 1}`)?.get(Label);
      if (name) name.text = getCurrencyByGoldType(index + 1) ?? '';
      toggle.active = !shown || shown[index]?.trim() === '1';
    }
    this.currencies.selectedIndex = this.currencies.node.children.findIndex(({ active }) => active);
  }

  onSure() {
    const { item } = this;
    const goldType = this.currencies.selectedIndex + 1;
    const nGold = plainDigits(this.numLabel.text);
    if (!item) return tellTrouble(whyNotSold(NO_ITEM));
    if (!nGold) return onShowTip('请输入摆摊出售价格！');
    const price = Math.trunc(Number(nGold) || 0);
    if (Math.abs(price) > HIGHEST_PRICE) return tellTrouble(whyNotSold(BAD_PRICE));
    const place = placeOf(Config.g_BagItemsList, item.MakeIndex);
    sendItemRequest(AddBaiTanItem(item, price, goldType), item, place, { nGold, nType: `${goldType}` });
  }
}

export const setShopItemPrice: WindowRow = {
  prefab: prefab('prefab/BaiTan/SetShopItemPrice', priceLayout, SetShopItemPrice),
  over: 'MyShop',
};

/** Asks for the price of an item. A window that is still open for another item is closed first. */
export function showSetShopItemPrice(item: TClientItem) {
  Config.MainScene?.closeWindow('SetShopItemPrice');
  Config.MainScene?.open('SetShopItemPrice')?.get(SetShopItemPrice)?.offer(item);
}
