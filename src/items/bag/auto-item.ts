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
import { closeButton, fontSizes, golden, setWord, text, wordButton } from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import { wearOffered } from '../auto-wear';
import { showIcon, showItemeffect } from '../cells/item-pictures';
import { showItemCard, showUnderMouse } from '../item-card';

/** Seconds until the item is put on if the player does nothing. */
const PATIENCE = 5;
const WIDTH = 288;
const HEIGHT = 84;
/** Place of the lowest offer: above the joystick, left of notices and questions in the middle of the screen. */
const FIRST = { x: -416, y: -22 };
/** On a desktop above the chat. */
const DESKTOP_Y = 54;
const EDGE = 4;
/** Height for all offers together: three of them fit without overlapping. */
const ROOM = 264;

/**
 * Several offers stand one above the other. Where there is no room for all, the upper ones look out behind the lower.
 */
function arrange(scene: Node) {
  const offers = scene.all(AutoItem).reverse();
  const step = Math.min(HEIGHT + EDGE, (ROOM - HEIGHT) / (offers.length - 1));
  const x = Math.max(FIRST.x, scene.left + EDGE + WIDTH / 2);
  const y = Config.g_isOnWindows ? DESKTOP_Y : FIRST.y;
  for (const [index, { node }] of offers.entries()) node.setPosition(x, y + index * step);
}

/** Offers a piece of equipment that is better than what is worn. */
export class AutoItem extends Component {
  declare readonly btn_ItemBg: Node;
  declare readonly icon: Node;
  declare readonly lab_ItemName: Label;
  declare readonly btn_Use: Button;
  private offer: GameEvents['OFFER_EQUIPMENT'] | null = null;
  private secondsLeft = PATIENCE;

  /** The offer appears as soon as its icon is loaded. */
  updateView(item: TClientItem, slot: number, scene: Node) {
    this.offer = [item, slot];
    this.lab_ItemName.text = item.s.Name;
    showIcon(this.icon.need(Sprite), item, () => {
      // The offers are drawn over all nodes except the topmost one, which covers the whole screen.
      const firstOffer = scene.children.findIndex((node) => node.get(AutoItem));
      const belowTopmost = scene.children.length - 1;
      scene.addChild(this.node, firstOffer < 0 ? belowTopmost : firstOffer);
      arrange(scene);
      showItemeffect(this.icon, item);
    });
  }

  protected override onLoad() {
    showUnderMouse(this.btn_ItemBg, () => this.onClickBtnItemBgHandler());
    this.schedule(() => this.countDown(), 1, PATIENCE - 1);
    this.showTime();
  }

  private countDown() {
    this.secondsLeft--;
    if (this.secondsLeft > 0) this.showTime();
    else this.playerEquipItem();
  }

  private showTime() {
    setWord(this.btn_Use.node, `使用(${this.secondsLeft})`);
  }

  playerEquipItem() {
    if (this.offer) wearOffered(...this.offer);
    this.onCloseView();
  }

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
    size: [WIDTH, HEIGHT],
    image: ground.card,
    blocks: true,
    children: [
      {
        name: 'btn_ItemBg',
        at: [-106, 0],
        size: [56, 56],
        image: pictures.slot,
        onClick: 'onClickBtnItemBgHandler',
        bind: 'btn_ItemBg',
        children: [{ name: 'icon', size: [50, 50], image: { fixed: true }, bind: 'icon' }],
      },
      {
        name: 'lab_ItemName',
        at: [-68, 22],
        anchor: [0, 0.5],
        size: [172, 24],
        label: { size: fontSizes.text, overflow: 'shrink', align: 'left' },
        bind: 'lab_ItemName',
      },
      text('title', -68, -16, { ...golden, text: '快捷装备' }, { anchor: [0, 0.5] }),
      wordButton('btn_Use', '', [82, -16], 'playerEquipItem', 96, { bind: 'btn_Use' }),
      closeButton('btn_Close', [124, 24], 'onCloseView', { size: [28, 28] }),
    ],
  }),
  AutoItem,
);

export const offerEquipment = ([item, slot]: GameEvents['OFFER_EQUIPMENT']) => {
  const scene = Config.CurScene?.node;
  if (scene) autoItem.make().get(AutoItem)?.updateView(item, slot, scene);
};
