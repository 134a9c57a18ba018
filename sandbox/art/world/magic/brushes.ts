import { seededRandom } from '../../../data/random';
import { clamp } from '../../kit/interpolation';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';

/**
 * Paints one moment of an effect around the point (0, 0), where the actor's feet are. `progress` goes from 0 to 1;
 * `direction` is in radians, clockwise from "up the screen", and 0 for effects without a direction.
 */
export type EffectAnimation = (g: Context, progress: number, direction: number) => void;

/** Colours of one kind of light, as "red,green,blue": the hot middle, the main colour, and the dark edge. */
export interface Tint {
  core: string;
  glow: string;
  edge: string;
}
export const tints = {
  fire: { core: '255,244,180', glow: '255,140,36', edge: '214,44,10' },
  ice: { core: '244,255,255', glow: '110,200,255', edge: '36,92,214' },
  lightning: { core: '255,255,255', glow: '176,160,255', edge: '92,60,230' },
  life: { core: '244,255,214', glow: '120,232,90', edge: '20,140,60' },
  holy: { core: '255,255,236', glow: '255,214,96', edge: '224,130,20' },
  venom: { core: '226,255,150', glow: '120,190,30', edge: '44,92,10' },
  blood: { core: '255,214,170', glow: '232,50,36', edge: '120,8,16' },
  spirit: { core: '255,236,255', glow: '196,110,250', edge: '96,30,180' },
  steel: { core: '255,255,255', glow: '190,210,232', edge: '84,108,140' },
  earth: { core: '255,226,160', glow: '196,138,72', edge: '88,52,24' },
  wind: { core: '244,255,246', glow: '170,226,196', edge: '70,150,126' },
} as const satisfies Record<string, Tint>;

/** Height of a circle on the ground for a width of 1, because the ground is seen at an angle. */
export const GROUND_Y_SCALE = 0.6;
/** The same for the plane in which a fighter strikes, a little above the ground. */
export const ATTACK_Y_SCALE = 0.68;

/** What is smaller or fainter than this can't be seen, and isn't drawn. */
const MIN_VISIBLE_RADIUS = 0.5;
const MIN_VISIBLE_LINE_WIDTH = 0.05;
const MIN_VISIBLE_OPACITY = 0.01;

/** Opacity that rises quickly from 0 to 1 and fades slowly back to 0. */
export const fadeInOut = (progress: number) => Math.sin(Math.PI * clamp(progress) ** 0.6);
/** Progress, from 0 to 1, of a phase that lasts from `start` to `end` of the whole animation. */
export const getPhaseProgress = (progress: number, start: number, end: number) =>
  clamp((progress - start) / (end - start));

const rgba = (color: string, opacity: number) => `rgba(${color},${clamp(opacity).toFixed(3)})`;

/** A round spot of light that fades towards its edge. */
export const drawGlow = (g: Context, x: number, y: number, radius: number, { core, glow, edge }: Tint, opacity = 1) => {
  if (radius <= MIN_VISIBLE_RADIUS || opacity <= MIN_VISIBLE_OPACITY) return;
  const centerOpacity = Math.min(1, opacity);
  g.fillStyle = radialGradient(
    g,
    x,
    y,
    radius,
    [0, rgba(core, centerOpacity)],
    [0.28, rgba(core, centerOpacity * 0.8)],
    [0.5, rgba(glow, centerOpacity * 0.62)],
    [0.75, rgba(edge, centerOpacity * 0.22)],
    [1, rgba(edge, 0)],
  );
  g.fillRect(x - radius, y - radius, radius * 2, radius * 2);
};

/** A puff of smoke, dust or cloud: soft and without light of its own. */
export const drawPuff = (g: Context, x: number, y: number, radius: number, color: string, opacity: number) => {
  if (radius <= MIN_VISIBLE_RADIUS || opacity <= MIN_VISIBLE_OPACITY) return;
  g.fillStyle = radialGradient(
    g,
    x - radius * 0.2,
    y - radius * 0.25,
    radius,
    [0, rgba(color, opacity)],
    [0.6, rgba(color, opacity * 0.6)],
    [1, rgba(color, 0)],
  );
  g.fillRect(x - radius * 1.3, y - radius * 1.3, radius * 2.6, radius * 2.6);
};

/** Strokes the path that `tracePath` makes as a line of light. */
export const drawGlowingPath = (g: Context, lineWidth: number, tint: Tint, opacity: number, tracePath: () => void) => {
  if (opacity <= MIN_VISIBLE_OPACITY || lineWidth <= MIN_VISIBLE_LINE_WIDTH) return;
  g.lineJoin = 'round';
  g.lineCap = 'round';
  for (const [widthFactor, color, layerOpacity] of [
    [3.4, tint.edge, 0.3],
    [1.9, tint.glow, 0.65],
    [0.8, tint.core, 1],
  ] as const) {
    g.beginPath();
    tracePath();
    g.lineWidth = lineWidth * widthFactor;
    g.strokeStyle = rgba(color, opacity * layerOpacity);
    g.stroke();
  }
};

