import { expect, test } from 'vitest';
import { countOf } from '../../../sandbox/items/counts';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import { send } from '../../../src/net/send';
import { sendCreateGroup } from '../../../src/scene/net/requests';
import * as people from '../../../src/social/friends/people';
import { RelationManager } from '../../../src/social/friends/relation-manager';
import { sendOpenRedPack } from '../../../src/social/red-packet/requests';
import { advanceTime, enterSandbox, server } from '../play/travel';
import {
  acceptAlert,
  addVisitor,
  isShown,
  openTab,
  pressButton,
  SOCIAL_PATH,
  tapRow,
  useSocialWorld,
  visibleTexts,
  WINDOWS_PATH,
} from './social-world';

useSocialWorld();

/** Cuts the connection after a request. The request arrives, but its answer is lost. */
function cutAfter(request: () => void) {
  request();
  server.cut();
  advanceTime(6);
}
const ownParts = () => {
  if (!server.role.parts) throw new Error('the player is not there');
  return server.role.parts;
};
const namesOf = (list: readonly { readonly name: string }[]) => list.map(({ name }) => name);
const ADD_FRIEND = 1;

test('after a lost connection, the friends and the black list are those of the server', () => {
  enterSandbox('lost-friends');
  const others = ['焚云子', '清虚'].map((name) => addVisitor(name));
  openTab(1);
  const known = () => [namesOf(RelationManager.f_friendList), namesOf(RelationManager.f_blackList)];
  const kept = () => [namesOf(ownParts().social.friends), namesOf(ownParts().social.blocked)];
  for (const other of others) {
    other.ask(CM.FRIENDS, { record: ADD_FRIEND, text: '战神' });
    cutAfter(() => people.requestFriendship(other.player.role.name));
  }
  expect([known(), kept()]).toEqual(Array(2).fill([['焚云子', '清虚'], []]));
  cutAfter(() => people.blockPlayer('清虚'));
  expect([known(), kept()]).toEqual(Array(2).fill([['焚云子'], ['清虚']]));
  cutAfter(() => people.unblockPlayer('清虚'));
  people.unblockPlayer('清虚');
  advanceTime(0.5);
  expect([known(), kept()]).toEqual(Array(2).fill([['焚云子'], []]));
  // A friend who leaves while the connection is lost is shown as away.
  cutAfter(() => others[0]?.world.leave(others[0].player));
  expect(RelationManager.f_friendList.map(({ online }) => online)).toEqual([false]);
});

test('a friend request whose answer was lost with the connection is shown again, but only once', () => {
  enterSandbox('lost-yes');
  const other = addVisitor();
  other.ask(CM.FRIENDS, { record: ADD_FRIEND, text: '战神' });
  advanceTime(0.5);
  // The player has accepted, but the server hasn't received it.
  RelationManager.f_friendRequestList = [];
  for (let i = 0; i < 2; i++) cutAfter(() => {});
  expect(RelationManager.f_friendRequestList).toEqual(['焚云子']);
  EventMgr.raiseEvent('FRIEND_APPLY');
  advanceTime(0.5);
  acceptAlert();
  expect([namesOf(RelationManager.f_friendList), namesOf(ownParts().social.friends)]).toEqual([['焚云子'], ['焚云子']]);
});

test('after a lost connection, the client shows its new team and the player who applied to it', () => {
  enterSandbox('lost-team');
  const [, applicant] = [addVisitor(), addVisitor('清虚')];
  cutAfter(() => send(sendCreateGroup('焚云子')));
  expect(namesOf(RelationManager.teamGropList)).toEqual(['战神', '焚云子']);
  for (let i = 0; i < 2; i++) cutAfter(() => applicant.ask(CM.GROUPAPPLY, { text: '战神' }));
  expect(RelationManager.t_applyTeamList).toEqual(['清虚']);
});

test('after a lost connection, a mail was collected only once and is shown as collected', () => {
  enterSandbox('lost-mail');
  server.order({ mail: { title: '药', items: { 小红药: 3 } } });
  Config.MainScene?.open('Mail');
  advanceTime(0.5);
  const MAIL = `${WINDOWS_PATH}/Mail/view`;
  const count = () =>
    ownParts()
      .items.bag.filter(({ name }) => name === '小红药')
      .reduce((sum, one) => sum + countOf(one), 0);
  const before = count();
  tapRow(`${MAIL}/mails`);
  cutAfter(() => {
    pressButton(`${MAIL}/detail/btn_extract`, 0);
    server.order({ mail: { title: '新' } });
  });
  expect(Config.g_mailList.map(({ sCaption }) => sCaption)).toEqual(['新', '药', '欢迎来到青溪镇']);
  tapRow(`${MAIL}/mails`, 1);
  expect([count() - before, isShown(`${MAIL}/detail/claimed`)]).toEqual([3, true]);
});

test('after a lost connection, a missed red packet is announced and pays its share only once', () => {
  enterSandbox('lost-packet');
  const other = addVisitor();
  server.order({ give: { account: '焚云子', gold: 1000 } });
  const give = () => other.ask(CM.SENDREDPACKED, { record: 400, param: 1, tag: 2, series: 3, text: '快来' });
  cutAfter(give);
  expect(Config.g_RedPack_List).toHaveLength(1);
  const before = ownParts().items.gold;
  const { record } = other.last(SM.REDPACK);
  cutAfter(() => send(sendOpenRedPack(record)));
  const won = ownParts().items.gold - before;
  openTab(0);
  pressButton(`${SOCIAL_PATH}/RedPacket/rows/0/btn_Open`);
  expect([won > 0, ownParts().items.gold - before, Config.g_RedPack_List.length]).toEqual([true, won, 1]);
  expect(visibleTexts(`${WINDOWS_PATH}/RedPacketOpen/lab_gold`)).toEqual([`${won}金币`]);
});
