import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { GameEvents } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { closeButton, fontSizes, setLabelText, text, textButton, titleStyle } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { wearOfferedItem } from '../auto-wear';
import { showIcon, showItemeffect } from '../cells/item-pictures';
import { showItemCard, showOnHover } from '../item-card';

/** Time until the item is put on if the player does nothing. */
const COUNTDOWN_SECONDS = 5;
const OFFER_WIDTH = 288;
const OFFER_HEIGHT = 84;
/** Position of the lowest offer: above the joystick, left of notices and questions in the middle of the screen. */
const LOWEST_OFFER = { x: -416, y: -22 };
/** On a desktop above the chat. */
const LOWEST_DESKTOP_Y = 54;
const OFFER_GAP = 4;
/** Height of all offers together: three of them fit without overlapping. */
const MAX_TOTAL_HEIGHT = 264;

/** Stacks the offers of better equipment upwards. Without enough room, the upper ones partly hide behind the lower. */
function layOutOffers(scene: Node) {
  const offers = scene.findComponents(AutoItem).reverse();
  const stepY = Math.min(OFFER_HEIGHT + OFFER_GAP, (MAX_TOTAL_HEIGHT - OFFER_HEIGHT) / (offers.length - 1));
  const x = Math.max(LOWEST_OFFER.x, scene.left + OFFER_GAP + OFFER_WIDTH / 2);
  const lowestY = Config.g_isOnWindows ? LOWEST_DESKTOP_Y : LOWEST_OFFER.y;
  for (const [index, { node }] of offers.entries()) node.setPosition(x, lowestY + index * stepY);
}

/** Offers a piece of equipment that is better than what is worn. */
export class AutoItem extends Component {
  declare readonly btn_ItemBg: Node;
  declare readonly icon: Node;
  declare readonly lab_ItemName: Label;
  declare readonly btn_Use: Button;
  private offer: GameEvents['OFFER_EQUIPMENT'] | null = null;
  private remainingSeconds = COUNTDOWN_SECONDS;

  /** Offers the player to put on a better piece of equipment. The offer appears as soon as its icon is loaded. */
  updateView(item: TClientItem, slot: number, scene: Node) {
    this.offer = [item, slot];
    this.lab_ItemName.text = item.s.Name;
    showIcon(this.icon.ensureComponent(Sprite), item, () => {
      // The offers are drawn over all nodes except the topmost one, which covers the whole screen.
      const firstOfferIndex = scene.children.findIndex((node) => node.getComponent(AutoItem));
      const topmostIndex = scene.children.length - 1;
      scene.addChild(this.node, firstOfferIndex < 0 ? topmostIndex : firstOfferIndex);
      layOutOffers(scene);
      showItemeffect(this.icon, item);
    });
  }

  protected override onLoad() {
    showOnHover(this.btn_ItemBg, () => this.onClickBtnItemBgHandler());
    // When the player neither takes the offer nor closes it in time, the item is put on.
    this.schedule(() => this.countDown(), 1, COUNTDOWN_SECONDS - 1);
    this.showRemainingTime();
  }

  /** Called each second. When the time is up, the offered item is put on. */
  private countDown() {
    this.remainingSeconds--;
    if (this.remainingSeconds > 0) this.showRemainingTime();
    else this.playerEquipItem();
  }

  private showRemainingTime() {
    setLabelText(this.btn_Use.node, `使用(${this.remainingSeconds})`);
  }

  /** Called when the player takes the offer, or when its time is up. */
  playerEquipItem() {
    if (this.offer) wearOfferedItem(...this.offer);
    this.onCloseView();
  }

  /** Shows the card of the offered item. */
  onClickBtnItemBgHandler() {
    if (this.offer) showItemCard(this.offer[0]);
  }

  onCloseView() {
    this.node.destroy();
  }
}

export const autoItem = prefab(
  'prefab/autoItem/AutoItem',
  layout({
    name: 'AutoItem',
    size: [OFFER_WIDTH, OFFER_HEIGHT],
    image: backgrounds.card,
    blocks: true,
    children: [
      {
        name: 'btn_ItemBg',
        at: [-106, 0],
        size: [56, 56],
        image: pictures.slot,
        onClick: 'onClickBtnItemBgHandler',
        bind: 'btn_ItemBg',
        children: [{ name: 'icon', size: [50, 50], image: { fixedSize: true }, bind: 'icon' }],
      },
      {
        name: 'lab_ItemName',
        at: [-68, 22],
        anchor: [0, 0.5],
        size: [172, 24],
        label: { size: fontSizes.normal, overflow: 'shrink', align: 'left' },
        bind: 'lab_ItemName',
      },
      text('title', -68, -16, { ...titleStyle, text: '快捷装备' }, { anchor: [0, 0.5] }),
      textButton('btn_Use', '', [82, -16], 'playerEquipItem', 96, { bind: 'btn_Use' }),
      closeButton('btn_Close', [124, 24], 'onCloseView', { size: [28, 28] }),
    ],
  }),
  AutoItem,
);

/** Shows the offer of a better piece of equipment in the present scene. */
export const offerEquipment = ([item, slot]: GameEvents['OFFER_EQUIPMENT']) => {
  const scene = Config.CurScene?.node;
  if (scene) autoItem.instantiate().getComponent(AutoItem)?.updateView(item, slot, scene);
};