/** Paints on the ground: what is round there is seen as an oval. */
export const drawOnGround = (g: Context, paint: () => void) =>
  paintAndRestore(g, () => {
    g.scale(1, GROUND_Y_SCALE);
    paint();
  });

/** A ring of light on the ground, around (0, 0). */
export const drawGroundRing = (g: Context, radius: number, thickness: number, tint: Tint, opacity: number) =>
  drawOnGround(g, () =>
    drawGlowingPath(g, thickness * 0.8, tint, opacity, () => g.arc(0, 0, Math.max(1, radius), 0, FULL_CIRCLE)),
  );

const MIN_FLAME_HEIGHT = 2;

/** A tongue of fire that stands at (x, y). Its tip lies `tipOffset` pixels to the right of its foot. */
export const drawFlame = (
  g: Context,
  x: number,
  y: number,
  height: number,
  tipOffset: number,
  tint: Tint,
  opacity = 1,
) => {
  if (height < MIN_FLAME_HEIGHT) return;
  for (const [scale, color, layerOpacity] of [
    [1, tint.edge, 0.55],
    [0.8, tint.glow, 0.85],
    [0.48, tint.core, 0.95],
  ] as const) {
    const h = height * scale;
    const w = height * 0.46 * scale ** 0.7;
    const tipX = x + tipOffset * scale;
    g.beginPath();
    g.moveTo(x, y + w * 0.3);
    g.bezierCurveTo(x - w * 0.95, y + w * 0.25, x - w * 0.5, y - h * 0.42, tipX, y - h);
    g.bezierCurveTo(x + w * 0.15 + tipOffset * 0.4, y - h * 0.55, x + w, y + w * 0.15, x, y + w * 0.3);
    g.fillStyle = linearGradient(
      g,
      x,
      y,
      tipX,
      y - h,
      [0, rgba(color, layerOpacity * opacity)],
      [0.55, rgba(color, layerOpacity * opacity * 0.85)],
      [1, rgba(color, 0)],
    );
    g.fill();
  }
};

/** A fire around (0, 0) whose flames leap at different times; the animation can be repeated without a jump. */
export const drawFire = (
  g: Context,
  progress: number,
  { halfWidth, height, flameCount }: { halfWidth: number; height: number; flameCount: number },
  tint: Tint,
  opacity = 1,
) => {
  // The outer flames come first, so that the high ones in the middle lie over them.
  const drawingOrder = Array.from({ length: flameCount }, (_, i) => i).sort(
    (a, b) => Math.abs(b * 2 - flameCount) - Math.abs(a * 2 - flameCount),
  );
  for (const i of drawingOrder) {
    // From -1 at the left edge of the fire to 1 at its right edge.
    const side = flameCount > 1 ? (i / (flameCount - 1)) * 2 - 1 : 0;
    const flicker = Math.sin((progress + i * 0.37) * FULL_CIRCLE);
    const flameHeight = height * (1 - side * side * 0.55) * (0.8 + flicker * 0.22);
    const tipOffset = Math.sin((progress + i * 0.61) * FULL_CIRCLE) * flameHeight * 0.2;
    drawFlame(g, side * halfWidth, (1 - side * side) * 5, flameHeight, tipOffset, tint, opacity);
  }
};

/** A flying spark: a line with a bright head at (x, y) and a tail that begins at (x - dx, y - dy). */
export const drawLightStreak = (
  g: Context,
  x: number,
  y: number,
  dx: number,
  dy: number,
  lineWidth: number,
  tint: Tint,
  opacity: number,
) => {
  if (opacity <= MIN_VISIBLE_OPACITY) return;
  g.lineCap = 'round';
  for (const [widthFactor, color, layerOpacity] of [
    [2.4, tint.glow, 0.6],
    [1, tint.core, 1],
  ] as const) {
    g.beginPath();
    g.moveTo(x - dx, y - dy);
    g.lineTo(x, y);
    g.lineWidth = lineWidth * widthFactor;
    g.strokeStyle = linearGradient(
      g,
      x - dx,
      y - dy,
      x,
      y,
      [0, rgba(color, 0)],
      [1, rgba(color, opacity * layerOpacity)],
    );
    g.stroke();
  }
};

