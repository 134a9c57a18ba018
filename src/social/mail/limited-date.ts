import { serverDateToMs } from '../../defs/wire/server-date';
import { clock } from '../../engine/time/clock';

const DAY = 86_400_000;
const UNITS = [
  [86_400, '天'],
  [3600, '小时'],
  [60, '分钟'],
] as const;

/** The time until a mail expires, which is `days` after it was sent. Empty if it never expires. */
export function getLimitedDate(sent: number, days: number): string {
  if (days <= 0) return '';
  const left = days * DAY - (clock.now() - serverDateToMs(sent));
  if (left <= 0) return '已过期';
  const seconds = Math.floor(left / 1000);
  const [length, unit] = UNITS.find(([length]) => seconds >= length) ?? ([1, '秒'] as const);
  return `${Math.floor(seconds / length)}${unit}后过期`;
}
