import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import { createTapDetector } from '../../engine/controls/tap-detector';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Drawing } from '../../engine/pictures/drawing';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { createThrottle } from '../../engine/time/throttle';
import type { Node, Point } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { delBagItemByName, getBagItemByStdmodeAndShape } from '../../items/lists/bag';
import { getTypeCount, usesLeft } from '../../items/rules/stacks';
import { send } from '../../net/send';
import { Fightmodule } from '../../play/fight-module';
import { Movemodule } from '../../play/move-module';
import { Animationmodule } from '../../res/animation/animation-module';
import { ALERT_TYPE, handlerAlert } from '../../ui/alert';
import { GameWindow } from '../../ui/kit/index';
import { MapTouchBetterController } from '../../ui/map-touch-better-controller';
import type { WindowDefinition } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { isWalkable, neighbourCells } from '../../world/map/cells';
import { type Cell, isSameCell } from '../../world/map/directions';
import { Mapdata } from '../../world/map/map-data';
import { loadMinimap } from '../../world/map/minimap-picture';
import { sendOpenMinimap, sendSay } from '../net/requests';
import { drawPlaceNames, mapCellSize, PICTURE_SIZE, positionOnPicture } from './map-picture';
import { miniMapWinLayout, type npcRow } from './mini-map-win.layout';

const REFRESH_SECONDS = 0.5;
const MAX_ZOOM = 4;
/** Width of a map picture on which the names of places have their full size. */
const FULL_SIZE_WIDTH = 1300;
const PATH_COLOUR = '#ff0000';
const NO_NPC = -1;
/** Milliseconds between two uses of a stone. */
const STONE_COOLDOWN_MS = 1000;

/** The teleport stones: the `Shape` of the item, and the icon for when the player has none. */
const STONES = { toCtiyStone: { shape: 5, icon: 1010 }, randomStone: { shape: 3, icon: 1025 } } as const;
type Stone = keyof typeof STONES;
const STONE_STDMODE = 2;
const findStone = (stone: Stone) => getBagItemByStdmodeAndShape(STONE_STDMODE, STONES[stone].shape);
const itemCount = (item: TClientItem | null) => (item ? getTypeCount(item) : 0);

const npcCell = ({ mapx, mapy }: { mapx: string; mapy: string }): Cell => ({
  x: Number.parseInt(mapx, 10),
  y: Number.parseInt(mapy, 10),
});

const isPlayerAlive = () => ObjectRole.own?.is_die === false;

/** The whole map. A tap walks to a place, a double tap asks for a teleport to it. NPCs can be chosen from a list. */
export class MiniMapWin extends GameWindow {
  declare readonly view: Mask;
  declare readonly img_Node: Node;
  declare readonly img_bj: Node;
  declare readonly sp_lines: Drawing;
  declare readonly role_sp: Node;
  declare readonly targetPos_img: Node;
  declare readonly targetPos_txt: Label;
  declare readonly mapName: Label;
  declare readonly list: VirtualList;
  declare readonly randomStone: Node;
  declare readonly toCtiyStone: Node;
  /** Number of the picture that was last asked for. */
  private img_url = -1;
  /** Index of the selected NPC, or `NO_NPC`. */
  private SelectIndex = NO_NPC;
  /** The end of the path is marked at the next drawing. */
  private startCalPos = false;
  /** Where the player last chose to walk on this map. */
  private posMark: Cell | null = null;
  private readonly mayUseStone = {
    toCtiyStone: createThrottle(STONE_COOLDOWN_MS),
    randomStone: createThrottle(STONE_COOLDOWN_MS),
  };
  /** Two fingers have been on the map since it was last let go. */
  private wasPinched = false;

  /** The big map, with a list of its NPCs and buttons for two teleport stones. */
  protected override onLoad() {
    this.listen('INIT_MINI_MAP_WIN', (number) => this.setMapdata(number));
    this.listen('CLOSE_MINIMAP', () => this.close());
    // The player begins to walk to a place, which the next drawing marks.
    this.listen('startCalPosTrue', () => {
      this.startCalPos = true;
    });
    this.listen('keepGo', () => this.keepGo());
    this.listen('setToCtiyStone_labContent', () => {
      // The player may just have teleported to the town. He doesn't want to walk on from there.
      this.posMark = null;
      this.initStone('toCtiyStone');
    });
    this.listen('setRandomStone_labContent', () => this.initStone('randomStone'));
    this.listenToTouches();
    this.playOwnMarker();
    this.list.numItems = Mapdata.getNPClist().length;
    this.initStone('toCtiyStone');
    this.initStone('randomStone');
    this.schedule(() => this.refresh(), REFRESH_SECONDS);
    send(sendOpenMinimap());
  }

