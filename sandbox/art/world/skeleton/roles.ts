import type { ArtJob } from '../../kit/job';
import { hats } from '../figure/headwear';
import { dressed, type Outfit, type Sex } from '../figure/person';
import { type Joints, joints } from '../figure/pose';
import { project, render } from '../figure/render';
import { add, between, type Point, type Solid } from '../figure/solid';
import { type WeaponKind, weapon } from '../figure/weapons';
import { outfits } from '../people';
import { skeletonJob } from './atlas';
import type { SkeletonSource } from './encode';
import { paintFace } from './face';

const view = { dir: 4.15, scale: 3.9 };

/** Parts from back to front, each with the bone that turns it. */
const partNames = ['cape', 'backHair', 'legs', 'trunk', 'leftArm', 'rightArm', 'head'] as const;
type PartName = (typeof partNames)[number];

const far = (a: Point, b: Point) => Math.hypot(...add(a, b, -1));

/** Distance to an arm, from the middle of the upper arm to the hand. */
const toArm = (p: Point, body: Joints, i: 0 | 1) => {
  const upper = between(body.shoulder[i], body.elbow[i], 0.5);
  return Math.min(
    ...[0, 0.5, 1].flatMap((t) => [
      far(p, between(upper, body.elbow[i], t)),
      far(p, between(body.elbow[i], body.hand[i], t)),
    ]),
  );
};

const partOf = ({ a, b }: Solid, body: Joints): PartName => {
  const middle = between(a, b, 0.5);
  if (middle[2] > body.neck[2] + 2) return 'head';
  if (middle[1] < body.hips[1] - 6.5 && far(a, b) > 15) return 'cape';
  for (const i of [0, 1] as const)
    if (toArm(middle, body, i) < 6.2 && far(b, body.hips) > 12) return i ? 'rightArm' : 'leftArm';
  return middle[2] < body.hips[2] + 2.5 ? 'legs' : 'trunk';
};

/** Heads are smaller than on the field, where they must be seen from afar. */
const headScale = 0.84;
const sizeOf = (part: PartName) => ({
  ...view,
  scale: view.scale * (part === 'head' || part === 'backHair' ? headScale : 1),
});

interface Role {
  name: string;
  sex: Sex;
  outfit: Outfit;
  hat: number;
  holds: WeaponKind;
}

const jobs = [
  { letter: 'Z', outfit: outfits.重锁铠, hat: 0, holds: 'broadsword' },
  { letter: 'F', outfit: outfits.星纹法袍, hat: 1, holds: 'staff' },
  { letter: 'D', outfit: outfits.清风道袍, hat: 2, holds: 'longsword' },
] as const;

const still = { duration: 24, tweenEasing: 0 };

/** A person who breathes: the trunk rises, head, arms and cape sway a little. */
const role = ({ name, sex, outfit, hat, holds }: Role) => {
  const body = joints('pose', 0);
  const headwear = hats[hat];
  if (!headwear) throw new Error(`Nothing to wear for ${name}`);
  const groups = new Map<PartName, Solid[]>(partNames.map((part) => [part, []]));
  for (const solid of dressed(outfit, sex, true)(body)) groups.get(partOf(solid, body))?.push(solid);
  for (const solid of headwear(body, sex)) {
    const hangs = solid.b[2] < body.neck[2] + 2 && solid.b[1] < body.head[1] - 4;
    groups.get(hangs ? 'backHair' : 'head')?.push(solid);
  }
  groups.get('rightArm')?.push(...weapon(holds, body));

  const pivots: Record<PartName, Point> = {
    cape: add(body.chest, [0, 0, 6]),
    legs: [0, 0, 0],
    trunk: body.hips,
    leftArm: body.shoulder[0],
    rightArm: body.shoulder[1],
    head: body.neck,
    backHair: body.neck,
  };
  const present = partNames.filter((part) => groups.get(part)?.length);
  const drawn = present.map((part) => {
    const { canvas, foot } = render(groups.get(part) ?? [], {
      ...sizeOf(part),
      ...(part === 'legs' && { shadow: [19, 9] }),
    });
    if (part === 'head') {
      const g = canvas.getContext('2d');
      g.translate(...foot);
      paintFace(g, sex, (r, u) => project(add(body.head, [r, 6.4, u]), sizeOf('head')));
    }
    const [x, y] = project(pivots[part], sizeOf(part));
    return { name: part, canvas, at: { x: canvas.width / 2 - foot[0] - x, y: canvas.height / 2 - foot[1] - y } };
  });
  const place = (part: PartName, parent?: PartName) => {
    const [x, y] = project(pivots[part], view);
    const [px, py] = parent ? project(pivots[parent], view) : [0, 0];
    return { x: x - px, y: y - py };
  };
  const sway = (part: PartName, angle: number) => ({
    name: part,
    rotateFrame: [still, { ...still, rotate: angle }, { duration: 0 }],
  });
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
        bone: [
          { name: 'legs', transform: place('legs') },
          { name: 'trunk', transform: place('trunk') },
          ...(['cape', 'backHair', 'leftArm', 'rightArm', 'head'] as const).map((part) => ({
            name: part,
            parent: 'trunk',
            transform: place(part, 'trunk'),
          })),
        ],
        slot: present.map((part) => ({ name: part, parent: part })),
        skin: [{ slot: drawn.map(({ name: part, at }) => ({ name: part, display: [{ name: part, transform: at }] })) }],
        animation: [
          {
            name: 'newAnimation',
            duration: 48,
            playTimes: 0,
            bone: [
              { name: 'trunk', translateFrame: [still, { ...still, y: 3 }, { duration: 0 }] },
              sway('cape', 2.5),
              sway('leftArm', 2.5),
              sway('rightArm', -3),
              sway('head', 1.5),
              sway('backHair', 2),
            ],
          },
        ],
        defaultActions: [{ gotoAndPlay: 'newAnimation' }],
      },
    ],
  };
  return { source, parts: drawn };
};

/** The six people of the role view. */
export const roleJobs: readonly ArtJob[] = (['Male', 'Female'] as const).flatMap((sexName, sex) =>
  jobs.map(({ letter, ...equipment }) => {
    const name = `${sexName}${letter}`;
    return skeletonJob(`roleAni/${name}`, name, () => role({ name, sex: sex === 0 ? 0 : 1, ...equipment }));
  }),
);
