import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

const HASH_BYTES = 32;
const SALT_BYTES = 16;

const hashPassword = (password: string, salt: string) => scryptSync(password, salt, HASH_BYTES);

/** Salt and hash of a password, safe to keep in a file. */
export function saltAndHash(password: string): string {
  const salt = randomBytes(SALT_BYTES).toString('hex');
  return `${salt}:${hashPassword(password, salt).toString('hex')}`;
}

export function isPasswordCorrect(secret: string, password: string): boolean {
  const [salt = '', savedHash = ''] = secret.split(':');
  return timingSafeEqual(hashPassword(password, salt), Buffer.from(savedHash, 'hex'));
}
