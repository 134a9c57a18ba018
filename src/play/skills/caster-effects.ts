import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { type SkillDataRow, skillTable } from '../../res/rules/skill-table';
import { audioManager } from '../../res/sound/audio-manager';
import { playMusicFormat, skillStartSound } from '../../res/sound/sounds';
import { MONSTER_ACTION, PLAYER_ACTION } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, getAngle, getorientation, getorientation16 } from '../../world/map/directions';
import { analyspeed } from '../../world/registry/heartbeat';
import { type Frames, groupOf, show } from './effects';

const { HIT, SPELL } = PLAYER_ACTION;
const isOfMonster = (effect: number) => effect >= 100 && effect < 2000;

const BLOWS = new Set([0, 5, 13, 23, 24, 38, 43, 53]);
/** Effect of the ray. Its level is used as received; the level of other spells is halved. */
const RAY = 8;
const CHARGE = 25;
/** Whether an effect leaves the actor's current action alone. */
const isAside = (effect: number, magic: number) => effect === 0 && magic === 75;

const POISON = { magic: 6, effects: new Set([4, 2004, 3004, 4004]) };
const POWDERS = [
  { name: '灰色药粉', poison: 'green' },
  { name: '黄色药粉', poison: 'red' },
] as const;
type Poison = (typeof POWDERS)[number]['poison'];
/** Pictures by the level of the spell. */
const RED_POISON = [
  { from: 1, to: 3, frames: { path: 'data/magic/', start: 600, count: 10 } },
  { from: 4, to: 7, frames: { path: 'data/magic7-16/', start: 710, count: 10 } },
  { from: 8, to: 11, frames: { path: 'data/magic7-16/', start: 730, count: 1 } },
  { from: 12, to: 15, frames: { path: 'data/magic7-16/', start: 750, count: 10 } },
];

const STRONG = 3;
const STRONG_CHARM: Frames = { path: 'data/magic8-16/', start: 580, count: 10 };
/** Spells with other pictures from level 4 on. Without a `time` they run at the caster's speed. */
const STRONG_SPELLS: readonly (Frames & { effect: number; magic: number; time?: number })[] = [
  { effect: 20, magic: 22, path: 'data/magic7-16/', start: 80, count: 8, time: 100 },
  { effect: 9, magic: 11, path: 'data/magic7-16/', start: 200, count: 4 },
  { effect: 31, magic: 33, path: 'data/magic8-16/', start: 80, count: 10 },
];
const STRONG_SHIELD: Frames = { path: 'data/magic6/', start: 690, count: 10 };
/** Distance in pictures from the first to the second half of the sky-cleaving blow. */
const SECOND_HALF = 85;

/** Numbers of a skill's sounds, by who casts it. Monsters have the sound of the strike. */
const MAN = 0;
const WOMAN = 1;
const MONSTER = 2;

/** The direction of a cast. While the player fights on the move, it is the direction of his joystick. */
export function castDirection(actor: ObjectRole, cell: Cell) {
  const { attack_lock_state, rocker_move_dir } = Config;
  if (actor.isMe && attack_lock_state && rocker_move_dir !== -1) return rocker_move_dir;
  return getorientation(actor.grid, cell) ?? actor.cur_dir ?? 0;
}

/** Turns the caster and plays his gesture, unless he is dead. */
export function playGesture(actor: ObjectRole, state: number, dir: number) {
  if (!actor.is_die) actor.changestate(state, dir, { endEvent: 'play_over_test' });
}

function actionOf({ type }: ObjectRole, effect: number) {
  if (BLOWS.has(effect)) return HIT;
  return type !== OBJECT_Type.PLAYER && isOfMonster(effect) ? MONSTER_ACTION.ATTACK : SPELL;
}

/** The player's poison is that of the powder that he wears. For other casters, the level says which one it is. */
function poisonOf(actor: ObjectRole, level: number): Poison {
  if (!actor.isMe) return level % 2 === 0 ? 'green' : 'red';
  for (const item of Config.g_UserItemList) {
    const worn = item?.s.Name ?? '';
    const powder = POWDERS.find(({ name }) => worn.includes(name));
    if (powder) return powder.poison;
  }
  return 'green';
}

