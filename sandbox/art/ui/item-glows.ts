import { itemGlows } from '../../data/item-glows';
import type { ImageSet } from '../kit/image-set';
import { type Context, draw, radialGradient } from '../kit/paint';
import { dollSize } from './doll';

const { icon, staff } = itemGlows;
const ICON_SIZE = 50;
const SPARK_RADIUS = 9;

const spark = (g: Context, x: number, y: number, radius: number, colour: string) => {
  g.fillStyle = radialGradient(
    g,
    x,
    y,
    radius,
    [0, 'rgba(255,255,255,.95)'],
    [0.3, `rgba(${colour},.7)`],
    [1, `rgba(${colour},0)`],
  );
  g.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
};

/** Two sparks run around the icon. */
const gleam = (frame: number) =>
  draw(ICON_SIZE, ICON_SIZE, (g) => {
    const near = SPARK_RADIUS;
    const far = ICON_SIZE - SPARK_RADIUS;
    for (const start of [0, 0.5]) {
      const sidesPassed = 4 * ((start + frame / icon.count) % 1);
      const along = (sidesPassed % 1) * (far - near) + near;
      const back = ICON_SIZE - along;
      const top = [along, near] as const;
      const right = [far, along] as const;
      const bottom = [back, far] as const;
      const left = [near, back] as const;
      const [x, y] = [top, right, bottom, left][Math.floor(sidesPassed)] ?? top;
      spark(g, x, y, SPARK_RADIUS, '255,205,110');
    }
  });

/** Where the head of the staff lies on the doll, in pixels from the upper left. */
const STAFF_HEAD = [45, 65] as const;
/** The point of the doll from which the client counts the offsets of a weapon's glow. */
const ORIGIN = [93, 222] as const;

const staffLight = (frame: number) =>
  draw(...dollSize, (g) => {
    const beat = 0.5 + 0.5 * Math.sin((2 * Math.PI * frame) / staff.count);
    spark(g, ...STAFF_HEAD, 16 + 10 * beat, '130,215,255');
    for (let i = 0; i < 5; i++) {
      const turn = (2 * Math.PI * (i + frame / staff.count)) / 5;
      spark(g, STAFF_HEAD[0] + 20 * Math.cos(turn), STAFF_HEAD[1] + 20 * Math.sin(turn), 5, '190,235,255');
    }
  });

export const itemGlowPictures: ImageSet = {
  folder: 'data/itemglow',
  first: 0,
  last: staff.first + staff.count - 1,
  framesPerSheet: 20,
  frameCost: 1,
  draw: (number) => {
    if (number < icon.count) return { canvas: gleam(number) };
    return number < staff.first ? undefined : { canvas: staffLight(number - staff.first), origin: ORIGIN };
  },
};
