import { layout } from '../engine/layout';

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
    {
      name: 'info',
      at: [0, 28],
      label: { size: 18, color: '#f2dcae', outline: { color: '#1d0a05', width: 3 } },
      bind: 'infoLabel',
    },
  ],
});
