import { font } from './fonts';
import { bronzeRim, type Colors, dullRim, inCorners, ink, type KeyFace, key, mount, rim, sunken } from './metal';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient, roundRect } from './paint';

/** Dark lacquer and bronze: the surfaces, frames and letters that all windows share. */

export const bronze = (g: Context, top: number, bottom: number) =>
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
export const lacquer = (g: Context, x: number, y: number, w: number, h: number, radius = 3) => {
  roundRect(g, x, y, w, h, radius);
  g.fillStyle = linearGradient(g, 0, y, 0, y + h, [0, '#4a231c'], [0.3, '#371914'], [0.75, '#28110f'], [1, '#1c0c0c']);
  g.fill();
};

/** A lacquered plate in a bronze rim. */
export const plate = (g: Context, x: number, y: number, w: number, h: number, edge = 3, radius = 5) => {
  lacquer(g, x + 1, y + 1, w - 2, h - 2, radius);
  rim(g, x, y, w, h, edge, radius);
  roundRect(g, x + edge + 2.5, y + edge + 2.5, w - 2 * edge - 5, h - 2 * edge - 5, radius - 3);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,214,150,.16)';
  g.stroke();
};

/** A sunken field for lists, texts and bars. */
export const hollow = (
  g: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  radius = 3,
  fill = 'rgba(9,4,4,.58)',
) => {
  roundRect(g, x, y, w, h, radius);
  g.fillStyle = fill;
  g.fill();
  sunken(g, x, y, w, h, radius, Math.min(7, h / 5));
  roundRect(g, x, y + 1, w, h, radius);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,206,140,.2)';
  g.stroke();
  roundRect(g, x + 0.2, y + 0.2, w - 0.4, h - 0.4, radius);
  g.lineWidth = 1.4;
  g.strokeStyle = '#71501f';
  g.stroke();
};

/** The frame of a window: bronze with mounts on its corners around deep lacquer. */
export const windowFrame = (g: Context, w: number, h: number) => {
  lacquer(g, 3, 3, w - 6, h - 6, 8);
  sunken(g, 7, 7, w - 14, h - 14, 4, 12);
  roundRect(g, 11.5, 11.5, w - 23, h - 23, 3);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(226,178,98,.34)';
  g.stroke();
  rim(g, 0, 0, w, h, 8, 9);
  inCorners(g, w, h, () => mount(g));
};

/** A banner of red lacquer whose ends run out in a point, on a field of `w` by `h`. */
export const ribbon = (g: Context, x: number, y: number, w: number, h: number) =>
  paintAndRestore(g, () => {
    // Drawn 40 units high, with x = 0 in the middle.
    g.translate(x + w / 2, y);
    g.scale(h / 40, h / 40);
    const half = (w / 2) * (40 / h);
    const outline = (grow: number) => {
      const top = 3 - grow;
      const bottom = 37 + grow;
      g.beginPath();
      // Clockwise: down the right end, then up the left one.
      for (const [side, from, to] of [
        [1, top, bottom],
        [-1, bottom, top],
      ] as const) {
        const fromTip = (inward: number) => side * (half - inward + grow * 0.8);
        g.lineTo(fromTip(26), from);
        g.bezierCurveTo(fromTip(16), from, fromTip(20), (from + 20) / 2, fromTip(6), 20);
        g.bezierCurveTo(fromTip(20), (to + 20) / 2, fromTip(16), to, fromTip(26), to);
      }
      g.closePath();
    };
    outline(2);
    g.fillStyle = ink;
    g.fill();
    outline(1);
    g.fillStyle = linearGradient(g, 0, 2, 0, 38, [0, bronzeRim[0]], [0.4, bronzeRim[1]], [1, bronzeRim[2]]);
    g.fill();
    outline(-2);
    g.fillStyle = linearGradient(g, 0, 5, 0, 35, [0, '#a8382a'], [0.48, '#79201a'], [0.52, '#661914'], [1, '#3d0d0d']);
    g.fill();
    g.lineWidth = 1;
    g.strokeStyle = ink;
    g.stroke();
    g.fillStyle = 'rgba(255,214,170,.3)';
    g.fillRect(30 - half, 6, 2 * half - 60, 1);
    for (const knob of [30 - half, half - 30]) {
      g.beginPath();
      g.moveTo(knob - 5, 20);
      g.lineTo(knob, 14);
      g.lineTo(knob + 5, 20);
      g.lineTo(knob, 26);
      g.closePath();
      g.fillStyle = linearGradient(g, 0, 14, 0, 26, [0, '#ffeeb8'], [1, '#a06c28']);
      g.fill();
      g.strokeStyle = '#3a0e0a';
      g.stroke();
    }
  });

