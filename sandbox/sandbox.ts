import { Accounts } from './accounts';
import { Faults } from './faults';
import type { Connection } from './gates/connection';
import { createWorld, type World } from './world/index';
import type { Player } from './world/player';

export const GATES = ['login', 'role', 'game'] as const;
export type GateName = (typeof GATES)[number];
export type Ports = Record<'http' | GateName, number>;

/** What one running sandbox is made of. */
export class Sandbox {
  readonly accounts = new Accounts();
  readonly faults = new Faults();
  readonly world: World;
  /** Who is in the world, by account. */
  readonly players = new Map<string, Player>();
  readonly connections: Record<GateName, Set<Connection>> = { login: new Set(), role: new Set(), game: new Set() };
  readonly ports: Ports = { http: 0, login: 0, role: 0, game: 0 };
  readonly serverName = '新手一区';
  /** The game gate takes only who knows it; the server configuration names it. */
  readonly portKey = 'sandbox';

  constructor(
    /** Root of the generated resource package. */
    readonly resources: string,
    /** Greets as the kind of server that has the alternate set of windows. */
    readonly alternate: boolean,
    seed?: number | string,
  ) {
    this.world = createWorld(seed);
  }
}
