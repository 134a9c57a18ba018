import { Component } from '../../engine/component';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import { button, group } from '../../ui/kit/index';

/** Name and picture, five to a row, from right to left. */
const BUTTONS = [
  ['btn_vip', 'GameScene/btn_vip'],
  ['bnt_game_fl', 'GameScene/btn_fuli'],
  ['bnt_bysc', 'GameScene/btn_shop'],
  ['bnt_game_hd', 'GameScene/btn_active'],
  ['bnt_shop', 'GameScene/btn_shagnc'],
  ['btn_rank_list', 'GameScene/btn_new'],
  ['bnt_chongzi', 'GameScene/btn_recherage'],
  ['bnt_new_user', 'GameScene/btn_new_user'],
  ['btn_recharge_reward', 'GameScene/btn_recharge_first'],
  ['onLine', 'GameScene/btn_online'],
  ['btn_other1', 'GameScene/xshd1'],
  ['btn_other2', 'GameScene/zchb1'],
  ['btn_other3', 'GameScene/cz1'],
  ['btn_other4', 'GameScene/btn_active'],
  ['btn_other5', 'targetBox/zhl1'],
] as const;

const serverButtonsLayout = group('panel_node', [
  button('bnt_show', 'GameScene/map_showbtn1', -206, -34, { onClick: 'onBtnShow' }),
  group(
    'btn_list',
    BUTTONS.map(([name, image], index) =>
      button(name, image, -262 - 60 * (index % 5), -34 - 62 * Math.floor(index / 5), { hidden: true }),
    ),
    { bind: 'btn_list' },
  ),
]);

/** Buttons whose presence and meaning the server decides. */
export class ServerButtons extends Component {
  declare readonly btn_list: Node;

  onBtnShow() {
    this.btn_list.active = !this.btn_list.active;
  }
}

export const serverButtons = prefab('prefab/hud/ServerButtons', serverButtonsLayout, ServerButtons);
