import { Config } from '../../../defs/config';
import type { Message } from '../../../net/message';

/** Creates a handler that ignores its messages while the player has no hero. */
export const onlyWithHero =
  <Body>(handler: (message: Message<Body>) => void) =>
  (message: Message<Body>) => {
    if (Config.g_myHero) handler(message);
  };
