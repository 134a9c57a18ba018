import { Config } from '../../defs/config';
import type { AudioSource, Sound } from '../../engine/device/audio';
import { clock } from '../../engine/time/clock';
import { resourcesMgr } from '../loading/resources-mgr';

/** The ending in use; a server may leave it out. */
export const soundFormat = () => Config.S_LIMIT_FORMAT || 'ogg';

/** Milliseconds before the same sound may be heard again. */
const PAUSE = 200;

/** One blow may sound twice; a hundred at once are no louder. */
const MOST_AT_ONCE = 2;

/** Decoded sounds that are kept; whoever was not heard for longest goes first. */
const MOST_KEPT = 64;

/** Plays music and sounds by path, all through the latest source that it was given. */
class AudioManager {
  /** Loudness of single sounds, as a multiple of the music's. */
  soundScale = 2;
  /** Single sounds stay silent. */
  isStop = false;
  private source: AudioSource | null = null;
  private readonly started = new Map<string, { at: number; isTold: boolean }>();
  private readonly sounds = new Map<string, Sound>();
  /** How often sounds on their way are to be heard; each is asked for once. */
  private readonly awaited = new Map<string, number>();
  /** The last music asked for; an earlier one that arrives late is not played. */
  private wanted: object | null = null;

  private get output() {
    console.assert(this.source !== null, 'AudioManager not inited!');
    return this.source;
  }

  /** An earlier source falls silent and goes. */
  init(source: AudioSource) {
    const former = this.source;
    this.source = source;
    source.volume = 0.5;
    this.sounds.clear();
    if (former && former !== source && former.isValid) former.node.destroy();
  }

  playMusic(path: string) {
    const request = {};
    this.wanted = request;
    this.load(this.fullPath(path), (music) => {
      if (this.wanted === request) this.output?.play(music);
    });
  }

  playSound(name: string) {
    if (!name || this.isStop) return;
    const path = this.fullPath(name);
    const last = this.started.get(path);
    if (last && clock.monotonic() - last.at < PAUSE) {
      // In a battle this happens hundreds of times a second.
      if (!last.isTold) console.log(`短时间内不重复播放：${path}`);
      last.isTold = true;
      return;
    }
    const known = this.sounds.get(path);
    if (known) return this.playOnce(path, known);
    const times = this.awaited.get(path) ?? 0;
    this.awaited.set(path, Math.min(MOST_AT_ONCE, times + 1));
    if (times > 0) return;
    resourcesMgr.handleLoad(path as `${string}.wav`, (sound) => {
      const wanted = this.awaited.get(path) ?? 0;
      this.awaited.delete(path);
      // One that cannot be had now may be there later, but not for every blow of a battle.
      if (!sound) this.markStart(path);
      else for (let i = 0; i < wanted; i++) this.playOnce(path, sound);
    });
  }

  private playOnce(path: string, sound: Sound) {
    this.sounds.delete(path);
    this.sounds.set(path, sound);
    const [oldest] = this.sounds.keys();
    if (this.sounds.size > MOST_KEPT && oldest !== undefined) this.sounds.delete(oldest);
    if (this.isStop) return;
    this.markStart(path);
    this.output?.playOnce(sound, this.soundScale);
  }

  private markStart(path: string) {
    this.started.set(path, { at: clock.monotonic(), isTold: false });
  }

  fetchAhead(path: string) {
    this.load(this.fullPath(path), () => {});
  }

  setVolume(volume: number) {
    if (this.output) this.output.volume = volume;
  }

  setSoundVolume(scale: number) {
    this.soundScale = scale;
  }

  /** Ends the music, also one that is still on its way. */
  stopAll() {
    this.wanted = null;
    this.output?.stop();
  }

  /** Where a sound lies in the format in use. */
  fullPath(path: string) {
    const format = soundFormat();
    const named = format !== 'wav' && path.endsWith('.wav') ? path.replace('.wav', `.${format}`) : path;
    return /[/\\]/.test(named) ? named : `wav/${named}`;
  }

  private load(path: string, play: (sound: Sound) => void) {
    resourcesMgr.handleLoad(path as `${string}.wav`, (sound) => {
      if (sound) play(sound);
    });
  }
}

export const audioManager = new AudioManager();
