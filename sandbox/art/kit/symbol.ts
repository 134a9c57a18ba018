import { Path2D } from '@napi-rs/canvas';
import { OUTLINE_COLOR } from './metal';
import { type Context, linearGradient, paintAndRestore } from './paint';
import { type MaterialName, materialColors, type SymbolDrawing, type SymbolName, symbols } from './symbols.data';

export interface SymbolStyle {
  main?: MaterialName;
  second?: MaterialName;
  trim?: MaterialName;
  /** Only its engraved outline, as on an empty slot. */
  engraved?: boolean;
}

/** Side of the square in which the paths of `symbols` are drawn. */
const SYMBOL_FIELD_SIZE = 48;

/** Draws a symbol into the square of the given size whose top left corner is (x, y). */
export const drawSymbol = (
  g: Context,
  name: SymbolName,
  x: number,
  y: number,
  size: number,
  style: SymbolStyle = {},
) => {
  const drawing: SymbolDrawing = symbols[name];
  const partMaterials = {
    main: style.main ?? drawing.main ?? 'gold',
    second: style.second ?? drawing.second ?? 'red',
    trim: style.trim ?? drawing.trim ?? 'gold',
  };
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.scale(size / SYMBOL_FIELD_SIZE, size / SYMBOL_FIELD_SIZE);
    g.lineJoin = 'round';
    const shapes = drawing.shapes.map(([part, pathText]) => ({
      material: part === 'main' || part === 'second' || part === 'trim' ? partMaterials[part] : part,
      path: new Path2D(pathText),
    }));
    if (style.engraved) {
      drawEngravedPaths(
        g,
        shapes.map(({ path }) => path),
      );
      return;
    }
    // One dark edge around the whole symbol. It grows with the symbol, from 2.5 to 4.8 pixels.
    g.strokeStyle = OUTLINE_COLOR;
    g.lineWidth = Math.max(120 / size, Math.min(3.6, 230 / size));
    for (const { path } of shapes) g.stroke(path);
    for (const { path, material } of shapes) drawEmbossedPath(g, path, material);
  });
};

/** Fills a path as a body lit from the top left: bright upper rim, dark lower rim. */
const drawEmbossedPath = (g: Context, path: Path2D, material: MaterialName) => {
  const [highlight, base, shadow] = materialColors[material];
  const [left, top, right, bottom] = path.getBounds();
  g.strokeStyle = 'rgba(18,7,5,.75)';
  g.lineWidth = 1.6;
  g.stroke(path);
  g.fillStyle = linearGradient(g, left, top, right, bottom, [0, highlight], [0.42, base], [1, shadow]);
  g.fill(path, 'evenodd');
  paintAndRestore(g, () => {
    g.clip(path, 'evenodd');
    g.lineWidth = 2.2;
    g.translate(1, 1.1);
    g.strokeStyle = 'rgba(255,255,255,.38)';
    g.stroke(path);
    g.translate(-2, -2.2);
    g.strokeStyle = 'rgba(20,6,10,.34)';
    g.stroke(path);
  });
};

/** Draws paths as dark grooves with a bright lower right edge. */
const drawEngravedPaths = (g: Context, paths: Path2D[]) => {
  for (const [offset, color] of [
    [1, 'rgba(255,205,140,.5)'],
    [0, 'rgba(10,4,3,.8)'],
  ] as const)
    paintAndRestore(g, () => {
      g.translate(offset, offset);
      g.strokeStyle = color;
      g.lineWidth = 2;
      for (const path of paths) g.stroke(path);
      g.fillStyle = color;
      g.globalAlpha = 0.35;
      for (const path of paths) g.fill(path, 'evenodd');
    });
};
