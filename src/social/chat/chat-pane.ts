import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import type { ChatData } from '../../defs/records/chat';
import type { ScrollView } from '../../engine/controls/scroll-view';
import { appEvents } from '../../engine/device/app-events';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { frameMgr } from '../../res/animation/frame-mgr';
import { ChatItem, chatItem, type LineLook } from './chat-item';
import { addTopInfoToList, belongsTo } from './chat-lines';

const SCROLL_DELAY = 0.01;

/** The last lines of one channel. New ones are drawn one by one, and only while the view is visible. */
export abstract class ChatPane extends Component {
  declare readonly chatScrollView: ScrollView;
  /** Holds the pinned lines. A view without it shows them as ordinary lines. */
  declare readonly topScrollView?: ScrollView;
  SelectChatIdx = CHAT_TYPE.PUBLIC;
  /** Number of lines that are restored when the view is redrawn. While new ones arrive, one more is visible. */
  protected abstract readonly most: number;
  protected abstract readonly look: LineLook;
  private pinnedRoom = 0;
  private isHide = false;
  private hide_msg_data: ChatData[] = [];
  private readonly waiting = new Map<string, ChatData[]>();

  protected override onLoad() {
    this.pinnedRoom = this.topScrollView?.node.height ?? 0;
    this.listen('CHAT_LINE', (line) => this.ChatMsg(line));
    const setHidden = (isHidden: boolean) => {
      this.isHide = isHidden;
      this.initHideMsg();
    };
    this.whenDestroyed(appEvents.on('hide', () => setHidden(true)));
    this.whenDestroyed(appEvents.on('show', () => setHidden(false)));
    this.initChatData();
  }

  /** The area of the pinned lines grows with them, up to its height in the layout. */
  protected override update() {
    const { topScrollView } = this;
    if (topScrollView) topScrollView.node.height = Math.min(topScrollView.content.height, this.pinnedRoom);
  }

  /** Whether the player could see a new line. */
  protected get canShow() {
    return !this.isHide;
  }

  /** Name of the `frameMgr` queue in which a line waits to be drawn. */
  protected abstract queueOf(line: ChatData, isLate: boolean): string;
  /** Called after a pinned line was added, with the seconds that it stays. */
  protected onPinned(_seconds: number) {}

  private isPinned = ({ time }: ChatData) => Boolean(time && this.topScrollView);

  private ChatMsg(line: ChatData) {
    if (!belongsTo(this.SelectChatIdx, line)) return;
    if (this.canShow) this.queue(line);
    else this.hide_msg_data.push(line);
  }

  /** Draws the lines that arrived while the view was hidden. */
  protected initHideMsg() {
    if (!this.canShow) return;
    const missed = this.hide_msg_data.splice(0);
    for (const line of missed.slice(-this.most)) this.queue(line, { isLate: true });
  }

  private queue(line: ChatData, { isLate = false } = {}) {
    const name = this.queueOf(line, isLate);
    const lines = this.waiting.get(name) ?? [];
    this.waiting.set(name, lines);
    lines.push(line);
    // If too many lines wait, the oldest ordinary one is dropped: newer lines would remove it from the view at once.
    const oldest = lines.findIndex((one) => !this.isPinned(one));
    if (lines.length > this.most + 1 && oldest >= 0) lines.splice(oldest, 1);
    frameMgr.putTask(name, () => this.drawNext(lines), Config.CHAT_TASK_NUM);
  }

  private drawNext(lines: ChatData[]) {
    const line = this.isValid ? lines.shift() : undefined;
    if (line && belongsTo(this.SelectChatIdx, line)) this.initChat(line);
  }

  private initChat(line: ChatData) {
    const { topScrollView } = this;
    if (line.time && topScrollView) {
      topScrollView.node.active = true;
      this.add(topScrollView.content, line, { isPinned: true });
      // If not all pinned lines fit, the latest ones are shown.
      topScrollView.scrollToBottom();
      addTopInfoToList(line.args);
      this.onPinned(line.time);
      return;
    }
    const { content } = this.chatScrollView;
    const excess = Math.max(0, content.children.length - this.most);
    for (const node of content.children.slice(0, excess)) node.destroy();
    this.add(content, line);
    this.scrollDown();
  }

  private add(holder: Node, line: ChatData, { isPinned = false } = {}) {
    const node = holder.addChild(chatItem.make());
    node.need(ChatItem).initData(line, this.look, isPinned);
  }

  /** Whether a stored line appears again when the view is redrawn. */
  protected isKept(line: ChatData) {
    return this.SelectChatIdx !== CHAT_TYPE.PUBLIC || !line.isTopInfo;
  }

  /** Redraws the channel from the stored lines. */
  protected initChatData() {
    // Ordinary lines needn't wait any longer: they are among the stored lines that are drawn below.
    for (const lines of [this.hide_msg_data, ...this.waiting.values()]) {
      const pinned = lines.filter(this.isPinned);
      lines.splice(0, lines.length, ...pinned);
    }
    const { content } = this.chatScrollView;
    for (const node of [...content.children]) node.destroy();
    const lines = Config.all_chat_data.filter((line) => belongsTo(this.SelectChatIdx, line) && this.isKept(line));
    for (const line of lines.slice(-this.most)) this.add(content, line);
    this.scrollDown();
  }

  private scrollDown() {
    this.scheduleOnce(() => this.chatScrollView.scrollToBottom(), SCROLL_DELAY);
  }
}
