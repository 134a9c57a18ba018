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

export const drawSky = (g: Context, w: number, h: number, ...colorStops: ColorStop[]) => {
  g.fillStyle = linearGradient(g, 0, 0, 0, h, ...colorStops);
  g.fillRect(0, 0, w, h);
};

export const drawStars = (g: Context, w: number, h: number, count: number) => {
  const random = seededRandom('stars');
  for (let i = 0; i < count; i++) {
    const x = random() * w;
    const y = random() ** 1.6 * h;
    const size = 0.4 + random() ** 3 * 1.5;
    g.fillStyle = `rgba(255,${220 + random() * 35},${190 + random() * 60},${(0.25 + random() * 0.7).toFixed(2)})`;
    g.fillRect(x, y, size, size);
  }
};

export const drawMoon = (g: Context, x: number, y: number, radius: number) => {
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
    // Craters.
    const random = seededRandom('moon');
    for (let i = 0; i < 22; i++) {
      const angle = random() * 7;
      const distance = Math.sqrt(random()) * radius * 0.95;
      g.fillStyle = `rgba(190,140,95,${(0.05 + random() * 0.1).toFixed(2)})`;
      g.beginPath();
      g.ellipse(
        x + Math.cos(angle) * distance,
        y + Math.sin(angle) * distance,
        radius * (0.06 + random() * 0.24),
        radius * (0.05 + random() * 0.16),
        random() * 3,
        0,
        FULL_CIRCLE,
      );
      g.fill();
    }
  });
};

/** A long soft cloud or a bank of mist; (x, y) is its center, and `color` is "red,green,blue". */
export const drawMist = (g: Context, x: number, y: number, w: number, h: number, color: string, alpha: number) =>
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

interface CloudLayer {
  seed: string;
  /** In pixels; half of the height lies above `centerY`. */
  centerY: number;
  height: number;
  /** As "red,green,blue". */
  color: string;
  alpha: number;
}

/** Streaks of cloud, made of many thin banks. */
export const drawClouds = (g: Context, w: number, { seed, centerY, height, color, alpha }: CloudLayer) => {
  const random = seededRandom(seed);
  for (let i = 0; i < 26; i++) {
    const width = 120 + random() * 360;
    drawMist(
      g,
      random() * w,
      centerY + (random() - 0.5) * height,
      width,
      width * (0.06 + random() * 0.07),
      color,
      alpha * (0.3 + random() * 0.7),
    );
  }
};

export interface MountainRidge {
  seed: string;
  /** Where the highest peak and the foot lie, in pixels from the picture's top. */
  topY: number;
  footY: number;
  /** Peaks in the width of the picture. */
  peakCount: number;
  rockColor: string;
  /** Colour of the side that the light falls on. */
  litColor: string;
  /** Colour into which the foot fades. */
  hazeColor: string;
}

/** Pixels from one point of a ridge line to the next. */
const RIDGE_LINE_STEP = 2;

/** The upper edge of the mountains: the y of each of its points, from left to right. */
const createRidgeLine = ({ topY, footY, peakCount }: MountainRidge, w: number, random: () => number) => {
  const summits = Array.from({ length: peakCount + 2 }, (_, i) => ({
    x: ((i - 0.5 + (random() - 0.5) * 0.7) / peakCount) * w,
    y: topY + random() ** 1.4 * (footY - topY) * 0.55,
    steepness: 0.9 + random() * 1.1,
  }));
  const waves = Array.from({ length: 7 }, (_, i) => ({
    frequency: 0.012 * 1.9 ** i,
    amplitude: 13 / 1.62 ** i,
    phase: random() * 7,
  }));
  const getRidgeY = (x: number) => {
    let y = footY;
    for (const summit of summits) {
      const distance = Math.abs(x - summit.x);
      const slopeY = summit.y + distance * summit.steepness * (0.75 + (distance / w) * 1.5);
      const tipHeight = 8 * Math.exp(-distance / 14);
      y = Math.min(y, slopeY - tipHeight);
    }
    let unevenness = 0;
    for (const { frequency, amplitude, phase } of waves) unevenness += Math.sin(x * frequency + phase) * amplitude;
    return y + unevenness;
  };
  return Array.from({ length: Math.ceil(w / RIDGE_LINE_STEP) + 2 }, (_, i) => getRidgeY(i * RIDGE_LINE_STEP));
};

