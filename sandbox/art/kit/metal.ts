import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient, roundRect } from './paint';

/** The metal of the interface: rims, mounts on corners, and keys, which are the bodies of buttons. */

export const ink = '#120705';

export type Colors = readonly [light: string, middle: string, dark: string];

export const bronzeRim: Colors = ['#f6dc9c', '#a87631', '#4a2d10'];
export const dullRim: Colors = ['#b99a68', '#77552b', '#35210e'];
export const greyRim: Colors = ['#a39c92', '#6a645c', '#34302c'];

/** A rim with rounded edges, lit from above. Its sides are the same all the way down, so that they can be stretched. */
export const rim = (
  g: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  thickness: number,
  radius: number,
  colors = bronzeRim,
) => {
  const [light, middle, dark] = colors;
  const band = (inset: number, lineWidth: number, color: string | CanvasGradient) => {
    roundRect(g, x + inset, y + inset, w - 2 * inset, h - 2 * inset, radius - inset * 0.7);
    g.lineWidth = lineWidth;
    g.strokeStyle = color;
    g.stroke();
  };
  // Share of the height that the upper or lower edge takes.
  const edge = Math.min(0.5, (thickness + 3) / h);
  const shaded = (top: string, sides: string, bottom: string) =>
    linearGradient(g, 0, y, 0, y + h, [0, top], [edge, sides], [1 - edge, sides], [1, bottom]);
  band(0.5, 1, ink);
  band(0.5 + thickness / 2, thickness, shaded(light, middle, dark));
  band(1.5, 1, shaded('#fff3c8', light, middle));
  if (thickness > 5) {
    band(thickness * 0.55, 1.4, 'rgba(30,12,4,.75)');
    band(thickness * 0.55 + 1.2, 0.8, 'rgba(255,232,170,.5)');
  }
  band(thickness, 1, 'rgba(20,8,4,.9)');
};

/** A bronze mount over a corner, with a rivet and a curl. */
export const mount = (g: Context) => {
  g.beginPath();
  g.moveTo(1, 1);
  g.lineTo(19.5, 1);
  g.bezierCurveTo(20, 6, 17, 9, 12.6, 8.6);
  g.bezierCurveTo(13.6, 12.6, 12.6, 13.6, 8.6, 12.6);
  g.bezierCurveTo(9, 17, 6, 20, 1, 19.5);
  g.closePath();
  g.lineWidth = 2;
  g.strokeStyle = ink;
  g.stroke();
  g.fillStyle = linearGradient(g, 0, 0, 16, 16, [0, '#fbe7ae'], [0.45, '#c48d3b'], [1, '#6b4417']);
  g.fill();
  g.lineWidth = 0.9;
  g.strokeStyle = 'rgba(255,244,206,.8)';
  g.stroke();
  g.beginPath();
  g.arc(6.4, 6.4, 2.7, 0, FULL_CIRCLE);
  g.fillStyle = radialGradient(g, 5.6, 5.4, 3.4, [0, '#ff9a72'], [0.5, '#b52a1c'], [1, '#4a0d0a']);
  g.fill();
  g.lineWidth = 1;
  g.strokeStyle = '#3c210a';
  g.stroke();
};

/** Paints the same in all four corners, mirrored. `paint` draws the upper left one, whose corner is at (0, 0). */
export const inCorners = (g: Context, w: number, h: number, paint: () => void) => {
  for (const [x, y, scaleX, scaleY] of [
    [0, 0, 1, 1],
    [w, 0, -1, 1],
    [0, h, 1, -1],
    [w, h, -1, -1],
  ] as const)
    paintAndRestore(g, () => {
      g.translate(x, y);
      g.scale(scaleX, scaleY);
      paint();
    });
};

/** The shadow of a rim on the surface inside it, `deep` pixels wide. */
export const sunken = (g: Context, x: number, y: number, w: number, h: number, radius: number, deep: number) =>
  paintAndRestore(g, () => {
    roundRect(g, x, y, w, h, radius);
    g.clip();
    for (let i = 0; i < deep; i++) {
      roundRect(g, x + i - 0.5, y + i * 0.7, w - 2 * i + 1, h - i + deep, radius);
      g.lineWidth = 1.6;
      g.strokeStyle = `rgba(6,2,2,${(0.5 * (1 - i / deep) ** 1.6).toFixed(3)})`;
      g.stroke();
    }
  });

/** A key's colours from top to bottom, its rim, and the brightness of its upper edge; less than 0 for a pressed key. */
export type KeyFace = readonly [top: string, upper: string, lower: string, bottom: string, rim: Colors, shine: number];

/** The body of a button. It is bright above and dark below; when pressed, the other way round. */
export const key = (g: Context, w: number, h: number, [top, upper, lower, bottom, metal, shine]: KeyFace) => {
  roundRect(g, 1, 1, w - 2, h - 2, 6);
  g.fillStyle = linearGradient(g, 0, 3, 0, h - 3, [0, top], [0.46, upper], [0.54, lower], [1, bottom]);
  g.fill();
  if (shine < 0) sunken(g, 4, 4, w - 8, h - 8, 3, 6);
  rim(g, 0, 0, w, h, 3.6, 6, metal);
  if (shine > 0) {
    g.fillStyle = `rgba(255,232,196,${shine})`;
    g.fillRect(7, 5, w - 14, 1);
  }
  inCorners(g, w, h, () => {
    g.beginPath();
    g.moveTo(3.6, 10);
    g.lineTo(10, 3.6);
    g.lineTo(3.6, 3.6);
    g.closePath();
    g.fillStyle = metal[1];
    g.fill();
    g.lineWidth = 0.8;
    g.strokeStyle = 'rgba(20,8,4,.6)';
    g.stroke();
  });
};
