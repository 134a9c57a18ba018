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
import { buildLayout } from '../../engine/tree/layout';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, GameWindow, readableColour, textButton } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { showItemeffect, showPicture } from '../cells/item-pictures';
import type { ItemInfoLine } from '../descriptions/info-line';
import { BOUND_SUFFIX, getItemInfo } from '../descriptions/item-info';
import { itemHost } from '../host';
import { indexOfItem } from '../lists/item-list';
import { getUserItems } from '../lists/worn';
import { TITLE_KINDS } from '../rules/kinds';
import { checkItemCanBreakUp } from '../rules/stacks';
import { itemActions } from './actions/index';
import { KEEP_CARD_OPEN } from './actions/item-action';
import { type CardButtons, itemButtons, skillButtons } from './card-buttons';
import { buildCardText } from './card-text';
import { CONTENT_WIDTH, ICON_SLOT_SIZE, itemInfoLayout } from './new-item-info-win.layout';
import type { Purchase } from './purchase';
import { newShowMagicInf } from './skill-lines';

/** Greatest height of the text on cards with the purchase field. On others, the text can use that room too. */
const MAX_TEXT_HEIGHT = 300;
/** Space above and below the card. */
const SCREEN_MARGIN = 8;
/** Slots of the bracelets and rings that are worn in pairs, by the slot of the other piece. */
const PAIRED_SLOTS = new Map<number, number>([
  [U_Type.ARMRINGL, U_Type.ARMRINGR],
  [U_Type.ARMRINGR, U_Type.ARMRINGL],
  [U_Type.RINGL, U_Type.RINGR],
  [U_Type.RINGR, U_Type.RINGL],
]);

/** Interval at which the card checks whether the mouse and the item are still in place. */
const CHECK_SECONDS = 0.1;

const BUTTON_WIDTH = 120;
const BUTTON_GAP = 4;
const MAX_ICON_SIZE = 50;
const starLayout = {
  name: 'star',
  size: [18, 18],
  image: { image: 'gameres/ui/star10.png', fixedSize: true },
} as const;
/** Buttons that are less prominent, as they throw the item away. */
const DROP_CAPTIONS = ['丢弃', '英雄丢弃'];

type ItemOrSkill = TClientItem | TClientMagic;
const isSkill = (itemOrSkill: ItemOrSkill): itemOrSkill is TClientMagic => 'Def' in itemOrSkill;

/** Whether an item lies in the bag of the player or his hero, or has left it for a request that may be refused. */
function isInAnyBag({ MakeIndex }: TClientItem): boolean {
  const requestedItems = Config.g_itemRequests.map(({ item }) => item);
  const lists = [Config.g_BagItemsList, Config.g_HeroBagItemsList, requestedItems];
  return lists.some((list) => indexOfItem(list, MakeIndex) >= 0);
}

/** The icon of an item. Those of titles are in a folder that the server names. */
function itemPicture({ s }: TClientItem) {
  if (!TITLE_KINDS.has(s.StdMode)) return { id: s.Looks, kind: 'items' };
  const titleFolder = Config.g_pak_list[Config.g_ClientConfig.nShowUserIcon ?? -1];
  // `Looks` is the first of a title's pictures, and the next one its icon.
  return { id: s.Looks + 1, kind: titleFolder || 'items' };
}

/** The card of an item or a skill, with buttons for its actions. A second card beside it shows the worn item. */
export class NewItemInfoWin extends GameWindow {
  declare readonly maskCloseNode: Node;
  declare readonly Item_bg: LayoutGroup;
  declare readonly head: Node;
  declare readonly titles: LayoutGroup;
  declare readonly itemSprite: Node;
  declare readonly itemName: Label;
  declare readonly starNode: LayoutGroup;
  /** Remarks, such as that the item is worn or can't be given away. */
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
  /** Elsewhere, the window in which the item was tapped. The card closes with it. */
  itemWindow: Node | null = null;
  private item: TClientItem | null = null;
  /** The item was in a bag when the card opened: the card closes when the item is used up. */
  private wasInBag = false;
  /** The slot in which a button of this card puts the item on. */
  private targetSlot = -1;
  /** The slot of the other piece of a worn pair. */
  private change_idx = -1;

