import { type SkillDataRow, skillTable } from '../../res/rules/skill-table';
import { playMusicFormat, skillExplosionSound, skillStartSound } from '../../res/sound/sounds';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, get8orientation, getAngle, getorientation, getorientation16 } from '../../world/map/directions';
import { getMovePoint, pointOf } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { getskillpos } from '../fight/aiming';
import { playself } from './caster-effects';
import { effectPlans, type Frames, groupOf, show, showOnGround } from './effects';

/** A skill's strike. Only some kinds need the optional fields. */
export interface Strike {
  effect: number;
  /** The `kind` of the server's message, or the same number as `effect`. */
  magic: number;
  caster: ObjectRole;
  cell: Cell;
  /** Whom it strikes, 0 for nobody. */
  target?: number;
  level?: number;
}

const TIME = 80;
const ON_TARGET = new Set([18, 30]);
const ON_CASTER = 119;
const AXE = 99;
const SHIELD = 29;
const METEORS = 121;
const METEOR_PLACES = [
  [0, 0],
  [-65, -65],
  [65, -65],
  [-65, 65],
  [65, 65],
] as const;
/** Effects of red poison and the ice storm from level 4 on. */
const RED_CLOUD = 1015;
const ICE_STORM = 1016;
const ICE_STORMS = [
  [12, { start: 130, count: 18 }],
  [8, { start: 110, count: 18 }],
  [4, { start: 90, count: 17 }],
] as const;
/** Effects that start above the head of a large monster. */
const FROM_ABOVE = new Set([999, 1000, 1001]);
const ROWS_ABOVE = 2;

const STRONG = 3;

// ---- where it strikes

function iceStorm({ gethit_start: start, gethit_frame: count }: SkillDataRow, level: number): Frames {
  const [, strong] = ICE_STORMS.find(([from]) => level >= from) ?? [];
  return { path: 'data/magic8-16/', ...(strong ?? { start, count }) };
}

/** Plays the pictures and sounds of a skill where it strikes. `id` picks one of several skills with that effect. */
export function playhit({ effect, magic, caster, cell, target = 0, level = 0 }: Strike, id?: number) {
  if (effect === SHIELD) return;
  const look = skillTable.effectAtLevel(effect, level);
  const row = skillTable.getskilldata(look, id);
  if (!row || row.gethit_frame <= 0) return;
  const struck = findobject(target);
  const place = struck?.grid ?? cell;
  let frames: Frames = { path: row.fl_name, start: row.gethit_start, count: row.gethit_frame };
  if (look === AXE) {
    const dir = getorientation(caster.grid, place) ?? caster.cur_dir ?? 0;
    // The axe's groups of pictures lie as far apart as the number of its first picture says.
    frames = { ...frames, start: row.gethit_start + dir * (row.gethit_start + row.fly_empty) };
    showOnGround(place, frames, { time: TIME });
  }
  const { x, y } = pointOf(place);
  const showThere = (manner = {}) =>
    struck
      ? show(struck.node, frames, { time: TIME, ...manner })
      : showOnGround(place, frames, { time: TIME, ...manner });

  if (ON_TARGET.has(look)) {
    if (struck) showThere();
  } else if (look === ON_CASTER) show(caster.node, frames, { time: TIME });
  else if (look === ICE_STORM && magic === ICE_STORM && level)
    showOnGround(place, iceStorm(row, level), { time: TIME });
  else if (look === METEORS) {
    const middle = struck ? { x: 0, y: 0 } : { x, y };
    for (const [dx, dy] of METEOR_PLACES) showThere({ position: { x: middle.x + dx, y: middle.y + dy } });
  } else {
    const { id: casterId } = caster;
    const callback = () => {
      if (caster.id === casterId) caster.is_call = true;
    };
    showThere({ target: caster, callback });
  }
  playMusicFormat(skillExplosionSound(row.id) ?? '');
}

// ---- on its way

/** Shows a skill that flies to its cell and strikes its target there or, with `hitsGround`, the ground. */
export function playfly(strike: Strike, hitsGround = false) {
  const { effect, magic, caster, cell, target = 0, level = 0 } = strike;
  const look = skillTable.effectAtLevel(effect, level);
  const row = skillTable.getskilldata(look);
  if (!row) return;
  const dir = getorientation16(getAngle(caster.grid, cell));
  const frames = groupOf({ path: row.fl_name, start: row.fly_start, count: row.fly_frame }, row.fly_empty, dir);
  const rows = look === magic && FROM_ABOVE.has(look) ? ROWS_ABOVE : 0;
  const lift = ({ x, y }: Cell) => ({ x, y: y - rows });
  effectPlans().fly({
    from: lift(caster.grid),
    to: lift(cell),
    frames,
    manner: { loop: true, time: caster.ftime },
    raise: caster.parts.sp.height / 2,
    onArrival: () => {
      if (target || hitsGround) playhit({ ...strike, effect: look });
    },
  });
  const sex = caster.humLook?.btGender;
  playMusicFormat(skillStartSound(row.id, sex === undefined ? 0 : sex || 1) ?? '');
}

