import { expect, test } from 'vitest';
import { seeded } from '../../../sandbox/data/random';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as Cell } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { dropOnCell } from '../../../src/items/drop-rules';
import { bagDeeds } from '../../../src/items/info/deeds/bag-deeds';
import { askFromBag, delBagItemByName } from '../../../src/items/lists/bag';
import { askForBag } from '../../../src/items/lists/requests-in-flight';
import { blessbottle, sendDropItem } from '../../../src/items/net/requests';
import { checkItemCanBreakUp, piecesOf } from '../../../src/items/rules/stacks';
import { stage } from '../stage';
import { be, useBelongings } from './belongings';
import { enterWorld, held } from './own-world';

useBelongings();

test('stacks on a slow line: with late answers, refusals and cuts, client and server end with the same', () => {
  for (let seed = 0; seed < 300; seed++) {
    Config.resetConfig();
    Config.verify_through = true;
    be({ MaxWeight: 9999 });
    const { world, faults, exchange, cut, belongings } = enterWorld(`${seed}`, 1);
    const random = seeded(`${seed}`);
    const below = (count: number) => Math.floor(random() * count);
    const pick = <T>(list: readonly T[]) => list[below(list.length)];
    const some = (it: TClientItem) => 1 + below(piecesOf(it) - 1);
    for (const items of [{ 小红药: 3 }, { 小红药: 12 }, { 小红药: 5 }, { 小红药: 20 }])
      world.order({ give: { items } });
    exchange();
    faults.refuse([CM.EAT, CM.DROPITEM, CM.PACKAGEITEM, CM.OVERLAPDRUG, CM.OVERLAPITEM], { every: 3 });

    const deeds = [
      (it: TClientItem) => delBagItemByName(it.s.Name),
      (it: TClientItem) => bagDeeds['叠加']?.({ item: it, slot: -1, count: 0 }),
      (it: TClientItem) => {
        const target = pick(held(Config.g_BagItemsList));
        const index = Config.g_BagItemsList.indexOf(target ?? null);
        const source = { dragItemType: Cell.bagItem, itemData: it, indexInList: Config.g_BagItemsList.indexOf(it) };
        if (target) dropOnCell(source, { type: Cell.bagItem, index, item: target });
      },
      (it: TClientItem) => piecesOf(it) > 1 && askFromBag(it, blessbottle(it, some(it))),
      (it: TClientItem) => askFromBag(it, sendDropItem(it, some(it))),
      askForBag,
    ];
    for (let round = 0; round < 25; round++) {
      const it = pick(held(Config.g_BagItemsList).filter((one) => checkItemCanBreakUp(one)));
      if (it) pick(deeds)?.(it);
      exchange(below(3), below(5));
      if (below(40) === 0) cut();
      if (below(40) === 0) stage.clock.advance(4000);
    }
    for (let times = 0; times < 4; times++) exchange();
    const { client, server } = belongings();
    expect(client.bag, `seed ${seed}`).toEqual(server.bag);
  }
}, 120_000);
