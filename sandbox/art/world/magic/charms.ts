import { seededRandom } from '../../../data/random';
import { type Context, FULL_CIRCLE, paintAndRestore } from '../../kit/paint';
import {
  blaze,
  clamp,
  during,
  type Film,
  flare,
  flash,
  flat,
  glowing,
  light,
  onGround,
  paper,
  puff,
  ring,
  spray,
  streak,
  type Tint,
  tints,
  trigrams,
} from './brushes';
import { lightShell } from './elements';

/** Effects of Taoists' skills: charms, poison, healing, wards and summons. */

/** Points and small stars of light that rise around a body. */
export const rising =
  (tint: Tint, seed = 'rise'): Film =>
  (g, t) => {
    const random = seededRandom(seed);
    const strength = flash(t);
    ring(g, 28, 2.4, tint, strength * 0.8);
    light(g, 0, -26, 46, tint, strength * 0.4);
    for (let i = 0; i < 18; i++) {
      const side = random() * 2 - 1;
      const start = random();
      const small = random();
      const life = (t * 1.4 + start) % 1;
      const x = side * 25 + Math.sin(life * 9 + i) * 3;
      const y = 6 - life * 70;
      const part = Math.sin(life * Math.PI) * strength;
      if (i % 3) light(g, x, y, 3 + small * 4, tint, part);
      else flare(g, x, y, 6 + small * 4, tint, part);
    }
  };

/** Healing: crosses, points and small stars of green light rise around the body. */
export const heal: Film = (g, t) => {
  const strength = flash(t);
  rising(tints.life, 'heal')(g, t, 0);
  for (let i = 0; i < 5; i++) {
    const up = (i / 5 + t) % 1;
    const x = Math.sin(i * 2.3) * 21;
    const y = 0 - up * 66;
    const size = 5.4 - up * 1.6;
    glowing(g, 2, tints.life, strength * Math.sin(up * Math.PI), () => {
      g.moveTo(x - size, y);
      g.lineTo(x + size, y);
      g.moveTo(x, y - size);
      g.lineTo(x, y + size);
    });
  }
};

/** Green rain over a whole group, from a small cloud. */
export const healAll: Film = (g, t) => {
  const random = seededRandom('rain');
  const strength = flash(t);
  ring(g, 76, 2.6, tints.life, strength * 0.7);
  onGround(g, () => light(g, 0, 0, 82, tints.life, strength * 0.34));
  for (let i = 0; i < 44; i++) {
    const turn = random() * FULL_CIRCLE;
    const far = Math.sqrt(random()) * 72;
    const start = random();
    const x = Math.cos(turn) * far;
    const y = Math.sin(turn) * far * flat;
    const fall = (start + t * 2) % 1;
    if (fall < 0.8) streak(g, x, y - (0.8 - fall) * 150, 2, 17, 1.4, tints.life, strength * 0.9);
    else
      onGround(g, () =>
        glowing(g, 0.8, tints.life, strength * (1 - fall) * 5, () =>
          g.arc(x, y / flat, (fall - 0.8) * 40, 0, FULL_CIRCLE),
        ),
      );
  }
  for (let i = 0; i < 9; i++) puff(g, (i - 4) * 17, -142 + Math.sin(i * 2) * 6, 24, '214,255,206', 0.5 * strength);
};

