// Provisional: replace when the real value is known.

/** The text cipher is DES in ECB mode with PKCS#7 padding, written as Base64. It hides texts, it protects nothing. */
export const CIPHER_KEY_BYTES = 8;

/** `mac_key` of a session: the certify code, which both sides hold since the server was selected. */
export const sessionKey = ([, , certifyCode = '']: readonly string[]): string => certifyCode;
