import { HORSE_NUMBER, WING_NUMBER } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import { horse, motionOf } from './figure/beasts';
import { hairs, hats } from './figure/headwear';
import { bareBody, dressed, posed, type Sex } from './figure/person';
import { render } from './figure/render';
import { add, limb, paint, type Solid } from './figure/solid';
import { type Outfit, outfits } from './outfits.data';
import {
  type ActorPicture,
  actorPicture,
  firstHatLook,
  forBothSexes,
  lookSet,
  type Model,
  type Moment,
  scale,
} from './people';

interface Ride {
  t: number;
  dir: number;
  horseSolids: Solid[];
  /** The same for all moments that look alike. */
  key: string;
}

/** A rider only moves while he walks, runs or stands; in all other actions he sits still. */
const rideAt = ({ action, t, dir }: Moment): Ride => {
  const isMoving = action === 'walk' || action === 'run';
  const rideTime = isMoving || action === 'stand' ? t : 0;
  const motion = motionOf(isMoving ? 'walk' : 'stand', rideTime);
  const stride = action === 'run' ? 1.7 : motion.stride;
  return {
    t: rideTime,
    dir,
    horseSolids: horse({ ...motion, stride }),
    key: `${isMoving ? action : 'stand'}${rideTime}/${dir}`,
  };
};

/** Pictures of riders or horses. Moments that look alike are drawn only once. */
const rideSet = (folder: string, look: number, draw: (ride: Ride) => ActorPicture): ImageSet => {
  const drawn = new Map<string, ActorPicture>();
  return lookSet(folder, look, (moment) => {
    const ride = rideAt(moment);
    const picture = drawn.get(ride.key) ?? draw(ride);
    drawn.set(ride.key, picture);
    return picture;
  });
};

/** The client draws the rider over the horse, so his picture leaves out what the horse's neck hides. */
const rider = (look: number, outfit: Outfit, sex: Sex) =>
  rideSet('data/l-humhorse', look, ({ t, dir, horseSolids }) => {
    const solids = posed('ride', t, dressed(outfit, sex));
    return actorPicture(render(solids, { dir, scale, hiddenBy: horseSolids }));
  });

/** Hair or a hat, without the parts that the horse and the rider hide. */
const riderHeadwear = (look: number, sex: Sex, headwear: (typeof hairs)[number]) =>
  rideSet('data/l-hairhorse', look, ({ t, dir, horseSolids }) => {
    const solids = posed('ride', t, (joints) => headwear(joints, sex));
    const hiddenBy = [...horseSolids, ...posed('ride', t, bareBody(sex))];
    return actorPicture(render(solids, { dir, scale, hiddenBy }));
  });

const featherPaints = [paint('#fff4c8'), paint('#ffd878'), paint('#ffb648')] as const;

/** Wings of light. */
const wings: Model = (body) =>
  ([-1, 1] as const).flatMap((side) =>
    Array.from({ length: 9 }, (_, i): Solid => {
      const root = add(add(body.chest, body.front, -7), body.side, side * 3);
      const spread = 1 - i / 11;
      const tip = add(add(root, body.side, side * (14 + 26 * spread)), [0, -6 - body.wind, 30 * spread - 14 + (i % 2)]);
      return limb(featherPaints[i % 3] ?? featherPaints[0], root, 2, tip, 2.6, { axis: body.front, by: 0.4 });
    }),
  );

export const imageSets: readonly ImageSet[] = [
  ...forBothSexes((sex) => [
    rider(sex, outfits.皮甲, sex),
    rider(2 + sex, outfits.重锁铠, sex),
    ...hairs.map((hair, i) => riderHeadwear(2 * i + sex, sex, hair)),
    ...hats.map((hat, i) => riderHeadwear(firstHatLook + 2 * i + sex, sex, hat)),
  ]),
  rideSet('data/l-horse', HORSE_NUMBER - 1, ({ dir, horseSolids }) =>
    actorPicture(render(horseSolids, { dir, scale, shadow: [20, 13] })),
  ),
  lookSet('data/humeffect', WING_NUMBER - 1, ({ action, t, dir }) =>
    actorPicture(render(posed(action, t, wings), { dir, scale, hiddenBy: posed(action, t, bareBody(0)) })),
  ),
];
