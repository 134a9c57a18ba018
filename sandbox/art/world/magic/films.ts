import { seeded } from '../../../data/random';
import { type Context, glow, within } from '../../kit/paint';

/**
 * Paints one moment of an effect around the point (0, 0): `t` goes from 0 to 1,
 * `angle` turns clockwise from "up the screen" and is 0 for effects without a direction.
 */
export type Film = (g: Context, t: number, angle: number) => void;

export interface Tint {
  core: string;
  rim: string;
}
export const tints = {
  fire: { core: '255,240,170', rim: '255,110,30' },
  ice: { core: '240,255,255', rim: '80,170,255' },
  bolt: { core: '255,255,255', rim: '150,130,255' },
  life: { core: '240,255,210', rim: '90,220,90' },
  holy: { core: '255,255,230', rim: '255,200,80' },
  venom: { core: '220,255,150', rim: '70,150,30' },
  blood: { core: '255,190,160', rim: '200,30,30' },
  spirit: { core: '255,235,255', rim: '180,90,240' },
} as const satisfies Record<string, Tint>;

const round = 2 * Math.PI;
/** Rises quickly and fades slowly. */
const flash = (t: number) => Math.sin(Math.PI * t ** 0.6);

export const light = (g: Context, x: number, y: number, radius: number, { core, rim }: Tint, strength = 1) => {
  if (radius <= 0.5 || strength <= 0.01) return;
  const a = Math.min(1, strength);
  g.fillStyle = glow(
    g,
    x,
    y,
    radius,
    [0, `rgba(${core},${a})`],
    [0.3, `rgba(${core},${a * 0.75})`],
    [0.55, `rgba(${rim},${a * 0.6})`],
    [1, `rgba(${rim},0)`],
  );
  g.fillRect(x - radius, y - radius, radius * 2, radius * 2);
};

const ring = (g: Context, radius: number, thick: number, { core, rim }: Tint, strength: number) =>
  within(g, () => {
    g.scale(1, 0.6);
    for (const [width, color, part] of [
      [thick * 2.6, rim, 0.35],
      [thick, core, 1],
    ] as const) {
      g.beginPath();
      g.arc(0, 0, Math.max(1, radius), 0, round);
      g.lineWidth = width;
      g.strokeStyle = `rgba(${color},${strength * part})`;
      g.stroke();
    }
  });

/** Fire, ice or spirit that bursts apart. */
export const burst =
  (tint: Tint, size: number, seed = 'burst'): Film =>
  (g, t) => {
    const random = seeded(seed);
    ring(g, size * (0.2 + t * 0.9), 5 * (1 - t), tint, 1 - t);
    light(g, 0, 0, size * (0.35 + t * 0.5), tint, flash(t));
    for (let i = 0; i < 16; i++) {
      const [turn, speed, small] = [random() * round, 0.4 + random() * 0.7, random()];
      const far = size * speed * t ** 0.7;
      light(g, Math.cos(turn) * far, Math.sin(turn) * far * 0.7 - t * 14, (5 + small * 9) * (1 - t * 0.7), tint, 1 - t);
    }
  };

/** Motes that rise around a body. */
export const rising =
  (tint: Tint, seed = 'rise'): Film =>
  (g, t) => {
    const random = seeded(seed);
    ring(g, 26, 3, tint, flash(t) * 0.8);
    light(g, 0, -26, 44, tint, flash(t) * 0.42);
    for (let i = 0; i < 20; i++) {
      const [side, start, small] = [random() * 2 - 1, random(), random()];
      const life = (t * 1.4 + start) % 1;
      light(
        g,
        side * 24 + Math.sin(life * 9 + i) * 3,
        6 - life * 66,
        3 + small * 4,
        tint,
        Math.sin(life * Math.PI) * flash(t),
      );
    }
  };

/** Light that gathers in the caster's hands. */
export const gathering =
  (tint: Tint): Film =>
  (g, t) => {
    ring(g, 30 * (1 - t * 0.4), 2.5, tint, flash(t) * 0.7);
    for (let i = 0; i < 12; i++) {
      const turn = (i / 12) * round + t * 3;
      const far = 34 * (1 - t);
      light(g, Math.cos(turn) * far, -24 + Math.sin(turn) * far * 0.7, 5, tint, 0.4 + t * 0.6);
    }
    light(g, 0, -26, 8 + t * 16, tint, flash(t));
  };

/** A ball with a tail that flies along `angle`. */
export const missile =
  (tint: Tint, size = 12): Film =>
  (g, t, angle) => {
    const [dx, dy] = [Math.sin(angle), -Math.cos(angle)];
    for (let i = 9; i >= 1; i--) {
      const flicker = Math.sin((t + i * 0.3) * round) * 2;
      light(g, -dx * i * 4.4 - dy * flicker, -dy * i * 4.4 + dx * flicker, size * (1 - i * 0.08), tint, 0.7 - i * 0.06);
    }
    light(g, 0, 0, size * 1.25, tint);
  };

