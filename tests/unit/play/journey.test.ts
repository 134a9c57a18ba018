import { expect, onTestFinished, test, vi } from 'vitest';
import { canStand, cave, town } from '../../../sandbox/data/maps';
import { seededRandom } from '../../../sandbox/data/random';
import { configurationFiles } from '../../../sandbox/files/index';
import { serverConfigResponse } from '../../../sandbox/files/servers';
import { dropOnGround } from '../../../sandbox/items/ground';
import { Guard } from '../../../sandbox/world/guards';
import { findOnlineCharacter } from '../../../sandbox/world/online-characters';
import { clientConfig, serverConfigMessage } from '../../../sandbox/world/server-config';
import { configFiles } from '../../../src/boot/config-files/config-files';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { director } from '../../../src/engine/tree/director';
import { Movemodule, Objectcontrol } from '../../../src/play/index';
import { QuickButtons } from '../../../src/scene/hud/quick-buttons';
import { Mapdata } from '../../../src/world/map/map-data';
import { tagLayer } from '../../../src/world/map/map-layers';
import { applyLabelSettings } from '../../../src/world/registry/actor-updates';
import { findobject } from '../../../src/world/registry/object-list';
import { files } from '../res/fake-files';
import { drag, tap } from '../scene/touches';
import { stage } from '../stage';
import { advanceTime, enterSandbox, getOwnActor, server, setFrameRate, useSandboxGame } from './travel';

useSandboxGame();

const pushJoystick = (x: number, y: number) => {
  input.down(1, 150, 200);
  input.move(1, 150 + x, 200 + y);
};
const releaseJoystick = () => input.up(1, 150, 200);

test('the player walks through a door to another map and back', () => {
  enterSandbox('door');
  server.order({ place: { map: 'town', x: 74, y: 12 } });
  advanceTime(1);
  expect([Mapdata.cur_id, getOwnActor().grid]).toEqual(['town', { x: 74, y: 12 }]);
  pushJoystick(0, 13);
  advanceTime(2);
  releaseJoystick();
  advanceTime(1);
  expect([Mapdata.cur_id, getOwnActor().grid]).toEqual(['cave', { x: 26, y: 26 }]);
  pushJoystick(0, -13);
  advanceTime(2);
  releaseJoystick();
  advanceTime(1);
  expect([Mapdata.cur_id, getOwnActor().grid, server.cell]).toEqual(['town', { x: 73, y: 13 }, { x: 73, y: 13 }]);
});

test('a teleport to another map ends the current walk of the player', () => {
  enterSandbox('carried off');
  server.order({ place: { map: 'town', x: 44, y: 14 } });
  advanceTime(1);
  Movemodule.autoMove({ x: 30, y: 13 });
  advanceTime(0.5);
  const place = { x: 26, y: 21 };
  server.order({ place: { map: 'cave', ...place } });
  advanceTime(4);
  expect([Mapdata.cur_id, getOwnActor().grid]).toEqual(['cave', place]);
});

test('a tap just before a door means a place on the new map, even if it counts before the next frame', () => {
  enterSandbox('hasty');
  setFrameRate(10);
  server.order({ place: { map: 'cave', x: 26, y: 26 } });
  advanceTime(1);
  pushJoystick(0, -13);
  advanceTime(0.1);
  releaseJoystick();
  drag({ x: 568 + 2 * 48, y: 300 });
  advanceTime(2);
  expect([Mapdata.cur_id, getOwnActor().grid]).toEqual(['town', { x: 75, y: 13 }]);
});

test.each([
  ['is sent before the client learns of a teleport is corrected', 51, 0, 1],
  ['crosses a teleport to the same cell is not corrected', 50, 0, 0],
  ['follows a teleport is not corrected', 51, 1, 0],
])('a step that %s', (_case, x, pause, corrections) => {
  enterSandbox('crossing');
  const springback = vi.spyOn(Objectcontrol, 'springback');
  server.order({ place: { x, y: 44 } });
  advanceTime(pause);
  const goal = { x: getOwnActor().grid.x, y: 45 };
  Objectcontrol.objectmove({ dir: 4, state: 1 });
  advanceTime(2);
  expect([getOwnActor().grid, server.cell]).toEqual([goal, goal]);
  expect(springback).toHaveBeenCalledTimes(corrections);
  springback.mockRestore();
});

