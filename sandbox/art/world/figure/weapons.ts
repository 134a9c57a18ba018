import { FULL_CIRCLE } from '../../kit/paint';
import { addScaled, cross, normalize } from '../../kit/vector';
import type { Pose } from './pose';
import { createMaterial, createRoundCone, createSphere, type Flattening, type Point, type Solid } from './solid';

/** Their numbers for the client are in `data/cast.ts`. */
export type WeaponKind = 'stick' | 'sword' | 'axe' | 'broadsword' | 'longsword' | 'staff';

/** The weapon in the right hand. */
export const createWeapon = (kind: WeaponKind, { hand, bladeDirection, front, up }: Pose): Solid[] => {
  const grip = hand[1];
  // The edge lies in the plane of the blow.
  const isBladeUpright = Math.abs(bladeDirection[2]) > 0.9;
  const flatSideDirection = normalize(cross(bladeDirection, isBladeUpright ? front : up));
  const edgeDirection = normalize(cross(flatSideDirection, bladeDirection));
  const weaponPoint: WeaponPoint = (along, towardsEdge = 0) =>
    addScaled(addScaled(grip, bladeDirection, along), edgeDirection, towardsEdge);
  return weaponModels[kind](weaponPoint, { axis: flatSideDirection, factor: 0.35 });
};

/** Finds a point of the weapon by its distances from the hand, along the blade and towards its edge. */
type WeaponPoint = (along: number, towardsEdge?: number) => Point;
type WeaponModel = (weaponPoint: WeaponPoint, flattening: Flattening) => Solid[];

const leather = createMaterial('#5a3522');
const gold = createMaterial('#e0b04a', 0.9);
const steel = createMaterial('#c4d0dc', 1);
const blueSteel = createMaterial('#8fc4e8', 1);
const wood = createMaterial('#a8743c');
const red = createMaterial('#c8322a');

const createHilt = (weaponPoint: WeaponPoint, guardHalfLength: number): Solid[] => [
  createRoundCone(leather, weaponPoint(-5), 1.2, weaponPoint(3), 1.2),
  createSphere(gold, weaponPoint(-5.6), 1.8),
  createRoundCone(gold, weaponPoint(3.6, -guardHalfLength), 1.3, weaponPoint(3.6, guardHalfLength), 1.3),
];

const weaponModels: Record<WeaponKind, WeaponModel> = {
  stick: (weaponPoint, flattening) => [
    ...createHilt(weaponPoint, 3),
    createRoundCone(wood, weaponPoint(4), 2.2, weaponPoint(26), 1.6, flattening),
    createSphere(wood, weaponPoint(27), 1.2),
  ],
  sword: (weaponPoint, flattening) => [
    ...createHilt(weaponPoint, 4.4),
    createRoundCone(steel, weaponPoint(4), 2.7, weaponPoint(28), 2, flattening),
    createRoundCone(steel, weaponPoint(28), 2, weaponPoint(33), 0.4, flattening),
  ],
  axe: (weaponPoint, flattening) => [
    createRoundCone(wood, weaponPoint(-9), 1.4, weaponPoint(27), 1.4),
    createRoundCone(steel, weaponPoint(21, 1), 2.4, weaponPoint(22, 7), 6, flattening),
    createRoundCone(steel, weaponPoint(22, -1), 1.8, weaponPoint(22, -6), 0.8, flattening),
    createSphere(gold, weaponPoint(28), 1.8),
  ],
  broadsword: (weaponPoint, flattening) => [
    ...createHilt(weaponPoint, 5.4),
    createRoundCone(steel, weaponPoint(4), 3, weaponPoint(27, 1.4), 4.6, flattening),
    createRoundCone(steel, weaponPoint(27, 1.4), 4.6, weaponPoint(36, -2), 0.5, flattening),
    createRoundCone(gold, weaponPoint(6, -2.4), 1, weaponPoint(26, -3), 0.9),
    createRoundCone(red, weaponPoint(-6), 1.2, weaponPoint(-11, -3), 1.6),
  ],
  longsword: (weaponPoint, flattening) => [
    ...createHilt(weaponPoint, 3.2),
    createRoundCone(blueSteel, weaponPoint(4), 1.9, weaponPoint(33), 1.3, flattening),
    createRoundCone(blueSteel, weaponPoint(33), 1.3, weaponPoint(38), 0.3, flattening),
    createRoundCone(red, weaponPoint(-6), 1, weaponPoint(-12, 2), 1.5),
  ],
  staff: (weaponPoint) => [
    createRoundCone(wood, weaponPoint(-22), 1.5, weaponPoint(24), 1.7),
    createRoundCone(gold, weaponPoint(23), 2.2, weaponPoint(26), 2.6),
    createSphere(createMaterial('#57c8f0', 0.9), weaponPoint(30.5), 3.8),
    createRoundCone(gold, weaponPoint(26, -3), 1, weaponPoint(33, -4.4), 0.7),
    createRoundCone(gold, weaponPoint(26, 3), 1, weaponPoint(33, 4.4), 0.7),
  ],
};

/** A round shield on the left forearm. */
export const createShield = ({ hand, side, front }: Pose): Solid[] => {
  const up: Point = [0, 0, 1];
  const outwards = normalize(addScaled(addScaled([0, 0, 0], side, -1), front, 0.55));
  const across = normalize(cross(outwards, up));
  const center = addScaled(hand[0], outwards, 2.5);
  const studCount = 8;
  const studs = Array.from({ length: studCount }, (_, i) => {
    const angle = (i / studCount) * FULL_CIRCLE;
    const onRim = addScaled(addScaled(center, across, Math.cos(angle) * 7.6), up, Math.sin(angle) * 7.6);
    return createSphere(gold, addScaled(onRim, outwards, 1.2), 1.3);
  });
  return [
    createSphere(createMaterial('#8a3a2a'), center, 9.5, { axis: outwards, factor: 0.2 }),
    createSphere(gold, addScaled(center, outwards, 0.5), 3.4, { axis: outwards, factor: 0.7 }),
    ...studs,
  ];
};
