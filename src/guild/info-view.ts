import { Config } from '../defs/config';
import type { Button } from '../engine/controls/button';
import type { EditBox } from '../engine/controls/edit-box';
import type { ScrollView } from '../engine/controls/scroll-view';
import type { Toggle } from '../engine/controls/toggle';
import type { VirtualList } from '../engine/controls/virtual-list';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, type RowOf } from '../engine/tree/prefab';
import type { CommonClickItem } from '../items/cells/common-click-item';
import { send } from '../net/send';
import { openDropDown, setLabelText } from '../ui/kit/index';
import { makeGuildInfoStr } from './event-log';
import { infoLayout, type logLine } from './info-view.layout';
import { minLevelAt, minLevelText, minLevelTexts } from './levels';
import { LEADER_RANK } from './members';
import { GuildManagereCruit2, guildEditorNotice, RECRUITING_RULE } from './net/requests';
import { toggleDialog } from './parts';
import { loadRecruitingRules, makeRecruitingChoice, RECRUITING_MODE, saveRecruitingChoice } from './recruiting';

/** Fixed values, because the server sends neither the guild's level nor its fragments. */
const FIXED_LEVEL_TEXT = '3    0.03998';
const FIXED_FRAGMENT_COUNT = 999;

/** Summary, notice and log of the guild, and what its leader can change of it. */
export class GuildInfoView extends Component {
  declare readonly guildName: Label;
  declare readonly presidentName: Label;
  declare readonly guildLevel: Label;
  declare readonly memberNum: Label;
  declare readonly notice: ScrollView;
  declare readonly guildNotic: Label;
  declare readonly noticeEditBtn: Button;
  declare readonly chatContentNode: VirtualList;
  declare readonly empty: Label;
  declare readonly editeNode: Node;
  declare readonly editeGuildName: Label;
  declare readonly editeGuildNotice: EditBox;
  declare readonly onlyOl: Toggle;
  declare readonly levelLimit: Node;
  declare readonly guildDonateView: Node;
  declare readonly chipSprite: CommonClickItem;
  declare readonly chipNum: Label;
  private logLines: string[] = [];
  /** Minimum level of new members. It may differ from all choices of this form, if it was set elsewhere. */
  private minLevel?: number;
  /** Whether the panel for donations has been opened before. */
  private isInitDonate = false;
  /** The notice that the leader has replaced. While the window still shows it, the form keeps the new text. */
  private outdatedNotice: string | undefined;

  protected override onLoad() {
    this.showSummary(Config.G_Guald_Notice_List.join(''));
  }

  private showSummary(notice: string) {
    this.guildName.text = Config.G_Guild_Name;
    this.presidentName.text = Config.G_Guald_Admin_Name;
    this.memberNum.text = `${Config.G_Guald_OnlineCount} / ${Config.G_Guald_NowCount}`;
    this.guildNotic.text = notice.replaceAll('\r\n', '\n');
    this.noticeEditBtn.interactable = Config.G_Guald_Admin === LEADER_RANK;
  }

  /** Updates the summary after the server has sent it. */
  SetHangHuiBaseInfo() {
    if (!Config.G_Guild_Name) return;
    // Only the first line break is dropped, the others stay.
    this.showSummary(Config.G_Guald_Notice_List.join('').replace('\r\n', ''));
    // The server doesn't send the guild's level.
    this.guildLevel.text = FIXED_LEVEL_TEXT;
  }

  // ---- log

  /** Shows the event log, newest first. */
  updateGuildChat() {
    this.logLines = makeGuildInfoStr().reverse();
    this.chatContentNode.numItems = this.logLines.length;
    this.empty.text = this.logLines.length ? '' : '暂无行会动态';
  }

  drawLine({ chatInfo }: RowOf<typeof logLine>, index: number) {
    chatInfo.text = this.logLines[index] ?? '';
  }

  // ---- editor

  /** Opens a dialog, or closes it if it is open. All others close. */
  private toggleDialog(dialog: Node | null) {
    toggleDialog([this.editeNode, this.guildDonateView], dialog);
  }

  /** Opens the form for the guild's notice and its rules for new members. */
  onClickEidte() {
    this.toggleDialog(this.editeNode);
    this.editeGuildName.text = Config.G_Guild_Name;
    // While the window still shows the old notice, the form keeps the new one.
    if (this.guildNotic.text !== this.outdatedNotice) this.editeGuildNotice.text = this.guildNotic.text;
    const { autoAgree, level } = loadRecruitingRules();
    if (autoAgree !== undefined) this.onlyOl.isChecked = autoAgree;
    if (level !== undefined) this.setMinLevel(level);
  }

  /**
   * Closes the form and discards what the leader has typed: the next time, the form begins with the notice that the
   * window shows, even if that is outdated.
   */
  onCloseEidte() {
    this.toggleDialog(null);
    this.outdatedNotice = undefined;
  }

  /** The minimum level only applies to players who are accepted automatically. */
  changeAutoAgree(isOn: boolean) {
    this.levelLimit.active = isOn;
  }

  private setMinLevel(level: number) {
    this.minLevel = level;
    setLabelText(this.levelLimit, minLevelText(level));
  }

  chooseLevel(field: Node) {
    openDropDown(field, minLevelTexts, (_text, index) => this.setMinLevel(minLevelAt(index)));
  }

  /** Sends the notice and the rules for new members. */
  onEditGuildInfo() {
    this.toggleDialog(null);
    // The window shows the old notice until the server has sent the new one.
    this.outdatedNotice = this.guildNotic.text;
    const choice = makeRecruitingChoice(this.onlyOl.isChecked, this.minLevel);
    send(GuildManagereCruit2(RECRUITING_RULE.AUTO_AGREE, choice.mode === RECRUITING_MODE.ASK ? '0' : '1'));
    send(GuildManagereCruit2(RECRUITING_RULE.LEVEL, choice.level));
    send(guildEditorNotice(this.editeGuildNotice.text));
    saveRecruitingChoice(choice);
  }

  // ---- other panels

  onClickWorldGuildList() {
    Config.MainScene?.toggle('GuildWorldWin');
  }

  /**
   * Opens or closes the panel in which members would give "fragments" to the guild. No message for that is known: the
   * panel only shows an example, the first item of the bag.
   */
  onClickGuildDonate() {
    this.toggleDialog(this.guildDonateView);
    const [chip] = Config.g_BagItemsList;
    if (this.guildDonateView.active && !this.isInitDonate && chip) {
      this.isInitDonate = true;
      this.chipSprite.init(chip);
    }
    this.chipNum.text = `${FIXED_FRAGMENT_COUNT}`;
  }

  /** Called by the buttons that give fragments to the guild. No message for that is known yet. */
  donate({ name: amount }: Node) {
    console.log('捐赠', amount);
  }
}

export const guildInfoView = prefab('prefab/GuildWin/infoView', infoLayout, GuildInfoView);
