import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { distanceMoved, dragThreshold } from '../../engine/controls/drag-threshold';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { Objectcontrol } from '../../play/player-control';
import { Animationmodule } from '../../res/animation/animation-module';
import { onShowTip } from '../../ui/alert';
import { ObjectRole } from '../../world/actors/object-role';
import { lockAny, lockNext } from './auto-lock';

const FILMS = 'Animation/skill/';
const TAP = 10;
const PICK_RANGE = 9;

/** The kinds of actors that a swipe can lock as the target, each with its animation. */
const picks = {
  monster: { kind: OBJECT_Type.MONSTER, name: 'mon_atteffect', start: 24, end: 31, position: { x: -10.4, y: -12.3 } },
  player: { kind: OBJECT_Type.PLAYER, name: 'player_atteffect', start: 16, end: 23, position: { x: 15.1, y: 10.4 } },
};

/** A tap strikes; a swipe to the lower left picks the next monster as the target, any other the next player. */
export class AttackButton extends Component {
  protected override onLoad() {
    for (const film of Object.values(picks)) Animationmodule.prepare({ path: FILMS, ...film });
    this.onPointer(this.node, 'touch-end', (event) => this.release(event));
    this.onPointer(this.node, 'touch-cancel', (event) => this.release(event));
  }

  private release(event: TouchEvent<Node>) {
    if (!ObjectRole.own) return;
    const isTap = distanceMoved(event) < dragThreshold(event, TAP);
    if (isTap) return this.attack();
    const { x, y } = this.node.toLocal(event);
    this.pick(isLowerLeft(x, y) ? picks.monster : picks.player);
  }

  private attack() {
    lockAny(Config.g_GameConfigWEB?.funActivity?.atkRange ?? 0);
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'actor_att', type: 1, target: this.node });
  }

  private pick({ kind, name, ...film }: (typeof picks)[keyof typeof picks]) {
    if (!lockNext(PICK_RANGE, kind)) onShowTip('当前没有目标');
    const ani = Animationmodule.playframe({ root: this.node, path: FILMS, time: 50, loop: false, ...film });
    if (!ani) return;
    ani.name = name;
    ani.node.scale = 0.53;
  }
}

/** Whether a point is in the lower left half of the button. */
function isLowerLeft(x: number, y: number) {
  const halfTurns = Math.atan2(y, x) / Math.PI;
  const positiveHalfTurns = halfTurns < 0 ? halfTurns + 2 : halfTurns;
  return positiveHalfTurns >= 0.75 && positiveHalfTurns <= 1.75;
}

const STRIKE_SECONDS = 0.1;
/** A button that is held for so long strikes again and again. */
const HOLD_SECONDS = 0.5;

/** As long as it is held, the player strikes where he stands. */
export class StormButton extends Component {
  protected override onLoad() {
    this.onPointer(this.node, 'touch-start', () => {
      this.strike();
      this.schedule(this.strike, STRIKE_SECONDS, Infinity, HOLD_SECONDS);
    });
    this.onPointer(this.node, 'touch-end', () => this.unschedule(this.strike));
    this.onPointer(this.node, 'touch-cancel', () => this.unschedule(this.strike));
  }

  protected override onDisable() {
    this.unschedule(this.strike);
  }

  private readonly strike = () => {
    Objectcontrol.storm();
  };
}
