import { beforeAll, expect, test } from 'vitest';
import * as character from '../../../src/character/index';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { WindowName } from '../../../src/defs/windows';
import { input } from '../../../src/engine/controls/input';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { EventMgr } from '../../../src/engine/event-bus';
import type { Node } from '../../../src/engine/tree/node';
import { FOUNDING_ITEM } from '../../../src/guild/founding.data';
import * as guild from '../../../src/guild/index';
import { sendGuildNewCreate } from '../../../src/guild/net/requests';
import { installFeatures } from '../../../src/install';
import { sendQFCMD } from '../../../src/net/requests';
import { send } from '../../../src/net/send';
import { RelationManager } from '../../../src/social/friends/relation-manager';
import { enter, pass, server } from '../play/travel';
import { accept, BOX, nodeAt, openTab, press, SOCIAL, tapRow, useCompany } from './company';

useCompany();
beforeAll(() => installFeatures([character, guild]));

const open = (name: WindowName) => {
  Config.MainScene?.open(name);
  pass(1);
};

/** Buttons that a player may tap twice, each with the request that the second tap must not send. */
const places: Record<string, readonly [unmeant: number, go: () => readonly Node[]]> = {
  'the button that collects the items of a mail': [
    CM.DELETEMAIL,
    () => {
      server.order({ mail: { title: '药', items: { 小红药: 1 } } });
      open('Mail');
      tapRow(`${BOX}/Mail/view/mails`);
      return [nodeAt(`${BOX}/Mail/view/detail/btn_extract`)];
    },
  ],
  'any friend in the list': [
    CM.FRIENDS,
    () => {
      openTab(1);
      const [name, level, job, online] = ['友', '40', '战士', true];
      RelationManager.f_friendList = Array.from({ length: 8 }, (_, n) => ({
        name: `${name}${n}`,
        level,
        job,
        online,
        guild: '',
        offlineDate: '',
      }));
      const list = nodeAt(`${SOCIAL}/Friend/list`).need(VirtualList);
      list.numItems = 8;
      return Array.from({ length: 8 }, (_, row) => list.rowOf(row) as Node);
    },
  ],
  'the button that removes a guild member': [
    CM.GUILDOPERATE,
    () => {
      server.order({ give: { gold: 20_000, items: { [FOUNDING_ITEM]: 1 } } });
      send(sendGuildNewCreate(false, 1, '青云阁', '公告'));
      pass(1);
      accept();
      open('GuildWin');
      press(`${BOX}/GuildWin/tabBarButton/1`);
      tapRow(`${BOX}/GuildWin/memberView/list`);
      return [nodeAt(`${BOX}/GuildWin/memberView/memberInfoNode/memberkickBtn`)];
    },
  ],
  'a warehouse cell that is for sale': [
    CM.STORAGEVIEW,
    () => {
      send(sendQFCMD('@远程仓库'));
      pass(1);
      open('BagWin');
      for (let page = 1; page < 3; page++) press(`${BOX}/warehouseBg/nextNode`);
      return [nodeAt(`${BOX}/warehouseBg/itemContainer/28`)];
    },
  ],
  'the button that opens the skill setup': [
    CM.MAGICKEYCHANGE,
    () => {
      open('HumWin');
      press(`${BOX}/HumWin/tabBarButton/6`);
      return [nodeAt(`${BOX}/HumWin/skillView/SetSkillButton`)];
    },
  ],
  'an empty slot of the skill pad': [
    CM.MAGICKEYCHANGE,
    () => {
      Config.g_SetupMagicList[5] = null;
      EventMgr.raiseEvent('UPDATE_ICON');
      pass(1);
      return [nodeAt('Canvas/UIMain/drawer/markMainSKill/MainSkill/corner/PanType1/Btn6')];
    },
  ],
};

test.each(Object.entries(places))(
  'two slow taps on %s press nothing that the first one opened',
  (name, [unmeant, go]) => {
    enter(name);
    const nodes = go();
    for (const node of nodes) expect(node.activeInHierarchy).toBe(true);
    const before = server.asked.length;
    for (const node of nodes) {
      const { x, y } = node.toWorld();
      for (const _tap of [1, 2]) {
        input.down(1, x, y);
        pass(0.06);
        input.up(1, x, y);
        pass(0.44);
      }
    }
    expect(server.asked.slice(before)).not.toContain(unmeant);
  },
);
