import {
  type Animation,
  Armature,
  BaseFactory,
  BaseObject,
  BlendMode,
  type BuildArmaturePackage,
  DragonBones,
  type IArmatureProxy,
  type IEventDispatcher,
  Slot,
  type SlotData,
  TextureAtlasData,
  TextureData,
} from '@cocos/dragonbones-js';
import { Container, Matrix, Sprite, Texture } from 'pixi.js';
import type { SkeletonAtlas } from './skeleton-atlas';

// Before anything is parsed: skeletons live in the drawing library's world, where y points down.
DragonBones.yDown = true;

// Each pooled class needs a text of its own: the pool goes by it.

class AtlasPart extends TextureData {
  static override toString() {
    return '[class AtlasPart]';
  }
}

class Atlas extends TextureAtlasData {
  source: SkeletonAtlas | null = null;
  static override toString() {
    return '[class Atlas]';
  }
  protected override _onClear() {
    super._onClear();
    this.source = null;
  }
  override createTexture() {
    return BaseObject.borrowObject(AtlasPart);
  }
}

const byte = (part: number) => Math.max(0, Math.min(255, Math.round(part * 255)));
const matrix = new Matrix();

/** One picture of a skeleton, or a smaller skeleton in its place. */
class PictureSlot extends Slot {
  private shown: Container = new Container();

  static override toString() {
    return '[class PictureSlot]';
  }
  protected override _initDisplay() {}
  protected override _disposeDisplay(display: Container, isRelease: boolean) {
    if (!isRelease && !display.destroyed) display.destroy();
  }
  protected override _onUpdateDisplay() {
    this.shown = this._display ?? this._rawDisplay;
  }
  protected override _addDisplay() {
    (this._armature.display as Container).addChild(this.shown);
  }
  protected override _replaceDisplay(former: Container | null) {
    former?.removeFromParent();
    this._addDisplay();
    this._updateZOrder();
  }
  protected override _removeDisplay() {
    this.shown.removeFromParent();
  }
  protected override _updateZOrder() {
    this.shown.zIndex = this._zOrder;
  }
  override _updateVisible() {
    this.shown.visible = this._parent.visible && this._visible;
  }
  protected override _updateBlendMode() {
    this.shown.blendMode = this._blendMode === BlendMode.Add ? 'add' : 'normal';
  }
  protected override _updateColor() {
    const { alphaMultiplier, redMultiplier, greenMultiplier, blueMultiplier } = this._colorTransform;
    this.shown.alpha = alphaMultiplier;
    this.shown.tint = (byte(redMultiplier) << 16) | (byte(greenMultiplier) << 8) | byte(blueMultiplier);
  }
  protected override _updateFrame() {
    const part = this._textureData;
    if (!(this.shown instanceof Sprite)) return;
    const atlas = part?.parent instanceof Atlas ? part.parent.source : null;
    if (this._displayIndex < 0 || !part || !atlas) {
      this.shown.texture = Texture.EMPTY;
      return;
    }
    this.shown.texture = atlas.part(part.name, part.region, part.rotated).texture;
    this._visibleDirty = true;
  }
  protected override _updateMesh() {}
  override _updateGlueMesh() {}
  protected override _identityTransform() {}
  protected override _updateTransform() {
    const { a, b, c, d, tx, ty } = this.globalTransformMatrix;
    const own = this.shown === this._rawDisplay;
    const px = own ? this._pivotX : 0;
    const py = own ? this._pivotY : 0;
    this.shown.setFromMatrix(matrix.set(a, b, c, d, tx - (a * px + c * py), ty - (b * px + d * py)));
  }
}

/** Nobody listens to the events of skeletons. */
const deaf: IEventDispatcher = {
  hasDBEventListener: () => false,
  dispatchDBEvent() {},
  addDBEventListener() {},
  removeDBEventListener() {},
  hasEvent: () => false,
  addEvent() {},
  removeEvent() {},
};

/** The container of all pictures of one skeleton. */
export class SkeletonView extends Container implements IArmatureProxy {
  hasDBEventListener = deaf.hasDBEventListener;
  dispatchDBEvent = deaf.dispatchDBEvent;
  addDBEventListener = deaf.addDBEventListener;
  removeDBEventListener = deaf.removeDBEventListener;
  hasEvent = deaf.hasEvent;
  addEvent = deaf.addEvent;
  removeEvent = deaf.removeEvent;
  private owner: Armature | null = null;

  constructor() {
    super();
    this.sortableChildren = true;
  }
  get armature(): Armature {
    if (!this.owner) throw new Error('the skeleton is gone');
    return this.owner;
  }
  get animation(): Animation {
    return this.armature.animation;
  }
  dbInit(armature: Armature) {
    this.owner = armature;
  }
  dbClear() {
    this.owner = null;
    if (!this.destroyed) this.destroy();
  }
  dbUpdate() {}
  dispose() {
    this.owner?.dispose();
  }
}

/** Builds skeletons out of the drawing library's sprites. */
export class SkeletonFactory extends BaseFactory {
  constructor() {
    super();
    this._dragonBones = new DragonBones(deaf);
  }

  make(armature: string): SkeletonView | null {
    const made = this.buildArmature(armature);
    if (!made) return null;
    made.clock = this._dragonBones.clock;
    return made.display as SkeletonView;
  }

  advance(seconds: number) {
    this._dragonBones.advanceTime(seconds);
  }

  protected override _isSupportMesh() {
    return false;
  }
  protected override _buildTextureAtlasData(data: Atlas | null, source: SkeletonAtlas) {
    if (!data) return BaseObject.borrowObject(Atlas);
    data.source = source;
    return data;
  }
  protected override _buildArmature({ armature }: BuildArmaturePackage) {
    const made = BaseObject.borrowObject(Armature);
    const view = new SkeletonView();
    made.init(armature, view, view, this._dragonBones);
    return made;
  }
  protected override _buildSlot(_from: BuildArmaturePackage, data: SlotData, displays: Slot['_displayDatas']) {
    const slot = BaseObject.borrowObject(PictureSlot);
    const sprite = new Sprite();
    slot.init(data, displays, sprite, sprite);
    return slot;
  }
}
