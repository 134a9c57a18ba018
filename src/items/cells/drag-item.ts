import { Config } from '../../defs/config';
import { e_DragItem_Type as CellType } from '../../defs/enums';
import { KIND_AMULET } from '../../defs/item-kinds';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { distanceMoved, dragThreshold } from '../../engine/controls/drag-threshold';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { colours, fontSizes, textOutline } from '../../ui/kit/index';
import type { DraggedItem, DropTarget } from '../drop-rules';
import { scoreComparison } from '../rules/better-item';
import { SCORED_KINDS } from '../rules/kinds';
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

/** What a cell shows, as its window says. */
export interface DragItemShowData {
  /** The list of the cell's kind, or the item itself. */
  readonly itemsData: readonly ItemSlot[] | TClientItem | null;
  readonly itemType: CellType;
  readonly selectIndex?: number;
  readonly hasBgFrame?: boolean;
  /** Cells after this one are locked; none are when it is 0 or missing. */
  readonly maxUnlockCount?: number;
}

const FRAMED_CELL_TYPES: readonly CellType[] = [CellType.bagItem, CellType.wareHouseItem];
/** Animation that marks items which can be worn and are better than the worn ones. */
export const BETTER_ITEM_ARROW = {
  path: 'Animation/equipment_comparison/',
  start: 0,
  end: 3,
  time: 280,
  position: { x: 13, y: -10 },
};

/** Another kind that is worn in the slot of amulets. */
const KIND_WORN_AS_AMULET = 51;

/** Whether an item of the bag gets the arrow that marks better equipment. */
function hasBetterArrow(item: TClientItem) {
  const weights = Config.g_ItemScoreRecord;
  const isScored = SCORED_KINDS.has(item.s.StdMode) || item.s.StdMode === KIND_WORN_AS_AMULET;
  if (!weights?.BoOpen || !weights.boBagShow || !isScored) return false;
  // Amulets are only scored where the server wants it.
  if (item.s.StdMode === KIND_AMULET && Config.g_ClientConfig.boItem25Value !== 1) return false;
  return checkEquipItem(item, getItemType(item.s)) && scoreComparison(item);
}

/**
 * A cell from which an item can be dragged, and on which one can be dropped. The prefab draws its item. On any other
 * node the window draws the item, and only sets it here with `setData`.
 */
export class DragItem extends Component {
  /** Kinds that a box of an NPC's dialog takes. */
  boxType = '';
  _itemType: CellType | null = null;
  _itemData: TClientItem | null = null;
  /** Index of the item in its list; for a worn item its slot. */
  _indexInList = -1;
  /** The player has not bought this cell yet. */
  _Lock = false;
  /** When another item has come into this cell. */
  private itemChangedAt = -Infinity;
  private icon: Node | null = null;
  private count: Node | null = null;
  /** Nodes that are hidden while the item is dragged. */
  private hiddenNodes: Node[] = [];

  get itemSprite() {
    return this.icon ?? this.node.child('itemSprite');
  }

  get itemNum() {
    return (this.count ?? this.node.child('itemNum'))?.getComponent(Label) ?? null;
  }

  /** Shows the item's icon and count in these nodes, in place of the cell's own children. */
  setItemSpriteAndItemNum(icon: Node, count: Node) {
    this.icon = icon;
    this.count = count;
  }

  protected override onLoad() {
    // A drag that begins on a cell must never move the window around it.
    this.onPointer(this.node, 'touch-move', (touch) => {
      touch.stopPropagation();
      // A new list of the bag can put another item under the finger, which the player doesn't mean.
      const isPressedItem = this.itemChangedAt <= touch.time;
      if (isPressedItem && !this.node.contains(touch) && distanceMoved(touch) > dragThreshold(touch))
        this.dragOut(touch);
    });
    this.listen('CHANGE_COUNT_TEXT', (item) => this.changeCountText(item));
  }

  // ---- the item in the cell

  /** Sets the item of the cell without drawing it. */
  setData({ itemsData, itemType }: DragItemShowData, index: number) {
    // The previous item may still be hidden after a drag.
    this.showItemExceptBgFrame();
    this._itemType = itemType;
    const item = itemsData && 'MakeIndex' in itemsData ? itemsData : (itemsData?.[index] ?? null);
    if (item?.MakeIndex !== this._itemData?.MakeIndex) this.itemChangedAt = clock.monotonic();
    this._itemData = item;
    this._indexInList = index;
  }

  /** Draws the cell and its item. */
  showItemUI(data: DragItemShowData, index: number) {
    this.setData(data, index);
    const isNpcBox = data.itemType === CellType.OkBar;
    if (!isNpcBox) this.showFrame(data, index);
    const item = this._Lock ? null : this._itemData;
    if (!item) return this.emptyItemHander();
    // A box of a dialog holds the item that it shows.
    if (isNpcBox) Config.g_boxItemArr[index] = item;
    this.showItem(item);
    if (data.itemType === CellType.shortcutBar) this.showCount(`${getTypeCount(item)}`);
    else this.showCount(item.Dura ? countText(item, true) : '');
    this.updateArrow();
  }

