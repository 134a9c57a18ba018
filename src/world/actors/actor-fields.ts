import type { TAbility } from '../../defs/records/ability';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { Message } from '../../net/message';
import type { Cell } from '../map/directions';
import type { ActorRecord } from './actor-record';

// Values of `cur_state`. From 3 on, players and monsters have different ones.
export const STATE_STAND = 1;
export const STATE_WALK = 2;
/** A player's war-mode stand after an attack or a spell. */
export const STATE_GUARD = 6;
export const PLAYER_STATE = {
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
export const MONSTER_STATE = {
  ATTACK: 3,
  CRITICAL: 4,
  STRUCK: 5,
  DIE: 6,
  /** Comes out of the ground, sinks into it, or lies there. */
  GROUND: 7,
  /** A step of two cells. */
  LEAP: 9,
} as const;

/** The frame to which an action is reduced; "none" hides the actor. */
export type KeptFrame = 'first' | 'last' | 'none';

/** Events raised with the actor when the frames of an action have ended. They decide what follows. */
export const END_EVENT = {
  /** A player takes his war-mode stand. */
  GUARD: 'play_over_test',
  GUARD_AFTER_MINING: 'play_by_mining',
  STAND: 'play_by_stand',
  /** The death animation of some monsters is played. */
  DEATH_EFFECT: 'play_by_die_effects',
} as const;
export type EndEvent = (typeof END_EVENT)[keyof typeof END_EVENT];

/** Fields of an actor that are reset when the node is reused. */
export const createActorFields = () => ({
  /** Record of the actor: the fields of all messages so far, the latest value of each. */
  data: null as ActorRecord | null,
  /** An `OBJECT_Type`, 0 before the first record. */
  type: 0,
  /** The actor's look. `playerLook` and `monsterLook` give it its type. */
  skin_feature: null as THumFeature | TMonFeature | null,
  /** Abilities. Those of other actors are only health, magic points and level. */
  m_Abil: {} as Partial<TAbility>,
  level: null as number | null,
  /** Id of the player who owns this monster, 0 for none. */
  OwnerID: 0,

  // ---- action
  /** Current action: `STATE_STAND`, `STATE_WALK`, `STATE_GUARD`, or a value of `PLAYER_STATE` or `MONSTER_STATE`. */
  cur_state: 0,
  /** The action before the current one. */
  lastState: 0,
  /** Direction in which the actor faces, a `DIR_Type`; null before its first action. */
  cur_dir: null as number | null,
  /** Index of the frame that the next tick draws in every layer. */
  cur_frame_index: 0,
  /** The only frame that the current action shows. Undefined if it shows all. */
  keptFrame: undefined as KeptFrame | undefined,
  /** The action repeats until another one starts. */
  is_loop: false,
  /** Event to raise when the frames of the action have ended. */
  call_str: '' as EndEvent | '',
  /** Milliseconds per frame from the frame table. */
  ftime: 0,
  /** The actor is dead. */
  is_die: false,
  /** Comes out of the ground, or sinks into it. */
  is_born: false,
  /** Status bits while the server freezes the actor, else 0. */
  ddl_state: 0,
  /** The frames run backwards: the monster sinks into the ground. */
  reverseani: false,
  /** No step is under way, so that the own actor may attack or cast a spell. */
  action_over: true,
  /** Fast mode: more than ten messages are queued, so every heartbeat advances the frames. */
  super_time: false,
  /** Time at which the current frame was drawn. */
  play_time: 0,
  /** Action row of a custom monster, 0 for standing. */
  diyMonState: 0,
  /** Index of the next frame of the second body sprite. */
  sub_index: 0,
  /** The actor is invisible to others and drawn translucent. */
  invisable: false,
  /** Only for castle gates: `dsOpen`, `dsClose` or `dsBroken`. */
  gateState: undefined as number | undefined,

  // ---- movement
  /** Cell on which the actor stands, or from which its current step leads. */
  grid: { x: 0, y: 0 } as Cell,
  /** Cell to which the current step leads. */
  target_pos: { x: 0, y: 0 } as Cell,
  /** A step is under way. */
  is_moveing: false,
  /** The current step is a push-back: it moves against the facing direction, at double speed. */
  is_backstep: false,
  /** The current step is a charge. */
  is_springback: false,
  /** Number of ticks for which the actor has glided along its current step. */
  trans_count: 0,
  play_count: 0, // never read
  /** Speed of attacks and of spells, and of attacks by worn items in place of `Config.rolespeed`. Never set. */
  attsp: 0,
  skillsp: 0,
  realSpeed: undefined as number | undefined,
  movesd: 0, // never read

  /** Queued server messages, oldest first. */
  msg_list: [] as Message[],

  // ---- used by other modules
  /** The player has locked this actor as his target. */
  is_halo: false,
  /** 1 red, 2 green, 0 none. */
  havePoison: 0,
  /** The own actor is paralysed. */
  paralysis_state: false,
  /** A magic shield protects the actor; the health bar then shows its magic points. */
  boMagicShield: false,
  /**
   * 32 triples of value, seconds left and kind. `buff_time` is the time of their arrival; `isNewBuff` is true until the
   * buff panel has shown them.
   */
  buff_list: [] as [value: number, seconds: number, kind: number][],
  buff_time: 0,
  isNewBuff: false,
  /** Skill that the actor casts. The message about the spell's hit does not name it. */
  currMagicId: 0,
  /** `btZhaoMuCount` of the player's look, with 1 in place of 0. */
  boisZmuCount: 1, // never read
  /** The monster's next spell is shown with its second effect. */
  is_call: false,
  /** The player's guild, as his name contains it. */
  guildName: '',
  /** Only for the own actor: the name of his guild, "/" and his rank in it. */
  grildname: '',
  /** Tapped cell, to which the player walks after the current step or attack. */
  lastMoveTarget: null as Cell | null,
  /** Click area of an NPC: x, y, width, height. */
  npcClickAreaData: [] as number[],
});
export type ActorFields = ReturnType<typeof createActorFields>;
