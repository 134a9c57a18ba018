import { Config } from '../../defs/config';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { player } from '../player';
import { e_Rocker_type, Rocker, rockerPlace, STILL, setPicture } from './rocker';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The single joystick was let go. */
    rockertip: true; // unheard
  }
}

const { WALK, RUN } = e_Rocker_type;

/** Upper bounds of the eight directions, in degrees. Their widths differ because a thumb doesn't turn evenly. */
const SECTORS = [20, 55, 120, 150, 210, 250, 300, 330];
const dirOf = (angle: number) => (SECTORS.filter((bound) => angle > bound).length + 2) % 8;

const singleLayout = layout({
  name: 'SingleRocker',
  ...rockerPlace,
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
  private home = { x: 0, y: 0 };

  protected override onLoad() {
    super.onLoad();
    const { x, y } = this.img_qiu;
    this.home = { x, y };
  }

  /** Another thumb takes the joystick over. */
  protected onTouchStart(event: TouchEvent<Node>) {
    this.beginDrag(event);
    const { img_bg, img_dir, img_qiu, anim, centre } = this;
    img_bg.active = true;
    img_dir.active = true;
    for (const part of [img_bg, img_dir, img_qiu, anim]) part.setPosition(centre.x, centre.y);
  }

  protected onTouchMove(event: TouchEvent<Node>) {
    if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '0');
    Config.rockerfirst = true;
    const radius = this.img_bg.width / 2;
    const { distance, angle } = this.pull(this.img_qiu, event, radius);
    Config.g_Move_Type = distance < radius / 2 || Config.g_boCobWeb ? WALK : RUN;
    if (distance < STILL) return;
    this.dir = dirOf(angle);
    Config.rocker_move_dir = this.dir;
    this.move();
  }

  protected override update() {
    this.move();
  }

  private move() {
    player.endLostCharge();
    if (this.dir < 0 || Config.g_furious_collision_ing) return;
    this.askForStep(this.dir, Config.g_Move_Type === WALK ? WALK : RUN);
  }

  protected showFigure(frame: number) {
    this.anim.active = true;
    const runMark = Config.g_Move_Type === RUN ? '1' : '';
    setPicture(this.anim, `rockerman_${runMark}${frame}`);
    if (this.dir >= 0) setPicture(this.img_dir, `rocker_hu_${this.dir}`);
  }

  mapChanged() {
    this.leaverocker();
  }

  override leaverocker() {
    this.dir = -1;
    const { img_bg, img_dir, img_qiu, anim, home } = this;
    for (const part of [img_bg, img_dir, anim]) part.active = false;
    for (const part of [img_bg, img_qiu]) part.setPosition(home.x, home.y);
    super.leaverocker();
    EventMgr.raiseEvent('rockertip', true);
  }
}

export const singleRocker = prefab('prefab/SingleRocker', singleLayout, SingleRocker);
