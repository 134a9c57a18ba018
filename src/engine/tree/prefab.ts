import type { ControlOf } from '../controls/controls';
import { clock } from '../time/clock';
import type { Component } from './component';
import { build, type Hook, type NodeSpec, type Prefab } from './layout';
import { Node } from './node';

export type { Prefab } from './layout';

/** The description of a node, and its variants for the desktop and the alternate set. */
type Faces<L> =
  L | (L extends { readonly desktop: infer D } ? D : never) | (L extends { readonly alternate: infer A } ? A : never);
type Children<L> = L extends { readonly list: object }
  ? never
  : L extends { readonly children: readonly (infer C)[] }
    ? C
    : never;
type Rows<L> = L extends { readonly list: object; readonly children: readonly (infer C)[] } ? C : never;
/**
 * Whether a description has lost its exact names, so that what it calls or binds can't be checked. Its `onClick` is then
 * optional, as in `NodeSpec`: an exact description either has one or lacks it.
 */
type Vague<L> = L extends { readonly onClick: unknown } ? false : 'onClick' extends keyof L ? true : false;
/** All nodes of a layout with their variants, but without the rows of its lists. */
type Every<L> = L extends unknown
  ? true extends Vague<Faces<L>>
    ? 'vague'
    : Faces<L> | Every<Children<Faces<L>>>
  : never;

/** Names of the methods that the nodes call. */
type Called<N> = { [K in Hook]: N extends { readonly [P in K]: infer M extends string } ? M : never }[Hook];
/** The nodes that have a `bind`. */
type Bound<N> = N extends { readonly bind: string } ? N : never;
type Given<N> = N extends { readonly prefab: Prefab<infer C> }
  ? C
  : [ControlOf<N>] extends [never]
    ? Node
    : ControlOf<N>;

type Parts<N> = { [B in Bound<N> as B extends { readonly bind: infer P extends string } ? P : never]: Given<B> };

/** The type of a row with this layout, as a list's `onRender` and `onSelect` receive it. */
export type RowOf<L> = L extends { readonly prefab: Prefab<infer C> } ? C : { readonly node: Node } & Parts<Every<L>>;

type Lists<N> = N extends { readonly list: object } ? N : never;
type RowMethods<L> = L extends { readonly onRender?: infer R; readonly onSelect?: infer S }
  ? Extract<R | S, string>
  : never;

type Fits<N> = 'vague' extends N | Every<Rows<N>>
  ? { 'a part of this layout has lost its exact names: build it with `as const` or a generic helper': never }
  : { [M in Called<N | Every<Rows<N>>>]: (...values: never[]) => unknown } & Parts<N> & {
        [L in Lists<N> as RowMethods<L>]: (row: RowOf<Rows<L>>, index: number) => unknown;
      };

/** A window, panel, view or scene: its nodes, and the component that brings them to life. */
export function prefab<const L extends NodeSpec, C extends Component & Fits<Every<L>>>(
  path: string,
  layout: L,
  Main: new () => C,
): Prefab<C, L['name']> {
  return {
    path,
    name: layout.name,
    Main,
    make() {
      const root = new Node(layout.name);
      build(layout, root.add(Main), { made: root });
      return root;
    },
  };
}

const known = new Map<string, Prefab>();
let bringRest: (() => Promise<void>) | null = null;

export const prefabs = {
  add(list: readonly Prefab[]) {
    for (const one of list) {
      if (known.has(one.path)) throw new Error(`two prefabs are called ${one.path}`);
      known.set(one.path, one);
    }
  },
  has: (path: string) => known.has(path),
  /** Unlike `load`, returns the prefab at once; `null` if it is unknown or hasn't been loaded. */
  get: (path: string) => known.get(path) ?? null,
  paths: () => [...known.keys()],
  /** `bring` adds the prefabs that aren't in the page's first script. It runs when one of them is needed. */
  comeLater(bring: () => Promise<void>) {
    bringRest = bring;
  },
  /**
   * Calls `done` later, never at once: with `null` for an unknown path, or if the connection fails. The next call then
   * tries again.
   */
  load(path: string, done: (prefab: Prefab | null) => void): void {
    const answer = () => done(known.get(path) ?? null);
    if (known.has(path) || !bringRest) {
      clock.after(0, answer);
      return;
    }
    bringRest().then(
      () => {
        bringRest = null;
        answer();
      },
      (error) => {
        console.error('the rest of the program did not come', error);
        answer();
      },
    );
  },
};
