import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EFFECT, MAGIC_ID, MAX_BASIC_LEVEL } from '../../defs/skill-numbers';
import { type SkillDataRow, skillTable } from '../../res/rules/skill-table';
import { audioManager } from '../../res/sound/audio-manager';
import { playMusicFormat, skillStartSound } from '../../res/sound/sounds';
import { END_EVENT, MONSTER_STATE, PLAYER_STATE } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, getAngle, getorientation, getorientation16 } from '../../world/map/directions';
import { analyspeed } from '../../world/registry/heartbeat';
import { type FrameRange, framesOfDirection, playFrames } from './effects';

const { HIT, SPELL } = PLAYER_STATE;
const isMonsterEffect = (effect: number) => effect >= 100 && effect < 2000;

const BLOW_EFFECTS = new Set<number>([
  EFFECT.PLAIN_BLOW,
  EFFECT.POWER_BLOW,
  EFFECT.THRUST,
  EFFECT.WIDE_BLOW,
  EFFECT.FIRE_BLOW,
  EFFECT.DRAGON_BLOW,
  EFFECT.SKY_BLOW,
  EFFECT.SUN_BLOW,
]);
/** Whether an effect leaves the actor's current action alone. */
const keepsAction = (effect: number, magicId: number) => effect === 0 && magicId === MAGIC_ID.SACRED_SHIELD;

/** Effects of poisoning at different levels. */
const POISON_EFFECTS = new Set<number>([EFFECT.POISON, 2004, 3004, 4004]);
const POWDERS = [
  { name: '灰色药粉', poison: 'green' },
  { name: '黄色药粉', poison: 'red' },
] as const;
type PoisonColour = (typeof POWDERS)[number]['poison'];
const RED_POISON_FRAMES = [
  { minLevel: 1, maxLevel: 3, frames: { path: 'data/magic/', start: 600, count: 10 } },
  { minLevel: 4, maxLevel: 7, frames: { path: 'data/magic7-16/', start: 710, count: 10 } },
  { minLevel: 8, maxLevel: 11, frames: { path: 'data/magic7-16/', start: 730, count: 1 } },
  { minLevel: 12, maxLevel: 15, frames: { path: 'data/magic7-16/', start: 750, count: 10 } },
];

const ADVANCED_CHARM_FRAMES: FrameRange = { path: 'data/magic8-16/', start: 580, count: 10 };
/** Spells with other pictures from level 4 on. Without a `time` they run at the caster's speed. */
const ADVANCED_SPELLS: readonly (FrameRange & { effect: number; magicId: number; time?: number })[] = [
  {
    effect: EFFECT.FIRE_WALL,
    magicId: MAGIC_ID.FIRE_WALL,
    path: 'data/magic7-16/',
    start: 80,
    count: 8,
    time: 100,
  },
  { effect: EFFECT.LIGHTNING, magicId: MAGIC_ID.LIGHTNING, path: 'data/magic7-16/', start: 200, count: 4 },
  { effect: EFFECT.ICE_STORM, magicId: MAGIC_ID.ICE_STORM, path: 'data/magic8-16/', start: 80, count: 10 },
];
const ADVANCED_SHIELD_FRAMES: FrameRange = { path: 'data/magic6/', start: 690, count: 10 };
/** Distance in pictures from the first to the second half of the sky blow. */
const SECOND_HALF_OFFSET = 85;

/** Numbers of a skill's sounds, by who casts it. Monsters have the sound of the strike. */
const SOUND_MALE = 0;
const SOUND_FEMALE = 1;
const SOUND_MONSTER = 2;

/** The direction of a cast. After quick presses of the attack button, it is the direction of the joystick. */
export function castDirection(actor: ObjectRole, cell: Cell) {
  const { attack_lock_state, rocker_move_dir } = Config;
  if (actor.isMe && attack_lock_state && rocker_move_dir !== -1) return rocker_move_dir;
  return getorientation(actor.grid, cell) ?? actor.cur_dir ?? 0;
}

/** Turns the caster and plays his gesture, unless he is dead. */
export function playGesture(actor: ObjectRole, state: number, dir: number) {
  if (!actor.is_die) actor.changestate(state, dir, { endEvent: END_EVENT.GUARD });
}

/** The action that an actor plays during a skill. */
function gestureOf({ type }: ObjectRole, effect: number) {
  if (BLOW_EFFECTS.has(effect)) return HIT;
  return type !== OBJECT_Type.PLAYER && isMonsterEffect(effect) ? MONSTER_STATE.ATTACK : SPELL;
}

/** The player's poison has the colour of the powder that he wears. For other casters, the level tells the colour. */
function poisonColour(actor: ObjectRole, level: number): PoisonColour {
  if (!actor.isMe) return level % 2 === 0 ? 'green' : 'red';
  for (const item of Config.g_UserItemList) {
    const worn = item?.s.Name ?? '';
    const powder = POWDERS.find(({ name }) => worn.includes(name));
    if (powder) return powder.poison;
  }
  return 'green';
}

