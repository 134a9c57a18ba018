import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { THumFeature, TMonFeature } from '../../../src/defs/records/actor';
import { TDiyNpcData } from '../../../src/defs/records/diy-npc';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import { Message } from '../../../src/net/message';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import type { EndEvent } from '../../../src/world/actors/actor-fields';
import { buildPlayerFrames } from '../../../src/world/actors/actor-frames';
import { ObjectRole, objectRole } from '../../../src/world/actors/object-role';
import { ownPlay } from '../../../src/world/actors/own-play';
import { sheetRequests } from '../../../src/world/actors/sheet-requests';
import { checkParalysisServer, setBodyColor } from '../../../src/world/actors/status-colours';
import { addMapLayers, mapLayer } from '../../../src/world/map/map-layers';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();

const { MONSTER, NPC, PLAYER } = OBJECT_Type;
const OWN_ID = 1;
const actionFrames = (start: number, frame = 6) => ({ start, frame, skip: 0, ftime: 100 });
const playerModel = {
  ActStand: actionFrames(0, 4),
  ActWalk: actionFrames(32),
  ActRun: actionFrames(80),
  ActWarMode: actionFrames(128, 1),
  ActDie: actionFrames(136, 3),
};
const monsterModel = {
  ActStand: actionFrames(0, 4),
  ActWalk: actionFrames(32),
  ActAttack: actionFrames(80),
  ActDeath: actionFrames(128, 4),
};

beforeEach(() => {
  const map = stage.canvas.addChild(new Node('MapLayer'));
  addMapLayers(map);
  Config.CurScene = { node: stage.canvas, maplayer: map };
  Config.resetConfig();
  Config.playerID = OWN_ID;
  Config.GlobalCfglist = {};
  Config.obj_config = { HA: playerModel, MA19: monsterModel, MA26: monsterModel, MA35: monsterModel };
  ObjectRole.own = null;
  sheetRequests.reset();
  setSaveData('g_atlasRule', JSON.stringify({ data: { hum: { '0-5999': 600 }, hair2: { '0-5999': 600 } } }));
  clearImageSetCache(true);
});

type Hum = Parameters<typeof THumFeature.write>[0];

function createActor(type: OBJECT_Type, { id = 7, x = 10, y = 10, look = {} as Hum, race = 19, appearance = 14 } = {}) {
  const node = objectRole.instantiate();
  mapLayer('roleImgLayer')?.addChild(node);
  const role = node.getComponent(ObjectRole);
  if (!role) throw new Error('no actor');
  const buffer =
    type === PLAYER
      ? THumFeature.write({ btHat: 255, ...look })
      : TMonFeature.write({ wRaceImg: type === NPC ? 50 : race, wAppr: appearance });
  role.initdata({ ident: SM.TURN, record: id, param: x, tag: y, series: 4, fea: { buffer } }, type);
  return role;
}

const emptyMessage = (ident: number) => new Message(ident, 7, 0, 0, 0);

