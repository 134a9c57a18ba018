import { tween } from '../../engine/time/tween';
import { addLabel } from '../add-label';
import { windowLayer } from '../window-layer';

export interface BigFontToastMessage {
  str: string;
  /** Indexes of the palette. */
  fcolor: number;
  outlineColor: number;
  fontSize: number;
  /** How far below the middle a still text stands. */
  y: number;
  /** 0 stands still; anything else rises and fades. */
  mode: number;
  /** Seconds. */
  time: number;
}

/** A large announcement in the middle of the screen, in place of one that it would cover. */
export function showBigFontToast({ str, fcolor, outlineColor, fontSize, y, mode, time }: BigFontToastMessage) {
  const isStill = mode === 0;
  const nodeName = isStill ? `announcement ${y}` : 'rising announcement';
  windowLayer()?.child(nodeName)?.destroy();
  const label = addLabel({
    name: nodeName,
    text: str,
    color: `${fcolor}`,
    outlineColor: `${outlineColor}`,
    fontSize,
    y: -y,
  });
  windowLayer()?.addChild(label);
  const animation = tween(label);
  if (isStill) animation.delay(time);
  else {
    label.opacity = 0;
    label.setPosition(0, 0);
    const rise = { y: 60 };
    animation.parallel(
      tween(label).to(1.5, { opacity: 255 }).delay(time).to(1.5, { opacity: 0 }),
      tween(label).by(1.5, rise).delay(time).by(1.5, rise),
    );
  }
  animation.call(() => label.destroy()).start();
}
