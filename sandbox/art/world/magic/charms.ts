import { seededRandom } from '../../../data/random';
import { clamp } from '../../kit/interpolation';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore } from '../../kit/paint';
import {
  drawFire,
  drawGlow,
  drawGlowingPath,
  drawGroundRing,
  drawLightStreak,
  drawOnGround,
  drawPaperCharm,
  drawPuff,
  drawSparkBurst,
  drawStar,
  drawTrigramCircle,
  type EffectAnimation,
  fadeInOut,
  GROUND_Y_SCALE,
  getPhaseProgress,
  type Tint,
  tints,
  traceTrigramLine,
} from './brushes';
import { drawLightShell } from './elements';

/** Effects of Taoists' skills: charms, poison, healing, wards and summons. */

/** Points and small stars of light that rise around a body. */
export const createRisingLightsAnimation =
  (tint: Tint, seed = 'rise'): EffectAnimation =>
  (g, progress) => {
    const random = seededRandom(seed);
    const opacity = fadeInOut(progress);
    drawGroundRing(g, 28, 2.4, tint, opacity * 0.8);
    drawGlow(g, 0, -26, 46, tint, opacity * 0.4);
    for (let i = 0; i < 18; i++) {
      const side = random() * 2 - 1;
      const phase = random();
      const relativeSize = random();
      const riseProgress = (progress * 1.4 + phase) % 1;
      const x = side * 25 + Math.sin(riseProgress * 9 + i) * 3;
      const y = 6 - riseProgress * 70;
      const lightOpacity = Math.sin(riseProgress * Math.PI) * opacity;
      if (i % 3) drawGlow(g, x, y, 3 + relativeSize * 4, tint, lightOpacity);
      else drawStar(g, x, y, 6 + relativeSize * 4, tint, lightOpacity);
    }
  };

/** Healing: crosses, points and small stars of green light rise around the body. */
export const drawHealing: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  createRisingLightsAnimation(tints.life, 'heal')(g, progress, 0);
  for (let i = 0; i < 5; i++) {
    const riseProgress = (i / 5 + progress) % 1;
    const x = Math.sin(i * 2.3) * 21;
    const y = -riseProgress * 66;
    const halfSize = 5.4 - riseProgress * 1.6;
    drawGlowingPath(g, 2, tints.life, opacity * Math.sin(riseProgress * Math.PI), () => {
      g.moveTo(x - halfSize, y);
      g.lineTo(x + halfSize, y);
      g.moveTo(x, y - halfSize);
      g.lineTo(x, y + halfSize);
    });
  }
};

/** Green rain over a whole group, from a small cloud. */
export const drawHealingRain: EffectAnimation = (g, progress) => {
  // Share of a drop's time after which it hits the ground and becomes a growing ring.
  const impactStart = 0.8;
  const random = seededRandom('rain');
  const opacity = fadeInOut(progress);
  drawGroundRing(g, 76, 2.6, tints.life, opacity * 0.7);
  drawOnGround(g, () => drawGlow(g, 0, 0, 82, tints.life, opacity * 0.34));
  for (let i = 0; i < 44; i++) {
    const angle = random() * FULL_CIRCLE;
    const distance = Math.sqrt(random()) * 72;
    const phase = random();
    const x = Math.cos(angle) * distance;
    const y = Math.sin(angle) * distance * GROUND_Y_SCALE;
    const dropProgress = (phase + progress * 2) % 1;
    if (dropProgress < impactStart)
      drawLightStreak(g, x, y - (impactStart - dropProgress) * 150, 2, 17, 1.4, tints.life, opacity * 0.9);
    else
      drawOnGround(g, () =>
        drawGlowingPath(g, 0.8, tints.life, opacity * (1 - dropProgress) * 5, () =>
          g.arc(x, y / GROUND_Y_SCALE, (dropProgress - impactStart) * 40, 0, FULL_CIRCLE),
        ),
      );
  }
  for (let i = 0; i < 9; i++) drawPuff(g, (i - 4) * 17, -142 + Math.sin(i * 2) * 6, 24, '214,255,206', 0.5 * opacity);
};

