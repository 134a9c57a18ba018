import { seededRandom } from '../../../data/random';
import { paintAndRestore, radialGradient, renderCanvas } from '../../kit/paint';
import { daylight } from '../../sculpt/light';
import { createMaterial, type Material } from '../../sculpt/material';
import { type ModelPart, renderModel } from '../../sculpt/render';
import {
  createRoundCone,
  createSphere,
  createTube,
  type Point,
  type ScalarField,
  type Shape,
} from '../../sculpt/shape';
import type { ModelPicture } from '../figure/render';
import { createEllipsoid } from '../hero/body';

const camera = { pixelsPerUnit: 0.52, tilt: 0.5, lighting: daylight };

/** An oval on the ground; its radii are in pixels. */
interface Shadow {
  radiusX: number;
  radiusY: number;
}

const renderModelWithShadow = (parts: readonly ModelPart[], { radiusX, radiusY }: Shadow): ModelPicture => {
  const { canvas, foot } = renderModel(parts, camera);
  // Room on each side of the foot, for the model and its shadow.
  const left = Math.max(radiusX, foot[0]);
  const right = Math.max(radiusX, canvas.width - foot[0]);
  const below = Math.max(radiusY, canvas.height - foot[1]);
  return {
    foot: [left, foot[1]],
    canvas: renderCanvas(left + right, foot[1] + below, (g) => {
      paintAndRestore(g, () => {
        g.translate(left + 3, foot[1]);
        g.scale(1, radiusY / radiusX);
        g.fillStyle = radialGradient(g, 0, 0, radiusX, [0.3, 'rgba(14,16,22,.42)'], [1, 'rgba(14,16,22,0)']);
        g.fillRect(-radiusX, -radiusX, 2 * radiusX, 2 * radiusX);
      });
      g.drawImage(canvas, left - foot[0], 0);
    }),
  };
};

const barkMaterialAt: ModelPart['material'] = (x, y, z) =>
  Math.sin(x * 1.1 + Math.sin(y * 0.12) * 2 + z * 0.6) > 0.1 ? lightBark : darkBark;
const lightBark = createMaterial('#6e4c32');
const darkBark = createMaterial('#4c3322');

/** Heights of bunches of leaves: large lumps with small ones on them. `seed` shifts them. */
const createLeafRelief =
  (seed: number): ScalarField =>
  (x, y, z) =>
    2.1 * Math.sin(x * 0.3 + seed + Math.sin(z * 0.22) * 1.6) * Math.sin(y * 0.32 + Math.sin(x * 0.2) * 1.7) +
    1.2 * Math.sin(x * 0.66 + Math.sin(y * 0.5) * 2) * Math.sin(y * 0.7 + z * 0.5 + seed) * Math.sin(z * 0.62);

const createLeafMaterial = (
  shades: readonly [Material, Material, Material],
  relief: ScalarField,
): ModelPart['material'] => {
  const [dark, middle, light] = shades;
  return (x, y, z) => {
    const height = relief(x, y, z);
    if (height > 1.2) return light;
    return height < -1 ? dark : middle;
  };
};

const leafShades = [
  [createMaterial('#35591f'), createMaterial('#4f7c2c'), createMaterial('#68903a')],
  [createMaterial('#4b5c1e'), createMaterial('#74862c'), createMaterial('#87963c')],
  [createMaterial('#28522e'), createMaterial('#3f7440'), createMaterial('#578850')],
] as const;

/** Number of balls of leaves around the middle of a tree's crown. */
const LEAF_CLUMP_COUNT = 17;
/** Angle from one ball to the next, in radians. It is the golden angle, which spreads them evenly. */
const LEAF_CLUMP_ANGLE_STEP = 2.4;

