import { itemGlows } from '../../data/item-glows';
import type { ImageSet } from '../kit/image-set';
import { type Context, FULL_CIRCLE, radialGradient, renderCanvas } from '../kit/paint';
import { dollSize } from './doll';

const { icon: iconGlow, staff: staffGlow } = itemGlows;
/** Width and height in pixels. */
const ICON_SIZE = 50;
const SPARK_RADIUS = 9;

/** `color` is "red,green,blue". */
const drawSpark = (g: Context, x: number, y: number, radius: number, color: string) => {
  g.fillStyle = radialGradient(
    g,
    x,
    y,
    radius,
    [0, 'rgba(255,255,255,.95)'],
    [0.3, `rgba(${color},.7)`],
    [1, `rgba(${color},0)`],
  );
  g.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
};

/** Two sparks that run clockwise around the edge of an icon. */
const renderIconGlow = (frame: number) =>
  renderCanvas(ICON_SIZE, ICON_SIZE, (g) => {
    const min = SPARK_RADIUS;
    const max = ICON_SIZE - SPARK_RADIUS;
    for (const startProgress of [0, 0.5]) {
      const sidesPassed = 4 * ((startProgress + frame / iconGlow.count) % 1);
      const forward = (sidesPassed % 1) * (max - min) + min;
      const backward = ICON_SIZE - forward;
      const onTop = [forward, min] as const;
      const onRight = [max, forward] as const;
      const onBottom = [backward, max] as const;
      const onLeft = [min, backward] as const;
      const [x, y] = [onTop, onRight, onBottom, onLeft][Math.floor(sidesPassed)] ?? onTop;
      drawSpark(g, x, y, SPARK_RADIUS, '255,205,110');
    }
  });

/** Where the head of the staff lies on the doll, in pixels from the upper left. */
const staffHead = [45, 65] as const;
/** The point of the doll from which the client counts the offsets of a weapon's glow. */
const weaponGlowOrigin = [93, 222] as const;

/** A pulsing light on the head of the staff, with sparks that circle it. */
const renderStaffGlow = (frame: number) =>
  renderCanvas(...dollSize, (g) => {
    const pulse = 0.5 + 0.5 * Math.sin((FULL_CIRCLE * frame) / staffGlow.count);
    drawSpark(g, ...staffHead, 16 + 10 * pulse, '130,215,255');
    const sparkCount = 5;
    for (let i = 0; i < sparkCount; i++) {
      const angle = (FULL_CIRCLE * (i + frame / staffGlow.count)) / sparkCount;
      drawSpark(g, staffHead[0] + 20 * Math.cos(angle), staffHead[1] + 20 * Math.sin(angle), 5, '190,235,255');
    }
  });

export const itemGlowImageSet: ImageSet = {
  folder: 'data/itemglow',
  first: 0,
  last: staffGlow.first + staffGlow.count - 1,
  framesPerSheet: 20,
  frameCostMs: 1,
  draw: (imageNumber) => {
    if (imageNumber < iconGlow.count) return { canvas: renderIconGlow(imageNumber) };
    if (imageNumber < staffGlow.first) return undefined;
    return { canvas: renderStaffGlow(imageNumber - staffGlow.first), origin: weaponGlowOrigin };
  },
};
