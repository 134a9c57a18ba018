import { Config } from '../../defs/config';
import { DIR_Type, OBJECT_Type } from '../../defs/enums';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { Node } from '../../engine/tree/node';
import { NPC_RACE } from '../looks/monster-models';
import { type ActorFields, PLAYER_STATE, STATE_STAND, STATE_WALK } from './actor-fields';
import { buildMonsterFrames, buildPlayerFrames, isStaticNpc } from './actor-frames';
import type { ActorLabels } from './actor-labels';
import type { ActorParts } from './actor-parts';
import { showBodyEffect } from './body-effect';
import { type FrameStrip, getFrameStrip } from './frame-strip';
import { sheetRequests } from './sheet-requests';

const { PLAYER } = OBJECT_Type;
/** Direction in which a figure faces the viewer. */
const FRONT_DIR = DIR_Type.DOWN;
/** Height of a person's head above the cell. */
const PERSON_HEAD_PIXELS = 42;
/** Differences in height up to this one, such as a hat, do not move the labels. */
const IGNORED_DIFFERENCE_PIXELS = 5;
/** NPCs with these appearances are drawn with additive blending. */
const FIRST_GLOWING_NPC = 83;
const LAST_GLOWING_NPC = 87;
/** Custom NPC looks from this appearance on have no second sprite. */
const FIRST_NPC_WITH_ONE_SPRITE = 10_000;

/** Part of the actor that the outfit reads. */
interface Wearer extends ActorFields {
  readonly node: Node;
  readonly parts: ActorParts;
  readonly labels: ActorLabels | null;
  readonly isMe: boolean;
  readonly rides: boolean;
  readonly playerLook: THumFeature | null;
  readonly monsterLook: TMonFeature | null;
  useDefaultRes: boolean;
}

/** Builds and draws the frames of an actor's look for its current action. */
export class ActorOutfit {
  /** The sheets for the first steps have been requested. */
  private isPreload = false;
  /** Default clothes, drawn until the sheets of the actual clothes are loaded. */
  private defaultStrip: FrameStrip | null = null;
  /** Frames of the second body sprite, which some NPCs have. */
  private secondBodyStrip: FrameStrip | null = null;
  /** Pixels by which the head is higher than that of a person on foot; 0 until it was measured. */
  extraHeight = 0;
  /** Standing frames of a monster, an NPC or a rider, facing the viewer. */
  private frontStrip: FrameStrip | null = null;
  /** `measureHeight` has not read the height from `frontStrip` yet. */
  private needsMeasuring = false;
  /** Look for which `frontStrip` was built. */
  private measuredLook: Wearer['skin_feature'] = null;
  /** Action row for which the frames of a custom monster were built. */
  private builtActionRow = 0;

  constructor(private readonly actor: Wearer) {}

  /** Resets the outfit for the next actor on the node. */
  reset() {
    this.defaultStrip = null;
    this.secondBodyStrip = null;
    this.builtActionRow = 0;
    this.extraHeight = 0;
    this.frontStrip = null;
    this.measuredLook = null;
  }

  /** The action row has changed since the frames were built, so the same state needs new frames. */
  get isOutdated() {
    return this.builtActionRow !== this.actor.diyMonState;
  }

  /** Builds the frames of body, clothes and weapon for the actor's current action. */
  buildFrames(dir: number) {
    const { type, playerLook, monsterLook } = this.actor;
    if (type === PLAYER) {
      if (playerLook) this.buildPlayer(playerLook, dir);
    } else if (monsterLook) this.buildMonster(monsterLook, dir);
    this.updateFrontStrip();
  }

  /** Chooses the frame for measuring the height: one per look, so that labels do not move with every action. */
  private updateFrontStrip() {
    const { type, isMe, skin_feature, playerLook, monsterLook } = this.actor;
    if (skin_feature === this.measuredLook) return;
    this.measuredLook = skin_feature;
    // Players on foot all count as equally tall, so of the players only riders are measured.
    const isRider = playerLook !== null && playerLook.btHorseType > 0;
    const riderBody = isRider ? buildPlayerFrames(playerLook, STATE_STAND, FRONT_DIR, isMe).body : undefined;
    const body = monsterLook
      ? buildMonsterFrames(monsterLook, { type, state: STATE_STAND, dir: FRONT_DIR, series: 0, actionRow: 0 })
      : riderBody;
    if (playerLook && !riderBody) this.extraHeight = 0;
    if (body) sheetRequests.loadallatlas(body, { isOwn: isMe });
    this.frontStrip = body ? getFrameStrip(body) : null;
    this.needsMeasuring = true;
  }

