import { Mp3Encoder } from '@breezystack/lamejs';
import { seeded } from '../../../data/random';

const rate = 22050;
/** Bit rate of the MP3 files, in kilobits a second. */
const kilobits = 48;

/** A piece of sound that is put together from single voices; times are in seconds. */
export class Score {
  private readonly samples: Float32Array;
  private readonly random: () => number;

  /** Tones that last beyond the end of a `loop` go on at its beginning. */
  constructor(
    seconds: number,
    seed: string,
    private readonly loop = false,
  ) {
    this.samples = new Float32Array(Math.round(seconds * rate));
    this.random = seeded(seed);
  }

  private put(at: number, seconds: number, voice: (index: number, t: number) => number) {
    const start = Math.round(at * rate);
    const count = Math.round(seconds * rate);
    for (let i = 0; i < count; i++) {
      const place = this.loop ? (start + i) % this.samples.length : start + i;
      if (place >= this.samples.length) return;
      this.samples[place] = (this.samples[place] ?? 0) + voice(i, i / count);
    }
  }

  /** A plucked string: noise that runs round a delay line and grows softer. */
  pluck(at: number, pitch: number, loud: number, seconds = 2.4) {
    const period = Math.max(2, Math.round(rate / pitch));
    const line = Float32Array.from({ length: period }, () => this.random() * 2 - 1);
    for (let i = 1; i < period; i++) line[i] = ((line[i] ?? 0) + (line[i - 1] ?? 0)) / 2;
    let last = 0;
    this.put(at, seconds, (i, t) => {
      const value = line[i % period] ?? 0;
      line[i % period] = (value + last) * 0.4985;
      last = value;
      return value * loud * Math.min(1, (1 - t) * 6);
    });
  }

  /** A soft tone that may glide to another pitch. */
  tone(at: number, seconds: number, from: number, to: number, loud: number, rise = 0.04) {
    let phase = 0;
    this.put(at, seconds, (_, t) => {
      phase += ((from + (to - from) * t) / rate) * 2 * Math.PI;
      const shape = Math.min(1, t / rise) * (1 - t) ** 1.6;
      return (Math.sin(phase) + 0.3 * Math.sin(phase * 2) + 0.12 * Math.sin(phase * 3)) * shape * loud;
    });
  }

  /** Struck metal: tones that do not fit together. */
  ring(at: number, seconds: number, pitch: number, loud: number) {
    for (const [part, share] of [
      [1, 1],
      [2.76, 0.55],
      [5.4, 0.3],
      [8.93, 0.16],
    ] as const) {
      const step = ((pitch * part) / rate) * 2 * Math.PI;
      this.put(at, seconds / (0.6 + part * 0.4), (i, t) => Math.sin(step * i) * (1 - t) ** 3 * share * loud);
    }
  }

  /** Noise, duller the smaller `bright` is (0 to 1). */
  noise(at: number, seconds: number, bright: number, loud: number, rise = 0.05) {
    let smooth = 0;
    this.put(at, seconds, (_, t) => {
      smooth += (this.random() * 2 - 1 - smooth) * bright;
      return (smooth / Math.sqrt(bright)) * Math.min(1, t / rise) * (1 - t) ** 2 * loud;
    });
  }

  /** The finished sound as an MP3 file. */
  mp3(): Uint8Array {
    const samples = Int16Array.from(this.samples, (value) => Math.round(Math.tanh(value) * 30000));
    const encoder = new Mp3Encoder(1, rate, kilobits);
    return Buffer.concat([encoder.encodeBuffer(samples), encoder.flush()].map((part) => Buffer.from(part)));
  }
}
