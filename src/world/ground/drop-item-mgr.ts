import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TDropItem } from '../../defs/records/drop-item';
import { EventMgr } from '../../engine/event-bus';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import { GlyphText } from '../../engine/text/glyph-text';
import { clock } from '../../engine/time/clock';
import { tween } from '../../engine/time/tween';
import type { NodeFactory } from '../../engine/tree/layout';
import { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { frameMgr } from '../../res/animation/frame-mgr';
import { loadImg } from '../../res/animation/pack-pictures';
import { nodeMgr } from '../../res/node-mgr';
import type { Cell } from '../map/directions';
import { cellToPixels, grid_x, grid_y } from '../map/grid';
import { mapLayer } from '../map/map-layers';
import { FILTER_COLUMN, itemCheck } from './item-filter';
import { ALL_ITEMS_ID, mapItems } from './map-items';

const ICON_NAME = 'dropItemImg';
const LABEL_NAME = 'dropItemLab';
/** Number in the palette. */
const DEFAULT_NAME_COLOUR = 8;
/** Pixels by which the name lies above the icon. */
const LABEL_OFFSET_Y = 20;
/** The server counts the place of an effect from a point this many pixels to the right of the item and below it. */
const EFFECT_OFFSET = 20;
/** Minimum time between two icons that fly into the bag. */
const MIN_FLIGHT_INTERVAL_MS = 200;
const DESKTOP_TEXT_DELAY_MS = 300;
/** Name of the task queue in which items wait to be drawn. */
const DRAW_QUEUE = 'UpdateItems';

/** Makes the icons of items on the ground. */
const mapItemImg: NodeFactory = {
  path: 'prefab/mapItemImg',
  instantiate() {
    const node = new Node(ICON_NAME);
    node.addComponent(Sprite);
    // The node is pooled: it shows other items later, with the same handlers.
    node.on('touch-start', () => dropItemMgr.ClickMapItem(node));
    node.on('mouse-down', () => dropItemMgr.ClickMapItem(node));
    return node;
  },
};

const mapItemLab: NodeFactory = {
  path: 'prefab/mapItemLab',
  /** Makes a name label for an item on the ground. */
  instantiate() {
    const node = new Node(LABEL_NAME);
    node.addComponent(GlyphText);
    return node;
  },
};

/** Icon and name label of an item; the label is missing if the player has turned the name off. */
interface ItemNodes {
  img: Node;
  lab: Node | null;
}

/** Draws the items on the ground: icon, name label and effect. */
class DropItemMgr {
  /** Cell of the icon that was touched last. */
  pos: Cell = { x: 0, y: 0 };
  /** An icon was touched; the next tap on the map walks to its cell. */
  is_has_item = false;
  /** The drawn items by id. */
  private readonly itemList = new Map<number, ItemNodes>();
  /** Time at which the last icon flew into the bag. */
  private pickupTime = 0;

  /** Called when the game screen begins. */
  init() {
    this.itemList.clear();
    EventMgr.addEventListener('UPDATE_MAP_ITEMS', this.UpdateItems, this);
    EventMgr.addEventListener('DELETE_MAP_ITEMS', this.DeleteItems, this);
  }

  /** Draws one item per frame. */
  readonly UpdateItems = (item: TDropItem) =>
    frameMgr.putTask(DRAW_QUEUE, () =>
      loadImg(item.Looks, 'dnitems', (image) => {
        if (!image?.imgUrl || !mapItems.HasDropItemById(item.id) || this.itemList.has(item.id)) return;
        Config.g_item_clearlist.add(image.nOffset.atlas);
        this.draw(item, image.imgUrl);
      }),
    );

  /** Shows the icon of an item on the ground and, if there are any, its name label and its effect. */
  private draw(item: TDropItem, picture: SpriteFrame) {
    const iconLayer = mapLayer('mapItemImgLayer');
    const labelLayer = mapLayer('mapItemLabLayer');
    if (!iconLayer || !labelLayer) return;
    const { id, Name } = item;
    const point = cellToPixels(item);
    const img = nodeMgr.getNode(mapItemImg, iconLayer, ICON_NAME);
    if (!img) return;
    img.name = `item-img-${id}`;
    img.ensureComponent(Sprite).frame = picture;
    img.setPosition(point.x, point.y);
    const lab = itemCheck(Name, FILTER_COLUMN.isshow) ? this.makeLabel(item, labelLayer) : null;
    lab?.setPosition(point.x, point.y + LABEL_OFFSET_Y);
    this.itemList.set(id, { img, lab });
    if (item.DropEffectFileIndex !== -1) this.playEffect(item, point);
  }

  /** Makes the name label of an item on the ground. */
  private makeLabel({ id, Name, Color }: TDropItem, layer: Node) {
    const lab = nodeMgr.getNode(mapItemLab, layer, LABEL_NAME) ?? null;
    const text = lab?.getComponent(GlyphText);
    if (!lab || !text) return null;
    lab.name = `item-lab-${id}`;
    text.setup({ size: 14, outline: Config.g_strokewidth });
    text.color = rgbCode.Get2RGB(itemCheck(Name, FILTER_COLUMN.special) ? Color : DEFAULT_NAME_COLOUR);
    // The desktop shell needs a moment before it can draw a new text.
    text.text = Config.g_isOnWindows ? '' : Name;
    if (Config.g_isOnWindows)
      clock.after(DESKTOP_TEXT_DELAY_MS, () => {
        if (this.itemList.get(id)?.lab === lab && text.isValid) text.text = Name;
      });
    return lab;
  }

  /** Plays the animation that the server has named for an item. */
  private playEffect(item: TDropItem, point: Cell) {
    const {
      id,
      DropEffectStartOffSet: start,
      DropEffectFileIndex: packIndex,
      DropEffectNormalDraw: isNormalBlend,
    } = item;
    const folder = Config.g_pak_list[packIndex];
    const position = {
      x: point.x + EFFECT_OFFSET + item.DropEffectOffsetX,
      y: point.y - EFFECT_OFFSET - item.DropEffectOffsetY,
    };
    const ani = Animationmodule.playframe({
      root: mapLayer('groundBottomLayer'),
      path: folder ? `data/${folder}/` : '',
      start,
      end: start + item.DropEffectImageCount - 1,
      time: item.DropEffectFrameTime,
      position,
    });
    if (!ani) return;
    ani.name = `item${id}`;
    ani.id = id;
    ani.dorpItem = true;
    ani.node.ensureComponent(Sprite).additive = !isNormalBlend;
  }

  /** Remembers the cell of a touched icon. The touch also reaches the map, which lets the player walk to this cell. */
  ClickMapItem({ x, y }: Node) {
    this.pos = { x: Math.floor(x / grid_x), y: -Math.floor(y / grid_y) };
    this.is_has_item = true;
  }

  /** Removes one item, or all for `ALL_ITEMS_ID`. */
  readonly DeleteItems = ([id, flyToBag = false]: [id: number, pickedByMe?: boolean]) => {
    if (id !== ALL_ITEMS_ID) return this.remove(id, flyToBag);
    frameMgr.clearTask(DRAW_QUEUE);
    this.is_has_item = false;
    for (const itemId of [...this.itemList.keys()]) this.remove(itemId);
  };

  /** Removes icon, name label and effect of an item. An item that the player has picked up flies into his bag. */
  private remove(id: number, flyToBag = false) {
    const itemNodes = this.itemList.get(id);
    if (!itemNodes) return;
    this.itemList.delete(id);
    Animationmodule.removeAniname(`item${id}`);
    const { img, lab } = itemNodes;
    img.name = ICON_NAME;
    if (flyToBag) this.pickUpGoodsHandler(img);
    nodeMgr.putNode(img, ICON_NAME);
    if (!lab) return;
    lab.name = LABEL_NAME;
    nodeMgr.putNode(lab, LABEL_NAME);
  }

  /** A copy of the icon flies from where it lay into the bag button. */
  pickUpGoodsHandler(icon: Node) {
    const now = clock.now();
    const picture = icon.getComponent(Sprite)?.frame;
    const mainPanel = Config.CurScene?.UIMain;
    const bagButton = mainPanel?.descendant(Config.g_isOnWindows ? 'pc_bag' : 'btn_bag0');
    const isTooSoon = now - this.pickupTime <= MIN_FLIGHT_INTERVAL_MS;
    if (icon.name !== ICON_NAME || isTooSoon || !picture || !bagButton?.parent) return;
    this.pickupTime = now;
    const copy = new Node('pickedItem');
    copy.addComponent(Sprite).frame = picture;
    bagButton.parent.addChild(copy).worldPosition = icon.worldPosition;
    tween(copy)
      .to(1, { x: bagButton.x, y: bagButton.y }, { easing: 'cubicInOut' })
      .to(0.5, { opacity: 0 }, { easing: 'cubicInOut' })
      .call(() => copy.destroy())
      .start();
  }
}

export const dropItemMgr = new DropItemMgr();
