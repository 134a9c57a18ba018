import { Config } from '../../defs/config';
import { Sprite } from '../../engine/pictures/sprite';
import { Node, type Point } from '../../engine/tree/node';
import { clearResByUrl } from '../loading/release';
import { type PicturePath, resourcesMgr, type SheetPath } from '../loading/resources-mgr';
import { arrayHasElement } from '../rules/numbers';
import { frameNames } from '../rules/texts';
import { isOwnActor } from '../world-view';
import { type AnimationClip, createPictureClip, createSheetClip } from './animation-clip';
import { ifOpenBlend } from './blend';
import { ComAnim, type PlayOptions } from './com-anim';
import { getImageSetNameByPath } from './image-sets';

export interface AnimationSpec {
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
const PERSISTENT_FOLDERS =
  /Animation\/(addskills|bonus|disconnection|task|hero_power|hp_ani|minimap|moveing|halo|other\w+|autohook|mainhint|mouse_click)\//;
const PERSISTENT_NAMES =
  /^(skilllockani|heroatt|RedPacket|buffani|RedPacket2|friendAni)$|^(icongif|humicon|screeneffect)|buffanidonotclear/;

/** Name that an animation gets from its folder and its first and last picture. */
export const clipNameOf = (path: string, start: number, end: number) =>
  `${path.split('/').at(-2) ?? ''}-${start}-${end}`;

const frameNamesBetween = (start: number, end: number) => frameNames(start, end - start + 1);
/** Whether a node or one of its parents has one of these names. */
const isInsideNode = (node: Node | null, nodeNames: readonly string[]): boolean =>
  node !== null && (nodeNames.includes(node.name) || isInsideNode(node.parent, nodeNames));

/** Plays numbered pictures on nodes, and remembers which sheets can be released when the map changes. */
class AnimationModule {
  /** All current animations, oldest first. */
  ani_list: ComAnim[] = [];
  /** Clips by folder, range and whether they are an actor's. Later requests reuse the first clip, with its speed. */
  readonly ani_clips = new Map<string, AnimationClip>();

  /** Starts an animation on a new node. Returns `null` if there is no picture to play, or no `root`. */
  playframe({
    root,
    path,
    start,
    end,
    time = 80,
    loop = true,
    blend = false,
    ...options
  }: AnimationSpec): ComAnim | null {
    if (!root) {
      console.warn('root为null！');
      return null;
    }
    const hasSeparateFiles = path.startsWith('Animation');
    const names = frameNamesBetween(start, end);
    if (options.reverse) names.reverse();
    const sheetPathOf = (name: string) => getImageSetNameByPath(path + name);
    const existingFrames = hasSeparateFiles ? names : names.filter((name) => sheetPathOf(name) !== '');
    const urls = hasSeparateFiles
      ? names.map((name) => `${path}${name}.png`)
      : [...new Set(existingFrames.map(sheetPathOf))];
    if (existingFrames.length === 0) {
      console.warn('图集为空：', urls, existingFrames);
      return null;
    }

    const node = new Node('AniPrefab');
    node.layer = isInsideNode(root, ['ObjectRole', 'MapLayer']) ? Config.canvas_19 : 1;
    const sprite = node.addComponent(Sprite);
    const ani = node.addComponent(ComAnim);
    ani.name = ani.clipName = clipNameOf(path, start, end);
    ani.isLoop = loop;
    ani.off = options.off ?? null;
    ani.app = options.target ?? null;
    ani.callback = options.callback ?? null;
    ani.firstPlayCallback = options.firstPlay ?? null;
    ani.initPos = options.position ?? { x: 0, y: 0 };
    ani.is_use_offest = !options.isFixed;
    ani._urls = urls;
    ani.onRunEnd = () => (loop ? ani.replay() : this.removeAni(ani));
    ani.onExternalRemove = () => {
      console.log(`>>动画节点被外部移除:${ani.name}`);
      this.removeFromList(ani);
    };
    if (blend && ifOpenBlend(path, start)) {
      sprite.additive = true;
      node.opacity = 100;
    }
    root.addChild(node);
    this.ani_list.push(ani);
    ani.loadPictures = hasSeparateFiles
      ? () => this.playPictures(ani, urls as PicturePath[], time)
      : () => this.playSheets(ani, urls as SheetPath[], existingFrames, time);
    ani.loadPictures();
    return ani;
  }

  /** Loads single pictures at once. An animation that answers a touch can't wait in the queue behind a whole map. */
  preload({ path, start, end }: Pick<AnimationSpec, 'path' | 'start' | 'end'>, onReady = () => {}) {
    resourcesMgr.handleLoad(
      frameNamesBetween(start, end).map((name) => `${path}${name}.png`),
      onReady,
    );
  }

  /** Removes every animation of that name. */
  removeAniname(name: string) {
    for (const ani of [...this.ani_list].reverse()) {
      if (ani.name !== name) continue;
      // First of all, because the animation's own callback may play the same pictures again, at another speed.
      this.ani_clips.delete(ani.clipName + ani.tag);
      this.endAndMarkForRelease(ani);
    }
  }

  /** Removes this animation and all others of its name. */
  removeAni(ani: ComAnim) {
    this.removeAniname(ani.name);
  }

