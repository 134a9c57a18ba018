import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { measureWidth } from '../../engine/text/measure';
import { getMissGloba } from '../../ui/mission-globals';
import { findImg } from '../dialog-pictures';
import type { Surroundings } from '../markup/pen';

/** Finds the player's own items by `MakeIndex`. Items that were sent only for pages must have the same `nIdx` too. */
export function itemOf(id: number) {
  const isMeant = (item: TClientItem | null) => item?.MakeIndex === id;
  const shown = Config.g_Showitem.find((item) => item.s.nIdx === id && isMeant(item));
  if (shown) return { item: shown, isShown: true };
  const own = Config.g_BagItemsList.find(isMeant) ?? Config.g_UserItemList.find(isMeant);
  return own ? { item: own, isShown: false } : null;
}

/** What the pages need to know of the game, at this moment. */
export const surroundings = (): Surroundings => ({
  textSize: Config.g_npcTxtSize,
  packs: Config.g_pak_list,
  npcPacks: Config.g_imgNpcPak,
  measure: measureWidth,
  sizeOf: findImg,
  globalOf: (name) => getMissGloba(name),
  itemOf,
});
