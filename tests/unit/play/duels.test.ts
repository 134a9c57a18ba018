import { expect, test, vi } from 'vitest';
import { type MonsterKind, monsters } from '../../../sandbox/data/cast';
import { Config } from '../../../src/defs/config';
import { DIR_Type, HOOK_STATE } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import { director } from '../../../src/engine/tree/director';
import { _MAKELONG } from '../../../src/net/words';
import { MainAuxiliary } from '../../../src/play/assistant/main-auxiliary';
import { useBagItem } from '../../../src/play/auto/potions';
import { addhalo } from '../../../src/play/fight/target-lock';
import { Objectcontrol } from '../../../src/play/index';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { type Cell, distance } from '../../../src/world/map/directions';
import { tagLayer } from '../../../src/world/map/map-layers';
import { findobject, object_list } from '../../../src/world/registry/object-list';
import { Visitor } from '../sandbox/visitor';
import { advanceTime, enterSandbox, getOwnActor, server, setFrameRate, useSandboxGame } from './travel';

useSandboxGame();

const [WARRIOR, WIZARD, TAOIST] = [0, 1, 2];
const POISON = 6;
/** First picture of red poison at its caster. */
const RED_POISON_START = 600;
const requestNames = new Map<number, string>(Object.entries(CM).map(([name, id]) => [id, name]));
/** Blows, spells and steps that the client has requested since the last call. */
const takeActions = () =>
  server.requestIds.splice(0).flatMap((ident) => requestNames.get(ident)?.match(/HIT|SPELL|BUTCH|WALK|RUN/)?.[0] ?? []);
const countActions = (deed: string, list = takeActions()) => list.filter((one) => one === deed).length;

/** Puts a player of this job into the cave. Locks the nearest monster of this kind and returns it. */
function startDuel(job: number, kind: MonsterKind = 'chief'): ObjectRole {
  enterSandbox(`duel ${job}`, { job, peace: true });
  server.order({ place: { map: 'cave', x: 30, y: 14 }, hunt: { kind } });
  advanceTime(2);
  const [beast] = object_list
    .filter(({ labels, is_die }) => !is_die && labels?.text.includes(monsters[kind].name))
    .sort((a, b) => distance(a.grid, getOwnActor().grid) - distance(b.grid, getOwnActor().grid));
  if (!beast) throw new Error(`no ${kind} has come`);
  addhalo(beast);
  takeActions();
  return beast;
}

const findSkill = (name: string) => {
  const magic = Config.g_UserMagicList.find(({ Def }) => Def.sMagicName === name);
  if (!magic) throw new Error(`${name} is not learned`);
  return magic;
};
const castSkill = (name: string) => {
  const { Def, Level } = findSkill(name);
  return Objectcontrol.useskill(Def.btEffect, Def.wMagicId, null, Level);
};

test('pressing the attack button repeatedly does not interrupt the fight', () => {
  startDuel(WARRIOR);
  Objectcontrol.fight();
  advanceTime(1.5);
  takeActions();
  for (let presses = 0; presses < 5; presses++) {
    Objectcontrol.fight();
    advanceTime(0.3);
  }
  advanceTime(3);
  expect(countActions('HIT')).toBeGreaterThan(3);
});

test('if the server refuses to arm the fire blow, the player strikes plain blows instead', () => {
  startDuel(WARRIOR);
  Config.GlobalCfglist.z_autoskill_2 = true;
  server.faults.refuseRequests([CM.SPELL]);
  Objectcontrol.fight();
  advanceTime(2);
  const first = takeActions();
  advanceTime(3);
  expect(countActions('SPELL', first)).toBe(1);
  expect(server.requestIds).not.toContain(CM.FIREHIT);
  expect(countActions('HIT')).toBeGreaterThanOrEqual(3);
});

test('a warrior whose power blow was refused gets another one later', () => {
  startDuel(WARRIOR);
  server.faults.refuseRequests([CM.POWERHIT]);
  const countPowerBlows = () => server.requestIds.filter((ident) => ident === CM.POWERHIT).length;
  for (let seconds = 0; seconds < 60 && countPowerBlows() < 2; seconds++) {
    Objectcontrol.fight();
    advanceTime(1);
  }
  expect(countPowerBlows()).toBe(2);
});

test.each([
  ['green', '灰色药粉', false],
  ['red', '黄色药粉', true],
])('another player who casts %s poison is shown with its colour', (_colour, powder, isRed) => {
  const beast = startDuel(WARRIOR);
  const { x, y } = getOwnActor().grid;
  const taoist = new Visitor(server.world, { name: '清虚', job: TAOIST });
  taoist.player.role.parts?.items.bag.splice(0);
  server.order({ place: { account: '清虚', map: 'cave', x, y }, give: { account: '清虚', items: { [powder]: 1 } } });
  advanceTime(1);
  const playframe = vi.spyOn(Animationmodule, 'playframe');
  expect(taoist.cast(POISON, { id: beast.id, ...beast.grid })).toBe('+GOOD!');
  advanceTime(1);
  const effectsAtCaster = playframe.mock.calls.filter(([{ root }]) => root === findobject(taoist.id)?.node);
  playframe.mockRestore();
  expect(effectsAtCaster.map(([{ start }]) => start === RED_POISON_START)).toEqual([isRed]);
});

