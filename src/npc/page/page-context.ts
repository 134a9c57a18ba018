import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { measureWidth } from '../../engine/text/measure';
import { getMissGloba } from '../../ui/mission-globals';
import { findImg } from '../dialog-pictures';
import type { PageContext } from '../markup/pen';

/** Finds an item that an NPC's page shows: one that the server has sent only for display, or else the player's own. */
export function findPageItem(id: number) {
  const hasId = (item: TClientItem | null) => item?.MakeIndex === id;
  // Items for display have the number in both fields.
  const displayItem = Config.g_Showitem.find((item) => item.s.nIdx === id && hasId(item));
  if (displayItem) return { item: displayItem, isDisplayOnly: true };
  const ownItem = Config.g_BagItemsList.find(hasId) ?? Config.g_UserItemList.find(hasId);
  return ownItem ? { item: ownItem, isDisplayOnly: false } : null;
}

/** What the layout of an NPC's pages depends on at this moment, such as the text size and the loaded pictures. */
export const createPageContext = (): PageContext => ({
  textSize: Config.g_npcTxtSize,
  packs: Config.g_pak_list,
  npcPacks: Config.g_imgNpcPak,
  measure: measureWidth,
  pictureSize: findImg,
  globalValue: (name) => getMissGloba(name),
  findItem: findPageItem,
});