export const renderTree = (variant: number) => {
  const random = seededRandom(`crown${variant}`);
  const relief = createLeafRelief(variant * 2.1);
  const leafClumps = Array.from({ length: LEAF_CLUMP_COUNT }, (_, i): Shape => {
    const angle = i * LEAF_CLUMP_ANGLE_STEP;
    const heightRatio = (i + 0.5) / LEAF_CLUMP_COUNT;
    const distance = Math.sin(Math.PI * (0.2 + heightRatio * 0.72)) * 44 * (0.8 + random() * 0.35);
    const center: Point = [
      Math.cos(angle) * distance,
      96 + heightRatio * 84 + random() * 8,
      Math.sin(angle) * distance * 0.8,
    ];
    return createSphere(center, 23 + random() * 8);
  });
  return renderModelWithShadow(
    [
      {
        blendRadius: 5,
        material: barkMaterialAt,
        shapes: [
          ...createTube([0, 0, 0, 13], [3, 34, 0, 9], [1, 80, 0, 8], [4, 120, 0, 5]),
          ...createTube([2, 66, 0, 6], [24, 102, 4, 4]),
          ...createTube([2, 72, 0, 5], [-24, 104, 2, 4]),
          ...[-1, 1].map((s) => createRoundCone([0, 6, 0], 8, [s * 19, 0, 5], 3)),
        ],
      },
      {
        blendRadius: 10,
        material: createLeafMaterial(leafShades[variant % 3] ?? leafShades[0], relief),
        relief,
        maxRelief: 4.5,
        shapes: [createSphere([0, 128, 0], 40), ...leafClumps],
      },
    ],
    { radiusX: 38, radiusY: 17 },
  );
};

const needleShades = [createMaterial('#173b2a'), createMaterial('#265a3c'), createMaterial('#3f7d52')] as const;

export const renderPine = (variant: number) => {
  const height = 218 + (variant % 3) * 20;
  const relief: ScalarField = (x, y, z) => {
    const angle = Math.atan2(x, z);
    return 2.4 * Math.sin(angle * 11 + y * 0.09 + variant) + 1.2 * Math.sin(angle * 23 - y * 0.3);
  };
  const [dark, middle, light] = needleShades;
  const tierCount = 6;
  const tierHeight = 62;
  return renderModelWithShadow(
    [
      { blendRadius: 3, material: barkMaterialAt, shapes: createTube([0, 0, 0, 9], [0, 60, 0, 7]) },
      ...Array.from({ length: tierCount }, (_, i): ModelPart => {
        const tierRatio = i / (tierCount - 1);
        const tierBottom = 34 + tierRatio * (height - 92);
        const tierRadius = 47 * (1 - tierRatio * 0.72);
        return {
          material: (x, y, z) => {
            const reliefHeight = relief(x, y, z);
            if (reliefHeight > 1.3) return light;
            return reliefHeight < -0.9 || y < tierBottom + 4 ? dark : middle;
          },
          relief,
          maxRelief: 3.8,
          shapes: [
            {
              center: [0, tierBottom + 26, 0],
              boundingRadius: tierRadius + 34,
              signedDistance: (x, y, z) => {
                const heightRatio = (y - tierBottom) / tierHeight;
                const coneRadius = tierRadius * (1 - Math.max(0, heightRatio)) ** 0.8 * 1.02;
                const fringe = Math.sin(Math.atan2(x, z) * 7 + i) * 4;
                const sideDistance = Math.hypot(x, z) - coneRadius;
                const bottomDistance = (tierBottom - y + fringe) * 0.7;
                const topDistance = y - tierBottom - tierHeight;
                // The side slants, so it is nearer than the horizontal distance says.
                return Math.max(sideDistance, bottomDistance, topDistance) * 0.62;
              },
            },
          ],
        };
      }),
    ],
    { radiusX: 34, radiusY: 15 },
  );
};

const stoneMaterials = [createMaterial('#86827c'), createMaterial('#6f6a66'), createMaterial('#99917f')] as const;
const mossMaterial = createMaterial('#5f7c36');

export const renderRock = (variant: number) => {
  const stoneMaterial = stoneMaterials[variant % 3] ?? stoneMaterials[0];
  const relief: ScalarField = (x, y, z) =>
    1.5 * Math.sin(x * 0.13 + variant + Math.sin(y * 0.1)) * Math.sin(z * 0.15 + y * 0.12);
  return renderModelWithShadow(
    [
      {
        blendRadius: 4,
        relief,
        maxRelief: 2.4,
        material: (x, y, z) => (y > 24 && relief(x, y, z) + x * 0.02 < 0 ? mossMaterial : stoneMaterial),
        shapes: [
          createEllipsoid([-10, 12, 0], [27, 24, 20], [1, 0.2, 0.3]),
          createEllipsoid([16, 9, 4], [22, 17, 17], [1, -0.3, 0.2]),
          createEllipsoid([2, 22, -8], [17, 19, 14], [1, 0.4, 0]),
          createEllipsoid([34 - variant * 5, 3, 14], [8, 7, 7]),
          createEllipsoid([-32, 2, 15], [6, 5, 6]),
        ],
      },
    ],
    { radiusX: 30, radiusY: 13 },
  );
};
