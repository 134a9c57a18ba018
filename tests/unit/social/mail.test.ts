import { expect, test } from 'vitest';
import { seededRandom } from '../../../sandbox/data/random';
import { countOf } from '../../../sandbox/items/counts';
import { serverPacket } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { msToServerDate } from '../../../src/defs/wire/server-date';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket } from '../../../src/net/message';
import { getLimitedDate } from '../../../src/social/mail/limited-date';
import { advanceTime, enterSandbox, server } from '../play/travel';
import { stage } from '../stage';
import {
  acceptAlert,
  alertText,
  findNode,
  isShown,
  pressButton,
  tapRow,
  useSocialWorld,
  visibleTexts,
  WINDOWS_PATH,
} from './social-world';

useSocialWorld();

const MAIL_PATH = `${WINDOWS_PATH}/Mail/view`;
const POTION = '小红药';

const mailTitles = () => Config.g_mailList.map(({ sCaption }) => sCaption);
const countPotions = () =>
  (server.role.parts?.items.bag ?? [])
    .filter(({ name }) => name === POTION)
    .reduce((sum, one) => sum + countOf(one), 0);
const sendMail = (title: string, items: Record<string, number> = {}) => {
  server.order({ mail: { title, items } });
  advanceTime(0.5);
};
const openMailWindow = () => {
  Config.MainScene?.open('Mail');
  advanceTime(0.5);
};
/** Title of the row that is marked, and of the mail that is shown. */
const chosenTitles = () => {
  const list = findNode(`${MAIL_PATH}/mails`).ensureComponent(VirtualList);
  const rows = Array.from({ length: list.numItems }, (_, index) => list.rowNode(index));
  const marked = rows.findIndex((row) => row?.child('chosen')?.active);
  return [mailTitles()[marked], visibleTexts(`${MAIL_PATH}/detail/lab_title`)[0]?.replace(' 标 题 : ', '')];
};

test('the items of a mail can be collected only once', () => {
  enterSandbox('once');
  sendMail('药', { [POTION]: 3 });
  openMailWindow();
  expect(mailTitles()).toEqual(['药', '欢迎来到青溪镇']);
  const before = countPotions();
  tapRow(`${MAIL_PATH}/mails`);
  // No mail can be deleted yet, and the shown one stays open.
  pressButton(`${MAIL_PATH}/btn_delReaded`);
  expect(alertText()).toBe('删除失败');
  acceptAlert();
  expect([chosenTitles(), isShown(`${MAIL_PATH}/detail/unclaimed`)]).toEqual([['药', '药'], true]);

  server.faults.refuseRequests([CM.GETMAILITEM], { times: 1 });
  pressButton(`${MAIL_PATH}/detail/btn_extract`);
  expect([alertText(), countPotions(), isShown(`${MAIL_PATH}/detail/btn_extract`)]).toEqual(['背包已满', before, true]);
  acceptAlert();

  pressButton(`${MAIL_PATH}/detail/btn_extract`, 0);
  pressButton(`${MAIL_PATH}/detail/btn_extract`);
  expect([countPotions(), isShown(`${MAIL_PATH}/detail/claimed`)]).toEqual([before + 3, true]);
  pressButton(`${MAIL_PATH}/btn_getAllItem`);
  pressButton(`${MAIL_PATH}/btn_getAllItem`);
  expect(countPotions()).toBe(before + 8);
  pressButton(`${MAIL_PATH}/detail/btn_delMail`);
  pressButton(`${MAIL_PATH}/btn_delReaded`);
  expect([mailTitles(), server.role.parts?.social.mails]).toEqual([[], []]);
});

test('a partly collected mail keeps its other items, and deleting read mails keeps unread ones', () => {
  enterSandbox('part');
  sendMail('药', { 小蓝药: 1, [POTION]: 3 });
  openMailWindow();
  const before = countPotions();
  tapRow(`${MAIL_PATH}/mails`, 1);
  pressButton(`${MAIL_PATH}/detail/btn_extract`);
  pressButton(`${MAIL_PATH}/btn_delReaded`);
  expect([mailTitles(), countPotions()]).toEqual([['药'], before + 5]);

  tapRow(`${MAIL_PATH}/mails`);
  const record = Config.g_mailList[0]?.nMailIdx ?? 0;
  GameMessage.onMsgFromSvr(encodePacket(serverPacket('UPDATEUSERMAILITEM', { record, tag: 1, body: [0, 3] })));
  expect([visibleTexts(`${MAIL_PATH}/detail/gifts`), isShown(`${MAIL_PATH}/detail/btn_extract`)]).toEqual([
    ['0', '3'],
    true,
  ]);
  pressButton(`${MAIL_PATH}/btn_getAllItem`);
  expect(countPotions()).toBe(before + 8);

  // A long list may come in several parts.
  GameMessage.onMsgFromSvr(
    encodePacket(serverPacket('SENDUSERMAIL', { body: [{ nMailIdx: record + 1, sCaption: '信' }] })),
  );
  expect(mailTitles()).toEqual(['药', '信']);
});

test('with more than fifty mails, the client and the server delete the same old ones', () => {
  enterSandbox('many');
  for (let mail = 0; mail < 52; mail++) server.order({ mail: { title: `${mail}`, items: {} } });
  advanceTime(1);
  expect(mailTitles()).toHaveLength(50);
  expect(mailTitles()).toEqual(server.role.parts?.social.mails.map(({ title }) => title));
});

