import { Config } from '../../defs/config';
import { type NEW_INFO_TYPE, OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { TClientMagic } from '../../defs/records/magic';
import type { Button } from '../../engine/controls/button';
import { input } from '../../engine/controls/input';
import type { ScrollView } from '../../engine/controls/scroll-view';
import { DESIGN_HEIGHT } from '../../engine/device/screen';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { RichText } from '../../engine/text/rich-text';
import type { Arrange } from '../../engine/tree/arrange';
import { build } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, GameWindow, onLacquer, wordButton } from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import { showItemeffect, showPicture } from '../cells/item-pictures';
import type { ItemInfoLine } from '../descriptions/info-line';
import { BOUND, getItemInfo } from '../descriptions/item-info';
import { itemHost } from '../host';
import { placeOf } from '../lists/item-list';
import { getUserItems } from '../lists/worn';
import { TITLES } from '../rules/kinds';
import { checkItemCanBreakUp } from '../rules/stacks';
import { type ButtonWords, itemWords, skillWords } from './button-words';
import { cardText } from './card-text';
import { STAY } from './deeds/deed';
import { deeds } from './deeds/index';
import { CONTENT, itemInfoLayout, SLOT } from './new-item-info-win.layout';
import type { Purchase } from './purchase';
import { newShowMagicInf } from './skill-lines';

/** Greatest height of the text on cards with the purchase field. On others, the text can use that room too. */
const TEXT_HEIGHT = 300;
/** Above and below the card. */
const MARGIN = 8;
/** The two sides on which bracelets and rings are worn. */
const OTHER_SIDE = new Map<number, number>([
  [U_Type.ARMRINGL, U_Type.ARMRINGR],
  [U_Type.ARMRINGR, U_Type.ARMRINGL],
  [U_Type.RINGL, U_Type.RINGR],
  [U_Type.RINGR, U_Type.RINGL],
]);

/** Interval at which the card checks whether the mouse and the item are still in place. */
const LOOK_SECONDS = 0.1;

const BUTTON = 120;
const GAP = 4;
const ICON = 50;
const starLight = { name: 'star', size: [18, 18], image: { image: 'gameres/ui/star10.png', fixed: true } } as const;
/** Buttons that are less prominent, as they throw the item away. */
const DISCARDING = ['丢弃', '英雄丢弃'];

type Shown = TClientItem | TClientMagic;
const isSkill = (shown: Shown): shown is TClientMagic => 'Def' in shown;

/** Whether it lies in the player's bag or his hero's, or has left it for a request that may still bring it back. */
function isHeld({ MakeIndex }: TClientItem): boolean {
  const requested = Config.g_itemRequests.map(({ item }) => item);
  const lists = [Config.g_BagItemsList, Config.g_HeroBagItemsList, requested];
  return lists.some((list) => placeOf(list, MakeIndex) >= 0);
}

function pictureOf({ s }: TClientItem) {
  if (!TITLES.has(s.StdMode)) return { id: s.Looks, kind: 'items' };
  const titlePack = Config.g_pak_list[Config.g_ClientConfig.nShowUserIcon ?? -1];
  return { id: s.Looks + 1, kind: titlePack || 'items' };
}

/** The card of an item or a skill, with buttons for its actions. A second card beside it shows the worn item. */
export class NewItemInfoWin extends GameWindow {
  declare readonly maskCloseNode: Node;
  declare readonly Item_bg: Arrange;
  declare readonly head: Node;
  declare readonly titles: Arrange;
  declare readonly itemSprite: Node;
  declare readonly itemName: Label;
  declare readonly starNode: Arrange;
  declare readonly wear_txt: Label;
  declare readonly scrollViewNode: ScrollView;
  declare readonly ItemDescribe: RichText;
  declare readonly purchase: Purchase;
  declare readonly ButtonContent: Node;
  declare readonly change_side: Button;
  /**
   * On the desktop, the node under the mouse. The card closes when the mouse leaves this node or the node disappears,
   * even if a click has opened the card.
   */
  nodeUnderMouse: Node | null = null;
  private item: TClientItem | null = null;
  /** The item was in a bag when the card opened: the card closes when the item is used up. */
  private wasHeld = false;
  private slot = -1;
  /** Where the other piece of a worn pair is. */
  private change_idx = -1;

