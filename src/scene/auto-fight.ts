import { Config } from '../defs/config';
import type { GameEvents } from '../engine/event-bus';
import { atMostEvery } from '../engine/time/at-most-every';
import { Component } from '../engine/tree/component';
import { send } from '../net/send';
import { delhalo } from '../play/fight/target-lock';
import { Fightmodule } from '../play/fight-module';
import { Movemodule } from '../play/move-module';
import { Animationmodule } from '../res/animation/animation-module';
import { showSign } from '../ui/sign';
import { ObjectRole } from '../world/actors/object-role';
import { sendSay } from './net/requests';
import { SendGameMainBtnMsg } from './net/script-command';

const PAUSE = 300;
const SIGN = 'autohook';
const PICTURES = { path: 'Animation/autohook/', start: 1, end: 10 };
/** Value of `ONHOOK` when the player himself presses the button. Only then are the server's scripts informed. */
const BY_HAND = '3';
const ON = '1';

/** Switches automatic fighting on and off when the event `ONHOOK` is raised. */
export class AutoFight extends Component {
  private readonly isPauseOver = atMostEvery(PAUSE);

  protected override onLoad() {
    Animationmodule.prepare(PICTURES);
    this.listen('ONHOOK', (state) => this.onhook(state));
  }

  private onhook(state: GameEvents['ONHOOK']) {
    const isDead = Config.roledielock;
    const mayChange = !isDead || Config.autohookstate;
    if (!state || !mayChange || !this.isPauseOver()) return;
    delhalo(Config.lockingID);
    Movemodule.stopmove();
    // A press of the button toggles it. Any other value names the new state.
    Config.autohookstate = state === BY_HAND ? !Config.autohookstate : state === ON;
    if (Config.autohookstate) this.switchOn(state);
    else this.switchOff(state);
  }

  private switchOn(state: GameEvents['ONHOOK']) {
    if (ObjectRole.own?.rides) send(sendSay('@下马'));
    Movemodule.end_point = null;
    if (state === BY_HAND) SendGameMainBtnMsg('openhook');
    showSign(SIGN, PICTURES);
  }

  private switchOff(state: GameEvents['ONHOOK']) {
    Config.chaseing = false;
    Fightmodule.path_list = [];
    if (state === BY_HAND) SendGameMainBtnMsg('stophook');
    Animationmodule.removeAniname(SIGN);
  }
}
