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

let source: AudioSource;
let hour = 0;
const addRoot = () => {
  const node = new Node('GameRoot');
  node.add(GameRoot);
  return stage.canvas.addChild(node).need(AudioSource);
};
beforeEach(() => {
  source = addRoot();
  audioManager.isStop = false;
  Config.S_LIMIT_FORMAT = 'wav';
  // Sounds of one test are long over in the next.
  stage.clock.advance(3_600_000 * ++hour);
  return () => {
    Config.S_LIMIT_FORMAT = 'wav';
  };
});

describe('paths', () => {
  test.each([
    ['wav', '103.wav', 'wav/103.wav'],
    ['mp3', 'wav/a.wav', 'wav/a.mp3'],
    ['ogg', 'music/b.mp3', 'music/b.mp3'],
  ])('with %s, %s is %s', (format, name, path) => {
    Config.S_LIMIT_FORMAT = format;
    audioManager.playSound(name);
    expect(files.asked).toEqual([path]);
  });

  test.each<[string, () => void, string[]]>([
    ['a blow with a short weapon', () => weaponAttackSound(SM.HIT, 41, 0, 0), ['wav/50.wav']],
    ['a sword on armour', () => weaponAttackSound(SM.STRUCK, 13, 0, 7), ['wav/80.wav']],
    ['a fist on a body', () => weaponAttackSound(SM.STRUCK, 0, 0), ['wav/73.wav']],
    ['a blow without a sound', () => weaponAttackSound(SM.HIT103, 13, 0), []],
    ['no blow at all', () => weaponAttackSound(SM.WALK, 13, 0), []],
    ['a ring', () => clickSound({ StdMode: 22 }), ['wav/113.wav']],
    ['anything else', () => clickSound({ StdMode: 77 }), ['wav/118.wav']],
    ['no name', () => playMusicFormat('.wav'), []],
  ])('%s', (_case, play, asked) => {
    play();
    expect(files.asked).toEqual(asked);
  });

  test('a magic is silent at first, then its sound is known', () => {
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

describe('playing', () => {
  const heard = (name: string, after: number) => {
    stage.clock.advance(after);
    audioManager.playSound(name);
    stage.clock.advance(20);
  };

  test('the same sound is heard again after 0.2 seconds, not before', () => {
    files.all.set('wav/1.wav', 'sound');
    const once = vi.spyOn(source, 'playOnce');
    heard('1.wav', 0);
    heard('1.wav', 100);
    expect(once).toHaveBeenCalledTimes(1);
    heard('1.wav', 200);
    expect(once).toHaveBeenCalledTimes(2);
  });

  test('a burst before the file is there is no louder than two', () => {
    files.all.set('wav/1.wav', 'sound');
    const once = vi.spyOn(source, 'playOnce');
    for (let i = 0; i < 20; i++) audioManager.playSound('1.wav');
    stage.clock.advance(20);
    expect([once.mock.calls.length, files.asked]).toEqual([2, ['wav/1.wav']]);
  });

  test('a file that could not be had is tried again', () => {
    const once = vi.spyOn(source, 'playOnce');
    heard('late.wav', 0);
    files.all.set('wav/late.wav', 'sound');
    heard('late.wav', 200);
    expect(once).toHaveBeenCalledTimes(1);
  });

  test('a pause that comes while a sound loads keeps it silent, but not the music', () => {
    for (const name of ['wav/1.wav', 'wav/2.wav']) files.all.set(name, 'sound');
    const once = vi.spyOn(source, 'playOnce');
    audioManager.playSound('1.wav');
    audioManager.playMusic('2.wav');
    audioManager.isStop = true;
    stage.clock.advance(20);
    expect(once).not.toHaveBeenCalled();
    expect(source.music).not.toBeNull();
  });

  test('only the latest music plays, and none that was stopped on its way', () => {
    for (const name of ['wav/login.wav', 'wav/map.wav']) files.all.set(name, 'sound');
    files.delays.set('wav/login.wav', 100);
    const play = vi.spyOn(source, 'play');
    audioManager.playMusic('login.wav');
    audioManager.playMusic('map.wav');
    stage.clock.advance(200);
    expect(play).toHaveBeenCalledOnce();
    audioManager.playMusic('login.wav');
    audioManager.stopAll();
    stage.clock.advance(200);
    expect(source.music).toBeNull();
  });

  test('the source of a new first scene silences that of the last one', () => {
    source.play({ duration: 1 });
    const second = addRoot();
    stage.run(0.05);
    expect([source.music, source.isValid, second.volume]).toEqual([null, false, 0.5]);
  });
});
