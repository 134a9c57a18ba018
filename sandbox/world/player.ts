import type { Packet } from '../../src/net/message';
import type { Account, Role } from '../accounts';

/** Someone in the world, as the game gate hands him over. */
export interface Player {
  readonly account: Account;
  readonly role: Role;
  /** Key of the enciphered texts of this session. */
  readonly macKey: string;
  send(packet: Packet): void;
  /** Answers an own action: "+GOOD!", "+FAIL!" and their like. */
  reply(text: string): void;
  /** Ends the connection without a word. */
  cut(): void;
}
