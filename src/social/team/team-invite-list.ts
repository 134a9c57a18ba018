import { Config } from '../../defs/config';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { sendAddGroupMember } from '../../scene/net/requests';
import { caption, fontSizes, GameWindow, list, listRow, tabs, text, textButton, windowFrame } from '../../ui/kit/index';
import { getTeamInviteListByType } from '../friends/nearby-players';
import type { FriendEntry } from '../friends/relation-manager';

const labelStyle = { size: fontSizes.normal, overflow: 'shrink' } as const;

const inviteRow = listRow(
  'item',
  [488, 42],
  [
    text('lab1', -160, 0, labelStyle, { size: [150, 24], bind: 'lab1' }),
    text('lab2', -48, 0, labelStyle, { size: [56, 24], bind: 'lab2' }),
    text('lab3', 66, 0, labelStyle, { size: [150, 24], bind: 'lab3' }),
    textButton('btn_ApplyJoin', '邀请', [196, 0], 'onClickItemHandler', 78),
  ],
);

const inviteLayout = windowFrame('TeamInviteList', { title: '邀请成员', size: [540, 440], onClose: 'onCloseView' }, [
  tabs('tog_Container', ['附近', '好友'], [-194, 148], 'onClickToggleContainerHandler'),
  caption('名称', -160, 112),
  caption('等级', -48, 112),
  caption('行会', 66, 112),
  caption('操作', 196, 112),
  list('list', [0, -52], [496, 300], inviteRow, 'renderItemHandler'),
]);

/** Players nearby, and friends who are not in the team yet. It stays open for more than one invitation. */
export class TeamInviteList extends GameWindow {
  declare readonly tog_Container: ToggleGroup;
  declare readonly list: VirtualList;
  private candidates: readonly FriendEntry[] = [];
  private invitedName = '';

  protected override onLoad() {
    this.onClickToggleContainerHandler(undefined, 0);
  }

  /** Lists whom the player can invite into his team: players nearby, or friends. */
  onClickToggleContainerHandler(_tab: Toggle | undefined, kind: number) {
    this.candidates = getTeamInviteListByType(kind);
    this.list.numItems = this.candidates.length;
  }

  /** Draws a player who can be invited. The one invited last is marked. */
  renderItemHandler({ lab1, lab2, lab3, chosen }: RowOf<typeof inviteRow>, index: number) {
    const { name = '', level = '', guild = '' } = this.candidates[index] ?? {};
    lab1.text = name;
    lab2.text = level;
    lab3.text = guild;
    chosen.active = name === this.invitedName;
  }

  /** Invites a player into the team. */
  onClickItemHandler(button: Node) {
    const person = this.candidates[this.list.rowIndexOf(button)];
    if (!person) return;
    this.invitedName = person.name;
    this.list.updateAll();
    send(sendAddGroupMember(person.name));
  }

  onCloseView() {
    this.close();
  }
}

const teamInviteList = prefab('prefab/socialize/TeamInviteList', inviteLayout, TeamInviteList);

export const openTeamInviteList = () => Config.MainScene?.openWindow(teamInviteList.instantiate());
