import { Config } from '../defs/config';
import { variants } from '../engine/tree/layout';

/** Servers of the older kind have windows and pictures of their own. Each login gate tells its kind. */
export function useAlternate(on: boolean) {
  Config.isAlt = on;
  if (on) variants.add('alternate');
  else variants.delete('alternate');
}