  /**
   * Removes the animations of the old map and releases their sheets. `includeAll`, when the player leaves the world, also
   * removes those of the interface.
   */
  clearAniCacheAssets(includeAll = false) {
    for (const ani of [...this.ani_list].reverse()) {
      // Windows keep their animations, such as the glow of an item: nothing would start them again. The world, unlike them,
      // has the layer `canvas_19`. What belongs to the interface also stays: for it, `isclearlist` is false.
      const isInWindow = ani.isValid && ani.node.layer !== Config.canvas_19;
      if (!includeAll && (isInWindow || !this.isclearlist(ani))) continue;
      this.setclearcache(ani._urls);
      this.endAnimation(ani);
    }
    // Releases what is on the list. Sheets of animations that stay go back to it, for a later change of map.
    const usedSheets = new Set(this.ani_list.flatMap((ani) => ani._urls));
    const sheetGroups = Config.g_ani_clearlist.splice(0);
    for (const sheetGroup of sheetGroups) {
      clearResByUrl(sheetGroup.filter((url) => !usedSheets.has(url)));
      const stillUsed = sheetGroup.filter((url) => usedSheets.has(url));
      if (stillUsed.length > 0) this.setclearcache(stillUsed);
    }
    this.ani_clips.clear();
    // The waiting requests of the old map were dropped, also those of animations that stay.
    for (const ani of this.ani_list) if (!ani.currentClip) ani.loadPictures();
  }

  /** The animation of that name on a node or below it. */
  getAni(node: Node | null | undefined, name: string): ComAnim | null {
    if (node) return node.findComponents(ComAnim).find((ani) => ani.name === name) ?? null;
    console.warn('>>getAni node为空：');
    return null;
  }

  hasAni(node: Node | null | undefined, name: string) {
    return this.getAni(node, name) !== null;
  }

  /** Ends animations that prevent the release of these paths. Returns the paths that others still need. */
  onReleaseAsset(paths: string | readonly string[]): string[] {
    const pathsToRelease = typeof paths === 'string' ? [paths] : paths;
    const neededPaths: string[] = [];
    for (const [key, clip] of [...this.ani_clips]) {
      if (!clip.path.some((url) => pathsToRelease.includes(url))) continue;
      const animations = this.ani_list.filter((ani) => ani.currentClip === clip);
      // Animations of NPC dialogs have this in their name.
      for (const ani of animations) if (ani.name.includes('data/')) this.endAnimation(ani);
      const isStillUsed = animations.some((ani) => this.ani_list.includes(ani));
      if (isStillUsed) neededPaths.push(...clip.path);
      else this.ani_clips.delete(key);
    }
    return neededPaths;
  }

  /** Called when the player leaves the world. The nodes of the animations are destroyed together with the scene. */
  resetData() {
    this.ani_list = [];
    this.ani_clips.clear();
  }

  // ---- pictures

  /** Starts an animation whose pictures are single files, as soon as they have loaded. */
  private playPictures(ani: ComAnim, urls: PicturePath[], time: number) {
    resourcesMgr.resLoad(urls, (pictures) => {
      if (pictures) this.startClip(ani, () => createPictureClip(pictures, time, urls), { hasSeparateFiles: true });
    });
  }

  /** Starts an animation whose pictures lie in sprite sheets, as soon as these have loaded. */
  private playSheets(ani: ComAnim, urls: SheetPath[], frames: readonly string[], time: number) {
    resourcesMgr.resLoad(urls, (sheets) => {
      if (!sheets || !ani.isValid) return;
      // Pictures on an actor are placed around its feet.
      const isOnActor = isInsideNode(ani.node, ['ObjectRole']);
      ani.is_use_roleOffset = isOnActor;
      this.startClip(ani, () => createSheetClip(sheets, frames, time, isOnActor, urls), { hasSeparateFiles: false });
    });
  }

  /**
   * Starts an animation whose pictures have loaded. Animations of the same pictures share one clip. `tag` keeps those on
   * actors apart, because their pictures have other positions.
   */
  private startClip(ani: ComAnim, createClip: () => AnimationClip, options: PlayOptions) {
    if (!ani.isValid || !ani.node.active || ani.currentClip) return;
    const key = ani.clipName + ani.tag;
    const clip = this.ani_clips.get(key) ?? createClip();
    this.ani_clips.set(key, clip);
    ani.play(clip, options);
  }

  // ---- release

  /** Forgets an animation that has ended. */
  private removeFromList(ani: ComAnim) {
    this.ani_list = this.ani_list.filter((other) => other !== ani);
  }

  /** Removes an animation from the screen. */
  private endAnimation(ani: ComAnim) {
    this.removeFromList(ani);
    ani.removeSelf();
  }

  /** Ends an animation. Its pictures are released at the next change of the map, if they don't have to stay. */
  private endAndMarkForRelease(ani: ComAnim) {
    if (this.isclearlist(ani)) this.setclearcache(ani._urls);
    this.endAnimation(ani);
  }

  /** Whether the animation's pictures can be released when the map changes. Those that can't are marked for good. */
  private isclearlist(ani: ComAnim) {
    const isPersistent = PERSISTENT_NAMES.test(ani.name) || (ani.isValid && isOwnActor(ani.node.parent));
    const persistentUrl = ani._urls.find((url) => isPersistent || PERSISTENT_FOLDERS.test(url));
    if (persistentUrl !== undefined) Config.g_ani_keeplist.add(persistentUrl);
    return persistentUrl === undefined;
  }

  /** Marks the sheets of one animation for release when the map changes, unless they have to stay. */
  private setclearcache(urls: readonly string[]) {
    const { g_ani_clearlist, g_ani_keeplist } = Config;
    if (urls.some((url) => !url || g_ani_keeplist.has(url)) || arrayHasElement(g_ani_clearlist, urls)) return;
    g_ani_clearlist.push([...urls]);
  }
}

export const Animationmodule = new AnimationModule();

/** Removes the effect of the item on a node. Item effects are named after their node. */
export function removeItemAni(node: Node, prefix: string) {
  const ani = Animationmodule.getAni(node, `${prefix}${node.id}`);
  if (ani) Animationmodule.removeAni(ani);
}