describe('actions', () => {
  test('an action that is repeated starts again with the same frames', () => {
    const role = createActor(PLAYER);
    role.changestate(2, 3, { endEvent: 'play_by_stand' });
    role.cur_frame_index = 4;
    const frames = role.obj_frames;
    role.changestate(2, 3, { loop: true });
    expect(role).toMatchObject({ cur_frame_index: 0, is_moveing: true, is_loop: false, call_str: 'play_by_stand' });
    expect(role.obj_frames).toBe(frames);
  });

  test.each([
    ['an actor that is frozen by a status does not start another action', { ddl_state: 2 }, 1],
    ['an actor that is frozen by a status can still die', { ddl_state: 2, is_die: true }, 3],
    ['an actor that comes out of the ground is not frozen by a status', { ddl_state: 2, is_born: true }, 3],
  ])('%s', (_case, fields, state) => {
    const role = createActor(MONSTER);
    role.changestate(1, 4, { loop: true });
    Object.assign(role, fields).changestate(3, 4);
    expect(role.cur_state).toBe(state);
  });

  test.each<[string, number, Partial<ObjectRole>, Partial<typeof Config>, number, number]>([
    ['another player stands, even while the own one walks', 7, {}, { moveing: true }, 1, 0],
    ['another player stands, even while the joystick is held', 7, {}, { use_move_start: true }, 1, 0],
    ['the own actor keeps its pose until its next step', OWN_ID, {}, { moveing: true }, 3, 6],
    ['the own actor keeps its pose while the joystick is held', OWN_ID, {}, { use_move_start: true }, 3, 6],
    ['a dead actor keeps its pose', 7, { is_die: true }, {}, 3, 6],
    ['a looped action starts again', 7, { is_loop: true }, { moveing: true }, 3, 0],
  ])('after the last frame of an action, %s', (_case, id, fields, config, state, index) => {
    const role = createActor(PLAYER, { id });
    role.changestate(3, 4);
    Object.assign(Config, config);
    Object.assign(role, fields, { cur_frame_index: 5, is_moveing: false }).updateselfskin(false);
    expect([role.cur_state, role.cur_frame_index]).toEqual([state, index]);
  });

  test('the end event of an action is raised once: after the last frame, or at once if requested', () => {
    const heard: EndEvent[] = [];
    const role = createActor(MONSTER);
    for (const name of ['play_by_stand', 'play_by_die_effects'] as const)
      EventMgr.addEventListener(name, (actor) => actor === role && heard.push(name));
    role.changestate(3, 4, { endEvent: 'play_by_stand' });
    for (let i = 0; i < 5; i++) role.updateselfskin(false);
    expect(heard).toEqual([]);
    role.updateselfskin(false);
    expect(heard).toEqual(['play_by_stand']);
    role.changestate(7, 4, { endEvent: 'play_by_die_effects', raiseNow: true });
    expect(heard).toEqual(['play_by_stand', 'play_by_die_effects']);
    expect(role.call_str).toBe('');
  });

  test('another player who walks in the same direction as the own one stands only after a short pause', () => {
    const own = createActor(PLAYER, { id: OWN_ID, x: 2 });
    own.changestate(2, 2);
    const others = [8, 9, 10].map((id) => createActor(PLAYER, { id }));
    for (const role of others) {
      role.changestate(2, 3);
      Object.assign(role, { is_moveing: false, cur_frame_index: 5 }).updateselfskin(false);
    }
    expect(others.map((role) => role.cur_state)).toEqual([2, 2, 2]);
    others[1]?.changestate(2, 3);
    others[2]?.changestate(14, 3);
    stage.run(0.1);
    expect(others.map((role) => role.cur_state)).toEqual([1, 2, 14]);
  });
});

describe('the message queue of an actor', () => {
  const { HIT, WALK, RUSH } = SM;
  test.each([
    ['waiting blows are played as one', [HIT, HIT, HIT, WALK], [WALK]],
    ['a blow leaves the steps behind it in the queue', [HIT, WALK, WALK], [WALK, WALK]],
    ['steps are taken from the queue one by one', [WALK, WALK], [WALK]],
    ['an empty queue stays empty', [], []],
  ])('%s', (_case, before, after) => {
    const role = createActor(MONSTER);
    role.msg_list = before.map(emptyMessage);
    role.playorder();
    expect(role.msg_list.map(({ ident }) => ident)).toEqual(after);
  });

  test.each([
    ['on with eleven waiting messages', WALK, 11, 1, true],
    ['off with ten waiting messages', WALK, 10, 1, false],
    ['off with eleven waiting messages if the first is a charge', RUSH, 11, 1, false],
    ['off with eleven waiting messages during a charge', WALK, 11, 4, false],
  ])('fast mode is %s', (_case, head, count, cur_state, fast) => {
    const role = createActor(MONSTER);
    Object.assign(role, { cur_state, super_time: !fast });
    role.msg_list = Array.from({ length: count }, (_none, i) => emptyMessage(i === 0 ? head : WALK));
    role.playorder();
    expect(role.super_time).toBe(fast);
  });

  test('a message whose handler fails is not handled again, and later messages stay in the queue', () => {
    const role = createActor(MONSTER);
    const later = emptyMessage(WALK);
    const handled = vi.spyOn(GameMessage, 'onhandlmsg').mockImplementation(() => {
      role.msg_list.splice(0, role.msg_list.length, later);
      throw new Error('broken');
    });
    role.msg_list = [emptyMessage(WALK)];
    expect(() => role.playorder()).toThrow('broken');
    expect(role.msg_list).toEqual([later]);
    handled.mockRestore();
  });
});

