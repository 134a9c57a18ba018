import { PRODUCT_TYPE } from '../../defs/enums';

/** Number of packages in the window. One more row lets the player enter an amount himself. */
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
  /** The first field of the pay text. It decides which service takes the money. */
  readonly kind: string;
  /** Name of the currency. */
  readonly name: string;
  /** Amount of the currency for one unit of money. */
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

/** Reads "kind|name,rate,amount:price,…" or "kind|currency|name,rate,amount:price,…". */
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

/** The product for a price that the player has entered himself. */
export const ownProduct = ({ name, rate }: Offer, payMoney: number): Product => ({
  productName: name,
  productNum: payMoney * rate,
  payMoney,
  type: PRODUCT_TYPE.CUSTOM,
});
