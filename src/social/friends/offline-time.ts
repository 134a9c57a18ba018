import { clock } from '../../engine/time/clock';

const UNITS = ['年', '个月', '天', '小时', '分钟'] as const;

const fieldsOf = (date: Date) => [
  date.getFullYear(),
  date.getMonth(),
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
];

/** How long a player has been offline, in the largest calendar unit that differs: at 0:01, 23:59 is a day ago. */
function getOfflineTime(time: string): string {
  const then = fieldsOf(new Date(time.replaceAll('-', '/')));
  const now = fieldsOf(new Date(clock.now()));
  const differences = now.map((field, index) => field - (then[index] ?? field));
  const largest = differences.findIndex((difference) => difference > 0);
  return largest < 0 ? '在线' : `离线${differences[largest]}${UNITS[largest]}`;
}

export function getOfflineDate(time: string, online: boolean): string {
  if (online) return '在线';
  return time ? getOfflineTime(time) : '- -';
}