  protected override onLoad() {
    this.listen('CLOSE_NEW_ITEM_INFO', () => this.close());
    this.schedule(() => {
      const { nodeUnderMouse: node, item } = this;
      const hasMouseLeft = node && !(node.activeInHierarchy && node.contains(input.mousePoint));
      const isUsedUp = this.wasHeld && item && !isHeld(item);
      if (hasMouseLeft || isUsedUp) this.closeView();
    }, LOOK_SECONDS);
    const { maskCloseNode: mask } = this;
    mask.active = this.isMain;
    // A touch outside the cards closes them. It still reaches the nodes below, but doesn't drag the card.
    this.onPointer(mask, 'touch-start', (touch) => touch.stop());
    this.onPointer(mask, 'touch-move', (touch) => touch.stop());
    this.onPointer(mask, 'touch-end', (touch) => {
      touch.stop();
      const cards = this.node.parent?.children.flatMap((node) => node.get(NewItemInfoWin) ?? []);
      const isOnCard = cards?.some(({ panel }) => panel.contains(touch));
      if (!isOnCard) this.closeView();
    });
  }

  /** The other one only shows what is worn. */
  get isMain() {
    return this.node.name === newItemInfoWin.name;
  }

  get panel() {
    return this.Item_bg.node;
  }

  /** `guildDeed` is what the guild's warehouse offers to do with the item. */
  initData(shown: Shown, inspected = false, guildDeed?: NEW_INFO_TYPE) {
    this.slot = Config.g_SelectIndex;
    this.change_side.node.active = false;
    if (isSkill(shown)) this.showSkill(shown);
    else this.showItem(shown, inspected, guildDeed);
    this.fitSize();
  }

  // ---- picture and text

  private showSkill(skill: TClientMagic) {
    this.item = null;
    this.showText(newShowMagicInf(skill));
    this.showPicture(itemHost.skillIcon(skill));
    showItemeffect(this.itemSprite, null);
    this.showButtons(skillWords(skill.Def.sMagicName));
  }

  private showItem(item: TClientItem, inspected: boolean, guildDeed?: NEW_INFO_TYPE) {
    this.item = item;
    this.wasHeld = isHeld(item);
    this.showText(getItemInfo(item, inspected));
    this.showPicture(pictureOf(item));
    showItemeffect(this.itemSprite, item);
    const buttons = this.isMain ? itemWords(item, guildDeed) : { words: [] };
    const isForSale = buttons.words[0] === '购买';
    this.purchase.node.active = isForSale && !Config.g_isOnWindows;
    this.purchase.offer(item);
    this.showButtons(buttons);
  }

  private showPicture(picture: { id: number; kind: string } | null) {
    const { itemSprite } = this;
    showPicture(itemSprite.need(Sprite), picture, () => {
      // It keeps its size as long as the frame has room for it.
      itemSprite.scale = Math.min(1, ICON / itemSprite.width, ICON / itemSprite.height);
    });
  }