test('a player who runs on after a reconnection is not set back when the map is drawn late', () => {
  enterSandbox('hurried');
  server.order({ place: { map: 'town', x: 50, y: 44 } });
  advanceTime(1);
  files.delays.set('map/town.bin', 600);
  server.cut();
  advanceTime(0.4);
  pushJoystick(30, 0);
  const places: number[] = [];
  for (let tick = 0; tick < 20; tick++) {
    advanceTime(0.05);
    places.push(getOwnActor().node.x);
  }
  releaseJoystick();
  expect(places).toEqual(places.toSorted((a, b) => a - b));
  expect(getOwnActor().grid.x).toBeGreaterThan(50);
});

test('one thumb keeps steering while another one moves a slider or slips off the screen', () => {
  enterSandbox('thumbs');
  server.order({ place: { map: 'town', x: 50, y: 52 } });
  Config.MainScene?.open('MainAuxiliary');
  advanceTime(1);
  const slider = director.find('Canvas/UIBox/MainAuxiliary/General/sli_ViewControl');
  const { x = 0, y = 0 } = slider?.worldPosition ?? {};
  pushJoystick(13, 0);
  for (let turn = 0; turn < 5; turn++) {
    advanceTime(0.15);
    const before = getOwnActor().node.x;
    input.down(2, x, y);
    input.move(2, x + 100, y);
    input.up(2, x + 100, y);
    expect(getOwnActor().node.x).toBe(before);
  }
  input.down(2, 600, 599);
  input.up(2, 600, 600);
  expect([Config.use_move_start, server.cell.x > 50]).toEqual([true, true]);
  input.down(2, x, y);
  input.cancel(1);
  expect(Config.use_move_start).toBe(false);
  input.up(2, x, y);
});

test('a spell that is requested during a run with the joystick is cast even if the server refuses the step', () => {
  enterSandbox('running wizard', { job: 1, peace: true });
  server.order({ place: { map: 'town', x: 50, y: 52 } });
  advanceTime(1);
  server.faults.refuseRequests([CM.RUN]);
  pushJoystick(60, 0);
  advanceTime(0.1);
  expect(Objectcontrol.useskill(1, 1)).toBe(false);
  advanceTime(1);
  releaseJoystick();
  expect(server.castCounts.get(1)).toBe(1);
});

test('client and server agree on the position during ten minutes of random input with refused steps', {
  timeout: 60_000,
}, () => {
  enterSandbox('restless');
  const random = seededRandom('hands');
  const apart: string[] = [];
  const visited = new Set<string>();
  server.onCellChanged = () => {
    const { target_pos: at } = getOwnActor();
    if (at.x !== server.cell.x || at.y !== server.cell.y)
      apart.push(`${at.x}/${at.y} ${server.cell.x}/${server.cell.y}`);
    visited.add(`${at.x}/${at.y}`);
  };
  for (let time = 0; time < 600; ) {
    const seconds = 0.1 + 3 * random();
    const angle = 2 * Math.PI * random();
    const distance = 40 * random();
    if (random() < 0.6) pushJoystick(distance * Math.cos(angle), distance * Math.sin(angle));
    else {
      input.down(2, 320 + 500 * random(), 200 + 350 * random());
      input.up(2, 320, 300);
    }
    advanceTime(seconds);
    releaseJoystick();
    time += seconds;
  }
  advanceTime(3);
  expect(apart).toEqual([]);
  expect(visited.size).toBeGreaterThan(150);
  const { x, y } = getOwnActor().grid;
  expect(server.cell).toEqual({ x, y });
  expect(canStand(Mapdata.cur_id === 'cave' ? cave : town, x, y)).toBe(true);

  const { steps } = server;
  for (const [dx, dy] of [
    [13, 0],
    [0, 13],
    [-13, 0],
    [0, -13],
  ] as const) {
    pushJoystick(dx, dy);
    advanceTime(1);
    releaseJoystick();
  }
  expect(server.steps).toBeGreaterThan(steps + 3);
});

/** Reads the files and settings that the sandbox sends to a new player. */
function readSandboxFiles() {
  const ports = { http: 0, login: 0, role: 0, game: 0 };
  const contents = configurationFiles(ports);
  for (const { path, apply } of configFiles({ setNotice() {}, initConfig() {} })) {
    const content = contents.get(path);
    if (content !== undefined) apply(path.endsWith('.json') ? JSON.parse(`${content}`) : content);
  }
  const { data } = serverConfigResponse({ ports, serverName: '新手一区', portKey: 'sandbox', alternate: false }, '1');
  Config.g_GameConfigWEB = data;
}