/** A charm of yellow paper with red signs, burning at its edge. */
export const charm: Film = (g, t, angle) => {
  missile(tints.fire, 9)(g, t, angle);
  within(g, () => {
    g.rotate(angle);
    g.fillStyle = '#f6d868';
    g.fillRect(-5, -12, 10, 22);
    g.strokeStyle = '#7a3a14';
    g.lineWidth = 1;
    g.strokeRect(-5, -12, 10, 22);
    g.strokeStyle = '#c8281e';
    g.lineWidth = 1.6;
    g.beginPath();
    g.moveTo(0, -9);
    g.lineTo(0, 7);
    for (const y of [-6, -1, 4]) {
      g.moveTo(-3, y);
      g.lineTo(3, y + 1);
    }
    g.stroke();
  });
};

/** A blade's path: a bright crescent before the fighter. */
export const slash =
  (tint: Tint, reach: number, wide: number): Film =>
  (g, t, angle) =>
    within(g, () => {
      g.translate(0, -16);
      g.scale(1, 0.66);
      g.rotate(angle - Math.PI / 2);
      const head = -wide + 2 * wide * Math.min(1, t * 1.5);
      const tail = -wide + 2 * wide * Math.max(0, t * 1.5 - 0.65);
      const steps = 16;
      for (let i = 0; i < steps; i++) {
        const [a, b] = [tail + ((head - tail) * i) / steps, tail + ((head - tail) * (i + 1.2)) / steps];
        const part = (i + 1) / steps;
        for (const [width, color, strength] of [
          [15, tint.rim, 0.4],
          [6, tint.core, 0.95],
        ] as const) {
          g.beginPath();
          g.arc(0, 0, reach, a, b);
          g.lineWidth = width * part;
          g.strokeStyle = `rgba(${color},${strength * part * Math.min(1, (1.12 - t) * 2.4)})`;
          g.stroke();
        }
      }
    });

/** A ray straight ahead, two cells long. */
export const thrust =
  (tint: Tint, reach: number): Film =>
  (g, t, angle) =>
    within(g, () => {
      g.translate(0, -14);
      g.scale(1, 0.7);
      g.rotate(angle);
      const [from, to] = [14 + Math.max(0, t - 0.45) * reach * 1.6, 18 + Math.min(1, t * 2) * reach];
      const steps = Math.max(14, reach / 7);
      for (let i = 0; i <= steps; i++) {
        const part = i / steps;
        light(g, 0, -(from + (to - from) * part), 4 + part * 8, tint, (0.4 + part * 0.6) * Math.min(1, (1.1 - t) * 2));
      }
    });

const zigzag = (g: Context, seed: string, height: number, wide: number) => {
  const random = seeded(seed);
  g.beginPath();
  g.moveTo((random() - 0.5) * wide, -height);
  for (let i = 1; i < 9; i++) g.lineTo((random() - 0.5) * wide * (1 - i / 10), -height + (height * i) / 9);
  g.lineTo(0, 0);
};

/** Lightning from the sky. */
export const lightning: Film = (g, t) => {
  const strength = t < 0.75 ? 0.65 + 0.35 * Math.cos(t * 40) : (1 - t) * 4;
  g.lineJoin = 'round';
  for (const [width, color, part] of [
    [13, tints.bolt.rim, 0.28],
    [6, tints.bolt.rim, 0.6],
    [2.4, tints.bolt.core, 1],
  ] as const) {
    zigzag(g, `bolt${Math.floor(t * 5)}`, 150, 40);
    g.lineWidth = width;
    g.strokeStyle = `rgba(${color},${strength * part})`;
    g.stroke();
  }
  light(g, 0, 0, 34, tints.bolt, strength);
  ring(g, 10 + t * 34, 4 * (1 - t), tints.bolt, 1 - t);
};

/** Tongues of fire that stand on the ground; begins again where it ends. */
export const flames =
  (tint: Tint): Film =>
  (g, t) => {
    light(g, 0, 0, 30, tint, 0.45);
    for (let i = 0; i < 7; i++) {
      const x = (i - 3) * 6.4;
      const high = 22 + Math.sin(t * round + i * 2.2) * 7 - Math.abs(i - 3) * 3;
      for (let k = 0; k < 6; k++)
        light(g, x + Math.sin(t * round + k + i) * k * 0.7, 4 - (high * k) / 5, 9 - k * 1.25, tint, 0.8 - k * 0.07);
    }
  };

