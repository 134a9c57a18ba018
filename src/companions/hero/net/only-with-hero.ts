import { Config } from '../../../defs/config';
import type { Message } from '../../../net/message';

/** For messages that are ignored while the player has no hero. */
export const onlyWithHero =
  <Body>(handle: (message: Message<Body>) => void) =>
  (message: Message<Body>) => {
    if (Config.g_myHero) handle(message);
  };