/** A chain of steep mountains with brushed flanks, its foot lost in haze. */
export const drawMountainRidge = (g: Context, w: number, ridge: MountainRidge) => {
  const { seed, topY, footY, rockColor, litColor, hazeColor } = ridge;
  const random = seededRandom(seed);
  const ridgeLine = createRidgeLine(ridge, w, random);
  /** Below the picture. */
  const bottomY = footY + 500;
  paintAndRestore(g, () => {
    g.beginPath();
    g.moveTo(0, bottomY);
    ridgeLine.forEach((y, i) => {
      g.lineTo(i * RIDGE_LINE_STEP, y);
    });
    g.lineTo(w, bottomY);
    g.closePath();
    g.fillStyle = linearGradient(g, 0, topY, 0, footY + 20, [0, rockColor], [1, hazeColor]);
    g.fill();
    g.clip();
    // Slopes: short brush strokes that fall away from the ridge line, bright on the side of the light.
    for (let i = 0; i < w * 2.2; i++) {
      const x = random() * w;
      const pointIndex = Math.floor(x / RIDGE_LINE_STEP);
      const ridgeY = ridgeLine[pointIndex] ?? footY;
      const leftY = ridgeLine[Math.max(0, pointIndex - 6)] ?? ridgeY;
      const rightY = ridgeLine[pointIndex + 6] ?? ridgeY;
      const slope = Math.max(-0.8, Math.min(0.8, (rightY - leftY) / (12 * RIDGE_LINE_STEP)));
      const depth = random() ** 1.7;
      const y = ridgeY + depth * (footY - ridgeY) * 0.8;
      const length = 8 + random() * 26;
      const drift = (slope + (random() - 0.5) * 0.5) * length * 0.5;
      const isLit = slope < -0.1;
      g.strokeStyle = isLit ? litColor : 'rgba(10,7,26,.5)';
      g.globalAlpha = (1 - depth) * (isLit ? 0.34 : 0.45);
      g.lineWidth = 0.7 + random() * 2.6;
      g.beginPath();
      g.moveTo(x, y);
      g.quadraticCurveTo(x + drift * 0.3, y + length * 0.5, x + drift, y + length);
      g.stroke();
    }
    g.globalAlpha = 1;
    g.fillStyle = linearGradient(g, 0, topY + (footY - topY) * 0.35, 0, footY, [0, 'rgba(0,0,0,0)'], [1, hazeColor]);
    g.fillRect(0, topY, w, bottomY - topY);
  });
};

/** A tiled roof with lifted eaves; (x, y) is the center of the eaves. */
export const drawRoof = (g: Context, x: number, y: number, w: number, h: number) => {
  const halfWidth = w / 2;
  const ridgeHalfWidth = w * 0.3;
  const traceOutline = () => {
    g.beginPath();
    g.moveTo(x - halfWidth, y - h * 0.28);
    g.quadraticCurveTo(x - halfWidth * 0.72, y + 3, x - halfWidth * 0.3, y + 4);
    g.lineTo(x + halfWidth * 0.3, y + 4);
    g.quadraticCurveTo(x + halfWidth * 0.72, y + 3, x + halfWidth, y - h * 0.28);
    g.quadraticCurveTo(x + halfWidth * 0.72, y - h * 0.38, x + ridgeHalfWidth, y - h);
    g.lineTo(x - ridgeHalfWidth, y - h);
    g.quadraticCurveTo(x - halfWidth * 0.72, y - h * 0.38, x - halfWidth, y - h * 0.28);
    g.closePath();
  };
  // Shadow under the eaves with the ends of the rafters.
  g.fillStyle = '#160b10';
  g.fillRect(x - halfWidth * 0.74, y, w * 0.74, h * 0.13 + 3);
  g.fillStyle = '#8a5426';
  for (let position = -0.7; position <= 0.7; position += 12 / w) g.fillRect(x + position * halfWidth, y + 4, 2.4, 3);
  traceOutline();
  g.fillStyle = linearGradient(g, 0, y - h, 0, y + 4, [0, '#2c3350'], [0.55, '#1f2338'], [1, '#3c3a55']);
  g.fill();
  paintAndRestore(g, () => {
    g.clip();
    // Rows of tiles run down to the eaves. Each has a dark and a bright edge.
    const rowsPerSide = Math.round(w / 9);
    for (let i = -rowsPerSide; i <= rowsPerSide; i++) {
      // From -1 at the left end of the roof to 1 at the right.
      const position = i / rowsPerSide;
      for (const [offset, color, lineWidth] of [
        [0, 'rgba(6,6,18,.65)', 2],
        [1.8, 'rgba(150,168,220,.34)', 1],
      ] as const) {
        g.beginPath();
        g.moveTo(x + position * ridgeHalfWidth + offset, y - h);
        g.quadraticCurveTo(
          x + position * halfWidth * 0.74 + offset,
          y - h * 0.36,
          x + position * halfWidth * 1.04 + offset,
          y + 6,
        );
        g.strokeStyle = color;
        g.lineWidth = lineWidth;
        g.stroke();
      }
    }
  });
  traceOutline();
  g.strokeStyle = 'rgba(226,170,92,.75)';
  g.lineWidth = 1.4;
  g.stroke();
  // Ridge beam with horned ends.
  g.beginPath();
  g.moveTo(x - ridgeHalfWidth - 8, y - h - 13);
  g.quadraticCurveTo(x - ridgeHalfWidth - 3, y - h - 6, x - ridgeHalfWidth + 10, y - h - 6);
  g.lineTo(x + ridgeHalfWidth - 10, y - h - 6);
  g.quadraticCurveTo(x + ridgeHalfWidth + 3, y - h - 6, x + ridgeHalfWidth + 8, y - h - 13);
  g.quadraticCurveTo(x + ridgeHalfWidth + 10, y - h + 3, x + ridgeHalfWidth, y - h + 3);
  g.lineTo(x - ridgeHalfWidth, y - h + 3);
  g.quadraticCurveTo(x - ridgeHalfWidth - 10, y - h + 3, x - ridgeHalfWidth - 8, y - h - 13);
  g.fillStyle = linearGradient(g, 0, y - h - 12, 0, y - h + 3, [0, '#d89b4c'], [0.5, '#7d4c20'], [1, '#2b1610']);
  g.fill();
};