describe('movement', () => {
  test.each([
    ['a monster moves one cell', MONSTER, 2, 0, 1],
    ['a leaping monster moves two cells', MONSTER, 9, 0, 2],
    ['an NPC does not move', NPC, 2, 0, 0],
    ['a walking player moves one cell', PLAYER, 2, 0, 1],
    ['a running player moves two cells', PLAYER, 3, 0, 2],
    ['a rider moves three cells', PLAYER, 3, 1, 3],
    ['a sliding player moves one cell', PLAYER, 15, 0, 1],
    ['a standing player does not move', PLAYER, 1, 0, 0],
  ])('in one step, %s', (_case, type, state, btHorseType, cells) => {
    const role = createActor(type, { look: { btHorseType } });
    role.changestate(state, 4);
    // An actor that is hidden from the player still moves.
    role.updateHidePlayer(false);
    expect(role.getstep()).toBe(cells);
  });

  test('a run ends on its cell with the last frame, and only the end of an own run is reported', () => {
    const onStepEnd = vi.spyOn(ownPlay, 'onStepEnd');
    for (const id of [7, OWN_ID]) {
      const role = createActor(PLAYER, { id });
      role.target_pos = { x: 12, y: 10 };
      role.changestate(3, 2);
      const places: number[] = [];
      while (role.is_moveing) {
        role.updateselfskin(true);
        places.push(role.node.x);
      }
      expect(places).toEqual([496, 512, 528, 544, 560, 576]);
      expect(role.grid).toEqual({ x: 12, y: 10 });
      expect(role.node.y).toBe(-320);
    }
    expect(onStepEnd.mock.calls).toEqual([[{ x: 12, y: 10 }, false]]);
  });

  test('a pushed actor moves backwards, in half the time of a step', () => {
    const role = createActor(MONSTER);
    Object.assign(role, { target_pos: { x: 9, y: 10 }, is_backstep: true }).changestate(2, 2);
    for (let tick = 0; tick < 3; tick++) {
      expect(role.is_backstep).toBe(true);
      role.updateselfskin(true);
    }
    expect(role).toMatchObject({ is_backstep: false, is_moveing: false, grid: { x: 9, y: 10 } });
    expect(role.node.x).toBe(9 * 48);
  });

  test('a held joystick keeps only the own actor moving', () => {
    Config.use_move_start = true;
    const moving = [OWN_ID, 7].map((id) => {
      const role = createActor(PLAYER, { id });
      role.changestate(2, 2);
      role.updateselfpos({ endNow: true });
      return role.is_moveing;
    });
    expect(moving).toEqual([true, false]);
  });

  test('an interrupted step ends on its goal, and is reported as interrupted', () => {
    const onStepEnd = vi.spyOn(ownPlay, 'onStepEnd').mockClear();
    const own = createActor(PLAYER, { id: OWN_ID });
    own.target_pos = { x: 12, y: 10 };
    own.changestate(3, 2);
    own.updateselfskin(true);
    own.changestate(13, 2);
    expect([own.grid, own.node.x]).toEqual([{ x: 12, y: 10 }, 576]);
    expect(onStepEnd.mock.calls).toEqual([[{ x: 12, y: 10 }, true]]);
  });

  test('a castle gate stands beside its cell', () => {
    const { node } = createActor(MONSTER, { race: 99, appearance: 900 });
    expect([node.x, node.y]).toEqual([500, -370]);
  });
});

