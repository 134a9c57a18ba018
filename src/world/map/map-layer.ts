import { Config } from '../../defs/config';
import { releasePlayer } from '../../defs/may-act';
import { EventMgr } from '../../engine/event-bus';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { gameSocket } from '../../net/game-gate';
import { send } from '../../net/send';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { ALERT_TYPE, handlerAlert } from '../../ui/alert';
import type { ObjectRole } from '../actors/object-role';
import { requestOpenDoor } from '../net/requests';
import { object_list } from '../registry/object-list';
import { AStart } from './a-start';
import type { Cell } from './directions';
import { grid_x, grid_y } from './grid';
import { getFlagByGridPos, readMapGrid, readOldMapGrid } from './grid-file';
import { addMapLayers, type MapLayerName } from './map-layers';
import { MapTiles } from './map-tiles';
import { loadMinimap, NO_MINIMAP } from './minimap-picture';
import { openDoorCells, pointlegality, testStep } from './walk-matrix';

/** Pixels by which corpses count as farther back: living actors up to three rows behind are drawn over them. */
const CORPSE_DEPTH_PIXELS = 100;
/** On a shared cell the own actor is drawn in front. */
const OWN_ACTOR_DEPTH = 0.5;
/** How far in front an actor is drawn. */
const depth = ({ node, is_die, isMe }: ObjectRole) =>
  (isMe ? OWN_ACTOR_DEPTH : 0) - Math.floor(node.y + (is_die ? CORPSE_DEPTH_PIXELS : 0));

/**
 * The map on the screen. Cell (x, y) lies at the pixel (48 x, −32 y). Everything on the map is a child of one of the
 * layers.
 */
export class MapLayer extends Component {
  /** File name of the map that is shown. */
  sceneid = '';
  /** Size in cells; 0 until the map has been read. */
  mapMaxX = 0;
  mapMaxY = 0;
  /** The cell around which the map is drawn. */
  cur_x = 0;
  cur_y = 0;
  /** A door on the map is open. */
  isopendoor = false;
  /** Flags of all cells, as `MapGrid` explains them. */
  private map_flags: Int8Array[] = [];
  /** Each server has all its maps in one of two file formats. */
  private readonly isCurrentFormat = Config.mapType;
  private tiles: MapTiles | null = null;
  /** Number of the picture that lies under the tiles. */
  private minimapNumber = NO_MINIMAP;

  protected override onLoad() {
    const { node } = this;
    node.setAnchor(0, 1);
    // The map moves with every step of the player. As a render group, it moves as a whole.
    node.isRenderGroup = true;
    addMapLayers(node);
    // The dots of the actors are only visible on the minimaps.
    this.getLayer('roleMarkLayer').active = false;
    this.tiles = new MapTiles(this.getLayer('mapBlockLayer'), this.isCurrentFormat);
    this.schedule(() => this.SceneHeartbeat(), 0.5);
    this.listen('DRAWMINIMAP', (number) => this.loadMinimapPicture(number));
  }

  protected override onDestroy() {
    this.tiles?.dispose();
  }

  // ---- the map

  /** Shows a map around a cell. On a new map or cell, the player cannot act until the map has been loaded. */
  enterMap(file: string, x: number, y: number) {
    if (file === this.sceneid && x === this.cur_x && y === this.cur_y) releasePlayer('map');
    // After a lost connection the map is the same. It stays on the screen until it is drawn again.
    if (file !== this.sceneid) {
      this.loadMinimapPicture(NO_MINIMAP);
      this.tiles?.startMap(file, 0, 0);
    }
    this.sceneid = file;
    this.cur_x = x;
    this.cur_y = y;
    this.isopendoor = false;
    this.loadmapdata();
  }

  /** Loads size, flags and walk matrix of the map, then draws it. */
  private loadmapdata() {
    const file = this.sceneid;
    this.mapMaxX = 0;
    this.mapMaxY = 0;
    const hasLeftMap = () => !this.isValid || file !== this.sceneid;
    const onError = () => {
      if (hasLeftMap()) return;
      const retry = () => {
        if (!hasLeftMap()) this.loadmapdata();
      };
      // Without a connection, this notice must not replace the one that reconnects, which also loads the map again.
      const isVital = gameSocket.isConnected;
      handlerAlert({ type: ALERT_TYPE.NOTICE, content: `地图文件加载错误！${file}`, sF: retry, isVital });
    };
    // In the old format, a second file tells which cells are walkable.
    if (!this.isCurrentFormat) AStart.obsdata(file, onError);
    const path = this.isCurrentFormat ? (`map/${file}.bin` as const) : (`data/mapdata/mapbin/${file}.bin` as const);
    resourcesMgr.resLoad(path, (bytes) => {
      if (hasLeftMap()) return;
      const grid = bytes && (this.isCurrentFormat ? readMapGrid(bytes) : readOldMapGrid(bytes));
      if (!grid) return onError();
      this.map_flags = grid.flags;
      if (grid.matrix) AStart.setMapData(file, grid.matrix);
      this.mapMaxX = grid.width;
      this.mapMaxY = grid.height;
      this.tiles?.startMap(file, grid.width, grid.height);
      this.updateSize();
      this.drawmap(this.cur_x, this.cur_y);
      this.onLocation();
    });
  }

