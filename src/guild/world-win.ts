import { Config } from '../defs/config';
import { GUILD_OPERATION_TYPE } from '../defs/enums';
import type { EditBox } from '../engine/controls/edit-box';
import type { Toggle } from '../engine/controls/toggle';
import type { VirtualList } from '../engine/controls/virtual-list';
import { EventMgr } from '../engine/event-bus';
import { Label } from '../engine/text/label';
import type { Node } from '../engine/tree/node';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { send } from '../net/send';
import { onShowTip } from '../ui/alert';
import { colours, GameWindow, openDropDown, setLabelText } from '../ui/kit/index';
import type { WindowDefinition } from '../ui/windows';
import { minLevelAt, minLevelText, minLevelTexts } from './levels';
import { NewGuildOpt, sendGuildNewCreate, sendOpenGuildNewCreate } from './net/requests';
import { toggleDialog } from './parts';
import { type GuildWorldEntry, worldGuilds } from './world-list';
import { worldLayout, type worldRow } from './world-win.layout';

/** The guilds of this world: join one, or found another. */
export class GuildWorldWin extends GameWindow {
  declare readonly list: VirtualList;
  declare readonly empty: Label;
  declare readonly onlyOl: Toggle;
  declare readonly createNode: Node;
  declare readonly guildNameEdit: EditBox;
  declare readonly guildNotice: EditBox;
  declare readonly checkAutoAgree: Toggle;
  declare readonly levelLimit: Node;
  declare readonly creatGoldLabel: Label;
  declare readonly caratItemLabel: Label;

  /** The guilds in the list. */
  private guild_data: GuildWorldEntry[] = [];
  /** Index of the chosen minimum level of new members. */
  private level_limit_index = 0;
  /** What a new guild costs: gold, and an item that the player must have. */
  private creatGold = 10_000;
  private creatItem = '';

  protected override onLoad() {
    this.listen('UPDATE_WORLD_LIST', () => this.UpdateWorld());
    this.listen('UPDATE_CREATGUILD', (cost) => this.updateCreate(cost));
    // An application may have been lost together with the connection, so the player can apply again.
    this.listen('ENTERS_ANEW', () => {
      Config.G_Guald_Last_Name = '';
      this.UpdateWorld();
    });
    // At first, the list has all guilds.
    this.onClickOnlineToggle(false);
  }

  // ---- list

  /** Shows all guilds, or only those whose leader is online. */
  UpdateWorld() {
    const isVisible = ({ isPresidentOnline }: GuildWorldEntry) => isPresidentOnline || !this.onlyOl.isChecked;
    this.guild_data = worldGuilds().filter(isVisible);
    this.list.numItems = this.guild_data.length;
    const emptyText = this.onlyOl.isChecked ? '没有会长在线的行会' : '暂无行会';
    this.empty.text = this.guild_data.length ? '' : emptyText;
  }

  /** Called by the checkbox that hides the guilds whose leader is offline. */
  onClickOnlineToggle(isOn: boolean) {
    const word = this.onlyOl.node.child('word')?.getComponent(Label);
    if (word) word.color = isOn ? colours.good : colours.muted;
    this.UpdateWorld();
  }

  /** Shows a guild in its row. A player without a guild gets a button to join it, or to ask its leader for that. */
  RenderItemHandler(row: RowOf<typeof worldRow>, index: number) {
    const guild = this.guild_data[index];
    if (!guild) return;
    row.guildName.text = guild.name;
    row.presidentName.text = guild.presidentName;
    row.peopleNum.text = `${guild.memberCount}/${guild.maxMembers}`;
    row.joincondition.text = minLevelText(guild.level);
    const hasApplied = guild.name === Config.G_Guald_Last_Name;
    const isOffered = (operation: GUILD_OPERATION_TYPE) =>
      !hasApplied && !Config.G_Guild_Name && guild.operation === `${operation}`;
    row.applyingNode.node.active = hasApplied;
    row.joinButtonNode.node.active = isOffered(GUILD_OPERATION_TYPE.join);
    row.applyButtonNode.node.active = isOffered(GUILD_OPERATION_TYPE.apply);
  }

  /** Joins the guild in the button's row, or applies to join it. */
  onClickJoin(button: Node) {
    const guild = this.guild_data[this.list.rowIndexOf(button)];
    if (!guild || !send(NewGuildOpt(guild.name))) return;
    // Its row now says that he has applied.
    Config.G_Guald_Last_Name = guild.name;
    EventMgr.raiseEvent('UPDATE_WORLD_LIST');
  }

  // ---- founding

  /** Opens or closes the form for a new guild, and asks the server what it costs. */
  onClickCreateGuild() {
    toggleDialog([this.createNode], this.createNode);
    if (!this.createNode.active) return;
    this.clearFoundingForm();
    send(sendOpenGuildNewCreate());
  }

  onClickCloseCreateGuide() {
    this.createNode.active = false;
  }

  private clearFoundingForm() {
    this.guildNameEdit.text = '';
    this.guildNotice.text = '';
  }

  /** Lets the founder choose from which level on players can join the new guild. */
  chooseLevel(field: Node) {
    openDropDown(field, minLevelTexts, (text, index) => {
      this.level_limit_index = index;
      setLabelText(field, text);
    });
  }

  /** Shows what a new guild costs. The text has the form "gold|item". */
  updateCreate(cost: string) {
    const [gold = '', item] = cost.split('|');
    if (item === undefined) return;
    this.creatItem = item;
    this.creatGold = Number.parseInt(gold, 10) || 0;
    this.creatGoldLabel.text = `金币：${this.creatGold}`;
    this.showFoundingItem();
  }

  /** Shows whether the player has the item for founding a guild, and returns it. */
  private showFoundingItem() {
    const hasItem = Config.g_BagItemsList.some((item) => item?.s.Name === this.creatItem);
    this.caratItemLabel.text = hasItem ? '1' : '0';
    this.caratItemLabel.color = hasItem ? colours.good : colours.bad;
    return hasItem;
  }

  onCreateGuild() {
    const name = this.guildNameEdit.text;
    if (!name) return onShowTip('行会名不能为空！');
    const hasItem = this.showFoundingItem();
    if (!hasItem) return onShowTip('所需物品不足！');
    if (Config.g_GameCionNum.value < this.creatGold) return onShowTip('所需金币不足！');
    const level = minLevelAt(this.level_limit_index);
    if (!send(sendGuildNewCreate(this.checkAutoAgree.isChecked, level, name, this.guildNotice.text))) return;
    this.createNode.active = false;
    this.clearFoundingForm();
  }
}

export const guildWorldWin: WindowDefinition = { prefab: prefab('prefab/GuildWorldWin', worldLayout, GuildWorldWin) };
