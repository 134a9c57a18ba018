import { CM } from '../../src/defs/ids';
import type { Message } from '../../src/net/message';
import type { Role } from '../accounts';
import { Answers } from '../answers';
import { Faults } from '../faults';
import { refreshMember } from '../guild/membership';
import { equip } from '../items/equipping';
import { settleTownspeople } from '../npc/townspeople';
import { riseAtHome } from '../play/reviving';
import { requests } from '../requests';
import { countPlayTime } from '../scene/desks';
import type { Shared } from '../shared';
import { depart } from '../social/arriving';
import { keepRedPackets } from '../social/red-packets';
import { settleTeam } from '../social/teams';
import { tell } from '../tell';
import { openAuction } from '../trade/auction';
import { endFarDeals, leaveDeal } from '../trade/deal';
import { closeLeftStalls, leaveStall } from '../trade/stall';
import type { Ask } from './ask';
import { Character } from './character';
import { settleGuards } from './guards';
import { settleMonsters } from './monsters';
import { obeyInWorld, type WorldOrders } from './orders';
import { measureAndHeal } from './person';
import type { Player } from './player';
import { Realm } from './realm';
import { settleTravellers } from './travellers';

const TICK = 100;
const SECOND = 1000;
/** Milliseconds between two checks whether players have walked away from a deal or a stall. */
const TRADE_WATCH = 200;

export interface World {
  /** The real state of the world, also what no player has been sent. */
  readonly realm: Realm;
  /** Called when the game gate has accepted a login. */
  enter(player: Player): void;
  leave(player: Player): void;
  answer(player: Player, message: Message): void;
  /** Moves the world's clock forward by so many milliseconds at once. */
  pass(ms: number): void;
  /** Carries out orders of the control route. */
  order(orders: WorldOrders): void;
  /** Stores where all characters are, to be saved in the file. */
  remember(): void;
  /** Starts the world's clock. */
  start(): void;
  stop(): void;
}

interface Options {
  /** The same seed gives the same random numbers. */
  seed?: number | string;
  faults?: Faults;
  /** The highest `MakeIndex` that is in use already. */
  lastItem?: number;
  /** The characters of all accounts. */
  roles?: () => readonly Role[];
  /** Guilds, auctions and the like from an earlier run. */
  shared?: Shared | undefined;
}

export function createWorld(options: Options = {}): World {
  const { seed = Date.now(), faults = new Faults(), lastItem = 1_000_000, shared, roles = () => [] } = options;
  const realm = new Realm(seed, lastItem, shared);
  const characters = new Map<Role, Character>();
  realm.roles = () => [...new Set([...roles(), ...characters.keys()])];
  const played = new Map<Player, Character>();
  const answers = new Answers<Ask>(requests, faults, ({ character }, news) => character.send(news));
  let timer: NodeJS.Timeout | undefined;
  settleTownspeople(realm);
  settleTravellers(realm);
  settleTeam(realm);
  settleGuards(realm);
  settleMonsters(realm);
  openAuction(realm);
  realm.every(TRADE_WATCH, () => {
    endFarDeals(realm);
    closeLeftStalls(realm);
  });
  realm.every(SECOND, () => countPlayTime(realm));
  keepRedPackets(realm);

  const characterOf = (role: Role) => {
    const known = characters.get(role);
    if (known) return known;
    const isNew = !role.parts;
    const character = new Character(realm, role, (fallen) => riseAtHome(realm, fallen));
    if (isNew) {
      equip(realm, character.items, role);
      character.updateLook();
      measureAndHeal(character);
    }
    characters.set(role, character);
    return character;
  };

  return {
    realm,

    enter(player) {
      for (const former of played.keys()) {
        if (former.account.name !== player.account.name) continue;
        this.leave(former);
        former.cut();
      }
      const character = characterOf(player.role);
      character.player = player;
      played.set(player, character);
      player.send(tell('SENDNOTICE', { body: '欢迎来到青溪镇。' }));
    },

    leave(player) {
      const character = played.get(player);
      played.delete(player);
      if (character?.player !== player) return;
      leaveDeal(character);
      refreshMember(realm, character);
      leaveStall(character);
      character.player = undefined;
      character.mayUseWarehouse = false;
      if (character.hero) realm.remove(character.hero);
      character.hero = undefined;
      realm.watchers.delete(character);
      realm.remove(character);
      depart(realm, character);
    },

    answer(player, message) {
      const character = played.get(player);
      if (!character) return;
      // After a lost connection the client sends requests before its character is back in the world.
      const isInWorld = realm.watchers.has(character);
      if (!isInWorld && message.ident !== CM.NOTICE_REPLY) return;
      answers.answer({ realm, character, message }, () => played.has(player));
    },

    pass(ms) {
      for (let left = ms; left > 0; left -= TICK) realm.tick(Math.min(TICK, left));
    },

    order(orders) {
      obeyInWorld(realm, [...played.values()], orders);
      if (orders.pass) this.pass(orders.pass);
    },

    remember() {
      for (const character of characters.values()) character.remember();
    },

    start() {
      let last = performance.now();
      timer ??= setInterval(() => {
        const now = performance.now();
        const passed = now - last;
        last = now;
        try {
          // The timer is sometimes late. So the world moves on by the real time, as the clients' clocks do.
          realm.tick(passed);
        } catch (thrown) {
          console.error('the world stumbles', thrown);
        }
      }, TICK);
    },

    stop() {
      clearInterval(timer);
      timer = undefined;
    },
  };
}
