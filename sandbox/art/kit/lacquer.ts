import { loadFont } from './fonts';
import {
  type ButtonStyle,
  bronzeColors,
  type ColorRamp,
  drawButtonBody,
  drawCornerMount,
  drawInCorners,
  drawInnerShadow,
  drawRim,
  dullBronzeColors,
  OUTLINE_COLOR,
} from './metal';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient, traceRoundRect } from './paint';

/** Dark lacquer and bronze: the surfaces, frames and letters that all windows share. */

export const bronzeGradient = (g: Context, top: number, bottom: number) =>
  linearGradient(
    g,
    0,
    top,
    0,
    bottom,
    [0, '#f3d591'],
    [0.22, '#b07f33'],
    [0.55, '#6b4519'],
    [0.82, '#a27430'],
    [1, '#4b2e10'],
  );

/** A lacquered surface, lit from above. */
export const drawLacquer = (g: Context, x: number, y: number, w: number, h: number, radius = 3) => {
  traceRoundRect(g, x, y, w, h, radius);
  g.fillStyle = linearGradient(g, 0, y, 0, y + h, [0, '#4a231c'], [0.3, '#371914'], [0.75, '#28110f'], [1, '#1c0c0c']);
  g.fill();
};

/** A lacquered plate in a bronze rim. */
export const drawPanel = (g: Context, x: number, y: number, w: number, h: number, rimThickness = 3, radius = 5) => {
  drawLacquer(g, x + 1, y + 1, w - 2, h - 2, radius);
  drawRim(g, x, y, w, h, rimThickness, radius);
  traceRoundRect(
    g,
    x + rimThickness + 2.5,
    y + rimThickness + 2.5,
    w - 2 * rimThickness - 5,
    h - 2 * rimThickness - 5,
    radius - 3,
  );
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,214,150,.16)';
  g.stroke();
};

/** A sunken field for lists, texts and bars. */
export const drawInsetField = (
  g: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  radius = 3,
  fill = 'rgba(9,4,4,.58)',
) => {
  traceRoundRect(g, x, y, w, h, radius);
  g.fillStyle = fill;
  g.fill();
  drawInnerShadow(g, x, y, w, h, radius, Math.min(7, h / 5));
  traceRoundRect(g, x, y + 1, w, h, radius);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,206,140,.2)';
  g.stroke();
  traceRoundRect(g, x + 0.2, y + 0.2, w - 0.4, h - 0.4, radius);
  g.lineWidth = 1.4;
  g.strokeStyle = '#71501f';
  g.stroke();
};

/** The frame of a window: bronze with mounts on its corners around deep lacquer. */
export const drawWindowFrame = (g: Context, w: number, h: number) => {
  drawLacquer(g, 3, 3, w - 6, h - 6, 8);
  drawInnerShadow(g, 7, 7, w - 14, h - 14, 4, 12);
  traceRoundRect(g, 11.5, 11.5, w - 23, h - 23, 3);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(226,178,98,.34)';
  g.stroke();
  drawRim(g, 0, 0, w, h, 8, 9);
  drawInCorners(g, w, h, () => drawCornerMount(g));
};

/** Ribbons are drawn on a field of this height, with x = 0 in the middle, and scaled to their size. */
const RIBBON_FIELD_HEIGHT = 40;

/** Traces the outline of a ribbon, moved outwards by `outset`. */
const traceRibbon = (g: Context, halfWidth: number, outset: number) => {
  const top = 3 - outset;
  const bottom = 37 + outset;
  const centerY = 20;
  g.beginPath();
  // Clockwise: down the right end, then up the left one.
  for (const [side, startY, endY] of [
    [1, top, bottom],
    [-1, bottom, top],
  ] as const) {
    const xFromTip = (distance: number) => side * (halfWidth - distance + outset * 0.8);
    g.lineTo(xFromTip(26), startY);
    g.bezierCurveTo(xFromTip(16), startY, xFromTip(20), (startY + centerY) / 2, xFromTip(6), centerY);
    g.bezierCurveTo(xFromTip(20), (endY + centerY) / 2, xFromTip(16), endY, xFromTip(26), endY);
  }
  g.closePath();
};

