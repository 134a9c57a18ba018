const FULL_WIDTH_DIGITS = '０１２３４５６７８９';

/** Replaces full-width digits, which input methods may write, by ordinary ones. */
export const toAsciiDigits = (text: string) =>
  text.replace(/[０-９]/g, (digit) => `${FULL_WIDTH_DIGITS.indexOf(digit)}`);
