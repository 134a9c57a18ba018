import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { ArtJob } from '../../kit/job';
import { radialGradient } from '../../kit/paint';
import type { Point } from '../../sculpt/form';
import { project, surroundings, trace } from '../../sculpt/trace';
import { type Hero, type PartName, partNames } from '../hero/hero';
import { taoist } from '../hero/taoist';
import { warrior } from '../hero/warrior';
import { wizard } from '../hero/wizard';
import { skeletonJob } from './atlas';
import type { SkeletonSource } from './encode';
import { tongue } from './fire';

/** Pixels for a centimetre in the role view. */
const size = 1.74;
/** The pictures are so many times larger, for large screens. */
const finer = 1.5;
const camera = { scale: size * finer, turn: -0.28, tilt: 0.06 };
/** Where a point of the model lies in the role view. */
const placeInView = (point: Point) => {
  const [x, y] = project(point, camera);
  return [x / finer, y / finer] as const;
};

interface MovingPart {
  name: string;
  parent?: PartName;
  canvas: Canvas;
  /** The point of the model around which the part turns. */
  pivot: Point;
  /** The same point in the part's picture. */
  pivotInPicture: readonly [number, number];
}

const pivotsOf = ({ shoulders }: Hero): Record<PartName, Point> => ({
  cape: [0, 148, -8],
  backHair: [0, 152, -2],
  legs: [0, 0, 0],
  trunk: [0, 100, 0],
  leftArm: shoulders[0],
  rightArm: shoulders[1],
  head: [0, 152, -2],
  charm: [shoulders[1][0], 100, 0],
});

const shadow = () => {
  const canvas = createCanvas(150, 40);
  const g = canvas.getContext('2d');
  g.scale(1, 40 / 150);
  g.fillStyle = radialGradient(g, 75, 75, 75, [0.3, 'rgba(10,4,8,.62)'], [1, 'rgba(10,4,8,0)']);
  g.fillRect(0, 0, 150, 150);
  return canvas;
};

const partsOf = (hero: Hero): MovingPart[] => {
  const pivots = pivotsOf(hero);
  const near = surroundings(Object.values(hero.parts).flat());
  const parts = partNames.flatMap((name): MovingPart[] => {
    const pieces = hero.parts[name];
    if (!pieces) return [];
    const { canvas, foot } = trace(pieces, camera, near);
    const [x, y] = project(pivots[name], camera);
    return [{ name, canvas, pivot: pivots[name], pivotInPicture: [foot[0] + x, foot[1] + y] }];
  });
  const flames = (hero.flames ?? []).flatMap(({ at, high }, i) =>
    tongues.map(({ name, share, lean }): MovingPart => {
      const canvas = tongue(Math.round(high * size * finer * share), lean);
      const parent = i ? 'leftArm' : 'rightArm';
      return {
        name: `${name}${i}`,
        parent,
        canvas,
        pivot: at,
        pivotInPicture: [canvas.width / 2, canvas.height * 0.97],
      };
    }),
  );
  return [{ name: 'shadow', canvas: shadow(), pivot: [0, 0, 0], pivotInPicture: [75, 20] }, ...parts, ...flames];
};

/** Frames of the whole animation. */
const length = 72;
const ease = { tweenEasing: 0 };
const half = { ...ease, duration: length / 2 };
const end = { duration: 0 };
const sway = (name: string, angle: number) => ({
  name,
  rotateFrame: [half, { ...half, rotate: angle }, end],
});

/** Each flame consists of two tongues, which leap and lean at their own pace. `share` is their part of its height. */
const tongues = [
  { name: 'flame', share: 1, lean: 0.5, beats: 6 },
  { name: 'lick', share: 0.72, lean: -0.7, beats: 8 },
] as const;

const flicker = (name: string, beats: number) => {
  const moments = Array.from({ length: beats + 1 }, (_, i) => ({
    ...ease,
    duration: i === beats ? 0 : length / beats,
    isHigh: i % 2 === 1,
  }));
  return {
    name,
    rotateFrame: moments.map(({ isHigh, ...frame }) => ({ ...frame, rotate: isHigh ? 7 : -5 })),
    scaleFrame: moments.map(({ isHigh, ...frame }) => ({
      ...frame,
      x: isHigh ? 0.88 : 1.08,
      y: isHigh ? 1.18 : 0.88,
    })),
  };
};

/** A person who breathes: the trunk rises; head, arms and all that hangs sway a little. */
const role = (name: string, hero: Hero) => {
  const parts = partsOf(hero);
  const places = new Map(parts.map((part) => [part.name, placeInView(part.pivot)]));
  const bones = parts.map(({ name: part, parent = 'trunk' }) => {
    const [x, y] = places.get(part) ?? [0, 0];
    const standsAlone = part === 'trunk' || part === 'legs' || part === 'shadow';
    if (standsAlone) return { name: part, transform: { x, y } };
    const [parentX, parentY] = places.get(parent) ?? [0, 0];
    return { name: part, parent, transform: { x: x - parentX, y: y - parentY } };
  });
  // A bone must come after its parent.
  bones.sort((a, b) => Number('parent' in a) - Number('parent' in b));
  const present = (bone: { name: string }) => places.has(bone.name);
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
              const scale = part === 'shadow' ? 1 : 1 / finer;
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
            duration: length,
            playTimes: 0,
            bone: [
              { name: 'trunk', translateFrame: [half, { ...half, y: 1.8 }, end] },
              sway('cape', -1.6),
              sway('backHair', 1.2),
              sway('head', 0.9),
              sway('leftArm', 1.3),
              sway('rightArm', -1.2),
              { name: 'charm', translateFrame: [half, { ...half, y: -7 }, end] },
              ...[0, 1].flatMap((i) => tongues.map(({ name: flame, beats }) => flicker(`${flame}${i}`, beats))),
            ].filter(present),
          },
        ],
        defaultActions: [{ gotoAndPlay: 'newAnimation' }],
      },
    ],
  };
  return { source, parts };
};

const people = { Z: warrior, F: wizard, D: taoist };

/** The six people of the role view. */
export const jobs: readonly ArtJob[] = (['Male', 'Female'] as const).flatMap((sexName, i) => {
  const sex = i === 0 ? 0 : 1;
  return Object.entries(people).map(([letter, make]) => {
    const name = `${sexName}${letter}`;
    return skeletonJob(`roleAni/${name}`, name, () => role(name, make(sex)), 4000);
  });
});