/** A banner of red lacquer whose ends run out in a point, on a field of `w` by `h`. */
export const drawRibbon = (g: Context, x: number, y: number, w: number, h: number) =>
  paintAndRestore(g, () => {
    g.translate(x + w / 2, y);
    g.scale(h / RIBBON_FIELD_HEIGHT, h / RIBBON_FIELD_HEIGHT);
    const halfWidth = (w / 2) * (RIBBON_FIELD_HEIGHT / h);
    traceRibbon(g, halfWidth, 2);
    g.fillStyle = OUTLINE_COLOR;
    g.fill();
    traceRibbon(g, halfWidth, 1);
    g.fillStyle = linearGradient(g, 0, 2, 0, 38, [0, bronzeColors[0]], [0.4, bronzeColors[1]], [1, bronzeColors[2]]);
    g.fill();
    traceRibbon(g, halfWidth, -2);
    g.fillStyle = linearGradient(g, 0, 5, 0, 35, [0, '#a8382a'], [0.48, '#79201a'], [0.52, '#661914'], [1, '#3d0d0d']);
    g.fill();
    g.lineWidth = 1;
    g.strokeStyle = OUTLINE_COLOR;
    g.stroke();
    g.fillStyle = 'rgba(255,214,170,.3)';
    g.fillRect(30 - halfWidth, 6, 2 * halfWidth - 60, 1);
    for (const studX of [30 - halfWidth, halfWidth - 30]) {
      g.beginPath();
      g.moveTo(studX - 5, 20);
      g.lineTo(studX, 14);
      g.lineTo(studX + 5, 20);
      g.lineTo(studX, 26);
      g.closePath();
      g.fillStyle = linearGradient(g, 0, 14, 0, 26, [0, '#ffeeb8'], [1, '#a06c28']);
      g.fill();
      g.strokeStyle = '#3a0e0a';
      g.stroke();
    }
  });

/** Hanging banner with a window's title. */
export const drawTitleBanner = (g: Context, centerX: number, y: number, text: string, fontSize = 20) => {
  g.font = loadFont('serif', fontSize);
  const h = fontSize * 1.9;
  const w = Math.max(130, g.measureText(text).width + h * 2.6);
  drawRibbon(g, centerX - w / 2, y - 2, w, h);
  drawGoldText(g, text, centerX, y - 2 + h / 2, fontSize);
};

export interface TextStyle {
  /** Duller, for states that are off or pressed. */
  dim?: boolean;
  align?: 'left' | 'center' | 'right';
  /** Greatest width in pixels: longer texts get smaller letters. */
  maxWidth?: number;
}

const brightGold: ColorRamp = ['#fff6d0', '#f5cd71', '#c28a35'];
const dimGold: ColorRamp = ['#dcbc80', '#bd9048', '#8f6627'];

/** Serif letters of gold with a dark edge. */
export const drawGoldText = (
  g: Context,
  text: string,
  x: number,
  y: number,
  fontSize: number,
  style: TextStyle = {},
) => {
  let fittedSize = fontSize;
  g.font = loadFont('serif', fittedSize);
  const width = g.measureText(text).width;
  if (style.maxWidth && width > style.maxWidth) {
    fittedSize = (fontSize * style.maxWidth) / width;
    g.font = loadFont('serif', fittedSize);
  }
  g.textAlign = style.align ?? 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  g.lineWidth = Math.max(2.4, fittedSize * 0.2);
  g.strokeStyle = '#1d0a05';
  // The letters stand slightly above the middle.
  const centerY = y - fittedSize * 0.05;
  g.strokeText(text, x, centerY);
  const [highlight, base, shadow] = style.dim ? dimGold : brightGold;
  g.fillStyle = linearGradient(
    g,
    0,
    y - fittedSize / 2,
    0,
    y + fittedSize / 2,
    [0, highlight],
    [0.5, base],
    [1, shadow],
  );
  g.fillText(text, x, centerY);
};

