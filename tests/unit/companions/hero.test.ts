import { beforeAll, expect, test } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import { HeroWin } from '../../../src/companions/hero/hero-win';
import * as companions from '../../../src/companions/index';
import { Config } from '../../../src/defs/config';
import { Button } from '../../../src/engine/controls/button';
import { ProgressBar } from '../../../src/engine/controls/progress-bar';
import type { Toggle } from '../../../src/engine/controls/toggle';
import { EventMgr } from '../../../src/engine/event-bus';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import type { Node } from '../../../src/engine/tree/node';
import { installFeatures } from '../../../src/install';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket, type Packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { HeroLock } from '../../../src/scene/net/requests';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { findobject, object_list } from '../../../src/world/registry/object-list';
import { advanceTime, enterSandbox, getOwnActor, server, useSandboxGame } from '../play/travel';

useSandboxGame();
beforeAll(() => installFeatures([companions]));

const findNode = (path: string): Node => {
  const node = director.find('Canvas/UIMain/MainHeroItem/OpenNode')?.descendant(path);
  if (!node) throw new Error(`the portrait has no ${path}`);
  return node;
};
const isShown = () => director.find('Canvas/UIMain/MainHeroItem/OpenNode')?.active;
const textOf = (name: string) => findNode(name).getComponent(Label)?.text;
const pressButton = (name: string) => findNode(name).getComponent(Button)?.onClick?.();
const callHero = () => director.find('Canvas/UIMain/panel_node/herocall_btn')?.getComponent(Button)?.onClick?.();
const findHeroActor = () => findobject(Config.g_myHero?.id ?? 0);
const progressOf = (name: string) => findNode(name).getComponent(ProgressBar)?.progress;
/** The living actor nearest to the player whose name contains `name`. */
const findNearest = (name: string) => {
  const distanceOf = ({ grid }: ObjectRole) => Math.hypot(grid.x - getOwnActor().grid.x, grid.y - getOwnActor().grid.y);
  return object_list
    .filter(({ labels, is_die }) => !is_die && labels?.text.includes(name))
    .sort((a, b) => distanceOf(a) - distanceOf(b))[0];
};
const isGrey = () => findNode('heroHead').grey;
const deliver = (message: Packet) => GameMessage.onMsgFromSvr(encodePacket(message));

test('the hero appears when called, follows to another map, and closes its windows on leaving', () => {
  enterSandbox('doors');
  expect(isShown()).toBe(false);
  callHero();
  advanceTime(2);
  expect(isShown()).toBe(true);
  expect([textOf('heroName'), textOf('heroLoyal'), textOf('heroLevel')]).toEqual(['随行侠女', '60%', '60']);
  expect(textOf('heroHp')).toMatch(/^(\d+)\/\1$/);
  expect([progressOf('HpProgressBar'), isGrey()]).toEqual([1, false]);
  expect(Config.g_myHero?.m_Abil?.name).toContain('随行侠女');
  expect(findNode('heroHead').ensureComponent(Sprite).image).toBe('HeroWin/herohead1.png');
  expect(findHeroActor()?.grid).toBeDefined();
  server.order({ place: { map: 'cave' } });
  advanceTime(4);
  expect(Config.g_myHero?.skin_feature?.btJob).toBe(0);
  const { x, y } = findHeroActor()?.grid ?? getOwnActor().grid;
  expect(Math.max(Math.abs(x - getOwnActor().grid.x), Math.abs(y - getOwnActor().grid.y))).toBeLessThan(4);
  const isOpen = () => [Config.MainScene?.isOpen('HeroWin'), Config.MainScene?.isOpen('HeroBagWin')];
  for (const name of ['HeroWin', 'HeroBagWin'] as const) Config.MainScene?.toggle(name);
  expect(isOpen()).toEqual([true, true]);
  pressButton('heroguard_btn');
  callHero();
  advanceTime(1);
  expect([isShown(), Config.g_myHero, Config.g_HeroBagItemsList, Config.g_HeroBagCount]).toEqual([false, null, [], -1]);
  expect(isOpen()).toEqual([false, false]);
  // The order to guard a place isn't kept for the next time.
  expect(Config.g_HeroGuardOn).toBe(false);
});

test('the window of a hero who rests out of sight shows his name, figure and job', () => {
  enterSandbox('resting');
  callHero();
  advanceTime(2);
  pressButton('herostate_btn');
  const { x, y } = getOwnActor().grid;
  server.order({ place: { x: x + 28, y: y + 10 } });
  advanceTime(2);
  const { id: record = 0, m_Abil } = Config.g_myHero ?? {};
  deliver(serverPacket('HEROABILITY', { record, body: { ...m_Abil } }));
  Config.MainScene?.toggle('HeroWin');
  advanceTime(0.1);
  const window = Config.MainScene?.instanceOfMem('HeroWin')?.getComponent(HeroWin);
  window?.tabbarButtonClick({} as Toggle, 2);
  const job = window?.stateContent.rowNode(0)?.findComponents(Label)[1];
  const body = window?.equipView.doll.hum_img.ensureComponent(Sprite);
  expect(findHeroActor()).toBeNull();
  expect([window?.user_name.text, body?.image, job?.text]).toEqual(['随行侠女', 'HumWin/00377-1.png', '战士']);
});