/** A soul that sinks back into a body. */
export const revive: Film = (g, t) => {
  const strength = flash(t);
  ring(g, 36, 2.8, tints.holy, strength);
  trigrams(g, 52, t * 2, tints.holy, strength * 0.8);
  const down = during(t, 0.05, 0.7);
  const y = -150 + down * 122;
  const fade = clamp((1 - during(t, 0.62, 0.85)) * strength * 1.6);
  g.save();
  g.globalAlpha = fade;
  const soul = (grow: number, color: string) => {
    g.beginPath();
    g.arc(0, y - 22, 8 + grow, 0, FULL_CIRCLE);
    g.fillStyle = color;
    g.fill();
    g.beginPath();
    g.moveTo(0, y - 13 - grow);
    g.bezierCurveTo(19 + grow, y - 10, 15 + grow, y + 14, 4 + Math.sin(t * 14) * 6, y + 40 + grow);
    g.bezierCurveTo(-2, y + 22, -17 - grow, y + 12, -15 - grow, y - 4);
    g.bezierCurveTo(-14, y - 10, -8, y - 13 - grow, 0, y - 13 - grow);
    g.fill();
  };
  soul(6, 'rgba(120,210,255,.28)');
  soul(2.4, 'rgba(190,236,255,.55)');
  soul(0, 'rgba(248,255,255,.86)');
  g.restore();
  if (t > 0.6) {
    light(g, 0, -20, 60, tints.holy, (1 - during(t, 0.6, 1)) * 1.2);
    spray(g, during(t, 0.6, 1), 60, 16, tints.holy, 'revive');
  }
};

/** Poison: green smoke and bubbles that boil up. */
export const poisonHit: Film = (g, t) => {
  const random = seededRandom('poison');
  const strength = flash(t);
  for (let i = 0; i < 12; i++) {
    const side = random() * 2 - 1;
    const start = random();
    const size = random();
    const up = (start + t * 0.9) % 1;
    puff(
      g,
      side * 22,
      -6 - up * 48,
      12 + size * 10,
      i % 2 ? '96,160,28' : '62,104,22',
      strength * 0.55 * (1 - up * 0.6),
    );
  }
  for (let i = 0; i < 11; i++) {
    const side = random() * 2 - 1;
    const start = random();
    const size = 2.6 + random() * 4;
    const up = (start + t) % 1;
    gasBubble(g, side * 26, 2 - up * 62, size, strength * (1 - up * 0.5));
  }
};

const gasBubble = (g: Context, x: number, y: number, size: number, strength: number) => {
  g.beginPath();
  g.arc(x, y, size, 0, FULL_CIRCLE);
  g.fillStyle = `rgba(176,238,60,${0.5 * strength})`;
  g.fill();
  g.lineWidth = 1.2;
  g.strokeStyle = `rgba(232,255,150,${strength})`;
  g.stroke();
  g.beginPath();
  g.arc(x - size * 0.35, y - size * 0.35, size * 0.24, 0, FULL_CIRCLE);
  g.fillStyle = `rgba(255,255,240,${strength})`;
  g.fill();
};

/** Low green fog over many cells. */
export const poisonCloud: Film = (g, t) => {
  const random = seededRandom('fog');
  const strength = flash(t);
  const puffs = Array.from({ length: 40 }, (_, i) => {
    const turn = random() * FULL_CIRCLE + t * (i % 2 ? 0.7 : -0.5);
    const far = Math.sqrt(random()) * 78;
    return { x: Math.cos(turn) * far, y: Math.sin(turn) * far * flat, size: 20 + random() * 18, i };
  });
  for (const { x, y, size, i } of puffs.sort((a, b) => a.y - b.y))
    puff(g, x, y - 8 - size * 0.25, size, i % 3 ? '92,150,34' : '140,190,52', strength * 0.32);
  for (let i = 0; i < 12; i++) {
    const turn = random() * FULL_CIRCLE;
    const far = random() * 68;
    const start = random();
    const up = (start + t * 1.2) % 1;
    gasBubble(g, Math.cos(turn) * far, Math.sin(turn) * far * flat - up * 38, 2.4 + (i % 3), strength * (1 - up));
  }
};

/** A charm of yellow paper, burning at its end. */
export const charm: Film = (g, t, angle) =>
  paintAndRestore(g, () => {
    g.rotate(angle);
    paintAndRestore(g, () => {
      g.translate(0, 10);
      g.rotate(Math.PI);
      blaze(g, t, 5, 28, 3, tints.fire, 0.9);
    });
    paper(g, 0, -2, 24, Math.sin(t * FULL_CIRCLE) * 0.14);
    light(g, 0, -13, 7, tints.holy, 0.8);
  });

