import { OffsetSprite } from '../../engine/pictures/offset-sprite';
import { Node } from '../../engine/tree/node';
import { type MapLayerName, mapLayer } from '../map/map-layers';
import { emptyStrip, type FrameStrip, type PlacedFrame } from './frame-strip';

/** Colour effect of a sprite. */
export interface Shade {
  tint: number;
  grey: boolean;
}

/**
 * One sprite of an actor, such as body or weapon, under the actor's node or in a layer of the map. Its node is created
 * on first use.
 */
export class ActorPart {
  strip: FrameStrip = emptyStrip;
  /** Forces additive blending for all frames. */
  forcesAdditive = false;
  private placedFrame: PlacedFrame | null = null;
  private sprite: OffsetSprite | null = null;
  private isPartOfLook = true;
  private isHidden = false;
  private currentOpacity = 255;

  /** `attachNode` puts the sprite's new node under that of the actor or, in a layer of the map, makes it follow him. */
  constructor(
    readonly name: string,
    private readonly attachNode: (node: Node) => void,
    private layer: MapLayerName | null = null,
  ) {}

  get node() {
    return this.ensureSprite().node;
  }

  /** Whether the sprite's node has been created. */
  get hasNode() {
    return this.sprite !== null;
  }

  get frames() {
    return this.strip.frames;
  }
  get file() {
    return this.strip.file;
  }
  /** Current frame with its offset. */
  get currentFrame() {
    return this.placedFrame;
  }
  get height() {
    return this.sprite?.frame?.height ?? 0;
  }

  /** Whether the look has this part, even while the settings hide it. */
  get isWorn() {
    return this.isPartOfLook;
  }

  /** Sets the frames of an action. The old picture stays until a new one is drawn; null hides the part. */
  setStrip(strip: FrameStrip | null) {
    this.strip = strip ?? emptyStrip;
    this.isPartOfLook = strip !== null;
    if (!strip) this.clear();
    this.updateVisibility();
  }

  /** Removes the frames and the picture of this part, so that nothing is drawn until the next `setStrip`. */
  removeStrip() {
    this.strip = emptyStrip;
    this.clear();
  }

  set hidden(hidden: boolean) {
    this.isHidden = hidden;
    this.updateVisibility();
  }

  /** Draws a frame of this body part or piece of equipment. */
  show(placedFrame: PlacedFrame) {
    if (placedFrame === this.placedFrame) return;
    this.placedFrame = placedFrame;
    const sprite = this.ensureSprite();
    sprite.setFrame(placedFrame.frame, placedFrame.x, placedFrame.y);
    sprite.additive = this.forcesAdditive || placedFrame.isAdditive;
  }

  /** Shows a placeholder until the first frame is drawn. */
  showPlaceholder(frame: PlacedFrame['frame']) {
    if (!this.placedFrame) this.ensureSprite().setFrame(frame);
  }

  /** Removes the picture, but keeps the frames. */
  clear() {
    this.placedFrame = null;
    this.sprite?.clear();
  }

  set opacity(opacity: number) {
    this.currentOpacity = opacity;
    if (this.sprite) this.sprite.node.opacity = opacity;
  }

  set shade({ tint, grey }: Shade) {
    const isPlain = tint === 0xffffff && !grey;
    if (!this.sprite && isPlain) return;
    this.ensureSprite().setTint(tint, grey);
  }

  /** Puts the sprite into another layer of the map. */
  moveToLayer(layer: MapLayerName) {
    const isDetached = this.sprite !== null && !this.sprite.node.parent;
    if (layer === this.layer && !isDetached) return;
    this.layer = layer;
    if (this.sprite) mapLayer(layer)?.addChild(this.sprite.node);
  }

  /** Adds the node to its map layer again after `removeFromMap`. */
  addToMap() {
    if (this.layer) this.moveToLayer(this.layer);
  }

  /** Clears the sprite and removes it from its map layer. */
  removeFromMap() {
    this.clear();
    if (this.layer) this.sprite?.node.removeFromParent();
  }

  destroy() {
    this.sprite?.node.destroy();
    this.sprite = null;
  }

  contains(worldPoint: { x: number; y: number }) {
    return this.sprite?.contains(worldPoint) ?? false;
  }

  /** The sprite, whose node is created on first use. */
  private ensureSprite() {
    if (this.sprite) return this.sprite;
    this.sprite = Node.createLeaf(this.name, OffsetSprite);
    const { node } = this.sprite;
    if (this.layer) mapLayer(this.layer)?.addChild(node);
    this.attachNode(node);
    node.opacity = this.currentOpacity;
    this.updateVisibility();
    return this.sprite;
  }

  private updateVisibility() {
    if (this.sprite) this.sprite.node.active = this.isPartOfLook && !this.isHidden;
  }
}
