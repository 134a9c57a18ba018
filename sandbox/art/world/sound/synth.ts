import { Mp3Encoder } from '@breezystack/lamejs';
import { seededRandom } from '../../../data/random';

/** Samples a second. */
const sampleRate = 22050;
/** Bit rate of the MP3 files, in kilobits a second. */
const kilobits = 48;

interface Voice {
  /** When it begins. */
  at?: number;
  seconds: number;
  loud: number;
}

/** A piece of sound that is put together from single voices; times are in seconds, pitches in hertz. */
export class Score {
  private readonly samples: Float32Array;
  private readonly random: () => number;
  private readonly loop: boolean;

  /** Tones that last beyond the end of a `loop` go on at its beginning. */
  constructor(seconds: number, seed: string, { loop = false } = {}) {
    this.samples = new Float32Array(Math.round(seconds * sampleRate));
    this.random = seededRandom(seed);
    this.loop = loop;
  }

  /** Adds a voice to what is there already. `sampleAt` gets the number of the sample, and `t` from 0 to 1. */
  private mix(at: number, seconds: number, sampleAt: (index: number, t: number) => number) {
    const start = Math.round(at * sampleRate);
    const count = Math.round(seconds * sampleRate);
    for (let i = 0; i < count; i++) {
      const place = this.loop ? (start + i) % this.samples.length : start + i;
      if (place >= this.samples.length) return;
      this.samples[place] = (this.samples[place] ?? 0) + sampleAt(i, i / count);
    }
  }

  /** A plucked string: noise that runs round a delay line and grows softer. */
  pluck({ at = 0, seconds, pitch, loud }: Voice & { pitch: number }) {
    const period = Math.max(2, Math.round(sampleRate / pitch));
    const line = Float32Array.from({ length: period }, () => this.random() * 2 - 1);
    for (let i = 1; i < period; i++) line[i] = ((line[i] ?? 0) + (line[i - 1] ?? 0)) / 2;
    let last = 0;
    this.mix(at, seconds, (i, t) => {
      const value = line[i % period] ?? 0;
      // A little less than the mean of both, so that the string comes to rest.
      line[i % period] = (value + last) * 0.4985;
      last = value;
      return value * loud * Math.min(1, (1 - t) * 6);
    });
  }

  /** A soft tone that may glide to another pitch. `rise` is the part of the time in which it grows to full loudness. */
  tone({ at = 0, seconds, from, to, loud, rise = 0.04 }: Voice & { from: number; to: number; rise?: number }) {
    let phase = 0;
    this.mix(at, seconds, (_, t) => {
      phase += ((from + (to - from) * t) / sampleRate) * 2 * Math.PI;
      const shape = Math.min(1, t / rise) * (1 - t) ** 1.6;
      return (Math.sin(phase) + 0.3 * Math.sin(phase * 2) + 0.12 * Math.sin(phase * 3)) * shape * loud;
    });
  }

  /** Struck metal: tones that do not fit together. */
  ring({ at = 0, seconds, pitch, loud }: Voice & { pitch: number }) {
    for (const [ratio, share] of [
      [1, 1],
      [2.76, 0.55],
      [5.4, 0.3],
      [8.93, 0.16],
    ] as const) {
      const phaseStep = ((pitch * ratio) / sampleRate) * 2 * Math.PI;
      const duration = seconds / (0.6 + ratio * 0.4);
      this.mix(at, duration, (i, t) => Math.sin(phaseStep * i) * (1 - t) ** 3 * share * loud);
    }
  }

  /** Noise, duller the smaller `bright` is (0 to 1). `rise` is as for a tone. */
  noise({ at = 0, seconds, bright, loud, rise = 0.05 }: Voice & { bright: number; rise?: number }) {
    let smooth = 0;
    this.mix(at, seconds, (_, t) => {
      smooth += (this.random() * 2 - 1 - smooth) * bright;
      return (smooth / Math.sqrt(bright)) * Math.min(1, t / rise) * (1 - t) ** 2 * loud;
    });
  }

  /** The finished sound as an MP3 file. */
  mp3(): Uint8Array {
    const samples = Int16Array.from(this.samples, (value) => Math.round(Math.tanh(value) * 30000));
    const encoder = new Mp3Encoder(1, sampleRate, kilobits);
    return Buffer.concat([encoder.encodeBuffer(samples), encoder.flush()].map((part) => Buffer.from(part)));
  }
}
