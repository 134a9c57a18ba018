import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { measureWidth } from '../../engine/text/measure';
import { getMissGloba } from '../../ui/mission-globals';
import { findImg } from '../dialog-pictures';
import type { PageContext } from '../markup/pen';

/** Finds an item by `MakeIndex`: one that was sent only for pages, whose `nIdx` is the same, or the player's own. */
export function findPageItem(id: number) {
  const hasId = (item: TClientItem | null) => item?.MakeIndex === id;
  const displayItem = Config.g_Showitem.find((item) => item.s.nIdx === id && hasId(item));
  if (displayItem) return { item: displayItem, isDisplayOnly: true };
  const ownItem = Config.g_BagItemsList.find(hasId) ?? Config.g_UserItemList.find(hasId);
  return ownItem ? { item: ownItem, isDisplayOnly: false } : null;
}

/** What the pages need to know of the game, at this moment. */
export const createPageContext = (): PageContext => ({
  textSize: Config.g_npcTxtSize,
  packs: Config.g_pak_list,
  npcPacks: Config.g_imgNpcPak,
  measure: measureWidth,
  pictureSize: findImg,
  globalValue: (name) => getMissGloba(name),
  findItem: findPageItem,
});
