import { Config } from '../defs/config';
import { OBJECT_Type } from '../defs/enums';
import { SM } from '../defs/ids';
import { TMonFeature } from '../defs/records/actor';
import { EventMgr } from '../engine/event-bus';
import { Animationmodule } from '../res/animation-module';
import { playMusicFormat, weaponAttackSound } from '../res/sounds';
import { AStart } from './a-start';
import type { ActorRecord } from './actors/actor-record';
import { ObjectRole } from './actors/object-role';
import { ownPlay } from './actors/own-play';
import { skillEffects } from './actors/skill-effects';
import { setBodyColor } from './actors/status-colours';
import { chargeTrail } from './charge-trail';
import { canUseYeMan, getMovePoint, grid_x, grid_y } from './grid';
import { Mapdata } from './map-data';
import { attackeffect } from './monster-effects';
import { CRY, cry } from './monster-sounds';
import { hasobstacleID } from './obstacles';
import { targetMoveHandle } from './target-moves';
import { applyDoorState, testStep } from './walk-matrix';

const { PLAYER, MONSTER } = OBJECT_Type;
const STAND = 1;
/** Attacks, as players and as all others do them. */
const PLAYER_HIT = 7;
const HIT = 3;
/** Comes out of the ground, sinks into it, or lies there. */
const GROUND = 7;
const HELD = 2;
const SINKING_RACE = 33;
const RISING_RACE = 13;
const GATE_RACE = 99;

/** One action and who does it. */
interface Told {
  actor: ObjectRole;
  record: ActorRecord;
  dir: number;
  /** Look of a monster or an NPC. */
  look: TMonFeature | null;
  number: number | undefined;
}
type Action = (told: Told) => void;

const goal = ({ param: x, tag: y }: ActorRecord) => ({ x, y });

function place({ actor, record }: Told) {
  actor.updatePos(grid_x * record.param, -grid_y * record.tag);
  actor.grid = goal(record);
}

/** Row of the action in the table of monsters that the server made. */
function setRow(actor: ObjectRole, row: number) {
  actor.diyMonState = row;
  Config.g_diyMonState = row;
}

/** The cells of a castle gate follow what the gate does. */
function setGate({ actor: { grid }, look }: Told, state: number) {
  if (look?.wRaceImg === GATE_RACE && look.wAppr === 900) applyDoorState(AStart.cur_matx, grid.x, grid.y, state);
}

const cryOf = ({ actor, look }: Told, what: number) => {
  if (actor.type === MONSTER && look) cry(look.wAppr, what);
};

const groan = ({ humLook }: ObjectRole) =>
  playMusicFormat((humLook?.btGender ?? 1) === 0 ? Config.s_struck_m : Config.s_struck_w);

// ---- steps

/** `cells` is how far a step of this kind leads. */
const step =
  (state: number, cells: number): Action =>
  ({ actor, record, dir, look }) => {
    if (actor.isMe) return;
    // Who comes into view by a step comes from where that step began.
    if (actor.obj_frames.length === 0) {
      actor.grid = getMovePoint(goal(record), (dir + 4) % 8, cells);
      actor.updatePos(grid_x * actor.grid.x, -grid_y * actor.grid.y);
    }
    const { grid } = actor;
    const isFar = Math.abs(grid.x - record.param) > cells || Math.abs(grid.y - record.tag) > cells;
    if (isFar) actor.updateselfpos(true);
    actor.target_pos = goal(record);
    targetMoveHandle(record, actor);
    setRow(actor, 1);
    const leaps = state === 3 && look?.wRaceImg === 113 && look.wAppr === 340;
    actor.changestate(record, leaps ? 9 : state, dir);
  };

const backstep: Action = ({ actor, record, dir }) => {
  actor.target_pos = goal(record);
  actor.is_backstep = true;
  setRow(actor, 1);
  actor.changestate(record, 2, dir);
};

const charge: Action = ({ actor, record, dir }) => {
  const tests = {
    CanMove: (...step: [typeof actor.grid, number, number]) => testStep(AStart.cur_matx, ...step, true).free,
  };
  const inTheWay = hasobstacleID(actor.grid, dir)?.type;
  if (!canUseYeMan(tests, inTheWay, actor.grid, dir, 1)) return;
  if (actor.isMe) ownPlay.stopmove();
  actor.is_springback = true;
  actor.target_pos = goal(record);
  actor.changestate(record, 4, dir);
  chargeTrail.begin(record.record, actor.target_pos);
};

const turn: Action = (told) => {
  const { actor, record, look } = told;
  if (actor.isMe && Mapdata.cur_type === '1') return actor.syndata(record);
  const status = record.state ?? 0;
  if (status & HELD) {
    actor.changestate(record, GROUND, told.dir, false, '', false, 2);
    actor.ddl_state = status;
  } else {
    setRow(actor, 0);
    const dir = look?.wRaceImg === SINKING_RACE ? 0 : told.dir;
    cryOf(told, CRY.stand);
    const isNew = actor.msg_list.length === 0 && actor.obj_frames.length === 0;
    if (isNew || look?.wAppr === 0) {
      if (!actor.isMe) place(told);
      actor.changestate(record, STAND, dir, true);
    }
    if (actor.cur_dir !== dir) actor.changestate(record, STAND, dir, actor.is_loop);
    actor.ddl_state = 0;
    setBodyColor(actor, record.state);
  }
  setGate(told, told.dir < 3 ? Config.dsClose : Config.dsOpen);
};

