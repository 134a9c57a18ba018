import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { TCharDesc } from '../../../src/defs/provisional/bodies';
import { TClientDiySkillFileData } from '../../../src/defs/records/diy-skill';
import { TClientSmartMonster } from '../../../src/defs/records/smart-monster';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { packet } from '../../../src/net/message';
import { _MAKELONG, _MAKEWORD } from '../../../src/net/words';
import { Objectcontrol, Skillmodule } from '../../../src/play/index';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { ComAnim } from '../../../src/res/animation/com-anim';
import type { SkillDataRow } from '../../../src/res/rules/skill-table';
import { audioManager } from '../../../src/res/sound/audio-manager';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { skillEffects } from '../../../src/world/actors/skill-effects';
import { findobject } from '../../../src/world/registry/object-list';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { actorMessage, deliver, runFrames, showActor } from '../world/living';
import { createPlayer, useMapPlayer } from './walker';

useMapPlayer();

/** Effects since the last call of `takeEffects`: the actor or layer, the pictures, and the place if there is one. */
const playedEffects: string[] = [];
const takeEffects = () => playedEffects.splice(0);

const createRow = (type: number, id: number, more: Partial<SkillDataRow> = {}): SkillDataRow => ({
  type,
  id,
  name: '',
  fl_name: 'data/magic/',
  mode: 0,
  self_start: 0,
  self_frame: 0,
  self_empty: 0,
  self_dir: 0,
  fly_start: 0,
  fly_frame: 0,
  fly_empty: 0,
  gethit_start: 0,
  gethit_frame: 0,
  ...more,
});
const CAST_FRAMES = { self_start: 100, self_frame: 4 };
const FLIGHT_FRAMES = { fly_start: 200, fly_frame: 4, fly_empty: 6 };
const STRIKE_FRAMES = { gethit_start: 500, gethit_frame: 5 };

vi.spyOn(Animationmodule, 'playframe').mockImplementation(({ root, path, start, end, position, loop, callback }) => {
  const home = root?.name === 'ObjectRole' ? `on ${ownerId(root)}` : root?.name;
  const place = position ? ` at ${position.x},${position.y}` : '';
  playedEffects.push(`${home} ${path.replace('data/', '')}${start}-${end}${place}`);
  if (!loop) callback?.();
  if (!loop || !root) return null;
  const ani = root.addChild(new Node('AniPrefab')).addComponent(ComAnim);
  Animationmodule.ani_list.push(ani);
  return ani;
});
const ownerId = (root: Node) => [1, 2, 3, 4].find((id) => findobject(id)?.node === root);

let caster: ObjectRole;
let victim: ObjectRole;
const PLAYER_LOOK = { btGender: 0, btJob: 1 };

beforeEach(() => {
  Animationmodule.resetData();
  const { HA } = Config.obj_config;
  if (HA?.['ActHit']) HA['ActSpell'] = HA['ActHit'];
  createPlayer(30, 30);
  caster = showActor({ id: 2, x: 10, y: 10, hum: PLAYER_LOOK });
  victim = showActor({ id: 3, x: 14, y: 10 });
  Skillmodule.init();
  takeEffects();
  return () => Skillmodule.resetData();
});

const setSkillTable = (...rows: SkillDataRow[]) => Skillmodule.onanalyzeJson(rows);
const cellAt = (x: number, y = 10) => ({ x, y });

