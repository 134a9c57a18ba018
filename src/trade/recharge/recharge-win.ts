import type { EditBox } from '../../engine/controls/edit-box';
import { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { openPay, PAY_SERVICE, payWithService } from './payment';
import { createCustomProduct, PACKAGE_COUNT, type Product, parseOffer, type RechargeOffer } from './products';
import { rechargeLayout } from './recharge-win.layout';

/** The lowest price that the player can enter himself, in yuan. */
const MIN_CUSTOM_PRICE = 10;

/** Sells packages of a currency for real money. The server delivers them when the payment has arrived. */
export class RechargeWin extends GameWindow {
  declare readonly contentNode: Node;
  declare readonly empty: Label;
  declare readonly payNode: Node;
  declare readonly payMoney: Label;
  declare readonly payNum: Label;
  declare readonly productNameRight: Label;
  declare readonly customPayNode: Node;
  declare readonly customEditBox: EditBox;
  /** The pay address for the host app. */
  weburl = '';
  /** Whether a row keeps its package when a later text has none for it. */
  protected readonly keepsPackages: boolean = true;
  private offer: RechargeOffer | null = null;
  private products: (Product | null)[] = [];
  private chosenProduct: Product | null = null;

  /**
   * Shows the packages that the server sells for real money, from its text. With `keepsPackages`, a row for which the
   * text has none keeps its last one.
   */
  update2Money(text: string) {
    const offer = parseOffer(text);
    if (!offer) return;
    this.offer = offer;
    const previousProducts = this.keepsPackages ? this.products : [];
    this.products = offer.products.map((product, row) => product ?? previousProducts[row] ?? null);
    this.showProducts();
  }

  /** Shows the packages of game currency that are sold for real money, with their prices. */
  private showProducts() {
    this.empty.node.active = false;
    for (const [index, row] of this.contentNode.children.entries()) {
      row.active = true;
      // In the last cell the player enters an amount himself.
      if (index === PACKAGE_COUNT) continue;
      const product = this.products[index] ?? null;
      const icon = row.child('icon');
      if (icon) icon.active = product !== null;
      const [amount, price] = row.findComponents(Label);
      if (amount) amount.text = product ? `${product.productNum}${product.productName}` : '';
      if (price) price.text = product ? `￥${product.payMoney}` : '';
    }
  }

  /** Called when a package is tapped. The last cell lets the player enter an amount himself. */
  onItemClicked({ name }: Node) {
    const index = Number(name);
    const product = this.products[index];
    if (index === PACKAGE_COUNT) {
      this.customEditBox.text = `${MIN_CUSTOM_PRICE}`;
      this.customPayNode.active = true;
    } else if (product) this.buy(product);
  }

  // ---- an amount of the player's own

  /** Buys for the price that the player has entered himself. */
  onClickCustomOK() {
    const money = Number(this.customEditBox.text);
    if (!this.offer || !(money >= MIN_CUSTOM_PRICE)) {
      console.log('当前最小金额为：', MIN_CUSTOM_PRICE);
      return;
    }
    this.onClickCustomCancel();
    this.buy(createCustomProduct(this.offer, money));
  }

  onClickCustomCancel() {
    this.customPayNode.active = false;
  }

  // ---- payment

  /** Starts the payment. If the player must choose a service for it, a dialog opens. */
  private buy(product: Product) {
    const { offer } = this;
    if (!offer || openPay(product, offer)) return;
    this.chosenProduct = product;
    this.productNameRight.text = product.productName;
    this.payNum.text = `${product.productNum}`;
    this.payMoney.text = `${product.payMoney}元`;
    this.payNode.active = true;
  }

  private payWith(serviceCode: number) {
    if (this.chosenProduct && this.offer) payWithService(serviceCode, this.chosenProduct, this.offer.kind, this.weburl);
  }

  onClickPayWithWX() {
    this.payWith(PAY_SERVICE.weChat);
  }
  onClickPayWithZFB() {
    this.payWith(PAY_SERVICE.alipay);
  }

  closePayNode() {
    this.payNode.active = false;
  }
}

export const rechargeWin: WindowDefinition = { prefab: prefab('prefab/RechargeWin', rechargeLayout, RechargeWin) };
