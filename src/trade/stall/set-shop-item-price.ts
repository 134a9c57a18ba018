import { Config } from '../../defs/config';
import { GOLD_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { EditBox } from '../../engine/controls/edit-box';
import type { ToggleGroup } from '../../engine/controls/toggle';
import { Label } from '../../engine/text/label';
import { toAsciiDigits } from '../../engine/text/plain-digits';
import { prefab } from '../../engine/tree/prefab';
import { type CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { BAG_CHANGE_EVENTS, getBagIndexItems } from '../../items/lists/bag';
import { indexOfItem } from '../../items/lists/item-list';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { getCurrencyByGoldType } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import {
  caption,
  colours,
  fontSizes,
  GameWindow,
  text,
  textButton,
  textField,
  textOutline,
  windowFrame,
} from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import type { WindowDefinition } from '../../ui/windows';
import { isOnMyStall } from './goods';
import { AddBaiTanItem } from './requests';
import { INVALID_PRICE, ITEM_UNAVAILABLE, showStallError, stallErrorText } from './stall-errors';

/** A checkbox to sell an item on the stall for this currency. The window hides those that the server doesn't allow. */
const currencyToggle = (currency: GOLD_TYPE) =>
  ({
    name: `gold${currency}`,
    size: [126, 32],
    toggle: { isChecked: currency === GOLD_TYPE.g_GameCionNum },
    children: [
      { name: 'box', at: [-48, 0], size: [26, 26], image: pictures.checkbox },
      { name: 'Checkmark', at: [-48, 0], size: [26, 26], image: pictures.checkmark },
      {
        name: `goldname${currency}`,
        at: [-30, 0],
        anchor: [0, 0.5],
        label: { size: fontSizes.normal, color: colours.text, outline: textOutline },
      },
    ],
  }) as const;

const priceLayout = windowFrame('SetShopItemPrice', { title: '物品定价', size: [440, 330] }, [
  { name: 'good', prefab: commonClickItem, at: [-158, 78], bind: 'good' },
  text(
    'goodName',
    -118,
    78,
    { size: fontSizes.large, color: colours.highlight },
    { anchor: [0, 0.5], bind: 'goodName' },
  ),
  caption('价格', -168, 22),
  textField('numLabel', [20, 22], 320, '', { maxLength: 12 }),
  {
    name: 'currencies',
    at: [0, -52],
    size: [392, 0],
    toggleGroup: {},
    arrange: { type: 'grid', gap: 4, resize: true },
    bind: 'currencies',
    children: [1, 2, 3, 4, 5, 6, 7].map(currencyToggle),
  },
  textButton('btn_ok', '确定', [-70, -124], 'onSure'),
  textButton('btn_cancel', '取消', [70, -124], 'close'),
]);

const MAX_PRICE = 0x7fffffff;

/** Codes of the event `ADDSHOPITEMCONFIRMFROMSVR`: the server has put the item on the stall, or refused it. */
export const IS_ON_STALL = 1;
export const IS_REFUSED = 0;

/** Asks for the price of an item that the player puts on his stall. */
class SetShopItemPrice extends GameWindow {
  declare readonly good: CommonClickItem;
  declare readonly goodName: Label;
  declare readonly numLabel: EditBox;
  declare readonly currencies: ToggleGroup;
  private makeIndex = -1;

  /** The window closes when the server has put the item on the stall, not when it answers for an earlier one. */
  protected override onLoad() {
    this.listen('ADDSHOPITEMCONFIRMFROMSVR', ({ code }) => {
      if (code === IS_ON_STALL && isOnMyStall(this.makeIndex)) this.close();
    });
    for (const change of BAG_CHANGE_EVENTS) this.listen(change, () => this.updateIcon());
    this.setCurrencyShow();
  }

  /** Asks at which price the player wants to sell the item. */
  showItem({ MakeIndex, s }: TClientItem) {
    this.makeIndex = MakeIndex;
    this.updateIcon();
    this.goodName.text = s.Name;
    this.numLabel.focus();
  }

  /** The current state of the item: its stack may have grown meanwhile. */
  private get bagItem() {
    return getBagIndexItems(this.makeIndex);
  }

  /** Shows the item and its count. An item that is missing from the bag for a moment stays visible. */
  private updateIcon() {
    if (this.bagItem) this.good.init(this.bagItem, null);
  }

  /** Shows the currencies that may be chosen. The server's list has a "1" for each of them. */
  private setCurrencyShow() {
    const flagsText = Config.g_serverconfigtxt.currencyShowList;
    const shownFlags = flagsText ? flagsText.split(',') : null;
    for (const [index, toggle] of this.currencies.node.children.entries()) {
      const currency = index + 1;
      const label = toggle.child(`goldname${currency}`)?.getComponent(Label);
      if (label) label.text = getCurrencyByGoldType(currency) ?? '';
      toggle.active = !shownFlags || shownFlags[index]?.trim() === '1';
    }
    this.currencies.selectedIndex = this.currencies.node.children.findIndex(({ active }) => active);
  }

  /** Called by the button "确定". Puts the item on the stall. */
  onSure() {
    const { bagItem } = this;
    // The numbers of the currencies begin with 1.
    const goldType = this.currencies.selectedIndex + 1;
    const nGold = toAsciiDigits(this.numLabel.text);
    if (!bagItem) return showStallError(stallErrorText(ITEM_UNAVAILABLE));
    if (!nGold) return onShowTip('请输入摆摊出售价格！');
    const price = Math.trunc(Number(nGold) || 0);
    if (Math.abs(price) > MAX_PRICE) return showStallError(stallErrorText(INVALID_PRICE));
    const bagIndex = indexOfItem(Config.g_BagItemsList, bagItem.MakeIndex);
    sendItemRequest(AddBaiTanItem(bagItem, price, goldType), bagItem, bagIndex, { nGold, nType: `${goldType}` });
  }
}

export const setShopItemPrice: WindowDefinition = {
  prefab: prefab('prefab/BaiTan/SetShopItemPrice', priceLayout, SetShopItemPrice),
  over: 'MyShop',
};

/** Asks for the price of an item. A window that is still open for another item is closed first. */
export function showSetShopItemPrice(item: TClientItem) {
  Config.MainScene?.closeWindow('SetShopItemPrice');
  Config.MainScene?.open('SetShopItemPrice')?.getComponent(SetShopItemPrice)?.showItem(item);
}
