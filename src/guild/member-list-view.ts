import { Config } from '../defs/config';
import type { GuildMemberData } from '../defs/records/guild';
import type { Button } from '../engine/controls/button';
import type { EditBox } from '../engine/controls/edit-box';
import type { VirtualList } from '../engine/controls/virtual-list';
import { EventMgr } from '../engine/event-bus';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { logFailure } from '../items/messages';
import { send } from '../net/send';
import { FriendOpition, GuildOperate, sendAddGroupMember, sendCreateGroup } from '../scene/net/requests';
import { colours, openDropDown, setWord } from '../ui/kit/index';
import { memberLayout, type memberRow, type titleRow } from './member-list-view.layout';
import { ALL_MEMBERS, membersWithTitle, ONLINE, titleButtons } from './members';
import { refresh } from './net/refresh';
import { GuildManagerEditor, OPERATION, TAB, TITLE_CHANGE } from './net/requests';
import { statusColour, toggleDialog } from './parts';

/** The first entries of the list, which cannot be deleted: all members, and the first two titles. */
const LASTING_TITLES = 3;

/** The members by their titles, and what can be done with them. */
export class GuildMemberListView extends Component {
  declare readonly list: VirtualList;
  declare readonly empty: Label;
  declare readonly titleContentNode: VirtualList;
  declare readonly delTitle: Button;
  declare readonly editButtonNode: Button;
  declare readonly memberInfoNode: Node;
  declare readonly memberInfoName: Label;
  declare readonly memberInfoSetTitleNode: Button;
  declare readonly addTitleNode: Node;
  declare readonly addTitleName: EditBox;
  declare readonly addTitleNum: EditBox;
  declare readonly editTitleNode: Node;
  declare readonly editTitleName: EditBox;
  declare readonly editTitleNum: EditBox;
  declare readonly titleDelNode: Node;
  declare readonly deleteTitleName: Label;
  declare readonly setTitleNode: Node;
  declare readonly setTitleOf: Label;
  declare readonly setTitleLabel: Node;
  declare readonly setPresidentNode: Node;
  declare readonly setPresidentName: Label;
  declare readonly memberKickNode: Node;
  declare readonly memberKickName: Label;
  declare readonly quitGuildNode: Node;
  declare readonly quitGuildName: Label;

  private guildMemberData: GuildMemberData[] = [];
  private title_index = 0;
  private memberSelectName = '';
  private newTitle = '';
  /** The title that the open form is about. */
  private titleSelectName = '';

  protected override onLoad() {
    this.quitGuildName.text = '你确定退出行会吗？';
    this.showTitleButtons();
  }

  private get title() {
    return titleButtons()[this.title_index];
  }

  private get isLeader() {
    return Config.G_Guald_Admin !== 0;
  }

  // ---- lists

  updateMemberTitle() {
    this.showTitleButtons();
    this.titleContentNode.numItems = titleButtons().length;
    this.setNewTitle('');
  }

  /** Ordinary members change no titles. */
  private showTitleButtons() {
    const isLasting = this.title_index >= 0 && this.title_index < LASTING_TITLES;
    this.delTitle.interactable = this.isLeader && !isLasting;
    this.editButtonNode.interactable = this.isLeader && this.title_index !== 0;
  }

  drawTitle({ titleName, chosen }: RowOf<typeof titleRow>, index: number) {
    const isChosen = index === this.title_index;
    titleName.text = titleButtons()[index]?.name ?? '';
    titleName.color = isChosen ? colours.good : colours.text;
    chosen.active = isChosen;
  }

  onTitleItemClicked(_row: unknown, index: number) {
    this.title_index = index;
    this.showTitleButtons();
    this.titleContentNode.updateAll();
    this.updateMemberList();
  }

  updateMemberList() {
    this.guildMemberData = membersWithTitle(this.title);
    this.memberSelectName = '';
    this.list.numItems = this.guildMemberData.length;
    const whyEmpty = this.title ? '此封号暂无成员' : '请选择一个封号';
    this.empty.text = this.guildMemberData.length ? '' : whyEmpty;
  }

  RenderItemHandler(row: RowOf<typeof memberRow>, index: number) {
    const member = this.guildMemberData[index];
    if (!member) return;
    row.memberName.text = member.name;
    row.title.text = member.title;
    row.level.text = `${member.level}`;
    row.sex.text = member.sex;
    row.job.text = member.job;
    row.online.text = member.time;
    row.online.color = statusColour(member.time === ONLINE);
    row.chosen.active = member.name === this.memberSelectName;
  }

  // ---- dialogs

  private toggle(dialog: Node | null) {
    toggleDialog(
      [
        this.memberInfoNode,
        this.addTitleNode,
        this.editTitleNode,
        this.titleDelNode,
        this.setTitleNode,
        this.setPresidentNode,
        this.memberKickNode,
        this.quitGuildNode,
      ],
      dialog,
    );
  }

  closeDialogs() {
    this.toggle(null);
  }

  /** A dialog closes when its request has left, or when there was nothing to ask for. */
  private operate(about: string, operation: OPERATION) {
    if (about && !send(GuildOperate(about, operation))) return;
    this.closeDialogs();
  }

  // ---- one member. A renewed list has no chosen row, so the dialogs use the name that the panel shows.

