import { seededRandom } from '../../../data/random';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';

/**
 * Paints one moment of an effect around the point (0, 0), where the actor's feet are. `t` goes from 0 to 1; `angle` is
 * in radians, clockwise from "up the screen", and 0 for effects without a direction.
 */
export type Film = (g: Context, t: number, angle: number) => void;

/** Colours of one kind of light, as "red,green,blue": the hot middle, the main colour, and the dark edge. */
export interface Tint {
  core: string;
  rim: string;
  deep: string;
}
export const tints = {
  fire: { core: '255,244,180', rim: '255,140,36', deep: '214,44,10' },
  ice: { core: '244,255,255', rim: '110,200,255', deep: '36,92,214' },
  bolt: { core: '255,255,255', rim: '176,160,255', deep: '92,60,230' },
  life: { core: '244,255,214', rim: '120,232,90', deep: '20,140,60' },
  holy: { core: '255,255,236', rim: '255,214,96', deep: '224,130,20' },
  venom: { core: '226,255,150', rim: '120,190,30', deep: '44,92,10' },
  blood: { core: '255,214,170', rim: '232,50,36', deep: '120,8,16' },
  spirit: { core: '255,236,255', rim: '196,110,250', deep: '96,30,180' },
  steel: { core: '255,255,255', rim: '190,210,232', deep: '84,108,140' },
  earth: { core: '255,226,160', rim: '196,138,72', deep: '88,52,24' },
  wind: { core: '244,255,246', rim: '170,226,196', deep: '70,150,126' },
} as const satisfies Record<string, Tint>;

/** Height of a circle on the ground for a width of 1, because the ground is seen at an angle. */
export const flat = 0.6;
/** Rises quickly and fades slowly. */
export const flash = (t: number) => Math.sin(Math.PI * Math.min(1, Math.max(0, t)) ** 0.6);
export const clamp = (t: number) => Math.min(1, Math.max(0, t));
/** How much of the time between `from` and `to` has passed, from 0 to 1. */
export const during = (t: number, from: number, to: number) => clamp((t - from) / (to - from));

const rgba = (color: string, strength: number) => `rgba(${color},${clamp(strength).toFixed(3)})`;

export const light = (g: Context, x: number, y: number, radius: number, { core, rim, deep }: Tint, strength = 1) => {
  if (radius <= 0.5 || strength <= 0.01) return;
  const alpha = Math.min(1, strength);
  g.fillStyle = radialGradient(
    g,
    x,
    y,
    radius,
    [0, rgba(core, alpha)],
    [0.28, rgba(core, alpha * 0.8)],
    [0.5, rgba(rim, alpha * 0.62)],
    [0.75, rgba(deep, alpha * 0.22)],
    [1, rgba(deep, 0)],
  );
  g.fillRect(x - radius, y - radius, radius * 2, radius * 2);
};

/** A puff of smoke, dust or cloud: soft and without light of its own. */
export const puff = (g: Context, x: number, y: number, radius: number, color: string, strength: number) => {
  if (radius <= 0.5 || strength <= 0.01) return;
  g.fillStyle = radialGradient(
    g,
    x - radius * 0.2,
    y - radius * 0.25,
    radius,
    [0, rgba(color, strength)],
    [0.6, rgba(color, strength * 0.6)],
    [1, rgba(color, 0)],
  );
  g.fillRect(x - radius * 1.3, y - radius * 1.3, radius * 2.6, radius * 2.6);
};

/** Strokes `path` as a line of light. */
export const glowing = (g: Context, width: number, tint: Tint, strength: number, path: () => void) => {
  if (strength <= 0.01 || width <= 0.05) return;
  g.lineJoin = 'round';
  g.lineCap = 'round';
  for (const [wide, color, part] of [
    [3.4, tint.deep, 0.3],
    [1.9, tint.rim, 0.65],
    [0.8, tint.core, 1],
  ] as const) {
    g.beginPath();
    path();
    g.lineWidth = width * wide;
    g.strokeStyle = rgba(color, strength * part);
    g.stroke();
  }
};

/** Paints on the ground: what is round there is seen as an oval. */
export const onGround = (g: Context, paint: () => void) =>
  paintAndRestore(g, () => {
    g.scale(1, flat);
    paint();
  });

export const ring = (g: Context, radius: number, thick: number, tint: Tint, strength: number) =>
  onGround(g, () => glowing(g, thick * 0.8, tint, strength, () => g.arc(0, 0, Math.max(1, radius), 0, FULL_CIRCLE)));