const LINE_CELLS = 5;
const LINE_PAUSE = 0.1;

/** The line of fire that is being drawn; there is only one. */
let line: { caster: ObjectRole; id: number; dir: number; frames: Frames; fire_index: number } | null = null;

/** The next flame, counted from where the caster is now. */
function playhellfireCallback() {
  if (line && line.fire_index <= LINE_CELLS && findobject(line.id) === line.caster) {
    const { caster, dir, frames, fire_index } = line;
    showOnGround(getMovePoint(caster.grid, dir, fire_index), frames, { time: TIME });
    line.fire_index += 1;
  } else {
    line = null;
    effectPlans().unschedule(playhellfireCallback);
  }
}

/** Flames that run ahead of the caster, cell by cell. */
export function hellfire({ effect, caster, cell, level = 0 }: Strike) {
  effectPlans().unschedule(playhellfireCallback);
  const row = skillTable.getskilldata(skillTable.effectAtLevel(effect, level));
  if (!row) return;
  const dir = get8orientation(getAngle(caster.grid, cell));
  const frames = { path: row.fl_name, start: row.fly_start, count: row.fly_frame };
  line = { caster, id: caster.id, dir, frames, fire_index: 0 };
  effectPlans().schedule(playhellfireCallback, LINE_PAUSE);
}

// ---- what the server announces

/** The server's values for how a spell strikes. */
const KIND = {
  fly: 1,
  appear: 2,
  repel: 4,
  line: 5,
  appearPlain: 7,
  ray: 8,
  flyToGround: 9,
  appearLevelless: 14,
} as const;
const UNSEEN = new Set([3, 6, 10]);
const FAR = 10;
/** Effects that fly along with a ray from level 4, 8 and 12 on. */
const RAY_COMPANIONS = [20101, 30101, 40101];
const REPEL = { effect: 6, magic: 8 };

/** The cell `FAR` cells away from the caster, in the direction of the given cell. */
function farAlong({ grid, cur_dir }: ObjectRole, { x, y }: Cell): Cell {
  const dx = x - grid.x;
  const dy = y - grid.y;
  const cells = Math.max(Math.abs(dx), Math.abs(dy));
  if (cells === 0) return getMovePoint(grid, cur_dir ?? 0, FAR);
  return { x: grid.x + Math.round((FAR * dx) / cells), y: grid.y + Math.round((FAR * dy) / cells) };
}

function appear(strike: Strike, isRed: boolean, id?: number) {
  const { effect, level = 0 } = strike;
  const isRedPoison = effect === 4 && isRed;
  const isIceStorm = effect === 31;
  if (isRedPoison && level > STRONG) playhit({ ...strike, effect: RED_CLOUD, magic: RED_CLOUD });
  else if (isIceStorm && level > STRONG) playhit({ ...strike, effect: ICE_STORM, magic: ICE_STORM });
  else playhit(strike, id);
}

/** The strike of any actor's spell, as the server announces it. */
export interface Announced {
  caster: number;
  effect: number;
  kind: number;
  cell: Cell;
  target: number;
  level: number;
  /** Whether a poison is red, not green. */
  isRed?: boolean;
  magic?: number;
}

export function play2skill(announced: Announced) {
  const { effect, kind, target, level, isRed = false, magic } = announced;
  const caster = findobject(announced.caster);
  if (!caster || UNSEEN.has(kind)) return;
  const isEndless = (kind === KIND.fly || kind === KIND.ray) && target === 0;
  const cell = isEndless ? farAlong(caster, announced.cell) : announced.cell;
  const strike: Strike = { effect, magic: kind, caster, cell, target, level };
  const levelless: Strike = { ...strike, level: 0 };
  switch (kind) {
    case KIND.appear:
      return appear(strike, isRed, magic);
    case KIND.repel:
      if (effect === REPEL.effect && caster.isMe)
        playself(effect, REPEL.magic, caster, getskillpos(effect, null, REPEL.magic));
      return playhit(strike);
    case KIND.line:
      return hellfire(strike);
    case KIND.appearPlain:
      return playhit(level > STRONG ? levelless : strike);
    case KIND.ray: {
      const companion = RAY_COMPANIONS[Math.floor(level / 4) - 1];
      if (companion) playfly({ ...strike, effect: companion, magic: companion });
      return playfly(strike);
    }
    case KIND.flyToGround:
      return playfly(strike, true);
    case KIND.appearLevelless:
      return playhit(levelless);
    default:
      return playfly(strike);
  }
}
