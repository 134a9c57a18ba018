import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { NodeSpec } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { noteClosed } from '../opening';
import { fontSizes, golden } from './look';
import type { Nothing } from './nodes';
import { banner, closeButton, shield } from './parts';
import { ground } from './pictures';
import { WindowTouchMove } from './window-touch-move';

interface WindowSpec<K extends string> {
  readonly title: string;
  readonly size: readonly [width: number, height: number];
  /** Method that the close button calls. */
  readonly onClose?: K;
}

/** A title at the upper edge of a frame, with its background. */
export const heading = (title: string, [width, height]: readonly [width: number, height: number]) =>
  [
    banner(title, height / 2 - 22),
    {
      name: 'title',
      at: [0, height / 2 - 22],
      size: [width - 120, 30],
      label: { ...golden, text: title, size: fontSizes.title, overflow: 'shrink' },
    },
  ] as const;

const closeAt = ([width, height]: readonly [width: number, height: number]) =>
  [width / 2 - 26, height / 2 - 26] as const;

/** Frame, title and close button around the children, whose places count from the middle. */
export const window = <
  const N extends string,
  const C extends readonly NodeSpec[],
  const K extends string = 'close',
  const M extends Partial<NodeSpec> = Nothing,
>(
  name: N,
  { title, size, onClose }: WindowSpec<K>,
  children: C,
  more?: M,
) => {
  const [banner, text] = heading(title, size);
  return {
    name,
    size,
    image: ground.frame,
    blocks: true,
    children: [
      banner,
      { ...text, bind: 'titleText' },
      closeButton('btn_close', closeAt(size), (onClose ?? 'close') as NoInfer<K>),
      ...children,
    ] as const,
    ...(more as NoInfer<M>),
  };
};

/**
 * A small window inside another one, which cannot be used meanwhile. It is hidden at first, bound to the property of
 * its name, and covers the parts that come before it in the layout.
 */
export const dialog = <const N extends string, const F extends string, const C extends readonly NodeSpec[]>(
  name: N,
  title: string,
  size: readonly [width: number, height: number],
  onClose: F,
  children: C,
) => ({
  name,
  hidden: true,
  bind: name,
  children: [
    shield,
    { name: 'frame', size, image: ground.frame },
    ...heading(title, size),
    ...children,
    closeButton('btn_close', closeAt(size), onClose),
  ] as const,
});

/** Milliseconds between two presses that both count, so that a double tap does not open a window and close it again. */
export const PRESS_PAUSE = 500;

/** A small window that belongs to another one, and cannot be dragged. */
export class Dialog extends Component {
  declare readonly titleText: Label;

  close() {
    EventMgr.raiseEvent('REMOEV_ANI', [this.node.name]);
    this.node.destroy();
  }
}

/** The base class of most windows. Such a window can be dragged, and a touch brings it to the front. */
export class GameWindow extends Dialog {
  override attach(node: Node) {
    super.attach(node);
    node.need(WindowTouchMove);
  }

  /** Called when the window closes or is hidden. */
  override disable() {
    if (this.isRunning) noteClosed(this.node.name);
    super.disable();
  }
}
