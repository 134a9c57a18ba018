import { Config } from '../../defs/config';
import { clock } from '../../engine/time/clock';

/** Whole days since a date text; 0 when it lies ahead or is no date. */
export function getOffLineTime(date: string) {
  // Read as local time, whatever separates its parts.
  const past = clock.now() - new Date(date.replaceAll('-', '/')).getTime();
  return past > 0 ? Math.floor(past / 86_400_000) : 0;
}

/** The date part of a text with date and time. */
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

/** The server's current time, computed from its last report; the client's own time if there was no report. */
function serverNow() {
  const { g_serverRunixTime: reported, serverTimeArrivedAt: arrivedAt } = Config;
  const now = clock.now();
  if (!reported || reported < 0) return now;
  return reported + now - (arrivedAt ?? now);
}

/** Remaining time of an auction order, as "23:59:59". It was put up at `since`, in milliseconds with fractions. */
export function auctionLastTime(since: number) {
  const limit = Config.g_customItemAttr?.AuctionShelvesTimeLimited ?? 0;
  const passed = Math.floor((serverNow() - Math.trunc(since)) / 1000);
  return clockText(Math.max(0, limit - passed));
}
