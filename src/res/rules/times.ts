import { Config } from '../../defs/config';
import { clock } from '../../engine/time/clock';

const MS_PER_DAY = 86_400_000;

/** Whole days since a date text; 0 when it lies ahead or is no date. */
export function getOffLineTime(date: string) {
  // Read as local time, whatever separates its parts.
  const elapsedMs = clock.now() - new Date(date.replaceAll('-', '/')).getTime();
  return elapsedMs > 0 ? Math.floor(elapsedMs / MS_PER_DAY) : 0;
}

/** The date part of a text with date and time. */
export const infoTimeStr = (text: string) => text.split(' ')[0] || undefined;

/** Seconds as minutes, rounded to that number of decimals. */
export function convertSecondToMinutes(seconds: number, decimals = 0) {
  const scale = 10 ** decimals;
  return Math.round((seconds / 60) * scale) / scale;
}

/** Hours, minutes and seconds, two digits each. */
function formatClock(seconds: number) {
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return parts.map((part) => `${part}`.padStart(2, '0')).join(':');
}

/** The server's current time, computed from its last report; the client's own time if there was no report. */
function serverNow() {
  const { g_serverRunixTime: reportedTime, serverTimeArrivedAt: arrivedAt } = Config;
  const now = clock.now();
  if (!reportedTime || reportedTime < 0) return now;
  return reportedTime + now - (arrivedAt ?? now);
}

/** Remaining time of an auction order, as "23:59:59". `listedAt` is when it was put up, in milliseconds with fractions. */
export function auctionLastTime(listedAt: number) {
  const limitSeconds = Config.g_customItemAttr?.AuctionShelvesTimeLimited ?? 0;
  const passedSeconds = Math.floor((serverNow() - Math.trunc(listedAt)) / 1000);
  return formatClock(Math.max(0, limitSeconds - passedSeconds));
}
