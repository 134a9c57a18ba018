import { expect, test } from 'vitest';
import { seeded } from '../../../sandbox/data/random';
import { countOf } from '../../../sandbox/items/counts';
import { tell } from '../../../sandbox/tell';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { msToServerDate } from '../../../src/defs/wire/server-date';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { GameMessage } from '../../../src/net/dispatcher';
import { messageText } from '../../../src/net/message';
import { getLimitedDate } from '../../../src/social/mail/limited-date';
import { enter, pass, server } from '../play/travel';
import { stage } from '../stage';
import { accept, alertText, BOX, isShown, nodeAt, press, tapRow, textsAt, useCompany } from './company';

useCompany();

const MAIL = `${BOX}/Mail/view`;
const POTION = '小红药';

const titles = () => Config.g_mailList.map(({ sCaption }) => sCaption);
const potions = () =>
  (server.role.parts?.items.bag ?? [])
    .filter(({ name }) => name === POTION)
    .reduce((sum, one) => sum + countOf(one), 0);
const write = (title: string, items: Record<string, number> = {}) => {
  server.order({ mail: { title, items } });
  pass(0.5);
};
const open = () => {
  Config.MainScene?.open('Mail');
  pass(0.5);
};
/** Title of the row that is marked, and of the mail that is shown. */
const chosen = () => {
  const list = nodeAt(`${MAIL}/mails`).need(VirtualList);
  const rows = Array.from({ length: list.numItems }, (_, index) => list.rowOf(index));
  const marked = rows.findIndex((row) => row?.child('chosen')?.active);
  return [titles()[marked], textsAt(`${MAIL}/detail/lab_title`)[0]?.replace(' 标 题 : ', '')];
};

test('the items of a mail can be collected only once', () => {
  enter('once');
  write('药', { [POTION]: 3 });
  open();
  expect(titles()).toEqual(['药', '欢迎来到青溪镇']);
  const before = potions();
  tapRow(`${MAIL}/mails`);
  expect([chosen(), isShown(`${MAIL}/detail/unclaimed`)]).toEqual([['药', '药'], true]);

  server.faults.refuse([CM.GETMAILITEM], { times: 1 });
  press(`${MAIL}/detail/btn_extract`);
  expect([alertText(), potions(), isShown(`${MAIL}/detail/btn_extract`)]).toEqual(['背包已满', before, true]);
  accept();

  press(`${MAIL}/detail/btn_extract`, 0);
  press(`${MAIL}/detail/btn_extract`);
  expect([potions(), isShown(`${MAIL}/detail/claimed`)]).toEqual([before + 3, true]);
  press(`${MAIL}/btn_getAllItem`);
  press(`${MAIL}/btn_getAllItem`);
  expect(potions()).toBe(before + 8);
  press(`${MAIL}/detail/btn_delMail`);
  press(`${MAIL}/btn_delReaded`);
  expect([titles(), server.role.parts?.social.mails]).toEqual([[], []]);
});

test('a partly collected mail keeps its other items, and deleting read mails keeps unread ones', () => {
  enter('part');
  write('药', { 小蓝药: 1, [POTION]: 3 });
  open();
  const before = potions();
  tapRow(`${MAIL}/mails`, 1);
  press(`${MAIL}/detail/btn_extract`);
  press(`${MAIL}/btn_delReaded`);
  expect([titles(), potions()]).toEqual([['药'], before + 5]);

  tapRow(`${MAIL}/mails`);
  const record = Config.g_mailList[0]?.nMailIdx ?? 0;
  GameMessage.onMsgFromSvr(messageText(tell('UPDATEUSERMAILITEM', { record, tag: 1, body: [0, 3] })));
  expect([textsAt(`${MAIL}/detail/gifts`), isShown(`${MAIL}/detail/btn_extract`)]).toEqual([['0', '3'], true]);
  press(`${MAIL}/btn_getAllItem`);
  expect(potions()).toBe(before + 8);

  // A long list may come in several parts.
  GameMessage.onMsgFromSvr(messageText(tell('SENDUSERMAIL', { body: [{ nMailIdx: record + 1, sCaption: '信' }] })));
  expect(titles()).toEqual(['药', '信']);
});