// ---- blows

const SPECIAL_HITS: readonly number[] = [SM.HIT, SM.HIT_2, SM.HIT_3, SM.HIT_4, SM.HIT_5];

function specialHit({ actor, record, look, number }: Told) {
  const index = SPECIAL_HITS.indexOf(record.ident);
  if (index < 0 || look?.wRaceImg !== 156) return;
  setRow(actor, 5 + index);
  if (number !== undefined) skillEffects.diyMonSpecilHit(actor, index, number);
}

const hit: Action = (told) => {
  const { actor, record, dir, look } = told;
  specialHit(told);
  cryOf(told, CRY.attack);
  place(told);
  actor.target_pos = goal(record);
  if (actor.type === PLAYER) return actor.changestate(null, PLAYER_HIT, dir, false, 'play_over_test');
  if (look?.wRaceImg === SINKING_RACE) actor.changestate(null, 4, 0);
  else actor.changestate(null, HIT, dir);
  if (look) attackeffect(actor, dir, look);
};

const bigHit: Action = ({ actor, dir }) => {
  if (actor.type === PLAYER) actor.changestate(null, 9, dir, false, 'play_over_test');
  else actor.changestate(null, HIT, dir, false, 'play_by_stand');
};

/** A blow that is a skill shows one cell ahead. */
const skillHit =
  (effect: number, magic: number): Action =>
  ({ actor, dir, number }) =>
    skillEffects.playself(effect, magic, actor, getMovePoint(actor.grid, dir, 1), actor.id, number);

/** Effects that are different ones for each job. */
const BY_JOB = new Map<number, readonly (number | undefined)[]>([
  [61, [611, undefined, 61]],
  [62, [621, 62, undefined]],
  [64, [undefined, 641, 64]],
]);

const spell: Action = ({ actor, record, number }) => {
  const byJob = BY_JOB.get(record.series);
  const effect = byJob ? byJob[actor.getJob() ?? -1] : record.series;
  if (effect !== undefined) skillEffects.playself(effect, record.magicid ?? 0, actor, goal(record), actor.id, number);
};

// ---- wounds and death

const struck: Action = (told) => {
  const { actor, record } = told;
  if (!record.fea) return;
  const [all, players] = Config.g_ClientConfig.Params ?? [];
  // Not 0: nobody flinches, or no player does.
  if (all !== 0) return;
  if (actor.type === MONSTER) {
    setRow(actor, 2);
    actor.changestate(null, 5, actor.cur_dir);
    cryOf(told, CRY.struck);
  } else if (actor.type === PLAYER && players === 0) {
    actor.changestate(null, 13, actor.cur_dir);
    groan(actor);
    skillEffects.playEQsecurestruck(actor);
  }
};

const burst: Action = (told) => {
  const { actor, record } = told;
  if (!record.fea) return;
  if (actor.type === MONSTER) cryOf(told, CRY.struck);
  else groan(actor);
  if (record.ident !== SM.STRUCK_BLAST) return;
  const range = { start: 0, end: 5, time: 80, loop: false };
  Animationmodule.playframe({ root: actor.node, path: 'Animation/struck/', ...range, position: { x: 20, y: -20 } });
};

const death: Action = (told) => {
  const { actor, record, dir } = told;
  setRow(actor, 3);
  actor.is_die = true;
  if (Config.lockingID === actor.id) ownPlay.delhalo(actor.id);
  actor.is_born = false;
  const state = actor.type === PLAYER ? 14 : 6;
  if (actor.cur_state === 0 && actor.cur_dir === null) {
    // Nobody saw him die.
    actor.changestate(record, state, dir, false, '', false, 1);
  } else {
    actor.changestate(record, state, dir, false, 'play_by_die_effects', true);
    if (actor.type === MONSTER) cryOf(told, CRY.death);
    else if (actor.humLook) playMusicFormat(actor.humLook.btGender === 0 ? Config.s_role_die_m : Config.s_role_die_w);
  }
  setGate(told, Config.dsBroken);
};

const revive: Action = (told) => {
  const { actor, record } = told;
  actor.is_die = false;
  actor.labels?.AliveBlood();
  setRow(actor, 4);
  actor.changestate(record, GROUND, 0);
  if (actor.isMe) EventMgr.raiseEvent('ROLE_ALIVE');
  setGate(told, Config.dsClose);
};

// ---- ground

const raceOf = ({ fea }: ActorRecord) => (fea ? TMonFeature.read(fea.buffer).wRaceImg : null);

