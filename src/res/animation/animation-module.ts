import { Config } from '../../defs/config';
import { Sprite } from '../../engine/pictures/sprite';
import { Node, type Point } from '../../engine/tree/node';
import { clearResByUrl } from '../loading/release';
import { type PicturePath, resourcesMgr, type SheetPath } from '../loading/resources-mgr';
import { arrayHasElement } from '../rules/numbers';
import { frameNames } from '../rules/texts';
import { isOwnActor } from '../world-view';
import { type AnimationClip, pictureClip, sheetClip } from './animation-clip';
import { ifOpenBlend } from './blend';
import { ComAnim } from './com-anim';
import { getImageSetNameByPath } from './image-sets';

export interface Animation {
  /** The animation becomes its last child. */
  root: Node | null | undefined;
  /** Folder of the numbered pictures, ending in "/". */
  path: string;
  start: number;
  end: number;
  /** How long each picture is shown, in 640ths of a second. */
  time?: number;
  /** Repeats the animation endlessly, which is the default. If false, it plays once and is then removed. */
  loop?: boolean;
  /** Draws the pictures with additive blending, if the server's list of blended pictures contains them. */
  blend?: boolean;
  position?: Point;
  /** Puts all pictures in the middle of `root`. The offsets that their sheet gives them are ignored. */
  isFixed?: boolean;
  /** From the last picture to the first. */
  reverse?: boolean;
  off?: Point;
  /** Without a target the callback is not called. */
  target?: object;
  /** Called when the animation has ended or was removed, but not when its node is destroyed from outside. */
  callback?: () => void;
  /** Called when the pictures have loaded and the animation starts. */
  firstPlay?: () => void;
}

/** Animations of the interface. Their pictures stay loaded when the map changes. */
const LASTING_FOLDERS =
  /Animation\/(addskills|bonus|disconnection|task|hero_power|hp_ani|minimap|moveing|halo|other\w+|autohook|mainhint|mouse_click)\//;
const LASTING_NAMES =
  /^(skilllockani|heroatt|RedPacket|buffani|RedPacket2|friendAni)$|^(icongif|humicon|screeneffect)|buffanidonotclear/;

/** Name that an animation gets from its folder and its first and last picture. */
export const clipNameOf = (path: string, start: number, end: number) =>
  `${path.split('/').at(-2) ?? ''}-${start}-${end}`;

const namesOf = (start: number, end: number) => frameNames(start, end - start + 1);
const isUnder = (node: Node | null, names: readonly string[]): boolean =>
  node !== null && (names.includes(node.name) || isUnder(node.parent, names));

/** Plays numbered pictures on nodes, and remembers which sheets can be released when the map changes. */
class AnimationModule {
  /** All current animations, oldest first. */
  ani_list: ComAnim[] = [];
  /** Clips by folder, range and whether they are an actor's. Later requests reuse the first clip, with its speed. */
  readonly ani_clips = new Map<string, AnimationClip>();

  /** `null` if there is no picture to play, or no `root`. */
  playframe({ root, path, start, end, time = 80, loop = true, blend = false, ...more }: Animation): ComAnim | null {
    if (!root) {
      console.warn('root为null！');
      return null;
    }
    const isSingle = path.startsWith('Animation');
    const names = namesOf(start, end);
    if (more.reverse) names.reverse();
    const sheetOf = (name: string) => getImageSetNameByPath(path + name);
    const frames = isSingle ? names : names.filter((name) => sheetOf(name) !== '');
    const urls = isSingle ? names.map((name) => `${path}${name}.png`) : [...new Set(frames.map(sheetOf))];
    if (frames.length === 0) {
      console.warn('图集为空：', urls, frames);
      return null;
    }

    const node = new Node('AniPrefab');
    node.layer = isUnder(root, ['ObjectRole', 'MapLayer']) ? Config.canvas_19 : 1;
    const sprite = node.add(Sprite);
    const ani = node.add(ComAnim);
    ani.name = ani.clipName = clipNameOf(path, start, end);
    ani.isLoop = loop;
    ani.off = more.off ?? null;
    ani.app = more.target ?? null;
    ani.callback = more.callback ?? null;
    ani.firstPlayCallback = more.firstPlay ?? null;
    ani.initPos = more.position ?? { x: 0, y: 0 };
    ani.is_use_offest = !more.isFixed;
    ani._urls = urls;
    ani.finished = () => (loop ? ani.replay() : this.removeAni(ani));
    ani.removed = () => {
      console.log(`>>动画节点被外部移除:${ani.name}`);
      this.forget(ani);
    };
    if (blend && ifOpenBlend(path, start)) {
      sprite.additive = true;
      node.opacity = 100;
    }
    root.addChild(node);
    this.ani_list.push(ani);
    ani.fetch = isSingle
      ? () => this.playPictures(ani, urls as PicturePath[], time)
      : () => this.playSheets(ani, urls as SheetPath[], frames, time);
    ani.fetch();
    return ani;
  }

  /** Loads single pictures at once. An animation that answers a touch can't wait in the queue behind a whole map. */
  prepare({ path, start, end }: Pick<Animation, 'path' | 'start' | 'end'>, ready = () => {}) {
    resourcesMgr.handleLoad(
      namesOf(start, end).map((name) => `${path}${name}.png`),
      ready,
    );
  }

