import { Config } from '../defs/config';
import type { Cell } from '../world/map/directions';

/** The chase of a target that is out of reach. */
class FightModule {
  /** The way to the target while hunting, and outside of it. */
  path_list: Cell[] = [];
  path: Cell[] = [];
  /** Targets to which no way led: hunting leaves them alone. */
  readonly AttOff_list = new Set<number>();
  /** When each of the warrior's skills was last armed, by its effect. */
  readonly lastUse = new Map<number, number>();
  /** The target has been far away since the last thrust from afar. */
  firstGWCS = false;

  /** Stops the chase. */
  leavefight() {
    Config.chaseing = false;
    Config.attackerID = 0;
    this.path_list = [];
    this.path = [];
  }

  /** Hunting cannot get to its target. Without one, all have another chance. */
  giveUp(id: number) {
    if (id) this.AttOff_list.add(id);
    else this.AttOff_list.clear();
  }

  resetData() {
    this.path_list = [];
    this.path = [];
    this.AttOff_list.clear();
    this.lastUse.clear();
    this.firstGWCS = false;
  }
}

export const Fightmodule = new FightModule();
