import { beforeEach, describe, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { rgbCode } from '../../../src/defs/palette';
import { TActorIcon, THumFeature, TMonFeature } from '../../../src/defs/records/actor';
import { GlyphText } from '../../../src/engine/text/glyph-text';
import { TextTag } from '../../../src/engine/text/tag';
import { Node } from '../../../src/engine/tree/node';
import { ComAnim } from '../../../src/res/animation/com-anim';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { setSaveData } from '../../../src/res/loading/save-data';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { sheetRequests } from '../../../src/world/actors/sheet-requests';
import { formatBubbleText } from '../../../src/world/labels/chat-box';
import { Mapdata } from '../../../src/world/map/map-data';
import { addMapLayers, mapLayer, tagLayer } from '../../../src/world/map/map-layers';
import { nodePool } from '../../../src/world/registry/node-pool';
import { createSheetText, files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

useStage();
useFakeFiles();

const { MONSTER, NPC, PLAYER } = OBJECT_Type;
const OWN_ID = 1;

beforeEach(() => {
  const map = stage.canvas.addChild(new Node('MapLayer'));
  addMapLayers(map);
  const mask = stage.canvas.addChild(new Node('dangerMask'));
  mask.active = false;
  Config.CurScene = { node: stage.canvas, maplayer: map };
  Config.resetConfig();
  Config.playerID = OWN_ID;
  Config.g_playerName = '青云';
  Config.G_SHOW_ROLE_HP = true;
  Config.GlobalCfglist = { showhp: true, nameshow1: true, nameshow2: true, nameshow3: true, nameshow4: true };
  Mapdata.cur_type = '0';
  setSaveData(
    'g_atlasRule',
    JSON.stringify({
      data: { icon: { '0-999': 100 }, prguse3: { '0-999': 100 }, own: { '0-99': 100 }, mon2: { '900-999': 100 } },
    }),
  );
  clearImageSetCache(true);
});

type Hum = Parameters<typeof THumFeature.write>[0];

function setUpActor(actor: ObjectRole, type: OBJECT_Type, name: string, { id = 7, look = {} as Hum } = {}) {
  const buffer =
    type === PLAYER
      ? THumFeature.write({ btHat: 255, nIcon: -1, ...look })
      : TMonFeature.write({ wRaceImg: type === NPC ? 50 : 19, wAppr: 14 });
  actor.initdata({ ident: SM.TURN, record: id, param: 10, tag: 10, series: 4, fea: { buffer }, str: name }, type);
  return actor;
}
const createActor = (type: OBJECT_Type, name: string, more = {}) => setUpActor(nodePool.create(), type, name, more);

/** All texts in the layer of names and health, in their order. */
const nameAndHealthTags = () => [...(tagLayer('roleLabLayer')?.tags ?? [])].filter((tag) => tag instanceof TextTag);
const visibleTexts = () => nameAndHealthTags().flatMap((tag) => (tag.visible ? tag.text : []));
const tagOf = (name: string) => nameAndHealthTags().find((tag) => tag.name === name);
const nameLabel = () => tagOf('lab_name');
const healthText = () => tagOf('textBlood')?.text;

describe('names', () => {
  test.each([
    ['a player has his guild above his name', PLAYER, 'Guard\\[Castle]/253', '[Castle]\nGuard', rgbCode.Get2RGB(253)],
    ['a monster shows the lines of its name from bottom to top', MONSTER, '狼\\王\\山/0', '山\n王\n狼', '#ffffff'],
    ['an NPC with four lines shows the third, the fourth and the second', NPC, 'a\\b\\c\\d', 'c\nd\nb', '#ffffff'],
    ['an NPC with one line shows it', NPC, 'a', 'a', '#ffffff'],
    ['the id of the owner, which follows a name, is not shown', MONSTER, '鹿#0{"OwnerID":5}', '鹿', '#ffffff'],
    ['damaged data after a name is not shown', MONSTER, '鹿#0{oh', '鹿', '#ffffff'],
    ['a castle gate shows no name', MONSTER, 'MainDoor/5', '', '#ffffff'],
  ])('%s', (_case, type, name, text, colour) => {
    createActor(type, name);
    expect(nameLabel()).toMatchObject({ text, color: colour });
  });

  test('with the setting for short names, the guild of a player is shown only while he is selected', () => {
    Config.GlobalCfglist.ShowName = true;
    const actor = createActor(PLAYER, 'Guard\\[Castle]');
    expect(actor.guildName).toBe('[Castle]');
    expect(nameLabel()?.text).toBe('Guard');
    actor.is_halo = true;
    actor.labels?.applySettings();
    expect(nameLabel()?.text).toBe('[Castle]\nGuard');
  });

  test.each([
    ['the own pet shows no name', '骷髅(青云)', OWN_ID],
    ['the pet of another player shows no name', '骷髅#0{"OwnerID":9}', 9],
    ['a monster without an owner still shows its name', '骷髅(青云)#0{"OwnerID":0}', 0],
  ])('when the names of pets are turned off, %s', (_case, name, owner) => {
    Config.GlobalCfglist.nameshow4 = false;
    const actor = createActor(MONSTER, name);
    expect([actor.OwnerID, nameLabel()?.visible]).toEqual([owner, owner === 0]);
  });

  test('a dead actor shows no name and does not take a new one', () => {
    const actor = createActor(MONSTER, '狼');
    actor.is_die = true;
    actor.labels?.changename('鬼');
    actor.labels?.visibleObjectBlood();
    expect([actor.labels?.text, visibleTexts()]).toEqual(['狼', []]);
  });
});

describe('health', () => {
  test.each([
    ['the health of a player is a percentage on maps that hide the numbers', PLAYER, '1', 333, 1000, '34/100/D40'],
    ['the health of a monster is shown in numbers on all maps', MONSTER, '1', 333, 1000, '333/1000'],
    ['large health numbers are shortened', MONSTER, '0', 100_000, 250_000, '10万/25万'],
    ['health 0 of 0 is shown as 0/0', MONSTER, '0', 0, 0, '0/0'],
  ])('%s', (_case, type, map, hp, maxHp, text) => {
    Mapdata.cur_type = map;
    const actor = createActor(type, 'x', { look: { btJob: 2 } });
    if (type === PLAYER) actor.level = 40;
    actor.labels?.updateObjectBlood({ hp, maxHp });
    expect(healthText()).toBe(text);
  });

  test.each([
    ['a new level changes only the level in the health text', { hp: 5, maxHp: 9 }, '5/9/D41'],
    ['as long as the health is unknown, only job and level are shown', null, 'D41'],
  ])('%s', (_case, health, text) => {
    const actor = createActor(PLAYER, 'x', { look: { btJob: 2 } });
    if (health) actor.labels?.updateObjectBlood(health);
    actor.labels?.addJobAndLevel(41);
    expect(healthText()).toBe(text);
    actor.level = 41;
    actor.labels?.applySettings();
    expect(healthText()).toBe(text);
  });

  test('the red warning on the screen appears only while the own health is below a tenth', () => {
    const mask = stage.canvas.child('dangerMask');
    const other = createActor(PLAYER, 'x');
    const own = createActor(PLAYER, '青云', { id: OWN_ID });
    const seen = [
      [own, 9],
      [other, 100],
      [own, 10],
      [other, 1],
    ].map(([actor, hp]) => {
      (actor as ObjectRole).labels?.updateObjectBlood({ hp: Number(hp), maxHp: 100 });
      return mask?.active;
    });
    expect(seen).toEqual([true, true, false, false]);
  });

  test('the next actor on the node of a monster does not show the name or health of the monster', () => {
    Mapdata.cur_type = '1';
    const actor = createActor(MONSTER, '狼');
    actor.labels?.updateObjectBlood({ hp: 20, maxHp: 80 });
    nodePool.release(actor);
    expect(visibleTexts()).toEqual([]);
    const next = setUpActor(nodePool.acquire(8), PLAYER, '路人', { id: 8 });
    expect(visibleTexts()).toEqual(['', '路人']);
    next.labels?.updateObjectBlood({ hp: 20, maxHp: 80 });
    expect(healthText()).toContain('25/100');
  });
});

test.each([
  ['a tall monster', -80, 58],
  ['a small monster', 10, -32],
  ['a monster hardly taller than a person', -24, 0],
])('name and health are placed for the height of the figure: %s', (_case, offset, lift) => {
  sheetRequests.releaseOthers();
  Config.obj_config = { MA19: { ActStand: { start: 0, frame: 4, skip: 0, ftime: 100 } } };
  const names = Array.from({ length: 40 }, (_none, i) => [`${920 + i}`.padStart(6, '0'), `{0,${offset}}`]);
  files.contents.set('data/mon2/000900.plist', createSheetText(Object.fromEntries(names)));
  files.contents.set('data/mon2/000900.png', 'picture');
  const monster = createActor(MONSTER, '狼');
  monster.changestate(1, 0, { loop: true });
  for (let i = 0; i < 5; i++) {
    resourcesMgr.update();
    stage.run(0.05);
  }
  monster.updateselfskin(false);
  const places = ['lab_name', 'textBlood'].map((name) => tagOf(name)?.y);
  expect(places).toEqual([50 + lift, 87 + lift]);
});

test('the health text moves up for a name with two lines, and down again for one line', () => {
  const actor = createActor(PLAYER, '青云');
  const places = ['青云\\青城派[掌门]', '青云'].map((name) => {
    actor.labels?.changename(name);
    actor.labels?.setHeight(0);
    return tagOf('textBlood')?.y;
  });
  expect(places).toEqual([104, 87]);
});

describe('speech bubbles and damage numbers', () => {
  test.each([
    ['甲:集合 8:30', '甲：\\0集合 8:30'],
    ['甲:see IMG12', '甲：\\0[图片]'],
    ['nothing said', 'nothing said：\\0'],
  ])('the chat message "%s" appears in a bubble as "%s"', (text, shown) => {
    expect(formatBubbleText(text)).toBe(`\\c${rgbCode.Get2RGB(251).slice(1)}\\c${shown}`);
  });

  test('an actor has only one speech bubble, which disappears after three seconds', () => {
    const actor = createActor(PLAYER, 'x');
    const bubbles = () => mapLayer('roleTitelLayer')?.children[0]?.children.length;
    actor.labels?.showChatTxt('甲:一');
    stage.run(2);
    actor.labels?.showChatTxt('甲:二');
    stage.run(2);
    expect(bubbles()).toBe(1);
    stage.run(1.1);
    expect(bubbles()).toBe(0);
  });

  test('a damage number rises, fades and disappears, at the latest with its actor', () => {
    const actor = createActor(MONSTER, 'x');
    const numbers = () => [...(tagLayer('roleValueLayer')?.tags ?? [])] as TextTag[];
    actor.labels?.showvaule(SM.STRUCK, -17);
    stage.run(0.3);
    const [first] = numbers();
    expect(first?.text).toBe('-17');
    expect([first?.opacity, first?.y, first?.scale]).toEqual([255, 60, 1].map((value) => expect.closeTo(value, 0)));
    stage.run(0.5);
    expect(numbers()).toEqual([]);
    actor.labels?.showvaule(SM.STRUCK, 4);
    expect(numbers().map(({ text }) => text)).toEqual(['+4']);
    actor.labels?.clear();
    expect(numbers()).toEqual([]);
  });
});

describe('icons', () => {
  const icons = (list: Parameters<typeof TActorIcon.write>[0][]) =>
    list.map((icon) => TActorIcon.read(TActorIcon.write(icon)));
  const paths = (actor: ObjectRole) => actor.node.findComponents(ComAnim).map((ani) => ani.clipName);

  test('the pack numbers 2000 and 65534 stand for built-in icons', () => {
    const actor = createActor(PLAYER, 'x');
    actor.labels?.SetIcon(
      icons([
        { nFileIndex: 2000, nIconIndex: 3, nIconCount: 2, nPlayTimeTick: 90 },
        { nFileIndex: 65534, nIconIndex: 1, nIconCount: 9, nPlayTimeTick: 90 },
      ]),
    );
    expect(paths(actor)).toEqual(['icon-3-4', 'prguse3-295-295']);
  });

  test('a private icon is shown only on the own actor, until the server removes it', () => {
    Config.g_pak_list = ['own'];
    const icon = { nFileIndex: 0, nIconIndex: 1, nIconCount: 2, nPlayTimeTick: 90 };
    const secret = icons([{ ...icon, nSeeMode: 1 }]);
    const [other, own] = [createActor(PLAYER, 'x'), createActor(PLAYER, 'y', { id: OWN_ID })];
    for (const actor of [other, own]) actor.labels?.SetIconGif(secret);
    expect([paths(other), paths(own)]).toEqual([[], ['own-1-2']]);
    const [before] = own.node.findComponents(ComAnim);
    own.labels?.SetIconGif(secret);
    expect(own.node.findComponents(ComAnim)[0]).toBe(before);
    own.labels?.SetIconGif(icons([{ nFileIndex: -1 }]));
    stage.run(0.1);
    expect(paths(own)).toEqual([]);
  });
});

test('titles are seen only while the setting that hides them is off', () => {
  Config.g_pak_list = ['own'];
  Config.g_ClientConfig = { ...Config.g_ClientConfig, nShowUserIcon: 0 };
  const actor = createActor(PLAYER, 'x', { look: { nIcon: 3, sIconName: '镇守' } });
  const seen = [true, false, true].map((isHidden) => {
    Config.GlobalCfglist.ShowTitle = isHidden;
    actor.labels?.applySettings();
    return mapLayer('roleTitelLayer')?.find('obj_over/title_gp')?.active ?? false;
  });
  expect(seen).toEqual([false, true, false]);
});

test('a new title replaces the old one, and the next player on the node starts without a title', () => {
  files.contents.set('data/own/000000.plist', createSheetText({ '000003': '{0,0}' }));
  files.contents.set('data/own/000000.png', 'picture');
  Config.g_pak_list = ['own'];
  Config.g_ClientConfig = { ...Config.g_ClientConfig, nShowUserIcon: 0 };
  const title = () => mapLayer('roleTitelLayer')?.find('obj_over/title_gp/title_name')?.getComponent(GlyphText);
  const actor = nodePool.create();
  const names = ['青溪勇士', '镇守'].map((sIconName, index) => {
    setUpActor(actor, PLAYER, 'x', { look: { nIcon: 3, sIconName, btIconColor: 249 * index } });
    actor.labels?.updateTitle();
    stage.run(0.2);
    return [title()?.text, title()?.color];
  });
  expect(names).toEqual([
    ['青溪勇士', '#bea80a'],
    ['镇守', rgbCode.Get2RGB(249)],
  ]);
  nodePool.release(actor);
  setUpActor(nodePool.acquire(8), PLAYER, 'y', { id: 8 }).labels?.updateTitle();
  expect(title()?.text).toBe('');
});

test('a stall does not show the name that another player on the same node gave his', () => {
  const seller = createActor(PLAYER, 'x');
  seller.labels?.stallssetting(true);
  seller.labels?.stallsname('好剑');
  nodePool.release(seller);
  const { labels } = setUpActor(nodePool.acquire(8), PLAYER, 'y', { id: 8 });
  labels?.stallssetting(true);
  expect(labels?.stallText).toBe('');
});