describe('pictures', () => {
  /** Provides the sheet of one look in a pack, with frames for the table above. */
  function addSheet(pack: string, look: number) {
    const names = Array.from({ length: 200 }, (_none, i) => [`${600 * look + i}`.padStart(6, '0'), '{-10,-40}']);
    const sheet = `data/${pack}/${`${600 * look}`.padStart(6, '0')}`;
    files.contents.set(`${sheet}.plist`, createSheetText(Object.fromEntries(names)));
    files.contents.set(`${sheet}.png`, 'picture');
  }
  function loadPictures() {
    for (let i = 0; i < 20; i++) {
      resourcesMgr.update();
      stage.run(0.05);
    }
  }
  const shown = ({ parts }: ObjectRole) =>
    [parts.sp, parts.obj_hair].map((part) => part.currentFrame?.path.replace(/^data|\.png$/g, ''));

  test('a player is drawn in basic clothes and without hair until his own clothes are loaded', () => {
    addSheet('hum', 0);
    addSheet('hair2', 0);
    const first = createActor(PLAYER);
    first.changestate(1, 0, { loop: true });
    loadPictures();
    const role = createActor(PLAYER, { id: 8, look: { wDress: 3 } });
    role.changestate(1, 0, { loop: true });
    role.updateselfskin(false);
    expect(shown(role)).toEqual(['/hum/000000/000000', undefined]);
    addSheet('hum', 3);
    sheetRequests.reset();
    role.updateskin();
    loadPictures();
    role.updateselfskin(false);
    expect(shown(role)).toEqual(['/hum/001800/001801', '/hair2/000000/000001']);
    expect(role.parts.sp.currentFrame).toMatchObject({ x: -25 - 10 + 10, y: 20 + 40 - 5 });
  });

  test('an invisible player is drawn partly transparent, with all his equipment', () => {
    const role = createActor(PLAYER, { look: { wWeapon: 4 } });
    const seen = [true, false].map((on) => {
      role.setInvisable(on);
      role.updateAlpha();
      return [role.node, role.parts.sp.node, role.parts.obj_weapon.node].map(({ opacity }) => Math.round(opacity));
    });
    expect(seen).toEqual([
      [179, 179, 179],
      [255, 255, 255],
    ]);
  });

  test('a change of map releases the clothes of other players, but not those that the own one wears', () => {
    addSheet('hum', 0);
    addSheet('hum', 3);
    createActor(PLAYER).changestate(1, 0, { loop: true });
    createActor(PLAYER, { id: 8, look: { wDress: 3 } }).changestate(1, 0, { loop: true });
    createActor(PLAYER, { id: OWN_ID }).changestate(1, 0, { loop: true });
    loadPictures();
    sheetRequests.releaseOthers();
    expect(resourcesMgr.getRes('data/hum/000000.plist')).toBeTruthy();
    expect(resourcesMgr.getRes('data/hum/001800.plist')).toBe(false);
  });

  test('a player who reuses the node of a custom NPC does not show its second picture', () => {
    addSheet('hum', 0);
    Config.g_pak_list = ['hum'];
    const image = { FileID: 0, ImageID: 1, Count: 2 };
    const images = { StandBaseImg: image, StandAddImg: image };
    Config.g_DiyNPCList = [TDiyNpcData.read(TDiyNpcData.write({ Index: 900, UseDirs: [1], ImgFrames: [images] }))];
    const role = createActor(NPC, { appearance: 900 });
    role.changestate(1, 0, { loop: true });
    loadPictures();
    role.updateselfskin(false);
    expect(role.parts.dobule_sp.currentFrame).not.toBeNull();
    role.removeSelf(false);
    role.node.active = true;
    const fea = { buffer: THumFeature.write({ btHat: 255 }) };
    role.initdata({ ident: SM.TURN, record: 9, param: 3, tag: 4, series: 0, fea }, PLAYER);
    role.changestate(1, 0, { loop: true });
    role.updateselfskin(false);
    expect(role.parts.dobule_sp.currentFrame).toBeNull();
  });

  test('a custom NPC shows its second picture only during actions that have one', () => {
    addSheet('hum', 0);
    Config.g_pak_list = ['hum'];
    const image = { FileID: 0, ImageID: 1, Count: 2 };
    const images = { StandBaseImg: image, StandAddImg: image, ActBaseImg: image };
    const look = TDiyNpcData.read(TDiyNpcData.write({ Index: 900, UseDirs: [1], ImgFrames: [images] }));
    // The body of the message replaces missing pictures in this way.
    for (const frames of look.ImgFrames) frames.ActAddImg = frames.StandBaseImg;
    Config.g_DiyNPCList = [look];
    const role = createActor(NPC, { appearance: 900 });
    const hasSecondPicture = [1, 3].map((state) => {
      role.changestate(state, 0);
      loadPictures();
      role.updateselfskin(false);
      return role.parts.dobule_sp.currentFrame !== null;
    });
    expect(hasSecondPicture).toEqual([true, false]);
  });

  test('a corpse that comes into view is drawn with clothes and hair, even if they load late', () => {
    addSheet('hum', 0);
    addSheet('hair2', 0);
    const role = createActor(PLAYER);
    role.is_die = true;
    role.changestate(14, 0, { keepFrame: 'last' });
    for (let i = 0; i < 5; i++) role.updateselfskin(false);
    loadPictures();
    role.updateselfskin(false);
    expect(shown(role)).toEqual(['/hum/000000/000138', '/hair2/000000/000138']);
  });

  test('the pictures of an actor are added to the map layers and removed with it, also on a reused node', () => {
    addSheet('hum', 0);
    const role = createActor(PLAYER);
    role.changestate(1, 0, { loop: true });
    loadPictures();
    role.updateselfskin(false);
    const bodies = () => mapLayer('roleSpLayer')?.children.length;
    const marks = () => mapLayer('roleMarkLayer')?.children.length;
    expect([bodies(), marks()]).toEqual([1, 1]);
    Object.assign(role, { level: 40, havePoison: 2 });
    role.parts.shade = { tint: 0x008000, grey: true };
    role.removeSelf(false);
    expect([bodies(), marks(), role.node.active]).toEqual([0, 0, false]);

    role.node.active = true;
    const buffer = THumFeature.write({ btHat: 255 });
    role.initdata({ ident: SM.TURN, record: 9, param: 3, tag: 4, series: 0, fea: { buffer } }, PLAYER);
    role.changestate(1, 0, { loop: true });
    role.updateselfskin(false);
    expect([bodies(), marks()]).toEqual([1, 1]);
    expect(role).toMatchObject({ level: null, havePoison: 0 });
    expect(role.parts.shade).toEqual({ tint: 0xffffff, grey: false });
    expect(role.parts.sp.node.worldPosition).toEqual(role.node.worldPosition);
    role.removeSelf(true);
    stage.run(0.1);
    expect([bodies(), marks()]).toEqual([0, 0]);
  });
});

