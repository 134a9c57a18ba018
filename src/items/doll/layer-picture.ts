import { Config } from '../../defs/config';
import { HUM_WIN_POS, HUM_WIN_POS_MORLAN } from '../../defs/doll-offsets';
import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { Sprite } from '../../engine/pictures/sprite';
import { showPicture } from '../cells/item-pictures';

/** Names of the slots in the tables of offsets. */
const OFFSET_NAMES = new Map([
  [U_Type.WEAPON, 'EQUIP_WEAPON'],
  [U_Type.DRESS, 'EQUIP_CLOTHES'],
  [U_Type.HELMET, 'EQUIP_HAT'],
  [U_Type.SHIELD, 'EQUIP_SHIELD'],
  [U_Type.FASHIONWEAPON, 'FASHION_WEAPON'],
  [U_Type.FASHIONDRESS, 'FASHION_CLOTHES'],
  [U_Type.FASHIONHELMET, 'FASHION_HAT'],
] as const);

/** The picture of a worn item on the doll, which differs from its icon in the bag. */
export const wornPicture = ({ s }: TClientItem) => ({ id: s.Looks, kind: 'stateitem' });

/** Shows the picture of a worn item on the doll, at the offset of its slot. */
export function showWornPicture(sprite: Sprite, item: TClientItem | null, slot: number) {
  const offsetName = OFFSET_NAMES.get(slot);
  // On servers of type 1, the parts of the doll stand in other places.
  const offsets = Config.g_GameType === 1 ? HUM_WIN_POS_MORLAN : HUM_WIN_POS;
  showPicture(sprite, item && wornPicture(item), () => {
    const { frame, node } = sprite;
    if (!offsetName || !frame) return;
    const x = offsets[`${offsetName}_POSX`] + frame.offsetX;
    const y = offsets[`${offsetName}_POSY`] - frame.offsetY;
    node.setPosition(x, y);
  });
}