/** Plays a poisoning. It is counted during automatic hunting, which poisons each target only a few times. */
function playPoisonCast(actor: ObjectRole, frames: FrameRange, level: number) {
  const redPoison = RED_POISON_FRAMES.find(({ minLevel, maxLevel }) => level >= minLevel && level <= maxLevel);
  if (poisonColour(actor, level) === 'green') playFrames(actor.node, frames, { time: actor.ftime });
  else if (redPoison) playFrames(actor.node, redPoison.frames, { time: actor.ftime });
  if (Config.autohookstate) Config.g_autohookpoison += 1;
}

/** The pictures of a skill that are shown at its caster, for his direction. */
function casterFrames(row: SkillDataRow, actor: ObjectRole, cell: Cell, dir: number): FrameRange {
  const { fl_name: path, self_start: start, self_frame: count, self_empty: skip, self_dir } = row;
  const frames = { path, start, count };
  if (self_dir === 16) return framesOfDirection(frames, skip, getorientation16(getAngle(actor.grid, cell)));
  return self_dir === 8 ? framesOfDirection(frames, skip, dir) : frames;
}

/** Plays the first half of the sky blow and then the second. */
function playSkyBlow(actor: ObjectRole, frames: FrameRange, time: number) {
  const { id } = actor;
  const callback = () => {
    if (actor.isValid && actor.id === id)
      playFrames(actor.node, { ...frames, start: frames.start + SECOND_HALF_OFFSET }, { time });
  };
  playFrames(actor.node, frames, { time, target: actor, callback });
}

/** Which of a skill's sounds belongs to its caster. */
const soundIndex = ({ playerLook }: ObjectRole) => playerLook?.btGender ?? SOUND_MONSTER;

/**
 * Plays the sounds of a cast: for a woman that of men and her own, except for the blow 攻杀剑术, which only has her own. For
 * all other casters both are the same sound, which is then heard once.
 */
function playSounds(actor: ObjectRole, { id, name }: SkillDataRow) {
  if (!actor.skin_feature) return;
  const casterSound = soundIndex(actor);
  const keepsSound = casterSound === SOUND_MONSTER || name.includes('攻杀剑术');
  playMusicFormat(skillStartSound(id, keepsSound ? casterSound : SOUND_MALE) ?? '');
  audioManager.playSound(skillStartSound(id, casterSound) ?? '');
}

/** Plays the pictures and sounds of a skill at its caster. `_id` isn't needed. */
export function playself(
  effect: number,
  magicId: number,
  actor: ObjectRole | null,
  cell: Cell,
  _id = 0,
  receivedLevel = 0,
) {
  if (!actor) return;
  // The level of blows and of the ray is used as received, that of other spells is halved.
  const level = BLOW_EFFECTS.has(effect) || effect === EFFECT.RAY ? receivedLevel : Math.floor(receivedLevel / 2);
  const shownEffect = skillTable.effectAtLevel(effect, level);
  const row = skillTable.getskilldata(shownEffect, magicId);
  if (shownEffect === EFFECT.CHARGE) return;
  const dir = castDirection(actor, cell);
  if (!keepsAction(shownEffect, magicId)) playGesture(actor, gestureOf(actor, effect), dir);

  const hasPicturesAtCaster = Boolean(row?.self_frame);
  if (!row || !hasPicturesAtCaster) {
    const isCharm = shownEffect === EFFECT.SOUL_CHARM && magicId === MAGIC_ID.SOUL_CHARM;
    if (isCharm && level > MAX_BASIC_LEVEL) playFrames(actor.node, ADVANCED_CHARM_FRAMES, { time: 100 });
    if (!row) return;
    const casterSound = soundIndex(actor);
    // Both sexes have the same sound for this charm.
    const isCharmOfWoman =
      row.id === MAGIC_ID.SOUL_CHARM && row.name.includes('灵魂火符') && casterSound === SOUND_FEMALE;
    return playMusicFormat(skillStartSound(row.id, isCharmOfWoman ? SOUND_MALE : casterSound) ?? '');
  }

  const frames = casterFrames(row, actor, cell, dir);
  const advancedSpell = ADVANCED_SPELLS.find((spell) => spell.effect === shownEffect && spell.magicId === magicId);
  const isShield = shownEffect === EFFECT.SHIELD && magicId === MAGIC_ID.SHIELD;
  if (isShield && (actor.playerLook?.btMagBubbleLevel ?? 0) > MAX_BASIC_LEVEL)
    playFrames(actor.node, ADVANCED_SHIELD_FRAMES, { time: 100 });
  else if (advancedSpell && level > MAX_BASIC_LEVEL)
    playFrames(actor.node, advancedSpell, { time: advancedSpell.time ?? actor.ftime });
  else if (magicId === MAGIC_ID.POISON && POISON_EFFECTS.has(shownEffect)) playPoisonCast(actor, frames, level);
  else {
    const time = Math.max(1, actor.ftime - analyspeed(actor.cur_state, actor.type, actor.ftime, actor));
    const isSkyBlow = shownEffect === EFFECT.SKY_BLOW && magicId === MAGIC_ID.SKY_BLOW;
    if (isSkyBlow) playSkyBlow(actor, frames, time);
    else playFrames(actor.node, frames, { time });
  }
  playSounds(actor, row);
}
