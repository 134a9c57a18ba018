import type { SKRSContext2D } from '@napi-rs/canvas';
import { FULL_CIRCLE } from '../../kit/paint';
import { randomAt } from './noise';

const roofColors = [
  { tile: '#566478', ridge: '#39455a', highlight: '#7c8ca2' },
  { tile: '#8a4a34', ridge: '#5c2e22', highlight: '#b06a4a' },
  { tile: '#4c6c58', ridge: '#30493c', highlight: '#6f917a' },
] as const;

type Box = readonly [x: number, y: number, w: number, h: number];

const fillBox = (g: SKRSContext2D, color: string | CanvasGradient, [x, y, w, h]: Box) => {
  g.fillStyle = color as string;
  g.fillRect(x, y, w, h);
};

/** A linear gradient with the given colours at equal distances. */
const createEvenGradient = (
  g: SKRSContext2D,
  from: readonly [number, number],
  to: readonly [number, number],
  colors: readonly string[],
) => {
  const gradient = g.createLinearGradient(...from, ...to);
  colors.forEach((color, i) => {
    gradient.addColorStop(i / (colors.length - 1), color);
  });
  return gradient;
};

/** A house seen from the street: plastered wall with beams below a curved roof of tiles. */
export const drawHouse = (g: SKRSContext2D, width: number, height: number, variant: number) => {
  const roofColor = roofColors[variant % roofColors.length] ?? roofColors[0];
  const wallHeight = 80;
  const wallTop = height - wallHeight;
  g.fillStyle = 'rgba(10,8,16,.34)';
  g.beginPath();
  g.ellipse(width / 2 + 6, height - 2, width / 2 + 6, 12, 0, 0, FULL_CIRCLE);
  g.fill();
  fillBox(g, createEvenGradient(g, [0, wallTop], [0, height], ['#8c7c68', '#e6d8ba', '#d8c8a6']), [
    8,
    wallTop - 6,
    width - 16,
    wallHeight,
  ]);
  fillBox(g, '#7a7468', [6, height - 12, width - 12, 9]);
  fillBox(g, '#9a948a', [6, height - 12, width - 12, 2]);
  const postCount = Math.round(width / 72);
  for (let i = 0; i <= postCount; i++)
    drawBeam(g, [8 + (i * (width - 22)) / postCount, wallTop - 6, 6, wallHeight - 4]);
  drawBeam(g, [8, wallTop + 15, width - 16, 4]);
  drawDoor(g, width / 2, height - 10);
  for (const x of [width * 0.2, width * 0.8]) drawWindow(g, x, wallTop + 28);
  drawTiledRoof(g, width, wallTop, roofColor);
  for (const side of [-1, 1]) drawLantern(g, width / 2 + side * 33, wallTop + 24);
};

const drawBeam = (g: SKRSContext2D, [x, y, w, h]: Box) => {
  fillBox(g, '#5a3424', [x, y, w, h]);
  fillBox(g, '#7e5034', w > h ? [x, y, w, 1.2] : [x, y, 1.6, h]);
};

const drawDoor = (g: SKRSContext2D, x: number, bottom: number) => {
  fillBox(g, '#3a1e18', [x - 18, bottom - 62, 36, 63]);
  for (const side of [-1, 1]) {
    const panelLeft = side < 0 ? x - 15 : x + 1;
    fillBox(g, '#8e3226', [panelLeft, bottom - 59, 14, 60]);
    fillBox(g, '#ab4a36', [panelLeft, bottom - 59, 14, 1.5]);
    fillBox(g, '#6e241c', [panelLeft + 3, bottom - 54, 8, 22]);
    fillBox(g, '#e0b04a', [x + side * 3 - 1, bottom - 28, 2, 5]);
  }
  fillBox(g, '#8a8478', [x - 22, bottom, 44, 4]);
  fillBox(g, '#a8a294', [x - 26, bottom + 4, 52, 5]);
};

const drawWindow = (g: SKRSContext2D, x: number, top: number) => {
  fillBox(g, '#5a3424', [x - 15, top, 30, 20]);
  fillBox(g, '#f2cf80', [x - 12, top + 3, 24, 14]);
  for (let i = 1; i < 4; i++) fillBox(g, '#6e4630', [x - 12 + i * 6 - 0.6, top + 3, 1.4, 14]);
  fillBox(g, '#6e4630', [x - 12, top + 9.4, 24, 1.4]);
};

const drawLantern = (g: SKRSContext2D, x: number, top: number) => {
  fillBox(g, '#2c1a18', [x - 0.6, top - 4, 1.2, 5]);
  g.fillStyle = 'rgba(255,150,70,.25)';
  g.beginPath();
  g.arc(x, top + 7, 12, 0, FULL_CIRCLE);
  g.fill();
  g.fillStyle = '#d8382a';
  g.beginPath();
  g.ellipse(x, top + 7, 6, 6.6, 0, 0, FULL_CIRCLE);
  g.fill();
  g.fillStyle = '#ff8a5a';
  g.beginPath();
  g.ellipse(x - 1.8, top + 5, 2, 3, 0, 0, FULL_CIRCLE);
  g.fill();
  fillBox(g, '#e8b84a', [x - 3, top, 6, 1.6]);
  fillBox(g, '#e8b84a', [x - 3, top + 13, 6, 1.6]);
};

