import { OBJECT_Type } from '../../defs/enums';
import type { Button } from '../../engine/controls/button';
import type { ScrollView } from '../../engine/controls/scroll-view';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { addhalo } from '../../play/fight/target-lock';
import { Movemodule } from '../../play/move-module';
import { STATE_GUARD, STATE_STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { isSameCell } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { showActorIcon } from './actor-icon';
import { JOB_PICTURES, type NearbyActor, type NearbyItem, nearbyActors, nearbyItems, UNKNOWN_JOB } from './nearby';
import { type NearbyRow, nearbyPanelLayout } from './nearby-panel.layout';

const REFRESH_SECONDS = 1;
const SLIDE_DISTANCE = 240;
const SLIDE_SECONDS = 0.5;

/** The panel at the left edge: the actors and items near the player, and his tasks. */
export class SimpleScreen extends Component {
  declare readonly bg: ToggleGroup;
  declare readonly ToggleGroup1: Node;
  declare readonly ToggleGroup2: Node;
  declare readonly btn_task: Toggle;
  declare readonly btn_circum: Toggle;
  /** The lists of players (`box0`), items (`box1`) and monsters (`box2`). */
  declare readonly box0: VirtualList;
  declare readonly box1: VirtualList;
  declare readonly box2: VirtualList;
  /** A row for each task that the server shows. */
  declare readonly tasks: ScrollView;
  declare readonly btn_hide: Button;
  declare readonly btn_show: Button;
  declare readonly empty: Label;
  private humArray: readonly NearbyActor[] = [];
  private monArray: readonly NearbyActor[] = [];
  private itemArray: readonly NearbyItem[] = [];
  private isMove = false;
  private hasTasks = false;

  /** Keeps the lists of what is near the player up to date. */
  protected override start() {
    this.refresh();
    this.schedule(() => this.refresh(), REFRESH_SECONDS);
  }

  /** Updates the visible list. Players and monsters are looked up together. */
  private refresh() {
    const { tasks, box1: itemList } = this;
    this.showFirstTask();
    if (itemList.node.active) this.getItemList();
    else if (!tasks.node.active) this.getHumList();
    this.empty.text = this.emptyText();
  }

  /** What the panel says if the chosen list is empty. */
  private emptyText() {
    if (this.tasks.node.active) return this.tasks.content.children.length ? '' : '暂无任务';
    const { box0: playerList, box1: itemList, box2: monsterList } = this;
    const list = [playerList, itemList, monsterList].find(({ node }) => node.active);
    if (!list || list.numItems > 0) return '';
    if (list === playerList) return '附近没有玩家';
    return list === itemList ? '附近没有物品' : '附近没有怪物';
  }

  /** Switches to the tasks when the player gets his first one, unless their tab is already in sight. */
  private showFirstTask() {
    if (this.hasTasks || this.tasks.content.children.length === 0) return;
    this.hasTasks = true;
    if (!this.ToggleGroup1.active) this.changeShow();
  }

  /** Lists the players and monsters near the player. */
  private getHumList() {
    const nearby = nearbyActors();
    if (!nearby) return;
    this.humArray = nearby.players;
    this.monArray = nearby.monsters;
    this.box0.numItems = this.humArray.length;
    this.box2.numItems = this.monArray.length;
  }

  /** Lists the items near the player. */
  private getItemList() {
    this.itemArray = nearbyItems() ?? this.itemArray;
    this.box1.numItems = this.itemArray.length;
  }

  // ---- tabs

  /** Shows the tasks, players, items or monsters. */
  TabClickHandler({ node: { name } }: Toggle) {
    this.tasks.node.active = name === 'btn_task';
    this.box0.node.active = name === 'btn_hum';
    this.box1.node.active = name === 'btn_item';
    this.box2.node.active = name === 'btn_circum';
    this.refresh();
  }

  /** Shows the other two of the four tabs. */
  changeShow() {
    const isFirst = !this.ToggleGroup1.active;
    this.ToggleGroup1.active = isFirst;
    this.ToggleGroup2.active = !isFirst;
    const firstTab = isFirst ? this.btn_task : this.btn_circum;
    firstTab.isChecked = true;
  }

  /** Slides the panel with the nearby actors out of the screen. */
  onHide() {
    this.slide(-SLIDE_DISTANCE);
  }

  /** Slides the panel with the nearby actors back into the screen. */
  onShow() {
    this.slide(SLIDE_DISTANCE);
  }

  /** Slides the panel into the screen, or out of it if `distance` is negative. */
  private slide(distance: number) {
    if (this.isMove) return;
    this.isMove = true;
    this.btn_hide.node.active = distance > 0;
    this.btn_show.node.active = distance < 0;
    this.tween(this.bg.node)
      .by(SLIDE_SECONDS, { x: distance })
      .call(() => {
        this.isMove = false;
      })
      .start();
  }

  // ---- rows

  humListRender(row: NearbyRow, index: number) {
    drawActor(row, this.humArray[index]);
  }

  monListRender(row: NearbyRow, index: number) {
    drawActor(row, this.monArray[index]);
  }

  itemListRender(row: NearbyRow, index: number) {
    const entry = this.itemArray[index];
    if (entry) row.name.setup({ text: entry.key, color: entry.color });
  }

  humListClick(_row: unknown, index: number) {
    lockActor(this.humArray[index], OBJECT_Type.PLAYER);
  }

  monListClick(_row: unknown, index: number) {
    lockActor(this.monArray[index], OBJECT_Type.MONSTER);
  }

  /** Walks to the chosen item. */
  itemListClick(_row: unknown, index: number) {
    const cell = this.itemArray[index]?.value;
    const { own } = ObjectRole;
    if (!cell || !own) return;
    const isFree = own.action_over || own.cur_state === STATE_STAND || own.cur_state === STATE_GUARD;
    if (!isFree) return;
    const isOnMap = AStart.cur_matx?.[cell.y]?.[cell.x] !== undefined;
    // The player already stands on the item: this picks it up.
    if (isSameCell(cell, own.grid)) EventMgr.raiseEvent('UPDATEPOS');
    else if (isOnMap) Movemodule.start3move(own.grid, cell);
  }
}

/** Draws the row of a player or a monster near the player. */
function drawActor({ name, icon }: NearbyRow, entry: NearbyActor | undefined) {
  if (!entry) return;
  name.text = entry.key;
  const isMonster = entry.job === undefined;
  const picture = isMonster ? 'target_mon' : JOB_PICTURES[entry.job ?? UNKNOWN_JOB];
  showActorIcon(icon, 32, findobject(entry.value), `GameScene/${picture}.png`);
}

/** Locks an actor as the target, unless he has left since the list was made. */
function lockActor(entry: NearbyActor | undefined, type: OBJECT_Type) {
  const actor = entry && findobject(entry.value);
  // The id may belong to another actor by now, even one that isn't listed.
  if (actor?.labels?.text && actor.type === type && !actor.isMe) addhalo(actor);
}

export const nearbyPanel = prefab('prefab/hud/SimpleScreen', nearbyPanelLayout, SimpleScreen);
