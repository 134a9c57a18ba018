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
import { ensureTarget, lockNextActor } from './auto-lock';

const ANIMATION_PATH = 'Animation/skill/';
const MAX_TAP_PIXELS = 10;
const PICK_RANGE_CELLS = 9;

/** The kinds of actors that a swipe can lock as the target, each with its animation. */
const swipeTargets = {
  monster: { kind: OBJECT_Type.MONSTER, name: 'mon_atteffect', start: 24, end: 31, position: { x: -10.4, y: -12.3 } },
  player: { kind: OBJECT_Type.PLAYER, name: 'player_atteffect', start: 16, end: 23, position: { x: 15.1, y: 10.4 } },
};

/** A tap strikes; a swipe to the lower left picks the next monster as the target, any other the next player. */
export class AttackButton extends Component {
  /** Both a tap and a swipe on the attack button count when the finger is lifted. A swipe chooses the next target. */
  protected override onLoad() {
    for (const animation of Object.values(swipeTargets))
      Animationmodule.preload({ path: ANIMATION_PATH, ...animation });
    this.onPointer(this.node, 'touch-end', (event) => this.onRelease(event));
    this.onPointer(this.node, 'touch-cancel', (event) => this.onRelease(event));
  }

  /** Strikes after a tap, and picks a target after a swipe. */
  private onRelease(event: TouchEvent<Node>) {
    if (!ObjectRole.own) return;
    const isTap = distanceMoved(event) < dragThreshold(event, MAX_TAP_PIXELS);
    if (isTap) return this.attack();
    const { x, y } = this.node.toLocal(event);
    this.lockSwipeTarget(isLowerLeft(x, y) ? swipeTargets.monster : swipeTargets.player);
  }

  /** Strikes the locked target. If there is none, locks one first. */
  private attack() {
    ensureTarget(Config.g_GameConfigWEB?.funActivity?.atkRange ?? 0);
    // The game screen carries out this order. It only reads the `id`.
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'actor_att', type: 1, target: this.node });
  }

  /** After a swipe on the attack button, locks the next monster or player as the target. */
  private lockSwipeTarget({ kind, name, ...animation }: (typeof swipeTargets)[keyof typeof swipeTargets]) {
    if (!lockNextActor(PICK_RANGE_CELLS, kind)) onShowTip('当前没有目标');
    const ani = Animationmodule.playframe({
      root: this.node,
      path: ANIMATION_PATH,
      time: 50,
      loop: false,
      ...animation,
    });
    if (!ani) return;
    ani.name = name;
    ani.node.scale = 0.53;
  }
}

/** Whether a swipe ended to the lower left of the attack button's middle. It then locks a monster, not a player. */
function isLowerLeft(x: number, y: number) {
  const halfTurns = Math.atan2(y, x) / Math.PI;
  const positiveHalfTurns = halfTurns < 0 ? halfTurns + 2 : halfTurns;
  // From 135 to 315 degrees.
  return positiveHalfTurns >= 0.75 && positiveHalfTurns <= 1.75;
}

const STRIKE_INTERVAL_SECONDS = 0.1;
/** If the button is held for longer, the player strikes again and again. */
const REPEAT_DELAY_SECONDS = 0.5;

/** As long as it is held, the player strikes where he stands. */
export class StormButton extends Component {
  /** Strikes at once, and again and again while the button is held. */
  protected override onLoad() {
    this.onPointer(this.node, 'touch-start', () => {
      this.strike();
      this.schedule(this.strike, STRIKE_INTERVAL_SECONDS, Infinity, REPEAT_DELAY_SECONDS);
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
