import { seeded } from '../../data/random';
import { font } from './fonts';
import { blend, type Context, glow, roundRect, within } from './paint';

/** Dark lacquer and bronze: the surfaces, frames and letters that all windows share. */

const ink = '#150906';

export const bronze = (g: Context, top: number, bottom: number) =>
  blend(g, 0, top, 0, bottom, [0, '#f3d591'], [0.22, '#b07f33'], [0.55, '#6b4519'], [0.82, '#a27430'], [1, '#4b2e10']);

/** A lacquered surface with a fine grain, lit from above. */
export const lacquer = (g: Context, x: number, y: number, w: number, h: number, radius = 3, strength = 1) =>
  within(g, () => {
    roundRect(g, x, y, w, h, radius);
    g.clip();
    g.fillStyle = blend(g, 0, y, 0, y + h, [0, '#3b1713'], [0.45, '#251010'], [1, '#170a0b']);
    g.fillRect(x, y, w, h);
    const random = seeded(w * 31 + h);
    for (let line = 0; line < h; line++) {
      g.fillStyle = `rgba(${random() < 0.5 ? '255,170,110' : '0,0,0'},${(random() * 0.05 * strength).toFixed(3)})`;
      g.fillRect(x, y + line, w, 1);
    }
    g.fillStyle = glow(
      g,
      x + w / 2,
      y + h * 0.25,
      Math.hypot(w, h) * 0.6,
      [0, 'rgba(255,150,80,.13)'],
      [0.5, 'rgba(60,20,10,.05)'],
      [1, 'rgba(0,0,0,.45)'],
    );
    g.fillRect(x, y, w, h);
  });

/** A bronze frame with a lacquered inside. */
export const plate = (g: Context, x: number, y: number, w: number, h: number, edge = 3, radius = 5) => {
  roundRect(g, x, y, w, h, radius);
  g.fillStyle = ink;
  g.fill();
  roundRect(g, x + 1, y + 1, w - 2, h - 2, radius - 1);
  g.fillStyle = bronze(g, y, y + h);
  g.fill();
  roundRect(g, x + edge, y + edge, w - 2 * edge, h - 2 * edge, radius - 2);
  g.fillStyle = ink;
  g.fill();
  lacquer(g, x + edge + 1, y + edge + 1, w - 2 * edge - 2, h - 2 * edge - 2, radius - 3);
};

/** A sunken field for lists, texts and fills. */
export const hollow = (g: Context, x: number, y: number, w: number, h: number, radius = 3, fill = 'rgba(8,4,4,.62)') =>
  within(g, () => {
    roundRect(g, x, y, w, h, radius);
    g.fillStyle = fill;
    g.fill();
    g.clip();
    g.lineWidth = 3;
    g.strokeStyle = 'rgba(0,0,0,.55)';
    roundRect(g, x, y + 1, w, h + 4, radius);
    g.stroke();
    g.lineWidth = 2;
    g.strokeStyle = '#6e4a20';
    roundRect(g, x, y, w, h, radius);
    g.stroke();
  });

/** Interlocked bronze angles in the four corners. */
const frets = (g: Context, x: number, y: number, w: number, h: number, size = 30) => {
  const lines = () => {
    g.beginPath();
    for (const points of [
      [30, 0, 0, 0, 0, 30],
      [20, 7, 7, 7, 7, 20, 16, 20, 16, 14],
    ]) {
      g.moveTo(points[0] ?? 0, points[1] ?? 0);
      for (let i = 2; i < points.length; i += 2) g.lineTo(points[i] ?? 0, points[i + 1] ?? 0);
    }
    g.stroke();
  };
  for (const [sx, sy] of [
    [1, 1],
    [-1, 1],
    [1, -1],
    [-1, -1],
  ] as const)
    within(g, () => {
      g.translate(sx > 0 ? x : x + w, sy > 0 ? y : y + h);
      g.scale((sx * size) / 30, (sy * size) / 30);
      g.strokeStyle = ink;
      g.lineWidth = 4.6;
      lines();
      g.strokeStyle = '#d8ab55';
      g.lineWidth = 2.2;
      lines();
    });
};

/** The frame of a window: bronze, lacquer and a thin inner line. */
export const windowFrame = (g: Context, w: number, h: number) => {
  plate(g, 0, 0, w, h, 6, 8);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(240,200,120,.45)';
  roundRect(g, 10.5, 10.5, w - 21, h - 21, 2);
  g.stroke();
};

/** Frets that suit a window of the size; they lie over its fields. */
export const windowCorners = (g: Context, w: number, h: number) => {
  const size = Math.min(30, Math.min(w, h) * 0.14);
  if (size > 9) frets(g, 14, 14, w - 28, h - 28, size);
};

