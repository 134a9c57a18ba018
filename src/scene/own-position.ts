import { Config } from '../defs/config';
import { EventMgr } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { Component } from '../engine/tree/component';
import { logFailure } from '../items/messages';
import { send } from '../net/send';
import { Movemodule } from '../play/move-module';
import { Objectcontrol } from '../play/player-control';
import { ObjectRole } from '../world/actors/object-role';
import { FILTER_COLUMN, itemCheck } from '../world/ground/item-filter';
import { mapItems } from '../world/ground/map-items';
import { type Cell, isSameCell } from '../world/map/directions';
import { grid_x, grid_y } from '../world/map/grid';
import { Mapdata } from '../world/map/map-data';
import { is_in_safezone } from '../world/map/safe-zone';
import { ClickMapItem } from '../world/net/requests';

/** Picks up items and updates the shown position whenever the player's cell changes. */
export class OwnPosition extends Component {
  /** Where the player was last told that the bag is full. */
  private lastFullBagCell: Cell = { x: 0, y: 0 };
  /** Whether the player may be told that the bag is full: once each time he steps on a cell. */
  private mayTellBagIsFull = false;

  protected override onLoad() {
    this.listen('UPDATEPOS', () => this.updatepos());
    // The map has been drawn around the player: puts him on his cell.
    this.listen('LocationLoad', ([x, y]) => {
      const { own } = ObjectRole;
      // After a reconnection, the player can walk on before the map has been drawn again.
      if (own && isSameCell(own.target_pos, { x, y })) Objectcontrol.updatepos(x, y);
    });
    this.schedule(() => this.updatemini(), 1);
  }

  /** Called when the own actor has moved: picks up what lies there and updates the shown position. */
  updatepos() {
    const { own } = ObjectRole;
    if (!own) return;
    // Between two cells the left and upper one counts.
    const cell = { x: Math.floor(own.node.x / grid_x), y: Math.floor(-own.node.y / grid_y) };
    if (cell.x !== this.lastFullBagCell.x || cell.y !== this.lastFullBagCell.y) this.mayTellBagIsFull = true;
    if (!own.is_die) this.pickUpItems(cell);
    EventMgr.raiseEvent('UPDATEPOS_SAFE', {
      mapName: Mapdata.cur_name,
      posX: own.grid.x,
      posY: own.grid.y,
      isSafe: is_in_safezone(own.grid),
    });
    Movemodule.updateTrail();
  }

  /** Moves the small map to the player. */
  private updatemini() {
    const cell = ObjectRole.own?.grid;
    if (cell) EventMgr.raiseEvent('UPDATE_MAIN_MINI_MAP_INFO', [cell.x, cell.y]);
  }

  /** Picks up the items on a cell that the filter allows. Automatic fighting has its own column in the filter. */
  private pickUpItems(cell: Cell) {
    const filterColumn = Config.autohookstate ? FILTER_COLUMN.prompt : FILTER_COLUMN.ispickup;
    for (const { id, x, y, Name } of mapItems.DropItemList) {
      if (x !== cell.x || y !== cell.y || !Name) continue;
      if (!Config.g_BagItemsList.includes(null)) return this.tellBagIsFull(cell);
      if (!itemCheck(Name, filterColumn)) continue;
      send(ClickMapItem(cell));
      // The server may refuse the item. Automatic play doesn't walk to it again.
      if (Config.autohookstate || Config.autopickstate) Config.g_cannotPick.set(id, clock.now());
    }
  }

  /** Tells the player that his bag is full, but only once until he has stepped on another cell. */
  private tellBagIsFull(cell: Cell) {
    if (!this.mayTellBagIsFull) return;
    this.mayTellBagIsFull = false;
    this.lastFullBagCell = cell;
    logFailure('背包已满');
  }
}
