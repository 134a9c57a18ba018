import { Config } from '../../defs/config';
import { clock } from '../../engine/time/clock';

/** Whole days since a date text; 0 when it lies ahead or is no date. */
export function getOffLineTime(date: string) {
  // Read as local time, whatever separates its parts.
  const past = clock.now() - new Date(date.replaceAll('-', '/')).getTime();
  return past > 0 ? Math.floor(past / 86_400_000) : 0;
}

/** The date of a date with time. */
export const infoTimeStr = (text: string) => text.split(' ')[0] || undefined;

export function convertSecondToMinutes(seconds: number, decimals = 0) {
  const scale = 10 ** decimals;
  return Math.round((seconds / 60) * scale) / scale;
}

/** Hours, minutes and seconds, two digits each. */
function clockText(seconds: number) {
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return parts.map((part) => `${part}`.padStart(2, '0')).join(':');
}

/** The server's clock, which runs on since it was last reported; ours while it never was. */
function serverNow() {
  const { g_serverRunixTime: reported, serverTimeArrivedAt: arrivedAt } = Config;
  const now = clock.now();
  return reported && reported > 0 ? reported + now - (arrivedAt ?? now) : now;
}

/** How long an auction order put up at `since` (milliseconds, as exact as a server date) stays on the shelf. */
export function auctionLastTime(since: number) {
  const limit = Config.g_customItemAttr?.AuctionShelvesTimeLimited ?? 0;
  return clockText(Math.max(0, limit - Math.floor((serverNow() - Math.trunc(since)) / 1000)));
}
