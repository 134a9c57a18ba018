import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import { loadForeignPicture } from '../../engine/pictures/foreign-picture';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import type { Run } from '../../engine/text/rich-text';
import { director } from '../../engine/tree/director';
import { Node } from '../../engine/tree/node';
import { pictures } from '../../ui/kit/pictures';

const THUMBNAIL = 22;
const EMPTY_SIZE = 120;
/** The largest part of the screen that a picture takes. */
const SHARE = 0.8;
const MOST_PHOTOS = 40;

/** A picture that was sent in the chat as a URL. */
class Photo {
  frame: SpriteFrame | null = null;
  private loading: Promise<void> | undefined;

  constructor(readonly url: URL) {}

  /** Loads the picture once. If `sPicUrl` names another server, this happens only when the player taps it. */
  load() {
    this.loading ??= loadForeignPicture(this.url.href).then((picture) => {
      this.frame = picture?.frame() ?? null;
    });
    return this.loading;
  }

  get isTrusted() {
    const { sPicUrl } = Config.g_serverconfig;
    return !sPicUrl || (URL.canParse(sPicUrl) && new URL(sPicUrl).host === this.url.host);
  }

  /** Shows the picture in a window of its own, which a tap closes. */
  show() {
    const window = new Node('photo');
    const sprite = window.add(Sprite);
    const { frame } = this;
    if (frame) {
      const { width, height } = director.root;
      const scale = Math.min(1, (SHARE * width) / frame.width, (SHARE * height) / frame.height);
      window.setSize(frame.width * scale, frame.height * scale);
      sprite.setup({ fixed: true });
      sprite.frame = frame;
    } else {
      window.setSize(EMPTY_SIZE, EMPTY_SIZE);
      sprite.setup({ image: pictures.slot, fixed: true });
    }
    window.add(Button).clicked = () => window.destroy();
    Config.MainScene?.openWindow(window);
  }
}

const photos = new Map<string, Photo>();

function photoOf(address: string): Photo | null {
  const known = photos.get(address);
  if (known) return known;
  const url = URL.canParse(address) ? new URL(address) : null;
  if (!url || !['http:', 'https:'].includes(url.protocol)) return null;
  const photo = new Photo(url);
  photos.set(address, photo);
  for (const [oldest, { frame }] of photos) {
    if (photos.size <= MOST_PHOTOS) break;
    frame?.picture.release();
    photos.delete(oldest);
  }
  return photo;
}

/** The thumbnail for a URL. `onLoaded` is called when the picture has been loaded. */
export function thumbnail(address: string, onLoaded: () => void): Run | null {
  const photo = photoOf(address);
  if (!photo) return null;
  if (photo.isTrusted && !photo.frame) void photo.load().then(() => photo.frame && onLoaded());
  const tap = () =>
    void photo.load().then(() => {
      onLoaded();
      photo.show();
    });
  return { image: photo.frame ?? pictures.slot, width: THUMBNAIL, height: THUMBNAIL, tap };
}
