import { createCanvas } from '@napi-rs/canvas';
import { itemIcons } from '../../data/item-icons';
import type { ImageSet } from '../kit/image-set';
import { FULL_CIRCLE } from '../kit/paint';
import { renderItemIconByLooks } from '../ui/icons';

const ICON_SIZE_PIXELS = 30;

/** Items as they lie on the ground: small, with a shadow. */
export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/dnitems',
    first: 0,
    last: itemIcons.length - 1,
    framesPerSheet: 200,
    options: { trim: false },
    frameCostMs: 1,
    draw: (looks) => {
      const icon = renderItemIconByLooks(looks, ICON_SIZE_PIXELS);
      if (!icon) return undefined;
      const canvas = createCanvas(ICON_SIZE_PIXELS + 4, ICON_SIZE_PIXELS + 6);
      const g = canvas.getContext('2d');
      g.fillStyle = 'rgba(0,0,0,.32)';
      g.beginPath();
      g.ellipse(canvas.width / 2, ICON_SIZE_PIXELS - 1, ICON_SIZE_PIXELS * 0.42, 5, 0, 0, FULL_CIRCLE);
      g.fill();
      g.drawImage(icon, 2, 0);
      return { canvas };
    },
  },
];
