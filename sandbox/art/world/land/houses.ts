import type { SKRSContext2D } from '@napi-rs/canvas';
import { FULL_CIRCLE } from '../../kit/paint';
import { chance } from './noise';

const roofs = [
  { tile: '#566478', ridge: '#39455a', light: '#7c8ca2' },
  { tile: '#8a4a34', ridge: '#5c2e22', light: '#b06a4a' },
  { tile: '#4c6c58', ridge: '#30493c', light: '#6f917a' },
] as const;

type Box = readonly [x: number, y: number, w: number, h: number];

const fill = (g: SKRSContext2D, color: string | CanvasGradient, [x, y, w, h]: Box) => {
  g.fillStyle = color as string;
  g.fillRect(x, y, w, h);
};

const shade = (
  g: SKRSContext2D,
  from: readonly [number, number],
  to: readonly [number, number],
  stops: readonly string[],
) => {
  const made = g.createLinearGradient(...from, ...to);
  stops.forEach((color, i) => {
    made.addColorStop(i / (stops.length - 1), color);
  });
  return made;
};

/** A house seen from the street: plastered wall with beams below a curved roof of tiles. */
export const house = (g: SKRSContext2D, width: number, height: number, look: number) => {
  const roof = roofs[look % roofs.length] ?? roofs[0];
  const wall = 80;
  const top = height - wall;
  g.fillStyle = 'rgba(10,8,16,.34)';
  g.beginPath();
  g.ellipse(width / 2 + 6, height - 2, width / 2 + 6, 12, 0, 0, FULL_CIRCLE);
  g.fill();
  fill(g, shade(g, [0, top], [0, height], ['#8c7c68', '#e6d8ba', '#d8c8a6']), [8, top - 6, width - 16, wall]);
  fill(g, '#7a7468', [6, height - 12, width - 12, 9]);
  fill(g, '#9a948a', [6, height - 12, width - 12, 2]);
  const posts = Math.round(width / 72);
  for (let i = 0; i <= posts; i++) beam(g, [8 + (i * (width - 22)) / posts, top - 6, 6, wall - 4]);
  beam(g, [8, top + 15, width - 16, 4]);
  door(g, width / 2, height - 10);
  for (const x of [width * 0.2, width * 0.8]) window(g, x, top + 28);
  tiledRoof(g, width, top, roof);
  for (const side of [-1, 1]) lantern(g, width / 2 + side * 33, top + 24);
};

const beam = (g: SKRSContext2D, [x, y, w, h]: Box) => {
  fill(g, '#5a3424', [x, y, w, h]);
  fill(g, '#7e5034', w > h ? [x, y, w, 1.2] : [x, y, 1.6, h]);
};

const door = (g: SKRSContext2D, x: number, foot: number) => {
  fill(g, '#3a1e18', [x - 18, foot - 62, 36, 63]);
  for (const side of [-1, 1]) {
    const left = side < 0 ? x - 15 : x + 1;
    fill(g, '#8e3226', [left, foot - 59, 14, 60]);
    fill(g, '#ab4a36', [left, foot - 59, 14, 1.5]);
    fill(g, '#6e241c', [left + 3, foot - 54, 8, 22]);
    fill(g, '#e0b04a', [x + side * 3 - 1, foot - 28, 2, 5]);
  }
  fill(g, '#8a8478', [x - 22, foot, 44, 4]);
  fill(g, '#a8a294', [x - 26, foot + 4, 52, 5]);
};

const window = (g: SKRSContext2D, x: number, top: number) => {
  fill(g, '#5a3424', [x - 15, top, 30, 20]);
  fill(g, '#f2cf80', [x - 12, top + 3, 24, 14]);
  for (let i = 1; i < 4; i++) fill(g, '#6e4630', [x - 12 + i * 6 - 0.6, top + 3, 1.4, 14]);
  fill(g, '#6e4630', [x - 12, top + 9.4, 24, 1.4]);
};

const lantern = (g: SKRSContext2D, x: number, top: number) => {
  fill(g, '#2c1a18', [x - 0.6, top - 4, 1.2, 5]);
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
  fill(g, '#e8b84a', [x - 3, top, 6, 1.6]);
  fill(g, '#e8b84a', [x - 3, top + 13, 6, 1.6]);
};

