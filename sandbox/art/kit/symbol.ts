import { Path2D } from '@napi-rs/canvas';
import { type Context, linearGradient, paintAndRestore } from './paint';
import { type Material, materials, type SymbolDrawing, type SymbolName, symbols } from './symbols.data';

export interface SymbolLook {
  main?: Material;
  second?: Material;
  trim?: Material;
  /** Only its engraved outline, as on an empty slot. */
  engraved?: boolean;
}

/** Draws a symbol into the square of the given size whose top left corner is (x, y). */
export const symbol = (g: Context, name: SymbolName, x: number, y: number, size: number, look: SymbolLook = {}) => {
  const drawing: SymbolDrawing = symbols[name];
  const partMaterials = {
    main: look.main ?? drawing.main ?? 'gold',
    second: look.second ?? drawing.second ?? 'red',
    trim: look.trim ?? drawing.trim ?? 'gold',
  };
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.scale(size / 48, size / 48);
    g.lineJoin = 'round';
    const shapes = drawing.shapes.map(([part, text]) => ({
      material: part === 'main' || part === 'second' || part === 'trim' ? partMaterials[part] : part,
      path: new Path2D(text),
    }));
    if (look.engraved) {
      const paths = shapes.map(({ path }) => path);
      engrave(g, paths);
      return;
    }
    // One dark edge around the whole symbol, thick enough for small sizes.
    g.strokeStyle = '#120705';
    g.lineWidth = Math.max(120 / size, Math.min(3.6, 230 / size));
    for (const { path } of shapes) g.stroke(path);
    for (const { path, material } of shapes) solid(g, path, material);
  });
};

/** A body lit from the top left: bright upper rim, dark lower rim. */
export const solid = (g: Context, path: Path2D, material: Material) => {
  const [lit, base, shade] = materials[material];
  const [left, top, right, bottom] = path.getBounds();
  g.strokeStyle = 'rgba(18,7,5,.75)';
  g.lineWidth = 1.6;
  g.stroke(path);
  g.fillStyle = linearGradient(g, left, top, right, bottom, [0, lit], [0.42, base], [1, shade]);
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

const engrave = (g: Context, paths: Path2D[]) => {
  for (const [shift, color] of [
    [1, 'rgba(255,205,140,.5)'],
    [0, 'rgba(10,4,3,.8)'],
  ] as const)
    paintAndRestore(g, () => {
      g.translate(shift, shift);
      g.strokeStyle = color;
      g.lineWidth = 2;
      for (const path of paths) g.stroke(path);
      g.fillStyle = color;
      g.globalAlpha = 0.35;
      for (const path of paths) g.fill(path, 'evenodd');
    });
};
