import { CM, SM } from '../../src/defs/ids';
import { type Message, packet } from '../../src/net/message';
import type { Role } from '../accounts';
import { Character } from './character';
import { entryAnswers } from './entering';
import { fightingAnswers } from './fighting';
import { settleGuards } from './guards';
import { magicAnswers } from './magic';
import { settleMonsters } from './monsters';
import { obeyInWorld, type WorldOrders } from './orders';
import { placeAnswers } from './places';
import type { Player } from './player';
import { Realm } from './realm';
import { talkingAnswers } from './talking';
import { settleTownspeople } from './townspeople';
import { settleTravellers } from './travellers';
import { usingAnswers } from './using';
import { walkingAnswers } from './walking';
import { equip, wearingAnswers } from './wearing';
import type { WorldAnswers } from './world-answers';

const TICK = 100;

export interface World {
  /** After an accepted run-login. `relink`: the player comes back after a lost connection. */
  enter(player: Player, relink: boolean): void;
  leave(player: Player): void;
  /** `refused`: the control route wants this request turned down. */
  answer(player: Player, message: Message, refused: boolean): void;
  /** Lets time go by at once, in milliseconds. */
  pass(ms: number): void;
  /** What the control route wants to happen. */
  order(orders: WorldOrders): void;
  /** From now on time goes by itself. */
  start(): void;
  stop(): void;
}

const answers: WorldAnswers = {
  ...entryAnswers,
  ...placeAnswers,
  ...walkingAnswers,
  ...fightingAnswers,
  ...magicAnswers,
  ...usingAnswers,
  ...wearingAnswers,
  ...talkingAnswers,
};

/** A new world. Its chances fall the same way for the same seed. */
export function createWorld(seed: number | string = Date.now()): World {
  const realm = new Realm(seed);
  const characters = new Map<Role, Character>();
  const played = new Map<Player, Character>();
  let timer: NodeJS.Timeout | undefined;
  settleTownspeople(realm);
  settleTravellers(realm);
  settleGuards(realm);
  settleMonsters(realm);

  const characterOf = (role: Role) => {
    const known = characters.get(role);
    if (known) return known;
    const character = new Character(realm.newId(), role);
    equip(realm, character);
    characters.set(role, character);
    return character;
  };

  return {
    enter(player) {
      const character = characterOf(player.role);
      character.player = player;
      played.set(player, character);
      player.send(packet(SM.SENDNOTICE, { text: '欢迎来到青溪镇。' }));
    },

    leave(player) {
      const character = played.get(player);
      played.delete(player);
      if (character?.player !== player) return;
      character.player = undefined;
      realm.characters.delete(character);
      realm.remove(character);
    },

    answer(player, message, refused) {
      const character = played.get(player);
      // After a lost connection the client asks for its surroundings before it is back in them.
      if (!character || (!realm.characters.has(character) && message.ident !== CM.NOTICE_REPLY)) return;
      answers[message.ident]?.(realm, character, message, refused);
    },

    pass(ms) {
      for (let left = ms; left > 0; left -= TICK) realm.tick(Math.min(TICK, left));
    },

    order(orders) {
      obeyInWorld(realm, realm.characters, orders);
      if (orders.pass) this.pass(orders.pass);
    },

    start() {
      timer ??= setInterval(() => realm.tick(TICK), TICK);
    },

    stop() {
      clearInterval(timer);
      timer = undefined;
    },
  };
}
