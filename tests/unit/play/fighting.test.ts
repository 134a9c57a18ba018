import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { hold, mayAct } from '../../../src/defs/may-act';
import { TClientMagic } from '../../../src/defs/records/magic';
import { EventMgr } from '../../../src/engine/event-bus';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { clickNPC } from '../../../src/play/fight/clicks';
import { getattfasttime } from '../../../src/play/fight/fighting';
import { addhalo, releaseTarget } from '../../../src/play/fight/target-lock';
import { Fightmodule, Objectcontrol, Skillmodule } from '../../../src/play/index';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import type { Cell } from '../../../src/world/map/directions';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { stage } from '../stage';
import { actor, beat, meet, OWN, shown, tell } from '../world/living';
import { asked, useWalker, walker, wall } from './walker';

useWalker();

const WARRIOR_SKILLS = {
  POWER: [5, 7],
  THRUST: [13, 12],
  WIDE: [23, 25],
  FIRE: [24, 26],
  38: [38, 43],
  43: [43, 95],
  53: [53, 76],
};
const SPELLS = [
  [1, 1],
  [2, 2],
  [6, 8],
  [8, 9],
  [15, 17],
  [25, 27],
  [29, 31],
];
const DOWN = 4;

const learn = (effect: number, magic: number, more: { w02?: number; Level?: number } = {}) => {
  const blank = TClientMagic.read(new Uint8Array(TClientMagic.size));
  const { w02 = 0, Level = 1 } = more;
  Config.g_UserMagicList.push({ ...blank, Level, Def: { ...blank.Def, btEffect: effect, wMagicId: magic, w02 } });
};

beforeEach(() => {
  const rows = [...Object.values(WARRIOR_SKILLS), ...SPELLS].map(([type, id]) => ({
    type,
    id,
    name: `${id}`,
    mode: id === 27 ? 6 : 0,
  }));
  Skillmodule.onanalyzeJson(rows);
  // All cooldowns are over.
  stage.clock.advance(100_000);
});

/** A warrior who knows all his skills, and a monster `dx, dy` cells away from him that he has locked. */
function duel(dx: number, dy: number) {
  const own = walker(20, 20, DOWN);
  own.m_Abil = { MP: 100 };
  for (const [effect = 0, magic = 0] of Object.values(WARRIOR_SKILLS))
    learn(effect, magic, { w02: effect === 24 ? 10 : 0 });
  const monster = meet({ x: 20 + dx, y: 20 + dy });
  addhalo(monster);
  asked();
  return { own, monster };
}
/** Ends the player's current action, as after the server's answer. */
function stand(own: ObjectRole) {
  Objectcontrol.bindobj(own, null, 20, 20);
  own.changestate(null, 1, DOWN, true);
  own.action_over = true;
}
const firstWord = (request: string | undefined) => request?.split(' ')[0];

test.each<[string, Cell, Partial<typeof Objectcontrol>, typeof Config.GlobalCfglist, string | undefined]>([
  ['nothing armed', { x: 0, y: 1 }, {}, {}, 'HIT'],
  ['the wide blow armed', { x: 0, y: 1 }, { is_open_by: true }, {}, 'WIDEHIT'],
  ['fire', { x: 0, y: 1 }, { atttype: 24, is_open_by: true }, {}, 'FIREHIT'],
  ['fire is not thrown', { x: 0, y: 2 }, { atttype: 24 }, {}, undefined],
  ['power comes before the thrust', { x: 1, y: 1 }, { atttype: 5 }, { z_autoskill_1: true }, 'POWERHIT'],
  ['always a thrust', { x: 0, y: 1 }, {}, { z_autoskill_1: true }, 'LONGHIT'],
  ['a thrust from afar, on a diagonal', { x: 2, y: 2 }, {}, { zs_gwcs: true }, 'LONGHIT'],
  ['out of line', { x: 1, y: 2 }, {}, { zs_gwcs: true }, undefined],
  ['the thrust switched off on the server', { x: 0, y: 2 }, { is_open_cs: false }, { zs_gwcs: true }, undefined],
  ['four cells in line', { x: 0, y: 4 }, { atttype: 53 }, {}, 'SWORDHIT'],
  ['four cells out of line', { x: 1, y: 4 }, { atttype: 43 }, {}, undefined],
  ['one that reaches four cells reaches one', { x: 0, y: 1 }, { atttype: 38 }, {}, 'TWNHIT'],
])('a blow: %s', (_case, { x, y }, armed, settings, blow) => {
  duel(x, y);
  Object.assign(Objectcontrol, armed);
  Object.assign(Config.GlobalCfglist, settings);
  expect(Objectcontrol.fight()).toBe(true);
  const [first] = asked();
  expect([first?.includes('HIT') ? firstWord(first) : undefined, Config.chaseing]).toEqual([blow, blow === undefined]);
});