/** A charm that has struck: its sign stands in the air and breaks. */
export const charmHit: Film = (g, t) => {
  const strength = flash(t);
  light(g, 0, -26, 22 + t * 30, tints.spirit, strength * 0.8);
  paintAndRestore(g, () => {
    g.translate(0, -26);
    g.scale(0.5 + t * 0.8, 0.5 + t * 0.8);
    glowing(g, 2, tints.spirit, strength, () => {
      g.arc(0, 0, 26, 0, FULL_CIRCLE);
      for (let i = 0; i <= 5; i++) {
        const turn = (i * 2 * FULL_CIRCLE) / 5 - Math.PI / 2;
        g.lineTo(Math.cos(turn) * 26, Math.sin(turn) * 26);
      }
    });
  });
  spray(g, t, 52, 14, tints.spirit, 'charm');
};

/** Light and paper of the charms of the five elements. */
const elementColors: readonly (readonly [tint: Tint, paperColor: string])[] = [
  [tints.steel, '#e8e6de'],
  [tints.life, '#8ecb5a'],
  [tints.ice, '#6fb6e8'],
  [tints.fire, '#f08a4a'],
  [tints.earth, '#f0cf62'],
];

/** Five charms that circle and burst in the colours of the five elements. */
export const charmStorm: Film = (g, t) => {
  const strength = flash(t);
  const open = during(t, 0, 0.35);
  const bursting = during(t, 0.58, 1);
  ring(g, 70 * open, 2.6, tints.holy, strength * 0.8);
  trigrams(g, 52 * open, -t * 3, tints.holy, strength * 0.6);
  const turnOf = (i: number) => (i * FULL_CIRCLE) / 5 + t * 6;
  for (const i of [0, 1, 2, 3, 4].sort((a, b) => Math.sin(turnOf(a)) - Math.sin(turnOf(b)))) {
    const [tint, paperColor] = elementColors[i] ?? [tints.holy, '#fff'];
    const x = Math.cos(turnOf(i)) * 62 * open;
    const y = Math.sin(turnOf(i)) * 62 * open * flat - 26;
    light(g, x, y, 22, tint, strength * (1 - bursting) * 0.8);
    if (bursting <= 0) paper(g, x, y, 30, Math.sin(t * 9 + i) * 0.2, '120,20,14', paperColor);
    else
      paintAndRestore(g, () => {
        g.translate(x, y);
        spray(g, bursting, 46, 12, tint, `storm${i}`, 2);
        light(g, 0, 0, 16 + bursting * 30, tint, (1 - bursting) * 1.2);
      });
  }
};

/** A ring of chain links on one cell, made of light; the animation is meant to be repeated. */
export const bonds: Film = (g, t) => {
  onGround(g, () => light(g, 0, 0, 30, tints.spirit, 0.36 + 0.12 * Math.sin(t * FULL_CIRCLE)));
  const count = 14;
  for (let i = 0; i < count; i++) {
    // By two links in each run, because every second link is narrow.
    const turn = ((i + 2 * t) / count) * FULL_CIRCLE;
    const x = Math.cos(turn) * 20;
    const y = Math.sin(turn) * 20 * flat - 2;
    paintAndRestore(g, () => {
      g.translate(x, y);
      g.rotate(Math.atan2(Math.cos(turn) * flat, -Math.sin(turn)));
      g.scale(1, i % 2 ? 0.45 : 1);
      glowing(g, 1.5, tints.spirit, 0.95, () => g.ellipse(0, 0, 5.4, 3.2, 0, 0, FULL_CIRCLE));
    });
  }
};

type Sign = (g: Context) => void;