/** Hanging banner with a window's title. */
export const banner = (g: Context, centre: number, y: number, text: string, size = 20) => {
  g.font = font('serif', size);
  const half = Math.max(60, g.measureText(text).width / 2 + size * 1.8);
  const h = size * 1.75;
  const path = (grow: number) => {
    g.beginPath();
    g.moveTo(centre - half - grow, y);
    g.lineTo(centre + half + grow, y);
    g.lineTo(centre + half - h * 0.45 + grow, y + h + grow);
    g.lineTo(centre - half + h * 0.45 - grow, y + h + grow);
    g.closePath();
  };
  path(2);
  g.fillStyle = ink;
  g.fill();
  path(1);
  g.fillStyle = bronze(g, y, y + h);
  g.fill();
  path(-1);
  g.fillStyle = blend(g, 0, y, 0, y + h, [0, '#8e2a1e'], [0.5, '#64190f'], [1, '#3a0d0b']);
  g.fill();
  goldText(g, text, centre, y + h / 2, size);
};

export interface TextLook {
  /** Duller, for states that are off or pressed. */
  dim?: boolean;
  align?: 'left' | 'center' | 'right';
  /** The letters shrink until they fit. */
  within?: number;
}

/** Serif letters of gold with a dark edge. */
export const goldText = (g: Context, text: string, x: number, y: number, size: number, look: TextLook = {}) => {
  let px = size;
  g.font = font('serif', px);
  const width = g.measureText(text).width;
  if (look.within && width > look.within) {
    px = (size * look.within) / width;
    g.font = font('serif', px);
  }
  g.textAlign = look.align ?? 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  g.lineWidth = Math.max(2.4, px * 0.2);
  g.strokeStyle = '#1d0a05';
  // The serif's middle lies a little high in its box.
  const middle = y - px * 0.05;
  g.strokeText(text, x, middle);
  const colors = look.dim ? ['#dcbc80', '#bd9048', '#8f6627'] : ['#fff6d0', '#f5cd71', '#c28a35'];
  g.fillStyle = blend(
    g,
    0,
    y - px / 2,
    0,
    y + px / 2,
    [0, colors[0] ?? ''],
    [0.5, colors[1] ?? ''],
    [1, colors[2] ?? ''],
  );
  g.fillText(text, x, middle);
};

/** Letters one below the other, for upright tabs. */
export const goldColumn = (g: Context, text: string, x: number, y: number, size: number, look: TextLook = {}) => {
  const letters = [...text];
  const step = size * 1.14;
  letters.forEach((letter, i) => {
    goldText(g, letter, x, y + (i - (letters.length - 1) / 2) * step, size, look);
  });
};

/** How a control looks: at rest, pressed, or chosen. */
export type State = 'up' | 'down';

const faces = {
  red: { up: ['#a63d28', '#7d2518', '#64190f', '#470f0c'], down: ['#34100c', '#45140d', '#521a11', '#66241a'] },
  dark: { up: ['#5b463a', '#3c2c24', '#2f211b', '#1f1512'], down: ['#8f3222', '#6b2015', '#561710', '#3c0e0b'] },
  green: { up: ['#4f8a4c', '#316134', '#234c28', '#15331a'], down: ['#12291a', '#1b3b22', '#22482a', '#305c36'] },
  blue: { up: ['#4a7fa8', '#2d5a80', '#204663', '#142e44'], down: ['#102636', '#1a3950', '#214762', '#2f5c7c'] },
} as const;
export type Face = keyof typeof faces;

/** The body of a button. `red` sinks when pressed, `dark` lights up when chosen. */
export const buttonBody = (g: Context, w: number, h: number, state: State, face: Face = 'red', x = 0, y = 0) => {
  const radius = Math.min(6, h / 5);
  roundRect(g, x, y, w, h, radius);
  g.fillStyle = ink;
  g.fill();
  roundRect(g, x + 1, y + 1, w - 2, h - 2, radius - 1);
  g.fillStyle = bronze(g, y, y + h);
  g.fill();
  const edge = h < 26 ? 2.5 : 3.5;
  roundRect(g, x + edge, y + edge, w - 2 * edge, h - 2 * edge, radius - 2);
  const [a, b, c, d] = faces[face][state];
  g.fillStyle = blend(g, 0, y + edge, 0, y + h - edge, [0, a], [0.48, b], [0.52, c], [1, d]);
  g.fill();
  g.fillStyle = face === 'red' && state === 'down' ? 'rgba(0,0,0,.5)' : 'rgba(255,220,170,.42)';
  g.fillRect(x + edge + 1.5, y + edge + 0.5, w - 2 * edge - 3, 1);
};

/** A ring of bronze around a dark disc, for round buttons. */
export const medallion = (g: Context, x: number, y: number, radius: number, state: State = 'up') => {
  const disc = (r: number, fill: string | CanvasGradient) => {
    g.beginPath();
    g.arc(x, y, r, 0, Math.PI * 2);
    g.fillStyle = fill;
    g.fill();
  };
  disc(radius, ink);
  disc(radius - 1, bronze(g, y - radius, y + radius));
  disc(radius * 0.87, ink);
  const lit = state === 'up' ? '#7c2a1c' : '#4a160f';
  disc(
    radius * 0.84,
    glow(g, x - radius * 0.25, y - radius * 0.35, radius * 1.2, [0, lit], [0.6, '#331110'], [1, '#140809']),
  );
  g.beginPath();
  g.arc(x, y, radius * 0.77, Math.PI * 1.1, Math.PI * 1.75);
  g.lineWidth = Math.max(1, radius * 0.03);
  g.strokeStyle = 'rgba(255,220,170,.4)';
  g.stroke();
};