describe('effects at the caster', () => {
  test.each([
    ['have one group for all directions', 0, cellAt(14), '100-103'],
    ['have a group for each of eight directions', 8, cellAt(14), '112-115'],
    ['have a group for each of sixteen directions', 16, cellAt(14), '124-127'],
    ['follow the direction of the caster if he aims at his own cell', 8, cellAt(10), '124-127'],
  ])('the pictures of a skill %s', (_what, self_dir, cell, frames) => {
    setSkillTable(createRow(1, 1, { ...CAST_FRAMES, self_dir, self_empty: 2 }));
    Skillmodule.playself(1, 1, caster, cell);
    expect(takeEffects()).toEqual([`on 2 magic/${frames}`]);
  });

  test('blows and spells change the pose of the caster, a charge and the super shield do not', () => {
    setSkillTable(createRow(0, 75, CAST_FRAMES), createRow(25, 27, CAST_FRAMES), createRow(1, 1), createRow(13, 12));
    const pose = (effect: number, magic: number) => {
      caster.changestate(1, 4, { loop: true });
      Skillmodule.playself(effect, magic, caster, cellAt(14));
      return [caster.cur_state, caster.cur_dir];
    };
    expect([pose(13, 12), pose(1, 1), pose(0, 75), pose(25, 27), pose(611, 1)]).toEqual([
      [7, 2],
      [11, 2],
      [1, 4],
      [1, 4],
      [11, 2],
    ]);
    expect(takeEffects()).toEqual(['on 2 magic/100-103']);
  });

  test('the joystick does not change the direction in which other actors cast', () => {
    setSkillTable(createRow(1, 1));
    Object.assign(Config, { attack_lock_state: true, rocker_move_dir: 6 });
    Skillmodule.playself(1, 1, caster, cellAt(14));
    expect(caster.cur_dir).toBe(2);
  });

  test.each([
    [0, 'magic/100-103'],
    [4, 'magic/100-103'],
    [2, 'magic/600-609'],
    [10, 'magic7-16/710-719'],
    [18, 'magic7-16/730-730'],
    [26, 'magic7-16/750-759'],
  ])('a poison spell whose level is sent as %i shows the pictures %s', (level, frames) => {
    setSkillTable(createRow(4, 6, CAST_FRAMES));
    Skillmodule.playself(4, 6, caster, cellAt(14), 2, level);
    expect(takeEffects()).toEqual([`on 2 ${frames}`]);
  });
});

/** Sends the server's message that a spell of `caster` strikes. */
function receiveStrike(effect: number, kind: number, { target = 3, level = 0, isRed = false, cell = cellAt(14) } = {}) {
  const bytes = TCharDesc.write({ feature: 2 * level + (isRed ? 1 : 0), status: target });
  deliver(packet(SM.MAGICFIRE, { record: 2, param: cell.x, tag: cell.y, series: _MAKEWORD(kind, effect), bytes }));
}
const takeEffectsAtEnd = () => {
  runFrames(150);
  return takeEffects();
};

