import { Config } from '../../defs/config';
import type { Drawing } from '../../engine/pictures/drawing';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { director } from '../../engine/tree/director';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { colours, fontSizes, group, picture, text } from '../../ui/kit/index';
import { ObjectRole } from '../../world/actors/object-role';
import type { Cell } from '../../world/map/directions';
import { loadMinimap } from '../../world/map/minimap-picture';
import { sendOpenMinimap } from '../net/requests';
import { drawPlaceNames, findPlaceNames, mapCellSize, PICTURE_SIZE, positionOnPicture } from './map-picture';
import { miniMapCamera } from './mini-map-camera';
import { MiniMapWin } from './mini-map-win';

const PANEL_WIDTH = 180;
const PANEL_HEIGHT = 134;
const VIEW_SIZE = [168, 82] as const;
/** How far the panel goes to the right, out of the way. */
const SLIDE_DISTANCE = 150;
const SLIDE_SECONDS = 0.5;
/** A frame on the map shows what is on the screen. It is the screen's size divided by this. */
const SCREEN_DIVISOR = 20;
const FRAME_COLOUR = '#ffe9b0';
/** The frame lies this much to the upper left of its cell, in pixels. */
const FRAME_OFFSET = 1.5;
/** Actors look in eight directions. */
const DEGREES_PER_DIRECTION = 45;
/** Font size of the names of places. */
const LETTER_SIZE = 14;

const miniMapLayout = group('MainTopMiniMap', [
  picture('miniMapNode', 'MinMapWin/minimapkuang', 0, 0, {
    size: [PANEL_WIDTH, PANEL_HEIGHT],
    image: { image: 'MinMapWin/minimapkuang.png', mode: 'sliced', fixedSize: true },
    blocks: true,
    bind: 'miniMapNode',
    children: [
      {
        name: 'pl_mini',
        at: [0, 5],
        size: VIEW_SIZE,
        mask: {},
        bind: 'pl_mini',
        children: [
          {
            name: 'root_img',
            anchor: [0, 1],
            image: { image: '' },
            bind: 'root_img',
            children: [
              { name: 'live', prefab: miniMapCamera, size: [2 * VIEW_SIZE[0], 2 * VIEW_SIZE[1]] },
              {
                name: 'cover_sp',
                drawing: {},
                bind: 'cover_sp',
                children: [picture('obj_self', 'gameres/ui/dir_0', 0, 0, { size: [18, 18], bind: 'obj_self' })],
              },
            ],
          },
        ],
      },
      { name: 'btn_map', at: [0, 5], size: VIEW_SIZE, onClick: 'onClickMiniMapBtn' },
      text('mapName', 0, 55, { size: fontSizes.normal, color: colours.gold }, { bind: 'mapName' }),
      text('mapGrid', -42, -51, { color: colours.white }, { bind: 'mapGrid' }),
      text('mapSafe', 42, -51, {}, { bind: 'mapSafe' }),
      {
        name: 'mapBtn',
        at: [-PANEL_WIDTH / 2 - 11, -30],
        size: [24, 40],
        onClick: 'onClickLeftMapBtn',
        children: [picture('arrow', 'GameScene/minimapjian', 0, 0, { size: [24, 40], bind: 'arrow' })],
      },
    ],
  }),
]);

/** A small picture of the map in the corner, which goes with the player. A tap on it opens the big one. */
export class MainTopMiniMap extends Component {
  declare readonly miniMapNode: Node;
  declare readonly pl_mini: Mask;
  declare readonly root_img: Node;
  declare readonly cover_sp: Drawing;
  declare readonly obj_self: Node;
  declare readonly mapName: Label;
  declare readonly mapGrid: Label;
  declare readonly mapSafe: Label;
  declare readonly arrow: Node;
  private isShowMap = true;
  private isMove = false;
  /** Number of the picture that was last asked for. */
  private mapid = 0;
  private hasPlaceNames = false;

  /** The small map in the corner of the screen, with the name of the map and the player's position. */
  protected override onLoad() {
    this.root_img.active = false;
    // The arrow points to where the panel would slide.
    this.arrow.scaleX = -1;
    this.drawScreenFrame();
    this.listen('DRAWMINIMAP', (number) => this.drawminimap(number));
    this.listen('UPDATE_MAIN_MINI_MAP_INFO', ([x, y]) => this.scrollTo({ x, y }));
    this.listen('UPDATEPOS_SAFE', ({ mapName, posX, posY, isSafe }) => {
      this.mapName.text = mapName;
      this.mapGrid.text = `${posX}:${posY}`;
      this.mapSafe.text = isSafe ? '安全区域' : '危险区域';
      this.mapSafe.color = isSafe ? colours.good : colours.bad;
    });
    this.listen('INIT_MINI_MAP_WIN', (number) => {
      // If the big map is already open, it shows the picture itself.
      if (Config.MainScene?.openMiniMap) return;
      Config.MainScene?.open('MiniMapWin')?.getComponent(MiniMapWin)?.setMapdata(number);
    });
  }