  /** Measures how much taller than a person the figure is, once its picture is loaded. Its labels are raised by that. */
  measureHeight() {
    if (!this.needsMeasuring) return;
    const frontFrame = this.frontStrip?.frameAt(0);
    if (!frontFrame) return;
    this.needsMeasuring = false;
    const heightDifference = Math.round(frontFrame.y + frontFrame.frame.height / 2) - PERSON_HEAD_PIXELS;
    this.extraHeight = Math.abs(heightDifference) > IGNORED_DIFFERENCE_PIXELS ? heightDifference : 0;
  }

  /** Sheet and frame name of the figure, standing and facing the viewer. */
  get portrait() {
    return this.frontStrip?.sheetLocation(0) ?? null;
  }

  /** Shows the current frame of every layer. */
  draw() {
    const { actor, secondBodyStrip } = this;
    const { parts } = actor;
    // Players wear default clothes until the sheets of their own are loaded.
    const fallbackStrip = actor.useDefaultRes && actor.type === PLAYER ? this.defaultStrip : null;
    const isBodyLoaded = parts.draw(actor.cur_frame_index, actor.cur_dir, fallbackStrip);
    if (isBodyLoaded) actor.useDefaultRes = false;
    if (!secondBodyStrip) return;
    parts.showSecondBody(secondBodyStrip.frameAt(actor.sub_index));
    actor.sub_index = (actor.sub_index + 1) % secondBodyStrip.frames.length;
  }

  /** Builds the frames of a player's body, clothes and weapon, and requests the sheets that contain them. */
  private buildPlayer(look: THumFeature, dir: number) {
    const { actor } = this;
    const { parts, cur_state: state, isMe } = actor;
    const playerFrames = buildPlayerFrames(look, state, dir, isMe);
    const { body, hasBodyEffect } = playerFrames;
    if (body) actor.ftime = body.ftime;
    if (actor.reverseani) body?.frames.reverse();
    for (const frames of parts.setFrames(playerFrames)) sheetRequests.loadallatlas(frames, { isOwn: isMe });
    // Drawn until the sheets of his clothes are loaded.
    if (actor.useDefaultRes) {
      const defaultBody = buildPlayerFrames({ ...look, wDress: 0, btHorseType: 0 }, state, dir, isMe).body;
      const folder = Config.openDefaultRes ? Config.defaultResPath : Config.defaultPath;
      this.defaultStrip = defaultBody ? getFrameStrip(defaultBody, 'byPack', folder) : null;
    }
    // Once for each node, as soon as the player is on foot.
    if (!actor.rides && !this.isPreload) {
      this.isPreload = true;
      if (isMe) this.preloadStepSheets(look);
    }
    showBodyEffect(actor.node, hasBodyEffect);
    actor.labels?.updateTitle();
  }

  /** Requests the own actor's walk and run sheets of all directions, so that the first steps find them loaded. */
  private preloadStepSheets(look: THumFeature) {
    const isOwn = true;
    for (const state of [STATE_WALK, PLAYER_STATE.RUN])
      for (let dir = 0; dir < 8; dir++) {
        const { body } = buildPlayerFrames(look, state, dir, isOwn);
        if (body) sheetRequests.loadallatlas(body, { isOwn });
      }
  }

  /** Builds the frames of a monster or an NPC. Some NPCs have a second sprite, which glows. */
  private buildMonster(look: TMonFeature, dir: number) {
    const { actor } = this;
    if (isStaticNpc(look)) {
      actor.cur_state = STATE_STAND;
      actor.cur_dir = 0;
    }
    // Custom monsters take their frames from this row of their action table; row 0 is for standing.
    if (actor.cur_state === STATE_STAND) actor.diyMonState = 0;
    this.builtActionRow = actor.diyMonState;
    const body = buildMonsterFrames(look, {
      type: actor.type,
      state: actor.cur_state,
      dir: actor.cur_dir ?? dir,
      // For a wall, this is its damage.
      series: actor.data?.series ?? 0,
      actionRow: actor.diyMonState,
    });
    if (!body || body.frames.length === 0) return;
    // The monster is sinking into the ground.
    if (actor.reverseani) body.frames.reverse();
    actor.ftime = body.ftime;
    const isNpc = look.wRaceImg === NPC_RACE;
    const isGlowing = isNpc && look.wAppr >= FIRST_GLOWING_NPC && look.wAppr <= LAST_GLOWING_NPC;
    actor.parts.sp.setStrip(getFrameStrip(body, isGlowing ? 'additive' : 'byPack'));
    sheetRequests.loadallatlas(body, { isOwn: false });
    this.secondBodyStrip = null;
    const { sub_file: file, sub_frames = [] } = body;
    if (!file || sub_frames.length === 0) return actor.parts.dobule_sp.clear();
    const secondBody = { file, frames: sub_frames, ftime: body.ftime };
    sheetRequests.loadallatlas(secondBody, { isOwn: false });
    if (isNpc && look.wAppr < FIRST_NPC_WITH_ONE_SPRITE) this.secondBodyStrip = getFrameStrip(secondBody, 'additive');
  }
}
