import type { Account, Role } from '../accounts';
import type { ServerMessage } from '../answers';

/** A player who has logged in, as the game gate passes him to the world. */
export interface Session {
  readonly account: Pick<Account, 'name'>;
  readonly role: Role;
  /** Key of the enciphered texts of this session. */
  readonly macKey: string;
  send(message: ServerMessage): void;
  /** Ends the connection, because the account has logged in from another window. */
  disconnect(): void;
}
