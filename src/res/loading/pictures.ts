import { Button } from '../../engine/controls/button';
import { SpriteFrame } from '../../engine/pictures/frame';
import type { ImageLoader } from '../../engine/pictures/images';
import { Sprite } from '../../engine/pictures/sprite';
import type { Node } from '../../engine/tree/node';
import { resourcesMgr } from './resources-mgr';

/** Callbacks that wait for a picture, by its path. */
const pendingCallbacks = new Map<string, Parameters<ImageLoader>[1][]>();

/** Finds a picture in a loaded sheet by the sheet's path and its own name: "data/items/000000/000345.png". */
function findFrameInSheet(path: string): SpriteFrame | null {
  const parts = /^(.+)\/([^/]+)\.png$/.exec(path);
  if (!parts) return null;
  const [, sheetPath = '', name = ''] = parts;
  const sheet = resourcesMgr.getRes(`${sheetPath}.plist`);
  return sheet ? sheet.getSpriteFrame(name) : null;
}

/** Loads the picture that a layout or sprite names. Further requests for the same picture wait for the same load. */
export const loadPicture: ImageLoader = (path, onLoad) => {
  const cached = resourcesMgr.getRes(path);
  const frame = cached instanceof SpriteFrame ? cached : findFrameInSheet(path);
  if (frame) return onLoad(frame);
  const sharedCallbacks = pendingCallbacks.get(path);
  if (sharedCallbacks) {
    sharedCallbacks.push(onLoad);
    return;
  }
  const callbacks = [onLoad];
  pendingCallbacks.set(path, callbacks);
  resourcesMgr.handleLoad(path, (result) => {
    pendingCallbacks.delete(path);
    for (const callback of callbacks) {
      try {
        callback(result instanceof SpriteFrame ? result : null);
      } catch (error) {
        console.error(`picture ${path}`, error);
      }
    }
  });
};

/** Shows a picture on a sprite. `onShow` is called when it is shown, and never if it can't be loaded. */
export function loadResLocal(path: string, sprite: Sprite | null | undefined, onShow?: () => void) {
  if (!sprite) {
    console.error(`Sprite组件不存在,资源: ${path}`);
    return;
  }
  sprite.image = path;
  if (!onShow) return;
  loadPicture(path, (frame) => {
    if (frame && sprite.isValid && sprite.image === path) onShow();
  });
}

/** Gives a button its pictures. The second one is shown while the button is pressed, or under the mouse. */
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
 * Gives a button its pictures, but only those that have been loaded already.
 * @public
 */
export function setBtnSprite(node: Node, normal: string, pressed: string, hover: string) {
  const pathIfLoaded = (path: string) => (resourcesMgr.getRes(path) ? path : '');
  node.ensureComponent(Sprite).image = pathIfLoaded(normal);
  node.ensureComponent(Button).setPictures({ pressed: pathIfLoaded(pressed), hover: pathIfLoaded(hover) });
}
