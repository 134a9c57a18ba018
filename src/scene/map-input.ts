import { Config } from '../defs/config';
import { PARALYSISACTIVE_Type } from '../defs/enums';
import { holdPlayer, mayAct, releasePlayer } from '../defs/may-act';
import { input } from '../engine/controls/input';
import type { MouseEvent } from '../engine/controls/pointer-event';
import { createTapDetector, DOUBLE_TAP_MS } from '../engine/controls/tap-detector';
import { EventMgr } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { Component } from '../engine/tree/component';
import { director } from '../engine/tree/director';
import type { Node, Point } from '../engine/tree/node';
import { logFailure } from '../items/messages';
import { send } from '../net/send';
import { preloadHalos } from '../play/fight/target-lock';
import { Fightmodule } from '../play/fight-module';
import { Movemodule } from '../play/move-module';
import { Objectcontrol } from '../play/player-control';
import { judgeMagicMp } from '../play/spell-cost';
import { Animationmodule } from '../res/animation/animation-module';
import { STATE_STAND } from '../world/actors/actor-fields';
import { ObjectRole } from '../world/actors/object-role';
import { checkParalysisServer } from '../world/actors/status-colours';
import { dropItemMgr } from '../world/ground/drop-item-mgr';
import { type Cell, getAngleByRadian, getMoveDirNumberByAngle, getorientation } from '../world/map/directions';
import { grid_x, grid_y } from '../world/map/grid';
import { mapLayer } from '../world/map/map-layers';
import { ChangDir } from '../world/net/requests';
import { findTappedActors } from '../world/registry/click-npc';
import { ObjectManage } from '../world/registry/object-manage';
import { heroGuard } from './net/requests';

/** Distance from the lower right corner up to which the skill pad reaches. The map takes no taps there. */
const SKILL_PAD_PIXELS = 215;
/** The map never scrolls farther than this between a tap and its count, not even under a charging player. */
const MAX_SCROLL_PIXELS = 300;
const MARKER_NAME = 'mousefloor';
const WALK = 1;
const RUN = 2;
/** Time between two presses of the attack button. */
const QUICK_PRESS_MS = 300;
const SLOW_PRESS_MS = 1000;
const LEFT_BUTTON = 0;
const RIGHT_BUTTON = 2;
const SINGLE_TAP = 1;
const DOUBLE_TAP = 2;

/** The cell whose point is nearest; halves count to the right and upward. `+ 0` and `0 -` avoid -0. */
export const cellAt = ({ x, y }: Point): Cell => ({ x: Math.round(x / grid_x) + 0, y: 0 - Math.round(y / grid_y) });

const isOnSkillPad = ({ x, y }: Point) => Math.hypot(x - director.root.width, y) < SKILL_PAD_PIXELS;

const MARKER_PICTURES = { path: 'Animation/mouse_click/', start: 1, end: 9 };

/** Plays the animation that marks a tap on the ground. */
const showMarker = (position: Point) =>
  Animationmodule.playframe({
    root: mapLayer('groundBottomLayer'),
    ...MARKER_PICTURES,
    time: 100,
    loop: false,
    position,
  });

/** What lies under a finger. The player means this, even if the map or an actor has moved on before the tap counts. */
interface MapTouch {
  readonly screen: Point;
  readonly mapPoint: Point;
  /** The actors whom the player means, by the number of his taps. */
  readonly actors: Readonly<Record<typeof SINGLE_TAP | typeof DOUBLE_TAP, ObjectRole[]>>;
}

/** Taps and mouse presses on the map: walks, talks to NPCs, picks targets and strikes. */
export class MapInput extends Component {
  /** The map and what lies around it. */
  ground: readonly Node[] = [];
  private lastClickTime = -Infinity;
  /** Where the mouse is on the screen. */
  private location: Point = { x: 0, y: 0 };
  /** `WALK` or `RUN`, while a mouse button is held. */
  private moveType = 0;

