import { expect, test } from 'vitest';
import { type MonsterKind, monsters } from '../../../sandbox/data/cast';
import { Config } from '../../../src/defs/config';
import { DIR_Type } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import { director } from '../../../src/engine/tree/director';
import { _MAKELONG } from '../../../src/net/words';
import { MainAuxiliary } from '../../../src/play/assistant/main-auxiliary';
import { useBagItem } from '../../../src/play/auto/potions';
import { addhalo } from '../../../src/play/fight/target-lock';
import { Objectcontrol } from '../../../src/play/index';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { distance } from '../../../src/world/map/directions';
import { tagLayer } from '../../../src/world/map/map-layers';
import { object_list } from '../../../src/world/registry/object-list';
import { Visitor } from '../sandbox/visitor';
import { enter, own, pass, server, useJourney } from './travel';

useJourney();

const [WARRIOR, WIZARD, TAOIST] = [0, 1, 2];
const names = new Map<number, string>(Object.entries(CM).map(([name, id]) => [id, name]));
/** Blows, spells and steps that the client has requested since the last call. */
const deeds = () =>
  server.asked.splice(0).flatMap((ident) => names.get(ident)?.match(/HIT|SPELL|BUTCH|WALK|RUN/)?.[0] ?? []);
const count = (deed: string, list = deeds()) => list.filter((one) => one === deed).length;

/** Puts a player of this job into the cave. Locks the nearest monster of this kind and returns it. */
function duel(job: number, kind: MonsterKind = 'chief'): ObjectRole {
  enter(`duel ${job}`, { job, peace: true });
  server.order({ place: { map: 'cave', x: 30, y: 14 }, hunt: { kind } });
  pass(2);
  const [beast] = object_list
    .filter(({ labels, is_die }) => !is_die && labels?.text.includes(monsters[kind].name))
    .sort((a, b) => distance(a.grid, own().grid) - distance(b.grid, own().grid));
  if (!beast) throw new Error(`no ${kind} has come`);
  addhalo(beast);
  deeds();
  return beast;
}

const skill = (name: string) => {
  const magic = Config.g_UserMagicList.find(({ Def }) => Def.sMagicName === name);
  if (!magic) throw new Error(`${name} is not learned`);
  return magic;
};
const cast = (name: string) => {
  const { Def, Level } = skill(name);
  return Objectcontrol.useskill(Def.btEffect, Def.wMagicId, null, Level);
};

test('pressing the attack button repeatedly does not interrupt the fight', () => {
  duel(WARRIOR);
  Objectcontrol.fight();
  pass(1.5);
  deeds();
  for (let presses = 0; presses < 5; presses++) {
    Objectcontrol.fight();
    pass(0.3);
  }
  pass(3);
  expect(count('HIT')).toBeGreaterThan(3);
});

test('if the server refuses to arm the fire blow, the player strikes plain blows instead', () => {
  duel(WARRIOR);
  Config.GlobalCfglist.z_autoskill_2 = true;
  server.faults.refuse([CM.SPELL]);
  Objectcontrol.fight();
  pass(2);
  const first = deeds();
  pass(3);
  expect(count('SPELL', first)).toBe(1);
  expect(server.asked).not.toContain(CM.FIREHIT);
  expect(count('HIT')).toBeGreaterThanOrEqual(3);
});

test.each([
  [WIZARD, '瞬移术'],
  [WARRIOR, '猛力冲撞'],
  [TAOIST, '移步换影'],
])('a player of job %i can fight again right after the skill %s has moved him', (job, name) => {
  const beast = duel(job);
  const from = { ...own().grid };
  expect(cast(name)).toBe(true);
  // A charge over three cells takes its time.
  pass(2.2);
  expect(own().grid).not.toEqual(from);
  addhalo(beast);
  deeds();
  Objectcontrol.fight();
  pass(0.5);
  expect(deeds()).not.toEqual([]);
});

const assistant = {
  repeats(spell: string) {
    Config.GlobalCfglist.f_keepskill_1 = true;
    EventMgr.raiseEvent('SPELLUSESKILLSTART');
    cast(spell);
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
  duel(WIZARD);
  assistant[does](spell);
  pass(seconds);
  expect(count('SPELL')).toBeGreaterThanOrEqual(casts);
});

