import { FRIEND_KIND } from '../../defs/records/friend';
import type { Button } from '../../engine/controls/button';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { FriendOpition } from '../../scene/net/requests';
import { emptyText, group, list, row, tabs, wordButton } from '../../ui/kit/index';
import { cells, columnTitles, fillCells, listGround, PANEL, tipNode } from '../panel';
import { askForName } from './add-friend-tip';
import { LIST, openFriendInfoTip } from './friend-info-tip';
import { getNearPlayerData } from './nearby-players';
import { befriend } from './people';
import { type FriendEntry, RelationManager } from './relation-manager';

const { width, height } = PANEL;
const friendRow = row('friend', [width - 8, 36], cells);

/** Texts for empty lists. */
const NOBODY = ['暂无好友', '附近没有玩家', '暂无屏蔽玩家'];

const friendLayout = group(
  'Friend',
  [
    tabs('tog_Container', ['我的好友', '附近玩家', '屏蔽名单'], [-278, height / 2 - 20], 'onClickBtnsHandler', {
      width: 112,
    }),
    wordButton('btn_addFriend', '添加好友', [272, height / 2 - 20], 'onClickBtnAddFriendHandler', 116, {
      bind: 'btn_addFriend',
    }),
    ...columnTitles(['名称', '等级', '职业', '行会', '状态'], height / 2 - 58),
    listGround([width, height - 80], 0, -38),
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
  private kind: number = LIST.friends;
  private nearby: readonly FriendEntry[] = [];
  private chosen = '';

  protected override onLoad() {
    this.listen('UPDATE_FRIEND_LIST', () => this.draw());
  }

  protected override onEnable() {
    send(FriendOpition('', FRIEND_KIND.blocked));
    this.draw();
  }

  resetView() {
    this.tog_Container.selectedIndex = LIST.friends;
  }

  onClickBtnsHandler(_tab: Toggle, kind: number) {
    this.kind = kind;
    this.chosen = '';
    tipNode()?.removeAllChildren();
    this.btn_addFriend.node.active = kind === LIST.friends;
    if (kind === LIST.nearby) this.nearby = getNearPlayerData();
    this.list.scrollToTop();
    this.draw();
  }

  private get people(): readonly FriendEntry[] {
    if (this.kind === LIST.nearby) return this.nearby;
    return this.kind === LIST.friends ? RelationManager.f_friendList : RelationManager.f_blackList;
  }

  private draw() {
    this.list.numItems = this.people.length;
    this.lab_none.text = this.people.length ? '' : (NOBODY[this.kind] ?? '');
  }

  RenderItemHandler(line: RowOf<typeof friendRow>, index: number) {
    const person = this.people[index];
    if (!person) return;
    const { name, level, job, guild, offlineDate } = person;
    line.chosen.active = name === this.chosen;
    fillCells(line, [name, level, job, guild, offlineDate]);
  }

  onClickRenderItemHandler(_line: unknown, index: number) {
    const person = this.people[index];
    if (!person) return;
    this.chosen = person.name;
    this.list.updateAll();
    openFriendInfoTip(this.kind, person);
  }

  onClickBtnAddFriendHandler() {
    askForName('添加好友', befriend);
  }
}

export const friend = prefab('prefab/socialize/Friend', friendLayout, Friend);
