import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { measureWidth } from '../../engine/text/measure';
import { getMissGloba } from '../../ui/mission-globals';
import { findImg } from '../dialog-pictures';
import type { Surroundings } from '../markup/pen';

/** An item that the server sent for pages goes by two numbers, those of the player by one. */
export function itemOf(id: number) {
  const isMeant = (item: TClientItem | null) => item?.MakeIndex === id;
  const shown = Config.g_Showitem.find((item) => item.s.nIdx === id && isMeant(item));
  if (shown) return { item: shown, isShown: true };
  const own = Config.g_BagItemsList.find(isMeant) ?? Config.g_UserItemList.find(isMeant);
  return own ? { item: own, isShown: false } : null;
}

/** The game as pages know it. */
export const surroundings = (): Surroundings => ({
  textSize: Config.g_npcTxtSize,
  packs: Config.g_pak_list,
  npcPacks: Config.g_imgNpcPak,
  measure: measureWidth,
  sizeOf: findImg,
  globalOf: (name) => getMissGloba(name),
  itemOf,
});
