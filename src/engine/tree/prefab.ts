import type { ControlOf } from '../controls/controls';
import { clock } from '../time/clock';
import type { Component } from './component';
import { buildLayout, type HandlerProperty, type NodeSpec, type Prefab } from './layout';
import { Node } from './node';

export type { Prefab } from './layout';

/** The description of a node, and its variants for the desktop and the alternate set. */
type VariantsOf<L> =
  L | (L extends { readonly desktop: infer D } ? D : never) | (L extends { readonly alternate: infer A } ? A : never);
type ChildrenOf<L> = L extends { readonly list: object }
  ? never
  : L extends { readonly children: readonly (infer C)[] }
    ? C
    : never;
/** The template of a list's rows, which is its first child. */
type RowTemplateOf<L> = L extends { readonly list: object; readonly children: readonly (infer C)[] } ? C : never;
/**
 * Whether a description has lost its exact names, so that what it calls or binds can't be checked. Its `onClick` is
 * then optional, as in `NodeSpec`: an exact description either has one or lacks it.
 */
type HasWidenedNames<L> = L extends { readonly onClick: unknown } ? false : 'onClick' extends keyof L ? true : false;
/** All nodes of a layout with their variants, but without the rows of its lists. */
type NodesOf<L> = L extends unknown
  ? true extends HasWidenedNames<VariantsOf<L>>
    ? 'widened'
    : VariantsOf<L> | NodesOf<ChildrenOf<VariantsOf<L>>>
  : never;

/** Names of the methods that the nodes call. */
type HandlerNames<N> = {
  [K in HandlerProperty]: N extends { readonly [P in K]: infer M extends string } ? M : never;
}[HandlerProperty];
/** The nodes that have a `bind`. */
type BoundNodes<N> = N extends { readonly bind: string } ? N : never;
/** What a `bind` receives: the component of a prefab, a control, or the node itself. */
type BoundValue<N> = N extends { readonly prefab: Prefab<infer C> }
  ? C
  : [ControlOf<N>] extends [never]
    ? Node
    : ControlOf<N>;

/** The fields that the component needs for all `bind`s. */
type BoundFields<N> = {
  [B in BoundNodes<N> as B extends { readonly bind: infer P extends string } ? P : never]: BoundValue<B>;
};

/** The type of a row with this layout, as a list's `onRender` and `onSelect` receive it. */
export type RowOf<L> = L extends { readonly prefab: Prefab<infer C> }
  ? C
  : { readonly node: Node } & BoundFields<NodesOf<L>>;

/** The nodes that are lists. */
type ListNodes<N> = N extends { readonly list: object } ? N : never;
/** Names of the methods that a list calls with a row. */
type RowHandlerNames<L> = L extends { readonly onRender?: infer R; readonly onSelect?: infer S }
  ? Extract<R | S, string>
  : never;

/** A component that has all methods and fields that the nodes of its layout name. */
type MatchesLayout<N> = 'widened' extends N | NodesOf<RowTemplateOf<N>>
  ? { 'a part of this layout has lost its exact names: build it with `as const` or a generic helper': never }
  : { [M in HandlerNames<N | NodesOf<RowTemplateOf<N>>>]: (...values: never[]) => unknown } & BoundFields<N> & {
        [L in ListNodes<N> as RowHandlerNames<L>]: (row: RowOf<RowTemplateOf<L>>, index: number) => unknown;
      };

/** A window, panel, view or scene: its nodes, and the component that brings them to life. */
export function prefab<const L extends NodeSpec, C extends Component & MatchesLayout<NodesOf<L>>>(
  path: string,
  layout: L,
  ComponentClass: new () => C,
): Prefab<C, L['name']> {
  return {
    path,
    name: layout.name,
    ComponentType: ComponentClass,
    instantiate() {
      const root = new Node(layout.name);
      buildLayout(layout, root.addComponent(ComponentClass), { root });
      return root;
    },
  };
}

const prefabsByPath = new Map<string, Prefab>();
let loadRemaining: (() => Promise<void>) | null = null;

export const prefabs = {
  add(newPrefabs: readonly Prefab[]) {
    for (const newPrefab of newPrefabs) {
      if (prefabsByPath.has(newPrefab.path)) throw new Error(`two prefabs are called ${newPrefab.path}`);
      prefabsByPath.set(newPrefab.path, newPrefab);
    }
  },
  has: (path: string) => prefabsByPath.has(path),
  /** Unlike `load`, returns the prefab at once; `null` if it is unknown or hasn't been loaded. */
  get: (path: string) => prefabsByPath.get(path) ?? null,
  paths: () => [...prefabsByPath.keys()],
  /** `load` adds the prefabs that aren't in the page's first script. It runs when one of them is needed. */
  setLazyLoader(load: () => Promise<void>) {
    loadRemaining = load;
  },
  /**
   * Calls `onLoaded` later, never at once: with `null` for an unknown path, or if the connection fails. The next call
   * then tries again.
   */
  load(path: string, onLoaded: (prefab: Prefab | null) => void): void {
    const notify = () => onLoaded(prefabsByPath.get(path) ?? null);
    if (prefabsByPath.has(path) || !loadRemaining) {
      clock.after(0, notify);
      return;
    }
    loadRemaining().then(
      () => {
        loadRemaining = null;
        notify();
      },
      (error) => {
        console.error('the rest of the program did not come', error);
        notify();
      },
    );
  },
};
