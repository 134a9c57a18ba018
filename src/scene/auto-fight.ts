import { Config } from '../defs/config';
import { HOOK_STATE } from '../defs/enums';
import type { GameEvents } from '../engine/event-bus';
import { createThrottle } from '../engine/time/throttle';
import { Component } from '../engine/tree/component';
import { send } from '../net/send';
import { delhalo } from '../play/fight/target-lock';
import { Fightmodule } from '../play/fight-module';
import { Movemodule } from '../play/move-module';
import { Animationmodule } from '../res/animation/animation-module';
import { showActivityIndicator } from '../ui/activity-indicator';
import { ObjectRole } from '../world/actors/object-role';
import { DISMOUNT_COMMAND, sendSay } from './net/requests';
import { SendGameMainBtnMsg } from './net/script-command';

const MIN_SWITCH_INTERVAL_MS = 300;
/** Name and pictures of the sign that is shown during automatic fighting. */
const SIGN_NAME = 'autohook';
const SIGN_PICTURES = { path: 'Animation/autohook/', start: 1, end: 10 };

/** Switches automatic fighting on and off when the event `ONHOOK` is raised. */
export class AutoFight extends Component {
  private readonly maySwitchAgain = createThrottle(MIN_SWITCH_INTERVAL_MS);

  /** "Hook" is automatic fighting. While it is on, an animated sign on the screen says so. */
  protected override onLoad() {
    Animationmodule.preload(SIGN_PICTURES);
    this.listen('ONHOOK', (state) => this.onhook(state));
  }

  /** Switches automatic fighting. A dead player can only switch it off. */
  private onhook(state: GameEvents['ONHOOK']) {
    const isDead = Config.roledielock;
    const mayChange = !isDead || Config.autohookstate;
    if (!state || !mayChange || !this.maySwitchAgain()) return;
    delhalo(Config.lockingID);
    Movemodule.stopmove();
    const isByButton = state === HOOK_STATE.TOGGLE;
    Config.autohookstate = isByButton ? !Config.autohookstate : state === HOOK_STATE.ON;
    if (Config.autohookstate) this.startAutoFight(isByButton);
    else this.stopAutoFight(isByButton);
  }

  /** Starts automatic fighting, on foot. The server is only told if the player has pressed the button for it. */
  private startAutoFight(isByButton: boolean) {
    if (ObjectRole.own?.rides) send(sendSay(DISMOUNT_COMMAND));
    Movemodule.end_point = null;
    if (isByButton) SendGameMainBtnMsg('openhook');
    showActivityIndicator(SIGN_NAME, SIGN_PICTURES);
  }

  /** Ends automatic fighting. The server is only told if the player has pressed the button for it. */
  private stopAutoFight(isByButton: boolean) {
    Config.chaseing = false;
    Fightmodule.path_list = [];
    if (isByButton) SendGameMainBtnMsg('stophook');
    Animationmodule.removeAniname(SIGN_NAME);
  }
}