function playPoison(actor: ObjectRole, frames: Frames, level: number) {
  const red = RED_POISON.find(({ from, to }) => level >= from && level <= to);
  if (poisonOf(actor, level) === 'green') show(actor.node, frames, { time: actor.ftime });
  else if (red) show(actor.node, red.frames, { time: actor.ftime });
  if (Config.autohookstate) Config.g_autohookpoison += 1;
}

function framesOf(row: SkillDataRow, actor: ObjectRole, cell: Cell, dir: number): Frames {
  const { fl_name: path, self_start: start, self_frame: count, self_empty: skip, self_dir } = row;
  const frames = { path, start, count };
  if (self_dir === 16) return groupOf(frames, skip, getorientation16(getAngle(actor.grid, cell)));
  return self_dir === 8 ? groupOf(frames, skip, dir) : frames;
}

/** Plays the first half of the sky-cleaving blow and then the second. */
function cleave(actor: ObjectRole, frames: Frames, time: number) {
  const { id } = actor;
  const callback = () => {
    if (actor.isValid && actor.id === id) show(actor.node, { ...frames, start: frames.start + SECOND_HALF }, { time });
  };
  show(actor.node, frames, { time, target: actor, callback });
}

/** Which of a skill's sounds belongs to its caster. */
const soundPart = ({ humLook }: ObjectRole) => humLook?.btGender ?? MONSTER;

function playSounds(actor: ObjectRole, { id, name }: SkillDataRow) {
  if (!actor.skin_feature) return;
  const part = soundPart(actor);
  const keepsPart = part === MONSTER || name.includes('攻杀剑术');
  playMusicFormat(skillStartSound(id, keepsPart ? part : MAN) ?? '');
  audioManager.playSound(skillStartSound(id, part) ?? '');
}

/** Plays the pictures and sounds of a skill at its caster. `_id` isn't needed. */
export function playself(effect: number, magic: number, actor: ObjectRole | null, cell: Cell, _id = 0, givenLevel = 0) {
  if (!actor) return;
  const level = BLOWS.has(effect) || effect === RAY ? givenLevel : Math.floor(givenLevel / 2);
  const look = skillTable.effectAtLevel(effect, level);
  const row = skillTable.getskilldata(look, magic);
  if (look === CHARGE) return;
  const dir = castDirection(actor, cell);
  if (!isAside(look, magic)) playGesture(actor, actionOf(actor, effect), dir);

  if (!row?.self_frame) {
    const isCharm = look === 10 && magic === 13;
    if (isCharm && level > STRONG) show(actor.node, STRONG_CHARM, { time: 100 });
    if (!row) return;
    const part = soundPart(actor);
    const isCharmOfWoman = row.id === 13 && row.name.includes('灵魂火符') && part === WOMAN;
    return playMusicFormat(skillStartSound(row.id, isCharmOfWoman ? MAN : part) ?? '');
  }

  const frames = framesOf(row, actor, cell, dir);
  const strong = STRONG_SPELLS.find((one) => one.effect === look && one.magic === magic);
  const isShield = look === 29 && magic === 31;
  if (isShield && (actor.humLook?.btMagBubbleLevel ?? 0) > STRONG) show(actor.node, STRONG_SHIELD, { time: 100 });
  else if (strong && level > STRONG) show(actor.node, strong, { time: strong.time ?? actor.ftime });
  else if (magic === POISON.magic && POISON.effects.has(look)) playPoison(actor, frames, level);
  else {
    const time = Math.max(1, actor.ftime - analyspeed(actor.cur_state, actor.type, actor.ftime, actor));
    const isCleaving = look === 43 && magic === 95;
    if (isCleaving) cleave(actor, frames, time);
    else show(actor.node, frames, { time });
  }
  playSounds(actor, row);
}
