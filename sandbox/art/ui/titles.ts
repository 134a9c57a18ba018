import { FIRST_TITLE_PICTURE, PICTURES_PER_TITLE, titles } from '../../data/titles';
import type { ImageSet } from '../kit/image-set';
import { drawGoldText, drawMedallion, drawRibbon } from '../kit/lacquer';
import { type Context, radialGradient, renderCanvas } from '../kit/paint';
import { drawSymbol, type SymbolStyle } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';

type Emblem = readonly [symbol: SymbolName, style?: SymbolStyle];
const emblems: Record<(typeof titles)[number], Emblem> = {
  青溪新秀: ['herb'],
  百步穿杨: ['bow'],
  气定神闲: ['fan'],
  青溪勇士: ['sword'],
  百毒不侵: ['shield', { main: 'green' }],
};

/** Positions among the `PICTURES_PER_TITLE` pictures of a title. */
const OVERHEAD_PICTURE = 0;
const RIBBON_PICTURE = 3;

/** A title's symbol on a shining disc. */
const drawEmblem = (g: Context, x: number, y: number, radius: number, [symbol, style]: Emblem) => {
  const glowRadius = radius * 1.25;
  g.fillStyle = radialGradient(g, x, y, glowRadius, [0.7, 'rgba(255,196,90,.6)'], [1, 'rgba(255,150,40,0)']);
  g.fillRect(x - glowRadius, y - glowRadius, 2 * glowRadius, 2 * glowRadius);
  drawMedallion(g, x, y, radius);
  drawSymbol(g, symbol, x - radius * 0.62, y - radius * 0.62, radius * 1.24, style);
};

/** The title on a ribbon under its emblem. */
const renderTitleRibbon = (title: (typeof titles)[number]) =>
  renderCanvas(152, 60, (g) => {
    drawRibbon(g, 3, 28, 146, 30);
    drawGoldText(g, title, 76, 43, 16);
    drawEmblem(g, 76, 17, 13, emblems[title]);
  });

const pictureCount = titles.length * PICTURES_PER_TITLE;

export const titleImageSets = ['data/title', 'data/items'].map(
  (folder): ImageSet => ({
    folder,
    first: FIRST_TITLE_PICTURE,
    last: FIRST_TITLE_PICTURE + pictureCount - 1,
    framesPerSheet: pictureCount,
    options: { trim: false },
    frameCostMs: 1,
    draw: (frame) => {
      const index = frame - FIRST_TITLE_PICTURE;
      const title = titles[Math.floor(index / PICTURES_PER_TITLE)];
      if (!title) return undefined;
      const position = index % PICTURES_PER_TITLE;
      if (position === RIBBON_PICTURE) return { canvas: renderTitleRibbon(title) };
      const radius = position === OVERHEAD_PICTURE ? 15 : 20;
      return { canvas: renderCanvas(50, 50, (g) => drawEmblem(g, 25, 25, radius, emblems[title])) };
    },
  }),
);