/** A soul that sinks back into a body. */
export const drawReturningSoul: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  drawGroundRing(g, 36, 2.8, tints.holy, opacity);
  drawTrigramCircle(g, 52, progress * 2, tints.holy, opacity * 0.8);
  const y = -150 + getPhaseProgress(progress, 0.05, 0.7) * 122;
  const drawSoul = (margin: number, color: string) => {
    g.beginPath();
    g.arc(0, y - 22, 8 + margin, 0, FULL_CIRCLE);
    g.fillStyle = color;
    g.fill();
    g.beginPath();
    g.moveTo(0, y - 13 - margin);
    g.bezierCurveTo(19 + margin, y - 10, 15 + margin, y + 14, 4 + Math.sin(progress * 14) * 6, y + 40 + margin);
    g.bezierCurveTo(-2, y + 22, -17 - margin, y + 12, -15 - margin, y - 4);
    g.bezierCurveTo(-14, y - 10, -8, y - 13 - margin, 0, y - 13 - margin);
    g.fill();
  };
  paintAndRestore(g, () => {
    g.globalAlpha = clamp((1 - getPhaseProgress(progress, 0.62, 0.85)) * opacity * 1.6);
    drawSoul(6, 'rgba(120,210,255,.28)');
    drawSoul(2.4, 'rgba(190,236,255,.55)');
    drawSoul(0, 'rgba(248,255,255,.86)');
  });
  const awakeningStart = 0.6;
  if (progress > awakeningStart) {
    const awakeningProgress = getPhaseProgress(progress, awakeningStart, 1);
    drawGlow(g, 0, -20, 60, tints.holy, (1 - awakeningProgress) * 1.2);
    drawSparkBurst(g, awakeningProgress, 60, 16, tints.holy, 'revive');
  }
};

/** Poison: green smoke and bubbles that boil up. */
export const drawPoisonBubbles: EffectAnimation = (g, progress) => {
  const random = seededRandom('poison');
  const opacity = fadeInOut(progress);
  for (let i = 0; i < 12; i++) {
    const x = (random() * 2 - 1) * 22;
    const phase = random();
    const radius = 12 + random() * 10;
    const riseProgress = (phase + progress * 0.9) % 1;
    const color = i % 2 ? '96,160,28' : '62,104,22';
    drawPuff(g, x, -6 - riseProgress * 48, radius, color, opacity * 0.55 * (1 - riseProgress * 0.6));
  }
  for (let i = 0; i < 11; i++) {
    const x = (random() * 2 - 1) * 26;
    const phase = random();
    const radius = 2.6 + random() * 4;
    const riseProgress = (phase + progress) % 1;
    drawGasBubble(g, x, 2 - riseProgress * 62, radius, opacity * (1 - riseProgress * 0.5));
  }
};

const drawGasBubble = (g: Context, x: number, y: number, radius: number, opacity: number) => {
  g.beginPath();
  g.arc(x, y, radius, 0, FULL_CIRCLE);
  g.fillStyle = `rgba(176,238,60,${0.5 * opacity})`;
  g.fill();
  g.lineWidth = 1.2;
  g.strokeStyle = `rgba(232,255,150,${opacity})`;
  g.stroke();
  g.beginPath();
  g.arc(x - radius * 0.35, y - radius * 0.35, radius * 0.24, 0, FULL_CIRCLE);
  g.fillStyle = `rgba(255,255,240,${opacity})`;
  g.fill();
};