test.each([
  [WIZARD, '瞬移术'],
  [WARRIOR, '猛力冲撞'],
  [TAOIST, '移步换影'],
])('a player of job %i can fight again right after the skill %s has moved him', (job, name) => {
  const beast = startDuel(job);
  const from = { ...getOwnActor().grid };
  expect(castSkill(name)).toBe(true);
  // A charge over three cells takes its time.
  advanceTime(2.2);
  expect(getOwnActor().grid).not.toEqual(from);
  addhalo(beast);
  takeActions();
  Objectcontrol.fight();
  advanceTime(0.5);
  expect(takeActions()).not.toEqual([]);
});

const assistant = {
  repeats(spell: string) {
    Config.GlobalCfglist.f_keepskill_1 = true;
    EventMgr.raiseEvent('SPELLUSESKILLSTART');
    castSkill(spell);
  },
  practises: (spell: string) =>
    Object.assign(Config.GlobalCfglist, { exercise: true, exercise_list: spell, exercise_slider: 1 }),
};

test.each<[keyof typeof assistant, string, casts: number, seconds: number]>([
  ['repeats', '回元术', 10, 10],
  ['practises', '回元术', 10, 10],
  // This spell has a cooldown of ten seconds. A cast that came too early would end the repetition.
  ['repeats', '镇魂术', 4, 33],
  ['practises', '镇魂术', 4, 33],
])('the assistant %s the spell %s as soon as it can be cast again', (does, spell, casts, seconds) => {
  startDuel(WIZARD);
  assistant[does](spell);
  advanceTime(seconds);
  expect(countActions('SPELL')).toBeGreaterThanOrEqual(casts);
});

test('a player whom the server teleports during a charge stays at the new place', () => {
  startDuel(WARRIOR);
  castSkill('猛力冲撞');
  advanceTime(0.7);
  const place = { x: 26, y: 22 };
  server.order({ place });
  advanceTime(3);
  expect([getOwnActor().grid, server.cell]).toEqual([place, place]);
});

/** Another player charges at the player in the cave. The push arrives with the next messages of the server. */
function chargeAtPlayer(player: Cell, attacker: Cell, dir: number) {
  enterSandbox('pushed', { job: WIZARD, peace: true, level: 20 });
  const bull = new Visitor(server.world, { name: '蛮牛', level: 60 });
  bull.ask(CM.H5ATTACKMODE, { record: 0 });
  server.order({ place: { account: 'test', map: 'cave', ...player } });
  server.order({ place: { account: '蛮牛', map: 'cave', ...attacker } });
  advanceTime(2);
  const CHARGE = 27;
  bull.ask(CM.SPELL, { record: _MAKELONG(dir, 0), tag: CHARGE });
}

test('after being pushed by another player, the player walks on from his new cell', () => {
  chargeAtPlayer({ x: 26, y: 21 }, { x: 24, y: 21 }, DIR_Type.RIGHT);
  advanceTime(2);
  expect(getOwnActor().grid).toEqual({ x: 28, y: 21 });
  Objectcontrol.objectmove({ dir: DIR_Type.DOWN, state: 1 });
  advanceTime(1);
  expect([getOwnActor().grid, server.cell]).toEqual([
    { x: 28, y: 22 },
    { x: 28, y: 22 },
  ]);
});

test('a player who is pushed while he goes through a door appears behind the door', () => {
  chargeAtPlayer({ x: 25, y: 26 }, { x: 25, y: 23 }, DIR_Type.DOWN);
  Objectcontrol.objectmove({ dir: DIR_Type.RIGHT_DOWN, state: 1 });
  advanceTime(2);
  const cellBehindDoor = { x: 73, y: 13 };
  expect([getOwnActor().grid, server.cell]).toEqual([cellBehindDoor, cellBehindDoor]);
});

test('the joystick leads a player past a foe who stands two cells ahead', () => {
  enterSandbox('past a foe', { job: WARRIOR, peace: true });
  const foe = new Visitor(server.world, { name: '蛮牛' });
  foe.ask(CM.H5ATTACKMODE, { record: 0 });
  server.order({ place: { account: 'test', map: 'cave', x: 26, y: 21 } });
  server.order({ place: { account: '蛮牛', map: 'cave', x: 28, y: 21 } });
  advanceTime(2);
  for (let pushes = 0; pushes < 60; pushes++) {
    Objectcontrol.objectmove({ dir: DIR_Type.RIGHT, state: 2 });
    advanceTime(0.05);
  }
  expect(server.cell.x).toBeGreaterThan(28);
});

