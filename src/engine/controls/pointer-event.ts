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
  /** When it began or, at its end, ended, on `clock`: a busy page hears of it later. */
  time: number;
}

export interface TouchEvent<N> extends Touch {
  /** The uppermost node that was touched. */
  readonly target: N;
  /** One more quick tap, on something else that the first has only just brought. Nobody means it. */
  readonly isStray: boolean;
  /** All that is on the screen right now. */
  readonly touches: readonly Touch[];
  /** Nodes further up the tree don't hear of it. */
  stop(): void;
  /** At a start only: what lies below the target is touched too. */
  letThrough(): void;
  /** From now on this touch is `node`'s alone; the others hear a cancel. */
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
  stop(): void;
}

export interface PointerEvents<N> {
  'touch-start': TouchEvent<N>;
  'touch-move': TouchEvent<N>;
  /** Lifted over the node, or hardly beside it; lifted elsewhere it is a cancel. */
  'touch-end': TouchEvent<N>;
  'touch-cancel': TouchEvent<N>;
  'mouse-enter': MouseEvent<N>;
  'mouse-leave': MouseEvent<N>;
  'mouse-move': MouseEvent<N>;
  'mouse-down': MouseEvent<N>;
  'mouse-up': MouseEvent<N>;
  wheel: WheelEvent<N>;
}

export type PointerKind = keyof PointerEvents<never>;
