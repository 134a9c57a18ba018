import { seededRandom } from '../../../data/random';
import { type ArtJob, fileJob } from '../../kit/job';
import { Synthesizer } from './synthesizer';

/** The five steps of the scale, in half tones from the root. */
const scaleHalfTones = [0, 2, 4, 7, 9] as const;
const frequencyOfStep = (rootFrequency: number, step: number) => {
  const octave = Math.floor(step / scaleHalfTones.length);
  const halfTones = scaleHalfTones[step % scaleHalfTones.length] ?? 0;
  return rootFrequency * 2 ** (octave + halfTones / 12);
};

/** In a melody. */
const STEPS_PER_BEAT = 2;
const STEPS_PER_BAR = 8;
const BEATS_PER_BASS_NOTE = 2;

/** Rough time to make a tune. */
const TUNE_COST_MS = 1500;

interface Tune {
  /** Frequency of step 0, in hertz. */
  rootFrequency: number;
  beatSeconds: number;
  /** Steps of the scale, one for each half beat; a dot is a rest. */
  melody: string;
  /** Deep notes, one for each two beats. */
  bass: string;
  /** Volume of the soft long tones under the strings. */
  padVolume: number;
}

/** Reads a step of the scale, or `undefined` for a rest. Digits are steps; letters from "a" on go on above 9. */
const parseStep = (notes: string, index: number) => {
  const symbol = notes[index];
  return symbol === undefined || symbol === '.' ? undefined : Number.parseInt(symbol, 36);
};

/** Makes an MP3 file of plucked strings over a slow bass. The end leads back to the beginning. */
const synthesizeTune = ({ rootFrequency, beatSeconds, melody, bass, padVolume }: Tune, seed: string): Uint8Array => {
  const synthesizer = new Synthesizer((melody.length * beatSeconds) / STEPS_PER_BEAT, seed, { loop: true });
  const random = seededRandom(`${seed}touch`);
  for (let i = 0; i < melody.length; i++) {
    const step = parseStep(melody, i);
    if (step === undefined) continue;
    const start = (i * beatSeconds) / STEPS_PER_BEAT + random() * 0.012;
    synthesizer.addPluckedString({
      start,
      duration: 2.6,
      frequency: frequencyOfStep(rootFrequency, step),
      volume: 0.42 + random() * 0.14,
    });
    // The first note of each bar also sounds an octave higher.
    if (i % STEPS_PER_BAR === 0)
      synthesizer.addPluckedString({
        start: start + 0.05,
        duration: 2,
        frequency: frequencyOfStep(rootFrequency, step + scaleHalfTones.length),
        volume: 0.16,
      });
  }
  for (let i = 0; i < bass.length; i++) {
    const step = parseStep(bass, i);
    if (step === undefined) continue;
    const start = i * beatSeconds * BEATS_PER_BASS_NOTE;
    synthesizer.addPluckedString({
      start,
      duration: 3.2,
      frequency: frequencyOfStep(rootFrequency / 4, step),
      volume: 0.5,
    });
    if (padVolume === 0) continue;
    const frequency = frequencyOfStep(rootFrequency / 2, step);
    synthesizer.addTone({
      start,
      duration: beatSeconds * 4,
      fromFrequency: frequency,
      toFrequency: frequency,
      volume: padVolume,
      attack: 0.4,
    });
  }
  return synthesizer.encodeMp3();
};

const tunes: Readonly<Record<string, Tune>> = {
  'log-in-long2': {
    rootFrequency: 220,
    beatSeconds: 0.62,
    melody: '5..789.a8..7.5.4.5..7.89.7..5...5.7.8.a.c..a.98.7..8.75.4..5....',
    bass: '0.3.1.2.0.4.3.0.',
    padVolume: 0.05,
  },
  'sellect-loop2': {
    rootFrequency: 196,
    beatSeconds: 0.7,
    melody: '7...8.a.9...8.7.5...7.8.4.......5...7.8.a...9.7.8.7.5.4.5.......',
    bass: '0.2.3.1.0.3.4.0.',
    padVolume: 0.07,
  },
  town: {
    rootFrequency: 261.6,
    beatSeconds: 0.54,
    melody: '5.7.8.7.5.4.3.4.5.7.8.a.9.8.7...8.9.a.8.7.5.4.5.7.5.4.3.5.......',
    bass: '0.1.3.2.0.4.3.0.',
    padVolume: 0.03,
  },
  cave: {
    rootFrequency: 146.8,
    beatSeconds: 0.86,
    melody: '5.......4...3.......2...4.......5.......7...5...4.......2.......',
    bass: '0.0.2.1.0.0.1.0.',
    padVolume: 0.12,
  },
};

export const jobs: readonly ArtJob[] = Object.entries(tunes).map(([name, tune]) =>
  fileJob(`wav/${name}.mp3`, () => synthesizeTune(tune, name), TUNE_COST_MS),
);
