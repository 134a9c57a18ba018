import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { ArtJob } from '../../kit/job';
import { radialGradient } from '../../kit/paint';
import { createDistanceField, projectPoint, renderModel } from '../../sculpt/render';
import type { Point } from '../../sculpt/shape';
import { FEMALE, type HeroModel, type LayerName, layerNames, MALE } from '../hero/hero';
import { createTaoist } from '../hero/taoist';
import { createWarrior } from '../hero/warrior';
import { createWizard } from '../hero/wizard';
import { skeletonJob } from './atlas';
import type { SkeletonSource } from './encode';
import { renderFlameTongue } from './fire';

/** Of the role view; a unit of the models is a centimetre. */
const PIXELS_PER_CENTIMETER = 1.74;
/** The pictures are so many times larger, for large screens. */
const PICTURE_SCALE = 1.5;
const camera = { pixelsPerUnit: PIXELS_PER_CENTIMETER * PICTURE_SCALE, yaw: -0.28, tilt: 0.06 };

/** Where a point of the model lies in the role view. */
const projectToRoleView = (point: Point) => {
  const [x, y] = projectPoint(point, camera);
  return [x / PICTURE_SCALE, y / PICTURE_SCALE] as const;
};

interface MovingPart {
  name: string;
  parent?: LayerName;
  canvas: Canvas;
  /** The point of the model around which the part turns. */
  pivot: Point;
  /** The same point in the part's picture. */
  pivotInPicture: readonly [number, number];
}

/** The points around which the layers of a person turn. */
const getPivots = ({ shoulders }: HeroModel): Record<LayerName, Point> => ({
  cape: [0, 148, -8],
  backHair: [0, 152, -2],
  legs: [0, 0, 0],
  trunk: [0, 100, 0],
  leftArm: shoulders[0],
  rightArm: shoulders[1],
  head: [0, 152, -2],
  charm: [shoulders[1][0], 100, 0],
});

const SHADOW_WIDTH = 150;
const SHADOW_HEIGHT = 40;

const renderShadow = () => {
  const canvas = createCanvas(SHADOW_WIDTH, SHADOW_HEIGHT);
  const g = canvas.getContext('2d');
  const radius = SHADOW_WIDTH / 2;
  g.scale(1, SHADOW_HEIGHT / SHADOW_WIDTH);
  g.fillStyle = radialGradient(g, radius, radius, radius, [0.3, 'rgba(10,4,8,.62)'], [1, 'rgba(10,4,8,0)']);
  g.fillRect(0, 0, SHADOW_WIDTH, SHADOW_WIDTH);
  return canvas;
};

const renderMovingParts = (hero: HeroModel): MovingPart[] => {
  const pivots = getPivots(hero);
  const distanceField = createDistanceField(Object.values(hero.layers).flat());
  const layers = layerNames.flatMap((name): MovingPart[] => {
    const modelParts = hero.layers[name];
    if (!modelParts) return [];
    const { canvas, foot } = renderModel(modelParts, camera, distanceField);
    const [x, y] = projectPoint(pivots[name], camera);
    return [{ name, canvas, pivot: pivots[name], pivotInPicture: [foot[0] + x, foot[1] + y] }];
  });
  const flames = (hero.flames ?? []).flatMap(({ position, height }, flameIndex) =>
    flameTongues.map(({ name, heightShare, lean }): MovingPart => {
      const canvas = renderFlameTongue(Math.round(height * PIXELS_PER_CENTIMETER * PICTURE_SCALE * heightShare), lean);
      return {
        name: `${name}${flameIndex}`,
        parent: flameIndex === 0 ? 'rightArm' : 'leftArm',
        canvas,
        pivot: position,
        pivotInPicture: [canvas.width / 2, canvas.height * 0.97],
      };
    }),
  );
  const shadow: MovingPart = {
    name: 'shadow',
    canvas: renderShadow(),
    pivot: [0, 0, 0],
    pivotInPicture: [SHADOW_WIDTH / 2, SHADOW_HEIGHT / 2],
  };
  return [shadow, ...layers, ...flames];
};

const ANIMATION_FRAMES = 72;
/** Smooth movement to the next key frame. */
const easing = { tweenEasing: 0 };
const halfLengthKeyFrame = { ...easing, duration: ANIMATION_FRAMES / 2 };
const lastKeyFrame = { duration: 0 };

/** Turns a part by an angle in degrees and back again. */
const createSwayTrack = (name: string, angle: number) => ({
  name,
  rotateFrame: [halfLengthKeyFrame, { ...halfLengthKeyFrame, rotate: angle }, lastKeyFrame],
});

/**
 * Each flame consists of two tongues, which leap and lean at their own pace. `changeCount` is how often a tongue
 * changes between high and low during the animation; it is even, because the animation repeats.
 */
