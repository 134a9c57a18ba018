import type { Canvas } from '@napi-rs/canvas';
import { drawMedallion } from '../kit/lacquer';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../kit/paint';
import { daylight } from '../sculpt/light';
import { projectPoint, renderModel } from '../sculpt/render';
import type { Sex } from '../world/hero/hero';
import { createTaoist } from '../world/hero/taoist';
import { createWarrior } from '../world/hero/warrior';
import { createWizard } from '../world/hero/wizard';
import { createRecipe, type Recipe } from './recipes';

const camera = { pixelsPerUnit: 4.4, yaw: -0.22, tilt: 0.04, lighting: daylight };
/** Pixels for a unit of the model in `drawPlayerBust`, whose picture is 100 pixels wide and high. */
const BUST_PIXELS_PER_UNIT = 2.1;
const heroFactoriesByJob = [createWarrior, createWizard, createTaoist];

interface RenderedBust {
  canvas: Canvas;
  /** Where the tip of the chin lies on the canvas, in pixels. */
  chin: readonly [number, number];
}
const bustCache = new Map<string, RenderedBust>();

/** Head and shoulders of the figures in the role view, where players choose their character. */
const renderPlayerBust = (sex: Sex, job: number): RenderedBust => {
  const key = `${sex}${job}`;
  const cached = bustCache.get(key);
  if (cached) return cached;
  const { layers } = (heroFactoriesByJob[job] ?? createWarrior)(sex);
  const parts = [...(layers.backHair ?? []), ...(layers.trunk ?? []), ...(layers.head ?? [])];
  const { canvas, foot } = renderModel(parts, camera);
  const [chinX, chinY] = projectPoint([0, 154, 4], camera);
  const bust: RenderedBust = { canvas, chin: [foot[0] + chinX, foot[1] + chinY] };
  bustCache.set(key, bust);
  return bust;
};

/** Face and shoulders of a player on a field of 100 by 100: sex 0 is a man; jobs are warrior, wizard and Taoist. */
export const drawPlayerBust = (g: Context, sex: Sex, job: number) => {
  const { canvas, chin } = renderPlayerBust(sex, job);
  const scale = BUST_PIXELS_PER_UNIT / camera.pixelsPerUnit;
  g.drawImage(canvas, 50 - chin[0] * scale, 78 - chin[1] * scale, canvas.width * scale, canvas.height * scale);
};

/** Face and shoulders of a player on a medallion. */
export const playerPortrait = (size: number, sex: Sex, job: number): Recipe =>
  createRecipe(size, size, (g) => {
    drawMedallion(g, size / 2, size / 2, size / 2 - 0.5);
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
