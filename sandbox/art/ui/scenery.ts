import { seededRandom } from '../../data/random';
import {
  type ColorStop,
  type Context,
  FULL_CIRCLE,
  linearGradient,
  paintAndRestore,
  radialGradient,
} from '../kit/paint';

/** Parts of the painted backgrounds: sky, mountains, buildings and trees. */

export const sky = (g: Context, w: number, h: number, ...colors: ColorStop[]) => {
  g.fillStyle = linearGradient(g, 0, 0, 0, h, ...colors);
  g.fillRect(0, 0, w, h);
};

export const stars = (g: Context, w: number, h: number, count: number) => {
  const random = seededRandom('stars');
  for (let i = 0; i < count; i++) {
    const x = random() * w;
    const y = random() ** 1.6 * h;
    const size = 0.4 + random() ** 3 * 1.5;
    g.fillStyle = `rgba(255,${220 + random() * 35},${190 + random() * 60},${(0.25 + random() * 0.7).toFixed(2)})`;
    g.fillRect(x, y, size, size);
  }
};

export const moon = (g: Context, x: number, y: number, radius: number) => {
  g.fillStyle = radialGradient(
    g,
    x,
    y,
    radius * 5.5,
    [0, 'rgba(255,226,170,.5)'],
    [0.2, 'rgba(255,190,130,.24)'],
    [1, 'rgba(255,150,110,0)'],
  );
  g.fillRect(x - radius * 6, y - radius * 6, radius * 12, radius * 12);
  paintAndRestore(g, () => {
    g.beginPath();
    g.arc(x, y, radius, 0, FULL_CIRCLE);
    g.clip();
    g.fillStyle = radialGradient(
      g,
      x - radius * 0.25,
      y - radius * 0.3,
      radius * 1.5,
      [0, '#fffdf0'],
      [0.6, '#ffeec2'],
      [1, '#e8b97a'],
    );
    g.fillRect(x - radius, y - radius, radius * 2, radius * 2);
    const random = seededRandom('moon');
    for (let i = 0; i < 22; i++) {
      const angle = random() * 7;
      const far = Math.sqrt(random()) * radius * 0.95;
      g.fillStyle = `rgba(190,140,95,${(0.05 + random() * 0.1).toFixed(2)})`;
      g.beginPath();
      g.ellipse(
        x + Math.cos(angle) * far,
        y + Math.sin(angle) * far,
        radius * (0.06 + random() * 0.24),
        radius * (0.05 + random() * 0.16),
        random() * 3,
        0,
        7,
      );
      g.fill();
    }
  });
};

/** A long soft cloud or a bank of mist; (x, y) is its middle, and `color` is "red,green,blue". */
export const mist = (g: Context, x: number, y: number, w: number, h: number, color: string, alpha: number) =>
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.scale(1, h / w);
    g.fillStyle = radialGradient(
      g,
      0,
      0,
      w / 2,
      [0, `rgba(${color},${alpha})`],
      [0.45, `rgba(${color},${alpha * 0.55})`],
      [1, `rgba(${color},0)`],
    );
    g.fillRect(-w / 2, -w / 2, w, w);
  });

interface Clouds {
  seed: string;
  /** Where their middle lies, and how far they spread up and down, in pixels. */
  y: number;
  spread: number;
  /** As "red,green,blue". */
  color: string;
  alpha: number;
}

/** Streaks of cloud, made of many thin banks. */
export const clouds = (g: Context, w: number, { seed, y, spread, color, alpha }: Clouds) => {
  const random = seededRandom(seed);
  for (let i = 0; i < 26; i++) {
    const width = 120 + random() * 360;
    mist(
      g,
      random() * w,
      y + (random() - 0.5) * spread,
      width,
      width * (0.06 + random() * 0.07),
      color,
      alpha * (0.3 + random() * 0.7),
    );
  }
};