/** One floor of a house, with red pillars and lit lattice windows; (x, y) is the middle of its lower edge. */
export const drawBuildingFloor = (g: Context, x: number, y: number, w: number, h: number, windowCount: number) => {
  g.fillStyle = '#2a0f10';
  g.fillRect(x - w / 2, y - h, w, h);
  const pillarDistance = w / windowCount;
  const windowWidth = pillarDistance - 9;
  const windowHeight = h - 12;
  const windowTop = y - h + 6;
  for (let i = 0; i < windowCount; i++) {
    const windowLeft = x - w / 2 + i * pillarDistance + 6;
    g.fillStyle = linearGradient(g, 0, y - h, 0, y, [0, '#ffb04a'], [0.6, '#f0862c'], [1, '#a5431a']);
    g.fillRect(windowLeft, windowTop, windowWidth, windowHeight);
    g.fillStyle = 'rgba(64,20,12,.85)';
    for (let barX = 0; barX < windowWidth; barX += 6) g.fillRect(windowLeft + barX, windowTop, 1.3, windowHeight);
    for (let barY = 0; barY < windowHeight; barY += 7) g.fillRect(windowLeft, windowTop + barY, windowWidth, 1.3);
  }
  for (let i = 0; i <= windowCount; i++) {
    const left = x - w / 2 + i * pillarDistance - 3.5;
    g.fillStyle = linearGradient(g, left, 0, left + 7, 0, [0, '#c4452a'], [0.4, '#922a1b'], [1, '#3d0f0d']);
    g.fillRect(left, y - h, 7, h);
  }
  g.fillStyle = '#a8762f';
  g.fillRect(x - w / 2 - 6, y - 4, w + 12, 3);
};

/** A wall of large stones, with battlements on top. */
export const drawStoneWall = (g: Context, x: number, y: number, w: number, h: number, seed: string) => {
  const random = seededRandom(seed);
  g.fillStyle = linearGradient(g, 0, y, 0, y + h, [0, '#4b4453'], [0.4, '#35303e'], [1, '#1a1720']);
  g.fillRect(x, y, w, h);
  const rowHeight = 13;
  const stoneWidth = 28;
  for (let row = 0; row * rowHeight < h; row++)
    for (let stoneLeft = row % 2 ? -stoneWidth / 2 : 0; stoneLeft < w; stoneLeft += stoneWidth) {
      const left = Math.max(0, stoneLeft);
      const brightness = random();
      g.fillStyle =
        brightness < 0.5
          ? `rgba(0,0,0,${(brightness * 0.35).toFixed(2)})`
          : `rgba(200,180,190,${((brightness - 0.5) * 0.16).toFixed(2)})`;
      const top = row * rowHeight;
      const width = Math.min(stoneLeft + stoneWidth - 1, w) - left;
      const height = Math.min(rowHeight - 1, h - top);
      g.fillRect(x + left, y + top, width, height);
      g.fillStyle = 'rgba(230,200,190,.10)';
      g.fillRect(x + left, y + top, width, 1);
    }
  for (let battlementLeft = 0; battlementLeft < w - 6; battlementLeft += 22) {
    g.fillStyle = '#423b4a';
    g.fillRect(x + battlementLeft, y - 11, 14, 12);
    g.fillStyle = 'rgba(240,210,190,.25)';
    g.fillRect(x + battlementLeft, y - 11, 14, 1.5);
  }
};

