import { Config } from '../../defs/config';
import { e_DragItem_Type as Cell } from '../../defs/enums';
import { AMULET } from '../../defs/item-kinds';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { distanceMoved, dragThreshold } from '../../engine/controls/drag-threshold';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { colours, fontSizes, outline } from '../../ui/kit/index';
import type { Dragged, DropTarget } from '../drop-rules';
import { scoreComparison } from '../rules/better-item';
import { SCORED } from '../rules/kinds';
import { getItemType } from '../rules/slots';
import { getTypeCount } from '../rules/stacks';
import { checkEquipItem } from '../rules/wearing';
import { countText, showIcon, showItemeffect } from './item-pictures';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** An item leaves its cell under a finger or the mouse. */
    dragItemHandle: { cell: DragItem; touch: TouchEvent<Node> };
  }
}

/** What a window hands a cell to show. */
export interface DragItemShowData {
  /** The list of the cell's kind, or the item itself. */
  readonly itemsData: readonly ItemSlot[] | TClientItem | null;
  readonly itemType: Cell;
  readonly selectIndex?: number;
  readonly hasBgFrame?: boolean;
  /** Cells after this one are locked; none are when it is 0 or missing. */
  readonly maxUnlockCount?: number;
}

const OWN_FRAME: readonly Cell[] = [Cell.bagItem, Cell.wareHouseItem];
/** Animation that marks items which can be worn and are better than the worn ones. */
export const ARROW = {
  path: 'Animation/equipment_comparison/',
  start: 0,
  end: 3,
  time: 280,
  position: { x: 13, y: -10 },
};

function isMarkedBetter(item: TClientItem) {
  const weights = Config.g_ItemScoreRecord;
  const isScored = SCORED.has(item.s.StdMode) || item.s.StdMode === 51;
  if (!weights?.BoOpen || !weights.boBagShow || !isScored) return false;
  // Amulets are only scored where the server wants it.
  if (item.s.StdMode === AMULET && Config.g_ClientConfig.boItem25Value !== 1) return false;
  return checkEquipItem(item, getItemType(item.s)) && scoreComparison(item);
}

/**
 * A cell from which an item can be dragged, and on which one can be dropped. The prefab draws its item. On any other
 * node the window draws the item, and only sets it here with `setData`.
 */
export class DragItem extends Component {
  /** Kinds that a box of an NPC's dialog takes. */
  boxType = '';
  _itemType: Cell | null = null;
  _itemData: TClientItem | null = null;
  _indexInList = -1;
  _Lock = false;
  private icon: Node | null = null;
  private count: Node | null = null;
  /** What is hidden while the item is dragged. */
  private hiddenNodes: Node[] = [];

  get itemSprite() {
    return this.icon ?? this.node.child('itemSprite');
  }

  get itemNum() {
    return (this.count ?? this.node.child('itemNum'))?.get(Label) ?? null;
  }

  /** Draws into nodes that are there already. */
  setItemSpriteAndItemNum(icon: Node, count: Node) {
    this.icon = icon;
    this.count = count;
  }

  protected override onLoad() {
    // A drag that begins on a cell must never move the window around it.
    this.onPointer(this.node, 'touch-move', (touch) => {
      touch.stop();
      if (!this.node.contains(touch) && distanceMoved(touch) > dragThreshold(touch)) this.dragOut(touch);
    });
    this.listen('CHANGE_COUNT_TEXT', (item) => this.changeCountText(item));
  }

  // ---- the item in the cell

  /** Sets the item of the cell without drawing it. */
  setData({ itemsData, itemType }: DragItemShowData, index: number) {
    this.showItemExceptBgFrame();
    this._itemType = itemType;
    if (itemsData && 'MakeIndex' in itemsData) this._itemData = itemsData;
    else this._itemData = itemsData?.[index] ?? null;
    this._indexInList = index;
  }

  showItemUI(data: DragItemShowData, index: number) {
    this.setData(data, index);
    const isBox = data.itemType === Cell.OkBar;
    if (!isBox) this.showFrame(data, index);
    const item = this._Lock ? null : this._itemData;
    if (!item) return this.emptyItemHander();
    if (isBox) Config.g_boxItemArr[index] = item;
    this.showItem(item);
    if (data.itemType === Cell.shortcutBar) this.showCount(`${getTypeCount(item)}`);
    else this.showCount(item.Dura ? countText(item, true) : '');
    this.compare();
  }

