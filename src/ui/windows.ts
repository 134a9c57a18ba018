import type { OpenFlag } from '../defs/state/slots';
import type { Prefab } from '../engine/prefab';
import type { Handlers } from '../net/dispatcher';
import type { Packet } from '../net/message';

/** How a window comes and goes. The features list theirs in `index.ts`. */
export interface WindowRow {
  /** Its root node's name is the window's name. */
  readonly prefab: Prefab;
  /** Takes its place in the alternate set. */
  readonly alternate?: Prefab;
  /** The flag of `Config.MainScene` that tells whether it stands open. */
  readonly flag?: OpenFlag;
  /** What the server is asked for as the window opens. */
  readonly ask?: () => readonly Packet[];
  /** Messages that concern this window alone. */
  readonly handlers?: Handlers;
  /** The server's answer opens it: a button or key only asks. */
  readonly waits?: boolean;
  /** While this is false, no button and no key opens it. */
  readonly mayOpen?: () => boolean;
  /** Closed by a button or key it is only hidden, and comes back as it was. */
  readonly stays?: boolean;
  /** Presses that open or close a window of this kind count half a second apart. */
  readonly guarded?: boolean;
  /** Names of the main screen's buttons that open and close it. */
  readonly buttons?: readonly string[];
  /** The key that does the same: "KeyC". */
  readonly key?: string;
}

const rows = new Map<string, WindowRow>();

/** All windows of the game by name. */
export const windowRows = {
  add(list: readonly WindowRow[]) {
    for (const row of list) {
      const { name } = row.prefab;
      if (rows.has(name)) throw new Error(`two windows are called ${name}`);
      rows.set(name, row);
    }
  },
  get: (name: string) => rows.get(name),
  all: () => rows.values(),
};

export const prefabsOf = ({ prefab, alternate }: WindowRow) => (alternate ? [prefab, alternate] : [prefab]);

/** Names of the nodes that a window may have. */
export const nodeNames = (row: WindowRow) => prefabsOf(row).map(({ name }) => name);
