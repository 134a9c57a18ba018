import { seededRandom } from '../../../data/random';
import { type Context, FULL_CIRCLE, paintAndRestore } from '../../kit/paint';
import {
  blaze,
  bolt,
  clamp,
  crescent,
  during,
  type Film,
  flame,
  flare,
  flash,
  glowing,
  light,
  onGround,
  puff,
  ring,
  spray,
  streak,
  type Tint,
  tints,
} from './brushes';

/** Effects of a fighter's skills: trails of blades, thrusts and quakes. */

/** Paints in the attacker's own directions: up in `paint` is straight ahead of him. */
const ahead = (g: Context, angle: number, paint: () => void, height = 18) =>
  paintAndRestore(g, () => {
    g.translate(0, -height);
    g.scale(1, 0.68);
    g.rotate(angle);
    paint();
  });

/** Paints something more along a sweep. `head` is the angle at which the blade is now. */
type SweepDecoration = (g: Context, head: number, strength: number, t: number) => void;

interface Sweep {
  tint: Tint;
  reach: number;
  /** Half the angle through which the blade passes, in radians. */
  wide: number;
  thick: number;
  decoration?: SweepDecoration;
}

/** The trail of light behind a blade that is swung in an arc. */
export const slash =
  ({ tint, reach, wide, thick, decoration }: Sweep): Film =>
  (g, t, angle) =>
    ahead(g, angle - Math.PI / 2, () => {
      const head = -wide + 2 * wide * Math.min(1, 0.25 + t * 1.5);
      const tail = -wide + 2 * wide * during(t, 0.42, 1.25);
      const strength = Math.min(1, (1.12 - t) * 2.2);
      crescent(g, reach * 1.16, tail + 0.2, head - 0.1, thick * 0.45, tint, strength * 0.5);
      crescent(g, reach, tail, head, thick, tint, strength);
      const x = Math.cos(head) * (reach - 3);
      const y = Math.sin(head) * (reach - 3);
      if (t < 0.62) flare(g, x, y, thick * 1.1, tint, strength, 4, head);
      decoration?.(g, head, strength, t);
    });

/** Tongues of fire along a sweep. */
export const burning =
  (reach: number): SweepDecoration =>
  (g, head, strength, t) => {
    for (let i = 0; i < 9; i++) {
      const turn = head - i * 0.3;
      const high = (24 - i * 1.6) * strength;
      paintAndRestore(g, () => {
        g.rotate(turn);
        g.translate(reach - 4, 0);
        g.rotate(Math.PI / 2 + 0.5);
        flame(g, 0, 0, high * (0.8 + 0.3 * Math.sin(t * 20 + i * 2)), 3, tints.fire, strength * 0.9);
      });
    }
  };

/** Flashes that jump from a sweep. */
export const sparking =
  (reach: number): SweepDecoration =>
  (g, head, strength, t) => {
    for (let i = 0; i < 5; i++) {
      const start = head - i * 0.5;
      const end = head - i * 0.5 - 0.55;
      const far = reach + 6 + (i % 2) * 12;
      const at = (turn: number, out: number) => [Math.cos(turn) * out, Math.sin(turn) * out] as const;
      bolt(g, at(start, reach - 6), at(end, far), `spark${i}${Math.floor(t * 6)}`, 1.2, tints.bolt, strength, 0);
    }
  };

interface Lance {
  tint: Tint;
  long: number;
  thick: number;
  rays?: boolean;
}

/** A ray that shoots straight ahead. */
export const thrust =
  ({ tint, long, thick, rays = false }: Lance): Film =>
  (g, t, angle) =>
    ahead(g, angle, () => {
      const tip = -(20 + long * during(t, 0, 0.4) ** 0.7);
      const end = -(12 + long * during(t, 0.45, 1.1));
      const strength = Math.min(1, (1.08 - t) * 2.4);
      for (const [wide, color, part] of [
        [2.6, tint.deep, 0.35],
        [1.6, tint.rim, 0.75],
        [0.7, tint.core, 1],
      ] as const) {
        g.beginPath();
        g.moveTo(0, end);
        g.quadraticCurveTo(-thick * wide, (end + tip * 2) / 3, 0, tip);
        g.quadraticCurveTo(thick * wide, (end + tip * 2) / 3, 0, end);
        g.fillStyle = `rgba(${color},${(part * strength).toFixed(3)})`;
        g.fill();
      }
      if (rays)
        for (let i = 0; i < 7; i++) {
          const y = end + ((tip - end) * (i + 0.5)) / 7;
          for (const side of [-1, 1])
            streak(g, side * thick * 2.6, y + 8, side * thick * 2.2, 11, 1.5, tint, strength * 0.8);
        }
      flare(g, 0, tip, thick * 3, tint, strength * (t < 0.6 ? 1 : 0.5), 4, Math.PI / 4);
    });

