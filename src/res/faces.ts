import { resourcesMgr } from './loading/resources-mgr';

const SHEET = 'ChatWin/emoji.plist';

/** The picture of a chat face by its key, once their sheet is there. */
export function faceOf(name: string) {
  const faces = resourcesMgr.getRes(SHEET);
  return faces ? faces.getSpriteFrame(name) : null;
}

/** Brings the faces; `done` is told only when they were not there. */
export function needFaces(done: () => void) {
  if (!resourcesMgr.getRes(SHEET)) resourcesMgr.handleLoad(SHEET, (faces) => faces && done());
}
