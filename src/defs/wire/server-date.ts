const DAY = 86_400_000;
/** Days from the server's first day to 1970. */
const UNIX_DAY = 25569;
/** The server's clock runs at UTC+8. */
const ZONE = 28_800_000;

/** Milliseconds since 1970 (UTC) of a `ServerDate8`. */
export const serverDateToMs = (days: number): number => Math.round(DAY * (days - UNIX_DAY)) - ZONE;

export const msToServerDate = (ms: number): number => (ms + ZONE) / DAY + UNIX_DAY;

/** "2024-01-01 18:00:00" as the server's clock shows it; empty when the number is no date. */
export function serverDateText(days: number): string {
  const date = new Date(serverDateToMs(days) + ZONE);
  return Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(0, 19).replace('T', ' ');
}
