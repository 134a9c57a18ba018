import type { TClientItem } from '../../defs/records/item';
import type { ScoreExchange, ScoreGood } from '../../defs/records/treasure';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { commonClickItem } from '../../items/cells/common-click-item';
import { send } from '../../net/send';
import { caption, colours, fontSizes, group, list, listRow, text, textButton } from '../../ui/kit/index';
import { sendHeroTreasureScoreExchange } from './requests';

const LEFT_ALIGNED = { anchor: [0, 0.5] } as const;

const goodsRow = listRow(
  'TreasureScoreItem',
  [428, 84],
  [
    { name: 'icon', prefab: commonClickItem, at: [-172, 0], bind: 'icon' },
    text('goodName', -134, 22, { size: fontSizes.normal, color: colours.gold }, { ...LEFT_ALIGNED, bind: 'goodName' }),
    text('price', -134, -1, {}, { ...LEFT_ALIGNED, bind: 'price' }),
    text('left', -134, -23, { color: colours.muted }, { ...LEFT_ALIGNED, bind: 'left' }),
    text('count', 100, 22, { color: colours.highlight }, { anchor: [1, 0.5], bind: 'count' }),
    textButton('exchange', '兑换', [156, 0], 'onClickExchange', 84),
  ],
);

const scoreLayout = group('scoreView', [
  text(
    'scoreText',
    -430,
    180,
    { size: fontSizes.large, color: colours.highlight },
    { ...LEFT_ALIGNED, bind: 'scoreText' },
  ),
  caption('参与英雄寻宝可获得积分', 340, 180),
  list('goods', [0, -20], [866, 360], goodsRow, 'scoreRenderItemHandler', { list: { gap: 6, across: 2 } }),
]);

/** An item that the player can buy for his score. */
interface ScoreOffer {
  readonly item: TClientItem;
  readonly price: number;
  /** How many pieces one purchase brings. */
  readonly count: number;
  /** How many more times the player can buy it. */
  remainingPurchases: number;
}

/** The page on which the player spends his score. */
export class ScoreView extends Component {
  declare readonly scoreText: Label;
  declare readonly goods: VirtualList;
  private offers: readonly ScoreOffer[] = [];

  /** Shows what the player can buy for his score. */
  showGoods(items: readonly TClientItem[], entries: readonly ScoreGood[], score: number) {
    this.offers = items.map((item) => {
      const { point = 0, count = 0, num = 0 } = entries.find(({ itemId }) => itemId === item.s.nIdx) ?? {};
      return { item, price: point, count, remainingPurchases: num };
    });
    this.goods.numItems = this.offers.length;
    this.showScore(score);
  }

  /** Shows the result of a purchase. */
  updateScore({ point, itemId, num }: ScoreExchange) {
    for (const [index, offer] of this.offers.entries()) {
      if (offer.item.s.nIdx !== itemId) continue;
      offer.remainingPurchases = num;
      this.goods.updateItem(index);
    }
    this.showScore(point);
  }

  private showScore(score: number) {
    this.scoreText.text = `当前积分：${score}`;
  }

  /** Draws a row with an item for sale. */
  scoreRenderItemHandler({ icon, goodName, count, price, left }: RowOf<typeof goodsRow>, index: number) {
    const offer = this.offers[index];
    if (!offer) return;
    icon.init(offer.item);
    icon.itemNum.text = '';
    goodName.text = offer.item.s.DBName;
    count.text = offer.count ? `x${offer.count}` : '';
    price.text = offer.price ? `积分：${offer.price}` : '';
    left.text = `剩余兑换次数：${offer.remainingPurchases}`;
  }

  /** Buys the item beside the button for the player's score. */
  onClickExchange(button: Node) {
    const offer = this.offers[this.goods.rowIndexOf(button)];
    if (offer) send(sendHeroTreasureScoreExchange(offer.item.s.nIdx));
  }
}

export const scoreView = prefab('prefab/HeroTreasure/ScoreView', scoreLayout, ScoreView);