  private showText([name, ...lines]: readonly ItemInfoLine[]) {
    const { item } = this;
    if (name && 'text' in name) {
      const isOnlyShown = Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN;
      this.itemName.text = name.text.replace(BOUND, '');
      this.itemName.color = isOnlyShown ? colours.bright : onLacquer(name.color ?? colours.text);
    }
    const { runs, stars, pictures: animations } = cardText(lines, item);
    // The card may still play the animations of another item.
    this.ItemDescribe.node.removeAllChildren();
    this.ItemDescribe.runs = runs;
    this.scrollViewNode.scrollToTop();
    this.showStars(stars);
    const remarks: string[] = [];
    if (item?.s.IsBind) remarks.push(BOUND.trim());
    if (item && getUserItems(item.MakeIndex)) remarks.push('穿戴中');
    const isSplitByClick = Config.g_isOnWindows && Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.BAG;
    if (item && isSplitByClick && checkItemCanBreakUp(item)) remarks.push('Shift+单击拆分');
    this.wear_txt.text = remarks.join(' · ');
    this.wear_txt.node.active = this.wear_txt.text !== '';
    for (const element of animations) itemHost.playPicture(element, this.ItemDescribe.node);
  }

  private showStars(count: number) {
    const { node } = this.starNode;
    node.removeAllChildren();
    node.active = count > 0;
    for (let star = 0; star < count; star++) node.addChild(build({ ...starLight, name: `${star}` }, this));
  }

  /** Shows what is worn in a slot; of a full pair the other side can be looked at too. */
  showWorn(slot: number) {
    const worn = Config.g_UserItemList[slot];
    if (!worn) return;
    this.initData(worn);
    this.change_idx = OTHER_SIDE.get(slot) ?? -1;
    this.change_side.node.active = !Config.g_isOnWindows && Boolean(Config.g_UserItemList[this.change_idx]);
    this.fitSize();
  }

  changeSide() {
    this.showWorn(this.change_idx);
  }

  // ---- buttons

  private showButtons({ words, share }: ButtonWords) {
    const { ButtonContent } = this;
    ButtonContent.removeAllChildren();
    ButtonContent.active = words.length > 0 && !Config.g_isOnWindows;
    if (!ButtonContent.active) return;
    const width = share ? CONTENT / share - GAP : BUTTON;
    for (const [index, word] of words.entries()) {
      const x = (index - (words.length - 1) / 2) * (width + GAP);
      const look = DISCARDING.includes(word) ? { image: ground.plain, button: { pressed: pictures.plainDown } } : {};
      const layout = { ...wordButton('CustomButton', word, [x, 0], 'press', width), ...look };
      const press = () => this.but_fun_0_Click(word);
      ButtonContent.addChild(build(layout, { press }));
    }
  }

  private but_fun_0_Click(word: string) {
    const { item, slot, purchase } = this;
    if (!item) {
      EventMgr.raiseEvent('ADD_SETSKILL_PREF');
      this.closeView();
      return;
    }
    const result = deeds[word]?.({ item, slot, count: purchase.shopnum });
    if (result !== STAY) this.closeView();
  }

  /** Closing the main card closes both, as the other one has nothing left to compare with. */
  closeView() {
    if (this.isMain) EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');
    else this.close();
  }

  // ---- size

  /** The card is as high as its text; what has no room on the screen scrolls, or on the desktop gets smaller. */
  private fitSize() {
    const { panel, Item_bg, head, titles, starNode, ItemDescribe, purchase } = this;
    const view = this.scrollViewNode.node;
    starNode.updateLayout();
    titles.updateLayout();
    head.height = Math.max(SLOT, titles.node.height);
    titles.node.y = (titles.node.height - head.height) / 2;
    view.active = ItemDescribe.runs.length > 0;
    view.height = ItemDescribe.node.height;
    Item_bg.updateLayout();
    const room = (this.node.parent?.height || DESIGN_HEIGHT) - 2 * MARGIN;
    if (Config.g_isOnWindows) {
      this.node.scale = Math.min(1, room / panel.height);
      return;
    }
    const limit = TEXT_HEIGHT + (purchase.node.active ? 0 : purchase.node.height);
    view.height = Math.min(view.height, limit, view.height + room - panel.height);
    Item_bg.updateLayout();
  }
}

export const newItemInfoWin = prefab('prefab/newItemInfo/NewItemInfoWin', itemInfoLayout, NewItemInfoWin);
