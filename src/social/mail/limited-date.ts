import { serverDateToMs } from '../../defs/wire/server-date';
import { clock } from '../../engine/time/clock';

const DAY_MS = 86_400_000;
/** Units and their seconds, the largest first. */
const UNITS = [
  [86_400, '天'],
  [3600, '小时'],
  [60, '分钟'],
] as const;

/** The time until a mail expires, which is `days` after it was sent. Empty if it never expires. */
export function getLimitedDate(sentDate: number, days: number): string {
  if (days <= 0) return '';
  const remainingMs = days * DAY_MS - (clock.now() - serverDateToMs(sentDate));
  if (remainingMs <= 0) return '已过期';
  const seconds = Math.floor(remainingMs / 1000);
  const [unitSeconds, unit] = UNITS.find(([unitLength]) => seconds >= unitLength) ?? ([1, '秒'] as const);
  return `${Math.floor(seconds / unitSeconds)}${unit}后过期`;
}