test('with more than fifty mails, the client and the server delete the same old ones', () => {
  enter('many');
  for (let mail = 0; mail < 52; mail++) server.order({ mail: { title: `${mail}`, items: {} } });
  pass(1);
  expect(titles()).toHaveLength(50);
  expect(titles()).toEqual(server.role.parts?.social.mails.map(({ title }) => title));
});

test('the chosen mail stays chosen when another one arrives, and only the chosen one is deleted', () => {
  enter('chosen');
  for (const title of ['一', '二', '三']) write(title);
  open();
  tapRow(`${MAIL}/mails`, 1);
  write('四', { [POTION]: 1 });
  expect([titles(), chosen()]).toEqual([
    ['四', '三', '二', '一', '欢迎来到青溪镇'],
    ['二', '二'],
  ]);
  press(`${MAIL}/detail/btn_delMail`);
  expect([titles(), chosen()]).toEqual([
    ['四', '三', '一', '欢迎来到青溪镇'],
    [undefined, ''],
  ]);
  // The mail whose text arrives last is shown, and its row is marked.
  tapRow(`${MAIL}/mails`, 0);
  tapRow(`${MAIL}/mails`, 1);
  press(`${MAIL}/btn_getAllItem`);
  const [row, shown] = chosen();
  expect(row).toBe(shown);
});

test('on a slow connection, a mail cannot be deleted before its text is shown', () => {
  enter('slow');
  for (const title of ['一', '二', '三']) write(title);
  open();
  tapRow(`${MAIL}/mails`, 0);
  server.delay = 3000;
  tapRow(`${MAIL}/mails`, 1);
  expect([chosen(), isShown(`${MAIL}/detail/btn_delMail`)]).toEqual([['二', ''], false]);
  // A mail that was read before is shown at once, and stays when a late answer arrives.
  tapRow(`${MAIL}/mails`, 0);
  pass(4);
  expect(chosen()).toEqual(['三', '三']);
  press(`${MAIL}/detail/btn_delMail`);
  expect(titles()).toEqual(['二', '一', '欢迎来到青溪镇']);
});

test('an icon shows that mails still hold items after the mail window is closed', () => {
  enter('hint');
  open();
  press(`${BOX}/Mail/btn_close`);
  const hint = 'Canvas/UIMain/hint_bg/img_mail_Logo';
  expect(isShown(hint)).toBe(true);
  press(hint);
  press(`${MAIL}/btn_getAllItem`);
  press(`${BOX}/Mail/btn_close`);
  expect(isShown(hint)).toBe(false);
  write('药', { [POTION]: 1 });
  press(hint);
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
    enter(`mails ${seed}`);
    const random = seeded(`mails ${seed}`);
    const below = (count: number) => Math.floor(random() * count);
    for (const title of ['一', '二', '三', '四']) write(title, below(2) ? { [POTION]: 1 } : {});
    open();
    server.faults.refuse([CM.GETMAILITEM, CM.GETALLMAIL, CM.DELETEMAIL, CM.DELETEALLMAIL], { every: 3 });
    const click = (button: string) => () => isShown(`${MAIL}/${button}`) && press(`${MAIL}/${button}`, 0);
    const deeds = [
      () => tapRow(`${MAIL}/mails`, below(Math.min(4, titles().length))),
      ...['detail/btn_extract', 'detail/btn_delMail', 'btn_getAllItem', 'btn_delReaded'].map(click),
      () => write(`${below(100)}`, { [POTION]: 1 }),
    ];
    for (let round = 0; round < 40; round++) {
      server.delay = below(3) * 700;
      if (titles().length) deeds[below(deeds.length)]?.();
      pass(below(3) / 2);
      if (below(15) === 0) server.cut();
    }
    server.delay = 0;
    pass(10);
    const known = Config.g_mailList.map(({ sCaption, btState }) => [sCaption, btState >= 2]);
    const kept = server.role.parts?.social.mails.map((mail) => [
      mail.title,
      mail.isTaken || (mail.isRead && !mail.things.length),
    ]);
    expect(known, `seed ${seed}`).toEqual(kept);
  }
}, 120_000);
