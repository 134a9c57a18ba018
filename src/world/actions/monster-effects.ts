import type { TMonFeature } from '../../defs/records/actor';
import { Animationmodule } from '../../res/animation/animation-module';
import { getMapLayerNode } from '../../res/scene-nodes';
import type { ObjectRole } from '../actors/object-role';
import type { Cell } from '../map/directions';
import { getMovePoint, pointOf } from '../map/grid';
import { type AttackEffect, attackEffects, deathEffects, type MonsterEffect } from './monster-effects.data';

const fits =
  ({ wRaceImg, wAppr }: TMonFeature) =>
  ({ race, looks }: MonsterEffect) =>
    race === wRaceImg && (looks?.includes(wAppr) ?? true);

/** Plays the death animation of some monsters. */
export function dieeffects({ monLook, node }: ObjectRole) {
  const effect = monLook && deathEffects.find(fits(monLook));
  if (!effect) return;
  const { folder, start, frames, time = 100 } = effect;
  const path = `data/${folder}/`;
  Animationmodule.playframe({ root: node, path, start, end: start + frames - 1, time, loop: false, blend: true });
}

interface GroundEffect {
  path: string;
  start: number;
  frames: number;
  time: number;
}

function playOnGround({ path, start, frames, time }: GroundEffect, cell: Cell) {
  Animationmodule.playframe({
    root: getMapLayerNode(1),
    path,
    start,
    end: start + frames - 1,
    time,
    loop: false,
    blend: true,
    position: pointOf(cell),
  });
}

function play(actor: ObjectRole, dir: number, effect: AttackEffect) {
  const { folder, frames, time = 100, round, ahead, delay = 0 } = effect;
  const cell = ahead ? getMovePoint(actor.grid, dir, 1) : actor.grid;
  const start = round ? effect.start : effect.start + 10 * dir;
  const playNow = () => playOnGround({ path: `data/${folder}/`, start, frames, time }, cell);
  if (delay) actor.later(delay, playNow);
  else playNow();
}

/** Monsters with the dragon attack. */
const isDragon = ({ wRaceImg, wAppr }: TMonFeature) =>
  (wRaceImg === 83 && wAppr !== 0) || (wRaceImg === 114 && (wAppr === 341 || wAppr === 342));

const DRAGON = 'data/dragon/';
const WAVE_MS = 500;
const WAVES = 2;
const dice = (sides: number) => Math.floor(Math.random() * sides);

function playWaves(actor: ObjectRole, count: number) {
  if (count === 0) return;
  actor.later(WAVE_MS, () => {
    const { x, y } = actor.grid;
    for (let bursts = 4 + dice(4); bursts > 0; bursts--) {
      const burst = { path: DRAGON, start: 230 + 10 * dice(6), frames: 5, time: 100 };
      playOnGround(burst, { x: x + 8 - dice(16), y: y + 8 - dice(16) });
    }
    playWaves(actor, count - 1);
  });
}

function dragonAttack(actor: ObjectRole) {
  if (dice(10) >= 8) playOnGround({ path: DRAGON, start: 60, frames: 21, time: 100 }, actor.grid);
  playWaves(actor, WAVES);
}

/** Plays the attack animation of some monsters. */
export function attackeffect(actor: ObjectRole, dir: number, look: TMonFeature) {
  const effect = attackEffects.find(fits(look));
  if (effect) {
    play(actor, dir, effect);
    if (effect.with) play(actor, dir, effect.with);
  } else if (isDragon(look)) dragonAttack(actor);
}