const flameSign: Sign = (g) => {
  g.moveTo(0, -16);
  g.bezierCurveTo(12, -4, 13, 12, 0, 15);
  g.bezierCurveTo(-13, 12, -9, 2, -5, -3);
  g.bezierCurveTo(-3, 2, 1, -6, 0, -16);
};
const pawSign: Sign = (g) => {
  g.moveTo(8, 8);
  g.ellipse(0, 7, 8.4, 6.6, 0, 0, FULL_CIRCLE);
  for (const [x, y] of [
    [-11, -2],
    [-4.6, -9],
    [4.6, -9],
    [11, -2],
  ] as const) {
    g.moveTo(x + 3, y);
    g.ellipse(x, y, 3, 4.2, 0, 0, FULL_CIRCLE);
  }
};
const skullSign: Sign = (g) => {
  g.moveTo(-10, 2);
  g.bezierCurveTo(-14, -18, 14, -18, 10, 2);
  g.lineTo(5, 6);
  g.lineTo(5, 13);
  g.lineTo(-5, 13);
  g.lineTo(-5, 6);
  g.closePath();
  for (const s of [-1, 1]) {
    g.moveTo(s * 4.6 + 2.6, -2);
    g.arc(s * 4.6, -2, 2.6, 0, FULL_CIRCLE);
  }
};

/** A seal on the ground for summoning, with the sign of what is summoned. */
const seal =
  (tint: Tint, sign: Sign): Film =>
  (g, t) => {
    const strength = flash(t);
    onGround(g, () => light(g, 0, 0, 56, tint, strength * 0.4));
    ring(g, 47, 2.4, tint, strength);
    ring(g, 27, 1.6, tint, strength);
    trigrams(g, 37, t * 2.4, tint, strength);
    onGround(g, () => {
      g.scale(1.15, 1.15);
      glowing(g, 1.8, tint, strength, () => sign(g));
    });
    for (let i = 0; i < 12; i++) {
      const turn = (i / 12) * FULL_CIRCLE + t;
      const up = (i * 0.37 + t * 1.3) % 1;
      streak(g, Math.cos(turn) * 44, Math.sin(turn) * 44 * flat - up * 60, 0, -22, 1.5, tint, strength * (1 - up));
    }
  };
export const summonBones = seal(tints.spirit, skullSign);
export const summonFire: Film = (g, t, angle) => {
  seal(tints.fire, flameSign)(g, t, angle);
  blaze(g, t, 12, 62 * during(t, 0.25, 0.7), 4, tints.fire, flash(t) * 0.9);
};
export const summonBeast = seal(tints.holy, pawSign);

/** A moon with a howling wolf's head in it. */
export const howl: Film = (g, t) => {
  const strength = flash(t);
  const y = -84 - during(t, 0, 0.5) * 12;
  light(g, 0, y, 62, tints.ice, strength * 0.7);
  g.save();
  g.globalAlpha = clamp(strength * 1.3);
  g.beginPath();
  g.arc(0, y, 29, 0, FULL_CIRCLE);
  g.fillStyle = '#f4f6e4';
  g.fill();
  g.fillStyle = 'rgba(150,170,190,.4)';
  for (const [x, dy, r] of [
    [-13, -9, 5],
    [13, 12, 6],
    [15, -11, 3],
  ] as const) {
    g.beginPath();
    g.arc(x, y + dy, r, 0, FULL_CIRCLE);
    g.fill();
  }
  g.translate(0, y);
  g.beginPath();
  for (const [x, dy] of [
    [-19, 22],
    [-17, 8],
    [-12, -1],
    [-16, -11],
    [-6, -6],
    [1, -9],
    [9, -21],
    [14, -22],
    [14, -17],
    [8, -9],
    [14, -13],
    [14, -8],
    [5, 1],
    [3, 10],
    [10, 27],
    [-8, 29],
  ] as const)
    g.lineTo(x, dy);
  g.closePath();
  g.fillStyle = '#18243a';
  g.fill();
  g.restore();
  for (let i = 0; i < 3; i++) {
    const far = ((t * 1.6 + i / 3) % 1) * 54 + 8;
    paintAndRestore(g, () => {
      g.translate(12, y - 20);
      glowing(g, 1.4, tints.ice, strength * (1 - far / 62), () => g.arc(0, 0, far, -1.4, -0.2));
    });
  }
};

