import { createCanvas } from '@napi-rs/canvas';
import { type AnimationName, type Skill, skillAnimations } from '../../../data/skills';
import type { ImageSet } from '../../kit/image-set';
import { type ArtJob, fileJob } from '../../kit/job';
import { FULL_CIRCLE } from '../../kit/paint';
import * as blows from './blows';
import { type EffectAnimation, tints } from './brushes';
import * as charms from './charms';
import * as elements from './elements';

/**
 * The client shifts effects on actors 25 pixels to the left and 20 up, those on the ground not at all. "both" is for
 * effects that it shows in either way: their shift lies halfway between.
 */
type Placement = 'actor' | 'ground' | 'both';
/** What makes up for the client's shift, in pixels. */
const originOffsets: Record<Placement, readonly [x: number, y: number]> = {
  actor: [25, 20],
  ground: [0, 0],
  both: [12, 10],
};

interface Effect {
  draw: EffectAnimation;
  /** Frames of the animation, for each direction. */
  frameCount: number;
  /** Each direction has frames of its own. */
  directionCount: 1 | 8 | 16;
  placement: Placement;
  /** How far the effect reaches to each side, in pixels. */
  halfWidth: number;
}

const defineEffect = (
  draw: EffectAnimation,
  frameCount: number,
  options: Partial<Omit<Effect, 'draw' | 'frameCount'>> = {},
): Effect => ({
  draw,
  frameCount,
  directionCount: 1,
  placement: 'actor',
  halfWidth: 112,
  ...options,
});

const { createSlashAnimation, createThrustAnimation } = blows;
const { createCastingAnimation, createExplosionAnimation, createFireWallAnimation } = elements;

const powerSlash = createSlashAnimation({ tint: tints.holy, radius: 48, halfAngle: 1.5, thickness: 20 });
const wideSlash = createSlashAnimation({ tint: tints.ice, radius: 62, halfAngle: 2.5, thickness: 22 });
const burningSlash = createSlashAnimation({
  tint: tints.fire,
  radius: 54,
  halfAngle: 1.8,
  thickness: 22,
  drawDecoration: blows.createFlameDecoration(54),
});
const lightningSlash = createSlashAnimation({
  tint: tints.spirit,
  radius: 62,
  halfAngle: 2.9,
  thickness: 24,
  drawDecoration: blows.createLightningDecoration(62),
});
const throwingSlash = createSlashAnimation({ tint: tints.steel, radius: 40, halfAngle: 1.3, thickness: 14 });
const shortThrust = createThrustAnimation({ tint: tints.ice, length: 84, thickness: 6 });
const sunThrust = createThrustAnimation({ tint: tints.holy, length: 185, thickness: 12, hasSideRays: true });
const lightningRay = elements.createLightningRayAnimation(
  createThrustAnimation({ tint: tints.lightning, length: 215, thickness: 9 }),
);

