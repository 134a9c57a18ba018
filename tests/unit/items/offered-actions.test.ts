import { expect, test } from 'vitest';
import { isTitle } from '../../../sandbox/items/item-kind';
import { itemKinds } from '../../../sandbox/items/item-kinds';
import { Config } from '../../../src/defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { itemButtons } from '../../../src/items/info/card-buttons';
import { getItemType } from '../../../src/items/rules/slots';
import { Owner } from '../sandbox/owner';
import { useBelongings } from './belongings';

useBelongings();

/** Players who together can use every item: one of each job and sex, each with a hero and with worn-out equipment. */
const people = () =>
  [0, 1, 2, 3, 4, 5].map((who) => {
    const owner = new Owner(undefined, { name: `客人${who}`, job: who >> 1, sex: who & 1, level: 60 });
    owner.ask(CM.HEROLOGON);
    for (const item of Object.values(owner.player.role.parts?.items.worn ?? {})) item.dura /= 2;
    return owner;
  });

/** For each button, sends its requests and returns the id of the answer that means success. */
const actions: Record<string, (owner: Owner, item: TClientItem) => number> = {
  使用: (owner, { MakeIndex: record, s }) => {
    const isBox = s.StdMode === 25;
    owner.ask(isBox ? CM.PACKAGEITEM : CM.EAT, { record, param: 1 });
    return isBox ? SM.PACKAGEITEM_OK : SM.EAT_OK;
  },
  学习: (owner, { MakeIndex: record }) => {
    owner.ask(CM.EAT, { record });
    return SM.EAT_OK;
  },
  装备: (owner, { MakeIndex: record, s }) => {
    // The field holds no negative numbers.
    owner.ask(CM.TAKEONITEM, { record, param: getItemType(s) & 0xffff });
    return SM.TAKEON_OK;
  },
  英雄使用: (owner, { MakeIndex: record }) => {
    owner.ask(CM.MASTERBAGTOHEROBAG, { record });
    owner.ask(CM.HEROEAT, { record });
    return SM.HEROEAT_OK;
  },
};

/** Offered, but refused to everybody: the hat is broken, and heroes can't use items for travel or repair. */
const REFUSED = [
  '残破斗笠 装备',
  ...['回城石', '随机传送石', '回城卷', '随机传送卷', '修复神水'].map((name) => `${name} 英雄使用`),
];

test('buttons to use, learn or wear an item work for at least one character, with known exceptions', () => {
  const everybody = people();
  const can = (name: string, action: (owner: Owner, item: TClientItem) => number) =>
    everybody.some((owner) => {
      owner.emptyBags();
      const item = owner.addItem(name);
      const before = owner.received.length;
      const done = action(owner, item);
      return owner.received.slice(before).some(({ ident }) => ident === done);
    });
  const wrong: string[] = [];
  for (const kind of itemKinds.values()) {
    if (isTitle(kind)) continue;
    const item = everybody[0]?.addItem(kind.Name);
    if (!item) continue;
    const words = [CardSource.BAG, CardSource.HERO].flatMap((from) => {
      Object.assign(Config, { g_OpenIdx: from, g_MoveItems: { Items: item, Index: -1 } });
      return itemButtons(item).captions;
    });
    for (const [word, action] of Object.entries(actions)) {
      const isOffered = words.includes(word);
      if ((isOffered || word === '装备') && isOffered !== can(kind.Name, action)) wrong.push(`${kind.Name} ${word}`);
    }
  }
  expect(wrong.sort()).toEqual(REFUSED.sort());
});