  protected override onDestroy() {
    Config.isBigMapClosed = true;
  }

  /** Listens to touches before the controller that pans and zooms is added, so that this window gets them first. */
  private listenToTouches() {
    const view = this.view.node;
    const onTap = (at: Point) => this.MouseDownMap(this.cellAt(at));
    const onDoubleTap = (at: Point) => this.teleport(this.cellAt(at));
    const countTap = createTapDetector((ms, run) => this.after(ms, run), onTap, onDoubleTap);
    this.onPointer(view, 'touch-start', () => {
      this.wasPinched = input.touchesOn(view).length > 1;
    });
    this.onPointer(view, 'touch-end', ({ x, y, time }) => {
      if (input.touchesOn(view).length === 0 && !this.wasPinched && !Config.minimap_moving) countTap({ x, y }, time);
    });
    const zoomController = view.addComponent(MapTouchBetterController);
    Object.assign(zoomController, { map: this.img_Node, defaultScaling: 1, maxScale: MAX_ZOOM, increaseRate: 2500 });
  }

  // ---- the picture

  /** Shows the map whose picture has this number. */
  setMapdata(number: number) {
    this.refresh();
    this.list.numItems = Mapdata.getNPClist().length;
    if (number === this.img_url) return;
    this.img_url = number;
    loadMinimap(number, (frame) => {
      if (!this.isValid || this.img_url !== number) return;
      const { img_bj: picture } = this;
      picture.ensureComponent(Sprite).frame = frame;
      if (!frame) return;
      const isLarge = frame.width > picture.width && frame.height > picture.height;
      const scale = Math.max(0.1, picture.width / FULL_SIZE_WIDTH);
      const sizeFlag = isLarge ? PICTURE_SIZE.large : PICTURE_SIZE.small;
      drawPlaceNames(picture, { sizeFlag, size: 34, outline: 2, scale });
      this.drawlin({ marksGoal: true });
    });
  }

  /** Plays the animation that marks the player's place. */
  private playOwnMarker() {
    const ripple = { path: 'Animation/minimap/', start: 530, end: 539 };
    Animationmodule.preload(ripple, () => {
      if (this.isValid)
        Animationmodule.playframe({ root: this.role_sp, ...ripple, time: 120, position: { x: -2, y: 35 } });
    });
  }

  /** Updates the position in the title, and the player and his path on the map. */
  private refresh() {
    const { x, y } = ObjectRole.own?.grid ?? {};
    this.mapName.text = x === undefined ? Mapdata.cur_name : `${Mapdata.cur_name}  X:${x} Y:${y}`;
    this.drawlin();
  }

  /** Draws the player, his path and, once it is known, the end of the path. */
  private drawlin({ marksGoal = false } = {}) {
    const { img_bj, role_sp, sp_lines, targetPos_img } = this;
    const pixelsPerCell = mapCellSize(img_bj);
    const { own } = ObjectRole;
    sp_lines.clear();
    role_sp.active = pixelsPerCell !== null && own !== null;
    if (!pixelsPerCell || !own) return;
    const ownPosition = positionOnPicture(pixelsPerCell, own.grid);
    role_sp.setPosition(ownPosition.x, ownPosition.y - role_sp.height / 2);
    const path = Movemodule.move_list;
    const goal = path.at(-1);
    const points = path.slice(Movemodule.move_index).map((cell) => positionOnPicture(pixelsPerCell, cell));
    sp_lines.line(points, PATH_COLOUR, 2);
    if (!goal) targetPos_img.active = false;
    // The mark only moves when the player sets out (`startCalPos`) or the picture is new.
    else if (this.startCalPos || marksGoal) {
      const goalPosition = positionOnPicture(pixelsPerCell, goal);
      targetPos_img.setPosition(goalPosition.x, goalPosition.y + 10);
      this.targetPos_txt.text = `(${goal.x},${goal.y})`;
      targetPos_img.active = true;
    }
    this.startCalPos = false;
  }