/** Low green fog over many cells. */
export const drawPoisonFog: EffectAnimation = (g, progress) => {
  const random = seededRandom('fog');
  const opacity = fadeInOut(progress);
  const puffs = Array.from({ length: 40 }, (_, i) => {
    const angle = random() * FULL_CIRCLE + progress * (i % 2 ? 0.7 : -0.5);
    const distance = Math.sqrt(random()) * 78;
    return {
      x: Math.cos(angle) * distance,
      y: Math.sin(angle) * distance * GROUND_Y_SCALE,
      radius: 20 + random() * 18,
      color: i % 3 ? '92,150,34' : '140,190,52',
    };
  });
  // The nearer puffs lie over the farther ones.
  for (const { x, y, radius, color } of puffs.sort((a, b) => a.y - b.y))
    drawPuff(g, x, y - 8 - radius * 0.25, radius, color, opacity * 0.32);
  for (let i = 0; i < 12; i++) {
    const angle = random() * FULL_CIRCLE;
    const distance = random() * 68;
    const phase = random();
    const riseProgress = (phase + progress * 1.2) % 1;
    const x = Math.cos(angle) * distance;
    const y = Math.sin(angle) * distance * GROUND_Y_SCALE - riseProgress * 38;
    drawGasBubble(g, x, y, 2.4 + (i % 3), opacity * (1 - riseProgress));
  }
};

/** A flying charm of yellow paper, burning at its end. */
export const drawFlyingCharm: EffectAnimation = (g, progress, direction) =>
  paintAndRestore(g, () => {
    g.rotate(direction);
    paintAndRestore(g, () => {
      g.translate(0, 10);
      g.rotate(Math.PI);
      drawFire(g, progress, { halfWidth: 5, height: 28, flameCount: 3 }, tints.fire, 0.9);
    });
    drawPaperCharm(g, 0, -2, 24, Math.sin(progress * FULL_CIRCLE) * 0.14);
    drawGlow(g, 0, -13, 7, tints.holy, 0.8);
  });

/** A charm that has struck: its sign, a star in a circle, stands in the air and breaks. */
export const drawCharmImpact: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  drawGlow(g, 0, -26, 22 + progress * 30, tints.spirit, opacity * 0.8);
  paintAndRestore(g, () => {
    g.translate(0, -26);
    g.scale(0.5 + progress * 0.8, 0.5 + progress * 0.8);
    drawGlowingPath(g, 2, tints.spirit, opacity, () => {
      g.arc(0, 0, 26, 0, FULL_CIRCLE);
      for (let i = 0; i <= 5; i++) {
        // Each line leads to the second next of the star's five points.
        const angle = (i * 2 * FULL_CIRCLE) / 5 - Math.PI / 2;
        g.lineTo(Math.cos(angle) * 26, Math.sin(angle) * 26);
      }
    });
  });
  drawSparkBurst(g, progress, 52, 14, tints.spirit, 'charm');
};

/** Light and paper of the charms of the five elements. */
const elementCharms: readonly { tint: Tint; paperColor: string }[] = [
  { tint: tints.steel, paperColor: '#e8e6de' },
  { tint: tints.life, paperColor: '#8ecb5a' },
  { tint: tints.ice, paperColor: '#6fb6e8' },
  { tint: tints.fire, paperColor: '#f08a4a' },
  { tint: tints.earth, paperColor: '#f0cf62' },
];

/** Five charms that circle and burst in the colours of the five elements. */
export const drawCharmStorm: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const growth = getPhaseProgress(progress, 0, 0.35);
  const burstProgress = getPhaseProgress(progress, 0.58, 1);
  drawGroundRing(g, 70 * growth, 2.6, tints.holy, opacity * 0.8);
  drawTrigramCircle(g, 52 * growth, -progress * 3, tints.holy, opacity * 0.6);
  const charms = elementCharms.map((charm, i) => {
    const angle = (i * FULL_CIRCLE) / 5 + progress * 6;
    return { ...charm, i, angle };
  });
  // The nearer charms lie over the farther ones.
  for (const { tint, paperColor, i, angle } of charms.sort((a, b) => Math.sin(a.angle) - Math.sin(b.angle))) {
    const x = Math.cos(angle) * 62 * growth;
    const y = Math.sin(angle) * 62 * growth * GROUND_Y_SCALE - 26;
    drawGlow(g, x, y, 22, tint, opacity * (1 - burstProgress) * 0.8);
    if (burstProgress <= 0) drawPaperCharm(g, x, y, 30, Math.sin(progress * 9 + i) * 0.2, '120,20,14', paperColor);
    else
      paintAndRestore(g, () => {
        g.translate(x, y);
        drawSparkBurst(g, burstProgress, 46, 12, tint, `storm${i}`, 2);
        drawGlow(g, 0, 0, 16 + burstProgress * 30, tint, (1 - burstProgress) * 1.2);
      });
  }
};

