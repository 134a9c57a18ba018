import { netHost } from '../net/host';
import { onShowTip } from '../res/alert';

/** A notice whose button starts the launch scene anew. */
export const tellAndRestart = (text: string) => onShowTip(text, 1, () => netHost.backToLogin());
