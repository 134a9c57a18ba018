import { seededRandom } from '../../../data/random';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../../kit/paint';
import {
  blaze,
  bolt,
  clamp,
  crystal,
  during,
  type Film,
  flame,
  flare,
  flash,
  flat,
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

/** Effects of wizards' skills: fire, ice, lightning and wind. */

/** Force that gathers in the caster's hands, each kind in its own way. */
export const gathering =
  (tint: Tint, kind: 'fire' | 'ice' | 'bolt' | 'light' = 'light'): Film =>
  (g, t) => {
    const strength = flash(t);
    ring(g, 32 * (1 - t * 0.4), 2, tint, strength * 0.8);
    for (let i = 0; i < 10; i++) {
      const turn = (i / 10) * FULL_CIRCLE + t * 3;
      const far = 40 * (1 - t) + 5;
      const x = Math.cos(turn) * far;
      const y = -28 + Math.sin(turn) * far * 0.75;
      if (kind === 'fire') flame(g, x, y + 4, 15, Math.sin(i + t * 9) * 3, tint, 0.4 + t * 0.6);
      else if (kind === 'ice') crystal(g, x, y + 6, 12, 2.6, 0, tint, 0.4 + t * 0.6);
      else if (kind === 'bolt') bolt(g, [x, y], [0, -28], `cast${i}${Math.floor(t * 7)}`, 0.9, tint, strength * 0.8, 0);
      else streak(g, x, y, Math.cos(turn) * 12, Math.sin(turn) * 9, 1.5, tint, 0.4 + t * 0.6);
    }
    light(g, 0, -28, 9 + t * 17, tint, strength);
  };

/** A ball of fire with a burning tail that flies along `angle`. */
export const fireball: Film = (g, t, angle) =>
  paintAndRestore(g, () => {
    g.rotate(angle);
    for (let i = 6; i >= 0; i--) {
      const beat = Math.sin((t + i * 0.21) * FULL_CIRCLE);
      paintAndRestore(g, () => {
        g.translate(beat * 3.4, 4 + i * 2.4);
        g.rotate(Math.PI + beat * 0.12);
        flame(g, (i % 3) * 5 - 5, 0, 40 - i * 3, beat * 5, tints.fire, 0.62);
      });
    }
    light(g, 0, 0, 19, tints.fire);
    light(g, -2, -3, 9, { ...tints.fire, rim: tints.fire.core }, 0.9);
  });

/** Fire that bursts apart in a ball, with sparks, and smoke after it. */
export const explosion =
  (size: number, seed = 'burst'): Film =>
  (g, t) => {
    const random = seededRandom(seed);
    const grow = t ** 0.45;
    if (t < 0.75) ring(g, size * (0.25 + grow * 0.95), 3.4 * (1 - t), tints.fire, 1.2 - t * 1.5);
    for (let i = 0; i < 10; i++) {
      const turn = random() * FULL_CIRCLE;
      const far = (0.2 + random() * 0.5) * size * grow;
      puff(
        g,
        Math.cos(turn) * far,
        Math.sin(turn) * far * flat - t * size * 0.6,
        size * (0.2 + t * 0.26),
        '62,44,44',
        0.5 * during(t, 0.3, 0.6) * (1 - t),
      );
    }
    const fire = clamp(1.25 - t * 1.5);
    for (let i = 0; i < 18; i++) {
      const turn = random() * FULL_CIRCLE;
      const far = Math.sqrt(random()) * size * 0.62 * grow;
      const tall = 0.55 + random() * 0.6;
      const x = Math.cos(turn) * far;
      flame(g, x, Math.sin(turn) * far * flat, size * tall * grow * (1.1 - t * 0.5), x * 0.3, tints.fire, fire);
    }
    light(g, 0, -size * 0.12, size * (0.4 + grow * 0.32), tints.fire, clamp(1.3 - t * 2.2));
    spray(g, t, size * 1.15, Math.round(size / 4), tints.fire, `${seed}spray`, 1.7);
  };

/** A ring of fire that drives everyone away. */
export const fireRing =
  (reach: number): Film =>
  (g, t) => {
    const far = reach * (0.2 + t ** 0.7 * 0.85);
    const strength = clamp((1.08 - t) * 2);
    ring(g, far, 5 * (1.1 - t), tints.fire, strength);
    for (let i = 0; i < 26; i++) {
      const turn = (i / 26) * FULL_CIRCLE - Math.PI / 2;
      const x = Math.cos(turn) * far;
      const y = Math.sin(turn) * far * flat;
      flame(g, x, y, (26 + 9 * Math.sin(i * 2.3 + t * 15)) * (1.1 - t * 0.5), Math.cos(turn) * 9, tints.fire, strength);
    }
  };

/** Fire that burns on a cell; the animation can be repeated without a jump. */
export const fireWall =
  (tint: Tint): Film =>
  (g, t) => {
    onGround(g, () => light(g, 0, 0, 30, tint, 0.55));
    blaze(g, t, 19, 44, 7, tint, 0.92);
    blaze(g, t + 0.5, 10, 30, 3, tint, 0.9);
    for (let i = 0; i < 5; i++) {
      const life = (t + i * 0.2) % 1;
      light(g, Math.sin(i * 2.4 + life * 5) * 15, -18 - life * 42, 2.6 * (1 - life) + 0.8, tint, 1 - life);
    }
  };

/** A column of fire that falls from the sky on one cell. */
export const skyFire: Film = (g, t) => {
  const strength = clamp((1.1 - t) * 2.2);
  const head = -200 * (1 - during(t, 0, 0.28));
  for (const [wide, color, part] of [
    [25, tints.fire.deep, 0.35],
    [17, tints.fire.rim, 0.6],
    [8, tints.fire.core, 0.9],
  ] as const) {
    const half = wide * (1.1 - t * 0.55);
    const beam = g.createLinearGradient(-half, 0, half, 0);
    for (const [at, alpha] of [
      [0, 0],
      [0.3, part],
      [0.7, part],
      [1, 0],
    ] as const)
      beam.addColorStop(at, `rgba(${color},${(alpha * strength).toFixed(3)})`);
    g.fillStyle = beam;
    g.fillRect(-half, -210, 2 * half, 210 + head + 4);
  }
  for (let i = 0; i < 9; i++)
    flame(g, Math.sin(i * 2.1 + t * 12) * 15, head - i * 19, 34, Math.sin(i + t * 14) * 9, tints.fire, strength * 0.75);
  if (t > 0.24) explosion(44, 'sky')(g, during(t, 0.24, 1), 0);
};

/** Where the meteors hit the ground, in this order. */
const impacts = [
  [-44, -8],
  [34, 14],
  [2, -24],
  [-14, 24],
] as const;

/** Burning rocks that fall one after another. */
export const meteors: Film = (g, t) => {
  impacts.forEach(([x, y], i) => {
    const start = i * 0.15;
    const end = start + 0.26;
    const fall = during(t, start, end);
    if (fall <= 0) return;
    paintAndRestore(g, () => {
      g.translate(x, y);
      if (fall < 1) fallingMeteor(g, t, fall);
      else explosion(38, `meteor${i}`)(g, during(t, end, end + 0.42), 0);
    });
  });
};

/** `fall` is how far it has come, from 0 to 1. */
const fallingMeteor = (g: Context, t: number, fall: number) => {
  const high = (1 - fall) * 170;
  const x = high * 0.55;
  const y = -high;
  for (let i = 7; i >= 0; i--)
    paintAndRestore(g, () => {
      g.translate(x + i * 5, y - i * 9);
      g.rotate(0.5);
      flame(g, 0, 6, 30 - i * 2, Math.sin(i + t * 30) * 4, tints.fire, 0.75 - i * 0.07);
    });
  light(g, x, y, 20, tints.fire);
  rock(g, x, y);
  onGround(g, () => puff(g, 0, 0, 16, '20,8,6', 0.5 * fall));
};

const rock = (g: Context, x: number, y: number) => {
  g.beginPath();
  for (const [dx, dy] of [
    [-9, -2],
    [-5, -9],
    [4, -8],
    [9, -1],
    [6, 7],
    [-3, 8],
  ] as const)
    g.lineTo(x + dx, y + dy);
  g.closePath();
  g.fillStyle = '#4a2a20';
  g.fill();
  g.lineWidth = 1.6;
  g.strokeStyle = '#ffb04a';
  g.stroke();
  glowing(g, 0.9, tints.fire, 1, () => {
    g.moveTo(x - 5, y - 3);
    g.lineTo(x, y + 1);
    g.lineTo(x + 4, y - 3);
  });
};

/** Lightning from the sky, that forks and burns the ground. */
export const lightning: Film = (g, t) => {
  const strength = t < 0.7 ? 0.7 + 0.3 * Math.cos(t * 44) : (1 - t) * 3.4;
  const seed = `sky${Math.floor(t * 5)}`;
  bolt(g, [22, -215], [0, -2], seed, 3, tints.bolt, strength, 5);
  if (t < 0.55) bolt(g, [-14, -215], [0, -2], `${seed}b`, 1.5, tints.bolt, strength * 0.8, 2);
  onGround(g, () => light(g, 0, 0, 54, tints.bolt, strength * 0.9));
  light(g, 0, -12, 30, tints.bolt, strength);
  for (let i = 0; i < 6; i++) {
    const turn = (i / 6) * FULL_CIRCLE + Math.floor(t * 6);
    const far = 18 + t * 26;
    bolt(
      g,
      [0, 0],
      [Math.cos(turn) * far, Math.sin(turn) * far * flat],
      `${seed}${i}`,
      0.9,
      tints.bolt,
      strength * 0.7,
      0,
    );
  }
  spray(g, t, 50, 12, tints.bolt, 'lightning', 1.4);
};

/** A ring of lightning that runs outward from the caster. */
export const thunderRing: Film = (g, t) => {
  const far = 18 + t ** 0.8 * 80;
  const strength = clamp((1.1 - t) * 2);
  const count = 14;
  const at = (i: number) => {
    const turn = (i / count) * FULL_CIRCLE;
    return [Math.cos(turn) * far, Math.sin(turn) * far * flat] as const;
  };
  ring(g, far * 0.86, 2, tints.bolt, strength * 0.5);
  for (let i = 0; i < count; i++) {
    const seed = `ring${i}${Math.floor(t * 9)}`;
    bolt(g, at(i), at(i + 1), seed, 2, tints.bolt, strength, 1);
    const [x, y] = at(i);
    bolt(g, [x, y], [x * 1.06, y - 34 * (1.1 - t)], `${seed}up`, 1.2, tints.bolt, strength * 0.8, 0);
    light(g, x, y, 9, tints.bolt, strength);
  }
};

/** Shards of ice that rain down, stand in the ground and break. */
export const hail: Film = (g, t) => {
  const random = seededRandom('hail');
  onGround(g, () => {
    g.fillStyle = radialGradient(
      g,
      0,
      0,
      86,
      [0, `rgba(190,236,255,${0.42 * flash(t)})`],
      [0.7, `rgba(120,200,255,${0.26 * flash(t)})`],
      [1, 'rgba(90,170,255,0)'],
    );
    g.fillRect(-86, -86, 172, 172);
  });
  const shards = Array.from({ length: 24 }, () => {
    const turn = random() * FULL_CIRCLE;
    const far = Math.sqrt(random()) * 70;
    const start = random() * 0.55;
    const size = 0.7 + random() * 0.7;
    return { x: Math.cos(turn) * far, y: Math.sin(turn) * far * 0.62, start, size };
  });
  for (const { x, y, start, size } of shards.sort((a, b) => a.y - b.y)) {
    const fall = during(t, start, start + 0.2);
    if (fall <= 0) continue;
    if (fall < 1) {
      const high = (1 - fall) * 150;
      streak(g, x + high * 0.25, y - high - 20, -9, 30, 2, tints.ice, 0.7);
      paintAndRestore(g, () => {
        g.translate(x + high * 0.25, y - high);
        g.rotate(Math.PI + 0.24);
        crystal(g, 0, 0, 27 * size, 4.6 * size, 0, tints.ice);
      });
    } else {
      const broken = during(t, start + 0.2, start + 0.5);
      const left = clamp((1 - broken) * 2);
      crystal(g, x, y, 21 * size * (0.6 + left * 0.4), 5 * size, 4, tints.ice, left);
      crystal(g, x - 6 * size, y + 2, 12 * size, 3.4 * size, -5, tints.ice, left);
      light(g, x, y, 14 * (1 - broken), tints.ice, 1 - broken);
    }
  }
};

/** A shell of water and ice around a body; the animation can be repeated without a jump. */
export const iceShell: Film = (g, t) => {
  lightShell(g, tints.ice, 0.9);
  for (let i = 0; i < 6; i++) {
    const turn = t * (FULL_CIRCLE / 6) + (i * FULL_CIRCLE) / 6;
    const x = Math.cos(turn) * 40;
    const near = Math.sin(turn);
    crystal(g, x, -18 + near * 12, 20 + near * 4, 4.6 + near, 0, tints.ice, 0.62 + near * 0.34);
  }
};

/** A thin shell of light, brightest at its edge. */
export const lightShell = (g: Context, tint: Tint, strength: number, radius = 43) => {
  const y = -24;
  g.fillStyle = radialGradient(
    g,
    0,
    y,
    radius,
    [0, `rgba(${tint.rim},0)`],
    [0.6, `rgba(${tint.rim},${0.08 * strength})`],
    [0.88, `rgba(${tint.rim},${0.42 * strength})`],
    [0.95, `rgba(${tint.core},${0.9 * strength})`],
    [1, `rgba(${tint.rim},0)`],
  );
  g.fillRect(-radius, y - radius, radius * 2, radius * 2);
  paintAndRestore(g, () => {
    g.translate(-radius * 0.42, y - radius * 0.5);
    g.rotate(-0.7);
    g.scale(1, 0.42);
    light(g, 0, 0, radius * 0.34, { ...tint, rim: tint.core }, 0.75 * strength);
  });
};

/** A storm that turns round itself and carries leaves. */
export const whirlwind: Film = (g, t) => {
  const strength = flash(t);
  const random = seededRandom('leaves');
  onGround(g, () => puff(g, 0, 0, 66, '150,140,110', 0.4 * strength));
  for (let i = 26; i >= 0; i--) {
    const up = i / 26;
    const wide = 14 + up ** 1.4 * 54;
    const sway = Math.sin(t * 9 + up * 3) * 10 * up;
    const turn = t * 22 + i * 0.8;
    paintAndRestore(g, () => {
      g.translate(sway, -up * 150);
      g.scale(1, 0.34);
      for (const part of [0, Math.PI])
        glowing(g, 2.2, tints.wind, strength * (0.5 - up * 0.22), () =>
          g.arc(0, 0, wide, turn + part, turn + part + 1.9),
        );
    });
  }
  for (let i = 0; i < 18; i++) {
    const start = random();
    const speed = 0.7 + random();
    const up = (start + t * speed) % 1;
    const turn = t * 16 + i * 1.7;
    const wide = 18 + up ** 1.4 * 58;
    leaf(g, Math.cos(turn) * wide, -up * 150 + Math.sin(turn) * wide * 0.3, turn * 2, i, strength);
  }
};

const leaf = (g: Context, x: number, y: number, turn: number, pick: number, strength: number) =>
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.rotate(turn);
    g.beginPath();
    g.moveTo(-6, 0);
    g.quadraticCurveTo(0, -4.4, 6, 0);
    g.quadraticCurveTo(0, 4.4, -6, 0);
    g.fillStyle = `rgba(${['126,178,64', '214,168,62', '88,142,60'][pick % 3]},${strength})`;
    g.fill();
    g.lineWidth = 0.9;
    g.strokeStyle = `rgba(36,52,18,${strength})`;
    g.stroke();
  });

