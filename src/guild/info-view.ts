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
import { openDropDown, setWord } from '../ui/kit/index';
import { makeGuildInfoStr } from './event-log';
import { infoLayout, type logLine } from './info-view.layout';
import { levelAt, levelText, levelTexts } from './levels';
import { GuildManagereCruit2, guildEditorNotice, RECRUIT } from './net/requests';
import { toggleDialog } from './parts';
import { keepChoice, lastChoice, MODE, recruitingChoice } from './recruiting';

const LEADER = 1;
/** Fixed values, because the server sends neither the guild's level nor its fragments. */
const LEVEL = '3    0.03998';
const FRAGMENTS = 999;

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
  private lines: string[] = [];
  /** Lowest level of new members. It may differ from all choices of this form, if it was set elsewhere. */
  private level_limit?: number;
  private isInitDonate = false;
  /** The notice that the last request was to replace. While the window still shows it, the form keeps the new text. */
  private replacedNotice: string | undefined;

  protected override onLoad() {
    this.showSummary(Config.G_Guald_Notice_List.join(''));
  }

  private showSummary(notice: string) {
    this.guildName.text = Config.G_Guild_Name;
    this.presidentName.text = Config.G_Guald_Admin_Name;
    this.memberNum.text = `${Config.G_Guald_OnlineCount} / ${Config.G_Guald_NowCount}`;
    this.guildNotic.text = notice.replaceAll('\r\n', '\n');
    this.noticeEditBtn.interactable = Config.G_Guald_Admin === LEADER;
  }

  SetHangHuiBaseInfo() {
    if (!Config.G_Guild_Name) return;
    this.showSummary(Config.G_Guald_Notice_List.join('').replace('\r\n', ''));
    this.guildLevel.text = LEVEL;
  }

  // ---- log

  /** The newest event stands first. */
  updateGuildChat() {
    this.lines = makeGuildInfoStr().reverse();
    this.chatContentNode.numItems = this.lines.length;
    this.empty.text = this.lines.length ? '' : '暂无行会动态';
  }

  drawLine({ chatInfo }: RowOf<typeof logLine>, index: number) {
    chatInfo.text = this.lines[index] ?? '';
  }

  // ---- editor

  private toggle(dialog: Node | null) {
    toggleDialog([this.editeNode, this.guildDonateView], dialog);
  }

  onClickEidte() {
    this.toggle(this.editeNode);
    this.editeGuildName.text = Config.G_Guild_Name;
    if (this.guildNotic.text !== this.replacedNotice) this.editeGuildNotice.text = this.guildNotic.text;
    const { autoAgree, level } = lastChoice();
    if (autoAgree !== undefined) this.onlyOl.isChecked = autoAgree;
    if (level !== undefined) this.setLevel(level);
  }

  onCloseEidte() {
    this.toggle(null);
    this.replacedNotice = undefined;
  }

  /** The lowest level only applies to players who are accepted automatically. */
  changeAutoAgree(isOn: boolean) {
    this.levelLimit.active = isOn;
  }

  private setLevel(level: number) {
    this.level_limit = level;
    setWord(this.levelLimit, levelText(level));
  }

  chooseLevel(field: Node) {
    openDropDown(field, levelTexts, (_text, index) => this.setLevel(levelAt(index)));
  }

  onEditGuildInfo() {
    this.toggle(null);
    this.replacedNotice = this.guildNotic.text;
    const choice = recruitingChoice(this.onlyOl.isChecked, this.level_limit);
    send(GuildManagereCruit2(RECRUIT.AUTO_AGREE, choice.mode === MODE.ASK ? '0' : '1'));
    send(GuildManagereCruit2(RECRUIT.LEVEL, choice.level));
    send(guildEditorNotice(this.editeGuildNotice.text));
    keepChoice(choice);
  }

  // ---- other panels

  onClickWorldGuildList() {
    Config.MainScene?.toggle('GuildWorldWin');
  }

  onClickGuildDonate() {
    this.toggle(this.guildDonateView);
    const [chip] = Config.g_BagItemsList;
    if (this.guildDonateView.active && !this.isInitDonate && chip) {
      this.isInitDonate = true;
      this.chipSprite.init(chip);
    }
    this.chipNum.text = `${FRAGMENTS}`;
  }

  /** Fragments cannot be given yet. */
  donate({ name: amount }: Node) {
    console.log('捐赠', amount);
  }
}

export const guildInfoView = prefab('prefab/GuildWin/infoView', infoLayout, GuildInfoView);