describe('effects in flight and at the target', () => {
  const flies = createRow(1, 1, { ...FLIGHT_FRAMES, ...STRIKE_FRAMES });
  const RIGHT = 'flight magic/240-243';

  test('a flying spell moves to its target and explodes there', () => {
    setSkillTable(flies);
    receiveStrike(1, 1);
    runFrames(12);
    // The caster's gesture comes before the effects.
    expect(takeEffects()).toEqual([]);
    expect(takeEffectsAtEnd()).toEqual([RIGHT, 'on 3 magic/500-504']);
    expect(Animationmodule.ani_list).toEqual([]);
  });

  test('a flying effect that arrives does not end another one', () => {
    setSkillTable(flies);
    for (const x of [11, 20]) Skillmodule.playfly({ effect: 1, kindOrEffect: 1, caster, cell: cellAt(x) });
    runFrames(10);
    expect(Animationmodule.ani_list).toHaveLength(1);
  });

  test('a flying skill without a target explodes only if it is aimed at the ground', () => {
    setSkillTable(flies);
    const fly = vi.spyOn(Skillmodule, 'play2skill');
    receiveStrike(1, 1, { target: 0 });
    expect([takeEffectsAtEnd(), fly.mock.calls[0]?.[0].cell]).toEqual([[RIGHT], cellAt(14)]);
    receiveStrike(1, 9, { target: 0 });
    expect(takeEffectsAtEnd()).toEqual([RIGHT, 'groundTopLayer magic/500-504 at 672,-320']);
  });

  test('the effect at the target belongs to the skill that the caster has begun to cast', () => {
    setSkillTable(createRow(9, 10, { gethit_start: 700, gethit_frame: 1 }), createRow(9, 11, STRIKE_FRAMES));
    deliver(packet(SM.SPELL, { record: 2, param: 14, tag: 10, series: 9, text: `${_MAKELONG(11, 0)}` }));
    receiveStrike(9, 2);
    expect(takeEffectsAtEnd()).toEqual(['on 3 magic/500-504']);
    // If the caster has come into view after his gesture, the client doesn't know which skill he casts.
    caster.currMagicId = 0;
    receiveStrike(9, 2);
    expect(takeEffectsAtEnd()).toEqual(['on 3 magic/700-700']);
  });

  test.each([
    ['a red poison of a high level shows its own pictures', 4, 2, { level: 4, isRed: true }, ['on 3 magic/40-44']],
    ['a green poison of a high level shows the ordinary pictures', 4, 2, { level: 4 }, ['on 3 magic/500-504']],
    [
      'an ice spell of a high level shows its own pictures on the ground',
      31,
      2,
      { level: 8 },
      ['groundTopLayer magic8-16/110-127 at 672,-320'],
    ],
    ['a spell on an actor who has left shows nothing', 18, 2, { target: 99 }, []],
    ['a shield spell shows nothing at the target', 29, 2, {}, []],
    ['a strike of an invisible kind shows nothing', 1, 3, {}, []],
    [
      'a ray of a high level shows a second flying effect',
      8,
      8,
      { level: 12 },
      ['flight magic/940-943', 'flight magic/240-243', 'on 3 magic/500-504'],
    ],
  ] as const)('%s', (_what, effect, kind, told, expected) => {
    setSkillTable(
      ...[1, 4, 8, 18, 29, 31].map((type) => createRow(type, 1, { ...FLIGHT_FRAMES, ...STRIKE_FRAMES })),
      createRow(1015, 1015, { gethit_start: 40, gethit_frame: 5 }),
      createRow(1016, 1016, STRIKE_FRAMES),
      createRow(40101, 40101, { ...FLIGHT_FRAMES, fly_start: 900 }),
    );
    caster.currMagicId = 1;
    receiveStrike(effect, kind, told);
    expect(takeEffectsAtEnd()).toEqual(expected);
  });

  test('meteors fall in five places', () => {
    setSkillTable(createRow(121, 1, STRIKE_FRAMES));
    Skillmodule.playhit({ effect: 121, kindOrEffect: 121, caster, cell: cellAt(0, 0), target: 0 });
    const places = ['0,0', '-65,-65', '65,-65', '-65,65', '65,65'];
    expect(takeEffects().map((one) => one.split(' at ')[1])).toEqual(places);
  });

  test('a line of flames moves along with a caster who walks on', () => {
    setSkillTable(createRow(7, 9, FLIGHT_FRAMES));
    const line = () => Skillmodule.hellfire({ effect: 7, kindOrEffect: 5, caster, cell: cellAt(14) });
    line();
    runFrames(9);
    line();
    takeEffects();
    runFrames(9);
    caster.grid = cellAt(11);
    const cells = takeEffectsAtEnd().map((one) => Number(one.match(/at (\d+)/)?.[1]) / 48);
    expect(cells).toEqual([10, 12, 13, 14, 15, 16]);
  });

  test('a change of map ends all skill effects of the old map', () => {
    setSkillTable(flies, createRow(7, 9, FLIGHT_FRAMES));
    for (const effect of [1, 7]) receiveStrike(effect, effect === 7 ? 5 : 1);
    runFrames(25);
    EventMgr.raiseEvent('UPDATA_MAP', ['cave', 1, 1, 0]);
    takeEffects();
    expect([takeEffectsAtEnd(), Animationmodule.ani_list]).toEqual([[], []]);
  });

  test('a spell shows no effect at its target if the caster has left', () => {
    setSkillTable(flies);
    receiveStrike(1, 1);
    ObjectManage.delobject(2);
    expect(takeEffectsAtEnd()).toEqual([]);
  });
});