describe('equipment of a player', () => {
  const look = (fields: Hum) => THumFeature.read(THumFeature.write({ btHat: 255, ...fields }));
  const armed: Hum = { wDress: 4, wWeapon: 6, wShield: 2, nWeaponEffectIndex: 240, nDressEffectIndex: 0 };
  type Worn = ReturnType<typeof buildPlayerFrames>;
  const files = (dress: Worn) =>
    Object.entries(dress).flatMap(([layer, frames]) => (typeof frames === 'object' ? `${layer} ${frames.file}` : []));

  test.each<[string, Hum, Partial<typeof Config.g_ClientConfig>, typeof Config.GlobalCfglist, string[]]>([
    [
      'all equipment of a player on foot is drawn',
      armed,
      {},
      {},
      ['body hum', 'hair hair2', 'weapon weapon', 'shield s-shield', 'wing glow', 'weaponEffect humeffect2'],
    ],
    [
      'only body, hair and horse of a rider are drawn',
      { ...armed, btHorseType: 1, btHat: 1 },
      {},
      {},
      ['body l-humhorse', 'hair l-hairhorse', 'horse l-horse'],
    ],
    [
      'weapons and shields with a number below 2 are not drawn',
      { wWeapon: 1, wShield: 1, nDressEffectIndex: 65535 },
      {},
      {},
      ['body hum', 'hair hair2'],
    ],
    [
      'a weapon keeps its look if the server offers no simple looks',
      { wWeapon: 2, nDressEffectIndex: 65535 },
      {},
      { weaponsimple: true },
      ['body hum', 'hair hair2', 'weapon weapon'],
    ],
    [
      'the settings for simple looks replace clothes and weapons',
      armed,
      { boWeaponSimple: 1, nWeaponZ: 100, boClothesSimple: 1, nClothesZ: 100 },
      { weaponsimple: true, humsimple: true },
      ['body graphics/human/100', 'hair hair2', 'weapon graphics/weapon/100'],
    ],
    [
      'wings are drawn',
      { wDressEffType: 242, nDressEffectIndex: 65535 },
      {},
      {},
      ['body hum', 'hair hair2', 'wing humeffect2'],
    ],
    [
      'wings are not drawn if the server hides them',
      { wDressEffType: 242, nDressEffectIndex: 65535 },
      { boHideHumEffect: 1 },
      {},
      ['body hum', 'hair hair2'],
    ],
  ])('%s', (_case, fields, server, settings, expected) => {
    Config.g_pak_list = ['glow'];
    Config.g_ClientConfig = server;
    Config.GlobalCfglist = settings;
    expect(files(buildPlayerFrames(look(fields), 1, 0, false))).toEqual(expected);
  });

  test('a player on guard keeps his pose for five more frames', () => {
    expect(buildPlayerFrames(look({}), 6, 0, false).body?.frames).toEqual(['000128', '', '', '', '', '']);
  });
});

