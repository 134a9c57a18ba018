import { createCanvas } from '@napi-rs/canvas';
import { type AnimationName, type Skill, skillAnimations } from '../../../data/skills';
import type { ImageSet } from '../../kit/image-set';
import { type ArtJob, fileJob } from '../../kit/job';
import * as blows from './blows';
import { type Film, tints } from './brushes';
import * as charms from './charms';
import * as elements from './elements';

/**
 * The client shifts effects on actors by (-25, 20), those on the ground not at all. "both" is for effects that it shows
 * in either way: their shift lies halfway between.
 */
type Place = 'actor' | 'ground' | 'both';
const shifts: Record<Place, readonly [number, number]> = { actor: [25, 20], ground: [0, 0], both: [12, 10] };

interface Reel {
  film: Film;
  frames: number;
  /** Number of directions; each has pictures of its own. */
  dirs: 1 | 8 | 16;
  place: Place;
  /** How far the effect reaches to each side, in pixels. */
  reach: number;
}

const reel = (film: Film, frames: number, options: Partial<Omit<Reel, 'film' | 'frames'>> = {}): Reel => ({
  film,
  frames,
  dirs: 1,
  place: 'actor',
  reach: 112,
  ...options,
});

const { slash, thrust } = blows;
const { gathering, explosion } = elements;

const burningSlash = slash({ tint: tints.fire, reach: 54, wide: 1.8, thick: 22, decoration: blows.burning(54) });
const sparkingSlash = slash({ tint: tints.spirit, reach: 62, wide: 2.9, thick: 24, decoration: blows.sparking(62) });

const reels: Record<AnimationName, Reel> = {
  powerBlow: reel(slash({ tint: tints.holy, reach: 48, wide: 1.5, thick: 20 }), 6, { dirs: 8 }),
  thrust: reel(thrust({ tint: tints.ice, long: 84, thick: 6 }), 6, { dirs: 8 }),
  crescent: reel(slash({ tint: tints.ice, reach: 62, wide: 2.5, thick: 22 }), 6, { dirs: 8 }),
  fireBlow: reel(burningSlash, 6, { dirs: 8 }),
  thunderBlow: reel(sparkingSlash, 6, { dirs: 8 }),
  castFire: reel(gathering(tints.fire, 'fire'), 8),
  castIce: reel(gathering(tints.ice, 'ice'), 8),
  castBolt: reel(gathering(tints.bolt, 'bolt'), 8),
  castHoly: reel(gathering(tints.holy), 8),
  castSpirit: reel(gathering(tints.spirit), 8),
  fireball: reel(elements.fireball, 4, { place: 'ground', dirs: 16 }),
  fireBurst: reel(explosion(38), 8),
  repel: reel(elements.fireRing(84), 8),
  fireLine: reel(explosion(32, 'line'), 8, { place: 'ground' }),
  lightRay: reel(elements.lightRay(thrust({ tint: tints.bolt, long: 215, thick: 9 })), 6, { dirs: 8, reach: 240 }),
  lightning: reel(elements.lightning, 8, { reach: 160 }),
  fireWall: reel(elements.fireWall(tints.fire), 8, { place: 'ground' }),
  explosion: reel(explosion(80, 'large'), 10, { place: 'both' }),
  hail: reel(elements.hail, 14, { place: 'both' }),
  shell: reel(elements.iceShell, 8),
  teleport: reel(elements.teleport, 10),
  heal: reel(charms.heal, 10),
  poison: reel(gathering(tints.venom), 8),
  poisonHit: reel(charms.poisonHit, 10),
  charm: reel(charms.charm, 4, { place: 'ground', dirs: 16 }),
  charmHit: reel(charms.charmHit, 8),
  summon: reel(charms.summonBones, 10),
  hide: reel(charms.mist('150,110,190', 26, 'hide'), 10),
  darkBall: reel(charms.darkBall, 4, { place: 'ground', dirs: 16 }),
  darkBurst: reel(charms.darkBurst, 8),
  sunBlow: reel(thrust({ tint: tints.holy, long: 185, thick: 12, rays: true }), 8, { dirs: 8, reach: 210 }),
  throw: reel(slash({ tint: tints.steel, reach: 40, wide: 1.3, thick: 14 }), 6),
  flyingBlade: reel(blows.flyingBlade, 4, { place: 'ground', dirs: 16 }),
  bladeHit: reel(blows.cuts(tints.steel), 6),
  stamp: reel(blows.quake(34), 6),
  quake: reel(blows.quake(88), 10, { place: 'both' }),
  breath: reel(blows.fury, 8),
  vigour: reel(blows.vigour, 10),
  howl: reel(charms.howl, 10),
  stun: reel(charms.stun, 10),
  banish: reel(charms.banish, 10),
  castWind: reel(gathering(tints.wind), 8),
  whirlwind: reel(elements.whirlwind, 14, { place: 'both' }),
  meteors: reel(elements.meteors, 14, { place: 'both', reach: 140 }),
  thunderRing: reel(elements.thunderRing, 10),
  skyFire: reel(elements.skyFire, 10, { place: 'both', reach: 150 }),
  renewal: reel(elements.renewal, 10),
  summonFire: reel(charms.summonFire, 10),
  poisonCloud: reel(charms.poisonCloud, 14, { place: 'both' }),
  charmStorm: reel(charms.charmStorm, 14, { place: 'both' }),
  bonds: reel(charms.bonds, 8, { place: 'ground' }),
  healAll: reel(charms.healAll, 12, { place: 'both' }),
  revive: reel(charms.revive, 14, { place: 'both' }),
  summonBeast: reel(charms.summonBeast, 10),
  magicWard: reel(charms.magicWard, 8),
  armourWard: reel(charms.armourWard, 8),
  hideAll: reel(charms.mist('236,240,244', 62, 'hideAll'), 10),
  insight: reel(charms.insight, 10),
  shadowStep: reel(charms.shadowStep, 8),
  sacredShield: reel(charms.sacredShield, 8),
  // Must be the last: the client plays its second half from a fixed number behind it (see `fixedReels`).
  skyBlow: reel(blows.skyBlow, 8, { dirs: 8, reach: 130 }),
};