test.each([
  ['a man', PLAYER_LOOK, ['90', '90', '91', '92']],
  ['a woman', { btGender: 1, btJob: 1 }, ['90', '91', '91', '92']],
  ['a monster', undefined, ['92', '92', '90', '92']],
])('a spell plays the right sounds when %s casts it', (_who, hum, expected) => {
  const numbers = [90, 91, 92].map((id) => ({ id: 10000 + id, type: `${id}.wav` }));
  Config.soundReUse = numbers;
  const heard = vi.spyOn(audioManager, 'playSound').mockImplementation(() => {});
  const actor = showActor({ id: 4, x: 10, y: 10, ...(hum && { hum }) });
  setSkillTable(createRow(1, 9, { ...CAST_FRAMES, ...FLIGHT_FRAMES, ...STRIKE_FRAMES }));
  heard.mockClear();
  Skillmodule.playself(1, 9, actor, cellAt(14));
  Skillmodule.playfly({ effect: 1, kindOrEffect: 1, caster: actor, cell: cellAt(14), target: 3 });
  takeEffectsAtEnd();
  expect(heard.mock.calls.map(([path]) => path.match(/\d+/)?.[0])).toEqual(expected);
  heard.mockRestore();
});

describe('lasting effects', () => {
  test('fire on the ground burns until the server ends it', () => {
    setSkillTable(createRow(20, 22, STRIKE_FRAMES));
    const fire = (series: number) => deliver(packet(SM.SHOWEVENT, { record: 77, param: 3, tag: 2, series }));
    fire(5);
    fire(5);
    expect(takeEffects()).toEqual(['groundBottomLayer magic/500-504 at 144,-64']);
    deliver(packet(SM.HIDEEVENT, { record: 77 }));
    expect(Animationmodule.ani_list).toEqual([]);
    fire(116);
    expect(takeEffects()).toEqual(['groundBottomLayer magic7-16/100-107 at 144,-64']);
  });

  test('an effect on the ground shows the pictures that the server names', () => {
    Config.g_pak_list = ['magic', 'own'];
    const show = (text: string) => deliver(packet(SM.SHOWEVENT, { record: 78, param: 3, tag: 2, series: 1, text }));
    for (const text of ['', '1/0', '1/0/99999999/80', '7/0/4/80', '1/0/4/80', '1/0/4/80']) show(text);
    expect(takeEffects()).toEqual(['MapEveEff78 own/0-3']);
    deliver(packet(SM.HIDEEVENT, { record: 78 }));
    show('1/0/4/80');
    expect(takeEffects()).toHaveLength(1);
  });

  test('a magic shield stays visible while the server reports it, and flashes when struck', () => {
    setSkillTable(createRow(29, 31, FLIGHT_FRAMES), createRow(29, 58, FLIGHT_FRAMES));
    const status = (word: number) =>
      deliver(actorMessage(SM.TURN, { id: 2, x: 10, y: 10, hum: { ...PLAYER_LOOK, btJob: 2 }, status: word }));
    skillEffects.playEQsecurestruck(caster);
    status(0x100000);
    status(0x100000);
    skillEffects.playEQsecurestruck(caster);
    expect(takeEffects()).toEqual(['on 2 magic/200-203', 'on 2 magic/3900-3902']);
    status(0);
    expect(Animationmodule.ani_list).toEqual([]);
  });
});