  protected override onLoad() {
    this.listen('CLOSE_NEW_ITEM_INFO', () => this.close());
    this.schedule(() => {
      const { nodeUnderMouse: node, itemWindow, item } = this;
      const hasMouseLeft = node && !(node.activeInHierarchy && node.contains(input.mousePoint));
      const isWindowClosed = itemWindow && !itemWindow.activeInHierarchy;
      const isUsedUp = this.wasInBag && item && !isInAnyBag(item);
      if (hasMouseLeft || isWindowClosed || isUsedUp) this.closeView();
    }, CHECK_SECONDS);
    const { maskCloseNode: mask } = this;
    mask.active = this.isMainCard;
    // A touch outside the cards closes them. It still reaches the nodes below, but doesn't drag the card.
    this.onPointer(mask, 'touch-start', (touch) => touch.stopPropagation());
    this.onPointer(mask, 'touch-move', (touch) => touch.stopPropagation());
    this.onPointer(mask, 'touch-end', (touch) => {
      touch.stopPropagation();
      const cards = this.node.parent?.children.flatMap((node) => node.getComponent(NewItemInfoWin) ?? []);
      const isOnCard = cards?.some(({ panel }) => panel.contains(touch));
      if (!isOnCard) this.closeView();
    });
  }

  /** Whether this is the card of the chosen item. The other card only shows what is worn. */
  get isMainCard() {
    return this.node.name === newItemInfoWin.name;
  }

  get panel() {
    return this.Item_bg.node;
  }

  /** Shows an item or a skill. `guildAction` is what the guild's warehouse offers to do with the item. */
  initData(itemOrSkill: ItemOrSkill, isInspected = false, guildAction?: NEW_INFO_TYPE) {
    this.targetSlot = Config.g_SelectIndex;
    // The button for the other piece of a pair: only `showWornItem` shows it.
    this.change_side.node.active = false;
    if (isSkill(itemOrSkill)) this.showSkill(itemOrSkill);
    else this.showItem(itemOrSkill, isInspected, guildAction);
    this.fitSize();
  }

  // ---- picture and text

  private showSkill(skill: TClientMagic) {
    this.item = null;
    this.showText(newShowMagicInf(skill));
    this.showPicture(itemHost.skillIcon(skill));
    showItemeffect(this.itemSprite, null);
    this.showButtons(skillButtons(skill.Def.sMagicName));
  }

  private showItem(item: TClientItem, isInspected: boolean, guildAction?: NEW_INFO_TYPE) {
    this.item = item;
    this.wasInBag = isInAnyBag(item);
    this.showText(getItemInfo(item, isInspected));
    this.showPicture(itemPicture(item));
    showItemeffect(this.itemSprite, item);
    const buttons: CardButtons = this.isMainCard ? itemButtons(item, guildAction) : { captions: [] };
    const isForSale = buttons.captions[0] === '购买';
    // On the desktop, a second click opens the window `BuyGoods` for that.
    this.purchase.node.active = isForSale && !Config.g_isOnWindows;
    this.purchase.showItem(item);
    this.showButtons(buttons);
  }

  private showPicture(picture: { id: number; kind: string } | null) {
    const { itemSprite } = this;
    showPicture(itemSprite.ensureComponent(Sprite), picture, () => {
      // It keeps its size as long as the frame has room for it.
      const { width, height } = itemSprite;
      itemSprite.scale = Math.min(1, MAX_ICON_SIZE / width, MAX_ICON_SIZE / height);
    });
  }

