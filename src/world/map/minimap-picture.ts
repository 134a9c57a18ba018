import { Config } from '../../defs/config';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { loadImg } from '../../res/animation/pack-pictures';
import { resourcesMgr } from '../../res/loading/resources-mgr';

/** Packs of minimaps: the number of the first picture in each, and its name. */
const MINIMAP_PACKS = [
  [10000, 'mmap10'],
  [999, 'mmap'],
  [800, 'mmap1'],
  [0, 'mmap'],
] as const;

/** In place of a minimap's number: the map has none. */
export const NO_MINIMAP = -1;

/** Pack of the server's minimap `number`, and id of the picture in it; undefined for an invalid number. */
function findMinimap(number: number) {
  const pack = MINIMAP_PACKS.find(([firstNumber]) => number >= firstNumber);
  if (!pack || number > 0xffff) return undefined;
  const [firstNumber, packName] = pack;
  return { packName, id: number - firstNumber };
}

/** This minimap has a sheet of its own, whatever the general rule for sheets says. */
const MINIMAP_WITH_OWN_SHEET = 10028;

/** Loads the server's minimap `number`; `onLoad` receives null if there is none. */
export function loadMinimap(number: number, onLoad: (frame: SpriteFrame | null) => void) {
  const minimap = findMinimap(number);
  if (!minimap) return onLoad(null);
  if (number === MINIMAP_WITH_OWN_SHEET)
    resourcesMgr.handleLoad(`${Config.defaultPath}mmap10/000028.plist`, (sheet) =>
      onLoad(sheet ? sheet.getSpriteFrame('000028') : null),
    );
  else
    loadImg(
      minimap.id,
      minimap.packName,
      (image) => onLoad(image?.imgUrl ?? null),
      () => onLoad(null),
    );
}
