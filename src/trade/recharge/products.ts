import { PRODUCT_TYPE } from '../../defs/enums';

/** Number of packages in the window. One more row lets the player enter an amount himself. */
export const PACKAGE_COUNT = 7;

/** Kind of a pay text that lists products. */
export const PRODUCTS_KIND = '3';

export interface Product {
  readonly productName: string;
  /** How much of the currency is bought. */
  readonly productNum: number;
  readonly payMoney: number;
  readonly type: PRODUCT_TYPE;
}

/** What the server sells for real money. */
export interface RechargeOffer {
  /** The first field of the pay text. It decides which service takes the money. */
  readonly kind: string;
  /** Name of the currency. */
  readonly name: string;
  /** Amount of the currency for one unit of money. */
  readonly rate: number;
  /** One for each row; null where the text has none. */
  readonly products: readonly (Product | null)[];
}

/** Reads a package that is sold for real money: "amount:price". Null if it is not valid. */
function parsePackage(productName: string, text = ''): Product | null {
  const parts = text.split(':');
  const [productNum = Number.NaN, payMoney = Number.NaN] = parts.map((part) =>
    part.trim() ? Number(part) : Number.NaN,
  );
  const isSold = parts.length === 2 && productNum > 0 && payMoney > 0;
  return isSold ? { productName, productNum, payMoney, type: PRODUCT_TYPE.NORMAL } : null;
}

/**
 * Reads which packages of a currency the server sells for real money: "kind|name,rate,amount:price,…" or
 * "kind|currency|name,rate,amount:price,…".
 */
export function parseOffer(text: string): RechargeOffer | null {
  const fields = text.split('|');
  if (fields.length !== 2 && fields.length !== 3) return null;
  const [productName = '', rate = '', ...packages] = (fields.at(-1) ?? '').split(',');
  return {
    kind: fields[0] ?? '',
    name: fields.length === 3 ? (fields[1] ?? '') : productName,
    rate: Number(rate),
    products: Array.from({ length: PACKAGE_COUNT }, (_, row) => parsePackage(productName, packages[row])),
  };
}

/** Removes the last digits of a calculated number, which can be wrong: 12 × 1.1 gives 13.200000000000001. */
export const cleanNumber = (value: number) => Number(value.toPrecision(15));

/** The product for a price that the player has entered himself. */
export const createCustomProduct = ({ name, rate }: RechargeOffer, payMoney: number): Product => ({
  productName: name,
  productNum: cleanNumber(payMoney * rate),
  payMoney,
  type: PRODUCT_TYPE.CUSTOM,
});
