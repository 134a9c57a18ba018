import { Config } from '../../defs/config';
import { MAIL_STATE, type TClientMailItemInfo, type TClientMailViewInf } from '../../defs/records/mail';
import { formatServerDate } from '../../defs/wire/server-date';
import type { Button } from '../../engine/controls/button';
import type { ScrollView } from '../../engine/controls/scroll-view';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { send } from '../../net/send';
import { colours } from '../../ui/kit/index';
import { getLimitedDate } from './limited-date';
import { mailLayout, type mailRow } from './mail.layout';
import * as requests from './requests';

const NO_MAIL = -1;
const NO_ROW = -1;
/** Value of `g_OpenIdx` if items are only shown. */
const DISPLAY_ONLY = -1;
const mailStateLabel = (state: number) => {
  if (state === MAIL_STATE.unread) return { text: '未读', color: colours.good };
  return { text: '已读', color: state === MAIL_STATE.read ? colours.muted : colours.disabled };
};

interface Row {
  readonly nMailIdx: number;
  readonly sendName: string;
  readonly caption: string;
  readonly limited: string;
  state: number;
}

/** The list of the player's mails, beside it the chosen mail with its attachments. */
export class MailPanel extends Component {
  declare readonly mails: VirtualList;
  declare readonly gifts: VirtualList;
  declare readonly memo: ScrollView;
  declare readonly lab_none: Label;
  declare readonly lab_count: Label;
  declare readonly lab_title: Label;
  declare readonly lab_sender: Label;
  declare readonly lab_time: Label;
  declare readonly lab_limit: Label;
  declare readonly lab_memo: Label;
  declare readonly claimed: Node;
  declare readonly unclaimed: Node;
  declare readonly btn_extract: Button;
  declare readonly btn_delMail: Button;
  /** The rows of the list. */
  private tempArray: Row[] = [];
  /** The attachments of the shown mail. */
  private tempItemArray: { item: TClientMailItemInfo; count: number }[] = [];
  /** Number of unfinished mails. `NEW_MAIL_NOTICE` reports it when the panel closes. */
  private _newMailCount = 0;
  /** Number of the chosen mail. An index wouldn't do, because it changes with every new mail. */
  private selectedId = NO_MAIL;
  /** Number of the mail whose text is shown: the chosen one, or `NO_MAIL` until its text has arrived. */
  private shownId = NO_MAIL;

  protected override onLoad() {
    this.listen('GET_USER_MAIL', (count) => {
      this._newMailCount = count;
      this.formatMailInfo();
    });
    this.listen('ADD_NEW_MAIL', () => {
      this._newMailCount++;
      this.formatMailInfo();
    });
    this.listen('GET_MAIL_CONTENT', ({ mail, isAnswer }) => {
      const isWaitingForText = this.shownId !== this.selectedId;
      // A text that comes late doesn't replace the mail that the player has chosen meanwhile. Changed attachments do,
      // unless he waits for a text.
      const mayReplaceMail = isAnswer ? this.selectedId === NO_MAIL : !isWaitingForText;
      if (mayReplaceMail || mail.nMailIdx === this.selectedId) this.showContent(mail);
    });
    this.listen('UPDATE_MAIL_STATE', ({ mail, tag: newState }) => this.showState(mail, newState));
    this.listen('DELETE_ALL_MAIL', (ids) => this.removeRows(ids));
    this.listen('MAILS_FORGOTTEN', () => this.resetView());
    this.formatMailInfo();
  }

  protected override onEnable() {
    this.updateView();
  }

  /** Called when all mails are requested again. */
  private resetView() {
    this.selectedId = NO_MAIL;
    this.clearContent();
    this.formatMailInfo();
  }

  // ---- the list

  /** Builds the rows anew from the player's mails. */
  private formatMailInfo() {
    this.tempArray = Config.g_mailList.map(({ nMailIdx, sSendName, sCaption, btState, SendDate, nLimited }) => ({
      nMailIdx,
      sendName: sSendName,
      caption: sCaption,
      state: btState,
      limited: getLimitedDate(SendDate, nLimited),
    }));
    this.updateView();
  }

  private updateView() {
    this.mails.numItems = this.tempArray.length;
    this.lab_none.node.active = !this.tempArray.length;
    this.showCount();
  }

  private showCount() {
    this.lab_count.text = `邮件数量:${this.tempArray.length}/${Config.g_mailMaxCount}`;
  }

  RenderItemHandler(row: RowOf<typeof mailRow>, index: number) {
    const mail = this.tempArray[index];
    if (!mail) return;
    const isFinished = mail.state >= MAIL_STATE.finished;
    const { lab_caption, lab_sendName, lab_state, lab_limited, chosen } = row;
    lab_caption.text = mail.caption;
    lab_sendName.text = mail.sendName;
    lab_limited.text = mail.limited;
    lab_state.setup(mailStateLabel(mail.state));
    lab_caption.color = isFinished ? colours.disabled : colours.gold;
    lab_limited.color = isFinished ? colours.disabled : colours.muted;
    lab_sendName.color = isFinished ? colours.disabled : colours.text;
    chosen.active = mail.nMailIdx === this.selectedId;
  }

  /** Called when the player taps a mail. Shows its content if it is known, and requests it in any case. */
  onClickRenderItemHandler(_line: unknown, index: number) {
    const { nMailIdx = NO_MAIL } = this.tempArray[index] ?? {};
    if (nMailIdx === NO_MAIL || nMailIdx === this.shownId) return;
    this.clearContent();
    this.selectMail(nMailIdx);
    const mail = Config.g_mailList.find((entry) => entry.nMailIdx === nMailIdx);
    if (mail) this.showContent(mail);
    send(requests.sendGetMailContent(nMailIdx));
  }

