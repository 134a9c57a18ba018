import { companionsStatePerLogin } from './state/companions';
import { constants } from './state/constants';
import { guildStatePerLogin } from './state/guild';
import { hudStatePerLogin, lastingHudState } from './state/hud';
import { fixedLists, HighTUseItems, itemsStatePerLogin, lastingItemsState, MAXBAGITEM } from './state/items';
import { lastingNpcState, npcStatePerLogin } from './state/npc';
import { lastingPlayState, playStatePerLogin } from './state/play';
import { lastingResourcesState } from './state/resources';
import { roleStatePerLogin } from './state/role';
import { lastingSceneState } from './state/scene';
import { lastingServerConfigState, serverConfigStatePerLogin } from './state/server-config';
import { lastingSessionState, sessionStatePerLogin } from './state/session';
import { lastingSettingsState, settingsStatePerLogin } from './state/settings';
import { lastingSocialState, socialStatePerLogin } from './state/social';
import { sounds } from './state/sounds';
import { tradeStatePerLogin } from './state/trade';
import { type ConfigFlags, flagGetters, openFlags, type WindowName } from './windows';

/** Initial values of the fields that last as long as the program runs. */
const createLastingState = () => ({
  ...lastingSceneState(),
  ...lastingSessionState(),
  ...lastingServerConfigState(),
  ...lastingSettingsState(),
  ...lastingResourcesState(),
  ...lastingPlayState(),
  ...lastingItemsState(),
  ...lastingHudState(),
  ...lastingNpcState(),
  ...lastingSocialState(),
});

/** Initial values of the fields that are reset when the player leaves the world. */
const createLoginState = () => ({
  ...sessionStatePerLogin(),
  ...serverConfigStatePerLogin(),
  ...settingsStatePerLogin(),
  ...roleStatePerLogin(),
  ...playStatePerLogin(),
  ...itemsStatePerLogin(),
  ...companionsStatePerLogin(),
  ...hudStatePerLogin(),
  ...npcStatePerLogin(),
  ...socialStatePerLogin(),
  ...guildStatePerLogin(),
  ...tradeStatePerLogin(),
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

  /** Empties the bag and the other lists with a fixed number of places. Called before the player chooses a role. */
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