const effects: Record<AnimationName, Effect> = {
  powerBlow: defineEffect(powerSlash, 6, { directionCount: 8 }),
  thrust: defineEffect(shortThrust, 6, { directionCount: 8 }),
  crescent: defineEffect(wideSlash, 6, { directionCount: 8 }),
  fireBlow: defineEffect(burningSlash, 6, { directionCount: 8 }),
  thunderBlow: defineEffect(lightningSlash, 6, { directionCount: 8 }),
  castFire: defineEffect(createCastingAnimation(tints.fire, 'fire'), 8),
  castIce: defineEffect(createCastingAnimation(tints.ice, 'ice'), 8),
  castBolt: defineEffect(createCastingAnimation(tints.lightning, 'lightning'), 8),
  castHoly: defineEffect(createCastingAnimation(tints.holy), 8),
  castSpirit: defineEffect(createCastingAnimation(tints.spirit), 8),
  fireball: defineEffect(elements.drawFireball, 4, { placement: 'ground', directionCount: 16 }),
  fireBurst: defineEffect(createExplosionAnimation(38), 8),
  repel: defineEffect(elements.createFireRingAnimation(84), 8),
  fireLine: defineEffect(createExplosionAnimation(32, 'line'), 8, { placement: 'ground' }),
  lightRay: defineEffect(lightningRay, 6, { directionCount: 8, halfWidth: 240 }),
  lightning: defineEffect(elements.drawLightningStrike, 8, { halfWidth: 160 }),
  fireWall: defineEffect(createFireWallAnimation(tints.fire), 8, { placement: 'ground' }),
  explosion: defineEffect(createExplosionAnimation(80, 'large'), 10, { placement: 'both' }),
  hail: defineEffect(elements.drawHail, 14, { placement: 'both' }),
  shell: defineEffect(elements.drawIceShell, 8),
  teleport: defineEffect(elements.drawTeleport, 10),
  heal: defineEffect(charms.drawHealing, 10),
  poison: defineEffect(createCastingAnimation(tints.venom), 8),
  poisonHit: defineEffect(charms.drawPoisonBubbles, 10),
  charm: defineEffect(charms.drawFlyingCharm, 4, { placement: 'ground', directionCount: 16 }),
  charmHit: defineEffect(charms.drawCharmImpact, 8),
  summon: defineEffect(charms.drawSkeletonSummoning, 10),
  hide: defineEffect(charms.createMistAnimation('150,110,190', 26, 'hide'), 10),
  darkBall: defineEffect(charms.drawDarkBall, 4, { placement: 'ground', directionCount: 16 }),
  darkBurst: defineEffect(charms.drawDarkBurst, 8),
  sunBlow: defineEffect(sunThrust, 8, { directionCount: 8, halfWidth: 210 }),
  throw: defineEffect(throwingSlash, 6),
  flyingBlade: defineEffect(blows.drawFlyingBlade, 4, { placement: 'ground', directionCount: 16 }),
  bladeHit: defineEffect(blows.createCrossingCutsAnimation(tints.steel), 6),
  stamp: defineEffect(blows.createEarthquakeAnimation(34), 6),
  quake: defineEffect(blows.createEarthquakeAnimation(88), 10, { placement: 'both' }),
  breath: defineEffect(blows.drawBloodFire, 8),
  vigour: defineEffect(blows.drawRisingSpirals, 10),
  howl: defineEffect(charms.drawHowlingWolf, 10),
  stun: defineEffect(charms.drawStunningBell, 10),
  banish: defineEffect(charms.drawBurningCharm, 10),
  castWind: defineEffect(createCastingAnimation(tints.wind), 8),
  whirlwind: defineEffect(elements.drawWhirlwind, 14, { placement: 'both' }),
  meteors: defineEffect(elements.drawMeteorShower, 14, { placement: 'both', halfWidth: 140 }),
  thunderRing: defineEffect(elements.drawLightningRing, 10),
  skyFire: defineEffect(elements.drawFireColumn, 10, { placement: 'both', halfWidth: 150 }),
  renewal: defineEffect(elements.drawRisingDrops, 10),
  summonFire: defineEffect(charms.drawFireSummoning, 10),
  poisonCloud: defineEffect(charms.drawPoisonFog, 14, { placement: 'both' }),
  charmStorm: defineEffect(charms.drawCharmStorm, 14, { placement: 'both' }),
  bonds: defineEffect(charms.drawChainRing, 8, { placement: 'ground' }),
  healAll: defineEffect(charms.drawHealingRain, 12, { placement: 'both' }),
  revive: defineEffect(charms.drawReturningSoul, 14, { placement: 'both' }),
  summonBeast: defineEffect(charms.drawBeastSummoning, 10),
  magicWard: defineEffect(charms.drawMagicWard, 8),
  armourWard: defineEffect(charms.drawGoldenScales, 8),
  hideAll: defineEffect(charms.createMistAnimation('236,240,244', 62, 'hideAll'), 10),
  insight: defineEffect(charms.drawOpeningEye, 10),
  shadowStep: defineEffect(charms.drawAfterimages, 8),
  sacredShield: defineEffect(charms.drawGoldenShield, 8),
  // Must be the last: the client plays its second half from a fixed number behind it (see `fixedFrameEffects`).
  skyBlow: defineEffect(blows.drawFallingBlade, 8, { directionCount: 8, halfWidth: 130 }),
};

/** How much farther than to the sides an effect reaches upwards, in pixels. */
const EXTRA_HEIGHT = 60;

/** `index` counts the frames of all directions, one direction after another. */
const renderEffectFrame = (effect: Effect, index: number) => {
  const { frameCount, directionCount, placement, halfWidth } = effect;
  const canvas = createCanvas(halfWidth * 2, halfWidth * 2 + EXTRA_HEIGHT);
  const g = canvas.getContext('2d');
  const feetX = halfWidth;
  const feetY = halfWidth + EXTRA_HEIGHT;
  g.translate(feetX, feetY);
  const progress = ((index % frameCount) + 0.5) / frameCount;
  const direction = (Math.floor(index / frameCount) * FULL_CIRCLE) / directionCount;
  effect.draw(g, progress, direction);
  // The client shifts some effects when it shows them. The origin makes up for that.
  const [offsetX, offsetY] = originOffsets[placement];
  return { canvas, origin: [feetX - offsetX, feetY - offsetY] as const };
};

const countFrames = ({ frameCount, directionCount }: Effect) => frameCount * directionCount;

/** Number of each effect's first frame in the pack "magic": a multiple of ten. Each effect has one sheet. */
const firstFrames = new Map<AnimationName, number>();
let nextFirstFrame = 1000;
for (const name of Object.keys(effects) as AnimationName[]) {
  firstFrames.set(name, nextFirstFrame);
  nextFirstFrame += Math.ceil(countFrames(effects[name]) / 10) * 10;
}

const createEffectImageSet = (folder: string, first: number, effect: Effect): ImageSet => ({
  folder,
  first,
  last: first + countFrames(effect) - 1,
  framesPerSheet: countFrames(effect),
  frameCostMs: 1.5,
  draw: (frame) => renderEffectFrame(effect, frame - first),
});

