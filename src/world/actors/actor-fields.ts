import type { TAbility } from '../../defs/records/ability';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { Message } from '../../net/message';
import type { Cell } from '../map/directions';
import type { ActorRecord } from './actor-record';

// Values of `cur_state`. From 3 on, players and monsters have different ones.
export const STAND = 1;
export const WALK = 2;
/** A player's war-mode stand after an attack or a spell. */
export const GUARD = 6;
export const PLAYER_ACTION = {
  RUN: 3,
  CHARGE: 4,
  HIT: 7,
  HEAVY_HIT: 8,
  BIG_HIT: 9,
  SPELL: 11,
  SIT: 12,
  STRUCK: 13,
  DIE: 14,
  /** A step of one cell without frames of its own. */
  SLIDE: 15,
} as const;
export const MONSTER_ACTION = {
  ATTACK: 3,
  CRITICAL: 4,
  STRUCK: 5,
  DIE: 6,
  /** Comes out of the ground, sinks into it, or lies there. */
  GROUND: 7,
  /** A step of two cells. */
  LEAP: 9,
} as const;

/** Events raised with the actor when the frames of an action have ended. */
export type EndEvent = 'play_over_test' | 'play_by_stand' | 'play_by_die_effects' | 'play_by_mining';

/** Fields of an actor that are reset when the node is reused. */
export const actorFields = () => ({
  /** Record of the actor: the fields of all messages so far, the latest value of each. */
  data: null as ActorRecord | null,
  /** An `OBJECT_Type`, 0 before the first record. */
  type: 0,
  skin_feature: null as THumFeature | TMonFeature | null,
  m_Abil: {} as Partial<TAbility>,
  level: null as number | null,
  /** Id of the player who owns this monster, 0 for none. */
  OwnerID: 0,

  // ---- action
  cur_state: 0,
  lastState: 0,
  cur_dir: null as number | null,
  /** Index of the frame that the next tick draws in every layer. */
  cur_frame_index: 0,
  /** The only frame that the current action shows. */
  keptFrame: undefined as 'first' | 'last' | undefined,
  is_loop: false,
  call_str: '' as EndEvent | '',
  /** Milliseconds per frame from the frame table. */
  ftime: 0,
  is_die: false,
  /** Comes out of the ground, or sinks into it. */
  is_born: false,
  /** Status bits while the server freezes the actor, else 0. */
  ddl_state: 0,
  reverseani: false,
  action_over: true,
  /** Fast mode: more than ten messages are queued, so every heartbeat advances the frames. */
  super_time: false,
  play_time: 0,
  /** Action row of a custom monster, 0 for standing. */
  diyMonState: 0,
  sub_index: 0,
  invisable: false,
  /** Only for castle gates: `dsOpen`, `dsClose` or `dsBroken`. */
  gateState: undefined as number | undefined,

  // ---- movement
  grid: { x: 0, y: 0 } as Cell,
  target_pos: { x: 0, y: 0 } as Cell,
  is_moveing: false,
  /** The current step is a push-back: it moves against the facing direction. */
  is_backstep: false,
  is_springback: false,
  trans_count: 0,
  play_count: 0,
  /** Speed values from the server; `realSpeed` is undefined until it sends one. */
  attsp: 0,
  skillsp: 0,
  realSpeed: undefined as number | undefined,
  movesd: 0,

  /** Queued server messages, oldest first. */
  msg_list: [] as Message[],

  // ---- used by other modules
  is_halo: false,
  /** 1 red, 2 green. */
  havePoison: 0,
  paralysis_state: false,
  boMagicShield: false,
  /**
   * 32 triples of value, seconds left and kind. `buff_time` is the time of their arrival; `isNewBuff` is true until the
   * buff panel has shown them.
   */
  buff_list: [] as [value: number, seconds: number, kind: number][],
  buff_time: 0,
  isNewBuff: false,
  currMagicId: 0,
  boisZmuCount: 1,
  is_call: false,
  guildName: '',
  /** Only for the own actor: the name of his guild, "/" and his rank in it. */
  grildname: '',
  /** Tapped cell, to which the player walks after the current step or attack. */
  lastMoveTarget: null as Cell | null,
  /** Click area of an NPC: x, y, width, height. */
  npcClickAreaData: [] as number[],
});
export type ActorFields = ReturnType<typeof actorFields>;
