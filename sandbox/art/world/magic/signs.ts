import type { Canvas } from '@napi-rs/canvas';
import { loadFont } from '../../kit/fonts';
import { type ArtJob, pictureJob } from '../../kit/job';
import { type Context, FULL_CIRCLE, renderCanvas } from '../../kit/paint';
import { frameName } from '../../kit/sheet';
import { GROUND_Y_SCALE, type Tint, tints } from './brushes';
import { createLightBurstAnimation } from './charms';

/** Draws one moment of an animation; `progress` goes from 0 to 1. */
type RenderFrame = (progress: number) => Canvas;

/** One job for each picture of an animation, numbered from `firstFrame` to `lastFrame`. */
const createAnimationJobs = (
  folder: string,
  firstFrame: number,
  lastFrame: number,
  renderFrame: RenderFrame,
): ArtJob[] => {
  const frameCount = lastFrame - firstFrame + 1;
  return Array.from({ length: frameCount }, (_, i) => {
    const path = `resources/Animation/${folder}/${frameName(firstFrame + i)}.png`;
    return pictureJob(path, () => renderFrame(i / frameCount));
  });
};

const QUARTER_CIRCLE = FULL_CIRCLE / 4;

/** A ring of turning arcs on the ground, under the chosen target. */
const createHaloAnimation =
  ({ core, glow }: Pick<Tint, 'core' | 'glow'>): RenderFrame =>
  (progress) =>
    renderCanvas(84, 54, (g) => {
      g.translate(42, 27);
      g.scale(1, GROUND_Y_SCALE);
      for (const [radius, lineWidth, color, rotationDirection] of [
        [33, 7, `rgba(${glow},.32)`, 0],
        [33, 2.6, `rgba(${glow},1)`, 1],
        [27, 1.4, `rgba(${core},.9)`, -1],
      ] as const)
        for (let i = 0; i < 4; i++) {
          const startAngle = (i + progress * rotationDirection) * QUARTER_CIRCLE;
          // Only arcs that turn have gaps between them.
          const arcAngle = rotationDirection ? 1.15 : QUARTER_CIRCLE;
          g.beginPath();
          g.arc(0, 0, radius, startAngle, startAngle + arcAngle);
          g.lineWidth = lineWidth;
          g.strokeStyle = color;
          g.stroke();
        }
    });

const drawOutlinedText = (g: Context, text: string, x: number, y: number, size: number, color: string) => {
  g.font = loadFont('serif', size);
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  g.lineWidth = size / 5;
  g.strokeStyle = '#1c0e10';
  g.strokeText(text, x, y);
  g.fillStyle = color;
  g.fillText(text, x, y);
};

/** A word that rises from somebody. */
const createRisingWordAnimation =
  (text: string, color: string): RenderFrame =>
  (progress) =>
    renderCanvas(90, 80, (g) => {
      const fadeStart = 0.55;
      g.globalAlpha = progress > fadeStart ? 1 - (progress - fadeStart) * 1.6 : 1;
      drawOutlinedText(g, text, 45, 60 - progress * 44, 22 - progress * 3, color);
    });

/** The words "finding the way", whose letters hop one after another. */
const renderPathFindingWords: RenderFrame = (progress) =>
  renderCanvas(220, 52, (g) =>
    [...'自动寻路中'].forEach((letter, i) => {
      const hopHeight = Math.max(0, Math.sin((progress * 1.4 - i * 0.11) * FULL_CIRCLE));
      drawOutlinedText(g, letter, 34 + i * 38, 32 - hopHeight * 8, 26, hopHeight > 0.4 ? '#fff2b0' : '#ffc850');
    }),
  );

/** The flash on somebody who is hit. */
const renderHitFlash: RenderFrame = (progress) =>
  renderCanvas(110, 110, (g) => {
    g.translate(55, 55);
    createLightBurstAnimation(tints.holy, 40, 'struck')(g, progress, 0);
  });

/** Single pictures of the world's small animations. */
export const jobs: readonly ArtJob[] = [
  ...createAnimationJobs('halo', 550, 555, createHaloAnimation({ core: '255,220,190', glow: '240,60,40' })),
  ...createAnimationJobs('halo', 556, 561, createHaloAnimation({ core: '255,250,210', glow: '250,180,50' })),
  ...createAnimationJobs('moveing', 1, 12, renderPathFindingWords),
  ...createAnimationJobs('goneWord', 360, 364, createRisingWordAnimation('红毒', '#ff5a46')),
  ...createAnimationJobs('goneWord', 370, 374, createRisingWordAnimation('绿毒', '#78e650')),
  ...createAnimationJobs('goneWord', 380, 384, createRisingWordAnimation('复活', '#ffe68c')),
  ...createAnimationJobs('goneWord', 390, 394, createRisingWordAnimation('麻痹', '#d2d2dc')),
  ...createAnimationJobs('struck', 0, 5, renderHitFlash),
];
