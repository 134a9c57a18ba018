import { Config } from '../../defs/config';
import { lift } from '../../defs/may-act';
import { EventMgr } from '../../engine/event-bus';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { gameSocket } from '../../net/game-gate';
import { send } from '../../net/send';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { handlerAlert } from '../../ui/alert';
import type { ObjectRole } from '../actors/object-role';
import { requestOpenDoor } from '../net/requests';
import { object_list } from '../registry/object-list';
import { AStart } from './a-start';
import type { Cell } from './directions';
import { grid_x, grid_y } from './grid';
import { getFlagByGridPos, readMapGrid, readOldMapGrid } from './grid-file';
import { addMapLayers, type MapLayerName } from './map-layers';
import { MapTiles } from './map-tiles';
import { loadMinimap } from './minimap-picture';
import { openDoorCells, pointlegality, testStep } from './walk-matrix';

/** The dead lie lower than they are: behind the living up to three rows above them. */
const CORPSE_SHIFT = 100;
/** Where players share a cell, each sees himself in front. */
const OWN_SHIFT = 0.5;
const depth = ({ node, is_die, isMe }: ObjectRole) =>
  (isMe ? OWN_SHIFT : 0) - Math.floor(node.y + (is_die ? CORPSE_SHIFT : 0));

/**
 * The world on the screen. A cell's point lies at (48 x, −32 y); everything that stands on the map hangs in one of the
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
  /** Some door stands open. */
  isopendoor = false;
  private map_flags: Int8Array[] = [];
  private readonly isCurrentFormat = Config.mapType;
  private tiles: MapTiles | null = null;
  /** Number of the picture that lies under the tiles. */
  private thumb = -1;

  protected override onLoad() {
    const { node } = this;
    node.setAnchor(0, 1);
    // It moves with every step of the player.
    node.drawnApart = true;
    addMapLayers(node);
    // Only the minimaps show where everybody is.
    this.layer('roleMarkLayer').active = false;
    this.tiles = new MapTiles(this.layer('mapBlockLayer'), this.isCurrentFormat);
    this.schedule(() => this.SceneHeartbeat(), 0.5);
    this.listen('DRAWMINIMAP', (number) => this.loadThumb(number));
  }

  protected override onDestroy() {
    this.tiles?.dispose();
  }

  // ---- the map

  enterMap(file: string, x: number, y: number) {
    if (file === this.sceneid && x === this.cur_x && y === this.cur_y) lift('map');
    // After a lost connection it is the same map, which stays on the screen until it is drawn anew.
    if (file !== this.sceneid) {
      this.loadThumb(-1);
      this.tiles?.begin(file, 0, 0);
    }
    this.sceneid = file;
    this.cur_x = x;
    this.cur_y = y;
    this.isopendoor = false;
    this.loadmapdata();
  }

  private loadmapdata() {
    const file = this.sceneid;
    this.mapMaxX = 0;
    this.mapMaxY = 0;
    const isLeft = () => !this.isValid || file !== this.sceneid;
    const failed = () => {
      if (isLeft()) return;
      const again = () => isLeft() || this.loadmapdata();
      // With a lost line the map comes anew: that question is not to make room for this one.
      const isVital = gameSocket.isConnected;
      handlerAlert({ type: 1, content: `地图文件加载错误！${file}`, sF: again, isVital });
    };
    if (!this.isCurrentFormat) AStart.obsdata(file, failed);
    const path = this.isCurrentFormat ? (`map/${file}.bin` as const) : (`data/mapdata/mapbin/${file}.bin` as const);
    resourcesMgr.resLoad(path, (bytes) => {
      if (isLeft()) return;
      const grid = bytes && (this.isCurrentFormat ? readMapGrid(bytes) : readOldMapGrid(bytes));
      if (!grid) return failed();
      this.map_flags = grid.flags;
      if (grid.matrix) AStart.setMapData(file, grid.matrix);
      this.mapMaxX = grid.width;
      this.mapMaxY = grid.height;
      this.tiles?.begin(file, grid.width, grid.height);
      this.fitSize();
      this.drawmap(this.cur_x, this.cur_y);
      this.onLocation();
    });
  }

  /** The player stands here now, also on a map that still has to come. */
  drawmap(x: number, y: number) {
    this.cur_x = x;
    this.cur_y = y;
    if (this.mapMaxX) this.tiles?.drawAround({ x, y });
  }

  clearMapImage() {
    this.tiles?.releaseFar();
  }

  /** Tells where the player stands on the map that has been laid out. */
  onLocation(x = 0, y = 0) {
    this.cur_x = x || this.cur_x;
    this.cur_y = y || this.cur_y;
    EventMgr.raiseEvent('LocationLoad', [this.cur_x, this.cur_y]);
  }

  /** A small picture of the whole map lies under the tiles while they load; the server tells its number. */
  private loadThumb(number: number) {
    this.thumb = number;
    loadMinimap(number, (frame) => {
      if (this.isValid && this.thumb === number) this.setThumb(frame);
    });
  }

  private setThumb(frame: SpriteFrame | null) {
    const sprite = this.node.need(Sprite);
    sprite.fixed = true;
    sprite.frame = frame;
    this.fitSize();
  }

  private fitSize() {
    const ground = [this.node, this.layer('groundBottomLayer'), this.layer('groundTopLayer')];
    for (const node of ground) node.setSize(grid_x * this.mapMaxX, grid_y * this.mapMaxY);
  }

  /** Pictures of events on the old map. */
  clearMapEveEff() {
    for (const one of [...this.layer('groundBottomLayer').children]) if (one.name.includes('MapEveEff')) one.destroy();
  }

  // ---- its cells

  pointlegality(cell: Cell) {
    return pointlegality(AStart.cur_matx, cell);
  }

  /** The map's test of a step. A closed door on the way is asked to open, whatever the caller does with the answer. */
  CanMove(cell: Cell, direction: number, steps: number) {
    const { free, door } = testStep(AStart.cur_matx, cell, direction, steps, this.isopendoor);
    if (door) send(requestOpenDoor(door.cell, door.number));
    return free;
  }

  getFlagByGridPos({ x, y }: Cell) {
    return getFlagByGridPos(this.map_flags, x, y);
  }

  opendoor({ x, y }: Cell) {
    if (AStart.cur_matx && openDoorCells(AStart.cur_matx, x, y)) this.isopendoor = true;
  }

  closedoor() {
    this.isopendoor = false;
  }

  // ---- depth

  /** Who stands lower on the screen is drawn later. */
  SceneHeartbeat() {
    for (const name of ['xunluLayer', 'roleTitelLayer'] as const) {
      const layer = this.layer(name);
      layer.active = layer.children.length > 0;
    }
    const keys = new Map(object_list.map((actor) => [actor, depth(actor)]));
    object_list.sort((a, b) => (keys.get(a) ?? 0) - (keys.get(b) ?? 0));
    for (const [index, { node, parts }] of object_list.entries()) {
      if (node.siblingIndex !== index) node.siblingIndex = index;
      if (parts.sp.isMade && parts.sp.node.siblingIndex !== index) parts.sp.node.siblingIndex = index;
    }
  }

  private layer(name: MapLayerName) {
    const layer = this.node.child(name);
    if (!layer) throw new Error(`the map has no ${name}`);
    return layer;
  }
}

/** The map on the screen, when there is one. */
export const getMapLayerScript = () => Config.CurScene?.maplayer?.get(MapLayer) ?? null;
