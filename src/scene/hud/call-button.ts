import { Component } from '../../engine/component';
import type { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import { Sprite } from '../../engine/sprite';
import { button, colours, letters, text } from '../../ui/kit/index';
import { companionOrders } from './companion-orders';

const PAUSE = 2;
const TICK = 0.05;

/** Calls the companions, and then rests for two seconds. */
export class CallButton extends Component {
  declare readonly Label: Label;
  declare readonly mask: Node;
  declare readonly maskLabel: Label;
  private ticks = 0;

  protected override onLoad() {
    this.listen('UPDATE_CALL_INFO', () => this.updateCallInfo());
  }

  onClickCallBtn() {
    if (!this.mask.active) companionOrders.call();
  }

  private updateCallInfo() {
    this.ticks = PAUSE / TICK;
    this.mask.active = true;
    this.show();
    this.unschedule(this.countDown);
    this.schedule(this.countDown, TICK);
  }

  private readonly countDown = () => {
    this.ticks -= 1;
    this.mask.active = this.ticks > 0;
    if (this.mask.active) this.show();
    else this.unschedule(this.countDown);
  };

  private show() {
    this.mask.need(Sprite).fillRange = (this.ticks * TICK) / PAUSE;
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
        at: [0, 3],
        size: [50, 50],
        image: {
          image: 'SetSkill/default_sprite_splash.png',
          fixed: true,
          fill: { kind: 'radial', start: 0.25, range: 1 },
        },
        hidden: true,
        bind: 'mask',
        children: [text('maskLabel', 0, 0, { size: letters.word, color: colours.white }, { bind: 'maskLabel' })],
      },
    ],
  }),
  CallButton,
);
