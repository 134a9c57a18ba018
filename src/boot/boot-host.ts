import { asks } from '../engine/bind';
/** What the start-up asks of the other features. The program binds it at start. */
export interface BootHost {
  /** All listeners were dropped: who hears events without a window listens again. */
  listenAgain(): void;
}

const nothing = () => {};

export const bootHost = asks<BootHost>('bootHost', {
  listenAgain: nothing,
});
