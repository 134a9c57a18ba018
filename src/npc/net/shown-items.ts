import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import type { Handlers } from '../../net/dispatcher';

/** A later record of an item takes the place of the earlier one. */
function keep(list: TClientItem[], items: readonly TClientItem[]) {
  for (const item of items) {
    const known = list.findIndex(({ MakeIndex }) => MakeIndex === item.MakeIndex);
    if (known < 0) list.push(item);
    else list[known] = item;
  }
}

/** Items that come before the page which shows them. */
export const shownItemHandlers: Handlers = {
  [SM.NPCITEMSHOW]: ({ body }) => keep(Config.g_Showitem, body),
  [SM.NEWGUIITEMSHOW]: ({ body }) => keep(Config.g_fleixbleItemShow, body),
};
