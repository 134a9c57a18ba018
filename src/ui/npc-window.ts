import { uiBox } from './ui-box';

/** The one window in which NPCs talk, while it stands open. */
export const npcWindow = () => uiBox()?.find('publicLayoutNode/NewNpcWin') ?? null;

export const checkAndDestroyNewNpcWin = () => npcWindow()?.destroy();
