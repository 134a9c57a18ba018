import { Config } from '../../defs/config';
import { e_DragItem_Type as Cell } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { Sprite } from '../../engine/pictures/sprite';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import { Node, type Point } from '../../engine/tree/node';
import { mayBeAnswered } from '../../net/under-way';
import { Animationmodule } from '../../res/animation/animation-module';
import { type Dragged, dropOnCell } from '../drop-rules';
import { itemHost } from '../host';
import { handOver } from '../info/deeds/hero-deeds';
import { hideItemCard } from '../item-card';
import { ARROW, DragItem } from './drag-item';
import { showIcon } from './item-pictures';
import { askToThrow } from './throwing';

const ICON = 50;

/** Windows and bars that take items of the bag. An item that is dropped there must not be thrown away. */
const HOMES: readonly string[] = [
  'BagWin',
  'HumWin',
  'HeroWin',
  'HeroBagWin',
  'warehouseBg',
  'MakeDeal',
  'MyShop',
  'OtherShop',
  'NewNpcWin',
  'ShouShiWin',
  'ShousWin',
  'Drug_bg',
  'pc_drug_array',
];

const listOf = (kind: Cell): readonly ItemSlot[] => {
  switch (kind) {
    case Cell.bagItem:
      return Config.g_BagItemsList;
    case Cell.wareHouseItem:
      return Config.g_StoreItemList;
    case Cell.jiaoyiItem:
      return Config.g_MyJiaoYiList;
    case Cell.shortcutBar:
      return Config.g_DrugItemsList;
    case Cell.OkBar:
      return Config.g_boxItemArr;
    default:
      return Config.g_UserItemList;
  }
};

/** The drag with the present record of its item; null when the item has left its place meanwhile. */
function withPresentItem(dragged: Dragged): Dragged | null {
  const itemData = listOf(dragged.dragItemType)[dragged.indexInList];
  return itemData?.MakeIndex === dragged.itemData.MakeIndex ? { ...dragged, itemData } : null;
}

function cellAround(node: Node): DragItem | null {
  for (let at: Node | null = node; at; at = at.parent) {
    const cell = at.get(DragItem);
    if (cell) return cell;
  }
  return null;
}

/**
 * Carries one item at a time from its cell to another, over all windows. Until it is dropped the item stays in its
 * list, so that a drag can end at any moment.
 */
export class DragLayer extends Component {
  private readonly icon = new Node('dragItem');
  private drag: { readonly cell: DragItem; readonly dragged: Dragged; readonly touch: number } | null = null;
  /**
   * Cells whose items were dropped elsewhere, and when. Their windows redraw them, at the latest after the server's
   * answer. If no answer comes, the item appears again.
   */
  private readonly emptiedCells = new Map<DragItem, number>();

  protected override onLoad() {
    this.icon.setSize(ICON, ICON);
    this.icon.add(Sprite).fixed = true;
    this.node.addChild(this.icon);
    Animationmodule.prepare(ARROW);
    this.listen('dragItemHandle', ({ cell, touch }) => this.dragItemHandle(cell, touch));
    this.onPointer(this.node, 'touch-move', (touch) => touch.id === this.drag?.touch && this.moveTo(touch));
    this.onPointer(this.node, 'touch-end', (touch) => touch.id === this.drag?.touch && this.release(touch));
    this.onPointer(this.node, 'touch-cancel', ({ id }) => id === this.drag?.touch && this.giveBack());
  }

  protected override update() {
    // The window of the cell has closed.
    if (this.drag && !this.drag.cell.isRunning) this.giveBack();
    for (const [cell, at] of this.emptiedCells) {
      if (mayBeAnswered(at)) continue;
      this.emptiedCells.delete(cell);
      cell.showItemExceptBgFrame();
    }
  }

  private dragItemHandle(cell: DragItem, touch: TouchEvent<Node>) {
    const { dragged } = cell;
    if (this.drag || !dragged) return;
    this.drag = { cell, dragged, touch: touch.id };
    this.emptiedCells.delete(cell);
    touch.capture(this.node);
    // While the mouse drags an item, no other node reacts to it. On a phone other fingers must reach the nodes below.
    if (!Config.cur_use_app) this.node.passThrough = false;
    // An open card would cover the cells to which the item can be dragged.
    hideItemCard();
    showIcon(this.icon.need(Sprite), dragged.itemData);
    this.moveTo(touch);
    cell.hideItemExceptBgFrame();
  }

  private moveTo(place: Point) {
    this.icon.worldPosition = place;
  }

  /** The drag is over. */
  private end() {
    const { drag } = this;
    this.drag = null;
    this.node.passThrough = true;
    showIcon(this.icon.need(Sprite), null);
    return drag;
  }

  private giveBack() {
    this.end()?.cell.showItemExceptBgFrame();
  }

  private release(place: Point) {
    const drag = this.end();
    if (!drag) return;
    const { cell } = drag;
    const dragged = withPresentItem(drag.dragged);
    if (!dragged) {
      cell.showItemExceptBgFrame();
      return;
    }
    const cellBelow = this.cellAt(place, dragged.dragItemType);
    const target = cellBelow?.target;
    if (target && dropOnCell(dragged, target)) {
      this.emptiedCells.set(cell, clock.monotonic());
      return;
    }
    cell.showItemExceptBgFrame();
    if (!cellBelow && dragged.dragItemType === Cell.bagItem) this.dropFromBag(dragged.itemData, place);
  }

  /**
   * An item of the bag was dropped outside all cells. The hero's bag takes it, and the player's stall offers it for
   * sale. Where no window takes items, the player can throw it away.
   */
  private dropFromBag(item: TClientItem, { x, y }: Point) {
    const below = input.under(x, y, ['touch-start']).map(({ name }) => name);
    const home = below.find((name) => HOMES.includes(name));
    if (home === 'HeroBagWin') handOver(item);
    else if (Config.g_OpenMyShop) {
      if (below.includes('MyShop') && !Config.player_stalls) itemHost.askStallPrice(item);
    } else if (!home && Config.g_OpenBag) askToThrow(item);
  }

  /** The topmost cell. If several lie under a finger, one of the same kind as the source is preferred. */
  private cellAt({ x, y }: Point, source: Cell): DragItem | null {
    const nodes = input.under(x, y, ['touch-start', 'touch-move']).filter((node) => !node.passThrough);
    const cells = nodes.map(cellAround);
    const [top = null] = cells;
    if (!top || !Config.cur_use_app) return top;
    return cells.find((cell) => cell?._itemType === source) ?? top;
  }
}
