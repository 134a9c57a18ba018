import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { formatServerDate, msToServerDate } from '../../../src/defs/wire/server-date';
import { ManualClock, useClock } from '../../../src/engine/time/clock';
import { sessionHandlers } from '../../../src/net/handlers';
import { Message, packet } from '../../../src/net/message';
import { formatData, parseNameFormat } from '../../../src/res/animation/icons';
import { calculateHeroQuality, GetJob, getJobName, getNeiGuanHairResNum } from '../../../src/res/rules/names';
import {
  arrayHasElement,
  aucitonMoneyParse,
  makeBigNum,
  topLeftPointToCenterPoint,
  valueLimit,
} from '../../../src/res/rules/numbers';
import * as texts from '../../../src/res/rules/texts';
import * as times from '../../../src/res/rules/times';

const clock = new ManualClock();
beforeEach(() => useClock(clock));
afterEach(() => useClock());

const createSkill = (wMagicId: number, btEffect: number) => ({ Def: { wMagicId, btEffect } });

/** Cases of one function: arguments, result. */
const createCases = <A extends unknown[], R>(run: (...args: A) => R, ...cases: [A, NoInfer<R>][]) =>
  cases.map(([args, result]) => ({ name: run.name, args, get: () => run(...args), result }));

test.each([
  ...createCases(
    texts.frameNames,
    [
      [9, 2],
      ['000009', '000010'],
    ],
    [[0, 1_000_000], []],
    [[0, -1], []],
  ),
  ...createCases(texts.getprefixname, [[7, 6], '000007'], [[1234567, 6], '234567'], [[12, 0], '12']),
  ...createCases(texts.replacePlaceholder, [['a|b|c', '$&'], 'a$&b|c']),
  ...createCases(
    texts.extractRemarkInfoNPC,
    [['a|b:c'], 'b'],
    [['a|b|c'], 'b'],
    [['a|'], ''],
    [['abc'], ''],
    [[5], ''],
  ),
  ...createCases(texts.clearRemarkInfoNPC, [['a|b'], 'a'], [['abc'], 'abc'], [[5], '']),
  ...createCases(texts.lastLine, [['[行会]\n张三'], '张三'], [[''], '']),
  ...createCases(
    texts.getName,
    [[2, 'x', ['药店', 'b']], '药店'],
    [[1, '张三\n', []], undefined],
    [[3, 'a\nb', []], 'b'],
  ),
  ...createCases(texts.userInFriendHMD, [[['张三:1'], '张三'], true], [[['张三丰:1'], '张三'], false]),
  ...createCases(valueLimit, [[5, 3], 3], [[-2], 0], [[-2, null, null], -2], [[5, 3, 4], 3], [[1, 3, 4], 4]),
  ...createCases(arrayHasElement, [[[[1, 2]], [1, 2]], true], [[[[1, '2']], [1, 2]], false], [[[[]], []], false]),
  ...createCases(topLeftPointToCenterPoint, [[{ x: 0, y: 0 }, 200, 100], { x: -100, y: 50 }]),
  ...createCases(makeBigNum, [[99999], '99999'], [['100000'], '10万'], [[99999999], '9999万'], [[123456789], '1亿']),
  ...createCases(
    aucitonMoneyParse,
    [[9999], '9999'],
    [[15000], '1万'],
    [[19999], '2万'],
    [[99999999], '9999万'],
    [[100000000], '1.0亿'],
    [[150000000], '1.5亿'],
  ),
  ...createCases(
    parseNameFormat,
    [[5], 'data/items/00005.png'],
    [[10000], 'data/items1/00000.png'],
    [[123456], 'data/items12/03456.png'],
  ),
  ...createCases(
    formatData,
    [[createSkill(38, 7)], 'SkillIcon/00008.png'],
    [[createSkill(39, 7)], 'SkillIcon/00000.png'],
    [[createSkill(46, 7)], 'SkillIcon/00084.png'],
    [[createSkill(1, 5)], 'SkillIcon/00010.png'],
  ),
  ...createCases(GetJob, [['1'], '法师'], [[7], '道士']),
  ...createCases(getJobName, [[7], undefined]),
  ...createCases(calculateHeroQuality, [[1], 'EED'], [[6], 'C'], [[0], 'C']),
  ...createCases(getNeiGuanHairResNum, [[2, 1], 445], [[0, 0], 440], [[4, 0], undefined]),
  ...createCases(times.infoTimeStr, [['2024-01-02 03:04:05'], '2024-01-02'], [[''], undefined]),
  ...createCases(times.convertSecondToMinutes, [[90], 2], [[89], 1], [[100, 1], 1.7], [[120, 2], 2]),
])('$name returns $result for $args', ({ get, result }) => {
  expect(get()).toEqual(result);
});

test.each(['Asia/Shanghai', 'America/New_York'])(
  'the days since a player was last online are counted correctly in time zone %s',
  (zone) => {
    vi.stubEnv('TZ', zone);
    const seen = (hours: number) =>
      times.getOffLineTime(formatServerDate(msToServerDate(clock.now() - hours * 3_600_000)));
    expect([seen(47), seen(25), seen(23), seen(-5), times.getOffLineTime('never')]).toEqual([1, 1, 0, 0, 0]);
    vi.unstubAllEnvs();
  },
);

test('the remaining time of an auction follows the clock of the server', () => {
  const now = clock.now();
  Config.g_customItemAttr = { AuctionShelvesTimeLimited: 86400 };
  expect(times.auctionLastTime(now - 1000)).toBe('23:59:59');
  expect(times.auctionLastTime(now - 86_400_000)).toBe('00:00:00');
  const { body } = packet(0, { text: '5000000' });
  sessionHandlers[SM.SERVERUNIXTIME]?.(new Message(SM.SERVERUNIXTIME, 0, 0, 0, 0, body));
  clock.advance(60_000);
  expect(times.auctionLastTime(5_000_000)).toBe('23:59:00');
});
