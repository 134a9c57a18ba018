import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { TClientDiySkillFileData } from '../../../src/defs/records/diy-skill';
import { TClientMagic } from '../../../src/defs/records/magic';
import { EventMgr } from '../../../src/engine/event-bus';
import type { Packet } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { _LOWORD, _MAKELONG } from '../../../src/net/words';
import { Objectcontrol, Skillmodule } from '../../../src/play/index';
import { israngeskill } from '../../../src/play/skills/skill-rules';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { skillTable } from '../../../src/res/rules/skill-table';
import { files } from '../res/fake-files';
import { runFrames, showActor } from '../world/living';
import { createPlayer, useMapPlayer } from './walker';

useMapPlayer();

const createRow = (type: number, id: number, name = '', mode = 0) => ({ type, id, name, mode });
const createMagic = (btEffect: number, wMagicId: number, def: Parameters<typeof TClientMagic.write>[0] = {}) =>
  TClientMagic.read(TClientMagic.write({ Def: { btEffect, wMagicId, ...def.Def }, Level: def.Level ?? 0 }));

const sendPacketSpy = vi.spyOn(sendmessage, 'sendPacket');
/** Requests since the last call. */
const takeRequests = () => sendPacketSpy.mock.calls.splice(0).map(([packet]) => packet);

const createCustomSkills = (...records: Parameters<typeof TClientDiySkillFileData.write>[0][]) =>
  Uint8Array.of(records.length, 0, 0, 0, ...TClientDiySkillFileData.writeMany(records));

beforeEach(() => {
  Skillmodule.onanalyzeJson([
    createRow(5, 7, '攻杀剑术'),
    createRow(5, 0),
    createRow(4, 6, '施毒术'),
    createRow(2, 2, '治愈术'),
    createRow(17, 19, '群隐'),
    createRow(19, 21, '瞬移', 6),
    createRow(29, 31, '护盾'),
  ]);
  Skillmodule.parseDiySkillFile(new Uint8Array());
});

describe('skill data', () => {
  test('a skill is found by its effect and magic id, and 0 is a valid id', () => {
    const ids = [Skillmodule.getskilldata(5), Skillmodule.getskilldata(5, 0), Skillmodule.getskilldata(5, 8)];
    expect(ids.map((found) => found?.id)).toEqual([7, 0, undefined]);
    Skillmodule.onanalyzeJson('<html>');
    expect(Skillmodule.getskilldata(5)).toBeUndefined();
  });

  test('the effect shown for a skill depends on its level, as the skill class file says', () => {
    skillTable.readSkillClass(';x/4/x/0-99\r\n\r\nno line\r\nx/4/1-3/4-7/8-11/12-15\r\nx/4/x/0-99\r\nx/9/x/none/5-6');
    const looks = [0, 3, 4, 7, 8, 12, 15, 16].map((level) => Skillmodule.getskillid(4, level));
    expect(looks).toEqual([4, 4, 2004, 2004, 3004, 4004, 4004, 4]);
    expect([Skillmodule.getskillid(9, 5), Skillmodule.getskillid(10, 5)]).toEqual([3009, 10]);
  });

  test('the skill class file is loaded even if the first map appears at once', () => {
    files.contents.set('json/skillClass.txt', 'x/12/1-3/4-7');
    Skillmodule.init();
    resourcesMgr.cleanLoadList();
    runFrames();
    expect(Skillmodule.getskillid(12, 5)).toBe(2012);
    Skillmodule.resetData();
  });

  test('custom skills are read from their file, with one entry for every four levels', () => {
    const Bases = [1, 2, 3, 4, 5].map((place) => ({ btIconFileIndex: place, sSoundFileNameUses: '风' }));
    const file = createCustomSkills({ wMagicId: 1001, btType: 1, boFiyFried: 1, Bases }, { wMagicId: 1002 });
    Skillmodule.parseDiySkillFile(file);
    const icons = [0, 3, 4, 15, 16].map((level) => Skillmodule.findCustomSkill(1001, level)?.iconFileIndex);
    expect(icons).toEqual([0, 0, 1, 3, undefined]);
    const told = { type: 1, boFiyFried: true, sSoundFileNameUses: '风', isCustomSkill: true };
    expect(Skillmodule.findCustomSkill(1001, 0)).toMatchObject(told);
    // The skill file isn't read again when the player enters the world again, so its skills must stay.
    Skillmodule.resetData();
    expect(Skillmodule.findCustomSkill(1002, 0)).not.toBeNull();
    file[0] = 200;
    Skillmodule.parseDiySkillFile(file);
    expect(Skillmodule.findCustomSkill(1002, 0)).not.toBeNull();
    Skillmodule.parseDiySkillFile(file.subarray(0, -1));
    expect(Skillmodule.findCustomSkill(1001, 0)).toBeNull();
  });

  test('the cooldown of a skill is read from the learned skill, in seconds or milliseconds', () => {
    Config.g_UserMagicList = [
      createMagic(1, 1, { Def: { w02: 3, dwDelayTime: 800 } }),
      createMagic(9, 11, { Def: { dwDelayTime: 800 } }),
      createMagic(13, 12, { Def: { w02: 3, dwDelayTime: 700 } }),
    ];
    const rests = [[1, 1] as const, [9, 11] as const, [13, 12] as const, [1, 2] as const];
    expect(rests.map(([effect, magic]) => Skillmodule.checklegal(effect, magic))).toEqual([3000, 800, 700, 0]);
  });

  test('some skills are aimed by hand only when the player wants it', () => {
    expect([20, 13, 47].map(israngeskill)).toEqual([true, false, false]);
    Config.GlobalCfglist.manualHurricaneSkill = 1;
    expect(israngeskill(47)).toBe(true);
  });
});

