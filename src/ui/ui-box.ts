import { Config } from '../defs/config';
import { director } from '../engine/tree/director';

/** The window layer of the running scene; none while a scene without windows runs. */
export const uiBox = () => director.find('Canvas/UIBox');

/** Where a sign tells what the player does by himself. The alternate set has its potions higher. */
export const signPlace = () => ({ x: 0, y: Config.isAlt ? -85 : -115 });