/** The roof's front: from the ridge down to eaves that turn up at their ends. */
const tiledRoof = (g: SKRSContext2D, width: number, eaves: number, { tile, ridge, light }: (typeof roofs)[number]) => {
  const top = -26;
  /** How far the roof is wider than the house, on each side. */
  const overhang = 14;
  /** Height of the curved lower edge, for `t` from 0 at the left to 1 at the right. */
  const edge = (t: number) => eaves + 8 - (2 * t - 1) ** 4 * 12;
  const topLeft = width * 0.11;
  const topRight = width * 0.89;
  g.save();
  g.beginPath();
  g.moveTo(topLeft, top);
  g.quadraticCurveTo(topLeft * 0.55, eaves * 0.6, -overhang, edge(0));
  for (let i = 0; i <= 20; i++) g.lineTo(-overhang + ((width + 2 * overhang) * i) / 20, edge(i / 20));
  g.quadraticCurveTo(width - topLeft * 0.55, eaves * 0.6, topRight, top);
  g.closePath();
  g.strokeStyle = '#1c1418';
  g.lineWidth = 3;
  g.stroke();
  g.fillStyle = shade(g, [0, top], [0, eaves + 8], [ridge, tile, tile, light]);
  g.fill();
  g.clip();
  const ribs = Math.round(width / 11);
  for (let i = 0; i <= ribs; i++) {
    const t = i / ribs;
    const topX = topLeft + (topRight - topLeft) * t;
    const edgeX = -overhang + (width + 2 * overhang) * t;
    for (const [shift, color, thick] of [
      [0, ridge, 4],
      [-1.4, light, 1.5],
    ] as const) {
      g.strokeStyle = color;
      g.lineWidth = thick;
      g.beginPath();
      g.moveTo(topX + shift, top);
      g.quadraticCurveTo((topX + edgeX) / 2 + (edgeX - topX) * -0.1 + shift, eaves * 0.55, edgeX + shift, edge(t));
      g.stroke();
    }
  }
  for (let y = top + 8; y < eaves; y += 9)
    fill(g, `rgba(16,10,20,${0.1 + chance(y, width) * 0.08})`, [-overhang, y, width + 2 * overhang, 1.4]);
  g.restore();
  g.fillStyle = ridge;
  g.strokeStyle = '#1c1418';
  g.lineWidth = 1.6;
  g.beginPath();
  g.roundRect(topLeft - 8, top - 7, topRight - topLeft + 16, 10, 4);
  g.fill();
  g.stroke();
  fill(g, light, [topLeft - 5, top - 5.5, topRight - topLeft + 10, 2]);
  for (const [x, side] of [
    [topLeft - 6, -1],
    [topRight + 6, 1],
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

/** A market stall below a striped cloth. */
export const stall = (g: SKRSContext2D, width: number, height: number, look: number) => {
  const cloth = look % 2 ? ['#2f6a9a', '#ece2cc'] : ['#b83a2c', '#f0e4c8'];
  g.fillStyle = 'rgba(10,8,16,.3)';
  g.beginPath();
  g.ellipse(width / 2, height - 1, width / 2, 8, 0, 0, FULL_CIRCLE);
  g.fill();
  for (const x of [8, width - 12]) beam(g, [x, height - 62, 4, 60]);
  fill(g, '#6e4428', [6, height - 26, width - 12, 24]);
  fill(g, '#9a6a40', [4, height - 30, width - 8, 7]);
  for (let i = 0; i < 9; i++) {
    g.fillStyle = ['#d8402c', '#e8a832', '#7aa040', '#c87a4a'][i % 4] ?? '#d8402c';
    g.beginPath();
    g.arc(16 + (i * (width - 32)) / 8, height - 33 - (i % 2) * 2, 5, 0, FULL_CIRCLE);
    g.fill();
  }
  const stripes = Math.round(width / 14);
  for (let i = 0; i < stripes; i++) {
    const x = (i * width) / stripes;
    const w = width / stripes;
    g.fillStyle = cloth[i % 2] ?? '#f0e4c8';
    g.beginPath();
    g.moveTo(x * 0.94 + width * 0.03, height - 78);
    g.lineTo((x + w) * 0.94 + width * 0.03, height - 78);
    g.lineTo(x + w, height - 52);
    g.arc(x + w / 2, height - 52, w / 2, 0, Math.PI);
    g.fill();
  }
  fill(g, 'rgba(255,255,255,.2)', [width * 0.03, height - 78, width * 0.94, 3]);
  fill(g, 'rgba(20,10,20,.2)', [0, height - 56, width, 4]);
};
