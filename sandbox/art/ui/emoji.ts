import type { Canvas } from '@napi-rs/canvas';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient, renderCanvas } from '../kit/paint';
import { drawSymbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';

/** Emoji of the chat: first faces, put together from eyes, a mouth and an extra, then symbols of the game. */

type Eyes = 'dots' | 'arcs' | 'closed' | 'wide' | 'crosses' | 'hearts' | 'angry' | 'wink' | 'stars';
type Mouth = 'smile' | 'grin' | 'flat' | 'sad' | 'round' | 'teeth' | 'tongue' | 'wave' | 'small';
type Extra = 'blush' | 'tears' | 'sweat' | 'steam' | 'sleep' | 'glasses' | 'halo';

type Face = readonly [eyes: Eyes, mouth: Mouth, extra?: Extra];
const faces: readonly Face[] = [
  ['dots', 'smile'],
  ['arcs', 'grin'],
  ['arcs', 'smile', 'blush'],
  ['hearts', 'grin'],
  ['wink', 'smile'],
  ['wink', 'tongue'],
  ['dots', 'flat'],
  ['closed', 'flat', 'sleep'],
  ['dots', 'sad'],
  ['closed', 'sad', 'tears'],
  ['arcs', 'grin', 'tears'],
  ['wide', 'round'],
  ['wide', 'teeth', 'sweat'],
  ['angry', 'flat'],
  ['angry', 'teeth', 'steam'],
  ['crosses', 'wave'],
  ['crosses', 'tongue'],
  ['stars', 'grin'],
  ['dots', 'smile', 'glasses'],
  ['dots', 'teeth', 'sweat'],
  ['closed', 'smile', 'halo'],
  ['wide', 'small', 'blush'],
  ['closed', 'small', 'blush'],
  ['dots', 'wave', 'sweat'],
  ['angry', 'smile'],
  ['hearts', 'small', 'blush'],
  ['wide', 'flat'],
  ['arcs', 'tongue'],
  ['closed', 'wave', 'steam'],
  ['dots', 'round', 'sweat'],
];
/** The emoji after the faces. */
const symbolEmoji: readonly SymbolName[] = [
  'heart',
  'star',
  'flame',
  'bolt',
  'gift',
  'trophy',
  'crown',
  'sword',
  'shield',
  'potion',
  'coins',
  'ingot',
  'skull',
  'beast',
  'flag',
  'hand',
  'speech',
];

const LINE_COLOR = '#4a2208';

/** Each eye and the mouth are drawn around the point (0, 0). */
const drawEye: Record<Eyes, (g: Context, side: -1 | 1) => void> = {
  dots: (g) => drawEllipse(g, 2.6, 3.2),
  wide: (g) => {
    drawEllipse(g, 5, 5.4, '#fff');
    drawEllipse(g, 2, 2.2);
  },
  arcs: (g) => strokeLine(g, () => g.arc(0, 2, 4.2, Math.PI, 0)),
  closed: (g) => strokeLine(g, () => g.arc(0, -2, 4.2, 0, Math.PI)),
  wink: (g, side) => (side < 0 ? drawEllipse(g, 2.6, 3.2) : strokeLine(g, () => g.arc(0, 2, 4.2, Math.PI, 0))),
  crosses: (g) =>
    strokeLine(g, () => {
      g.moveTo(-3.5, -3.5);
      g.lineTo(3.5, 3.5);
      g.moveTo(3.5, -3.5);
      g.lineTo(-3.5, 3.5);
    }),
  angry: (g, side) => {
    drawEllipse(g, 2.6, 2.8);
    strokeLine(g, () => {
      g.moveTo(side * 5, -7.5);
      g.lineTo(side * -4, -3.5);
    });
  },
  hearts: (g) => drawSymbol(g, 'heart', -6, -6, 12),
  stars: (g) => drawSymbol(g, 'star', -6.5, -6.5, 13, { main: 'light' }),
};

const drawEllipse = (g: Context, rx: number, ry: number, color = LINE_COLOR) => {
  g.beginPath();
  g.ellipse(0, 0, rx, ry, 0, 0, FULL_CIRCLE);
  g.fillStyle = color;
  g.fill();
};

const strokeLine = (g: Context, trace: () => void) => {
  g.beginPath();
  trace();
  g.lineWidth = 2.4;
  g.lineCap = 'round';
  g.strokeStyle = LINE_COLOR;
  g.stroke();
};

const drawMouth: Record<Mouth, (g: Context) => void> = {
  smile: (g) => strokeLine(g, () => g.arc(0, -5, 9, 0.35, Math.PI - 0.35)),
  sad: (g) => strokeLine(g, () => g.arc(0, 9, 8, Math.PI + 0.5, -0.5)),
  flat: (g) =>
    strokeLine(g, () => {
      g.moveTo(-6, 1);
      g.lineTo(6, 1);
    }),
  small: (g) => strokeLine(g, () => g.arc(0, -1, 3.4, 0.3, Math.PI - 0.3)),
  wave: (g) =>
    strokeLine(g, () => {
      g.moveTo(-8, 2);
      g.quadraticCurveTo(-4, -4, 0, 1);
      g.quadraticCurveTo(4, 6, 8, 0);
    }),
  round: (g) => drawEllipse(g, 4, 5.4),
  grin: (g) => {
    g.beginPath();
    g.moveTo(-10, -4);
    g.lineTo(10, -4);
    g.quadraticCurveTo(8, 9, 0, 9);
    g.quadraticCurveTo(-8, 9, -10, -4);
    g.fillStyle = '#a52a1e';
    g.fill();
    g.fillStyle = '#fff';
    g.fillRect(-8.5, -4, 17, 3.4);
  },
  teeth: (g) => {
    g.beginPath();
    g.roundRect(-9, -4, 18, 9, 4);
    g.fillStyle = '#fff';
    g.fill();
    g.lineWidth = 1.8;
    g.strokeStyle = LINE_COLOR;
    g.stroke();
    for (const x of [-4.5, 0, 4.5]) g.fillRect(x - 0.5, -4, 1, 9);
    strokeLine(g, () => {
      g.moveTo(-8, 0.5);
      g.lineTo(8, 0.5);
    });
  },
  tongue: (g) => {
    strokeLine(g, () => g.arc(0, -5, 9, 0.35, Math.PI - 0.35));
    g.beginPath();
    g.ellipse(4, 6, 3.8, 4.6, 0, 0, FULL_CIRCLE);
    g.fillStyle = '#ec5a55';
    g.fill();
  },
};

/** Extras are drawn on the whole face, which is 48 pixels wide and high. */
const drawExtra: Record<Extra, (g: Context) => void> = {
  blush: (g) => {
    for (const x of [10, 38]) {
      g.fillStyle = radialGradient(g, x, 28, 6, [0, 'rgba(255,70,60,.75)'], [1, 'rgba(255,70,60,0)']);
      g.fillRect(x - 6, 22, 12, 12);
    }
  },
  tears: (g) => {
    for (const x of [12, 36]) {
      g.beginPath();
      g.roundRect(x - 2.4, 23, 4.8, 15, 2.4);
      g.fillStyle = '#62b8f6';
      g.fill();
    }
  },
  sweat: (g) => {
    g.beginPath();
    g.moveTo(38, 4);
    g.quadraticCurveTo(46, 16, 38, 17);
    g.quadraticCurveTo(31, 16, 38, 4);
    g.fillStyle = '#62b8f6';
    g.fill();
  },
  steam: (g) => {
    for (const x of [4, 44]) {
      g.fillStyle = radialGradient(g, x, 12, 8, [0, 'rgba(255,255,255,.95)'], [1, 'rgba(255,255,255,0)']);
      g.fillRect(x - 8, 4, 16, 16);
    }
  },
  sleep: (g) =>
    paintAndRestore(g, () => {
      for (const [x, y, scale] of [
        [32, 9, 1],
        [40, 2, 0.7],
      ] as const)
        strokeLine(g, () => {
          g.moveTo(x, y);
          g.lineTo(x + 7 * scale, y);
          g.lineTo(x, y + 8 * scale);
          g.lineTo(x + 7 * scale, y + 8 * scale);
        });
    }),
  glasses: (g) => {
    for (const x of [16, 32]) {
      g.beginPath();
      g.roundRect(x - 7.5, 15, 15, 10, 4);
      g.fillStyle = '#17121a';
      g.fill();
      g.fillStyle = 'rgba(255,255,255,.4)';
      g.fillRect(x - 5, 16.5, 5, 2);
    }
  },
  halo: (g) => {
    g.beginPath();
    g.ellipse(24, 4, 13, 3, 0, 0, FULL_CIRCLE);
    g.lineWidth = 2.4;
    g.strokeStyle = '#fff0a0';
    g.stroke();
  },
};

const renderFace = ([eyes, mouth, extra]: Face, size: number): Canvas =>
  renderCanvas(size, size, (g) => {
    g.scale(size / 48, size / 48);
    g.beginPath();
    g.arc(24, 25, 21, 0, FULL_CIRCLE);
    g.fillStyle = radialGradient(g, 18, 16, 34, [0, '#fff3a6'], [0.5, '#ffcc3e'], [1, '#dd8414']);
    g.fill();
    g.lineWidth = 1.8;
    g.strokeStyle = '#8a4a0c';
    g.stroke();
    for (const side of [-1, 1] as const)
      paintAndRestore(g, () => {
        g.translate(24 + side * 8.5, 20);
        drawEye[eyes](g, side);
      });
    paintAndRestore(g, () => {
      g.translate(24, 33);
      drawMouth[mouth](g);
    });
    if (extra) drawExtra[extra](g);
  });

/** The picture of an emoji, by its index in `emojiKeys`. */
export const renderEmoji = (index: number, size = 36): Canvas => {
  const face = faces[index];
  if (face) return renderFace(face, size);
  const symbol = symbolEmoji[index - faces.length] ?? 'star';
  return renderCanvas(size, size, (g) => drawSymbol(g, symbol, 1, 1, size - 2));
};
