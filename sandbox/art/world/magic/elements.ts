import { seededRandom } from '../../../data/random';
import { clamp } from '../../kit/interpolation';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';
import {
  ATTACK_Y_SCALE,
  drawCrystal,
  drawFire,
  drawFlame,
  drawGlow,
  drawGlowingPath,
  drawGroundRing,
  drawLightningBolt,
  drawLightStreak,
  drawOnGround,
  drawPuff,
  drawSparkBurst,
  drawStar,
  type EffectAnimation,
  fadeInOut,
  GROUND_Y_SCALE,
  getPhaseProgress,
  type Tint,
  tints,
} from './brushes';

/** Effects of wizards' skills: fire, ice, lightning and wind. */

/** Force that gathers in the caster's hands, each kind in its own way. */
export const createCastingAnimation =
  (tint: Tint, kind: 'fire' | 'ice' | 'lightning' | 'light' = 'light'): EffectAnimation =>
  (g, progress) => {
    const handsY = -28;
    const opacity = fadeInOut(progress);
    const particleOpacity = 0.4 + progress * 0.6;
    drawGroundRing(g, 32 * (1 - progress * 0.4), 2, tint, opacity * 0.8);
    for (let i = 0; i < 10; i++) {
      const angle = (i / 10) * FULL_CIRCLE + progress * 3;
      const distance = 40 * (1 - progress) + 5;
      const x = Math.cos(angle) * distance;
      const y = handsY + Math.sin(angle) * distance * 0.75;
      if (kind === 'fire') drawFlame(g, x, y + 4, 15, Math.sin(i + progress * 9) * 3, tint, particleOpacity);
      else if (kind === 'ice') drawCrystal(g, x, y + 6, 12, 2.6, 0, tint, particleOpacity);
      else if (kind === 'lightning') {
        const seed = `cast${i}${Math.floor(progress * 7)}`;
        drawLightningBolt(g, [x, y], [0, handsY], seed, 0.9, tint, opacity * 0.8, 0);
      } else drawLightStreak(g, x, y, Math.cos(angle) * 12, Math.sin(angle) * 9, 1.5, tint, particleOpacity);
    }
    drawGlow(g, 0, handsY, 9 + progress * 17, tint, opacity);
  };

/** A ball of fire that flies in the given direction, with a burning tail. */
export const drawFireball: EffectAnimation = (g, progress, direction) =>
  paintAndRestore(g, () => {
    g.rotate(direction);
    for (let i = 6; i >= 0; i--) {
      const sway = Math.sin((progress + i * 0.21) * FULL_CIRCLE);
      paintAndRestore(g, () => {
        g.translate(sway * 3.4, 4 + i * 2.4);
        g.rotate(Math.PI + sway * 0.12);
        drawFlame(g, (i % 3) * 5 - 5, 0, 40 - i * 3, sway * 5, tints.fire, 0.62);
      });
    }
    drawGlow(g, 0, 0, 19, tints.fire);
    drawGlow(g, -2, -3, 9, { ...tints.fire, glow: tints.fire.core }, 0.9);
  });

/** Fire that bursts apart in a ball, with sparks, and smoke after it. */
export const createExplosionAnimation =
  (radius: number, seed = 'burst'): EffectAnimation =>
  (g, progress) => {
    const random = seededRandom(seed);
    const growth = progress ** 0.45;
    if (progress < 0.75)
      drawGroundRing(g, radius * (0.25 + growth * 0.95), 3.4 * (1 - progress), tints.fire, 1.2 - progress * 1.5);
    const smokeOpacity = 0.5 * getPhaseProgress(progress, 0.3, 0.6) * (1 - progress);
    for (let i = 0; i < 10; i++) {
      const angle = random() * FULL_CIRCLE;
      const distance = (0.2 + random() * 0.5) * radius * growth;
      const x = Math.cos(angle) * distance;
      const y = Math.sin(angle) * distance * GROUND_Y_SCALE - progress * radius * 0.6;
      drawPuff(g, x, y, radius * (0.2 + progress * 0.26), '62,44,44', smokeOpacity);
    }
    const flameOpacity = clamp(1.25 - progress * 1.5);
    for (let i = 0; i < 18; i++) {
      const angle = random() * FULL_CIRCLE;
      const distance = Math.sqrt(random()) * radius * 0.62 * growth;
      const relativeHeight = 0.55 + random() * 0.6;
      const x = Math.cos(angle) * distance;
      const y = Math.sin(angle) * distance * GROUND_Y_SCALE;
      const height = radius * relativeHeight * growth * (1.1 - progress * 0.5);
      drawFlame(g, x, y, height, x * 0.3, tints.fire, flameOpacity);
    }
    drawGlow(g, 0, -radius * 0.12, radius * (0.4 + growth * 0.32), tints.fire, clamp(1.3 - progress * 2.2));
    drawSparkBurst(g, progress, radius * 1.15, Math.round(radius / 4), tints.fire, `${seed}spray`, 1.7);
  };

