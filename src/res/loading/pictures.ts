import { Button } from '../../engine/controls/button';
import { SpriteFrame } from '../../engine/pictures/frame';
import type { ImageLoader } from '../../engine/pictures/images';
import { Sprite } from '../../engine/pictures/sprite';
import type { Node } from '../../engine/tree/node';
import { resourcesMgr } from './resources-mgr';

const pending = new Map<string, Parameters<ImageLoader>[1][]>();

/** A picture of a sheet goes by the sheet's path and its own name: "data/items/000000/000345.png". */
function frameInSheet(path: string): SpriteFrame | null {
  const parts = /^(.+)\/([^/]+)\.png$/.exec(path);
  const sheet = parts && resourcesMgr.getRes(`${parts[1]}.plist`);
  return (sheet || null)?.getSpriteFrame(parts?.[2] ?? '') ?? null;
}

/** Loads what a layout or sprite asks for; who asks for the same picture meanwhile waits for the same load. */
export const loadPicture: ImageLoader = (path, done) => {
  const known = resourcesMgr.getRes(path);
  const frame = known instanceof SpriteFrame ? known : frameInSheet(path);
  if (frame) return done(frame);
  const waiting = pending.get(path);
  if (waiting) {
    waiting.push(done);
    return;
  }
  const all = [done];
  pending.set(path, all);
  resourcesMgr.handleLoad(path, (result) => {
    pending.delete(path);
    for (const one of all) {
      try {
        one(result instanceof SpriteFrame ? result : null);
      } catch (error) {
        console.error(`picture ${path}`, error);
      }
    }
  });
};

/** Puts a picture on a sprite; `done` follows when it is shown, and never when it cannot be. */
export function loadResLocal(path: string, sprite: Sprite | null | undefined, done?: () => void) {
  if (!sprite) {
    console.error(`Sprite组件不存在,资源: ${path}`);
    return;
  }
  sprite.image = path;
  if (done) loadPicture(path, (frame) => frame && sprite.isValid && sprite.image === path && done());
}

/** The second picture is shown while the button is pressed, or under the mouse. */
export function loadResLocalButton(normal: string, pressed: string, button: Button) {
  if (!button.isValid) return;
  button.setPictures({ normal, pressed, hover: pressed });
  // Loaded before it is needed, so that the first click shows it.
  loadPicture(pressed, () => {});
}

/**
 * As for a button; the second picture is also that of the check mark.
 * @public
 */
export function loadResLocalToggle(normal: string, pressed: string, toggle: Button, checkMark?: Sprite | null) {
  loadResLocalButton(normal, pressed, toggle);
  if (checkMark) checkMark.image = pressed;
}

/**
 * Only pictures that are there already; a state whose picture is not has none.
 * @public
 */
export function setBtnSprite(node: Node, normal: string, pressed: string, hover: string) {
  const stored = (path: string) => (resourcesMgr.getRes(path) ? path : '');
  node.need(Sprite).image = stored(normal);
  node.need(Button).setPictures({ pressed: stored(pressed), hover: stored(hover) });
}
