import {
  BitmapText,
  Container,
  Graphics,
  Mesh,
  MeshGeometry,
  NineSliceSprite,
  Sprite,
  Text,
  Texture,
  TilingSprite,
} from 'pixi.js';
import { UI_FONT } from '../../src/engine/text/font';
import { layOutGlyphs } from '../../src/engine/text/glyph-layout';
import { BarTag, type Tag, TextTag } from '../../src/engine/text/tag';
import { tagLayers } from '../../src/engine/text/tag-layer';
import { parseColor } from '../../src/engine/text/text-format';

/** Draws the text of a tag as a mesh of its own. */
function createTextMesh({ text, color }: TextTag) {
  const letters = layOutGlyphs(text, { size: 14, outline: 1 });
  const sheet = letters[0]?.glyph.atlas;
  const quads = letters.map(({ glyph, x, y }) => [x, y, x + glyph.width, y + glyph.height] as const);
  const corners = quads.flatMap(([left, top, right, bottom]) => [left, top, right, top, right, bottom, left, bottom]);
  const geometry = new MeshGeometry({
    positions: new Float32Array(corners),
    uvs: new Float32Array(corners.length),
    indices: new Uint32Array(quads.flatMap((_quad, index) => [0, 1, 2, 0, 2, 3].map((corner) => 4 * index + corner))),
  });
  geometry.batchMode = 'batch';
  return new Mesh({ geometry, texture: sheet?.texture ?? Texture.EMPTY, roundPixels: true, tint: parseColor(color) });
}

type Leaf = Sprite | Mesh | NineSliceSprite | TilingSprite | Text | Graphics;

const isLeaf = (view: Container): view is Leaf =>
  [Sprite, Mesh, NineSliceSprite, TilingSprite, Text, Graphics].some((Type) => view instanceof Type);

/** A plain copy of one picture, with the same texture. */
function copyLeaf(view: Leaf): Container {
  const { tint, blendMode } = view;
  if (view instanceof Text)
    return new Text({ text: view.text, style: view.style, anchor: view.anchor, tint, blendMode });
  if (view instanceof Mesh && view.geometry instanceof MeshGeometry)
    return new Mesh({ geometry: view.geometry, texture: view.texture, roundPixels: view.roundPixels, tint, blendMode });
  if (view instanceof NineSliceSprite) {
    const { texture, width, height, leftWidth, topHeight, rightWidth, bottomHeight } = view;
    return new NineSliceSprite({
      texture,
      width,
      height,
      leftWidth,
      topHeight,
      rightWidth,
      bottomHeight,
      tint,
      blendMode,
    });
  }
  if (view instanceof TilingSprite)
    return new TilingSprite({ texture: view.texture, width: view.width, height: view.height });
  if (view instanceof Graphics) return new Graphics(view.context);
  return new Sprite({ texture: (view as Sprite).texture, anchor: (view as Sprite).anchor, tint, blendMode });
}

interface CopiedView {
  real: Leaf;
  bare: Container;
}

/**
 * A copy of the client's screen, made with the drawing library alone, to compare the times of both. Each layer has one
 * container, with all pictures directly in it. `collectChanges` finds what the client has changed; that search isn't
 * measured.
 */
export class BareScene {
  readonly root = new Container();
  private readonly pairs = new Map<Leaf, CopiedView>();
  private readonly tags = new Map<Tag, Container[]>();
  private readonly newcomers = { sprites: new Container(), labels: new Container() };
  private readonly labels: BitmapText[] = [];
  /** For each layer or masked part of the client's scene, the container of its copies. */
  private readonly containers = new Map<Container, Container>();
  private readonly layers: ReadonlySet<Container>;

  constructor(
    private readonly real: Container,
    layers: readonly Container[],
  ) {
    this.layers = new Set(layers);
    this.visitLeaves(real, this.root, (view, into) => this.addCopy(view, into));
    for (const add of this.collectNewTags()) add();
    this.root.addChild(this.newcomers.sprites, this.newcomers.labels);
  }