/** Stars that turn around a stunned head, below a bell. */
export const stun: Film = (g, t) => {
  const strength = flash(t);
  const swing = Math.sin(t * 16) * 0.3 * (1 - t);
  paintAndRestore(g, () => {
    g.translate(0, -106);
    g.rotate(swing);
    g.globalAlpha = clamp(strength * 1.3);
    g.beginPath();
    g.moveTo(-5, 0);
    g.bezierCurveTo(-16, 4, -12, 22, -19, 30);
    g.lineTo(19, 30);
    g.bezierCurveTo(12, 22, 16, 4, 5, 0);
    g.closePath();
    g.fillStyle = '#d9a23a';
    g.fill();
    g.lineWidth = 2;
    g.strokeStyle = '#5a3810';
    g.stroke();
    g.fillStyle = '#ffe9a8';
    g.fillRect(-9, 5, 3.4, 20);
    g.beginPath();
    g.arc(0, 33, 4, 0, FULL_CIRCLE);
    g.fillStyle = '#7a4c16';
    g.fill();
  });
  for (let i = 0; i < 3; i++)
    paintAndRestore(g, () => {
      g.translate(0, -72);
      glowing(g, 1.3, tints.holy, strength * (1 - t), () => g.arc(0, 0, 18 + i * 12 + t * 16, 0.3, Math.PI - 0.3));
    });
  for (let i = 0; i < 5; i++) {
    const turn = (i / 5) * FULL_CIRCLE + t * 7;
    flare(g, Math.cos(turn) * 25, -60 + Math.sin(turn) * 8, 10, tints.holy, strength, 5, turn);
  }
};

/** A white seal that burns through its target. */
export const banish: Film = (g, t) => {
  const strength = flash(t);
  const burn = during(t, 0.35, 0.95);
  light(g, 0, -30, 60, tints.holy, strength * 0.55);
  for (let i = 0; i < 8; i++) {
    const turn = (i / 8) * FULL_CIRCLE;
    streak(
      g,
      Math.cos(turn) * (24 + t * 44),
      -30 + Math.sin(turn) * (24 + t * 44),
      Math.cos(turn) * 20,
      Math.sin(turn) * 20,
      2,
      tints.holy,
      strength * 0.8,
    );
  }
  paintAndRestore(g, () => {
    g.beginPath();
    g.rect(-30, -80 + burn * 90, 60, 100);
    g.clip();
    paper(g, 0, -32, 76, 0, '170,30,24', '#f8f4e6');
  });
  if (burn > 0 && burn < 1)
    paintAndRestore(g, () => {
      g.translate(0, -76 + burn * 88);
      blaze(g, t * 3, 19, 34, 6, tints.fire, 0.95);
    });
};

/** A shell of light with signs that turn around it; the animation is meant to be repeated. */
export const magicWard: Film = (g, t) => {
  lightShell(g, tints.spirit, 0.95);
  for (let i = 0; i < 8; i++) {
    // By two places in each run, because there are two kinds of signs.
    const turn = ((i + 2 * t) / 8) * FULL_CIRCLE;
    const near = Math.sin(turn);
    paintAndRestore(g, () => {
      g.translate(Math.cos(turn) * 39, -24 + near * 9);
      g.scale(0.35 + 0.65 * Math.abs(Math.sin(turn)) ** 0.6, 1);
      const isOdd = i % 2 === 1;
      glowing(g, 1.3, tints.spirit, 0.6 + near * 0.4, () => {
        [isOdd, !isOdd, isOdd].forEach((isWhole, row) => {
          const y = row * 5 - 5;
          g.moveTo(-5, y);
          g.lineTo(isWhole ? 5 : -1.4, y);
          if (!isWhole) {
            g.moveTo(1.4, y);
            g.lineTo(5, y);
          }
        });
      });
    });
  }
};

