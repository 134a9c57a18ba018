import { seededRandom } from '../../../data/random';
import { type ArtJob, fileJob } from '../../kit/job';
import { Score } from './synth';

/** The five steps of the scale, in half tones. */
const steps = [0, 2, 4, 7, 9] as const;
const pitchOf = (root: number, step: number) => {
  const octave = Math.floor(step / steps.length);
  const halfTones = steps[step % steps.length] ?? 0;
  return root * 2 ** (octave + halfTones / 12);
};

interface Tune {
  /** Pitch of step 0, in hertz. */
  root: number;
  /** Seconds of one beat. */
  beat: number;
  /** Steps of the scale, one for each half beat; a dot is a rest. */
  melody: string;
  /** Deep notes, one for each two beats. */
  bass: string;
  /** Loudness of the soft long tones under the strings. */
  air: number;
}

/** Digits are steps; letters from "a" on go on above 9. */
const stepAt = (text: string, i: number) => {
  const sign = text[i];
  return sign === undefined || sign === '.' ? undefined : Number.parseInt(sign, 36);
};

/** Plucked strings over a slow bass; the end leads back to the beginning. */
const play = ({ root, beat, melody, bass, air }: Tune, seed: string): Uint8Array => {
  const score = new Score((melody.length * beat) / 2, seed, { loop: true });
  const random = seededRandom(`${seed}touch`);
  for (let i = 0; i < melody.length; i++) {
    const step = stepAt(melody, i);
    if (step === undefined) continue;
    const at = (i * beat) / 2 + random() * 0.012;
    score.pluck({ at, seconds: 2.6, pitch: pitchOf(root, step), loud: 0.42 + random() * 0.14 });
    // The first note of each bar also sounds an octave higher.
    if (i % 8 === 0) score.pluck({ at: at + 0.05, seconds: 2, pitch: pitchOf(root, step + steps.length), loud: 0.16 });
  }
  for (let i = 0; i < bass.length; i++) {
    const step = stepAt(bass, i);
    if (step === undefined) continue;
    const at = i * beat * 2;
    score.pluck({ at, seconds: 3.2, pitch: pitchOf(root / 4, step), loud: 0.5 });
    if (air === 0) continue;
    const pitch = pitchOf(root / 2, step);
    score.tone({ at, seconds: beat * 4, from: pitch, to: pitch, loud: air, rise: 0.4 });
  }
  return score.mp3();
};

const tunes: Readonly<Record<string, Tune>> = {
  'log-in-long2': {
    root: 220,
    beat: 0.62,
    melody: '5..789.a8..7.5.4.5..7.89.7..5...5.7.8.a.c..a.98.7..8.75.4..5....',
    bass: '0.3.1.2.0.4.3.0.',
    air: 0.05,
  },
  'sellect-loop2': {
    root: 196,
    beat: 0.7,
    melody: '7...8.a.9...8.7.5...7.8.4.......5...7.8.a...9.7.8.7.5.4.5.......',
    bass: '0.2.3.1.0.3.4.0.',
    air: 0.07,
  },
  town: {
    root: 261.6,
    beat: 0.54,
    melody: '5.7.8.7.5.4.3.4.5.7.8.a.9.8.7...8.9.a.8.7.5.4.5.7.5.4.3.5.......',
    bass: '0.1.3.2.0.4.3.0.',
    air: 0.03,
  },
  cave: {
    root: 146.8,
    beat: 0.86,
    melody: '5.......4...3.......2...4.......5.......7...5...4.......2.......',
    bass: '0.0.2.1.0.0.1.0.',
    air: 0.12,
  },
};

export const jobs: readonly ArtJob[] = Object.entries(tunes).map(([name, tune]) =>
  fileJob(`wav/${name}.mp3`, () => play(tune, name), 1500),
);
