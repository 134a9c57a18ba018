import type { TClientMagic } from '../records/magic';

interface Cell {
  x: number;
  y: number;
}

/** Moves, targets, casts and automatic play of the own actor. */
export const playStatePerLogin = () => ({
  /** The player may not act, because the map isn't ready or he has a stall. */
  Actionlock: true, // never read
  /** The map is changing: the player may not act. */
  rockerlock: true,
  /** The own actor is dead. */
  roledielock: false,
  /** The player has a stall open. */
  player_stalls: false,
  /** The own actor has teleported, but the sound of it has not been played yet. */
  selfPlayerTransfer: false,

  /** Id of the target that the player has locked, 0 for none. */
  lockingID: 0,
  backupLockID: undefined as number | undefined, // never read
  /** Ids of the targets that were locked since the last release. */
  lockingList: [] as number[],
  /** Id of the actor that the player attacks, 0 for none. */
  attackerID: 0,
  /** The player runs after the target. */
  chaseing: false,
  /** The next chase step plans its path anew. */
  firstUpdatePath: false,
  /** Distance in cells to a target that has moved away. */
  disAfterTargetMoved: 0,
  /** Another player has moved while the player attacks nobody. */
  otherPlayerCatch: false,

  /** Automatic fighting is on. */
  autohookstate: false,
  /** The player walks to items on the ground and picks them up. */
  autopickstate: false,
  /** How often automatic fighting has poisoned the present target. */
  g_autohookpoison: 0,
  /** Id of an item on the ground to the time at which its pick-up was requested. */
  g_cannotPick: new Map<number, number>(),
  /** Ids of the player's pets. */
  g_babyList: [] as number[],

  /** The player walks along a path. */
  moveing: false,
  /** The player's charge has begun and isn't over. */
  g_furious_collision_ing: false,
  /** A charge has ended, and the next step has not taken notice yet. */
  g_furious_collision_end: false,
  /** A joystick steers the player. */
  g_rocker_moving: false,
  /** The joystick is held. */
  use_move_start: false,
  /** Direction of the joystick, −1 when it is released. */
  rocker_move_dir: -1,
  /** The joystick has been moved since it was touched. */
  rockerfirst: false,
  /** The backgrounds of the two joysticks are shown as soon as these appear; never set. */
  rockerposview: false,
  /** How the player moves by joystick or tap: 1 walk, 2 run. */
  g_Move_Type: 2,
  /** The player is caught in a web: he can only walk. */
  g_boCobWeb: false,
  /** Cell of the NPC to speak to at the end of the walk. */
  g_mapnpc: null as Cell | null,

  /** Press of the attack button from which the time to the next one is measured, in milliseconds. */
  attack_lock_time: 0,
  /** The attack button is pressed in quick succession. */
  attack_lock_state: false,
  /** When the player last struck, in milliseconds. */
  attack_call_time: 0,
  g_atttime: 0, // never read
  /** When the player last cast a spell, in milliseconds. */
  G_SkillTime: 0,
  /** Cooldown of the spell last asked for, in milliseconds. */
  skill_count_cd: 0,
  /** When the fire skill last struck, on servers where its cooldown begins with the blow. */
  cdTimerStart: 0,
  /** Slot of the fire skill on the skill pad, until that blow. */
  doubleFirePosIndex: undefined as number | undefined,
  /** The server has confirmed the last spell. */
  g_boMagicGood: false,
  /** Effect of the spell that is repeated, −1 for none. */
  g_magicId: -1,
  /** Id of the spell that is repeated. */
  g_magicType: 0,
  /** The area skill that waits until the player chooses a cell. */
  activate_ok: null as TClientMagic | null,
  /** Effect of the spell that waits to be cast, 0 for none. */
  activate_skilluse: 0,
  /** Id of the spell that waits to be cast. */
  activate_skilltype: 0,
  /** Cell at which the waiting spell is aimed. */
  activate_skillpos: null as Cell | null,

  /** In safe zones players may run through others. */
  g_boIsSafeRun: false,
  /** Nobody can run through NPCs. */
  g_boNoAcrossNpc: false,
  /** Nobody can run through monsters. */
  g_boNoAcrossMon: false,
  /** Nobody can run through players. */
  g_boNoAcrossHuman: false,
  g_loadmap: false, // never read
  /** False between CLEAROBJECTS and the next CHANGEMAP: only a CHANGEMAP after CLEAROBJECTS loads the map. */
  g_customSkillMove: true,
  /** Action row of custom monsters whose frames are built next. */
  g_diyMonState: 0, // never read
});

export const lastingPlayState = () => ({
  g_ridingShow: true, // never read
});