/** A ring of chain links on one cell, made of light; the animation is meant to be repeated. */
export const drawChainRing: EffectAnimation = (g, progress) => {
  drawOnGround(g, () => drawGlow(g, 0, 0, 30, tints.spirit, 0.36 + 0.12 * Math.sin(progress * FULL_CIRCLE)));
  const linkCount = 14;
  for (let i = 0; i < linkCount; i++) {
    // By two links in each run, because every second link is narrow.
    const angle = ((i + 2 * progress) / linkCount) * FULL_CIRCLE;
    const x = Math.cos(angle) * 20;
    const y = Math.sin(angle) * 20 * GROUND_Y_SCALE - 2;
    paintAndRestore(g, () => {
      g.translate(x, y);
      // Along the ring, as it is seen on the ground.
      g.rotate(Math.atan2(Math.cos(angle) * GROUND_Y_SCALE, -Math.sin(angle)));
      g.scale(1, i % 2 ? 0.45 : 1);
      drawGlowingPath(g, 1.5, tints.spirit, 0.95, () => g.ellipse(0, 0, 5.4, 3.2, 0, 0, FULL_CIRCLE));
    });
  }
};

const traceFlame = (g: Context) => {
  g.moveTo(0, -16);
  g.bezierCurveTo(12, -4, 13, 12, 0, 15);
  g.bezierCurveTo(-13, 12, -9, 2, -5, -3);
  g.bezierCurveTo(-3, 2, 1, -6, 0, -16);
};
const tracePaw = (g: Context) => {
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
const traceSkull = (g: Context) => {
  g.moveTo(-10, 2);
  g.bezierCurveTo(-14, -18, 14, -18, 10, 2);
  g.lineTo(5, 6);
  g.lineTo(5, 13);
  g.lineTo(-5, 13);
  g.lineTo(-5, 6);
  g.closePath();
  for (const side of [-1, 1]) {
    g.moveTo(side * 4.6 + 2.6, -2);
    g.arc(side * 4.6, -2, 2.6, 0, FULL_CIRCLE);
  }
};

/** A seal on the ground for summoning, with the sign of what is summoned. */
const createSummoningAnimation =
  (tint: Tint, traceSign: (g: Context) => void): EffectAnimation =>
  (g, progress) => {
    const opacity = fadeInOut(progress);
    drawOnGround(g, () => drawGlow(g, 0, 0, 56, tint, opacity * 0.4));
    drawGroundRing(g, 47, 2.4, tint, opacity);
    drawGroundRing(g, 27, 1.6, tint, opacity);
    drawTrigramCircle(g, 37, progress * 2.4, tint, opacity);
    drawOnGround(g, () => {
      g.scale(1.15, 1.15);
      drawGlowingPath(g, 1.8, tint, opacity, () => traceSign(g));
    });
    for (let i = 0; i < 12; i++) {
      const angle = (i / 12) * FULL_CIRCLE + progress;
      const riseProgress = (i * 0.37 + progress * 1.3) % 1;
      const x = Math.cos(angle) * 44;
      const y = Math.sin(angle) * 44 * GROUND_Y_SCALE - riseProgress * 60;
      drawLightStreak(g, x, y, 0, -22, 1.5, tint, opacity * (1 - riseProgress));
    }
  };
export const drawSkeletonSummoning = createSummoningAnimation(tints.spirit, traceSkull);
export const drawFireSummoning: EffectAnimation = (g, progress, direction) => {
  createSummoningAnimation(tints.fire, traceFlame)(g, progress, direction);
  const fireHeight = 62 * getPhaseProgress(progress, 0.25, 0.7);
  drawFire(g, progress, { halfWidth: 12, height: fireHeight, flameCount: 4 }, tints.fire, fadeInOut(progress) * 0.9);
};
export const drawBeastSummoning = createSummoningAnimation(tints.holy, tracePaw);

/** A full moon around (0, 0) with the head of a howling wolf before it. */
const drawWolfBeforeMoon = (g: Context) => {
  g.beginPath();
  g.arc(0, 0, 29, 0, FULL_CIRCLE);
  g.fillStyle = '#f4f6e4';
  g.fill();
  g.fillStyle = 'rgba(150,170,190,.4)';
  for (const [craterX, craterY, radius] of [
    [-13, -9, 5],
    [13, 12, 6],
    [15, -11, 3],
  ] as const) {
    g.beginPath();
    g.arc(craterX, craterY, radius, 0, FULL_CIRCLE);
    g.fill();
  }
  g.beginPath();
  for (const [x, y] of [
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
    g.lineTo(x, y);
  g.closePath();
  g.fillStyle = '#18243a';
  g.fill();
};

/** A moon with a howling wolf's head in it, and the waves of the howl. */
export const drawHowlingWolf: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const moonY = -84 - getPhaseProgress(progress, 0, 0.5) * 12;
  drawGlow(g, 0, moonY, 62, tints.ice, opacity * 0.7);
  paintAndRestore(g, () => {
    g.globalAlpha = clamp(opacity * 1.3);
    g.translate(0, moonY);
    drawWolfBeforeMoon(g);
  });
  for (let i = 0; i < 3; i++) {
    const waveRadius = ((progress * 1.6 + i / 3) % 1) * 54 + 8;
    paintAndRestore(g, () => {
      g.translate(12, moonY - 20);
      drawGlowingPath(g, 1.4, tints.ice, opacity * (1 - waveRadius / 62), () => g.arc(0, 0, waveRadius, -1.4, -0.2));
    });
  }
};

/** A bell that hangs at (0, 0). */
const drawBell = (g: Context) => {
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
};

/** Stars that turn around a stunned head, below a ringing bell. */
export const drawStunningBell: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  paintAndRestore(g, () => {
    g.translate(0, -106);
    g.rotate(Math.sin(progress * 16) * 0.3 * (1 - progress));
    g.globalAlpha = clamp(opacity * 1.3);
    drawBell(g);
  });
  for (let i = 0; i < 3; i++) {
    const waveRadius = 18 + i * 12 + progress * 16;
    paintAndRestore(g, () => {
      g.translate(0, -72);
      drawGlowingPath(g, 1.3, tints.holy, opacity * (1 - progress), () => g.arc(0, 0, waveRadius, 0.3, Math.PI - 0.3));
    });
  }
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * FULL_CIRCLE + progress * 7;
    drawStar(g, Math.cos(angle) * 25, -60 + Math.sin(angle) * 8, 10, tints.holy, opacity, 5, angle);
  }
};

