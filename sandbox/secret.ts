import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const HASH_BYTES = 32;

const hash = (password: string, salt: string) => scryptSync(password, salt, HASH_BYTES);

/** Salt and hash of a password, safe to keep in a file. */
export function secretOf(password: string): string {
  const salt = randomBytes(16).toString('hex');
  return `${salt}:${hash(password, salt).toString('hex')}`;
}

export function isPassword(secret: string, password: string): boolean {
  const [salt = '', known = ''] = secret.split(':');
  return timingSafeEqual(hash(password, salt), Buffer.from(known, 'hex'));
}