describe('requests for skills', () => {
  const cell = { x: 300, y: 22 };
  const bodyOf = ({ body }: Packet) => body.length > 0;

  test('one request contains the cell, target, attribute and poison of a spell', () => {
    createPlayer();
    Config.lockingID = 0x12345;
    Config.GlobalCfglist.d_autoskill_1 = '红毒';
    Config.g_SetupMagicList[3] = createMagic(4, 6, { Def: { MagicAttr: 2, sMagicName: '施毒术' } });
    takeRequests();
    Skillmodule.sendMsg(4, cell, 0, 6);
    Skillmodule.sendMsg(5, cell, 0, 7);
    const [poison, blow] = takeRequests();
    expect(poison).toMatchObject({
      ident: CM.SPELL,
      record: _MAKELONG(300, 22),
      param: 0x2345,
      series: 1,
      tag: (2 << 13) | 6,
    });
    expect([poison, blow].map((one) => one && bodyOf(one))).toEqual([true, false]);
    expect([Config.g_magicId, Config.g_magicType]).toEqual([5, 7]);
  });

  test('the healing spell is cast on the cell of the player if he has chosen to heal himself', () => {
    createPlayer(20, 21);
    Object.assign(Config, { lockingID: 9, g_magicId: -1 });
    Config.GlobalCfglist.d_autoskill_4 = true;
    takeRequests();
    Skillmodule.sendMsg(2, cell, 0, 2);
    expect(takeRequests()).toMatchObject([{ record: _MAKELONG(20, 21), param: 0 }]);
    expect(Config.g_magicId).toBe(-1);
  });

  test('a group spell sends one request for each actor on its cell', () => {
    createPlayer();
    showActor({ id: 7, x: 12, y: 10 });
    showActor({ id: 8, x: 12, y: 10 }).is_die = true;
    showActor({ id: 9, x: 13, y: 10 });
    takeRequests();
    Skillmodule.sendMsg(17, { x: 12, y: 10 }, 0, 19);
    expect(takeRequests().map(({ param }) => param)).toEqual([7, 8]);
  });

  test('after a spell that moves the player, his next step waits for the answer', () => {
    createPlayer();
    Config.g_magicId = -1;
    Skillmodule.sendMsg(29, cell, 0, 31);
    // The assistant repeats no shield.
    expect([Objectcontrol.move_call_result, Config.g_magicId]).toEqual([true, -1]);
    Skillmodule.sendMsg(19, cell, 0, 21);
    expect(Objectcontrol.move_call_result).toBe(false);
  });

  test('casting a spell starts the cooldown in the first slot that holds it', () => {
    createPlayer();
    const rests = vi.fn();
    EventMgr.addEventListener('SKILL_CD_ANI', rests, rests);
    const shield = createMagic(29, 31, { Def: { sMagicName: '护盾' } });
    Config.g_SetupMagicList.splice(2, 3, shield, null, shield);
    Skillmodule.sendMsg(29, cell, 0, 31);
    expect(rests.mock.calls).toEqual([[2, 'SKILL_CD_ANI']]);
    Skillmodule.sendMsg(29, cell, 0, 31, 0, true);
    expect([rests.mock.calls.length, Config.doubleFirePosIndex]).toEqual([1, 2]);
  });

  test('no request is sent for an unknown skill', () => {
    createPlayer();
    takeRequests();
    Skillmodule.sendMsg(77, cell, 0, 78);
    Skillmodule.sendMsg(1, cell, 0, 1001);
    Skillmodule.openMsg(8, cell, 3);
    expect(takeRequests()).toEqual([]);
  });

  test.each([
    [0, 'HIT'],
    [5, 'POWERHIT'],
    [13, 'LONGHIT'],
    [23, 'WIDEHIT'],
    [24, 'FIREHIT'],
    [38, 'TWNHIT'],
    [43, 'HIT66'],
    [53, 'SWORDHIT'],
  ] as const)('a blow with effect %i is sent as %s, with its direction', (effect, name) => {
    Config.lockingID = 7;
    takeRequests();
    Skillmodule.openMsg(effect, cell, 5);
    const [blow] = takeRequests();
    expect([blow?.ident, blow?.tag, blow?.param, _LOWORD(blow?.record ?? 0)]).toEqual([CM[name], 5, 7, 300]);
  });
});