/** A ring of fire that grows and drives everyone away. */
export const createFireRingAnimation =
  (maxRadius: number): EffectAnimation =>
  (g, progress) => {
    const flameCount = 26;
    const radius = maxRadius * (0.2 + progress ** 0.7 * 0.85);
    const opacity = clamp((1.08 - progress) * 2);
    drawGroundRing(g, radius, 5 * (1.1 - progress), tints.fire, opacity);
    for (let i = 0; i < flameCount; i++) {
      // The first flame stands at the back.
      const angle = (i / flameCount) * FULL_CIRCLE - Math.PI / 2;
      const x = Math.cos(angle) * radius;
      const y = Math.sin(angle) * radius * GROUND_Y_SCALE;
      const height = (26 + 9 * Math.sin(i * 2.3 + progress * 15)) * (1.1 - progress * 0.5);
      drawFlame(g, x, y, height, Math.cos(angle) * 9, tints.fire, opacity);
    }
  };

/** Fire that burns on a cell; the animation can be repeated without a jump. */
export const createFireWallAnimation =
  (tint: Tint): EffectAnimation =>
  (g, progress) => {
    drawOnGround(g, () => drawGlow(g, 0, 0, 30, tint, 0.55));
    drawFire(g, progress, { halfWidth: 19, height: 44, flameCount: 7 }, tint, 0.92);
    drawFire(g, progress + 0.5, { halfWidth: 10, height: 30, flameCount: 3 }, tint, 0.9);
    for (let i = 0; i < 5; i++) {
      const riseProgress = (progress + i * 0.2) % 1;
      const x = Math.sin(i * 2.4 + riseProgress * 5) * 15;
      const y = -18 - riseProgress * 42;
      drawGlow(g, x, y, 2.6 * (1 - riseProgress) + 0.8, tint, 1 - riseProgress);
    }
  };

/** A column of fire that falls from the sky on one cell. */
export const drawFireColumn: EffectAnimation = (g, progress) => {
  const topY = -210;
  const opacity = clamp((1.1 - progress) * 2.2);
  const bottomY = -200 * (1 - getPhaseProgress(progress, 0, 0.28));
  for (const [maxHalfWidth, color, layerOpacity] of [
    [25, tints.fire.edge, 0.35],
    [17, tints.fire.glow, 0.6],
    [8, tints.fire.core, 0.9],
  ] as const) {
    const halfWidth = maxHalfWidth * (1.1 - progress * 0.55);
    const edgeColor = `rgba(${color},0)`;
    const middleColor = `rgba(${color},${(layerOpacity * opacity).toFixed(3)})`;
    g.fillStyle = linearGradient(
      g,
      -halfWidth,
      0,
      halfWidth,
      0,
      [0, edgeColor],
      [0.3, middleColor],
      [0.7, middleColor],
      [1, edgeColor],
    );
    g.fillRect(-halfWidth, topY, 2 * halfWidth, bottomY - topY + 4);
  }
  for (let i = 0; i < 9; i++) {
    const x = Math.sin(i * 2.1 + progress * 12) * 15;
    const tipOffset = Math.sin(i + progress * 14) * 9;
    drawFlame(g, x, bottomY - i * 19, 34, tipOffset, tints.fire, opacity * 0.75);
  }
  const impactStart = 0.24;
  if (progress > impactStart) createExplosionAnimation(44, 'sky')(g, getPhaseProgress(progress, impactStart, 1), 0);
};

/** Where the meteors hit the ground, in this order. */
const meteorImpacts = [
  [-44, -8],
  [34, 14],
  [2, -24],
  [-14, 24],
] as const;

/** Burning rocks that fall one after another. */
export const drawMeteorShower: EffectAnimation = (g, progress) => {
  meteorImpacts.forEach(([x, y], i) => {
    const fallStart = i * 0.15;
    const fallEnd = fallStart + 0.26;
    const fallProgress = getPhaseProgress(progress, fallStart, fallEnd);
    if (fallProgress <= 0) return;
    paintAndRestore(g, () => {
      g.translate(x, y);
      if (fallProgress < 1) drawFallingMeteor(g, progress, fallProgress);
      else createExplosionAnimation(38, `meteor${i}`)(g, getPhaseProgress(progress, fallEnd, fallEnd + 0.42), 0);
    });
  });
};

