import { clock } from '../engine/clock';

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

/** The server's clock: what it last reported, and the moment (on our clock) at which it did. */
export interface ServerTime {
  time: number;
  arrivedAt?: number;
}

/** How long an order put up at `since` stays on the shelf, of `limit` seconds. */
export function auctionLastTime(since: number, limit: number, server?: ServerTime) {
  const now = server && server.time > 0 ? server.time + clock.now() - (server.arrivedAt ?? clock.now()) : clock.now();
  return clockText(Math.max(0, limit - Math.floor((now - since) / 1000)));
}

/** The same remaining time one second later. */
export function auctionCountDownHandle(text: string) {
  const [hours = 0, minutes = 0, seconds = 0] = text.split(':').map((part) => Number.parseInt(part, 10) || 0);
  return clockText(Math.max(0, hours * 3600 + minutes * 60 + seconds - 1));
}