test('automatic fighting can be switched off again before a slow server has answered', () => {
  startDuel(WARRIOR);
  server.delayMs = 400;
  EventMgr.raiseEvent('ONHOOK', HOOK_STATE.TOGGLE);
  advanceTime(0.45);
  EventMgr.raiseEvent('ONHOOK', HOOK_STATE.TOGGLE);
  advanceTime(2);
  expect(Config.autohookstate).toBe(false);
});

test('automatic fighting ends when the player is teleported to another map', () => {
  startDuel(WARRIOR);
  EventMgr.raiseEvent('ONHOOK', '1');
  advanceTime(1);
  server.order({ place: { map: 'cave', x: 20, y: 20 } });
  server.order({ hurt: { power: 1 } });
  advanceTime(0.2);
  server.order({ place: { map: 'town' } });
  advanceTime(2);
  const { grid } = getOwnActor();
  advanceTime(3);
  expect([Config.autohookstate, getOwnActor().grid]).toEqual([false, grid]);
  // The damage number of the last blow hasn't stayed on the new map.
  expect(tagLayer('roleValueLayer')?.tags.size).toBe(0);
});

test('a Taoist can cast spells while many monsters strike him', () => {
  startDuel(TAOIST, 'skeleton');
  server.order({ peace: false, hunt: { kind: 'skeleton', count: 7 } });
  advanceTime(3);
  takeActions();
  for (let time = 0; time < 10; time++) {
    server.order({ hurt: { power: -400 } });
    castSkill('治愈术');
    advanceTime(1);
  }
  expect(countActions('SPELL')).toBeGreaterThanOrEqual(8);
});

test.each([10, 30, 60])('at %i frames a second, a player whom six monsters strike can get away', (framesPerSecond) => {
  startDuel(WARRIOR);
  setFrameRate(framesPerSecond);
  server.order({ hurt: { power: 1 } });
  advanceTime(0.1);
  const from = { ...server.cell };
  // He holds the joystick.
  Config.use_move_start = true;
  for (let frame = 0; frame < 2.5 * framesPerSecond; frame++) {
    // Together they strike five times a second.
    if (frame % (framesPerSecond / 5) === 0) server.order({ hurt: { power: 1 } });
    advanceTime(1 / framesPerSecond);
    Objectcontrol.objectmove({ dir: DIR_Type.DOWN, state: 1 });
  }
  expect(server.cell).not.toEqual(from);
});

test('a warrior who keeps pressing the attack button strikes about ten power blows a minute', () => {
  startDuel(WARRIOR, 'skeleton');
  for (let press = 0; press < 120; press++) {
    // There is always somebody left to fight.
    if (press % 10 === 0) server.order({ hunt: { kind: 'skeleton' }, hurt: { power: -1000 } });
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'actor_att', type: 1, target: getOwnActor().node });
    advanceTime(0.5);
  }
  expect(server.requestIds.filter((ident) => ident === CM.POWERHIT).length).toBeGreaterThan(8);
});

test('a tap on the ground ends the fight and moves the player there', () => {
  startDuel(WARRIOR);
  Objectcontrol.fight();
  advanceTime(2.1);
  const goal = { x: getOwnActor().grid.x - 3, y: getOwnActor().grid.y + 2 };
  getOwnActor().lastMoveTarget = goal;
  Objectcontrol.objectmove(null, goal);
  advanceTime(3);
  expect([getOwnActor().grid, Config.attackerID, getOwnActor().lastMoveTarget]).toEqual([goal, 0, null]);
});

test('the player cuts up a dead animal only once', () => {
  const beast = startDuel(WARRIOR, 'boar');
  for (let time = 0; time < 30 && !beast.is_die; time++) {
    if (!Config.lockingID) addhalo(beast);
    Objectcontrol.fight();
    advanceTime(1);
  }
  addhalo(beast);
  takeActions();
  Objectcontrol.fight();
  advanceTime(5);
  expect([countActions('BUTCH'), Config.lockingID]).toEqual([1, 0]);
});

test('learning a skill gives the assistant an area skill if none was chosen', () => {
  startDuel(WIZARD);
  Config.MainScene?.open('MainAuxiliary');
  advanceTime(0.1);
  const [window] = director.root.findComponents(MainAuxiliary);
  if (window) window.tog_Container.selectedIndex = 1;
  Config.GlobalCfglist.group_ds_list = '';
  server.order({ give: { items: { 天火术: 1 } } });
  advanceTime(1);
  useBagItem('天火术');
  advanceTime(1);
  expect(findSkill('天火术')).toBeDefined();
  expect(Config.GlobalCfglist.group_ds_list).not.toBe('');
});

test('the healing spell heals the player himself even while an enemy is locked', () => {
  const beast = startDuel(TAOIST);
  server.order({ hurt: { power: 60 } });
  advanceTime(1);
  const before = getOwnActor().m_Abil.HP ?? 0;
  castSkill('治愈术');
  advanceTime(1);
  // He also recovers by himself, but much less.
  expect(getOwnActor().m_Abil.HP).toBeGreaterThan(before + 30);
  expect(Config.lockingID).toBe(beast.id);
});
