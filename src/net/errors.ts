/** Something from the other side that cannot be what it claims to be. The message is dropped, the connection lives on. */
export class WireError extends Error {
  override name = 'WireError';
}
