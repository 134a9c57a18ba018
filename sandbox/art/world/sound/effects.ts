import { type MonsterKind, monsters } from '../../../data/cast';
import { type AnimationName, skillAnimations } from '../../../data/skills';
import { type ArtJob, fileJob } from '../../kit/job';
import { Synthesizer } from './synthesizer';

type SoundRecipe = (synthesizer: Synthesizer) => void;

const footstepSound =
  (brightness: number, volume: number): SoundRecipe =>
  (synthesizer) => {
    synthesizer.addNoise({ duration: 0.1, brightness, volume, attack: 0.02 });
    synthesizer.addTone({ duration: 0.07, fromFrequency: 110, toFrequency: 70, volume: volume * 0.5, attack: 0.02 });
  };
/** A weapon that cuts through the air. Its metal rings if `ringFrequency` is given. */
const swingSound =
  (brightness: number, ringFrequency?: number): SoundRecipe =>
  (synthesizer) => {
    synthesizer.addNoise({ duration: 0.26, brightness, volume: 0.45, attack: 0.45 });
    if (ringFrequency) synthesizer.addMetalRing({ start: 0.1, duration: 0.35, frequency: ringFrequency, volume: 0.1 });
  };
/** A weapon that hits a body. The armour rings if `ringFrequency` is given. */
const hitSound =
  (brightness: number, thudFrequency: number, ringFrequency?: number): SoundRecipe =>
  (synthesizer) => {
    synthesizer.addNoise({ duration: 0.14, brightness, volume: 0.6, attack: 0.01 });
    synthesizer.addTone({
      duration: 0.16,
      fromFrequency: thudFrequency,
      toFrequency: thudFrequency * 0.5,
      volume: 0.55,
      attack: 0.01,
    });
    if (ringFrequency) synthesizer.addMetalRing({ duration: 0.5, frequency: ringFrequency, volume: 0.2 });
  };
/** The cry of a person or monster. `endRatio` is the ratio of its last frequency to its first. */
const crySound =
  (frequency: number, endRatio: number, duration: number): SoundRecipe =>
  (synthesizer) => {
    synthesizer.addTone({
      duration,
      fromFrequency: frequency,
      toFrequency: frequency * endRatio,
      volume: 0.34,
      attack: 0.1,
    });
    synthesizer.addTone({
      duration,
      fromFrequency: frequency * 1.5,
      toFrequency: frequency * 1.5 * endRatio,
      volume: 0.12,
      attack: 0.1,
    });
    synthesizer.addNoise({ duration, brightness: 0.25, volume: 0.1, attack: 0.1 });
  };
const clickSound =
  (frequency: number, noiseVolume = 0.2): SoundRecipe =>
  (synthesizer) => {
    synthesizer.addMetalRing({ duration: 0.2, frequency, volume: 0.22 });
    synthesizer.addNoise({ duration: 0.03, brightness: 0.6, volume: noiseVolume, attack: 0.05 });
  };
/** Bells that are struck one after another, `interval` seconds apart. */
const chimeSound =
  (frequencies: readonly number[], interval: number, volume = 0.22): SoundRecipe =>
  (synthesizer) => {
    frequencies.forEach((frequency, i) => {
      synthesizer.addMetalRing({ start: i * interval, duration: 0.8, frequency, volume });
    });
  };
const drinkingSound: SoundRecipe = (synthesizer) => {
  for (const i of [0, 1, 2])
    synthesizer.addTone({
      start: i * 0.1,
      duration: 0.12,
      fromFrequency: 300 + i * 60,
      toFrequency: 520 + i * 60,
      volume: 0.3,
      attack: 0.2,
    });
};
const rustlingSound: SoundRecipe = (synthesizer) =>
  synthesizer.addNoise({ duration: 0.22, brightness: 0.25, volume: 0.4, attack: 0.2 });

