import { Config } from '../defs/config';
import { activeVariants } from '../engine/tree/layout';

/** Switches to the alternate windows and pictures of older servers, or back. The login gate tells the server's kind. */
export function useAlternateSet(isAlternate: boolean) {
  Config.isAlt = isAlternate;
  if (isAlternate) activeVariants.add('alternate');
  else activeVariants.delete('alternate');
}