describe('custom skills and monsters', () => {
  const layer = (dwStartIndex: number, btDirType = 0) => ({ btFileIndex: 1, dwStartIndex, btCount: 2, btDirType });
  const skill = (btType: number, boFiyFried: number) =>
    TClientDiySkillFileData.write({
      wMagicId: 1001,
      btType,
      boFiyFried,
      Bases: [{ btUsesActionType: 2 }],
      Effect: [
        {
          Action: { Base: layer(10, 1), Add: layer(90) },
          Fly: { Base: layer(100, 1) },
          Exp: { Base: layer(200, 1), Add: layer(300, 1) },
        },
      ],
    });

  test.each([
    ['flies and hits nobody shows only its flight', 0, 0, 0, ['flight own/108-109']],
    [
      'flies to a chosen cell explodes there even if it hits nobody',
      0,
      1,
      0,
      ['flight own/108-109', 'groundTopLayer own/208-209', 'groundTopLayer own/308-309'],
    ],
    ['strikes the ground explodes there', 1, 0, 3, ['groundTopLayer own/204-205', 'groundTopLayer own/308-309']],
    ['strikes around the caster explodes there', 3, 0, 3, ['on 2 own/204-205', 'on 2 own/308-309']],
    ['has an unknown type shows no explosion', 4, 1, 3, []],
  ])('a skill that %s', (_what, type, fried, target, expected) => {
    Config.g_pak_list = ['own'];
    Skillmodule.parseDiySkillFile(Uint8Array.of(1, 0, 0, 0, ...skill(type, fried)));
    deliver(packet(SM.SPELL, { record: 2, param: 14, tag: 10, text: `${_MAKELONG(1001, 0)}` }));
    runFrames(10);
    expect(takeEffects()).toEqual(['on 2 own/14-15', 'on 2 own/90-91']);
    expect([caster.cur_state, caster.currMagicId]).toEqual([7, 1001]);
    receiveStrike(1, 1, { target });
    expect(takeEffectsAtEnd().map((one) => one.split(' at ')[0])).toEqual(expected);
    expect(caster.currMagicId).toBe(0);
  });

  test('the special attacks of a custom monster show their own effects', () => {
    Config.g_pak_list = ['own'];
    const five = <T>(value: T) => [value, value];
    const monster = TClientSmartMonster.write({
      MonAppr: 14,
      ClientMonMagicInfo: {
        AttMaigcEffInfo: five({ ActionArr: [50, 2, 1, 0] }),
        btFlyMaigcType: [0, 1],
        EffFileIdxArr: five(1),
        AttBowMagic: five({ ActionArr: [7, 3, 0, 0] }),
        BowFileIdxArr: five(1),
      },
    });
    Config.g_diymonsterlist = [TClientSmartMonster.read(monster)];
    skillEffects.diyMonSpecilHit(victim, 0, 2);
    skillEffects.diyMonSpecilHit(victim, 1, 2);
    expect(takeEffectsAtEnd()).toEqual(['on 2 own/50-51', 'flight own/86-87', 'on 2 own/7-9']);
  });
});

test('a monster shows the spell effects of its look, which may differ from cast to cast', () => {
  setSkillTable(
    ...[1001, 1002].map((type) => createRow(type, type, { ...FLIGHT_FRAMES, ...STRIKE_FRAMES, fly_start: type })),
  );
  showActor({ id: 4, x: 10, y: 14, look: 26 });
  const lightning = () => {
    deliver(packet(SM.LIGHTING, { record: 4, param: 10, tag: 10, text: '2' }));
    return takeEffectsAtEnd();
  };
  expect(lightning()).toEqual(['flight magic/1001-1004', 'on 2 magic/500-504']);
  expect(lightning()).toEqual(['flight magic/1002-1005', 'on 2 magic/500-504']);
});

test('the ring of fire around the player appears when the server announces it', () => {
  setSkillTable(createRow(6, 8, { ...CAST_FRAMES, ...STRIKE_FRAMES }));
  const own = findobject(1);
  if (own) Skillmodule.play2skill({ caster: 1, effect: 6, kind: 4, cell: cellAt(30, 30), target: 0, level: 0 });
  expect(takeEffects()).toEqual(['on 1 magic/100-103', 'groundTopLayer magic/500-504 at 1440,-960']);
  expect(Objectcontrol.move_call_result).toBe(true);
});
