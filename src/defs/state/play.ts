import type { TClientMagic } from '../records/magic';

interface Cell {
  x: number;
  y: number;
}

/** Moves, targets, casts and automatic play of the own character. */
export const playPerLogin = () => ({
  /** Blocks own actions and moves until the map is ready. */
  Actionlock: true, // unread
  rockerlock: true,
  /** The own character is dead. */
  roledielock: false,
  player_stalls: false,
  /** The own teleport is on its way. */
  selfPlayerTransfer: false,

  /** Locked target, 0 for none. */
  lockingID: 0,
  backupLockID: undefined as number | undefined, // unread
  lockingList: [] as number[],
  attackerID: 0,
  chaseing: false,
  /** The next chase step plans its path anew. */
  firstUpdatePath: false,
  /** Cells that the target has moved away. */
  disAfterTargetMoved: 0,
  otherPlayerCatch: false,

  autohookstate: false,
  autopickstate: false,
  g_autohookpoison: 0,
  /** Map item to the time at which its pick-up was asked. */
  g_cannotPick: new Map<number, number>(),
  g_babyList: [] as number[],

  moveing: false,
  g_furious_collision_ing: false,
  g_furious_collision_end: false,
  g_rocker_moving: false,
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
  /** When the fire last burnt in a blow, if only then it begins to rest. */
  cdTimerStart: 0,
  /** Its place on the skill pad, until that blow. */
  doubleFirePosIndex: undefined as number | undefined,
  g_boMagicGood: false,
  /** Effect and id of the spell that is repeated. */
  g_magicId: -1,
  g_magicType: 0,
  /** The area skill that waits for a cell. */
  activate_ok: null as TClientMagic | null,
  activate_skilluse: 0,
  activate_skilltype: 0,
  activate_skillpos: null as Cell | null,

  g_boIsSafeRun: false,
  g_boNoAcrossNpc: false,
  g_boNoAcrossMon: false,
  g_boNoAcrossHuman: false,
  g_loadmap: false, // unread
  /** False between CLEAROBJECTS and the change of map that follows: only that one loads the map. */
  g_customSkillMove: true,
  /** Action row of custom monsters whose frames are built next. */
  g_diyMonState: 0, // unread
});

export const playLasting = () => ({
  g_ridingShow: true, // unread
});
