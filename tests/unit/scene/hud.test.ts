import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import type { TAbility } from '../../../src/defs/records/ability';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import { activeVariants } from '../../../src/engine/tree/layout';
import { prefabs } from '../../../src/engine/tree/prefab';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket, type Packet, packet, readMessage } from '../../../src/net/message';
import { gameScene } from '../../../src/scene/game-scene';
import { currencyHandlers, hudHandlers } from '../../../src/scene/net/hud-handlers';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { speechHandlers } from '../../../src/world/net/speech-handlers';
import { stateHandlers } from '../../../src/world/net/state-handlers';
import { useFakeFiles } from '../res/fake-files';
import { Visitor } from '../sandbox/visitor';
import { stage, useStage } from '../stage';
import { useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

beforeAll(() => {
  prefabs.add([gameScene, loginSceneProgressBar]);
  GameMessage.add(hudHandlers, currencyHandlers, speechHandlers, stateHandlers);
});
beforeEach(() => {
  activeVariants.clear();
});

const findPanel = (name: string) => director.find('Canvas/UIMain')?.descendant(name) ?? null;
const labelText = (name: string) => findPanel(name)?.getComponent(Label)?.text;
const receiveMessage = (packet: Packet) => {
  const message = readMessage(encodePacket(packet));
  if (message) GameMessage.onhandlmsg(message);
};

function enterWorld() {
  director.loadScene('GameScene');
  stage.run(0.1);
}

function enterDesktop() {
  Config.g_isOnWindows = true;
  activeVariants.add('desktop');
  enterWorld();
  stage.run(5);
}

const ability = { Level: 7, Exp: 0, MaxExp: 100, HP: 50, MaxHP: 50, MP: 20, MaxMP: 20 } as TAbility;

test.each([
  ['full values', { Exp: 100 }, 1, [0, 0], '100%'],
  ['half values', { Exp: 50, HP: 25, MP: 10 }, 0.5, [40, 40], '50%'],
  ['values above the maximum', { Exp: 150, HP: 60, MP: 30 }, 1, [0, 0], '150%'],
  ['a dead player', { HP: 0, MP: 0 }, 0, [80, 80], '0%'],
  ['unknown maximum values', { Exp: 5, HP: 5, MaxHP: 0, MP: 0, MaxMP: 0, MaxExp: 0 }, 0, [0, 80], '0%'],
])('health, mana and experience are drawn correctly for %s', (_case, change, exp, covers, percent) => {
  enterWorld();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', { ...ability, ...change });
  expect([findPanel('img_exp')?.width, findPanel('img_hp')?.height, findPanel('img_mp')?.height]).toEqual([
    370 * exp,
    ...covers,
  ]);
  expect(labelText('lbl_level')).toBe('7');
  enterDesktop();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', { ...ability, ...change });
  expect([findPanel('pc_img_exp')?.width, findPanel('pc_img_hp')?.height, labelText('pc_lbl_exp')]).toEqual([
    72 * exp,
    covers[0],
    percent,
  ]);
});

test.each([
  [9999, '9999'],
  [99_999, '9万'],
  [99_999_999, '9999万'],
  [100_000_000, '1亿'],
])('%d of a currency is shown as %s', (amount, shown) => {
  Config.g_GameConfigWEB = {
    h5DIYGolds: [
      { topDsp: 0, varName: 'g_bindCionNum', goldName: '绑定金币' },
      { topDsp: 1, varName: 'g_GameCionNum', goldName: '金币' },
      { topDsp: 1, varName: 'constructor', goldName: '未知' },
    ],
  };
  enterWorld();
  Config.g_GameCionNum.value = amount;
  EventMgr.raiseEvent('UPDATE_BAG');
  const row = (suffix: string) => ['txt_showgoldname', 'txt_showgold'].map((name) => labelText(`${name}${suffix}`));
  expect([row(''), row('1')]).toEqual([
    ['金币:', shown],
    ['未知:', ''],
  ]);
});

test('the connection delay is shown if switched on, and its colour depends on the delay', () => {
  enterWorld();
  expect(findPanel('ping')?.active).toBe(false);
  Config.GlobalCfglist.delayShow = true;
  EventMgr.raiseEvent('DELAY_SHOW');
  const colours = [199, 200, 499, 500].map((ms) => {
    EventMgr.raiseEvent('DELAY_TIME', ms);
    return findPanel('delayLab')?.getComponent(Label)?.color;
  });
  expect([findPanel('ping')?.active, labelText('delayLab')]).toEqual([true, '500ms']);
  expect(colours).toEqual(['#00ff00', '#ffff00', '#ffff00', '#ff0000']);
});

test('while the player has unspent attribute points, a button opens the window to spend them', () => {
  enterWorld();
  const opened: string[] = [];
  Object.assign(Config.MainScene ?? {}, { open: (name: string) => void opened.push(name) });
  const sign = findPanel('showbonus');
  const shown = [true, false].map((on) => {
    EventMgr.raiseEvent('SHOWBONUS', on);
    if (sign?.active) sign.getComponent(Button)?.onClick?.();
    return sign?.active;
  });
  expect([shown, opened]).toEqual([[true, false], ['StatebonusWin']]);
});

test('on the desktop, tooltips show the hot key of a button and the value of the health ball', () => {
  enterDesktop();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  findPanel('pc_mail')?.setSize(54, 60);
  const home = (name: string) => findPanel('typePC')?.descendant(name);
  const shown = [
    ['pc_mail', 'mail_info'],
    ['gamemain_hp_red', 'pc_hp_info'],
  ].map(([place = '', tip = '']) => {
    const { x = 0, y = 0 } = home(place)?.worldPosition ?? {};
    input.move(1, x, y, true);
    const text = findPanel(tip)?.active && findPanel(tip)?.findComponents(Label)[0]?.text;
    input.move(1, 0, 300, true);
    return [text, findPanel(tip)?.active];
  });
  expect(shown).toEqual([
    ['快捷键(M)', false],
    ['HP(50)', false],
  ]);
});

test('the main screen shows the gold and fighting power that the server sends', () => {
  Config.g_GameConfigWEB = { h5DIYGolds: [{ topDsp: 1, varName: 'g_GameCionNum', goldName: '金币' }] };
  enterWorld();
  Config.g_GameInitFinish = true;
  const visitor = new Visitor();
  const screen = () => {
    for (const message of visitor.received.splice(0)) GameMessage.onhandlmsg(message);
    return [labelText('txt_showgold'), Number(labelText('lbl_fightPower')) > 500];
  };
  visitor.world.advanceClock(100);
  expect(screen()).toEqual(['20万', true]);
  visitor.ask(CM.DROPGOLD, { record: 190_999 });
  expect(screen()).toEqual(['9001', true]);
  receiveMessage(packet(SM.COMBATPOWER, { record: 3_000_000_000 }));
  expect(labelText('lbl_fightPower')).toBe('3000000000');
});

test('a message about two currencies updates the amounts of both', () => {
  enterWorld();
  for (const ident of [SM.BINDGOLDCHANGED, SM.GAMEGOLDNAME, SM.GAMEPOINTNAME])
    receiveMessage(packet(ident, { record: ident, param: ident, tag: 1 }));
  const { g_bindCionNum, g_bindGoldNum, g_GameGoldNum, g_GamePointNum, g_nGameDiamond, g_nGameGird } = Config;
  const pairs = [g_bindCionNum, g_bindGoldNum, g_GameGoldNum, g_GamePointNum, g_nGameDiamond, g_nGameGird];
  expect(pairs.map(({ value }) => value)).toEqual(
    [SM.BINDGOLDCHANGED, SM.GAMEGOLDNAME, SM.GAMEPOINTNAME].flatMap((ident) => [ident, 65_536 + ident]),
  );
});
