import { Button } from '../../engine/controls/button';
import { SpriteFrame } from '../../engine/pictures/frame';
import type { ImageLoader } from '../../engine/pictures/images';
import { Sprite } from '../../engine/pictures/sprite';
import type { Node } from '../../engine/tree/node';
import { resourcesMgr } from './resources-mgr';

/** Callbacks that wait for a picture, by its path. */
const pending = new Map<string, Parameters<ImageLoader>[1][]>();

/** Finds a picture in a loaded sheet by the sheet's path and its own name: "data/items/000000/000345.png". */
function frameInSheet(path: string): SpriteFrame | null {
  const parts = /^(.+)\/([^/]+)\.png$/.exec(path);
  if (!parts) return null;
  const [, sheetPath = '', name = ''] = parts;
  const sheet = resourcesMgr.getRes(`${sheetPath}.plist`);
  return sheet ? sheet.getSpriteFrame(name) : null;
}

/** Loads the picture that a layout or sprite names. Further requests for the same picture wait for the same load. */
export const loadPicture: ImageLoader = (path, done) => {
  const known = resourcesMgr.getRes(path);
  const frame = known instanceof SpriteFrame ? known : frameInSheet(path);
  if (frame) return done(frame);
  const waiting = pending.get(path);
  if (waiting) {
    waiting.push(done);
    return;
  }
  const callbacks = [done];
  pending.set(path, callbacks);
  resourcesMgr.handleLoad(path, (result) => {
    pending.delete(path);
    for (const callback of callbacks) {
      try {
        callback(result instanceof SpriteFrame ? result : null);
      } catch (error) {
        console.error(`picture ${path}`, error);
      }
    }
  });
};

/** Shows a picture on a sprite. `done` is called when it is shown, and never if it can't be loaded. */
export function loadResLocal(path: string, sprite: Sprite | null | undefined, done?: () => void) {
  if (!sprite) {
    console.error(`Sprite组件不存在,资源: ${path}`);
    return;
  }
  sprite.image = path;
  if (!done) return;
  loadPicture(path, (frame) => {
    if (frame && sprite.isValid && sprite.image === path) done();
  });
}

/** The second picture is shown while the button is pressed, or under the mouse. */
export function loadResLocalButton(normal: string, pressed: string, button: Button) {
  if (!button.isValid) return;
  button.setPictures({ normal, pressed, hover: pressed });
  // Loaded before it is needed, so that the first click shows it.
  loadPicture(pressed, () => {});
}

/**
 * Like `loadResLocalButton`. The second picture is also used for the check mark.
 * @public
 */
export function loadResLocalToggle(normal: string, pressed: string, toggle: Button, checkMark?: Sprite | null) {
  loadResLocalButton(normal, pressed, toggle);
  if (checkMark) checkMark.image = pressed;
}

/**
 * Uses only pictures that have been loaded already. A state whose picture is missing has none.
 * @public
 */
export function setBtnSprite(node: Node, normal: string, pressed: string, hover: string) {
  const stored = (path: string) => (resourcesMgr.getRes(path) ? path : '');
  node.need(Sprite).image = stored(normal);
  node.need(Button).setPictures({ pressed: stored(pressed), hover: stored(hover) });
}