/** A tongue of fire that stands at a point. */
export const flame = (g: Context, x: number, y: number, high: number, lean: number, tint: Tint, strength = 1) => {
  if (high < 2) return;
  for (const [size, color, part] of [
    [1, tint.deep, 0.55],
    [0.8, tint.rim, 0.85],
    [0.48, tint.core, 0.95],
  ] as const) {
    const h = high * size;
    const w = high * 0.46 * size ** 0.7;
    const tip = x + lean * size;
    g.beginPath();
    g.moveTo(x, y + w * 0.3);
    g.bezierCurveTo(x - w * 0.95, y + w * 0.25, x - w * 0.5, y - h * 0.42, tip, y - h);
    g.bezierCurveTo(x + w * 0.15 + lean * 0.4, y - h * 0.55, x + w, y + w * 0.15, x, y + w * 0.3);
    g.fillStyle = linearGradient(
      g,
      x,
      y,
      tip,
      y - h,
      [0, rgba(color, part * strength)],
      [0.55, rgba(color, part * strength * 0.85)],
      [1, rgba(color, 0)],
    );
    g.fill();
  }
};

/** A fire of `count` tongues that leap at different times. It reaches `wide` pixels to both sides. */
export const blaze = (g: Context, t: number, wide: number, high: number, count: number, tint: Tint, strength = 1) => {
  // The outer tongues come first, so that the high ones in the middle lie over them.
  const order = Array.from({ length: count }, (_, i) => i).sort(
    (a, b) => Math.abs(b * 2 - count) - Math.abs(a * 2 - count),
  );
  for (const i of order) {
    const side = count > 1 ? (i / (count - 1)) * 2 - 1 : 0;
    const beat = Math.sin((t + i * 0.37) * FULL_CIRCLE);
    const tall = high * (1 - side * side * 0.55) * (0.8 + beat * 0.22);
    const lean = Math.sin((t + i * 0.61) * FULL_CIRCLE) * tall * 0.2;
    flame(g, side * wide, (1 - side * side) * 5, tall, lean, tint, strength);
  }
};

/** A flying spark: a line with a bright head at (x, y) and a tail that begins at (x - dx, y - dy). */
export const streak = (
  g: Context,
  x: number,
  y: number,
  dx: number,
  dy: number,
  thick: number,
  tint: Tint,
  strength: number,
) => {
  if (strength <= 0.01) return;
  g.lineCap = 'round';
  for (const [wide, color] of [
    [2.4, tint.rim],
    [1, tint.core],
  ] as const) {
    g.beginPath();
    g.moveTo(x - dx, y - dy);
    g.lineTo(x, y);
    g.lineWidth = thick * wide;
    g.strokeStyle = linearGradient(
      g,
      x - dx,
      y - dy,
      x,
      y,
      [0, rgba(color, 0)],
      [1, rgba(color, strength * (wide > 1 ? 0.6 : 1))],
    );
    g.stroke();
  }
};

/** Sparks that fly in all directions and sink a little. */
export const spray = (g: Context, t: number, reach: number, count: number, tint: Tint, seed: string, thick = 2) => {
  const random = seededRandom(seed);
  for (let i = 0; i < count; i++) {
    const turn = random() * FULL_CIRCLE;
    const speed = 0.45 + random() * 0.65;
    const far = reach * speed * t ** 0.55;
    const dx = Math.cos(turn);
    const dy = Math.sin(turn) * 0.75 - 0.25;
    const tail = reach * 0.26 * (1 - t) + 2;
    streak(g, dx * far, dy * far + t * t * 22, dx * tail, dy * tail, thick, tint, (1 - t) * 1.4);
  }
};

/** A splinter of ice or crystal, lit from the left; its foot is at the point. */
export const crystal = (
  g: Context,
  x: number,
  y: number,
  high: number,
  wide: number,
  lean: number,
  tint: Tint,
  strength = 1,
) => {
  const tip = [x + lean, y - high] as const;
  const shoulder = y - high * 0.68;
  const face = (points: readonly (readonly [number, number])[], color: string, part: number) => {
    g.beginPath();
    for (const point of points) g.lineTo(...point);
    g.closePath();
    g.fillStyle = rgba(color, part * strength);
    g.fill();
  };
  const left = x - wide;
  const middle = x + wide * 0.1;
  const right = x + wide;
  const shift = lean * 0.68;
  face([[left, y], [left + shift, shoulder], tip, [middle + shift, shoulder + 3], [middle, y + 3]], tint.core, 0.95);
  face([[right, y], [right + shift, shoulder], tip, [middle + shift, shoulder + 3], [middle, y + 3]], tint.rim, 0.95);
  face(
    [
      [right, y],
      [right + shift, shoulder],
      [middle + shift + wide * 0.4, shoulder + 2],
      [middle + wide * 0.4, y + 2],
    ],
    tint.deep,
    0.4,
  );
  g.beginPath();
  for (const point of [[left, y], [left + shift, shoulder], tip, [right + shift, shoulder], [right, y]] as const)
    g.lineTo(...point);
  g.lineWidth = 1;
  g.lineJoin = 'round';
  g.strokeStyle = rgba(tint.deep, 0.8 * strength);
  g.stroke();
};

