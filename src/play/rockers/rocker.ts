import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { director } from '../../engine/tree/director';
import type { Node, Point } from '../../engine/tree/node';
import { ObjectRole } from '../../world/actors/object-role';
import { checkParalysisServer } from '../../world/actors/status-colours';
import { getAngleByRadian } from '../../world/map/directions';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { player } from '../player';

/** The area of the left thumb. The joystick appears wherever this area is touched. */
export const rockerArea = { edge: { left: 0, bottom: 96 }, size: [300, 215] } as const;

export const e_Rocker_type = { WALK: 1, RUN: 2 } as const;
export type RockerType = (typeof e_Rocker_type)[keyof typeof e_Rocker_type];

/** A smaller movement of the thumb doesn't steer, because it may tremble. In design units. */
export const MIN_STEERING_DISTANCE = 10;
/** The joystick shows a running figure in six pictures. */
const STRIDE_SECONDS = 0.2;
const STRIDE_COUNT = 6;

/** Shows the picture of a direction or a stride. */
export const setRockerImage = (node: Node, name: string) => {
  node.ensureComponent(Sprite).image = `Rocker/${name}.png`;
};

/** A joystick that appears under the thumb and asks for a step in each frame, as long as it is held. */
export abstract class Rocker extends Component {
  /** The thumb that steers. */
  protected _curTouchID: number | null = null;
  /** Where the thumb came down. */
  protected touchStart: Point = { x: 0, y: 0 };
  /** The last picture of the running figure, 1 to 6; 0 for none. */
  private stride = 0;

  /** The thumb that touches the joystick first steers until it is lifted. Other touches are ignored. */
  protected override onLoad() {
    const isSteering = ({ id }: TouchEvent<Node>) => id === this._curTouchID;
    this.onPointer(this.node, 'touch-start', (event) => {
      if (ObjectRole.own) this.onTouchStart(event);
    });
    this.onPointer(this.node, 'touch-move', (event) => {
      if (isSteering(event)) this.onTouchMove(event);
    });
    const end = (event: TouchEvent<Node>) => {
      if (isSteering(event)) this.leaverocker();
    };
    this.onPointer(this.node, 'touch-end', end);
    this.onPointer(this.node, 'touch-cancel', end);
    // The last finger has slid off the screen.
    this.listen('ONDRAGEND', () => this.endDrag());
  }

  /** Called when the other joystick replaces this one, or when the scene ends. */
  protected override onDisable() {
    this.endDrag();
  }

  private endDrag() {
    if (this._curTouchID !== null) this.leaverocker();
  }

  protected abstract onTouchStart(event: TouchEvent<Node>): void;
  protected abstract onTouchMove(event: TouchEvent<Node>): void;
  /** Called when the player has come to another map. */
  abstract onMapChanged(): void;
  /** Shows one stride of the figure, 1 to 6. */
  protected abstract showStride(frame: number): void;

  /** Called when the thumb has come down. From now on, the joystick counts as held. */
  protected startDrag(event: TouchEvent<Node>) {
    this._curTouchID = event.id;
    this.touchStart = this.node.toLocal(event);
    // The player goes away instead of fighting on.
    Config.attackerID = 0;
    Config.use_move_start = true;
    this.schedule(this.showNextStride, STRIDE_SECONDS);
  }

  /** Called when the thumb has been lifted. From now on, nobody steers the player. */
  leaverocker() {
    this._curTouchID = null;
    this.stride = 0;
    this.unschedule(this.showNextStride);
    Config.rockerfirst = false;
    Config.use_move_start = false;
    Config.g_rocker_moving = false;
    Config.rocker_move_dir = -1;
    EventMgr.raiseEvent('RockerMoveEnd');
  }

  private readonly showNextStride = () => {
    this.stride = (this.stride % STRIDE_COUNT) + 1;
    this.showStride(this.stride);
  };

  /** Moves the ball under the thumb, but not beyond the pad. Returns where the thumb is, relative to the centre. */
  protected moveBall(ball: Node, event: TouchEvent<Node>, radius: number) {
    const { x, y } = this.node.toLocal(event);
    const dx = x - this.touchStart.x;
    const dy = y - this.touchStart.y;
    const distance = Math.hypot(dx, dy);
    const scale = distance > radius ? radius / distance : 1;
    ball.setPosition(this.touchStart.x + dx * scale, this.touchStart.y + dy * scale);
    return { distance, angle: getAngleByRadian(Math.atan2(-dy, dx)) };
  }

  /** Makes the player take a step, unless he is paralysed. */
  protected requestStep(dir: number, rockerType: RockerType) {
    const paralysisType = rockerType === e_Rocker_type.RUN ? PARALYSISACTIVE_Type.RUN : PARALYSISACTIVE_Type.WALK;
    if (ObjectRole.own?.paralysis_state && !checkParalysisServer(paralysisType)) return;
    Config.g_rocker_moving = true;
    player.objectmove({ dir, state: rockerType });
    // This ends a fight or a walk to a goal, but not the step that has just begun.
    Fightmodule.leavefight();
    Movemodule.stopmove();
    Movemodule.end_point = null;
  }
}

export const joysticks = {
  /**
   * Called when the player has come to another map, so that he doesn't walk on by himself. The hidden joystick is left out,
   * because it would reset what the visible one has stored in `Config`.
   */
  release() {
    for (const rocker of director.root.findComponents(Rocker)) if (rocker.node.activeInHierarchy) rocker.onMapChanged();
  },
};
