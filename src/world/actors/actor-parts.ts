import type { Node } from '../../engine/node';
import type { LayerFrames } from '../looks/frames';
import { ActorPart, type Shade } from './actor-part';
import type { Dress } from './dress';
import { type FrameStrip, noFrames, type Pose, stripOf } from './frame-strip';

/** Facing away or to the left: the weapon lies behind the body. */
const WEAPON_BEHIND = [0, 5, 6, 7];
const weaponLayer = (dir: number | null) =>
  dir !== null && WEAPON_BEHIND.includes(dir) ? 'weaponDownLayer' : 'weaponUpLayer';

const WHITE: Shade = { tint: 0xffffff, grey: false };

/** All pictures of one actor. Most of the actors only ever have a body. */
export class ActorParts {
  readonly sp = this.inLayer('sp', 'roleSpLayer');
  readonly obj_hores = this.inLayer('obj_hores', 'horseLayer');
  readonly obj_weapon = this.inLayer('obj_weapon', 'weaponUpLayer');
  readonly dobule_sp = this.underActor('dobule_sp');
  readonly obj_shield = this.underActor('obj_shield');
  readonly obj_shdeff = this.underActor('obj_shdeff');
  readonly obj_hair = this.underActor('obj_hair');
  // What glows lies together, so that it is drawn in one go.
  readonly obj_wing = this.underActor('obj_wing');
  readonly obj_wapeff = this.underActor('obj_wapeff');

  /** In the order in which they lie under the actor's node, below everything else there. */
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
  /** What a person has on besides his body. */
  private worn: readonly ActorPart[] = [];
  private isHidden = false;
  private colours = WHITE;

  constructor(private readonly actorNode: () => Node) {}

  /** The player does not want to see this actor. */
  get hidden() {
    return this.isHidden;
  }
  set hidden(hidden: boolean) {
    if (hidden === this.isHidden) return;
    this.isHidden = hidden;
    for (const part of this.all) part.hidden = hidden;
  }

  /**
   * Shows frame `index` of every layer. `standIn` is a body to show while the own one is on its way; `keeps`: layers
   * without a frame at that place keep their picture.
   */
  draw(index: number, dir: number | null, standIn: FrameStrip | null, keeps: boolean) {
    if (this.obj_weapon.used) this.obj_weapon.moveTo(weaponLayer(dir));
    // Frames of the body that have run out stay: its sheet may have come too late for them.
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
      else if (!keeps) part.clear();
    }
    return true;
  }

  /** Puts on what a person wears; gives all frames that have to be there for it. */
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
    this.worn = layers.flatMap(([part, frames]) => (frames && part !== this.sp ? part : []));
    return layers.flatMap(([part, frames]) => {
      part.wear(frames ? stripOf(frames, this.glowOf(part)) : null);
      return frames ?? [];
    });
  }

  /** Effects always glow and horses never do; for the rest it is a matter of the picture. */
  private glowOf(part: ActorPart) {
    if (part === this.obj_wing || part === this.obj_wapeff) return true;
    return part === this.obj_hores ? false : null;
  }

  /** Leaves only one frame of the action, in all layers. */
  keepFrame(index: 0 | -1) {
    for (const part of this.all) {
      const frame = part.frames.at(index);
      if (frame !== undefined) part.wear(part.strip.only(frame));
    }
  }

  /** The second picture of some NPCs runs on its own. */
  showSecond(pose: Pose | null) {
    if (!this.dobule_sp.used) this.dobule_sp.wear(noFrames);
    if (pose) this.dobule_sp.show(pose);
  }

  /** Status colours show on body and hair. */
  get shade(): Shade {
    return this.colours;
  }
  set shade(shade: Shade) {
    this.colours = shade;
    this.sp.shade = shade;
    this.obj_hair.shade = shade;
  }

  /** For a new actor: into the layers of the map, plain and bare. */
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

  /** `clearAllSprite`, and out of the layers of the map. */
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
