import type { Message, Packet } from '../../src/net/message';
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

/** `refused`: the control route wants this request turned down. */
export type Answer = (player: Player, message: Message, refused: boolean) => void;

export interface World {
  /** After an accepted run-login. `relink`: the player comes back after a lost connection. */
  enter(player: Player, relink: boolean): void;
  leave(player: Player): void;
  /** Client message id to answer; requests without one are ignored. */
  readonly answers: { readonly [ident: number]: Answer };
}