/** A suit of golden scales around a body; the animation can be repeated without a jump. */
export const armourWard: Film = (g, t) => {
  light(g, 0, -26, 48, tints.holy, 0.32);
  for (let row = 0; row < 6; row++)
    for (let i = 0; i < 7; i++) {
      const across = (i - 3 + (row % 2) / 2) / 3.4;
      if (Math.abs(across) > 1) continue;
      const x = Math.sin(across * 1.45) * 25;
      const y = -56 + row * 9.4;
      const shine = Math.max(0, 1 - Math.abs(((t * 1.5 + 0.2) % 1.5) - (row / 6 + across * 0.2 + 0.3)) * 3.6);
      g.beginPath();
      g.moveTo(x - 5 * Math.cos(across), y);
      g.lineTo(x + 5 * Math.cos(across), y);
      g.quadraticCurveTo(x + 5.4 * Math.cos(across), y + 10, x, y + 13);
      g.quadraticCurveTo(x - 5.4 * Math.cos(across), y + 10, x - 5 * Math.cos(across), y);
      g.fillStyle = `rgba(255,${190 + shine * 60},${70 + shine * 150},${0.34 + shine * 0.6})`;
      g.fill();
      g.lineWidth = 1;
      g.strokeStyle = `rgba(255,236,160,${0.6 + shine * 0.4})`;
      g.stroke();
    }
};

/** A golden shield that flashes up before a body. */
export const sacredShield: Film = (g, t) => {
  const strength = flash(t);
  const grow = 0.7 + during(t, 0, 0.3) * 0.4;
  light(g, 0, -28, 66, tints.holy, strength * 0.6);
  paintAndRestore(g, () => {
    g.translate(0, -30);
    g.scale(grow, grow);
    const outline = () => {
      g.moveTo(0, -36);
      g.bezierCurveTo(10, -28, 20, -27, 28, -28);
      g.bezierCurveTo(30, 4, 20, 24, 0, 36);
      g.bezierCurveTo(-20, 24, -30, 4, -28, -28);
      g.bezierCurveTo(-20, -27, -10, -28, 0, -36);
    };
    g.beginPath();
    outline();
    g.fillStyle = `rgba(255,214,110,${0.36 * strength})`;
    g.fill();
    glowing(g, 2.8, tints.holy, strength, outline);
    glowing(g, 1.5, tints.holy, strength, () => {
      g.arc(0, -4, 13, 0, FULL_CIRCLE);
      g.moveTo(0, -17);
      g.bezierCurveTo(9, -14, 9, -5, 0, -4);
      g.bezierCurveTo(-9, -3, -9, 6, 0, 9);
    });
  });
  spray(g, t, 58, 12, tints.holy, 'shield', 1.4);
};

/** A cloud of mist, for skills that make people invisible. */
export const mist =
  (color: string, wide: number, seed: string): Film =>
  (g, t) => {
    const random = seededRandom(seed);
    const strength = flash(t);
    for (let i = 0; i < 26; i++) {
      const turn = random() * FULL_CIRCLE + t * 1.4;
      const far = Math.sqrt(random()) * wide;
      const size = 14 + random() * 14;
      const y = Math.sin(turn) * far * 0.5 - random() * 50;
      puff(g, Math.cos(turn) * far * (0.7 + t * 0.5), y, size * (0.8 + t * 0.5), color, strength * 0.5);
    }
  };

/** Shadows that the caster leaves behind when he jumps to another place. */
export const shadowStep: Film = (g, t) => {
  for (let i = 3; i >= 0; i--) {
    const strength = clamp(1 - t * 1.1 - i * 0.12) * 0.75;
    const x = (i - 1.5) * 17 * (0.4 + t);
    g.fillStyle = `rgba(${i % 2 ? '90,40,150' : '34,20,64'},${strength})`;
    g.beginPath();
    g.ellipse(x, -56, 7, 8, 0, 0, FULL_CIRCLE);
    g.fill();
    g.beginPath();
    g.moveTo(x - 9, -47);
    g.lineTo(x + 9, -47);
    g.quadraticCurveTo(x + 12, -18, x + 13, 4);
    g.lineTo(x - 13, 4);
    g.quadraticCurveTo(x - 12, -18, x - 9, -47);
    g.fill();
  }
  mist('120,80,170', 26, 'step')(g, t, 0);
  ring(g, 18 + t * 24, 2, tints.spirit, 1 - t);
};

