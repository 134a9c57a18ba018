import { clock } from '../../engine/time/clock';

const UNIT_NAMES = ['年', '个月', '天', '小时', '分钟'] as const;

/** The parts of a date that `UNIT_NAMES` names. */
const dateFields = (date: Date) => [
  date.getFullYear(),
  date.getMonth(),
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
];

/** How long a player has been offline, in the largest calendar unit that differs: at 0:01, 23:59 is a day ago. */
function getOfflineTime(time: string): string {
  const offlineSince = dateFields(new Date(time.replaceAll('-', '/')));
  const now = dateFields(new Date(clock.now()));
  const differences = now.map((field, index) => field - (offlineSince[index] ?? field));
  const largestUnit = differences.findIndex((difference) => difference > 0);
  return largestUnit < 0 ? '在线' : `离线${differences[largestUnit]}${UNIT_NAMES[largestUnit]}`;
}

/** The presence of a friend for the lists: online, or how long he has been offline. */
export function getOfflineDate(time: string, online: boolean): string {
  if (online) return '在线';
  return time ? getOfflineTime(time) : '- -';
}
