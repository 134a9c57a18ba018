import { settings } from '../settings';

/** The page that embeds the game; `null` when the game stands alone. */
function parentPage() {
  const { window } = globalThis;
  return window && window.parent !== window ? window.parent : null;
}

/** Speaks to the embedding page, if it is the one that is allowed to embed the game. */
export function postToParent(message: { operation: string; [member: string]: string }) {
  if (settings.parentOrigin) parentPage()?.postMessage(message, settings.parentOrigin);
}

/** Whether a posted message comes from that page and no other. */
export const isFromParent = ({ source, origin }: Pick<MessageEvent, 'source' | 'origin'>) =>
  settings.parentOrigin !== '' && origin === settings.parentOrigin && source !== null && source === parentPage();
