const { VITE_WALLET_URL, VITE_WALLET_PAGE, VITE_WALLET_SIGN, VITE_WALLET_PLACE } = import.meta.env;
const [latitude, longitude] = (VITE_WALLET_PLACE ?? '').split(',');

/** Address and parameters of the wallet service. Without an address every request fails. */
export const walletSettings = {
  url: VITE_WALLET_URL ?? '',
  /** The page on which tokens are traded. */
  page: VITE_WALLET_PAGE ?? '',
  /** Sent with each request for a verification code. */
  sign: VITE_WALLET_SIGN ?? '',
  /** Sent with the registration of a new account. */
  ...(latitude && longitude && { place: { latitude, longitude } }),
};
