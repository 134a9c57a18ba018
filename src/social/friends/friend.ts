import { FRIEND_REQUEST } from '../../defs/records/friend';
import type { Button } from '../../engine/controls/button';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { emptyText, group, list, listRow, tabs, textButton } from '../../ui/kit/index';
import { columnTitles, fillTableRow, listBackground, PANEL_SIZE, tableCells } from '../panel';
import { closeActionMenus } from './action-menu';
import { openNameForm } from './add-friend-tip';
import { LIST_KIND, openFriendInfoTip } from './friend-info-tip';
import { getNearPlayerData } from './nearby-players';
import { requestFriendship } from './people';
import { type FriendEntry, RelationManager } from './relation-manager';

const { width, height } = PANEL_SIZE;
const friendRow = listRow('friend', [width - 8, 36], tableCells);

/** Texts for empty lists. */
const EMPTY_LIST_TEXTS = ['暂无好友', '附近没有玩家', '暂无屏蔽玩家'];

const friendLayout = group(
  'Friend',
  [
    tabs('tog_Container', ['我的好友', '附近玩家', '屏蔽名单'], [-278, height / 2 - 20], 'onClickBtnsHandler', {
      width: 112,
    }),
    textButton('btn_addFriend', '添加好友', [272, height / 2 - 20], 'onClickBtnAddFriendHandler', 116, {
      bind: 'btn_addFriend',
    }),
    ...columnTitles(['名称', '等级', '职业', '行会', '状态'], height / 2 - 58),
    listBackground([width, height - 80], 0, -38),
    list('list', [0, -38], [width, height - 80], friendRow, 'RenderItemHandler', {
      onSelect: 'onClickRenderItemHandler',
    }),
    emptyText('lab_none', '', 0, -38),
  ],
  { size: [width, height] },
);

/** Friends, players nearby, and the black list. */
export class Friend extends Component {
  declare readonly tog_Container: ToggleGroup;
  declare readonly btn_addFriend: Button;
  declare readonly list: VirtualList;
  declare readonly lab_none: Label;
  private listKind: number = LIST_KIND.friends;
  private nearbyPlayers: readonly FriendEntry[] = [];
  private selectedName = '';

  protected override onLoad() {
    this.listen('UPDATE_FRIEND_LIST', () => this.updateList());
  }

  /** Requests the blocked players. The social window itself has requested the friends. */
  protected override onEnable() {
    send(FriendOpition('', FRIEND_REQUEST.blocked));
    this.updateList();
  }

  /** Shows the first tab, the friends. */
  resetView() {
    this.tog_Container.selectedIndex = LIST_KIND.friends;
  }

  /** Shows the friends, the players nearby or the blocked players. */
  onClickBtnsHandler(_tab: Toggle, listKind: number) {
    this.listKind = listKind;
    this.selectedName = '';
    closeActionMenus();
    this.btn_addFriend.node.active = listKind === LIST_KIND.friends;
    if (listKind === LIST_KIND.nearby) this.nearbyPlayers = getNearPlayerData();
    this.list.scrollToTop();
    this.updateList();
  }

  private get shownPlayers(): readonly FriendEntry[] {
    if (this.listKind === LIST_KIND.nearby) return this.nearbyPlayers;
    return this.listKind === LIST_KIND.friends ? RelationManager.f_friendList : RelationManager.f_blackList;
  }

  private updateList() {
    this.list.numItems = this.shownPlayers.length;
    this.lab_none.text = this.shownPlayers.length ? '' : (EMPTY_LIST_TEXTS[this.listKind] ?? '');
  }

  RenderItemHandler(row: RowOf<typeof friendRow>, index: number) {
    const person = this.shownPlayers[index];
    if (!person) return;
    const { name, level, job, guild, offlineDate } = person;
    row.chosen.active = name === this.selectedName;
    fillTableRow(row, [name, level, job, guild, offlineDate]);
  }

  /** Marks the tapped player, and opens the menu of what can be done with him. */
  onClickRenderItemHandler(_line: unknown, index: number) {
    const person = this.shownPlayers[index];
    if (!person) return;
    this.selectedName = person.name;
    this.list.updateAll();
    openFriendInfoTip(this.listKind, person);
  }

  onClickBtnAddFriendHandler() {
    openNameForm('添加好友', requestFriendship);
  }
}

export const friend = prefab('prefab/socialize/Friend', friendLayout, Friend);
