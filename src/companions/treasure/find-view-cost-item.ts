import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showIcon } from '../../items/cells/item-pictures';
import { Animationmodule } from '../../res/animation/animation-module';
import { colours, fontSizes, panel, text } from '../../ui/kit/index';
import { buyDraws } from './draws';

/** What some draws cost: diamonds, or else tickets. */
export interface DrawPrice {
  readonly draws: number;
  readonly diamonds: number;
  readonly tickets: number;
}

const costLayout = panel(
  'FindViewCostItem',
  [0, 0],
  [166, 112],
  [
    { name: 'diamondIcon', at: [-58, 34], size: [30, 30], image: { fixedSize: true }, bind: 'diamondIcon' },
    text(
      'diamonds',
      -36,
      34,
      { size: fontSizes.normal, color: colours.highlight },
      { anchor: [0, 0.5], bind: 'diamonds' },
    ),
    { name: 'useTicketAnimation', at: [-58, 3], scale: 0.44, hidden: true, bind: 'useTicketAnimation' },
    { name: 'ticketIcon', at: [-58, 3], size: [30, 30], image: { fixedSize: true }, bind: 'ticketIcon' },
    {
      name: 'tickets',
      at: [-36, 3],
      anchor: [0, 0.5],
      arrange: { type: 'horizontal', resize: true },
      children: [
        text('owned', 0, 0, { size: fontSizes.normal }, { bind: 'owned' }),
        text('needed', 0, 0, { size: fontSizes.normal }, { bind: 'needed' }),
      ],
    },
    { name: 'buy', at: [0, -33], image: 'HeroTreasureWin/buy_btn0.png', onClick: 'onClickBuyBtn', bind: 'buy' },
  ],
);

/** Buys one draw or several at once. */
export class FindViewCostItem extends Component {
  declare readonly diamondIcon: Node;
  declare readonly ticketIcon: Node;
  declare readonly diamonds: Label;
  declare readonly owned: Label;
  declare readonly needed: Label;
  declare readonly buy: Node;
  declare readonly useTicketAnimation: Node;
  private price: DrawPrice = { draws: 0, diamonds: 0, tickets: 0 };

  /** Follows the number of the player's tickets. The animation marks prices that he can pay with them. */
  protected override onLoad() {
    this.listen('UPDATE_FIND_TICKET_DATA', (tickets) => this.showTickets(tickets));
    Animationmodule.playframe({ root: this.useTicketAnimation, path: 'Animation/halo/', start: 0, end: 7, time: 100 });
  }

  /** Shows a price. `index` chooses the picture of the button. */
  init(price: DrawPrice, index: number, diamond: TClientItem, ticket: TClientItem) {
    this.price = price;
    this.buy.ensureComponent(Sprite).image = `HeroTreasureWin/buy_btn${index}.png`;
    showIcon(this.diamondIcon.ensureComponent(Sprite), diamond);
    showIcon(this.ticketIcon.ensureComponent(Sprite), ticket);
    this.diamonds.text = `${price.diamonds}`;
    this.needed.text = `/${price.tickets}`;
  }

  /** Shows how many tickets the player has. */
  showTickets(ownedTickets: number) {
    const hasEnough = ownedTickets >= this.price.tickets;
    this.owned.text = `${ownedTickets}`;
    this.owned.color = hasEnough ? colours.good : colours.bad;
    this.useTicketAnimation.active = hasEnough;
  }

  onClickBuyBtn() {
    buyDraws(this.price.draws);
  }
}

export const findViewCostItem = prefab('prefab/HeroTreasure/FindViewCostItem', costLayout, FindViewCostItem);
