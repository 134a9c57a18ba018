import { daylight } from '../sculpt/light';
import { trace } from '../sculpt/trace';
import type { Sex } from '../world/hero/body';
import { commoner } from '../world/hero/commoner';
import { paintFace } from '../world/hero/face';
import { painted, type Recipe } from './recipes';

const camera = { scale: 1.34, tilt: 0.04, lighting: daylight };

/** A man (sex 0) or woman in linen, or in the festive dress that fashion shows; worn things are laid on it. */
export const doll = (sex: Sex, dress: 'plain' | 'fashion'): Recipe =>
  painted(160, 260, (g) => {
    const { canvas, foot } = trace(commoner(sex, dress === 'fashion'), camera);
    const own = canvas.getContext('2d');
    own.translate(...foot);
    paintFace(own, sex, camera);
    g.drawImage(canvas, 80 - foot[0], 256 - foot[1]);
  });