  /** The cell at a point of the screen. The uppermost row has the number 1. */
  private cellAt(point: Point): Cell {
    const pixelsPerCell = mapCellSize(this.img_bj);
    const { x, y } = this.img_bj.toLocal(point);
    return pixelsPerCell
      ? { x: Math.floor(x / pixelsPerCell.x), y: -Math.floor(y / pixelsPerCell.y) }
      : { x: -1, y: -1 };
  }

  // ---- walking

  /** Walks to a tapped cell, or says that it can't be reached. */
  private MouseDownMap(cell: Cell) {
    this.posMark = cell;
    // The player no longer wants to talk to the NPC that he was walking to.
    Config.g_mapnpc = null;
    if (isWalkable(cell)) this.walkTo(cell);
    else handlerAlert({ type: ALERT_TYPE.NOTICE, content: '此地点无法到达！' });
  }

  /** Called after a double tap on the big map: asks the server, by a chat command, for a teleport to the cell. */
  private teleport(cell: Cell) {
    if (!isWalkable(cell)) return;
    this.stopActions();
    if (isPlayerAlive()) send(sendSay(`@传送 ${cell.x} ${cell.y}`));
  }

  /** The player stops fighting and walking. */
  private stopActions() {
    Fightmodule.leavefight();
    Movemodule.stopmove();
    Movemodule.end_point = null;
  }

  /** Walks to a cell of the map. In the list, no NPC is selected any more. */
  private walkTo(cell: Cell) {
    this.stopActions();
    if (!isPlayerAlive()) return;
    this.SelectIndex = NO_NPC;
    this.list.updateAll();
    Movemodule.autoMove(cell, Config.g_mapnpc);
  }

  /** Walks on to the chosen place after a random teleport. */
  private keepGo() {
    const { posMark } = this;
    if (!posMark) return;
    const { own } = ObjectRole;
    if (own && isSameCell(own.grid, posMark)) this.posMark = null;
    else if (isWalkable(posMark)) this.walkTo(posMark);
  }

  // ---- NPCs

  RenderItemHandler({ npcname, select }: RowOf<typeof npcRow>, index: number) {
    npcname.text = Mapdata.getNPClist()[index]?.npcname ?? '';
    select.active = index === this.SelectIndex;
  }

  /** Selects an NPC in the list. */
  onItemClicked(_row: unknown, index: number) {
    this.SelectIndex = index;
    this.list.updateAll();
  }

  /** Walks to a cell beside the chosen NPC. On arrival, the player talks to him. */
  gotomapxy() {
    const npc = Mapdata.getNPClist()[this.SelectIndex];
    if (!npc || !isPlayerAlive()) return;
    const cell = npcCell(npc);
    Config.g_mapnpc = cell;
    this.posMark = cell;
    if (!isWalkable(cell)) return;
    Movemodule.autoMove(neighbourCells(cell).find(isWalkable) ?? cell, cell);
  }

  // ---- teleport stones

  /** Shows the icon of a teleport stone and how many the player has. */
  private initStone(stone: Stone) {
    const item = findStone(stone);
    const [icon, count] = this[stone].children;
    const sprite = icon?.getComponent(Sprite) ?? this[stone].ensureComponent(Sprite);
    showPicture(sprite, { id: item?.s.Looks ?? STONES[stone].icon, kind: 'items' });
    const label = count?.getComponent(Label);
    if (label) label.text = `${itemCount(item)}`;
  }

  /** Uses a teleport stone. Returns whether the request was sent. */
  private useStone(stone: Stone, beforeUse = () => {}) {
    if (!this.mayUseStone[stone]()) return false;
    const item = findStone(stone);
    const count = itemCount(item);
    if (!item || count <= 0) {
      handlerAlert({ type: ALERT_TYPE.NOTICE, content: '传送石数量不足' });
      return false;
    }
    beforeUse();
    const staysInBag = usesLeft(item) > 1;
    return delBagItemByName(item.s.Name, staysInBag);
  }

  /** Uses a stone that leads back to the city. */
  onCtiyStone() {
    this.useStone('toCtiyStone');
  }

  /** Teleports the player to a random place. If he was walking somewhere, he walks on from there. */
  onRandomStone() {
    const isSent = this.useStone('randomStone', () => this.stopActions());
    if (isSent && this.posMark) Config.g_suijiStone = true;
  }
}

export const miniMapWin: WindowDefinition = { prefab: prefab('prefab/MiniMapWin', miniMapWinLayout, MiniMapWin) };
