const DAY_MS = 86_400_000;
/** Days from the server's first day to 1970. */
const UNIX_EPOCH_DAYS = 25569;
/** The server's clock runs at UTC+8. */
const UTC_OFFSET_MS = 28_800_000;

/** Milliseconds since 1970 (UTC) of a `ServerDate8`, with their fraction; a `Date` cuts it off. */
export const serverDateToMs = (days: number): number => DAY_MS * (days - UNIX_EPOCH_DAYS) - UTC_OFFSET_MS;

/** The `ServerDate8` of a time in milliseconds since 1970 (UTC). */
export const msToServerDate = (ms: number): number => (ms + UTC_OFFSET_MS) / DAY_MS + UNIX_EPOCH_DAYS;

const twoDigits = (number: number) => `${number}`.padStart(2, '0');

/** "2024-01-01 18:00:00" as the player's own clock shows it; empty when the number is no date. */
export function formatServerDate(days: number): string {
  const date = new Date(serverDateToMs(days));
  if (Number.isNaN(date.getTime())) return '';
  const day = [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':')}`;
}
