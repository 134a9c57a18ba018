import { Config } from '../../defs/config';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { button, group } from '../../ui/kit/index';

const SLIDE = 400;
const SLIDE_SECONDS = 0.25;

/** Shows either the attack button or the buttons that open windows. */
class MainFunctionItem extends Component {
  declare readonly btnListNode: Node;
  declare readonly attackNode: Node;
  private isShowAttack = true;
  private isStop = false;

  onClickFunctionBtn() {
    if (this.isStop) return;
    this.isStop = true;
    const way = this.isShowAttack ? SLIDE : -SLIDE;
    this.isShowAttack = !this.isShowAttack;
    const { attackNode, btnListNode } = this;
    this.tween(btnListNode)
      .to(SLIDE_SECONDS, { x: btnListNode.x - way })
      .start();
    this.tween(attackNode)
      .to(SLIDE_SECONDS, { x: attackNode.x + way })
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
    group('attackNode', [button('btn_att', 'SetSkill/btn_att', -110, 0)], { bind: 'attackNode' }),
    group(
      'btnListNode',
      [
        button('btn_hanghui', 'GameScene/btn_hanghui', -220, 34, { onClick: 'onClickGuildBtn' }),
        button('btn_jiaoyi', 'GameScene/btn_jiaoyi', -150, 34),
        button('btn_set', 'GameScene/btn_set', -80, 34),
        button('btn_shejiao', 'GameScene/btn_shejiao', -220, -34),
        button('btn_mail', 'GameScene/btn_mail', -150, -34),
        button('btn_baitan', 'GameScene/btn_baitan', -80, -34),
      ],
      { at: [SLIDE, 0], bind: 'btnListNode' },
    ),
    button('FuctionButton', 'GameScene/btn_menu', 0, 0, { onClick: 'onClickFunctionBtn' }),
  ]),
  MainFunctionItem,
);