/** A flash between two points that forks on its way. */
export const bolt = (
  g: Context,
  from: readonly [number, number],
  to: readonly [number, number],
  seed: string,
  thick: number,
  tint: Tint,
  strength: number,
  forks = 2,
) => {
  const random = seededRandom(seed);
  const dx = to[0] - from[0];
  const dy = to[1] - from[1];
  const long = Math.hypot(dx, dy);
  const steps = Math.max(4, Math.round(long / 14));
  const points = Array.from({ length: steps + 1 }, (_, i) => {
    const part = i / steps;
    const isEnd = i === 0 || i === steps;
    const off = isEnd ? 0 : (random() - 0.5) * long * 0.24 * Math.sin(part * Math.PI) ** 0.5;
    return [from[0] + dx * part - (dy / long) * off, from[1] + dy * part + (dx / long) * off] as const;
  });
  glowing(g, thick, tint, strength, () => {
    for (const point of points) g.lineTo(...point);
  });
  for (let i = 0; i < forks; i++) {
    const start = points[1 + Math.floor(random() * (steps - 1))];
    if (!start) continue;
    const turn = Math.atan2(dy, dx) + (random() < 0.5 ? -1 : 1) * (0.5 + random() * 0.6);
    const reach = long * (0.16 + random() * 0.2);
    const end = [start[0] + Math.cos(turn) * reach, start[1] + Math.sin(turn) * reach] as const;
    bolt(g, start, end, `${seed}${i}`, thick * 0.5, tint, strength * 0.8, 0);
  }
};

/** The path of a blade: a crescent on a circle, from angle to angle, thin at its tail, with a bright outer edge. */
export const crescent = (
  g: Context,
  radius: number,
  from: number,
  to: number,
  thick: number,
  tint: Tint,
  strength: number,
) => {
  if (to - from < 0.02 || strength <= 0.01) return;
  const steps = 22;
  const tracePath = (grow: number) => {
    g.beginPath();
    for (let i = 0; i <= steps; i++) {
      const turn = from + ((to - from) * i) / steps;
      g.lineTo(Math.cos(turn) * (radius + grow), Math.sin(turn) * (radius + grow));
    }
    for (let i = steps; i >= 0; i--) {
      const part = i / steps;
      const turn = from + (to - from) * part;
      const inner = radius - thick * part ** 0.8 * (1 - part ** 7);
      g.lineTo(Math.cos(turn) * (inner - grow), Math.sin(turn) * (inner - grow));
    }
    g.closePath();
  };
  for (const [grow, color, part] of [
    [5, tint.deep, 0.28],
    [2, tint.rim, 0.6],
    [0, tint.rim, 0.6],
    [-thick * 0.1, tint.core, 0.85],
  ] as const) {
    tracePath(grow);
    g.fillStyle = radialGradient(
      g,
      0,
      0,
      radius + 6,
      [Math.max(0, (radius - thick) / (radius + 6)), rgba(color, part * strength * 0.2)],
      [0.96, rgba(color, part * strength)],
      [1, rgba(color, part * strength)],
    );
    g.fill();
  }
};

/** A star of light with `rays` points. */
export const flare = (
  g: Context,
  x: number,
  y: number,
  size: number,
  tint: Tint,
  strength: number,
  rays = 4,
  turn = 0,
) => {
  light(g, x, y, size * 0.5, tint, strength);
  for (let i = 0; i < rays; i++) {
    const angle = turn + (i * FULL_CIRCLE) / rays;
    const dx = Math.cos(angle) * size;
    const dy = Math.sin(angle) * size;
    streak(g, x, y, dx, dy, 1.4, tint, strength);
  }
};

/** Eight groups of broken and whole lines around a circle on the ground. */
export const trigrams = (g: Context, radius: number, turn: number, tint: Tint, strength: number) =>
  onGround(g, () => {
    for (let i = 0; i < 8; i++)
      paintAndRestore(g, () => {
        g.rotate(turn + (i * FULL_CIRCLE) / 8);
        g.translate(0, -radius);
        for (let row = 0; row < 3; row++) {
          const isWhole = (i >> row) & 1;
          const y = row * 5 - 5;
          glowing(g, 1.5, tint, strength, () => {
            g.moveTo(-8, y);
            g.lineTo(isWhole ? 8 : -2, y);
            if (!isWhole) {
              g.moveTo(2, y);
              g.lineTo(8, y);
            }
          });
        }
      });
  });

/** A strip of yellow paper with red signs, upright at the point. */
export const paper = (
  g: Context,
  x: number,
  y: number,
  size: number,
  turn: number,
  signColor = '200,40,30',
  paperColor = '#f6d868',
) =>
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.rotate(turn);
    g.scale(size / 22, size / 22);
    g.fillStyle = '#6e3410';
    g.fillRect(-6, -12, 12, 24);
    g.fillStyle = paperColor;
    g.fillRect(-5, -11, 10, 22);
    g.strokeStyle = rgba(signColor, 1);
    g.lineWidth = 1.7;
    g.beginPath();
    g.moveTo(0, -9);
    g.lineTo(0, 8);
    for (const up of [-6, -1, 4]) {
      g.moveTo(-3.2, up);
      g.lineTo(3.2, up + 1);
    }
    g.stroke();
  });