test.each([
  ['a paralysed and poisoned player is grey', 0x44000000, { tint: 0xffffff, grey: true }, 0, true, null],
  ['red poison colours the player red', 0x40000000, { tint: 0xff0000, grey: false }, 1, false, null],
  ['green poison colours the player green', 0x80000000 | 0, { tint: 0x008000, grey: false }, 2, false, null],
  ['a magic shield is shown', 0x100000, { tint: 0xffffff, grey: false }, 0, false, 31],
  ['a paralysed player shows no magic shield', 0x4100000, { tint: 0xffffff, grey: true }, 0, true, null],
])('status: %s', (_case, status, shade, poison, paralysed, shield) => {
  const showMagicShield = vi.spyOn(ownPlay, 'showMagicShield');
  const role = createActor(PLAYER, { id: OWN_ID });
  setBodyColor(role, status);
  expect(role.parts.shade).toEqual(shade);
  expect([role.havePoison, role.paralysis_state]).toEqual([poison, paralysed]);
  expect(showMagicShield).toHaveBeenLastCalledWith(OWN_ID, shield);
  setBodyColor(role, 0);
  expect([role.parts.shade.grey, role.havePoison, role.paralysis_state]).toEqual([false, 0, false]);
});

test('a status message does not unlock the player while the map loads', () => {
  setBodyColor(createActor(PLAYER, { id: OWN_ID }), 0);
  expect(Config.Actionlock).toBe(true);
});

test('the server decides which actions a paralysed player may take', () => {
  Config.g_ClientConfig = { boParalyCanWalk: 1, boParalyCanHit: 0 };
  expect((['walk', 'attack', 'magic'] as never[]).map(checkParalysisServer)).toEqual([true, false, false]);
});
