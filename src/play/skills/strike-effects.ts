import { EFFECT, MAGIC_ID, MAX_BASIC_LEVEL } from '../../defs/skill-numbers';
import { type SkillDataRow, skillTable } from '../../res/rules/skill-table';
import { playMusicFormat, skillExplosionSound, skillStartSound } from '../../res/sound/sounds';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, get8orientation, getAngle, getorientation, getorientation16 } from '../../world/map/directions';
import { cellToPixels, getMovePoint } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { getskillpos } from '../fight/aiming';
import { playself } from './caster-effects';
import { delayedEffects, type FrameRange, framesOfDirection, playFrames, playFramesOnGround } from './effects';

/** How a skill strikes. Only some kinds need the optional fields. */
export interface Strike {
  effect: number;
  /** The `kind` of the server's message, or the same number as `effect`. */
  kindOrEffect: number;
  caster: ObjectRole;
  cell: Cell;
  /** Id of the actor whom it strikes, 0 for nobody. */
  target?: number;
  level?: number;
}

const FRAME_MS = 80;
/** Effects that are only shown on an actor, not on the ground. */
const TARGET_ONLY_EFFECTS = new Set([18, 30]);
/** Where the meteors fall around the target, in pixels. */
const METEOR_OFFSETS = [
  [0, 0],
  [-65, -65],
  [65, -65],
  [-65, 65],
  [65, 65],
] as const;
/** Effects of red poison and the ice storm from level 4 on. */
const RED_POISON_CLOUD = 1015;
const ADVANCED_ICE_STORM = 1016;
/** Pictures of the ice storm, by the level from which on they are shown. */
const ICE_STORM_FRAMES = [
  [12, { start: 130, count: 18 }],
  [8, { start: 110, count: 18 }],
  [4, { start: 90, count: 17 }],
] as const;
/** Spells of monsters that fly so many cells higher than others. */
const HIGH_EFFECTS = new Set([999, 1000, 1001]);
const HIGH_FLIGHT_CELLS = 2;

// ---- where it strikes

/** The pictures of an ice storm. High levels have their own. */
function iceStormFrames({ gethit_start: start, gethit_frame: count }: SkillDataRow, level: number): FrameRange {
  const [, advancedFrames] = ICE_STORM_FRAMES.find(([minLevel]) => level >= minLevel) ?? [];
  return { path: 'data/magic8-16/', ...(advancedFrames ?? { start, count }) };
}

/** Plays the pictures and sounds of a skill where it strikes. `id` picks one of several skills with that effect. */
export function playhit({ effect, kindOrEffect, caster, cell, target = 0, level = 0 }: Strike, id?: number) {
  if (effect === EFFECT.SHIELD) return;
  const shownEffect = skillTable.effectAtLevel(effect, level);
  const row = skillTable.getskilldata(shownEffect, id);
  if (!row || row.gethit_frame <= 0) return;
  const targetActor = findobject(target);
  const hitCell = targetActor?.grid ?? cell;
  let frames: FrameRange = { path: row.fl_name, start: row.gethit_start, count: row.gethit_frame };
  if (shownEffect === EFFECT.THROWN_AXE) {
    const dir = getorientation(caster.grid, hitCell) ?? caster.cur_dir ?? 0;
    // The axe's groups of pictures lie as far apart as the number of its first picture says.
    frames = { ...frames, start: row.gethit_start + dir * (row.gethit_start + row.fly_empty) };
    playFramesOnGround(hitCell, frames, { time: FRAME_MS });
  }
  const { x, y } = cellToPixels(hitCell);
  const playThere = (options = {}) =>
    targetActor
      ? playFrames(targetActor.node, frames, { time: FRAME_MS, ...options })
      : playFramesOnGround(hitCell, frames, { time: FRAME_MS, ...options });

  if (TARGET_ONLY_EFFECTS.has(shownEffect)) {
    if (targetActor) playThere();
  } else if (shownEffect === EFFECT.CASTER_RING) playFrames(caster.node, frames, { time: FRAME_MS });
  else if (shownEffect === ADVANCED_ICE_STORM && kindOrEffect === ADVANCED_ICE_STORM && level)
    playFramesOnGround(hitCell, iceStormFrames(row, level), { time: FRAME_MS });
  else if (shownEffect === EFFECT.METEORS) {
    const centre = targetActor ? { x: 0, y: 0 } : { x, y };
    for (const [dx, dy] of METEOR_OFFSETS) playThere({ position: { x: centre.x + dx, y: centre.y + dy } });
  } else {
    const { id: casterId } = caster;
    const callback = () => {
      // Some monsters have a second effect, for the spell after one that has struck.
      if (caster.id === casterId) caster.is_call = true;
    };
    playThere({ target: caster, callback });
  }
  playMusicFormat(skillExplosionSound(row.id) ?? '');
}