test('the chosen mail stays chosen when another one arrives, and only the chosen one is deleted', () => {
  enterSandbox('chosen');
  for (const title of ['一', '二', '三']) sendMail(title);
  openMailWindow();
  tapRow(`${MAIL_PATH}/mails`, 1);
  sendMail('四', { [POTION]: 1 });
  expect([mailTitles(), chosenTitles()]).toEqual([
    ['四', '三', '二', '一', '欢迎来到青溪镇'],
    ['二', '二'],
  ]);
  pressButton(`${MAIL_PATH}/detail/btn_delMail`);
  expect([mailTitles(), chosenTitles()]).toEqual([
    ['四', '三', '一', '欢迎来到青溪镇'],
    [undefined, ''],
  ]);
  // The mail whose text arrives last is shown, and its row is marked.
  tapRow(`${MAIL_PATH}/mails`, 0);
  tapRow(`${MAIL_PATH}/mails`, 1);
  pressButton(`${MAIL_PATH}/btn_getAllItem`);
  const [row, shown] = chosenTitles();
  expect(row).toBe(shown);
});

test('on a slow connection, a mail cannot be deleted before its text is shown', () => {
  enterSandbox('slow');
  for (const title of ['一', '二', '三']) sendMail(title);
  openMailWindow();
  tapRow(`${MAIL_PATH}/mails`, 0);
  server.delayMs = 3000;
  tapRow(`${MAIL_PATH}/mails`, 1);
  expect([chosenTitles(), isShown(`${MAIL_PATH}/detail/btn_delMail`)]).toEqual([['二', ''], false]);
  // A mail that was read before is shown at once, and stays when a late answer arrives.
  tapRow(`${MAIL_PATH}/mails`, 0);
  advanceTime(2.2);
  expect(Config.g_mailList[1]?.content).toBeDefined();
  expect(chosenTitles()).toEqual(['三', '三']);
  pressButton(`${MAIL_PATH}/detail/btn_delMail`);
  expect(mailTitles()).toEqual(['二', '一', '欢迎来到青溪镇']);
});

test('an icon shows that mails still hold items after the mail window is closed', () => {
  enterSandbox('hint');
  openMailWindow();
  pressButton(`${WINDOWS_PATH}/Mail/btn_close`);
  const hint = 'Canvas/UIMain/hint_bg/img_mail_Logo';
  expect(isShown(hint)).toBe(true);
  pressButton(hint);
  pressButton(`${MAIL_PATH}/btn_getAllItem`);
  pressButton(`${WINDOWS_PATH}/Mail/btn_close`);
  expect(isShown(hint)).toBe(false);
  sendMail('药', { [POTION]: 1 });
  pressButton(hint);
  Config.MainScene?.toggle('Mail');
  expect(isShown(hint)).toBe(true);
});

const HOUR = 3_600_000;
test.each([
  [0, 1, ''],
  [3, 10, '2天后过期'],
  [3, 53, '19小时后过期'],
  [1, 23.99, '36秒后过期'],
  [3, 96, '已过期'],
])('a mail that is kept for %d days and was sent %d hours ago shows "%s"', (days, hours, text) => {
  expect(getLimitedDate(msToServerDate(stage.clock.now() - hours * HOUR), days)).toBe(text);
});

test('after random actions on a bad connection, the client and the server have the same mails', () => {
  for (let seed = 0; seed < 15; seed++) {
    enterSandbox(`mails ${seed}`);
    const random = seededRandom(`mails ${seed}`);
    const randomBelow = (count: number) => Math.floor(random() * count);
    for (const title of ['一', '二', '三', '四']) sendMail(title, randomBelow(2) ? { [POTION]: 1 } : {});
    openMailWindow();
    server.faults.refuseRequests([CM.GETMAILITEM, CM.GETALLMAIL, CM.DELETEMAIL, CM.DELETEALLMAIL], { every: 3 });
    const clickButton = (button: string) => () =>
      isShown(`${MAIL_PATH}/${button}`) && pressButton(`${MAIL_PATH}/${button}`, 0);
    const actions = [
      () => tapRow(`${MAIL_PATH}/mails`, randomBelow(Math.min(4, mailTitles().length))),
      ...['detail/btn_extract', 'detail/btn_delMail', 'btn_getAllItem', 'btn_delReaded'].map(clickButton),
      () => sendMail(`${randomBelow(100)}`, { [POTION]: 1 }),
    ];
    for (let round = 0; round < 40; round++) {
      server.delayMs = randomBelow(3) * 700;
      if (mailTitles().length) actions[randomBelow(actions.length)]?.();
      advanceTime(randomBelow(3) / 2);
      if (randomBelow(15) === 0) server.cut();
    }
    server.delayMs = 0;
    advanceTime(10);
    const known = Config.g_mailList.map(({ sCaption, btState }) => [sCaption, btState >= 2]);
    const kept = server.role.parts?.social.mails.map((mail) => [
      mail.title,
      mail.isTaken || (mail.isRead && !mail.things.length),
    ]);
    expect(known, `seed ${seed}`).toEqual(kept);
  }
}, 120_000);