/** A large white charm that burns from top to bottom, with rays around it. */
export const drawBurningCharm: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const burnProgress = getPhaseProgress(progress, 0.35, 0.95);
  drawGlow(g, 0, -30, 60, tints.holy, opacity * 0.55);
  for (let i = 0; i < 8; i++) {
    const angle = (i / 8) * FULL_CIRCLE;
    const distance = 24 + progress * 44;
    const x = Math.cos(angle) * distance;
    const y = -30 + Math.sin(angle) * distance;
    drawLightStreak(g, x, y, Math.cos(angle) * 20, Math.sin(angle) * 20, 2, tints.holy, opacity * 0.8);
  }
  paintAndRestore(g, () => {
    // Only what the fire has not reached yet.
    g.beginPath();
    g.rect(-30, -80 + burnProgress * 90, 60, 100);
    g.clip();
    drawPaperCharm(g, 0, -32, 76, 0, '170,30,24', '#f8f4e6');
  });
  if (burnProgress > 0 && burnProgress < 1)
    paintAndRestore(g, () => {
      g.translate(0, -76 + burnProgress * 88);
      drawFire(g, progress * 3, { halfWidth: 19, height: 34, flameCount: 6 }, tints.fire, 0.95);
    });
};

/** A shell of light with trigrams that turn around it; the animation is meant to be repeated. */
export const drawMagicWard: EffectAnimation = (g, progress) => {
  drawLightShell(g, tints.spirit, 0.95);
  for (let i = 0; i < 8; i++) {
    // By two places in each run, because there are two kinds of signs.
    const angle = ((i + 2 * progress) / 8) * FULL_CIRCLE;
    // From -1 behind the body to 1 in front of it.
    const nearness = Math.sin(angle);
    paintAndRestore(g, () => {
      g.translate(Math.cos(angle) * 39, -24 + nearness * 9);
      g.scale(0.35 + 0.65 * Math.abs(nearness) ** 0.6, 1);
      const isOdd = i % 2 === 1;
      drawGlowingPath(g, 1.3, tints.spirit, 0.6 + nearness * 0.4, () => {
        traceTrigramLine(g, -5, !isOdd, 5, 1.4);
        traceTrigramLine(g, 0, isOdd, 5, 1.4);
        traceTrigramLine(g, 5, !isOdd, 5, 1.4);
      });
    });
  }
};

