import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { colours, fontSizes, picture, setWord, text, wordButton } from '../../ui/kit/index';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';
import * as requests from '../net/requests';

const STEP = 41;
const place = (index: number) => [0, 84 - STEP * index] as const;

const targetMenuLayout = picture('target_menu', 'GameScene/target_menu', 0, -28, {
  size: [140, 292],
  blocks: true,
  children: [
    text(
      'target_menu_name',
      0,
      120,
      { size: fontSizes.text, color: colours.white, overflow: 'shrink' },
      { size: [124, 24], bind: 'target_menu_name' },
    ),
    wordButton('menu_info', '查看信息', place(0), 'onTargetMenu', 120),
    wordButton('menu_chat', '私聊', place(1), 'onMenuChat', 120),
    wordButton('menu_friend', '加为好友', place(2), 'onMenuFriend', 120),
    wordButton('menu_team', '邀请组队', place(3), 'onMenuTeam', 120),
    wordButton('menu_guild', '邀请入会', place(4), 'onMenuGuild', 120),
    wordButton('menu_shield', '屏敝发言', place(5), 'onMenuShield', 120, { bind: 'menu_shield' }),
  ],
});

/** What can be done with another player. */
export class TargetMenu extends Component {
  declare readonly target_menu_name: Label;
  declare readonly menu_shield: Button;

  /** For other players only. */
  open() {
    const target = findobject(Config.lockingID);
    if (target?.type !== OBJECT_Type.PLAYER || !target.labels) return;
    this.target_menu_name.text = getPureName(target);
    this.showShield();
    this.node.active = true;
  }

  private showShield() {
    const isSilent = Config.G_PRIVATE_CHAT_list.includes(this.target_menu_name.text);
    setWord(this.menu_shield.node, isSilent ? '解除发言' : '屏敝发言');
  }

  /** He may have gone since the menu was opened. */
  private withTarget(run: (name: string, target: ObjectRole) => void) {
    const target = findobject(Config.lockingID);
    if (target?.labels) run(getPureName(target), target);
  }

  onTargetMenu() {
    this.withTarget((_name, { id, grid }) => send(requests.sendQueryState(id, grid)));
  }

  onMenuChat() {
    this.withTarget((name) => EventMgr.raiseEvent('SHOW_CHAT_DLG', { name: `/${name} `, is: true }));
  }

  onMenuFriend() {
    this.withTarget((name) => send(requests.FriendOpition(name)));
  }

  onMenuTeam() {
    const hasTeam = Config.G_Team_Grop_List.length > 1;
    this.withTarget((name) => send(hasTeam ? requests.sendAddGroupMember(name) : requests.sendCreateGroup(name)));
  }

  onMenuGuild() {
    this.withTarget((name) => send(requests.GuildOperate(name)));
  }

  onMenuShield() {
    this.withTarget((name) => {
      const silent = Config.G_PRIVATE_CHAT_list;
      const at = silent.indexOf(name);
      if (at < 0) silent.push(name);
      else silent.splice(at, 1);
      this.showShield();
    });
  }
}

export const targetMenu = prefab('prefab/hud/TargetMenu', targetMenuLayout, TargetMenu);
