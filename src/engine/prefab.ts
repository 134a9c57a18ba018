import { clock } from './clock';
import type { Component } from './component';
import type { ControlOf } from './controls';
import { build, type NodeSpec } from './layout';
import { Node } from './node';

type ChildOf<L> = L extends { readonly children: readonly (infer C)[] } ? C : never;
type Hook = 'onClick' | 'onChange' | 'onRender' | 'onSelect' | 'onEnd' | 'onEnter';
/** Names of the methods that a layout calls. */
type MethodsOf<L> = L extends { readonly name: string }
  ? { [K in Hook]: L extends { readonly [P in K]: infer M extends string } ? M : never }[Hook] | MethodsOf<ChildOf<L>>
  : never;
/** The nodes that a layout hands over by name. */
type BindingsOf<L> = L extends { readonly name: string }
  ? (L extends { readonly bind: string } ? L : never) | BindingsOf<ChildOf<L>>
  : never;
type Given<L> = [ControlOf<L>] extends [never] ? Node : ControlOf<L>;

type Fits<L> = { [M in MethodsOf<L>]: (...values: never[]) => unknown } & {
  [B in BindingsOf<L> as B extends { readonly bind: infer P extends string } ? P : never]: Given<B>;
};

export interface Prefab {
  readonly path: string;
  make(): Node;
}

/** A window, view or scene: its nodes, and the component that brings them to life. */
export function prefab<const L extends NodeSpec, C extends Component & Fits<L>>(
  path: string,
  layout: L,
  Main: new () => C,
): Prefab {
  return {
    path,
    make() {
      const root = new Node(layout.name);
      build(layout, root.add(Main), root);
      return root;
    },
  };
}

const known = new Map<string, Prefab>();

export const prefabs = {
  add(list: readonly Prefab[]) {
    for (const one of list) {
      if (known.has(one.path)) throw new Error(`two prefabs are called ${one.path}`);
      known.set(one.path, one);
    }
  },
  has: (path: string) => known.has(path),
  /** For those who need a window in the same turn. */
  get: (path: string) => known.get(path) ?? null,
  paths: () => [...known.keys()],
  /** Answers in a later turn, as a download would; `null` for an unknown path. */
  load(path: string, done: (prefab: Prefab | null) => void) {
    clock.after(0, () => done(known.get(path) ?? null));
  },
};
