import { Cutout } from '../../engine/cutout';
import { Node } from '../../engine/node';
import { type MapLayerName, mapLayer } from '../map/map-layers';
import { type FrameStrip, noFrames, type Pose } from './frame-strip';

/** Colours a part as a status asks for it. */
export interface Shade {
  tint: number;
  grey: boolean;
}

/**
 * One picture of an actor: its body, its weapon. It hangs under the actor's own node or in a layer of the map; a node
 * is only made for parts that were ever seen.
 */
export class ActorPart {
  strip: FrameStrip = noFrames;
  /** Adds its light to what lies behind, whatever its pictures say. */
  glows = false;
  private pose: Pose | null = null;
  private cutout: Cutout | null = null;
  private isUsed = true;
  private isHidden = false;

  /** `join` puts a new node under the actor or, when it lies in a layer of the map, has it go with him. */
  constructor(
    readonly name: string,
    private readonly join: (node: Node) => void,
    private layer: MapLayerName | null = null,
  ) {}

  /** Made on first use. */
  get node() {
    return this.need().node;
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
  /** The picture that it shows, with its place. */
  get shown() {
    return this.pose;
  }
  get height() {
    return this.cutout?.frame?.height ?? 0;
  }

  /** The actor has this part, whether or not the player wants to see it. */
  get used() {
    return this.isUsed;
  }

  /** Another action or look; the old picture stays until the new one is there. Null takes the part off. */
  wear(strip: FrameStrip | null) {
    this.strip = strip ?? noFrames;
    this.isUsed = strip !== null;
    if (!strip) this.clear();
    this.refresh();
  }

  /** No frames any more, and no picture. */
  bare() {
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
    const cutout = this.need();
    cutout.show(pose.frame, pose.x, pose.y);
    cutout.additive = this.glows || pose.glows;
  }

  /** Stands in until the first real picture. */
  showInstead(frame: Pose['frame']) {
    if (!this.pose) this.need().show(frame);
  }

  clear() {
    this.pose = null;
    this.cutout?.clear();
  }

  set shade({ tint, grey }: Shade) {
    if (!this.cutout && tint === 0xffffff && !grey) return;
    const cutout = this.need();
    cutout.tint = tint;
    cutout.node.grey = grey;
  }

  moveTo(layer: MapLayerName) {
    if (layer === this.layer && (!this.cutout || this.cutout.node.parent)) return;
    this.layer = layer;
    if (this.cutout) mapLayer(layer)?.addChild(this.cutout.node);
  }

  /** Back into its layer, after `leave`. */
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

  private need() {
    if (this.cutout) return this.cutout;
    this.cutout = Node.leaf(this.name, Cutout);
    const { node } = this.cutout;
    if (this.layer) mapLayer(this.layer)?.addChild(node);
    this.join(node);
    this.refresh();
    return this.cutout;
  }

  private refresh() {
    if (this.cutout) this.cutout.node.active = this.isUsed && !this.isHidden;
  }
}
