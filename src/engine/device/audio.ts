import { input } from '../controls/input';
import { Component } from '../tree/component';
import { appEvents } from './app-events';

/** A decoded sound. */
export type Sound = Pick<AudioBuffer, 'duration'>;

const CHANNEL_COUNT = 2;
const SAMPLE_RATE_HZ = 44_100;

/** Decoding needs no permission to make noise, so it does not wait for the first touch. */
export async function decodeSound(bytes: ArrayBuffer): Promise<Sound> {
  const decodingContext = new OfflineAudioContext(CHANNEL_COUNT, 1, SAMPLE_RATE_HZ);
  return decodingContext.decodeAudioData(bytes);
}

let audioContext: AudioContext | null = null;
/** A hidden page is silent. */
appEvents.on('hide', () => audioContext?.suspend().catch(() => {}));
appEvents.on('show', () => audioContext?.resume().catch(() => {}));

/** Called at every press: browsers allow sound only after the first one. */
function resumeAudio() {
  if (typeof AudioContext === 'undefined') return;
  audioContext ??= new AudioContext();
  if (audioContext.state !== 'running') audioContext.resume().catch(() => {});
}

/** Plays a sound into the speakers; nothing happens before the first touch. */
function playSound(sound: Sound, volume: number, { loop = false } = {}) {
  if (!audioContext || !(sound instanceof AudioBuffer)) return null;
  const source = audioContext.createBufferSource();
  const gain = audioContext.createGain();
  source.buffer = sound;
  source.loop = loop;
  gain.gain.value = volume;
  source.connect(gain).connect(audioContext.destination);
  source.start();
  return { source, gain };
}

const clampVolume = (volume: number) => Math.max(0, Math.min(1, volume));

/** One piece of music at a time, and any number of short sounds over it. */
export class AudioSource extends Component {
  /** The music that plays, or that will play as soon as the browser allows sound. */
  music: Sound | null = null;
  /** The music that is playing now. */
  private playback: ReturnType<typeof playSound> = null;
  private _volume = 1;

  /** 0 to 1. */
  get volume() {
    return this._volume;
  }
  set volume(value: number) {
    this._volume = clampVolume(value);
    if (this.playback) this.playback.gain.gain.value = this._volume;
  }

  /** Whether music can be heard right now. */
  get isAudible() {
    return this.playback !== null && audioContext?.state === 'running';
  }

  /** Plays `music` over and over in place of what played before. */
  play(music: Sound) {
    this.stop();
    this.music = music;
    this.playback = playSound(music, this._volume, { loop: true });
  }

  stop() {
    this.playback?.source.stop();
    this.playback = null;
    this.music = null;
  }

  /**
   * Plays a short sound. `volumeScale` may make it louder than the music, though never louder than the sound itself.
   */
  playOnce(sound: Sound, volumeScale = 1) {
    // While the page is hidden or during a phone call, sounds would pile up and all be heard at once afterwards.
    if (audioContext?.state === 'running') playSound(sound, clampVolume(this._volume * volumeScale));
  }

  protected override onLoad() {
    this.whenDestroyed(
      input.on('gesture', () => {
        resumeAudio();
        // Music that was chosen before the first press begins now.
        if (this.music && !this.playback) this.playback = playSound(this.music, this._volume, { loop: true });
      }),
    );
  }

  protected override onDestroy() {
    this.stop();
  }
}