test('with the fire at hand, a thrust from afar greets only who has just come near', () => {
  const { own, monster } = duel(0, 3);
  Object.assign(Config.GlobalCfglist, { zs_gwcs: true, z_autoskill_2: true });
  const strikeAt = (y: number) => {
    monster.standOn({ x: 20, y });
    stage.clock.advance(5000);
    stand(own);
    Objectcontrol.fight();
    return firstWord(asked()[0]);
  };
  expect(strikeAt(23)).toMatch(/RUN|WALK/);
  expect(strikeAt(22)).toBe('LONGHIT');
  // The fire blow is ready, so he goes nearer for it.
  expect(strikeAt(22)).toMatch(/RUN|WALK/);
});

test.each(['map', 'stall', 'death'] as const)('whoever is held by %s strikes nobody and casts nothing', (reason) => {
  duel(0, 1);
  hold(reason);
  expect([Objectcontrol.fight(), Objectcontrol.useskill(1, 1), asked()]).toEqual([false, false, []]);
});

test('blows keep their interval; one asked for too soon follows by itself', () => {
  duel(0, 1);
  expect(getattfasttime()).toBe(520);
  Objectcontrol.fight();
  Config.attackerID = 0;
  beat(20);
  asked();
  expect([Objectcontrol.fight(), Objectcontrol.use_attack, asked()]).toEqual([false, true, []]);
  beat(40);
  expect(asked().map(firstWord)).toEqual(['HIT']);
  Config.g_ClientConfig = { AttackIntervalTime: 900, btItemSpeed: 10 };
  expect(getattfasttime()).toBe(880);
  Config.rolespeed = 5;
  expect(getattfasttime()).toBe(830);
});

test('the player runs after his target and strikes when he has come near', () => {
  const { own } = duel(0, 7);
  Objectcontrol.fight();
  const requests: string[] = [];
  for (let i = 0; i < 400 && !requests.some((one) => one.startsWith('HIT')); i++) {
    beat();
    for (const one of asked()) {
      requests.push(one);
      GameMessage.sendresult('+GOOD!');
    }
  }
  expect(requests).toEqual(['RUN 20,22 4', 'RUN 20,24 4', 'WALK 20,25 4', 'WALK 20,26 4', 'HIT 20,26 4']);
  expect(own.grid).toEqual({ x: 20, y: 26 });
});

test.each([
  ['step does not end', 7, 7],
  ['blow ends', 1, 0],
])('a refused %s the fight', (_case, dy, attackerID) => {
  duel(0, dy);
  Objectcontrol.fight();
  GameMessage.sendresult('+FAIL!');
  expect([Config.attackerID, Config.chaseing]).toEqual([attackerID, attackerID !== 0]);
});

test('a target without a way to it: released, and left alone while hunting', () => {
  const { monster } = duel(0, 5);
  for (const dx of [-1, 0, 1]) for (const dy of [-1, 0, 1]) if (dx || dy) wall(20 + dx, 25 + dy);
  Objectcontrol.fight();
  expect([Config.lockingID, Fightmodule.AttOff_list.size]).toEqual([0, 0]);
  Config.autohookstate = true;
  addhalo(monster);
  stage.clock.advance(5000);
  Objectcontrol.fight();
  expect([Config.lockingID, Config.attackerID, Config.chaseing, [...Fightmodule.AttOff_list]]).toEqual([
    0,
    0,
    false,
    [7],
  ]);
});

test('a blow in place: at whoever stands ahead, else at nothing; the lock goes', () => {
  const { monster } = duel(0, 2);
  Config.GlobalCfglist.z_autoskill_1 = true;
  expect([Objectcontrol.storm(), asked(), Config.lockingID, monster.is_halo]).toEqual([
    true,
    ['LONGHIT 20,20 4'],
    0,
    false,
  ]);
});

test('nobody in reach: a swing at nothing, said once, and the fire waits for somebody', () => {
  const said: string[] = [];
  walker();
  EventMgr.addEventListener('show_log', ([{ txt }]) => said.push(txt));
  Objectcontrol.skillList = [24];
  Objectcontrol.fight();
  beat(100);
  expect([said, asked(), Objectcontrol.skillList]).toEqual([['当前没有可攻击目标！'], ['HIT 20,20 4'], [24]]);
});

test('skills that the player wants are armed by themselves before the blow', () => {
  duel(0, 1);
  Config.GlobalCfglist.z_autoskill_2 = true;
  Objectcontrol.fight();
  expect(asked()).toEqual(['SPELL 20,20 26', 'HIT 20,20 4']);
  GameMessage.sendresult('+FIR!');
  beat(80);
  // Then the fire blow has its cooldown, so an ordinary blow follows.
  expect(asked().map(firstWord)).toEqual(['FIREHIT', 'HIT']);
});

