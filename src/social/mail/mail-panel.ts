import { Config } from '../../defs/config';
import type { TClientMailItemInfo, TClientMailViewInf } from '../../defs/records/mail';
import { serverDateText } from '../../defs/wire/server-date';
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

const READ = 1;
const FINISHED = 2;
const NONE = -1;
const stateOf = (state: number) => {
  if (state === 0) return { text: '未读', color: colours.good };
  return { text: '已读', color: state === READ ? colours.dim : colours.off };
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
  private tempArray: Row[] = [];
  private tempItemArray: { item: TClientMailItemInfo; count: number }[] = [];
  /** Number of unfinished mails. `NEW_MAIL_NOTICE` reports it when the panel closes. */
  private _newMailCount = 0;
  /** Number of the chosen mail. An index wouldn't do, because it changes with every new mail. */
  private selected = NONE;
  /** Number of the mail whose text is shown: the chosen one, or `NONE` until its text has arrived. */
  private shown = NONE;

  protected override onLoad() {
    this.listen('GET_USER_MAIL', (count) => {
      this._newMailCount = count;
      this.formatMailInfo();
    });
    this.listen('ADD_NEW_MAIL', () => {
      this._newMailCount++;
      this.formatMailInfo();
    });
    this.listen('GET_MAIL_CONTENT', ({ mail }) => {
      // A late text isn't shown if the player already waits for the text of another mail.
      const isAwaited = this.shown === this.selected || mail.nMailIdx === this.selected;
      if (isAwaited) this.showContent(mail);
    });
    this.listen('UPDATE_MAIL_STATE', ({ mail, tag }) => this.showState(mail, tag));
    this.listen('DELETE_ALL_MAIL', (ids) => this.removeRows(ids));
    this.listen('MAILS_FORGOTTEN', () => this.startAnew());
    this.formatMailInfo();
  }

  protected override onEnable() {
    this.updateView();
  }

  private startAnew() {
    this.selected = NONE;
    this.clearContent();
    this.formatMailInfo();
  }

  // ---- the list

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

  RenderItemHandler(line: RowOf<typeof mailRow>, index: number) {
    const mail = this.tempArray[index];
    if (!mail) return;
    const isFinished = mail.state >= FINISHED;
    const { lab_caption, lab_sendName, lab_state, lab_limited, chosen } = line;
    lab_caption.text = mail.caption;
    lab_sendName.text = mail.sendName;
    lab_limited.text = mail.limited;
    lab_state.setup(stateOf(mail.state));
    lab_caption.color = isFinished ? colours.off : colours.gold;
    lab_limited.color = isFinished ? colours.off : colours.dim;
    lab_sendName.color = isFinished ? colours.off : colours.text;
    chosen.active = mail.nMailIdx === this.selected;
  }

  onClickRenderItemHandler(_line: unknown, index: number) {
    const { nMailIdx = NONE } = this.tempArray[index] ?? {};
    if (nMailIdx === NONE || nMailIdx === this.shown) return;
    this.clearContent();
    this.select(nMailIdx);
    const mail = Config.g_mailList.find((one) => one.nMailIdx === nMailIdx);
    if (mail) this.showContent(mail);
    send(requests.sendGetMailContent(nMailIdx));
  }

  private select(id: number) {
    this.selected = id;
    this.mails.updateAll();
  }

  private showState({ nMailIdx, btState }: TClientMailViewInf, tag: number | undefined) {
    const line = this.tempArray.find((row) => row.nMailIdx === nMailIdx);
    if (!line) return;
    line.state = btState;
    const isJustFinished = tag === undefined || tag === FINISHED;
    if (btState >= FINISHED && isJustFinished && this._newMailCount > 0) this._newMailCount--;
    this.mails.updateAll();
  }

  // ---- one mail

  private showContent(mail: TClientMailViewInf) {
    const { content, sSendName, sCaption, SendDate, nLimited } = mail;
    if (!content) return;
    this.select(mail.nMailIdx);
    this.shown = mail.nMailIdx;
    this.lab_sender.text = ` 发 送 者 : ${sSendName}`;
    this.lab_title.text = ` 标 题 : ${sCaption}`;
    this.lab_time.text = ` 时 间 : ${serverDateText(SendDate)}`;
    this.lab_limit.text = nLimited > 0 ? `限时: ${nLimited} 天` : '';
    this.lab_memo.text = content.sMemo.replaceAll('\\', '\n');
    this.memo.scrollToOffset({ y: 0 });
    const isFinished = mail.btState >= FINISHED || !content.items.some(({ nCurrentCount }) => nCurrentCount > 0);
    if (isFinished) mail.btState = FINISHED;
    this.claimed.active = this.btn_delMail.node.active = isFinished;
    this.unclaimed.active = this.btn_extract.node.active = !isFinished;
    this.tempItemArray = content.items.map((item) => ({ item, count: isFinished ? item.nCount : item.nCurrentCount }));
    this.gifts.numItems = this.tempItemArray.length;
  }

  renderListItemHandler(cell: CommonClickItem, index: number) {
    const { item, count } = this.tempItemArray[index] ?? {};
    if (!item) return;
    Config.g_OpenIdx = NONE;
    cell.init(item.item);
    cell.itemNum.text = `${count}`;
  }

  private clearContent() {
    this.shown = NONE;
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
    return Config.g_mailList.find(({ nMailIdx }) => nMailIdx === this.shown);
  }

  onClickBtnGetItemHandler() {
    const { shownMail: mail } = this;
    if (mail && mail.btState < FINISHED) send(requests.sendGetMailItem(mail.nMailIdx));
  }

  onClickBtnDelMailHandler() {
    const { shownMail: mail } = this;
    if (!mail || mail.btState < FINISHED || !send(requests.sendDeleteMail(mail.nMailIdx))) return;
    Config.g_mailList = Config.g_mailList.filter((one) => one !== mail);
    EventMgr.raiseEvent('DELETE_ALL_MAIL', [mail.nMailIdx]);
  }

  /** Called after mails were removed from `Config.g_mailList`. The row of a single one disappears with an animation. */
  private removeRows(ids: readonly number[]) {
    const isSingle = ids.length === 1;
    const index = isSingle ? this.tempArray.findIndex(({ nMailIdx }) => nMailIdx === ids[0]) : NONE;
    if (ids.includes(this.selected)) {
      this.selected = NONE;
      this.clearContent();
    }
    this.mails.aniDelItem(index, () => this.formatMailInfo());
  }

  // ---- all mails

  onClickBtnGetAllMailHandler() {
    if (Config.g_mailList.some(({ btState }) => btState < FINISHED)) send(requests.sendGetAllMailItem());
  }

  onClickBtnDelAllReadedHandler() {
    if (Config.g_mailList.some(({ btState }) => btState >= READ)) send(requests.sendDeleteAllMail());
  }

  /** Called no matter how the window was closed. */
  protected override onDisable() {
    this.clearContent();
    this.select(NONE);
    this.mails.scrollToTop();
    EventMgr.raiseEvent('NEW_MAIL_NOTICE', this._newMailCount);
  }
}

export const mailPanel = prefab('prefab/socialize/MailPanel', mailLayout, MailPanel);
