import type { EditBox } from '../../engine/controls/edit-box';
import { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { GameWindow } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { openPay, PAY, payBy } from './payment';
import { type Offer, ownProduct, PACKAGES, type Product, readOffer } from './products';
import { rechargeLayout } from './recharge-win.layout';

/** The smallest price that the player may name himself. */
const MIN_VALUE = 10;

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
  private offer: Offer | null = null;
  private products: (Product | null)[] = [];
  private chosen: Product | null = null;

  /** Reads the server's product text. */
  update2Money(text: string) {
    const offer = readOffer(text);
    if (!offer) return;
    this.offer = offer;
    const former = this.keepsPackages ? this.products : [];
    this.products = offer.products.map((product, row) => product ?? former[row] ?? null);
    this.showRows();
  }

  private showRows() {
    this.empty.node.active = false;
    for (const [index, row] of this.contentNode.children.entries()) {
      row.active = true;
      if (index === PACKAGES) continue;
      const product = this.products[index] ?? null;
      const icon = row.child('icon');
      if (icon) icon.active = product !== null;
      const [amount, price] = row.all(Label);
      if (amount) amount.text = product ? `${product.productNum}${product.productName}` : '';
      if (price) price.text = product ? `￥${product.payMoney}` : '';
    }
  }

  onItemClicked({ name }: Node) {
    const index = Number(name);
    const product = this.products[index];
    if (index === PACKAGES) {
      this.customEditBox.text = `${MIN_VALUE}`;
      this.customPayNode.active = true;
    } else if (product) this.buy(product);
  }

  // ---- an amount of the player's own

  onClickCustomOK() {
    const money = Number(this.customEditBox.text);
    if (!this.offer || !(money >= MIN_VALUE)) {
      console.log('当前最小金额为：', MIN_VALUE);
      return;
    }
    this.onClickCustomCancel();
    this.buy(ownProduct(this.offer, money));
  }

  onClickCustomCancel() {
    this.customPayNode.active = false;
  }

  // ---- payment

  private buy(product: Product) {
    const { offer } = this;
    if (!offer || openPay(product, offer)) return;
    this.chosen = product;
    this.productNameRight.text = product.productName;
    this.payNum.text = `${product.productNum}`;
    this.payMoney.text = `${product.payMoney}元`;
    this.payNode.active = true;
  }

  private payWith(code: number) {
    if (this.chosen && this.offer) payBy(code, this.chosen, this.offer.kind, this.weburl);
  }

  onClickPayWithWX() {
    this.payWith(PAY.weChat);
  }
  onClickPayWithZFB() {
    this.payWith(PAY.alipay);
  }

  closePayNode() {
    this.payNode.active = false;
  }
}

export const rechargeWin: WindowRow = { prefab: prefab('prefab/RechargeWin', rechargeLayout, RechargeWin) };
