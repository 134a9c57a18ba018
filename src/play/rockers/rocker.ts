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
export const rockerPlace = { edge: { left: 0, bottom: 96 }, size: [300, 215] } as const;

export const e_Rocker_type = { WALK: 1, RUN: 2 } as const;
export type RockerType = (typeof e_Rocker_type)[keyof typeof e_Rocker_type];

/** In design units. A smaller movement doesn't steer, because the thumb may tremble. */
export const STILL = 10;
const FIGURE_SECONDS = 0.2;
const FIGURE_FRAMES = 6;

/** Shows the picture of a direction or a stride. */
export const setPicture = (node: Node, name: string) => {
  node.need(Sprite).image = `Rocker/${name}.png`;
};

/** A joystick that appears under the thumb and asks for a step in each frame, as long as it is held. */
export abstract class Rocker extends Component {
  /** The thumb that steers. */
  protected _curTouchID: number | null = null;
  /** Where the thumb came down. */
  protected centre: Point = { x: 0, y: 0 };
  private figureFrame = 0;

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
  /** The player stands on another map. */
  abstract mapChanged(): void;
  /** Shows one stride of the figure, 1 to 6. */
  protected abstract showFigure(frame: number): void;

  /** The thumb has come down. */
  protected beginDrag(event: TouchEvent<Node>) {
    this._curTouchID = event.id;
    this.centre = this.node.toLocal(event);
    Config.attackerID = 0;
    Config.use_move_start = true;
    this.schedule(this.stepFigure, FIGURE_SECONDS);
  }

  /** The thumb has been lifted. */
  leaverocker() {
    this._curTouchID = null;
    this.figureFrame = 0;
    this.unschedule(this.stepFigure);
    Config.rockerfirst = false;
    Config.use_move_start = false;
    Config.g_rocker_moving = false;
    Config.rocker_move_dir = -1;
    EventMgr.raiseEvent('RockerMoveEnd');
  }

  private readonly stepFigure = () => {
    this.figureFrame = (this.figureFrame % FIGURE_FRAMES) + 1;
    this.showFigure(this.figureFrame);
  };

  /** Moves the ball under the thumb, but not beyond the pad. Returns where the thumb is, relative to the centre. */
  protected pull(ball: Node, event: TouchEvent<Node>, radius: number) {
    const { x, y } = this.node.toLocal(event);
    const dx = x - this.centre.x;
    const dy = y - this.centre.y;
    const distance = Math.hypot(dx, dy);
    const scale = distance > radius ? radius / distance : 1;
    ball.setPosition(this.centre.x + dx * scale, this.centre.y + dy * scale);
    return { distance, angle: getAngleByRadian(Math.atan2(-dy, dx)) };
  }

  protected askForStep(dir: number, state: RockerType) {
    const type = state === e_Rocker_type.RUN ? PARALYSISACTIVE_Type.RUN : PARALYSISACTIVE_Type.WALK;
    if (ObjectRole.own?.paralysis_state && !checkParalysisServer(type)) return;
    Config.g_rocker_moving = true;
    player.objectmove({ dir, state });
    // This ends a fight or a walk to a goal, but not the step that has just begun.
    Fightmodule.leavefight();
    Movemodule.stopmove();
    Movemodule.end_point = null;
  }
}

export const joysticks = {
  /** Called when the player has come to another map. The hidden joystick is left out: it would end the other's drag. */
  release() {
    for (const rocker of director.root.all(Rocker)) if (rocker.node.activeInHierarchy) rocker.mapChanged();
  },
};
