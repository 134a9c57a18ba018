import { companionsPerLogin } from './state/companions';
import { constants } from './state/constants';
import { guildPerLogin } from './state/guild';
import { hudLasting, hudPerLogin } from './state/hud';
import { fixedLists, HighTUseItems, itemsLasting, itemsPerLogin, MAXBAGITEM } from './state/items';
import { npcLasting, npcPerLogin } from './state/npc';
import { playLasting, playPerLogin } from './state/play';
import { resourcesLasting } from './state/resources';
import { rolePerLogin } from './state/role';
import { sceneLasting } from './state/scene';
import { serverConfigLasting, serverConfigPerLogin } from './state/server-config';
import { sessionLasting, sessionPerLogin } from './state/session';
import { settingsLasting, settingsPerLogin } from './state/settings';
import { socialLasting, socialPerLogin } from './state/social';
import { sounds } from './state/sounds';
import { tradePerLogin } from './state/trade';
import { type ConfigFlags, flagGetters, openFlags, type WindowName } from './windows';

/** Initial values of the fields that last as long as the program runs. */
const createLastingState = () => ({
  ...sceneLasting(),
  ...sessionLasting(),
  ...serverConfigLasting(),
  ...settingsLasting(),
  ...resourcesLasting(),
  ...playLasting(),
  ...itemsLasting(),
  ...hudLasting(),
  ...npcLasting(),
  ...socialLasting(),
});

/** Initial values of the fields that are reset when the player leaves the world. */
const createLoginState = () => ({
  ...sessionPerLogin(),
  ...serverConfigPerLogin(),
  ...settingsPerLogin(),
  ...rolePerLogin(),
  ...playPerLogin(),
  ...itemsPerLogin(),
  ...companionsPerLogin(),
  ...hudPerLogin(),
  ...npcPerLogin(),
  ...socialPerLogin(),
  ...guildPerLogin(),
  ...tradePerLogin(),
});

type State = ReturnType<typeof createLastingState> & ReturnType<typeof createLoginState>;

const config: State &
  typeof constants &
  typeof sounds & {
    readonly isOpen: boolean;
    readonly MAXBAGITEM: number;
    readonly HighTUseItems: number;
    init(): void;
    resetConfig(): void;
  } = {
  ...constants,
  ...sounds,
  MAXBAGITEM,
  HighTUseItems,
  ...createLastingState(),
  ...createLoginState(),

  /** The big map is closed. */
  get isOpen() {
    return this.isBigMapClosed;
  },

  /** Replaces the lists that have a fixed number of places by empty ones. */
  init() {
    Object.assign(config, fixedLists());
  },

  /** Called when the player leaves the world. */
  resetConfig() {
    Object.assign(config, createLoginState());
  },
};

const isWindowOpen = (name: WindowName) => config.MainScene?.isOpen(name) ?? false;

/**
 * The client's state. Each field is defined in one file of `state/`, which also says whether it is reset when the
 * player leaves the world. A field marked "never read" is kept only for its name.
 */
export const Config = Object.defineProperties(config, flagGetters(openFlags.config, isWindowOpen)) as typeof config &
  ConfigFlags;
