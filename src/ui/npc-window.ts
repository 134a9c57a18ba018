import { Config } from '../defs/config';

/** The one window in which NPCs talk, while it stands open. */
export const npcWindow = () => Config.MainScene?.instanceOfMem('NewNpcWin') ?? null;

export const checkAndDestroyNewNpcWin = () => Config.MainScene?.closeWindow('NewNpcWin');