// ---- on its way

/** Shows a skill that flies to its cell and strikes its target there or, with `hitsGround`, the ground. */
export function playfly(strike: Strike, hitsGround = false) {
  const { effect, kindOrEffect, caster, cell, target = 0, level = 0 } = strike;
  const shownEffect = skillTable.effectAtLevel(effect, level);
  const row = skillTable.getskilldata(shownEffect);
  if (!row) return;
  const dir = getorientation16(getAngle(caster.grid, cell));
  const frames = framesOfDirection(
    { path: row.fl_name, start: row.fly_start, count: row.fly_frame },
    row.fly_empty,
    dir,
  );
  // Monsters' spells have the same number as kind and effect.
  const raisedCells = shownEffect === kindOrEffect && HIGH_EFFECTS.has(shownEffect) ? HIGH_FLIGHT_CELLS : 0;
  const raiseCell = ({ x, y }: Cell) => ({ x, y: y - raisedCells });
  delayedEffects().playFlight({
    from: raiseCell(caster.grid),
    to: raiseCell(cell),
    frames,
    options: { loop: true, time: caster.ftime },
    heightPixels: caster.parts.sp.height / 2,
    onArrival: () => {
      if (target || hitsGround) playhit({ ...strike, effect: shownEffect });
    },
  });
  // Monsters have the first sound of the skill, men and women the second.
  const sex = caster.playerLook?.btGender;
  playMusicFormat(skillStartSound(row.id, sex === undefined ? 0 : sex || 1) ?? '');
}

const FIRE_LINE_CELLS = 5;
const FLAME_INTERVAL_SECONDS = 0.1;

/** The line of fire that is being drawn; there is only one. */
let fireLine: { caster: ObjectRole; id: number; dir: number; frames: FrameRange; fire_index: number } | null = null;

/** Shows the next flame of the line, counted from where the caster is now. */
function playhellfireCallback() {
  if (fireLine && fireLine.fire_index <= FIRE_LINE_CELLS && findobject(fireLine.id) === fireLine.caster) {
    const { caster, dir, frames, fire_index } = fireLine;
    playFramesOnGround(getMovePoint(caster.grid, dir, fire_index), frames, { time: FRAME_MS });
    fireLine.fire_index += 1;
  } else {
    fireLine = null;
    delayedEffects().unschedule(playhellfireCallback);
  }
}

/** Shows a line of flames that runs ahead of the caster, cell by cell. */
export function hellfire({ effect, caster, cell, level = 0 }: Strike) {
  delayedEffects().unschedule(playhellfireCallback);
  const row = skillTable.getskilldata(skillTable.effectAtLevel(effect, level));
  if (!row) return;
  const dir = get8orientation(getAngle(caster.grid, cell));
  const frames = { path: row.fl_name, start: row.fly_start, count: row.fly_frame };
  fireLine = { caster, id: caster.id, dir, frames, fire_index: 0 };
  delayedEffects().schedule(playhellfireCallback, FLAME_INTERVAL_SECONDS);
}

// ---- what the server announces

