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
import { colours, openDropDown, setLabelText } from '../ui/kit/index';
import { memberLayout, type memberRow, type titleRow } from './member-list-view.layout';
import { ALL_MEMBERS_TITLE, membersWithTitle, ONLINE_TEXT, titleButtons } from './members';
import { refreshTab } from './net/refresh';
import { GUILD_ACTION, GUILD_TAB, GuildManagerEditor, TITLE_CHANGE } from './net/requests';
import { statusColour, toggleDialog } from './parts';

/** The first entry in the list of titles. It stands for all members, and is no title. */
const ALL_MEMBERS = 0;
const NONE_SELECTED = -1;
/** The first entries of the list, which cannot be deleted: all members, and the first two titles. */
const PERMANENT_TITLE_COUNT = 3;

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
  /** Index of the selected entry in the list of titles, or `NONE_SELECTED`. */
  private title_index = ALL_MEMBERS;
  /** Name of the selected member. */
  private memberSelectName = '';
  /** The title that the member will get. */
  private newTitle = '';
  /** The title that the open form is about. */
  private titleSelectName = '';

  protected override onLoad() {
    this.quitGuildName.text = '你确定退出行会吗？';
    this.updateTitleButtons();
  }

  private get selectedTitle() {
    return titleButtons()[this.title_index];
  }

  private get isLeader() {
    return Config.G_Guald_Admin !== 0;
  }

  // ---- lists

  /** Updates the list of titles after the server has sent it. The form for giving a title begins anew. */
  updateMemberTitle() {
    this.updateTitleButtons();
    this.titleContentNode.numItems = titleButtons().length;
    this.setNewTitle('');
  }

  /** Enables the buttons that change the selected title. Only leaders may use them. */
  private updateTitleButtons() {
    const isPermanent = this.title_index >= 0 && this.title_index < PERMANENT_TITLE_COUNT;
    this.delTitle.interactable = this.isLeader && !isPermanent;
    this.editButtonNode.interactable = this.isLeader && this.title_index !== ALL_MEMBERS;
  }

  /** Draws a row in the list of the titles that the guild gives its members. */
  drawTitle({ titleName, chosen }: RowOf<typeof titleRow>, index: number) {
    const isChosen = index === this.title_index;
    titleName.text = titleButtons()[index]?.name ?? '';
    titleName.color = isChosen ? colours.good : colours.text;
    chosen.active = isChosen;
  }

  /** Selects one of the guild's titles, and lists the members who have it. */
  onTitleItemClicked(_row: unknown, index: number) {
    this.title_index = index;
    this.updateTitleButtons();
    this.titleContentNode.updateAll();
    this.updateMemberList();
  }

  /** Lists the members with the selected title. */
  updateMemberList() {
    this.guildMemberData = membersWithTitle(this.selectedTitle);
    this.memberSelectName = '';
    this.list.numItems = this.guildMemberData.length;
    const emptyText = this.selectedTitle ? '此封号暂无成员' : '请选择一个封号';
    this.empty.text = this.guildMemberData.length ? '' : emptyText;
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
    row.online.color = statusColour(member.time === ONLINE_TEXT);
    row.chosen.active = member.name === this.memberSelectName;
  }

  // ---- dialogs

  /** Opens a dialog, or closes it if it is open. All others close. */
  private toggleDialog(dialog: Node | null) {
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
    this.toggleDialog(null);
  }

  /**
   * Sends an action about a member, and closes the dialogs if it was sent. Without a `target`, such as when no title
   * was chosen for the member, they only close.
   */
  private sendGuildAction(target: string, action: GUILD_ACTION) {
    if (target && !send(GuildOperate(target, action))) return;
    this.closeDialogs();
  }

  // ---- one member. A renewed list has no chosen row, so the dialogs use the name that the panel shows.

  /** Shows what can be done with the member. */
  onMemberItemClicked(_row: unknown, index: number) {
    this.memberSelectName = this.guildMemberData[index]?.name ?? '';
    this.list.updateAll();
    this.memberInfoName.text = this.memberSelectName;
    this.memberInfoSetTitleNode.interactable = this.memberSelectName !== Config.G_Guald_Admin_Name;
    this.closeDialogs();
    this.toggleDialog(this.memberInfoNode);
  }

  /** Invites the member into the player's team, or into a new one. */
  onJoinTema() {
    const name = this.memberInfoName.text;
    const makeInvitation = Config.G_Team_Grop_List.length ? sendAddGroupMember : sendCreateGroup;
    if (name) send(makeInvitation(name));
  }

  onAddFriend() {
    const name = this.memberInfoName.text;
    if (name) send(FriendOpition(name));
  }

  /** Opens the chat with "/name ", which begins a private message to the member. */
  onChat() {
    const name = this.memberInfoName.text;
    if (name) EventMgr.raiseEvent('SHOW_CHAT_DLG', { name: `/${name} `, is: true });
  }

  /** Asks for a confirmation before the member is expelled. */
  onClickMemberKick() {
    this.memberKickName.text = `你确定将${this.memberInfoName.text}踢出行会？`;
    this.toggleDialog(this.memberKickNode);
  }

  onMemberKick() {
    this.sendGuildAction(this.memberInfoName.text, GUILD_ACTION.KICK);
  }

  /** Asks for a confirmation before the member becomes the leader. */
  onClickSetPresident() {
    this.setPresidentName.text = `你确定将会长转让给${this.memberInfoName.text}？`;
    this.toggleDialog(this.setPresidentNode);
  }

  /** Makes the member the leader of the guild, after the player has confirmed it. */
  onSetPresident() {
    this.sendGuildAction(this.memberInfoName.text, GUILD_ACTION.TRANSFER);
    refreshTab(GUILD_TAB.INFO);
    refreshTab(GUILD_TAB.MEMBERS);
  }

  /** Opens the form that gives the member a title. */
  onClickSetTitle() {
    this.setTitleOf.text = this.memberInfoName.text;
    this.toggleDialog(this.setTitleNode);
  }

  /** Chooses the title that the member will get, and shows it in the form. */
  private setNewTitle(title: string) {
    this.newTitle = title;
    setLabelText(this.setTitleLabel, title || '请选择封号');
  }

  /** Lists the titles to choose from. The first button stands for all members, not for a title. */
  onOpenSetTitleList(field: Node) {
    const [, ...titles] = titleButtons();
    const names = titles.map(({ name }) => name);
    openDropDown(field, names, (title) => this.setNewTitle(title));
  }

  /** Gives the member the chosen title. */
  onSetTitle() {
    const { newTitle } = this;
    const name = this.memberInfoName.text;
    const titleAndName = newTitle && name ? `${newTitle}/${name}` : '';
    this.sendGuildAction(titleAndName, GUILD_ACTION.GIVE_TITLE);
    refreshTab(GUILD_TAB.MEMBERS);
  }

  // ---- titles

  /** Adds, renames or deletes a title. Returns whether the request was sent. */
  private sendTitleChange(change: TITLE_CHANGE, text: string, maxMembers = 0) {
    if (!send(GuildManagerEditor(text, maxMembers, change))) return false;
    refreshTab(GUILD_TAB.MEMBERS);
    return true;
  }

  /** Closes the form in which a title was added or edited. */
  private closeTitleForm(nameField: EditBox, limitField: EditBox) {
    this.closeDialogs();
    nameField.text = '';
    limitField.text = '';
  }

  onClickAddTitle() {
    this.toggleDialog(this.addTitleNode);
  }

  onAddTitle() {
    const { addTitleName: nameField, addTitleNum: limitField } = this;
    if (!nameField.text) return logFailure('封号名不能为空');
    if (nameField.text === ALL_MEMBERS_TITLE) return logFailure('封号名不可改为所有成员');
    if (!limitField.text) return logFailure('请输入人数');
    if (Number(limitField.text) <= 0) return logFailure('人数不能小于0');
    const isSent = this.sendTitleChange(TITLE_CHANGE.ADD, nameField.text, Number(limitField.text));
    if (isSent) this.closeTitleForm(nameField, limitField);
  }

  /** Opens the form that edits the selected title. */
  onClickEdite() {
    if (this.title_index === ALL_MEMBERS || !this.selectedTitle) return logFailure('请选择一个封号');
    this.titleSelectName = this.selectedTitle.name;
    this.editTitleName.text = this.titleSelectName;
    this.editTitleNum.text = '';
    this.toggleDialog(this.editTitleNode);
  }

  /** Changes the name of a title, and how many members can have it. */
  onEdite() {
    const { editTitleName: nameField, editTitleNum: limitField } = this;
    if (!nameField.text) return logFailure('封号名不能为空');
    if (!limitField.text) return logFailure('请输入人数');
    if (nameField.text === ALL_MEMBERS_TITLE) return logFailure('封号名不可改为所有成员');
    const oldAndNewName = `${this.titleSelectName};${nameField.text}`;
    const isSent = this.sendTitleChange(TITLE_CHANGE.EDIT, oldAndNewName, Number(limitField.text));
    if (isSent) this.closeTitleForm(nameField, limitField);
  }

  /** Asks for a confirmation before the selected title is deleted. */
  onClickDeleteTitle() {
    if (!this.selectedTitle) return logFailure('请选择一个封号');
    this.titleSelectName = this.selectedTitle.name;
    this.deleteTitleName.text = `你确定删除${this.titleSelectName}封号？`;
    this.toggleDialog(this.titleDelNode);
  }

  /** Called when the leader has confirmed it: deletes the title that the question was about, and selects none. */
  onDeleteTitle() {
    const { titleSelectName: name } = this;
    if (name && !this.sendTitleChange(TITLE_CHANGE.DELETE, name)) return;
    this.title_index = NONE_SELECTED;
    this.closeDialogs();
  }

  // ---- leaving the guild

  onClickQuit() {
    this.toggleDialog(this.quitGuildNode);
  }

  onQuit() {
    if (this.isLeader) {
      this.closeDialogs();
      return logFailure('会长请在转让会长头衔之后再退出行会。');
    }
    if (!send(GuildOperate('', GUILD_ACTION.QUIT))) return;
    this.closeDialogs();
    Config.MainScene?.closeWindow('GuildWin');
  }
}

export const guildMemberListView = prefab('prefab/GuildWin/memberView', memberLayout, GuildMemberListView);