  /** Draws a frame on the small map. It shows which part of the map is on the screen, so it has the screen's shape. */
  private drawScreenFrame() {
    const right = director.root.width / SCREEN_DIVISOR / 2;
    const top = director.root.height / SCREEN_DIVISOR / 2;
    const corners = [
      { x: -right, y: top },
      { x: right, y: top },
      { x: right, y: -top },
      { x: -right, y: -top },
      { x: -right, y: top },
    ];
    this.cover_sp.line(corners, FRAME_COLOUR);
  }

  /** Loads the picture of another map. */
  private drawminimap(number: number) {
    // Another map may have the same picture, but has other place names.
    this.hasPlaceNames = false;
    if (number === this.mapid) return;
    this.mapid = number;
    this.root_img.active = false;
    loadMinimap(number, (frame) => {
      if (!frame || !this.isValid || this.mapid !== number) return;
      this.root_img.ensureComponent(Sprite).frame = frame;
      this.root_img.active = true;
      if (ObjectRole.own) this.scrollTo(ObjectRole.own.grid);
    });
  }

  /** Moves the picture so that the player's cell is in the middle, except near the map's edges. */
  private scrollTo(cell: Cell) {
    const { root_img: picture } = this;
    const view = this.pl_mini.node;
    const pixelsPerCell = mapCellSize(picture);
    if (!picture.active || !pixelsPerCell) return;
    const { x, y } = positionOnPicture(pixelsPerCell, cell);
    const centredLeft = Math.floor(view.width / 2 - x);
    const centredUp = -Math.floor(view.height / 2 + y);
    const clampedLeft = Math.min(0, Math.max(view.width - picture.width, centredLeft));
    const clampedUp = Math.max(0, Math.min(picture.height - view.height, centredUp));
    picture.setPosition(view.left + clampedLeft, view.top + clampedUp);
    // The map's own size may become known after the picture.
    if (!this.hasPlaceNames) drawPlaceNames(picture, { sizeFlag: PICTURE_SIZE.small, size: LETTER_SIZE, outline: 1 });
    this.hasPlaceNames = true;
    this.hideCutNames(clampedLeft, clampedUp);
    this.placeOwnActor(pixelsPerCell);
  }

  /** Hides the names that are cut off at the edge of the view, because they can't be read. */
  private hideCutNames(left: number, up: number) {
    const { width, height } = this.pl_mini.node;
    for (const name of findPlaceNames(this.root_img)) {
      const fromLeft = left + name.x;
      const fromTop = -up - name.y;
      const fitsHorizontally = Math.min(fromLeft, width - fromLeft) >= name.width / 2;
      const fitsVertically = Math.min(fromTop, height - fromTop) >= LETTER_SIZE / 2;
      name.active = fitsHorizontally && fitsVertically;
    }
  }

  /** Moves the player's arrow, with the frame around it, to his cell. */
  private placeOwnActor(pixelsPerCell: Cell) {
    const { node } = this.cover_sp;
    const { own } = ObjectRole;
    node.active = own !== null;
    node.bringToFront();
    if (!own) return;
    const corner = positionOnPicture(pixelsPerCell, { x: own.grid.x - 1, y: own.grid.y - 1 });
    node.setPosition(corner.x - FRAME_OFFSET, corner.y + FRAME_OFFSET);
    this.obj_self.angle = -DEGREES_PER_DIRECTION * (own.cur_dir ?? 0);
  }

  /** Slides the panel out of the way, or back. */
  onClickLeftMapBtn() {
    if (this.isMove) return;
    this.isMove = true;
    this.isShowMap = !this.isShowMap;
    const { miniMapNode, arrow, isShowMap } = this;
    this.tween(miniMapNode)
      .to(SLIDE_SECONDS, { x: miniMapNode.x + (isShowMap ? -SLIDE_DISTANCE : SLIDE_DISTANCE) }, { easing: 'quartOut' })
      .call(() => {
        this.isMove = false;
        // The arrow shows where the panel would go.
        arrow.scaleX = isShowMap ? -1 : 1;
      })
      .start();
  }

  /** Asks for the number of the map's picture. The answer opens the big map, unless it is open. */
  onClickMiniMapBtn() {
    if (Config.isBigMapClosed) Config.open_minimap = true;
    send(sendOpenMinimap());
  }
}

export const mainTopMiniMap = prefab('prefab/hud/MainTopMiniMap', miniMapLayout, MainTopMiniMap);
