import type { ItemKind } from './item-kind';
import { arms } from './kinds/arms.data';
import { consumed } from './kinds/consumed.data';
import { finery } from './kinds/finery.data';
import { jewels } from './kinds/jewels.data';
import { materials } from './kinds/materials.data';

/** All kinds of items, by name. */
export const itemKinds: ReadonlyMap<string, ItemKind> = new Map(
  [...consumed, ...materials, ...arms, ...jewels, ...finery].map((kind) => [kind.Name, kind]),
);
