import { layout } from '../engine/tree/layout';
import { fontSizes } from './kit/look';
import { text } from './kit/nodes';

const insets = { left: 12, top: 0, right: 12, bottom: 0 };

/** The bar itself, which the start-up also shows alone. */
export const loadingBar = {
  size: [640, 22],
  image: { image: 'LoginScene/main_load_bg.png', mode: 'sliced', insets },
  progressBar: { progress: 0 },
  children: [
    { name: 'Bar', size: [630, 12], image: { image: 'LoginScene/main_load$bar.png', mode: 'sliced', insets } },
  ],
} as const;

export const loginSceneProgressBarLayout = layout({
  name: 'LoginSceneProgressBar',
  size: [640, 60],
  children: [
    {
      name: 'progress',
      ...loadingBar,
      bind: 'progressNode',
    },
    text('info', 0, 28, { size: fontSizes.word }, { bind: 'infoLabel' }),
  ],
});
