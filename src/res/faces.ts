import { resourcesMgr } from './loading/resources-mgr';

const SHEET = 'ChatWin/emoji.plist';

/** The picture of a chat face by its key; `null` until the sheet of faces has loaded. */
export function faceOf(name: string) {
  const faces = resourcesMgr.getRes(SHEET);
  return faces ? faces.getSpriteFrame(name) : null;
}

/** Loads the sheet of faces. `done` is called only if it wasn't loaded before. */
export function loadFaces(done: () => void) {
  if (resourcesMgr.getRes(SHEET)) return;
  resourcesMgr.handleLoad(SHEET, (faces) => {
    if (faces) done();
  });
}
