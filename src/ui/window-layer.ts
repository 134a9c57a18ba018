import { director } from '../engine/tree/director';

/** The window layer of the running scene; none while a scene without windows runs. */
export const windowLayer = () => director.find('Canvas/UIBox');
