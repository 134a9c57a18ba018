import type { MapNpc } from './map-texts';

/** What the servers tell of the current map, and of all maps for finding the way. */
class MapData {
  cur_id = '';
  cur_name = '';
  /** One character that classifies the map. */
  cur_type = '';
  /** Empty for none. */
  cur_music = '';
  /** Of all maps: map id, centre x, centre y, an unused token, half size. */
  safeZone: string[][] = [];
  private map_npc_data: MapNpc[] = [];
  npc_type: string[] = [];

  setdata(npcs: MapNpc[], types: string[]) {
    this.map_npc_data = npcs;
    this.npc_type = types;
  }

  /** The people of the current map. */
  getNPClist() {
    return this.map_npc_data.filter(({ mapid }) => mapid === this.cur_id);
  }
}

export const Mapdata = new MapData();
