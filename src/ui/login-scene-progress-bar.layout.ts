import { layout } from '../engine/tree/layout';
import { text } from './kit/nodes';
import { fontSizes } from './kit/theme';

const SLICE_INSETS = { left: 12, top: 0, right: 12, bottom: 0 };

/** The bar itself, which the start-up also shows alone. */
export const loadingBar = {
  size: [640, 22],
  image: { image: 'LoginScene/main_load_bg.png', mode: 'sliced', insets: SLICE_INSETS },
  progressBar: { progress: 0 },
  children: [
    {
      name: 'Bar',
      size: [630, 12],
      image: { image: 'LoginScene/main_load$bar.png', mode: 'sliced', insets: SLICE_INSETS },
    },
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
    text('info', 0, 28, { size: fontSizes.large }, { bind: 'infoLabel' }),
  ],
});
