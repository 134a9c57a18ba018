import { Config } from '../../defs/config';
import { HOOK_STATE } from '../../defs/enums';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { player } from '../player';
import { e_Rocker_type, MIN_STEERING_DISTANCE, Rocker, rockerArea, setRockerImage } from './rocker';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The single joystick was let go. */
    rockertip: true; // unheard
  }
}

const { WALK, RUN } = e_Rocker_type;

/** Upper bounds of the eight directions, in degrees. Their widths differ because a thumb doesn't turn evenly. */
const DIRECTION_BOUNDS = [20, 55, 120, 150, 210, 250, 300, 330];
const directionOfAngle = (angle: number) => (DIRECTION_BOUNDS.filter((bound) => angle > bound).length + 2) % 8;

const singleLayout = layout({
  name: 'SingleRocker',
  ...rockerArea,
  children: [
    { name: 'img_bg', image: 'Rocker/rocke_bj.png', hidden: true, bind: 'img_bg' },
    { name: 'img_qiu', at: [-30, -20], image: 'Rocker/rocke_qiu.png', bind: 'img_qiu' },
    { name: 'img_dir', image: 'Rocker/rocker_hu_0.png', hidden: true, bind: 'img_dir' },
    { name: 'anim', image: 'Rocker/rockerman_1.png', hidden: true, bind: 'anim' },
  ],
});

/** One pad: near its middle the player walks, farther out he runs. */
export class SingleRocker extends Rocker {
  declare readonly img_bg: Node;
  declare readonly img_dir: Node;
  declare readonly img_qiu: Node;
  declare readonly anim: Node;
  private dir = -1;
  private initialPosition = { x: 0, y: 0 };

  /** Remembers where the ball lies while nobody touches it. */
  protected override onLoad() {
    super.onLoad();
    const { x, y } = this.img_qiu;
    this.initialPosition = { x, y };
  }

  /** Shows the joystick under the thumb that has come down. */
  protected onTouchStart(event: TouchEvent<Node>) {
    this.startDrag(event);
    const { img_bg, img_dir, img_qiu, anim, touchStart } = this;
    img_bg.active = true;
    img_dir.active = true;
    for (const part of [img_bg, img_dir, img_qiu, anim]) part.setPosition(touchStart.x, touchStart.y);
  }

  /** Steers in the direction in which the thumb has moved, and ends automatic hunting. */
  protected onTouchMove(event: TouchEvent<Node>) {
    if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', HOOK_STATE.OFF);
    // Until the thumb is lifted, automatic hunting does nothing.
    Config.rockerfirst = true;
    const radius = this.img_bg.width / 2;
    const { distance, angle } = this.moveBall(this.img_qiu, event, radius);
    const isCaughtInWeb = Config.g_boCobWeb;
    Config.g_Move_Type = distance < radius / 2 || isCaughtInWeb ? WALK : RUN;
    if (distance < MIN_STEERING_DISTANCE) return;
    this.dir = directionOfAngle(angle);
    Config.rocker_move_dir = this.dir;
    this.steer();
  }

  protected override update() {
    this.steer();
  }

  /** Asks for the next step, as long as the joystick is held. */
  private steer() {
    player.endOverdueCharge();
    const isCharging = Config.g_furious_collision_ing;
    if (this.dir < 0 || isCharging) return;
    this.requestStep(this.dir, Config.g_Move_Type === WALK ? WALK : RUN);
  }

  /** Shows picture `frame` of the little figure that walks or runs on the joystick, and its direction. */
  protected showStride(frame: number) {
    this.anim.active = true;
    const runPrefix = Config.g_Move_Type === RUN ? '1' : '';
    setRockerImage(this.anim, `rockerman_${runPrefix}${frame}`);
    if (this.dir >= 0) setRockerImage(this.img_dir, `rocker_hu_${this.dir}`);
  }

  onMapChanged() {
    this.leaverocker();
  }

  /** Called when the thumb has been lifted. Puts the joystick back in its place. */
  override leaverocker() {
    this.dir = -1;
    const { img_bg, img_dir, img_qiu, anim, initialPosition } = this;
    for (const part of [img_bg, img_dir, anim]) part.active = false;
    for (const part of [img_bg, img_qiu]) part.setPosition(initialPosition.x, initialPosition.y);
    super.leaverocker();
    EventMgr.raiseEvent('rockertip', true);
  }
}

export const singleRocker = prefab('prefab/SingleRocker', singleLayout, SingleRocker);
