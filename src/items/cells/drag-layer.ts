import { Config } from '../../defs/config';
import { e_DragItem_Type as CellType } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { input } from '../../engine/controls/input';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { Sprite } from '../../engine/pictures/sprite';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import { Node, type Point } from '../../engine/tree/node';
import { canStillBeAnswered } from '../../net/in-flight';
import { Animationmodule } from '../../res/animation/animation-module';
import { type DraggedItem, dropOnCell } from '../drop-rules';
import { itemHost } from '../host';
import { giveToHero } from '../info/actions/hero-actions';
import { hideItemCard } from '../item-card';
import { indexOfItem } from '../lists/item-list';
import { BETTER_ITEM_ARROW, DragItem } from './drag-item';
import { confirmDrop } from './drop-on-ground';
import { showIcon } from './item-pictures';

const ICON_SIZE = 50;

/** Windows and bars that take items of the bag. An item that is dropped there must not be thrown away. */
const ITEM_WINDOWS: readonly string[] = [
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

/** The list of the items that are shown in a type of cells. */
const itemsOfCells = (cellType: CellType): readonly ItemSlot[] => {
  switch (cellType) {
    case CellType.bagItem:
      return Config.g_BagItemsList;
    case CellType.wareHouseItem:
      return Config.g_StoreItemList;
    case CellType.jiaoyiItem:
      return Config.g_MyJiaoYiList;
    case CellType.shortcutBar:
      return Config.g_DrugItemsList;
    case CellType.OkBar:
      return Config.g_boxItemArr;
    default:
      return Config.g_UserItemList;
  }
};

/** The drag with the present record and place of its item; null when the item has left its list meanwhile. */
function withPresentItem(dragged: DraggedItem): DraggedItem | null {
  const items = itemsOfCells(dragged.dragItemType);
  const indexInList = indexOfItem(items, dragged.itemData.MakeIndex);
  const itemData = items[indexInList];
  return itemData ? { ...dragged, itemData, indexInList } : null;
}

/** The cell to which a node belongs. */
function findCell(node: Node): DragItem | null {
  for (let ancestor: Node | null = node; ancestor; ancestor = ancestor.parent) {
    const cell = ancestor.getComponent(DragItem);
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
  private drag: { readonly cell: DragItem; readonly dragged: DraggedItem; readonly touchId: number } | null = null;
  /**
   * Cells whose items were dropped elsewhere, and when. Their windows redraw them, at the latest after the server's
   * answer. If no answer comes, the item appears again.
   */
  private readonly emptiedCells = new Map<DragItem, number>();

  protected override onLoad() {
    // The icon of the dragged item follows the mouse, or the finger that has begun the drag.
    this.icon.setSize(ICON_SIZE, ICON_SIZE);
    this.icon.addComponent(Sprite).hasFixedSize = true;
    this.node.addChild(this.icon);
    Animationmodule.preload(BETTER_ITEM_ARROW);
    this.listen('dragItemHandle', ({ cell, touch }) => this.dragItemHandle(cell, touch));
    this.onPointer(this.node, 'touch-move', (touch) => touch.id === this.drag?.touchId && this.moveIcon(touch));
    this.onPointer(this.node, 'touch-end', (touch) => touch.id === this.drag?.touchId && this.dropItem(touch));
    this.onPointer(this.node, 'touch-cancel', ({ id }) => id === this.drag?.touchId && this.cancelDrag());
  }

  protected override update() {
    // The window of the cell has closed.
    if (this.drag && !this.drag.cell.isRunning) this.cancelDrag();
    for (const [cell, droppedAt] of this.emptiedCells) {
      // Without an answer, the item appears in its cell again.
      if (canStillBeAnswered(droppedAt)) continue;
      this.emptiedCells.delete(cell);
      cell.showItemExceptBgFrame();
    }
  }

  /** Begins a drag. */
  private dragItemHandle(cell: DragItem, touch: TouchEvent<Node>) {
    const { draggedItem } = cell;
    if (this.drag || !draggedItem) return;
    this.drag = { cell, dragged: draggedItem, touchId: touch.id };
    // It shows an item again, so its last drop needs no answer any more.
    this.emptiedCells.delete(cell);
    touch.capture(this.node);
    // While the mouse drags an item, no other node reacts to it. On a phone other fingers must reach the nodes below.
    if (!Config.cur_use_app) this.node.passThrough = false;
    // An open card would cover the cells to which the item can be dragged.
    hideItemCard();
    showIcon(this.icon.ensureComponent(Sprite), draggedItem.itemData);
    this.moveIcon(touch);
    cell.hideItemExceptBgFrame();
  }

  private moveIcon(position: Point) {
    this.icon.worldPosition = position;
  }

  /** Ends the drag and returns it. */
  private endDrag() {
    const { drag } = this;
    this.drag = null;
    this.node.passThrough = true;
    showIcon(this.icon.ensureComponent(Sprite), null);
    return drag;
  }

  private cancelDrag() {
    this.endDrag()?.cell.showItemExceptBgFrame();
  }

  /** Ends the drag at a position: drops the item on the cell there, or outside of all cells. */
  private dropItem(position: Point) {
    const drag = this.endDrag();
    if (!drag) return;
    const { cell } = drag;
    const dragged = withPresentItem(drag.dragged);
    if (!dragged) {
      cell.showItemExceptBgFrame();
      return;
    }
    const cellBelow = this.findCellAt(position, dragged.dragItemType);
    const target = cellBelow?.dropTarget;
    if (target && dropOnCell(dragged, target)) {
      this.emptiedCells.set(cell, clock.monotonic());
      return;
    }
    cell.showItemExceptBgFrame();
    if (!cellBelow && dragged.dragItemType === CellType.bagItem) this.dropFromBag(dragged.itemData, position);
  }

  /**
   * An item of the bag was dropped outside all cells. The hero's bag takes it, and so does the player's stall until it
   * opens for customers. Where no window takes items, the player can throw it away.
   */
  private dropFromBag(item: TClientItem, { x, y }: Point) {
    const namesBelow = input.hitTest(x, y, ['touch-start']).map(({ name }) => name);
    const itemWindow = namesBelow.find((name) => ITEM_WINDOWS.includes(name));
    if (itemWindow === 'HeroBagWin') giveToHero(item);
    else if (Config.g_OpenMyShop) {
      const isStallOpen = Config.player_stalls;
      if (namesBelow.includes('MyShop') && !isStallOpen) itemHost.askStallPrice(item);
    } else if (!itemWindow && Config.g_OpenBag) confirmDrop(item);
  }

  /** The topmost cell at a position. On a phone, one of the source's type comes first, as fingers are inexact. */
  private findCellAt({ x, y }: Point, sourceType: CellType): DragItem | null {
    const nodes = input.hitTest(x, y, ['touch-start', 'touch-move']).filter((node) => !node.passThrough);
    const cells = nodes.map(findCell);
    const [topmostCell = null] = cells;
    const { cur_use_app: isOnPhone } = Config;
    if (!topmostCell || !isOnPhone) return topmostCell;
    return cells.find((cell) => cell?._itemType === sourceType) ?? topmostCell;
  }
}
