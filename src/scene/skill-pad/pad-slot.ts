import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { formatData } from '../../res/animation/icons';
import { loadPicture } from '../../res/loading/pictures';
import { colours, picture, text, textOutline } from '../../ui/kit/index';
import { SLOT_SIZE } from './slot-offsets';

/** Side of a skill's icon. */
const ICON_SIZE = 58;
const MASK_SIZE = 57;

/** Lights that run around a slot. */
export const RING_PICTURES = { path: 'Animation/mouse_click/', start: 41, end: 52 };

/** An empty slot in the window where skills are put on the pad. On the pad itself, the alternate set has its own. */
export const SETUP_SLOT_PICTURE = 'SetSkill/att_base.png';
const padSlotPicture = () => (Config.isAlt ? 'SetSkill/alt_btn_mainskill_03.png' : SETUP_SLOT_PICTURE);

export const isSameSkill = (skill: TClientMagic | null, other: TClientMagic | null) =>
  skill !== null && skill.Def.btEffect === other?.Def.btEffect && skill.Def.wMagicId === other.Def.wMagicId;

/** A slot for one skill: shows its icon, its cooldown, and whether it waits for a target area. */
export class PadSlot extends Component {
  declare readonly digit: Label;
  declare readonly over: Node;
  declare readonly armed: Node;
  declare readonly cdMask: Mask;
  declare readonly singleColor: Node;
  declare readonly cdLabel: Label;
  skillInfo: TClientMagic | null = null;
  /** Place on the pad, from 0; null while nothing lies here. */
  idx: number | null = null;

  protected override onLoad() {
    this.onPointer(this.node, 'mouse-enter', () => this.setHighlighted(true));
    this.onPointer(this.node, 'mouse-leave', () => this.setHighlighted(false));
  }

  protected override onDisable() {
    this.setHighlighted(false);
  }

  /** A pulsating frame marks the armed skill: the one that the next tap on the map casts. */
  protected override update() {
    const isArmed = isSameSkill(this.skillInfo, Config.activate_ok);
    if (isArmed !== this.armed.active) this.armed.active = isArmed;
    if (isArmed) this.armed.scale = 1.02 + 0.06 * Math.sin(clock.monotonic() / 130);
  }

  /** Puts a skill into the slot, or empties it. If the icon can't be loaded, the old picture stays. */
  showSkill(skill: TClientMagic | null, slot: number, emptyPicture = padSlotPicture()) {
    this.skillInfo = skill;
    this.idx = skill ? slot : null;
    this.digit.text = `${slot + 1}`;
    if (!skill) {
      this.node.ensureComponent(Sprite).image = emptyPicture;
      this.digit.node.active = true;
      return;
    }
    loadPicture(formatData(skill), (frame) => {
      if (!frame || !this.isValid || this.skillInfo !== skill) return;
      this.node.ensureComponent(Sprite).frame = frame;
      this.digit.node.active = false;
    });
  }

  /** `remainingShare` goes from 1 to 0. At 0, the skill is ready. */
  showCooldown(seconds: number, remainingShare: number) {
    this.cdMask.node.active = remainingShare > 0;
    this.singleColor.ensureComponent(Sprite).fillRange = remainingShare;
    this.cdLabel.text = seconds.toFixed(1);
  }

  /** Plays a ring of lights around the slot. The animation can be removed by its name. */
  addRing(name: string) {
    const ani = Animationmodule.playframe({ root: this.node, ...RING_PICTURES, time: 100 });
    if (!ani) return;
    ani.name = name;
    ani.node.scale = 0.66;
  }

  /** Highlights the slot while the mouse is over it. */
  private setHighlighted(isHighlighted: boolean) {
    this.over.active = isHighlighted;
  }
}

export const padSlot = prefab(
  'prefab/SetSkill/PadSlot',
  {
    name: 'PadSlot',
    size: [SLOT_SIZE, SLOT_SIZE],
    image: SETUP_SLOT_PICTURE,
    alternate: { image: 'SetSkill/alt_btn_mainskill_03.png' },
    children: [
      picture('armed', 'SetSkill/armed', 0, 0, { hidden: true, bind: 'armed' }),
      text('Label', 0, 0, { size: 22, color: colours.muted }, { bind: 'digit' }),
      picture('over', 'SetSkill/over', 0, 0, { hidden: true, bind: 'over' }),
      {
        name: 'cdMask',
        size: [MASK_SIZE, MASK_SIZE],
        scale: SLOT_SIZE / ICON_SIZE,
        mask: { shape: 'ellipse' },
        hidden: true,
        bind: 'cdMask',
        children: [
          {
            name: 'singleColor',
            size: [MASK_SIZE, MASK_SIZE],
            opacity: 180,
            image: {
              image: 'SetSkill/default_sprite_splash.png',
              tint: 0x616161,
              fill: { kind: 'radial', start: 0.25, range: 1 },
            },
            bind: 'singleColor',
          },
          text(
            'cdLabel',
            0,
            0,
            { size: 25, lineHeight: 25, color: colours.white, outline: textOutline },
            { bind: 'cdLabel' },
          ),
        ],
      },
    ],
  },
  PadSlot,
);