/** A suit of golden scales around a body; the animation can be repeated without a jump. */
export const drawGoldenScales: EffectAnimation = (g, progress) => {
  drawGlow(g, 0, -26, 48, tints.holy, 0.32);
  for (let row = 0; row < 6; row++)
    for (let column = 0; column < 7; column++) {
      // From -1 at the left edge of the body to 1 at its right edge; every second row is shifted by half a scale.
      const side = (column - 3 + (row % 2) / 2) / 3.4;
      if (Math.abs(side) > 1) continue;
      const x = Math.sin(side * 1.45) * 25;
      const y = -56 + row * 9.4;
      // A bright stripe runs over the body.
      const stripePosition = (progress * 1.5 + 0.2) % 1.5;
      const brightness = Math.max(0, 1 - Math.abs(stripePosition - (row / 6 + side * 0.2 + 0.3)) * 3.6);
      drawArmorScale(g, x, y, Math.cos(side), brightness);
    }
};

/** A scale that hangs below (x, y). It is about ten pixels wide, times `widthFactor`. */
const drawArmorScale = (g: Context, x: number, y: number, widthFactor: number, brightness: number) => {
  g.beginPath();
  g.moveTo(x - 5 * widthFactor, y);
  g.lineTo(x + 5 * widthFactor, y);
  g.quadraticCurveTo(x + 5.4 * widthFactor, y + 10, x, y + 13);
  g.quadraticCurveTo(x - 5.4 * widthFactor, y + 10, x - 5 * widthFactor, y);
  g.fillStyle = `rgba(255,${190 + brightness * 60},${70 + brightness * 150},${0.34 + brightness * 0.6})`;
  g.fill();
  g.lineWidth = 1;
  g.strokeStyle = `rgba(255,236,160,${0.6 + brightness * 0.4})`;
  g.stroke();
};

