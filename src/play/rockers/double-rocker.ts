import { Config } from '../../defs/config';
import { HOOK_STATE } from '../../defs/enums';
import { releasePlayer } from '../../defs/may-act';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { getMoveDirNumberByAngle } from '../../world/map/directions';
import { player } from '../player';
import { e_Rocker_type, MIN_STEERING_DISTANCE, Rocker, type RockerType, rockerArea, setRockerImage } from './rocker';

const { WALK, RUN } = e_Rocker_type;
const RUN_PAD_POSITION = [-75, 45] as const;
const WALK_PAD_POSITION = [45, -25] as const;

const doubleLayout = layout({
  name: 'DoubleRocker',
  ...rockerArea,
  hidden: true,
  children: [
    { name: 'walkClickArea', at: [60, -45], size: [160, 125], bind: 'walkClickArea' },
    {
      name: 'img_run_bg',
      at: RUN_PAD_POSITION,
      image: 'Rocker/double_rocke_run_bj.png',
      hidden: true,
      bind: 'img_run_bg',
    },
    {
      name: 'img_walk_bg',
      at: WALK_PAD_POSITION,
      image: 'Rocker/double_rocke_walk_bj.png',
      hidden: true,
      bind: 'img_walk_bg',
    },
    { name: 'img_run_qiu', at: RUN_PAD_POSITION, image: 'Rocker/double_rocker_run.png', bind: 'img_run_qiu' },
    { name: 'img_walk_qiu', at: WALK_PAD_POSITION, image: 'Rocker/double_rocker_walk.png', bind: 'img_walk_qiu' },
    { name: 'img_run_dir', image: 'Rocker/double_rocker_hu_run_0.png', hidden: true, bind: 'img_run_dir' },
    { name: 'img_walk_dir', image: 'Rocker/double_rocker_hu_walk_0.png', hidden: true, bind: 'img_walk_dir' },
    { name: 'moveShowAnim', image: 'Rocker/double_rockerman_run_1.png', hidden: true, bind: 'moveShowAnim' },
  ],
});

interface Pad {
  type: RockerType;
  name: 'run' | 'walk';
  bg: Node;
  ball: Node;
  arrow: Node;
  initialPosition: readonly [x: number, y: number];
}

/** Two pads: one walks, the other runs. */
export class DoubleRocker extends Rocker {
  declare readonly walkClickArea: Node;
  declare readonly img_run_bg: Node;
  declare readonly img_run_qiu: Node;
  declare readonly img_run_dir: Node;
  declare readonly img_walk_bg: Node;
  declare readonly img_walk_qiu: Node;
  declare readonly img_walk_dir: Node;
  declare readonly moveShowAnim: Node;
  /** The pad that is held. */
  private heldPad: Pad | null = null;
  private dir = -1;

  protected override onLoad() {
    super.onLoad();
    // Raised when this joystick replaces the single one. The backgrounds stay hidden until a pad is touched, because
    // nothing sets `rockerposview`.
    this.listen('UPDATEROCKER', () => {
      for (const bg of [this.img_run_bg, this.img_walk_bg]) bg.active = Config.rockerposview;
    });
  }

  /** Shows the pad whose area was touched under the thumb, and ends automatic hunting. */
  protected onTouchStart(event: TouchEvent<Node>) {
    if (this.heldPad) return;
    const name = this.walkClickArea.contains(event) ? 'walk' : 'run';
    const pad: Pad = {
      name,
      type: name === 'walk' ? WALK : RUN,
      bg: this[`img_${name}_bg`],
      ball: this[`img_${name}_qiu`],
      arrow: this[`img_${name}_dir`],
      initialPosition: name === 'walk' ? WALK_PAD_POSITION : RUN_PAD_POSITION,
    };
    this.heldPad = pad;
    if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', HOOK_STATE.OFF);
    this.startDrag(event);
    pad.bg.active = true;
    for (const part of [pad.bg, pad.ball, pad.arrow]) part.setPosition(this.touchStart.x, this.touchStart.y);
  }

  /** Steers in the direction in which the thumb has moved. */
  protected onTouchMove(event: TouchEvent<Node>) {
    const { heldPad: pad } = this;
    if (!pad) return;
    // Until the thumb is lifted, automatic hunting does nothing.
    Config.rockerfirst = true;
    const { distance, angle } = this.moveBall(pad.ball, event, pad.bg.width / 2);
    if (distance > MIN_STEERING_DISTANCE) {
      this.dir = getMoveDirNumberByAngle(angle);
      Config.rocker_move_dir = this.dir;
      pad.arrow.active = true;
      setRockerImage(pad.arrow, `double_rocker_hu_${pad.name}_${this.dir}`);
    }
    this.steer();
  }

  protected override update() {
    this.steer();
  }

  /** Asks for the next step, as long as a pad is held. */
  private steer() {
    const { heldPad: pad, dir } = this;
    if (!pad) return;
    player.endOverdueCharge();
    const { g_furious_collision_ing: isCharging, moveing: isWalking, g_boCobWeb: isCaughtInWeb } = Config;
    if (isCharging && isWalking) return;
    // Unlike the single joystick, a pad frees a player whom a charge still holds.
    releasePlayer('charge');
    if (dir >= 0) this.requestStep(dir, isCaughtInWeb ? WALK : pad.type);
  }

  /** Shows picture `frame` of the little figure that walks or runs on the held pad. */
  protected showStride(frame: number) {
    const { heldPad: pad, moveShowAnim } = this;
    if (!pad) return;
    if (!moveShowAnim.active) moveShowAnim.setPosition(pad.bg.x + 2, pad.bg.y);
    moveShowAnim.active = true;
    setRockerImage(moveShowAnim, `double_rockerman_${pad.name}_${frame}`);
  }

  /** Called on a new map. The thumb has to move before the player does again. */
  onMapChanged() {
    this.dir = -1;
  }

  /** Called when the thumb has been lifted. Puts the pad back in its place. */
  override leaverocker() {
    const { heldPad: pad } = this;
    this.heldPad = null;
    this.dir = -1;
    this.moveShowAnim.active = false;
    if (pad) {
      pad.arrow.active = false;
      for (const part of [pad.bg, pad.ball]) part.setPosition(...pad.initialPosition);
    }
    this.img_run_bg.active = false;
    this.img_walk_bg.active = false;
    super.leaverocker();
  }
}

export const doubleRocker = prefab('prefab/DoubleRocker', doubleLayout, DoubleRocker);
