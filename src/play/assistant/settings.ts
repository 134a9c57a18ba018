import { Config } from '../../defs/config';

/** What the player has chosen, in force at once. */
export const settings = () => Config.GlobalCfglist;