/** A golden shield that flashes up before a body. */
export const drawGoldenShield: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const scale = 0.7 + getPhaseProgress(progress, 0, 0.3) * 0.4;
  drawGlow(g, 0, -28, 66, tints.holy, opacity * 0.6);
  paintAndRestore(g, () => {
    g.translate(0, -30);
    g.scale(scale, scale);
    const traceShield = () => {
      g.moveTo(0, -36);
      g.bezierCurveTo(10, -28, 20, -27, 28, -28);
      g.bezierCurveTo(30, 4, 20, 24, 0, 36);
      g.bezierCurveTo(-20, 24, -30, 4, -28, -28);
      g.bezierCurveTo(-20, -27, -10, -28, 0, -36);
    };
    g.beginPath();
    traceShield();
    g.fillStyle = `rgba(255,214,110,${0.36 * opacity})`;
    g.fill();
    drawGlowingPath(g, 2.8, tints.holy, opacity, traceShield);
    // The sign of yin and yang.
    drawGlowingPath(g, 1.5, tints.holy, opacity, () => {
      g.arc(0, -4, 13, 0, FULL_CIRCLE);
      g.moveTo(0, -17);
      g.bezierCurveTo(9, -14, 9, -5, 0, -4);
      g.bezierCurveTo(-9, -3, -9, 6, 0, 9);
    });
  });
  drawSparkBurst(g, progress, 58, 12, tints.holy, 'shield', 1.4);
};

/** A cloud of mist, for skills that make people invisible. */
export const createMistAnimation =
  (color: string, radius: number, seed: string): EffectAnimation =>
  (g, progress) => {
    const random = seededRandom(seed);
    const opacity = fadeInOut(progress);
    for (let i = 0; i < 26; i++) {
      const angle = random() * FULL_CIRCLE + progress * 1.4;
      const distance = Math.sqrt(random()) * radius;
      const puffRadius = 14 + random() * 14;
      const x = Math.cos(angle) * distance * (0.7 + progress * 0.5);
      const y = Math.sin(angle) * distance * 0.5 - random() * 50;
      drawPuff(g, x, y, puffRadius * (0.8 + progress * 0.5), color, opacity * 0.5);
    }
  };

/** Shadows that the caster leaves behind when he jumps to another place. */
export const drawAfterimages: EffectAnimation = (g, progress) => {
  for (let i = 3; i >= 0; i--) {
    const opacity = clamp(1 - progress * 1.1 - i * 0.12) * 0.75;
    const x = (i - 1.5) * 17 * (0.4 + progress);
    g.fillStyle = `rgba(${i % 2 ? '90,40,150' : '34,20,64'},${opacity})`;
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
  createMistAnimation('120,80,170', 26, 'step')(g, progress, 0);
  drawGroundRing(g, 18 + progress * 24, 2, tints.spirit, 1 - progress);
};

/** An eye that opens over somebody's head. */
export const drawOpeningEye: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  // From 0 for a closed eye to 1 for an open one.
  const openness = Math.sin(getPhaseProgress(progress, 0.05, 0.95) * Math.PI) ** 0.5;
  const y = -84;
  drawGlow(g, 0, y, 48, tints.lightning, opacity * 0.7);
  for (let i = 0; i < 10; i++) {
    const angle = (i / 10) * FULL_CIRCLE + progress * 0.8;
    const dx = Math.cos(angle);
    const dy = Math.sin(angle);
    drawLightStreak(g, dx * 44, y + dy * 32, dx * 11, dy * 8, 1.5, tints.lightning, opacity);
  }
  const traceEyelids = () => {
    g.moveTo(-30, y);
    g.quadraticCurveTo(0, y - 34 * openness, 30, y);
    g.quadraticCurveTo(0, y + 34 * openness, -30, y);
  };
  paintAndRestore(g, () => {
    g.beginPath();
    traceEyelids();
    g.fillStyle = `rgba(246,244,255,${0.9 * opacity})`;
    g.fill();
    g.clip();
    for (const [radius, color] of [
      [12, '#6a3fd8'],
      [5.4, '#120a2a'],
    ] as const) {
      g.beginPath();
      g.arc(0, y, radius, 0, FULL_CIRCLE);
      g.fillStyle = color;
      g.fill();
    }
  });
  drawGlowingPath(g, 2.2, tints.lightning, opacity, traceEyelids);
  drawStar(g, 0, y, 12, tints.lightning, opacity * 0.8);
};

