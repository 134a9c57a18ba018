import { createCanvas } from '@napi-rs/canvas';
import { type FilmName, type Skill, skills } from '../../../data/skills';
import type { ImageSet } from '../../kit/image-set';
import { type ArtJob, file } from '../../kit/job';
import {
  burst,
  charm,
  cloud,
  dust,
  type Film,
  flames,
  gathering,
  hail,
  lightning,
  missile,
  pillar,
  rising,
  seal,
  shell,
  slash,
  thrust,
  tints,
} from './films';

/** The client shifts what hangs on an actor by (-25, 20) and what lies on the ground not at all; some effects do both. */
type Place = 'actor' | 'ground' | 'both';
const shifts: Record<Place, readonly [number, number]> = { actor: [25, 20], ground: [0, 0], both: [12, 10] };

interface Reel {
  film: Film;
  frames: number;
  /** Groups of pictures, one for each direction. */
  dirs: 1 | 8 | 16;
  place: Place;
  /** How far the light reaches to each side. */
  reach: number;
}

const reel = (film: Film, frames: number, place: Place = 'actor', dirs: Reel['dirs'] = 1, reach = 112): Reel => ({
  film,
  frames,
  dirs,
  place,
  reach,
});

const reels: Record<FilmName, Reel> = {
  powerBlow: reel(slash(tints.holy, 34, 1.5), 6, 'actor', 8),
  thrust: reel(thrust(tints.ice, 74), 6, 'actor', 8),
  crescent: reel(slash(tints.ice, 46, 2.3), 6, 'actor', 8),
  fireBlow: reel(slash(tints.fire, 42, 1.7), 6, 'actor', 8),
  thunderBlow: reel(slash(tints.spirit, 48, 2.8), 6, 'actor', 8),
  castFire: reel(gathering(tints.fire), 8),
  castIce: reel(gathering(tints.ice), 8),
  castBolt: reel(gathering(tints.bolt), 8),
  castHoly: reel(gathering(tints.holy), 8),
  castSpirit: reel(gathering(tints.spirit), 8),
  fireball: reel(missile(tints.fire), 4, 'ground', 16),
  fireBurst: reel(burst(tints.fire, 36), 8),
  repel: reel(burst(tints.fire, 74, 'repel'), 8),
  fireLine: reel(burst(tints.fire, 28, 'line'), 8, 'ground'),
  lightRay: reel(thrust(tints.bolt, 210), 6, 'actor', 8, 240),
  lightning: reel(lightning, 8),
  fireWall: reel(flames(tints.fire), 8, 'ground'),
  explosion: reel(burst(tints.fire, 78, 'large'), 10, 'both'),
  hail: reel(hail, 14, 'both'),
  shell: reel(shell(tints.ice), 8),
  teleport: reel(pillar(tints.ice), 10),
  heal: reel(rising(tints.life), 10),
  poison: reel(gathering(tints.venom), 8),
  poisonHit: reel(cloud(tints.venom), 10),
  charm: reel(charm, 4, 'ground', 16),
  charmHit: reel(burst(tints.spirit, 34, 'charm'), 8),
  summon: reel(seal(tints.spirit), 10),
  hide: reel(cloud(tints.spirit), 10),
  darkBall: reel(missile(tints.spirit, 11), 4, 'ground', 16),
  darkBurst: reel(burst(tints.spirit, 40, 'dark'), 8),
  sunBlow: reel(thrust(tints.holy, 130), 8, 'actor', 8, 160),
  throw: reel(gathering(tints.ice), 6),
  flyingBlade: reel(missile(tints.ice, 8), 4, 'ground', 16),
  bladeHit: reel(burst(tints.ice, 26, 'blade'), 6),
  stamp: reel(burst(tints.holy, 30, 'stamp'), 6),
  quake: reel(burst(tints.holy, 84, 'quake'), 10, 'both'),
  breath: reel(rising(tints.holy, 'breath'), 8),
  vigour: reel(rising(tints.fire, 'vigour'), 10),
  howl: reel(seal(tints.ice), 10),
  stun: reel(seal(tints.bolt), 10),
  banish: reel(pillar(tints.holy), 10),
  castWind: reel(gathering(tints.life), 8),
  whirlwind: reel(cloud(tints.ice), 14, 'both'),
  meteors: reel(burst(tints.fire, 60, 'meteors'), 12, 'both'),
  thunderRing: reel(burst(tints.bolt, 84, 'ring'), 10),
  skyFire: reel(pillar(tints.fire), 10, 'both'),
  renewal: reel(rising(tints.ice, 'renewal'), 10),
  summonFire: reel(seal(tints.fire), 10),
  poisonCloud: reel(cloud(tints.venom), 14, 'both'),
  charmStorm: reel(burst(tints.spirit, 78, 'storm'), 12, 'both'),
  bonds: reel(flames(tints.spirit), 8, 'ground'),
  healAll: reel(rising(tints.life, 'all'), 12, 'both'),
  revive: reel(pillar(tints.life), 14, 'both'),
  summonBeast: reel(seal(tints.holy), 10),
  magicWard: reel(shell(tints.spirit), 8),
  armourWard: reel(shell(tints.holy), 8),
  hideAll: reel(cloud(tints.ice), 10),
  insight: reel(rising(tints.bolt, 'insight'), 10),
  shadowStep: reel(cloud(tints.spirit), 8),
  sacredShield: reel(shell(tints.holy, 1.3), 8),
  // The last one: its second half has a place of its own behind it.
  skyBlow: reel(slash(tints.bolt, 54, 2.2), 8, 'actor', 8),
};

