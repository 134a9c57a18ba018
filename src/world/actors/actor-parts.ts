import type { Node } from '../../engine/tree/node';
import type { LayerFrames } from '../looks/frames';
import { ActorPart, type Shade } from './actor-part';
import type { Dress } from './dress';
import { type Blending, type FrameStrip, noFrames, type Pose, stripOf } from './frame-strip';

/** Directions in which the weapon is drawn behind the body. */
const WEAPON_BEHIND = [0, 5, 6, 7];
const weaponLayer = (dir: number | null) =>
  dir !== null && WEAPON_BEHIND.includes(dir) ? 'weaponDownLayer' : 'weaponUpLayer';

const WHITE: Shade = { tint: 0xffffff, grey: false };

/** Sprites of one actor: body, hair, weapon and the other layers. */
export class ActorParts {
  readonly sp = this.inLayer('sp', 'roleSpLayer');
  readonly obj_hores = this.inLayer('obj_hores', 'horseLayer');
  readonly obj_weapon = this.inLayer('obj_weapon', 'weaponUpLayer');
  readonly dobule_sp = this.underActor('dobule_sp');
  readonly obj_shield = this.underActor('obj_shield');
  readonly obj_shdeff = this.underActor('obj_shdeff');
  readonly obj_hair = this.underActor('obj_hair');
  // Sprites with additive blending are neighbours, so that they share a draw call.
  readonly obj_wing = this.underActor('obj_wing');
  readonly obj_wapeff = this.underActor('obj_wapeff');

  /** Sprites under the actor's node, lowest first. */
  private readonly under = [
    this.dobule_sp,
    this.obj_shield,
    this.obj_shdeff,
    this.obj_hair,
    this.obj_wing,
    this.obj_wapeff,
  ];
  private readonly outside = [this.obj_hores, this.obj_weapon, this.sp];
  private readonly all = [...this.outside, ...this.under];
  /** Layers besides the body for which the current look has frames. */
  private worn: readonly ActorPart[] = [];
  private isHidden = false;
  private colours = WHITE;
  private alpha = 255;

  constructor(private readonly actorNode: () => Node) {}

  /** The settings hide this actor. */
  get hidden() {
    return this.isHidden;
  }
  set hidden(hidden: boolean) {
    if (hidden === this.isHidden) return;
    this.isHidden = hidden;
    for (const part of this.all) part.hidden = hidden;
  }

  /**
   * Draws frame `index` of every layer and returns true. While the body's sheet is not loaded, draws only `standIn` and
   * returns false. With `keepsPictures`, layers without a frame at that index keep their picture.
   */
  draw(index: number, dir: number | null, standIn: FrameStrip | null, keepsPictures: boolean) {
    if (this.obj_weapon.used) this.obj_weapon.moveTo(weaponLayer(dir));
    // Past the end the last frame is drawn: the sheet may be loaded only after the action has ended.
    const body = this.sp.strip.at(Math.min(index, this.sp.frames.length - 1));
    if (!body) {
      const instead = standIn?.at(index);
      if (instead) this.sp.show(instead);
      return false;
    }
    this.sp.show(body);
    for (const part of this.worn) {
      const pose = part.strip.at(Math.min(index, part.frames.length - 1));
      if (pose) part.show(pose);
      else if (!keepsPictures) part.clear();
    }
    return true;
  }

  /** Gives each layer its frames; returns all frames whose sheets are needed. */
  dress(dress: Dress): LayerFrames[] {
    const layers = [
      [this.sp, dress.body],
      [this.obj_hair, dress.hair],
      [this.obj_weapon, dress.weapon],
      [this.obj_shield, dress.shield],
      [this.obj_hores, dress.horse],
      [this.obj_wing, dress.wing],
      [this.obj_wapeff, dress.weaponEffect],
      [this.obj_shdeff, dress.shieldEffect],
    ] as const;
    this.worn = layers.filter(([part, frames]) => frames && part !== this.sp).map(([part]) => part);
    for (const [part, frames] of layers) part.wear(frames ? stripOf(frames, this.blendingOf(part)) : null);
    return layers.map(([, frames]) => frames).filter((frames) => frames !== undefined);
  }

  private blendingOf(part: ActorPart): Blending {
    if (part === this.obj_wing || part === this.obj_wapeff) return 'additive';
    return part === this.obj_hores ? 'normal' : 'byPack';
  }

  /** Cuts the frames of all layers to one. */
  keepFrame(which: 'first' | 'last') {
    for (const part of this.all) {
      const frame = part.frames.at(which === 'first' ? 0 : -1);
      if (frame !== undefined) part.wear(part.strip.only(frame));
    }
  }

  /** Draws the second body sprite, which has a frame counter of its own. */
  showSecond(pose: Pose | null) {
    if (!this.dobule_sp.used) this.dobule_sp.wear(noFrames);
    if (pose) this.dobule_sp.show(pose);
  }

  /** 0 to 255. The parts under the actor's node follow the node itself. */
  set opacity(opacity: number) {
    if (opacity === this.alpha) return;
    this.alpha = opacity;
    this.actorNode().opacity = opacity;
    for (const part of this.outside) part.opacity = opacity;
  }

  /** Tint of body and hair. */
  get shade(): Shade {
    return this.colours;
  }
  set shade(shade: Shade) {
    this.colours = shade;
    this.sp.shade = shade;
    this.obj_hair.shade = shade;
  }

  /** Resets all sprites for a new actor and adds them to the map layers. */
  enter(dir: number | null) {
    this.hidden = false;
    this.shade = WHITE;
    for (const part of this.all) if (part !== this.sp) part.wear(null);
    this.worn = [];
    this.sp.glows = false;
    this.sp.enter();
    this.obj_hores.enter();
    this.obj_weapon.moveTo(weaponLayer(dir));
  }

  /** Clears all sprites and removes them from the map layers. */
  leave() {
    for (const part of this.all) part.leave();
  }

  destroy() {
    for (const part of this.outside) part.destroy();
  }

  private inLayer(name: string, layer: 'roleSpLayer' | 'horseLayer' | 'weaponUpLayer') {
    return new ActorPart(name, (node) => node.follow(this.actorNode()), layer);
  }

  private underActor(name: string) {
    const part: ActorPart = new ActorPart(name, (node) => {
      const below = this.under.slice(0, this.under.indexOf(part)).filter((other) => other.isMade);
      this.actorNode().addChild(node, below.length);
    });
    return part;
  }
}
