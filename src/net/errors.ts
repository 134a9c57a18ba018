/** Thrown when received data is malformed. A bad message is only dropped; a bad frame header ends the connection. */
export class WireError extends Error {
  override name = 'WireError';
}
