import { Mp3Encoder } from '@breezystack/lamejs';
import { seededRandom } from '../../../data/random';
import { FULL_CIRCLE } from '../../kit/paint';

const SAMPLE_RATE_HZ = 22050;
const MP3_BIT_RATE_KBPS = 48;
/** Loudest sample of a file, a little below the limit of 16 bits. */
const MAX_SAMPLE_VALUE = 30000;

/** Start and duration are in seconds. */
interface Note {
  start?: number;
  duration: number;
  volume: number;
}

/** Mixes a sound from single notes. Frequencies are in hertz. */
export class Synthesizer {
  private readonly samples: Float32Array;
  private readonly random: () => number;
  private readonly loop: boolean;

  /** Notes that last beyond the end of a `loop` go on at its beginning. */
  constructor(duration: number, seed: string, { loop = false } = {}) {
    this.samples = new Float32Array(Math.round(duration * SAMPLE_RATE_HZ));
    this.random = seededRandom(seed);
    this.loop = loop;
  }

  /** Adds samples to what is there already. `sampleAt` gets the number of the sample, and the progress from 0 to 1. */
  private addSamples(start: number, duration: number, sampleAt: (index: number, progress: number) => number) {
    const firstSample = Math.round(start * SAMPLE_RATE_HZ);
    const count = Math.round(duration * SAMPLE_RATE_HZ);
    for (let i = 0; i < count; i++) {
      const position = this.loop ? (firstSample + i) % this.samples.length : firstSample + i;
      if (position >= this.samples.length) return;
      this.samples[position] = (this.samples[position] ?? 0) + sampleAt(i, i / count);
    }
  }

  /** A plucked string: noise that runs round a delay line and grows softer. */
  addPluckedString({ start = 0, duration, frequency, volume }: Note & { frequency: number }) {
    const period = Math.max(2, Math.round(SAMPLE_RATE_HZ / frequency));
    const delayLine = Float32Array.from({ length: period }, () => this.random() * 2 - 1);
    for (let i = 1; i < period; i++) delayLine[i] = ((delayLine[i] ?? 0) + (delayLine[i - 1] ?? 0)) / 2;
    let previous = 0;
    this.addSamples(start, duration, (i, progress) => {
      const sample = delayLine[i % period] ?? 0;
      // A little less than the mean of both, so that the string comes to rest.
      delayLine[i % period] = (sample + previous) * 0.4985;
      previous = sample;
      return sample * volume * Math.min(1, (1 - progress) * 6);
    });
  }

  /** A soft tone that may glide to another frequency. It grows to full volume in the share `attack` of its duration. */
  addTone({
    start = 0,
    duration,
    fromFrequency,
    toFrequency,
    volume,
    attack = 0.04,
  }: Note & { fromFrequency: number; toFrequency: number; attack?: number }) {
    let phase = 0;
    this.addSamples(start, duration, (_, progress) => {
      phase += ((fromFrequency + (toFrequency - fromFrequency) * progress) / SAMPLE_RATE_HZ) * FULL_CIRCLE;
      const envelope = Math.min(1, progress / attack) * (1 - progress) ** 1.6;
      return (Math.sin(phase) + 0.3 * Math.sin(phase * 2) + 0.12 * Math.sin(phase * 3)) * envelope * volume;
    });
  }

  /** Struck metal: overtones that do not fit together. The higher ones are softer and shorter. */
  addMetalRing({ start = 0, duration, frequency, volume }: Note & { frequency: number }) {
    for (const [frequencyRatio, volumeRatio] of [
      [1, 1],
      [2.76, 0.55],
      [5.4, 0.3],
      [8.93, 0.16],
    ] as const) {
      const phaseStep = ((frequency * frequencyRatio) / SAMPLE_RATE_HZ) * FULL_CIRCLE;
      const overtoneDuration = duration / (0.6 + frequencyRatio * 0.4);
      this.addSamples(
        start,
        overtoneDuration,
        (i, progress) => Math.sin(phaseStep * i) * (1 - progress) ** 3 * volumeRatio * volume,
      );
    }
  }

  /** Noise with a brightness from 0, dull, to 1. It grows to full volume in the share `attack` of its duration. */
  addNoise({ start = 0, duration, brightness, volume, attack = 0.05 }: Note & { brightness: number; attack?: number }) {
    let filtered = 0;
    this.addSamples(start, duration, (_, progress) => {
      filtered += (this.random() * 2 - 1 - filtered) * brightness;
      // The filter makes dull noise softer. The division makes up for that.
      return (filtered / Math.sqrt(brightness)) * Math.min(1, progress / attack) * (1 - progress) ** 2 * volume;
    });
  }

  encodeMp3(): Uint8Array {
    // `tanh` limits what is too loud without a hard edge, which would crackle.
    const samples = Int16Array.from(this.samples, (value) => Math.round(Math.tanh(value) * MAX_SAMPLE_VALUE));
    const encoder = new Mp3Encoder(1, SAMPLE_RATE_HZ, MP3_BIT_RATE_KBPS);
    return Buffer.concat([encoder.encodeBuffer(samples), encoder.flush()].map((part) => Buffer.from(part)));
  }
}