  /** Marks an item of the bag while it is better than what is worn. */
  compare() {
    const { _itemType: type, _itemData: item } = this;
    if (type === Cell.bagItem && item && !this._Lock) this.showArrow(isMarkedBetter(item));
  }

  /** Shows the cell without an item. */
  emptyItemHander() {
    const { itemSprite } = this;
    if (itemSprite) {
      showIcon(itemSprite.need(Sprite), null);
      showItemeffect(itemSprite, null);
      itemSprite.active = false;
    }
    this.showCount('');
    this.showArrow(false);
  }

  showItemSprite() {
    if (this.itemSprite) this.itemSprite.active = true;
  }

  private showFrame({ itemType, hasBgFrame, maxUnlockCount = 0, selectIndex }: DragItemShowData, index: number) {
    this._Lock = maxUnlockCount > 0 && index > maxUnlockCount;
    const framePicture = () => {
      if (this._Lock) return itemType === Cell.bagItem ? 'new_bag_lock' : 'lock_img';
      if (OWN_FRAME.includes(itemType)) return 'newItemFrame';
      return index === selectIndex ? 'img_bag_bg1' : 'img_bag_bg';
    };
    this.node.need(Sprite).image = hasBgFrame ? `BagWin/${framePicture()}.png` : '';
  }

  private showItem(item: TClientItem) {
    const { itemSprite } = this;
    if (!itemSprite) return;
    itemSprite.active = false;
    showIcon(itemSprite.need(Sprite), item, () => {
      itemSprite.active = true;
      showItemeffect(itemSprite, item);
    });
  }

  private showCount(text: string) {
    const { itemNum } = this;
    if (!itemNum) return;
    itemNum.text = text;
    itemNum.node.active = text !== '';
  }

  private showArrow(on: boolean) {
    const name = `score${this.node.id}`;
    if (on === Animationmodule.hasAni(this.node, name)) return;
    Animationmodule.removeAniname(name);
    if (!on) return;
    const ani = Animationmodule.playframe({ root: this.node, ...ARROW });
    if (ani) ani.name = name;
  }

  /** The server has sent a new record of the item in a box of an NPC's dialog. */
  changeCountText(item: TClientItem) {
    if (this._itemType !== Cell.OkBar || this._itemData?.MakeIndex !== item.MakeIndex) return;
    this._itemData = item;
    this.showCount(item.Dura >= 0 ? countText(item, true) : '');
  }

  // ---- drag and drop

  /** The item to drag from this cell; null while the cell shows none. */
  get dragged(): Dragged | null {
    const { _itemType: dragItemType, _itemData: itemData, _indexInList: indexInList } = this;
    const isShown = !this._Lock && this.hiddenNodes.length === 0;
    return dragItemType !== null && itemData && isShown ? { dragItemType, itemData, indexInList } : null;
  }

  /** This cell as the target of a drop; null while nothing can be dropped on it. */
  get target(): DropTarget | null {
    const { _itemType: type, _itemData: item, _indexInList: index, boxType } = this;
    return type === null || this._Lock ? null : { type, item, index, boxType };
  }

  dragOut(touch: TouchEvent<Node>) {
    if (this.dragged && this.itemSprite?.active !== false) EventMgr.raiseEvent('dragItemHandle', { cell: this, touch });
  }

  hideItemExceptBgFrame() {
    this.hiddenNodes = this.node.children.filter((child) => child.active);
    for (const child of this.hiddenNodes) child.active = false;
  }

  showItemExceptBgFrame() {
    const nodes = this.hiddenNodes;
    this.hiddenNodes = [];
    for (const child of nodes) if (child.isValid) child.active = true;
  }
}

export const dragItem = prefab(
  'prefab/DragItem',
  layout({
    name: 'DragItem',
    size: [48, 48],
    image: { fixed: true },
    children: [
      { name: 'itemSprite', size: [42, 42], image: { fixed: true }, edge: { left: 3, right: 3, top: 3, bottom: 3 } },
      {
        name: 'itemNum',
        anchor: [1, 0],
        edge: { right: 3, bottom: 0 },
        label: { size: fontSizes.small, color: colours.white, outline },
        hidden: true,
      },
    ],
  }),
  DragItem,
);
