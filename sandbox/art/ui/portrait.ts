import type { Canvas } from '@napi-rs/canvas';
import { medallion } from '../kit/lacquer';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../kit/paint';
import { daylight } from '../sculpt/light';
import { project, trace } from '../sculpt/trace';
import type { Sex } from '../world/hero/hero';
import { taoist } from '../world/hero/taoist';
import { warrior } from '../world/hero/warrior';
import { wizard } from '../world/hero/wizard';
import { painted, type Recipe } from './recipes';

const camera = { scale: 4.4, turn: -0.22, tilt: 0.04, lighting: daylight };
/** Pixels for a unit of the model on the field of `drawPlayerBust`. */
const FIELD_SCALE = 2.1;
const heroes = [warrior, wizard, taoist];

interface Likeness {
  canvas: Canvas;
  /** Where the tip of the chin lies on the canvas, in pixels. */
  chin: readonly [number, number];
}
const cache = new Map<string, Likeness>();

/** Head and shoulders of the figures in the role view, where players choose their character. */
const likeness = (sex: Sex, job: number): Likeness => {
  const key = `${sex}${job}`;
  const cached = cache.get(key);
  if (cached) return cached;
  const { parts } = (heroes[job] ?? warrior)(sex);
  const pieces = [...(parts.backHair ?? []), ...(parts.trunk ?? []), ...(parts.head ?? [])];
  const { canvas, foot } = trace(pieces, camera);
  const [chinX, chinY] = project([0, 154, 4], camera);
  const drawn: Likeness = { canvas, chin: [foot[0] + chinX, foot[1] + chinY] };
  cache.set(key, drawn);
  return drawn;
};

/** Face and shoulders of a player on a field of 100 by 100: sex 0 is a man; jobs are warrior, wizard and Taoist. */
export const drawPlayerBust = (g: Context, sex: Sex, job: number) => {
  const { canvas, chin } = likeness(sex, job);
  const scale = FIELD_SCALE / camera.scale;
  g.drawImage(canvas, 50 - chin[0] * scale, 78 - chin[1] * scale, canvas.width * scale, canvas.height * scale);
};

/** Face and shoulders of a player on a medallion. */
export const portrait = (size: number, sex: Sex, job: number): Recipe =>
  painted(size, size, (g) => {
    medallion(g, size / 2, size / 2, size / 2 - 0.5);
    paintAndRestore(g, () => {
      g.beginPath();
      g.arc(size / 2, size / 2, size * 0.42, 0, FULL_CIRCLE);
      g.clip();
      g.fillStyle = radialGradient(
        g,
        size / 2,
        size * 0.4,
        size * 0.5,
        [0, '#c08a5a'],
        [0.6, '#74402c'],
        [1, '#3a1a16'],
      );
      g.fillRect(0, 0, size, size);
      g.translate(size * 0.08, size * 0.06);
      g.scale((size * 0.84) / 100, (size * 0.84) / 100);
      drawPlayerBust(g, sex, job);
    });
  });
