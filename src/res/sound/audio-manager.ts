import { Config } from '../../defs/config';
import type { AudioSource, Sound } from '../../engine/device/audio';
import { clock } from '../../engine/time/clock';
import { resourcesMgr } from '../loading/resources-mgr';

/** The file extension of sounds; "ogg" if the server's configuration leaves `sLimitFormat` empty. */
export const soundFormat = () => Config.S_LIMIT_FORMAT || 'ogg';

/** Milliseconds before the same sound may be heard again. */
const MIN_REPEAT_MS = 200;

/** A sound that is requested often while it loads is played this often: a hundred blows are no louder. */
const MAX_PENDING_PLAYS = 2;

/** Number of decoded sounds that are kept. The one that hasn't been played for longest is dropped first. */
const MAX_CACHED_SOUNDS = 64;

/** Plays music and sounds by path, through the source that `init` received last. */
class AudioManager {
  /** Loudness of single sounds, as a multiple of the music's. */
  soundScale = 2;
  /** Single sounds stay silent. */
  isStop = false;
  private source: AudioSource | null = null;
  /** When each sound was last played, and whether a repetition has been logged since. */
  private readonly lastPlays = new Map<string, { at: number; isLogged: boolean }>();
  /** Decoded sounds, the one that was played last at the end. */
  private readonly soundCache = new Map<string, Sound>();
  /** Sounds that are loading, and how often each is to be played on arrival. Each is loaded only once. */
  private readonly pendingPlays = new Map<string, number>();
  /** The last music asked for; an earlier one that arrives late is not played. */
  private latestMusicRequest: object | null = null;

  private get output() {
    console.assert(this.source !== null, 'AudioManager not inited!');
    return this.source;
  }

  /** Sets the source. An earlier one is destroyed together with its node. */
  init(source: AudioSource) {
    const previousSource = this.source;
    this.source = source;
    source.volume = 0.5;
    this.soundCache.clear();
    if (previousSource && previousSource !== source && previousSource.isValid) previousSource.node.destroy();
  }

  /** Plays music, unless other music has been requested by the time it has loaded. */
  playMusic(path: string) {
    const request = {};
    this.latestMusicRequest = request;
    this.loadSound(this.fullPath(path), (music) => {
      if (this.latestMusicRequest === request) this.output?.play(music);
    });
  }

  /** Plays a sound, unless it was played only a moment ago. */
  playSound(name: string) {
    if (!name || this.isStop) return;
    const path = this.fullPath(name);
    const lastPlay = this.lastPlays.get(path);
    if (lastPlay && clock.monotonic() - lastPlay.at < MIN_REPEAT_MS) {
      // In a battle this happens hundreds of times a second.
      if (!lastPlay.isLogged) console.log(`短时间内不重复播放：${path}`);
      lastPlay.isLogged = true;
      return;
    }
    const cachedSound = this.soundCache.get(path);
    if (cachedSound) return this.playOnce(path, cachedSound);
    const pendingCount = this.pendingPlays.get(path) ?? 0;
    this.pendingPlays.set(path, Math.min(MAX_PENDING_PLAYS, pendingCount + 1));
    if (pendingCount > 0) return;
    resourcesMgr.handleLoad(path as `${string}.wav`, (sound) => {
      const playCount = this.pendingPlays.get(path) ?? 0;
      this.pendingPlays.delete(path);
      // The sound may be available later. The pause prevents a new request for every blow of a battle.
      if (!sound) this.rememberPlay(path);
      else for (let i = 0; i < playCount; i++) this.playOnce(path, sound);
    });
  }

  /** Plays a loaded sound and keeps it for the next time. */
  private playOnce(path: string, sound: Sound) {
    // Deleted first, so that it moves to the end of the entries.
    this.soundCache.delete(path);
    this.soundCache.set(path, sound);
    const [oldestPath] = this.soundCache.keys();
    if (this.soundCache.size > MAX_CACHED_SOUNDS && oldestPath !== undefined) this.soundCache.delete(oldestPath);
    if (this.isStop) return;
    this.rememberPlay(path);
    this.output?.playOnce(sound, this.soundScale);
  }

  private rememberPlay(path: string) {
    this.lastPlays.set(path, { at: clock.monotonic(), isLogged: false });
  }

  /** Loads music or a sound before it is needed. */
  preload(path: string) {
    this.loadSound(this.fullPath(path), () => {});
  }

  /** Volume of the music, from 0 to 1. The volume of single sounds is a multiple of it. */
  setVolume(volume: number) {
    if (this.output) this.output.volume = volume;
  }

  /** Volume of single sounds, as a multiple of the music's. */
  setSoundVolume(scale: number) {
    this.soundScale = scale;
  }

  /** Stops the music, also if it is still loading. */
  stopAll() {
    this.latestMusicRequest = null;
    this.output?.stop();
  }

  /** Path of a sound in the format in use. */
  fullPath(path: string) {
    const file = path.endsWith('.wav') ? path.replace('.wav', `.${soundFormat()}`) : path;
    return /[/\\]/.test(file) ? file : `wav/${file}`;
  }

  /** Loads a sound. `onLoad` isn't called if this fails. */
  private loadSound(path: string, onLoad: (sound: Sound) => void) {
    resourcesMgr.handleLoad(path as `${string}.wav`, (sound) => {
      if (sound) onLoad(sound);
    });
  }
}

export const audioManager = new AudioManager();
