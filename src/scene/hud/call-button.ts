import { Config } from '../../defs/config';
import { HEROSUMMON_Type } from '../../defs/enums';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, imageButton, text, textOutline } from '../../ui/kit/index';
import { companionOrders } from './companion-orders';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** Whether the generals can be called, or sent back. */
    SUMMON_STATE: HEROSUMMON_Type;
  }
}

const COOLDOWN_SECONDS = 2;
const TICK_SECONDS = 0.05;

/** Calls the companions. After an order to the generals, it has a cooldown of two seconds. */
export class CallButton extends Component {
  declare readonly Label: Label;
  declare readonly mask: Mask;
  declare readonly maskBG: Node;
  declare readonly maskLabel: Label;
  private remainingTicks = 0;

  /** The button calls the hero or the generals. After an order to the generals, it can't be pressed for a moment. */
  protected override onLoad() {
    this.listen('UPDATE_CALL_INFO', () => this.updateCallInfo());
    this.listen('SUMMON_STATE', (state) => this.updateCaption(state));
    this.updateCaption(Config.isSummon);
  }

  /** The button calls the player's generals or, when they are with him, sends them back. */
  private updateCaption(state: HEROSUMMON_Type) {
    this.Label.text = state === HEROSUMMON_Type.ONSTAGE ? '召回' : '召唤';
  }

  onClickCallBtn() {
    if (!this.mask.node.active) companionOrders.callOrDismiss();
  }

  /** Starts the button's cooldown after an order to the generals. */
  private updateCallInfo() {
    this.remainingTicks = COOLDOWN_SECONDS / TICK_SECONDS;
    this.mask.node.active = true;
    this.showRemainingTime();
    this.unschedule(this.countDown);
    this.schedule(this.countDown, TICK_SECONDS);
  }

  private readonly countDown = () => {
    this.remainingTicks -= 1;
    this.mask.node.active = this.remainingTicks > 0;
    if (this.mask.node.active) this.showRemainingTime();
    else this.unschedule(this.countDown);
  };

  /** Shows how long the button for calling the companions can't be pressed yet. */
  private showRemainingTime() {
    this.maskBG.ensureComponent(Sprite).fillRange = (this.remainingTicks * TICK_SECONDS) / COOLDOWN_SECONDS;
    this.maskLabel.text = (this.remainingTicks * TICK_SECONDS).toFixed(1);
  }
}

export const callButton = prefab(
  'prefab/hud/CallButton',
  imageButton('herocall_btn', 'newHero/icon_herocall', 0, 0, {
    size: [54, 54],
    onClick: 'onClickCallBtn',
    children: [
      text('Label', 0, -21, { text: '召唤', color: colours.gold, bold: true }, { bind: 'Label' }),
      {
        name: 'mask',
        at: [0, 1],
        size: [50, 50],
        mask: { shape: 'ellipse' },
        hidden: true,
        bind: 'mask',
        children: [
          {
            name: 'bg',
            size: [50, 50],
            opacity: 180,
            image: {
              image: 'SetSkill/default_sprite_splash.png',
              fixedSize: true,
              tint: 0x616161,
              fill: { kind: 'radial', start: 0.25, range: 1 },
            },
            bind: 'maskBG',
          },
          text(
            'maskLabel',
            0,
            0,
            { size: fontSizes.large, color: colours.white, outline: textOutline },
            { bind: 'maskLabel' },
          ),
        ],
      },
    ],
  }),
  CallButton,
);
