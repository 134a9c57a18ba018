/** A finger, or the mouse with its button down. Places are in design units, y up from the lower left corner. */
export interface Touch {
  readonly id: number;
  x: number;
  y: number;
  prevX: number;
  prevY: number;
  readonly startX: number;
  readonly startY: number;
  readonly isMouse: boolean;
  /** When the touch began or, if it is over, ended, on `clock`. A busy page receives the event later. */
  time: number;
}

export interface TouchEvent<N> extends Touch {
  /** The uppermost node that was touched. */
  readonly target: N;
  /** A further quick tap, on something that only the first one has opened. The player doesn't mean it. */
  readonly isStray: boolean;
  /** All touches that are on the screen right now. */
  readonly touches: readonly Touch[];
  /** The ancestors of this node don't receive the event. */
  stopPropagation(): void;
  /** Only for `touch-start`: the nodes underneath the target are touched too. */
  letThrough(): void;
  /** From now on only `node` receives this touch; all others receive a `touch-cancel`. */
  capture(node: N): void;
}

export interface MouseEvent<N> {
  readonly x: number;
  readonly y: number;
  /** 0 left, 1 middle, 2 right. */
  readonly button: number;
  readonly target: N;
}

export interface WheelEvent<N> extends MouseEvent<N> {
  readonly deltaX: number;
  readonly deltaY: number;
  stopPropagation(): void;
}

export interface PointerEventMap<N> {
  'touch-start': TouchEvent<N>;
  'touch-move': TouchEvent<N>;
  /** The touch ended on the node, or slipped off it during a tap. If it ends elsewhere, `touch-cancel` is sent. */
  'touch-end': TouchEvent<N>;
  'touch-cancel': TouchEvent<N>;
  'mouse-enter': MouseEvent<N>;
  'mouse-leave': MouseEvent<N>;
  'mouse-move': MouseEvent<N>;
  'mouse-down': MouseEvent<N>;
  'mouse-up': MouseEvent<N>;
  wheel: WheelEvent<N>;
}

export type PointerEventType = keyof PointerEventMap<never>;
