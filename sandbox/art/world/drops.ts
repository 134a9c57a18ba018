import { createCanvas } from '@napi-rs/canvas';
import { itemIcons } from '../../data/item-icons';
import type { ImageSet } from '../kit/image-set';
import { FULL_CIRCLE } from '../kit/paint';
import { itemIconByLooks } from '../ui/icons';

const size = 30;

/** Items as they lie on the ground: small, with a shadow. */
export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/dnitems',
    first: 0,
    last: itemIcons.length - 1,
    framesPerSheet: 200,
    options: { trim: false },
    frameCost: 1,
    draw: (looks) => {
      const icon = itemIconByLooks(looks, size);
      if (!icon) return undefined;
      const canvas = createCanvas(size + 4, size + 6);
      const g = canvas.getContext('2d');
      g.fillStyle = 'rgba(0,0,0,.32)';
      g.beginPath();
      g.ellipse(canvas.width / 2, size - 1, size * 0.42, 5, 0, 0, FULL_CIRCLE);
      g.fill();
      g.drawImage(icon, 2, 0);
      return { canvas };
    },
  },
];
