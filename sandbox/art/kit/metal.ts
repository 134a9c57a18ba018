import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient, traceRoundRect } from './paint';

/** The metal of the interface: rims, mounts on corners, and the bodies of buttons. */

export const OUTLINE_COLOR = '#120705';

export type ColorRamp = readonly [highlight: string, base: string, shadow: string];

export const bronzeColors: ColorRamp = ['#f6dc9c', '#a87631', '#4a2d10'];
export const dullBronzeColors: ColorRamp = ['#b99a68', '#77552b', '#35210e'];
export const grayMetalColors: ColorRamp = ['#a39c92', '#6a645c', '#34302c'];

/** A rim with rounded edges, lit from above. Its sides are the same all the way down, so that they can be stretched. */
export const drawRim = (
  g: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  thickness: number,
  radius: number,
  colors = bronzeColors,
) => {
  const [highlight, base, shadow] = colors;
  const strokeBand = (inset: number, lineWidth: number, color: string | CanvasGradient) => {
    traceRoundRect(g, x + inset, y + inset, w - 2 * inset, h - 2 * inset, radius - inset * 0.7);
    g.lineWidth = lineWidth;
    g.strokeStyle = color;
    g.stroke();
  };
  // Share of the height that the upper or lower edge takes.
  const edgeShare = Math.min(0.5, (thickness + 3) / h);
  const verticalGradient = (top: string, sides: string, bottom: string) =>
    linearGradient(g, 0, y, 0, y + h, [0, top], [edgeShare, sides], [1 - edgeShare, sides], [1, bottom]);
  strokeBand(0.5, 1, OUTLINE_COLOR);
  strokeBand(0.5 + thickness / 2, thickness, verticalGradient(highlight, base, shadow));
  strokeBand(1.5, 1, verticalGradient('#fff3c8', highlight, base));
  if (thickness > 5) {
    strokeBand(thickness * 0.55, 1.4, 'rgba(30,12,4,.75)');
    strokeBand(thickness * 0.55 + 1.2, 0.8, 'rgba(255,232,170,.5)');
  }
  strokeBand(thickness, 1, 'rgba(20,8,4,.9)');
};

/** A bronze mount over a corner, with a rivet and a curl. */
export const drawCornerMount = (g: Context) => {
  g.beginPath();
  g.moveTo(1, 1);
  g.lineTo(19.5, 1);
  g.bezierCurveTo(20, 6, 17, 9, 12.6, 8.6);
  g.bezierCurveTo(13.6, 12.6, 12.6, 13.6, 8.6, 12.6);
  g.bezierCurveTo(9, 17, 6, 20, 1, 19.5);
  g.closePath();
  g.lineWidth = 2;
  g.strokeStyle = OUTLINE_COLOR;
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

/** Draws the same in all four corners, mirrored. `drawCorner` draws the upper left one, whose corner is at (0, 0). */
export const drawInCorners = (g: Context, w: number, h: number, drawCorner: () => void) => {
  for (const [x, y, scaleX, scaleY] of [
    [0, 0, 1, 1],
    [w, 0, -1, 1],
    [0, h, 1, -1],
    [w, h, -1, -1],
  ] as const)
    paintAndRestore(g, () => {
      g.translate(x, y);
      g.scale(scaleX, scaleY);
      drawCorner();
    });
};

/** The shadow that a rim casts on the surface inside it. The light comes from above, so there is none at the bottom. */
export const drawInnerShadow = (
  g: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  shadowWidth: number,
) =>
  paintAndRestore(g, () => {
    traceRoundRect(g, x, y, w, h, radius);
    g.clip();
    for (let i = 0; i < shadowWidth; i++) {
      traceRoundRect(g, x + i - 0.5, y + i * 0.7, w - 2 * i + 1, h - i + shadowWidth, radius);
      g.lineWidth = 1.6;
      g.strokeStyle = `rgba(6,2,2,${(0.5 * (1 - i / shadowWidth) ** 1.6).toFixed(3)})`;
      g.stroke();
    }
  });

/** A button's colours from top to bottom, its rim, and the opacity of its bright upper edge. */
export type ButtonStyle = readonly [
  top: string,
  upper: string,
  lower: string,
  bottom: string,
  rim: ColorRamp,
  edgeOpacity: number,
  isPressed?: boolean,
];

/** The body of a button. It is bright above and dark below; when pressed, the other way round. */
export const drawButtonBody = (
  g: Context,
  w: number,
  h: number,
  [top, upper, lower, bottom, rimColors, edgeOpacity, isPressed = false]: ButtonStyle,
) => {
  traceRoundRect(g, 1, 1, w - 2, h - 2, 6);
  g.fillStyle = linearGradient(g, 0, 3, 0, h - 3, [0, top], [0.46, upper], [0.54, lower], [1, bottom]);
  g.fill();
  if (isPressed) drawInnerShadow(g, 4, 4, w - 8, h - 8, 3, 6);
  drawRim(g, 0, 0, w, h, 3.6, 6, rimColors);
  if (edgeOpacity > 0) {
    g.fillStyle = `rgba(255,232,196,${edgeOpacity})`;
    g.fillRect(7, 5, w - 14, 1);
  }
  drawInCorners(g, w, h, () => {
    g.beginPath();
    g.moveTo(3.6, 10);
    g.lineTo(10, 3.6);
    g.lineTo(3.6, 3.6);
    g.closePath();
    g.fillStyle = rimColors[1];
    g.fill();
    g.lineWidth = 0.8;
    g.strokeStyle = 'rgba(20,8,4,.6)';
    g.stroke();
  });
};
