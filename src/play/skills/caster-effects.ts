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
  ['灰色药粉', 'green'],
  ['黄色药粉', 'red'],
] as const;
type Poison = (typeof POWDERS)[number][1];
/** Lowest level, highest level, pictures. */
const RED_POISON = [
  [1, 3, { path: 'data/magic/', start: 600, count: 10 }],
  [4, 7, { path: 'data/magic7-16/', start: 710, count: 10 }],
  [8, 11, { path: 'data/magic7-16/', start: 730, count: 1 }],
  [12, 15, { path: 'data/magic7-16/', start: 750, count: 10 }],
] as const;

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

/** The direction of a cast. While the player fights on the move, it is the direction of his joystick. */
export function castDirection(actor: ObjectRole, cell: Cell) {
  const { attack_lock_state, rocker_move_dir } = Config;
  if (actor.isMe && attack_lock_state && rocker_move_dir !== -1) return rocker_move_dir;
  return getorientation(actor.grid, cell) ?? actor.cur_dir ?? 0;
}

/** Turns the caster and plays his gesture, unless he is dead. */
export function act(actor: ObjectRole, state: number, dir: number) {
  if (!actor.is_die) actor.changestate(null, state, dir, false, 'play_over_test');
}

function actionOf({ type }: ObjectRole, effect: number) {
  if (BLOWS.has(effect)) return HIT;
  return type !== OBJECT_Type.PLAYER && isOfMonster(effect) ? MONSTER_ACTION.ATTACK : SPELL;
}

function ownPoison(): Poison {
  const names = Config.g_UserItemList.map((item) => item?.s.Name ?? '');
  const found = names.flatMap((name) => POWDERS.filter(([powder]) => name.includes(powder)));
  return found[0]?.[1] ?? 'green';
}

function playPoison(actor: ObjectRole, frames: Frames, level: number, poison: Poison) {
  const red = RED_POISON.find(([from, to]) => level >= from && level <= to);
  if (poison === 'green') show(actor.node, frames, { time: actor.ftime });
  else if (red) show(actor.node, red[2], { time: actor.ftime });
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

function playSounds(actor: ObjectRole, { id, name }: SkillDataRow) {
  if (!actor.skin_feature) return;
  const sex = actor.humLook?.btGender ?? 2;
  const first = sex === 2 || name.includes('攻杀剑术') ? sex : 0;
  playMusicFormat(skillStartSound(id, first) ?? '');
  audioManager.playSound(skillStartSound(id, sex) ?? '');
}

/** Plays the pictures and sounds of a skill at its caster. `_id` isn't needed. */
export function playself(effect: number, magic: number, actor: ObjectRole | null, cell: Cell, _id = 0, told = 0) {
  if (!actor) return;
  const level = BLOWS.has(effect) || effect === RAY ? told : Math.floor(told / 2);
  const poison: Poison = actor.isMe ? ownPoison() : level % 2 === 0 ? 'green' : 'red';
  const look = skillTable.lookOf(effect, level);
  const row = skillTable.getskilldata(look, magic);
  if (look === CHARGE) return;
  const dir = castDirection(actor, cell);
  if (!isAside(look, magic)) act(actor, actionOf(actor, effect), dir);

  if (!row?.self_frame) {
    if (look === 10 && magic === 13 && level > STRONG) show(actor.node, STRONG_CHARM, { time: 100 });
    if (!row) return;
    const sex = actor.humLook?.btGender ?? 2;
    const part = row.id === 13 && row.name.includes('灵魂火符') && sex === 1 ? 0 : sex;
    return playMusicFormat(skillStartSound(row.id, part) ?? '');
  }

  const frames = framesOf(row, actor, cell, dir);
  const strong = STRONG_SPELLS.find((one) => one.effect === look && one.magic === magic);
  if (look === 29 && magic === 31 && (actor.humLook?.btMagBubbleLevel ?? 0) > STRONG)
    show(actor.node, STRONG_SHIELD, { time: 100 });
  else if (strong && level > STRONG) show(actor.node, strong, { time: strong.time ?? actor.ftime });
  else if (magic === POISON.magic && POISON.effects.has(look)) playPoison(actor, frames, level, poison);
  else {
    const time = Math.max(1, actor.ftime - analyspeed(actor.cur_state, actor.type, actor.ftime, actor));
    if (look === 43 && magic === 95) cleave(actor, frames, time);
    else show(actor.node, frames, { time });
  }
  playSounds(actor, row);
}