const paintReel = ({ film, frames, dirs, place, reach }: Reel, index: number) => {
  const canvas = createCanvas(reach * 2, reach * 2 + 60);
  const g = canvas.getContext('2d');
  const foot = [reach, reach + 60] as const;
  g.translate(...foot);
  film(g, ((index % frames) + 0.5) / frames, (Math.floor(index / frames) * 2 * Math.PI) / dirs);
  const [dx, dy] = shifts[place];
  return { canvas, origin: [foot[0] - dx, foot[1] - dy] as const };
};

const length = ({ frames, dirs }: Reel) => frames * dirs;

/** Where each film begins in the pack "magic"; one sheet each. */
const starts = new Map<FilmName, number>();
let next = 1000;
for (const name of Object.keys(reels) as FilmName[]) {
  starts.set(name, next);
  next += Math.ceil(length(reels[name]) / 10) * 10;
}

const run = (folder: string, first: number, made: Reel): ImageSet => ({
  folder,
  first,
  last: first + length(made) - 1,
  step: length(made),
  frameCost: 1.5,
  draw: (frame) => paintReel(made, frame - first),
});

/** Pictures that the client asks for by fixed numbers, such as the stronger forms of a skill. */
const fixed: readonly (readonly [folder: string, first: number, made: Reel])[] = [
  ['magic', (starts.get('skyBlow') ?? 0) + 85, reel(slash(tints.bolt, 72, 3.1), 8, 'actor', 8)],
  ['magic', 600, reel(gathering(tints.blood), 10)],
  ['magic', 3900, reel(shell(tints.holy, 1.2), 3)],
  ['magic6', 690, reel(gathering(tints.holy), 10)],
  ['magic6', 720, reel(shell(tints.holy, 0.8), 3)],
  ['magic', 723, reel(shell(tints.life, 1.2), 3)],
  ['magic7-16', 80, reel(gathering(tints.blood), 8)],
  ['magic7-16', 90, reel(flames(tints.blood), 8, 'ground')],
  ['magic7-16', 100, reel(flames(tints.spirit), 8, 'ground')],
  ['magic7-16', 110, reel(flames(tints.ice), 8, 'ground')],
  ['magic7-16', 200, reel(gathering(tints.spirit), 4)],
  ['magic7-16', 710, reel(gathering(tints.blood), 10)],
  ['magic7-16', 730, reel(gathering(tints.blood), 1)],
  ['magic7-16', 750, reel(gathering(tints.blood), 10)],
  ['magic8-16', 80, reel(gathering(tints.ice), 10)],
  ['magic8-16', 90, reel(hail, 17, 'ground')],
  ['magic8-16', 110, reel(hail, 18, 'ground')],
  ['magic8-16', 130, reel(hail, 18, 'ground')],
  ['magic8-16', 580, reel(gathering(tints.spirit), 10)],
  ['effect', 352, reel(rising(tints.holy, 'body'), 20)],
  ['effect', 770, reel(pillar(tints.holy), 20)],
  ['effect', 800, reel(pillar(tints.spirit), 20, 'ground')],
  ['Effect', 0, reel(dust, 8, 'ground', 8)],
  ['prguse2', 110, reel(pillar(tints.holy), 15)],
];

export const imageSets: readonly ImageSet[] = [
  ...Array.from(starts, ([name, first]) => run('data/magic', first, reels[name])),
  ...fixed.map(([pack, first, made]) => run(`data/${pack}`, first, made)),
];

/** Where a film stands in the pack, and how long it is. */
export const part = (name: FilmName | undefined) =>
  name
    ? { start: starts.get(name) ?? 0, frame: reels[name].frames, dirs: reels[name].dirs }
    : { start: 0, frame: 0, dirs: 1 };

const row = ({ effect, id, name, mode, self, fly, hit }: Skill) => {
  const [own, flight, impact] = [part(self), part(fly), part(hit)];
  return {
    type: effect,
    id,
    name,
    fl_name: 'data/magic/',
    self_start: own.start,
    self_frame: own.frame,
    self_empty: 0,
    self_dir: own.dirs,
    fly_start: flight.start,
    fly_frame: flight.frame,
    fly_empty: 0,
    gethit_start: impact.start,
    gethit_frame: impact.frame,
    mode,
  };
};

/** "json/skill.json". */
export const skillTable = () => skills.map(row);

/** "json/blendmode.txt": what is drawn as light. */
const blendTable = () => ['effect,352,371', 'humeffect,0,1199'].join('\r\n');

export const jobs: readonly ArtJob[] = [
  file('json/skill.json', () => JSON.stringify(skillTable())),
  file('json/blendmode.txt', blendTable),
];