/** Sparks that fly from (0, 0) in all directions, about as far as `radius`, and sink a little. */
export const drawSparkBurst = (
  g: Context,
  progress: number,
  radius: number,
  sparkCount: number,
  tint: Tint,
  seed: string,
  lineWidth = 2,
) => {
  const random = seededRandom(seed);
  for (let i = 0; i < sparkCount; i++) {
    const angle = random() * FULL_CIRCLE;
    const speed = 0.45 + random() * 0.65;
    const distance = radius * speed * progress ** 0.55;
    const dx = Math.cos(angle);
    const dy = Math.sin(angle) * 0.75 - 0.25;
    const sinkDepth = progress * progress * 22;
    const tailLength = radius * 0.26 * (1 - progress) + 2;
    drawLightStreak(
      g,
      dx * distance,
      dy * distance + sinkDepth,
      dx * tailLength,
      dy * tailLength,
      lineWidth,
      tint,
      (1 - progress) * 1.4,
    );
  }
};

/** Where a crystal begins to narrow towards its tip, as a share of its height. */
const CRYSTAL_SHOULDER_HEIGHT = 0.68;

/** A splinter of ice or crystal, lit from the left. It stands at (x, y); its tip is `tipOffset` pixels to the right. */
export const drawCrystal = (
  g: Context,
  x: number,
  y: number,
  height: number,
  halfWidth: number,
  tipOffset: number,
  tint: Tint,
  opacity = 1,
) => {
  const tip = [x + tipOffset, y - height] as const;
  const shoulderY = y - height * CRYSTAL_SHOULDER_HEIGHT;
  const shoulderOffset = tipOffset * CRYSTAL_SHOULDER_HEIGHT;
  const left = x - halfWidth;
  const ridge = x + halfWidth * 0.1;
  const right = x + halfWidth;
  const drawFace = (points: readonly (readonly [number, number])[], color: string, faceOpacity: number) => {
    g.beginPath();
    for (const point of points) g.lineTo(...point);
    g.closePath();
    g.fillStyle = rgba(color, faceOpacity * opacity);
    g.fill();
  };
  const ridgeLine = [
    [ridge + shoulderOffset, shoulderY + 3],
    [ridge, y + 3],
  ] as const;
  drawFace([[left, y], [left + shoulderOffset, shoulderY], tip, ...ridgeLine], tint.core, 0.95);
  drawFace([[right, y], [right + shoulderOffset, shoulderY], tip, ...ridgeLine], tint.glow, 0.95);
  drawFace(
    [
      [right, y],
      [right + shoulderOffset, shoulderY],
      [ridge + shoulderOffset + halfWidth * 0.4, shoulderY + 2],
      [ridge + halfWidth * 0.4, y + 2],
    ],
    tint.edge,
    0.4,
  );
  const outline = [
    [left, y],
    [left + shoulderOffset, shoulderY],
    tip,
    [right + shoulderOffset, shoulderY],
    [right, y],
  ] as const;
  g.beginPath();
  for (const point of outline) g.lineTo(...point);
  g.lineWidth = 1;
  g.lineJoin = 'round';
  g.strokeStyle = rgba(tint.edge, 0.8 * opacity);
  g.stroke();
};

const LIGHTNING_SEGMENT_LENGTH = 14;

/** A jagged flash of lightning between two points, with smaller branches. */
export const drawLightningBolt = (
  g: Context,
  start: readonly [number, number],
  end: readonly [number, number],
  seed: string,
  lineWidth: number,
  tint: Tint,
  opacity: number,
  branchCount = 2,
) => {
  const random = seededRandom(seed);
  const dx = end[0] - start[0];
  const dy = end[1] - start[1];
  const length = Math.hypot(dx, dy);
  const segmentCount = Math.max(4, Math.round(length / LIGHTNING_SEGMENT_LENGTH));
  const points = Array.from({ length: segmentCount + 1 }, (_, i) => {
    const fraction = i / segmentCount;
    const isEnd = i === 0 || i === segmentCount;
    const sidewaysOffset = isEnd ? 0 : (random() - 0.5) * length * 0.24 * Math.sin(fraction * Math.PI) ** 0.5;
    return [
      start[0] + dx * fraction - (dy / length) * sidewaysOffset,
      start[1] + dy * fraction + (dx / length) * sidewaysOffset,
    ] as const;
  });
  drawGlowingPath(g, lineWidth, tint, opacity, () => {
    for (const point of points) g.lineTo(...point);
  });
  for (let i = 0; i < branchCount; i++) {
    const branchStart = points[1 + Math.floor(random() * (segmentCount - 1))];
    if (!branchStart) continue;
    const branchAngle = Math.atan2(dy, dx) + (random() < 0.5 ? -1 : 1) * (0.5 + random() * 0.6);
    const branchLength = length * (0.16 + random() * 0.2);
    const branchEnd = [
      branchStart[0] + Math.cos(branchAngle) * branchLength,
      branchStart[1] + Math.sin(branchAngle) * branchLength,
    ] as const;
    drawLightningBolt(g, branchStart, branchEnd, `${seed}${i}`, lineWidth * 0.5, tint, opacity * 0.8, 0);
  }
};