/** How much farther than `reach` a picture goes upwards, in pixels. */
const extraHeight = 60;

const paintReel = ({ film, frames, dirs, place, reach }: Reel, index: number) => {
  const canvas = createCanvas(reach * 2, reach * 2 + extraHeight);
  const g = canvas.getContext('2d');
  const foot = [reach, reach + extraHeight] as const;
  g.translate(...foot);
  const t = ((index % frames) + 0.5) / frames;
  const angle = (Math.floor(index / frames) * 2 * Math.PI) / dirs;
  film(g, t, angle);
  const [dx, dy] = shifts[place];
  return { canvas, origin: [foot[0] - dx, foot[1] - dy] as const };
};

const pictureCount = ({ frames, dirs }: Reel) => frames * dirs;

/** Where each film begins in the pack "magic"; one sheet each. */
const starts = new Map<AnimationName, number>();
let nextStart = 1000;
for (const name of Object.keys(reels) as AnimationName[]) {
  starts.set(name, nextStart);
  nextStart += Math.ceil(pictureCount(reels[name]) / 10) * 10;
}

const reelSet = (folder: string, first: number, source: Reel): ImageSet => ({
  folder,
  first,
  last: first + pictureCount(source) - 1,
  framesPerSheet: pictureCount(source),
  frameCost: 1.5,
  draw: (frame) => paintReel(source, frame - first),
});

/** Pictures that the client asks for by fixed numbers, such as the stronger forms of a skill. */
const fixedReels: readonly (readonly [pack: string, first: number, source: Reel])[] = [
  ['magic', (starts.get('skyBlow') ?? 0) + 85, reel(blows.skyBlow, 8, { dirs: 8, reach: 130 })],
  ['magic', 600, reel(gathering(tints.blood), 10)],
  ['magic', 3900, reel(charms.sacredShield, 3)],
  ['magic6', 690, reel(gathering(tints.holy), 10)],
  ['magic6', 720, reel(charms.sacredShield, 3)],
  ['magic', 723, reel(charms.armourWard, 3)],
  ['magic7-16', 80, reel(gathering(tints.blood), 8)],
  ['magic7-16', 90, reel(elements.fireWall(tints.blood), 8, { place: 'ground' })],
  ['magic7-16', 100, reel(elements.fireWall(tints.spirit), 8, { place: 'ground' })],
  ['magic7-16', 110, reel(elements.fireWall(tints.ice), 8, { place: 'ground' })],
  ['magic7-16', 200, reel(gathering(tints.spirit), 4)],
  ['magic7-16', 710, reel(gathering(tints.blood), 10)],
  ['magic7-16', 730, reel(gathering(tints.blood), 1)],
  ['magic7-16', 750, reel(gathering(tints.blood), 10)],
  ['magic8-16', 80, reel(gathering(tints.ice), 10)],
  ['magic8-16', 90, reel(elements.hail, 17, { place: 'ground' })],
  ['magic8-16', 110, reel(elements.hail, 18, { place: 'ground' })],
  ['magic8-16', 130, reel(elements.hail, 18, { place: 'ground' })],
  ['magic8-16', 580, reel(gathering(tints.spirit), 10)],
  ['effect', 352, reel(charms.rising(tints.holy, 'body'), 20)],
  ['effect', 770, reel(charms.pillar(tints.holy), 20)],
  ['effect', 800, reel(charms.pillar(tints.spirit), 20, { place: 'ground' })],
  ['Effect', 0, reel(charms.dust, 8, { place: 'ground', dirs: 8 })],
  ['prguse2', 110, reel(charms.pillar(tints.holy), 15)],
];

export const imageSets: readonly ImageSet[] = [
  ...Array.from(starts, ([name, first]) => reelSet('data/magic', first, reels[name])),
  ...fixedReels.map(([pack, first, source]) => reelSet(`data/${pack}`, first, source)),
];

/** First picture of a film in the pack, pictures for each direction, and number of directions. */
export const filmPictures = (name: AnimationName | undefined) =>
  name
    ? { start: starts.get(name) ?? 0, frame: reels[name].frames, dirs: reels[name].dirs }
    : { start: 0, frame: 0, dirs: 1 };

const skillRow = ({ effect, id, name, mode, self, fly, hit }: Skill) => {
  const cast = filmPictures(self);
  const flight = filmPictures(fly);
  const impact = filmPictures(hit);
  return {
    type: effect,
    id,
    name,
    fl_name: 'data/magic/',
    self_start: cast.start,
    self_frame: cast.frame,
    self_empty: 0,
    self_dir: cast.dirs,
    fly_start: flight.start,
    fly_frame: flight.frame,
    fly_empty: 0,
    gethit_start: impact.start,
    gethit_frame: impact.frame,
    mode,
  };
};

/** The content of "json/skill.json". */
export const skillTable = () => skillAnimations.map(skillRow);

/** The content of "json/blendmode.txt": pictures that the client draws as light, by adding them to what is behind. */
const blendTable = () => ['effect,352,371', 'humeffect,0,1199'].join('\r\n');

export const jobs: readonly ArtJob[] = [
  fileJob('json/skill.json', () => JSON.stringify(skillTable())),
  fileJob('json/blendmode.txt', blendTable),
];