const flameTongues = [
  { name: 'flame', heightShare: 1, lean: 0.5, changeCount: 6 },
  { name: 'lick', heightShare: 0.72, lean: -0.7, changeCount: 8 },
] as const;

/** A flame that is by turns high and thin, and low and wide. */
const createFlickerTrack = (name: string, changeCount: number) => {
  const keyFrames = Array.from({ length: changeCount + 1 }, (_, i) => ({
    ...easing,
    duration: i === changeCount ? 0 : ANIMATION_FRAMES / changeCount,
    isHigh: i % 2 === 1,
  }));
  return {
    name,
    rotateFrame: keyFrames.map(({ isHigh, ...keyFrame }) => ({ ...keyFrame, rotate: isHigh ? 7 : -5 })),
    scaleFrame: keyFrames.map(({ isHigh, ...keyFrame }) => ({
      ...keyFrame,
      x: isHigh ? 0.88 : 1.08,
      y: isHigh ? 1.18 : 0.88,
    })),
  };
};

/** A person who breathes: the trunk rises; head, arms and all that hangs sway a little. */
const createRoleSkeleton = (name: string, hero: HeroModel) => {
  const parts = renderMovingParts(hero);
  const pivots = new Map(parts.map((part) => [part.name, projectToRoleView(part.pivot)]));
  const bones = parts.map(({ name: part, parent = 'trunk' }) => {
    const [x, y] = pivots.get(part) ?? [0, 0];
    const standsAlone = part === 'trunk' || part === 'legs' || part === 'shadow';
    if (standsAlone) return { name: part, transform: { x, y } };
    const [parentX, parentY] = pivots.get(parent) ?? [0, 0];
    return { name: part, parent, transform: { x: x - parentX, y: y - parentY } };
  });
  // A bone must come after its parent.
  bones.sort((a, b) => Number('parent' in a) - Number('parent' in b));
  const isPartPresent = (bone: { name: string }) => pivots.has(bone.name);
  const source: SkeletonSource = {
    frameRate: 24,
    name,
    version: '5.5',
    compatibleVersion: '5.5',
    armature: [
      {
        type: 'Armature',
        frameRate: 24,
        name: 'Armature',
        aabb: { x: -140, y: -350, width: 280, height: 370 },
        bone: bones,
        slot: parts.map((part) => ({
          name: part.name,
          parent: part.name,
        })),
        skin: [
          {
            slot: parts.map(({ name: part, canvas, pivotInPicture: [x, y] }) => {
              // The shadow is so soft that it is drawn in its final size.
              const scale = part === 'shadow' ? 1 : 1 / PICTURE_SCALE;
              const transform = {
                x: (canvas.width / 2 - x) * scale,
                y: (canvas.height / 2 - y) * scale,
                scX: scale,
                scY: scale,
              };
              return { name: part, display: [{ name: part, transform }] };
            }),
          },
        ],
        animation: [
          {
            name: 'newAnimation',
            duration: ANIMATION_FRAMES,
            playTimes: 0,
            bone: [
              { name: 'trunk', translateFrame: [halfLengthKeyFrame, { ...halfLengthKeyFrame, y: 1.8 }, lastKeyFrame] },
              createSwayTrack('cape', -1.6),
              createSwayTrack('backHair', 1.2),
              createSwayTrack('head', 0.9),
              createSwayTrack('leftArm', 1.3),
              createSwayTrack('rightArm', -1.2),
              { name: 'charm', translateFrame: [halfLengthKeyFrame, { ...halfLengthKeyFrame, y: -7 }, lastKeyFrame] },
              ...[0, 1].flatMap((flameIndex) =>
                flameTongues.map(({ name: tongue, changeCount }) =>
                  createFlickerTrack(`${tongue}${flameIndex}`, changeCount),
                ),
              ),
            ].filter(isPartPresent),
          },
        ],
        defaultActions: [{ gotoAndPlay: 'newAnimation' }],
      },
    ],
  };
  return { source, parts };
};

/** By the letters of their classes in the files' names. */
const heroCreators = { Z: createWarrior, F: createWizard, D: createTaoist };

const ROLE_COST_MS = 4000;
const sexesByName = { Male: MALE, Female: FEMALE } as const;

/** The six people of the role view. */
export const jobs: readonly ArtJob[] = Object.entries(sexesByName).flatMap(([sexName, sex]) =>
  Object.entries(heroCreators).map(([classLetter, createHero]) => {
    const name = `${sexName}${classLetter}`;
    return skeletonJob(`roleAni/${name}`, name, () => createRoleSkeleton(name, createHero(sex)), ROLE_COST_MS);
  }),
);
