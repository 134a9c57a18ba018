import { resourcesMgr } from './loading/resources-mgr';

const EMOJI_SHEET = 'ChatWin/emoji.plist';

/** The picture of a chat emoji by its key; `null` until the sheet of emojis has loaded. */
export function findEmoji(name: string) {
  const sheet = resourcesMgr.getRes(EMOJI_SHEET);
  return sheet ? sheet.getSpriteFrame(name) : null;
}

/** Loads the sheet of emojis. `onLoad` is called only if it wasn't loaded before. */
export function loadEmojis(onLoad: () => void) {
  if (resourcesMgr.getRes(EMOJI_SHEET)) return;
  resourcesMgr.handleLoad(EMOJI_SHEET, (sheet) => {
    if (sheet) onLoad();
  });
}
