import { type MonsterKind, monsters } from '../../../data/cast';
import { type AnimationName, skillAnimations } from '../../../data/skills';
import { type ArtJob, fileJob } from '../../kit/job';
import { Score } from './synth';

type Play = (score: Score) => void;

const footstep =
  (bright: number, loud: number): Play =>
  (score) => {
    score.noise({ seconds: 0.1, bright, loud, rise: 0.02 });
    score.tone({ seconds: 0.07, from: 110, to: 70, loud: loud * 0.5, rise: 0.02 });
  };
/** A weapon that cuts through the air. With a pitch, its metal rings. */
const swing =
  (bright: number, pitch?: number): Play =>
  (score) => {
    score.noise({ seconds: 0.26, bright, loud: 0.45, rise: 0.45 });
    if (pitch) score.ring({ at: 0.1, seconds: 0.35, pitch, loud: 0.1 });
  };
/** A weapon that hits a body. With a pitch, the armour rings. */
const blow =
  (bright: number, deep: number, pitch?: number): Play =>
  (score) => {
    score.noise({ seconds: 0.14, bright, loud: 0.6, rise: 0.01 });
    score.tone({ seconds: 0.16, from: deep, to: deep * 0.5, loud: 0.55, rise: 0.01 });
    if (pitch) score.ring({ seconds: 0.5, pitch, loud: 0.2 });
  };
/** A cry. `fall` is the ratio of its last pitch to its first. */
const voice =
  (pitch: number, fall: number, seconds: number): Play =>
  (score) => {
    score.tone({ seconds, from: pitch, to: pitch * fall, loud: 0.34, rise: 0.1 });
    score.tone({ seconds, from: pitch * 1.5, to: pitch * 1.5 * fall, loud: 0.12, rise: 0.1 });
    score.noise({ seconds, bright: 0.25, loud: 0.1, rise: 0.1 });
  };
const click =
  (pitch: number, wood = 0.2): Play =>
  (score) => {
    score.ring({ seconds: 0.2, pitch, loud: 0.22 });
    score.noise({ seconds: 0.03, bright: 0.6, loud: wood, rise: 0.05 });
  };
const chimes =
  (notes: readonly number[], gap: number, loud = 0.22): Play =>
  (score) => {
    notes.forEach((pitch, i) => {
      score.ring({ at: i * gap, seconds: 0.8, pitch, loud });
    });
  };
/** Somebody drinks. */
const gulps: Play = (score) => {
  for (const i of [0, 1, 2])
    score.tone({ at: i * 0.1, seconds: 0.12, from: 300 + i * 60, to: 520 + i * 60, loud: 0.3, rise: 0.2 });
};
const rustle: Play = (score) => score.noise({ seconds: 0.22, bright: 0.25, loud: 0.4, rise: 0.2 });

const spells = {
  'magic-blade': swing(0.5, 900),
  'magic-cast': (score) => {
    score.tone({ seconds: 0.6, from: 320, to: 720, loud: 0.2, rise: 0.5 });
    score.tone({ at: 0.05, seconds: 0.6, from: 480, to: 1080, loud: 0.1, rise: 0.5 });
  },
  'magic-fire': (score) => {
    score.noise({ seconds: 0.75, bright: 0.12, loud: 0.75, rise: 0.06 });
    score.tone({ seconds: 0.4, from: 120, to: 46, loud: 0.5, rise: 0.02 });
  },
  'magic-ice': chimes([2093, 1760, 2637, 1568], 0.07, 0.13),
  'magic-bolt': (score) => {
    score.noise({ seconds: 0.12, bright: 0.9, loud: 0.7, rise: 0.01 });
    score.noise({ at: 0.08, seconds: 0.8, bright: 0.06, loud: 0.9, rise: 0.05 });
  },
  'magic-heal': chimes([784, 988, 1175, 1568], 0.09, 0.14),
  'magic-dark': (score) => {
    score.tone({ seconds: 0.7, from: 260, to: 90, loud: 0.4, rise: 0.15 });
    score.noise({ seconds: 0.6, bright: 0.1, loud: 0.35, rise: 0.3 });
  },
} satisfies Record<string, Play>;
type SpellSound = keyof typeof spells;

