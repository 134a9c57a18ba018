import { input } from '../controls/input';
import { Component } from '../tree/component';
import { appEvents } from './app-events';

/** A decoded sound. */
export type Sound = Pick<AudioBuffer, 'duration'>;

/** Decoding needs no permission to make noise, so it does not wait for the first touch. */
export async function decodeSound(bytes: ArrayBuffer): Promise<Sound> {
  return new OfflineAudioContext(2, 1, 44100).decodeAudioData(bytes);
}

let context: AudioContext | null = null;
/** A hidden page is silent. */
appEvents.on('hide', () => context?.suspend().catch(() => {}));
appEvents.on('show', () => context?.resume().catch(() => {}));

/** Browsers allow sound only after the player has pressed something. */
function wake() {
  if (typeof AudioContext === 'undefined') return;
  context ??= new AudioContext();
  if (context.state !== 'running') context.resume().catch(() => {});
}

/** Plays a sound into the speakers; nothing happens before the first touch. */
function playSound(sound: Sound, volume: number, { loop = false } = {}) {
  if (!context || !(sound instanceof AudioBuffer)) return null;
  const source = context.createBufferSource();
  const gain = context.createGain();
  source.buffer = sound;
  source.loop = loop;
  gain.gain.value = volume;
  source.connect(gain).connect(context.destination);
  source.start();
  return { source, gain };
}

const limit = (volume: number) => Math.max(0, Math.min(1, volume));

/** One piece of music at a time, and any number of short sounds over it. */
export class AudioSource extends Component {
  /** The music that plays, or that will play as soon as the browser allows sound. */
  music: Sound | null = null;
  private playing: ReturnType<typeof playSound> = null;
  private level = 1;

  /** 0 to 1. */
  get volume() {
    return this.level;
  }
  set volume(value: number) {
    this.level = limit(value);
    if (this.playing) this.playing.gain.gain.value = this.level;
  }

  /** Whether music can be heard right now. */
  get isHeard() {
    return this.playing !== null && context?.state === 'running';
  }

  /** Plays `music` over and over in place of what played before. */
  play(music: Sound) {
    this.stop();
    this.music = music;
    this.playing = playSound(music, this.level, { loop: true });
  }

  stop() {
    this.playing?.source.stop();
    this.playing = null;
    this.music = null;
  }

  /** `scale` may make it louder than the music, though never louder than the sound itself. */
  playOnce(sound: Sound, scale = 1) {
    // While the page is hidden or during a phone call, sounds would pile up and all be heard at once afterwards.
    if (context?.state === 'running') playSound(sound, limit(this.level * scale));
  }

  protected override onLoad() {
    this.whenDestroyed(
      input.on('gesture', () => {
        wake();
        if (this.music && !this.playing) this.playing = playSound(this.music, this.level, { loop: true });
      }),
    );
  }

  protected override onDestroy() {
    this.stop();
  }
}
