import { Sprite } from '../../engine/pictures/sprite';
import { Node } from '../../engine/tree/node';
import { clearResByUrl } from '../../res/loading/release';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { getprefixname } from '../../res/rules/texts';
import type { Cell } from './directions';

/** A block of cells. The map is cut into pictures, one for each block. */
export interface Block {
  row: number;
  column: number;
}

interface Tile extends Block {
  node: Node;
}

/** How many rows and columns of tiles are kept on each side of the player's block. */
const ROWS = 1;
const COLUMNS = 2;
const isNear = (one: Block, other: Block) =>
  Math.abs(one.row - other.row) <= ROWS && Math.abs(one.column - other.column) <= COLUMNS;

/** How a map format cuts its picture. */
interface Format {
  /** Size of a block in cells; `width` and `height` are the size of its picture in pixels. */
  readonly cells: Cell;
  readonly width: number;
  readonly height: number;
  /** Number of blocks along one side of a map, whose length is given in cells. */
  count(cells: number, perBlock: number): number;
  path(map: string, block: Block, columns: number): string;
}

const current: Format = {
  cells: { x: 10, y: 16 },
  width: 480,
  height: 512,
  count: (cells, perBlock) => Math.ceil(cells / perBlock),
  path: (map, { row, column }, columns) => `map/${map}/${getprefixname(row * columns + column, 5)}.png`,
};
const old: Format = {
  cells: { x: 12, y: 12 },
  width: 576,
  height: 384,
  // Some of these maps go on for another block at their edge.
  count: (cells, perBlock) => Math.floor(cells / perBlock) + 1,
  path: (map, { row, column }) => `data/map/${map}/${getprefixname(row, 3)}${getprefixname(column, 4)}.png`,
};

/** Loads the map's tiles around the player and releases those farther away. */
export class MapTiles {
  private map = '';
  private rows = 0;
  private columns = 0;
  private center: Block | null = null;
  private readonly tiles = new Map<string, Tile>();
  /** Hidden nodes that wait for another picture. */
  private readonly idle: Node[] = [];
  private readonly format: Format;

  constructor(
    private readonly layer: Node,
    isCurrentFormat: boolean,
  ) {
    this.format = isCurrentFormat ? current : old;
  }

  /** Starts a map of the given size in cells. The tiles are released, unless it is the same map as before. */
  begin(map: string, width: number, height: number) {
    if (map !== this.map) for (const path of [...this.tiles.keys()]) this.release(path);
    this.map = map;
    this.columns = this.format.count(width, this.format.cells.x);
    this.rows = this.format.count(height, this.format.cells.y);
    this.center = null;
  }

  /** Loads and releases tiles when the player has entered another block. */
  drawAround({ x, y }: Cell) {
    const { cells } = this.format;
    const center = { row: Math.floor(y / cells.y), column: Math.floor(x / cells.x) };
    if (this.center?.row === center.row && this.center.column === center.column) return;
    this.center = center;
    this.releaseFar();
    for (let row = center.row - ROWS; row <= center.row + ROWS; row++)
      for (let column = center.column - COLUMNS; column <= center.column + COLUMNS; column++)
        if (row >= 0 && column >= 0 && row < this.rows && column < this.columns) this.request({ row, column });
  }

  releaseFar() {
    const { center } = this;
    if (!center) return;
    for (const [path, tile] of [...this.tiles]) if (!isNear(tile, center)) this.release(path);
  }

  /** Releases all tiles when the map leaves the screen. Their nodes are destroyed with the map. */
  dispose() {
    clearResByUrl([...this.tiles.keys()]);
    this.tiles.clear();
  }

  private request(block: Block) {
    const { map, format } = this;
    const path = format.path(map, block, this.columns) as `${string}.png`;
    if (this.tiles.has(path)) return;
    resourcesMgr.resLoad(path, (frame) => {
      if (!frame || this.tiles.has(path)) return;
      // The player has left this map while the picture was loading.
      if (!this.layer.isValid || map !== this.map) return clearResByUrl([path]);
      const node = this.idle.pop() ?? this.make();
      node.active = true;
      node.need(Sprite).frame = frame;
      node.setPosition(format.width * block.column, -format.height * block.row);
      this.tiles.set(path, { node, ...block });
    });
  }

  private make() {
    const node = new Node('mapBlock');
    node.setAnchor(0, 1);
    return this.layer.addChild(node);
  }

  private release(path: string) {
    const tile = this.tiles.get(path);
    if (!tile) return;
    this.tiles.delete(path);
    tile.node.need(Sprite).frame = null;
    tile.node.active = false;
    this.idle.push(tile.node);
    // Without the list, a tile of the old format would be taken for a frame of a sheet, and would stay loaded.
    clearResByUrl([path]);
  }
}
