import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { NodeSpec } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { recordClosing } from '../opening';
import type { NodeProps, NoProps } from './nodes';
import { backdrop, closeButton, titleBackground } from './parts';
import { backgrounds } from './pictures';
import { fontSizes, titleStyle } from './theme';
import { WindowTouchMove } from './window-touch-move';

interface WindowSpec<Method extends string> {
  readonly title: string;
  readonly size: readonly [width: number, height: number];
  /** Method that the close button calls. */
  readonly onClose?: Method;
}

/** A title at the upper edge of a frame, with its background. */
export const titleBar = (title: string, [width, height]: readonly [width: number, height: number]) =>
  [
    titleBackground(title, height / 2 - 22),
    {
      name: 'title',
      at: [0, height / 2 - 22],
      size: [width - 120, 30],
      label: { ...titleStyle, text: title, size: fontSizes.title, overflow: 'shrink' },
    },
  ] as const;

/** In the upper right corner of a window of this size. */
const closeButtonPosition = ([width, height]: readonly [width: number, height: number]) =>
  [width / 2 - 26, height / 2 - 26] as const;

/** Frame, title and close button around the children, whose places count from the middle. */
export const windowFrame = <
  const Name extends string,
  const Children extends readonly NodeSpec[],
  const Method extends string = 'close',
  const Props extends NodeProps = NoProps,
>(
  name: Name,
  { title, size, onClose }: WindowSpec<Method>,
  children: Children,
  props?: Props,
) => {
  const [titleBanner, titleLabel] = titleBar(title, size);
  return {
    name,
    size,
    image: backgrounds.frame,
    blocks: true,
    children: [
      titleBanner,
      { ...titleLabel, bind: 'titleText' },
      closeButton('btn_close', closeButtonPosition(size), (onClose ?? 'close') as NoInfer<Method>),
      ...children,
    ] as const,
    ...(props as NoInfer<Props>),
  };
};

/**
 * A small window inside another one, which cannot be used meanwhile. It is hidden at first, bound to the property of
 * its name, and covers the parts that come before it in the layout.
 */
export const dialog = <
  const Name extends string,
  const Method extends string,
  const Children extends readonly NodeSpec[],
>(
  name: Name,
  title: string,
  size: readonly [width: number, height: number],
  onClose: Method,
  children: Children,
) => ({
  name,
  hidden: true,
  bind: name,
  children: [
    backdrop,
    { name: 'frame', size, image: backgrounds.frame },
    ...titleBar(title, size),
    ...children,
    closeButton('btn_close', closeButtonPosition(size), onClose),
  ] as const,
});

/** Milliseconds between two presses that both count, so that a double tap does not open a window and close it again. */
export const MIN_PRESS_INTERVAL_MS = 500;

/** A small window that belongs to another one, and cannot be dragged. */
export class Dialog extends Component {
  declare readonly titleText: Label;

  /** Closes the window. The event lets its parts end what must not outlive it, such as animations. */
  close() {
    EventMgr.raiseEvent('REMOEV_ANI', [this.node.name]);
    this.node.destroy();
  }
}

/** The base class of most windows. Such a window can be dragged, and a touch brings it to the front. */
export class GameWindow extends Dialog {
  /** Lets the player drag the window, and bring it to the front. */
  override attach(node: Node) {
    super.attach(node);
    node.ensureComponent(WindowTouchMove);
  }

  /** Called when the window closes or is hidden. A late answer of the server must not open it again. */
  override disable() {
    if (this.isRunning) recordClosing(this.node.name);
    super.disable();
  }
}
