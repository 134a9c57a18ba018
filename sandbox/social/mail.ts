/** A mail, as the file keeps it. */
export interface Mail {
  id: number;
  from: string;
  title: string;
  /** A backslash begins a line. */
  text: string;
  /** Names of items and their number. The items are made when they are taken out. */
  things: { name: string; count: number }[];
  isRead: boolean;
  isTaken: boolean;
  /** Milliseconds since 1970. */
  sent: number;
  /** Days that it stays; 0 for ever. */
  days: number;
}
