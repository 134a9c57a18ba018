import type { TDropItem } from '../defs/records/drop-item';
import type { TClientMagic } from '../defs/records/magic';
import type { Node, Point } from '../engine/node';
import type { ActorRecord } from '../world/actors/actor-record';
import type { ObjectRole } from '../world/actors/object-role';
import type { Cell } from '../world/directions';

/** The list of actors. */
interface ActorList {
  /** The own actor is there: the others may come. */
  isStartHB: boolean;
  init(): void;
  update(dt: number): void;
  resetData(): void;
  /** The own actor comes at once, all others when their turn has come. */
  newobject(record: ActorRecord): ObjectRole | null;
  /** Without an id all but the own one go. */
  delobject(id?: number): void;
  is_in_safezone(cell: Cell): boolean;
  /** Tells the player's control of the actor under a point and answers its type; false for nobody. */
  clickNPC(kind: 1 | 2, screen: Point, map?: Point): number | false;
}

/** Items on the ground, as they are drawn. */
interface GroundItems {
  /** The touch began on an item, which lies on the cell `pos`. */
  is_has_item: boolean;
  readonly pos: Cell;
  init(): void;
}

/** Items on the ground, as the server told of them. */
interface ItemStore {
  readonly DropItemList: readonly TDropItem[];
  DelItemFromMap(id?: number): void;
  ClearItem(): void;
}

interface PlayerControl {
  init(): void;
  resetData(): void;
  bindobj(actor: ObjectRole, map: Node, x: number, y: number): void;
  updatepos(x: number, y: number): void;
  /** A step in a direction, or else a walk to a cell. */
  objectmove(step: { dir: number; state: number } | null, target?: Cell): void;
  fight(): void;
  storm(): void;
  useskill(effect: number, magic: number, cell: Cell, level: number): void;
}

export interface PathWalk {
  resetData(): void;
  /** `force` ends even the walk after a target that runs off. */
  stopmove(force?: boolean): void;
  end_point: Cell | null;
  readonly move_list: readonly Cell[];
  readonly move_index: number;
  last_move_index: number;
  /** The dots ahead, the next one first. */
  readonly xunlu_list: Node[];
  drawXunluPoint(x: number, y: number): void;
}

interface Fight {
  path_list: Cell[];
  leavefight(): void;
  resetData(): void;
}

interface Skills {
  init(): void;
  resetData(): void;
  judgeMagicMp(magic: TClientMagic, caster: ObjectRole): boolean;
}

/** The assistant. */
interface Assistant {
  init(): void;
  timerManager(): void;
  unscheduleAllCallbacks(): void;
  /** A column of the item filter: 1 picks the item up, 3 also while hunting. */
  itemCheck(name: string, column: number): boolean | undefined;
}

/** What each character has chosen. */
interface RoleSettings {
  /** Loads the settings of the character that has just come. */
  initRoleSet(): void;
  saveGlobalCfglist(): void;
}

interface Joysticks {
  /** Lets go, as if the thumb had been lifted. */
  release(): void;
}

interface Host {
  loadingComplete(): void;
}

export interface Modules {
  ObjectManage: ActorList;
  dropItemMgr: GroundItems;
  itemMgr: ItemStore;
  Objectcontrol: PlayerControl;
  Movemodule: PathWalk;
  Fightmodule: Fight;
  Skillmodule: Skills;
  gameConfig: Assistant;
  roleSettings: RoleSettings;
  joysticks: Joysticks;
  host: Host;
}

const nothing = () => {};

/** Everybody whom the main screen sets to work. The program binds them at start. */
export const modules: Modules = {
  ObjectManage: {
    isStartHB: false,
    init: nothing,
    update: nothing,
    resetData: nothing,
    newobject: () => null,
    delobject: nothing,
    is_in_safezone: () => false,
    clickNPC: () => false,
  },
  dropItemMgr: { is_has_item: false, pos: { x: 0, y: 0 }, init: nothing },
  itemMgr: { DropItemList: [], DelItemFromMap: nothing, ClearItem: nothing },
  Objectcontrol: {
    init: nothing,
    resetData: nothing,
    bindobj: nothing,
    updatepos: nothing,
    objectmove: nothing,
    fight: nothing,
    storm: nothing,
    useskill: nothing,
  },
  Movemodule: {
    resetData: nothing,
    stopmove: nothing,
    end_point: null,
    move_list: [],
    move_index: 0,
    last_move_index: 0,
    xunlu_list: [],
    drawXunluPoint: nothing,
  },
  Fightmodule: { path_list: [], leavefight: nothing, resetData: nothing },
  Skillmodule: { init: nothing, resetData: nothing, judgeMagicMp: () => false },
  gameConfig: {
    init: nothing,
    timerManager: nothing,
    unscheduleAllCallbacks: nothing,
    itemCheck: () => undefined,
  },
  roleSettings: { initRoleSet: nothing, saveGlobalCfglist: nothing },
  joysticks: { release: nothing },
  host: { loadingComplete: nothing },
};

export function bindModules(given: Partial<Modules>) {
  Object.assign(modules, given);
}
