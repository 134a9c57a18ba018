import { asks } from '../../engine/bind';
import type { Cell } from '../../world/map/directions';

/** What skills ask of the player's control, which binds itself here at the start. */
export interface SkillHost {
  /** The next step waits until the server has answered a spell that moves the player. */
  waitForAnswer(): void;
  /** Where a spell of the player is aimed at. */
  getskillpos(effect: number, cell: Cell | null, magic: number): Cell;
}

export const skillHost = asks<SkillHost>('skillHost', {
  waitForAnswer() {},
  getskillpos: (_effect, cell) => cell ?? { x: 0, y: 0 },
});
