import { FIRST_TITLE_PICTURE, PICTURES_PER_TITLE, titles } from '../../data/titles';
import type { ImageSet } from '../kit/image-set';
import { goldText, medallion, ribbon } from '../kit/lacquer';
import { type Context, draw, radialGradient } from '../kit/paint';
import { type SymbolLook, symbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';

type Sign = readonly [name: SymbolName, look?: SymbolLook];
const signs: Record<(typeof titles)[number], Sign> = {
  青溪新秀: ['herb'],
  百步穿杨: ['bow'],
  气定神闲: ['fan'],
  青溪勇士: ['sword'],
  百毒不侵: ['shield', { main: 'green' }],
};

/** Places of pictures among the `PICTURES_PER_TITLE` of a title. */
const OVER_HEAD = 0;
const PLAQUE = 3;

/** The sign of a title on a shining disc. */
const emblem = (g: Context, x: number, y: number, radius: number, [name, look]: Sign) => {
  const reach = radius * 1.25;
  g.fillStyle = radialGradient(g, x, y, reach, [0.7, 'rgba(255,196,90,.6)'], [1, 'rgba(255,150,40,0)']);
  g.fillRect(x - reach, y - reach, 2 * reach, 2 * reach);
  medallion(g, x, y, radius);
  symbol(g, name, x - radius * 0.62, y - radius * 0.62, radius * 1.24, look);
};

/** The title on a ribbon under its sign. */
const plaque = (title: (typeof titles)[number]) =>
  draw(152, 60, (g) => {
    ribbon(g, 3, 28, 146, 30);
    goldText(g, title, 76, 43, 16);
    emblem(g, 76, 17, 13, signs[title]);
  });

const pictureCount = titles.length * PICTURES_PER_TITLE;

export const titlePictures = ['data/title', 'data/items'].map(
  (folder): ImageSet => ({
    folder,
    first: FIRST_TITLE_PICTURE,
    last: FIRST_TITLE_PICTURE + pictureCount - 1,
    framesPerSheet: pictureCount,
    options: { trim: false },
    frameCost: 1,
    draw: (frame) => {
      const index = frame - FIRST_TITLE_PICTURE;
      const title = titles[Math.floor(index / PICTURES_PER_TITLE)];
      if (!title) return undefined;
      const place = index % PICTURES_PER_TITLE;
      if (place === PLAQUE) return { canvas: plaque(title) };
      const radius = place === OVER_HEAD ? 15 : 20;
      return { canvas: draw(50, 50, (g) => emblem(g, 25, 25, radius, signs[title])) };
    },
  }),
);
