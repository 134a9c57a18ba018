import { expect, test } from 'vitest';
import { TDiyNpcData } from '../../../src/defs/records/diy-npc';
import { TClientSmartMonster } from '../../../src/defs/records/smart-monster';
import type { FrameTable, Look } from '../../../src/world/looks/frames';
import { rulebymon } from '../../../src/world/looks/monster-looks';
import { getMonsterOffSet, getMonsterPack } from '../../../src/world/looks/monster-packs';
import { getNpcOffSet, loadNpcSurface } from '../../../src/world/looks/npc-packs';
import * as looks from '../../../src/world/looks/player-looks';
import { ruleByDiyMon, ruleByDiyNpc } from '../../../src/world/looks/server-looks';

/** Each action of a model has its own frame time, which tells it apart. */
const model = {
  ActStand: { start: 0, frame: 4, skip: 6, ftime: 1 },
  ActWalk: { start: 80, frame: 6, skip: 4, ftime: 2 },
  ActAttack: { start: 160, frame: 6, skip: 4, ftime: 3 },
  ActStruck: { start: 240, frame: 2, skip: 0, ftime: 5 },
  ActDie: { start: 260, frame: 10, skip: 0, ftime: 6 },
  ActDeath: { start: 340, frame: 1, skip: 0, ftime: 7 },
};
const names = ['MA10', 'MA14', 'MA19', 'MA26', 'MA27', 'MA35', 'MA36', 'MA37', 'MA40', 'MA44', 'MA210'];
const table: FrameTable = {
  HA: { ActStand: { start: 5, frame: 8, skip: 2, ftime: 200 } },
  ...Object.fromEntries(names.map((name) => [name, model])),
};
const paks = ['first', 'second', 'third'];

test('the frames of a player are numbered by direction and have names of six digits', () => {
  expect(looks.playerLayerFrames(table, { file: 'hum', base: 600 }, 1, 3)).toEqual({
    file: 'hum',
    ftime: 200,
    frames: ['000635', '000636', '000637', '000638', '000639', '000640', '000641', '000642'],
  });
  expect(looks.playerLayerFrames(table, { file: 'hum', base: 1_000_000 }, 1, 0)?.frames[0]).toBe('000005');
  expect(looks.playerLayerFrames(table, { file: 'hum', base: 0 }, 2, 0)).toBeUndefined();
});

const none = ['', Number.NaN] as const;
test.each<[string, Look | undefined, string, number]>([
  ['dress 2100', looks.rulebydress(2100), 'hum5', 0],
  ['dress 2099', looks.rulebydress(2099), 'hum4', 93 * 600],
  ['dress 2000', looks.rulebydress(2000), 'hum3', 22800],
  ['dress 198', looks.rulebydress(198), 'hum3', 22800],
  ['dress 200', looks.rulebydress(200), 'graphics/human/100', 0],
  ['dress 201', looks.rulebydress(201), 'graphics/human/100', 600],
  ['dress 129', looks.rulebydress(129), 'hum', 129 * 600],
  ['weapon 1023', looks.rulebyWeapon(1023, 1), 'graphics/weapon/511', 600],
  ['weapon 1024', looks.rulebyWeapon(1024, 1), 'weapon2', 0],
  ['weapon 1100', looks.rulebyWeapon(1100, 0), 'graphics/weapon/550', 0],
  ['weapon 1254', looks.rulebyWeapon(1254, 0), 'weapon3', 0],
  ['weapon 2000', looks.rulebyWeapon(2000, 0), 'weapon3', 24 * 600],
  ['weapon 2030', looks.rulebyWeapon(2030, 0), 'weapon4', 6 * 600],
  ['weapon 2205', looks.rulebyWeapon(2205, 0), 'weapon7', 5 * 600],
  ['hair 4 on foot', looks.rulebyhair(4, 1, 0), 'hair2', 3600],
  ['hair 4 on a horse', looks.rulebyhair(4, 1, 1), 'l-hairhorse', 5400],
  ['hair 254', looks.rulebyhair(254, 1, 0), 'hair2', 3600 + 1200 * 248],
  ['hat 8', looks.rulebyhat(8, 1), 'hair3', 600],
  ['the own actor on horse 0', looks.rulebydressforhores(9, 0, { Reserved: 20, btGender: 1 }), 'l-humhorse', 11400],
  ['the own actor on horse 2', looks.rulebydressforhores(9, 0, { Reserved: 12, btGender: 1 }), 'l-humhorse', 1800],
  ['another player on a horse', looks.rulebydressforhores(9, 0), 'l-humhorse', 1200],
  ['another player without a dress on a horse', looks.rulebydressforhores(1, 0), 'l-humhorse', 0],
  ['a player without a shield', looks.rulebyShield(0), ...none],
  ['wing 243', looks.rulebywing(243, 1), 'humeffect2', 4200],
  ['wing 3', looks.rulebywing(3, 1), 'humeffect', 1200],
  ['dress effect 65535', looks.DreesEffect(paks, 65535, 2), ...none],
  ['dress effect 65527', looks.DreesEffect(paks, 65527, 2), 'humeffect', 2400],
  ['dress effect 0', looks.DreesEffect(paks, 0, 2), 'first', 2],
  ['weapon effect 245', looks.rulebyweaponeeffect(paks, 245, 7, 1), 'humeffect2', 11400],
  ['weapon effect 1', looks.rulebyweaponeeffect(paks, 1, 7, 1), 'second', 607],
  ['a weapon effect without a pack', looks.rulebyweaponeeffect(paks, 3, 7, 1), '', 0],
  ['a weapon effect before any pack is known', looks.rulebyweaponeeffect([], 245, 7, 1), ...none],
])('the right pictures, if any, are found for %s', (_case, look, file, base) => {
  expect(look).toEqual(file || base === 0 ? { file, base } : undefined);
});

