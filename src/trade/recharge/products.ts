import { PRODUCT_TYPE } from '../../defs/enums';

/** So many packages are offered; the last row is for an amount of the player's own. */
export const PACKAGES = 7;

export interface Product {
  readonly productName: string;
  /** How much of the currency is bought. */
  readonly productNum: number;
  readonly payMoney: number;
  readonly type: PRODUCT_TYPE;
}

/** What the server sells for real money. */
export interface Offer {
  /** Of the pay text; decides who takes the money. */
  readonly kind: string;
  /** The currency. */
  readonly name: string;
  /** How much of it a unit of money buys. */
  readonly rate: number;
  /** One for each row; null where the text has none. */
  readonly products: readonly (Product | null)[];
}

function readPackage(productName: string, text = ''): Product | null {
  const parts = text.split(':');
  const [productNum = Number.NaN, payMoney = Number.NaN] = parts.map((part) =>
    part.trim() ? Number(part) : Number.NaN,
  );
  const isSold = parts.length === 2 && productNum > 0 && payMoney > 0;
  return isSold ? { productName, productNum, payMoney, type: PRODUCT_TYPE.NORMAL } : null;
}

/** Reads "kind|name,rate,amount:price,…", in which the currency may have a name of its own behind the kind. */
export function readOffer(text: string): Offer | null {
  const fields = text.split('|');
  if (fields.length !== 2 && fields.length !== 3) return null;
  const [product = '', rate = '', ...packages] = (fields.at(-1) ?? '').split(',');
  return {
    kind: fields[0] ?? '',
    name: fields.length === 3 ? (fields[1] ?? '') : product,
    rate: Number(rate),
    products: Array.from({ length: PACKAGES }, (_, row) => readPackage(product, packages[row])),
  };
}

/** A price that the player has named himself. */
export const ownProduct = ({ name, rate }: Offer, payMoney: number): Product => ({
  ...{ productName: name, productNum: payMoney * rate, payMoney, type: PRODUCT_TYPE.CUSTOM },
});