const cries: Record<MonsterKind, readonly [pitch: number, bright: number]> = {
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
  const number = 200 + 10 * monsters[kind].look;
  const [pitch, bright] = cries[kind];
  const attack: Play = (score) => {
    score.noise({ seconds: 0.25, bright, loud: 0.22, rise: 0.2 });
    voice(pitch * 1.1, 0.8, 0.28)(score);
  };
  return [
    [`${number}-2`, attack],
    [`${number}-4`, voice(pitch * 1.3, 0.7, 0.2)],
    [`${number}-5`, voice(pitch, 0.45, 0.6)],
  ] as const;
});

const deepSword = blow(0.35, 120, 700);

/**
 * One-shot sounds by file name, without its ending, and their length in seconds. `src/defs/state/sounds.ts` tells when
 * the client plays most of them.
 */
const sounds: Readonly<Record<string, readonly [seconds: number, play: Play]>> = {
  1: [0.12, footstep(0.16, 0.34)],
  2: [0.12, footstep(0.2, 0.3)],
  3: [0.12, footstep(0.24, 0.42)],
  4: [0.12, footstep(0.28, 0.38)],
  50: [0.5, swing(0.7, 1500)],
  51: [0.4, swing(0.3)],
  52: [0.5, swing(0.55, 1100)],
  53: [0.5, swing(0.4, 800)],
  54: [0.5, swing(0.3, 520)],
  55: [0.4, swing(0.22)],
  56: [0.5, swing(0.35, 300)],
  57: [0.3, swing(0.18)],
  70: [0.3, blow(0.4, 130)],
  71: [0.3, blow(0.3, 95)],
  72: [0.3, blow(0.25, 150)],
  73: [0.25, blow(0.18, 110)],
  80: [0.6, deepSword],
  81: [0.6, blow(0.3, 90, 480)],
  82: [0.5, blow(0.3, 140, 560)],
  83: [0.4, blow(0.25, 110, 380)],
  103: [0.2, click(620)],
  105: [0.25, click(500, 0.3)],
  108: [0.5, gulps],
  110: [0.9, spells['magic-cast']],
  111: [0.5, click(1250)],
  112: [0.3, rustle],
  113: [0.4, click(2100)],
  114: [0.4, click(1500)],
  115: [0.5, chimes([1900, 2300, 2050], 0.05, 0.09)],
  116: [0.4, click(850, 0.35)],
  118: [0.2, click(980)],
  138: [0.3, voice(175, 0.75, 0.24)],
  139: [0.3, voice(390, 0.8, 0.24)],
  144: [0.8, voice(165, 0.5, 0.7)],
  145: [0.8, voice(370, 0.55, 0.7)],
  powerup: [1.6, chimes([523, 659, 784, 1047, 1319], 0.12)],
  'M51-0': [0.9, spells['magic-fire']],
  ...Object.fromEntries(Object.entries(spells).map(([name, play]) => [name, [1, play] as const])),
  ...Object.fromEntries(monsterSounds.map(([name, play]) => [name, [0.65, play] as const])),
};

const soundFile = (name: string, seconds: number, play: Play) =>
  fileJob(
    `wav/${name}.mp3`,
    () => {
      const score = new Score(seconds, name);
      play(score);
      return score.mp3();
    },
    30,
  );

const filmSounds: Partial<Record<AnimationName, SpellSound>> = {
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

/** "json/sound.json": casting sounds for men and women, explosions, and the monsters' voices. */
const soundTable = () => {
  const rows: { id: number; type: string }[] = [];
  for (const { id, self, fly, hit } of skillAnimations) {
    const firstId = 10000 + 10 * id;
    const cast = self && (filmSounds[self] ?? 'magic-cast');
    if (cast) for (const sex of [0, 1]) rows.push({ id: firstId + sex, type: `${cast}.wav` });
    const explosion = (hit && filmSounds[hit]) ?? (fly && filmSounds[fly]);
    if (explosion) rows.push({ id: firstId + 2, type: `${explosion}.wav` });
  }
  monsterSounds.forEach(([name], i) => {
    rows.push({ id: 1000 + i, type: `${name}.wav` });
  });
  return rows;
};

export const jobs: readonly ArtJob[] = [
  fileJob('json/sound.json', () => JSON.stringify(soundTable())),
  ...Object.entries(sounds).map(([name, [seconds, play]]) => soundFile(name, seconds, play)),
];
