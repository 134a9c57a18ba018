import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { button } from '../../ui/kit/index';

const GLOW = { path: 'Animation/autohook/', start: 12, end: 21 };

/** Switches automatic fighting, and glows while it is on. */
class HookButton extends Component {
  private glows = false;

  protected override onLoad() {
    Animationmodule.prepare(GLOW);
  }

  onAutoFight() {
    EventMgr.raiseEvent('ONHOOK', '3');
  }

  protected override update() {
    const { autohookstate } = Config;
    if (autohookstate === this.glows) return;
    this.glows = autohookstate;
    const name = `autohook_btn${this.node.id}`;
    if (!autohookstate) return Animationmodule.removeAniname(name);
    const ani = Animationmodule.playframe({ root: this.node, ...GLOW, time: 100 });
    if (ani) ani.name = name;
  }
}

export const hookButton = prefab(
  'prefab/hud/HookButton',
  button('btn_autohook', 'GameScene/guaji', 0, 0, { onClick: 'onAutoFight' }),
  HookButton,
);