/**
 * The trail of a blade that swings around (0, 0): a crescent from angle to angle, in radians, thin at its tail, with a
 * bright outer edge.
 */
export const drawCrescent = (
  g: Context,
  radius: number,
  startAngle: number,
  endAngle: number,
  thickness: number,
  tint: Tint,
  opacity: number,
) => {
  if (endAngle - startAngle < 0.02 || opacity <= MIN_VISIBLE_OPACITY) return;
  const segmentCount = 22;
  // The margin makes the crescent wider on both sides.
  const traceCrescent = (margin: number) => {
    g.beginPath();
    for (let i = 0; i <= segmentCount; i++) {
      const angle = startAngle + ((endAngle - startAngle) * i) / segmentCount;
      g.lineTo(Math.cos(angle) * (radius + margin), Math.sin(angle) * (radius + margin));
    }
    for (let i = segmentCount; i >= 0; i--) {
      const fraction = i / segmentCount;
      const angle = startAngle + (endAngle - startAngle) * fraction;
      const innerRadius = radius - thickness * fraction ** 0.8 * (1 - fraction ** 7);
      g.lineTo(Math.cos(angle) * (innerRadius - margin), Math.sin(angle) * (innerRadius - margin));
    }
    g.closePath();
  };
  const gradientRadius = radius + 6;
  for (const [margin, color, layerOpacity] of [
    [5, tint.edge, 0.28],
    [2, tint.glow, 0.6],
    [0, tint.glow, 0.6],
    [-thickness * 0.1, tint.core, 0.85],
  ] as const) {
    traceCrescent(margin);
    g.fillStyle = radialGradient(
      g,
      0,
      0,
      gradientRadius,
      [Math.max(0, (radius - thickness) / gradientRadius), rgba(color, layerOpacity * opacity * 0.2)],
      [0.96, rgba(color, layerOpacity * opacity)],
      [1, rgba(color, layerOpacity * opacity)],
    );
    g.fill();
  }
};

/** A star of light. */
export const drawStar = (
  g: Context,
  x: number,
  y: number,
  radius: number,
  tint: Tint,
  opacity: number,
  rayCount = 4,
  rotation = 0,
) => {
  drawGlow(g, x, y, radius * 0.5, tint, opacity);
  for (let i = 0; i < rayCount; i++) {
    const angle = rotation + (i * FULL_CIRCLE) / rayCount;
    const dx = Math.cos(angle) * radius;
    const dy = Math.sin(angle) * radius;
    drawLightStreak(g, x, y, dx, dy, 1.4, tint, opacity);
  }
};

/** One of the three lines of a trigram, with its middle at x = 0. A broken line has a gap there. */
export const traceTrigramLine = (g: Context, y: number, isBroken: boolean, halfLength: number, halfGap: number) => {
  g.moveTo(-halfLength, y);
  g.lineTo(isBroken ? -halfGap : halfLength, y);
  if (isBroken) {
    g.moveTo(halfGap, y);
    g.lineTo(halfLength, y);
  }
};

/** The eight trigrams, each of three broken or whole lines, around a circle on the ground. */
export const drawTrigramCircle = (g: Context, radius: number, rotation: number, tint: Tint, opacity: number) =>
  drawOnGround(g, () => {
    for (let trigram = 0; trigram < 8; trigram++)
      paintAndRestore(g, () => {
        g.rotate(rotation + (trigram * FULL_CIRCLE) / 8);
        g.translate(0, -radius);
        for (let row = 0; row < 3; row++) {
          // The three bits of the number say which lines are whole.
          const isBroken = ((trigram >> row) & 1) === 0;
          drawGlowingPath(g, 1.5, tint, opacity, () => traceTrigramLine(g, row * 5 - 5, isBroken, 8, 2));
        }
      });
  });

/** A paper charm with red signs, upright around (x, y). */
export const drawPaperCharm = (
  g: Context,
  x: number,
  y: number,
  height: number,
  rotation: number,
  signColor = '200,40,30',
  paperColor = '#f6d868',
) =>
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.rotate(rotation);
    // The numbers below are for a paper 22 pixels high.
    g.scale(height / 22, height / 22);
    g.fillStyle = '#6e3410';
    g.fillRect(-6, -12, 12, 24);
    g.fillStyle = paperColor;
    g.fillRect(-5, -11, 10, 22);
    g.strokeStyle = rgba(signColor, 1);
    g.lineWidth = 1.7;
    g.beginPath();
    g.moveTo(0, -9);
    g.lineTo(0, 8);
    for (const strokeY of [-6, -1, 4]) {
      g.moveTo(-3.2, strokeY);
      g.lineTo(3.2, strokeY + 1);
    }
    g.stroke();
  });
