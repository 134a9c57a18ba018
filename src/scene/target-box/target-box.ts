import { Config } from '../../defs/config';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { prefab } from '../../engine/tree/prefab';
import { addhalo, releaseTarget } from '../../play/fight/target-lock';
import { GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { findobject } from '../../world/registry/object-list';
import type { ItemTargetBox } from './item-target-box';
import { type NearbyActor, nearbyActors } from './nearby';
import { targetBoxLayout } from './target-box.layout';

const REFRESH_SECONDS = 0.5;

/** The players or monsters near by: a tap locks one as the target, or releases him. */
export class TargetBox extends GameWindow {
  declare readonly tabs: ToggleGroup;
  declare readonly target_list: VirtualList;
  declare readonly empty: Label;
  /** Whether the list shows players, not monsters. */
  private isPlayer = true;
  /** The actors in the list. */
  private _curData: readonly NearbyActor[] = [];

  /** Opens with the players nearby. The list is kept up to date while the window is open. */
  protected override onEnable() {
    this.tabs.selectedIndex = 0;
    this.refresh();
    this.schedule(this.refresh, REFRESH_SECONDS);
  }

  protected override onDisable() {
    this.unschedule(this.refresh);
  }

  /** Shows the players (tab 0) or the monsters. */
  showKind(_tab: Toggle, index: number) {
    this.isPlayer = index === 0;
    this.refreshList();
  }

  private readonly refresh = () => {
    this.refreshList();
    // An actor without any health left is removed from the list.
    const deadIndex = this._curData.findIndex(({ hpRate }) => hpRate === 0);
    if (deadIndex >= 0) this.target_list.aniDelItem(deadIndex, () => this.refreshList());
  };

  /** Lists the players or the monsters near the player, whichever tab is open. */
  private refreshList() {
    const nearby = nearbyActors();
    if (nearby) this._curData = this.isPlayer ? nearby.players : nearby.monsters;
    this.target_list.numItems = this._curData.length;
    const emptyText = this.isPlayer ? '附近没有玩家' : '附近没有怪物';
    this.empty.text = this._curData.length ? '' : emptyText;
  }

  /** Draws the row of an actor. That of the locked target is marked. */
  renderItemHandle(item: ItemTargetBox, index: number) {
    const entry = this._curData[index];
    if (!entry) return;
    item.updateView(entry);
    item.sp_bg.active = entry.value === Config.lockingID;
  }

  /** Locks the tapped actor as the target, or releases him if he already is. */
  onClickItemHandle(_row: unknown, index: number) {
    const id = this._curData[index]?.value;
    if (id === undefined) return;
    const actor = findobject(id);
    if (id === Config.lockingID) releaseTarget();
    else if (actor) addhalo(actor);
    this.target_list.updateAll();
  }

  /** Hides the window. Its button shows it again. */
  onCloseView() {
    this.node.active = false;
  }
}

export const targetBox: WindowDefinition = {
  prefab: prefab('prefab/targetBox/TargetBox', targetBoxLayout('TargetBox'), TargetBox),
  alternate: prefab('prefab/targetBox/AltTargetBox', targetBoxLayout('AltTargetBox'), TargetBox),
  hidesOnClose: true,
  ignoresQuickPresses: true,
  buttons: ['btn_target_box'],
};