  /** On the desktop, the map reacts to the mouse, elsewhere to taps. */
  protected override start() {
    Animationmodule.preload(MARKER_PICTURES);
    preloadHalos();
    const stopWalking = () => this.onMouseUp();
    this.onPointer(this.node, 'mouse-move', ({ x, y }) => {
      this.location = { x, y };
    });
    for (const node of this.ground) {
      if (Config.g_isOnWindows) {
        this.onPointer(node, 'mouse-down', (event) => this.onMousePC(event));
        // The press may be cancelled in the middle of a walk.
        this.onPointer(node, 'touch-cancel', stopWalking);
      } else this.onPointer(node, 'touch-start', ({ x, y, time }) => this.check_click(this.lookUnder({ x, y }), time));
    }
    this.whenDestroyed(input.on('mouse-up', stopWalking));
    this.whenDestroyed(input.on('blur', stopWalking));
  }

  // ---- taps

  /** Tells single taps from double taps. */
  readonly check_click = createTapDetector(
    (ms, run) => this.after(ms, run),
    (touch: MapTouch) => this.click(touch.screen, this.updateTouch(touch)),
    (touch: MapTouch) => this.doubleClick(touch.screen, this.updateTouch(touch)),
  );

  private lookUnder(screen: Point): MapTouch {
    const mapPoint = this.toMapPoint(screen);
    const actors = { [SINGLE_TAP]: findTappedActors(screen, mapPoint), [DOUBLE_TAP]: findTappedActors(screen) };
    return { screen, mapPoint, actors };
  }

  /** After a teleport or on a new map, a tap means what lies there now: the player doesn't want to go back. */
  private updateTouch(touch: MapTouch): MapTouch {
    const { screen, mapPoint } = touch;
    const { x, y } = this.ground[0]?.toWorld(mapPoint) ?? screen;
    const hasJumped = Math.hypot(x - screen.x, y - screen.y) > MAX_SCROLL_PIXELS;
    return hasJumped ? this.lookUnder(screen) : touch;
  }

  /** A tap on the map casts a skill that waits for its place, picks the actor under it, or lets the player walk there. */
  click(screen: Point, { mapPoint, actors } = this.lookUnder(screen)) {
    Config.autopickstate = false;
    const { is_has_item: isItemTapped } = dropItemMgr;
    dropItemMgr.is_has_item = false;
    if (isOnSkillPad(screen)) return;
    if (this.castOrGuardAt(mapPoint)) return;
    const hasHitActor = ObjectManage.clickNPC(SINGLE_TAP, screen, mapPoint, actors[SINGLE_TAP]) !== false;
    if (hasHitActor) return;
    EventMgr.raiseEvent('close_target_menu');
    const { own } = ObjectRole;
    const paralysedMayMove =
      checkParalysisServer(PARALYSISACTIVE_Type.WALK) && checkParalysisServer(PARALYSISACTIVE_Type.RUN);
    const isStuck = own?.paralysis_state && !paralysedMayMove;
    if (!mayAct('tap') || isStuck) return;
    Animationmodule.removeAniname(MARKER_NAME);
    const marker = showMarker(mapPoint);
    if (marker) marker.name = MARKER_NAME;
    this.walkToTap(cellAt(mapPoint), isItemTapped);
  }

  /** Casts the skill that waits for a tap on the map, or lets the hero guard the place. False if neither was waiting. */
  private castOrGuardAt(point: Point) {
    const cell = cellAt(point);
    const { own } = ObjectRole;
    if (Config.activate_ok && own) {
      this.castAt(cell, own);
      return true;
    }
    if (!Config.g_myHero || !Config.g_HeroGuardOn) return false;
    send(heroGuard(cell));
    Config.g_HeroGuardOn = false;
    showMarker(point);
    return true;
  }

  /** Casts the skill that waits for a tap on the map (`activate_ok`) at the tapped cell. */
  private castAt(cell: Cell, own: ObjectRole) {
    const magic = Config.activate_ok;
    if (!magic) return;
    if (!judgeMagicMp(magic, own)) {
      logFailure('魔法不足');
      return;
    }
    const { btEffect, wMagicId } = magic.Def;
    Objectcontrol.useskill(btEffect, wMagicId, cell, magic.Level);
  }

