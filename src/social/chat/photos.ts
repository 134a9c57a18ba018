import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import { loadForeignPicture } from '../../engine/pictures/foreign-picture';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import type { TextRun } from '../../engine/text/rich-text';
import { director } from '../../engine/tree/director';
import { Node } from '../../engine/tree/node';
import { pictures } from '../../ui/kit/pictures';

const THUMBNAIL_SIZE = 22;
const PLACEHOLDER_SIZE = 120;
/** The largest part of the screen that a picture takes. */
const MAX_SCREEN_SHARE = 0.8;
const MAX_CACHED_PHOTOS = 40;

/** A picture that was sent in the chat as a URL. */
class Photo {
  frame: SpriteFrame | null = null;
  private loading: Promise<void> | undefined;

  constructor(readonly url: URL) {}

  /** Loads the picture once. */
  load() {
    this.loading ??= loadForeignPicture(this.url.href).then((picture) => {
      this.frame = picture?.createFrame() ?? null;
    });
    return this.loading;
  }

  /** Whether the picture comes from the server for pictures, if the game server names one. */
  get isTrusted() {
    const { sPicUrl } = Config.g_serverconfig;
    return !sPicUrl || (URL.canParse(sPicUrl) && new URL(sPicUrl).host === this.url.host);
  }

  /** Shows the picture in a window of its own, which a tap closes. */
  show() {
    const window = new Node('photo');
    const sprite = window.addComponent(Sprite);
    const { frame } = this;
    if (frame) {
      const { width, height } = director.root;
      const scale = Math.min(1, (MAX_SCREEN_SHARE * width) / frame.width, (MAX_SCREEN_SHARE * height) / frame.height);
      window.setSize(frame.width * scale, frame.height * scale);
      sprite.setup({ fixedSize: true });
      sprite.frame = frame;
    } else {
      window.setSize(PLACEHOLDER_SIZE, PLACEHOLDER_SIZE);
      sprite.setup({ image: pictures.slot, fixedSize: true });
    }
    window.addComponent(Button).onClick = () => window.destroy();
    Config.MainScene?.openWindow(window);
  }
}

const photosByAddress = new Map<string, Photo>();

/** Returns the cached photo, or else starts a new one. Null if the address is no URL of a web page. */
function getOrCreatePhoto(address: string): Photo | null {
  const cachedPhoto = photosByAddress.get(address);
  if (cachedPhoto) return cachedPhoto;
  const url = URL.canParse(address) ? new URL(address) : null;
  if (!url || !['http:', 'https:'].includes(url.protocol)) return null;
  const photo = new Photo(url);
  photosByAddress.set(address, photo);
  for (const [oldestAddress, { frame }] of photosByAddress) {
    if (photosByAddress.size <= MAX_CACHED_PHOTOS) break;
    frame?.picture.release();
    photosByAddress.delete(oldestAddress);
  }
  return photo;
}

/** The thumbnail for a URL. `onLoaded` is called when the picture has been loaded. */
export function createThumbnail(address: string, onLoaded: () => void): TextRun | null {
  const photo = getOrCreatePhoto(address);
  if (!photo) return null;
  // A picture from a foreign server is only loaded when the player taps its place.
  if (photo.isTrusted && !photo.frame) void photo.load().then(() => photo.frame && onLoaded());
  const showPhoto = () =>
    void photo.load().then(() => {
      onLoaded();
      photo.show();
    });
  return { image: photo.frame ?? pictures.slot, width: THUMBNAIL_SIZE, height: THUMBNAIL_SIZE, tap: showPhoto };
}