  /** Removes every animation of that name. */
  removeAniname(name: string) {
    for (const ani of [...this.ani_list].reverse()) {
      if (ani.name !== name) continue;
      this.release(ani);
      this.ani_clips.delete(ani.clipName + ani.tag);
    }
  }

  removeAni(ani: ComAnim) {
    this.removeAniname(ani.name);
  }

  /** Removes the old map's animations, or `all` when the player leaves the world, and releases their sheets. */
  clearAniCacheAssets(all = false) {
    for (const ani of [...this.ani_list].reverse()) {
      // Nothing would start the marks and glows of the items in an open window again.
      const isInWindow = ani.isValid && ani.node.layer !== Config.canvas_19;
      if (!all && (isInWindow || !this.isclearlist(ani))) continue;
      this.setclearcache(ani._urls);
      this.end(ani);
    }
    // A sheet may still be in use by an animation that stays. It is then released at a later change of map.
    const inUse = new Set(this.ani_list.flatMap((ani) => ani._urls));
    const groups = Config.g_ani_clearlist.splice(0);
    for (const group of groups) {
      clearResByUrl(group.filter((url) => !inUse.has(url)));
      const stillUsed = group.filter((url) => inUse.has(url));
      if (stillUsed.length > 0) this.setclearcache(stillUsed);
    }
    this.ani_clips.clear();
    // The waiting requests of the old map were dropped, also those of animations that stay.
    for (const ani of this.ani_list) if (!ani.playing) ani.fetch();
  }

  getAni(node: Node | null | undefined, name: string): ComAnim | null {
    if (node) return node.all(ComAnim).find((ani) => ani.name === name) ?? null;
    console.warn('>>getAni node为空：');
    return null;
  }

  hasAni(node: Node | null | undefined, name: string) {
    return this.getAni(node, name) !== null;
  }

  /** Ends animations that prevent the release of these paths. Returns the paths that others still need. */
  onReleaseAsset(paths: string | readonly string[]): string[] {
    const wanted = typeof paths === 'string' ? [paths] : paths;
    const needed: string[] = [];
    for (const [key, clip] of [...this.ani_clips]) {
      if (!clip.path.some((url) => wanted.includes(url))) continue;
      const users = this.ani_list.filter((ani) => ani.playing === clip);
      for (const ani of users) if (ani.name.includes('data/')) this.end(ani);
      const isStillUsed = users.some((ani) => this.ani_list.includes(ani));
      if (isStillUsed) needed.push(...clip.path);
      else this.ani_clips.delete(key);
    }
    return needed;
  }

  resetData() {
    this.ani_list = [];
    this.ani_clips.clear();
  }

  // ---- pictures

  private playPictures(ani: ComAnim, urls: PicturePath[], time: number) {
    resourcesMgr.resLoad(urls, (pictures) => {
      if (pictures) this.start(ani, () => pictureClip(pictures, time, urls), { isSingle: true });
    });
  }

  private playSheets(ani: ComAnim, urls: SheetPath[], frames: readonly string[], time: number) {
    resourcesMgr.resLoad(urls, (sheets) => {
      if (!sheets || !ani.isValid) return;
      const onActor = isUnder(ani.node, ['ObjectRole']);
      ani.is_use_roleOffset = onActor;
      this.start(ani, () => sheetClip(sheets, frames, time, onActor, urls), { isSingle: false });
    });
  }

  private start(ani: ComAnim, make: () => AnimationClip, options: { isSingle: boolean }) {
    if (!ani.isValid || !ani.node.active || ani.playing) return;
    const key = ani.clipName + ani.tag;
    const clip = this.ani_clips.get(key) ?? make();
    this.ani_clips.set(key, clip);
    ani.play(clip, options);
  }

  // ---- release

  private forget(ani: ComAnim) {
    this.ani_list = this.ani_list.filter((other) => other !== ani);
  }

  private end(ani: ComAnim) {
    this.forget(ani);
    ani.removeSelf();
  }

  private release(ani: ComAnim) {
    if (this.isclearlist(ani)) this.setclearcache(ani._urls);
    this.end(ani);
  }

  /** Whether the animation's pictures can be released when the map changes. Those that can't are marked for good. */
  private isclearlist(ani: ComAnim) {
    const isLasting = LASTING_NAMES.test(ani.name) || (ani.isValid && isOwnActor(ani.node.parent));
    const lastingUrl = ani._urls.find((url) => isLasting || LASTING_FOLDERS.test(url));
    if (lastingUrl !== undefined) Config.g_ani_keeplist.add(lastingUrl);
    return lastingUrl === undefined;
  }

  private setclearcache(urls: readonly string[]) {
    const { g_ani_clearlist, g_ani_keeplist } = Config;
    if (urls.some((url) => !url || g_ani_keeplist.has(url)) || arrayHasElement(g_ani_clearlist, urls)) return;
    g_ani_clearlist.push([...urls]);
  }
}

export const Animationmodule = new AnimationModule();

/** Item effects are named after their node. */
export function removeItemAni(node: Node, prefix: string) {
  const ani = Animationmodule.getAni(node, `${prefix}${node.id}`);
  if (ani) Animationmodule.removeAni(ani);
}
