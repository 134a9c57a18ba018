import { Config } from '../defs/config';
import type { Cell } from '../world/map/directions';

/** The chase of a target that is out of reach. */
class FightModule {
  /** The path to the target: `path_list` during automatic hunting, `path` otherwise. */
  path_list: Cell[] = [];
  path: Cell[] = [];
  /** Targets to which no way led: hunting leaves them alone. */
  readonly AttOff_list = new Set<number>();
  /** When each of the warrior's skills was last armed, by its effect. */
  readonly lastArmedAt = new Map<number, number>();
  /** Whether the target has been more than two cells away since the last thrust from afar. */
  firstGWCS = false;

  /** Stops the chase. */
  leavefight() {
    Config.chaseing = false;
    Config.attackerID = 0;
    // While this is set, `stopmove` doesn't end a walk.
    Config.disAfterTargetMoved = 0;
    this.path_list = [];
    this.path = [];
  }

  /** Makes automatic hunting ignore a target that it can't reach. With id 0, it ignores no target any more. */
  markUnreachable(targetId: number) {
    if (targetId) this.AttOff_list.add(targetId);
    else this.AttOff_list.clear();
  }

  /** Called when the game scene ends. Nothing of the last fights counts in the next login. */
  resetData() {
    this.path_list = [];
    this.path = [];
    this.AttOff_list.clear();
    this.lastArmedAt.clear();
    this.firstGWCS = false;
  }
}

export const Fightmodule = new FightModule();
