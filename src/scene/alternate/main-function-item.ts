import { Config } from '../../defs/config';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { group, imageButton } from '../../ui/kit/index';

const SLIDE_DISTANCE = 400;
const SLIDE_SECONDS = 0.25;

/** Shows either the attack button or the buttons that open windows. */
class MainFunctionItem extends Component {
  declare readonly btnListNode: Node;
  declare readonly attackNode: Node;
  private isShowAttack = true;
  /** The buttons are still sliding, so another press is ignored. */
  private isStop = false;

  /** Slides the attack button out and the buttons for windows in, or the other way round. */
  onClickFunctionBtn() {
    if (this.isStop) return;
    this.isStop = true;
    const distance = this.isShowAttack ? SLIDE_DISTANCE : -SLIDE_DISTANCE;
    this.isShowAttack = !this.isShowAttack;
    const { attackNode, btnListNode } = this;
    this.tween(btnListNode)
      .to(SLIDE_SECONDS, { x: btnListNode.x - distance })
      .start();
    this.tween(attackNode)
      .to(SLIDE_SECONDS, { x: attackNode.x + distance })
      .call(() => {
        this.isStop = false;
      })
      .start();
  }

  onClickGuildBtn() {
    Config.MainScene?.toggle('GuildWin');
  }
}

export const mainFunctionItem = prefab(
  'prefab/MainFunctionItem',
  group('MainFunctionItem', [
    group('attackNode', [imageButton('btn_att', 'SetSkill/btn_att', -110, 0)], { bind: 'attackNode' }),
    group(
      'btnListNode',
      [
        imageButton('btn_hanghui', 'GameScene/btn_hanghui', -220, 34, { onClick: 'onClickGuildBtn' }),
        imageButton('btn_jiaoyi', 'GameScene/btn_jiaoyi', -150, 34),
        imageButton('btn_set', 'GameScene/btn_set', -80, 34),
        imageButton('btn_shejiao', 'GameScene/btn_shejiao', -220, -34),
        imageButton('btn_mail', 'GameScene/btn_mail', -150, -34),
        imageButton('btn_baitan', 'GameScene/btn_baitan', -80, -34),
      ],
      { at: [SLIDE_DISTANCE, 0], bind: 'btnListNode' },
    ),
    imageButton('FuctionButton', 'GameScene/btn_menu', 0, 0, { onClick: 'onClickFunctionBtn' }),
  ]),
  MainFunctionItem,
);