const spellSounds = {
  'magic-blade': swingSound(0.5, 900),
  'magic-cast': (synthesizer) => {
    synthesizer.addTone({ duration: 0.6, fromFrequency: 320, toFrequency: 720, volume: 0.2, attack: 0.5 });
    synthesizer.addTone({
      start: 0.05,
      duration: 0.6,
      fromFrequency: 480,
      toFrequency: 1080,
      volume: 0.1,
      attack: 0.5,
    });
  },
  'magic-fire': (synthesizer) => {
    synthesizer.addNoise({ duration: 0.75, brightness: 0.12, volume: 0.75, attack: 0.06 });
    synthesizer.addTone({ duration: 0.4, fromFrequency: 120, toFrequency: 46, volume: 0.5, attack: 0.02 });
  },
  'magic-ice': chimeSound([2093, 1760, 2637, 1568], 0.07, 0.13),
  'magic-bolt': (synthesizer) => {
    synthesizer.addNoise({ duration: 0.12, brightness: 0.9, volume: 0.7, attack: 0.01 });
    synthesizer.addNoise({ start: 0.08, duration: 0.8, brightness: 0.06, volume: 0.9, attack: 0.05 });
  },
  'magic-heal': chimeSound([784, 988, 1175, 1568], 0.09, 0.14),
  'magic-dark': (synthesizer) => {
    synthesizer.addTone({ duration: 0.7, fromFrequency: 260, toFrequency: 90, volume: 0.4, attack: 0.15 });
    synthesizer.addNoise({ duration: 0.6, brightness: 0.1, volume: 0.35, attack: 0.3 });
  },
} satisfies Record<string, SoundRecipe>;
type SpellSoundName = keyof typeof spellSounds;

const monsterVoices: Record<MonsterKind, readonly [frequency: number, brightness: number]> = {
  hen: [880, 0.5],
  deer: [420, 0.3],
  wolf: [210, 0.35],
  guard: [170, 0.3],
  skeleton: [300, 0.8],
  brute: [90, 0.2],
  spider: [520, 0.9],
  snake: [640, 0.95],
  boar: [120, 0.3],
  chief: [120, 0.4],
};

/** The client names a monster's sounds after its appearance; 2 is its attack, 4 a blow that it takes, 5 its death. */
const monsterSounds = (Object.keys(monsters) as MonsterKind[]).flatMap((kind) => {
  const soundNumber = 200 + 10 * monsters[kind].look;
  const [frequency, brightness] = monsterVoices[kind];
  const attackSound: SoundRecipe = (synthesizer) => {
    synthesizer.addNoise({ duration: 0.25, brightness, volume: 0.22, attack: 0.2 });
    crySound(frequency * 1.1, 0.8, 0.28)(synthesizer);
  };
  return [
    [`${soundNumber}-2`, attackSound],
    [`${soundNumber}-4`, crySound(frequency * 1.3, 0.7, 0.2)],
    [`${soundNumber}-5`, crySound(frequency, 0.45, 0.6)],
  ] as const;
});

const swordHitSound = hitSound(0.35, 120, 700);

/**
 * One-shot sounds by file name, without its ending, and their length in seconds. `src/defs/state/sounds.ts` tells when
 * the client plays most of them.
 */
const sounds: Readonly<Record<string, readonly [duration: number, recipe: SoundRecipe]>> = {
  1: [0.12, footstepSound(0.16, 0.34)],
  2: [0.12, footstepSound(0.2, 0.3)],
  3: [0.12, footstepSound(0.24, 0.42)],
  4: [0.12, footstepSound(0.28, 0.38)],
  50: [0.5, swingSound(0.7, 1500)],
  51: [0.4, swingSound(0.3)],
  52: [0.5, swingSound(0.55, 1100)],
  53: [0.5, swingSound(0.4, 800)],
  54: [0.5, swingSound(0.3, 520)],
  55: [0.4, swingSound(0.22)],
  56: [0.5, swingSound(0.35, 300)],
  57: [0.3, swingSound(0.18)],
  70: [0.3, hitSound(0.4, 130)],
  71: [0.3, hitSound(0.3, 95)],
  72: [0.3, hitSound(0.25, 150)],
  73: [0.25, hitSound(0.18, 110)],
  80: [0.6, swordHitSound],
  81: [0.6, hitSound(0.3, 90, 480)],
  82: [0.5, hitSound(0.3, 140, 560)],
  83: [0.4, hitSound(0.25, 110, 380)],
  103: [0.2, clickSound(620)],
  105: [0.25, clickSound(500, 0.3)],
  108: [0.5, drinkingSound],
  110: [0.9, spellSounds['magic-cast']],
  111: [0.5, clickSound(1250)],
  112: [0.3, rustlingSound],
  113: [0.4, clickSound(2100)],
  114: [0.4, clickSound(1500)],
  115: [0.5, chimeSound([1900, 2300, 2050], 0.05, 0.09)],
  116: [0.4, clickSound(850, 0.35)],
  118: [0.2, clickSound(980)],
  138: [0.3, crySound(175, 0.75, 0.24)],
  139: [0.3, crySound(390, 0.8, 0.24)],
  144: [0.8, crySound(165, 0.5, 0.7)],
  145: [0.8, crySound(370, 0.55, 0.7)],
  powerup: [1.6, chimeSound([523, 659, 784, 1047, 1319], 0.12)],
  'M51-0': [0.9, spellSounds['magic-fire']],
  ...Object.fromEntries(Object.entries(spellSounds).map(([name, recipe]) => [name, [1, recipe] as const])),
  ...Object.fromEntries(monsterSounds.map(([name, recipe]) => [name, [0.65, recipe] as const])),
};

