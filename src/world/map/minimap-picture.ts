import { Config } from '../../defs/config';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { loadImg } from '../../res/animation/pack-pictures';
import { resourcesMgr } from '../../res/loading/resources-mgr';

/** Packs of minimaps: the lowest number of each, its name, and what is subtracted from the number. */
const PACKS = [
  [10000, 'mmap10', 10000],
  [999, 'mmap', 999],
  [800, 'mmap1', 800],
  [0, 'mmap', 0],
] as const;

/** Pack and id of the server's minimap `number`; undefined for an invalid number. */
function minimapPicture(number: number) {
  const pack = number <= 0xffff && PACKS.find(([first]) => number >= first);
  return pack ? { kind: pack[1], id: number - pack[2] } : undefined;
}

/** This minimap has a sheet of its own, whatever the general rule for sheets says. */
const SINGLE = 10028;

/** Loads the server's minimap `number`; `done` receives null if there is none. */
export function loadMinimap(number: number, done: (frame: SpriteFrame | null) => void) {
  const picture = minimapPicture(number);
  if (!picture) return done(null);
  if (number === SINGLE)
    resourcesMgr.handleLoad(`${Config.defaultPath}mmap10/000028.plist`, (sheet) =>
      done((sheet || null)?.getSpriteFrame('000028') ?? null),
    );
  else
    loadImg(
      picture.id,
      picture.kind,
      (image) => done(image?.imgUrl ?? null),
      () => done(null),
    );
}
