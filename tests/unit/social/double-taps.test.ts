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
import { advanceTime, enterSandbox, server } from '../play/travel';
import {
  acceptAlert,
  findNode,
  openTab,
  pressButton,
  SOCIAL_PATH,
  tapRow,
  useSocialWorld,
  WINDOWS_PATH,
} from './social-world';

useSocialWorld();
beforeAll(() => installFeatures([character, guild]));

const openWindow = (name: WindowName) => {
  Config.MainScene?.open(name);
  advanceTime(1);
};

/** Buttons that a player may tap twice, each with the request that the second tap must not send. */
const tapTargets: Record<string, readonly [unwantedRequest: number, showNodes: () => readonly Node[]]> = {
  'the button that collects the items of a mail': [
    CM.DELETEMAIL,
    () => {
      server.order({ mail: { title: '药', items: { 小红药: 1 } } });
      openWindow('Mail');
      tapRow(`${WINDOWS_PATH}/Mail/view/mails`);
      return [findNode(`${WINDOWS_PATH}/Mail/view/detail/btn_extract`)];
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
      const list = findNode(`${SOCIAL_PATH}/Friend/list`).ensureComponent(VirtualList);
      list.numItems = 8;
      return Array.from({ length: 8 }, (_, row) => list.rowNode(row) as Node);
    },
  ],
  'the button that removes a guild member': [
    CM.GUILDOPERATE,
    () => {
      server.order({ give: { gold: 20_000, items: { [FOUNDING_ITEM]: 1 } } });
      send(sendGuildNewCreate(false, 1, '青云阁', '公告'));
      advanceTime(1);
      acceptAlert();
      openWindow('GuildWin');
      pressButton(`${WINDOWS_PATH}/GuildWin/tabBarButton/1`);
      tapRow(`${WINDOWS_PATH}/GuildWin/memberView/list`);
      return [findNode(`${WINDOWS_PATH}/GuildWin/memberView/memberInfoNode/memberkickBtn`)];
    },
  ],
  'a warehouse cell that is for sale': [
    CM.STORAGEVIEW,
    () => {
      send(sendQFCMD('@远程仓库'));
      advanceTime(1);
      openWindow('BagWin');
      for (let page = 1; page < 3; page++) pressButton(`${WINDOWS_PATH}/warehouseBg/nextNode`);
      return [findNode(`${WINDOWS_PATH}/warehouseBg/itemContainer/28`)];
    },
  ],
  'the button that opens the skill setup': [
    CM.MAGICKEYCHANGE,
    () => {
      openWindow('HumWin');
      pressButton(`${WINDOWS_PATH}/HumWin/tabBarButton/6`);
      return [findNode(`${WINDOWS_PATH}/HumWin/skillView/SetSkillButton`)];
    },
  ],
  'an empty slot of the skill pad': [
    CM.MAGICKEYCHANGE,
    () => {
      Config.g_SetupMagicList[5] = null;
      EventMgr.raiseEvent('UPDATE_ICON');
      advanceTime(1);
      return [findNode('Canvas/UIMain/drawer/markMainSKill/MainSkill/corner/PanType1/Btn6')];
    },
  ],
};

test.each(Object.entries(tapTargets))(
  'two slow taps on %s press nothing that the first one opened',
  (name, [unwantedRequest, showNodes]) => {
    enterSandbox(name);
    const nodes = showNodes();
    for (const node of nodes) expect(node.activeInHierarchy).toBe(true);
    const before = server.requestIds.length;
    for (const node of nodes) {
      const { x, y } = node.toWorld();
      for (const _tap of [1, 2]) {
        input.down(1, x, y);
        advanceTime(0.06);
        input.up(1, x, y);
        advanceTime(0.44);
      }
    }
    expect(server.requestIds.slice(before)).not.toContain(unwantedRequest);
  },
);
