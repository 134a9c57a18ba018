import { type MonsterKind, monsters } from '../../../data/cast';
import { type FilmName, skills } from '../../../data/skills';
import { type ArtJob, file } from '../../kit/job';
import { Score } from './synth';

type Play = (score: Score) => void;

const step =
  (bright: number, loud: number): Play =>
  (s) => {
    s.noise(0, 0.1, bright, loud, 0.02);
    s.tone(0, 0.07, 110, 70, loud * 0.5, 0.02);
  };
const swing =
  (bright: number, pitch?: number): Play =>
  (s) => {
    s.noise(0, 0.26, bright, 0.45, 0.45);
    if (pitch) s.ring(0.1, 0.35, pitch, 0.1);
  };
const blow =
  (bright: number, deep: number, pitch?: number): Play =>
  (s) => {
    s.noise(0, 0.14, bright, 0.6, 0.01);
    s.tone(0, 0.16, deep, deep * 0.5, 0.55, 0.01);
    if (pitch) s.ring(0, 0.5, pitch, 0.2);
  };
const voice =
  (pitch: number, fall: number, seconds: number): Play =>
  (s) => {
    s.tone(0, seconds, pitch, pitch * fall, 0.34, 0.1);
    s.tone(0, seconds, pitch * 1.5, pitch * 1.5 * fall, 0.12, 0.1);
    s.noise(0, seconds, 0.25, 0.1, 0.1);
  };
const click =
  (pitch: number, wood = 0.2): Play =>
  (s) => {
    s.ring(0, 0.2, pitch, 0.22);
    s.noise(0, 0.03, 0.6, wood, 0.05);
  };
const chimes =
  (notes: readonly number[], gap: number, loud = 0.22): Play =>
  (s) => {
    notes.forEach((pitch, i) => {
      s.ring(i * gap, 0.8, pitch, loud);
    });
  };

const spells = {
  'magic-blade': swing(0.5, 900),
  'magic-cast': (s) => {
    s.tone(0, 0.6, 320, 720, 0.2, 0.5);
    s.tone(0.05, 0.6, 480, 1080, 0.1, 0.5);
  },
  'magic-fire': (s) => {
    s.noise(0, 0.75, 0.12, 0.75, 0.06);
    s.tone(0, 0.4, 120, 46, 0.5, 0.02);
  },
  'magic-ice': chimes([2093, 1760, 2637, 1568], 0.07, 0.13),
  'magic-bolt': (s) => {
    s.noise(0, 0.12, 0.9, 0.7, 0.01);
    s.noise(0.08, 0.8, 0.06, 0.9, 0.05);
  },
  'magic-heal': chimes([784, 988, 1175, 1568], 0.09, 0.14),
  'magic-dark': (s) => {
    s.tone(0, 0.7, 260, 90, 0.4, 0.15);
    s.noise(0, 0.6, 0.1, 0.35, 0.3);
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
  const hiss: Play = (s) => s.noise(0, 0.25, bright, 0.22, 0.2);
  return [
    [`${number}-2`, (s: Score) => [hiss(s), voice(pitch * 1.1, 0.8, 0.28)(s)]],
    [`${number}-4`, voice(pitch * 1.3, 0.7, 0.2)],
    [`${number}-5`, voice(pitch, 0.45, 0.6)],
  ] as const;
});

const deepSword = blow(0.35, 120, 700);

/** One-shot sounds by file name, without its ending, and their length in seconds. */
const sounds: Readonly<Record<string, readonly [seconds: number, play: Play]>> = {
  1: [0.12, step(0.16, 0.34)],
  2: [0.12, step(0.2, 0.3)],
  3: [0.12, step(0.24, 0.42)],
  4: [0.12, step(0.28, 0.38)],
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
  108: [0.5, (s) => [0, 0.1, 0.2].map((at, i) => s.tone(at, 0.12, 300 + i * 60, 520 + i * 60, 0.3, 0.2))],
  110: [0.9, spells['magic-cast']],
  111: [0.5, click(1250)],
  112: [0.3, (s) => s.noise(0, 0.22, 0.25, 0.4, 0.2)],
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
  file(
    `wav/${name}.mp3`,
    () => {
      const score = new Score(seconds, name);
      play(score);
      return score.mp3();
    },
    30,
  );

const filmSounds: Partial<Record<FilmName, SpellSound>> = {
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
const soundTable = (): { id: number; type: string }[] => [
  ...skills.flatMap(({ id, self, fly, hit }) => {
    const number = 10000 + 10 * id;
    const cast = self && (filmSounds[self] ?? 'magic-cast');
    const end = (hit && filmSounds[hit]) ?? (fly && filmSounds[fly]);
    return [
      ...(cast ? [0, 1].map((sex) => ({ id: number + sex, type: `${cast}.wav` })) : []),
      ...(end ? [{ id: number + 2, type: `${end}.wav` }] : []),
    ];
  }),
  ...monsterSounds.map(([name], i) => ({ id: 1000 + i, type: `${name}.wav` })),
];

export const jobs: readonly ArtJob[] = [
  file('json/sound.json', () => JSON.stringify(soundTable())),
  ...Object.entries(sounds).map(([name, [seconds, play]]) => soundFile(name, seconds, play)),
];