test.each([
  ['an ordinary monster', [10, 23, 2, 0], 'mon3', 2, '001160', 6],
  ['the special attack of monster 3712', [165, 3712, 10, 1], 'mon38', 3, '006380', 8],
  ['an NPC, which has three directions', [50, 25, 1, 5], 'npc', 1, '001550', 4],
  ['an NPC that always stands', [50, 45, 3, 5], 'npc', 1, '002760', 4],
  ['an NPC that turns', [50, 310, 1, 1], 'npc2', 1, '000710', 4],
  ['a closed castle gate', [99, 900, 1, 5], 'effect', 1, '000080', 1],
  ['a falling castle gate', [99, 900, 6, 5], 'effect', 6, '000104', 10],
  ['a damaged castle wall', [98, 902, 1, 5, 3], 'effect', 1, '000187', 1],
  ['a falling castle wall', [98, 902, 6, 5, 3], 'effect', 6, '000184', 5],
  ['a dragon that comes out of the ground', [83, 800, 7, 5], 'dragon', 3, '000160', 6],
  ['a monster with half as many directions', [78, 221, 6, 5], 'mon23', 6, '000710', 10],
  ['remains that are shown with another action', [162, 370, 7, 0], 'mon38', 2, '000260', 9],
] as const)(
  'the right frames are found for %s',
  (_case, [race, appearance, state, dir, series], file, ftime, first, count) => {
    const shown = rulebymon(table, race, appearance, state, dir, series);
    expect([shown?.file, shown?.ftime, shown?.frames[0], shown?.frames.length]).toEqual([file, ftime, first, count]);
  },
);

test('a monster whose model is not in the frame table has no frames', () => {
  expect(rulebymon(table, 11, 23, 1, 0)).toBeUndefined();
});

test.each([
  [1000, 'graphics/mon/1000', 0],
  [3713, 'mon38', 6680],
  [3750, 'mon38', 0],
  [952, 'mon-kulou', 720],
  [339, 'mon34', 20],
  [172, 'mon18', 920],
  [41, 'mon5', 600],
  [73, 'mon8', 1080],
])('the pictures of monster %d are in pack %s from number %d', (appearance, pack, base) => {
  expect([getMonsterPack(10, appearance), getMonsterOffSet(appearance)]).toEqual([pack, base]);
});

test.each([
  [23, 0, 1380],
  [27, 0, 1650],
  [28, 0, 1740],
  [32, 0, 1950],
  [50, 0, 3040],
  [54, 0, 3044],
  [72, 0, 3830],
  [200, 0, 0],
  [299, 0, 6930],
  [320, 2, 930],
  [950, 1, 52500],
  [3001, 10, 60],
  [4001, 10, 180060],
])('the pictures of NPC %d are in pack %d from number %d', (appearance, pack, base) => {
  expect([loadNpcSurface(appearance), getNpcOffSet(appearance)]).toEqual([pack, base]);
});

test('a custom NPC turns to a direction for which it has pictures', () => {
  const image = (FileID: number, ImageID: number) => ({ FileID, ImageID, Count: 2, Speed: 90 });
  const ImgFrames = [0, 1, 2].map((dir) => ({ StandBaseImg: image(1, 10 * dir), StandAddImg: image(2, 500) }));
  const look = TDiyNpcData.read(TDiyNpcData.write({ Index: 7, UseDirs: [1, 0, 1], ImgFrames }));
  expect(ruleByDiyNpc(paks, look, 1, 5)).toEqual({
    file: 'second',
    ftime: 90,
    frames: ['000020', '000021'],
    sub_file: 'third',
    sub_frames: ['000500', '000501'],
  });
  expect(ruleByDiyNpc(paks, look, 1, 0)?.frames).toEqual(['000000', '000001']);
  expect(ruleByDiyNpc(paks, { ...look, UseDirs: [] }, 1, 0)).toBeUndefined();
});

test('a custom monster has frames for its body and for its effect', () => {
  const action = (...ActionArr: number[]) => ({ ActionArr });
  const monster = TClientSmartMonster.read(
    TClientSmartMonster.write({
      ActionFileIdx: 1,
      BaseAction: [{}, { ActionInfo: action(10, 2, 3, 70), ActionEffInfo: action(100, 1, 0, 0), EffFileIdx: 2 }],
    }),
  );
  expect(ruleByDiyMon(paks, monster, 1, 2)).toEqual({
    file: 'first',
    ftime: 70,
    frames: ['000020', '000021'],
    sub_file: 'second',
    sub_frames: ['000102'],
  });
});