/** Shards of ice that rain on an area. */
export const hail: Film = (g, t) => {
  const random = seeded('hail');
  ring(g, 72, 3, tints.ice, flash(t) * 0.5);
  for (let i = 0; i < 22; i++) {
    const [turn, far, start] = [random() * round, Math.sqrt(random()) * 66, random() * 0.55];
    const [x, y] = [Math.cos(turn) * far, Math.sin(turn) * far * 0.62];
    const fall = (t - start) / 0.3;
    if (fall < 0) continue;
    if (fall < 1) {
      const high = (1 - fall) * 110;
      g.fillStyle = 'rgba(225,248,255,.95)';
      g.strokeStyle = 'rgba(60,140,230,.9)';
      g.lineWidth = 1.4;
      g.beginPath();
      g.moveTo(x + high * 0.25, y - high - 24);
      g.lineTo(x + high * 0.25 + 4.5, y - high - 9);
      g.lineTo(x + high * 0.25, y - high);
      g.lineTo(x + high * 0.25 - 4.5, y - high - 9);
      g.closePath();
      g.fill();
      g.stroke();
    } else light(g, x, y, 9 + fall * 5, tints.ice, Math.max(0, 2 - fall));
  }
};

/** A shell of light around a body; begins again where it ends. */
export const shell =
  (tint: Tint, strength = 1): Film =>
  (g, t) => {
    const [x, y] = [0, -20];
    g.fillStyle = glow(
      g,
      x,
      y,
      44,
      [0, `rgba(${tint.rim},0)`],
      [0.66, `rgba(${tint.rim},${0.12 * strength})`],
      [0.9, `rgba(${tint.rim},${0.5 * strength})`],
      [0.95, `rgba(${tint.core},${0.85 * strength})`],
      [1, `rgba(${tint.core},0)`],
    );
    g.fillRect(x - 46, y - 46, 92, 92);
    for (let i = 0; i < 3; i++) {
      const turn = t * round + (i * round) / 3;
      light(g, x + Math.cos(turn) * 38, y + Math.sin(turn) * 38 * 0.5 - 4, 9, tint, 0.8 * strength);
    }
    light(g, x - 15, y - 24, 10, tint, 0.5 * strength);
  };

/** Bubbling clouds. */
export const cloud =
  (tint: Tint): Film =>
  (g, t) => {
    const random = seeded('cloud');
    for (let i = 0; i < 18; i++) {
      const [side, start, size] = [random() * 2 - 1, random(), random()];
      const life = (t + start * 0.5) / 1.5;
      light(
        g,
        side * 24 * (0.4 + life),
        -8 - life * 36,
        9 + size * 11,
        tint,
        flash(Math.min(1, t)) * 0.5 * (1 - life * 0.5),
      );
    }
  };

/** A pillar of light with rings that climb it. */
export const pillar =
  (tint: Tint): Film =>
  (g, t) => {
    const strength = flash(t);
    const wide = 28 * (0.6 + 0.4 * Math.sin(t * Math.PI));
    const beam = g.createLinearGradient(-wide, 0, wide, 0);
    for (const [at, color, part] of [
      [0, tint.rim, 0],
      [0.3, tint.rim, 0.45],
      [0.5, tint.core, 0.8],
      [0.7, tint.rim, 0.45],
      [1, tint.rim, 0],
    ] as const)
      beam.addColorStop(at, `rgba(${color},${part * strength})`);
    g.fillStyle = beam;
    g.fillRect(-wide, -130, wide * 2, 136);
    for (let i = 0; i < 3; i++) {
      const up = (t * 1.5 + i / 3) % 1;
      within(g, () => {
        g.translate(0, 4 - up * 100);
        ring(g, 30 - up * 8, 3, tint, strength * (1 - up));
      });
    }
    rising(tint, 'pillar')(g, t, 0);
  };

/** A circle of signs on the ground. */
export const seal =
  (tint: Tint): Film =>
  (g, t) => {
    const strength = flash(t);
    ring(g, 40, 3, tint, strength);
    ring(g, 29, 2, tint, strength);
    within(g, () => {
      g.scale(1, 0.6);
      g.rotate(t * 2);
      g.lineWidth = 2;
      g.strokeStyle = `rgba(${tint.core},${strength})`;
      g.beginPath();
      for (let i = 0; i <= 5; i++) {
        const turn = (i * 2 * round) / 5;
        g.lineTo(Math.sin(turn) * 40, -Math.cos(turn) * 40);
      }
      g.stroke();
    });
    rising(tint, 'seal')(g, t, 0);
  };

/** Dust thrown up by a pick or a fall. */
export const dust: Film = (g, t) => {
  const random = seeded('dust');
  for (let i = 0; i < 12; i++) {
    const [turn, size] = [random() * round, random()];
    const far = 6 + t * 22;
    light(
      g,
      Math.cos(turn) * far,
      Math.sin(turn) * far * 0.5 - t * 8,
      5 + size * 6,
      { core: '216,196,160', rim: '140,116,86' },
      0.6 * (1 - t),
    );
  }
};