export interface Ridge {
  seed: string;
  /** Where the highest peak and the foot lie, in pixels from the picture's top. */
  top: number;
  foot: number;
  /** Peaks in the width of the picture. */
  peaks: number;
  rock: string;
  /** Colour of the side that the light falls on. */
  light: string;
  /** Colour into which the foot fades. */
  haze: string;
}

/** Pixels from one point of a crest to the next. */
const CREST_STEP = 2;

/** The upper edge of a ridge: the y of each of its points, from left to right. */
const crestOf = ({ top, foot, peaks }: Ridge, w: number, random: () => number) => {
  const summits = Array.from({ length: peaks + 2 }, (_, i) => ({
    x: ((i - 0.5 + (random() - 0.5) * 0.7) / peaks) * w,
    y: top + random() ** 1.4 * (foot - top) * 0.55,
    steep: 0.9 + random() * 1.1,
  }));
  const waves = Array.from({ length: 7 }, (_, i) => ({
    pace: 0.012 * 1.9 ** i,
    size: 13 / 1.62 ** i,
    shift: random() * 7,
  }));
  const crestAt = (x: number) => {
    let y = foot;
    for (const summit of summits) {
      const away = Math.abs(x - summit.x);
      const flank = summit.y + away * summit.steep * (0.75 + (away / w) * 1.5);
      const tip = 8 * Math.exp(-away / 14);
      y = Math.min(y, flank - tip);
    }
    let unevenness = 0;
    for (const { pace, size, shift } of waves) unevenness += Math.sin(x * pace + shift) * size;
    return y + unevenness;
  };
  return Array.from({ length: Math.ceil(w / CREST_STEP) + 2 }, (_, i) => crestAt(i * CREST_STEP));
};

/** A chain of steep mountains with brushed flanks, its foot lost in haze. */
export const ridge = (g: Context, w: number, look: Ridge) => {
  const { seed, top, foot, rock, light, haze } = look;
  const random = seededRandom(seed);
  const crest = crestOf(look, w, random);
  paintAndRestore(g, () => {
    g.beginPath();
    g.moveTo(0, foot + 500);
    crest.forEach((y, i) => {
      g.lineTo(i * CREST_STEP, y);
    });
    g.lineTo(w, foot + 500);
    g.closePath();
    g.fillStyle = linearGradient(g, 0, top, 0, foot + 20, [0, rock], [1, haze]);
    g.fill();
    g.clip();
    // Flanks: short brush strokes that fall away from the crest, bright on the side of the light.
    for (let i = 0; i < w * 2.2; i++) {
      const x = random() * w;
      const point = Math.floor(x / CREST_STEP);
      const crestY = crest[point] ?? foot;
      const leftY = crest[Math.max(0, point - 6)] ?? crestY;
      const rightY = crest[point + 6] ?? crestY;
      const slope = Math.max(-0.8, Math.min(0.8, (rightY - leftY) / (12 * CREST_STEP)));
      const depth = random() ** 1.7;
      const y = crestY + depth * (foot - crestY) * 0.8;
      const length = 8 + random() * 26;
      const drift = (slope + (random() - 0.5) * 0.5) * length * 0.5;
      const isLit = slope < -0.1;
      g.strokeStyle = isLit ? light : 'rgba(10,7,26,.5)';
      g.globalAlpha = (1 - depth) * (isLit ? 0.34 : 0.45);
      g.lineWidth = 0.7 + random() * 2.6;
      g.beginPath();
      g.moveTo(x, y);
      g.quadraticCurveTo(x + drift * 0.3, y + length * 0.5, x + drift, y + length);
      g.stroke();
    }
    g.globalAlpha = 1;
    g.fillStyle = linearGradient(g, 0, top + (foot - top) * 0.35, 0, foot, [0, 'rgba(0,0,0,0)'], [1, haze]);
    g.fillRect(0, top, w, foot - top + 500);
  });
};