export const drawLantern = (g: Context, x: number, y: number, size: number) => {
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

/** One flat layer of a pine's needles around (x, y). */
const drawNeedleLayer = (g: Context, x: number, y: number, halfWidth: number, random: () => number) => {
  const drawNeedles = (count: number, spread: number, color: string, lift: number) => {
    g.strokeStyle = color;
    g.lineWidth = 1;
    g.beginPath();
    for (let i = 0; i < count; i++) {
      const angle = random() * FULL_CIRCLE;
      const distance = Math.sqrt(random()) * spread;
      const needleX = x + Math.cos(angle) * distance * halfWidth;
      const needleY = y + Math.sin(angle) * distance * halfWidth * 0.2 - lift * halfWidth;
      g.moveTo(needleX, needleY);
      g.lineTo(needleX + (random() - 0.5) * 9, needleY - 3 - random() * 6);
    }
    g.stroke();
  };
  g.fillStyle = '#0e0d18';
  for (let i = 0; i < 7; i++) {
    const offset = (i / 6 - 0.5) * 1.5;
    g.beginPath();
    g.ellipse(
      x + offset * halfWidth,
      y - (0.75 - Math.abs(offset)) * halfWidth * 0.16,
      halfWidth * 0.34,
      halfWidth * (0.12 + random() * 0.05),
      0,
      0,
      FULL_CIRCLE,
    );
    g.fill();
  }
  drawNeedles(Math.round(halfWidth * 6), 1.06, '#10101c', 0.05);
  drawNeedles(Math.round(halfWidth * 2.4), 0.92, 'rgba(52,62,84,.85)', 0.15);
  drawNeedles(Math.round(halfWidth * 0.8), 0.8, 'rgba(140,124,130,.55)', 0.19);
};

/** A crooked pine with flat, layered crowns that leans in from the picture's edge; (x, y) is its foot. */
export const drawPine = (g: Context, x: number, y: number, size: number, lean: number, seed: string) => {
  const random = seededRandom(seed);
  const barkColor = '#0c0812';
  g.lineCap = 'round';
  // `height` is 0 at the foot of the trunk and 1 at its tip.
  const getTrunkPoint = (height: number) => ({
    x: x + lean * size * (height * height * 0.55 + Math.sin(height * 7) * 0.045),
    y: y - size * (height * 0.95),
  });
  g.strokeStyle = barkColor;
  const trunkSegmentCount = 30;
  for (let i = 0; i < trunkSegmentCount; i++) {
    const from = getTrunkPoint(i / trunkSegmentCount);
    const to = getTrunkPoint((i + 1) / trunkSegmentCount);
    g.lineWidth = size * (0.05 - i * 0.0014);
    g.beginPath();
    g.moveTo(from.x, from.y);
    g.lineTo(to.x, to.y);
    g.stroke();
  }
  const inward = Math.sign(lean);
  const branches = [
    { height: 0.42, side: inward, length: 0.36 },
    { height: 0.52, side: -inward, length: 0.2 },
    { height: 0.62, side: inward, length: 0.3 },
    { height: 0.72, side: -inward, length: 0.2 },
    { height: 0.8, side: inward, length: 0.22 },
    { height: 0.9, side: -inward, length: 0.13 },
  ];
  for (const { height, side, length } of branches) {
    const from = getTrunkPoint(height);
    const branchWidth = side * length * size;
    const end = { x: from.x + branchWidth, y: from.y - size * 0.015 };
    g.strokeStyle = barkColor;
    g.lineWidth = size * 0.013;
    g.beginPath();
    g.moveTo(from.x, from.y + size * 0.02);
    g.quadraticCurveTo(from.x + branchWidth * 0.45, from.y - size * 0.05, end.x, end.y);
    g.stroke();
    drawNeedleLayer(g, end.x, end.y, size * 0.12, random);
    drawNeedleLayer(g, from.x + branchWidth * 0.55, from.y - size * 0.035, size * 0.1, random);
  }
  const tip = getTrunkPoint(1);
  drawNeedleLayer(g, tip.x, tip.y, size * 0.13, random);
  drawNeedleLayer(g, tip.x + inward * size * 0.08, tip.y - size * 0.05, size * 0.09, random);
};

/** Sparks or fireflies at random places of a rectangle. */
export const drawSparks = (g: Context, seed: string, x: number, y: number, w: number, h: number, count: number) => {
  const random = seededRandom(seed);
  for (let i = 0; i < count; i++) {
    const sparkX = x + random() * w;
    const sparkY = y + random() * h;
    const size = 0.6 + random() ** 2 * 1.8;
    g.fillStyle = radialGradient(
      g,
      sparkX,
      sparkY,
      size * 4,
      [0, 'rgba(255,214,120,.95)'],
      [0.25, 'rgba(255,150,50,.5)'],
      [1, 'rgba(255,110,30,0)'],
    );
    g.fillRect(sparkX - size * 4, sparkY - size * 4, size * 8, size * 8);
  }
};

/** Darkens the picture towards its edges. */
export const drawVignette = (g: Context, w: number, h: number, strength: number) => {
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
