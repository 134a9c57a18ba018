import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { colours, fontSizes, picture, setLabelText, text, textButton } from '../../ui/kit/index';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';
import * as requests from '../net/requests';

const BUTTON_SPACING = 41;
const buttonPosition = (index: number) => [0, 84 - BUTTON_SPACING * index] as const;

const targetMenuLayout = picture('target_menu', 'GameScene/target_menu', 0, -28, {
  size: [140, 292],
  blocks: true,
  children: [
    text(
      'target_menu_name',
      0,
      120,
      { size: fontSizes.normal, color: colours.white, overflow: 'shrink' },
      { size: [124, 24], bind: 'target_menu_name' },
    ),
    textButton('menu_info', '查看信息', buttonPosition(0), 'onTargetMenu', 120),
    textButton('menu_chat', '私聊', buttonPosition(1), 'onMenuChat', 120),
    textButton('menu_friend', '加为好友', buttonPosition(2), 'onMenuFriend', 120),
    textButton('menu_team', '邀请组队', buttonPosition(3), 'onMenuTeam', 120),
    textButton('menu_guild', '邀请入会', buttonPosition(4), 'onMenuGuild', 120),
    textButton('menu_shield', '屏敝发言', buttonPosition(5), 'onMenuShield', 120, { bind: 'menu_shield' }),
  ],
});

/** The menu of what can be done with the locked player, such as a private chat or an invitation. */
export class TargetMenu extends Component {
  declare readonly target_menu_name: Label;
  declare readonly menu_shield: Button;

  /** Opens the menu if the target is a player. */
  open() {
    const target = findobject(Config.lockingID);
    if (target?.type !== OBJECT_Type.PLAYER || !target.labels) return;
    this.target_menu_name.text = getPureName(target);
    this.updateShieldButton();
    this.node.active = true;
  }

  private updateShieldButton() {
    const isMuted = Config.G_PRIVATE_CHAT_list.includes(this.target_menu_name.text);
    setLabelText(this.menu_shield.node, isMuted ? '解除发言' : '屏敝发言');
  }

  /** Runs the callback with the locked target, who may have left since the menu was opened. */
  private withTarget(callback: (name: string, target: ObjectRole) => void) {
    const target = findobject(Config.lockingID);
    if (target?.labels) callback(getPureName(target), target);
  }

  /** Asks for the player's look and equipment. */
  onTargetMenu() {
    this.withTarget((_name, { id, grid }) => send(requests.sendQueryState(id, grid)));
  }

  onMenuChat() {
    this.withTarget((name) => EventMgr.raiseEvent('SHOW_CHAT_DLG', { name: `/${name} `, is: true }));
  }

  onMenuFriend() {
    this.withTarget((name) => send(requests.FriendOpition(name)));
  }

  /** Invites the locked player into the team, or forms a new team with him. */
  onMenuTeam() {
    // The player himself is in the list too.
    const hasTeam = Config.G_Team_Grop_List.length > 1;
    this.withTarget((name) => send(hasTeam ? requests.sendAddGroupMember(name) : requests.sendCreateGroup(name)));
  }

  onMenuGuild() {
    this.withTarget((name) => send(requests.GuildOperate(name)));
  }

  /** Hides what the player says, or shows it again. */
  onMenuShield() {
    this.withTarget((name) => {
      const mutedNames = Config.G_PRIVATE_CHAT_list;
      const index = mutedNames.indexOf(name);
      if (index < 0) mutedNames.push(name);
      else mutedNames.splice(index, 1);
      this.updateShieldButton();
    });
  }
}

export const targetMenu = prefab('prefab/hud/TargetMenu', targetMenuLayout, TargetMenu);