/** A tiled roof with lifted eaves; (x, y) is the middle of the eaves. */
export const roof = (g: Context, x: number, y: number, w: number, h: number) => {
  const half = w / 2;
  const crest = w * 0.3;
  const outline = () => {
    g.beginPath();
    g.moveTo(x - half, y - h * 0.28);
    g.quadraticCurveTo(x - half * 0.72, y + 3, x - half * 0.3, y + 4);
    g.lineTo(x + half * 0.3, y + 4);
    g.quadraticCurveTo(x + half * 0.72, y + 3, x + half, y - h * 0.28);
    g.quadraticCurveTo(x + half * 0.72, y - h * 0.38, x + crest, y - h);
    g.lineTo(x - crest, y - h);
    g.quadraticCurveTo(x - half * 0.72, y - h * 0.38, x - half, y - h * 0.28);
    g.closePath();
  };
  // Shadow under the eaves with the ends of the rafters.
  g.fillStyle = '#160b10';
  g.fillRect(x - half * 0.74, y, w * 0.74, h * 0.13 + 3);
  g.fillStyle = '#8a5426';
  for (let at = -0.7; at <= 0.7; at += 12 / w) g.fillRect(x + at * half, y + 4, 2.4, 3);
  outline();
  g.fillStyle = linearGradient(g, 0, y - h, 0, y + 4, [0, '#2c3350'], [0.55, '#1f2338'], [1, '#3c3a55']);
  g.fill();
  paintAndRestore(g, () => {
    g.clip();
    // Rows of tiles run down to the eaves. Each has a dark and a bright edge.
    const rows = Math.round(w / 9);
    for (let i = -rows; i <= rows; i++) {
      const at = i / rows;
      for (const [shift, color, width] of [
        [0, 'rgba(6,6,18,.65)', 2],
        [1.8, 'rgba(150,168,220,.34)', 1],
      ] as const) {
        g.beginPath();
        g.moveTo(x + at * crest + shift, y - h);
        g.quadraticCurveTo(x + at * half * 0.74 + shift, y - h * 0.36, x + at * half * 1.04 + shift, y + 6);
        g.strokeStyle = color;
        g.lineWidth = width;
        g.stroke();
      }
    }
  });
  outline();
  g.strokeStyle = 'rgba(226,170,92,.75)';
  g.lineWidth = 1.4;
  g.stroke();
  // Ridge beam with horned ends.
  g.beginPath();
  g.moveTo(x - crest - 8, y - h - 13);
  g.quadraticCurveTo(x - crest - 3, y - h - 6, x - crest + 10, y - h - 6);
  g.lineTo(x + crest - 10, y - h - 6);
  g.quadraticCurveTo(x + crest + 3, y - h - 6, x + crest + 8, y - h - 13);
  g.quadraticCurveTo(x + crest + 10, y - h + 3, x + crest, y - h + 3);
  g.lineTo(x - crest, y - h + 3);
  g.quadraticCurveTo(x - crest - 10, y - h + 3, x - crest - 8, y - h - 13);
  g.fillStyle = linearGradient(g, 0, y - h - 12, 0, y - h + 3, [0, '#d89b4c'], [0.5, '#7d4c20'], [1, '#2b1610']);
  g.fill();
};

/** A storey with red pillars and lit lattice windows. */
export const storey = (g: Context, x: number, y: number, w: number, h: number, bays: number) => {
  g.fillStyle = '#2a0f10';
  g.fillRect(x - w / 2, y - h, w, h);
  const bayWidth = w / bays;
  for (let i = 0; i < bays; i++) {
    const left = x - w / 2 + i * bayWidth + 6;
    g.fillStyle = linearGradient(g, 0, y - h, 0, y, [0, '#ffb04a'], [0.6, '#f0862c'], [1, '#a5431a']);
    g.fillRect(left, y - h + 6, bayWidth - 9, h - 12);
    g.fillStyle = 'rgba(64,20,12,.85)';
    for (let bar = 0; bar < bayWidth - 9; bar += 6) g.fillRect(left + bar, y - h + 6, 1.3, h - 12);
    for (let bar = 0; bar < h - 12; bar += 7) g.fillRect(left, y - h + 6 + bar, bayWidth - 9, 1.3);
  }
  for (let i = 0; i <= bays; i++) {
    const left = x - w / 2 + i * bayWidth - 3.5;
    g.fillStyle = linearGradient(g, left, 0, left + 7, 0, [0, '#c4452a'], [0.4, '#922a1b'], [1, '#3d0f0d']);
    g.fillRect(left, y - h, 7, h);
  }
  g.fillStyle = '#a8762f';
  g.fillRect(x - w / 2 - 6, y - 4, w + 12, 3);
};