  onMemberItemClicked(_row: unknown, index: number) {
    this.memberSelectName = this.guildMemberData[index]?.name ?? '';
    this.list.updateAll();
    this.memberInfoName.text = this.memberSelectName;
    this.memberInfoSetTitleNode.interactable = this.memberSelectName !== Config.G_Guald_Admin_Name;
    this.closeDialogs();
    this.toggle(this.memberInfoNode);
  }

  onJoinTema() {
    const name = this.memberInfoName.text;
    const invite = Config.G_Team_Grop_List.length ? sendAddGroupMember : sendCreateGroup;
    if (name) send(invite(name));
  }

  onAddFriend() {
    const name = this.memberInfoName.text;
    if (name) send(FriendOpition(name));
  }

  onChat() {
    const name = this.memberInfoName.text;
    if (name) EventMgr.raiseEvent('SHOW_CHAT_DLG', { name: `/${name} `, is: true });
  }

  onClickMemberKick() {
    this.memberKickName.text = `你确定将${this.memberInfoName.text}踢出行会？`;
    this.toggle(this.memberKickNode);
  }

  onMemberKick() {
    this.operate(this.memberInfoName.text, OPERATION.KICK);
  }

  onClickSetPresident() {
    this.setPresidentName.text = `你确定将会长转让给${this.memberInfoName.text}？`;
    this.toggle(this.setPresidentNode);
  }

  onSetPresident() {
    this.operate(this.memberInfoName.text, OPERATION.TRANSFER);
    refresh(TAB.INFO);
    refresh(TAB.MEMBERS);
  }

  onClickSetTitle() {
    this.setTitleOf.text = this.memberInfoName.text;
    this.toggle(this.setTitleNode);
  }

  private setNewTitle(title: string) {
    this.newTitle = title;
    setWord(this.setTitleLabel, title || '请选择封号');
  }

  onOpenSetTitleList(field: Node) {
    const [, ...titles] = titleButtons();
    const names = titles.map(({ name }) => name);
    openDropDown(field, names, (title) => this.setNewTitle(title));
  }

  onSetTitle() {
    const { newTitle } = this;
    const name = this.memberInfoName.text;
    const titleAndName = newTitle && name ? `${newTitle}/${name}` : '';
    this.operate(titleAndName, OPERATION.GIVE_TITLE);
    refresh(TAB.MEMBERS);
  }

  // ---- titles

  /** Returns whether the request has left. */
  private changeTitle(mode: TITLE_CHANGE, text: string, mostMembers = 0) {
    if (!send(GuildManagerEditor(text, mostMembers, mode))) return false;
    refresh(TAB.MEMBERS);
    return true;
  }

  private closeForm(name: EditBox, number: EditBox) {
    this.closeDialogs();
    name.text = '';
    number.text = '';
  }

  onClickAddTitle() {
    this.toggle(this.addTitleNode);
  }

  onAddTitle() {
    const { addTitleName: name, addTitleNum: number } = this;
    if (!name.text) return logFailure('封号名不能为空');
    if (name.text === ALL_MEMBERS) return logFailure('封号名不可改为所有成员');
    if (!number.text) return logFailure('请输入人数');
    if (Number(number.text) <= 0) return logFailure('人数不能小于0');
    const isSent = this.changeTitle(TITLE_CHANGE.ADD, name.text, Number(number.text));
    if (isSent) this.closeForm(name, number);
  }

  onClickEdite() {
    if (this.title_index === 0 || !this.title) return logFailure('请选择一个封号');
    this.titleSelectName = this.title.name;
    this.editTitleName.text = this.titleSelectName;
    this.editTitleNum.text = '';
    this.toggle(this.editTitleNode);
  }

  onEdite() {
    const { editTitleName: name, editTitleNum: number } = this;
    if (!name.text) return logFailure('封号名不能为空');
    if (!number.text) return logFailure('请输入人数');
    if (name.text === ALL_MEMBERS) return logFailure('封号名不可改为所有成员');
    const oldAndNewName = `${this.titleSelectName};${name.text}`;
    const isSent = this.changeTitle(TITLE_CHANGE.EDIT, oldAndNewName, Number(number.text));
    if (isSent) this.closeForm(name, number);
  }

  onClickDeleteTitle() {
    if (!this.title) return logFailure('请选择一个封号');
    this.titleSelectName = this.title.name;
    this.deleteTitleName.text = `你确定删除${this.titleSelectName}封号？`;
    this.toggle(this.titleDelNode);
  }

  onDeleteTitle() {
    const { titleSelectName: name } = this;
    if (name && !this.changeTitle(TITLE_CHANGE.DELETE, name)) return;
    this.title_index = -1;
    this.closeDialogs();
  }

  // ---- leaving the guild

  onClickQuit() {
    this.toggle(this.quitGuildNode);
  }

  onQuit() {
    if (this.isLeader) {
      this.closeDialogs();
      return logFailure('会长请在转让会长头衔之后再退出行会。');
    }
    if (!send(GuildOperate('', OPERATION.QUIT))) return;
    this.closeDialogs();
    Config.MainScene?.closeWindow('GuildWin');
  }
}

export const guildMemberListView = prefab('prefab/GuildWin/memberView', memberLayout, GuildMemberListView);
