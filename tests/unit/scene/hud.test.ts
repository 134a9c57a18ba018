import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import type { TAbility } from '../../../src/defs/records/ability';
import { director } from '../../../src/engine/director';
import { EventMgr } from '../../../src/engine/event-bus';
import { input } from '../../../src/engine/input';
import { Label } from '../../../src/engine/label';
import { variants } from '../../../src/engine/layout';
import { prefabs } from '../../../src/engine/prefab';
import { gameScene } from '../../../src/scene/game-scene';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { useWorld } from './world-stage';

useStage();
useFakeFiles();
useWorld();

beforeAll(() => prefabs.add([gameScene, loginSceneProgressBar]));
beforeEach(() => {
  Config.g_isOnWindows = false;
  variants.clear();
});

const part = (path: string) => director.find(`Canvas/UIMain/${path}`);
const words = (path: string) => part(path)?.get(Label)?.text;

function enter() {
  director.loadScene('GameScene');
  stage.run(0.1);
}

const ability = { Level: 7, Exp: 0, MaxExp: 100, HP: 50, MaxHP: 50, MP: 20, MaxMP: 20 } as TAbility;

test.each([
  ['everything full', { Exp: 100 }, [370, 0, 0], '100%'],
  ['half', { Exp: 50, HP: 25, MP: 10 }, [185, 40, 40], '50%'],
  ['more than there can be', { Exp: 150, HP: 60, MP: 30 }, [370, 0, 0], '150%'],
  ['dead', { HP: 0, MP: 0 }, [0, 80, 80], '0%'],
  ['nothing known of the most', { HP: 5, MaxHP: 0, MP: 0, MaxMP: 0, MaxExp: 0 }, [0, 0, 80], '0%'],
])('bars and balls: %s', (_case, change, sizes, percent) => {
  enter();
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', { ...ability, ...change });
  const touch = 'typeH5/chat_node';
  expect([
    part(`${touch}/Sprite-002/img_exp`)?.width,
    part(`${touch}/gamemain_hp_red/img_hp`)?.height,
    part(`${touch}/gamemain_mp_blue/img_mp`)?.height,
  ]).toEqual(sizes);
  expect([words(`${touch}/img_charlevel/lbl_level`), words('typePC/pcBottom/pc_lbl_exp')]).toEqual(['7', percent]);
});

test.each([
  [9999, '9999'],
  [99_999, '9万'],
  [99_999_999, '9999万'],
  [100_000_000, '1亿'],
])('%d of a currency is %s', (amount, shown) => {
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
  const row = (suffix: string) =>
    ['txt_showgoldname', 'txt_showgold'].map((name) => words(`role_head/Sprite/${name}${suffix}`));
  expect([row(''), row('1')]).toEqual([
    ['金币:', shown],
    ['未知:', ''],
  ]);
});

test('the delay shows when the player wants it, in the colour of its length', () => {
  enter();
  expect(part('ping')?.active).toBe(false);
  Config.GlobalCfglist.delayShow = true;
  EventMgr.raiseEvent('DELAY_SHOW');
  const colours = [199, 200, 499, 500].map((ms) => {
    EventMgr.raiseEvent('DELAY_TIME', ms);
    return part('ping/delayLab')?.get(Label)?.color;
  });
  expect([part('ping')?.active, words('ping/delayLab')]).toEqual([true, '500ms']);
  expect(colours).toEqual(['#00ff00', '#ffff00', '#ffff00', '#ff0000']);
});

test('on the desktop the mouse brings out the hot key of a button and what a ball holds', () => {
  Config.g_isOnWindows = true;
  variants.add('desktop');
  enter();
  stage.run(5);
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  const bottom = 'typePC/pcBottom';
  part(`${bottom}/pc_mail`)?.setSize(54, 60);
  const shown = [
    [`${bottom}/pc_mail`, `${bottom}/pc_mail/mail_info`],
    [`${bottom}/balls/gamemain_hp_red`, `${bottom}/balls/pc_hp_info`],
  ].map(([place = '', tip = '']) => {
    const { x = 0, y = 0 } = part(place)?.worldPosition ?? {};
    input.move(1, x, y, true);
    const text = part(tip)?.active && words(tip);
    input.move(1, 0, 300, true);
    return [text, part(tip)?.active];
  });
  expect(shown).toEqual([
    ['快捷键(M)', false],
    ['HP(50)', false],
  ]);
});