/** An eye that opens over somebody's head. */
export const insight: Film = (g, t) => {
  const strength = flash(t);
  const open = Math.sin(during(t, 0.05, 0.95) * Math.PI) ** 0.5;
  const y = -84;
  light(g, 0, y, 48, tints.bolt, strength * 0.7);
  for (let i = 0; i < 10; i++) {
    const turn = (i / 10) * FULL_CIRCLE + t * 0.8;
    streak(
      g,
      Math.cos(turn) * 44,
      y + Math.sin(turn) * 32,
      Math.cos(turn) * 11,
      Math.sin(turn) * 8,
      1.5,
      tints.bolt,
      strength,
    );
  }
  const lid = () => {
    g.moveTo(-30, y);
    g.quadraticCurveTo(0, y - 34 * open, 30, y);
    g.quadraticCurveTo(0, y + 34 * open, -30, y);
  };
  paintAndRestore(g, () => {
    g.beginPath();
    lid();
    g.fillStyle = `rgba(246,244,255,${0.9 * strength})`;
    g.fill();
    g.clip();
    g.beginPath();
    g.arc(0, y, 12, 0, FULL_CIRCLE);
    g.fillStyle = '#6a3fd8';
    g.fill();
    g.beginPath();
    g.arc(0, y, 5.4, 0, FULL_CIRCLE);
    g.fillStyle = '#120a2a';
    g.fill();
  });
  glowing(g, 2.2, tints.bolt, strength, lid);
  flare(g, 0, y, 12, tints.bolt, strength * 0.8);
};

/** A ball of dark force that monsters throw; `darkBurst` is its hit. */
export const darkBall: Film = (g, t, angle) => {
  const dx = Math.sin(angle);
  const dy = -Math.cos(angle);
  for (let i = 8; i >= 1; i--) {
    const beat = Math.sin((t + i * 0.3) * FULL_CIRCLE) * 3;
    puff(g, -dx * i * 6 - dy * beat, -dy * i * 6 + dx * beat, 13 - i, '50,14,84', 0.6 - i * 0.05);
  }
  light(g, 0, 0, 17, tints.spirit);
  puff(g, 0, 0, 8, '30,6,50', 0.95);
  glowing(g, 1.2, tints.spirit, 1, () => g.arc(0, 0, 8, t * FULL_CIRCLE, t * FULL_CIRCLE + 4));
};
export const darkBurst: Film = (g, t) => {
  const strength = flash(t);
  for (let i = 0; i < 12; i++) {
    const turn = (i / 12) * FULL_CIRCLE;
    const far = 8 + t * 34;
    puff(g, Math.cos(turn) * far, -22 + Math.sin(turn) * far * 0.8, 15, '46,14,76', strength * 0.7);
  }
  light(g, 0, -22, 22 + t * 18, tints.spirit, strength);
  spray(g, t, 54, 14, tints.spirit, 'dark', 2);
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
      paintAndRestore(g, () => {
        g.translate(0, 4 - up * 100);
        ring(g, 30 - up * 8, 2.4, tint, strength * (1 - up));
      });
    }
    rising(tint, 'pillar')(g, t, 0);
  };

/** A burst of light in any colour. */
export const burst =
  (tint: Tint, size: number, seed = 'burst'): Film =>
  (g, t) => {
    ring(g, size * (0.2 + t * 0.9), 3 * (1 - t), tint, 1 - t);
    light(g, 0, 0, size * (0.35 + t * 0.5), tint, flash(t) * 0.8);
    spray(g, t, size * 1.1, 16, tint, seed);
  };

/** Dust thrown up by a pick or a fall. */
export const dust: Film = (g, t) => {
  const random = seededRandom('dust');
  for (let i = 0; i < 12; i++) {
    const turn = random() * FULL_CIRCLE;
    const size = random();
    const far = 6 + t * 22;
    puff(g, Math.cos(turn) * far, Math.sin(turn) * far * 0.5 - t * 10, 7 + size * 8, '196,170,132', 0.6 * (1 - t));
  }
};