test('names of actors appear if the settings of the server arrive after them', () => {
  readSandboxFiles();
  enterSandbox('late settings');
  const visibleNames = () =>
    [...(tagLayer('roleLabLayer')?.tags ?? [])].filter((tag) => tag.name === 'lab_name' && tag.visible).length;
  const initialCount = visibleNames();
  // A character without stored settings.
  Object.assign(Config, { g_playerName: 'newcomer', GlobalCfglist: {} });
  applyLabelSettings();
  expect(visibleNames()).toBe(0);
  const character = findOnlineCharacter(server.world.realm, server.role.name);
  character?.send(serverConfigMessage(character));
  advanceTime(0.5);
  expect(visibleNames()).toBeGreaterThanOrEqual(initialCount);
});

const [FIRE_BLOW, FIREBALL, CHARM, SUMMON] = [26, 1, 13, 17];

test.each([
  { name: 'a warrior', job: 0, uses: [FIRE_BLOW] },
  { name: 'a wizard', job: 1, uses: [FIREBALL] },
  { name: 'a Taoist', job: 2, uses: [CHARM, SUMMON] },
])(
  '$name gains levels and gold in ten minutes of automatic fighting with the default settings',
  { timeout: 60_000 },
  ({ job, uses }) => {
    // An hour has passed since the previous case, so none of its cooldowns is left.
    stage.clock.advance(job * 3_600_000);
    readSandboxFiles();
    enterSandbox(`hunt ${job}`, { job, peace: false, level: 1 });
    const gate = { x: 50, y: 52 };
    server.order({ place: { map: 'town', ...gate } });
    advanceTime(2);
    const idle = { since: 0, longest: 0 };
    for (let time = 0; time < 600; time += 0.5) {
      if (!Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '1');
      advanceTime(0.5);
      const isBusy = getOwnActor().cur_state !== 1 || Config.moveing;
      idle.since = isBusy || getOwnActor().is_die ? 0 : idle.since + 0.5;
      idle.longest = Math.max(idle.longest, idle.since);
    }
    expect(server.role.level).toBeGreaterThan(3);
    expect(server.role.parts?.items.gold).toBeGreaterThan(1000);
    expect(uses.filter((skill) => !server.castCounts.has(skill))).toEqual([]);
    // The called monster lives for a while, and the client knows that it is the player's, so he rarely calls another.
    expect(server.castCounts.get(SUMMON) ?? 0).toBeLessThan(20);
    expect(server.requestIds.includes(CM.EAT)).toBe(true);
    expect(idle.longest).toBeLessThan(10);
  },
);

test('during automatic fighting, a Taoist renews his protective spells and uses the chosen poison powder', () => {
  readSandboxFiles();
  enterSandbox('wards', { job: 2, peace: false, level: 40 });
  server.order({ place: { map: 'town', x: 50, y: 52 } });
  Object.assign(Config.GlobalCfglist, { d_autoskill_5: true, d_autoskill_7: 5, d_autoskill_6: true, d_autoskill_8: 5 });
  Object.assign(Config.GlobalCfglist, { poison_ds: true, d_autoskill_1: '红毒' });
  EventMgr.raiseEvent('ONHOOK', '1');
  advanceTime(35);
  const [MAGIC_WARD, BLOW_WARD] = [14, 15];
  for (const ward of [MAGIC_WARD, BLOW_WARD]) expect(server.castCounts.get(ward)).toBeGreaterThan(4);
  const { bag = [], worn = {} } = server.role.parts?.items ?? {};
  const used = [...bag, ...Object.values(worn)].filter(
    ({ name, dura, duraMax }) => /药粉/.test(name) && dura < duraMax,
  );
  expect(used.map(({ name }) => name)).toEqual(['黄色药粉']);
});

test('during automatic fighting, a Taoist heals himself within four seconds of losing most of his health', {
  timeout: 60_000,
}, () => {
  readSandboxFiles();
  const HEALING = 2;
  const late: string[] = [];
  for (let fight = 0; fight < 12; fight++) {
    stage.clock.advance(3_600_000);
    enterSandbox(`heals ${fight}`, { job: 2, peace: false, level: 30 });
    server.order({ place: { map: 'cave', x: 30, y: 14 }, hunt: { kind: 'wolf', count: 1 + (fight % 4) } });
    EventMgr.raiseEvent('ONHOOK', '1');
    advanceTime(5 + 0.37 * fight);
    const { HP = 0, MaxHP = 0 } = getOwnActor().m_Abil;
    server.castCounts.delete(HEALING);
    server.order({ hurt: { power: Math.floor(HP - 0.35 * MaxHP) } });
    advanceTime(4);
    if (!server.castCounts.has(HEALING)) late.push(`fight ${fight}`);
  }
  expect(late).toEqual([]);
});

