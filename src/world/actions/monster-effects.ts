import type { TMonFeature } from '../../defs/records/actor';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../actors/object-role';
import type { Cell } from '../map/directions';
import { cellToPixels, getMovePoint } from '../map/grid';
import { mapLayer } from '../map/map-layers';
import { type AttackEffect, attackEffects, deathEffects, type MonsterEffect } from './monster-effects.data';

/** A test whether an effect belongs to monsters with this look. */
const isEffectOf =
  ({ wRaceImg, wAppr }: TMonFeature) =>
  ({ race, appearances }: MonsterEffect) =>
    race === wRaceImg && (appearances?.includes(wAppr) ?? true);

/** Plays the additional animation that some monsters have for their death. */
export function dieeffects({ monsterLook, node }: ObjectRole) {
  const effect = monsterLook && deathEffects.find(isEffectOf(monsterLook));
  if (!effect) return;
  const { folder, start, frameCount, frameMs = 100 } = effect;
  Animationmodule.playframe({
    root: node,
    path: `data/${folder}/`,
    start,
    end: start + frameCount - 1,
    time: frameMs,
    loop: false,
    blend: true,
  });
}

/** An animation on a cell of the map. */
interface GroundEffect {
  path: string;
  start: number;
  frameCount: number;
  frameMs: number;
}

/** Plays an animation once on a cell, under the actors. */
function playOnGround({ path, start, frameCount, frameMs }: GroundEffect, cell: Cell) {
  Animationmodule.playframe({
    root: mapLayer('groundBottomLayer'),
    path,
    start,
    end: start + frameCount - 1,
    time: frameMs,
    loop: false,
    blend: true,
    position: cellToPixels(cell),
  });
}

/** Number of pictures that the effect of an attack has for each direction. */
const FRAMES_PER_DIR = 10;

/** Plays one of the animations that accompany monsters' attacks on the ground, with the delay that it may have. */
function playAttackEffect(actor: ObjectRole, dir: number, effect: AttackEffect) {
  const { folder, frameCount, frameMs = 100, delayMs = 0 } = effect;
  const cell = effect.isOneCellAhead ? getMovePoint(actor.grid, dir, 1) : actor.grid;
  const start = effect.isSameInAllDirs ? effect.start : effect.start + FRAMES_PER_DIR * dir;
  const playNow = () => playOnGround({ path: `data/${folder}/`, start, frameCount, frameMs }, cell);
  if (delayMs) actor.runLater(delayMs, playNow);
  else playNow();
}

/** Monsters with the dragon attack. */
const hasDragonAttack = ({ wRaceImg, wAppr }: TMonFeature) =>
  (wRaceImg === 83 && wAppr !== 0) || (wRaceImg === 114 && (wAppr === 341 || wAppr === 342));

const DRAGON_FOLDER = 'data/dragon/';
const WAVE_INTERVAL_MS = 500;
const WAVE_COUNT = 2;
/** Farthest distance of a burst of fire from the dragon, in columns and rows. */
const BURST_CELLS = 8;

/** A random whole number from 0 up to, but without, `limit`. */
const randomBelow = (limit: number) => Math.floor(Math.random() * limit);

/** Plays waves of fire around a dragon, one after another. */
function playWaves(actor: ObjectRole, waveCount: number) {
  if (waveCount === 0) return;
  actor.runLater(WAVE_INTERVAL_MS, () => {
    const { x, y } = actor.grid;
    for (let burstCount = 4 + randomBelow(4); burstCount > 0; burstCount--) {
      const burst = { path: DRAGON_FOLDER, start: 230 + 10 * randomBelow(6), frameCount: 5, frameMs: 100 };
      const burstCell = {
        x: x + BURST_CELLS - randomBelow(2 * BURST_CELLS),
        y: y + BURST_CELLS - randomBelow(2 * BURST_CELLS),
      };
      playOnGround(burst, burstCell);
    }
    playWaves(actor, waveCount - 1);
  });
}

/** Plays fire around a dragon, and now and then a large one under it. */
function playDragonAttack(actor: ObjectRole) {
  const showsLargeFire = randomBelow(10) >= 8;
  if (showsLargeFire) playOnGround({ path: DRAGON_FOLDER, start: 60, frameCount: 21, frameMs: 100 }, actor.grid);
  playWaves(actor, WAVE_COUNT);
}

/** Plays the additional animation that some monsters have for their attack, such as fire on the ground. */
export function attackeffect(actor: ObjectRole, dir: number, look: TMonFeature) {
  const effect = attackEffects.find(isEffectOf(look));
  if (effect) {
    playAttackEffect(actor, dir, effect);
    if (effect.with) playAttackEffect(actor, dir, effect.with);
  } else if (hasDragonAttack(look)) playDragonAttack(actor);
}
