import type { MapNpc } from './map-texts';

/** On maps of this type, players show their health as a percentage, and the server does not turn the own actor. */
export const PERCENTAGE_MAP_TYPE = '1';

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
  /** NPCs of all maps. */
  private map_npc_data: MapNpc[] = [];
  /** Groups into which the list for navigation divides the NPCs. */
  npc_type: string[] = [];

  /** Stores the NPCs for navigation and their groups. */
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
