import { Config } from '../defs/config';
import { variants } from '../engine/tree/layout';

/** Switches to the alternate windows and pictures of older servers, or back. The login gate tells the server's kind. */
export function useAlternate(on: boolean) {
  Config.isAlt = on;
  if (on) variants.add('alternate');
  else variants.delete('alternate');
}