test('the wide blow is switched on among several enemies and off again for one', () => {
  const { own } = duel(0, 1);
  Config.GlobalCfglist.z_autoskill_3 = true;
  const other = meet({ id: 8, x: 19, y: 20 });
  // The player faces down. The arc of the wide blow then ends on the cell to the left, where `other` stands.
  expect([Objectcontrol.fight(), asked()]).toEqual([true, ['SPELL 20,20 25', 'HIT 20,20 4']]);
  GameMessage.sendresult('+WID!');
  other.is_die = true;
  stage.clock.advance(5000);
  own.action_over = true;
  own.cur_frame_index = 6;
  Objectcontrol.fight();
  expect(asked()).toEqual(['SPELL 20,20 25', 'WIDEHIT 20,20 4']);
});

test.each<[string, [number, number], Cell | null, boolean, string]>([
  ['at the locked target', [1, 1], null, true, '20,23 1'],
  ['at a cell', [1, 1], { x: 9, y: 8 }, true, '9,8 1'],
  ['at nobody: six cells ahead', [1, 1], null, false, '20,26 1'],
  ['a healing at nobody: five cells ahead', [2, 2], null, false, '20,25 2'],
  ['a shield', [29, 31], null, true, '20,20 31'],
  ['a thrust', [13, 12], null, true, '20,20 12'],
])('aimed %s', (_case, [effect, magic], cell, hasTarget, request) => {
  const { monster } = duel(0, 3);
  if (!hasTarget) monster.is_die = true;
  Objectcontrol.useskill(effect, magic, cell);
  expect(asked()).toEqual([`SPELL ${request}`]);
});

test('a spell without a target takes the nearest enemy', () => {
  const { monster } = duel(0, 7);
  const near = meet({ id: 8, x: 23, y: 20 });
  Objectcontrol.storm();
  stage.clock.advance(5000);
  beat(60);
  asked();
  Objectcontrol.useskill(1, 1);
  expect([asked(), Config.lockingID, near.is_halo, monster.is_halo]).toEqual([['SPELL 23,20 1'], 8, true, false]);
});

test('a spell rests, and so do all others for a moment; what rests does not wait', () => {
  const { own } = duel(0, 3);
  learn(1, 1, { w02: 2 });
  Config.g_ClientConfig = { SpellIntervalTime: 500 };
  const ask = (pause: number, effect: number, magic: number) => {
    stage.clock.advance(pause);
    stand(own);
    return [Objectcontrol.useskill(effect, magic), Objectcontrol.use_skill];
  };
  const answers = [ask(0, 1, 1), ask(300, 2, 2), ask(600, 2, 2), ask(600, 1, 1), ask(600, 1, 1)];
  expect(answers.map(([isCast]) => isCast)).toEqual([true, false, true, false, true]);
  expect(answers.some(([, waits]) => waits)).toBe(false);
});

test('a spell asked for in the middle of a blow follows it', () => {
  const { own } = duel(0, 3);
  Object.assign(own, { action_over: false });
  expect([Objectcontrol.useskill(1, 1, { x: 5, y: 6 }, 3, true), Objectcontrol.use_skill]).toEqual([false, true]);
  beat(30);
  expect([asked(), Objectcontrol.use_skill]).toEqual([['SPELL 5,6 1'], false]);
});

test('a charge sends its direction a moment later and holds the player; a refusal lets him go', () => {
  duel(0, 3);
  Objectcontrol.useskill(25, 27);
  expect([asked(), mayAct('move')]).toEqual([[], true]);
  stage.run(0.05);
  expect([asked(), mayAct('move'), Objectcontrol.move_call_result]).toEqual([['SPELL 4,0 27'], false, false]);
  GameMessage.sendresult('+FAIL!');
  expect([mayAct('move'), Objectcontrol.move_call_result]).toEqual([true, true]);
});

test.each<[string, () => void]>([
  ['"+GOOD!"', () => GameMessage.sendresult('+GOOD!')],
  ['a leap', () => tell(packet(SM.SELF_TELEPORT, { record: OWN, param: 20, tag: 20 }))],
  ['the end of his charge', () => tell(packet(SM.RUSHKUNG_STOP))],
  ['where he has appeared', () => tell(shown(SM.SPACEMOVE_SHOW, { id: OWN, x: 20, y: 20, name: '青云', hum: {} }))],
  ['the last cell of his charge', () => tell(shown(SM.RUSH, { id: OWN, x: 20, y: 21, name: '青云', hum: {} }))],
  ['nothing', () => beat(59 * 3)],
])('a spell that moves the player holds his blows until the server has told %s', (_case, say) => {
  duel(0, 2);
  Objectcontrol.useskill(25, 27);
  beat(6);
  expect([Objectcontrol.fight(), asked()]).toEqual([false, ['SPELL 4,0 27']]);
  say();
  beat(59);
  expect(firstWord(asked()[0])).toMatch(/HIT|WALK/);
});

