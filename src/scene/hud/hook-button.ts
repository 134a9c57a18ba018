import { Config } from '../../defs/config';
import { HOOK_STATE } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { imageButton } from '../../ui/kit/index';

const GLOW_PICTURES = { path: 'Animation/autohook/', start: 12, end: 21 };

/** Switches automatic fighting, and glows while it is on. */
class HookButton extends Component {
  private isGlowing = false;

  protected override onLoad() {
    Animationmodule.preload(GLOW_PICTURES);
  }

  onAutoFight() {
    EventMgr.raiseEvent('ONHOOK', HOOK_STATE.TOGGLE);
  }

  /** Starts or stops the glow when automatic fighting is switched. */
  protected override update() {
    const { autohookstate } = Config;
    if (autohookstate === this.isGlowing) return;
    this.isGlowing = autohookstate;
    const name = `autohook_btn${this.node.id}`;
    if (!autohookstate) return Animationmodule.removeAniname(name);
    const ani = Animationmodule.playframe({ root: this.node, ...GLOW_PICTURES, time: 100 });
    if (ani) ani.name = name;
  }
}

export const hookButton = prefab(
  'prefab/hud/HookButton',
  imageButton('btn_autohook', 'GameScene/guaji', 0, 0, { onClick: 'onAutoFight' }),
  HookButton,
);