/** Distance in frames from the first to the second half of the sky blow. The client counts on it. */
const SKY_BLOW_SECOND_HALF_OFFSET = 85;

/** Effects that the client asks for by fixed frame numbers, such as the stronger forms of a skill. */
const fixedFrameEffects: readonly (readonly [pack: string, firstFrame: number, effect: Effect])[] = [
  ['magic', (firstFrames.get('skyBlow') ?? 0) + SKY_BLOW_SECOND_HALF_OFFSET, effects.skyBlow],
  ['magic', 600, defineEffect(createCastingAnimation(tints.blood), 10)],
  ['magic', 3900, defineEffect(charms.drawGoldenShield, 3)],
  ['magic6', 690, defineEffect(createCastingAnimation(tints.holy), 10)],
  ['magic6', 720, defineEffect(charms.drawGoldenShield, 3)],
  ['magic', 723, defineEffect(charms.drawGoldenScales, 3)],
  ['magic7-16', 80, defineEffect(createCastingAnimation(tints.blood), 8)],
  ['magic7-16', 90, defineEffect(createFireWallAnimation(tints.blood), 8, { placement: 'ground' })],
  ['magic7-16', 100, defineEffect(createFireWallAnimation(tints.spirit), 8, { placement: 'ground' })],
  ['magic7-16', 110, defineEffect(createFireWallAnimation(tints.ice), 8, { placement: 'ground' })],
  ['magic7-16', 200, defineEffect(createCastingAnimation(tints.spirit), 4)],
  ['magic7-16', 710, defineEffect(createCastingAnimation(tints.blood), 10)],
  ['magic7-16', 730, defineEffect(createCastingAnimation(tints.blood), 1)],
  ['magic7-16', 750, defineEffect(createCastingAnimation(tints.blood), 10)],
  ['magic8-16', 80, defineEffect(createCastingAnimation(tints.ice), 10)],
  ['magic8-16', 90, defineEffect(elements.drawHail, 17, { placement: 'ground' })],
  ['magic8-16', 110, defineEffect(elements.drawHail, 18, { placement: 'ground' })],
  ['magic8-16', 130, defineEffect(elements.drawHail, 18, { placement: 'ground' })],
  ['magic8-16', 580, defineEffect(createCastingAnimation(tints.spirit), 10)],
  ['effect', 352, defineEffect(charms.createRisingLightsAnimation(tints.holy, 'body'), 20)],
  ['effect', 770, defineEffect(charms.createLightPillarAnimation(tints.holy), 20)],
  ['effect', 800, defineEffect(charms.createLightPillarAnimation(tints.spirit), 20, { placement: 'ground' })],
  ['Effect', 0, defineEffect(charms.drawDust, 8, { placement: 'ground', directionCount: 8 })],
  ['prguse2', 110, defineEffect(charms.createLightPillarAnimation(tints.holy), 15)],
];

export const imageSets: readonly ImageSet[] = [
  ...Array.from(firstFrames, ([name, firstFrame]) => createEffectImageSet('data/magic', firstFrame, effects[name])),
  ...fixedFrameEffects.map(([pack, firstFrame, effect]) => createEffectImageSet(`data/${pack}`, firstFrame, effect)),
];

interface EffectFrames {
  /** Number of the first frame in the pack "magic". */
  firstFrame: number;
  /** Frames for each direction. */
  frameCount: number;
  directionCount: number;
}

/** Where the frames of an effect are. Without a name, there are none. */
export const getEffectFrames = (name: AnimationName | undefined): EffectFrames => {
  if (!name) return { firstFrame: 0, frameCount: 0, directionCount: 1 };
  const { frameCount, directionCount } = effects[name];
  return { firstFrame: firstFrames.get(name) ?? 0, frameCount, directionCount };
};

/** A row of "json/skill.json", by which the client finds the animations of a skill. */
const createSkillRow = ({ effect, id, name, mode, self, fly, hit }: Skill) => {
  const cast = getEffectFrames(self);
  const flight = getEffectFrames(fly);
  const impact = getEffectFrames(hit);
  return {
    type: effect,
    id,
    name,
    fl_name: 'data/magic/',
    self_start: cast.firstFrame,
    self_frame: cast.frameCount,
    self_empty: 0,
    self_dir: cast.directionCount,
    fly_start: flight.firstFrame,
    fly_frame: flight.frameCount,
    fly_empty: 0,
    gethit_start: impact.firstFrame,
    gethit_frame: impact.frameCount,
    mode,
  };
};

/** The content of "json/skill.json". */
export const createSkillTable = () => skillAnimations.map(createSkillRow);

/**
 * The content of "json/blendmode.txt". Each line names a pack, and the first and last of its pictures that the client
 * draws as light, by adding them to what is behind: the lights that rise around a body, and the wings.
 */
const createBlendModeTable = () => ['effect,352,371', 'humeffect,0,1199'].join('\r\n');

export const jobs: readonly ArtJob[] = [
  fileJob('json/skill.json', () => JSON.stringify(createSkillTable())),
  fileJob('json/blendmode.txt', createBlendModeTable),
];