test('a player whom the server teleports during a charge stays at the new place', () => {
  duel(WARRIOR);
  cast('猛力冲撞');
  pass(0.7);
  const place = { x: 26, y: 22 };
  server.order({ place });
  pass(3);
  expect([own().grid, server.cell]).toEqual([place, place]);
});

test('after being pushed by another player, the player walks on from his new cell', () => {
  enter('pushed', { job: WIZARD, peace: true, level: 20 });
  const bull = new Visitor(server.world, { name: '蛮牛', level: 60 });
  bull.ask(CM.H5ATTACKMODE, { record: 0 });
  server.order({ place: { account: 'test', map: 'cave', x: 26, y: 21 } });
  server.order({ place: { account: '蛮牛', map: 'cave', x: 24, y: 21 } });
  pass(2);
  const CHARGE = 27;
  bull.ask(CM.SPELL, { record: _MAKELONG(DIR_Type.RIGHT, 0), tag: CHARGE });
  pass(2);
  expect(own().grid).toEqual({ x: 28, y: 21 });
  Objectcontrol.objectmove({ dir: DIR_Type.DOWN, state: 1 });
  pass(1);
  expect([own().grid, server.cell]).toEqual([
    { x: 28, y: 22 },
    { x: 28, y: 22 },
  ]);
});

test('automatic fighting ends when the player is teleported to another map', () => {
  duel(WARRIOR);
  EventMgr.raiseEvent('ONHOOK', '1');
  pass(1);
  server.order({ place: { map: 'cave', x: 20, y: 20 } });
  server.order({ hurt: { power: 1 } });
  pass(0.2);
  server.order({ place: { map: 'town' } });
  pass(2);
  const { grid } = own();
  pass(3);
  expect([Config.autohookstate, own().grid]).toEqual([false, grid]);
  // The damage number of the last blow hasn't stayed on the new map.
  expect(tagLayer('roleValueLayer')?.tags.size).toBe(0);
});

test('a Taoist can cast spells while many monsters strike him', () => {
  duel(TAOIST, 'skeleton');
  server.order({ peace: false, hunt: { kind: 'skeleton', count: 7 } });
  pass(3);
  deeds();
  for (let time = 0; time < 10; time++) {
    server.order({ hurt: { power: -400 } });
    cast('治愈术');
    pass(1);
  }
  expect(count('SPELL')).toBeGreaterThanOrEqual(8);
});

test('a tap on the ground ends the fight and moves the player there', () => {
  duel(WARRIOR);
  Objectcontrol.fight();
  pass(2.1);
  const goal = { x: own().grid.x - 3, y: own().grid.y + 2 };
  own().lastMoveTarget = goal;
  Objectcontrol.objectmove(null, goal);
  pass(3);
  expect([own().grid, Config.attackerID, own().lastMoveTarget]).toEqual([goal, 0, null]);
});

test('the player cuts up a dead animal only once', () => {
  const beast = duel(WARRIOR, 'boar');
  for (let time = 0; time < 30 && !beast.is_die; time++) {
    if (!Config.lockingID) addhalo(beast);
    Objectcontrol.fight();
    pass(1);
  }
  addhalo(beast);
  deeds();
  Objectcontrol.fight();
  pass(5);
  expect([count('BUTCH'), Config.lockingID]).toEqual([1, 0]);
});

test('learning a skill gives the assistant an area skill if none was chosen', () => {
  duel(WIZARD);
  Config.MainScene?.open('MainAuxiliary');
  pass(0.1);
  const [window] = director.root.all(MainAuxiliary);
  if (window) window.tog_Container.selectedIndex = 1;
  Config.GlobalCfglist.group_ds_list = '';
  server.order({ give: { items: { 天火术: 1 } } });
  pass(1);
  useBagItem('天火术');
  pass(1);
  expect(skill('天火术')).toBeDefined();
  expect(Config.GlobalCfglist.group_ds_list).not.toBe('');
});

test('the healing spell heals the player himself even while an enemy is locked', () => {
  const beast = duel(TAOIST);
  server.order({ hurt: { power: 60 } });
  pass(1);
  const before = own().m_Abil.HP ?? 0;
  cast('治愈术');
  pass(1);
  // He also recovers by himself, but much less.
  expect(own().m_Abil.HP).toBeGreaterThan(before + 30);
  expect(Config.lockingID).toBe(beast.id);
});