/** A meteor on its way to (0, 0), with a tail of fire and its shadow on the ground. */
const drawFallingMeteor = (g: Context, progress: number, fallProgress: number) => {
  const height = (1 - fallProgress) * 170;
  const x = height * 0.55;
  const y = -height;
  for (let i = 7; i >= 0; i--)
    paintAndRestore(g, () => {
      g.translate(x + i * 5, y - i * 9);
      g.rotate(0.5);
      drawFlame(g, 0, 6, 30 - i * 2, Math.sin(i + progress * 30) * 4, tints.fire, 0.75 - i * 0.07);
    });
  drawGlow(g, x, y, 20, tints.fire);
  drawGlowingRock(g, x, y);
  drawOnGround(g, () => drawPuff(g, 0, 0, 16, '20,8,6', 0.5 * fallProgress));
};

const drawGlowingRock = (g: Context, x: number, y: number) => {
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
  drawGlowingPath(g, 0.9, tints.fire, 1, () => {
    g.moveTo(x - 5, y - 3);
    g.lineTo(x, y + 1);
    g.lineTo(x + 4, y - 3);
  });
};

/** Lightning from the sky, that forks and burns the ground. */
export const drawLightningStrike: EffectAnimation = (g, progress) => {
  const skyY = -215;
  const opacity = progress < 0.7 ? 0.7 + 0.3 * Math.cos(progress * 44) : (1 - progress) * 3.4;
  const seed = `sky${Math.floor(progress * 5)}`;
  drawLightningBolt(g, [22, skyY], [0, -2], seed, 3, tints.lightning, opacity, 5);
  if (progress < 0.55) drawLightningBolt(g, [-14, skyY], [0, -2], `${seed}b`, 1.5, tints.lightning, opacity * 0.8, 2);
  drawOnGround(g, () => drawGlow(g, 0, 0, 54, tints.lightning, opacity * 0.9));
  drawGlow(g, 0, -12, 30, tints.lightning, opacity);
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * FULL_CIRCLE + Math.floor(progress * 6);
    const distance = 18 + progress * 26;
    const end = [Math.cos(angle) * distance, Math.sin(angle) * distance * GROUND_Y_SCALE] as const;
    drawLightningBolt(g, [0, 0], end, `${seed}${i}`, 0.9, tints.lightning, opacity * 0.7, 0);
  }
  drawSparkBurst(g, progress, 50, 12, tints.lightning, 'lightning', 1.4);
};

/** A ring of lightning that runs outward from the caster. */
export const drawLightningRing: EffectAnimation = (g, progress) => {
  const boltCount = 14;
  const radius = 18 + progress ** 0.8 * 80;
  const opacity = clamp((1.1 - progress) * 2);
  const getPointOnRing = (i: number) => {
    const angle = (i / boltCount) * FULL_CIRCLE;
    return [Math.cos(angle) * radius, Math.sin(angle) * radius * GROUND_Y_SCALE] as const;
  };
  drawGroundRing(g, radius * 0.86, 2, tints.lightning, opacity * 0.5);
  for (let i = 0; i < boltCount; i++) {
    const seed = `ring${i}${Math.floor(progress * 9)}`;
    const [x, y] = getPointOnRing(i);
    drawLightningBolt(g, [x, y], getPointOnRing(i + 1), seed, 2, tints.lightning, opacity, 1);
    const upperEnd = [x * 1.06, y - 34 * (1.1 - progress)] as const;
    drawLightningBolt(g, [x, y], upperEnd, `${seed}up`, 1.2, tints.lightning, opacity * 0.8, 0);
    drawGlow(g, x, y, 9, tints.lightning, opacity);
  }
};

const drawFrostOnGround = (g: Context, opacity: number) =>
  drawOnGround(g, () => {
    const radius = 86;
    g.fillStyle = radialGradient(
      g,
      0,
      0,
      radius,
      [0, `rgba(190,236,255,${0.42 * opacity})`],
      [0.7, `rgba(120,200,255,${0.26 * opacity})`],
      [1, 'rgba(90,170,255,0)'],
    );
    g.fillRect(-radius, -radius, 2 * radius, 2 * radius);
  });

/** A shard of ice on its way to (x, y). */
const drawFallingShard = (g: Context, x: number, y: number, scale: number, fallProgress: number) => {
  const height = (1 - fallProgress) * 150;
  drawLightStreak(g, x + height * 0.25, y - height - 20, -9, 30, 2, tints.ice, 0.7);
  paintAndRestore(g, () => {
    g.translate(x + height * 0.25, y - height);
    g.rotate(Math.PI + 0.24);
    drawCrystal(g, 0, 0, 27 * scale, 4.6 * scale, 0, tints.ice);
  });
};

