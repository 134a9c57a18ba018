import type { Cell } from './directions';
import { Mapdata } from './map-data';

/** Whether a cell lies in a safe zone of the current map, a square in which nobody can be hurt. */
export function is_in_safezone({ x, y }: Cell): boolean {
  return Mapdata.safeZone.some(([map, centerX, centerY, , halfSize]) => {
    if (halfSize === undefined || map !== Mapdata.cur_id) return false;
    return Math.abs(x - Number(centerX)) <= Number(halfSize) && Math.abs(y - Number(centerY)) <= Number(halfSize);
  });
}
