import { Config } from '../../defs/config';
import { HEROSUMMON_Type } from '../../defs/enums';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { button, colours, fontSizes, outline, text } from '../../ui/kit/index';
import { companionOrders } from './companion-orders';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** Whether the generals can be called, or sent back. */
    SUMMON_STATE: HEROSUMMON_Type;
  }
}

const PAUSE = 2;
const TICK = 0.05;

/** Calls the companions. After an order to the generals, it has a cooldown of two seconds. */
export class CallButton extends Component {
  declare readonly Label: Label;
  declare readonly mask: Mask;
  declare readonly maskBG: Node;
  declare readonly maskLabel: Label;
  private ticks = 0;

  protected override onLoad() {
    this.listen('UPDATE_CALL_INFO', () => this.updateCallInfo());
    this.listen('SUMMON_STATE', (state) => this.showOrder(state));
    this.showOrder(Config.isSummon);
  }

  private showOrder(state: HEROSUMMON_Type) {
    this.Label.text = state === HEROSUMMON_Type.ONSTAGE ? '召回' : '召唤';
  }

  onClickCallBtn() {
    if (!this.mask.node.active) companionOrders.call();
  }

  private updateCallInfo() {
    this.ticks = PAUSE / TICK;
    this.mask.node.active = true;
    this.showTimeLeft();
    this.unschedule(this.countDown);
    this.schedule(this.countDown, TICK);
  }

  private readonly countDown = () => {
    this.ticks -= 1;
    this.mask.node.active = this.ticks > 0;
    if (this.mask.node.active) this.showTimeLeft();
    else this.unschedule(this.countDown);
  };

  private showTimeLeft() {
    this.maskBG.need(Sprite).fillRange = (this.ticks * TICK) / PAUSE;
    this.maskLabel.text = (this.ticks * TICK).toFixed(1);
  }
}

export const callButton = prefab(
  'prefab/hud/CallButton',
  button('herocall_btn', 'newHero/icon_herocall', 0, 0, {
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
              fixed: true,
              tint: 0x616161,
              fill: { kind: 'radial', start: 0.25, range: 1 },
            },
            bind: 'maskBG',
          },
          text('maskLabel', 0, 0, { size: fontSizes.word, color: colours.white, outline }, { bind: 'maskLabel' }),
        ],
      },
    ],
  }),
  CallButton,
);
