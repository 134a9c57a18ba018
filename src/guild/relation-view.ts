import { Config } from '../defs/config';
import { RELATION_TYPE } from '../defs/enums';
import type { GuildRelationData } from '../defs/records/guild';
import type { Button } from '../engine/controls/button';
import type { Toggle } from '../engine/controls/toggle';
import type { VirtualList } from '../engine/controls/virtual-list';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { logFailure } from '../items/messages';
import { send } from '../net/send';
import { GuildOperate, sendSay } from '../scene/net/requests';
import { colours, openDropDown, setLabelText } from '../ui/kit/index';
import { refreshTab } from './net/refresh';
import { GUILD_ACTION, GUILD_TAB } from './net/requests';
import { toggleDialog } from './parts';
import { relationLayout, type relationRow } from './relation-view.layout';
import { ALL_GUILDS, findOtherGuilds, relationTexts } from './relations';

const relationColours: Readonly<Record<RELATION_TYPE, string>> = {
  [RELATION_TYPE.NEUTRAL]: colours.text,
  [RELATION_TYPE.FOLLOW]: colours.highlight,
  [RELATION_TYPE.WAR]: colours.bad,
  [RELATION_TYPE.ALLIANCE]: colours.good,
  [RELATION_TYPE.APPLY_ALLIACE]: colours.highlight,
};

/** The list of all other guilds with the own guild's relation to each, such as war or alliance. */
export class GuildRelationView extends Component {
  declare readonly list: VirtualList;
  declare readonly empty: Label;
  declare readonly allowAlliance: Toggle;
  declare readonly manageBtn: Button;
  declare readonly cancelFollowBtn: Button;
  declare readonly cancelAllAnceBtn: Button;
  declare readonly manageNode: Node;
  declare readonly manageName: Label;
  declare readonly allianceNode: Node;
  declare readonly allianceName: Label;
  declare readonly searchNode: Node;
  declare readonly searchNameLabel: Node;

  private relationData: GuildRelationData[] = [];
  /** Index of the selected row, or -1. */
  private index = -1;
  /** The choices of the search: all guilds, or one of them. */
  private searchChoices: string[] = [ALL_GUILDS];
  private searchedGuild = ALL_GUILDS;

  /** Called when the server has sent the relations to other guilds. */
  updateRelationList() {
    // No guild is selected after the update, so dialogs about the selected one close. The search is not about it, and
    // stays open.
    if (!this.searchNode.active) this.closeDialogs();
    this.setSearchedGuild(ALL_GUILDS);
    this.initGuildList();
    this.searchChoices = [ALL_GUILDS, ...this.relationData.map(({ name }) => name)];
  }

  /** Lists the guilds that match the search, and shows whether the player's guild allows alliances. */
  private initGuildList() {
    this.relationData = findOtherGuilds(this.searchedGuild);
    this.index = -1;
    this.list.numItems = this.relationData.length;
    this.empty.text = this.relationData.length ? '' : '暂无其他行会';
    this.updateAllianceToggle();
  }

  RenderItemHandler(row: RowOf<typeof relationRow>, index: number) {
    const guild = this.relationData[index];
    if (!guild) return;
    row.num.text = `${guild.num}`;
    row.guildName.text = guild.name;
    row.presidentName.text = guild.presidentName;
    row.memberNum.text = `${guild.peopleCur}/${guild.peopleMax}`;
    row.steate.text = relationTexts[guild.state];
    row.steate.color = relationColours[guild.state];
    row.chosen.active = index === this.index;
  }

  /** Selects the guild that the buttons are about. */
  onItemClicked(_row: unknown, index: number) {
    this.index = index;
    this.list.updateAll();
    const guild = this.relationData[index];
    if (guild) this.onRelationSelect(guild);
  }