test('the hero gains levels, skill experience and anger while hunting with the player', () => {
  enterSandbox('hunters', { job: 0, peace: false, level: 1 });
  callHero();
  server.order({ place: { map: 'town', x: 50, y: 52 } });
  advanceTime(2);
  // Hunted animals alone die too soon to make the hero angry, so wolves are added.
  server.order({ hunt: { kind: 'wolf', count: 8 } });
  let maxAnger = 0;
  for (let time = 0; time < 120; time++) {
    if (!Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '1');
    advanceTime(1);
    maxAnger = Math.max(maxAnger, progressOf('PowerProgressBar') ?? 0);
  }
  const { companions: savedHero } = server.role.parts ?? {};
  expect(savedHero?.level).toBeGreaterThan(1);
  expect(textOf('heroLevel')).toBe(`${savedHero?.level}`);
  expect(Config.g_myHero?.m_Abil?.Exp).toBe(savedHero?.exp);
  expect(maxAnger).toBe(1);

  expect(Config.g_HeroMagicList.some(({ CurTrain }) => CurTrain > 0)).toBe(true);
});

test('the hero fights the chosen target, and can be called again some time after dying', () => {
  enterSandbox('duel', { job: 0, peace: true, level: 1 });
  server.order({ place: { map: 'cave' } });
  callHero();
  advanceTime(3);
  server.order({ hunt: { kind: 'chief', count: 2 } });
  advanceTime(1);
  const chief = findNearest('枯骨统领');
  send(HeroLock(chief?.id ?? 0, getOwnActor().grid, 0));
  for (let time = 0; time < 60 && !isGrey(); time++) advanceTime(1);
  expect([isGrey(), textOf('heroHp')?.startsWith('0/'), Config.g_myHero?.is_die]).toEqual([true, true, true]);
  // The hero can't be called again at once.
  callHero();
  advanceTime(1);
  expect(isGrey()).toBe(true);
  server.order({ place: { map: 'town' } });
  advanceTime(10);
  callHero();
  advanceTime(2);
  expect([isShown(), isGrey(), textOf('heroLoyal')]).toEqual([true, false, '55%']);
});

test('a button changes the behaviour of the hero, and its picture shows the current one', () => {
  enterSandbox('moods');
  callHero();
  advanceTime(2);
  const pictures = [0, 1, 2, 3].map(() => {
    const { image } = findNode('herostate_btn').ensureComponent(Sprite);
    pressButton('herostate_btn');
    advanceTime(0.5);
    return image;
  });
  expect(pictures.map((path) => path.replace(/\D/g, ''))).toEqual(['3', '1', '2', '3']);
});

test('with full anger, the hero and the player can strike together', () => {
  enterSandbox('together', { job: 0, peace: true, level: 40 });
  server.order({ place: { map: 'cave' } });
  callHero();
  advanceTime(3);
  for (let time = 0; time < 90 && (progressOf('PowerProgressBar') ?? 0) < 1; time++) {
    if (time % 10 === 0) server.order({ hunt: { kind: 'chief' } });
    advanceTime(1);
    Config.lockingID = findNearest('枯骨统领')?.id ?? 0;
    if (time % 10 === 0) pressButton('herolock_btn');
  }
  expect(progressOf('PowerProgressBar')).toBe(1);
  server.order({ hunt: { kind: 'chief' } });
  advanceTime(0.5);
  const id = findNearest('枯骨统领')?.id ?? 0;
  const readHealth = () => findobject(id)?.m_Abil.HP ?? 0;
  const previousHealth = readHealth();
  Config.lockingID = id;
  director.find('Canvas/UIMain/typeH5/chat_node/heroatt_btn')?.getComponent(Button)?.onClick?.();
  advanceTime(0.6);
  expect(progressOf('PowerProgressBar')).toBeLessThan(1);
  expect(previousHealth - readHealth()).toBeGreaterThan(50);
});

test('a message about a blow changes the health of the hero, but not the level or magic', () => {
  enterSandbox('described');
  callHero();
  advanceTime(2);
  const { id: record = 0, m_Abil } = Config.g_myHero ?? {};
  const body = { HP: 300, MaxHP: 900, Level: 60 };
  deliver(serverPacket('HEALTHSPELLCHANGED', { record, param: 80, body }));
  deliver(serverPacket('HEROABILITY', { record, body: { ...m_Abil, MP: 35, Level: 61 } }));
  deliver(serverPacket('STRUCK', { record, body: { ...body, HP: 200, Level: 0 } }));
  // Nor does what happens to others.
  deliver(serverPacket('HEALTHSPELLCHANGED', { record: getOwnActor().id, param: 1, body: { ...body, HP: 100 } }));
  EventMgr.raiseEvent('ACTOR_DIES', getOwnActor().id);
  expect(Config.g_myHero?.m_Abil).toMatchObject({ HP: 200, MP: 35, Level: 61 });
});
