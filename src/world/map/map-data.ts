import type { MapNpc } from './map-texts';

/** Data from the server about the current map, and about all maps for navigation. */
class MapData {
  cur_id = '';
  cur_name = '';
  /** One character that classifies the map. */
  cur_type = '';
  /** File name of the music; empty for none. */
  cur_music = '';
  /** Safe zones of all maps: map id, centre x, centre y, an unused token, half size. */
  safeZone: string[][] = [];
  private map_npc_data: MapNpc[] = [];
  npc_type: string[] = [];

  setdata(npcs: MapNpc[], types: string[]) {
    this.map_npc_data = npcs;
    this.npc_type = types;
  }

  /** The NPCs of the current map. */
  getNPClist() {
    return this.map_npc_data.filter(({ mapid }) => mapid === this.cur_id);
  }
}

export const Mapdata = new MapData();
