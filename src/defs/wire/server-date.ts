const DAY = 86_400_000;
/** Days from the server's first day to 1970. */
const UNIX_DAY = 25569;
/** The server's clock runs at UTC+8. */
const ZONE = 28_800_000;

/** Milliseconds since 1970 (UTC) of a `ServerDate8`, with their fraction; a `Date` cuts it off. */
export const serverDateToMs = (days: number): number => DAY * (days - UNIX_DAY) - ZONE;

export const msToServerDate = (ms: number): number => (ms + ZONE) / DAY + UNIX_DAY;

const twoDigits = (number: number) => `${number}`.padStart(2, '0');

/** "2024-01-01 18:00:00" as the player's own clock shows it; empty when the number is no date. */
export function serverDateText(days: number): string {
  const date = new Date(serverDateToMs(days));
  if (Number.isNaN(date.getTime())) return '';
  const day = [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':')}`;
}