/** A shard of ice that stands in the ground at (x, y) and breaks. */
const drawBreakingShard = (g: Context, x: number, y: number, scale: number, breakProgress: number) => {
  const opacity = clamp((1 - breakProgress) * 2);
  drawCrystal(g, x, y, 21 * scale * (0.6 + opacity * 0.4), 5 * scale, 4, tints.ice, opacity);
  drawCrystal(g, x - 6 * scale, y + 2, 12 * scale, 3.4 * scale, -5, tints.ice, opacity);
  drawGlow(g, x, y, 14 * (1 - breakProgress), tints.ice, 1 - breakProgress);
};

/** Shards of ice that rain down, stand in the ground and break. */
export const drawHail: EffectAnimation = (g, progress) => {
  const random = seededRandom('hail');
  drawFrostOnGround(g, fadeInOut(progress));
  const shards = Array.from({ length: 24 }, () => {
    const angle = random() * FULL_CIRCLE;
    const distance = Math.sqrt(random()) * 70;
    const fallStart = random() * 0.55;
    const scale = 0.7 + random() * 0.7;
    return { x: Math.cos(angle) * distance, y: Math.sin(angle) * distance * 0.62, fallStart, scale };
  });
  // The nearer shards lie over the farther ones.
  for (const { x, y, fallStart, scale } of shards.sort((a, b) => a.y - b.y)) {
    const fallEnd = fallStart + 0.2;
    const fallProgress = getPhaseProgress(progress, fallStart, fallEnd);
    if (fallProgress <= 0) continue;
    if (fallProgress < 1) drawFallingShard(g, x, y, scale, fallProgress);
    else drawBreakingShard(g, x, y, scale, getPhaseProgress(progress, fallEnd, fallStart + 0.5));
  }
};

/** A shell of water and ice around a body; the animation can be repeated without a jump. */
export const drawIceShell: EffectAnimation = (g, progress) => {
  drawLightShell(g, tints.ice, 0.9);
  for (let i = 0; i < 6; i++) {
    const angle = progress * (FULL_CIRCLE / 6) + (i * FULL_CIRCLE) / 6;
    const x = Math.cos(angle) * 40;
    // From -1 behind the body to 1 in front of it.
    const nearness = Math.sin(angle);
    drawCrystal(g, x, -18 + nearness * 12, 20 + nearness * 4, 4.6 + nearness, 0, tints.ice, 0.62 + nearness * 0.34);
  }
};

/** A thin shell of light around a body, brightest at its edge. */
export const drawLightShell = (g: Context, tint: Tint, opacity: number) => {
  const centerY = -24;
  const radius = 43;
  g.fillStyle = radialGradient(
    g,
    0,
    centerY,
    radius,
    [0, `rgba(${tint.glow},0)`],
    [0.6, `rgba(${tint.glow},${0.08 * opacity})`],
    [0.88, `rgba(${tint.glow},${0.42 * opacity})`],
    [0.95, `rgba(${tint.core},${0.9 * opacity})`],
    [1, `rgba(${tint.glow},0)`],
  );
  g.fillRect(-radius, centerY - radius, radius * 2, radius * 2);
  // The reflection at its upper left.
  paintAndRestore(g, () => {
    g.translate(-radius * 0.42, centerY - radius * 0.5);
    g.rotate(-0.7);
    g.scale(1, 0.42);
    drawGlow(g, 0, 0, radius * 0.34, { ...tint, glow: tint.core }, 0.75 * opacity);
  });
};

/** A storm that turns round itself and carries leaves. */
export const drawWhirlwind: EffectAnimation = (g, progress) => {
  const height = 150;
  const ringCount = 26;
  const opacity = fadeInOut(progress);
  const random = seededRandom('leaves');
  drawOnGround(g, () => drawPuff(g, 0, 0, 66, '150,140,110', 0.4 * opacity));
  for (let i = ringCount; i >= 0; i--) {
    const relativeHeight = i / ringCount;
    const radius = 14 + relativeHeight ** 1.4 * 54;
    const sway = Math.sin(progress * 9 + relativeHeight * 3) * 10 * relativeHeight;
    const rotation = progress * 22 + i * 0.8;
    paintAndRestore(g, () => {
      g.translate(sway, -relativeHeight * height);
      g.scale(1, 0.34);
      for (const arcStart of [0, Math.PI])
        drawGlowingPath(g, 2.2, tints.wind, opacity * (0.5 - relativeHeight * 0.22), () =>
          g.arc(0, 0, radius, rotation + arcStart, rotation + arcStart + 1.9),
        );
    });
  }
  for (let i = 0; i < 18; i++) {
    const startHeight = random();
    const speed = 0.7 + random();
    const relativeHeight = (startHeight + progress * speed) % 1;
    const angle = progress * 16 + i * 1.7;
    const radius = 18 + relativeHeight ** 1.4 * 58;
    const x = Math.cos(angle) * radius;
    const y = -relativeHeight * height + Math.sin(angle) * radius * 0.3;
    drawLeaf(g, x, y, angle * 2, i, opacity);
  }
};

