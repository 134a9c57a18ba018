import { getImageSetNameByPath } from '../../res/animation/image-sets';
import { clearResByUrl } from '../../res/loading/release';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { getresfilename, type LayerFrames } from '../looks/frames';

/** Requests each sheet of the actors once and releases the sheets at a change of map. */
class SheetRequests {
  /** Keys of the frame runs requested so far. */
  readonly resloadlist = new Set<string>();
  /** Sheets that a change of map releases; those of the own actor stay. */
  readonly resclearlist = new Set<string>();
  /** Sheets of the own actor, which stay loaded even if other actors use them too. */
  private readonly ownSheets = new Set<string>();

  /** Loads all image files that contain these frames. `resclearlist` collects those that a change of map releases. */
  loadallatlas({ file, frames }: LayerFrames, { isOwn }: { isOwn: boolean }) {
    const key = `${isOwn}/${file}/${frames[0]}+${frames.length}`;
    if (this.resloadlist.has(key)) return;
    this.resloadlist.add(key);
    let previousSheet = '';
    for (const name of frames) {
      const sheet = name && getImageSetNameByPath(getresfilename(file) + name);
      if (!sheet || sheet === previousSheet) continue;
      previousSheet = sheet;
      if (!isOwn && this.resclearlist.has(sheet)) continue;
      if (isOwn) {
        this.ownSheets.add(sheet);
        this.resclearlist.delete(sheet);
      } else if (!this.ownSheets.has(sheet)) this.resclearlist.add(sheet);
      resourcesMgr.resLoad(sheet, () => {});
    }
  }

  /** Called at a change of map: releases the image files of all actors but the own one. */
  releaseOthers() {
    clearResByUrl([...this.resclearlist]);
    this.resloadlist.clear();
    this.resclearlist.clear();
  }

  /** Called when the same actors come back at once: their image files stay loaded. Only missing ones load again. */
  keepLoaded() {
    // `loadallatlas` requests nothing that is in these lists.
    this.resloadlist.clear();
    for (const sheet of this.resclearlist) if (!resourcesMgr.getRes(sheet)) this.resclearlist.delete(sheet);
  }

  /** Forgets all requests for image files when the scene is destroyed. */
  reset() {
    this.resloadlist.clear();
    this.resclearlist.clear();
    this.ownSheets.clear();
  }
}

export const sheetRequests = new SheetRequests();