  private selectMail(id: number) {
    this.selectedId = id;
    this.mails.updateAll();
  }

  /** Updates the state in the row of a mail, and the number of unfinished mails if it has just been finished. */
  private showState({ nMailIdx, btState }: TClientMailViewInf, newState: number | undefined) {
    const row = this.tempArray.find((mailRow) => mailRow.nMailIdx === nMailIdx);
    if (!row) return;
    row.state = btState;
    // Without a new state, the mail counts as just finished.
    const isJustFinished = newState === undefined || newState === MAIL_STATE.finished;
    if (btState >= MAIL_STATE.finished && isJustFinished && this._newMailCount > 0) this._newMailCount--;
    this.mails.updateAll();
  }

  // ---- one mail

  /** Shows a mail. When the player has taken all attachments, it is finished and has a button to delete it. */
  private showContent(mail: TClientMailViewInf) {
    const { content, sSendName, sCaption, SendDate, nLimited } = mail;
    if (!content) return;
    this.selectMail(mail.nMailIdx);
    this.shownId = mail.nMailIdx;
    this.lab_sender.text = ` 发 送 者 : ${sSendName}`;
    this.lab_title.text = ` 标 题 : ${sCaption}`;
    this.lab_time.text = ` 时 间 : ${formatServerDate(SendDate)}`;
    this.lab_limit.text = nLimited > 0 ? `限时: ${nLimited} 天` : '';
    this.lab_memo.text = content.sMemo.replaceAll('\\', '\n');
    this.memo.scrollToOffset({ y: 0 });
    const isFinished =
      mail.btState >= MAIL_STATE.finished || !content.items.some(({ nCurrentCount }) => nCurrentCount > 0);
    if (isFinished) mail.btState = MAIL_STATE.finished;
    this.claimed.active = this.btn_delMail.node.active = isFinished;
    this.unclaimed.active = this.btn_extract.node.active = !isFinished;
    this.tempItemArray = content.items.map((item) => ({ item, count: isFinished ? item.nCount : item.nCurrentCount }));
    this.gifts.numItems = this.tempItemArray.length;
  }

  renderListItemHandler(cell: CommonClickItem, index: number) {
    const { item, count } = this.tempItemArray[index] ?? {};
    if (!item) return;
    // The card of an attachment offers no actions.
    Config.g_OpenIdx = DISPLAY_ONLY;
    cell.init(item.item);
    cell.itemNum.text = `${count}`;
  }

  /** Shows no mail beside the list. */
  private clearContent() {
    this.shownId = NO_MAIL;
    for (const label of [this.lab_title, this.lab_sender, this.lab_time, this.lab_limit, this.lab_memo])
      label.text = '';
    for (const node of [this.btn_extract.node, this.btn_delMail.node, this.claimed, this.unclaimed])
      node.active = false;
    this.tempItemArray = [];
    this.gifts.numItems = 0;
    this.showCount();
  }

  /** The mail whose text is shown. The buttons for its attachments and for deleting apply to it. */
  private get shownMail() {
    return Config.g_mailList.find(({ nMailIdx }) => nMailIdx === this.shownId);
  }

  /** Takes the attachments of the shown mail, if any are left. */
  onClickBtnGetItemHandler() {
    const { shownMail: mail } = this;
    if (mail && mail.btState < MAIL_STATE.finished) send(requests.sendGetMailItem(mail.nMailIdx));
  }

  /** Deletes the shown mail, unless it has attachments that the player hasn't taken yet. */
  onClickBtnDelMailHandler() {
    const { shownMail: mail } = this;
    if (!mail || mail.btState < MAIL_STATE.finished || !send(requests.sendDeleteMail(mail.nMailIdx))) return;
    Config.g_mailList = Config.g_mailList.filter((entry) => entry !== mail);
    EventMgr.raiseEvent('DELETE_ALL_MAIL', [mail.nMailIdx]);
  }

  /** Called after mails were removed from `Config.g_mailList`. The row of a single one disappears with an animation. */
  private removeRows(ids: readonly number[]) {
    const isSingle = ids.length === 1;
    const index = isSingle ? this.tempArray.findIndex(({ nMailIdx }) => nMailIdx === ids[0]) : NO_ROW;
    if (ids.includes(this.selectedId)) {
      this.selectedId = NO_MAIL;
      this.clearContent();
    }
    this.mails.aniDelItem(index, () => this.formatMailInfo());
  }

  // ---- all mails

  /** Takes the attachments of all mails, if any are left. */
  onClickBtnGetAllMailHandler() {
    if (Config.g_mailList.some(({ btState }) => btState < MAIL_STATE.finished)) send(requests.sendGetAllMailItem());
  }

  onClickBtnDelAllReadedHandler() {
    if (Config.g_mailList.some(({ btState }) => btState >= MAIL_STATE.read)) send(requests.sendDeleteAllMail());
  }

  /** Called no matter how the window was closed. */
  protected override onDisable() {
    this.clearContent();
    this.selectMail(NO_MAIL);
    this.mails.scrollToTop();
    EventMgr.raiseEvent('NEW_MAIL_NOTICE', this._newMailCount);
  }
}

export const mailPanel = prefab('prefab/socialize/MailPanel', mailLayout, MailPanel);
