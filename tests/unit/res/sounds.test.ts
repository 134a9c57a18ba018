import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { AudioSource } from '../../../src/engine/device/audio';
import { Node } from '../../../src/engine/tree/node';
import { GameRoot } from '../../../src/res/game-root';
import { setSaveData } from '../../../src/res/loading/save-data';
import { audioManager } from '../../../src/res/sound/audio-manager';
import { clickSound, playMusicFormat, playSound, weaponAttackSound } from '../../../src/res/sound/sounds';
import { stage, useStage } from '../stage';
import { files, useFakeFiles } from './fake-files';

useStage();
useFakeFiles();

let audioSource: AudioSource;
let hour = 0;
const addGameRoot = () => {
  const node = new Node('GameRoot');
  node.addComponent(GameRoot);
  return stage.canvas.addChild(node).ensureComponent(AudioSource);
};
beforeEach(() => {
  audioSource = addGameRoot();
  audioManager.isStop = false;
  Config.S_LIMIT_FORMAT = 'wav';
  // Sounds of one test are long over in the next.
  stage.clock.advance(3_600_000 * ++hour);
  return () => {
    Config.S_LIMIT_FORMAT = 'wav';
  };
});

describe('sound files', () => {
  test.each([
    ['wav', '103.wav', 'wav/103.wav'],
    ['mp3', 'wav/a.wav', 'wav/a.mp3'],
    ['ogg', 'music/b.mp3', 'music/b.mp3'],
  ])('with the format %s, the sound %s is loaded from %s', (format, name, path) => {
    Config.S_LIMIT_FORMAT = format;
    audioManager.playSound(name);
    expect(files.requestedPaths).toEqual([path]);
  });

  test.each<[string, () => void, string[]]>([
    [
      'a blow with a short weapon plays the sound of short weapons',
      () => weaponAttackSound(SM.HIT, 41, 0, 0),
      ['wav/50.wav'],
    ],
    [
      'a sword that hits armour plays the sound of swords on armour',
      () => weaponAttackSound(SM.STRUCK, 13, 0, 7),
      ['wav/80.wav'],
    ],
    [
      'a fist that hits a body plays the sound of fists on bodies',
      () => weaponAttackSound(SM.STRUCK, 0, 0),
      ['wav/73.wav'],
    ],
    ['a blow for which no sound is set is silent', () => weaponAttackSound(SM.HIT103, 13, 0), []],
    ['a step plays no weapon sound', () => weaponAttackSound(SM.WALK, 13, 0), []],
    ['moving a ring plays the sound of rings', () => clickSound({ StdMode: 22 }), ['wav/113.wav']],
    [
      'moving an item of an unknown kind plays the general item sound',
      () => clickSound({ StdMode: 77 }),
      ['wav/118.wav'],
    ],
    ['a path without a file name plays no sound', () => playMusicFormat('.wav'), []],
  ])('%s', (_case, play, asked) => {
    play();
    expect(files.requestedPaths).toEqual(asked);
  });

  test('the sound of a spell is missing on the first request and found on the second', () => {
    setSaveData(
      'sound_json',
      JSON.stringify([
        { id: 10312, type: 'M31-2.wav' },
        { id: 10310, type: '' },
      ]),
    );
    expect(playSound(31)).toBeUndefined();
    expect(playSound(31)).toBe('wav/M31-2.wav');
    expect(playSound(31, 0)).toBeUndefined();
    expect(Config.soundReUse).toEqual([{ id: 10312, type: 'M31-2.wav' }]);
  });
});

describe('playing sounds', () => {
  const heard = (name: string, after: number) => {
    stage.clock.advance(after);
    audioManager.playSound(name);
    stage.clock.advance(20);
  };

  test('the same sound is heard again after 0.2 seconds, not before', () => {
    files.contents.set('wav/1.wav', 'sound');
    const once = vi.spyOn(audioSource, 'playOnce');
    heard('1.wav', 0);
    heard('1.wav', 100);
    expect(once).toHaveBeenCalledTimes(1);
    heard('1.wav', 200);
    expect(once).toHaveBeenCalledTimes(2);
  });

  test('a sound that is requested many times while it loads is played only twice', () => {
    files.contents.set('wav/1.wav', 'sound');
    const once = vi.spyOn(audioSource, 'playOnce');
    for (let i = 0; i < 20; i++) audioManager.playSound('1.wav');
    stage.clock.advance(20);
    expect([once.mock.calls.length, files.requestedPaths]).toEqual([2, ['wav/1.wav']]);
  });

  test('a sound that could not be loaded is loaded again at the next request', () => {
    const once = vi.spyOn(audioSource, 'playOnce');
    heard('late.wav', 0);
    files.contents.set('wav/late.wav', 'sound');
    heard('late.wav', 200);
    expect(once).toHaveBeenCalledTimes(1);
  });

  test('pausing sounds also silences one that is still loading, but not the music', () => {
    for (const name of ['wav/1.wav', 'wav/2.wav']) files.contents.set(name, 'sound');
    const once = vi.spyOn(audioSource, 'playOnce');
    audioManager.playSound('1.wav');
    audioManager.playMusic('2.wav');
    audioManager.isStop = true;
    stage.clock.advance(20);
    expect(once).not.toHaveBeenCalled();
    expect(audioSource.music).not.toBeNull();
  });

  test('only the music requested last is played, and none if it is stopped while loading', () => {
    for (const name of ['wav/login.wav', 'wav/map.wav']) files.contents.set(name, 'sound');
    files.delays.set('wav/login.wav', 100);
    const play = vi.spyOn(audioSource, 'play');
    audioManager.playMusic('login.wav');
    audioManager.playMusic('map.wav');
    stage.clock.advance(200);
    expect(play).toHaveBeenCalledOnce();
    audioManager.playMusic('login.wav');
    audioManager.stopAll();
    stage.clock.advance(200);
    expect(audioSource.music).toBeNull();
  });

  test('when the first scene is loaded again, the music of the old one stops', () => {
    audioSource.play({ duration: 1 });
    const second = addGameRoot();
    stage.run(0.05);
    expect([audioSource.music, audioSource.isValid, second.volume]).toEqual([null, false, 0.5]);
  });
});
