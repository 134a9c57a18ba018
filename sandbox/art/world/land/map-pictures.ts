import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { encodeGridFile, type GameMap, maps } from '../../../data/maps';
import type { ImageSet } from '../../kit/image-set';
import { type ArtJob, fileJob } from '../../kit/job';
import { renderCanvas } from '../../kit/paint';
import { CELL_HEIGHT, CELL_WIDTH, paintGround, type Region } from './ground';
import { drawPlants } from './plants';
import { drawMapObject, footPositionOf, maxObjectExtent } from './scenery';

/** Size of a picture file of the map, in pixels. */
const tileSize = { width: 480, height: 512 };

/** Draws a part of a map with all that stands on it. Neighbouring parts fit because each place always looks the same. */
export const renderMapRegion = (map: GameMap, region: Region): Canvas => {
  const { left, top, width, height, zoom } = region;
  const canvas = createCanvas(Math.round(width * zoom), Math.round(height * zoom));
  const g = canvas.getContext('2d');
  const image = g.createImageData(canvas.width, canvas.height);
  paintGround(map, region, image.data);
  g.putImageData(image, 0, 0);
  g.scale(zoom, zoom);
  g.translate(-left, -top);
  if (map.kind === 'land') drawPlants(g, map, region);
  const { side, above, below } = maxObjectExtent;
  for (const object of map.objects) {
    const [x, y] = footPositionOf(object);
    if (x > left - side && x < left + width + side && y > top - below && y < top + height + above)
      drawMapObject(g, object);
  }
  const [exit] = map.doors;
  if (map.kind === 'cave' && exit) drawDaylight(g, exit.x * CELL_WIDTH, exit.y * CELL_HEIGHT);
  return canvas;
};

/** The way out of a cave is seen by the light that falls in. */
const drawDaylight = (g: SKRSContext2D, x: number, y: number) => {
  const radius = 120;
  const light = g.createRadialGradient(x, y, 4, x, y, radius);
  light.addColorStop(0, 'rgba(255,240,190,.75)');
  light.addColorStop(0.3, 'rgba(240,210,150,.35)');
  light.addColorStop(1, 'rgba(240,200,140,0)');
  g.save();
  g.globalCompositeOperation = 'lighter';
  g.fillStyle = light;
  g.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
  g.restore();
};

const JPEG_QUALITY_PERCENT = 92;
/** Rough time to draw a tile. */
const TILE_COST_MS = 150;

const tileJobs = (map: GameMap): ArtJob[] => {
  const columns = Math.ceil((map.width * CELL_WIDTH) / tileSize.width);
  const rows = Math.ceil((map.height * CELL_HEIGHT) / tileSize.height);
  return Array.from({ length: columns * rows }, (_, number) => {
    const left = (number % columns) * tileSize.width;
    const top = Math.floor(number / columns) * tileSize.height;
    const path = `map/${map.file}/${String(number).padStart(5, '0')}.png`;
    const renderTile = () => renderMapRegion(map, { left, top, ...tileSize, zoom: 1 });
    // The ground isn't transparent, so it can be JPEG, the quickest to make. Browsers go by the content, not the name.
    return fileJob(path, () => renderTile().toBuffer('image/jpeg', JPEG_QUALITY_PERCENT), TILE_COST_MS);
  });
};

export const jobs: readonly ArtJob[] = maps.flatMap((map) => [
  fileJob(`map/${map.file}.bin`, () => encodeGridFile(map)),
  ...tileJobs(map),
]);

/** Maps wider than this, in cells, have a smaller scale on their minimap. */
const MAX_WIDTH_AT_LARGE_SCALE = 60;
/** Minimaps are drawn so many times larger and then shrunk. Otherwise single stones would be specks. */
const MINIMAP_SUPERSAMPLING = 3;

const renderMinimap = (map: GameMap) => {
  const scale = map.width > MAX_WIDTH_AT_LARGE_SCALE ? 1 / 8 : 1 / 4;
  const width = map.width * CELL_WIDTH;
  const height = map.height * CELL_HEIGHT;
  const largePicture = renderMapRegion(map, { left: 0, top: 0, width, height, zoom: scale * MINIMAP_SUPERSAMPLING });
  return renderCanvas(width * scale, height * scale, (g) => {
    g.imageSmoothingQuality = 'high';
    g.drawImage(largePicture, 0, 0, width * scale, height * scale);
  });
};

const FIRST_MINIMAP_NUMBER = Math.min(...maps.map((map) => map.minimap));

/** The minimaps: a picture of each whole map. */
export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/mmap',
    first: FIRST_MINIMAP_NUMBER,
    last: Math.max(...maps.map((map) => map.minimap)),
    framesPerSheet: 1,
    frameCostMs: 300,
    options: { trim: false },
    draw: (frame) => {
      const map = maps.find(({ minimap }) => minimap === frame);
      return map && { canvas: renderMinimap(map) };
    },
  },
];