/** The server's values for how a spell strikes. */
const STRIKE_KIND = {
  fly: 1,
  appear: 2,
  repel: 4,
  line: 5,
  appearPlain: 7,
  ray: 8,
  flyToGround: 9,
  appearLevelless: 14,
} as const;
/** Kinds of strikes that aren't shown. */
const INVISIBLE_KINDS = new Set([3, 6, 10]);
/** Without a target, a flying spell ends at this distance. */
const MAX_FLIGHT_CELLS = 10;
/** Effects that fly along with a ray from level 4, 8 and 12 on. */
const RAY_COMPANION_EFFECTS = [20101, 30101, 40101];

/** The cell where a flying spell ends that has no target, in the direction of the given cell. */
function farthestCell({ grid, cur_dir }: ObjectRole, { x, y }: Cell): Cell {
  const dx = x - grid.x;
  const dy = y - grid.y;
  const cells = Math.max(Math.abs(dx), Math.abs(dy));
  if (cells === 0) return getMovePoint(grid, cur_dir ?? 0, MAX_FLIGHT_CELLS);
  return {
    x: grid.x + Math.round((MAX_FLIGHT_CELLS * dx) / cells),
    y: grid.y + Math.round((MAX_FLIGHT_CELLS * dy) / cells),
  };
}

/** Shows a spell that appears at its target. Some have other pictures at high levels. */
function playAppearing(strike: Strike, isRed: boolean, magicId?: number) {
  const { effect, level = 0 } = strike;
  const isRedPoison = effect === EFFECT.POISON && isRed;
  const isIceStorm = effect === EFFECT.ICE_STORM;
  const isAdvanced = level > MAX_BASIC_LEVEL;
  if (isRedPoison && isAdvanced) playhit({ ...strike, effect: RED_POISON_CLOUD, kindOrEffect: RED_POISON_CLOUD });
  else if (isIceStorm && isAdvanced)
    playhit({ ...strike, effect: ADVANCED_ICE_STORM, kindOrEffect: ADVANCED_ICE_STORM });
  else playhit(strike, magicId);
}

/** The strike of any actor's spell, as the server announces it. */
export interface AnnouncedStrike {
  caster: number;
  effect: number;
  kind: number;
  cell: Cell;
  target: number;
  level: number;
  /** Whether a poison is red, not green. */
  isRed?: boolean;
  magicId?: number;
}

/** Shows how a spell strikes, in the way that its kind demands. */
export function play2skill(announced: AnnouncedStrike) {
  const { effect, kind, target, level, isRed = false, magicId } = announced;
  const caster = findobject(announced.caster);
  if (!caster || INVISIBLE_KINDS.has(kind)) return;
  const hasNoTarget = (kind === STRIKE_KIND.fly || kind === STRIKE_KIND.ray) && target === 0;
  const cell = hasNoTarget ? farthestCell(caster, announced.cell) : announced.cell;
  const strike: Strike = { effect, kindOrEffect: kind, caster, cell, target, level };
  const strikeWithoutLevel: Strike = { ...strike, level: 0 };
  switch (kind) {
    case STRIKE_KIND.appear:
      return playAppearing(strike, isRed, magicId);
    case STRIKE_KIND.repel:
      // The player's own gesture has waited for this message.
      if (effect === EFFECT.REPEL && caster.isMe)
        playself(effect, MAGIC_ID.REPEL, caster, getskillpos(effect, null, MAGIC_ID.REPEL));
      return playhit(strike);
    case STRIKE_KIND.line:
      return hellfire(strike);
    case STRIKE_KIND.appearPlain:
      return playhit(level > MAX_BASIC_LEVEL ? strikeWithoutLevel : strike);
    case STRIKE_KIND.ray: {
      // At high levels, another effect flies along.
      const companion = RAY_COMPANION_EFFECTS[Math.floor(level / 4) - 1];
      if (companion) playfly({ ...strike, effect: companion, kindOrEffect: companion });
      return playfly(strike);
    }
    case STRIKE_KIND.flyToGround:
      return playfly(strike, true);
    case STRIKE_KIND.appearLevelless:
      return playhit(strikeWithoutLevel);
    default:
      return playfly(strike);
  }
}
