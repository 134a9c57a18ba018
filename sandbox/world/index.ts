import { CM } from '../../src/defs/ids';
import type { Message } from '../../src/net/message';
import type { Role } from '../accounts';
import { RequestDispatcher } from '../answers';
import { removeGenerals } from '../companions/called-general';
import { Faults } from '../faults';
import { refreshMember } from '../guild/membership';
import { giveStartingItems } from '../items/starting-items';
import { spawnTownspeople } from '../npc/townspeople';
import { storePets } from '../play/pets';
import { reviveInTown } from '../play/reviving';
import { requestTables } from '../requests';
import { countPlaySeconds } from '../scene/button-pages';
import { serverPacket } from '../server-packet';
import type { SharedData } from '../shared-data';
import { onLeaveWorld } from '../social/arriving';
import { scheduleSavedRefunds } from '../social/red-packets';
import { createSimulatedTeam } from '../social/teams';
import { startAuctions } from '../trade/auction';
import { endFarDeals, leaveDeal } from '../trade/deal';
import { closeAbandonedStalls, leaveStall } from '../trade/stall';
import { Character } from './character';
import { applyStatsAndHeal } from './equipped-fighter';
import { spawnGuards } from './guards';
import { spawnMonsters } from './monsters';
import { carryOutWorldOrders, type WorldOrders } from './orders';
import { Realm } from './realm';
import type { WorldRequest } from './request';
import type { Session } from './session';
import { spawnSimulatedPlayers } from './simulated-players';

const TICK_MS = 100;
const SECOND_MS = 1000;
/** Milliseconds between two checks whether players have walked away from a deal or a stall. */
const TRADE_CHECK_MS = 200;

export interface World {
  /** The real state of the world, also what no player has been sent. */
  readonly realm: Realm;
  /** Called when the game gate has accepted a login. */
  enter(player: Session): void;
  leave(player: Session): void;
  answer(player: Session, message: Message): void;
  /** Moves the world's clock forward by so many milliseconds at once. */
  advanceClock(ms: number): void;
  /** Carries out orders of the control route. */
  carryOutOrders(orders: WorldOrders): void;
  /** Stores where all characters are, to be saved in the file. */
  savePositions(): void;
  /** Starts the world's clock. */
  start(): void;
  stop(): void;
}

interface WorldOptions {
  /** The same seed gives the same random numbers. */
  seed?: number | string;
  faults?: Faults;
  /** The highest `MakeIndex` that is in use already. */
  lastItemId?: number;
  /** The characters of all accounts. */
  roles?: () => readonly Role[];
  /** Guilds, auctions and the like from an earlier run. */
  shared?: SharedData | undefined;
}

export function createWorld(options: WorldOptions = {}): World {
  const { seed = Date.now(), faults = new Faults(), lastItemId = 1_000_000, shared, roles = () => [] } = options;
  const realm = new Realm(seed, lastItemId, shared);
  const characterByRole = new Map<Role, Character>();
  realm.roles = () => [...new Set([...roles(), ...characterByRole.keys()])];
  const characterBySession = new Map<Session, Character>();
  const dispatcher = new RequestDispatcher<WorldRequest>(requestTables, faults, ({ character }, message) =>
    character.send(message),
  );
  let timer: NodeJS.Timeout | undefined;
  spawnTownspeople(realm);
  spawnSimulatedPlayers(realm);
  createSimulatedTeam(realm);
  spawnGuards(realm);
  spawnMonsters(realm);
  startAuctions(realm);
  realm.every(TRADE_CHECK_MS, () => {
    endFarDeals(realm);
    closeAbandonedStalls(realm);
  });
  realm.every(SECOND_MS, () => countPlaySeconds(realm));
  scheduleSavedRefunds(realm);

  const characterFor = (role: Role) => {
    const existing = characterByRole.get(role);
    if (existing) return existing;
    const isNew = !role.parts;
    const character = new Character(realm, role, (deadCharacter) => reviveInTown(realm, deadCharacter));
    if (isNew) {
      giveStartingItems(realm, character.items, role);
      character.updateLook();
      applyStatsAndHeal(character);
    }
    characterByRole.set(role, character);
    return character;
  };

  return {
    realm,

    enter(session) {
      for (const otherSession of characterBySession.keys()) {
        if (otherSession.account.name !== session.account.name) continue;
        this.leave(otherSession);
        otherSession.disconnect();
      }
      const character = characterFor(session.role);
      character.session = session;
      characterBySession.set(session, character);
      session.send(serverPacket('SENDNOTICE', { body: '欢迎来到青溪镇。' }));
    },

    leave(session) {
      const character = characterBySession.get(session);
      characterBySession.delete(session);
      if (character?.session !== session) return;
      leaveDeal(character);
      refreshMember(realm, character);
      leaveStall(character);
      character.session = undefined;
      character.mayUseWarehouse = false;
      if (character.hero) realm.remove(character.hero);
      character.hero = undefined;
      removeGenerals(realm, character);
      storePets(realm, character);
      realm.onlinePlayers.delete(character);
      realm.remove(character);
      onLeaveWorld(realm, character);
    },

    answer(session, message) {
      const character = characterBySession.get(session);
      if (!character) return;
      // After a lost connection the client sends requests before its character is back in the world.
      const isInWorld = realm.onlinePlayers.has(character);
      if (!isInWorld && message.ident !== CM.NOTICE_REPLY) return;
      dispatcher.dispatch({ realm, character, message }, () => characterBySession.has(session));
    },

    advanceClock(ms) {
      for (let remainingMs = ms; remainingMs > 0; remainingMs -= TICK_MS) realm.tick(Math.min(TICK_MS, remainingMs));
    },

    carryOutOrders(orders) {
      carryOutWorldOrders(realm, [...characterBySession.values()], orders);
      if (orders.pass) this.advanceClock(orders.pass);
    },

    savePositions() {
      for (const character of characterByRole.values()) character.savePosition();
    },

    start() {
      let lastTickAt = performance.now();
      timer ??= setInterval(() => {
        const now = performance.now();
        const passedMs = now - lastTickAt;
        lastTickAt = now;
        try {
          // The timer is sometimes late. So the world moves on by the real time, as the clients' clocks do.
          realm.tick(passedMs);
        } catch (error) {
          console.error('the world stumbles', error);
        }
      }, TICK_MS);
    },

    stop() {
      clearInterval(timer);
      timer = undefined;
    },
  };
}