test('in the middle of a charge nobody walks', () => {
  const { own } = duel(0, 9);
  Objectcontrol.useskill(25, 27);
  beat(6);
  tell(...[21, 22, 23].map((y) => shown(SM.RUSH, { id: OWN, x: 20, y, name: '青云', hum: {} })));
  while (own.grid.y < 22) beat();
  expect(mayAct('move')).toBe(false);
  beat(59);
  expect([own.grid.y, mayAct('move')]).toEqual([23, true]);
});

test('who throws back those around him may walk at once', () => {
  duel(0, 1);
  Objectcontrol.useskill(6, 8);
  stage.run(0.05);
  expect([asked(), mayAct('move')]).toEqual([['SPELL 20,21 8'], true]);
});

test('a charge does not reach into the next map', () => {
  duel(0, 3);
  Objectcontrol.useskill(25, 27);
  hold('map');
  stage.run(0.05);
  expect([asked(), Config.g_furious_collision_ing]).toEqual([[], false]);
});

test('a tap locks and talks; a double tap strikes; who hunts leaves the dead alone', () => {
  const { monster } = duel(0, 1);
  const tap = (one: ObjectRole, kind: 1 | 2 = 1) => clickNPC([one, kind, { x: 0, y: 0 }]);
  const npc = meet({ id: 9, x: 22, y: 22, race: 50 });
  tap(npc);
  expect([asked(), Config.lockingID, Objectcontrol.show_npcdlg_pos]).toEqual([['CLICKNPC 9'], 7, { x: 22, y: 22 }]);
  tap(monster, 2);
  expect([asked(), actor(7).is_halo, actor(7).type]).toEqual([['HIT 20,20 4'], true, OBJECT_Type.MONSTER]);
  const seller = meet({ id: 10, x: 24, y: 24, name: '小二', hum: { boShopStall: 1 } });
  tap(seller);
  expect([asked(), Config.g_SelectedName, Config.lockingID]).toEqual([['QUERYSELECTSHOPINFO 10'], '小二', 10]);
  tap(meet({ id: 11, x: 24, y: 26, name: '队长', hum: { btZhaoMuCount: 3 } }));
  expect(asked()).toEqual(['ZHAOMU 0']);
});

test.each<[string, () => void]>([
  ['out of sight', () => tell(packet(SM.DISAPPEAR, { record: 7 }))],
  ['with everyone else', () => ObjectManage.delobject()],
])('a target that goes %s is a target no longer', (_case, go) => {
  duel(0, 3);
  Objectcontrol.fight();
  expect([Config.lockingID, Config.chaseing]).toEqual([7, true]);
  go();
  expect([Config.lockingID, Config.attackerID, Config.chaseing]).toEqual([0, 0, false]);
});

test('a blow that waited for a target who has gone strikes nobody else', () => {
  duel(0, 1);
  meet({ id: 8, x: 21, y: 20 });
  Objectcontrol.fight();
  beat(20);
  Objectcontrol.fight();
  asked();
  tell(packet(SM.DISAPPEAR, { record: 7 }));
  beat(90);
  expect(asked()).toEqual([]);
});

test('a blow on the move goes to whoever stands in the way of the joystick', () => {
  duel(0, 1);
  meet({ id: 8, x: 21, y: 20 });
  hold('attackButton');
  Config.rocker_move_dir = 2;
  asked();
  Objectcontrol.fight();
  expect([asked(), Config.lockingID]).toEqual([['HIT 20,20 2'], 8]);
});

test('a blow whose fire could not be armed strikes the target, and nobody when there is none', () => {
  duel(0, 1);
  const refuse = () => {
    tell(packet(SM.SYSMESSAGE, { text: '召唤烈火精灵失败' }));
    return asked().map(firstWord);
  };
  expect(refuse()).toEqual(['HIT']);
  releaseTarget();
  beat(90);
  asked();
  expect(refuse()).toEqual([]);
});

test('a dead animal is walked to and cut up', () => {
  const { own, monster } = duel(0, 2);
  monster.skin_feature = { wRaceImg: 19, wWeapon: 0, wAppr: 43, btColor: 0, Reserved: 0 };
  monster.is_die = true;
  Objectcontrol.fight();
  expect(asked()).toEqual(['WALK 20,21 4']);
  GameMessage.sendresult('+GOOD!');
  beat(60);
  expect([asked(), own.cur_state]).toEqual([['BUTCH 7 from 20,21'], 12]);
});