  /** Shows the leader the buttons that fit the relation to the selected guild. */
  private onRelationSelect({ name, state }: GuildRelationData) {
    const isOrdinaryMember = Config.G_Guald_Admin === 0;
    if (isOrdinaryMember) return;
    this.manageBtn.node.active = state === RELATION_TYPE.NEUTRAL;
    this.cancelFollowBtn.node.active = state === RELATION_TYPE.FOLLOW;
    this.cancelAllAnceBtn.node.active = state === RELATION_TYPE.ALLIANCE;
    this.closeDialogs();
    this.allianceName.text = name;
    if (state === RELATION_TYPE.APPLY_ALLIACE) this.toggleDialog(this.allianceNode);
  }

  /** Opens a dialog, or closes it if it is open. All others close. */
  private toggleDialog(dialog: Node | null) {
    toggleDialog([this.manageNode, this.allianceNode, this.searchNode], dialog);
  }

  closeDialogs() {
    this.toggleDialog(null);
  }

  // ---- relations

  /** Sends an action about the selected guild. */
  private sendGuildAction(action: GUILD_ACTION) {
    const guild = this.relationData[this.index];
    if (!guild) return;
    send(GuildOperate(guild.name, action));
    refreshTab(GUILD_TAB.DIPLOMACY);
  }

  /** Opens the form to follow the selected guild, to declare war on it or to offer an alliance. */
  onClickManage() {
    const guild = this.relationData[this.index];
    if (!guild) return logFailure('请选择行会进行操作');
    this.manageName.text = guild.name;
    this.toggleDialog(this.manageNode);
  }

  onClickFollow() {
    this.closeDialogs();
    this.sendGuildAction(GUILD_ACTION.FOLLOW);
  }
  onClickWar() {
    this.closeDialogs();
    this.sendGuildAction(GUILD_ACTION.WAR);
  }
  onClickAlliance() {
    this.closeDialogs();
    this.sendGuildAction(GUILD_ACTION.ALLY);
  }

  /** Stops following the selected guild, or breaks the alliance with it. The pressed button disappears. */
  private endRelation(button: Button, action: GUILD_ACTION) {
    if (this.index < 0) return logFailure('请选择行会进行操作');
    button.node.active = false;
    this.sendGuildAction(action);
  }
  onCancelFollow() {
    this.endRelation(this.cancelFollowBtn, GUILD_ACTION.STOP_FOLLOWING);
  }
  onCancelAlliance() {
    this.endRelation(this.cancelAllAnceBtn, GUILD_ACTION.BREAK_ALLIANCE);
  }

  /** Accepts the alliance that the selected guild has offered. */
  onClickAgree() {
    this.sendGuildAction(GUILD_ACTION.ACCEPT_ALLIANCE);
    this.closeDialogs();
  }
  onClickRefuse() {
    this.closeDialogs();
    this.sendGuildAction(GUILD_ACTION.REFUSE_ALLIANCE);
  }
  onCloseAlliance() {
    this.closeDialogs();
  }

  // ---- search

  private setSearchedGuild(guild: string) {
    this.searchedGuild = guild;
    setLabelText(this.searchNameLabel, guild);
  }

  onClickSearch() {
    this.toggleDialog(this.searchNode);
  }

  onClickSearchDown(field: Node) {
    openDropDown(field, this.searchChoices, (guild) => this.setSearchedGuild(guild));
  }

  /** Lists only the guild that was chosen in the search, or all of them. */
  onSearch() {
    this.closeDialogs();
    this.initGuildList();
  }

  // ---- alliances

  /** Shows whether the player's guild allows alliances. */
  private updateAllianceToggle() {
    const isOn = Config.G_Guald_Can_Lianmeng !== 0;
    this.allowAlliance.setIsCheckedWithoutNotify(isOn);
    this.allowAlliance.node.grey = !isOn;
  }

  /** Allows or forbids alliances: the chat command switches between the two. */
  onAllowAlliance() {
    send(sendSay('@允许联盟'));
    Config.G_Guald_Can_Lianmeng = Config.G_Guald_Can_Lianmeng ? 0 : 1;
    this.updateAllianceToggle();
  }
}

export const guildRelationView = prefab('prefab/GuildWin/relationView', relationLayout, GuildRelationView);
