import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { type GameMap, gridFile, maps } from '../../../data/maps';
import type { ImageSet } from '../../kit/image-set';
import { type ArtJob, fileJob } from '../../kit/job';
import { draw } from '../../kit/paint';
import { cellHeight, cellWidth, paintGround, type Region } from './ground';
import { plant } from './plants';
import { drawThing, footOf, thingReach } from './scenery';

const tile = { width: 480, height: 512 };

/** A piece of a map with all that stands on it. Neighbouring pieces fit because each place always looks the same. */
export const paintMap = (map: GameMap, region: Region): Canvas => {
  const { left, top, width, height, zoom } = region;
  const canvas = createCanvas(Math.round(width * zoom), Math.round(height * zoom));
  const g = canvas.getContext('2d');
  const image = g.createImageData(canvas.width, canvas.height);
  paintGround(map, region, image.data);
  g.putImageData(image, 0, 0);
  g.scale(zoom, zoom);
  g.translate(-left, -top);
  if (map.kind === 'land') plant(g, map, region);
  const { side, above, below } = thingReach;
  for (const thing of map.things) {
    const [x, y] = footOf(thing);
    if (x > left - side && x < left + width + side && y > top - below && y < top + height + above) drawThing(g, thing);
  }
  if (map.kind === 'cave') for (const door of map.doors) daylight(g, door.x * cellWidth, door.y * cellHeight);
  return canvas;
};

/** The way out of a cave is seen by the light that falls in. */
const daylight = (g: SKRSContext2D, x: number, y: number) => {
  const light = g.createRadialGradient(x, y, 4, x, y, 120);
  light.addColorStop(0, 'rgba(255,240,190,.75)');
  light.addColorStop(0.3, 'rgba(240,210,150,.35)');
  light.addColorStop(1, 'rgba(240,200,140,0)');
  g.save();
  g.globalCompositeOperation = 'lighter';
  g.fillStyle = light;
  g.fillRect(x - 120, y - 120, 240, 240);
  g.restore();
};

const tileJobs = (map: GameMap): ArtJob[] => {
  const columns = Math.ceil((map.width * cellWidth) / tile.width);
  const rows = Math.ceil((map.height * cellHeight) / tile.height);
  return Array.from({ length: columns * rows }, (_, number) => {
    const left = (number % columns) * tile.width;
    const top = Math.floor(number / columns) * tile.height;
    const path = `map/${map.file}/${String(number).padStart(5, '0')}.png`;
    const paintTile = () => paintMap(map, { left, top, ...tile, zoom: 1 });
    // The ground isn't transparent, so it can be JPEG, the quickest to make. Browsers go by the content, not the name.
    return fileJob(path, () => paintTile().toBuffer('image/jpeg', 92), 150);
  });
};

export const jobs: readonly ArtJob[] = maps.flatMap((map) => [
  fileJob(`map/${map.file}.bin`, () => gridFile(map)),
  ...tileJobs(map),
]);

const shrink = (g: SKRSContext2D, from: Canvas, width: number, height: number) => {
  g.imageSmoothingQuality = 'high';
  g.drawImage(from, 0, 0, width, height);
};

const firstMinimap = Math.min(...maps.map((map) => map.minimap));

/** One small picture of each whole map. */
export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/mmap',
    first: firstMinimap,
    last: Math.max(...maps.map((map) => map.minimap)),
    framesPerSheet: 1,
    frameCost: 300,
    options: { trim: false },
    draw: (frame) => {
      const map = maps.find(({ minimap }) => minimap === frame);
      if (!map) return undefined;
      // Painted larger and shrunk: single stones would be specks.
      const zoom = map.width > 60 ? 1 / 8 : 1 / 4;
      const finer = 3;
      const width = map.width * cellWidth;
      const height = map.height * cellHeight;
      const large = paintMap(map, { left: 0, top: 0, width, height, zoom: zoom * finer });
      return { canvas: draw(width * zoom, height * zoom, (g) => shrink(g, large, width * zoom, height * zoom)) };
    },
  },
];