/** A wall of large stones, with battlements on top. */
export const stoneWall = (g: Context, x: number, y: number, w: number, h: number, seed: string) => {
  const random = seededRandom(seed);
  g.fillStyle = linearGradient(g, 0, y, 0, y + h, [0, '#4b4453'], [0.4, '#35303e'], [1, '#1a1720']);
  g.fillRect(x, y, w, h);
  const rowHeight = 13;
  const stoneWidth = 28;
  for (let row = 0; row * rowHeight < h; row++)
    for (let start = row % 2 ? -stoneWidth / 2 : 0; start < w; start += stoneWidth) {
      const left = Math.max(0, start);
      const shade = random();
      g.fillStyle =
        shade < 0.5
          ? `rgba(0,0,0,${(shade * 0.35).toFixed(2)})`
          : `rgba(200,180,190,${((shade - 0.5) * 0.16).toFixed(2)})`;
      const top = row * rowHeight;
      const width = Math.min(start + stoneWidth - 1, w) - left;
      const height = Math.min(rowHeight - 1, h - top);
      g.fillRect(x + left, y + top, width, height);
      g.fillStyle = 'rgba(230,200,190,.10)';
      g.fillRect(x + left, y + top, width, 1);
    }
  for (let at = 0; at < w - 6; at += 22) {
    g.fillStyle = '#423b4a';
    g.fillRect(x + at, y - 11, 14, 12);
    g.fillStyle = 'rgba(240,210,190,.25)';
    g.fillRect(x + at, y - 11, 14, 1.5);
  }
};

export const lantern = (g: Context, x: number, y: number, size: number) => {
  g.fillStyle = radialGradient(
    g,
    x,
    y,
    size * 5,
    [0, 'rgba(255,150,50,.55)'],
    [0.3, 'rgba(255,110,30,.2)'],
    [1, 'rgba(255,90,20,0)'],
  );
  g.fillRect(x - size * 5, y - size * 5, size * 10, size * 10);
  g.beginPath();
  g.ellipse(x, y, size, size * 0.85, 0, 0, FULL_CIRCLE);
  g.fillStyle = radialGradient(g, x, y, size * 1.1, [0, '#fff2a8'], [0.45, '#ff9a34'], [1, '#b32413']);
  g.fill();
  g.fillStyle = '#7d5220';
  g.fillRect(x - size * 0.45, y - size, size * 0.9, size * 0.2);
  g.fillRect(x - size * 0.45, y + size * 0.8, size * 0.9, size * 0.2);
  g.fillStyle = '#c23a20';
  g.fillRect(x - 0.8, y + size, 1.6, size * 0.9);
};

/** One flat layer of a pine's needles, about `w` pixels to both sides of (x, y). */
const crown = (g: Context, x: number, y: number, w: number, random: () => number) => {
  const needles = (count: number, spread: number, color: string, lift: number) => {
    g.strokeStyle = color;
    g.lineWidth = 1;
    g.beginPath();
    for (let i = 0; i < count; i++) {
      const angle = random() * Math.PI * 2;
      const far = Math.sqrt(random()) * spread;
      const px = x + Math.cos(angle) * far * w;
      const py = y + Math.sin(angle) * far * w * 0.2 - lift * w;
      g.moveTo(px, py);
      g.lineTo(px + (random() - 0.5) * 9, py - 3 - random() * 6);
    }
    g.stroke();
  };
  g.fillStyle = '#0e0d18';
  for (let i = 0; i < 7; i++) {
    const off = (i / 6 - 0.5) * 1.5;
    g.beginPath();
    g.ellipse(
      x + off * w,
      y - (0.75 - Math.abs(off)) * w * 0.16,
      w * 0.34,
      w * (0.12 + random() * 0.05),
      0,
      0,
      FULL_CIRCLE,
    );
    g.fill();
  }
  needles(Math.round(w * 6), 1.06, '#10101c', 0.05);
  needles(Math.round(w * 2.4), 0.92, 'rgba(52,62,84,.85)', 0.15);
  needles(Math.round(w * 0.8), 0.8, 'rgba(140,124,130,.55)', 0.19);
};

