// Provisional: replace when the real value is known.

/** Character code of the 6-bit value 0; the other 63 follow it. The most significant bits of a byte come first. */
export const SIXBIT_ZERO_CODE = 0x3c;