/** Plain text without gold, for notes such as "no team" in an empty list. */
export const drawPlainText = (g: Context, text: string, x: number, y: number) => {
  g.font = loadFont('sans', 16);
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  g.lineWidth = 3;
  g.strokeStyle = '#1d0a05';
  g.strokeText(text, x, y);
  g.fillStyle = '#c9ad84';
  g.fillText(text, x, y);
};

/** Letters one below the other, for upright tabs. */
export const drawVerticalGoldText = (
  g: Context,
  text: string,
  x: number,
  y: number,
  fontSize: number,
  style: TextStyle = {},
) => {
  const letters = [...text];
  const lineHeight = fontSize * 1.14;
  letters.forEach((letter, i) => {
    drawGoldText(g, letter, x, y + (i - (letters.length - 1) / 2) * lineHeight, fontSize, style);
  });
};

/** How a control looks: "up" at rest, "down" when pressed, ticked or chosen. */
export type ControlState = 'up' | 'down';

const buttonStyles = {
  red: {
    up: ['#c9523a', '#96301f', '#7c2318', '#54120f', bronzeColors, 0.5],
    down: ['#3d0f0d', '#571913', '#651f16', '#7c2c1e', dullBronzeColors, 0, true],
  },
  dark: {
    up: ['#5b463a', '#40302a', '#352721', '#241a17', dullBronzeColors, 0.3],
    down: ['#c9523a', '#96301f', '#7c2318', '#54120f', bronzeColors, 0.5],
  },
  green: {
    up: ['#5f9c58', '#376f3a', '#285630', '#173a1f', bronzeColors, 0.45],
    down: ['#12291a', '#1b3b22', '#22482a', '#305c36', dullBronzeColors, 0, true],
  },
  blue: {
    up: ['#5c93bc', '#34668e', '#255070', '#163450', bronzeColors, 0.45],
    down: ['#102636', '#1a3950', '#214762', '#2f5c7c', dullBronzeColors, 0, true],
  },
} as const satisfies Record<string, Record<ControlState, ButtonStyle>>;
export type ButtonColor = keyof typeof buttonStyles;

/** The body of a button. `red` sinks when pressed, `dark` lights up when chosen. */
export const drawButton = (g: Context, w: number, h: number, state: ControlState, color: ButtonColor = 'red') =>
  drawButtonBody(g, w, h, buttonStyles[color][state]);

/** A ring of bronze around a dark disc, for round buttons. */
export const drawMedallion = (g: Context, x: number, y: number, radius: number, state: ControlState = 'up') => {
  const fillDisc = (r: number, fill: string | CanvasGradient) => {
    g.beginPath();
    g.arc(x, y, r, 0, FULL_CIRCLE);
    g.fillStyle = fill;
    g.fill();
  };
  fillDisc(radius, OUTLINE_COLOR);
  fillDisc(radius - 1, bronzeGradient(g, y - radius, y + radius));
  fillDisc(radius * 0.87, OUTLINE_COLOR);
  const innerHighlight = state === 'up' ? '#7c2a1c' : '#4a160f';
  fillDisc(
    radius * 0.84,
    radialGradient(
      g,
      x - radius * 0.25,
      y - radius * 0.35,
      radius * 1.2,
      [0, innerHighlight],
      [0.6, '#331110'],
      [1, '#140809'],
    ),
  );
  g.beginPath();
  g.arc(x, y, radius * 0.77, Math.PI * 1.1, Math.PI * 1.75);
  g.lineWidth = Math.max(1, radius * 0.03);
  g.strokeStyle = 'rgba(255,220,170,.4)';
  g.stroke();
};