/** A blade of light as tall as a house that comes down in front of the fighter. */
export const skyBlow: Film = (g, t, angle) => {
  const x = Math.sin(angle) * 46;
  const y = -Math.cos(angle) * 32;
  const fall = during(t, 0, 0.42) ** 1.6;
  const strength = Math.min(1, (1.1 - t) * 2.2);
  paintAndRestore(g, () => {
    g.translate(x, y);
    if (t > 0.36) {
      ring(g, 12 + during(t, 0.36, 1) * 54, 3.4 * (1 - t), tints.holy, (1 - t) * 1.6);
      onGround(g, () => {
        const random = seededRandom('sky');
        glowing(g, 1.7, tints.fire, strength, () => {
          for (let i = 0; i < 7; i++) {
            const turn = (i / 7) * FULL_CIRCLE + random();
            g.moveTo(0, 0);
            for (const far of [14, 26, 40])
              g.lineTo(Math.cos(turn + (random() - 0.5) * 0.5) * far, Math.sin(turn + (random() - 0.5) * 0.5) * far);
          }
        });
      });
      spray(g, during(t, 0.36, 1), 64, 18, tints.holy, 'skySpray', 1.8);
    }
    g.translate(0, -78 * (1 - fall));
    const blade = (wide: number, color: string, part: number) => {
      g.beginPath();
      g.moveTo(0, 6);
      g.lineTo(-wide, -18);
      g.lineTo(-wide * 0.72, -150);
      g.lineTo(0, -168);
      g.lineTo(wide * 0.72, -150);
      g.lineTo(wide, -18);
      g.closePath();
      g.fillStyle = `rgba(${color},${(part * strength).toFixed(3)})`;
      g.fill();
    };
    blade(19, tints.holy.deep, 0.24);
    blade(13, tints.holy.rim, 0.62);
    blade(6, tints.holy.core, 0.95);
    light(g, 0, 0, 34, tints.holy, strength);
  });
};

/** A crescent of steel that spins around itself. */
export const flyingBlade: Film = (g, t, angle) => {
  const dx = Math.sin(angle);
  const dy = -Math.cos(angle);
  for (let i = 3; i >= 1; i--) light(g, -dx * i * 9, -dy * i * 9, 11 - i * 2, tints.steel, 0.34 - i * 0.07);
  paintAndRestore(g, () => {
    g.rotate(t * FULL_CIRCLE);
    for (const turn of [0, Math.PI]) {
      paintAndRestore(g, () => {
        g.rotate(turn);
        g.beginPath();
        g.moveTo(0, 2);
        g.quadraticCurveTo(15, 2, 17, -13);
        g.quadraticCurveTo(8, -5, -2, -4);
        g.closePath();
        g.fillStyle = '#c3d0de';
        g.fill();
        g.lineWidth = 1.4;
        g.strokeStyle = '#2f3c50';
        g.stroke();
        g.beginPath();
        g.moveTo(3, 0);
        g.quadraticCurveTo(13, -1, 16, -11);
        g.strokeStyle = '#ffffff';
        g.stroke();
      });
    }
    light(g, 0, 0, 5, tints.holy);
  });
};

