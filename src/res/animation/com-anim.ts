import { Sprite } from '../../engine/pictures/sprite';
import { motion } from '../../engine/time/motion';
import { Component } from '../../engine/tree/component';
import type { Node, Point } from '../../engine/tree/node';
import { type AnimationClip, ON_ACTOR } from './animation-clip';

/** A frame animation on its node. Callers may give it another name; it is found and removed by that. */
export class ComAnim extends Component {
  name = '';
  /** Folder and frame range; never changes. */
  clipName = '';
  /** Identity of the item whose effect this is. */
  makeIndex = -1;
  /** Map-item id, when it is the effect of an item on the ground. */
  id = 0;
  dorpItem = false;
  /** For callers: a kind, a counter, a lock, a key. */
  type: number | string | undefined;
  num = 0;
  res_lock = false;
  dataName = '';

  isLoop = true;
  initPos: Point = { x: 0, y: 0 };
  /** Base position that replaces `initPos` for pictures that come from sheets. */
  off: Point | null = null;
  /** If false, the node stays in its place and the offsets of the pictures are ignored. */
  is_use_offest = true;
  /** Whether the node is a descendant of an actor's node. */
  is_use_roleOffset = false;
  /** Sheets or pictures that it needs. */
  _urls: readonly string[] = [];

  /** Requests the pictures. The animation starts when they have loaded. */
  fetch: () => void = () => {};
  app: object | null = null;
  callback: (() => void) | null = null;
  firstPlayCallback: (() => void) | null = null;
  /** Called at the end of each run. */
  finished: () => void = () => {};
  /** Called when the node is destroyed in any other way than by `removeSelf`. */
  removed: () => void = () => {};

  private clip: AnimationClip | null = null;
  private isSingle = false;
  private time = 0;
  private index = -1;

  get tag() {
    return this.is_use_roleOffset ? '#1' : '#0';
  }

  get playing() {
    return this.clip;
  }

  /** With `isSingle`, each picture is a file of its own and not a part of a sheet. */
  play(clip: AnimationClip, { isSingle }: { isSingle: boolean }) {
    this.isSingle = isSingle;
    this.clip = clip;
    this.replay();
    this.firstPlayCallback?.call(this.app);
    this.firstPlayCallback = null;
  }

  replay() {
    this.time = 0;
    this.index = -1;
    this.show(0);
  }

  /** Continues the animation under another parent, moved by `x` and `y`. */
  moveTo(root: Node, { x, y }: Point) {
    const shifted = (place: Point) => ({ x: place.x + x, y: place.y + y });
    this.initPos = shifted(this.initPos);
    if (this.off) this.off = shifted(this.off);
    const place = shifted(this.node);
    root.addChild(this.node);
    this.node.setPosition(place.x, place.y);
    motion.snap(this.node);
  }

  stopAni() {
    this.clip = null;
  }

  /** Removes the animation, then calls its callback if there is a target to call it on. */
  removeSelf() {
    const { app, callback } = this;
    // The callback may ask for this animation's removal again.
    this.callback = null;
    this.stopAni();
    this.removed = () => {};
    if (this.isValid) this.node.destroy();
    try {
      if (app) callback?.call(app);
    } catch (error) {
      console.error(`end of ${this.name}`, error);
    }
  }

  protected override update(dt: number) {
    const { clip } = this;
    if (!clip) return;
    this.time += dt;
    // The sum of frame times can be slightly smaller than the duration.
    if (this.time >= clip.duration - 1e-9) this.finished();
    else this.show(Math.floor((this.time / clip.duration) * clip.pictures.length + 1e-9));
  }

  protected override onDestroy() {
    this.removed();
  }

  private show(index: number) {
    const picture = this.clip?.pictures[index];
    const place = this.clip?.places[index];
    if (index === this.index || !picture || !place) return;
    this.index = index;
    const { node, off, initPos } = this;
    node.need(Sprite).frame = picture;
    if (off && !this.isSingle) node.setPosition(place.x - ON_ACTOR.x + off.x, place.y - ON_ACTOR.y + off.y);
    else if (this.is_use_offest || this.isSingle) node.setPosition(initPos.x + place.x, initPos.y + place.y);
    // Each picture has its own position. Without this, the node would glide from one to the next.
    motion.snap(node);
  }
}
