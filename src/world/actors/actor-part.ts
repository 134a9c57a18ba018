import { Cutout } from '../../engine/pictures/cutout';
import { Node } from '../../engine/tree/node';
import { type MapLayerName, mapLayer } from '../map/map-layers';
import { type FrameStrip, noFrames, type Pose } from './frame-strip';

/** Tint and grey of a sprite. */
export interface Shade {
  tint: number;
  grey: boolean;
}

/**
 * One sprite of an actor, such as body or weapon, under the actor's node or in a layer of the map. Its node is created
 * on first use.
 */
export class ActorPart {
  strip: FrameStrip = noFrames;
  /** Forces additive blending for all frames. */
  glows = false;
  private pose: Pose | null = null;
  private cutout: Cutout | null = null;
  private isUsed = true;
  private isHidden = false;
  private alpha = 255;

  /** `join` adds a new node under the actor or, for sprites in a map layer, makes it follow him. */
  constructor(
    readonly name: string,
    private readonly join: (node: Node) => void,
    private layer: MapLayerName | null = null,
  ) {}

  get node() {
    return this.needCutout().node;
  }

  get isMade() {
    return this.cutout !== null;
  }

  get frames() {
    return this.strip.frames;
  }
  get file() {
    return this.strip.file;
  }
  /** Current frame with its offset. */
  get shown() {
    return this.pose;
  }
  get height() {
    return this.cutout?.frame?.height ?? 0;
  }

  /** Whether the look has this part, even while the settings hide it. */
  get used() {
    return this.isUsed;
  }

  /** Sets the frames of an action. The old picture stays until a new one is drawn; null hides the part. */
  wear(strip: FrameStrip | null) {
    this.strip = strip ?? noFrames;
    this.isUsed = strip !== null;
    if (!strip) this.clear();
    this.refresh();
  }

  /** Removes frames and picture. */
  undress() {
    this.strip = noFrames;
    this.clear();
  }

  set hidden(hidden: boolean) {
    this.isHidden = hidden;
    this.refresh();
  }

  show(pose: Pose) {
    if (pose === this.pose) return;
    this.pose = pose;
    const cutout = this.needCutout();
    cutout.show(pose.frame, pose.x, pose.y);
    cutout.additive = this.glows || pose.glows;
  }

  /** Shows a placeholder until the first frame is drawn. */
  showInstead(frame: Pose['frame']) {
    if (!this.pose) this.needCutout().show(frame);
  }

  clear() {
    this.pose = null;
    this.cutout?.clear();
  }

  set opacity(opacity: number) {
    this.alpha = opacity;
    if (this.cutout) this.cutout.node.opacity = opacity;
  }

  set shade({ tint, grey }: Shade) {
    if (!this.cutout && tint === 0xffffff && !grey) return;
    this.needCutout().dye(tint, grey);
  }

  moveTo(layer: MapLayerName) {
    const isDetached = this.cutout !== null && !this.cutout.node.parent;
    if (layer === this.layer && !isDetached) return;
    this.layer = layer;
    if (this.cutout) mapLayer(layer)?.addChild(this.cutout.node);
  }

  /** Adds the node to its map layer again after `leave`. */
  enter() {
    if (this.layer) this.moveTo(this.layer);
  }

  leave() {
    this.clear();
    if (this.layer) this.cutout?.node.removeFromParent();
  }

  destroy() {
    this.cutout?.node.destroy();
    this.cutout = null;
  }

  contains(world: { x: number; y: number }) {
    return this.cutout?.contains(world) ?? false;
  }

  private needCutout() {
    if (this.cutout) return this.cutout;
    this.cutout = Node.leaf(this.name, Cutout);
    const { node } = this.cutout;
    if (this.layer) mapLayer(this.layer)?.addChild(node);
    this.join(node);
    node.opacity = this.alpha;
    this.refresh();
    return this.cutout;
  }

  private refresh() {
    if (this.cutout) this.cutout.node.active = this.isUsed && !this.isHidden;
  }
}
