import { type Account, Accounts, rolesOf } from './accounts';
import { Faults } from './faults';
import type { Connection } from './gates/connection';
import { LEADER_TITLE } from './guild/guild';
import { freshSharedData, type SharedData } from './shared-data';
import { Store } from './store';
import { highestItemIdOf } from './trade/orders';
import { createWorld, type World } from './world/index';
import type { Session } from './world/session';

export const GATE_NAMES = ['login', 'role', 'game'] as const;
export type GateName = (typeof GATE_NAMES)[number];
export type Ports = Record<'http' | GateName, number>;

/** Ids of items start here, so that none equals the id of an actor. */
const MIN_ITEM_ID = 1_000_000;

/** Content of the file with accounts and characters. */
interface SavedData {
  accounts: Account[];
  shared: SharedData;
}

interface Options {
  /** Root of the generated resource package. */
  resources: string;
  /** Acts as the older kind of server, for which the client uses its alternate set of windows. */
  alternate?: boolean | undefined;
  seed?: number | string | undefined;
  /** File in which accounts and characters are saved; without one nothing is saved. */
  file?: string | undefined;
}

/** What one running sandbox is made of. */
export class Sandbox {
  readonly resources: string;
  readonly alternate: boolean;
  readonly accounts: Accounts;
  readonly faults = new Faults();
  readonly world: World;
  /** Players in the world, by account name. */
  readonly players = new Map<string, Session>();
  /** Code of the login that chose a character last, by account name. */
  readonly lastChoiceCodes = new Map<string, string>();
  /**
   * The login that entered the world last and when it connected, by account name. It is forgotten when its player
   * leaves on purpose.
   */
  readonly lastLogins = new Map<string, { code: string; openedAt: number }>();
  readonly connections: Record<GateName, Set<Connection>> = { login: new Set(), role: new Set(), game: new Set() };
  readonly serverName = '新手一区';
  /** The game gate accepts only clients that send this key. The server configuration gives it to them. */
  readonly portKey = 'sandbox';
  /** What belongs to no single character. */
  readonly shared: SharedData;
  private readonly store: Store<SavedData | Account[]> | undefined;

  constructor(
    readonly ports: Ports,
    { resources, alternate = false, seed, file }: Options,
  ) {
    this.resources = resources;
    // Clients show their alternate set of windows then.
    this.alternate = alternate;
    this.store = file ? new Store(file) : undefined;
    const saved = this.store?.read();
    // Older files contain only the accounts.
    const { accounts, shared }: Partial<SavedData> = Array.isArray(saved) ? { accounts: saved } : (saved ?? {});
    this.accounts = new Accounts(accounts);
    this.shared = { ...freshSharedData(), ...shared };
    // In older files the leader of a guild has another title.
    for (const { titles } of this.shared.guilds) if (titles[0].name === '会长') titles[0].name = LEADER_TITLE;
    const { auction, redPackets } = this.shared;
    // Red packets get their ids in the same way as items.
    const usedIds = [MIN_ITEM_ID, highestItemIdOf(auction), ...redPackets.map(({ id }) => id)];
    const lastItemId = this.accounts.highestItemId(Math.max(...usedIds));
    this.world = createWorld({
      ...(seed !== undefined && { seed }),
      faults: this.faults,
      lastItemId,
      roles: () => this.accounts.all().flatMap(rolesOf),
      shared: this.shared,
    });
  }

  /** Writes the file, when there is one. */
  save() {
    if (!this.store) return;
    this.world.savePositions();
    this.store.write({ accounts: this.accounts.all(), shared: this.shared });
  }
}
