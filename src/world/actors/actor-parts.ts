import type { Node } from '../../engine/tree/node';
import type { LayerFrames } from '../looks/frames';
import type { KeptFrame } from './actor-fields';
import type { PlayerFrames } from './actor-frames';
import { ActorPart, type Shade } from './actor-part';
import { type Blending, emptyStrip, type FrameStrip, getFrameStrip, type PlacedFrame } from './frame-strip';

/** Directions in which the weapon is drawn behind the body. */
const DIRS_WITH_WEAPON_BEHIND = [0, 5, 6, 7];
const weaponLayer = (dir: number | null) =>
  dir !== null && DIRS_WITH_WEAPON_BEHIND.includes(dir) ? 'weaponDownLayer' : 'weaponUpLayer';

const NO_SHADE: Shade = { tint: 0xffffff, grey: false };

/** Sprites of one actor: body, hair, weapon and the other layers. */
export class ActorParts {
  /** The body. */
  readonly sp = this.createLayerPart('sp', 'roleSpLayer');
  readonly obj_hores = this.createLayerPart('obj_hores', 'horseLayer');
  readonly obj_weapon = this.createLayerPart('obj_weapon', 'weaponUpLayer');
  /** The second body sprite, which only some NPCs have. */
  readonly dobule_sp = this.createChildPart('dobule_sp');
  readonly obj_shield = this.createChildPart('obj_shield');
  /** The effect of the shield. */
  readonly obj_shdeff = this.createChildPart('obj_shdeff');
  readonly obj_hair = this.createChildPart('obj_hair');
  // Sprites with additive blending are neighbours, so that they share a draw call.
  readonly obj_wing = this.createChildPart('obj_wing');
  /** The effect of the weapon. */
  readonly obj_wapeff = this.createChildPart('obj_wapeff');

  /** Sprites under the actor's node, lowest first. */
  private readonly partsUnderActor = [
    this.dobule_sp,
    this.obj_shield,
    this.obj_shdeff,
    this.obj_hair,
    this.obj_wing,
    this.obj_wapeff,
  ];
  private readonly partsInMapLayers = [this.obj_hores, this.obj_weapon, this.sp];
  private readonly allParts = [...this.partsInMapLayers, ...this.partsUnderActor];
  /** Layers besides the body for which the current look has frames. */
  private wornParts: readonly ActorPart[] = [];
  private isHidden = false;
  private currentShade = NO_SHADE;
  private currentOpacity = 255;

  constructor(private readonly actorNode: () => Node) {}

  /** The settings hide this actor. */
  get hidden() {
    return this.isHidden;
  }
  set hidden(hidden: boolean) {
    if (hidden === this.isHidden) return;
    this.isHidden = hidden;
    for (const part of this.allParts) part.hidden = hidden;
  }

  /**
   * Draws frame `index` of every layer and returns true. While the pictures of the body are not loaded, draws only
   * `fallbackStrip`, such as default clothes, and returns false.
   */
  draw(index: number, dir: number | null, fallbackStrip: FrameStrip | null) {
    if (this.obj_weapon.isWorn) this.obj_weapon.moveToLayer(weaponLayer(dir));
    // Past the end the last frame is drawn: the sheet may be loaded only after the action has ended.
    const body = this.sp.strip.frameAt(Math.min(index, this.sp.frames.length - 1));
    if (!body) {
      const fallbackFrame = fallbackStrip?.frameAt(index);
      if (fallbackFrame) this.sp.show(fallbackFrame);
      return false;
    }
    this.sp.show(body);
    for (const part of this.wornParts) {
      const frame = part.strip.frameAt(Math.min(index, part.frames.length - 1));
      if (frame) part.show(frame);
      else part.clear();
    }
    return true;
  }

  /** Gives each layer its frames; returns all frames whose sheets are needed. */
  setFrames(playerFrames: PlayerFrames): LayerFrames[] {
    const layers = [
      [this.sp, playerFrames.body],
      [this.obj_hair, playerFrames.hair],
      [this.obj_weapon, playerFrames.weapon],
      [this.obj_shield, playerFrames.shield],
      [this.obj_hores, playerFrames.horse],
      [this.obj_wing, playerFrames.wing],
      [this.obj_wapeff, playerFrames.weaponEffect],
      [this.obj_shdeff, playerFrames.shieldEffect],
    ] as const;
    this.wornParts = layers.filter(([part, frames]) => frames && part !== this.sp).map(([part]) => part);
    for (const [part, frames] of layers) part.setStrip(frames ? getFrameStrip(frames, this.blendingOf(part)) : null);
    return layers.map(([, frames]) => frames).filter((frames) => frames !== undefined);
  }

  /** Wings and weapon effects glow. For most other parts, the pack of their pictures decides. */
  private blendingOf(part: ActorPart): Blending {
    if (part === this.obj_wing || part === this.obj_wapeff) return 'additive';
    return part === this.obj_hores ? 'normal' : 'byPack';
  }

  /** Removes all frames but one from every layer, so that the actor no longer moves, or all of them, which hides him. */
  reduceToFrame(which: KeptFrame) {
    for (const part of this.allParts) {
      const frame = part.frames.at(which === 'first' ? 0 : -1);
      if (which === 'none') part.removeStrip();
      else if (frame !== undefined) part.setStrip(part.strip.withSingleFrame(frame));
    }
  }

  /** Draws the second body sprite, which glows on top of some NPCs. It has a frame counter of its own. */
  showSecondBody(frame: PlacedFrame | null) {
    if (!this.dobule_sp.isWorn) this.dobule_sp.setStrip(emptyStrip);
    if (frame) this.dobule_sp.show(frame);
  }

  /** 0 to 255. The parts under the actor's node follow the node itself. */
  set opacity(opacity: number) {
    if (opacity === this.currentOpacity) return;
    this.currentOpacity = opacity;
    this.actorNode().opacity = opacity;
    for (const part of this.partsInMapLayers) part.opacity = opacity;
  }

  /** Tint of body and hair. */
  get shade(): Shade {
    return this.currentShade;
  }
  set shade(shade: Shade) {
    this.currentShade = shade;
    this.sp.shade = shade;
    this.obj_hair.shade = shade;
  }

  /** Resets all sprites for a new actor and adds them to the map layers. */
  addToMap(dir: number | null) {
    this.hidden = false;
    this.shade = NO_SHADE;
    for (const part of this.allParts) if (part !== this.sp) part.setStrip(null);
    this.wornParts = [];
    this.sp.forcesAdditive = false;
    this.sp.addToMap();
    this.obj_hores.addToMap();
    this.obj_weapon.moveToLayer(weaponLayer(dir));
  }

  /** Clears all sprites and removes them from the map layers. */
  removeFromMap() {
    for (const part of this.allParts) part.removeFromMap();
  }

  destroy() {
    for (const part of this.partsInMapLayers) part.destroy();
  }

  /** Creates a sprite that lies in a layer of the map and follows the actor. */
  private createLayerPart(name: string, layer: 'roleSpLayer' | 'horseLayer' | 'weaponUpLayer') {
    return new ActorPart(name, (node) => node.follow(this.actorNode()), layer);
  }

  /** Creates a sprite under the actor's node, where it keeps its place in the order of `partsUnderActor`. */
  private createChildPart(name: string) {
    const part: ActorPart = new ActorPart(name, (node) => {
      const lowerParts = this.partsUnderActor.slice(0, this.partsUnderActor.indexOf(part));
      const childIndex = lowerParts.filter((other) => other.hasNode).length;
      this.actorNode().addChild(node, childIndex);
    });
    return part;
  }
}
