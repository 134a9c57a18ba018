import { Config } from '../defs/config';
import { Animationmodule } from '../res/animation/animation-module';
import { windowLayer } from './window-layer';

/**
 * Shows, below all windows, that the own actor fights or walks by itself. The animation stays until somebody removes it
 * by its name.
 */
export function showActivityIndicator(animationName: string, frames: { path: string; start: number; end: number }) {
  const layer = windowLayer();
  if (!layer || Animationmodule.hasAni(layer, animationName)) return;
  // In the alternate set of windows, the drug bar below it lies higher.
  const position = { x: 0, y: Config.isAlt ? -85 : -115 };
  const indicator = Animationmodule.playframe({ root: layer, ...frames, time: 100, position });
  if (!indicator) return;
  indicator.name = animationName;
  indicator.node.siblingIndex = 0;
}
