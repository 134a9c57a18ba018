import { expect, test } from 'vitest';
import { TDeleteHumanInfo, TUserEntry, TUserEntryAdd } from '../../../src/defs/records/account';
import { THumFeature } from '../../../src/defs/records/actor';
import { TClientConfig } from '../../../src/defs/records/client-config';
import { TDiyNpcData } from '../../../src/defs/records/diy-npc';
import { TClientDiySkillFileData } from '../../../src/defs/records/diy-skill';
import { TGuildEventInfo } from '../../../src/defs/records/guild';
import { TClientItem } from '../../../src/defs/records/item';
import { TRedPacketInfo } from '../../../src/defs/records/red-packet';
import { TClientSmartMonster } from '../../../src/defs/records/smart-monster';
import { TBaiTanData } from '../../../src/defs/records/trade';

/** A server's record with values at these offsets, written without the client's layout, which is under test. */
function recordBytes(size: number, valuesAtOffsets: [offset: number, value: number, bytes: 1 | 2 | 4][]): Uint8Array {
  const wire = Buffer.alloc(size);
  for (const [offset, value, bytes] of valuesAtOffsets) wire.writeUIntLE(value, offset, bytes);
  return Uint8Array.from(wire);
}

test('the record of a deleted character is written and read back', () => {
  const wire = TDeleteHumanInfo.write({ sChrName: '战神', nLevel: 40, btSex: 1 });
  expect(Buffer.from(wire).toString('hex')).toBe(`04d5bdc9f1${'00'.repeat(27)}280000000001`);
  expect(TDeleteHumanInfo.read(wire)).toEqual({ sChrName: '战神', nLevel: 40, btJob: 0, btSex: 1 });
});

test('the fields of an item are read from their fixed offsets', () => {
  const wire = recordBytes(1160, [
    [2, 0x6102, 2],
    [4, 0x62, 1],
    [64, 5, 1],
    [73, 1234, 2],
    [127, 7, 4],
    [131, 60, 4],
    [217, 65535, 2],
    [258, 99_000, 4],
    [262, 3000, 2],
  ]);
  const item = TClientItem.read(wire);
  expect(item).toMatchObject({ MakeIndex: 99_000, Dura: 3000 });
  expect(item.s).toMatchObject({ Name: 'ab', StdMode: 5, Looks: 1234, Need: 7, NeedLevel: 60, EffectFileIndex: 65535 });
  expect(TClientItem.write(item)).toEqual(wire);
});

test('the fields of a look and of the configuration are read from their fixed offsets', () => {
  const look = THumFeature.read(
    recordBytes(84, [
      [13, 1, 1],
      [32, 1, 1],
      [70, 255, 1],
      [74, 65530, 2],
    ]),
  );
  expect(look).toMatchObject({ boShopStall: 1, boLeader: 1, btHat: 255, nShieldEffectIndex: -1 });
  const config = TClientConfig.read(
    recordBytes(2175, [
      [5, 1, 1],
      [75, 1, 1],
      [88, 12, 2],
      [2126, 100, 4],
      [2170, 900, 4],
      [2174, 63, 1],
    ]),
  );
  expect(config).toMatchObject({ boParalyCanSpell: 1, boMonSimple: 1, nMonAppr: 12, nRedPackGoldMin: 100 });
  expect(config).toMatchObject({ nRedPackGameGloryMax: 900, btRedPackGameUsesOptions: 63 });
});

test('the record of a custom monster has its last field at the end of its 502 bytes', () => {
  expect(TClientSmartMonster.read(recordBytes(502, [[500, 77, 2]])).HPsImageY).toBe(77);
});

test('the prices of a stall are read from the bytes after its items', () => {
  const stall = TBaiTanData.read(
    recordBytes(23304, [
      [23204 + 19, 6, 1],
      [23224 + 19 * 4, 70_000, 4],
      [4 + 19 * 1160 + 258, 5, 4],
    ]),
  );
  expect([stall.PriceGold[19], stall.Price[19], stall.Item[19]?.MakeIndex]).toEqual([6, 70_000, 5]);
});

/** Lists from a server. Any bytes give complete records; too few bytes are an error before anything is read. */
test.each<[string, number, (bytes: Uint8Array, count: number) => unknown]>([
  ['actor looks', THumFeature.size, (bytes, count) => THumFeature.readMany(bytes, count)],
  ['items', TClientItem.size, (bytes, count) => TClientItem.readMany(bytes, count)],
  ['custom monsters', TClientSmartMonster.size, (bytes, count) => TClientSmartMonster.readMany(bytes, count)],
  ['custom NPCs', TDiyNpcData.size, (bytes, count) => TDiyNpcData.readMany(bytes, count)],
  ['custom skills', TClientDiySkillFileData.size, (bytes, count) => TClientDiySkillFileData.readMany(bytes, count)],
  ['red packets', TRedPacketInfo.size, (bytes, count) => TRedPacketInfo.readMany(bytes, count)],
  ['guild events', TGuildEventInfo.size, (bytes, count) => TGuildEventInfo.readMany(bytes, count)],
])('a list of %s is read from any bytes, but refused if there are too few', (_case, stride, read) => {
  let seed = 7;
  const random = () => {
    seed = (seed * 48271) % 2147483647;
    return seed & 255;
  };
  for (let round = 0; round < 20; round++) {
    const bytes = Uint8Array.from({ length: 3 * stride }, random);
    expect(read(bytes, 3)).toHaveLength(3);
    for (const count of [4, 65535, -1]) expect(() => read(bytes, count)).toThrow(RangeError);
  }
});

test('a new account is written into two records of the right size', () => {
  const entry = new TUserEntry('Hero', 'a@b.c', 'PassWord', '问', '答').toArray(20);
  expect(entry.length).toBe(168);
  expect(TUserEntry.read(entry, 20)).toMatchObject({
    account: 'hero',
    password: 'PassWord',
    idCard: '1',
    answer: '答',
  });
  expect(new TUserEntryAdd('Hero', 'PassWord').toArray(20).length).toBe(125);
  expect(new TUserEntryAdd('Hero', 'PassWord').toArray(10).length).toBe(145);
});
