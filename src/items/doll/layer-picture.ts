import { Config } from '../../defs/config';
import { HUM_WIN_POS, HUM_WIN_POS_MORLAN } from '../../defs/doll-offsets';
import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { Sprite } from '../../engine/pictures/sprite';
import { showPicture } from '../cells/item-pictures';

const DOLL_PARTS = new Map([
  [U_Type.WEAPON, 'EQUIP_WEAPON'],
  [U_Type.DRESS, 'EQUIP_CLOTHES'],
  [U_Type.HELMET, 'EQUIP_HAT'],
  [U_Type.SHIELD, 'EQUIP_SHIELD'],
  [U_Type.FASHIONWEAPON, 'FASHION_WEAPON'],
  [U_Type.FASHIONDRESS, 'FASHION_CLOTHES'],
  [U_Type.FASHIONHELMET, 'FASHION_HAT'],
] as const);

/** On the doll, a worn item has another picture than its icon in the bag. */
export const wornPicture = ({ s }: TClientItem) => ({ id: s.Looks, kind: 'stateitem' });

/** Shows a worn item on the doll, at the place of its slot. */
export function showOnDoll(sprite: Sprite, item: TClientItem | null, slot: number) {
  const part = DOLL_PARTS.get(slot);
  const places = Config.g_GameType === 1 ? HUM_WIN_POS_MORLAN : HUM_WIN_POS;
  showPicture(sprite, item && wornPicture(item), () => {
    const { frame, node } = sprite;
    if (part && frame) node.setPosition(places[`${part}_POSX`] + frame.offsetX, places[`${part}_POSY`] - frame.offsetY);
  });
}
