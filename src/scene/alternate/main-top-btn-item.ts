import { Config } from '../../defs/config';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { group, imageButton } from '../../ui/kit/index';

/** Buttons of ranking, shop and payment that fold away. Their windows ask the server themselves. */
class MainTopBtnItem extends Component {
  declare readonly btnListNode: Node;

  /** Folds the buttons away, or shows them again. */
  onClickBtn() {
    this.btnListNode.active = !this.btnListNode.active;
  }

  onClickRankBtn() {
    Config.MainScene?.toggle('RankWin');
  }

  onClicShopBtn() {
    Config.MainScene?.toggle('ShopWin');
  }

  onClickRecharge() {
    Config.MainScene?.toggle('RechargeWin');
  }
}

export const mainTopBtnItem = prefab(
  'prefab/MainTopBtnItem',
  group('MainTopBtnItem', [
    imageButton('map_showbtn1', 'GameScene/map_showbtn1', 0, 0, { onClick: 'onClickBtn' }),
    group(
      'btnListNode',
      [
        imageButton('btn_new', 'GameScene/btn_new', -50, 0, { onClick: 'onClickRankBtn' }),
        imageButton('btn_shagnc', 'GameScene/btn_shagnc', -110, 0, { onClick: 'onClicShopBtn' }),
        imageButton('btn_recherage', 'GameScene/btn_recherage', -170, 0, { onClick: 'onClickRecharge' }),
      ],
      { bind: 'btnListNode' },
    ),
  ]),
  MainTopBtnItem,
);
