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

/** A block's picture on the screen. */
interface Tile extends Block {
  node: Node;
}

/** How many rows and columns of tiles are kept on each side of the player's block. */
const ROWS_AROUND = 1;
const COLUMNS_AROUND = 2;
const isNear = (one: Block, other: Block) =>
  Math.abs(one.row - other.row) <= ROWS_AROUND && Math.abs(one.column - other.column) <= COLUMNS_AROUND;

/** How a map format cuts its picture. */
interface MapFormat {
  /** Columns and rows of a block. */
  readonly blockCells: Cell;
  /** Size of a block's picture in pixels. */
  readonly tileWidth: number;
  readonly tileHeight: number;
  /** Number of blocks along one side of a map, whose length is given in cells. */
  countBlocks(mapCells: number, cellsPerBlock: number): number;
  /** Path of a block's picture. */
  tilePath(map: string, block: Block, columnCount: number): string;
}

/** How newer maps are cut into pictures. */
const currentFormat: MapFormat = {
  blockCells: { x: 10, y: 16 },
  tileWidth: 480,
  tileHeight: 512,
  countBlocks: (mapCells, cellsPerBlock) => Math.ceil(mapCells / cellsPerBlock),
  // The pictures are numbered row by row.
  tilePath: (map, { row, column }, columnCount) => `map/${map}/${getprefixname(row * columnCount + column, 5)}.png`,
};
/** How older maps are cut into pictures. */
const oldFormat: MapFormat = {
  blockCells: { x: 12, y: 12 },
  tileWidth: 576,
  tileHeight: 384,
  // Some of these maps go on for another block at their edge.
  countBlocks: (mapCells, cellsPerBlock) => Math.floor(mapCells / cellsPerBlock) + 1,
  // The name of a picture consists of its row and its column.
  tilePath: (map, { row, column }) => `data/map/${map}/${getprefixname(row, 3)}${getprefixname(column, 4)}.png`,
};

/** Loads the map's tiles around the player and releases those farther away. */
export class MapTiles {
  /** File name of the map. */
  private map = '';
  /** Size of the map in blocks. */
  private rowCount = 0;
  private columnCount = 0;
  /** The block in which the player stands. */
  private centerBlock: Block | null = null;
  /** Loaded tiles by the path of their picture. */
  private readonly tiles = new Map<string, Tile>();
  /** Hidden nodes that wait for another picture. */
  private readonly unusedNodes: Node[] = [];
  private readonly format: MapFormat;

  /** `layer` will hold the tiles. Each server has all its maps in either the current or the old format. */
  constructor(
    private readonly layer: Node,
    isCurrentFormat: boolean,
  ) {
    this.format = isCurrentFormat ? currentFormat : oldFormat;
  }

  /** Starts a map of the given size in cells. The tiles are released, unless it is the same map as before. */
  startMap(map: string, width: number, height: number) {
    if (map !== this.map) for (const path of [...this.tiles.keys()]) this.releaseTile(path);
    this.map = map;
    this.columnCount = this.format.countBlocks(width, this.format.blockCells.x);
    this.rowCount = this.format.countBlocks(height, this.format.blockCells.y);
    this.centerBlock = null;
  }

  /** Loads and releases tiles when the player has entered another block. */
  drawAround({ x, y }: Cell) {
    const { blockCells } = this.format;
    const center = { row: Math.floor(y / blockCells.y), column: Math.floor(x / blockCells.x) };
    if (this.centerBlock?.row === center.row && this.centerBlock.column === center.column) return;
    this.centerBlock = center;
    this.releaseFar();
    for (let row = center.row - ROWS_AROUND; row <= center.row + ROWS_AROUND; row++)
      for (let column = center.column - COLUMNS_AROUND; column <= center.column + COLUMNS_AROUND; column++)
        if (row >= 0 && column >= 0 && row < this.rowCount && column < this.columnCount) this.loadTile({ row, column });
  }

  /** Releases the tiles that are far from the player. */
  releaseFar() {
    const { centerBlock } = this;
    if (!centerBlock) return;
    for (const [path, tile] of [...this.tiles]) if (!isNear(tile, centerBlock)) this.releaseTile(path);
  }

  /** Releases all tiles when the map leaves the screen. Their nodes are destroyed with the map. */
  dispose() {
    clearResByUrl([...this.tiles.keys()]);
    this.tiles.clear();
  }

  /** Loads the picture of a block of cells and shows it on the map. */
  private loadTile(block: Block) {
    const { map, format } = this;
    const path = format.tilePath(map, block, this.columnCount) as `${string}.png`;
    if (this.tiles.has(path)) return;
    resourcesMgr.resLoad(path, (frame) => {
      if (!frame || this.tiles.has(path)) return;
      // The player has left this map while the picture was loading.
      if (!this.layer.isValid || map !== this.map) return clearResByUrl([path]);
      const node = this.unusedNodes.pop() ?? this.createTileNode();
      node.active = true;
      node.ensureComponent(Sprite).frame = frame;
      node.setPosition(format.tileWidth * block.column, -format.tileHeight * block.row);
      this.tiles.set(path, { node, ...block });
    });
  }

  private createTileNode() {
    const node = new Node('mapBlock');
    node.setAnchor(0, 1);
    return this.layer.addChild(node);
  }

  private releaseTile(path: string) {
    const tile = this.tiles.get(path);
    if (!tile) return;
    this.tiles.delete(path);
    tile.node.ensureComponent(Sprite).frame = null;
    tile.node.active = false;
    this.unusedNodes.push(tile.node);
    // The path stands in a list because a single path of the old format would be taken for a frame of a sheet. The tile
    // would then stay loaded.
    clearResByUrl([path]);
  }
}