/** Rough time to make a sound. */
const SOUND_COST_MS = 30;

const soundJob = (name: string, duration: number, recipe: SoundRecipe) =>
  fileJob(
    `wav/${name}.mp3`,
    () => {
      const synthesizer = new Synthesizer(duration, name);
      recipe(synthesizer);
      return synthesizer.encodeMp3();
    },
    SOUND_COST_MS,
  );

const animationSounds: Partial<Record<AnimationName, SpellSoundName>> = {
  fireBurst: 'magic-fire',
  repel: 'magic-fire',
  fireLine: 'magic-fire',
  fireWall: 'magic-fire',
  explosion: 'magic-fire',
  hail: 'magic-ice',
  shell: 'magic-ice',
  teleport: 'magic-ice',
  lightning: 'magic-bolt',
  lightRay: 'magic-bolt',
  heal: 'magic-heal',
  poison: 'magic-dark',
  poisonHit: 'magic-dark',
  charmHit: 'magic-dark',
  darkBurst: 'magic-dark',
  summon: 'magic-dark',
  powerBlow: 'magic-blade',
  thrust: 'magic-blade',
  crescent: 'magic-blade',
  fireBlow: 'magic-fire',
  thunderBlow: 'magic-bolt',
};

/** Ids under which the client looks up the sounds of a spell and of a monster. */
const FIRST_SPELL_SOUND_ID = 10000;
const FIRST_MONSTER_SOUND_ID = 1000;
const SOUND_IDS_PER_SPELL = 10;
/** Place of each sound among the ids of its spell. */
const spellSoundOffsets = { maleCast: 0, femaleCast: 1, impact: 2 };

/** "json/sound.json": the sounds of spells, for cast and impact, and the monsters' voices. */
const createSoundTable = () => {
  const rows: { id: number; type: string }[] = [];
  for (const { id, self, fly, hit } of skillAnimations) {
    const firstId = FIRST_SPELL_SOUND_ID + SOUND_IDS_PER_SPELL * id;
    const castSound = self && (animationSounds[self] ?? 'magic-cast');
    if (castSound)
      for (const offset of [spellSoundOffsets.maleCast, spellSoundOffsets.femaleCast])
        rows.push({ id: firstId + offset, type: `${castSound}.wav` });
    const impactSound = (hit && animationSounds[hit]) ?? (fly && animationSounds[fly]);
    if (impactSound) rows.push({ id: firstId + spellSoundOffsets.impact, type: `${impactSound}.wav` });
  }
  monsterSounds.forEach(([name], i) => {
    rows.push({ id: FIRST_MONSTER_SOUND_ID + i, type: `${name}.wav` });
  });
  return rows;
};

export const jobs: readonly ArtJob[] = [
  fileJob('json/sound.json', () => JSON.stringify(createSoundTable())),
  ...Object.entries(sounds).map(([name, [duration, recipe]]) => soundJob(name, duration, recipe)),
];
