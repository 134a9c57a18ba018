import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import type { TAbility } from '../../../src/defs/records/ability';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import { variants } from '../../../src/engine/tree/layout';
import { prefabs } from '../../../src/engine/tree/prefab';
import { GameMessage } from '../../../src/net/dispatcher';
import { messageText, type Packet, packet, readMessage } from '../../../src/net/message';
import { gameScene } from '../../../src/scene/game-scene';
import { hudHandlers, purseHandlers } from '../../../src/scene/net/hud-handlers';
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
  GameMessage.add(hudHandlers, purseHandlers, speechHandlers, stateHandlers);
});
beforeEach(() => {
  variants.clear();
});

const part = (name: string) => director.find('Canvas/UIMain')?.descendant(name) ?? null;
const words = (name: string) => part(name)?.get(Label)?.text;
const deliver = (one: Packet) => {
  const message = readMessage(messageText(one));
  if (message) GameMessage.onhandlmsg(message);
};

function enter() {
  director.loadScene('GameScene');
  stage.run(0.1);
}

function enterDesktop() {
  Config.g_isOnWindows = true;
  variants.add('desktop');
  enter();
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
  enter();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', { ...ability, ...change });
  expect([part('img_exp')?.width, part('img_hp')?.height, part('img_mp')?.height]).toEqual([370 * exp, ...covers]);
  expect(words('lbl_level')).toBe('7');
  enterDesktop();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', { ...ability, ...change });
  expect([part('pc_img_exp')?.width, part('pc_img_hp')?.height, words('pc_lbl_exp')]).toEqual([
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
  enter();
  Config.g_GameCionNum.value = amount;
  EventMgr.raiseEvent('UPDATE_BAG');
  const row = (suffix: string) => ['txt_showgoldname', 'txt_showgold'].map((name) => words(`${name}${suffix}`));
  expect([row(''), row('1')]).toEqual([
    ['金币:', shown],
    ['未知:', ''],
  ]);
});

test('the connection delay is shown if switched on, and its colour depends on the delay', () => {
  enter();
  expect(part('ping')?.active).toBe(false);
  Config.GlobalCfglist.delayShow = true;
  EventMgr.raiseEvent('DELAY_SHOW');
  const colours = [199, 200, 499, 500].map((ms) => {
    EventMgr.raiseEvent('DELAY_TIME', ms);
    return part('delayLab')?.get(Label)?.color;
  });
  expect([part('ping')?.active, words('delayLab')]).toEqual([true, '500ms']);
  expect(colours).toEqual(['#00ff00', '#ffff00', '#ffff00', '#ff0000']);
});

test('while the player has unspent attribute points, a button opens the window to spend them', () => {
  enter();
  const opened: string[] = [];
  Object.assign(Config.MainScene ?? {}, { open: (name: string) => void opened.push(name) });
  const sign = part('showbonus');
  const shown = [true, false].map((on) => {
    EventMgr.raiseEvent('SHOWBONUS', on);
    if (sign?.active) sign.get(Button)?.clicked?.();
    return sign?.active;
  });
  expect([shown, opened]).toEqual([[true, false], ['StatebonusWin']]);
});

test('on the desktop, tooltips show the hot key of a button and the value of the health ball', () => {
  enterDesktop();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  part('pc_mail')?.setSize(54, 60);
  const home = (name: string) => part('typePC')?.descendant(name);
  const shown = [
    ['pc_mail', 'mail_info'],
    ['gamemain_hp_red', 'pc_hp_info'],
  ].map(([place = '', tip = '']) => {
    const { x = 0, y = 0 } = home(place)?.worldPosition ?? {};
    input.move(1, x, y, true);
    const text = part(tip)?.active && part(tip)?.all(Label)[0]?.text;
    input.move(1, 0, 300, true);
    return [text, part(tip)?.active];
  });
  expect(shown).toEqual([
    ['快捷键(M)', false],
    ['HP(50)', false],
  ]);
});

test('the main screen shows the gold and fighting power that the server sends', () => {
  Config.g_GameConfigWEB = { h5DIYGolds: [{ topDsp: 1, varName: 'g_GameCionNum', goldName: '金币' }] };
  enter();
  Config.g_GameInitFinish = true;
  const visitor = new Visitor();
  const screen = () => {
    for (const message of visitor.received.splice(0)) GameMessage.onhandlmsg(message);
    return [words('txt_showgold'), Number(words('lbl_fightPower')) > 500];
  };
  visitor.world.pass(100);
  expect(screen()).toEqual(['20万', true]);
  visitor.ask(CM.DROPGOLD, { record: 190_999 });
  expect(screen()).toEqual(['9001', true]);
  deliver(packet(SM.COMBATPOWER, { record: 3_000_000_000 }));
  expect(words('lbl_fightPower')).toBe('3000000000');
});

test('a message about two currencies updates the amounts of both', () => {
  enter();
  for (const ident of [SM.BINDGOLDCHANGED, SM.GAMEGOLDNAME, SM.GAMEPOINTNAME])
    deliver(packet(ident, { record: ident, param: ident, tag: 1 }));
  const { g_bindCionNum, g_bindGoldNum, g_GameGoldNum, g_GamePointNum, g_nGameDiamond, g_nGameGird } = Config;
  const pairs = [g_bindCionNum, g_bindGoldNum, g_GameGoldNum, g_GamePointNum, g_nGameDiamond, g_nGameGird];
  expect(pairs.map(({ value }) => value)).toEqual(
    [SM.BINDGOLDCHANGED, SM.GAMEGOLDNAME, SM.GAMEPOINTNAME].flatMap((ident) => [ident, 65_536 + ident]),
  );
});