/** A ball of dark force that monsters throw; `drawDarkBurst` is its hit. */
export const drawDarkBall: EffectAnimation = (g, progress, direction) => {
  const dx = Math.sin(direction);
  const dy = -Math.cos(direction);
  for (let i = 8; i >= 1; i--) {
    const sway = Math.sin((progress + i * 0.3) * FULL_CIRCLE) * 3;
    drawPuff(g, -dx * i * 6 - dy * sway, -dy * i * 6 + dx * sway, 13 - i, '50,14,84', 0.6 - i * 0.05);
  }
  drawGlow(g, 0, 0, 17, tints.spirit);
  drawPuff(g, 0, 0, 8, '30,6,50', 0.95);
  const rotation = progress * FULL_CIRCLE;
  drawGlowingPath(g, 1.2, tints.spirit, 1, () => g.arc(0, 0, 8, rotation, rotation + 4));
};
export const drawDarkBurst: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const distance = 8 + progress * 34;
  for (let i = 0; i < 12; i++) {
    const angle = (i / 12) * FULL_CIRCLE;
    const x = Math.cos(angle) * distance;
    const y = -22 + Math.sin(angle) * distance * 0.8;
    drawPuff(g, x, y, 15, '46,14,76', opacity * 0.7);
  }
  drawGlow(g, 0, -22, 22 + progress * 18, tints.spirit, opacity);
  drawSparkBurst(g, progress, 54, 14, tints.spirit, 'dark', 2);
};

/** A pillar of light with rings that climb it. */
export const createLightPillarAnimation =
  (tint: Tint): EffectAnimation =>
  (g, progress) => {
    const opacity = fadeInOut(progress);
    const halfWidth = 28 * (0.6 + 0.4 * Math.sin(progress * Math.PI));
    g.fillStyle = linearGradient(
      g,
      -halfWidth,
      0,
      halfWidth,
      0,
      [0, `rgba(${tint.glow},0)`],
      [0.3, `rgba(${tint.glow},${0.45 * opacity})`],
      [0.5, `rgba(${tint.core},${0.8 * opacity})`],
      [0.7, `rgba(${tint.glow},${0.45 * opacity})`],
      [1, `rgba(${tint.glow},0)`],
    );
    g.fillRect(-halfWidth, -130, halfWidth * 2, 136);
    for (let i = 0; i < 3; i++) {
      const riseProgress = (progress * 1.5 + i / 3) % 1;
      paintAndRestore(g, () => {
        g.translate(0, 4 - riseProgress * 100);
        drawGroundRing(g, 30 - riseProgress * 8, 2.4, tint, opacity * (1 - riseProgress));
      });
    }
    createRisingLightsAnimation(tint, 'pillar')(g, progress, 0);
  };

/** A burst of light in any colour. */
export const createLightBurstAnimation =
  (tint: Tint, radius: number, seed: string): EffectAnimation =>
  (g, progress) => {
    drawGroundRing(g, radius * (0.2 + progress * 0.9), 3 * (1 - progress), tint, 1 - progress);
    drawGlow(g, 0, 0, radius * (0.35 + progress * 0.5), tint, fadeInOut(progress) * 0.8);
    drawSparkBurst(g, progress, radius * 1.1, 16, tint, seed);
  };

/** Dust thrown up by a pick or a fall. */
export const drawDust: EffectAnimation = (g, progress) => {
  const random = seededRandom('dust');
  const distance = 6 + progress * 22;
  for (let i = 0; i < 12; i++) {
    const angle = random() * FULL_CIRCLE;
    const radius = 7 + random() * 8;
    const x = Math.cos(angle) * distance;
    const y = Math.sin(angle) * distance * 0.5 - progress * 10;
    drawPuff(g, x, y, radius, '196,170,132', 0.6 * (1 - progress));
  }
};
