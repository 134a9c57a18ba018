import { Config } from '../../defs/config';
import type { AudioSource, Sound } from '../../engine/device/audio';
import { clock } from '../../engine/time/clock';
import { resourcesMgr } from '../loading/resources-mgr';

/** The file extension of sounds; "ogg" if the server's configuration leaves `sLimitFormat` empty. */
export const soundFormat = () => Config.S_LIMIT_FORMAT || 'ogg';

/** Milliseconds before the same sound may be heard again. */
const PAUSE = 200;

/** A sound that is requested often while it loads is played this often: a hundred blows are no louder. */
const MOST_AT_ONCE = 2;

/** Number of decoded sounds that are kept. The one that hasn't been played for longest is dropped first. */
const MOST_KEPT = 64;

/** Plays music and sounds by path, through the source that `init` received last. */
class AudioManager {
  /** Loudness of single sounds, as a multiple of the music's. */
  soundScale = 2;
  /** Single sounds stay silent. */
  isStop = false;
  private source: AudioSource | null = null;
  private readonly started = new Map<string, { at: number; isLogged: boolean }>();
  private readonly sounds = new Map<string, Sound>();
  /** Sounds that are loading, and how often each is to be played on arrival. Each is loaded only once. */
  private readonly awaited = new Map<string, number>();
  /** The last music asked for; an earlier one that arrives late is not played. */
  private wanted: object | null = null;

  private get output() {
    console.assert(this.source !== null, 'AudioManager not inited!');
    return this.source;
  }

  /** Sets the source. An earlier one is destroyed together with its node. */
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
      if (!last.isLogged) console.log(`短时间内不重复播放：${path}`);
      last.isLogged = true;
      return;
    }
    const known = this.sounds.get(path);
    if (known) return this.playOnce(path, known);
    const former = this.awaited.get(path) ?? 0;
    this.awaited.set(path, Math.min(MOST_AT_ONCE, former + 1));
    if (former > 0) return;
    resourcesMgr.handleLoad(path as `${string}.wav`, (sound) => {
      const times = this.awaited.get(path) ?? 0;
      this.awaited.delete(path);
      // The sound may be available later. The pause prevents a new request for every blow of a battle.
      if (!sound) this.markStart(path);
      else for (let i = 0; i < times; i++) this.playOnce(path, sound);
    });
  }

  private playOnce(path: string, sound: Sound) {
    // Deleted first, so that it moves to the end of the entries.
    this.sounds.delete(path);
    this.sounds.set(path, sound);
    const [oldest] = this.sounds.keys();
    if (this.sounds.size > MOST_KEPT && oldest !== undefined) this.sounds.delete(oldest);
    if (this.isStop) return;
    this.markStart(path);
    this.output?.playOnce(sound, this.soundScale);
  }

  private markStart(path: string) {
    this.started.set(path, { at: clock.monotonic(), isLogged: false });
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

  /** Stops the music, also if it is still loading. */
  stopAll() {
    this.wanted = null;
    this.output?.stop();
  }

  /** Path of a sound in the format in use. */
  fullPath(path: string) {
    const file = path.endsWith('.wav') ? path.replace('.wav', `.${soundFormat()}`) : path;
    return /[/\\]/.test(file) ? file : `wav/${file}`;
  }

  private load(path: string, play: (sound: Sound) => void) {
    resourcesMgr.handleLoad(path as `${string}.wav`, (sound) => {
      if (sound) play(sound);
    });
  }
}

export const audioManager = new AudioManager();
