import type { TClientMagic } from '../records/magic';

interface Cell {
  x: number;
  y: number;
}

/** Moves, targets, casts and automatic play of the own actor. */
export const playPerLogin = () => ({
  /** The player may not act, because the map isn't ready or he has a stall. */
  Actionlock: true, // unread
  rockerlock: true,
  /** The own actor is dead. */
  roledielock: false,
  player_stalls: false,
  /** The own actor has teleported, but the sound of it has not been played yet. */
  selfPlayerTransfer: false,

  /** Locked target, 0 for none. */
  lockingID: 0,
  backupLockID: undefined as number | undefined, // unread
  lockingList: [] as number[],
  attackerID: 0,
  chaseing: false,
  /** The next chase step plans its path anew. */
  firstUpdatePath: false,
  /** Distance in cells to a target that has moved away. */
  disAfterTargetMoved: 0,
  otherPlayerCatch: false,

  autohookstate: false,
  autopickstate: false,
  g_autohookpoison: 0,
  /** Id of an item on the ground to the time at which its pick-up was requested. */
  g_cannotPick: new Map<number, number>(),
  g_babyList: [] as number[],

  moveing: false,
  g_furious_collision_ing: false,
  g_furious_collision_end: false,
  g_rocker_moving: false,
  /** The joystick is held. */
  use_move_start: false,
  rocker_move_dir: -1,
  rockerfirst: false,
  rockerposview: false,
  /** 1 walk, 2 run. */
  g_Move_Type: 2,
  g_boCobWeb: false,
  /** Cell of the NPC to speak to at the end of the walk. */
  g_mapnpc: null as Cell | null,

  attack_lock_time: 0,
  attack_lock_state: false,
  attack_call_time: 0,
  g_atttime: 0, // unread
  G_SkillTime: 0,
  skill_count_cd: 0,
  /** When the fire skill last struck, on servers where its cooldown begins with the blow. */
  cdTimerStart: 0,
  /** Slot of the fire skill on the skill pad, until that blow. */
  doubleFirePosIndex: undefined as number | undefined,
  g_boMagicGood: false,
  /** Effect and id of the spell that is repeated. */
  g_magicId: -1,
  g_magicType: 0,
  /** The area skill that waits until the player chooses a cell. */
  activate_ok: null as TClientMagic | null,
  activate_skilluse: 0,
  activate_skilltype: 0,
  activate_skillpos: null as Cell | null,

  g_boIsSafeRun: false,
  g_boNoAcrossNpc: false,
  g_boNoAcrossMon: false,
  g_boNoAcrossHuman: false,
  g_loadmap: false, // unread
  /** False between CLEAROBJECTS and the next CHANGEMAP: only a CHANGEMAP after CLEAROBJECTS loads the map. */
  g_customSkillMove: true,
  /** Action row of custom monsters whose frames are built next. */
  g_diyMonState: 0, // unread
});

export const playLasting = () => ({
  g_ridingShow: true, // unread
});
