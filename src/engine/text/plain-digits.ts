const FULL_WIDTH = '０１２３４５６７８９';

/** Replaces full-width digits, which input methods may write, by ordinary ones. */
export const plainDigits = (text: string) => text.replace(/[０-９]/g, (digit) => `${FULL_WIDTH.indexOf(digit)}`);
