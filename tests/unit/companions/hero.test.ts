import { beforeAll, expect, test } from 'vitest';
import { tell } from '../../../sandbox/tell';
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
import { messageText, type Packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { HeroLock } from '../../../src/scene/net/requests';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { findobject, object_list } from '../../../src/world/registry/object-list';
import { enter, own, pass, server, useJourney } from '../play/travel';

useJourney();
beforeAll(() => installFeatures([companions]));

const part = (path: string): Node => {
  const node = director.find('Canvas/UIMain/MainHeroItem/OpenNode')?.descendant(path);
  if (!node) throw new Error(`the portrait has no ${path}`);
  return node;
};
const isShown = () => director.find('Canvas/UIMain/MainHeroItem/OpenNode')?.active;
const text = (name: string) => part(name).get(Label)?.text;
const press = (name: string) => part(name).get(Button)?.clicked?.();
const call = () => director.find('Canvas/UIMain/panel_node/herocall_btn')?.get(Button)?.clicked?.();
const figure = () => findobject(Config.g_myHero?.id ?? 0);
const bar = (name: string) => part(name).get(ProgressBar)?.progress;
/** The living actor nearest to the player whose name contains `name`. */
const nearest = (name: string) => {
  const far = ({ grid }: ObjectRole) => Math.hypot(grid.x - own().grid.x, grid.y - own().grid.y);
  return object_list
    .filter(({ labels, is_die }) => !is_die && labels?.text.includes(name))
    .sort((a, b) => far(a) - far(b))[0];
};
const isGrey = () => part('heroHead').grey;

test('the hero appears when called, follows to another map, and closes its windows on leaving', () => {
  enter('doors');
  expect(isShown()).toBe(false);
  call();
  pass(2);
  expect(isShown()).toBe(true);
  expect([text('heroName'), text('heroLoyal'), text('heroLevel')]).toEqual(['随行侠女', '60%', '60']);
  expect(text('heroHp')).toMatch(/^(\d+)\/\1$/);
  expect([bar('HpProgressBar'), isGrey()]).toEqual([1, false]);
  expect(Config.g_myHero?.m_Abil?.name).toContain('随行侠女');
  expect(part('heroHead').need(Sprite).image).toBe('HeroWin/herohead1.png');
  expect(figure()?.grid).toBeDefined();
  server.order({ place: { map: 'cave' } });
  pass(4);
  expect(Config.g_myHero?.skin_feature?.btJob).toBe(0);
  const { x, y } = figure()?.grid ?? own().grid;
  expect(Math.max(Math.abs(x - own().grid.x), Math.abs(y - own().grid.y))).toBeLessThan(4);
  const isOpen = () => [Config.MainScene?.isOpen('HeroWin'), Config.MainScene?.isOpen('HeroBagWin')];
  for (const name of ['HeroWin', 'HeroBagWin'] as const) Config.MainScene?.toggle(name);
  expect(isOpen()).toEqual([true, true]);
  press('heroguard_btn');
  call();
  pass(1);
  expect([isShown(), Config.g_myHero, Config.g_HeroBagItemsList, Config.g_HeroBagCount]).toEqual([false, null, [], -1]);
  expect(isOpen()).toEqual([false, false]);
  // The order to guard a place isn't kept for the next time.
  expect(Config.g_HeroGuardOn).toBe(false);
});

test('the window of a hero who rests out of sight shows his name, figure and job', () => {
  enter('resting');
  call();
  pass(2);
  press('herostate_btn');
  const { x, y } = own().grid;
  server.order({ place: { x: x + 28, y: y + 10 } });
  pass(2);
  const { id: record = 0, m_Abil } = Config.g_myHero ?? {};
  GameMessage.onMsgFromSvr(messageText(tell('HEROABILITY', { record, body: { ...m_Abil } })));
  Config.MainScene?.toggle('HeroWin');
  pass(0.1);
  const window = Config.MainScene?.instanceOfMem('HeroWin')?.get(HeroWin);
  window?.tabbarButtonClick({} as Toggle, 2);
  const job = window?.stateContent.rowOf(0)?.all(Label)[1];
  const body = window?.equipView.doll.hum_img.need(Sprite);
  expect(figure()).toBeNull();
  expect([window?.user_name.text, body?.image, job?.text]).toEqual(['随行侠女', 'HumWin/00377-1.png', '战士']);
});

test('the hero gains levels, skill experience and anger while hunting with the player', () => {
  enter('hunters', { job: 0, peace: false, level: 1 });
  call();
  server.order({ place: { map: 'town', x: 50, y: 52 } });
  pass(2);
  // Hunted animals alone die too soon to make the hero angry, so wolves are added.
  server.order({ hunt: { kind: 'wolf', count: 8 } });
  let hottest = 0;
  for (let time = 0; time < 120; time++) {
    if (!Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '1');
    pass(1);
    hottest = Math.max(hottest, bar('PowerProgressBar') ?? 0);
  }
  const { companions: kept } = server.role.parts ?? {};
  expect(kept?.level).toBeGreaterThan(1);
  expect(text('heroLevel')).toBe(`${kept?.level}`);
  expect(Config.g_myHero?.m_Abil?.Exp).toBe(kept?.exp);
  expect(hottest).toBe(1);

  expect(Config.g_HeroMagicList.some(({ CurTrain }) => CurTrain > 0)).toBe(true);
});

test('the hero fights the chosen target, and can be called again some time after dying', () => {
  enter('duel', { job: 0, peace: true, level: 1 });
  server.order({ place: { map: 'cave' } });
  call();
  pass(3);
  server.order({ hunt: { kind: 'chief', count: 2 } });
  pass(1);
  const chief = nearest('枯骨统领');
  send(HeroLock(chief?.id ?? 0, own().grid, 0));
  for (let time = 0; time < 60 && !isGrey(); time++) pass(1);
  expect([isGrey(), text('heroHp')?.startsWith('0/'), Config.g_myHero?.is_die]).toEqual([true, true, true]);
  // The hero can't be called again at once.
  call();
  pass(1);
  expect(isGrey()).toBe(true);
  server.order({ place: { map: 'town' } });
  pass(10);
  call();
  pass(2);
  expect([isShown(), isGrey(), text('heroLoyal')]).toEqual([true, false, '55%']);
});

test('a button changes the behaviour of the hero, and its picture shows the current one', () => {
  enter('moods');
  call();
  pass(2);
  const pictures = [0, 1, 2, 3].map(() => {
    const { image } = part('herostate_btn').need(Sprite);
    press('herostate_btn');
    pass(0.5);
    return image;
  });
  expect(pictures.map((path) => path.replace(/\D/g, ''))).toEqual(['3', '1', '2', '3']);
});

test('with full anger, the hero and the player can strike together', () => {
  enter('together', { job: 0, peace: true, level: 40 });
  server.order({ place: { map: 'cave' } });
  call();
  pass(3);
  for (let time = 0; time < 90 && (bar('PowerProgressBar') ?? 0) < 1; time++) {
    if (time % 10 === 0) server.order({ hunt: { kind: 'chief' } });
    pass(1);
    Config.lockingID = nearest('枯骨统领')?.id ?? 0;
    if (time % 10 === 0) press('herolock_btn');
  }
  expect(bar('PowerProgressBar')).toBe(1);
  server.order({ hunt: { kind: 'chief' } });
  pass(0.5);
  const id = nearest('枯骨统领')?.id ?? 0;
  const health = () => findobject(id)?.m_Abil.HP ?? 0;
  const before = health();
  Config.lockingID = id;
  director.find('Canvas/UIMain/typeH5/chat_node/heroatt_btn')?.get(Button)?.clicked?.();
  pass(0.6);
  expect(bar('PowerProgressBar')).toBeLessThan(1);
  expect(before - health()).toBeGreaterThan(50);
});

test('a message about a blow changes the health of the hero, but not the level or magic', () => {
  enter('described');
  call();
  pass(2);
  const { id: record = 0, m_Abil } = Config.g_myHero ?? {};
  const body = { HP: 300, MaxHP: 900, Level: 60 };
  const deliver = (news: Packet) => GameMessage.onMsgFromSvr(messageText(news));
  deliver(tell('HEALTHSPELLCHANGED', { record, param: 80, body }));
  deliver(tell('HEROABILITY', { record, body: { ...m_Abil, MP: 35, Level: 61 } }));
  deliver(tell('STRUCK', { record, body: { ...body, HP: 200, Level: 0 } }));
  // Nor does what happens to others.
  deliver(tell('HEALTHSPELLCHANGED', { record: own().id, param: 1, body: { ...body, HP: 100 } }));
  EventMgr.raiseEvent('ACTOR_DIES', own().id);
  expect(Config.g_myHero?.m_Abil).toMatchObject({ HP: 200, MP: 35, Level: 61 });
});
