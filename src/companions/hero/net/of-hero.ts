import { Config } from '../../../defs/config';
import type { Message } from '../../../net/message';

/** For messages that say something only while the player has a hero. */
export const ofHero =
  <Body>(handle: (message: Message<Body>) => void) =>
  (message: Message<Body>) => {
    if (Config.g_myHero) handle(message);
  };
