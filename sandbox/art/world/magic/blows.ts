import { seededRandom } from '../../../data/random';
import { clamp } from '../../kit/interpolation';
import { type Context, FULL_CIRCLE, paintAndRestore } from '../../kit/paint';
import {
  ATTACK_Y_SCALE,
  drawCrescent,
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

/** Effects of a fighter's skills: trails of blades, thrusts and quakes. */

/** How high above the feet a fighter strikes, in pixels. */
const ATTACK_HEIGHT = 18;

/** Paints in the attacker's own directions: up in `paint` is straight ahead of him. */
const drawAheadOfAttacker = (g: Context, direction: number, paint: () => void) =>
  paintAndRestore(g, () => {
    g.translate(0, -ATTACK_HEIGHT);
    g.scale(1, ATTACK_Y_SCALE);
    g.rotate(direction);
    paint();
  });

/** Paints something more along the trail of a blade. `bladeAngle` is where the blade is now, in radians. */
type DrawTrailDecoration = (g: Context, bladeAngle: number, opacity: number, progress: number) => void;

interface SlashOptions {
  tint: Tint;
  radius: number;
  /** Half the angle through which the blade passes, in radians. */
  halfAngle: number;
  thickness: number;
  drawDecoration?: DrawTrailDecoration;
}

/** The trail of light behind a blade that is swung in an arc. */
export const createSlashAnimation =
  ({ tint, radius, halfAngle, thickness, drawDecoration }: SlashOptions): EffectAnimation =>
  (g, progress, direction) =>
    // The angles of an arc count from the right, not from straight ahead.
    drawAheadOfAttacker(g, direction - Math.PI / 2, () => {
      const bladeAngle = -halfAngle + 2 * halfAngle * Math.min(1, 0.25 + progress * 1.5);
      const tailAngle = -halfAngle + 2 * halfAngle * getPhaseProgress(progress, 0.42, 1.25);
      const opacity = Math.min(1, (1.12 - progress) * 2.2);
      drawCrescent(g, radius * 1.16, tailAngle + 0.2, bladeAngle - 0.1, thickness * 0.45, tint, opacity * 0.5);
      drawCrescent(g, radius, tailAngle, bladeAngle, thickness, tint, opacity);
      const bladeX = Math.cos(bladeAngle) * (radius - 3);
      const bladeY = Math.sin(bladeAngle) * (radius - 3);
      if (progress < 0.62) drawStar(g, bladeX, bladeY, thickness * 1.1, tint, opacity, 4, bladeAngle);
      drawDecoration?.(g, bladeAngle, opacity, progress);
    });

/** Flames along the trail of a blade. */
export const createFlameDecoration =
  (radius: number): DrawTrailDecoration =>
  (g, bladeAngle, opacity, progress) => {
    for (let i = 0; i < 9; i++) {
      const height = (24 - i * 1.6) * opacity;
      const flicker = 0.8 + 0.3 * Math.sin(progress * 20 + i * 2);
      paintAndRestore(g, () => {
        g.rotate(bladeAngle - i * 0.3);
        g.translate(radius - 4, 0);
        g.rotate(Math.PI / 2 + 0.5);
        drawFlame(g, 0, 0, height * flicker, 3, tints.fire, opacity * 0.9);
      });
    }
  };

/** Flashes of lightning that jump from the trail of a blade. */
export const createLightningDecoration =
  (radius: number): DrawTrailDecoration =>
  (g, bladeAngle, opacity, progress) => {
    const getPointOnCircle = (angle: number, distance: number) =>
      [Math.cos(angle) * distance, Math.sin(angle) * distance] as const;
    for (let i = 0; i < 5; i++) {
      const start = getPointOnCircle(bladeAngle - i * 0.5, radius - 6);
      const end = getPointOnCircle(bladeAngle - i * 0.5 - 0.55, radius + 6 + (i % 2) * 12);
      const seed = `spark${i}${Math.floor(progress * 6)}`;
      drawLightningBolt(g, start, end, seed, 1.2, tints.lightning, opacity, 0);
    }
  };

interface ThrustOptions {
  tint: Tint;
  length: number;
  thickness: number;
  /** Whether short rays stand off on both sides. */
  hasSideRays?: boolean;
}

/** A ray that shoots straight ahead. */
export const createThrustAnimation =
  ({ tint, length, thickness, hasSideRays = false }: ThrustOptions): EffectAnimation =>
  (g, progress, direction) =>
    drawAheadOfAttacker(g, direction, () => {
      const tipY = -(20 + length * getPhaseProgress(progress, 0, 0.4) ** 0.7);
      const tailY = -(12 + length * getPhaseProgress(progress, 0.45, 1.1));
      const widestY = (tailY + tipY * 2) / 3;
      const opacity = Math.min(1, (1.08 - progress) * 2.4);
      for (const [widthFactor, color, layerOpacity] of [
        [2.6, tint.edge, 0.35],
        [1.6, tint.glow, 0.75],
        [0.7, tint.core, 1],
      ] as const) {
        g.beginPath();
        g.moveTo(0, tailY);
        g.quadraticCurveTo(-thickness * widthFactor, widestY, 0, tipY);
        g.quadraticCurveTo(thickness * widthFactor, widestY, 0, tailY);
        g.fillStyle = `rgba(${color},${(layerOpacity * opacity).toFixed(3)})`;
        g.fill();
      }
      if (hasSideRays)
        for (let i = 0; i < 7; i++) {
          const y = tailY + ((tipY - tailY) * (i + 0.5)) / 7;
          for (const side of [-1, 1])
            drawLightStreak(g, side * thickness * 2.6, y + 8, side * thickness * 2.2, 11, 1.5, tint, opacity * 0.8);
        }
      drawStar(g, 0, tipY, thickness * 3, tint, opacity * (progress < 0.6 ? 1 : 0.5), 4, Math.PI / 4);
    });

/** Glowing cracks in the ground around (0, 0). */
const drawGlowingCracks = (g: Context, opacity: number) =>
  drawOnGround(g, () => {
    const random = seededRandom('sky');
    drawGlowingPath(g, 1.7, tints.fire, opacity, () => {
      for (let i = 0; i < 7; i++) {
        const angle = (i / 7) * FULL_CIRCLE + random();
        g.moveTo(0, 0);
        for (const distance of [14, 26, 40])
          g.lineTo(
            Math.cos(angle + (random() - 0.5) * 0.5) * distance,
            Math.sin(angle + (random() - 0.5) * 0.5) * distance,
          );
      }
    });
  });

/** A blade of light as tall as a house that comes down in front of the fighter. */
export const drawFallingBlade: EffectAnimation = (g, progress, direction) => {
  // Progress at which the blade hits the ground.
  const impactStart = 0.36;
  const x = Math.sin(direction) * 46;
  const y = -Math.cos(direction) * 32;
  const fallProgress = getPhaseProgress(progress, 0, 0.42) ** 1.6;
  const opacity = Math.min(1, (1.1 - progress) * 2.2);
  paintAndRestore(g, () => {
    g.translate(x, y);
    if (progress > impactStart) {
      const impactProgress = getPhaseProgress(progress, impactStart, 1);
      drawGroundRing(g, 12 + impactProgress * 54, 3.4 * (1 - progress), tints.holy, (1 - progress) * 1.6);
      drawGlowingCracks(g, opacity);
      drawSparkBurst(g, impactProgress, 64, 18, tints.holy, 'skySpray', 1.8);
    }
    g.translate(0, -78 * (1 - fallProgress));
    const drawBlade = (halfWidth: number, color: string, layerOpacity: number) => {
      g.beginPath();
      g.moveTo(0, 6);
      g.lineTo(-halfWidth, -18);
      g.lineTo(-halfWidth * 0.72, -150);
      g.lineTo(0, -168);
      g.lineTo(halfWidth * 0.72, -150);
      g.lineTo(halfWidth, -18);
      g.closePath();
      g.fillStyle = `rgba(${color},${(layerOpacity * opacity).toFixed(3)})`;
      g.fill();
    };
    drawBlade(19, tints.holy.edge, 0.24);
    drawBlade(13, tints.holy.glow, 0.62);
    drawBlade(6, tints.holy.core, 0.95);
    drawGlow(g, 0, 0, 34, tints.holy, opacity);
  });
};

/** A flying crescent of steel that spins around itself, with a trail of light. */
export const drawFlyingBlade: EffectAnimation = (g, progress, direction) => {
  const dx = Math.sin(direction);
  const dy = -Math.cos(direction);
  for (let i = 3; i >= 1; i--) drawGlow(g, -dx * i * 9, -dy * i * 9, 11 - i * 2, tints.steel, 0.34 - i * 0.07);
  paintAndRestore(g, () => {
    g.rotate(progress * FULL_CIRCLE);
    for (const rotation of [0, Math.PI]) {
      paintAndRestore(g, () => {
        g.rotate(rotation);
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
    drawGlow(g, 0, 0, 5, tints.holy);
  });
};

/** The hit of a thrown blade: two crossing cuts. */
export const createCrossingCutsAnimation =
  (tint: Tint): EffectAnimation =>
  (g, progress) =>
    paintAndRestore(g, () => {
      g.translate(0, -26);
      for (const [angle, start] of [
        [0.7, 0],
        [-0.8, 0.18],
      ] as const) {
        const cutProgress = getPhaseProgress(progress, start, start + 0.4);
        const opacity = cutProgress > 0 ? clamp((1 - progress) * 1.9) : 0;
        paintAndRestore(g, () => {
          g.rotate(angle);
          drawGlowingPath(g, 2.6 * (1 - progress * 0.7), tint, opacity, () => {
            g.moveTo(-34, 0);
            g.quadraticCurveTo(0, -7, -34 + cutProgress * 68, 0);
          });
        });
      }
      drawSparkBurst(g, progress, 36, 10, tint, 'cuts', 1.5);
    });

/** Cracks with fire in them, which grow from (0, 0) up to `radius`. */
const drawBurningCracks = (g: Context, radius: number, growth: number, opacity: number) =>
  drawOnGround(g, () => {
    const random = seededRandom('cracks');
    const cracks = Array.from({ length: 9 }, (_, i) => {
      let angle = (i / 9) * FULL_CIRCLE + random() * 0.4;
      let x = 0;
      let y = 0;
      return Array.from({ length: 5 }, () => {
        angle += (random() - 0.5) * 0.9;
        x += Math.cos(angle) * radius * 0.17 * growth;
        y += Math.sin(angle) * radius * 0.17 * growth;
        return [x, y] as const;
      });
    });
    for (const [lineWidth, color] of [
      [8, `rgba(34,18,10,${0.75 * opacity})`],
      [3.4, `rgba(255,120,30,${0.9 * opacity})`],
      [1.3, `rgba(255,236,160,${opacity})`],
    ] as const)
      for (const crack of cracks) {
        g.beginPath();
        g.moveTo(0, 0);
        crack.forEach((point, i) => {
          g.lineWidth = lineWidth * (1 - i * 0.14);
          g.lineTo(...point);
        });
        g.strokeStyle = color;
        g.lineJoin = 'round';
        g.stroke();
      }
  });

/** The ground breaks open, and stones leap out of it. */
export const createEarthquakeAnimation =
  (radius: number): EffectAnimation =>
  (g, progress) => {
    const opacity = clamp((1.06 - progress) * 2.4);
    drawBurningCracks(g, radius, getPhaseProgress(progress, 0, 0.3), opacity);
    const random = seededRandom('stones');
    for (let i = 0; i < 16; i++) {
      const angle = random() * FULL_CIRCLE;
      const distance = (0.25 + random() * 0.75) * radius;
      const stoneRadius = 3 + random() * 5;
      const x = Math.cos(angle) * distance * (0.5 + progress * 0.6);
      const y = Math.sin(angle) * distance * GROUND_Y_SCALE * (0.5 + progress * 0.6);
      const leapHeight = Math.sin(getPhaseProgress(progress, 0.08, 0.9) * Math.PI) * (26 + stoneRadius * 5);
      drawPuff(g, x, y, 10 + progress * 16, '150,118,82', 0.42 * fadeInOut(progress));
      drawStone(g, x, y - leapHeight, stoneRadius, i, opacity);
    }
  };

/** `variant` is any whole number: it decides on the stone's colour and shape. */
const drawStone = (g: Context, x: number, y: number, radius: number, variant: number, opacity: number) => {
  g.beginPath();
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * FULL_CIRCLE + variant;
    const cornerDistance = radius * (0.85 + 0.2 * Math.sin(variant * 3 + i * 1.3));
    g.lineTo(x + Math.cos(angle) * cornerDistance, y + Math.sin(angle) * cornerDistance * 0.85);
  }
  g.closePath();
  g.fillStyle = `rgba(${variant % 2 ? '142,116,88' : '110,90,72'},${opacity})`;
  g.fill();
  g.lineWidth = 1.2;
  g.strokeStyle = `rgba(40,26,18,${opacity})`;
  g.stroke();
};

/** Strands of red and golden light that wind up around a body. */
export const drawRisingSpirals: EffectAnimation = (g, progress) => {
  const opacity = fadeInOut(progress);
  drawGlow(g, 0, -28, 46, tints.blood, opacity * 0.45);
  for (let strand = 0; strand < 3; strand++)
    for (let i = 0; i < 16; i++) {
      const riseProgress = (i / 16 + progress * 1.2) % 1;
      const angle = riseProgress * 8 + (strand * FULL_CIRCLE) / 3;
      drawGlow(
        g,
        Math.cos(angle) * (24 - riseProgress * 6),
        4 - riseProgress * 66 + Math.sin(angle) * 7,
        7 - riseProgress * 3,
        strand === 1 ? tints.holy : tints.blood,
        opacity * (1 - riseProgress * 0.5),
      );
    }
};

/** Blood-red fire and a ring around a fighter who gathers strength. */
export const drawBloodFire: EffectAnimation = (g, progress) => {
  drawFire(g, progress, { halfWidth: 20, height: 46, flameCount: 6 }, tints.blood, fadeInOut(progress) * 0.7);
  drawGroundRing(g, 30 - progress * 6, 2.4, tints.blood, fadeInOut(progress));
};
