const FULL_WIDTH = '０１２３４５６７８９';

/** Digits as they are counted with: input methods may write them in full width. */
export const plainDigits = (text: string) => text.replace(/[０-９]/g, (digit) => `${FULL_WIDTH.indexOf(digit)}`);