  /** Draws the map around the player's cell. If the map isn't loaded yet, the cell is kept for later. */
  drawmap(x: number, y: number) {
    this.cur_x = x;
    this.cur_y = y;
    if (this.mapMaxX) this.tiles?.drawAround({ x, y });
  }

  /** Releases the pictures that are far from the player. */
  clearMapImage() {
    this.tiles?.releaseFar();
  }

  /** Announces the player's cell once the map has been drawn. */
  onLocation(x = 0, y = 0) {
    this.cur_x = x || this.cur_x;
    this.cur_y = y || this.cur_y;
    EventMgr.raiseEvent('LocationLoad', [this.cur_x, this.cur_y]);
  }

  /** Loads a small picture of the whole map, shown under the tiles while they load. The server sends its number. */
  private loadMinimapPicture(number: number) {
    this.minimapNumber = number;
    loadMinimap(number, (frame) => {
      if (this.isValid && this.minimapNumber === number) this.setThumb(frame);
    });
  }

  /** Shows a small picture of the whole map, stretched to its size, under the tiles while they load. */
  private setThumb(frame: SpriteFrame | null) {
    const sprite = this.node.ensureComponent(Sprite);
    sprite.hasFixedSize = true;
    sprite.frame = frame;
    this.updateSize();
  }

  /** Gives the nodes of the map and its ground the size of the map in pixels. */
  private updateSize() {
    const nodes = [this.node, this.getLayer('groundBottomLayer'), this.getLayer('groundTopLayer')];
    for (const node of nodes) node.setSize(grid_x * this.mapMaxX, grid_y * this.mapMaxY);
  }

  /** Called at a change of map: removes effects on the ground whose pictures the server has named (`showmapevent`). */
  clearMapEveEff() {
    for (const effect of [...this.getLayer('groundBottomLayer').children])
      if (effect.name.includes('MapEveEff')) effect.destroy();
  }

  // ---- cells

  /** Whether a cell may be entered. */
  pointlegality(cell: Cell) {
    return pointlegality(AStart.cur_matx, cell);
  }

  /** Whether the map allows a step. Asks the server to open a closed door, even if the caller ignores the result. */
  CanMove(cell: Cell, direction: number, steps: number) {
    const { free, door } = testStep(AStart.cur_matx, cell, direction, steps, this.isopendoor);
    if (door) send(requestOpenDoor(door.cell, door.number));
    return free;
  }

  getFlagByGridPos({ x, y }: Cell) {
    return getFlagByGridPos(this.map_flags, x, y);
  }

  /** The server has opened a door: its cells can be entered, and steps no longer ask for it. */
  opendoor({ x, y }: Cell) {
    if (AStart.cur_matx && openDoorCells(AStart.cur_matx, x, y)) this.isopendoor = true;
  }

  /** The server has closed a door: a step into a door asks it again to open. */
  closedoor() {
    this.isopendoor = false;
  }

  // ---- depth

  /** Sorts the actors: those lower on the screen are drawn later, and so in front. Also hides empty layers. */
  SceneHeartbeat() {
    for (const name of ['xunluLayer', 'roleTitelLayer'] as const) {
      const layer = this.getLayer(name);
      layer.active = layer.children.length > 0;
    }
    const depths = new Map(object_list.map((actor) => [actor, depth(actor)]));
    object_list.sort((a, b) => (depths.get(a) ?? 0) - (depths.get(b) ?? 0));
    for (const [index, { node, parts }] of object_list.entries()) {
      if (node.siblingIndex !== index) node.siblingIndex = index;
      if (parts.sp.hasNode && parts.sp.node.siblingIndex !== index) parts.sp.node.siblingIndex = index;
    }
  }

  private getLayer(name: MapLayerName) {
    const layer = this.node.child(name);
    if (!layer) throw new Error(`the map has no ${name}`);
    return layer;
  }
}

/** The map on the screen, when there is one. */
export const getMapLayerScript = () => Config.CurScene?.maplayer?.getComponent(MapLayer) ?? null;