  /** Marks an item of the bag while it is better than what is worn. */
  updateArrow() {
    const { _itemType: type, _itemData: item } = this;
    if (type === CellType.bagItem && item && !this._Lock) this.showArrow(hasBetterArrow(item));
  }

  /** Shows the cell without an item. */
  emptyItemHander() {
    const { itemSprite } = this;
    if (itemSprite) {
      showIcon(itemSprite.ensureComponent(Sprite), null);
      showItemeffect(itemSprite, null);
      itemSprite.active = false;
    }
    this.showCount('');
    this.showArrow(false);
  }

  showItemSprite() {
    if (this.itemSprite) this.itemSprite.active = true;
  }

  /** Shows the frame of the cell, which also tells whether the player can use it. */
  private showFrame(data: DragItemShowData, index: number) {
    const { itemType, hasBgFrame, maxUnlockCount: lastUnlockedIndex = 0, selectIndex } = data;
    this._Lock = lastUnlockedIndex > 0 && index > lastUnlockedIndex;
    const framePicture = () => {
      if (this._Lock) return itemType === CellType.bagItem ? 'new_bag_lock' : 'lock_img';
      if (FRAMED_CELL_TYPES.includes(itemType)) return 'newItemFrame';
      return index === selectIndex ? 'img_bag_bg1' : 'img_bag_bg';
    };
    this.node.ensureComponent(Sprite).image = hasBgFrame ? `BagWin/${framePicture()}.png` : '';
  }

  private showItem(item: TClientItem) {
    const { itemSprite } = this;
    if (!itemSprite) return;
    itemSprite.active = false;
    showIcon(itemSprite.ensureComponent(Sprite), item, () => {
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

  /** Shows or hides the arrow that marks better equipment. */
  private showArrow(isVisible: boolean) {
    const animationName = `score${this.node.id}`;
    if (isVisible === Animationmodule.hasAni(this.node, animationName)) return;
    Animationmodule.removeAniname(animationName);
    if (!isVisible) return;
    const animation = Animationmodule.playframe({ root: this.node, ...BETTER_ITEM_ARROW });
    if (animation) animation.name = animationName;
  }

  /** Called when the server sends a new record of the item in a box of an NPC's dialog: shows its new count. */
  changeCountText(item: TClientItem) {
    const isNpcBox = this._itemType === CellType.OkBar;
    if (!isNpcBox || this._itemData?.MakeIndex !== item.MakeIndex) return;
    this._itemData = item;
    this.showCount(countText(item, true));
  }

  // ---- drag and drop

  /** The item to drag from this cell; null while the cell shows none. */
  get draggedItem(): DraggedItem | null {
    const { _itemType: dragItemType, _itemData: itemData, _indexInList: indexInList } = this;
    const isShown = !this._Lock && this.hiddenNodes.length === 0;
    return dragItemType !== null && itemData && isShown ? { dragItemType, itemData, indexInList } : null;
  }

  /** This cell as the target of a drop; null while nothing can be dropped on it. */
  get dropTarget(): DropTarget | null {
    const { _itemType: type, _itemData: item, _indexInList: index, boxType } = this;
    return type === null || this._Lock ? null : { type, item, index, boxType };
  }

  /** Begins to drag the item, if there is one. */
  dragOut(touch: TouchEvent<Node>) {
    if (this.draggedItem && this.itemSprite?.active !== false)
      EventMgr.raiseEvent('dragItemHandle', { cell: this, touch });
  }

  /** Leaves only the frame of the cell visible while its item is dragged. */
  hideItemExceptBgFrame() {
    this.hiddenNodes = this.node.children.filter((child) => child.active);
    for (const child of this.hiddenNodes) child.active = false;
  }

  /** Shows the item again after a drag. */
  showItemExceptBgFrame() {
    const { hiddenNodes } = this;
    this.hiddenNodes = [];
    for (const child of hiddenNodes) if (child.isValid) child.active = true;
  }
}

export const dragItem = prefab(
  'prefab/DragItem',
  layout({
    name: 'DragItem',
    size: [48, 48],
    image: { fixedSize: true },
    children: [
      {
        name: 'itemSprite',
        size: [42, 42],
        image: { fixedSize: true },
        edge: { left: 3, right: 3, top: 3, bottom: 3 },
      },
      {
        name: 'itemNum',
        anchor: [1, 0],
        edge: { right: 3, bottom: 0 },
        label: { size: fontSizes.small, color: colours.white, outline: textOutline },
        hidden: true,
      },
    ],
  }),
  DragItem,
);