const leafColors = ['126,178,64', '214,168,62', '88,142,60'];

/** `variant` is any whole number: it decides on the leaf's colour. */
const drawLeaf = (g: Context, x: number, y: number, rotation: number, variant: number, opacity: number) =>
  paintAndRestore(g, () => {
    g.translate(x, y);
    g.rotate(rotation);
    g.beginPath();
    g.moveTo(-6, 0);
    g.quadraticCurveTo(0, -4.4, 6, 0);
    g.quadraticCurveTo(0, 4.4, -6, 0);
    g.fillStyle = `rgba(${leafColors[variant % leafColors.length]},${opacity})`;
    g.fill();
    g.lineWidth = 0.9;
    g.strokeStyle = `rgba(36,52,18,${opacity})`;
    g.stroke();
  });

/** Lines of light that rise where somebody is teleported. */
export const drawTeleport: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const random = seededRandom('teleport');
  drawGroundRing(g, 34 - progress * 14, 3, tints.ice, opacity);
  drawGroundRing(g, 22 + progress * 14, 2, tints.spirit, opacity * 0.8);
  for (let i = 0; i < 22; i++) {
    const startX = (random() * 2 - 1) * 25;
    const phase = random();
    const speed = 0.8 + random() * 0.8;
    const riseProgress = (phase + progress * speed) % 1;
    const x = startX * (1 - riseProgress * 0.3);
    const y = 8 - riseProgress * 130;
    const tint = i % 3 ? tints.ice : tints.spirit;
    drawLightStreak(g, x, y, 0, -34, 1.8, tint, opacity * (1 - riseProgress * 0.6));
  }
  drawGlow(g, 0, -30, 40, tints.ice, opacity * 0.6);
};

/** Blue drops that rise around somebody who recovers. */
export const drawRisingDrops: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  const random = seededRandom('drops');
  drawGroundRing(g, 30, 2.2, tints.ice, opacity * 0.8);
  drawGlow(g, 0, -28, 40, tints.ice, opacity * 0.4);
  for (let i = 0; i < 13; i++) {
    const x = (random() * 2 - 1) * 27;
    const phase = random();
    const radius = 3.4 + random() * 3.6;
    const riseProgress = (phase + progress * 1.1) % 1;
    drawDrop(g, x, 8 - riseProgress * 78, radius, opacity * Math.sin(riseProgress * Math.PI));
  }
};

const drawDrop = (g: Context, x: number, y: number, radius: number, opacity: number) => {
  g.beginPath();
  g.moveTo(x, y - radius * 2);
  g.bezierCurveTo(x + radius * 1.5, y, x + radius, y + radius, x, y + radius);
  g.bezierCurveTo(x - radius, y + radius, x - radius * 1.5, y, x, y - radius * 2);
  g.fillStyle = radialGradient(
    g,
    x - radius * 0.3,
    y - radius * 0.2,
    radius * 1.7,
    [0, `rgba(236,252,255,${opacity})`],
    [0.5, `rgba(70,160,255,${opacity})`],
    [1, `rgba(20,60,200,${opacity})`],
  );
  g.fill();
};

/** A great ray ahead, four cells long, with lightning around it. `drawRay` paints the ray itself. */
export const createLightningRayAnimation =
  (drawRay: EffectAnimation): EffectAnimation =>
  (g, progress, direction) => {
    drawRay(g, progress, direction);
    const opacity = clamp((1 - progress) * 2);
    const dx = Math.sin(direction);
    const dy = -Math.cos(direction) * ATTACK_Y_SCALE;
    const start = [dx * 22, -16 + dy * 22] as const;
    const end = [dx * 200, -16 + dy * 200] as const;
    for (let i = 0; i < 3; i++)
      drawLightningBolt(g, start, end, `ray${i}${Math.floor(progress * 7)}`, 1.2, tints.lightning, opacity, 1);
    drawStar(g, dx * 20, -18 + dy * 20, 26, tints.lightning, opacity, 6, progress);
  };
