import { goldText } from '../kit/lacquer';
import { bronzeRim } from '../kit/metal';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../kit/paint';
import { symbol } from '../kit/symbol';
import { painted, type Recipe } from './recipes';

/** Red packets: envelopes with money that players give to others. */

const ink = '#3a0806';
const gold = (g: Context, top: number, bottom: number) =>
  linearGradient(g, 0, top, 0, bottom, [0, '#fff2bc'], [0.45, '#eab04a'], [1, '#a0641c']);

/** The pattern of clouds on the paper: each cloud is three half circles. */
const clouds = (g: Context, w: number, h: number, cloudWidth: number) => {
  g.strokeStyle = 'rgba(255,206,120,.1)';
  g.lineWidth = cloudWidth * 0.05;
  for (let row = 0; row * cloudWidth * 0.5 < h + cloudWidth; row++)
    for (let column = 0; column * cloudWidth < w + cloudWidth; column++)
      for (const radius of [0.5, 0.34, 0.18]) {
        const x = (column + (row % 2) / 2) * cloudWidth;
        const y = row * cloudWidth * 0.5;
        g.beginPath();
        g.arc(x, y, cloudWidth * radius, Math.PI, 2 * Math.PI);
        g.stroke();
      }
};

const brightRed = ['#f0452c', '#cf2317', '#960f0e'] as const;
const dullRed = ['#a8503c', '#85321f', '#5a1a12'] as const;

const paper = (g: Context, x: number, y: number, w: number, h: number, r: number, isDull = false) => {
  g.beginPath();
  g.roundRect(x, y, w, h, r);
  g.lineWidth = 3;
  g.strokeStyle = ink;
  g.stroke();
  const [lit, base, dark] = isDull ? dullRed : brightRed;
  g.fillStyle = linearGradient(g, 0, y, 0, y + h, [0, lit], [0.5, base], [1, dark]);
  g.fill();
  paintAndRestore(g, () => {
    g.clip();
    g.translate(x, y);
    clouds(g, w, h, 12);
  });
  g.beginPath();
  g.roundRect(x + 2, y + 2, w - 4, h - 4, r - 1.5);
  g.lineWidth = 0.9;
  g.strokeStyle = isDull ? 'rgba(230,180,110,.4)' : 'rgba(255,220,140,.75)';
  g.stroke();
};

const seal = (g: Context, x: number, y: number, r: number, letter: string) => {
  g.beginPath();
  g.arc(x, y, r + 1, 0, FULL_CIRCLE);
  g.fillStyle = ink;
  g.fill();
  g.beginPath();
  g.arc(x, y, r, 0, FULL_CIRCLE);
  g.fillStyle = gold(g, y - r, y + r);
  g.fill();
  g.beginPath();
  g.arc(x, y, r * 0.8, 0, FULL_CIRCLE);
  g.lineWidth = r * 0.08;
  g.strokeStyle = 'rgba(140,70,16,.8)';
  g.stroke();
  goldText(g, letter, x, y + r * 0.04, r * 1.15);
};

/** The path of the envelope's flap; its round end hangs `deep` pixels down. */
const flap = (g: Context, x: number, y: number, w: number, deep: number) => {
  g.beginPath();
  g.moveTo(x, y);
  g.lineTo(x + w, y);
  g.quadraticCurveTo(x + w / 2, y + 2 * deep, x, y);
  g.closePath();
};

/** A red packet: still closed, open with its money showing, or open and empty. */
export const redPacket = (size: number, state: 'closed' | 'open' | 'empty'): Recipe =>
  painted(size, size, (g) => {
    g.scale(size / 64, size / 64);
    if (state === 'closed') {
      paper(g, 10, 4, 44, 56, 5);
      flap(g, 11, 5, 42, 20);
      g.fillStyle = linearGradient(g, 0, 5, 0, 28, [0, '#ff6a48'], [1, '#d62a1a']);
      g.fill();
      g.lineWidth = 1.2;
      g.strokeStyle = '#ffd985';
      g.stroke();
      seal(g, 32, 27, 9.5, '福');
      return;
    }
    const isEmpty = state === 'empty';
    // The open flap stands up behind the money.
    paintAndRestore(g, () => {
      g.translate(0, 48);
      g.scale(1, -1);
      flap(g, 10, 23, 44, 19);
      g.fillStyle = isEmpty ? '#6a2216' : '#a3140e';
      g.fill();
      g.lineWidth = 2;
      g.strokeStyle = ink;
      g.stroke();
    });
    if (isEmpty) {
      g.fillStyle = '#2a0a08';
      g.fillRect(12, 24, 40, 6);
    } else {
      g.fillStyle = radialGradient(g, 32, 18, 24, [0, 'rgba(255,220,110,.95)'], [1, 'rgba(255,160,40,0)']);
      g.fillRect(6, 0, 52, 40);
      symbol(g, 'coins', 12, 6, 24);
      symbol(g, 'ingot', 26, 5, 27);
    }
    paper(g, 10, 26, 44, 34, 4, isEmpty);
    if (isEmpty) goldText(g, '空', 32, 43, 15, { dim: true });
    else seal(g, 32, 43, 8, '福');
  });

/** Background of the window of an opened packet. The ring on the flap's edge is the place of the giver's portrait. */
export const openedPacket = (w: number, h: number): Recipe =>
  painted(w, h, (g) => {
    const edge = h * 0.3;
    g.beginPath();
    g.roundRect(1, 1, w - 2, h - 2, 16);
    g.fillStyle = ink;
    g.fill();
    g.beginPath();
    g.roundRect(2.5, 2.5, w - 5, h - 5, 14);
    g.fillStyle = linearGradient(g, 0, 0, 0, h, [0, bronzeRim[0]], [0.4, bronzeRim[1]], [1, bronzeRim[2]]);
    g.fill();
    g.beginPath();
    g.roundRect(7, 7, w - 14, h - 14, 10);
    g.fillStyle = linearGradient(g, 0, 0, 0, h, [0, '#b81d14'], [0.45, '#9c1410'], [1, '#640a0a']);
    g.fill();
    g.clip();
    clouds(g, w, h, 44);
    flap(g, 0, 0, w, edge);
    g.lineWidth = 10;
    g.strokeStyle = 'rgba(40,2,2,.35)';
    g.stroke();
    g.fillStyle = linearGradient(g, 0, 0, 0, edge, [0, '#f0553a'], [1, '#cb2618']);
    g.fill();
    g.lineWidth = 3;
    g.strokeStyle = '#f3cf7c';
    g.stroke();
    const ringRadius = 40;
    g.beginPath();
    g.arc(w / 2, edge, ringRadius, 0, FULL_CIRCLE);
    g.fillStyle = gold(g, edge - ringRadius, edge + ringRadius);
    g.fill();
    g.beginPath();
    g.arc(w / 2, edge, ringRadius - 5, 0, FULL_CIRCLE);
    g.fillStyle = '#3a0e0a';
    g.fill();
  });
