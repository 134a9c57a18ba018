import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { createDropItem } from '../../../src/defs/records/drop-item';
import type { TClientItem } from '../../../src/defs/records/item';
import type { TClientMagic } from '../../../src/defs/records/magic';
import { EventMgr } from '../../../src/engine/event-bus';
import { practiseSkill, renewWards, runOncePerSecond } from '../../../src/play/auto/buffs';
import { autoflow } from '../../../src/play/auto/hunting';
import { roaming } from '../../../src/play/auto/roaming';
import { clickNPC } from '../../../src/play/fight/clicks';
import { addhalo } from '../../../src/play/fight/target-lock';
import { Movemodule, Objectcontrol, Skillmodule } from '../../../src/play/index';
import { setSaveData } from '../../../src/res/loading/save-data';
import { setItemlist } from '../../../src/world/ground/item-filter';
import { mapItems } from '../../../src/world/ground/map-items';
import { runFrames, showActor } from '../world/living';
import { createPlayer, takeRequests, useMapPlayer } from './walker';

useMapPlayer();

const MONSTER_LOOK = { race: 20, look: 1 };
const createSkill = (sMagicName: string, btEffect: number, wMagicId: number) =>
  ({
    Def: { sMagicName, btEffect, wMagicId, wSpell: 0, btTrainLv: 3, btDefSpell: 0, w02: 0, dwDelayTime: 0 },
    Level: 1,
  }) as TClientMagic;

beforeEach(() => {
  mapItems.ClearItem();
  Config.g_BagItemsList = [null];
  Config.g_UserMagicList = [];
  Config.g_ClientConfig = { Params: [0, 0, 0, 0, 1] };
  setSaveData('AllItemList', JSON.stringify({ 铁剑: { itemname: '铁剑', prompt: true, ispickup: false } }));
  setItemlist();
});

/** The player, who begins to hunt and can carry more items. */
function startHunting() {
  const own = createPlayer();
  Config.autohookstate = true;
  Object.assign(own.m_Abil, { HP: 50, MaxHP: 100, MP: 50, MaxMP: 50, Weight: 1, MaxWeight: 9 });
  return own;
}

const dropItemAt = (id: number, x: number, y: number, Name = '铁剑') =>
  mapItems.AddItemToMap(createDropItem({ id, x, y, Name }));

test.each<[string, () => void, string]>([
  ['the player walks to a wanted item', () => dropItemAt(5, 23, 20), 'walk'],
  ['the player ignores an unwanted item', () => dropItemAt(5, 23, 20, '破布'), 'roam'],
  [
    'the player ignores an item that he could not pick up',
    () => [dropItemAt(5, 23, 20), Config.g_cannotPick.set(5, 0)],
    'roam',
  ],
  [
    'the player walks to a new item with the id of one that he could not pick up',
    () => {
      dropItemAt(5, 24, 20);
      Config.g_cannotPick.set(5, 0);
      mapItems.DelItemFromMap(5);
      dropItemAt(5, 23, 20);
    },
    'walk',
  ],
  [
    'a monster that is nearer than an item becomes the target',
    () => [dropItemAt(5, 26, 20), showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK })],
    'lock',
  ],
  [
    'a tap on a dead monster does not make it the target',
    () => {
      const corpse = showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK });
      corpse.is_die = true;
      clickNPC([corpse, 1, { x: 0, y: 0 }]);
    },
    'roam',
  ],
  [
    'an item comes before a nearer monster if the setting says so',
    () => {
      Config.GlobalCfglist.pickItemsFirst = true;
      dropItemAt(5, 26, 20);
      showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK });
    },
    'walk',
  ],
])('during automatic fighting, %s', (_case, arrange, expected) => {
  startHunting();
  arrange();
  runFrames();
  autoflow();
  const goal = Config.moveing && !roaming.randPos ? 'walk' : 'roam';
  expect(Config.lockingID === 9 ? 'lock' : goal).toBe(expected);
});

test('during automatic fighting, the player walks to the nearest item unless he has a target', () => {
  startHunting();
  const goal = () => {
    autoflow();
    return Movemodule.move_list.at(-1)?.x;
  };
  dropItemAt(5, 27, 20);
  dropItemAt(6, 25, 20);
  expect(goal()).toBe(25);
  dropItemAt(7, 23, 20);
  expect(goal()).toBe(23);
  addhalo(showActor({ id: 9, x: 20, y: 24, ...MONSTER_LOOK }));
  dropItemAt(8, 22, 20);
  expect(goal()).not.toBe(22);
});