/** Lines of light that rise where somebody is teleported. */
export const teleport: Film = (g, t) => {
  const strength = flash(t);
  const random = seededRandom('teleport');
  ring(g, 34 - t * 14, 3, tints.ice, strength);
  ring(g, 22 + t * 14, 2, tints.spirit, strength * 0.8);
  for (let i = 0; i < 22; i++) {
    const x = (random() * 2 - 1) * 25;
    const start = random();
    const speed = 0.8 + random() * 0.8;
    const up = (start + t * speed) % 1;
    streak(
      g,
      x * (1 - up * 0.3),
      8 - up * 130,
      0,
      -34,
      1.8,
      i % 3 ? tints.ice : tints.spirit,
      strength * (1 - up * 0.6),
    );
  }
  light(g, 0, -30, 40, tints.ice, strength * 0.6);
};

/** Blue drops that rise around somebody who recovers. */
export const renewal: Film = (g, t) => {
  const strength = flash(t);
  const random = seededRandom('drops');
  ring(g, 30, 2.2, tints.ice, strength * 0.8);
  light(g, 0, -28, 40, tints.ice, strength * 0.4);
  for (let i = 0; i < 13; i++) {
    const x = (random() * 2 - 1) * 27;
    const start = random();
    const size = 3.4 + random() * 3.6;
    const up = (start + t * 1.1) % 1;
    const y = 8 - up * 78;
    g.beginPath();
    g.moveTo(x, y - size * 2);
    g.bezierCurveTo(x + size * 1.5, y, x + size, y + size, x, y + size);
    g.bezierCurveTo(x - size, y + size, x - size * 1.5, y, x, y - size * 2);
    const part = strength * Math.sin(up * Math.PI);
    g.fillStyle = radialGradient(
      g,
      x - size * 0.3,
      y - size * 0.2,
      size * 1.7,
      [0, `rgba(236,252,255,${part})`],
      [0.5, `rgba(70,160,255,${part})`],
      [1, `rgba(20,60,200,${part})`],
    );
    g.fill();
  }
};

/** A great ray ahead, four cells long, with lightning around it. */
export const lightRay =
  (ray: Film): Film =>
  (g, t, angle) => {
    ray(g, t, angle);
    const strength = clamp((1 - t) * 2);
    const dx = Math.sin(angle);
    const dy = -Math.cos(angle) * 0.68;
    for (let i = 0; i < 3; i++)
      bolt(
        g,
        [dx * 22, -16 + dy * 22],
        [dx * 200, -16 + dy * 200],
        `ray${i}${Math.floor(t * 7)}`,
        1.2,
        tints.bolt,
        strength,
        1,
      );
    flare(g, dx * 20, -18 + dy * 20, 26, tints.bolt, strength, 6, t);
  };
