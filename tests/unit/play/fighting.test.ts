import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { holdPlayer, mayAct, releasePlayer } from '../../../src/defs/may-act';
import { TClientMagic } from '../../../src/defs/records/magic';
import { EventMgr } from '../../../src/engine/event-bus';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { clickNPC } from '../../../src/play/fight/clicks';
import { getattfasttime } from '../../../src/play/fight/fighting';
import { addhalo, releaseTarget } from '../../../src/play/fight/target-lock';
import { Fightmodule, Objectcontrol, Skillmodule } from '../../../src/play/index';
import { changeMap } from '../../../src/scene/change-map';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import type { Cell } from '../../../src/world/map/directions';
import { getMapLayerScript } from '../../../src/world/map/map-layer';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { stage } from '../stage';
import { actorMessage, deliver, OWN_ID, requireActor, runFrames, showActor } from '../world/living';
import { blockCell, createPlayer, takeRequests, useMapPlayer } from './walker';

useMapPlayer();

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

const learnSkill = (effect: number, magic: number, more: { w02?: number; Level?: number } = {}) => {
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
function startDuel(dx: number, dy: number) {
  const own = createPlayer(20, 20, DOWN);
  own.m_Abil = { MP: 100 };
  for (const [effect = 0, magic = 0] of Object.values(WARRIOR_SKILLS))
    learnSkill(effect, magic, { w02: effect === 24 ? 10 : 0 });
  const monster = showActor({ x: 20 + dx, y: 20 + dy });
  addhalo(monster);
  takeRequests();
  return { own, monster };
}
/** Ends the player's current action, as after the server's answer. */
function finishAction(own: ObjectRole) {
  Objectcontrol.bindobj(own, null, 20, 20);
  own.changestate(1, DOWN, { loop: true });
  own.action_over = true;
}
const requestName = (request: string | undefined) => request?.split(' ')[0];

test.each<[string, Cell, Partial<typeof Objectcontrol>, typeof Config.GlobalCfglist, string | undefined]>([
  ['a plain blow if nothing is armed', { x: 0, y: 1 }, {}, {}, 'HIT'],
  ['the wide blow if it is switched on', { x: 0, y: 1 }, { is_open_by: true }, {}, 'WIDEHIT'],
  ['the armed fire blow rather than the wide blow', { x: 0, y: 1 }, { atttype: 24, is_open_by: true }, {}, 'FIREHIT'],
  ['no fire blow on a target two cells away', { x: 0, y: 2 }, { atttype: 24 }, {}, undefined],
  ['the armed power blow rather than a thrust', { x: 1, y: 1 }, { atttype: 5 }, { z_autoskill_1: true }, 'POWERHIT'],
  ['a thrust for every blow if the setting says so', { x: 0, y: 1 }, {}, { z_autoskill_1: true }, 'LONGHIT'],
  ['a thrust on a target two cells away on a diagonal', { x: 2, y: 2 }, {}, { zs_gwcs: true }, 'LONGHIT'],
  ['no thrust on a target that is out of line', { x: 1, y: 2 }, {}, { zs_gwcs: true }, undefined],
  ['no thrust if the server has switched it off', { x: 0, y: 2 }, { is_open_cs: false }, { zs_gwcs: true }, undefined],
  ['an armed long blow on a target four cells away in line', { x: 0, y: 4 }, { atttype: 53 }, {}, 'SWORDHIT'],
  ['no long blow on a target that is out of line', { x: 1, y: 4 }, { atttype: 43 }, {}, undefined],
  ['an armed long blow also on a target on the next cell', { x: 0, y: 1 }, { atttype: 38 }, {}, 'TWNHIT'],
])('the player uses %s', (_case, { x, y }, armed, settings, blow) => {
  startDuel(x, y);
  Object.assign(Objectcontrol, armed);
  Object.assign(Config.GlobalCfglist, settings);
  expect(Objectcontrol.fight()).toBe(true);
  const [first] = takeRequests();
  expect([first?.includes('HIT') ? requestName(first) : undefined, Config.chaseing]).toEqual([
    blow,
    blow === undefined,
  ]);
});

test('with the fire blow ready, the player strikes one thrust from afar and then goes nearer', () => {
  const { own, monster } = startDuel(0, 3);
  Object.assign(Config.GlobalCfglist, { zs_gwcs: true, z_autoskill_2: true });
  const strikeAt = (y: number) => {
    monster.placeOnCell({ x: 20, y });
    stage.clock.advance(5000);
    finishAction(own);
    Objectcontrol.fight();
    return requestName(takeRequests()[0]);
  };
  expect(strikeAt(23)).toMatch(/RUN|WALK/);
  expect(strikeAt(22)).toBe('LONGHIT');
  // The fire blow is ready, so he goes nearer for it.
  expect(strikeAt(22)).toMatch(/RUN|WALK/);
});

test('the player does not let go of his target while another monster steps into the only way to it', () => {
  const { monster } = startDuel(4, 0);
  // A lane with an opening, in which the other monster stands.
  blockCell(19, 20);
  for (const x of [19, 20, 21, 22]) {
    blockCell(x, 19);
    if (x !== 21) blockCell(x, 21);
  }
  const other = { id: 77, x: 21, y: 21 };
  showActor(other);
  deliver(actorMessage(SM.WALK, { ...other, y: 20, dir: 0 }));
  runFrames(2);
  Objectcontrol.fight();
  expect(Config.lockingID).toBe(monster.id);
});

test.each(['map', 'stall', 'death'] as const)(
  'the player can neither strike nor cast spells while he is held by "%s"',
  (reason) => {
    startDuel(0, 1);
    holdPlayer(reason);
    expect([Objectcontrol.fight(), Objectcontrol.useskill(1, 1), takeRequests()]).toEqual([false, false, []]);
  },
);

test('a blow requested too soon is struck automatically when the interval is over', () => {
  startDuel(0, 1);
  expect(getattfasttime()).toBe(520);
  Objectcontrol.fight();
  Config.attackerID = 0;
  runFrames(20);
  takeRequests();
  expect([Objectcontrol.fight(), Objectcontrol.use_attack, takeRequests()]).toEqual([false, true, []]);
  runFrames(40);
  expect(takeRequests().map(requestName)).toEqual(['HIT']);
  Config.g_ClientConfig = { AttackIntervalTime: 900, btItemSpeed: 10 };
  expect(getattfasttime()).toBe(880);
  Config.rolespeed = 5;
  expect(getattfasttime()).toBe(830);
});

test('a press of the attack button while a skill waits does not end the fight', () => {
  startDuel(0, 1);
  Objectcontrol.fight();
  Objectcontrol.useskill(24, 26);
  Fightmodule.leavefight();
  Objectcontrol.fight();
  takeRequests();
  runFrames(60);
  expect(takeRequests().map(requestName)).toEqual(['SPELL', 'HIT']);
});

test('the player runs after his target and strikes when he has come near', () => {
  const { own } = startDuel(0, 7);
  Objectcontrol.fight();
  const requests: string[] = [];
  for (let i = 0; i < 400 && !requests.some((one) => one.startsWith('HIT')); i++) {
    runFrames();
    for (const one of takeRequests()) {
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
  startDuel(0, dy);
  Objectcontrol.fight();
  GameMessage.sendresult('+FAIL!');
  expect([Config.attackerID, Config.chaseing]).toEqual([attackerID, attackerID !== 0]);
});

test('a target that cannot be reached is released, and ignored by automatic fighting', () => {
  const { monster } = startDuel(0, 5);
  for (const dx of [-1, 0, 1]) for (const dy of [-1, 0, 1]) if (dx || dy) blockCell(20 + dx, 25 + dy);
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

test('striking straight ahead releases the locked target', () => {
  const { monster } = startDuel(0, 2);
  Config.GlobalCfglist.z_autoskill_1 = true;
  expect([Objectcontrol.storm(), takeRequests(), Config.lockingID, monster.is_halo]).toEqual([
    true,
    ['LONGHIT 20,20 4'],
    0,
    false,
  ]);
});

test('without a target in reach, the player strikes the air and keeps the armed power blow', () => {
  const said: string[] = [];
  createPlayer();
  EventMgr.addEventListener('show_log', ([{ txt }]) => said.push(txt));
  Objectcontrol.skillList = [5];
  Objectcontrol.fight();
  runFrames(100);
  expect([said, takeRequests(), Objectcontrol.skillList]).toEqual([['当前没有可攻击目标！'], ['HIT 20,20 4'], [5]]);
});

test('blows straight ahead leave all armed skills for the fight', () => {
  const { own } = startDuel(0, 1);
  Objectcontrol.skillList = [24, 5];
  for (let blows = 0; blows < 3; blows++) {
    Objectcontrol.storm();
    finishAction(own);
    stage.clock.advance(1000);
  }
  expect([takeRequests().map(requestName), Objectcontrol.skillList]).toEqual([
    ['HIT', 'HIT', 'HIT'],
    [24, 5],
  ]);
});

test('a paralysed player keeps all armed skills', () => {
  const { own } = startDuel(0, 1);
  own.paralysis_state = true;
  Objectcontrol.skillList = [24, 5];
  Objectcontrol.fight();
  expect([takeRequests(), Objectcontrol.skillList]).toEqual([[], [24, 5]]);
});

test('an armed skill for which the player has no mana does not replace the wide blow', () => {
  startDuel(0, 1);
  for (const { Def } of Config.g_UserMagicList) Def.btDefSpell = Def.btEffect === 24 ? 101 : 3;
  Objectcontrol.is_open_by = true;
  Objectcontrol.skillList = [24];
  Objectcontrol.fight();
  expect([takeRequests().map(requestName), Objectcontrol.skillList]).toEqual([['WIDEHIT'], [24]]);
});

test('the chosen warrior skill is armed automatically before the blow', () => {
  startDuel(0, 1);
  Config.GlobalCfglist.z_autoskill_2 = true;
  Objectcontrol.fight();
  expect(takeRequests()).toEqual(['SPELL 20,20 26', 'HIT 20,20 4']);
  GameMessage.sendresult('+FIR!');
  runFrames(80);
  // Then the fire blow has its cooldown, so an ordinary blow follows.
  expect(takeRequests().map(requestName)).toEqual(['FIREHIT', 'HIT']);
});

test('the wide blow is switched on against several enemies and off again against a single one', () => {
  const { own } = startDuel(0, 1);
  Config.GlobalCfglist.z_autoskill_3 = true;
  const other = showActor({ id: 8, x: 19, y: 20 });
  // The player faces down. The arc of the wide blow then ends on the cell to the left, where `other` stands.
  expect([Objectcontrol.fight(), takeRequests()]).toEqual([true, ['SPELL 20,20 25', 'HIT 20,20 4']]);
  GameMessage.sendresult('+WID!');
  other.is_die = true;
  stage.clock.advance(5000);
  own.action_over = true;
  own.cur_frame_index = 6;
  Objectcontrol.fight();
  expect(takeRequests()).toEqual(['SPELL 20,20 25', 'WIDEHIT 20,20 4']);
});

test.each<[string, [number, number], Cell | null, boolean, string]>([
  ['at the locked target', [1, 1], null, true, '20,23 1'],
  ['at the chosen cell rather than the target', [1, 1], { x: 9, y: 8 }, true, '9,8 1'],
  ['six cells ahead without a target', [1, 1], null, false, '20,26 1'],
  ['five cells ahead without a target if it heals', [2, 2], null, false, '20,25 2'],
  ['at the cell of the player if it is a shield', [29, 31], null, true, '20,20 31'],
  ['at the cell of the player if it is a thrust', [13, 12], null, true, '20,20 12'],
])('a skill is aimed %s', (_case, [effect, magic], cell, hasTarget, request) => {
  const { monster } = startDuel(0, 3);
  if (!hasTarget) monster.is_die = true;
  Objectcontrol.useskill(effect, magic, cell);
  expect(takeRequests()).toEqual([`SPELL ${request}`]);
});

test('a spell cast without a target locks the nearest enemy', () => {
  const { monster } = startDuel(0, 7);
  const near = showActor({ id: 8, x: 23, y: 20 });
  Objectcontrol.storm();
  stage.clock.advance(5000);
  runFrames(60);
  takeRequests();
  Objectcontrol.useskill(1, 1);
  expect([takeRequests(), Config.lockingID, near.is_halo, monster.is_halo]).toEqual([
    ['SPELL 23,20 1'],
    8,
    true,
    false,
  ]);
});

test('a spell is not cast during its own cooldown or the short one after any other spell', () => {
  const { own } = startDuel(0, 3);
  learnSkill(1, 1, { w02: 2 });
  Config.g_ClientConfig = { SpellIntervalTime: 500 };
  const ask = (pause: number, effect: number, magic: number) => {
    stage.clock.advance(pause);
    finishAction(own);
    return [Objectcontrol.useskill(effect, magic), Objectcontrol.use_skill];
  };
  const answers = [ask(0, 1, 1), ask(300, 2, 2), ask(600, 2, 2), ask(600, 1, 1), ask(600, 1, 1)];
  expect(answers.map(([isCast]) => isCast)).toEqual([true, false, true, false, true]);
  expect(answers.some(([, waits]) => waits)).toBe(false);
});

test('a spell requested during a blow is cast after the blow', () => {
  const { own } = startDuel(0, 3);
  Object.assign(own, { action_over: false });
  expect([Objectcontrol.useskill(1, 1, { x: 5, y: 6 }, 3, true), Objectcontrol.use_skill]).toEqual([false, true]);
  runFrames(30);
  expect([takeRequests(), Objectcontrol.use_skill]).toEqual([['SPELL 5,6 1'], false]);
});

test('the player cannot walk during a charge, but can again when the server refuses it', () => {
  startDuel(0, 3);
  Objectcontrol.useskill(25, 27);
  expect([takeRequests(), mayAct('move')]).toEqual([[], true]);
  stage.run(0.05);
  expect([takeRequests(), mayAct('move'), Objectcontrol.move_call_result]).toEqual([['SPELL 4,0 27'], false, false]);
  GameMessage.sendresult('+FAIL!');
  expect([mayAct('move'), Objectcontrol.move_call_result]).toEqual([true, true]);
});

test.each<[string, () => void]>([
  ['the server answers "+GOOD!"', () => GameMessage.sendresult('+GOOD!')],
  ['the server teleports him', () => deliver(packet(SM.SELF_TELEPORT, { record: OWN_ID, param: 20, tag: 20 }))],
  ['the server ends the charge', () => deliver(packet(SM.RUSHKUNG_STOP))],
  [
    'the server shows him at his new place',
    () => deliver(actorMessage(SM.SPACEMOVE_SHOW, { id: OWN_ID, x: 20, y: 20, name: '青云', hum: {} })),
  ],
  [
    'he has reached the last cell of the charge',
    () => deliver(actorMessage(SM.RUSH, { id: OWN_ID, x: 20, y: 21, name: '青云', hum: {} })),
  ],
  ['three seconds have passed', () => runFrames(59 * 3)],
])('after a spell that moves him, the player cannot strike until %s', (_case, say) => {
  startDuel(0, 2);
  Objectcontrol.useskill(25, 27);
  runFrames(6);
  expect([Objectcontrol.fight(), takeRequests()]).toEqual([false, ['SPELL 4,0 27']]);
  say();
  runFrames(59);
  expect(requestName(takeRequests()[0])).toMatch(/HIT|WALK/);
});

test('the player cannot walk until his charge has ended', () => {
  const { own } = startDuel(0, 9);
  Objectcontrol.useskill(25, 27);
  runFrames(6);
  deliver(...[21, 22, 23].map((y) => actorMessage(SM.RUSH, { id: OWN_ID, x: 20, y, name: '青云', hum: {} })));
  while (own.grid.y < 22) runFrames();
  expect(mayAct('move')).toBe(false);
  runFrames(59);
  expect([own.grid.y, mayAct('move')]).toEqual([23, true]);
});

test('a charge ends when the player comes to another map, and its last step does not move him there', () => {
  const { own } = startDuel(0, 9);
  Objectcontrol.useskill(25, 27);
  runFrames(6);
  const stepOfCharge = { id: OWN_ID, x: 20, name: '青云', hum: {} };
  deliver(actorMessage(SM.RUSHKUNG, { ...stepOfCharge, y: 21 }));
  runFrames(2);
  deliver(actorMessage(SM.RUSH, { ...stepOfCharge, y: 22 }));
  const map = getMapLayerScript();
  if (map) changeMap(map, 'cave', 40, 40);
  releasePlayer('map');
  expect([mayAct('move'), Objectcontrol.move_call_result]).toEqual([true, true]);
  runFrames(30);
  expect(own.grid).toEqual({ x: 40, y: 40 });
});

test('the player can walk immediately after the spell that pushes enemies away', () => {
  startDuel(0, 1);
  Objectcontrol.useskill(6, 8);
  stage.run(0.05);
  expect([takeRequests(), mayAct('move')]).toEqual([['SPELL 20,21 8'], true]);
});

test('a charge is cancelled if the map changes before it starts', () => {
  startDuel(0, 3);
  Objectcontrol.useskill(25, 27);
  holdPlayer('map');
  stage.run(0.05);
  expect([takeRequests(), Config.g_furious_collision_ing]).toEqual([[], false]);
});

test('a tap talks to an NPC or looks into a stall, and a double tap strikes a monster', () => {
  const { monster } = startDuel(0, 1);
  const tap = (one: ObjectRole, kind: 1 | 2 = 1) => clickNPC([one, kind, { x: 0, y: 0 }]);
  const npc = showActor({ id: 9, x: 22, y: 22, race: 50 });
  tap(npc);
  expect([takeRequests(), Config.lockingID, Objectcontrol.show_npcdlg_pos]).toEqual([
    ['CLICKNPC 9'],
    7,
    { x: 22, y: 22 },
  ]);
  tap(monster, 2);
  expect([takeRequests(), requireActor(7).is_halo, requireActor(7).type]).toEqual([
    ['HIT 20,20 4'],
    true,
    OBJECT_Type.MONSTER,
  ]);
  const seller = showActor({ id: 10, x: 24, y: 24, name: '小二', hum: { boShopStall: 1 } });
  tap(seller);
  expect([takeRequests(), Config.g_SelectedName, Config.lockingID]).toEqual([['QUERYSELECTSHOPINFO 10'], '小二', 10]);
  tap(showActor({ id: 11, x: 24, y: 26, name: '队长', hum: { btZhaoMuCount: 3 } }));
  expect(takeRequests()).toEqual(['ZHAOMU 0']);
});

test.each<[string, () => void]>([
  ['it leaves the view', () => deliver(packet(SM.DISAPPEAR, { record: 7 }))],
  ['all actors are removed', () => ObjectManage.delobject()],
])('the locked target is released when %s', (_case, go) => {
  startDuel(0, 3);
  Objectcontrol.fight();
  expect([Config.lockingID, Config.chaseing]).toEqual([7, true]);
  go();
  expect([Config.lockingID, Config.attackerID, Config.chaseing]).toEqual([0, 0, false]);
});

test('a waiting blow is dropped if its target leaves, and strikes no other actor', () => {
  startDuel(0, 1);
  showActor({ id: 8, x: 21, y: 20 });
  Objectcontrol.fight();
  runFrames(20);
  Objectcontrol.fight();
  takeRequests();
  deliver(packet(SM.DISAPPEAR, { record: 7 }));
  runFrames(90);
  expect(takeRequests()).toEqual([]);
});

test.each([
  ['runs past', false],
  ['has fled from him out of view', true],
])('another player who %s does not keep the player from striking a monster', (_case, wasTarget) => {
  const { own, monster } = startDuel(0, 1);
  const runner = { id: 8, y: 20, dir: 2, hum: {} };
  const other = showActor({ ...runner, x: 21 });
  if (wasTarget) {
    addhalo(other);
    Objectcontrol.fight();
  }
  // The second step follows without a pause.
  deliver(...[23, 25].map((x) => actorMessage(SM.RUN, { ...runner, x })));
  runFrames(50);
  GameMessage.sendresult('+GOOD!');
  if (wasTarget) deliver(packet(SM.DISAPPEAR, { record: runner.id }));
  monster.placeOnCell({ x: own.target_pos.x, y: own.target_pos.y + 1 });
  takeRequests();
  clickNPC([monster, 2, { x: 0, y: 0 }]);
  runFrames(40);
  expect(takeRequests().map(requestName)).toContain('HIT');
});

test('after quick presses of the attack button, a blow strikes the actor in the direction of the joystick', () => {
  startDuel(0, 1);
  showActor({ id: 8, x: 21, y: 20 });
  holdPlayer('attackButton');
  Config.rocker_move_dir = 2;
  takeRequests();
  Objectcontrol.fight();
  expect([takeRequests(), Config.lockingID]).toEqual([['HIT 20,20 2'], 8]);
});

test('if arming the fire blow fails, the player strikes without it, but only at a locked target', () => {
  startDuel(0, 1);
  const refuse = () => {
    deliver(packet(SM.SYSMESSAGE, { text: '召唤烈火精灵失败' }));
    return takeRequests().map(requestName);
  };
  expect(refuse()).toEqual(['HIT']);
  releaseTarget();
  runFrames(90);
  takeRequests();
  expect(refuse()).toEqual([]);
});

test('the player walks to a dead animal and cuts it up', () => {
  const { own, monster } = startDuel(0, 2);
  monster.skin_feature = { wRaceImg: 19, wWeapon: 0, wAppr: 43, btColor: 0, Reserved: 0 };
  monster.is_die = true;
  Objectcontrol.fight();
  expect(takeRequests()).toEqual(['WALK 20,21 4']);
  GameMessage.sendresult('+GOOD!');
  runFrames(60);
  expect([takeRequests(), own.cur_state]).toEqual([['BUTCH 7 from 20,21'], 12]);
});
