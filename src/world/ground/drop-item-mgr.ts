import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TDropItem } from '../../defs/records/drop-item';
import { EventMgr } from '../../engine/event-bus';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import { GlyphText } from '../../engine/text/glyph-text';
import { clock } from '../../engine/time/clock';
import { tween } from '../../engine/time/tween';
import type { NodeSource } from '../../engine/tree/layout';
import { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { frameMgr } from '../../res/animation/frame-mgr';
import { loadImg } from '../../res/animation/pack-pictures';
import { nodeMgr } from '../../res/node-mgr';
import { getMapLayerNode } from '../../res/scene-nodes';
import type { Cell } from '../map/directions';
import { grid_x, grid_y, pointOf } from '../map/grid';
import { mapLayer } from '../map/map-layers';
import { ITEM, itemCheck } from './item-filter';
import { ALL_ITEMS, mapItems } from './map-items';

const ICON = 'dropItemImg';
const LABEL = 'dropItemLab';
const PLAIN_COLOUR = 8;
const LABEL_Y = 20;
const FLIGHT_GAP = 200;
/** The desktop shell needs a moment before it can draw a new text. */
const SHELL_PAUSE = 300;
/** Name of the task queue in which items wait to be drawn. */
const QUEUE = 'UpdateItems';

const mapItemImg: NodeSource = {
  path: 'prefab/mapItemImg',
  make() {
    const node = new Node(ICON);
    node.add(Sprite);
    // The node is pooled: it shows other items later, with the same handlers.
    node.on('touch-start', () => dropItemMgr.ClickMapItem(node));
    node.on('mouse-down', () => dropItemMgr.ClickMapItem(node));
    return node;
  },
};

const mapItemLab: NodeSource = {
  path: 'prefab/mapItemLab',
  make() {
    const node = new Node(LABEL);
    node.add(GlyphText);
    return node;
  },
};

interface Drawn {
  img: Node;
  lab: Node | null;
}

/** Draws the items on the ground: icon, name label and effect. */
class DropItemMgr {
  /** Cell of the icon that was touched last. */
  pos: Cell = { x: 0, y: 0 };
  /** An icon was touched; the next tap on the map walks to its cell. */
  is_has_item = false;
  private readonly itemList = new Map<number, Drawn>();
  private pickupTime = 0;

  init() {
    this.itemList.clear();
    EventMgr.addEventListener('UPDATE_MAP_ITEMS', this.UpdateItems, this);
    EventMgr.addEventListener('DELETE_MAP_ITEMS', this.DeleteItems, this);
  }

  /** Draws one item per frame. */
  readonly UpdateItems = (item: TDropItem) =>
    frameMgr.putTask(QUEUE, () =>
      loadImg(item.Looks, 'dnitems', (image) => {
        if (!image?.imgUrl || !mapItems.HasDropItemById(item.id) || this.itemList.has(item.id)) return;
        Config.g_item_clearlist.add(image.nOffset.atlas);
        this.draw(item, image.imgUrl);
      }),
    );

  private draw(item: TDropItem, picture: SpriteFrame) {
    const icons = mapLayer('mapItemImgLayer');
    const labels = mapLayer('mapItemLabLayer');
    if (!icons || !labels) return;
    const { id, Name } = item;
    const point = pointOf(item);
    const img = nodeMgr.getNode(mapItemImg, icons, ICON);
    if (!img) return;
    img.name = `item-img-${id}`;
    img.need(Sprite).frame = picture;
    img.setPosition(point.x, point.y);
    const lab = itemCheck(Name, ITEM.isshow) ? this.makeLabel(item, labels) : null;
    lab?.setPosition(point.x, point.y + LABEL_Y);
    this.itemList.set(id, { img, lab });
    if (item.DropEffectFileIndex !== -1) this.playEffect(item, point);
  }

  private makeLabel({ id, Name, Color }: TDropItem, layer: Node) {
    const lab = nodeMgr.getNode(mapItemLab, layer, LABEL) ?? null;
    const text = lab?.get(GlyphText);
    if (!lab || !text) return null;
    lab.name = `item-lab-${id}`;
    text.setup({ size: 14, outline: Config.g_strokewidth });
    text.color = rgbCode.Get2RGB(itemCheck(Name, ITEM.special) ? Color : PLAIN_COLOUR);
    text.text = Config.g_isOnWindows ? '' : Name;
    if (Config.g_isOnWindows)
      clock.after(SHELL_PAUSE, () => {
        if (this.itemList.get(id)?.lab === lab && text.isValid) text.text = Name;
      });
    return lab;
  }

  private playEffect(item: TDropItem, point: Cell) {
    const { id, DropEffectStartOffSet: start, DropEffectFileIndex: pack, DropEffectNormalDraw: isNormal } = item;
    const folder = Config.g_pak_list[pack];
    const ani = Animationmodule.playframe({
      root: getMapLayerNode(1),
      path: folder ? `data/${folder}/` : '',
      start,
      end: start + item.DropEffectImageCount - 1,
      time: item.DropEffectFrameTime,
      position: { x: point.x + item.DropEffectOffsetX + 20, y: point.y - item.DropEffectOffsetY - 20 },
    });
    if (!ani) return;
    ani.name = `item${id}`;
    ani.id = id;
    ani.dorpItem = true;
    ani.node.need(Sprite).additive = !isNormal;
  }

  ClickMapItem({ x, y }: Node) {
    this.pos = { x: Math.floor(x / grid_x), y: -Math.floor(y / grid_y) };
    this.is_has_item = true;
  }

  readonly DeleteItems = ([id, flyToBag = false]: [id: number, pickedByMe?: boolean]) => {
    if (id !== ALL_ITEMS) return this.remove(id, flyToBag);
    frameMgr.clearTask(QUEUE);
    this.is_has_item = false;
    for (const one of [...this.itemList.keys()]) this.remove(one);
  };

  private remove(id: number, flyToBag = false) {
    const drawn = this.itemList.get(id);
    if (!drawn) return;
    this.itemList.delete(id);
    Animationmodule.removeAniname(`item${id}`);
    const { img, lab } = drawn;
    img.name = ICON;
    if (flyToBag) this.pickUpGoodsHandler(img);
    nodeMgr.putNode(img, ICON);
    if (!lab) return;
    lab.name = LABEL;
    nodeMgr.putNode(lab, LABEL);
  }

  /** A copy of the icon flies from where it lay into the bag button. */
  pickUpGoodsHandler(icon: Node) {
    const now = clock.now();
    const picture = icon.get(Sprite)?.frame;
    const main = Config.CurScene?.UIMain;
    const bag = main?.descendant(Config.g_isOnWindows ? 'pc_bag' : 'btn_bag0');
    const isTooSoon = now - this.pickupTime <= FLIGHT_GAP;
    if (icon.name !== ICON || isTooSoon || !picture || !bag?.parent) return;
    this.pickupTime = now;
    const copy = new Node('pickedItem');
    copy.add(Sprite).frame = picture;
    bag.parent.addChild(copy).worldPosition = icon.worldPosition;
    tween(copy)
      .to(1, { x: bag.x, y: bag.y }, { easing: 'cubicInOut' })
      .to(0.5, { opacity: 0 }, { easing: 'cubicInOut' })
      .call(() => copy.destroy())
      .start();
  }
}

export const dropItemMgr = new DropItemMgr();
