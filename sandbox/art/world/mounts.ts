import { horseNumber, wingNumber } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import { horse, motionOf } from './figure/beasts';
import { hairs, hats } from './figure/headwear';
import { bareBody, dressed, posed, type Sex } from './figure/person';
import { render } from './figure/render';
import { add, limb, paint, type Solid } from './figure/solid';
import { type Outfit, outfits } from './outfits.data';
import { both, firstHatLook, lookSet, type Moment, scale, standing } from './people';

/** A rider only moves while he walks, runs or stands; in all other actions he sits still. */
const ridden = ({ action, t, dir }: Moment) => {
  const moves = action === 'walk' || action === 'run';
  const moment = moves || action === 'stand' ? t : 0;
  const motion = motionOf(moves ? 'walk' : 'stand', moment);
  return {
    t: moment,
    dir,
    key: `${moves ? action : 'stand'}${moment}/${dir}`,
    steed: horse({ ...motion, stride: action === 'run' ? 1.7 : motion.stride }),
  };
};

type Drawing = ReturnType<typeof standing>;

const riding = (folder: string, look: number, draw: (moment: ReturnType<typeof ridden>) => Drawing): ImageSet => {
  const drawn = new Map<string, Drawing>();
  return lookSet(folder, look, (moment) => {
    const at = ridden(moment);
    const picture = drawn.get(at.key) ?? draw(at);
    drawn.set(at.key, picture);
    return picture;
  });
};

/** The client draws the rider over the horse, so his picture leaves out what the horse's neck hides. */
const rider = (look: number, outfit: Outfit, sex: Sex) =>
  riding('data/l-humhorse', look, ({ t, dir, steed }) => {
    const solids = posed('ride', t, dressed(outfit, sex));
    return standing(render(solids, { dir, scale, hiddenBy: steed }));
  });

const onRider = (look: number, sex: Sex, make: (typeof hairs)[number]) =>
  riding('data/l-hairhorse', look, ({ t, dir, steed }) =>
    standing(
      render(
        posed('ride', t, (joints) => make(joints, sex)),
        {
          dir,
          scale,
          hiddenBy: [...steed, ...posed('ride', t, bareBody(sex))],
        },
      ),
    ),
  );

const feather = [paint('#fff4c8'), paint('#ffd878'), paint('#ffb648')] as const;

/** Wings of light. */
const wings: Parameters<typeof posed>[2] = (body) =>
  ([-1, 1] as const).flatMap((s) =>
    Array.from({ length: 9 }, (_, k): Solid => {
      const root = add(add(body.chest, body.front, -7), body.side, s * 3);
      const spread = 1 - k / 11;
      const tip = add(add(root, body.side, s * (14 + 26 * spread)), [0, -6 - body.wind, 30 * spread - 14 + (k % 2)]);
      return limb(feather[k % 3] ?? feather[0], root, 2, tip, 2.6, { axis: body.front, by: 0.4 });
    }),
  );

export const imageSets: readonly ImageSet[] = both((sex) => [
  rider(sex, outfits.皮甲, sex),
  rider(2 + sex, outfits.重锁铠, sex),
  ...hairs.map((make, i) => onRider(2 * i + sex, sex, make)),
  ...hats.map((make, i) => onRider(firstHatLook + 2 * i + sex, sex, make)),
]).concat(
  riding('data/l-horse', horseNumber - 1, ({ dir, steed }) =>
    standing(render(steed, { dir, scale, shadow: [20, 13] })),
  ),
  lookSet('data/humeffect', wingNumber - 1, ({ action, t, dir }) =>
    standing(render(posed(action, t, wings), { dir, scale, hiddenBy: posed(action, t, bareBody(0)) })),
  ),
);
