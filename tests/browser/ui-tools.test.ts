import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { UiTools } from '../../dev/ui-tools';
import { readTexts, waitUntilShown } from './game';
import { openPage, screenshot } from './page';

declare const uiTools: UiTools;

async function open() {
  const page = await openPage('dev/?page=ui-tools');
  await page.waitForFunction(() => 'uiTools' in window);
  return page;
}
/** Places are in design units, which the test's window shows one to one. */
const tap = async (page: Page, x: number, y: number) => {
  await page.mouse.click(x, y);
  await page.waitForTimeout(300);
};

test('announcements, progress bars and lists can be shown at the same time', async () => {
  const page = await open();
  await page.evaluate(() => {
    const news = '{系统公告|253:0:1} 今晚八点，{攻城战|249:0:1}正式打响，请各行会提前准备！';
    uiTools.receiveMessage('MOVEMESSAGE', news, { param: 255, series: 40 });
    uiTools.receiveMessage('DELAYMESSAGE', '攻城战将在%d后开始', { record: 1, param: 95, tag: 250 });
    uiTools.receiveMessage('DELAYMESSAGE', '你的背包已满', { record: 2, param: 60, tag: 249 });
    uiTools.receiveMessage('SENDNEWLINEMSG', '天下第一武道会', { record: 60, param: 251, tag: 42 + 256 });
    uiTools.receiveMessage('PROGRESSBARDLG', '正在挖宝%', { record: 8 });
    uiTools.receiveMessage('MOVEUPMESSAGE', '恭喜 {风云|251:0:1}||夺得武道会冠军', {
      param: 255,
      tag: 20,
      series: 110,
    });
    uiTools.openDropDown(['全部货币', '金币', '元宝', '绑定元宝', '声望', '灵符', '钻石', '荣誉'], -480, 200);
    uiTools.showLoadingBar('加载UI资源', 0.62);
  });
  await page.waitForTimeout(4600);
  await screenshot(page, 'ui-messages');
  const said = ['天下第一武道会', '你的背包已满', '绑定元宝', '加载UI资源...62%'];
  expect(await readTexts(page, 'Canvas')).toEqual(expect.arrayContaining(said));
  await page.evaluate(() => {
    const page = '武器店老板\r欢迎光临，勇士！\\我这里有全城最好的兵器。\\ \\<购买/@buy>　<出售/@sell>\r';
    uiTools.receiveMessage('MERCHANTSAY', page, { record: 9 });
  });
  await waitUntilShown(page, 'Canvas/UIBox/publicLayoutNode/NewNpcWin');
  await screenshot(page, 'ui-npc');
});

test('a question with an edit box returns the text that the player typed', async () => {
  const page = await open();
  await page.evaluate(() => {
    uiTools.handlerAlert({ type: 2, content: '你确定要离开行会吗？\r\n离开后一天内不能加入其他行会。' });
  });
  await page.waitForTimeout(400);
  await screenshot(page, 'ui-alert');
  await page.evaluate(() => {
    const sF = (typed: string) => Object.assign(window, { typed });
    uiTools.handlerAlert({ type: 4, content: '请输入要丢弃的数量', sF });
  });
  await page.waitForTimeout(400);
  await tap(page, 568, 299);
  await page.keyboard.type('42');
  await screenshot(page, 'ui-alert-input');
  await tap(page, 478, 389);
  expect(await page.evaluate(() => Reflect.get(window, 'typed'))).toBe('42');
});
