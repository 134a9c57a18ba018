import { deflate } from 'pako';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import * as wire from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { GOLD_TYPE, OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import { rgbCode } from '../../../src/defs/palette';
import { THealthDesc } from '../../../src/defs/provisional/bodies';
import { TMonFeature } from '../../../src/defs/records/actor';
import { TDiyNpcData } from '../../../src/defs/records/diy-npc';
import { TClientSmartMonster } from '../../../src/defs/records/smart-monster';
import { encodeGbk } from '../../../src/defs/wire/gbk';
import { appEvents } from '../../../src/engine/device/app-events';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { BarTag, TextTag } from '../../../src/engine/text/tag';
import { Node } from '../../../src/engine/tree/node';
import { packet } from '../../../src/net/message';
import { encode6Bit } from '../../../src/net/sixbit';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { getCurrencyNumByGoldType } from '../../../src/res/rules/currencies';
import { audioManager } from '../../../src/res/sound/audio-manager';
import { buildMonsterFrames } from '../../../src/world/actors/actor-frames';
import type { ActorLabels } from '../../../src/world/actors/actor-labels';
import { ownPlay } from '../../../src/world/actors/own-play';
import { skillEffects } from '../../../src/world/actors/skill-effects';
import { AStart } from '../../../src/world/map/a-start';
import { mapLayer, tagLayer } from '../../../src/world/map/map-layers';
import { rebuildFrames } from '../../../src/world/registry/actor-updates';
import { findobject } from '../../../src/world/registry/object-list';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { has2obstacle } from '../../../src/world/registry/obstacles';
import { stage } from '../stage';
import { actorMessage, createOwnActor, deliver, OWN_ID, requireActor, runFrames, showActor, useWorld } from './living';

useWorld();

const sounds = [14, 27, 37, 72].flatMap((look) =>
  [1, 2, 4, 5].map((what) => ({ id: 0, type: `${10 * look + 200}-${what}.wav` })),
);
let playedSounds: string[] = [];
const playedEffects = vi.spyOn(Animationmodule, 'playframe');
const playedSkills = vi.spyOn(skillEffects, 'playself');

beforeEach(() => {
  storage.set('sound_json', JSON.stringify(sounds));
  playedSounds = [];
  vi.spyOn(audioManager, 'playSound').mockImplementation(
    (path) => void playedSounds.push(path.replace(/^wav\/|\.\w+$/g, '')),
  );
  playedEffects.mockClear().mockReturnValue(null);
  playedSkills.mockClear();
  Config.g_ClientConfig = { Params: new Array<number>(10).fill(0) };
  createOwnActor();
});
afterEach(() => {
  vi.mocked(audioManager.playSound).mockRestore();
});

/** Lets waiting messages take effect. */
const runPendingActions = () => runFrames(30);

describe('turns and steps', () => {
  test('a turn message changes the direction of a known actor, but not its position', () => {
    const monster = showActor({ x: 12 });
    expect(monster.grid).toEqual({ x: 12, y: 10 });
    deliver(actorMessage(SM.TURN, { x: 15, dir: 1 }));
    expect([monster.grid, monster.cur_dir]).toEqual([{ x: 12, y: 10 }, 1]);
  });

  test('an actor that is frozen by a status moves again after a turn message without that status', () => {
    const monster = showActor();
    deliver(actorMessage(SM.TURN, { status: 2, dir: 2 }));
    rebuildFrames();
    expect([monster.cur_state, monster.obj_frames.length]).toEqual([7, 1]);
    runPendingActions();
    expect(monster.cur_state).toBe(7);
    deliver(actorMessage(SM.TURN, { dir: 5 }));
    expect(monster.cur_state).toBe(7);
    runPendingActions();
    expect(monster.cur_state).toBe(1);
  });

  test('an actor that is frozen by a status still does not move when a display setting changes', () => {
    const monster = showActor({ status: 2 });
    const { obj_frames } = monster;
    rebuildFrames();
    expect(monster.obj_frames).toEqual(obj_frames);
  });

  test('messages about own steps do not move the own actor, but a push does', () => {
    const own = requireActor(OWN_ID);
    deliver(actorMessage(SM.WALK, { id: OWN_ID, x: 21, y: 20, hum: {} }));
    runPendingActions();
    expect([own.cur_state, own.grid]).toEqual([1, { x: 20, y: 20 }]);
    deliver(actorMessage(SM.BACKSTEP, { id: OWN_ID, x: 21, y: 20, dir: 6, hum: {} }));
    runFrames(90);
    expect([own.grid, own.cur_dir, own.node.x]).toEqual([{ x: 21, y: 20 }, 6, 48 * 21]);
  });

  test.each([
    ['a walking player', SM.WALK, {}, true, 1],
    ['a rider', SM.HORSERUN, { btHorseType: 1 }, true, 3],
    ['a rider without smooth movement', SM.HORSERUN, { btHorseType: 1 }, false, 3],
  ])(
    'an actor that comes into view in mid-step ends on the cell of the message: %s',
    (_case, ident, hum, smooth, cells) => {
      Config.GlobalCfglist.smooth = smooth;
      const walker = showActor({ x: 12, dir: 2, hum }, ident);
      const places = Array.from({ length: 60 }, () => {
        runFrames();
        return walker.node.x;
      });
      expect(Math.min(...places)).toBeGreaterThanOrEqual(48 * (12 - cells));
      expect(Math.max(...places)).toBe(48 * 12);
      expect([walker.grid.x, walker.node.x, walker.cur_state]).toEqual([12, 48 * 12, 1]);
    },
  );

  test('an actor whose last steps were not received moves on from where it stands', () => {
    const walker = showActor();
    deliver(actorMessage(SM.WALK, { x: 13, dir: 2 }));
    const places = Array.from({ length: 60 }, () => {
      runFrames();
      return walker.node.x;
    });
    expect([Math.min(...places), walker.grid.x]).toEqual([480, 13]);
    deliver(actorMessage(SM.SPACEMOVE_SHOW, { x: 30, y: 30 }));
    expect(has2obstacle({ x: 12, y: 10 }, 2, 2)).toBe(false);
  });

  test('steps that are still waiting do not bring back the look and the name from before a change', () => {
    const rider = showActor({ hum: { btHorseType: 1 }, name: '甲' });
    const steps = [11, 12].map((x) => actorMessage(SM.WALK, { x, dir: 2, hum: { btHorseType: 1 }, name: '甲' }));
    deliver(...steps, actorMessage(SM.FEATURECHANGED, { x: 12, dir: 2, hum: { btHorseType: 0 }, name: '乙' }));
    runFrames(150);
    expect([rider.grid.x, rider.rides, rider.labels?.text]).toEqual([12, false, '乙']);
  });

  test.each([
    ['do not bring back the name from before a change', '甲', packet(SM.USERNAME, { record: 7, text: '乙' })],
    ['bring a new name even if the look changes', '乙', actorMessage(SM.FEATURECHANGED, { hum: {}, name: '' })],
  ])('steps that are still waiting %s', (_case, name, news) => {
    const walker = showActor({ hum: {}, name: '甲' });
    deliver(...[11, 12].map((x) => actorMessage(SM.WALK, { x, dir: 2, hum: {}, name })), news);
    runFrames(150);
    expect([walker.grid.x, walker.labels?.text]).toEqual([12, '乙']);
  });

  test('a player whose name turns red while he comes into view is shown with a red name', () => {
    const RED = 249;
    deliver(actorMessage(SM.TURN, { hum: {}, name: '甲' }), packet(SM.CHANGENAMECOLOR, { record: 7, param: RED }));
    runFrames(30);
    const names = [...(tagLayer('roleLabLayer')?.tags ?? [])].filter((tag) => tag instanceof TextTag);
    expect(names.find(({ text }) => text === '甲')?.color).toBe(rgbCode.Get2RGB(RED));
  });

  test('a player stands still after running, even if the own actor faces the same direction', () => {
    Config.g_ClientConfig.nMoveSpeed = 700;
    const runner = showActor({ hum: {} });
    deliver(actorMessage(SM.RUN, { y: 12, hum: {} }));
    runPendingActions();
    expect([runner.cur_state, runner.grid]).toEqual([1, { x: 10, y: 12 }]);
  });

  test.each([
    ['struck', packet(SM.STRUCK, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }), 5],
    ['turned', actorMessage(SM.TURN, { dir: 5, x: 11 }), 1],
    ['killed', actorMessage(SM.DEATH, { dir: 2, x: 11 }), 6],
  ])('an actor that is %s in mid-step is placed on the goal of the step at once', (_case, news, state) => {
    const walker = showActor();
    deliver(actorMessage(SM.WALK, { x: 11, dir: 2 }));
    while (walker.node.x === 480) runFrames();
    expect(walker.grid.x).toBe(10);
    deliver(news);
    expect([walker.cur_state, walker.grid.x, walker.node.x]).toEqual([state, 11, 48 * 11]);
  });

  test('an actor that dies on the cell that it is just leaving lies on that cell', () => {
    const walker = showActor();
    deliver(actorMessage(SM.WALK, { x: 11, dir: 2 }), actorMessage(SM.WALK, { x: 10, dir: 6 }));
    while (walker.node.x < 500) runFrames();
    deliver(actorMessage(SM.DEATH, { x: 10, dir: 6 }));
    expect([walker.grid.x, walker.node.x]).toEqual([10, 480]);
  });

  test('the own actor ends its step without a jump when it is struck in mid-step', () => {
    const own = requireActor(OWN_ID);
    own.target_pos = { x: 22, y: 20 };
    own.changestate(3, 2);
    const places = Array.from({ length: 20 }, (_, tick) => {
      runFrames();
      if (tick === 1) deliver(packet(SM.STRUCK, { record: OWN_ID, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
      return own.node.x;
    });
    expect(Math.max(...places.map((x, tick) => x - (places[tick - 1] ?? x)))).toBeLessThan(24);
    expect([own.grid.x, own.cur_state]).toEqual([22, 1]);
  });

  test.each([
    ['onto a free cell is carried out', [], 4],
    ['into a wall is ignored', [[22, 20]], 1],
  ] as const)('a charge %s', (_case, walls, state) => {
    for (const [x, y] of walls) AStart.cur_matx?.[y]?.splice(x, 1, 1);
    const stopmove = vi.spyOn(ownPlay, 'stopmove');
    showActor({ id: 8, x: 21, y: 20, hum: {} });
    deliver(actorMessage(SM.RUSH, { id: 8, x: 22, y: 20, dir: 2, hum: {} }));
    runFrames(2);
    expect([requireActor(8).cur_state, requireActor(8).is_springback]).toEqual([state, state === 4]);
    // Only a charge of the own actor stops his walk.
    expect(stopmove).not.toHaveBeenCalled();
    stopmove.mockRestore();
  });
});

/** The player looks at the page again. */
const showPageAgain = () => appEvents.emit('show');
const stepMessages = (...places: number[]) => places.map((x) => actorMessage(SM.WALK, { x, dir: 2 }));
const hitMessage = packet(SM.HIT, { record: 7, param: 12, tag: 10, series: 0 });

describe('while the page is hidden', () => {
  test.each([
    ['takes many steps', stepMessages(11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22), 22, 2],
    ['takes two steps', stepMessages(11, 12), 12, 2],
    ['walks and strikes', [...stepMessages(11, 12), hitMessage, hitMessage], 12, 2],
    ['walks and is pushed back', [...stepMessages(11, 12), actorMessage(SM.BACKSTEP, { x: 11, dir: 2 })], 11, 2],
    ['charges', [actorMessage(SM.RUSH, { x: 11, dir: 2 }), actorMessage(SM.RUSH, { x: 12, dir: 2 })], 12, 2],
    ['walks and is teleported', [...stepMessages(11, 12), actorMessage(SM.SPACEMOVE_SHOW, { x: 30, dir: 6 })], 30, 6],
    [
      'is teleported and walks on',
      [...stepMessages(11), actorMessage(SM.SPACEMOVE_SHOW, { x: 30 }), ...stepMessages(31)],
      31,
      2,
    ],
    [
      'dies and is revived',
      [...stepMessages(11, 12), actorMessage(SM.DEATH, { x: 12 }), actorMessage(SM.ALIVE, { x: 12 })],
      12,
      2,
    ],
  ])('an actor %s: it stands in the right place when the page is shown again', (_case, news, x, dir) => {
    const walker = showActor();
    deliver(actorMessage(SM.WALK, { x: 11, y: 11, dir: 3 }), actorMessage(SM.WALK, { dir: 7 }));
    while (walker.node.x === 480) runFrames();
    deliver(...news);
    showPageAgain();
    const seen = () => [walker.grid, walker.node.x, walker.cur_dir];
    expect(seen()).toEqual([{ x, y: 10 }, 48 * x, dir]);
    runPendingActions();
    expect([...seen(), walker.cur_state]).toEqual([{ x, y: 10 }, 48 * x, dir, 1]);
    // Later messages are animated as usual.
    deliver(actorMessage(SM.WALK, { x: x + 1, dir: 2 }));
    runFrames(4);
    expect(walker.is_moveing).toBe(true);
    runPendingActions();
    expect(walker.node.x).toBe(48 * (x + 1));
  });

  test('a dead actor lies where it died, while a push of the own actor is still animated afterwards', () => {
    const dead = showActor();
    deliver(...stepMessages(11, 12), actorMessage(SM.DEATH, { x: 12 }));
    deliver(actorMessage(SM.BACKSTEP, { id: OWN_ID, x: 21, y: 20, dir: 6, hum: {} }));
    showPageAgain();
    expect([dead.cur_state, dead.grid.x, requireActor(OWN_ID).grid.x]).toEqual([6, 12, 20]);
    runFrames(90);
    expect([dead.cur_state, dead.grid.x, requireActor(OWN_ID).grid.x]).toEqual([6, 12, 21]);
  });

  test('thousands of steps do not fill the message queue of an actor', () => {
    const known = showActor({ id: 8 });
    deliver(actorMessage(SM.TURN, { name: '路人' }));
    for (let round = 0; round < 500; round++)
      for (const x of [11, 12, 13, 14, 15])
        for (const id of [7, 8])
          deliver(
            actorMessage(SM.WALK, { id, x, dir: 2, name: '' }),
            actorMessage(SM.TURN, { id, x, dir: x % 8, name: '' }),
          );
    expect(known.msg_list.length).toBeLessThanOrEqual(100);
    playedSounds = [];
    showPageAgain();
    runPendingActions();
    expect([known, requireActor()].map(({ grid, node }) => [grid.x, node.x])).toEqual([
      [15, 48 * 15],
      [15, 48 * 15],
    ]);
    // The newcomer turns only once, so one sound is heard.
    expect([requireActor().labels?.text, playedSounds]).toEqual(['路人', ['340-1']]);
  });
});

test('a teleported actor is not moved back by steps from before the teleport', () => {
  const walker = showActor();
  deliver(...stepMessages(11, 12, 13), actorMessage(SM.SPACEMOVE_SHOW, { x: 30 }));
  runFrames(120);
  expect(walker.grid.x).toBe(30);
});

describe('blows', () => {
  test('experience that arrives before the abilities does not update the shown values of the player', () => {
    const told = vi.fn();
    EventMgr.addEventListener('UPDATE_ROLE_INFO', told, {});
    deliver(packet(SM.WINEXP, { record: 50 }), packet(SM.WINEXP, { record: 60 }));
    expect(told).not.toHaveBeenCalled();
    deliver(wire.serverPacket('ABILITY', { body: { Exp: 70 } }), packet(SM.WINEXP, { record: 90 }));
    expect(requireActor(OWN_ID).m_Abil.Exp).toBe(90);
  });

  test.each([
    ['a blow', SM.HIT, [7, 11, 3]],
    ['a heavy blow', SM.HEAVYHIT, [8, 10, 8]],
  ])('after %s a player stays on guard, but a monster does not', (_case, ident, during) => {
    const [player, monster] = [showActor({ id: 8, hum: {} }), showActor()];
    deliver(packet(ident, { record: 8, param: 11, tag: 10, series: 2, text: '0' }));
    deliver(packet(ident, { record: 7, param: 10, tag: 10, series: 2, text: '8' }));
    runFrames(3);
    expect([player.cur_state, player.grid.x, monster.cur_state]).toEqual(during);
    runPendingActions();
    runFrames(30);
    expect([player.cur_state, monster.cur_state]).toEqual([6, 1]);
  });

  test('each kind of blow of a custom monster has its own frames', () => {
    const action = (start: number) => ({ ActionInfo: { ActionArr: [start, 3, 0, 100] } });
    const BaseAction = Array.from({ length: 12 }, (_none, row) => action(100 * row));
    const made = TClientSmartMonster.write({ MonAppr: 30, ActionFileIdx: 1, BaseAction });
    Config.g_diymonsterlist = [TClientSmartMonster.read(made)];
    Config.g_pak_list = ['own'];
    const monster = showActor({ race: 156, look: 30 });
    const frames = [SM.HIT, SM.HIT_2].map((ident) => {
      ObjectManage.ChangeState({ ident, record: 7, param: 10, tag: 10, series: 4 });
      return monster.obj_frames[0];
    });
    expect(frames).toEqual(['000512', '000612']);
    // The simple look that all monsters can get isn't one of the server's custom looks.
    Config.GlobalCfglist.monsimple = true;
    Object.assign(Config.g_ClientConfig, { boMonSimple: 1, nMonAppr: 14 });
    const simple =
      monster.monsterLook &&
      buildMonsterFrames(monster.monsterLook, { type: OBJECT_Type.MONSTER, state: 1, dir: 0, series: 0, actionRow: 0 });
    expect(simple?.frames).toHaveLength(4);
  });

  test.each([
    ['players and monsters flinch', [0, 0], [5, 13]],
    ['only monsters flinch if the server exempts players', [0, 1], [5, 1]],
    ['no actor flinches if the server turns that off', [1, 0], [1, 1]],
  ])('after a hit, %s', (_case, Params, states) => {
    Config.g_ClientConfig = { Params };
    const both = [showActor(), showActor({ id: 8, hum: {} })];
    const bytes = THealthDesc.write({ HP: 20, MaxHP: 30 });
    for (const { id } of both) deliver(packet(SM.STRUCK, { record: id, param: 5, bytes }));
    expect(both.map(({ cur_state }) => cur_state)).toEqual(states);
    // The message about a blow doesn't contain their mana.
    expect(both.map(({ m_Abil }) => [m_Abil.HP, m_Abil.MP])).toEqual(Array(2).fill([20, undefined]));
  });

  test.each([
    ['a monster, its own cry', {}, '340-4'],
    ['a monster without a cry, the female sound', { look: 37 }, '139'],
    ['a male player, the male sound', { hum: { btGender: 0 } }, '138'],
  ])('when reflected damage hits %s is heard', (_case, facts, sound) => {
    showActor(facts);
    playedSounds = [];
    deliver(packet(SM.REBOUND, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
    expect(playedSounds).toEqual([sound]);
  });

  test.each([
    ['62 of a Taoist shows no effect', 62, 2, undefined],
    ['62 of a warrior shows effect 621', 62, 0, 621],
    ['64 of a wizard shows effect 641', 64, 1, 641],
    ['7 shows effect 7, whatever the job is', 7, 2, 7],
  ])('spell %s', (_case, series, btJob, effect) => {
    showActor({ id: 8, hum: { btJob } });
    const number = String(5 + 3 * 65536);
    for (const body of [{ text: number }, { raw: number }]) {
      playedSkills.mockClear();
      deliver(packet(SM.SPELL, { record: 8, param: 12, tag: 10, series, ...body }));
      runPendingActions();
      const cast = effect === undefined ? [] : [[effect, 5, requireActor(8), { x: 12, y: 10 }, 8, 3]];
      expect(playedSkills.mock.calls).toEqual(cast);
    }
  });

  test('the fire of a dragon comes in two waves, but not after the dragon has disappeared', () => {
    const waves = () => {
      const count = playedEffects.mock.calls.filter(([{ start }]) => start >= 230).length;
      playedEffects.mockClear();
      return count;
    };
    vi.spyOn(Math, 'random').mockReturnValue(0);
    const hit = packet(SM.HIT, { record: 7, param: 10, tag: 10, text: '0' });
    Config.obj_config['MA83'] = Config.obj_config['MA19'] ?? {};
    showActor({ race: 83, look: 904 });
    deliver(hit);
    runFrames(3);
    const counts = [0, 0.5, 0.5, 2].map((seconds) => {
      stage.run(seconds);
      return waves();
    });
    expect(counts).toEqual([0, 4, 4, 0]);
    deliver(hit);
    runFrames(3);
    deliver(packet(SM.DISAPPEAR, { record: 7 }));
    stage.run(2);
    expect(waves()).toBe(0);
    vi.mocked(Math.random).mockRestore();
  });
});

test('the message with the abilities also sets the amounts of three currencies', () => {
  deliver(wire.serverPacket('ABILITY', { record: 5, tag: 2, series: 1, body: { CreditPoint: 7 } }));
  const { g_GameCionNum, g_GameGoldNum, g_gamePopNum } = GOLD_TYPE;
  expect([g_GameCionNum, g_GameGoldNum, g_gamePopNum].map(getCurrencyNumByGoldType)).toEqual([5, 65538, 7]);
});

test('only the paralysing poison holds the player, not another poison or the status of another actor', () => {
  const own = requireActor(OWN_ID);
  showActor();
  deliver(packet(SM.POISON_DECHEALTH, { record: OWN_ID }), packet(SM.CHARSTATUSCHANGED, { record: 7, series: 9 }));
  expect([own.paralysis_state, Config.rolespeed]).toEqual([false, 0]);
  deliver(packet(SM.POISON_STONE, { record: OWN_ID }));
  expect(own.paralysis_state).toBe(true);
});

test.each([
  ['spoken text appears in the chat and above the speaker', '青云:早上好', 4, true],
  ['a shout appears in the chat and above the speaker', '(!)青云:早上好', 6, true],
  ['a message with a picture appears only in the chat', '青云:</:3>', 4, false],
  ['a message with a link to an item appears only in the chat', '青云:<[铁剑\\7]>', 4, false],
])('%s', (_case, info, type, isOverHead) => {
  const bubble = vi.spyOn(showActor().labels as ActorLabels, 'showChatTxt');
  const lines = vi.fn();
  EventMgr.addEventListener('NEW_CHAT_MSG', lines);
  deliver(packet(SM.HEAR, { record: 7, param: 0x02ff, text: info }));
  expect(lines.mock.lastCall?.[0]).toEqual([{ info, front: 255, bg: 2, type }]);
  expect(bubble.mock.calls).toEqual(isOverHead ? [[info]] : []);
});

test.each([
  [
    'a system message is shown without the details of an item',
    SM.SYSMESSAGE,
    0x00ff,
    '{铁剑/12}已售出',
    [['铁剑已售出', 0]],
  ],
  ['a system message in the team colour is shown in the team tab', SM.SYSMESSAGE, 196, '队伍已满', [['队伍已满', 1]]],
  [
    'a system message that contains a setting is shown with its value',
    SM.SYSMESSAGE,
    0,
    '功勋{#NEW(merit)15}点',
    [['功勋15点', 0]],
  ],
  ['a system message that contains only a setting is not shown', SM.SYSMESSAGE, 0, '{#NEW(step)0}', []],
  ['a private message is shown', SM.WHISPER, 0, '云中鹤 在吗', [['云中鹤 在吗', 2]]],
  ['a private message from a player on the black list is not shown', SM.WHISPER, 0, '路人甲 在吗', []],
  ['a guild message is shown', SM.GUILDMESSAGE, 0, '今晚攻城', [['今晚攻城', 3]]],
  ['a system message about a set of items is not shown', SM.SYSMESSAGE, 0, '套装属性已激活', []],
  [
    'a private message about a set of items is shown',
    SM.WHISPER,
    0,
    '云中鹤 套装属性怎么样',
    [['云中鹤 套装属性怎么样', 2]],
  ],
])('in the chat, %s', (_case, ident, param, text, shown) => {
  Config.G_Friend_HMD_List = ['路人甲'];
  const lines: unknown[] = [];
  EventMgr.addEventListener('NEW_CHAT_MSG', ([{ info, type }]) => void lines.push([info, type]));
  deliver(packet(ident, { param, text }));
  deliver(packet(ident, { param, text, tag: 1 }));
  expect(lines).toEqual(shown);
});

describe('death', () => {
  test('a death in view has effects and sound, a corpse that comes into view has neither', () => {
    const dying = showActor({ race: 18, look: 27 });
    deliver(actorMessage(SM.DEATH, { race: 18, look: 27, name: '' }));
    expect([dying.is_die, playedSounds.at(-1)]).toEqual([true, '470-5']);
    expect(playedEffects.mock.calls[0]?.[0]).toMatchObject({ path: 'data/mon3/', start: 2860, end: 2869 });
    playedEffects.mockClear();
    playedSounds = [];
    const body = showActor({ id: 9, name: '' }, SM.DEATH);
    expect([body.is_die, body.cur_state, body.obj_frames.length]).toEqual([true, 6, 1]);
    expect([playedSounds, playedEffects.mock.calls]).toEqual([[], []]);
  });

  test('an actor that dies during a charge lies on the last cell of the charge', () => {
    const hero = showActor({ hum: {} });
    const charge = [11, 12, 13].map((x) => actorMessage(SM.RUSH, { x, dir: 2, hum: {} }));
    deliver(...charge, actorMessage(SM.DEATH, { x: 13, dir: 2, hum: {} }));
    runPendingActions();
    expect(hero.grid).toEqual({ x: 13, y: 10 });
  });

  test('the death of the player removes all toasts and sets his health to 0', () => {
    const box = stage.canvas.addChild(new Node('UIBox'));
    box.addChild(new Node('Toast'));
    showActor();
    deliver(actorMessage(SM.DEATH));
    expect(box.child('Toast')).not.toBeNull();
    const own = findobject(OWN_ID);
    if (own) own.m_Abil.HP = 30;
    deliver(actorMessage(SM.DEATH, { id: OWN_ID, hum: {} }));
    expect([box.child('Toast'), own?.m_Abil.HP]).toEqual([null, 0]);
  });

  test('a dead actor ignores turns, and stands again after it is revived', () => {
    const monster = showActor();
    Config.lockingID = 7;
    const delhalo = vi.spyOn(ownPlay, 'delhalo');
    deliver(actorMessage(SM.DEATH), actorMessage(SM.TURN, { dir: 1 }));
    expect([monster.cur_state, delhalo.mock.calls]).toEqual([6, [[7]]]);
    deliver(actorMessage(SM.ALIVE));
    expect([monster.is_die, monster.cur_state]).toEqual([false, 7]);
    runPendingActions();
    runFrames(30);
    expect(monster.cur_state).toBe(1);
    delhalo.mockRestore();
  });

  test.each([
    ['a corpse', SM.DEATH],
    ['a skeleton', SM.SKELETON],
  ])('%s that comes into view shows neither name nor health', (_case, ident) => {
    Config.GlobalCfglist.showhp = true;
    const seen = () =>
      (['roleLabLayer', 'roleBloodLayer'] as const).map(
        (name) => [...(tagLayer(name)?.tags ?? [])].filter(({ visible }) => visible).length,
      );
    const before = seen();
    showActor({}, ident);
    expect(seen()).toEqual(before);
  });

  test('the bar of a magic shield is shown only while the shield is active', () => {
    Config.GlobalCfglist.showBlue = true;
    showActor();
    const bytes = THealthDesc.write({ HP: 20, MaxHP: 30 });
    const bars = [0, 1, 0].map((series) => {
      deliver(packet(SM.HEALTHSPELLCHANGED, { record: 7, series, bytes }));
      const bars = [...(tagLayer('roleBloodLayer')?.tags ?? [])].at(-1);
      return bars instanceof BarTag && bars.progressValues.filter((share) => share > 0).length;
    });
    expect(bars).toEqual([2, 3, 2]);
  });

  test('a hidden corpse becomes visible again when the actor is revived', () => {
    const monster = showActor();
    deliver(actorMessage(SM.DEATH));
    monster.labels?.showChatTxt('甲:啊');
    const over = () => mapLayer('roleTitelLayer')?.child('obj_over')?.active;
    const seen = () => [monster.node.active, monster.parts.hidden, over()];
    monster.setCorpseHidden(true);
    expect(seen()).toEqual([false, true, false]);
    deliver(actorMessage(SM.ALIVE, { name: '木人' }));
    expect([...seen(), monster.labels?.text]).toEqual([true, false, true, '木人']);
  });

  test.each([
    ['he died in view', SM.TURN],
    ['he was dead when he came into view', SM.DEATH],
  ])('a dead player changes his look only when he is revived: %s', (_case, ident) => {
    const once = { wDress: 4, wWeapon: 6, btHorseType: 1, boShopStall: 1 };
    const now = { wDress: 9, wWeapon: 13, btGender: 1, wDressEffType: 5, nIcon: 7, sIconName: '新' };
    const name = '木人';
    const [fallen, fresh] = [showActor({ hum: once }, ident), showActor({ id: 8, dir: 0, hum: now, name })];
    const picture = ({ parts }: typeof fallen) =>
      [parts.sp, parts.obj_weapon, parts.obj_hores, parts.obj_wing].map(({ file, frames }) => [file, ...frames]);
    deliver(packet(SM.SENDSHOPNAME, { record: 7, text: '好剑' }), actorMessage(SM.DEATH, { hum: once, name: '' }));
    runPendingActions();
    const lying = picture(fallen);
    deliver(actorMessage(SM.FEATURECHANGED, { hum: now, name }));
    runPendingActions();
    expect([picture(fallen), fallen.cur_state, fallen.labels?.stallText]).toEqual([lying, 14, '']);

    deliver(actorMessage(SM.ALIVE, { hum: now, name }));
    runFrames(120);
    const seen = (one: typeof fallen) => [picture(one), one.cur_state, one.playerLook, one.labels?.text];
    expect(seen(fallen)).toEqual(seen(fresh));
  });

  test('a revived player can move, even if a stall or a status held him before his death', () => {
    const own = requireActor(OWN_ID);
    const held = { id: OWN_ID, hum: { boShopStall: 1 } };
    deliver(
      actorMessage(SM.FEATURECHANGED, held),
      actorMessage(SM.TURN, { ...held, status: 2 }),
      actorMessage(SM.DEATH, held),
    );
    expect(mayAct('move')).toBe(false);
    deliver(actorMessage(SM.ALIVE, { id: OWN_ID, hum: {} }));
    runFrames(60);
    expect([mayAct('move'), own.cur_state]).toEqual([true, 1]);
  });

  test('a skeleton glows until the actor is revived', () => {
    const { parts } = showActor({}, SM.SKELETON);
    expect(parts.sp.forcesAdditive).toBe(true);
    deliver(actorMessage(SM.ALIVE));
    expect(parts.sp.forcesAdditive).toBe(false);
  });

  test.each([
    [14, ['340-1', '340-2', '340-4', '340-5']],
    [37, ['570-5']],
    [72, ['920-2', '920-4', '920-5']],
  ])('a monster with look %i plays these sounds in a fight: %j', (look, expected) => {
    showActor({ look });
    deliver(packet(SM.HIT, { record: 7, param: 10, tag: 10, text: '0' }));
    runPendingActions();
    deliver(
      packet(SM.STRUCK, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }),
      actorMessage(SM.DEATH, { look }),
    );
    expect(playedSounds).toEqual(expected);
  });
});

describe('monsters in the ground and castle gates', () => {
  test('a monster that sinks into the ground is removed, unless it comes up again first', () => {
    Config.obj_config['MA33'] = Config.obj_config['MA19'] ?? {};
    const worm = { race: 33, look: 200 };
    showActor(worm, SM.DIGUP);
    showActor({ ...worm, id: 8 }, SM.DIGUP);
    deliver(packet(SM.DIGDOWN, { record: 7 }), packet(SM.DIGDOWN, { record: 8 }));
    stage.run(0.5);
    deliver(actorMessage(SM.DIGUP, worm));
    stage.run(1);
    expect([findobject(7)?.id, findobject(8)]).toEqual([7, null]);
  });

  test('a monster that comes out of the ground stays on its cell, even without smooth movement', () => {
    Config.GlobalCfglist.smooth = false;
    Config.obj_config['MA25'] = Config.obj_config['MA19'] ?? {};
    const plant = showActor({ race: 33 }, SM.DIGUP);
    const places = Array.from({ length: 60 }, () => {
      runFrames();
      return plant.node.y;
    });
    expect(new Set(places)).toEqual(new Set([-320]));
  });

  test('a frozen monster shows how it comes out of the ground, even if it keeps its direction', () => {
    const statue = showActor({ status: 2 });
    runFrames(30);
    deliver(actorMessage(SM.DIGUP));
    expect([statue.cur_state, statue.obj_frames.length]).toEqual([7, 5]);
    runPendingActions();
    expect(statue.cur_state).toBe(1);
  });

  test('a poisoned monster comes up again even if it is still sinking', () => {
    const monster = showActor();
    deliver(packet(SM.DIGDOWN, { record: 7 }), actorMessage(SM.DIGUP, { status: 4 }));
    expect(monster.cur_state).toBe(7);
  });

  test('a monster that sinks into the ground is removed, even if it is struck meanwhile', () => {
    showActor({ race: 13, look: 30 });
    deliver(packet(SM.DIGDOWN, { record: 7 }));
    deliver(packet(SM.STRUCK, { record: 7, bytes: THealthDesc.write({ HP: 1, MaxHP: 3 }) }));
    stage.run(1.1);
    expect(findobject(7)).toBeNull();
  });

  test('a sinking monster keeps its look, even if another monster has just come up', () => {
    const [brute] = [showActor({ race: 13, look: 30 }), showActor({ id: 8 }, SM.DIGUP)];
    deliver(packet(SM.DIGDOWN, { record: 7 }));
    expect(brute.monsterLook?.wAppr).toBe(30);
    stage.run(1.1);
    expect([findobject(7), findobject(8)?.id]).toEqual([null, 8]);
  });

  test.each([
    ['turned to its closed side blocks its cell', SM.TURN, 2, 1],
    ['turned to its open side frees its cell', SM.TURN, 5, 0],
    ['broken frees its cell', SM.DEATH, 0, 0],
    ['raised frees its cell', SM.DIGUP, 0, 0],
  ])('a castle gate that is %s, also on a map that loads later', (_case, ident, dir, cell) => {
    Config.obj_config['MA99'] = Config.obj_config['MA19'] ?? {};
    const gate = { race: 99, look: 900, name: 'MainDoor' };
    showActor({ ...gate, dir: cell === 1 ? 5 : 1 });
    deliver(actorMessage(ident, { ...gate, dir }));
    expect(AStart.cur_matx?.[10]?.[10]).toBe(cell);
    const opposite = 1 - cell;
    AStart.setMapData(
      'castle',
      Array.from({ length: 20 }, () => new Array<number>(20).fill(opposite)),
    );
    expect(AStart.cur_matx?.[10]?.[10]).toBe(cell);
  });
});

test('an opened castle gate stays invisible, even if settings change, until it closes', () => {
  Config.obj_config['MA99'] = Config.obj_config['MA19'] ?? {};
  const gate = { race: 99, look: 900, name: 'MainDoor' };
  const { sp } = showActor({ ...gate, dir: 1 }).parts;
  const frameCounts = [sp.frames.length];
  const record = (change: () => void) => {
    change();
    runFrames(100);
    frameCounts.push(sp.frames.length);
  };
  record(() => deliver(actorMessage(SM.DIGUP, gate)));
  record(() => rebuildFrames());
  record(() => deliver(actorMessage(SM.TURN, { ...gate, dir: 1 })));
  expect(frameCounts.map((count) => count > 0)).toEqual([true, false, false, true]);
});

test('the looks of custom NPCs arrive in several messages, use a custom pack, and need no second picture', () => {
  const packed = (bytes: Uint8Array) => encode6Bit(deflate(bytes));
  const looks = (part: number, ...indexes: number[]) => {
    const images = { StandBaseImg: { FileID: 1, ImageID: 20, Count: 2 }, StandAddImg: { FileID: -1 } };
    const all = indexes.map((Index) => TDiyNpcData.write({ Index, UseDirs: [1], ImgFrames: [images] }));
    const raw = packed(Buffer.concat(all));
    return packet(SM.BIGDATA, { record: part, param: raw.length, series: all.length, raw });
  };
  const names = packed(encodeGbk('Items.pak\r\nOwnNpc.data.pak'));
  const packs = packet(SM.EFFECTIMAGELIST, { param: names.length, raw: names });
  const dress = (wAppr: number) =>
    buildMonsterFrames(TMonFeature.read(TMonFeature.write({ wRaceImg: 50, wAppr })), {
      type: OBJECT_Type.NPC,
      state: 1,
      dir: 0,
      series: 0,
      actionRow: 0,
    });

  deliver(packs, looks(0, 900), looks(0, 901), looks(1, 902), { ...looks(1, 903), param: 1 });
  expect(Config.g_DiyNPCList.map(({ Index }) => Index)).toEqual([901, 902]);
  expect(dress(902)).toEqual({ file: 'ownnpc', ftime: 0, frames: ['000020', '000021'] });
});
