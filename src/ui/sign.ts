import { Config } from '../defs/config';
import { Animationmodule } from '../res/animation/animation-module';
import { uiBox } from './ui-box';

/** Shows, below all windows, what the own actor does automatically, until the animation `name` is removed. */
export function showSign(name: string, pictures: { path: string; start: number; end: number }) {
  const root = uiBox();
  if (!root || Animationmodule.hasAni(root, name)) return;
  // In the alternate set the drug bar lies higher.
  const position = { x: 0, y: Config.isAlt ? -85 : -115 };
  const sign = Animationmodule.playframe({ root, ...pictures, time: 100, position });
  if (!sign) return;
  sign.name = name;
  sign.node.siblingIndex = 0;
}
