import { serverPacket } from '../server-packet';

/** Amounts of ingots and their prices. */
const ingotPackages = ['1000:10', '3000:30', '5000:50', '10000:100', '20000:200', '50000:500', '100000:1000'];

/** The offers for real money. Nobody takes the money here, so nothing can be bought. */
export const rechargeMessage = () => serverPacket('SENDWEBBROWSER', { body: `3|元宝,100,${ingotPackages}` });
