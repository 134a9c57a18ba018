const { VITE_WALLET_URL, VITE_WALLET_PAGE, VITE_WALLET_SIGN, VITE_WALLET_PLACE } = import.meta.env;
const [latitude, longitude] = (VITE_WALLET_PLACE ?? '').split(',');

/** Where the wallet's web service is, and what it wants to hear. Without an address nobody answers. */
export const walletSettings = {
  url: VITE_WALLET_URL ?? '',
  /** The page on which tokens are traded. */
  page: VITE_WALLET_PAGE ?? '',
  /** Stands in each request for a code. */
  sign: VITE_WALLET_SIGN ?? '',
  /** Of new accounts. */
  ...(latitude && longitude && { place: { latitude, longitude } }),
};
