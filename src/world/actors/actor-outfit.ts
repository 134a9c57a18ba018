import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { Node } from '../../engine/node';
import { NPC_RACE } from '../looks/monster-models';
import { type ActorFields, PLAYER_ACTION, STAND, WALK } from './actor-fields';
import type { ActorLabels } from './actor-labels';
import type { ActorParts } from './actor-parts';
import { showBodyEffect } from './body-effect';
import { dressMonster, dressPlayer, isStill } from './dress';
import { FrameStrip } from './frame-strip';
import { sheetRequests } from './sheet-requests';

const { PLAYER } = OBJECT_Type;

/** What an outfit needs to know of its actor. */
interface Wearer extends ActorFields {
  readonly node: Node;
  readonly parts: ActorParts;
  readonly labels: ActorLabels | null;
  readonly isMe: boolean;
  readonly rides: boolean;
  readonly humLook: THumFeature | null;
  readonly monLook: TMonFeature | null;
  useDefaultRes: boolean;
}

/** The frames that an actor's look has for its current action. */
export class ActorOutfit {
  private isPreload = false;
  /** The plainest clothes, until the own ones are there. */
  private standIn: FrameStrip | null = null;
  /** The second picture of some NPCs. */
  private subStrip: FrameStrip | null = null;
  /** Action row that the frames of a monster made by the server were built for. */
  private row = 0;

  constructor(private readonly actor: Wearer) {}

  /** The next actor brings his own look. */
  begin() {
    this.standIn = null;
    this.subStrip = null;
    this.row = 0;
  }

  /** Another action row is another action, even in the same state. */
  get isOutdated() {
    return this.row !== this.actor.diyMonState;
  }

  /** Builds the frames of all layers anew. */
  wear(dir: number) {
    const { type, humLook, monLook } = this.actor;
    if (type === PLAYER) {
      if (humLook) this.wearPlayer(humLook, dir);
    } else if (monLook) this.wearMonster(monLook, dir);
  }

  /** Shows the current frame of every layer. */
  draw() {
    const { actor, subStrip } = this;
    const { parts, monLook: look } = actor;
    const standIn = actor.useDefaultRes && actor.type === PLAYER ? this.standIn : null;
    const keeps = look !== null && isStill(look);
    if (parts.draw(actor.cur_frame_index, actor.cur_dir, standIn, keeps)) actor.useDefaultRes = false;
    if (!subStrip) return;
    parts.showSecond(subStrip.at(actor.sub_index));
    actor.sub_index = (actor.sub_index + 1) % subStrip.frames.length;
  }

  private wearPlayer(look: THumFeature, dir: number) {
    const { actor } = this;
    const { parts, cur_state: state, isMe } = actor;
    const dress = dressPlayer(look, state, dir, isMe);
    if (dress.body) actor.ftime = dress.body.ftime;
    if (actor.reverseani) dress.body?.frames.reverse();
    for (const frames of parts.dress(dress)) sheetRequests.loadallatlas(frames, isMe);
    if (actor.useDefaultRes) {
      const plain = dressPlayer({ ...look, wDress: 0, btHorseType: 0 }, state, dir, isMe).body;
      const folder = Config.openDefaultRes ? Config.defaultResPath : Config.defaultPath;
      this.standIn = plain ? new FrameStrip(plain, null, folder) : null;
    }
    if (!actor.rides && !this.isPreload) {
      this.isPreload = true;
      if (isMe) this.preloadSteps(look);
    }
    showBodyEffect(actor.node, dress.hasBodyEffect);
    actor.labels?.updateTitle();
  }

  /** So that the first steps in any direction find their pictures. */
  private preloadSteps(look: THumFeature) {
    for (const state of [WALK, PLAYER_ACTION.RUN])
      for (let dir = 0; dir < 8; dir++) {
        const { body } = dressPlayer(look, state, dir, true);
        if (body) sheetRequests.loadallatlas(body, true);
      }
  }

  private wearMonster(look: TMonFeature, dir: number) {
    const { actor } = this;
    if (isStill(look)) {
      actor.cur_state = STAND;
      actor.cur_dir = 0;
    }
    if (actor.cur_state === STAND) actor.diyMonState = 0;
    this.row = actor.diyMonState;
    const frames = dressMonster(look, {
      type: actor.type,
      state: actor.cur_state,
      dir: actor.cur_dir ?? dir,
      series: actor.data?.series ?? 0,
      row: actor.diyMonState,
    });
    if (!frames || frames.frames.length === 0) return;
    if (actor.reverseani) frames.frames.reverse();
    actor.ftime = frames.ftime;
    const glows = look.wRaceImg === NPC_RACE && look.wAppr >= 83 && look.wAppr <= 87;
    actor.parts.sp.wear(new FrameStrip(frames, glows || null));
    sheetRequests.loadallatlas(frames, false);
    this.subStrip = null;
    const { sub_file: file, sub_frames = [] } = frames;
    if (!file || sub_frames.length === 0) return;
    const second = { file, frames: sub_frames, ftime: frames.ftime };
    sheetRequests.loadallatlas(second, false);
    // Looks of their own range show no second picture.
    if (look.wRaceImg === NPC_RACE && look.wAppr < 10000) this.subStrip = new FrameStrip(second, true);
  }
}