  private showText([name, ...lines]: readonly ItemInfoLine[]) {
    const { item } = this;
    if (name && 'text' in name) {
      const isOnlyShown = Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN;
      this.itemName.text = name.text.replace(BOUND_SUFFIX, '');
      this.itemName.color = isOnlyShown ? colours.highlight : readableColour(name.color ?? colours.text);
    }
    const { runs, stars, pictures: animations } = buildCardText(lines, item);
    // The card may still play the animations of another item.
    this.ItemDescribe.node.removeAllChildren();
    this.ItemDescribe.runs = runs;
    this.scrollViewNode.scrollToTop();
    this.showStars(stars);
    const remarks: string[] = [];
    if (item?.s.IsBind) remarks.push(BOUND_SUFFIX.trim());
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
    for (let index = 0; index < count; index++) node.addChild(buildLayout({ ...starLayout, name: `${index}` }, this));
  }

  /** Shows the item that is worn in a slot. If it is one of a pair, a button shows the other piece. */
  showWornItem(slot: number) {
    const wornItem = Config.g_UserItemList[slot];
    if (!wornItem) return;
    this.initData(wornItem);
    this.change_idx = PAIRED_SLOTS.get(slot) ?? -1;
    this.change_side.node.active = !Config.g_isOnWindows && Boolean(Config.g_UserItemList[this.change_idx]);
    this.fitSize();
  }

  /** Shows the other piece of a pair that is worn on both sides, such as rings. */
  changeSide() {
    this.showWornItem(this.change_idx);
  }

  // ---- buttons

  private showButtons({ captions, widthDivisor }: CardButtons) {
    const { ButtonContent } = this;
    ButtonContent.removeAllChildren();
    // On the desktop a second click takes the place of the buttons.
    ButtonContent.active = captions.length > 0 && !Config.g_isOnWindows;
    if (!ButtonContent.active) return;
    const width = widthDivisor ? CONTENT_WIDTH / widthDivisor - BUTTON_GAP : BUTTON_WIDTH;
    for (const [index, caption] of captions.entries()) {
      const x = (index - (captions.length - 1) / 2) * (width + BUTTON_GAP);
      const look = DROP_CAPTIONS.includes(caption)
        ? { image: backgrounds.secondaryButton, button: { pressed: pictures.pressedSecondaryButton } }
        : {};
      const layout = { ...textButton('CustomButton', caption, [x, 0], 'press', width), ...look };
      const press = () => this.but_fun_0_Click(caption);
      ButtonContent.addChild(buildLayout(layout, { press }));
    }
  }

  /** Called when a button of the card is pressed: carries out its action. */
  private but_fun_0_Click(caption: string) {
    const { item, targetSlot, purchase } = this;
    if (!item) {
      // The only button of a skill opens the window for arranging skills.
      EventMgr.raiseEvent('ADD_SETSKILL_PREF');
      this.closeView();
      return;
    }
    const result = itemActions[caption]?.({ item, slot: targetSlot, count: purchase.shopnum });
    if (result !== KEEP_CARD_OPEN) this.closeView();
  }

  /** Closing the main card closes both, as the other one has nothing left to compare with. */
  closeView() {
    if (this.isMainCard) EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');
    else this.close();
  }

  // ---- size

  /** The card is as high as its text; what has no room on the screen scrolls, or on the desktop gets smaller. */
  private fitSize() {
    const { panel, Item_bg, head, titles, starNode, ItemDescribe, purchase } = this;
    const view = this.scrollViewNode.node;
    starNode.updateLayout();
    titles.updateLayout();
    head.height = Math.max(ICON_SLOT_SIZE, titles.node.height);
    titles.node.y = (titles.node.height - head.height) / 2;
    view.active = ItemDescribe.runs.length > 0;
    view.height = ItemDescribe.node.height;
    Item_bg.updateLayout();
    const maxCardHeight = (this.node.parent?.height || DESIGN_HEIGHT) - 2 * SCREEN_MARGIN;
    if (Config.g_isOnWindows) {
      this.node.scale = Math.min(1, maxCardHeight / panel.height);
      return;
    }
    const maxTextHeight = MAX_TEXT_HEIGHT + (purchase.node.active ? 0 : purchase.node.height);
    view.height = Math.min(view.height, maxTextHeight, view.height + maxCardHeight - panel.height);
    Item_bg.updateLayout();
  }
}

export const newItemInfoWin = prefab('prefab/newItemInfo/NewItemInfoWin', itemInfoLayout, NewItemInfoWin);
