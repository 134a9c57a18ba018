import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { setSaveData } from '../../res/loading/save-data';
import { leaveNpc } from '../../ui/npc-window';
import { STATE_STAND } from '../actors/actor-fields';
import { ObjectRole } from '../actors/object-role';
import { setBodyColor } from '../actors/status-colours';
import { Mapdata } from '../map/map-data';
import { getMapLayerScript } from '../map/map-layer';
import { parseMapDescription, parseMapName, parseNavigation, parseSafeZones } from '../map/map-texts';
import { NO_MINIMAP } from '../map/minimap-picture';
import { applyLabelSettings } from '../registry/actor-updates';

/** Messages about the current map. */
export const mapHandlers: Handlers = {
  [SM.NEWMAP]: (message) => {
    const { type, file, id } = parseMapName(message.body);
    leaveNpc();
    Mapdata.cur_type = type;
    Mapdata.cur_id = id;
    setSaveData('PlayerMapID', id);
    const { param: x, tag: y, series } = message;
    EventMgr.raiseEvent('UPDATA_MAP', [file, x, y, series]);
  },

  [SM.CHANGEMAP]: (message) => {
    const { body } = message;
    const { type, file, id } = parseMapName(body);
    const { param: x, tag: y, series } = message;
    const { own } = ObjectRole;
    own?.changestate(STATE_STAND, own.cur_dir, { loop: true });
    leaveNpc();
    const isOtherType = type !== Mapdata.cur_type;
    Mapdata.cur_type = type;
    if (own) setBodyColor(own, Config.g_RoleBodyState);
    // The map type changes the format of health texts.
    if (isOtherType) applyLabelSettings();
    const isSame = id === Mapdata.cur_id;
    if (!isSame) EventMgr.raiseEvent('CLOSE_MINIMAP');
    const map = getMapLayerScript();
    if (body.includes('/') && isSame && map?.cur_x === x && map.cur_y === y) return;
    Mapdata.cur_id = id;
    // The map is only loaded when CLEAROBJECTS came before.
    if (!Config.g_customSkillMove) EventMgr.raiseEvent('UPDATA_MAP', [file, x, y, series]);
    Config.g_customSkillMove = true;
  },

  [SM.CLEAROBJECTS]: () => {
    Config.g_customSkillMove = false;
  },

  [SM.MAPDESCRIPTION]: (message) => {
    const { name, music } = parseMapDescription(message.body);
    Mapdata.cur_name = name;
    Mapdata.cur_music = music;
    const { record: crossesPlayers, param: crossesMonsters, tag: crossesNpcs } = message;
    Config.g_boNoAcrossHuman = crossesPlayers !== 1;
    Config.g_boNoAcrossMon = crossesMonsters !== 1;
    Config.g_boNoAcrossNpc = crossesNpcs !== 1;
    EventMgr.raiseEvent('UPDATEPOS');
    EventMgr.raiseEvent('PLAYMAPMUSIC');
  },

  [SM.SAFEPOINT]: ({ body }) => {
    Mapdata.safeZone = parseSafeZones(body);
    // The player may already stand in a safe zone.
    EventMgr.raiseEvent('UPDATEPOS');
  },

  [SM.NAVIGATIONINFO]: ({ body }) => {
    const { npcs, types } = parseNavigation(body);
    Mapdata.setdata(npcs, types);
  },

  [SM.READMINIMAP_OK]: ({ param: number }) => {
    const isWanted = Config.open_minimap;
    Config.open_minimap = false;
    if (isWanted) Config.isBigMapClosed = false;
    const picture = number - 1;
    EventMgr.raiseEvent(isWanted ? 'INIT_MINI_MAP_WIN' : 'DRAWMINIMAP', picture);
  },
  [SM.READMINIMAP_FAIL]: () => EventMgr.raiseEvent('DRAWMINIMAP', NO_MINIMAP),

  [SM.OPENDOOR_OK]: ({ param: x, tag: y }) => getMapLayerScript()?.opendoor({ x, y }),
  /** The player sees that the door stays closed, so no notice is needed. */
  [SM.OPENDOOR_LOCK]: () => {},
  [SM.CLOSEDOOR]: () => getMapLayerScript()?.closedoor(),
};
