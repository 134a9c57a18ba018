/** What the start-up asks of the other features. The program binds it at start. */
export interface BootHost {
  /** All listeners were dropped: who hears events without a window listens again. */
  listenAgain(): void;
  /** The start-up's two files of skills. */
  skills(rows: unknown): void;
  customSkills(bytes: Uint8Array): void;
}

const nothing = () => {};

export const bootHost: BootHost = {
  listenAgain: nothing,
  skills: nothing,
  customSkills: nothing,
};