/** The roof's front: from the ridge down to eaves that turn up at their ends. */
const drawTiledRoof = (
  g: SKRSContext2D,
  width: number,
  eavesY: number,
  { tile, ridge, highlight }: (typeof roofColors)[number],
) => {
  const top = -26;
  /** How far the roof is wider than the house, on each side. */
  const overhang = 14;
  /** Where the curved lower edge lies, for `t` from 0 at the left to 1 at the right. */
  const lowerEdgeY = (t: number) => eavesY + 8 - (2 * t - 1) ** 4 * 12;
  const topLeft = width * 0.11;
  const topRight = width * 0.89;
  g.save();
  g.beginPath();
  g.moveTo(topLeft, top);
  g.quadraticCurveTo(topLeft * 0.55, eavesY * 0.6, -overhang, lowerEdgeY(0));
  for (let i = 0; i <= 20; i++) g.lineTo(-overhang + ((width + 2 * overhang) * i) / 20, lowerEdgeY(i / 20));
  g.quadraticCurveTo(width - topLeft * 0.55, eavesY * 0.6, topRight, top);
  g.closePath();
  g.strokeStyle = '#1c1418';
  g.lineWidth = 3;
  g.stroke();
  g.fillStyle = createEvenGradient(g, [0, top], [0, eavesY + 8], [ridge, tile, tile, highlight]);
  g.fill();
  g.clip();
  const ribCount = Math.round(width / 11);
  for (let i = 0; i <= ribCount; i++) {
    const t = i / ribCount;
    const topX = topLeft + (topRight - topLeft) * t;
    const edgeX = -overhang + (width + 2 * overhang) * t;
    for (const [shift, color, lineWidth] of [
      [0, ridge, 4],
      [-1.4, highlight, 1.5],
    ] as const) {
      g.strokeStyle = color;
      g.lineWidth = lineWidth;
      g.beginPath();
      g.moveTo(topX + shift, top);
      g.quadraticCurveTo(
        (topX + edgeX) / 2 + (edgeX - topX) * -0.1 + shift,
        eavesY * 0.55,
        edgeX + shift,
        lowerEdgeY(t),
      );
      g.stroke();
    }
  }
  for (let y = top + 8; y < eavesY; y += 9)
    fillBox(g, `rgba(16,10,20,${0.1 + randomAt(y, width) * 0.08})`, [-overhang, y, width + 2 * overhang, 1.4]);
  g.restore();
  drawRoofRidge(g, topLeft, topRight, top, { ridge, highlight });
};

/** The beam along the top of a roof, with horns at both ends. */
const drawRoofRidge = (
  g: SKRSContext2D,
  left: number,
  right: number,
  top: number,
  { ridge, highlight }: Pick<(typeof roofColors)[number], 'ridge' | 'highlight'>,
) => {
  g.fillStyle = ridge;
  g.strokeStyle = '#1c1418';
  g.lineWidth = 1.6;
  g.beginPath();
  g.roundRect(left - 8, top - 7, right - left + 16, 10, 4);
  g.fill();
  g.stroke();
  fillBox(g, highlight, [left - 5, top - 5.5, right - left + 10, 2]);
  for (const [x, side] of [
    [left - 6, -1],
    [right + 6, 1],
  ] as const) {
    g.fillStyle = ridge;
    g.beginPath();
    g.moveTo(x - side * 6, top + 2);
    g.quadraticCurveTo(x + side * 4, top - 4, x + side * 3, top - 18);
    g.quadraticCurveTo(x + side * 10, top - 6, x + side * 6, top + 3);
    g.fill();
    g.stroke();
  }
};

/** A market stall with goods below a striped cloth. */
export const drawMarketStall = (g: SKRSContext2D, width: number, height: number, variant: number) => {
  const clothColors = variant % 2 ? ['#2f6a9a', '#ece2cc'] : ['#b83a2c', '#f0e4c8'];
  g.fillStyle = 'rgba(10,8,16,.3)';
  g.beginPath();
  g.ellipse(width / 2, height - 1, width / 2, 8, 0, 0, FULL_CIRCLE);
  g.fill();
  for (const x of [8, width - 12]) drawBeam(g, [x, height - 62, 4, 60]);
  fillBox(g, '#6e4428', [6, height - 26, width - 12, 24]);
  fillBox(g, '#9a6a40', [4, height - 30, width - 8, 7]);
  drawGoods(g, width, height - 33);
  drawAwning(g, width, height - 78, clothColors);
};

/** Round goods in a row on the table of a stall. */
const drawGoods = (g: SKRSContext2D, width: number, y: number) => {
  const count = 9;
  for (let i = 0; i < count; i++) {
    g.fillStyle = ['#d8402c', '#e8a832', '#7aa040', '#c87a4a'][i % 4] ?? '#d8402c';
    g.beginPath();
    g.arc(16 + (i * (width - 32)) / (count - 1), y - (i % 2) * 2, 5, 0, FULL_CIRCLE);
    g.fill();
  }
};

/** A striped cloth over a stall, with a scalloped lower edge. */
const drawAwning = (g: SKRSContext2D, width: number, top: number, colors: readonly string[]) => {
  const bottom = top + 26;
  const stripeCount = Math.round(width / 14);
  for (let i = 0; i < stripeCount; i++) {
    const x = (i * width) / stripeCount;
    const w = width / stripeCount;
    g.fillStyle = colors[i % 2] ?? '#f0e4c8';
    g.beginPath();
    g.moveTo(x * 0.94 + width * 0.03, top);
    g.lineTo((x + w) * 0.94 + width * 0.03, top);
    g.lineTo(x + w, bottom);
    g.arc(x + w / 2, bottom, w / 2, 0, Math.PI);
    g.fill();
  }
  fillBox(g, 'rgba(255,255,255,.2)', [width * 0.03, top, width * 0.94, 3]);
  fillBox(g, 'rgba(20,10,20,.2)', [0, bottom - 4, width, 4]);
};
