import type { Guild } from './guild/guild';
import type { RedPacket } from './social/red-packet';
import { freshAuction } from './trade/orders';
import { freshWallet } from './trade/wallet-service';

/** What belongs to no single character. All of it is plain data and lasts over a restart. */
export const freshSharedData = () => ({
  guilds: [] as Guild[],
  redPackets: [] as RedPacket[],
  auction: freshAuction(),
  wallet: freshWallet(),
});
export type SharedData = ReturnType<typeof freshSharedData>;
