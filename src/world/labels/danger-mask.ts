import { tween, tweens } from '../../engine/time/tween';
import { director } from '../../engine/tree/director';
import type { Node } from '../../engine/tree/node';

const BRIGHT = 150;
const DIM = 100;

function pulse(mask: Node) {
  const isBright = Math.round(mask.opacity) === BRIGHT;
  tween(mask)
    .to(1, { opacity: isBright ? DIM : BRIGHT }, { easing: 'circInOut' })
    .call(() => {
      if (mask.active) pulse(mask);
    })
    .start();
}

/** Shows or hides the pulsing red mask at the edges of the screen. */
export function showDanger(on: boolean) {
  const mask = director.find('Canvas/dangerMask');
  if (!mask || mask.active === on) return;
  mask.active = on;
  tweens.stopOf(mask);
  if (!on) return;
  mask.opacity = BRIGHT;
  pulse(mask);
}