test('automatic pick-up goes only once to each item that the server refuses', () => {
  readSandboxFiles();
  enterSandbox('refused items');
  const { realm } = server.world;
  const character = findOnlineCharacter(realm, server.role.name);
  if (!character) throw new Error('the player is not online');
  const { map, x, y } = character;
  for (const dy of [0, 2]) dropOnGround(realm, map, { x: x + 2, y: y + dy }, 50);
  server.faults.refuseRequests([CM.PICKUP], { every: 1 });
  advanceTime(1);
  const countPickUps = () => {
    director.root.findComponents(QuickButtons)[0]?.onAutoPick();
    advanceTime(10);
    return server.requestIds.filter((ident) => ident === CM.PICKUP).length;
  };
  expect([countPickUps(), countPickUps()]).toEqual([2, 4]);
});

test('at the town gate, the attack button chooses the animal and not the guard who stands nearer', () => {
  readSandboxFiles();
  enterSandbox('gate', { job: 0, peace: true, level: 1 });
  server.order({ place: { map: 'town', x: 53, y: 50 }, hunt: { kind: 'hen', count: 3 } });
  advanceTime(2);
  const chosen = new Set<string | undefined>();
  for (let presses = 0; presses < 8; presses++) {
    tap(director.find('Canvas/UIMain/drawer/markMainSKill/MainSkill/corner/BtnAtt'));
    advanceTime(1);
    chosen.add(findobject(Config.lockingID)?.labels?.text);
  }
  expect([...chosen]).toContain('鸡');
  expect([...chosen]).not.toContain('卫士');
});

test('automatic practice of a spell in town neither hurts the guards nor uses up potions', () => {
  readSandboxFiles();
  enterSandbox('practice', { job: 1, peace: false, level: 30 });
  server.order({ place: { map: 'town', x: 48, y: 46 } });
  advanceTime(2);
  const potions = () =>
    server.role.parts?.items.bag.filter(({ name }) => name === '小蓝药').reduce((sum, { dura }) => sum + dura, 0);
  const before = potions();
  Object.assign(Config.GlobalCfglist, { exercise: true, exercise_list: '引雷术', exercise_slider: 1 });
  const health = new Set<number>();
  for (let time = 0; time < 90; time++) {
    advanceTime(1);
    for (const actor of server.world.realm.actorsOn(town))
      if (actor instanceof Guard) health.add(actor.hp / actor.maxHp);
  }
  expect(server.castCounts.get(11)).toBeGreaterThan(60);
  expect([...health]).toEqual([1]);
  expect(before).toBeGreaterThan(0);
  expect(potions()).toBe(before);
});

test.each([
  ['when it strikes, if the server is configured so', 1],
  ['when it is cast', 0],
])('the cooldown of the fire blow starts %s', (_case, boDisabledDoubleFireHitSkill) => {
  Object.assign(clientConfig, { boDisabledDoubleFireHitSkill });
  onTestFinished(() => void Object.assign(clientConfig, { boDisabledDoubleFireHitSkill: 0 }));
  enterSandbox(`fire ${boDisabledDoubleFireHitSkill}`, { job: 0, peace: true, level: 40 });
  server.order({ place: { map: 'cave', x: 26, y: 21 }, hunt: { kind: 'chief' } });
  advanceTime(2);
  const [FIRE, SUN, HEALING] = [26, 76, 103];
  /** Taps the skill on the pad. Returns how often it has been cast. */
  const use = (skill: number) => {
    const slot = Config.g_SetupMagicList.findIndex((one) => one?.Def.wMagicId === skill);
    tap(director.find('Canvas/UIMain/drawer/markMainSKill/MainSkill')?.descendant(`Btn${slot + 1}`));
    advanceTime(1);
    return server.castCounts.get(skill) ?? 0;
  };
  expect(use(FIRE)).toBe(1);
  advanceTime(5);
  Objectcontrol.fight();
  while (!server.requestIds.includes(CM.FIREHIT)) advanceTime(0.1);
  advanceTime(3);
  Object.assign(Config.GlobalCfglist, { z_autoskill_2: true, zs_zrjf: true });
  advanceTime(1.5);
  Config.GlobalCfglist.z_autoskill_2 = false;
  expect(server.castCounts.has(SUN)).toBe(true);
  // The reconnection brings a new skill pad.
  server.cut();
  advanceTime(1);
  expect([use(FIRE), use(HEALING)]).toEqual([boDisabledDoubleFireHitSkill ? 1 : 2, 1]);
  advanceTime(2);
  expect(use(FIRE)).toBe(2);
});
