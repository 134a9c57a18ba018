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
import { colours, openDropDown, setWord } from '../ui/kit/index';
import { refresh } from './net/refresh';
import { OPERATION, TAB } from './net/requests';
import { toggleDialog } from './parts';
import { relationLayout, type relationRow } from './relation-view.layout';
import { ALL_GUILDS, relations, relationTexts } from './relations';

const stateColours: Readonly<Record<RELATION_TYPE, string>> = {
  [RELATION_TYPE.NEUTRAL]: colours.text,
  [RELATION_TYPE.FOLLOW]: colours.bright,
  [RELATION_TYPE.WAR]: colours.bad,
  [RELATION_TYPE.ALLIANCE]: colours.good,
  [RELATION_TYPE.APPLY_ALLIACE]: colours.bright,
};

/** How the guild stands with all others. */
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
  private index = -1;
  /** The choices of the search: all guilds, or one of them. */
  private guilds: string[] = [ALL_GUILDS];
  private wanted = ALL_GUILDS;

  updateRelationList() {
    // No guild is chosen after the update, so dialogs about the chosen one close.
    if (!this.searchNode.active) this.closeDialogs();
    this.setWanted(ALL_GUILDS);
    this.initGuildList();
    this.guilds = [ALL_GUILDS, ...this.relationData.map(({ name }) => name)];
  }

  private initGuildList() {
    this.relationData = relations(this.wanted);
    this.index = -1;
    this.list.numItems = this.relationData.length;
    this.empty.text = this.relationData.length ? '' : '暂无其他行会';
    this.showSwitch();
  }

  RenderItemHandler(row: RowOf<typeof relationRow>, index: number) {
    const guild = this.relationData[index];
    if (!guild) return;
    row.num.text = `${guild.num}`;
    row.guildName.text = guild.name;
    row.presidentName.text = guild.presidentName;
    row.memberNum.text = `${guild.peopleCur}/${guild.peopleMax}`;
    row.steate.text = relationTexts[guild.state];
    row.steate.color = stateColours[guild.state];
    row.chosen.active = index === this.index;
  }

  onItemClicked(_row: unknown, index: number) {
    this.index = index;
    this.list.updateAll();
    const guild = this.relationData[index];
    if (guild) this.onRelationSelect(guild);
  }

  /** Offers what the leader can do about a guild. */
  private onRelationSelect({ name, state }: GuildRelationData) {
    if (Config.G_Guald_Admin === 0) return;
    this.manageBtn.node.active = state === RELATION_TYPE.NEUTRAL;
    this.cancelFollowBtn.node.active = state === RELATION_TYPE.FOLLOW;
    this.cancelAllAnceBtn.node.active = state === RELATION_TYPE.ALLIANCE;
    this.closeDialogs();
    this.allianceName.text = name;
    if (state === RELATION_TYPE.APPLY_ALLIACE) this.toggle(this.allianceNode);
  }

  private toggle(dialog: Node | null) {
    toggleDialog([this.manageNode, this.allianceNode, this.searchNode], dialog);
  }

  closeDialogs() {
    this.toggle(null);
  }

  // ---- relations

  private operate(operation: OPERATION) {
    const guild = this.relationData[this.index];
    if (!guild) return;
    send(GuildOperate(guild.name, operation));
    refresh(TAB.DIPLOMACY);
  }

  onClickManage() {
    const guild = this.relationData[this.index];
    if (!guild) return logFailure('请选择行会进行操作');
    this.manageName.text = guild.name;
    this.toggle(this.manageNode);
  }

  onClickFollow() {
    this.closeDialogs();
    this.operate(OPERATION.FOLLOW);
  }
  onClickWar() {
    this.closeDialogs();
    this.operate(OPERATION.WAR);
  }
  onClickAlliance() {
    this.closeDialogs();
    this.operate(OPERATION.ALLY);
  }

  private cancel(button: Button, operation: OPERATION) {
    if (this.index < 0) return logFailure('请选择行会进行操作');
    button.node.active = false;
    this.operate(operation);
  }
  onCancelFollow() {
    this.cancel(this.cancelFollowBtn, OPERATION.STOP_FOLLOWING);
  }
  onCancelAlliance() {
    this.cancel(this.cancelAllAnceBtn, OPERATION.BREAK_ALLIANCE);
  }

  onClickAgree() {
    this.operate(OPERATION.ACCEPT_ALLIANCE);
    this.closeDialogs();
  }
  onClickRefuse() {
    this.closeDialogs();
    this.operate(OPERATION.REFUSE_ALLIANCE);
  }
  onCloseAlliance() {
    this.closeDialogs();
  }

  // ---- search

  private setWanted(guild: string) {
    this.wanted = guild;
    setWord(this.searchNameLabel, guild);
  }

  onClickSearch() {
    this.toggle(this.searchNode);
  }

  onClickSearchDown(field: Node) {
    openDropDown(field, this.guilds, (guild) => this.setWanted(guild));
  }

  onSearch() {
    this.closeDialogs();
    this.initGuildList();
  }

  // ---- alliances

  private showSwitch() {
    const isOn = Config.G_Guald_Can_Lianmeng !== 0;
    this.allowAlliance.setIsCheckedWithoutNotify(isOn);
    this.allowAlliance.node.grey = !isOn;
  }

  onAllowAlliance() {
    send(sendSay('@允许联盟'));
    Config.G_Guald_Can_Lianmeng = Config.G_Guald_Can_Lianmeng ? 0 : 1;
    this.showSwitch();
  }
}

export const guildRelationView = prefab('prefab/GuildWin/relationView', relationLayout, GuildRelationView);
