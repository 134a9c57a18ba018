import { expect, test } from 'vitest';
import { OBJECT_Type } from '../../../src/defs/enums';
import { rgbCode } from '../../../src/defs/palette';
import {
  addJobAndLevel,
  filledShare,
  findGuildLine,
  formatNameLabel,
  healthText,
  parseActorName,
} from '../../../src/world/labels/actor-texts';

test('the health text contains numbers or a percentage, then job and level', () => {
  expect([healthText(333, 1000, true), healthText(333, 1000, false)]).toEqual(['34/100', '333/1000']);
  expect(healthText(99_999, 250_000, false)).toBe('99999/25万');
  expect([filledShare(1, 3), filledShare(5, 3), filledShare(0, 0)]).toEqual([0.33, 1, 0]);
  expect([addJobAndLevel('1200/1500', 1, 35), addJobAndLevel('', 0, 7), addJobAndLevel('5/5', undefined, 7)]).toEqual([
    '1200/1500/F35',
    'Z7',
    '5/5',
  ]);
});

test.each([
  ['Guard\\[Castle]/253', { lines: ['Guard', '[Castle]'], color: rgbCode.Get2RGB(253) }],
  ['鹿/0', { lines: ['鹿'] }],
  ['鹿/red#0{"OwnerID":77}#0x', { lines: ['鹿'], OwnerID: 77 }],
  ['鹿#0{broken', { lines: ['鹿'] }],
  ['#0\\神兽(张三)/250', { lines: ['神兽(张三)'], master: '张三', color: rgbCode.Get2RGB(250) }],
  ['MainDoor/5', { lines: [] }],
  ['\\/', { lines: [], isNameless: true }],
  ['', { lines: [], isNameless: true }],
  ['药店//', { lines: ['药店'] }],
])('the actor name %j is read as %j', (text, expected) => {
  expect(parseActorName(text)).toEqual({ isNameless: false, ...expected });
});

test.each([
  [OBJECT_Type.PLAYER, 'Guard [Castle]', '[Castle] Guard'],
  [OBJECT_Type.NPC, 'a', 'a'],
  [OBJECT_Type.NPC, 'a b', 'a b'],
  [OBJECT_Type.NPC, 'a b c', 'b c a'],
  [OBJECT_Type.NPC, 'a b c d', 'c d b'],
  [OBJECT_Type.MONSTER, 'a b c', 'c b a'],
])('an actor of type %d with the lines "%s" shows them as "%s"', (kind, lines, label) => {
  expect(formatNameLabel(kind, lines.split(' ')).split('\n')).toEqual(label.split(' '));
});

test('the name of a player can be shown without his guild', () => {
  expect(formatNameLabel(OBJECT_Type.PLAYER, ['Guard', '[Castle]'], { isNameOnly: true })).toBe('Guard');
  expect([findGuildLine(['Guard', '[Castle]']), findGuildLine(['Guard'])]).toEqual(['[Castle]', '']);
});
