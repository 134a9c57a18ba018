import { tween, tweens } from '../../engine/time/tween';
import { director } from '../../engine/tree/director';
import type { Node } from '../../engine/tree/node';

const MAX_OPACITY = 150;
const MIN_OPACITY = 100;

/** Dims the mask and brightens it again, for as long as it is shown. */
function pulse(mask: Node) {
  const isBright = Math.round(mask.opacity) === MAX_OPACITY;
  tween(mask)
    .to(1, { opacity: isBright ? MIN_OPACITY : MAX_OPACITY }, { easing: 'circInOut' })
    .call(() => {
      if (mask.active) pulse(mask);
    })
    .start();
}

/** Shows or hides the pulsing red mask at the edges of the screen, which warns of low health. */
export function showDangerMask(isShown: boolean) {
  const mask = director.find('Canvas/dangerMask');
  if (!mask || mask.active === isShown) return;
  mask.active = isShown;
  tweens.stopByTarget(mask);
  if (!isShown) return;
  mask.opacity = MAX_OPACITY;
  pulse(mask);
}