  /** Calls `onLeaf` for each visible picture, with the container that its copy belongs in. */
  private visitLeaves(view: Container, into: Container, onLeaf: (view: Leaf, into: Container) => void) {
    if (!view.visible) return;
    const { mask } = view;
    const isMasked = mask instanceof Graphics;
    let target = into;
    if (this.layers.has(view) || isMasked) {
      target = this.containers.get(view) ?? into.addChild(new Container());
      if (isMasked && !this.containers.has(view)) {
        const shape = target.addChild(new Graphics(mask.context));
        shape.setFromMatrix(mask.worldTransform);
        target.mask = shape;
      }
      this.containers.set(view, target);
    }
    // `addTag` copies the tags of such a layer.
    const isTagLayer = view instanceof Mesh && !(view.geometry instanceof MeshGeometry);
    if (isLeaf(view) && !isTagLayer && view.renderable && view !== view.parent?.mask) onLeaf(view, target);
    for (const child of view.children) this.visitLeaves(child, target, onLeaf);
  }

  private addCopy(view: Leaf, into: Container) {
    const bare = into.addChild(copyLeaf(view));
    bare.setFromMatrix(view.worldTransform);
    bare.alpha = view.getGlobalAlpha(true);
    this.pairs.set(view, { real: view, bare });
  }

  /** The steps that copy the client's new tags into this scene. */
  private collectNewTags(): (() => void)[] {
    return [...tagLayers].flatMap((layer) =>
      ([...layer.tags] as Tag[])
        .filter((tag) => !this.tags.has(tag))
        .map((tag) => () => this.addTag(tag, this.containers.get(layer.node.view) ?? this.root)),
    );
  }

  /** The client draws all tags of a layer in one mesh. Here each text and each bar is a picture of its own. */
  private addTag(tag: Tag, into: Container) {
    if (!tag.visible || (tag instanceof TextTag && !tag.text)) return;
    const parts: Container[] = [];
    if (tag instanceof TextTag) parts.push(createTextMesh(tag));
    if (tag instanceof BarTag) {
      for (const share of tag.progressValues)
        if (share > 0) parts.push(new Sprite({ texture: Texture.WHITE, width: 34, height: 4 }));
    }
    for (const bare of parts) into.addChild(bare);
    this.tags.set(tag, parts);
  }

  /** Adds a sprite with a label. */
  addNewcomer(texture: Texture, x: number, y: number, text: string) {
    this.newcomers.sprites.addChild(new Sprite({ texture, x, y }));
    const style = { fontFamily: UI_FONT, fontSize: 14, fill: 0xffffff };
    this.labels.push(this.newcomers.labels.addChild(new BitmapText({ text, style, x, y })));
  }

  setLabelTexts(texts: readonly string[]) {
    for (const [index, text] of texts.entries()) {
      const label = this.labels[index];
      if (label) label.text = text;
    }
  }

  get pictureCount() {
    return this.pairs.size + this.tags.size;
  }

  /** The steps that make this scene look like the client's screen again. */
  collectChanges(): (() => void)[] {
    const changes: (() => void)[] = [];
    const seen = new Set<Leaf>();
    this.visitLeaves(this.real, this.root, (view, into) => {
      seen.add(view);
      if (!this.pairs.has(view)) changes.push(() => this.addCopy(view, into));
    });
    for (const { real, bare } of this.pairs.values()) {
      if (bare.visible !== seen.has(real)) changes.push(() => (bare.visible = seen.has(real)));
      if (real.destroyed) {
        changes.push(() => bare.destroy());
        this.pairs.delete(real);
      }
      if (!seen.has(real)) continue;
      const { tx, ty } = real.worldTransform;
      if (bare.x !== tx || bare.y !== ty) changes.push(() => bare.position.set(tx, ty));
      if (real instanceof Sprite && bare instanceof Sprite && real.texture !== bare.texture)
        changes.push(() => (bare.texture = real.texture));
      if (real instanceof Mesh && bare instanceof Mesh && real.geometry !== bare.geometry)
        changes.push(() => (bare.geometry = real.geometry));
    }
    changes.push(...this.collectNewTags());
    for (const [tag, parts] of this.tags) {
      const place = tag.leader?.view.worldTransform;
      if (!place) {
        changes.push(() => {
          for (const bare of parts) bare.destroy();
        });
        this.tags.delete(tag);
        continue;
      }
      const [x, y, alpha] = [place.tx + tag.x, place.ty - tag.y, tag.opacity / 255];
      for (const bare of parts) {
        if (bare.x !== x || bare.y !== y) changes.push(() => bare.position.set(x, y));
        if (bare.alpha !== alpha) changes.push(() => (bare.alpha = alpha));
      }
    }
    return changes;
  }
}
