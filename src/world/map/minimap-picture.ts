import { Config } from '../../defs/config';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { loadImg } from '../../res/animation/pack-pictures';
import { resourcesMgr } from '../../res/loading/resources-mgr';

/** Packs of minimaps: the number of the first picture in each, and its name. */
const PACKS = [
  [10000, 'mmap10'],
  [999, 'mmap'],
  [800, 'mmap1'],
  [0, 'mmap'],
] as const;

/** Pack and id of the server's minimap `number`; undefined for an invalid number. */
function minimapPicture(number: number) {
  const pack = PACKS.find(([first]) => number >= first);
  if (!pack || number > 0xffff) return undefined;
  const [first, kind] = pack;
  return { kind, id: number - first };
}

/** This minimap has a sheet of its own, whatever the general rule for sheets says. */
const SINGLE = 10028;

/** Loads the server's minimap `number`; `done` receives null if there is none. */
export function loadMinimap(number: number, done: (frame: SpriteFrame | null) => void) {
  const picture = minimapPicture(number);
  if (!picture) return done(null);
  if (number === SINGLE)
    resourcesMgr.handleLoad(`${Config.defaultPath}mmap10/000028.plist`, (sheet) =>
      done(sheet ? sheet.getSpriteFrame('000028') : null),
    );
  else
    loadImg(
      picture.id,
      picture.kind,
      (image) => done(image?.imgUrl ?? null),
      () => done(null),
    );
}