/** A crooked pine with flat, layered crowns that leans in from the picture's edge; (x, y) is its foot. */
export const pine = (g: Context, x: number, y: number, size: number, lean: number, seed: string) => {
  const random = seededRandom(seed);
  const bark = '#0c0812';
  g.lineCap = 'round';
  // `t` is 0 at the foot of the trunk and 1 at its tip.
  const trunkAt = (t: number) => ({
    x: x + lean * size * (t * t * 0.55 + Math.sin(t * 7) * 0.045),
    y: y - size * (t * 0.95),
  });
  g.strokeStyle = bark;
  for (let i = 0; i < 30; i++) {
    const from = trunkAt(i / 30);
    const to = trunkAt((i + 1) / 30);
    g.lineWidth = size * (0.05 - i * 0.0014);
    g.beginPath();
    g.moveTo(from.x, from.y);
    g.lineTo(to.x, to.y);
    g.stroke();
  }
  const inward = Math.sign(lean);
  const branches = [
    { t: 0.42, side: inward, length: 0.36 },
    { t: 0.52, side: -inward, length: 0.2 },
    { t: 0.62, side: inward, length: 0.3 },
    { t: 0.72, side: -inward, length: 0.2 },
    { t: 0.8, side: inward, length: 0.22 },
    { t: 0.9, side: -inward, length: 0.13 },
  ];
  for (const { t, side, length } of branches) {
    const from = trunkAt(t);
    const reach = side * length * size;
    const end = { x: from.x + reach, y: from.y - size * 0.015 };
    g.strokeStyle = bark;
    g.lineWidth = size * 0.013;
    g.beginPath();
    g.moveTo(from.x, from.y + size * 0.02);
    g.quadraticCurveTo(from.x + reach * 0.45, from.y - size * 0.05, end.x, end.y);
    g.stroke();
    crown(g, end.x, end.y, size * 0.12, random);
    crown(g, from.x + reach * 0.55, from.y - size * 0.035, size * 0.1, random);
  }
  const tip = trunkAt(1);
  crown(g, tip.x, tip.y, size * 0.13, random);
  crown(g, tip.x + inward * size * 0.08, tip.y - size * 0.05, size * 0.09, random);
};

/** Sparks or fireflies. */
export const sparks = (g: Context, seed: string, x: number, y: number, w: number, h: number, count: number) => {
  const random = seededRandom(seed);
  for (let i = 0; i < count; i++) {
    const px = x + random() * w;
    const py = y + random() * h;
    const size = 0.6 + random() ** 2 * 1.8;
    g.fillStyle = radialGradient(
      g,
      px,
      py,
      size * 4,
      [0, 'rgba(255,214,120,.95)'],
      [0.25, 'rgba(255,150,50,.5)'],
      [1, 'rgba(255,110,30,0)'],
    );
    g.fillRect(px - size * 4, py - size * 4, size * 8, size * 8);
  }
};

export const vignette = (g: Context, w: number, h: number, strength: number) => {
  g.fillStyle = radialGradient(
    g,
    w / 2,
    h * 0.48,
    w * 0.62,
    [0, 'rgba(0,0,0,0)'],
    [0.62, 'rgba(0,0,0,0)'],
    [1, `rgba(4,2,8,${strength})`],
  );
  g.fillRect(0, 0, w, h);
};
