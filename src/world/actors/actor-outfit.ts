import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { Node } from '../../engine/tree/node';
import { NPC_RACE } from '../looks/monster-models';
import { type ActorFields, PLAYER_ACTION, STAND, WALK } from './actor-fields';
import type { ActorLabels } from './actor-labels';
import type { ActorParts } from './actor-parts';
import { showBodyEffect } from './body-effect';
import { dressMonster, dressPlayer, isStill } from './dress';
import { type FrameStrip, stripOf } from './frame-strip';
import { sheetRequests } from './sheet-requests';

const { PLAYER } = OBJECT_Type;
const FRONT = 4;
/** Height of a person's head above the cell, in pixels. Differences up to the height of a hat are ignored. */
const HEAD = 42;
const HAT = 5;

/** Part of the actor that the outfit reads. */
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

/** Builds and draws the frames of an actor's look for its current action. */
export class ActorOutfit {
  private isPreload = false;
  /** Default clothes, drawn until the sheets of the actual clothes are loaded. */
  private standIn: FrameStrip | null = null;
  /** Frames of the second body sprite, which some NPCs have. */
  private subStrip: FrameStrip | null = null;
  /** Pixels by which the head is higher than that of a person on foot; 0 until it was measured. */
  lift = 0;
  /** Standing frames of a monster, an NPC or a rider, facing the viewer. */
  private front: FrameStrip | null = null;
  /** `measure` has not read the height from `front` yet. */
  private isUnmeasured = false;
  private measuredLook: Wearer['skin_feature'] = null;
  /** Action row for which the frames of a custom monster were built. */
  private row = 0;

  constructor(private readonly actor: Wearer) {}

  /** Resets the outfit for the next actor on the node. */
  begin() {
    this.standIn = null;
    this.subStrip = null;
    this.row = 0;
    this.lift = 0;
    this.front = null;
    this.measuredLook = null;
  }

  /** The action row has changed since the frames were built, so the same state needs new frames. */
  get isOutdated() {
    return this.row !== this.actor.diyMonState;
  }

  /** Builds the frames of all layers. */
  wear(dir: number) {
    const { type, humLook, monLook } = this.actor;
    if (type === PLAYER) {
      if (humLook) this.wearPlayer(humLook, dir);
    } else if (monLook) this.wearMonster(monLook, dir);
    this.chooseFront();
  }

  /** Chooses the frame for measuring the height: one per look, so that labels do not move with every action. */
  private chooseFront() {
    const { type, isMe, skin_feature, humLook, monLook } = this.actor;
    if (skin_feature === this.measuredLook) return;
    this.measuredLook = skin_feature;
    const pose = { type, state: STAND, dir: FRONT, series: 0, row: 0 };
    const riderBody = humLook && humLook.btHorseType > 0 ? dressPlayer(humLook, STAND, FRONT, isMe).body : undefined;
    const body = monLook ? dressMonster(monLook, pose) : riderBody;
    if (humLook && !riderBody) this.lift = 0;
    if (body) sheetRequests.loadallatlas(body, { isOwn: isMe });
    this.front = body ? stripOf(body) : null;
    this.isUnmeasured = true;
  }

  /** Reads the height of the figure once its picture is loaded. */
  measure() {
    if (!this.isUnmeasured) return;
    const pose = this.front?.at(0);
    if (!pose) return;
    this.isUnmeasured = false;
    const above = Math.round(pose.y + pose.frame.height / 2) - HEAD;
    this.lift = Math.abs(above) > HAT ? above : 0;
  }

  /** Sheet and frame name of the figure, standing and facing the viewer. */
  get likeness() {
    return this.front?.placeOf(0) ?? null;
  }

  /** Shows the current frame of every layer. */
  draw() {
    const { actor, subStrip } = this;
    const { parts, monLook: look } = actor;
    const standIn = actor.useDefaultRes && actor.type === PLAYER ? this.standIn : null;
    const keepsPictures = look !== null && isStill(look);
    const isBodyLoaded = parts.draw(actor.cur_frame_index, actor.cur_dir, standIn, keepsPictures);
    if (isBodyLoaded) actor.useDefaultRes = false;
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
    for (const frames of parts.dress(dress)) sheetRequests.loadallatlas(frames, { isOwn: isMe });
    // Drawn until the sheets of his clothes are loaded.
    if (actor.useDefaultRes) {
      const defaultBody = dressPlayer({ ...look, wDress: 0, btHorseType: 0 }, state, dir, isMe).body;
      const folder = Config.openDefaultRes ? Config.defaultResPath : Config.defaultPath;
      this.standIn = defaultBody ? stripOf(defaultBody, 'byPack', folder) : null;
    }
    if (!actor.rides && !this.isPreload) {
      this.isPreload = true;
      if (isMe) this.preloadSteps(look);
    }
    showBodyEffect(actor.node, dress.hasBodyEffect);
    actor.labels?.updateTitle();
  }

  /** Requests the own actor's walk and run sheets of all directions, so that the first steps find them loaded. */
  private preloadSteps(look: THumFeature) {
    const isOwn = true;
    for (const state of [WALK, PLAYER_ACTION.RUN])
      for (let dir = 0; dir < 8; dir++) {
        const { body } = dressPlayer(look, state, dir, isOwn);
        if (body) sheetRequests.loadallatlas(body, { isOwn });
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
    const body = dressMonster(look, {
      type: actor.type,
      state: actor.cur_state,
      dir: actor.cur_dir ?? dir,
      series: actor.data?.series ?? 0,
      row: actor.diyMonState,
    });
    if (!body || body.frames.length === 0) return;
    if (actor.reverseani) body.frames.reverse();
    actor.ftime = body.ftime;
    const glows = look.wRaceImg === NPC_RACE && look.wAppr >= 83 && look.wAppr <= 87;
    actor.parts.sp.wear(stripOf(body, glows ? 'additive' : 'byPack'));
    sheetRequests.loadallatlas(body, { isOwn: false });
    this.subStrip = null;
    const { sub_file: file, sub_frames = [] } = body;
    if (!file || sub_frames.length === 0) return actor.parts.dobule_sp.clear();
    const second = { file, frames: sub_frames, ftime: body.ftime };
    sheetRequests.loadallatlas(second, { isOwn: false });
    // Custom NPC looks from 10000 on have no second sprite.
    if (look.wRaceImg === NPC_RACE && look.wAppr < 10000) this.subStrip = stripOf(second, 'additive');
  }
}