/** The hit of a thrown blade: two crossing cuts. */
export const cuts =
  (tint: Tint): Film =>
  (g, t) =>
    paintAndRestore(g, () => {
      g.translate(0, -26);
      for (const [turn, from] of [
        [0.7, 0],
        [-0.8, 0.18],
      ] as const) {
        const part = during(t, from, from + 0.4);
        const strength = clamp((1 - t) * 1.9) * (part > 0 ? 1 : 0);
        paintAndRestore(g, () => {
          g.rotate(turn);
          glowing(g, 2.6 * (1 - t * 0.7), tint, strength, () => {
            g.moveTo(-34, 0);
            g.quadraticCurveTo(0, -7, -34 + part * 68, 0);
          });
        });
      }
      spray(g, t, 36, 10, tint, 'cuts', 1.5);
    });

/** The ground breaks open, and stones leap out of it. */
export const quake =
  (reach: number): Film =>
  (g, t) => {
    const open = during(t, 0, 0.3);
    const fade = clamp((1.06 - t) * 2.4);
    onGround(g, () => {
      const random = seededRandom('cracks');
      const lines = Array.from({ length: 9 }, (_, i) => {
        let turn = (i / 9) * FULL_CIRCLE + random() * 0.4;
        let x = 0;
        let y = 0;
        return Array.from({ length: 5 }, () => {
          turn += (random() - 0.5) * 0.9;
          x += Math.cos(turn) * reach * 0.17 * open;
          y += Math.sin(turn) * reach * 0.17 * open;
          return [x, y] as const;
        });
      });
      for (const [wide, color] of [
        [8, `rgba(34,18,10,${0.75 * fade})`],
        [3.4, `rgba(255,120,30,${0.9 * fade})`],
        [1.3, `rgba(255,236,160,${fade})`],
      ] as const)
        for (const line of lines) {
          g.beginPath();
          g.moveTo(0, 0);
          line.forEach((point, i) => {
            g.lineWidth = wide * (1 - i * 0.14);
            g.lineTo(...point);
          });
          g.strokeStyle = color;
          g.lineJoin = 'round';
          g.stroke();
        }
    });
    const random = seededRandom('stones');
    for (let i = 0; i < 16; i++) {
      const turn = random() * FULL_CIRCLE;
      const far = (0.25 + random() * 0.75) * reach;
      const size = 3 + random() * 5;
      const x = Math.cos(turn) * far * (0.5 + t * 0.6);
      const y = Math.sin(turn) * far * 0.6 * (0.5 + t * 0.6);
      const leap = Math.sin(during(t, 0.08, 0.9) * Math.PI) * (26 + size * 5);
      puff(g, x, y, 10 + t * 16, '150,118,82', 0.42 * flash(t));
      stone(g, x, y - leap, size, i, fade);
    }
  };

const stone = (g: Context, x: number, y: number, size: number, pick: number, strength: number) => {
  g.beginPath();
  for (let i = 0; i < 6; i++) {
    const turn = (i / 6) * FULL_CIRCLE + pick;
    const far = size * (0.85 + 0.2 * Math.sin(pick * 3 + i * 1.3));
    g.lineTo(x + Math.cos(turn) * far, y + Math.sin(turn) * far * 0.85);
  }
  g.closePath();
  g.fillStyle = `rgba(${pick % 2 ? '142,116,88' : '110,90,72'},${strength})`;
  g.fill();
  g.lineWidth = 1.2;
  g.strokeStyle = `rgba(40,26,18,${strength})`;
  g.stroke();
};

/** Strands of red and golden light that wind up around a body. */
export const vigour: Film = (g, t) => {
  const strength = flash(t);
  light(g, 0, -28, 46, tints.blood, strength * 0.45);
  for (let strand = 0; strand < 3; strand++)
    for (let i = 0; i < 16; i++) {
      const up = (i / 16 + t * 1.2) % 1;
      const turn = up * 8 + (strand * FULL_CIRCLE) / 3;
      const tint = strand === 1 ? tints.holy : tints.blood;
      light(
        g,
        Math.cos(turn) * (24 - up * 6),
        4 - up * 66 + Math.sin(turn) * 7,
        7 - up * 3,
        tint,
        strength * (1 - up * 0.5),
      );
    }
};

/** Blood-red fire and a ring around a fighter who gathers strength. */
export const fury: Film = (g, t) => {
  blaze(g, t, 20, 46, 6, tints.blood, flash(t) * 0.7);
  ring(g, 30 - t * 6, 2.4, tints.blood, flash(t));
};
