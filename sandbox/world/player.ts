import type { Account, Role } from '../accounts';
import type { News } from '../answers';

/** Someone in the world, as the game gate hands him over. */
export interface Player {
  readonly account: Pick<Account, 'name'>;
  readonly role: Role;
  /** Key of the enciphered texts of this session. */
  readonly macKey: string;
  send(news: News): void;
  /** Another window takes the account over. */
  cut(): void;
}