const digUp: Action = (told) => {
  const { actor, record, dir } = told;
  actor.ddl_state = record.state ?? 0;
  setRow(actor, 11);
  const race = raceOf(record);
  if (race === SINKING_RACE) actor.changestate(record, 2, 0);
  else if (race !== null) {
    actor.reverseani = false;
    actor.changestate(record, GROUND, dir);
    actor.is_born = true;
  }
  actor.node.active = true;
  setGate(told, Config.dsOpen);
  if (told.look?.wRaceImg === GATE_RACE && told.look.wAppr === 900) actor.parts.sp.bare();
};

const digDown: Action = (told) => {
  const { actor, record, dir } = told;
  const race = raceOf(record);
  if (race === null) return;
  setGate(told, Config.dsClose);
  if (race === SINKING_RACE) return actor.changestate(record, GROUND, 0);
  actor.reverseani = true;
  if (race === RISING_RACE) return actor.changestate(record, GROUND, dir);
  actor.changestate(null, 4, dir);
  actor.is_born = true;
};

/** Whether the actor is to be taken away as soon as the ground has closed over him. */
export function sinksForGood(record: ActorRecord) {
  const race = record.ident === SM.DIGDOWN ? raceOf(record) : null;
  return race === SINKING_RACE || race === RISING_RACE;
}

const reskin: Action = ({ actor, record }) => {
  const known = actor.data?.fea?.buffer;
  const told = record.fea?.buffer;
  if (told && !(known?.length === told.length && told.every((byte, i) => byte === known[i])))
    actor.updateskin(record, null, null, null, actor.call_str);
};

const sit: Action = ({ actor, dir }) => actor.changestate(null, 12, dir, false, 'play_by_stand');

const all = (idents: readonly number[], action: Action) => idents.map((ident) => [ident, action] as const);
const { HIT60, HIT61, HIT62, CRSHIT, HIT43, HIT101, HIT102, HIT103, FLYAXE } = SM;

const actions = new Map<number, Action>([
  [SM.BACKSTEP, backstep],
  ...all([SM.TURN, SM.SPACEMOVE_SHOW], turn),
  ...all([SM.RUSH, SM.RUSHKUNG], charge),
  ...all([SM.WALK, SM.HIT100], step(2, 1)),
  ...all([SM.RUN, SM.HORSERUN], step(3, 2)),
  [SM.POWERHIT, skillHit(5, 7)],
  [SM.LONGHIT, skillHit(13, 12)],
  [SM.WIDEHIT, skillHit(23, 25)],
  [SM.FIREHIT, skillHit(24, 26)],
  [SM.HIT66, skillHit(43, 95)],
  [SM.TWNHIT, skillHit(38, 43)],
  [SM.SWORDHIT, skillHit(53, 76)],
  [SM.HEAVYHIT, ({ actor, dir }) => actor.changestate(null, 8, dir, false, 'play_by_mining')],
  ...all([...SPECIAL_HITS, HIT60, HIT61, HIT62, CRSHIT, HIT43, HIT101, HIT102, HIT103, FLYAXE], hit),
  [SM.BIGHIT, bigHit],
  [SM.STRUCK, struck],
  ...all([SM.STRUCK_BLAST, SM.HEROGROUPATTACK, SM.REBOUND], burst),
  ...all([SM.DEATH, SM.NOWDEATH], death),
  [SM.FEATURECHANGED, reskin],
  [SM.DIGUP, digUp],
  [SM.DIGDOWN, digDown],
  ...all([SM.BUTCH, SM.SITDOWN], sit),
  [SM.SKELETON, ({ actor, record }) => actor.changestate(record, GROUND, 0)],
  [SM.ALIVE, revive],
  [SM.SPELL, spell],
]);

/** The own pets are known by their master's name. */
function rename(actor: ObjectRole, name: string) {
  actor.labels?.changename(name);
  const { own } = ObjectRole;
  if (!actor.OwnerID || !own) return;
  const { g_RoleNameOnly, g_babyList } = Config;
  const ownName = own.labels?.text;
  const isPet = (g_RoleNameOnly && name.includes(g_RoleNameOnly)) || (ownName && name.includes(`${ownName}的宝宝`));
  if (!isPet) return;
  if (!g_babyList.includes(actor.id)) g_babyList.push(actor.id);
  EventMgr.raiseEvent('show_petBtn');
}

/** Shows what the server says that an actor does. */
export function changeState(actor: ObjectRole, record: ActorRecord, number?: number) {
  if (record.level !== undefined) {
    if (actor.level !== record.level) actor.labels?.addJobAndLevel(record.level);
    actor.level = record.level;
  }
  if (record.fea) actor.boisZmuCount = record.fea.buffer[14] || 1;
  if (actor.is_die && record.ident !== SM.ALIVE && record.ident !== SM.SKELETON) return;
  if (record.str) rename(actor, record.str);
  const { humLook } = actor;
  if (humLook) weaponAttackSound(record.ident, humLook.wWeapon, humLook.btGender, humLook.wDress);
  actions.get(record.ident)?.({ actor, record, dir: record.series & 7, look: actor.monLook, number });
}
