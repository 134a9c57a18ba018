import { Sprite } from '../../engine/pictures/sprite';
import { interpolation } from '../../engine/time/interpolation';
import { Component } from '../../engine/tree/component';
import type { Node, Point } from '../../engine/tree/node';
import { ACTOR_OFFSET, type AnimationClip } from './animation-clip';

/** The sum of frame times can be smaller than the duration by as much as this. */
const ROUNDING_ERROR = 1e-9;

export interface PlayOptions {
  /** Each picture is a file of its own and not a part of a sheet. */
  readonly hasSeparateFiles: boolean;
}

/** A frame animation on its node. Callers may give it another name; it is found and removed by that. */
export class ComAnim extends Component {
  name = '';
  /** Folder and frame range; never changes. */
  clipName = '';
  /** Id of the item whose effect this is. */
  makeIndex = -1;
  /** Map-item id, when it is the effect of an item on the ground. */
  id = 0;
  /** Whether it is the effect of an item on the ground. */
  dorpItem = false;
  /** For callers: a kind, a counter, a lock, a key. */
  type: number | string | undefined;
  num = 0;
  res_lock = false;
  dataName = '';

  isLoop = true;
  /** Base position, to which the offsets of the pictures are added. */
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
  loadPictures: () => void = () => {};
  /** The callbacks are called as methods of this object. */
  app: object | null = null;
  /** Called by `removeSelf`, but only if `app` is set. */
  callback: (() => void) | null = null;
  /** Called when the animation starts. */
  firstPlayCallback: (() => void) | null = null;
  /** Called at the end of each run. */
  onRunEnd: () => void = () => {};
  /** Called when the node is destroyed in any other way than by `removeSelf`. */
  onExternalRemove: () => void = () => {};

  private clip: AnimationClip | null = null;
  private hasSeparateFiles = false;
  private elapsedSeconds = 0;
  private frameIndex = -1;

  /** Tells the clips of actors, whose pictures have other positions, from all others. */
  get tag() {
    return this.is_use_roleOffset ? '#1' : '#0';
  }

  get currentClip() {
    return this.clip;
  }

  /** Starts the animation. Called when its pictures have loaded, from single files or from sheets. */
  play(clip: AnimationClip, { hasSeparateFiles }: PlayOptions) {
    this.hasSeparateFiles = hasSeparateFiles;
    this.clip = clip;
    this.replay();
    this.firstPlayCallback?.call(this.app);
    this.firstPlayCallback = null;
  }

  /** Starts the clip again from its first picture. */
  replay() {
    this.elapsedSeconds = 0;
    this.frameIndex = -1;
    this.showFrame(0);
  }

  /** Moves a running animation from an actor that disappears to the map. `x` and `y` tell where the actor was. */
  changeParent(root: Node, { x, y }: Point) {
    const shift = (point: Point) => ({ x: point.x + x, y: point.y + y });
    this.initPos = shift(this.initPos);
    // Also a position: it replaces `initPos` for pictures from sheets.
    if (this.off) this.off = shift(this.off);
    const position = shift(this.node);
    root.addChild(this.node);
    this.node.setPosition(position.x, position.y);
    interpolation.stopGliding(this.node);
  }

  /** Leaves the current picture on the screen. */
  stopAni() {
    this.clip = null;
  }

  /** Removes the animation, then calls its callback if there is a target to call it on. */
  removeSelf() {
    const { app, callback } = this;
    // The callback may ask for this animation's removal again.
    this.callback = null;
    this.stopAni();
    // Only needed when other code destroys the node.
    this.onExternalRemove = () => {};
    if (this.isValid) this.node.destroy();
    try {
      if (app) callback?.call(app);
    } catch (error) {
      console.error(`end of ${this.name}`, error);
    }
  }

  /** Shows the picture whose time has come, or ends the run. */
  protected override update(dt: number) {
    const { clip } = this;
    if (!clip) return;
    this.elapsedSeconds += dt;
    if (this.elapsedSeconds >= clip.duration - ROUNDING_ERROR) this.onRunEnd();
    else this.showFrame(Math.floor((this.elapsedSeconds / clip.duration) * clip.frames.length + ROUNDING_ERROR));
  }

  protected override onDestroy() {
    this.onExternalRemove();
  }

  /** Shows a picture of the clip, at its own position. */
  private showFrame(index: number) {
    const frame = this.clip?.frames[index];
    const position = this.clip?.positions[index];
    if (index === this.frameIndex || !frame || !position) return;
    this.frameIndex = index;
    const { node, off, initPos } = this;
    node.ensureComponent(Sprite).frame = frame;
    // For pictures from sheets, the caller may have chosen another place (`off`). It also replaces `ACTOR_OFFSET`, which
    // is part of the position of pictures on an actor.
    if (off && !this.hasSeparateFiles)
      node.setPosition(position.x - ACTOR_OFFSET.x + off.x, position.y - ACTOR_OFFSET.y + off.y);
    // `is_use_offest` is false for pictures that all stay in the middle of their node.
    else if (this.is_use_offest || this.hasSeparateFiles)
      node.setPosition(initPos.x + position.x, initPos.y + position.y);
    // Each picture has its own position. Without this, the node would glide from one to the next.
    interpolation.stopGliding(node);
  }
}