/** Hanging banner with a window's title. */
export const banner = (g: Context, centre: number, y: number, text: string, size = 20) => {
  g.font = font('serif', size);
  const h = size * 1.9;
  const w = Math.max(130, g.measureText(text).width + h * 2.6);
  ribbon(g, centre - w / 2, y - 2, w, h);
  goldText(g, text, centre, y - 2 + h / 2, size);
};

export interface TextLook {
  /** Duller, for states that are off or pressed. */
  dim?: boolean;
  align?: 'left' | 'center' | 'right';
  /** Greatest width in pixels: longer texts get smaller letters. */
  maxWidth?: number;
}

const brightGold: Colors = ['#fff6d0', '#f5cd71', '#c28a35'];
const dimGold: Colors = ['#dcbc80', '#bd9048', '#8f6627'];

/** Serif letters of gold with a dark edge. */
export const goldText = (g: Context, text: string, x: number, y: number, size: number, look: TextLook = {}) => {
  let px = size;
  g.font = font('serif', px);
  const width = g.measureText(text).width;
  if (look.maxWidth && width > look.maxWidth) {
    px = (size * look.maxWidth) / width;
    g.font = font('serif', px);
  }
  g.textAlign = look.align ?? 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  g.lineWidth = Math.max(2.4, px * 0.2);
  g.strokeStyle = '#1d0a05';
  // The letters stand slightly above the middle.
  const middle = y - px * 0.05;
  g.strokeText(text, x, middle);
  const [top, centre, bottom] = look.dim ? dimGold : brightGold;
  g.fillStyle = linearGradient(g, 0, y - px / 2, 0, y + px / 2, [0, top], [0.5, centre], [1, bottom]);
  g.fillText(text, x, middle);
};

/** Plain text without gold, for notes such as "no team" in an empty list. */
export const plainText = (g: Context, text: string, x: number, y: number) => {
  g.font = font('sans', 16);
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
export const goldColumn = (g: Context, text: string, x: number, y: number, size: number, look: TextLook = {}) => {
  const letters = [...text];
  const step = size * 1.14;
  letters.forEach((letter, i) => {
    goldText(g, letter, x, y + (i - (letters.length - 1) / 2) * step, size, look);
  });
};

/** How a control looks: "up" at rest, "down" when pressed, ticked or chosen. */
export type State = 'up' | 'down';

const faces = {
  red: {
    up: ['#c9523a', '#96301f', '#7c2318', '#54120f', bronzeRim, 0.5],
    down: ['#3d0f0d', '#571913', '#651f16', '#7c2c1e', dullRim, -1],
  },
  dark: {
    up: ['#5b463a', '#40302a', '#352721', '#241a17', dullRim, 0.3],
    down: ['#c9523a', '#96301f', '#7c2318', '#54120f', bronzeRim, 0.5],
  },
  green: {
    up: ['#5f9c58', '#376f3a', '#285630', '#173a1f', bronzeRim, 0.45],
    down: ['#12291a', '#1b3b22', '#22482a', '#305c36', dullRim, -1],
  },
  blue: {
    up: ['#5c93bc', '#34668e', '#255070', '#163450', bronzeRim, 0.45],
    down: ['#102636', '#1a3950', '#214762', '#2f5c7c', dullRim, -1],
  },
} as const satisfies Record<string, Record<State, KeyFace>>;
export type Face = keyof typeof faces;

/** The body of a button. `red` sinks when pressed, `dark` lights up when chosen. */
export const buttonBody = (g: Context, w: number, h: number, state: State, face: Face = 'red') =>
  key(g, w, h, faces[face][state]);

/** A ring of bronze around a dark disc, for round buttons. */
export const medallion = (g: Context, x: number, y: number, radius: number, state: State = 'up') => {
  const disc = (r: number, fill: string | CanvasGradient) => {
    g.beginPath();
    g.arc(x, y, r, 0, FULL_CIRCLE);
    g.fillStyle = fill;
    g.fill();
  };
  disc(radius, ink);
  disc(radius - 1, bronze(g, y - radius, y + radius));
  disc(radius * 0.87, ink);
  const lit = state === 'up' ? '#7c2a1c' : '#4a160f';
  disc(
    radius * 0.84,
    radialGradient(g, x - radius * 0.25, y - radius * 0.35, radius * 1.2, [0, lit], [0.6, '#331110'], [1, '#140809']),
  );
  g.beginPath();
  g.arc(x, y, radius * 0.77, Math.PI * 1.1, Math.PI * 1.75);
  g.lineWidth = Math.max(1, radius * 0.03);
  g.strokeStyle = 'rgba(255,220,170,.4)';
  g.stroke();
};
