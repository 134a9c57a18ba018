import { drawGoldText } from '../kit/lacquer';
import { bronzeColors } from '../kit/metal';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../kit/paint';
import { drawSymbol } from '../kit/symbol';
import { createRecipe, type Recipe } from './recipes';

/** Red packets: envelopes with money that players give to others. */

const OUTLINE_COLOR = '#3a0806';
const goldGradient = (g: Context, top: number, bottom: number) =>
  linearGradient(g, 0, top, 0, bottom, [0, '#fff2bc'], [0.45, '#eab04a'], [1, '#a0641c']);

/** The pattern of clouds on the paper: each cloud is three half circles. */
const drawCloudPattern = (g: Context, w: number, h: number, cloudWidth: number) => {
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

const brightRedColors = ['#f0452c', '#cf2317', '#960f0e'] as const;
const dullRedColors = ['#a8503c', '#85321f', '#5a1a12'] as const;

const drawRedPaper = (g: Context, x: number, y: number, w: number, h: number, radius: number, isDull = false) => {
  g.beginPath();
  g.roundRect(x, y, w, h, radius);
  g.lineWidth = 3;
  g.strokeStyle = OUTLINE_COLOR;
  g.stroke();
  const [highlight, base, shadow] = isDull ? dullRedColors : brightRedColors;
  g.fillStyle = linearGradient(g, 0, y, 0, y + h, [0, highlight], [0.5, base], [1, shadow]);
  g.fill();
  paintAndRestore(g, () => {
    g.clip();
    g.translate(x, y);
    drawCloudPattern(g, w, h, 12);
  });
  g.beginPath();
  g.roundRect(x + 2, y + 2, w - 4, h - 4, radius - 1.5);
  g.lineWidth = 0.9;
  g.strokeStyle = isDull ? 'rgba(230,180,110,.4)' : 'rgba(255,220,140,.75)';
  g.stroke();
};

const drawSeal = (g: Context, x: number, y: number, radius: number, letter: string) => {
  g.beginPath();
  g.arc(x, y, radius + 1, 0, FULL_CIRCLE);
  g.fillStyle = OUTLINE_COLOR;
  g.fill();
  g.beginPath();
  g.arc(x, y, radius, 0, FULL_CIRCLE);
  g.fillStyle = goldGradient(g, y - radius, y + radius);
  g.fill();
  g.beginPath();
  g.arc(x, y, radius * 0.8, 0, FULL_CIRCLE);
  g.lineWidth = radius * 0.08;
  g.strokeStyle = 'rgba(140,70,16,.8)';
  g.stroke();
  drawGoldText(g, letter, x, y + radius * 0.04, radius * 1.15);
};

/** The envelope's flap; its round end hangs `depth` pixels down. */
const traceFlap = (g: Context, x: number, y: number, w: number, depth: number) => {
  g.beginPath();
  g.moveTo(x, y);
  g.lineTo(x + w, y);
  g.quadraticCurveTo(x + w / 2, y + 2 * depth, x, y);
  g.closePath();
};

/** A red packet: still closed, open with its money showing, or open and empty. */
export const redPacket = (size: number, state: 'closed' | 'open' | 'empty'): Recipe =>
  createRecipe(size, size, (g) => {
    g.scale(size / 64, size / 64);
    if (state === 'closed') {
      drawRedPaper(g, 10, 4, 44, 56, 5);
      traceFlap(g, 11, 5, 42, 20);
      g.fillStyle = linearGradient(g, 0, 5, 0, 28, [0, '#ff6a48'], [1, '#d62a1a']);
      g.fill();
      g.lineWidth = 1.2;
      g.strokeStyle = '#ffd985';
      g.stroke();
      drawSeal(g, 32, 27, 9.5, '福');
      return;
    }
    const isEmpty = state === 'empty';
    // The open flap stands up behind the money.
    paintAndRestore(g, () => {
      g.translate(0, 48);
      g.scale(1, -1);
      traceFlap(g, 10, 23, 44, 19);
      g.fillStyle = isEmpty ? '#6a2216' : '#a3140e';
      g.fill();
      g.lineWidth = 2;
      g.strokeStyle = OUTLINE_COLOR;
      g.stroke();
    });
    if (isEmpty) {
      g.fillStyle = '#2a0a08';
      g.fillRect(12, 24, 40, 6);
    } else {
      g.fillStyle = radialGradient(g, 32, 18, 24, [0, 'rgba(255,220,110,.95)'], [1, 'rgba(255,160,40,0)']);
      g.fillRect(6, 0, 52, 40);
      drawSymbol(g, 'coins', 12, 6, 24);
      drawSymbol(g, 'ingot', 26, 5, 27);
    }
    drawRedPaper(g, 10, 26, 44, 34, 4, isEmpty);
    if (isEmpty) drawGoldText(g, '空', 32, 43, 15, { dim: true });
    else drawSeal(g, 32, 43, 8, '福');
  });

/** Background of the window of an opened packet. The ring on the flap's edge is the place of the giver's portrait. */
export const openedPacketBackground = (w: number, h: number): Recipe =>
  createRecipe(w, h, (g) => {
    const flapDepth = h * 0.3;
    g.beginPath();
    g.roundRect(1, 1, w - 2, h - 2, 16);
    g.fillStyle = OUTLINE_COLOR;
    g.fill();
    g.beginPath();
    g.roundRect(2.5, 2.5, w - 5, h - 5, 14);
    g.fillStyle = linearGradient(g, 0, 0, 0, h, [0, bronzeColors[0]], [0.4, bronzeColors[1]], [1, bronzeColors[2]]);
    g.fill();
    g.beginPath();
    g.roundRect(7, 7, w - 14, h - 14, 10);
    g.fillStyle = linearGradient(g, 0, 0, 0, h, [0, '#b81d14'], [0.45, '#9c1410'], [1, '#640a0a']);
    g.fill();
    g.clip();
    drawCloudPattern(g, w, h, 44);
    traceFlap(g, 0, 0, w, flapDepth);
    g.lineWidth = 10;
    g.strokeStyle = 'rgba(40,2,2,.35)';
    g.stroke();
    g.fillStyle = linearGradient(g, 0, 0, 0, flapDepth, [0, '#f0553a'], [1, '#cb2618']);
    g.fill();
    g.lineWidth = 3;
    g.strokeStyle = '#f3cf7c';
    g.stroke();
    const ringRadius = 40;
    g.beginPath();
    g.arc(w / 2, flapDepth, ringRadius, 0, FULL_CIRCLE);
    g.fillStyle = goldGradient(g, flapDepth - ringRadius, flapDepth + ringRadius);
    g.fill();
    g.beginPath();
    g.arc(w / 2, flapDepth, ringRadius - 5, 0, FULL_CIRCLE);
    g.fillStyle = '#3a0e0a';
    g.fill();
  });
