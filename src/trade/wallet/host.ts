import { boundLater } from '../../engine/bind';

/** Informs the host that the wallet opens (1) or closes (0). */
export const walletHost = boundLater('walletHost', { openDeal(_kind: 0 | 1) {} });
