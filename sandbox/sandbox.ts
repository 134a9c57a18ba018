import { type Account, Accounts, rolesOf } from './accounts';
import { Faults } from './faults';
import type { Connection } from './gates/connection';
import { LEADER } from './guild/guild';
import { freshShared, type Shared } from './shared';
import { Store } from './store';
import { lastItemOf } from './trade/orders';
import { createWorld, type World } from './world/index';
import type { Player } from './world/player';

export const GATES = ['login', 'role', 'game'] as const;
export type GateName = (typeof GATES)[number];
export type Ports = Record<'http' | GateName, number>;

/** Items count from here, so that none has the number of an actor. */
const FIRST_ITEM = 1_000_000;

/** What the file holds. */
interface Kept {
  accounts: Account[];
  shared: Shared;
}

interface Options {
  /** Root of the generated resource package. */
  resources: string;
  /** Greets as the kind of server that has the alternate set of windows. */
  alternate?: boolean | undefined;
  seed?: number | string | undefined;
  /** The file in which accounts and characters last; without one they end with the process. */
  file?: string | undefined;
}

/** What one running sandbox is made of. */
export class Sandbox {
  readonly resources: string;
  readonly alternate: boolean;
  readonly accounts: Accounts;
  readonly faults = new Faults();
  readonly world: World;
  /** Who is in the world, by account. */
  readonly players = new Map<string, Player>();
  /** Code of the login that has chosen a role last, by account. */
  readonly choices = new Map<string, string>();
  /** The login that entered the world last and when its line was opened, by account, until its player leaves on purpose. */
  readonly lastLogins = new Map<string, { code: string; openedAt: number }>();
  readonly connections: Record<GateName, Set<Connection>> = { login: new Set(), role: new Set(), game: new Set() };
  readonly serverName = '新手一区';
  /** The game gate takes only who knows it; the server configuration names it. */
  readonly portKey = 'sandbox';
  /** What belongs to no single character. */
  readonly shared: Shared;
  private readonly store: Store<Kept | Account[]> | undefined;

  constructor(
    readonly ports: Ports,
    { resources, alternate = false, seed, file }: Options,
  ) {
    this.resources = resources;
    this.alternate = alternate;
    this.store = file ? new Store(file) : undefined;
    const kept = this.store?.read();
    // Older files hold the accounts alone.
    const { accounts, shared } = Array.isArray(kept) ? { accounts: kept } : { ...kept };
    this.accounts = new Accounts(accounts);
    this.shared = { ...freshShared(), ...shared };
    // Older files call the leader of a guild otherwise.
    for (const { titles } of this.shared.guilds) if (titles[0].name === '会长') titles[0].name = LEADER;
    const lastItem = this.accounts.lastItem(Math.max(FIRST_ITEM, lastItemOf(this.shared.auction)));
    this.world = createWorld({
      ...(seed !== undefined && { seed }),
      faults: this.faults,
      lastItem,
      roles: () => this.accounts.all().flatMap((account) => rolesOf(account)),
      shared: this.shared,
    });
  }

  /** Writes the file, when there is one. */
  save() {
    if (!this.store) return;
    this.world.remember();
    this.store.write({ accounts: this.accounts.all(), shared: this.shared });
  }
}