  /** Walks to a tapped cell or item. A player who is caught in a web only takes a single step. */
  private walkToTap(cell: Cell, isItemTapped: boolean) {
    const { own } = ObjectRole;
    const target = isItemTapped ? dropItemMgr.pos : cell;
    const { banCkilcMove: ignoresTapsOnGround } = Config.GlobalCfglist;
    if (!isItemTapped && ignoresTapsOnGround) return;
    if (Config.g_boCobWeb) {
      const dir = own && getorientation(own.grid, cell);
      Config.g_Move_Type = WALK;
      if (typeof dir === 'number') Objectcontrol.objectmove({ dir, state: WALK });
    } else {
      if (own) own.lastMoveTarget = target;
      Objectcontrol.objectmove(null, target);
    }
  }

  doubleClick(screen: Point, { actors } = this.lookUnder(screen)) {
    dropItemMgr.is_has_item = false;
    if (Config.activate_ok || isOnSkillPad(screen)) return;
    ObjectManage.clickNPC(DOUBLE_TAP, screen, undefined, actors[DOUBLE_TAP]);
  }

  // ---- attack button

  /** Strikes. After two quick presses, the joystick only aims the blows for a moment, and the player doesn't walk. */
  onActorAtt() {
    Fightmodule.leavefight();
    Movemodule.stopmove();
    Objectcontrol.fight();
    const now = clock.now();
    const sinceLastPress = now - Config.attack_lock_time;
    const isFirstPress = Config.attack_lock_time === 0;
    // A press that is neither quick nor slow changes nothing.
    if (isFirstPress) Config.attack_lock_time = now;
    else if (sinceLastPress < QUICK_PRESS_MS) {
      Config.attack_lock_time = now;
      holdPlayer('attackButton');
    } else if (sinceLastPress > SLOW_PRESS_MS) {
      Config.attack_lock_time = now;
      releasePlayer('attackButton');
    }
  }

  // ---- mouse of the desktop

  /** A mouse button was pressed on the map: the left one acts like a tap or walks, the right one runs. */
  onMousePC({ x, y, button }: MouseEvent<Node>) {
    this.location = { x, y };
    if (button === RIGHT_BUTTON) this.moveType = RUN;
    if (button === LEFT_BUTTON) {
      if (input.isOnShift) return this.attackInPlace();
      const point = this.toMapPoint(this.location);
      if (this.castOrGuardAt(point)) return;
      const hasHitActor = ObjectManage.clickNPC(SINGLE_TAP, this.location, point) !== false;
      if (hasHitActor) {
        if (input.pressedAt - this.lastClickTime < DOUBLE_TAP_MS) this.doubleClick(this.location);
        this.lastClickTime = input.pressedAt;
        return;
      }
      this.moveType = WALK;
    }
    this.schedule(this.onMouseControl);
    EventMgr.raiseEvent('close_target_menu');
  }

  /** Turns the player toward the mouse and strikes, without a step. */
  private attackInPlace() {
    Movemodule.stopmove();
    const { own } = ObjectRole;
    const dir = this.getMousePointDir();
    // Turning would make a dead player stand up.
    if (own && own.cur_dir !== dir && mayAct('strike')) {
      own.changestate(STATE_STAND, dir, { loop: true });
      send(ChangDir(own.grid, dir));
      own.cur_dir = dir;
    }
    Objectcontrol.storm();
  }

  /** As long as the button is held, the player goes where the mouse is. */
  private readonly onMouseControl = () => {
    Objectcontrol.objectmove({ dir: this.getMousePointDir(), state: this.moveType });
    Fightmodule.leavefight();
    Movemodule.stopmove();
    Movemodule.end_point = null;
  };

  onMouseUp() {
    this.unschedule(this.onMouseControl);
  }

  /** The direction from the own actor, who stands in the middle of the screen, to the mouse. */
  getMousePointDir() {
    const { width, height } = director.root;
    const { x, y } = this.location;
    return getMoveDirNumberByAngle(getAngleByRadian(Math.atan2(height / 2 - y, x - width / 2)));
  }

  private toMapPoint(screen: Point): Point {
    return this.ground[0]?.toLocal(screen) ?? screen;
  }
}
