import { Config } from '../defs/config';
import { Animationmodule } from '../res/animation/animation-module';
import { windowLayer } from './window-layer';

/** Shows, below all windows, what the own actor does automatically, until the animation `name` is removed. */
export function showActivityIndicator(animationName: string, frames: { path: string; start: number; end: number }) {
  const layer = windowLayer();
  if (!layer || Animationmodule.hasAni(layer, animationName)) return;
  // In the alternate set the drug bar lies higher.
  const position = { x: 0, y: Config.isAlt ? -85 : -115 };
  const indicator = Animationmodule.playframe({ root: layer, ...frames, time: 100, position });
  if (!indicator) return;
  indicator.name = animationName;
  indicator.node.siblingIndex = 0;
}