test('automatic fighting prefers healing, then the area spell, then the single-target spell', () => {
  const own = startHunting();
  Config.g_UserMagicList = [createSkill('治愈术', 2, 2), createSkill('火墙', 22, 22), createSkill('雷电术', 8, 11)];
  showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK });
  // Dead monsters do not count for the area spell.
  showActor({ id: 10, x: 24, y: 20, ...MONSTER_LOOK }).is_die = true;
  runFrames();
  Config.lockingID = 9;
  const cast = () => {
    Config.activate_skilluse = 0;
    autoflow();
    return Config.activate_skilluse;
  };
  Object.assign(Config.GlobalCfglist, {
    ds_cure: true,
    ds_cure_list: '治愈术',
    ds_limit_slider: 60,
    ds_time_slider: 0,
  });
  Object.assign(Config.GlobalCfglist, { group_ds: true, group_ds_list: '火墙', group_skill_num: 1 });
  Object.assign(Config.GlobalCfglist, { single_ds: true, single_ds_list: '雷电术' });
  expect(cast()).toBe(2);
  expect(Config.activate_skillpos).toEqual(own.grid);
  own.m_Abil.HP = 100;
  expect(cast()).toBe(22);
  // He has no mana for the group spell.
  const [, wall] = Config.g_UserMagicList;
  if (wall) wall.Def.btDefSpell = 51;
  expect(cast()).toBe(8);
  if (wall) wall.Def.btDefSpell = 50;
  expect(cast()).toBe(22);
  Config.GlobalCfglist.group_skill_num = 2;
  expect(cast()).toBe(8);
});

test('automatic fighting poisons each new target twice before it casts other spells', () => {
  startHunting();
  Config.g_UserMagicList = [createSkill('施毒术', 4, 6), createSkill('雷电术', 8, 11)];
  Object.assign(Config.GlobalCfglist, { poison_ds: true, single_ds: true, single_ds_list: '雷电术' });
  Config.g_autohookpoison = 2;
  showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK });
  const cast = () => {
    autoflow();
    return Config.activate_skilluse;
  };
  expect(cast()).toBe(4);
  Config.g_autohookpoison = 1;
  expect(cast()).toBe(4);
  Config.g_autohookpoison = 2;
  expect(cast()).toBe(8);
});

test('automatic fighting uses poison powder from the bag only if the setting allows it', () => {
  startHunting();
  Config.g_ClientConfig = { Params: [0, 0, 0, 0, 0] };
  Config.g_BagItemsList = [{ s: { Name: '灰色药粉' } } as TClientItem, null];
  Config.g_UserMagicList = [createSkill('施毒术', 4, 6), createSkill('雷电术', 8, 11)];
  Object.assign(Config.GlobalCfglist, { poison_ds: true, single_ds: true, single_ds_list: '雷电术' });
  showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK });
  const casts = [false, true].map((d_autoskill_3) => {
    Config.GlobalCfglist.d_autoskill_3 = d_autoskill_3;
    autoflow();
    return Config.activate_skilluse;
  });
  expect(casts).toEqual([8, 4]);
});

test('the assistant casts protective spells on the player himself even if he has a target', () => {
  const own = startHunting();
  Config.autohookstate = false;
  Skillmodule.onanalyzeJson([{ type: 11, id: 14, name: '幽灵盾', mode: 5 }]);
  Config.g_UserMagicList = [createSkill('幽灵盾', 11, 14)];
  Config.GlobalCfglist.d_autoskill_5 = true;
  addhalo(showActor({ id: 9, x: 23, y: 20, ...MONSTER_LOOK }));
  takeRequests();
  renewWards(own);
  expect(takeRequests()).toEqual(['SPELL 20,20 14']);
});

test('without a monster in sight the player walks around, and automatic fighting ends when he dies', () => {
  startHunting();
  autoflow();
  expect(Config.moveing).toBe(true);
  const told: unknown[] = [];
  EventMgr.addEventListener('ONHOOK', (state) => told.push(state));
  Config.roledielock = true;
  autoflow();
  expect(told).toEqual(['0']);
});

test.each([
  ['is cast if no other spell is waiting', false, 31],
  ['does not replace a waiting spell', true, 5],
])('the automatic shield spell %s', (_case, use_skill, expected) => {
  const own = startHunting();
  Config.autohookstate = false;
  Config.GlobalCfglist.f_autoskill_1 = true;
  Config.g_UserMagicList = [createSkill('魔法盾', 29, 31)];
  Config.activate_skilltype = 5;
  Object.assign(Objectcontrol, { use_skill });
  runOncePerSecond(own);
  expect(Config.activate_skilltype).toBe(expected);
});

test('automatic practice of a skill does not replace a waiting spell', () => {
  const own = startHunting();
  Config.autohookstate = false;
  Object.assign(Config.GlobalCfglist, { exercise: true, exercise_list: '魔法盾' });
  Config.g_UserMagicList = [createSkill('魔法盾', 29, 31)];
  Config.activate_skilltype = 5;
  const practised = [true, false].map((use_skill) => {
    Object.assign(Objectcontrol, { use_skill });
    practiseSkill(own);
    return Config.activate_skilltype;
  });
  expect(practised).toEqual([5, 31]);
});
