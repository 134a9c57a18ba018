import { deflate } from 'pako';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import * as wire from '../../../sandbox/tell';
import { Config } from '../../../src/defs/config';
import { GOLD_TYPE, OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import { THealthDesc } from '../../../src/defs/provisional/bodies';
import { TMonFeature } from '../../../src/defs/records/actor';
import { TDiyNpcData } from '../../../src/defs/records/diy-npc';
import { TClientSmartMonster } from '../../../src/defs/records/smart-monster';
import { encodeGbk } from '../../../src/defs/wire/gbk';
import { appEvents } from '../../../src/engine/device/app-events';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { BarTag } from '../../../src/engine/text/tag';
import { Node } from '../../../src/engine/tree/node';
import { packet } from '../../../src/net/message';
import { encode6Bit } from '../../../src/net/sixbit';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { getCurrencyNumByGoldType } from '../../../src/res/rules/currencies';
import { audioManager } from '../../../src/res/sound/audio-manager';
import type { ActorLabels } from '../../../src/world/actors/actor-labels';
import { dressMonster } from '../../../src/world/actors/dress';
import { ownPlay } from '../../../src/world/actors/own-play';
import { skillEffects } from '../../../src/world/actors/skill-effects';
import { AStart } from '../../../src/world/map/a-start';
import { mapLayer, tagLayer } from '../../../src/world/map/map-layers';
import { findobject } from '../../../src/world/registry/object-list';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { has2obstacle } from '../../../src/world/registry/obstacles';
import { stage } from '../stage';
import { actor, beat, enter, meet, OWN, shown, tell, useWorld } from './living';

useWorld();

const sounds = [14, 37, 72].flatMap((look) =>
  [1, 2, 4, 5].map((what) => ({ id: 0, type: `${10 * look + 200}-${what}.wav` })),
);
let heard: string[] = [];
const effects = vi.spyOn(Animationmodule, 'playframe');
const skills = vi.spyOn(skillEffects, 'playself');

beforeEach(() => {
  storage.set('sound_json', JSON.stringify(sounds));
  heard = [];
  vi.spyOn(audioManager, 'playSound').mockImplementation((path) => void heard.push(path.replace(/^wav\/|\.\w+$/g, '')));
  effects.mockClear().mockReturnValue(null);
  skills.mockClear();
  Config.g_ClientConfig = { Params: new Array<number>(10).fill(0) };
  enter();
});
afterEach(() => {
  vi.mocked(audioManager.playSound).mockRestore();
});

/** Lets waiting messages take effect. */
const later = () => beat(30);

describe('turns and steps', () => {
  test('a turn places only those who have just come', () => {
    const monster = meet({ x: 12 });
    expect(monster.grid).toEqual({ x: 12, y: 10 });
    tell(shown(SM.TURN, { x: 15, dir: 1 }));
    expect([monster.grid, monster.cur_dir]).toEqual([{ x: 12, y: 10 }, 1]);
  });

  test('a status holds an actor in its pose until a turn without it', () => {
    const monster = meet();
    tell(shown(SM.TURN, { status: 2, dir: 2 }));
    expect([monster.cur_state, monster.obj_frames.length]).toEqual([7, 1]);
    later();
    expect(monster.cur_state).toBe(7);
    tell(shown(SM.TURN, { dir: 5 }));
    expect(monster.cur_state).toBe(7);
    later();
    expect(monster.cur_state).toBe(1);
  });

  test('the own steps are known already; pushes are not', () => {
    const own = actor(OWN);
    tell(shown(SM.WALK, { id: OWN, x: 21, y: 20, hum: {} }));
    later();
    expect([own.cur_state, own.grid]).toEqual([1, { x: 20, y: 20 }]);
    tell(shown(SM.BACKSTEP, { id: OWN, x: 21, y: 20, dir: 6, hum: {} }));
    beat(90);
    expect([own.grid, own.cur_dir, own.node.x]).toEqual([{ x: 21, y: 20 }, 6, 48 * 21]);
  });

  test.each([
    ['a walker', SM.WALK, {}, true, 1],
    ['a rider', SM.HORSERUN, { btHorseType: 1 }, true, 3],
    ['a rider, cell by cell', SM.HORSERUN, { btHorseType: 1 }, false, 3],
  ])('who comes into view by a step ends it on his cell: %s', (_case, ident, hum, smooth, cells) => {
    Config.GlobalCfglist.smooth = smooth;
    const walker = meet({ x: 12, dir: 2, hum }, ident);
    const places = Array.from({ length: 60 }, () => {
      beat();
      return walker.node.x;
    });
    expect(Math.min(...places)).toBeGreaterThanOrEqual(48 * (12 - cells));
    expect(Math.max(...places)).toBe(48 * 12);
    expect([walker.grid.x, walker.node.x, walker.cur_state]).toEqual([12, 48 * 12, 1]);
  });

  test('who missed a step comes from where he stood; his old place is free', () => {
    const walker = meet();
    tell(shown(SM.WALK, { x: 13, dir: 2 }));
    const places = Array.from({ length: 60 }, () => {
      beat();
      return walker.node.x;
    });
    expect([Math.min(...places), walker.grid.x]).toEqual([480, 13]);
    tell(shown(SM.SPACEMOVE_SHOW, { x: 30, y: 30 }));
    expect(has2obstacle({ x: 12, y: 10 }, 2, 2)).toBe(false);
  });

  test('a player who runs along with the own one stands again, however fast the server lets them be', () => {
    Config.g_ClientConfig.nMoveSpeed = 700;
    const runner = meet({ hum: {} });
    tell(shown(SM.RUN, { y: 12, hum: {} }));
    later();
    expect([runner.cur_state, runner.grid]).toEqual([1, { x: 10, y: 12 }]);
  });

  test.each([
    ['struck', packet(SM.STRUCK, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }), 5],
    ['turned', shown(SM.TURN, { dir: 5, x: 11 }), 1],
    ['killed', shown(SM.DEATH, { dir: 2, x: 11 }), 6],
  ])('who is %s in mid-step stands on the goal of that step', (_case, news, state) => {
    const walker = meet();
    tell(shown(SM.WALK, { x: 11, dir: 2 }));
    while (walker.node.x === 480) beat();
    expect(walker.grid.x).toBe(10);
    tell(news);
    expect([walker.cur_state, walker.grid.x, walker.node.x]).toEqual([state, 11, 48 * 11]);
  });

  test('a player who is struck in mid-step walks on, without a leap', () => {
    const own = actor(OWN);
    own.target_pos = { x: 22, y: 20 };
    own.changestate(null, 3, 2);
    const places = Array.from({ length: 20 }, (_, tick) => {
      beat();
      if (tick === 1) tell(packet(SM.STRUCK, { record: OWN, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
      return own.node.x;
    });
    expect(Math.max(...places.map((x, tick) => x - (places[tick - 1] ?? x)))).toBeLessThan(24);
    expect([own.grid.x, own.cur_state]).toEqual([22, 1]);
  });

  test.each([
    ['free', [], 4],
    ['a wall', [[22, 20]], 1],
  ] as const)('a charge onto the next cell: %s', (_case, walls, state) => {
    for (const [x, y] of walls) AStart.cur_matx?.[y]?.splice(x, 1, 1);
    const stopmove = vi.spyOn(ownPlay, 'stopmove');
    meet({ id: 8, x: 21, y: 20, hum: {} });
    tell(shown(SM.RUSH, { id: 8, x: 22, y: 20, dir: 2, hum: {} }));
    beat(2);
    expect([actor(8).cur_state, actor(8).is_springback]).toEqual([state, state === 4]);
    // Only a charge of the own actor stops his walk.
    expect(stopmove).not.toHaveBeenCalled();
    stopmove.mockRestore();
  });
});

/** The player looks at the page again. */
const comeBack = () => appEvents.emit('show');
const steps = (...places: number[]) => places.map((x) => shown(SM.WALK, { x, dir: 2 }));
const blow = packet(SM.HIT, { record: 7, param: 12, tag: 10, series: 0 });

describe('behind a hidden page, where nobody moves', () => {
  test.each([
    ['takes many steps', steps(11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22), 22, 2],
    ['takes two', steps(11, 12), 12, 2],
    ['walks to somebody and strikes him', [...steps(11, 12), blow, blow], 12, 2],
    ['is pushed back', [...steps(11, 12), shown(SM.BACKSTEP, { x: 11, dir: 2 })], 11, 2],
    ['charges', [shown(SM.RUSH, { x: 11, dir: 2 }), shown(SM.RUSH, { x: 12, dir: 2 })], 12, 2],
    ['is somewhere else at once', [...steps(11, 12), shown(SM.SPACEMOVE_SHOW, { x: 30, dir: 6 })], 30, 6],
    ['and goes on there', [...steps(11), shown(SM.SPACEMOVE_SHOW, { x: 30 }), ...steps(31)], 31, 2],
    ['falls and rises', [...steps(11, 12), shown(SM.DEATH, { x: 12 }), shown(SM.ALIVE, { x: 12 })], 12, 2],
  ])('somebody %s: then he stands where that has led him', (_case, news, x, dir) => {
    const walker = meet();
    tell(shown(SM.WALK, { x: 11, y: 11, dir: 3 }), shown(SM.WALK, { dir: 7 }));
    while (walker.node.x === 480) beat();
    tell(...news);
    comeBack();
    const seen = () => [walker.grid, walker.node.x, walker.cur_dir];
    expect(seen()).toEqual([{ x, y: 10 }, 48 * x, dir]);
    later();
    expect([...seen(), walker.cur_state]).toEqual([{ x, y: 10 }, 48 * x, dir, 1]);
    // Later messages are animated as usual.
    tell(shown(SM.WALK, { x: x + 1, dir: 2 }));
    beat(4);
    expect(walker.is_moveing).toBe(true);
    later();
    expect(walker.node.x).toBe(48 * (x + 1));
  });

  test('the dead lie where they fell, and the player himself is still pushed', () => {
    const dead = meet();
    tell(...steps(11, 12), shown(SM.DEATH, { x: 12 }));
    tell(shown(SM.BACKSTEP, { id: OWN, x: 21, y: 20, dir: 6, hum: {} }));
    comeBack();
    expect([dead.cur_state, dead.grid.x, actor(OWN).grid.x]).toEqual([6, 12, 20]);
    beat(90);
    expect([dead.cur_state, dead.grid.x, actor(OWN).grid.x]).toEqual([6, 12, 21]);
  });

  test('hours of steps are not kept, neither of those who are there nor of those who come meanwhile', () => {
    const known = meet({ id: 8 });
    tell(shown(SM.TURN, { name: '路人' }));
    for (let round = 0; round < 500; round++)
      for (const x of [11, 12, 13, 14, 15])
        for (const id of [7, 8])
          tell(shown(SM.WALK, { id, x, dir: 2, name: '' }), shown(SM.TURN, { id, x, dir: x % 8, name: '' }));
    expect(known.msg_list.length).toBeLessThanOrEqual(100);
    heard = [];
    comeBack();
    later();
    expect([known, actor()].map(({ grid, node }) => [grid.x, node.x])).toEqual([
      [15, 48 * 15],
      [15, 48 * 15],
    ]);
    // The newcomer turns only once, so one sound is heard.
    expect([actor().labels?.text, heard]).toEqual(['路人', ['340-1']]);
  });
});

test('a leap is not taken back by steps from before it', () => {
  const walker = meet();
  tell(...steps(11, 12, 13), shown(SM.SPACEMOVE_SHOW, { x: 30 }));
  beat(120);
  expect(walker.grid.x).toBe(30);
});

describe('blows', () => {
  test('experience that comes before the abilities does not pass for them', () => {
    const told = vi.fn();
    EventMgr.addEventListener('UPDATE_ROLE_INFO', told, {});
    tell(packet(SM.WINEXP, { record: 50 }), packet(SM.WINEXP, { record: 60 }));
    expect(told).not.toHaveBeenCalled();
    tell(wire.tell('ABILITY', { body: { Exp: 70 } }), packet(SM.WINEXP, { record: 90 }));
    expect(actor(OWN).m_Abil.Exp).toBe(90);
  });

  test('a player stays on guard, a monster does not', () => {
    const [player, monster] = [meet({ id: 8, hum: {} }), meet()];
    tell(packet(SM.HIT, { record: 8, param: 11, tag: 10, series: 2, text: '0' }));
    tell(packet(SM.HIT, { record: 7, param: 10, tag: 10, series: 2, text: '8' }));
    beat(3);
    expect([player.cur_state, player.grid.x, monster.cur_state]).toEqual([7, 11, 3]);
    later();
    beat(30);
    expect([player.cur_state, monster.cur_state]).toEqual([6, 1]);
  });

  test('each blow of a monster that the server made has frames of its own', () => {
    const action = (start: number) => ({ ActionInfo: { ActionArr: [start, 3, 0, 100] } });
    const BaseAction = Array.from({ length: 12 }, (_none, row) => action(100 * row));
    const made = TClientSmartMonster.write({ MonAppr: 30, ActionFileIdx: 1, BaseAction });
    Config.g_diymonsterlist = [TClientSmartMonster.read(made)];
    Config.g_pak_list = ['own'];
    const monster = meet({ race: 156, look: 30 });
    const frames = [SM.HIT, SM.HIT_2].map((ident) => {
      ObjectManage.ChangeState({ ident, record: 7, param: 10, tag: 10, series: 4 });
      return monster.obj_frames[0];
    });
    expect(frames).toEqual(['000512', '000612']);
    // The simple look that all monsters can get isn't one of the server's custom looks.
    Config.GlobalCfglist.monsimple = true;
    Object.assign(Config.g_ClientConfig, { boMonSimple: 1, nMonAppr: 14 });
    const pose = { type: OBJECT_Type.MONSTER, state: 1, dir: 0, series: 0, row: 0 };
    expect(monster.monLook && dressMonster(monster.monLook, pose)?.frames).toHaveLength(4);
  });

  test.each([
    ['flinch', [0, 0], [5, 13]],
    ['players do not', [0, 1], [5, 1]],
    ['nobody does', [1, 0], [1, 1]],
  ])('struck: %s', (_case, Params, states) => {
    Config.g_ClientConfig = { Params };
    const both = [meet(), meet({ id: 8, hum: {} })];
    const bytes = THealthDesc.write({ HP: 20, MaxHP: 30 });
    for (const { id } of both) tell(packet(SM.STRUCK, { record: id, param: 5, bytes }));
    expect(both.map(({ cur_state }) => cur_state)).toEqual(states);
    // The message about a blow doesn't contain their mana.
    expect(both.map(({ m_Abil }) => [m_Abil.HP, m_Abil.MP])).toEqual(Array(2).fill([20, undefined]));
  });

  test.each([
    ['a monster', {}, '340-4'],
    ['a monster that keeps quiet', { look: 37 }, '139'],
    ['a man', { hum: { btGender: 0 } }, '138'],
  ])('what is heard when %s is hit by a burst', (_case, facts, sound) => {
    meet(facts);
    heard = [];
    tell(packet(SM.REBOUND, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
    expect(heard).toEqual([sound]);
  });

  test.each([
    ['62 by a Taoist', 62, 2, undefined],
    ['62 by a warrior', 62, 0, 621],
    ['64 by a wizard', 64, 1, 641],
    ['7 by anyone', 7, 2, 7],
  ])('spell %s', (_case, series, btJob, effect) => {
    meet({ id: 8, hum: { btJob } });
    const number = String(5 + 3 * 65536);
    for (const body of [{ text: number }, { raw: number }]) {
      skills.mockClear();
      tell(packet(SM.SPELL, { record: 8, param: 12, tag: 10, series, ...body }));
      later();
      const cast = effect === undefined ? [] : [[effect, 5, actor(8), { x: 12, y: 10 }, 8, 3]];
      expect(skills.mock.calls).toEqual(cast);
    }
  });

  test('a dragon breathes fire twice, and no more once the map has changed', () => {
    const waves = () => {
      const count = effects.mock.calls.filter(([{ start }]) => start >= 230).length;
      effects.mockClear();
      return count;
    };
    vi.spyOn(Math, 'random').mockReturnValue(0);
    const hit = packet(SM.HIT, { record: 7, param: 10, tag: 10, text: '0' });
    Config.obj_config['MA83'] = Config.obj_config['MA19'] ?? {};
    meet({ race: 83, look: 904 });
    tell(hit);
    beat(3);
    const counts = [0, 0.5, 0.5, 2].map((seconds) => {
      stage.run(seconds);
      return waves();
    });
    expect(counts).toEqual([0, 4, 4, 0]);
    tell(hit);
    beat(3);
    tell(packet(SM.DISAPPEAR, { record: 7 }));
    stage.run(2);
    expect(waves()).toBe(0);
    vi.mocked(Math.random).mockRestore();
  });
});

test('the abilities bring the amounts of three currencies', () => {
  tell(wire.tell('ABILITY', { record: 5, tag: 2, series: 1, body: { CreditPoint: 7 } }));
  const { g_GameCionNum, g_GameGoldNum, g_gamePopNum } = GOLD_TYPE;
  expect([g_GameCionNum, g_GameGoldNum, g_gamePopNum].map(getCurrencyNumByGoldType)).toEqual([5, 65538, 7]);
});

test('neither a poison nor the status of others holds the player or changes his pace', () => {
  const own = actor(OWN);
  meet();
  tell(packet(SM.POISON_DECHEALTH, { record: OWN }), packet(SM.CHARSTATUSCHANGED, { record: 7, series: 9 }));
  expect([own.paralysis_state, Config.rolespeed]).toEqual([false, 0]);
  tell(packet(SM.POISON_STONE, { record: OWN }));
  expect(own.paralysis_state).toBe(true);
});

test.each([
  ['words', '青云:早上好', 4, true],
  ['a shout', '(!)青云:早上好', 6, true],
  ['a picture', '青云:</:3>', 4, false],
  ['an item', '青云:<[铁剑\\7]>', 4, false],
])('what somebody says: %s', (_case, info, type, isOverHead) => {
  const bubble = vi.spyOn(meet().labels as ActorLabels, 'showChatTxt');
  const lines = vi.fn();
  EventMgr.addEventListener('NEW_CHAT_MSG', lines);
  tell(packet(SM.HEAR, { record: 7, param: 0x02ff, text: info }));
  expect(lines.mock.lastCall?.[0]).toEqual([{ info, front: 255, bg: 2, type }]);
  expect(bubble.mock.calls).toEqual(isOverHead ? [[info]] : []);
});

test.each([
  ['the server', SM.SYSMESSAGE, 0x00ff, '{铁剑/12}已售出', [['铁剑已售出', 0]]],
  ['the server, to the team', SM.SYSMESSAGE, 196, '队伍已满', [['队伍已满', 1]]],
  ['the server, with a setting', SM.SYSMESSAGE, 0, '功勋{#NEW(merit)15}点', [['功勋15点', 0]]],
  ['the server, with nothing but a setting', SM.SYSMESSAGE, 0, '{#NEW(step)0}', []],
  ['a friend', SM.WHISPER, 0, '云中鹤 在吗', [['云中鹤 在吗', 2]]],
  ['someone on the black list', SM.WHISPER, 0, '路人甲 在吗', []],
  ['the guild', SM.GUILDMESSAGE, 0, '今晚攻城', [['今晚攻城', 3]]],
  ['a set of items', SM.SYSMESSAGE, 0, '套装属性已激活', []],
  ['a friend, about a set', SM.WHISPER, 0, '云中鹤 套装属性怎么样', [['云中鹤 套装属性怎么样', 2]]],
])('a line of the chat from %s', (_case, ident, param, text, shown) => {
  Config.G_Friend_HMD_List = ['路人甲'];
  const lines: unknown[] = [];
  EventMgr.addEventListener('NEW_CHAT_MSG', ([{ info, type }]) => void lines.push([info, type]));
  tell(packet(ident, { param, text }));
  tell(packet(ident, { param, text, tag: 1 }));
  expect(lines).toEqual(shown);
});

describe('death', () => {
  test('seen, it is heard and leads to the last frame; found, it is silent', () => {
    const dying = meet({ race: 18, look: 27 });
    tell(shown(SM.DEATH, { race: 18, look: 27, name: '' }));
    expect(dying.is_die).toBe(true);
    expect(effects.mock.calls[0]?.[0]).toMatchObject({ path: 'data/mon3/', start: 2860, end: 2869 });
    effects.mockClear();
    heard = [];
    const body = meet({ id: 9, name: '' }, SM.DEATH);
    expect([body.is_die, body.cur_state, body.obj_frames.length]).toEqual([true, 6, 1]);
    expect([heard, effects.mock.calls]).toEqual([[], []]);
  });

  test('whoever dies in the middle of a charge lies where he fell', () => {
    const hero = meet({ hum: {} });
    const charge = [11, 12, 13].map((x) => shown(SM.RUSH, { x, dir: 2, hum: {} }));
    tell(...charge, shown(SM.DEATH, { x: 13, dir: 2, hum: {} }));
    later();
    expect(hero.grid).toEqual({ x: 13, y: 10 });
  });

  test('the own death takes the short messages and the last life away', () => {
    const box = stage.canvas.addChild(new Node('UIBox'));
    box.addChild(new Node('Toast'));
    meet();
    tell(shown(SM.DEATH));
    expect(box.child('Toast')).not.toBeNull();
    const own = findobject(OWN);
    if (own) own.m_Abil.HP = 30;
    tell(shown(SM.DEATH, { id: OWN, hum: {} }));
    expect([box.child('Toast'), own?.m_Abil.HP]).toEqual([null, 0]);
  });

  test('the dead hear nothing but the call back to life', () => {
    const monster = meet();
    Config.lockingID = 7;
    const delhalo = vi.spyOn(ownPlay, 'delhalo');
    tell(shown(SM.DEATH), shown(SM.TURN, { dir: 1 }));
    expect([monster.cur_state, delhalo.mock.calls]).toEqual([6, [[7]]]);
    tell(shown(SM.ALIVE));
    expect([monster.is_die, monster.cur_state]).toEqual([false, 7]);
    later();
    beat(30);
    expect(monster.cur_state).toBe(1);
    delhalo.mockRestore();
  });

  test.each([
    ['a body', SM.DEATH],
    ['bones', SM.SKELETON],
  ])('%s found on arrival: neither name nor health', (_case, ident) => {
    Config.GlobalCfglist.showhp = true;
    const seen = () =>
      (['roleLabLayer', 'roleBloodLayer'] as const).map(
        (name) => [...(tagLayer(name)?.tags ?? [])].filter(({ visible }) => visible).length,
      );
    const before = seen();
    meet({}, ident);
    expect(seen()).toEqual(before);
  });

  test('the bar of a magic shield is there as long as the shield is', () => {
    Config.GlobalCfglist.showBlue = true;
    meet();
    const bytes = THealthDesc.write({ HP: 20, MaxHP: 30 });
    const bars = [0, 1, 0].map((series) => {
      tell(packet(SM.HEALTHSPELLCHANGED, { record: 7, series, bytes }));
      const bars = [...(tagLayer('roleBloodLayer')?.tags ?? [])].at(-1);
      return bars instanceof BarTag && bars.shares.filter((share) => share > 0).length;
    });
    expect(bars).toEqual([2, 3, 2]);
  });

  test('a body that was cleared away is seen again when it gets up', () => {
    const monster = meet();
    tell(shown(SM.DEATH));
    monster.labels?.showChatTxt('甲:啊');
    const over = () => mapLayer('roleTitelLayer')?.child('obj_over')?.active;
    const seen = () => [monster.node.active, monster.parts.hidden, over()];
    monster.setCorpseHidden(true);
    expect(seen()).toEqual([false, true, false]);
    tell(shown(SM.ALIVE, { name: '木人' }));
    expect([...seen(), monster.labels?.text]).toEqual([true, false, true, '木人']);
  });

  test.each([
    ['seen', SM.TURN],
    ['found', SM.DEATH],
  ])('a player whose death was %s keeps his picture while he lies, and rises as he is now', (_case, ident) => {
    const once = { wDress: 4, wWeapon: 6, btHorseType: 1, boShopStall: 1 };
    const now = { wDress: 9, wWeapon: 13, btGender: 1, wDressEffType: 5, nIcon: 7, sIconName: '新' };
    const name = '木人';
    const [fallen, fresh] = [meet({ hum: once }, ident), meet({ id: 8, dir: 0, hum: now, name })];
    const picture = ({ parts }: typeof fallen) =>
      [parts.sp, parts.obj_weapon, parts.obj_hores, parts.obj_wing].map(({ file, frames }) => [file, ...frames]);
    tell(packet(SM.SENDSHOPNAME, { record: 7, text: '好剑' }), shown(SM.DEATH, { hum: once, name: '' }));
    later();
    const lying = picture(fallen);
    tell(shown(SM.FEATURECHANGED, { hum: now, name }));
    later();
    expect([picture(fallen), fallen.cur_state, fallen.labels?.stallText]).toEqual([lying, 14, '']);

    tell(shown(SM.ALIVE, { hum: now, name }));
    beat(120);
    const seen = (one: typeof fallen) => [picture(one), one.cur_state, one.humLook, one.labels?.text];
    expect(seen(fallen)).toEqual(seen(fresh));
  });

  test('who rises is held by nothing from before his death', () => {
    const own = actor(OWN);
    const held = { id: OWN, hum: { boShopStall: 1 } };
    tell(shown(SM.FEATURECHANGED, held), shown(SM.TURN, { ...held, status: 2 }), shown(SM.DEATH, held));
    expect(mayAct('move')).toBe(false);
    tell(shown(SM.ALIVE, { id: OWN, hum: {} }));
    beat(60);
    expect([mayAct('move'), own.cur_state]).toEqual([true, 1]);
  });

  test('bones glow, until they live again', () => {
    const { parts } = meet({}, SM.SKELETON);
    expect(parts.sp.glows).toBe(true);
    tell(shown(SM.ALIVE));
    expect(parts.sp.glows).toBe(false);
  });

  test.each([
    [14, ['340-1', '340-2', '340-4', '340-5']],
    [37, ['570-5']],
    [72, ['920-2', '920-4', '920-5']],
  ])('what monsters of look %i are heard for', (look, expected) => {
    meet({ look });
    tell(packet(SM.HIT, { record: 7, param: 10, tag: 10, text: '0' }));
    later();
    tell(packet(SM.STRUCK, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }), shown(SM.DEATH, { look }));
    expect(heard).toEqual(expected);
  });
});

describe('the ground', () => {
  test('who sinks is taken away, unless he comes up again before', () => {
    Config.obj_config['MA33'] = Config.obj_config['MA19'] ?? {};
    const worm = { race: 33, look: 200 };
    meet(worm, SM.DIGUP);
    meet({ ...worm, id: 8 }, SM.DIGUP);
    tell(packet(SM.DIGDOWN, { record: 7 }), packet(SM.DIGDOWN, { record: 8 }));
    stage.run(0.5);
    tell(shown(SM.DIGUP, worm));
    stage.run(1);
    expect([findobject(7)?.id, findobject(8)]).toEqual([7, null]);
  });

  test('a blow that comes late does not keep who sinks', () => {
    meet({ race: 13, look: 30 });
    tell(packet(SM.DIGDOWN, { record: 7 }));
    tell(packet(SM.STRUCK, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
    stage.run(1.1);
    expect(findobject(7)).toBeNull();
  });

  test('who sinks looks as before, whoever came up last', () => {
    const [brute] = [meet({ race: 13, look: 30 }), meet({ id: 8 }, SM.DIGUP)];
    tell(packet(SM.DIGDOWN, { record: 7 }));
    expect(brute.monLook?.wAppr).toBe(30);
    stage.run(1.1);
    expect([findobject(7), findobject(8)?.id]).toEqual([null, 8]);
  });

  test.each([
    ['turned to 2', SM.TURN, 2, 1],
    ['turned to 5', SM.TURN, 5, 0],
    ['broken', SM.DEATH, 0, 0],
    ['raised', SM.DIGUP, 0, 0],
  ])('the cell of a castle gate that is %s', (_case, ident, dir, cell) => {
    Config.obj_config['MA99'] = Config.obj_config['MA19'] ?? {};
    const gate = { race: 99, look: 900, name: 'MainDoor' };
    meet({ ...gate, dir: cell === 1 ? 5 : 1 });
    tell(shown(ident, { ...gate, dir }));
    expect(AStart.cur_matx?.[10]?.[10]).toBe(cell);
  });
});

test('an NPC that the server designed: its look comes in parts, its pictures from a pack that the server names', () => {
  const packed = (bytes: Uint8Array) => encode6Bit(deflate(bytes));
  const looks = (part: number, ...indexes: number[]) => {
    const StandBaseImg = { FileID: 1, ImageID: 20, Count: 2 };
    const all = indexes.map((Index) => TDiyNpcData.write({ Index, UseDirs: [1], ImgFrames: [{ StandBaseImg }] }));
    const raw = packed(Buffer.concat(all));
    return packet(SM.BIGDATA, { record: part, param: raw.length, series: all.length, raw });
  };
  const names = packed(encodeGbk('Items.pak\r\nOwnNpc.data.pak'));
  const packs = packet(SM.EFFECTIMAGELIST, { param: names.length, raw: names });
  const dress = (wAppr: number) =>
    dressMonster(TMonFeature.read(TMonFeature.write({ wRaceImg: 50, wAppr })), {
      ...{ type: OBJECT_Type.NPC, state: 1, dir: 0, series: 0, row: 0 },
    });

  tell(packs, looks(0, 900), looks(0, 901), looks(1, 902), { ...looks(1, 903), param: 1 });
  expect(Config.g_DiyNPCList.map(({ Index }) => Index)).toEqual([901, 902]);
  expect(dress(902)).toMatchObject({ file: 'ownnpc', frames: ['000020', '000021'] });
});
